#include "platform/host/recognition/tables/cells/grouped_heads.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <limits>
#include <span>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

/// How far apart the baselines of one line may be, in font sizes.
constexpr double kOneLine = 0.3;

/// The lines of one cell. Each is a chunk that was painted right behind the one above it.
struct PaintedCell {
  std::vector<TextChunk*> lines;
  FloatRect box;

  double Top() const { return lines.front()->baseline; }
  double Bottom() const { return lines.back()->baseline; }
  double Size() const { return lines.front()->size; }
};

using PaintedRow = std::vector<PaintedCell>;
using Rows = std::span<const PaintedRow>;

double TopOf(const PaintedRow& row) { return std::ranges::max(row, {}, &PaintedCell::Top).Top(); }
double LowestTopOf(const PaintedRow& row) { return std::ranges::min(row, {}, &PaintedCell::Top).Top(); }

/// Whether the chunk goes on with the cell. The first heading of the next row may stand as close below one that heads
/// it and others: these are painted next, in the same line.
bool GoesOnInCell(const PaintedCell& cell, const TextChunk& chunk, const TextChunk* next) {
  // Both are in font sizes.
  constexpr double kNextLine = 1.7;
  constexpr double kWithinCell = 1.3;
  const double distance = (cell.Bottom() - chunk.baseline) / chunk.size;
  const bool hasNext =
      next && next->box.left > chunk.box.right && std::abs(next->baseline - chunk.baseline) < kOneLine * chunk.size;
  return distance > kOneLine && distance < (hasNext ? kWithinCell : kNextLine) &&
         AreAligned(chunk.box, cell.lines.back()->box);
}

/// Returns what was painted from left to right, row by row.
std::vector<PaintedRow> FindPaintedRows(const PagePieces& page, std::vector<ChunkLine>* lines) {
  constexpr double kNextRow = 2;  // in font sizes
  std::vector<TextChunk*> chunks;
  for (ChunkLine& line : *lines)
    for (TextChunk& chunk : line.chunks)
      if (!chunk.isScanned) chunks.push_back(&chunk);
  const auto painted = [&page](int text) { return page.texts[text].painted; };
  std::ranges::stable_sort(
      chunks, {}, [&](const TextChunk* chunk) { return painted(std::ranges::min(chunk->texts, {}, painted)); });
  std::vector<PaintedRow> rows;
  for (size_t i = 0; i < chunks.size(); ++i) {
    TextChunk* chunk = chunks[i];
    if (!rows.empty() && GoesOnInCell(rows.back().back(), *chunk, i + 1 < chunks.size() ? chunks[i + 1] : nullptr)) {
      PaintedCell& cell = rows.back().back();
      cell.lines.push_back(chunk);
      cell.box = Union(cell.box, chunk->box);
      continue;
    }
    const auto beginsRow = [&](const PaintedCell& last) {
      return last.box.right > chunk->box.left || last.Bottom() - chunk->baseline > kNextRow * chunk->size;
    };
    if (rows.empty() || beginsRow(rows.back().back())) rows.emplace_back();
    rows.back().push_back({{chunk}, chunk->box});
  }
  return rows;
}

/// The sides of what stands below each other.
struct Strip {
  double left;
  double right;
};

Strip StripOf(const PaintedCell& cell) { return {cell.box.left, cell.box.right}; }
Strip Joined(const Strip& a, const Strip& b) { return {std::min(a.left, b.left), std::max(a.right, b.right)}; }

/// Returns the columns of the rows below a head, as far as these stand in columns.
std::vector<Strip> ColumnsOf(Rows rows) {
  constexpr double kFartherThanRow = 1.4;
  constexpr size_t kEnough = 20;
  std::vector<Strip> columns;
  std::vector<Strip> cells;
  const double pitch = rows.size() > 1 ? TopOf(rows[0]) - TopOf(rows[1]) : 0;
  for (size_t i = 0; i < std::min(rows.size(), kEnough); ++i) {
    if (i > 0 && TopOf(rows[i - 1]) - TopOf(rows[i]) > kFartherThanRow * pitch) break;
    if (rows[i].size() < 2) continue;  // it names a group of rows
    std::ranges::transform(rows[i], std::back_inserter(cells), StripOf);
    std::ranges::sort(cells, {}, &Strip::left);
    std::vector<Strip> merged;
    for (const Strip& cell : cells)
      if (merged.empty() || cell.left > merged.back().right)
        merged.push_back(cell);
      else
        merged.back() = Joined(merged.back(), cell);
    if (merged.size() < columns.size()) break;
    columns = std::move(merged);
  }
  return columns;
}

/// The first rows of a table, in which some headings stand over others.
class GroupedHead {
 public:
  /// The rows must outlive this.
  GroupedHead(const TableRules& rules, Rows heads, Rows body)
      : rules_(rules), heads_(heads), body_(body), columns_(ColumnsOf(body)) {}

  /// Returns the lines of the head, or none when the rows are none.
  std::vector<ChunkLine> Lines() {
    constexpr size_t kMostColumns = 100;
    if (columns_.size() < 2 || columns_.size() > kMostColumns || !AreBelowEachOther() || !IsSetOff()) return {};
    const std::vector<Upper> upper = FindUpper();
    // The names of the rows often have no heading.
    if (!FindLowest(upper, columns_.size()) && !FindLowest(upper, columns_.size() - 1)) return {};
    if (heads_.front().size() == 1 && !HeadsValues()) return {};
    std::vector<ChunkLine> lines;
    for (size_t row = 0; row < heads_.size(); ++row) lines.push_back(LineOf(row));
    return lines;
  }

 private:
  struct Upper {
    const PaintedCell* cell;
    size_t row;
    bool isLower;
    /// The narrowest white between it and a heading in the rows below; less than none when one stands below it.
    float white;
  };
  /// A heading that has none below it. There is no cell where the names of the rows have no heading.
  struct Lowest {
    Strip place;
    size_t row;
    const PaintedCell* cell;
    /// The place together with the texts of the rows.
    Strip column = {};
  };

  bool AreBelowEachOther() const {
    // Both are in font sizes.
    constexpr double kFarthest = 5;
    constexpr double kWithinCell = 1.3;
    constexpr double kCloser = 0.97;
    const double top = TopOf(body_.front());
    const double pitch = body_.size() > 1 && body_[1].size() > 1 ? top - TopOf(body_[1]) : 0;
    for (size_t i = 0; i < heads_.size(); ++i) {
      const double size = heads_[i].front().Size();
      const double distance = TopOf(heads_[i]) - (i + 1 < heads_.size() ? LowestTopOf(heads_[i + 1]) : top);
      if (size > heads_.back().back().Size() + kHair) return false;  // it is a title
      // The lines of wrapped headings, painted line by line, may be closer than rows.
      const bool isWrapped = distance < kWithinCell * size && distance < kCloser * pitch;
      if (distance < kOneLine * size || distance > kFarthest * size || isWrapped) return false;
      for (const PaintedCell& cell : heads_[i])
        if (cell.Bottom() < top + kOneLine * size || cell.lines.front()->endsInColon) return false;
    }
    return true;
  }

  /// Whether a rule along all columns runs right above the row.
  bool HasRuleAbove(const PaintedRow& row) const {
    constexpr double kFarthest = 2;  // of the size
    return std::ranges::any_of(rules_.Horizontal(), [&](const TableRule& rule) {
      return rule.isDrawn && rule.position > TopOf(row) &&
             rule.position < TopOf(row) + kFarthest * row.front().Size() && rule.from < columns_.front().right &&
             rule.to > columns_.back().left;
    });
  }

  /// Whether some cell of the rows holds a number that is no year.
  static bool HoldValues(Rows rows) {
    return std::ranges::any_of(rows, [](const PaintedRow& row) {
      return std::ranges::any_of(row, [](const PaintedCell& cell) {
        const TextChunk& chunk = *cell.lines.front();
        return chunk.IsNumber() && chunk.letters == 0 && !chunk.wording.hasYear;
      });
    });
  }

  /// Whether the rows are bold above others that aren't, or words and years above numbers.
  bool IsSetOff() const {
    constexpr size_t kEnough = 5;
    const auto isBold = [](const PaintedCell& cell) { return cell.lines.front()->IsAllBold(); };
    const auto isNumber = [](const PaintedCell& cell) { return cell.lines.front()->IsNumber(); };
    if (std::ranges::all_of(heads_, [&](const PaintedRow& row) { return std::ranges::all_of(row, isBold); }) &&
        !isBold(body_.front().back()))
      return true;
    if (HasRuleAbove(body_.front()) && !(body_.size() > 1 && HasRuleAbove(body_[1]))) return true;
    if (HoldValues(heads_.first(1))) return false;
    ptrdiff_t cells = 0;
    ptrdiff_t numbers = 0;
    for (const PaintedRow& row : body_.first(std::min(body_.size(), kEnough))) {
      if (row.size() < 2) continue;
      cells += std::ssize(row) - 1;
      numbers += std::count_if(row.begin() + 1, row.end(), isNumber);
    }
    return 2 * numbers >= cells;
  }

  /// Returns the headings above the last row. Those that most probably head a single column come first: these stand
  /// lower than others of their row, or far from all that stands below.
  std::vector<Upper> FindUpper() const {
    std::vector<Upper> upper;
    for (size_t row = 0; row + 1 < heads_.size(); ++row)
      for (const PaintedCell& cell : heads_[row]) {
        const bool isLower = cell.Top() < TopOf(heads_[row]) - kOneLine * cell.Size();
        float white = std::numeric_limits<float>::max();
        for (const PaintedRow& below : heads_.subspan(row + 1))
          for (const PaintedCell& other : below)
            white = std::min(white, std::max(other.box.left - cell.box.right, cell.box.left - other.box.right));
        upper.push_back({&cell, row, isLower, white});
      }
    std::ranges::sort(upper, std::greater(),
                      [](const Upper& heading) { return std::pair(heading.isLower, heading.white); });
    return upper;
  }

  /// Whether the heading can stand over a single column: neither text nor a rule along all columns is below it, and
  /// others of its row are as high.
  bool MayBeLowest(const Upper& heading) const {
    return heading.white > 0 && !HasRuleAbove(heads_[heading.row + 1]) &&
           std::ranges::any_of(heads_[heading.row], [&](const PaintedCell& other) {
             return &other != heading.cell && other.Top() > heading.cell->Bottom() - kOneLine * other.Size();
           });
  }

  /// Finds the headings of single columns, which must be so many. All other headings are groups.
  bool FindLowest(const std::vector<Upper>& upper, size_t count) {
    const size_t last = heads_.size() - 1;
    if (count < heads_[last].size() || count > heads_[last].size() + upper.size()) return false;
    const std::span alone(upper.begin(), count - heads_[last].size());
    const std::span groups(upper.begin() + alone.size(), upper.end());
    if (!std::ranges::all_of(alone, [this](const Upper& heading) { return MayBeLowest(heading); })) return false;
    lowest_.clear();
    for (const PaintedCell& cell : heads_[last]) lowest_.push_back({StripOf(cell), last, &cell});
    for (const Upper& heading : alone) lowest_.push_back({StripOf(*heading.cell), heading.row, heading.cell});
    std::ranges::sort(lowest_, {}, [](const Lowest& heading) { return heading.place.left; });
    if (!MatchColumns()) return false;
    const auto isAboveNames = [this](const Upper& heading) {
      return heading.cell->box.left < lowest_.front().place.right;
    };
    if (std::ranges::any_of(groups, isAboveNames)) return false;
    // A row that begins with a name below other headings may be one of the values.
    if (lowest_.front().row > 0 && HoldValues(heads_)) return false;
    for (size_t row = 0; row < last; ++row) {
      const auto own = std::ranges::count(groups, row, &Upper::row);
      const auto below =
          std::count_if(lowest_.begin() + 1, lowest_.end(), [row](const Lowest& heading) { return heading.row > row; });
      if (own == 0 || below <= own) return false;
    }
    return true;
  }

  /// Gives the headings their columns, which stand in the same order.
  bool MatchColumns() {
    if (lowest_.size() < columns_.size()) lowest_.insert(lowest_.begin(), {columns_.front(), 0, nullptr});
    for (size_t i = 0; i < columns_.size(); ++i) {
      lowest_[i].column = Joined(columns_[i], lowest_[i].place);
      if (i > 0 && lowest_[i].column.left < lowest_[i - 1].column.right) return false;
    }
    return true;
  }

  /// Whether the only text of the first row heads some of the columns behind the names of the rows: it stands in the
  /// middle of them, but not of the table. Others are a title or the end of a letterhead.
  bool HeadsValues() const {
    constexpr double kOffCentre = 0.7;  // of the size
    constexpr double kWidestPitch = 1.2;
    const TextChunk& heading = *heads_.front().front().lines.front();
    const PaintedRow& below = heads_.size() > 1 ? heads_[1] : body_.front();
    const PaintedRow& next = heads_.size() > 2 ? heads_[2] : body_[heads_.size() > 1 ? 0 : 1];
    const TextChunk& last = *below.back().lines.front();
    if (heading.startsSmall || heading.endsInColon || heading.size > last.size + kHair ||
        TopOf(heads_.front()) - TopOf(below) > kWidestPitch * (TopOf(below) - TopOf(next)))
      return false;
    if (heads_.size() > 1 && HasRuleAbove(below) && !HasRuleAbove(heads_.front())) return false;
    if (heads_.size() == 1)
      return heading.isBold && !last.isBold && last.IsNumber() && AreAligned(heading.box, last.box);
    const auto isInMiddle = [&](size_t first, size_t end) {
      const double offCentre =
          heading.box.left + heading.box.right - lowest_[first].place.left - lowest_[end].place.right;
      return std::abs(offCentre) < 2 * kOffCentre * heading.size;
    };
    if (heading.isBold != last.isBold || isInMiddle(0, lowest_.size() - 1)) return false;
    for (size_t first = 1; first < lowest_.size(); ++first)
      for (size_t end = first + 1; end < lowest_.size(); ++end)
        if (isInMiddle(first, end)) return true;
    return false;
  }

  /// Makes one line of the row, with a chunk for each cell that is as wide as the columns below it.
  ChunkLine LineOf(size_t row) const {
    ChunkLine line;
    line.SetPlace(TopOf(heads_[row]), heads_[row].front().Size());
    for (size_t i = 1; i < lowest_.size(); ++i)
      line.edges.push_back((lowest_[i - 1].column.right + lowest_[i].column.left) / 2);
    for (const PaintedCell& cell : heads_[row]) {
      TextChunk& chunk = line.chunks.emplace_back(*cell.lines.front());
      for (size_t i = 1; i < cell.lines.size(); ++i) chunk.Append(*cell.lines[i]);
      chunk.baseline = line.baseline;
    }
    // Groups stand between headings of single columns, or beyond these.
    const auto columnOf = [&](size_t i) {
      return std::ranges::find(lowest_, &heads_[row][i], &Lowest::cell) - lowest_.begin();
    };
    size_t column = 1;  // no group begins above the names of the rows
    for (size_t first = 0, next = 0; first < line.chunks.size(); first = next + 1) {
      for (next = first; next < line.chunks.size() && columnOf(next) == std::ssize(lowest_);) ++next;
      size_t end = next < line.chunks.size() ? columnOf(next) : lowest_.size();
      const size_t behind = end + 1;
      while (column < end && lowest_[column].row < row) ++column;
      while (column < end && lowest_[end - 1].row < row) --end;
      Spread({line.chunks.begin() + first, line.chunks.begin() + next}, column, end);
      column = behind;
    }
    return line;
  }

  /// Divides the columns from the first to before the last among the groups. All of these are aligned alike.
  void Spread(std::span<TextChunk> groups, size_t column, size_t end) const {
    using Place = double (*)(const Strip&);
    constexpr Place kPlaces[] = {[](const Strip& strip) { return strip.left; },
                                 [](const Strip& strip) { return strip.right; },
                                 [](const Strip& strip) { return (strip.left + strip.right) / 2; }};
    if (groups.empty() || column + groups.size() > end) return;
    Division best = OverRuns(groups.size(), column, end);
    for (const Place place : kPlaces)
      for (const bool isWhole : {true, false}) {
        const auto cost = [&](const TextChunk& group, size_t first, size_t last) {
          // Its cell is as wide as its columns, or as the headings below it.
          const Strip strip = isWhole ? Joined(lowest_[first].column, lowest_[last].column)
                                      : Joined(lowest_[first].place, lowest_[last].place);
          return std::abs(place(strip) - place({group.box.left, group.box.right}));
        };
        const Division found = Divide(groups, column, end, cost);
        if (found.cost < best.cost) best = found;
      }
    for (size_t i = 0; i < groups.size(); ++i) {
      groups[i].box.left = static_cast<float>(lowest_[best.runs[i].first].column.left);
      groups[i].box.right = static_cast<float>(lowest_[best.runs[i].second].column.right);
    }
  }

  struct Division {
    double cost = std::numeric_limits<double>::max();
    /// The first and the last column of each group.
    std::vector<std::pair<size_t, size_t>> runs;
  };

  /// Divides the columns where the same headings come again below each group, such as "Plan, Actual, Plan, Actual".
  /// These tell more than the places, for columns may be much wider than what stands in them.
  Division OverRuns(size_t groups, size_t column, size_t end) const {
    const size_t length = (end - column) / groups;
    if (groups < 2 || length < 2 || length * groups != end - column) return {};
    for (size_t i = column + length; i < end; ++i)
      if (!AreAlike(*lowest_[i].cell->lines.front(), *lowest_[i - length].cell->lines.front())) return {};
    Division division = {0, {}};
    for (size_t first = column; first < end; first += length) division.runs.emplace_back(first, first + length - 1);
    return division;
  }

  template <typename Cost>
  Division Divide(std::span<const TextChunk> groups, size_t column, size_t end, const Cost& cost) const {
    constexpr double kSingle = 5;  // in points: a group hardly has one column
    // Where the names of the rows have their heading below the groups, others may have it there, too.
    const double headless = lowest_.front().row > 0 ? 2 : Division().cost;
    // The best divisions of the groups so far, by the column behind them.
    std::vector<Division> best(end + 1);
    best[column].cost = 0;
    const auto skip = [&] {
      for (size_t i = column; i < end; ++i)
        if (best[i].cost + headless < best[i + 1].cost) best[i + 1] = {best[i].cost + headless, best[i].runs};
    };
    for (const TextChunk& group : groups) {
      skip();
      std::vector<Division> next(end + 1);
      for (size_t first = column; first < end; ++first)
        for (size_t last = first; last < end; ++last) {
          const double sum = best[first].cost + cost(group, first, last) + (first == last ? kSingle : 0);
          if (sum >= next[last + 1].cost) continue;
          next[last + 1] = {sum, best[first].runs};
          next[last + 1].runs.emplace_back(first, last);
        }
      best = std::move(next);
    }
    skip();
    return best[end];
  }

  const TableRules& rules_;
  Rows heads_;
  Rows body_;
  const std::vector<Strip> columns_;
  std::vector<Lowest> lowest_;
};

/// Returns the lines of the head that begins with the first row, if there is one.
std::vector<ChunkLine> FindHead(const TableRules& drawn, Rows rows) {
  constexpr size_t kMost = 3;
  for (size_t count = rows.front().size() > 1 ? 2 : 1; count <= kMost && count + 1 < rows.size(); ++count) {
    if (count > 1 && rows[count - 1].size() < 2) return {};
    const bool isNamed = count > 1 && rows[count].size() == 1;  // the name of the first group of rows
    const Rows body = rows.subspan(count + isNamed);
    if (std::vector<ChunkLine> lines = GroupedHead(drawn, rows.first(count), body).Lines(); !lines.empty())
      return lines;
  }
  return {};
}

/// Whether other text stands among the headings: these are parts of something else, or were painted out of order.
bool HoldsOthers(const std::vector<ChunkLine>& lines, Rows head) {
  FloatRect box;
  std::ptrdiff_t own = 0;
  for (const PaintedRow& row : head)
    for (const PaintedCell& cell : row) {
      box = Union(box, cell.box);
      own += std::ssize(cell.lines);
    }
  std::ptrdiff_t all = 0;
  for (auto line = FirstBelow(lines, box.top); line != lines.end() && line->baseline > box.bottom; ++line)
    all += std::ssize(Between(*line, box.left, box.right).chunks);
  return all > own;
}

}  // namespace

std::vector<ChunkLine> WithHeadingsInRows(const PagePieces& page, const TableRules& rules,
                                          std::vector<ChunkLine> lines) {
  std::vector<PaintedRow> rows = FindPaintedRows(page, &lines);
  std::vector<ChunkLine> heads;
  for (size_t i = 0; i < rows.size();) {
    std::vector<ChunkLine> head = FindHead(rules, Rows(rows).subspan(i));
    // A text right above the table may end in front of the first heading, where the names of the rows have none.
    const auto isLower = [&](const PaintedCell& cell) {
      return cell.Top() < rows[i].front().Top() - kOneLine * cell.Size();
    };
    if (head.empty() && rows[i].size() > 1 && std::all_of(rows[i].begin() + 1, rows[i].end(), isLower)) {
      PaintedRow row = rows[i];
      rows[i].erase(rows[i].begin());
      head = FindHead(rules, Rows(rows).subspan(i));
      if (head.empty()) rows[i] = std::move(row);
    }
    if (!head.empty() && HoldsOthers(lines, Rows(rows).subspan(i, head.size()))) head.clear();
    for (const PaintedRow& row : Rows(rows).subspan(i, head.size()))
      for (const PaintedCell& cell : row)
        for (TextChunk* taken : cell.lines) taken->texts.clear();
    i += std::max<size_t>(1, head.size());
    std::ranges::move(head, std::back_inserter(heads));
  }
  if (heads.empty()) return lines;
  for (ChunkLine& line : lines) std::erase_if(line.chunks, [](const TextChunk& chunk) { return chunk.texts.empty(); });
  std::erase_if(lines, [](const ChunkLine& line) { return line.chunks.empty(); });
  for (ChunkLine& head : heads) lines.insert(FirstBelow(lines, head.baseline), std::move(head));
  return lines;
}

}  // namespace host
