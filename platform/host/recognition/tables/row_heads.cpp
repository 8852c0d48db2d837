#include "platform/host/recognition/tables/row_heads.h"

#include <algorithm>
#include <set>
#include <string>

namespace host {

void MarkRowHeads(const PagePieces& page, FoundTable* table) {
  constexpr double kNearlyAll = 0.9;
  constexpr size_t kLongestName = 60;
  std::vector<bool> hasValues(table->rows);
  for (const FoundCell& cell : table->cells)
    if (cell.column > 0 && !cell.isHeader && !cell.texts.empty()) hasValues[cell.row] = true;
  const auto rows = std::ranges::count(hasValues, true);
  std::vector<FoundCell*> names;
  std::set<std::u16string> different;
  for (FoundCell& cell : table->cells) {
    if (cell.column > 0 || cell.isHeader || cell.texts.empty() || !hasValues[cell.row]) continue;
    std::u16string text;
    for (const int index : cell.texts) text += page.texts[index].text;
    names.push_back(&cell);
    if (text.size() < kLongestName) different.insert(text);
  }
  if (rows < 2 || 2 * std::ssize(names) < rows || different.size() < kNearlyAll * names.size()) return;
  for (FoundCell* name : names) name->isHeader = true;
}

}  // namespace host
