#include "platform/host/recognition/tables/rows/table_rows.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "platform/host/recognition/tables/rows/full_rows.h"
#include "platform/host/recognition/tables/rows/head_lines.h"
#include "platform/host/recognition/tables/rows/named_lines.h"
#include "platform/host/recognition/tables/rows/numbered_rows.h"
#include "platform/host/recognition/tables/rows/pieced_rows.h"
#include "platform/host/recognition/tables/rows/row_lines.h"
#include "platform/host/recognition/tables/rows/spreadsheet_rows.h"

namespace host {

namespace {

/// Lines whose baselines are closer than this, in font sizes, stand beside each other.
constexpr double kNarrowestLeading = 0.85;
/// Lines whose baselines are further apart than this, in font sizes, are of two rows.
constexpr double kWidestLeading = 1.6;
/// Lines that are so many times as far apart as the closest ones are of two cells.
constexpr double kWiderThanInCell = 1.2;
/// A line is close to the one above if its distance from that is less than this part of the distance to the next one.
constexpr double kCloserThanNext = 0.9;
/// The part of lines or texts that counts as nearly all.
constexpr double kMostly = 0.8;

/// Whether both texts begin with a number of one kind, as "D2.2 Report" and "D2.3 Plan" do. Each begins a row then.
bool AreNumberedAlike(const TextChunk& above, const TextChunk& below) {
  constexpr double kFlush = 0.5;
  return above.letter == below.letter && above.digits > 0 && above.number != below.number && above.startsWithCapital &&
         below.startsWithCapital && std::abs(above.firstWord - below.firstWord) < kFlush;
}

class RowFinder {
 public:
  explicit RowFinder(const PlacedLines& table)
      : table_(table), rows_{HeadLines(table), false, {}, {}}, lines_(table, rows_.headLines) {}

  TableRows Find() {
    if (table_.Area().isTold && HoldsSingleWords()) {
      // A rule below the head may leave out the names of the rows.
      if (rows_.headLines > 1 && !table_.Line(0).IsHead() &&
          !table_.HasRuleBelow(rows_.headLines - 1, 1, table_.Columns() - 1))
        rows_.headLines = 1;
      for (int i = 0; i < table_.Lines(); ++i) rows_.rowOf.push_back(std::max(0, i - rows_.headLines));
      return std::move(rows_);
    }
    rows_.rowOf = FindNamedRows(table_);
    if (rows_.rowOf.empty()) rows_.rowOf = FindNumberedRows(table_, rows_.headLines);
    if (rows_.rowOf.empty()) rows_.rowOf = FindFullRows(table_, rows_.headLines);
    if (!rows_.rowOf.empty()) return std::move(rows_);
    FindApartRows();
    GroupLines();
    return std::move(rows_);
  }

 private:
  /// Two lines of one column, one below the other.
  struct Pair {
    int above;
    int below;
    bool areNumbers;
    /// Whether the lower line goes on with the row above: it begins no row, or its words would have had no room above.
    bool goesOn;
    double distance;
  };

  std::vector<Pair> Pairs() const {
    std::vector<Pair> pairs;
    std::vector<std::pair<int, const TextChunk*>> last(table_.Columns(), {-1, nullptr});
    for (int i = 0; i < table_.Lines(); ++i)
      for (const Placed& placed : table_.Chunks(i)) {
        if (placed.first != placed.last) continue;
        auto& [above, chunk] = last[placed.first];
        if (chunk && above < i)
          pairs.push_back(
              {above, i, AreNumbers(*chunk, *placed.chunk),
               !lines_.MayBeginRow(i) || (!lines_.IsWholeRow(i) && !lines_.IsPaintedAsRow(i) && lines_.IsWrapped(i)),
               table_.Line(above).baseline - table_.Line(i).baseline});
        if (lines_.FindLineOf(i) != i) continue;
        above = i;
        chunk = placed.chunk;
      }
    return pairs;
  }

  /// Finds the rows of a body without rules by the white between them, where that is wider than between the lines of a
  /// cell. No cell may reach across such white, whether it stands at the top of its row or in the middle.
  void FindApartRows() {
    for (int i = rows_.headLines; i + 1 < table_.Lines(); ++i)
      if (table_.HasRuleBelow(i)) return;
    const std::vector<Pair> pairs = Pairs();
    double closest = 1e9;
    for (const Pair& pair : pairs)
      if (pair.distance > kNarrowestLeading * table_.Line(pair.below).size) closest = std::min(closest, pair.distance);
    int close = 0;
    int goingOn = 0;
    std::vector<int> reach(table_.Lines());
    std::iota(reach.begin(), reach.end(), 0);
    for (const Pair& pair : pairs) {
      if (pair.distance > WithinCell(closest, table_.Line(pair.below).size)) continue;
      if (pair.areNumbers) return;
      ++close;
      goingOn += pair.goesOn;
      for (int i = pair.above; i < pair.below; ++i) reach[i] = std::max(reach[i], pair.below);
    }
    if (close == 0 || close == static_cast<int>(pairs.size()) || goingOn < kMostly * close) return;
    std::vector<int> rows(table_.Lines());
    for (int i = 1; i < table_.Lines(); ++i) {
      // The first line of a row may be its name, a little higher than the rest.
      const bool isBeside =
          table_.Distance(i) < kNarrowestLeading * table_.Line(i).size && (i < 2 || rows[i - 1] > rows[i - 2]);
      const bool mayBegin =
          table_.Chunks(i).size() > 1 || table_.Distance(i) > WithinCell(closest, table_.Line(i).size);
      rows[i] = rows[i - 1] + (reach[i - 1] < i && !isBeside && mayBegin);
    }
    // White that parts only the head from the rest tells nothing of the rows.
    if (rows.back() == rows[std::min(rows_.headLines, table_.Lines() - 1)]) return;
    // No row holds two numbers of one column. One that does shows that text beside the table runs through its rows.
    for (const Pair& pair : pairs)
      if (pair.areNumbers && rows[pair.above] == rows[pair.below]) return;
    for (int i = rows_.headLines, first = i; i < table_.Lines(); ++i) {
      if (rows[i] > rows[first]) first = i;
      if (lines_.NamesNextRow(first, i)) return;
    }
    apart_ = std::move(rows);
    rows_.closest = closest;
    while (rows_.headLines > 1 && rows_.headLines < table_.Lines() && !table_.Line(0).IsHead() &&
           apart_[rows_.headLines - 1] == apart_[rows_.headLines])
      --rows_.headLines;
  }

  /// Gives each line of the body the number of its row.
  void GroupLines() {
    if (!apart_.empty()) {
      for (int row : apart_) rows_.rowOf.push_back(row - apart_[rows_.headLines]);
      return;
    }
    FindCapitals();
    FindLongEntries();
    rows_.rowOf.assign(table_.Lines(), 0);
    // Bands begin below rules across the table, and below gaps wider than those within a cell.
    std::vector<int> bands = {rows_.headLines};
    const double widest = kWiderThanInCell * ClosestLines();
    for (int i = rows_.headLines + 1; i < table_.Lines(); ++i)
      if (table_.HasRuleBelow(i - 1) || lines_.DistanceOf(i) > widest) bands.push_back(i);
    bands.push_back(table_.Lines());
    int row = -1;
    int first = 0;  // the first line of the row
    for (size_t band = 0; band + 1 < bands.size(); ++band) {
      const bool isRow = bands.size() > 2 && IsOneRow(bands[band], bands[band + 1]);
      for (int i = bands[band]; i < bands[band + 1]; ++i) {
        const bool isNear = i > rows_.headLines && lines_.DistanceOf(i) <= kWidestLeading * table_.Line(i).size;
        const bool goesOn = isNear && ((isRow && i > bands[band]) || lines_.FindLineOf(i) != i ||
                                       lines_.IsPaintedOn(first, i) || (!BeginsAgain(i, first) && GoesOn(first, i)));
        if (!goesOn) {
          ++row;
          first = i;
        }
        rows_.rowOf[i] = row;
      }
    }
  }

  /// Finds the columns where most entries in line with the name of a row begin with a capital.
  void FindCapitals() {
    std::vector<int> surplus(table_.Columns());
    for (int i = rows_.headLines; i < table_.Lines(); ++i) {
      if (table_.Chunks(i).front().first != 0) continue;
      // A number may name a row, too.
      for (const auto& [chunk, column, last] : table_.Chunks(i))
        surplus[column] += chunk->startsSmall ? -1 : chunk->startsWithCapital || column == 0;
    }
    for (const int column : surplus) beginsWithCapitals_.push_back(column > 0);
  }

  /// Finds the columns where some entry has several words: entries of one word each don't go on in the next line. Any
  /// scanned entry counts, since a scan may have several words in one text.
  void FindLongEntries() {
    hasLongEntries_.assign(table_.Columns(), false);
    for (int i = rows_.headLines; i < table_.Lines(); ++i)
      for (const auto& [chunk, column, last] : table_.Chunks(i))
        if (chunk->isScanned || chunk->firstWord < chunk->Width()) hasLongEntries_[column] = true;
  }

  /// Whether nearly all texts are single words. None of them has room for the next one, so that nothing tells whether a
  /// cell goes on.
  bool HoldsSingleWords() const {
    int chunks = 0;
    int words = 0;
    for (const std::vector<Placed>& row : table_.Chunks())
      for (const Placed& placed : row) {
        ++chunks;
        words += placed.chunk->firstWord >= placed.chunk->Width();
      }
    return words > kMostly * chunks;
  }

  double ClosestLines() const {
    double closest = 1e9;
    for (int i = rows_.headLines + 1; i < table_.Lines(); ++i)
      if (lines_.DistanceOf(i) > kNarrowestLeading * table_.Line(i).size)
        closest = std::min(closest, lines_.DistanceOf(i));
    return closest;
  }

  bool BeginsWithCapital(int line) const {
    const Placed& head = table_.Chunks(line).front();
    return head.first == 0 && head.chunk->startsWithCapital;
  }

  /// Whether the line begins another row than the one that begins with `first`. It does if the name of the row, several
  /// columns, or all columns beside the name have text again that had none in the line above: no cell leaves out a
  /// line.
  bool BeginsAgain(int line, int first) const {
    if (lines_.NamesNextRow(first, line)) return true;
    int again = 0;
    for (const Placed& placed : table_.Chunks(line))
      for (int i = first; i < line - 1 && lines_.IsFree(placed, line - 1); ++i)
        if (!lines_.IsFree(placed, i)) {
          if (placed.last == 0) return true;
          ++again;
          break;
        }
    return again > 1 || (again > 0 && lines_.IsWholeRow(line));
  }

  /// Whether the entry of the line in the column begins with a small letter. Where the first entry of a row does, small
  /// letters below it don't tell that it goes on.
  bool BeginsSmall(int line, int column) const {
    return std::ranges::any_of(table_.Chunks(line), [column](const Placed& placed) {
      return placed.first == column && placed.chunk->startsSmall;
    });
  }

  /// Whether the lines from `first` to before `end`, which stand between two rules, are one row: none of them begins
  /// anew in most of its columns.
  bool IsOneRow(int first, int end) const {
    for (int i = first + 1; i < end; ++i) {
      if (BeginsAgain(i, first) || (lines_.IsPaintedAsRow(i) && !lines_.IsWithinText(i))) return false;
      int shared = 0;
      int begun = 0;
      int entries = 0;
      const Placed& head = table_.Chunks(i).front();
      const bool headGoesOn = head.first == 0 && head.chunk->startsSmall && BeginsWithCapital(i - 1);
      // Words that begin small may be entries, too, where nearly all columns have one.
      const bool isFull = table_.Chunks(i).size() > 2 && table_.Chunks(i).size() + 1 >= table_.Chunks(i - 1).size();
      for (const Placed& lower : table_.Chunks(i))
        for (const Placed& upper : table_.Chunks(i - 1)) {
          if (upper.last < lower.first || lower.last < upper.first) continue;
          if (upper.first != lower.first || upper.last != lower.last) return false;
          ++shared;
          const bool isEnded = upper.last == upper.first &&
                               (!hasLongEntries_[upper.first] ||
                                !lines_.IsWrappedIn(upper.first, *upper.chunk, *lower.chunk, table_.Line(i).size));
          const bool areEntries = AreNumbers(*upper.chunk, *lower.chunk) || AreSame(*upper.chunk, *lower.chunk);
          const bool isBegun = isFull || !lower.chunk->startsSmall || BeginsSmall(first, lower.first);
          begun += areEntries || (table_.Chunks(i).size() > 1 && isEnded && isBegun);
          entries += areEntries;
        }
      // A line without a name begins a row only if all its columns begin anew, for a cell may hold several sentences.
      const bool beginsRow = head.first == 0 || entries > 0 ? 2 * begun >= shared : begun == shared;
      if (!headGoesOn && begun > 0 && beginsRow) return false;
    }
    return true;
  }

  /// Whether the line begins with the name of a row. A name alone may be that of the next rows, if there are any. If it
  /// has entries beside it, all of them begin anew and were painted behind the lines above. Single words tell nothing,
  /// for they may be the rest of cells that a program paints line by line.
  bool NamesRow(int line) const {
    const std::vector<Placed>& entries = table_.Chunks(line);
    if (entries.front().first != 0 || !entries.front().chunk->startsWithCapital) return false;
    if (entries.size() == 1) return line + 1 < table_.Lines() && !table_.HasRuleBelow(line);
    const auto startsSmall = [](const Placed& entry) { return entry.chunk->startsSmall; };
    const auto isOneWord = [](const Placed& entry) { return entry.chunk->firstWord >= entry.chunk->Width(); };
    return lines_.IsLater(line) && std::ranges::none_of(entries, startsSmall) &&
           !std::ranges::all_of(entries, isOneWord);
  }

  /// Whether the line `below` has fewer entries than the first one of the row, and each of them would have had no room
  /// behind the words above it.
  bool IsRestOfRow(int first, int above, int below) const {
    const std::vector<Placed>& rest = table_.Chunks(below);
    const auto goesOn = [&](const Placed& lower) {
      return std::ranges::any_of(table_.Chunks(above), [&](const Placed& upper) {
        const TextChunk& words = *upper.chunk;
        return upper.first == lower.first && upper.last == lower.last && lower.first == lower.last &&
               !AreNumberedAlike(words, *lower.chunk) && words.firstWord < words.Width() && !words.IsNumber() &&
               words.isBold == lower.chunk->isBold &&
               lines_.IsWrappedIn(lower.first, words, *lower.chunk, table_.Line(below).size);
      });
    };
    return !NamesRow(below) && rest.size() < table_.Chunks(first).size() && std::ranges::all_of(rest, goesOn);
  }

  /// Whether the line `below` belongs to the row of the line above it, which begins with `first`.
  bool GoesOn(int first, int below) const {
    if (table_.HasRuleBelow(below - 1) || lines_.IsPaintedAsRow(below)) return false;
    const int above = lines_.FindLineOf(below - 1);
    const double distance = lines_.DistanceOf(below);
    const std::vector<Placed>& a = table_.Chunks(above);
    const std::vector<Placed>& b = table_.Chunks(below);
    // Cells of one row need not have their lines at one height.
    const auto isFree = [&](const Placed& placed) { return lines_.IsFree(placed, above); };
    if (distance < kNarrowestLeading * table_.Line(below).size && std::all_of(b.begin(), b.end(), isFree)) return true;
    if (std::all_of(b.begin(), b.end(), [&](const Placed& placed) {
          return placed.chunk->startsSmall && placed.first == placed.last && !isFree(placed) &&
                 (beginsWithCapitals_.front() || beginsWithCapitals_[placed.first]);
        }))
      return true;
    if (IsRestOfRow(first, above, below)) return true;
    // If one cell has several lines, the others have their text beside the first or the last of them.
    const std::vector<Placed>& less = b.size() <= a.size() ? b : a;
    if (less.size() > 1) return false;
    const int column = less.front().first;
    if (less.front().last != column) return false;
    const auto find = [column](const std::vector<Placed>& row) {
      return std::find_if(row.begin(), row.end(),
                          [column](const Placed& p) { return p.first == column && p.last == column; });
    };
    const auto upper = find(a);
    const auto lower = find(b);
    if (upper == a.end() || lower == b.end()) return false;
    // A text that begins anew begins a row, unless it stands closer to the line above than to the next one.
    const bool isClose = below + 1 < table_.Lines() &&
                         distance < kCloserThanNext * (table_.Line(below).baseline - table_.Line(below + 1).baseline);
    if ((lower->chunk->startsWithCapital || (column == 0 && !hasLongEntries_.front())) && !isClose) return false;
    return upper->chunk->isBold == lower->chunk->isBold && !lower->chunk->IsNumber() &&
           lines_.IsWrappedIn(column, *upper->chunk, *lower->chunk, table_.Line(below).size);
  }

  const PlacedLines& table_;
  TableRows rows_;
  const RowLines lines_;
  std::vector<int> apart_;                // the row of each line where white parts them, else empty
  std::vector<bool> beginsWithCapitals_;  // by column
  std::vector<bool> hasLongEntries_;      // by column
};

/// Ends rows where the pieces of upright rules end, whatever their text says.
void PartAtPieces(const PlacedLines& table, TableRows* rows) {
  const std::vector<int> pieces = FindPieces(table);
  if (pieces.empty()) return;
  std::vector<int> parted(rows->rowOf.size());
  for (int i = rows->headLines + 1; i < table.Lines(); ++i)
    parted[i] = parted[i - 1] + (rows->rowOf[i] != rows->rowOf[i - 1] || pieces[i] != pieces[i - 1]);
  rows->rowOf = std::move(parted);
}

}  // namespace

TableRows FindRows(const PlacedLines& table) {
  if (!table.Area().rows.empty()) return FindSpreadsheetRows(table);
  TableRows rows = RowFinder(table).Find();
  PartAtPieces(table, &rows);
  return rows;
}

}  // namespace host
