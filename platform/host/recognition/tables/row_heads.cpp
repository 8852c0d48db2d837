#include "platform/host/recognition/tables/row_heads.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <set>
#include <string>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/tables/chunks/amounts.h"
#include "platform/host/recognition/tables/chunks/value_kinds.h"
#include "platform/host/recognition/tables/drawn/asking_cells.h"
#include "platform/host/recognition/tables/signs/calendar.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

std::u16string TextOf(const PagePieces& page, const FoundCell& cell) {
  std::u16string text;
  for (const int index : cell.texts) text += page.texts[index].text;
  return text;
}

/// A name, and the number of rows that it holds for. It may be said once for all rows up to the next name.
struct RowName {
  FoundCell* cell;
  std::u16string text;
  int rows = 1;
};

bool HasDigit(const std::u16string& text) {
  return std::ranges::any_of(text, [](char16_t c) { return c >= u'0' && c <= u'9'; });
}

bool BeginsWithDigit(const std::u16string& text) { return HasDigit(text.substr(0, 1)); }

/// Whether the text can name several rows. Dates, amounts and signs belong to one row.
bool NamesGroup(const std::u16string& text) { return HasLetter(text) && !HasDigit(text); }

/// The names in a column. Only rows that go on behind it count.
struct Names {
  /// The number of rows, with and without a name.
  ptrdiff_t rows = 0;
  std::vector<RowName> all;

  /// Whether all names are words. Texts such as "85 cm" and "3 x 10-4" are none.
  bool AreWords() const {
    return std::ranges::all_of(all, [](const RowName& name) {
      return HasLetter(name.text) &&
             (!BeginsWithDigit(name.text) || std::ranges::count_if(name.text, IsLetter) > kLongestUnit);
    });
  }
  /// Whether the names are those of groups: most hold for several rows.
  bool HoldForMore() const { return 2 * std::ssize(all) <= rows; }
};

/// Returns the row with the sum: its last column says what those of all rows above add up to. It stands below the last
/// name, and taxes and further sums may follow. Returns the number of rows when there is no sum.
int FindSum(const PagePieces& page, int column, const FoundTable& table) {
  int64_t sum = 0;
  int named = 0;
  int said = 0;  // the last row with words, which say what sum it is
  int found = table.rows;
  for (const FoundCell& cell : table.cells) {
    if (cell.isHeader || cell.texts.empty()) continue;
    if (cell.column == column) {
      named = cell.row;
      found = table.rows;
    }
    const std::u16string text = TextOf(page, cell);
    if (cell.column + cell.columnSpan < table.columns && HasLetter(text)) said = cell.row;
    if (cell.column + 1 < table.columns || !HasDigit(text) || !IsAmount(text)) continue;
    if (found == table.rows && cell.row > named && cell.row == said && sum != 0 && SmallestUnits(text) == sum)
      found = cell.row;
    sum += SmallestUnits(text);
  }
  return found;
}

/// The values of a row behind its name.
struct RowValues {
  int count = 0;
  bool areAmounts = true;
  /// The text in the next column.
  std::optional<std::u16string> first;
};

bool HoldsField(const std::vector<FloatRect>& fields, const FoundCell& cell) {
  return std::ranges::any_of(fields, [&](const FloatRect& field) { return HoldsCenter(cell.box, field); });
}

std::vector<RowValues> ValuesBehind(const PagePieces& page, int column, const FoundTable& table) {
  std::vector<RowValues> rows(table.rows);
  const std::vector<FloatRect> fields = page.Fields();
  for (const FoundCell& cell : table.cells) {
    if (cell.column <= column || cell.isHeader || (cell.texts.empty() && !HoldsField(fields, cell))) continue;
    RowValues& row = rows[cell.row];
    const std::u16string text = TextOf(page, cell);
    ++row.count;
    row.areAmounts &= !text.empty() && IsAmount(text);
    if (cell.column == column + 1) row.first = text;
  }
  return rows;
}

Names NamesIn(const PagePieces& page, int column, FoundTable* table) {
  const std::vector<RowValues> values = ValuesBehind(page, column, *table);
  const auto isNamed = [&](const FoundCell& cell) {
    return cell.column == column && !cell.isHeader && !cell.texts.empty() && values[cell.row].count > 0;
  };
  const int end = FindSum(page, column, *table);
  const auto isFilled = [](const RowValues& row) { return row.count > 0; };
  Names names = {std::count_if(values.begin(), values.begin() + end, isFilled), {}};
  // A row with nothing but amounts is a sum where most rows have a name of their own.
  const bool areGroups = 2 * std::ranges::count_if(table->cells, isNamed) <= names.rows;
  const std::vector<FloatRect> fields = page.Fields();
  int next = 0;  // the row that the last name may hold for, too
  // A single value may be a sum, or name the rows below. Words below numbers say which sum follows.
  const auto isRow = [&](const RowValues& row) {
    return row.count > 1 && row.first && (areGroups || !row.areAmounts) &&
           (row.first->empty() || BeginsWithDigit(*row.first) ||
            !BeginsWithDigit(values[next - 1].first.value_or(u"")));
  };
  for (FoundCell& cell : table->cells) {
    if (isNamed(cell)) {
      names.all.push_back({&cell, TextOf(page, cell), cell.rowSpan});
      next = cell.row + cell.rowSpan;
    } else if (cell.column == column && !cell.isHeader && !names.all.empty() && cell.row == next && next < end &&
               isRow(values[next]) && !HoldsField(fields, cell) && NamesGroup(names.all.back().text)) {
      names.all.back().rows += cell.rowSpan;
      next += cell.rowSpan;
    }
  }
  return names;
}

/// Whether the names only count the rows: 1, 2, 3 and so on. Some numbers may be left out.
bool OnlyCount(const Names& names) {
  int last = 0;
  ptrdiff_t successive = 0;
  const bool rise = std::ranges::all_of(names.all, [&](const RowName& name) {
    constexpr size_t kLongest = 4;
    if (name.text.size() > kLongest || HasLetter(name.text)) return false;
    int number = 0;
    for (const char16_t c : name.text)
      if (c >= u'0' && c <= u'9') number = 10 * number + (c - u'0');
    const int step = number - std::exchange(last, number);
    successive += step == 1;
    return step > 0;
  });
  return rise && 2 * successive > std::ssize(names.all);
}

/// Whether the names are amounts. These are sums of money, of which at least one is large, negative or has its
/// currency, or whole numbers below and above a thousand. The first column has amounts where the columns behind the
/// names are on a page of their own.
bool AreAmounts(const Names& names) {
  constexpr size_t kLargeSum = 6;  // digits
  bool isMoney = false;
  bool hasThousands = false;
  bool hasSmaller = false;
  for (const RowName& name : names.all) {
    const auto isDigit = [](char16_t c) { return c >= u'0' && c <= u'9'; };
    const std::u16string& text = name.text;
    const size_t last = text.find_last_of(u"0123456789");
    if (last == text.npos) continue;  // a dash for nothing
    const size_t point = text.find_last_of(u".,", last);
    if (!PartThousands(text, point)) return false;
    if (point == text.npos || last == point + 3) {
      if (HasLetter(text) || (point == text.npos && std::ranges::count_if(text, isDigit) > 3)) return false;
      (point == text.npos ? hasSmaller : hasThousands) = true;
      continue;
    }
    if (point == 0 || last != point + 2 || !isDigit(text[last - 1])) return false;
    isMoney |= text.find_first_of(u"$\u20AC\u00A3\u00A5-(") != text.npos ||
               std::ranges::count_if(text, isDigit) >= static_cast<ptrdiff_t>(kLargeSum);
  }
  return isMoney || (hasThousands && hasSmaller);
}

/// Returns the number that the text says; nothing for a date, the number of a section or the like.
std::optional<double> NumberOf(const std::u16string& text) {
  const size_t last = text.find_last_of(u".,");
  const size_t point = text.find_first_of(u".,") == last ? last : text.npos;
  double number = 0;
  double unit = 1;
  for (size_t i = 0; i < text.size(); ++i) {
    if (text[i] >= u'0' && text[i] <= u'9') {
      number = 10 * number + (text[i] - u'0');
      if (point != text.npos && i > point) unit /= 10;
    } else if (i != point && !(i == 0 && (text[i] == u'-' || text[i] == u'\u2212'))) {
      return {};
    }
  }
  return HasDigit(text.substr(0, 1)) ? number * unit : -number * unit;
}

/// Whether the names are measured values. These go up and down, and some are longer than others or have decimals.
/// Years, degrees and codes are not so.
bool AreMeasured(const Names& names) {
  constexpr double kFew = 0.2;
  std::vector<double> numbers;
  std::set<size_t> lengths;
  bool haveDecimals = false;
  for (const RowName& name : names.all) {
    const std::optional<double> number = NumberOf(name.text);
    if (!number) return false;
    numbers.push_back(*number);
    lengths.insert(name.text.size());
    haveDecimals |= *number != std::floor(*number);
  }
  ptrdiff_t rises = 0;
  for (size_t i = 1; i < numbers.size(); ++i) rises += numbers[i] > numbers[i - 1];
  const ptrdiff_t steps = std::ssize(numbers) - 1;
  const ptrdiff_t turns = std::min(rises, steps - rises);
  return turns > kFew * steps && (haveDecimals || (lengths.size() > 1 && turns > 1));
}

constexpr double kNearlyAllNames = 0.9;

/// Whether the names tell the rows apart: at least that share of them must differ. Sentences are no names, but some
/// names may be as long.
bool TellApart(const Names& names, double share = kNearlyAllNames) {
  constexpr size_t kLongestName = 60;
  std::set<std::u16string> different;
  ptrdiff_t named = 0;
  ptrdiff_t sentences = 0;
  for (const RowName& name : names.all) {
    different.insert(name.text);
    sentences += name.text.size() >= kLongestName;
    named += name.rows;
  }
  return names.rows > 1 && 2 * named >= names.rows && 5 * sentences < 2 * std::ssize(names.all) &&
         different.size() >= share * names.all.size();
}

/// Whether names in one row have a field of their own each. Fields in the head don't count, for they may only sort the
/// rows.
bool AskSideBySide(const PagePieces& page, const FoundTable& table) {
  const std::vector<const FoundCell*> asking = FindAskingCells(page, table);
  return std::ranges::adjacent_find(asking, [](const FoundCell* cell, const FoundCell* next) {
           return cell->column == 0 && cell->row == next->row && !cell->isHeader;
         }) != asking.end();
}

/// Whether some of the names come again in the columns behind them. They are entries like those then, and no heads.
bool ComeAgain(const PagePieces& page, const Names& names, const FoundTable& table) {
  return std::ranges::any_of(table.cells, [&](const FoundCell& cell) {
    return !cell.texts.empty() && cell.column > names.all.front().cell->column &&
           std::ranges::find(names.all, TextOf(page, cell), &RowName::text) != names.all.end();
  });
}

/// Whether the table has several names with their values in each row: "Begins | 1 May | Premium | 214.02".
bool HasPairs(const PagePieces& page, const FoundTable& table) {
  if (table.columns % 2 > 0 || table.columns < 4 || table.rows < 2) return false;
  std::vector<std::set<ValueKind>> kinds(table.columns);
  std::set<std::u16string> names;
  bool isNamed = false;  // the value that comes next
  bool areLabels = true;
  for (const FoundCell& cell : table.cells) {
    const std::u16string text = TextOf(page, cell);
    if (cell.isHeader || cell.columnSpan > 1 || cell.rowSpan > 1) return false;
    if (cell.column % 2 == 0) {
      isNamed = !text.empty();
      if (isNamed && (HasDigit(text) || !names.insert(text).second)) return false;
      areLabels &= !isNamed || text.ends_with(u':');
    } else if (isNamed == text.empty()) {
      return false;
    } else if (isNamed) {
      kinds[cell.column].insert(KindOfValue(HasDigit(text), IsAmount(text)));
    }
  }
  return areLabels || CountMixedColumns(kinds).value_or(0) > 0;
}

/// Makes heads of the names, each over all rows that it holds for.
void Mark(const Names& names) {
  for (const RowName& name : names.all) {
    name.cell->isHeader = true;
    name.cell->rowSpan = name.rows;
  }
}

/// Takes out the empty cells that heads reach over now.
void DropCovered(FoundTable* table) {
  std::vector<int> end(table->columns);
  std::erase_if(table->cells, [&end](const FoundCell& cell) {
    if (cell.row < end[cell.column]) return true;
    end[cell.column] = cell.row + cell.rowSpan;
    return false;
  });
}

}  // namespace

void MarkRowHeads(const PagePieces& page, FoundTable* table) {
  // The part of the names that must differ when they are words. Words may come again, such as the place where one leg
  // of a journey ends and the next begins.
  constexpr double kMostWords = 0.6;
  if (IsCalendar(page, *table) || AskSideBySide(page, *table)) return;
  if (HasPairs(page, *table)) {
    for (FoundCell& cell : table->cells) cell.isHeader = cell.column % 2 == 0 && !cell.texts.empty();
    return;
  }
  Names names = NamesIn(page, 0, table);
  if (!TellApart(names, names.AreWords() ? kMostWords : kNearlyAllNames) || AreAmounts(names) || AreMeasured(names))
    return;
  const auto findNames = [&](int column) {
    Names next = column < table->columns ? NamesIn(page, column, table) : Names();
    return TellApart(next) && next.AreWords() && !ComeAgain(page, next, *table) ? next : Names();
  };
  // Where the first column only counts, names behind it head the rows, unless some rows have none.
  for (int column = 1; column < table->columns && OnlyCount(names); ++column)
    if (Names next = findNames(column); next.all.size() >= kNearlyAllNames * names.all.size()) names = std::move(next);
  Mark(names);
  if (names.HoldForMore()) Mark(findNames(names.all.front().cell->column + 1));
  DropCovered(table);
}

}  // namespace host
