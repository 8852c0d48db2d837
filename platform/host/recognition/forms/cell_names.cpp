#include "platform/host/recognition/forms/cell_names.h"

#include <algorithm>
#include <iterator>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/lines/line_order.h"

namespace host {

std::u16string CellNames::NameOf(const FloatRect& field) const {
  const FoundTable* table = form_.TableAround(field);
  const FoundCell* cell = table ? FormLayout::CellAround(*table, field) : nullptr;
  const auto isUnit = [&, end = form_.AsRead(field).right](int text) {
    return (form_.BoxOf(text).left + form_.BoxOf(text).right) / 2 > end;
  };
  if (!cell || !std::ranges::all_of(cell->texts, isUnit)) return {};
  const Cells row = FilledInRow(*table, *cell);
  const Cells inFront(row.begin(), std::ranges::find(row, cell));
  // A cell in front of several rows names each of them on its own line.
  if (!inFront.empty() && inFront.back()->rowSpan > cell->rowSpan) return {};
  const FoundCell* head = TextOver(*table, *cell, inFront, false);
  const bool areAllNamed = AreAllNamed(row);
  const Texts name = NameIn(inFront, head && !areAllNamed);
  const std::u16string words = WordsOf(name);
  constexpr size_t kLabelAndField = 2;
  const size_t filled = row.size() - IsEntryNumber(WordsOf(row.front()->texts));
  if (filled <= kLabelAndField && !words.empty() && !IsEntryNumber(words)) return words;
  if (!words.empty() && areAllNamed) {
    const FoundCell* title = TextOver(*table, *cell, inFront, true);
    return JoinNames(words, WordsOf(title && title->columnSpan == table->columns ? title->texts : table->title));
  }
  if (head) return JoinNames(words, WordsOf(head->texts));
  return name.empty() ? words : JoinNames(words, heads_.HeadOf(form_.AsRead(field), name));
}

std::u16string CellNames::WordsOf(const Texts& texts) const {
  return lines_.WordsOf(page_.isRightToLeft ? OrderFromRight(page_.pieces, texts) : texts);
}

bool CellNames::HoldsField(const FoundCell& cell) const {
  return std::ranges::any_of(form_.Fields(),
                             [&](const FloatRect& field) { return HoldsCenter(form_.AsRead(cell.box), field); });
}

/// Returns this cell and those in its row that hold a text or a field, as they are read.
CellNames::Cells CellNames::FilledInRow(const FoundTable& table, const FoundCell& cell) const {
  Cells row;
  for (const FoundCell& other : table.cells)
    if (other.row <= cell.row && cell.row < other.row + other.rowSpan &&
        (&other == &cell || !other.texts.empty() || HoldsField(other)))
      row.push_back(&other);
  std::ranges::sort(row, {}, [&](const FoundCell* one) { return form_.AsRead(one->box).left; });
  return row;
}

/// Whether each field of the row has a cell with its name in front, so that none needs the head of a column.
bool CellNames::AreAllNamed(const Cells& row) const {
  const auto isName = [&](const FoundCell* cell) { return !HoldsField(*cell) && lines_.HaveWords(cell->texts); };
  for (auto cell = row.begin(); cell != row.end(); ++cell)
    if (HoldsField(**cell) && (cell == row.begin() || !isName(cell[-1]))) return false;
  return true;
}

/// Whether the next cell is a field without a text.
bool CellNames::StandsBeforeField(const FoundTable& table, const FoundCell& cell) const {
  return std::ranges::any_of(table.cells, [&](const FoundCell& next) {
    return next.row == cell.row && next.column == cell.column + cell.columnSpan && next.texts.empty() &&
           HoldsField(next);
  });
}

/// Returns the nearest text above the cell that names no other field. `isTitle` asks for a title, which reaches over
/// words of the row, too; other texts don't.
const FoundCell* CellNames::TextOver(const FoundTable& table, const FoundCell& cell, const Cells& inFront,
                                     bool isTitle) const {
  const FoundCell* nearest = nullptr;
  for (const FoundCell& other : table.cells) {
    const auto isOver = [&](const FoundCell& one) {
      return other.column <= one.column && one.column < other.column + other.columnSpan;
    };
    const auto isOverWords = [&](const FoundCell* one) { return !one->texts.empty() && isOver(*one); };
    if (other.row < cell.row && !other.texts.empty() && isOver(cell) && !HoldsField(other) &&
        !StandsBeforeField(table, other) && std::ranges::any_of(inFront, isOverWords) == isTitle)
      nearest = &other;
  }
  return nearest;
}

/// Returns the texts that name a field behind these cells: the first words of the row where heads tell its fields
/// apart, or else those behind the field before. Dates and the like stay with the words that follow them.
CellNames::Texts CellNames::NameIn(const Cells& cells, bool hasHead) const {
  Texts name;
  Texts next;
  for (const FoundCell* cell : cells) {
    // Behind its name, a field stands alone or with its unit.
    if (cell->texts.empty() || (!next.empty() && HoldsField(*cell))) {
      next.clear();
      continue;
    }
    if (IsEntryNumber(WordsOf(next)) && lines_.HaveWords(cell->texts)) next.clear();
    if (!lines_.HaveWords(next)) std::ranges::copy(cell->texts, std::back_inserter(next));
    if (name.empty() || !hasHead) name = next;
    if (hasHead && lines_.HaveWords(name)) break;
  }
  return name;
}

}  // namespace host
