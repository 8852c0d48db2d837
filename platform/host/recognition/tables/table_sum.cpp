#include "platform/host/recognition/tables/table_sum.h"

#include <algorithm>
#include <cmath>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

/// Returns the lowest cell of the last column when it holds a number; null otherwise.
FoundCell* LastNumber(const PagePieces& page, FoundTable* table) {
  const auto last = std::ranges::find_if(table->cells.rbegin(), table->cells.rend(), [&](const FoundCell& cell) {
    return cell.column + cell.columnSpan == table->columns && !cell.texts.empty();
  });
  if (last == table->cells.rend() || last->isHeader || last->columnSpan > 1) return nullptr;
  const auto isDigit = [](char16_t c) { return c >= u'0' && c <= u'9'; };
  const bool isNumber =
      std::ranges::any_of(last->texts, [&](int index) { return std::ranges::any_of(page.texts[index].text, isDigit); });
  return isNumber ? &*last : nullptr;
}

/// Returns the amount that stands alone below the last column, whose lowest number is `above`. It is a sum, or the sign
/// of a currency. Returns null without one.
const TextChunk* FindSum(const PagePieces& page, const std::vector<ChunkLine>& lines, const FoundTable& table,
                         const FoundCell& above) {
  constexpr double kFarthest = 2.6;  // from baseline to baseline, in font sizes
  constexpr double kFlush = 1.5;
  FloatRect number;
  for (const int index : above.texts) number = Union(number, page.texts[index].box);
  const double baseline = page.texts[above.texts.front()].baseline;
  const auto line = FirstBelow(lines, std::min<double>(baseline - kFlush, table.box.bottom));
  if (line == lines.end() || baseline - line->baseline > kFarthest * line->size) return nullptr;
  const auto isBeside = [&table](const TextChunk& chunk) {
    return chunk.box.right > table.box.left && chunk.box.left < table.box.right;
  };
  const auto sum = std::ranges::find_if(line->chunks, isBeside);
  const bool isAlone = std::ranges::count_if(line->chunks, isBeside) == 1;
  return isAlone && sum->wording.isAmount && std::abs(sum->box.right - number.right) < kFlush ? &*sum : nullptr;
}

}  // namespace

void AddSums(const PagePieces& page, const std::vector<ChunkLine>& lines, std::vector<FoundTable>* tables) {
  for (FoundTable& table : *tables) {
    FoundCell* last = LastNumber(page, &table);
    const TextChunk* sum = last ? FindSum(page, lines, table, *last) : nullptr;
    if (!sum || std::ranges::any_of(*tables, [&](const auto& other) { return HoldsCenter(other.box, sum->box); }))
      continue;
    table.box = Union(table.box, sum->box);
    // The sign of a currency belongs to the number above. In a narrow column it had no room behind it.
    if (sum->digits == 0) {
      last->texts.insert(last->texts.end(), sum->texts.begin(), sum->texts.end());
      last->box = Union(last->box, sum->box);
      continue;
    }
    for (int column = 0; column + 1 < table.columns; ++column)
      table.cells.push_back({table.rows, column, 1, 1, false, {}, {}});
    table.cells.push_back({table.rows++, table.columns - 1, 1, 1, false, sum->box, sum->texts});
  }
}

}  // namespace host
