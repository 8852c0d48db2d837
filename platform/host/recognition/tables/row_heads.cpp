#include "platform/host/recognition/tables/row_heads.h"

#include <algorithm>
#include <set>
#include <string>

#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// What a column says in the rows that go on behind it.
struct Names {
  /// With and without a name.
  ptrdiff_t rows = 0;
  std::vector<FoundCell*> cells;
  std::vector<std::u16string> texts;
};

Names NamesIn(const PagePieces& page, int column, FoundTable* table) {
  std::vector<bool> hasValues(table->rows);
  for (const FoundCell& cell : table->cells)
    if (cell.column > column && !cell.isHeader && !cell.texts.empty()) hasValues[cell.row] = true;
  Names names = {std::ranges::count(hasValues, true), {}, {}};
  for (FoundCell& cell : table->cells) {
    if (cell.column != column || cell.isHeader || cell.texts.empty() || !hasValues[cell.row]) continue;
    names.cells.push_back(&cell);
    std::u16string& text = names.texts.emplace_back();
    for (const int index : cell.texts) text += page.texts[index].text;
  }
  return names;
}

/// 1, 2, 3 and so on.
bool OnlyCount(const Names& names) {
  int last = 0;
  return std::ranges::all_of(names.texts, [&last](const std::u16string& text) {
    constexpr size_t kLongest = 4;
    if (text.size() > kLongest || HasLetter(text)) return false;
    int number = 0;
    for (const char16_t c : text)
      if (c >= u'0' && c <= u'9') number = 10 * number + (c - u'0');
    return number == ++last;
  });
}

constexpr double kNearlyAll = 0.9;

/// Has each row a name of its own, or that share of them?
bool TellApart(const Names& names, double share = kNearlyAll) {
  constexpr size_t kLongestName = 60;
  std::set<std::u16string> different;
  for (const std::u16string& text : names.texts)
    if (text.size() < kLongestName) different.insert(text);
  return names.rows > 1 && 2 * std::ssize(names.cells) >= names.rows && different.size() >= share * names.cells.size();
}

}  // namespace

void MarkRowHeads(const PagePieces& page, FoundTable* table) {
  // Words may come again, such as the place where one leg of a journey ends and the next begins.
  constexpr double kMostWords = 0.6;
  Names names = NamesIn(page, 0, table);
  if (!TellApart(names, std::ranges::all_of(names.texts, HasLetter) ? kMostWords : kNearlyAll)) return;
  // Names tell rows apart better than their numbers do.
  for (int column = 1; column < table->columns && OnlyCount(names); ++column)
    if (Names next = NamesIn(page, column, table); TellApart(next) && std::ranges::all_of(next.texts, HasLetter))
      names = std::move(next);
  for (FoundCell* cell : names.cells) cell->isHeader = true;
}

}  // namespace host
