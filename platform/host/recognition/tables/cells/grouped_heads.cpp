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

double TopOf(const PaintedRow& row) { return std::ranges::max_element(row, {}, &PaintedCell::Top)->Top(); }
double LowestTopOf(const PaintedRow& row) { return std::ranges::min_element(row, {}, &PaintedCell::Top)->Top(); }

/// Whether the chunk goes on with the last cell of the row. The first heading of the next row may stand as close below
/// one that heads it and others: these are painted next, in the same line. So it does below other headings.
bool GoesOnInCell(const PaintedRow& row, const TextChunk& chunk, const TextChunk* next) {
  // Both are in font sizes.
  constexpr double kNextLine = 1.7;
  constexpr double kWithinCell = 1.3;
  const PaintedCell& cell = row.back();
  const double distance = (cell.Bottom() - chunk.baseline) / chunk.size;
  const bool hasNext =
      next && next->box.left > chunk.box.right && std::abs(next->baseline - chunk.baseline) < kOneLine * chunk.size;
  const auto endsAbove = [&](const PaintedCell& other) {
    return &other != &cell && other.lines.size() == 1 && other.Top() > chunk.baseline + kOneLine * chunk.size;
  };
  if (hasNext && std::ranges::any_of(row, endsAbove)) return false;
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
    if (!rows.empty() && GoesOnInCell(rows.back(), *chunk, i + 1 < chunks.size() ? chunks[i + 1] : nullptr)) {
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

/// Returns the columns of the rows below a head.
std::vector<Strip> ColumnsOf(Rows rows) {
  constexpr double kFartherThanRow = 1.4;
  constexpr size_t kEnough = 20;
  std::vector<Strip> cells;
  for (size_t i = 0; i < std::min(rows.size(), kEnough); ++i) {
    if (i > 1 && TopOf(rows[i - 1]) - TopOf(rows[i]) > kFartherThanRow * (TopOf(rows[0]) - TopOf(rows[1]))) break;
    if (rows[i].size() > 1) std::ranges::transform(rows[i], std::back_inserter(cells), StripOf);  // others name groups
  }
  std::ranges::sort(cells, {}, &Strip::left);
  std::vector<Strip> columns;
  for (const Strip& cell : cells)
    if (columns.empty() || cell.left > columns.back().right)
      columns.push_back(cell);
    else
      columns.back() = Joined(columns.back(), cell);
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
    if (columns_.size() < 2 || columns_.size() > kMostColumns || !AreRows() || !IsSetOff()) return {};
    FindHeadings();
    // The names of the rows often have no heading.
    if (!FindLowest(columns_.size()) && !FindLowest(columns_.size() - 1)) return {};
    if (heads_.front().size() == 1 && !HeadsValues()) return {};
    std::vector<ChunkLine> lines;
    for (size_t row = 0; row < heads_.size(); ++row) lines.push_back(LineOf(row));
    return lines;
  }

 private:
  struct Heading {
    /// There is none where the names of the rows have no heading.
    const PaintedCell* cell;
    size_t row;
    Strip place;
    /// The narrowest white between it and a heading in the rows below; less than none when one stands below it.
    float white = 0;
    /// The place together with the texts of the rows, if it heads a single column.
    Strip column = {};
  };

  /// Whether the rows are neither titles nor the lines of wrapped headings, which may be closer than rows.
  bool AreRows() const {
    // Both are in font sizes.
    constexpr double kFarthest = 5;
    constexpr double kWithinCell = 1.3;
    constexpr double kCloser = 0.97;
    const double pitch = body_.size() > 1 ? TopOf(body_[0]) - TopOf(body_[1]) : 0;
    for (size_t i = 0; i < heads_.size(); ++i) {
      const double size = heads_[i].front().Size();
      const double distance =
          TopOf(heads_[i]) - (i + 1 < heads_.size() ? LowestTopOf(heads_[i + 1]) : TopOf(body_.front()));
      if (distance < kCloser * std::min(pitch, kWithinCell * size) || distance > kFarthest * size) return false;
      if (size > heads_.back().back().Size() + kHair) return false;
    }
    // What stands above the first rule of a table is no row of it.
    return HasRuleAbove(heads_.front()) ||
           std::none_of(heads_.begin() + 1, heads_.end(), [this](const PaintedRow& row) { return HasRuleAbove(row); });
  }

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
        return chunk.digits > 0 && chunk.letters == 0 && !chunk.wording.hasYear;
      });
    });
  }

  /// Whether the rows are bold above others that aren't, or stand above the only rule.
  bool AreMarked() const {
    const auto isBold = [](const PaintedCell& cell) { return cell.lines.front()->IsAllBold(); };
    const bool areBold =
        std::ranges::all_of(heads_, [&](const PaintedRow& row) { return std::ranges::all_of(row, isBold); });
    return (areBold && !isBold(body_.front().back())) ||
           (HasRuleAbove(body_.front()) && !(body_.size() > 1 && HasRuleAbove(body_[1])));
  }

  /// Whether something shows that the rows are a head: their look, a rule, or numbers below words.
  bool IsSetOff() const {
    const auto isNumber = [](const PaintedCell& cell) { return cell.lines.front()->IsNumber(); };
    if (AreMarked()) return true;
    if (HoldValues(heads_.first(1))) return false;
    constexpr size_t kEnough = 5;
    ptrdiff_t cells = 0;
    ptrdiff_t numbers = 0;
    for (const PaintedRow& row : body_.first(std::min(body_.size(), kEnough))) {
      if (row.size() < 2) continue;
      cells += std::ssize(row) - 1;
      numbers += std::count_if(row.begin() + 1, row.end(), isNumber);
    }
    return 2 * numbers >= cells;
  }

  /// Finds the headings. Those that most probably head a single column come first: none stands below them.
  void FindHeadings() {
    for (size_t row = 0; row < heads_.size(); ++row)
      for (const PaintedCell& cell : heads_[row]) {
        float white = std::numeric_limits<float>::max();
        for (const PaintedRow& below : heads_.subspan(row + 1))
          for (const PaintedCell& other : below)
            white = std::min(white, std::max(other.box.left - cell.box.right, cell.box.left - other.box.right));
        headings_.push_back({&cell, row, StripOf(cell), white});
      }
    std::ranges::stable_sort(headings_, std::greater(), &Heading::white);
  }

  /// Finds the headings of single columns, which must be so many. All other headings are groups.
  bool FindLowest(size_t count) {
    const size_t most = headings_.size() - (heads_.size() > 1);  // several rows hold at least one group
    if (count < heads_.back().size() || count > most) return false;
    const std::span groups(headings_.begin() + count, headings_.end());
    lowest_.assign(headings_.begin(), headings_.begin() + count);
    std::ranges::sort(lowest_, {}, [](const Heading& heading) { return heading.place.left; });
    if (count < columns_.size()) lowest_.insert(lowest_.begin(), {nullptr, 0, columns_.front()});
    for (size_t i = 0; i < columns_.size(); ++i) {
      lowest_[i].column = Joined(columns_[i], lowest_[i].place);
      if (i > 0 && lowest_[i].column.left < lowest_[i - 1].column.right) return false;
    }
    const auto isAboveNames = [this](const Heading& group) { return group.place.left < lowest_.front().place.right; };
    if (std::ranges::any_of(groups, isAboveNames)) return false;
    // A row that begins with a name below other headings may be one of the values.
    if (lowest_.front().row > 0 && HoldValues(heads_) && !AreMarked()) return false;
    for (size_t row = 0; row + 1 < heads_.size(); ++row) {
      const auto below = std::count_if(lowest_.begin() + 1, lowest_.end(),
                                       [row](const Heading& heading) { return heading.row > row; });
      if (below <= std::ranges::count(groups, row, &Heading::row)) return false;
    }
    return true;
  }

  /// Whether the only text of the first row heads some of the columns behind the names of the rows: it stands in the
  /// middle of them, but not of the table. Others are a title or the end of a letterhead.
  bool HeadsValues() const {
    constexpr double kOffCentre = 0.7;  // of the size
    const TextChunk& heading = *heads_.front().front().lines.front();
    const auto isInMiddle = [&](size_t first, size_t last) {
      const double offCentre =
          heading.box.left + heading.box.right - lowest_[first].place.left - lowest_[last].place.right;
      return std::abs(offCentre) < 2 * kOffCentre * heading.size;
    };
    if (heads_.size() == 1) {
      const TextChunk& value = *body_.front().back().lines.front();
      return heading.isBold && !value.isBold && value.IsNumber() && heading.size < value.size + kHair &&
             AreAligned(heading.box, value.box);
    }
    if (isInMiddle(0, lowest_.size() - 1)) return false;
    for (size_t first = 1; first < lowest_.size(); ++first)
      for (size_t last = first + 1; last < lowest_.size(); ++last)
        if (isInMiddle(first, last)) return true;
    return false;
  }

  /// The first and the last column of each heading.
  using Runs = std::vector<std::pair<size_t, size_t>>;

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
    const bool isNamed = &heads_[row].front() == lowest_.front().cell;
    std::vector<Heading> below;
    std::copy_if(lowest_.begin() + 1, lowest_.end(), std::back_inserter(below),
                 [row](const Heading& heading) { return heading.row >= row; });
    const Runs runs = Spread(row, std::span(heads_[row]).subspan(isNamed), below);
    for (size_t i = 0; i < runs.size(); ++i) {
      FloatRect& box = line.chunks[i + isNamed].box;
      box.left = static_cast<float>(below[runs[i].first].column.left);
      box.right = static_cast<float>(below[runs[i].second].column.right);
    }
    return line;
  }

  struct Division {
    double cost = std::numeric_limits<double>::max();
    Runs runs = {};
  };

  /// Returns the columns of each group where the same headings come again below all of them, such as "Plan, Actual,
  /// Plan, Actual". These tell more than the places, for columns may be much wider than what stands in them.
  static Runs FindRuns(size_t groups, const std::vector<Heading>& columns) {
    const size_t length = groups > 1 ? columns.size() / groups : 0;
    if (length < 2 || length * groups != columns.size()) return {};
    for (size_t i = length; i < columns.size(); ++i)
      if (!AreAlike(*columns[i].cell->lines.front(), *columns[i - length].cell->lines.front())) return {};
    Runs runs;
    for (size_t first = 0; first < columns.size(); first += length) runs.emplace_back(first, first + length - 1);
    return runs;
  }

  /// Divides the columns among the headings of a row, all of which are aligned alike. One that has none below it keeps
  /// to its own column.
  Runs Spread(size_t row, std::span<const PaintedCell> headings, const std::vector<Heading>& columns) const {
    if (Runs runs = FindRuns(headings.size(), columns); !runs.empty()) return runs;
    using Place = double (*)(const Strip&);
    constexpr Place kPlaces[] = {[](const Strip& strip) { return strip.left; },
                                 [](const Strip& strip) { return strip.right; },
                                 [](const Strip& strip) { return (strip.left + strip.right) / 2; }};
    // Where the names of the rows have their heading below the groups, others may have it there, too.
    const double headless = lowest_.front().row > 0 ? 2 : Division().cost;
    constexpr double kSingle = 5;  // in points: a group hardly has one column
    Division best;
    for (const Place place : kPlaces)
      for (const bool isWhole : {true, false}) {
        // The best divisions among the headings so far, by the column behind them.
        std::vector<Division> found(columns.size() + 1);
        found.front().cost = 0;
        const auto skip = [&] {
          for (size_t i = 0; i < columns.size(); ++i)
            if (found[i].cost + headless < found[i + 1].cost) found[i + 1] = {found[i].cost + headless, found[i].runs};
        };
        skip();
        for (const PaintedCell& heading : headings) {
          std::vector<Division> next(columns.size() + 1);
          for (size_t first = 0; first < columns.size(); ++first)
            for (size_t last = first; last < columns.size(); ++last) {
              const bool isSingle = columns[first].row == row || columns[last].row == row;
              if (isSingle && (first < last || columns[first].cell != &heading)) break;
              // Its cell is as wide as its columns, or as the headings below it.
              const Strip below = isWhole ? Joined(columns[first].column, columns[last].column)
                                          : Joined(columns[first].place, columns[last].place);
              const double cost = found[first].cost + std::abs(place(below) - place(StripOf(heading))) +
                                  (!isSingle && first == last ? kSingle : 0);
              if (cost >= next[last + 1].cost) continue;
              next[last + 1] = {cost, found[first].runs};
              next[last + 1].runs.emplace_back(first, last);
            }
          found = std::move(next);
          skip();
        }
        if (found.back().cost < best.cost) best = found.back();
      }
    return best.runs;
  }

  const TableRules& rules_;
  Rows heads_;
  Rows body_;
  const std::vector<Strip> columns_;
  std::vector<Heading> headings_;
  /// The headings of single columns, from left to right.
  std::vector<Heading> lowest_;
};

/// Returns the lines of the head that begins with the first row, if there is one.
std::vector<ChunkLine> FindHead(const TableRules& drawn, Rows rows) {
  constexpr size_t kMost = 3;
  for (size_t count = rows.front().size() > 1 ? 2 : 1; count <= kMost && count + 1 < rows.size(); ++count) {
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
    if (head.empty() || HoldsOthers(lines, Rows(rows).subspan(i, head.size()))) {
      // A text right above the table may end in front of the first heading, where the names of the rows have none.
      const auto isLower = [&](const PaintedCell& cell) {
        return cell.Top() < rows[i].front().Top() - kOneLine * cell.Size();
      };
      if (rows[i].size() > 1 && std::all_of(rows[i].begin() + 1, rows[i].end(), isLower))
        rows[i].erase(rows[i].begin());
      else
        ++i;
      continue;
    }
    for (const PaintedRow& row : Rows(rows).subspan(i, head.size()))
      for (const PaintedCell& cell : row)
        for (TextChunk* taken : cell.lines) taken->texts.clear();
    i += head.size();
    std::ranges::move(head, std::back_inserter(heads));
  }
  if (heads.empty()) return lines;
  for (ChunkLine& line : lines) std::erase_if(line.chunks, [](const TextChunk& chunk) { return chunk.texts.empty(); });
  std::erase_if(lines, [](const ChunkLine& line) { return line.chunks.empty(); });
  for (ChunkLine& head : heads) lines.insert(FirstBelow(lines, head.baseline), std::move(head));
  return lines;
}

}  // namespace host
