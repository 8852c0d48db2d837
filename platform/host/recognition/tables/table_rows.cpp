#include "platform/host/recognition/tables/table_rows.h"

#include <algorithm>
#include <numeric>

#include "platform/host/recognition/tables/full_rows.h"
#include "platform/host/recognition/tables/head_lines.h"
#include "platform/host/recognition/tables/numbered_rows.h"
#include "platform/host/recognition/tables/painted_rows.h"
#include "platform/host/recognition/tables/spreadsheet_rows.h"

namespace host {

namespace {

// Between baselines, in font sizes. Lines that are closer stand beside each other.
constexpr double kNarrowestLeading = 0.85;
constexpr double kWidestLeading = 1.6;
// One distance of lines against another one.
constexpr double kWiderThanInCell = 1.2;
constexpr double kCloserThanNext = 0.9;
/// Of the lines that stand close below another one.
constexpr double kMostly = 0.8;

/// Numbers, or signs such as ticks and dashes: no cell holds two of them.
bool AreNumbers(const TextChunk& upper, const TextChunk& lower) {
  const auto isOne = [](const TextChunk& chunk) { return chunk.IsNumber() || chunk.letters + chunk.digits == 0; };
  return isOne(upper) && isOne(lower);
}

class RowFinder {
 public:
  explicit RowFinder(const PlacedLines& table) : table_(table), isLater_(FindLinesPaintedLater(table.Area().lines)) {
    FindWidths();
  }

  TableRows Find() {
    rows_.headLines = HeadLines(table_);
    if (table_.Area().isTold && HoldsSingleWords()) {
      // The names of the rows may stand outside the rules.
      if (rows_.headLines > 1 && !table_.HasRuleBelow(rows_.headLines - 1, 1, table_.Columns() - 1))
        rows_.headLines = 1;
      for (int i = 0; i < table_.Lines(); ++i) rows_.rowOf.push_back(std::max(0, i - rows_.headLines));
      return std::move(rows_);
    }
    rows_.rowOf = FindNumberedRows(table_, rows_.headLines);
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
    /// Would the words below have had no room above, or does nothing begin a row beside them?
    bool goesOn;
    double distance;
  };

  /// What two entries of a column fill, another one could have filled, too.
  void FindWidths() {
    std::vector<double> widest(table_.Columns());
    for (int i = 0; i < table_.Columns(); ++i) widths_.push_back(table_.Column(i).right - table_.Column(i).left);
    for (const std::vector<Placed>& row : table_.Chunks())
      for (const auto& [chunk, column, last] : row) {
        if (column != last) continue;
        widths_[column] = std::max(widths_[column], std::min(widest[column], chunk->Width()));
        widest[column] = std::max(widest[column], chunk->Width());
      }
  }

  bool IsWrappedIn(int column, const TextChunk& above, const TextChunk& below, double size) const {
    return host::IsWrapped(above, below, widths_[column], size);
  }

  std::vector<Pair> Pairs() const {
    std::vector<Pair> pairs;
    std::vector<std::pair<int, const TextChunk*>> last(table_.Columns(), {-1, nullptr});
    for (int i = 0; i < table_.Lines(); ++i)
      for (const Placed& placed : table_.Chunks(i)) {
        if (placed.first != placed.last) continue;
        auto& [above, chunk] = last[placed.first];
        if (chunk && above < i)
          pairs.push_back({above, i, AreNumbers(*chunk, *placed.chunk),
                           !MayBeginRow(i) || (!IsWholeRow(i) && !IsPaintedAsRow(i) && IsWrapped(i)),
                           table_.Line(above).baseline - table_.Line(i).baseline});
        if (FindLineOf(i) != i) continue;
        above = i;
        chunk = placed.chunk;
      }
    return pairs;
  }

  /// A row has a head or several entries.
  bool MayBeginRow(int line) const { return table_.Chunks(line).front().first == 0 || table_.Chunks(line).size() > 1; }

  /// Had no text of the line above, if it has one below it here, room for more?
  bool IsWrapped(int line) const {
    return line > 0 && std::ranges::all_of(table_.Chunks(line), [&](const Placed& lower) {
             return std::ranges::all_of(table_.Chunks(line - 1), [&](const Placed& upper) {
               return upper.first != lower.first || upper.last != lower.last ||
                      table_.IsWrapped(*upper.chunk, *lower.chunk, lower.first, table_.Line(line).size);
             });
           });
  }

  /// Does a small letter say that an entry goes on? Not in a column where none begins with a capital.
  bool TellsByCapitals(int column) const {
    for (int i = rows_.headLines; i < table_.Lines(); ++i)
      for (const Placed& placed : table_.Chunks(i))
        if (placed.first == column && placed.chunk->startsWithCapital) return true;
    return false;
  }

  /// Each column has an entry, and none of them goes on with a small letter.
  bool IsWholeRow(int line) const {
    const std::vector<Placed>& row = table_.Chunks(line);
    return static_cast<int>(row.size()) == table_.Columns() && std::ranges::none_of(row, [this](const Placed& placed) {
             return placed.chunk->startsSmall && TellsByCapitals(placed.first);
           });
  }

  /// Has it an entry in each column, painted behind the line above, which has one in each, too?
  bool IsPaintedLater(int line) const {
    const auto isFull = [this](int number) {
      return std::ssize(table_.Chunks(number)) == table_.Columns() &&
             std::ranges::all_of(table_.Chunks(number),
                                 [](const Placed& placed) { return placed.first == placed.last; });
    };
    return isLater_[line] && isFull(line) && isFull(line - 1);
  }

  /// Then it is a row of its own, unless each of its entries goes on: people end the lines of long ones themselves.
  bool IsPaintedAsRow(int line) const {
    if (!IsPaintedLater(line)) return false;
    for (int i = 0; i < table_.Columns(); ++i) {
      const TextChunk& lower = *table_.Chunks(line)[i].chunk;
      if (!lower.startsSmall || !TellsByCapitals(i) ||
          !IsWrappedIn(i, *table_.Chunks(line - 1)[i].chunk, lower, table_.Line(line).size))
        return true;
    }
    return false;
  }

  /// Does a cell of the row that begins with `first` go on in the line? Then it was painted on there before the next
  /// cell began beside it. Some programs paint column by column, which shows as no row begins behind another one.
  bool IsPaintedOn(int first, int line) const {
    constexpr ptrdiff_t kFewestRows = 3;
    if (std::count(isLater_.begin() + rows_.headLines, isLater_.end(), true) < kFewestRows) return false;
    for (const Placed& lower : table_.Chunks(line)) {
      const int begin = std::ranges::min(lower.chunk->texts);
      bool goesOn = false;
      bool hasNext = false;
      for (int i = first; i < line; ++i)
        for (const Placed& upper : table_.Chunks(i)) {
          goesOn |= upper.first == lower.first && std::ranges::max(upper.chunk->texts) + 1 == begin;
          hasNext |= std::ranges::min(upper.chunk->texts) > begin;
        }
      if (goesOn && hasNext) return true;
    }
    return false;
  }

  /// Without rules in the body, rows show by the white between them when it is wider than that between the lines of a
  /// cell: no cell then reaches from one row into the next, whether it stands at the top of its row or in the middle.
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
      rows[i] = rows[i - 1] + (reach[i - 1] < i && !isBeside);
    }
    // Text beside the table runs through its rows.
    for (const Pair& pair : pairs)
      if (pair.areNumbers && rows[pair.above] == rows[pair.below]) return;
    apart_ = std::move(rows);
    rows_.closest = closest;
    while (rows_.headLines > 1 && rows_.headLines < table_.Lines() &&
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
    rows_.rowOf.assign(table_.Lines(), 0);
    // The first lines below rules across the table, and below gaps wider than those within a cell.
    std::vector<int> bands = {rows_.headLines};
    const double widest = kWiderThanInCell * ClosestLines();
    for (int i = rows_.headLines + 1; i < table_.Lines(); ++i)
      if (table_.HasRuleBelow(i - 1) || EndsAtSeam(i - 1) || DistanceOf(i) > widest) bands.push_back(i);
    bands.push_back(table_.Lines());
    int row = -1;
    int first = 0;  // its line
    for (size_t band = 0; band + 1 < bands.size(); ++band) {
      const bool isRow = bands.size() > 2 && IsOneRow(bands[band], bands[band + 1]);
      for (int i = bands[band]; i < bands[band + 1]; ++i) {
        const bool isNear = i > rows_.headLines && DistanceOf(i) <= kWidestLeading * table_.Line(i).size;
        const bool goesOn = isNear && ((isRow && i > bands[band]) || IsPaintedOn(first, i) ||
                                       (!BeginsAgain(i, first) && GoesOn(first, i)));
        if (!goesOn) {
          ++row;
          first = i;
        }
        rows_.rowOf[i] = row;
      }
    }
  }

  /// What do most entries begin with that stand in line with the name of a row?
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

  /// None of them has room for the next one, so that nothing tells whether a cell goes on.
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
      if (DistanceOf(i) > kNarrowestLeading * table_.Line(i).size) closest = std::min(closest, DistanceOf(i));
    return closest;
  }

  bool BeginsWithCapital(int line) const {
    const Placed& head = table_.Chunks(line).front();
    return head.first == 0 && head.chunk->startsWithCapital;
  }

  /// Does the name of a row, or do several columns have text again after the line above had none there? No cell leaves
  /// out a line.
  bool BeginsAgain(int line, int first) const {
    int again = 0;
    for (const Placed& placed : table_.Chunks(line))
      for (int i = first; i < line - 1 && IsFree(placed, line - 1); ++i)
        if (!IsFree(placed, i)) {
          if (placed.last == 0) return true;
          ++again;
          break;
        }
    return again > 1;
  }

  /// Two lines with an entry in each of many columns: hardly all cells of a row have as many lines. Scripts without
  /// capitals don't tell whether an entry goes on.
  bool AreWholeRows(int above, int below) const {
    constexpr int kMany = 4;
    return table_.Columns() >= kMany && IsWholeRow(above) && IsWholeRow(below) &&
           std::ranges::any_of(table_.Chunks(below), [](const Placed& placed) {
             return placed.chunk->startsSmall || placed.chunk->startsWithCapital;
           });
  }

  /// For lines between two rules: is there no line that begins anew in most of its columns?
  bool IsOneRow(int first, int end) const {
    for (int i = first + 1; i < end; ++i) {
      if (BeginsAgain(i, first) || AreWholeRows(i - 1, i) || IsPaintedAsRow(i)) return false;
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
          const bool isEnded =
              upper.last == upper.first && !IsWrappedIn(upper.first, *upper.chunk, *lower.chunk, table_.Line(i).size);
          const bool areEntries = AreNumbers(*upper.chunk, *lower.chunk) || AreSame(*upper.chunk, *lower.chunk);
          begun += areEntries || (MayBeginRow(i) && isEnded && (isFull || !lower.chunk->startsSmall));
          entries += areEntries;
        }
      // What has no name of its own begins sentences, too, unless it does so in all columns.
      const bool beginsRow = head.first == 0 || entries > 0 ? 2 * begun >= shared : begun == shared;
      if (!headGoesOn && begun > 0 && beginsRow) return false;
    }
    return true;
  }

  /// Grounds may be as high as rows or as lines: a row ends with one when the text begins anew below it.
  bool EndsAtSeam(int above) const {
    if (!table_.HasSeamBelow(above)) return false;
    const double size = table_.Line(above + 1).size;
    for (const Placed& lower : table_.Chunks(above + 1))
      for (const Placed& upper : table_.Chunks(above)) {
        if (upper.first != lower.first || upper.last != lower.last) continue;
        if (AreNumbers(*upper.chunk, *lower.chunk)) return true;
        const double room = table_.RoomOf(upper) - size / 2;
        if (!lower.chunk->startsSmall && !host::IsWrapped(*upper.chunk, *lower.chunk, room, size)) return true;
      }
    return false;
  }

  /// Has the line nothing in the columns of the text?
  bool IsFree(const Placed& placed, int line) const {
    return std::ranges::none_of(table_.Chunks(line), [&](const Placed& other) {
      return other.first <= placed.last && placed.first <= other.last;
    });
  }

  /// The one above a line of lowered letters, as in the names of TeX; else the line itself.
  int FindLineOf(int line) const {
    constexpr double kLowered = 0.4;  // of the size
    if (line == 0 || table_.Distance(line) >= kLowered * table_.Line(line).size) return line;
    const auto isLowered = [&](const Placed& placed) { return !IsFree(placed, line - 1); };
    return std::ranges::all_of(table_.Chunks(line), isLowered) ? line - 1 : line;
  }

  /// From the line above.
  double DistanceOf(int line) const { return table_.Line(FindLineOf(line - 1)).baseline - table_.Line(line).baseline; }

  /// Has the line less entries than the first one of the row, and none that had room behind the words above it? A name
  /// alone may be that of the next rows, if there are any.
  bool IsRestOfRow(int first, int above, int below) const {
    const std::vector<Placed>& rest = table_.Chunks(below);
    const auto goesOn = [&](const Placed& lower) {
      return std::ranges::any_of(table_.Chunks(above), [&](const Placed& upper) {
        const TextChunk& words = *upper.chunk;
        return upper.first == lower.first && upper.last == lower.last && lower.first == lower.last &&
               words.firstWord < words.Width() && !words.IsNumber() && words.isBold == lower.chunk->isBold &&
               IsWrappedIn(lower.first, words, *lower.chunk, table_.Line(below).size);
      });
    };
    const bool isLast = below + 1 == table_.Lines() || table_.HasRuleBelow(below);
    const bool isName = !isLast && rest.size() == 1 && rest.front().first == 0 && rest.front().chunk->startsWithCapital;
    return !isName && rest.size() < table_.Chunks(first).size() && std::ranges::all_of(rest, goesOn);
  }

  /// With the row of the line above, which begins with `first`.
  bool GoesOn(int first, int below) const {
    if (table_.HasRuleBelow(below - 1) || EndsAtSeam(below - 1) || IsPaintedAsRow(below)) return false;
    const int above = FindLineOf(below - 1);
    const double distance = DistanceOf(below);
    const std::vector<Placed>& a = table_.Chunks(above);
    const std::vector<Placed>& b = table_.Chunks(below);
    // Cells of one row need not have their lines at one height.
    const auto isFree = [&](const Placed& placed) { return IsFree(placed, above); };
    if (distance < kNarrowestLeading * table_.Line(below).size && std::all_of(b.begin(), b.end(), isFree)) return true;
    if (std::all_of(b.begin(), b.end(), [&](const Placed& placed) {
          return placed.chunk->startsSmall && placed.first == placed.last && !isFree(placed) &&
                 (beginsWithCapitals_.front() || beginsWithCapitals_[placed.first]);
        }))
      return true;
    if (IsRestOfRow(first, above, below)) return true;
    // One cell in several lines: the others have their text beside the first or the last of them.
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
    // A row head that begins anew and stands no closer to this one than to the next.
    const bool isClose = below + 1 < table_.Lines() &&
                         distance < kCloserThanNext * (table_.Line(below).baseline - table_.Line(below + 1).baseline);
    if (lower->chunk->startsWithCapital && !isClose) return false;
    return upper->chunk->isBold == lower->chunk->isBold && !lower->chunk->IsNumber() &&
           IsWrappedIn(column, *upper->chunk, *lower->chunk, table_.Line(below).size);
  }

  const PlacedLines& table_;
  const std::vector<bool> isLater_;
  TableRows rows_;
  std::vector<double> widths_;            // by column
  std::vector<int> apart_;                // by line, the rows that white parts; empty when it doesn't
  std::vector<bool> beginsWithCapitals_;  // by column
};

}  // namespace

TableRows FindRows(const PlacedLines& table) {
  return table.Area().rows.empty() ? RowFinder(table).Find() : FindSpreadsheetRows(table);
}

}  // namespace host
