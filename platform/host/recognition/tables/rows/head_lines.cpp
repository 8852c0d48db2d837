#include "platform/host/recognition/tables/rows/head_lines.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <set>
#include <tuple>

#include "platform/host/recognition/tables/chunks/value_kinds.h"
#include "platform/host/recognition/tables/rows/named_lines.h"
#include "platform/host/text_page/letters.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

/// Counts what the entries of a column are below some line.
struct Kinds {
  int numbers = 0;
  /// Numbers and texts with digits in them, such as written dates.
  int withDigits = 0;
  int capitals = 0;
  int small = 0;
  int all = 0;
  int years = 0;
  /// Entries without letters and digits, such as dashes and ticks.
  int signs = 0;
  std::vector<char16_t> separators;
  std::vector<const TextChunk*> entries;
};

bool IsYear(const TextChunk& chunk) {
  constexpr int kFirst = 1900;
  constexpr int kLast = 2099;
  return chunk.letters < 2 && chunk.digits == 4 && chunk.wording.separator == 0 && chunk.number >= kFirst &&
         chunk.number <= kLast;
}

/// Whether the line has text in the first column, where most rows have their name.
bool HasName(const PlacedLines& table, int line) { return table.Chunks(line).front().first == 0; }

/// Whether the text of the line in the column is more of the entry above it.
bool GoesOn(const PlacedLines& table, int line, int column) {
  return !HasName(table, line) && std::ranges::count(table.Chunks(line - 1), column, &Placed::first) > 0;
}

Kinds KindsBelow(const PlacedLines& table, int line, int column) {
  constexpr int kEnough = 40;
  Kinds kinds;
  for (int i = line + 1; i < std::min(table.Lines(), line + kEnough); ++i)
    for (const Placed& placed : table.Chunks(i)) {
      const TextChunk& chunk = *placed.chunk;
      if (placed.first != column || placed.last != column) continue;
      const bool isSign = chunk.letters + chunk.digits == 0;
      ++(isSign ? kinds.signs : kinds.all);
      if (isSign) continue;
      kinds.entries.push_back(&chunk);
      kinds.capitals += chunk.startsWithCapital;
      kinds.small += chunk.startsSmall && !GoesOn(table, i, column);
      kinds.years += IsYear(chunk);
      kinds.withDigits += chunk.digits > 0;
      if (!chunk.IsNumber()) continue;
      ++kinds.numbers;
      kinds.separators.push_back(chunk.wording.separator);
    }
  return kinds;
}

/// Compares a text with what stands below it. Returns -1 for one more entry of the column, up to 1 for something of
/// another kind.
double Contrast(const TextChunk& chunk, const Kinds& below) {
  constexpr double kMost = 0.6;
  if (chunk.letters + chunk.digits == 0) return 0;
  // Answers and the like come several times in a column, but not its heading.
  if (std::ranges::count_if(below.entries, [&](const TextChunk* entry) { return AreSame(*entry, chunk); }) > 1)
    return -1;
  if (below.all == 0) return below.signs > 0;
  if (below.numbers < kMost * below.all) {
    constexpr int kFewest = 2;
    if (chunk.IsNumber()) return chunk.startsWithCapital ? 0 : -1;  // Q1, say
    if (below.all > kFewest && below.withDigits == below.all) {
      if (chunk.digits == 0) return 1;
      if (chunk.isScanned) return -1;  // numbers beside it may be read badly
    }
    return chunk.startsWithCapital && below.all >= kFewest && below.small > kMost * below.all ? 1 : 0;
  }
  const auto alike = std::ranges::count(below.separators, chunk.wording.separator);
  const bool areOfOneKind = std::ranges::count(below.separators, below.separators.front()) > kMost * below.numbers;
  // A date may be written in words, as others below it are.
  if (!chunk.IsNumber()) return areOfOneKind && (chunk.digits == 0 || below.withDigits <= below.numbers);
  if (IsYear(chunk) && 2 * below.years < below.all) return 1;
  if (chunk.startsWithCapital && below.capitals < (1 - kMost) * below.all) return 1;
  return alike > (1 - kMost) * below.numbers ? -1 : areOfOneKind && below.numbers > 1;
}

/// Whether the line numbers its columns: 1, 2, 3 and so on.
bool CountsColumns(const std::vector<Placed>& row) {
  constexpr ptrdiff_t kFewest = 4;
  ptrdiff_t successive = 0;
  for (size_t i = 1; i < row.size(); ++i)
    successive += row[i].chunk->digits > 0 && row[i].chunk->number == row[i - 1].chunk->number + 1;
  return successive >= kFewest && 2 * successive >= std::ssize(row);
}

/// Whether the line and the next one with a name are both named after days, or after years as in "since 2021" above
/// "2016 – 2021".
bool NamesTimeLikeNext(const PlacedLines& table, int line) {
  int next = line + 1;
  while (next < table.Lines() && !HasName(table, next)) ++next;
  if (next == table.Lines() || !HasName(table, line)) return false;
  const TextChunk& name = *table.Chunks(line).front().chunk;
  const TextChunk& below = *table.Chunks(next).front().chunk;
  return (name.wording.namesDay && below.wording.namesDay) ||
         (name.wording.hasYear && below.wording.hasYear && below.IsNumber());
}

/// Whether the next line counts on where this one has stopped, as the weeks of a month do.
bool CountsOnBelow(const PlacedLines& table, int line) {
  if (line + 1 >= table.Lines()) return false;
  const TextChunk& last = *table.Chunks(line).back().chunk;
  const TextChunk& next = *table.Chunks(line + 1).front().chunk;
  return last.letters + next.letters == 0 && last.digits > 0 && next.number == last.number + 1;
}

double ContrastOf(const PlacedLines& table, int line) {
  if (CountsOnBelow(table, line) || NamesTimeLikeNext(table, line)) return -1;
  if (CountsColumns(table.Chunks(line))) return 1;
  double contrast = 0;
  int chunks = 0;
  for (const Placed& placed : table.Chunks(line)) {
    if (placed.first != placed.last) continue;
    contrast += Contrast(*placed.chunk, KindsBelow(table, line, placed.first));
    ++chunks;
  }
  return chunks > 0 ? contrast / chunks : 0;
}

/// Whether the first line says in words what those below say in times or with a unit, such as "free" above "4.00 €". A
/// heading would begin with a capital like the one beside it.
bool BeginsWithWord(const PlacedLines& table) {
  if (table.Lines() < 2 || table.Chunks(0).size() != 2) return false;
  const TextChunk& below = *table.Chunks(1).back().chunk;
  return table.Chunks(0)[0].chunk->startsWithCapital && table.Chunks(0)[1].chunk->startsSmall && below.IsNumber() &&
         (below.letters > 0 || below.wording.isMeasure || below.wording.separator == u':');
}

bool IsBold(const Placed& placed) { return placed.chunk->isBold; }

/// What sets a line off from others, whatever it says: bold and italic letters, their colour, the ground and the size.
/// The first text doesn't count, for row heads have a look of their own.
using Look = std::tuple<bool, bool, uint64_t, uint64_t, int>;

Look LookOf(const PlacedLines& table, int line) {
  const std::vector<Placed>& row = table.Chunks(line);
  const bool isBold = std::all_of(row.size() > 1 ? row.begin() + 1 : row.begin(), row.end(), IsBold);
  const TextChunk& last = *row.back().chunk;
  return {isBold, last.isItalic, last.color, table.GroundOf(line), static_cast<int>(std::lround(last.size))};
}

std::vector<Look> LooksOf(const PlacedLines& table) {
  std::vector<Look> looks;
  for (int i = 0; i < table.Lines(); ++i) looks.push_back(LookOf(table, i));
  return looks;
}

/// Whether the look of the line ends with it, and another one begins below. The grounds of every second row don't
/// count, nor does a look that ends far below the middle of the table: no head is longer than the rows.
bool EndsLook(const std::vector<Look>& looks, size_t line) {
  constexpr double kRare = 0.4;
  constexpr size_t kNear = 2;
  constexpr size_t kGround = 3;  // in a look
  const auto below = looks.begin() + line + 1;
  const auto near = std::min(below + kNear, looks.end());
  Look next = *below;  // on the ground of the row behind it, which may be a sum in other letters
  std::get<kGround>(next) = std::get<kGround>(*std::prev(near));
  return below - looks.begin() <= looks.end() - below + 1 && std::find(below, near, looks[line]) == near &&
         next != looks[line] && std::find(looks.begin(), below, *below) == below &&
         std::count(below, looks.end(), looks[line]) < kRare * (looks.end() - below);
}

/// Whether the next line does nothing but go on with sentences of this one.
bool EndsAmidSentence(const PlacedLines& table, int line) {
  return std::ranges::all_of(table.Chunks(line + 1), [&](const Placed& placed) {
    return placed.chunk->startsSmall && GoesOn(table, line + 1, placed.first);
  });
}

/// Whether the first line below the head belongs to it: it is the only one there without a name, and stands closer to
/// the head than to the rows.
bool GoesOnWithHead(const PlacedLines& table, int line) {
  constexpr int kFewestRows = 3;
  if (line + kFewestRows >= table.Lines() || HasName(table, line) || CountsOnBelow(table, line) ||
      table.Distance(line) >= table.Distance(line + 1))
    return false;
  for (int i = line + 1; i < table.Lines(); ++i)
    if (!HasName(table, i)) return false;
  return true;
}

/// Whether only the first heading is bold, above the plain names of all rows.
bool HasBoldCorner(const PlacedLines& table) {
  constexpr int kFewest = 4;
  const std::vector<Placed>& heads = table.Chunks(0);
  if (heads.size() < 2 || !HasName(table, 0) || std::ranges::count_if(heads, IsBold) > 1) return false;
  int names = 0;
  for (int i = 0; i < table.Lines(); ++i) {
    if (!HasName(table, i)) continue;
    if (IsBold(table.Chunks(i).front()) != (i == 0)) return false;
    ++names;
  }
  return names >= kFewest;
}

/// Whether the line holds nothing but the name of a group of rows. Such a name stands in the first column, and doesn't
/// go on from a heading right above it. Where the ground of the next row begins, a heading would be closer than that
/// row. A text over all columns is one only below other headings; above them it heads the table.
bool NamesGroup(const PlacedLines& table, int line) {
  constexpr double kWidestLeading = 1.7;  // of the size
  if (table.Chunks(line).size() > 1) return false;
  const Placed& name = table.Chunks(line).front();
  const bool isOverAll =
      line > 0 && table.Chunks(line - 1).size() > 1 && name.first == 0 && name.last + 1 == table.Columns();
  const bool isAboveGround = table.RuleWidthBelow(line) == 0.0 && table.GroundOf(line) == 0;
  const bool isApart =
      line > 0 && (table.HasRuleBelow(line - 1) || table.Distance(line) > kWidestLeading * table.Line(line).size ||
                   (isAboveGround && table.Distance(line) > table.Distance(line + 1) - kHair));
  return isOverAll || (name.last == 0 && (isApart || !table.HasRuleBelow(line)));
}

/// Returns how many lines the head can have at most. A long head ends in the upper half of the table, by lines or by
/// height, because its lines may stand half a line apart. Without this limit all rows might count as a head where only
/// the last one says something else.
int MostHeadLines(const PlacedLines& table) {
  constexpr int kMost = 15;
  constexpr int kMostOverOneRow = 3;
  const double middle = (table.Line(0).baseline + table.Line(table.Lines() - 1).baseline) / 2;
  int upper = (table.Lines() + 1) / 2;
  while (table.Line(upper).baseline > middle) ++upper;
  return std::min({table.Lines() - 1, kMost, std::max(kMostOverOneRow, upper)});
}

/// Goes down the lines as long as they can head the table, and finds behind which one its head ends.
class HeadFinder {
 public:
  /// The table must have at least two lines, and outlive this.
  explicit HeadFinder(const PlacedLines& table)
      : table_(table), looks_(LooksOf(table)), hasBoldNames_(HasBoldNames(table)) {
    for (int line = 0; line + 1 < table.Lines(); ++line) rules_.push_back(table.RuleWidthBelow(line));
  }

  int CountLines() {
    constexpr int kMostWrapped = 2;
    if (!IsTopSetOff() && BeginsWithFacts(table_)) return 0;
    for (int line = 0, most = MostHeadLines(table_); line < most && !IsRow(line); ++line) {
      const double contrast = IsRestOfHeading(line) ? 0 : ContrastOf(table_, line);
      if (contrast < 0 && contrasts_ > 0 && head_ > 0) break;
      contrasts_ += contrast;
      const double setOff = SetOff(line, contrast);
      const bool canBeHead = CanBeHead(line, contrast, setOff);
      if (!canBeHead && line >= head_ + kMostWrapped) break;
      if (canBeHead && contrasts_ + setOff > best_ && CanEndBehind(line, setOff)) {
        best_ = contrasts_ + setOff;
        head_ = line + 1;
        isHeadSetOff_ = setOff > 0;
      }
      if (contrast < 0) break;
      // An entry that looks like a heading doesn't make the rows above it a head.
      hasPlainRow_ |= contrast == 0 && HasName(table_, line) && std::ssize(table_.Chunks(line)) == table_.Columns();
    }
    return head_ > 0 && GoesOnWithHead(table_, head_) ? head_ + 1 : head_;
  }

 private:
  /// Whether the first line, with the rest of its wrapped headings, is set off from what stands below.
  bool IsTopSetOff() const {
    int end = 0;
    while (end + 2 < table_.Lines() && !HasName(table_, end + 1) && looks_[end + 1] == looks_[end]) ++end;
    return EndsLook(looks_, end) || HasOwnRule(end);
  }

  /// Whether the look of the line tells that it is a row: its name is plain below bold headings, or all names of rows
  /// are bold.
  bool IsRow(int line) const {
    const std::vector<Placed>& heads = table_.Chunks(0);
    const std::vector<Placed>& chunks = table_.Chunks(line);
    if (hasBoldNames_ && chunks.size() > 1) return true;
    return head_ > 0 && HasName(table_, line) && (HasName(table_, 0) || chunks.size() == 1) &&
           std::ranges::all_of(heads, IsBold) && std::ranges::none_of(chunks, IsBold);
  }

  /// Whether the line ends wrapped headings. It looks like their beginning then, whatever it says.
  bool IsRestOfHeading(int line) const {
    return line > 0 && !HasName(table_, line) && looks_[line] == looks_[line - 1] && EndsLook(looks_, line);
  }

  /// Returns how well the line is set off from those below it by its look and by a rule.
  double SetOff(int line, double contrast) const {
    constexpr double kRule = 1.5;
    const bool hasOwnLook = EndsLook(looks_, line) || (line == 0 && contrast >= 0 && HasBoldCorner(table_));
    return hasOwnLook + (HasOwnRule(line) ? kRule : 0);
  }

  /// Whether the line has a rule below it that is wider than those below the rows, or that only few lines have.
  bool HasOwnRule(int line) const {
    constexpr double kAsWide = 0.8;
    constexpr double kRare = 0.4;
    if (!rules_[line] || IsAboveName(line)) return false;
    const auto isAsWide = [&](const std::optional<double>& rule) { return rule && *rule >= kAsWide * *rules_[line]; };
    return std::ranges::count_if(rules_, isAsWide) < std::max(2.0, kRare * table_.Lines());
  }

  /// Whether the ground that begins below the line is that of a name amid the rows.
  bool IsAboveName(int line) const {
    return rules_[line] == 0.0 && line + 2 < table_.Lines() && table_.Chunks(line + 1).size() == 1 &&
           table_.GroundOf(line) == table_.GroundOf(line + 2);
  }

  /// Whether the line can belong to the head. The first rows below a head that is set off may say other things than the
  /// rest, too. Only lines that are set off themselves, or that have no name, such as one of units, belong to it.
  bool CanBeHead(int line, double contrast, double setOff) const {
    constexpr double kUnits = 0.5;
    return (!isHeadSetOff_ && !hasPlainRow_) || setOff > 0 ||
           (contrast > kUnits && !HasName(table_, line) && line == head_);
  }

  bool CanEndBehind(int line, double setOff) const {
    return !NamesGroup(table_, line) && !EndsAmidSentence(table_, line) &&
           (contrasts_ >= 0 || (setOff > 0 && line + 2 < table_.Lines()));
  }

  const PlacedLines& table_;
  const std::vector<Look> looks_;
  const bool hasBoldNames_;
  /// The width of the rule below each line.
  std::vector<std::optional<double>> rules_;
  /// The sum of the contrasts of all lines so far.
  double contrasts_ = 0;
  bool hasPlainRow_ = false;
  /// How many lines the head has as far as is known, and how well it is told from the rows.
  int head_ = 0;
  double best_ = 0;
  bool isHeadSetOff_ = false;
};

}  // namespace

double ContrastBetween(const PlacedLines& table, double bottom, double top) {
  double contrast = 0;
  for (int i = 0; i < table.Lines(); ++i)
    if (table.Line(i).baseline > bottom && table.Line(i).baseline < top) contrast += ContrastOf(table, i);
  return contrast;
}

bool HasOwnLook(const PlacedLines& table, double bottom, double top) {
  std::vector<Look> looks;
  std::vector<size_t> between;
  for (int i = 0; i < table.Lines(); ++i) {
    const bool isBetween = table.Line(i).baseline > bottom && table.Line(i).baseline < top;
    // The name of a group of rows often looks like the heads above it.
    if (!isBetween && table.Chunks(i).size() == 1) continue;
    if (isBetween) between.push_back(looks.size());
    looks.push_back(LookOf(table, i));
  }
  return std::ranges::any_of(between, [&](size_t i) { return i + 1 < looks.size() && EndsLook(looks, i); });
}

bool BeginsWithFacts(const PlacedLines& table) {
  if (BeginsWithWord(table)) return true;
  const int columns = table.Columns();
  if (columns % 2 > 0) return false;
  // A head holds no numbers except years.
  const bool isFirstFact = columns > 2 && std::ranges::any_of(table.Chunks(0), [](const Placed& placed) {
                             return placed.chunk->digits > 0 && !placed.chunk->wording.hasYear;
                           });
  std::vector<std::set<ValueKind>> kinds(columns);
  for (int i = 0; i < table.Lines(); ++i)
    for (const Placed& placed : table.Chunks(i)) {
      const TextChunk& chunk = *placed.chunk;
      const bool isName = placed.first % 2 == 0;
      if (isName ? columns > 2 && chunk.digits > 0 : i == 0 && chunk.wording.namesValues) return false;
      if (isName || (i == 0 && !isFirstFact)) continue;
      const bool isCode = IsCapital(chunk.letter) && chunk.firstWord >= chunk.Width();  // 1257L
      kinds[placed.first].insert(
          isCode && chunk.wording.isAmount ? ValueKind::kCode : KindOfValue(chunk.digits > 0, chunk.wording.isAmount));
    }
  if (columns == 2) {
    const size_t numbers = kinds[1].size() - kinds[1].count(ValueKind::kWords);
    return numbers > 1 || (kinds[1].size() > 1 && !kinds[1].contains(ValueKind::kOther) && ContrastOf(table, 0) == 0);
  }
  // Columns of nothing but amounts have heads, and so may words.
  const std::optional<int> mixed = CountMixedColumns(kinds);
  return mixed && (isFirstFact ? *mixed > 0 : 2 * *mixed == columns);
}

int HeadLines(const PlacedLines& table) {
  int heads = 0;
  while (heads + 1 < table.Lines() && table.Line(heads).IsHead()) ++heads;
  if (heads > 0) return heads;
  if (table.Lines() < 2 || table.HasLabels(2) || SaysWhatNamesMean(table)) return 0;
  return HeadFinder(table).CountLines();
}

}  // namespace host
