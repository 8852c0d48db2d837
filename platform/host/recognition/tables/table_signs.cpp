#include "platform/host/recognition/tables/table_signs.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace host {

namespace {

// Shares of the lines or entries.
constexpr double kMany = 0.4;
constexpr double kMost = 0.7;
constexpr double kNearlyAll = 0.9;

/// The texts of a column begin, end or have their middle in one place; the labels of a drawing stand anywhere.
bool IsAligned(const PlacedLines& table) {
  constexpr double kFewest = 0.5;
  constexpr float kHair = 1.5;
  std::vector<std::vector<const FloatRect*>> columns(table.Columns());
  for (const std::vector<Placed>& row : table.Chunks())
    for (const Placed& placed : row)
      if (placed.first == placed.last && !placed.chunk->IsNumber()) columns[placed.first].push_back(&placed.chunk->box);
  const auto left = [](const FloatRect& box) { return box.left; };
  const auto right = [](const FloatRect& box) { return box.right; };
  const auto middle = [](const FloatRect& box) { return (box.left + box.right) / 2; };
  size_t texts = 0;
  size_t aligned = 0;
  for (const std::vector<const FloatRect*>& column : columns) {
    if (column.size() < 2) continue;
    const auto most = [&column](const auto& place) {
      std::vector<float> places;
      for (const FloatRect* box : column) places.push_back(place(*box));
      std::ranges::sort(places);
      ptrdiff_t count = 0;
      for (auto first = places.begin(); first != places.end(); ++first)
        count = std::max(count, std::upper_bound(first, places.end(), *first + kHair) - first);
      return static_cast<size_t>(count);
    };
    texts += column.size();
    aligned += std::max({most(left), most(right), most(middle)});
  }
  return aligned >= kFewest * texts;
}

/// The number of a section's first part behind that of the section, in another look: both head text.
bool IsNextHeading(const TextChunk& section, const TextChunk& part) {
  return part.separator == u'.' && part.number == 10 * section.number + 1 &&
         (part.isBold != section.isBold || part.isItalic != section.isItalic || part.size < section.size);
}

bool HasRulesBelowMost(const PlacedLines& table) {
  int rules = 0;
  for (int i = 0; i + 1 < table.Lines(); ++i) rules += table.HasRuleBelow(i);
  return rules > 1 && 2 * rules > table.Lines() - 1;
}

/// Nothing stands above the markers of a list: a word there says what they are.
bool HasHeadOverMarkers(const PlacedLines& table) {
  const std::vector<Placed>& heads = table.Chunks(0);
  const TextChunk& first = *heads.front().chunk;
  const Placed& below = table.Chunks(1).front();
  return std::ssize(heads) == table.Columns() && first.letters > 1 && first.digits == 0 && !first.endsInColon &&
         first.firstWord >= first.Width() && below.first == 0 && AreAligned(first.box, below.chunk->box);
}

/// What stands before an item: a sign, a letter, or a number that may be long, have several parts, or a letter where
/// one was put in later.
bool IsMarker(const TextChunk& chunk) {
  constexpr int kDigitsOfYear = 4;
  const bool isYear = chunk.digits == kDigitsOfYear && chunk.letters == 0 && chunk.separator == 0;
  return chunk.letters < 2 && !isYear && chunk.firstWord >= chunk.Width();
}

/// Does the marker follow the one above? Signs do wherever they come again.
bool FollowsMarker(const TextChunk* above, const TextChunk& marker) {
  if (!above || AreSame(*above, marker) || marker.letters + marker.digits == 0) return true;
  if (marker.digits == 0) return marker.letter == above->letter + 1;
  return marker.number == above->number + 1 || (marker.number == above->number && marker.letter > 0) ||
         above->digits == 0 || IsNextHeading(*above, marker);
}

/// Bullets or successive numbers with text behind them, and perhaps the page that it stands on.
bool IsList(const PlacedLines& table) {
  if (table.Lines() < 2 || HasHeadOverMarkers(table)) return false;
  const bool isRuled = HasRulesBelowMost(table);
  int items = 0;
  int markers = 0;
  int texts = 0;
  const TextChunk* above = nullptr;
  int lastPage = 1;
  for (const std::vector<Placed>& row : table.Chunks()) {
    if (row.size() < 2 || row.front().first > 0) continue;
    const TextChunk& first = *row.front().chunk;
    const bool isSign = first.letters + first.digits == 0;
    ++items;
    markers += (isSign || !isRuled) && IsMarker(first) && FollowsMarker(above, first);
    above = &first;
    const TextChunk& page = *row.back().chunk;
    const bool endsInPage =
        !table.Area().isRuled && page.letters == 0 && page.separator == 0 && page.number >= lastPage;
    if (endsInPage) lastPage = page.number;
    // What begins with a word is no value, such as a reference with its date and page.
    const TextChunk& text = *row[1].chunk;
    const bool isText =
        isSign || !text.IsNumber() ||
        (!text.isMeasure && text.firstWord < text.Width() && (text.startsWithCapital || text.startsSmall));
    texts += (row.size() == 2 || row.back().last < 2 || endsInPage) && isText;
  }
  return table.Columns() < 4 && markers > kMost * items && 2 * texts > items;
}

/// A column of text beside a numbered list.
bool HasListBeside(const PlacedLines& table) {
  int items = 0;
  int others = 0;
  int last = 0;
  for (const std::vector<Placed>& row : table.Chunks())
    for (size_t i = 0; i + 1 < row.size(); ++i) {
      const TextChunk& chunk = *row[i].chunk;
      if (row[i].first + 2 != table.Columns() || row[i + 1].first + 1 != table.Columns()) continue;
      const bool isItem =
          chunk.letters == 0 && chunk.digits > 0 && chunk.number > last && !row[i + 1].chunk->IsNumber();
      ++(isItem ? items : others);
      last = chunk.number;
    }
  return table.Columns() == 3 && items > 1 && others == 0;
}

/// Bold, or above many lines of a colour that the last one doesn't have: links have one of their own, too. Names of
/// rows may have no head, but its look.
bool HasHeadOfItsOwnLook(const PlacedLines& table) {
  constexpr int kMany = 6;
  const std::vector<Placed>& heads = table.Chunks(0);
  const bool hasCorner = heads.front().first == 0;
  return heads.size() > 1 && std::ssize(heads) + !hasCorner == table.Columns() &&
         std::ranges::all_of(heads, [&](const Placed& head) {
           return std::ranges::none_of(table.Chunks().back(), [&](const Placed& placed) {
             return (hasCorner || placed.first > 0) && placed.chunk->isBold >= head.chunk->isBold &&
                    (table.Lines() < kMany || placed.chunk->color == head.chunk->color);
           });
         });
}

/// Gaps that no justified line has.
bool HasWideGaps(const PlacedLines& table) {
  const double least =
      (table.Columns() > 2 ? 0.5 : 1) * table.Line(0).size;  // lines seldom have several at the same places
  const bool areCells = std::ranges::any_of(table.Chunks(), [](const auto& row) {
    return std::ranges::any_of(row, [](const Placed& placed) { return placed.chunk->isClose; });
  });
  for (int i = 1; i < table.Columns(); ++i)
    if (table.Column(i).left - table.Column(i - 1).right < least && !areCells) return false;
  const auto divided =
      std::count_if(table.Chunks().begin(), table.Chunks().end(), [](const auto& row) { return row.size() > 1; });
  return divided > 2 || divided == table.Lines();
}

/// Does a rule as long as the table set off a head that has a name right above each column?
bool HasRuledHead(const PlacedLines& table) {
  constexpr int kFewestRows = 3;
  constexpr double kMargin = 12;
  const FloatRect& box = table.Area().box;
  const std::vector<Placed>& heads = table.Chunks(0);
  return table.Lines() > kFewestRows && std::ssize(heads) == table.Columns() &&
         std::ranges::any_of(table.Horizontal(),
                             [&](const TableRule& rule) {
                               return rule.isDrawn && rule.position < table.Line(0).baseline &&
                                      rule.position > table.Line(1).baseline &&
                                      std::abs(rule.from - box.left) < kMargin &&
                                      std::abs(rule.to - box.right) < kMargin;
                             }) &&
         std::ranges::all_of(heads, [&](const Placed& head) {
           return std::ranges::any_of(table.Chunks().begin() + 1, table.Chunks().end(), [&](const auto& row) {
             return std::ranges::any_of(row, [&](const Placed& placed) {
               return placed.first == head.first && AreAligned(placed.chunk->box, head.chunk->box);
             });
           });
         });
}

/// Text that is no table has gaps at one place by chance, but not at several places.
bool HasManyColumns(const PlacedLines& table) {
  const auto full =
      std::count_if(table.Chunks().begin(), table.Chunks().end(), [](const auto& row) { return row.size() > 3; });
  return table.Columns() > 3 && full > 4 && full > kMost * table.Lines();
}

/// Without the words that justified text has behind the first ones of a cell.
std::vector<Placed> EntriesOf(const std::vector<Placed>& row) {
  std::vector<Placed> entries;
  for (const Placed& placed : row)
    if (&placed == &row.front() || placed.first != (&placed - 1)->last ||
        placed.chunk->box.left - (&placed - 1)->chunk->box.right > kJustifiedSpace * placed.chunk->size)
      entries.push_back(placed);
  return entries;
}

/// Rows with all cells, one exactly below the other: many in two columns of words, some in others. Cells may go on
/// between them in more columns, and behind the times of a programme.
bool HasEvenRows(const PlacedLines& table) {
  const bool isPair = table.Columns() == 2;
  const auto numbers =
      std::ranges::count_if(table.Chunks(), [](const auto& row) { return row.front().chunk->IsNumber(); });
  const bool areTimed = std::ranges::all_of(table.Chunks(), [](const auto& row) {
    return row.size() == 1 || (row.front().chunk->IsNumber() && row.front().chunk->separator != 0);
  });
  const int fewest = isPair && !areTimed && numbers < kNearlyAll * table.Lines() ? 8 : 3;
  int even = 0;
  int others = 0;
  for (const std::vector<Placed>& row : table.Chunks()) {
    const std::vector<Placed> entries = EntriesOf(row);
    const bool goesOn = entries.size() == 1 && row.front().first == row.front().last;
    if (goesOn && (!isPair || (areTimed && row.front().first > 0))) continue;
    const bool isEven =
        std::ssize(entries) == table.Columns() && std::ranges::all_of(entries, [&](const Placed& placed) {
          constexpr double kHair = 1;
          const TableColumn& column = table.Column(placed.first);
          return std::min(placed.chunk->box.left - column.left, column.right - placed.chunk->box.right) < kHair;
        });
    ++(isEven ? even : others);
  }
  return even >= fewest && even > kNearlyAll * (even + others);
}

/// Many lines with something in the first and in the last column, each exactly below the one above: of the others some
/// may be mostly empty, such as the values of options.
bool HasEvenSides(const PlacedLines& table) {
  constexpr int kFewest = 8;
  constexpr double kHair = 1;
  int even = 0;
  int others = 0;
  for (const std::vector<Placed>& row : table.Chunks()) {
    const Placed& first = row.front();
    const Placed& last = row.back();
    if (row.size() == 1 && first.first + 1 == table.Columns() && first.chunk->startsSmall) continue;  // goes on
    const bool isEven = first.first == 0 && last.first + 1 == table.Columns() && first.last == 0 &&
                        first.chunk->box.left - table.Column(0).left < kHair &&
                        last.chunk->box.left - table.Column(last.first).left < kHair;
    ++(isEven ? even : others);
  }
  return table.Columns() == 3 && even >= kFewest && even > kNearlyAll * (even + others);
}

/// Lists of pages, and dots that lead to them; or dots in several columns, away from what stands before them, or to all
/// that the line says.
bool IsIndex(const PlacedLines& table) {
  constexpr double kSome = 0.1;
  int entries = 0;
  int leaders = 0;
  int lists = 0;
  int columns = 0;
  for (const std::vector<Placed>& row : table.Chunks()) {
    entries += row.size() > 1;
    const auto ends = std::ranges::count_if(row, [](const Placed& placed) { return placed.chunk->endsInLeader; });
    leaders += ends > 0;
    const auto says = [](const Placed& placed) { return placed.chunk->letters + placed.chunk->digits > 0; };
    columns += ends > 1 || (ends > 0 && (!says(row.front()) || std::ranges::count_if(row, says) < 3));
    // Behind a word, numbers in several columns are none of pages.
    const auto areNumbers = [](const Placed& a, const Placed& b) { return a.chunk->IsNumber() && b.chunk->IsNumber(); };
    lists += std::ranges::any_of(row, [](const Placed& placed) { return placed.chunk->isPageList; }) &&
             (row.front().chunk->IsNumber() || std::ranges::adjacent_find(row, areNumbers) == row.end());
  }
  return leaders + lists > kMany * entries && lists + columns > kSome * entries;
}

/// Names over single numbers, each in the middle above its own.
bool IsHeadedRow(const PlacedLines& table) {
  constexpr float kHair = 1.5;
  const auto isNumber = [](const Placed& placed) { return placed.chunk->IsNumber(); };
  const auto isSingle = [&](const Placed& placed) {
    return isNumber(placed) && placed.chunk->firstWord >= placed.chunk->Width();
  };
  const auto middle = [](const Placed& placed) { return placed.chunk->box.left + placed.chunk->box.right; };
  return table.Lines() == 2 && table.Columns() > 2 && std::ranges::none_of(table.Chunks(0), isNumber) &&
         std::ranges::all_of(table.Chunks(1), isSingle) &&
         std::ranges::equal(table.Chunks(0), table.Chunks(1), [&](const Placed& name, const Placed& number) {
           return std::abs(middle(name) - middle(number)) < 2 * kHair;
         });
}

/// Sentences that go on from line to line in each column: a table has names or values that end before their column
/// does.
bool IsTextInColumns(const PlacedLines& table) {
  std::vector<const TextChunk*> above(table.Columns());
  std::vector<int> pairs(table.Columns());
  std::vector<int> wrapped(table.Columns());
  int small = 0;
  for (int i = 0; i < table.Lines(); ++i)
    for (const Placed& placed : table.Chunks(i)) {
      if (placed.first != placed.last) continue;
      const TextChunk*& last = above[placed.first];
      if (last) {
        ++pairs[placed.first];
        small += placed.chunk->startsSmall;
        wrapped[placed.first] += last->firstWord < last->Width() && !last->IsNumber() &&
                                 table.IsWrapped(*last, *placed.chunk, placed.first, table.Line(i).size);
      }
      last = placed.chunk;
    }
  constexpr int kFewest = 3;
  constexpr int kPairsOfSentence = 4;
  if (kPairsOfSentence * small < std::accumulate(pairs.begin(), pairs.end(), 0)) return false;
  for (int column = 0; column < table.Columns(); ++column)
    if (pairs[column] < kFewest || 2 * wrapped[column] <= pairs[column]) return false;
  return true;
}

/// Without rules a table shows itself by numbers or by its head.
bool ShowsItself(const PlacedLines& table) {
  // Columns of text have no heads of one line with a rule below them all.
  const bool hasHead = HasHeadOfItsOwnLook(table) && (table.HasRuleBelow(0) || table.HasRuleBelow(1));
  if (HasListBeside(table) || IsIndex(table) || (IsTextInColumns(table) && !hasHead)) return false;
  constexpr int kLinesOfRow = 4;  // formulas with their numbers stand among more text
  const auto divided = std::ranges::count_if(table.Chunks(), [](const auto& row) { return row.size() > 1; });
  if (kLinesOfRow * divided < table.Lines()) return false;
  int entries = 0;
  int numbers = 0;
  std::vector<int> last(table.Columns(), -1);
  for (const std::vector<Placed>& row : table.Chunks())
    for (const Placed& placed : row) {
      // Paragraphs may be counted in the margin, and the lines of programs between them.
      const bool counts = placed.chunk->letters == 0 && placed.chunk->number == last[placed.first] + 1;
      if (placed.chunk->letters == 0) last[placed.first] = placed.chunk->number;
      entries += placed.first > 0;
      numbers += placed.first > 0 && placed.chunk->IsNumber() && !placed.chunk->isProse && !counts;
    }
  const int least = table.HasRuleInside() ? 2 : 3;
  if (numbers > kMany * entries && table.Lines() >= least) return true;
  return HasWideGaps(table) &&
         (table.HasLabels() || IsHeadedRow(table) || HasHeadOfItsOwnLook(table) || HasRuledHead(table) ||
          HasEvenRows(table) || HasEvenSides(table) || HasManyColumns(table));
}

}  // namespace

bool LooksLikeTable(const PlacedLines& table) {
  return !table.Chunks().empty() && IsAligned(table) && !IsList(table) && (table.Area().isRuled || ShowsItself(table));
}

}  // namespace host
