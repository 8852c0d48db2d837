#include "platform/host/recognition/tables/signs/table_signs.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "platform/host/recognition/tables/rows/named_lines.h"
#include "platform/host/recognition/tables/signs/lists_in_columns.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

// These are parts of the lines or entries.
constexpr double kMany = 0.4;
constexpr double kMost = 0.7;
constexpr double kNearlyAll = 0.9;

/// Whether most texts of a column begin, end or have their middle at one place. The labels of a drawing stand anywhere,
/// and a running title above a heading shares no column with it.
bool IsAligned(const PlacedLines& table) {
  constexpr double kFewest = 0.5;
  constexpr float kOnePlace = 1.5;
  std::vector<std::vector<const FloatRect*>> columns(table.Columns());
  std::vector<int> filled(table.Columns());
  for (const std::vector<Placed>& row : table.Chunks())
    for (const Placed& placed : row)
      for (int column = placed.first; column <= placed.last; ++column) ++filled[column];
  if (std::ranges::max(filled) < 2) return false;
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
        count = std::max(count, std::upper_bound(first, places.end(), *first + kOnePlace) - first);
      return static_cast<size_t>(count);
    };
    texts += column.size();
    aligned += std::max({most(left), most(right), most(middle)});
  }
  return aligned >= kFewest * texts;
}

bool IsSign(const Placed& placed) { return placed.chunk->letters + placed.chunk->digits == 0; }

/// Whether the text is a tick, a dot or the like, which says as much as a number. With words behind it, it is a bullet,
/// and an empty box only waits for a tick.
bool IsMark(const std::vector<Placed>& row, size_t place) {
  const LineLabel& label = row[place].chunk->wording.label;
  return IsSign(row[place]) && label.kind == LineLabel::kBullet && label.style != u'\u25A1' &&
         label.style != u'\u2610' &&
         std::all_of(row.begin() + static_cast<ptrdiff_t>(place) + 1, row.end(),
                     [](const Placed& behind) { return IsSign(behind) || behind.chunk->IsNumber(); });
}

/// Whether the first line is the number of a section with its title behind it.
bool BeginsWithTitle(const PlacedLines& table) {
  const std::vector<Placed>& title = table.Chunks(0);
  const auto isNumbered = [&title](const std::vector<Placed>& row) {
    return std::ranges::any_of(row, [&title](const Placed& placed) {
      return placed.first == title.front().first && placed.chunk->IsNumber();
    });
  };
  return title.size() == 2 && title.front().chunk->letters == 0 && title.back().chunk->letters > 0 &&
         std::ranges::count_if(table.Chunks(), isNumbered) == 1;
}

/// Whether the first line is a head with a look of its own. It is on another ground than the last line, bold or in
/// italics. Above many lines another colour is enough, though not above few: links have a colour of their own, too. The
/// column of names may lack a head and have its look. Signs don't count as slanted, for their fonts slant all of them.
bool HasHeadOfItsOwnLook(const PlacedLines& table) {
  constexpr int kMany = 6;
  const std::vector<Placed>& heads = table.Chunks(0);
  const bool hasCorner = heads.front().first == 0;
  // The head is compared with the last full row. Sums may be as bold as the head, but have fewer cells than the rows.
  const auto isRow = [](const std::vector<Placed>& line) { return line.size() > 2; };
  const auto full = std::find_if(table.Chunks().rbegin(), table.Chunks().rend() - 1, isRow);
  const std::vector<Placed>& last = full + 1 == table.Chunks().rend() ? table.Chunks().back() : *full;
  const bool hasOwnGround =
      table.Columns() > 2 && table.GroundOf(0) != 0 && table.GroundOf(0) != table.GroundOf(table.Lines() - 1);
  const auto isMoreOfHead = [](const Placed& a, const Placed& b) { return a.last >= b.first; };
  return heads.size() > 1 && std::ssize(heads) + !hasCorner == table.Columns() &&
         std::ranges::adjacent_find(heads, isMoreOfHead) == heads.end() && !BeginsWithTitle(table) &&
         (hasOwnGround || std::ranges::all_of(heads, [&](const Placed& head) {
            return std::ranges::none_of(last, [&](const Placed& placed) {
              return (hasCorner || placed.first > 0) && placed.chunk->isBold >= head.chunk->isBold &&
                     (placed.chunk->isItalic && !IsSign(placed)) >= head.chunk->isItalic &&
                     (table.Lines() < kMany || placed.chunk->color == head.chunk->color);
            });
          }));
}

/// Whether the gaps between columns are wider than those of justified lines.
bool HasWideGaps(const PlacedLines& table) {
  const double least =
      (table.Columns() > 2 ? 0.5 : 1) * table.Line(0).size;  // several narrow gaps seldom line up by chance
  const bool areCells = std::ranges::any_of(table.Chunks(), [](const auto& row) {
    return std::ranges::any_of(row, [](const Placed& placed) { return placed.chunk->isClose; });
  });
  for (int i = 1; i < table.Columns(); ++i)
    if (table.Column(i).left - table.Column(i - 1).right < least && !areCells) return false;
  const auto divided =
      std::count_if(table.Chunks().begin(), table.Chunks().end(), [](const auto& row) { return row.size() > 1; });
  return divided > 2 || divided == table.Lines();
}

/// Whether a rule as long as the table sets off a head that has a name right above each column.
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

/// Whether several upright rules stand beside all rows. A rule between the columns of a page, or between the numbers of
/// lines and a program, stands alone.
bool HasRuledColumns(const PlacedLines& table) {
  constexpr int kFewest = 2;
  constexpr int kFewestRows = 3;
  const double top = table.Line(0).baseline;
  const double bottom = table.Line(table.Lines() - 1).baseline;
  return table.Lines() >= kFewestRows && std::ranges::count_if(table.Vertical(), [&](const TableRule& rule) {
                                           return rule.isDrawn && rule.from < bottom && rule.to > top;
                                         }) >= kFewest;
}

/// Whether most lines have text in more than three columns. Other text has gaps at one place by chance, but not at
/// several places.
bool HasManyColumns(const PlacedLines& table) {
  const auto full =
      std::count_if(table.Chunks().begin(), table.Chunks().end(), [](const auto& row) { return row.size() > 3; });
  return table.Columns() > 3 && full > 4 && full > kMost * table.Lines();
}

/// Returns the texts of the row without the words that justified text has behind the first ones of a cell.
std::vector<Placed> EntriesOf(const std::vector<Placed>& row) {
  std::vector<Placed> entries;
  for (size_t i = 0; i < row.size(); ++i)
    if (i == 0 || row[i].first != row[i - 1].last ||
        !HasJustifiedBlank(*row[i - 1].chunk, *row[i].chunk, row[i].chunk->size))
      entries.push_back(row[i]);
  return entries;
}

/// Returns the number of columns without the last one if that only holds remarks on some of the rows.
int ColumnsWithoutRemarks(const PlacedLines& table) {
  const auto remarks = std::ranges::count_if(
      table.Chunks(), [&table](const auto& row) { return row.size() > 1 && row.back().last + 1 == table.Columns(); });
  return table.Columns() - (table.Columns() > 3 && 2 * remarks < table.Lines());
}

/// Whether the two lines are half a line apart, as cells in the middle of their row are from others of it.
bool AreHalfLines(const PlacedLines& table, int above, int below) {
  constexpr double kHalfLine = 0.8;  // of the size
  return table.Line(above).baseline - table.Line(below).baseline < kHalfLine * table.Line(below).size;
}

/// Whether each column has text in the line, or in one that is half a line above or below.
bool IsWholeRow(const PlacedLines& table, int line) {
  std::vector<bool> isFilled(table.Columns());
  for (int i = std::max(0, line - 1); i <= std::min(line + 1, table.Lines() - 1); ++i)
    if (AreHalfLines(table, std::min(i, line), std::max(i, line)))
      for (const Placed& placed : table.Chunks(i)) isFilled[placed.first] = true;
  return std::ranges::count(isFilled, true) == table.Columns();
}

/// Whether there are rows with all cells, one exactly below the other. Two columns of words need many such rows, others
/// some. Cells may go on between them in more columns, and behind the times of a programme. Some rows may lack a cell
/// there.
bool HasEvenRows(const PlacedLines& table) {
  const bool isPair = table.Columns() == 2;
  const auto numbers =
      std::ranges::count_if(table.Chunks(), [](const auto& row) { return row.front().chunk->IsNumber(); });
  const bool areTimed = std::ranges::all_of(table.Chunks(), [](const auto& row) {
    return row.size() == 1 || (row.front().chunk->IsNumber() && row.front().chunk->wording.separator != 0);
  });
  const bool areNamed = areTimed || SaysWhatNamesMean(table);
  const int fewest = isPair && !areNamed && numbers < kNearlyAll * table.Lines() ? 8 : 3;
  const auto isInPlace = [&table](const Placed& placed) {
    const TableColumn& column = table.Column(placed.first);
    return std::min(placed.chunk->box.left - column.left, column.right - placed.chunk->box.right) < kHair;
  };
  int even = 0;
  int lacking = 0;
  int others = 0;
  int last = -1;
  const int columns = ColumnsWithoutRemarks(table);
  for (int i = 0; i < table.Lines(); ++i) {
    const std::vector<Placed> entries = EntriesOf(table.Chunks(i));
    const Placed& first = entries.front();
    if (i > 0 && last == i - 1 && AreHalfLines(table, last, i)) continue;
    if (entries.size() == 1 && first.first == first.last && (!isPair || (areNamed && first.first > 0))) continue;
    // The first column may name several rows at once, but not those that only have a letter in front, as items do.
    const bool goesOn =
        columns > 3 && first.first == 1 && first.chunk->letters > 1 && std::ssize(entries) + 1 == columns;
    const bool isFull = std::ssize(entries) >= columns || goesOn || IsWholeRow(table, i);
    const bool isRow =
        entries.size() > 1 && std::ssize(entries) <= table.Columns() && std::ranges::all_of(entries, isInPlace);
    ++(!isRow ? others : isFull ? even : lacking);
    if (isFull) last = i;
  }
  // Items of a list and numbered lines of code are no rows that lack a cell.
  const auto marked = std::ranges::count_if(
      table.Chunks(), [](const auto& row) { return row.front().chunk->IsNumber() || IsSign(row.front()); });
  constexpr int kWhole = 3;  // whole rows for one that lacks a cell
  return even >= fewest && even > kNearlyAll * (even + others) && even >= kWhole * lacking &&
         (lacking == 0 || 2 * marked < table.Lines());
}

/// Whether many lines have something in the first and in the last column, each exactly below the one above. The column
/// between them may be mostly empty, such as the values of options.
bool HasEvenSides(const PlacedLines& table) {
  constexpr int kFewest = 8;
  int even = 0;
  int others = 0;
  for (const std::vector<Placed>& row : table.Chunks()) {
    const Placed& first = row.front();
    const Placed& last = row.back();
    if (row.size() == 1 && first.first + 1 == table.Columns() && first.chunk->startsSmall) continue;  // it goes on
    const bool isEven = first.first == 0 && last.first + 1 == table.Columns() && first.last == 0 &&
                        first.chunk->box.left - table.Column(0).left < kHair &&
                        last.chunk->box.left - table.Column(last.first).left < kHair;
    ++(isEven ? even : others);
  }
  return table.Columns() == 3 && even >= kFewest && even > kNearlyAll * (even + others);
}

/// Whether the table is a row of names over a row of numbers, each right above its own.
bool IsHeadedRow(const PlacedLines& table) {
  const auto isNumber = [](const Placed& placed) { return placed.chunk->IsNumber(); };
  return table.Lines() == 2 && table.Columns() > 2 && std::ranges::none_of(table.Chunks(0), isNumber) &&
         std::ranges::all_of(table.Chunks(1), isNumber) &&
         std::ranges::equal(table.Chunks(0), table.Chunks(1), [](const Placed& name, const Placed& number) {
           return AreAligned(name.chunk->box, number.chunk->box);
         });
}

/// Whether the lines are equations, whose signs stand below each other, too.
bool AreEquations(const PlacedLines& table) {
  return table.Columns() == 3 && std::ranges::all_of(table.Chunks(), [](const std::vector<Placed>& line) {
           return line.size() == 3 && line[1].chunk->wording.hasFormulaSigns &&
                  line[1].chunk->letters + line[1].chunk->digits == 0;
         });
}

/// Whether the lines are a sentence that fills each of them, with a note beside some. They make one row at most.
bool IsParagraphWithNote(const PlacedLines& table) {
  constexpr double kSlack = 0.03;  // of the width of the column
  if (table.Columns() != 2) return false;
  const TableColumn& text = table.Column(0);
  const double end = text.right - kSlack * (text.right - text.left);
  int notes = 0;
  int wrapped = 0;
  for (int i = 0; i < table.Lines(); ++i) {
    const std::vector<Placed>& line = table.Chunks(i);
    const auto note = std::ranges::find_if(line, [](const Placed& placed) { return placed.last > 0; });
    if (note == line.begin()) return false;
    notes += note != line.end();
    if (i + 1 == table.Lines()) continue;
    const TextChunk& first = *line.front().chunk;
    const TextChunk& last = *(note - 1)->chunk;
    const TextChunk& next = *table.Chunks(i + 1).front().chunk;
    wrapped += last.GoesOnIn(next);
    if (first.firstWord >= last.box.right - first.box.left ||
        last.box.right + kNarrowestSpace * table.Line(i).size + next.firstWord < end)
      return false;
  }
  return 2 * notes <= table.Lines() || (notes < table.Lines() && wrapped + 1 == table.Lines());
}

/// Whether a drawn line leads to the text from a name.
bool IsLedTo(const PlacedLines& table, int line, size_t place) {
  const std::vector<Placed>& row = table.Chunks(line);
  if (place == 0 || row[place - 1].chunk->letters == 0) return false;
  const double from = row[place - 1].chunk->box.right;
  const double to = row[place].chunk->box.left;
  return std::ranges::any_of(table.Horizontal(), [&](const TableRule& rule) {
    return rule.isDrawn && rule.position > table.Line(line).bottom && rule.position < table.Line(line).top &&
           rule.from > from - kHair && rule.to < to + kHair;
  });
}

/// Whether the lines are justified text in a narrow column, whose words may stand as far apart as cells do. They reach
/// up to its edge, and their gaps are equal within a line, but not from line to line. Paragraphs may begin further in,
/// and end with a short line.
bool AreStretchedLines(const PlacedLines& table) {
  constexpr float kFlush = 0.5;
  constexpr float kOneGap = 0.5;
  constexpr float kDeepestIndent = 3;  // of the size
  const FloatRect& box = table.Area().box;
  const auto gapBefore = [](const std::vector<Placed>& line, size_t i) {
    return line[i].chunk->box.left - line[i - 1].chunk->box.right;
  };
  float narrowest = std::numeric_limits<float>::max();
  float widest = 0;
  for (const std::vector<Placed>& line : table.Chunks()) {
    if (line.size() < 2) continue;
    const TextChunk& first = *line.front().chunk;
    if (first.box.left > box.left + kDeepestIndent * first.size || line.back().chunk->box.right < box.right - kFlush)
      return false;
    for (size_t i = 2; i < line.size(); ++i)
      if (std::abs(gapBefore(line, i) - gapBefore(line, 1)) >= kOneGap) return false;
    if (line.size() < 3) continue;
    narrowest = std::min(narrowest, gapBefore(line, 1));
    widest = std::max(widest, gapBefore(line, 1));
  }
  return widest > narrowest + kOneGap;
}

/// Whether the texts behind the names all follow at one distance, wherever the names end. The pages in an index do so.
/// Columns begin at one place instead.
bool FollowNames(const PlacedLines& table) {
  constexpr float kOneDistance = 1;
  constexpr float kOnePlace = 0.5;
  constexpr float kFurtherApart = 4;
  std::vector<float> gaps;
  std::vector<float> places;
  for (const std::vector<Placed>& line : table.Chunks()) {
    if (line.size() < 2) continue;
    if (line.size() > 2 || line[0].chunk->IsNumber()) return false;
    places.push_back(line[1].chunk->box.left);
    gaps.push_back(places.back() - line[0].chunk->box.right);
  }
  const auto spread = [](const std::vector<float>& values) {
    const auto [least, most] = std::ranges::minmax(values);
    return most - least;
  };
  return gaps.size() > 1 && spread(gaps) < kOneDistance &&
         spread(places) > std::max(kOnePlace, kFurtherApart * spread(gaps));
}

/// Whether the texts show without rules that they are a table, by their numbers, their head or their rows.
bool ShowsItself(const PlacedLines& table) {
  // A head with a rule below it shows a table even where its cells are running text. Columns of text have none.
  const bool hasHead = HasHeadOfItsOwnLook(table) && (table.HasRuleBelow(0) || table.HasRuleBelow(1));
  if (HasListBeside(table) || AreAnswers(table) || AreEquations(table) || IsIndex(table) ||
      IsParagraphWithNote(table) || AreStretchedLines(table) || FollowNames(table) ||
      (IsTextInColumns(table) && !hasHead))
    return false;
  constexpr int kLinesOfRow = 4;  // formulas with their numbers stand among more text
  const auto divided = std::ranges::count_if(table.Chunks(), [](const auto& row) { return row.size() > 1; });
  if (kLinesOfRow * divided < table.Lines()) return false;
  // The sign at the end of a proof stands below other text.
  const bool areRows = table.Columns() > 2 || 2 * divided > table.Lines();
  int entries = 0;
  int numbers = 0;
  std::vector<int> last(table.Columns(), -1);
  for (int line = 0; line < table.Lines(); ++line)
    for (size_t i = 0; i < table.Chunks(line).size(); ++i) {
      const Placed& placed = table.Chunks(line)[i];
      // Numbers that count on are no values: paragraphs may be counted in the margin, and the lines of programs between
      // them.
      const bool counts =
          placed.chunk->letters == 0 && placed.chunk->number == last[placed.first] + 1 && !IsLedTo(table, line, i);
      if (placed.chunk->letters == 0) last[placed.first] = placed.chunk->number;
      entries += placed.first > 0;
      const bool isValue = (areRows && IsMark(table.Chunks(line), i)) || (placed.chunk->IsNumber() && !counts);
      numbers += placed.first > 0 && isValue && !placed.chunk->isProse;
    }
  const int least = table.HasRuleInside() ? 2 : 3;
  if (numbers > kMany * entries && table.Lines() >= least) return true;
  return HasWideGaps(table) && (table.Area().isNamed || table.HasLabels() || IsHeadedRow(table) ||
                                HasHeadOfItsOwnLook(table) || HasRuledHead(table) || HasRuledColumns(table) ||
                                HasEvenRows(table) || HasEvenSides(table) || HasManyColumns(table));
}

/// Whether the box holds two texts side by side, such as a post with its author. Few lines of one stand beside those of
/// the other, and no rule parts them.
bool AreTextsInBox(const PlacedLines& table) {
  if (table.Columns() != 2) return false;
  int lines[2] = {};
  int common = 0;
  for (int i = 0; i < table.Lines(); ++i) {
    if (i + 1 < table.Lines() && table.RuleWidthBelow(i).value_or(0) > 0) return false;
    const bool isLeft = table.Chunks(i).front().first == 0;
    const bool isRight = table.Chunks(i).back().last == 1;
    lines[0] += isLeft;
    lines[1] += isRight;
    common += isLeft && isRight;
  }
  return 2 * common <= std::min(lines[0], lines[1]);
}

/// Whether the texts are words that stand no further apart than those of justified lines. Either no rule parts them, or
/// at least as many lines run across their columns.
bool IsJustifiedText(const PlacedLines& table) {
  int across = 0;
  for (int i = 0; i < table.Lines(); ++i) {
    const std::vector<Placed>& words = table.Chunks(i);
    if (std::ranges::any_of(words, [](const Placed& word) { return word.chunk->IsNumber(); })) return false;
    for (size_t k = 1; k < words.size(); ++k)
      if (!HasJustifiedBlank(*words[k - 1].chunk, *words[k].chunk, table.Line(i).size)) return false;
    across += words.size() == 1 && words.front().first < words.front().last;
  }
  return 2 * across >= table.Lines() || !table.HasRuleInside();
}

}  // namespace

bool LooksLikeTable(const PlacedLines& table) {
  return !table.Chunks().empty() && IsAligned(table) && !AreDatedTexts(table) && !AreStories(table) &&
         (!IsList(table) || (table.Area().isNamed && !HasBullets(table))) &&
         (table.Area().isRuled ? !AreTextsInBox(table) && !IsJustifiedText(table) : ShowsItself(table));
}

}  // namespace host
