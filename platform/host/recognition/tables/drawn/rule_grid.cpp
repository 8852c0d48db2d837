#include "platform/host/recognition/tables/drawn/rule_grid.h"

#include <algorithm>
#include <set>
#include <utility>

namespace host {

namespace {

/// Edges that are closer than this count as one, in points.
constexpr double kOneEdge = 3;
/// Edges that are closer than this count as one if no text stands between them, in font sizes.
constexpr double kLowestCell = 1.1;
/// A rule along more than this part of the side of a cell closes it.
constexpr double kClosed = 0.6;
/// A column in which less than this part of the rules across the table is drawn has no rules of its own.
constexpr double kFewRules = 0.2;
/// Rules that end closer than this to another one touch it.
constexpr double kTouch = 3;

struct Edge {
  double place;
  /// How much of it is drawn.
  double length;
};

/// Returns where rules part rows or columns. `centres` are the places of the texts, ascending: edges that lie close
/// together with no text between them are borders of neighbouring cells, or of a cell and its ground. They count as
/// one, and a heading over both cells may have its middle between them.
std::vector<double> Edges(const std::vector<TableRule>& rules, double from, double to,
                          const std::vector<double>& centres, double textSize) {
  std::vector<Edge> all = {{from, 0}, {to, 0}};
  for (const TableRule& rule : rules) all.push_back({rule.position, rule.Length()});
  std::sort(all.begin(), all.end(), [](const Edge& a, const Edge& b) { return a.place < b.place; });
  std::vector<Edge> edges;
  for (const Edge& edge : all) {
    const auto isEmptyFrom = [&](double begin) {
      return std::ranges::lower_bound(centres, begin) == std::ranges::lower_bound(centres, edge.place);
    };
    const double gap = edges.empty() ? 0 : edge.place - edges.back().place;
    const bool isOne =
        !edges.empty() && (gap < kOneEdge || (gap < kLowestCell * textSize && isEmptyFrom(edges.back().place)));
    if (!isOne)
      edges.push_back(edge);
    else if (edge.length > edges.back().length)
      edges.back() = edge;
  }
  std::vector<double> places;
  for (const Edge& edge : edges) places.push_back(edge.place);
  return places;
}

size_t Nearest(const std::vector<double>& edges, double place) {
  const size_t next = std::lower_bound(edges.begin(), edges.end(), place) - edges.begin();
  if (next == 0) return 0;
  return next == edges.size() || place - edges[next - 1] < edges[next] - place ? next - 1 : next;
}

/// Tells for each edge and each step along it whether a rule is drawn there.
class Walls {
 public:
  Walls(const std::vector<TableRule>& rules, const std::vector<double>& edges, const std::vector<double>& along)
      : steps_(along.size() - 1), drawn_(edges.size() * steps_) {
    for (const TableRule& rule : rules) {
      const size_t edge = Nearest(edges, rule.position);
      for (size_t step = 0; step < steps_; ++step) {
        const double covered = std::min(rule.to, along[step + 1]) - std::max(rule.from, along[step]);
        if (covered > kClosed * (along[step + 1] - along[step])) drawn_[edge * steps_ + step] = true;
      }
    }
  }
  bool Has(size_t edge, size_t step) const { return drawn_[edge * steps_ + step]; }

  /// Closes all edges in the steps that have hardly any rules. Some tables rule only their numbers: the rules then hold
  /// for the row heads beside them, but not for the names of groups, each with rules around it. `texts` says for each
  /// step how many edges have a text between them.
  void FillOpenSteps(const std::vector<size_t>& texts) {
    constexpr size_t kMostInGroup = 2;  // the name may take two lines
    const size_t edges = drawn_.size() / steps_;
    if (edges < 5) return;
    for (size_t step = 0; step < steps_; ++step) {
      size_t own = 0;
      for (size_t edge = 1; edge + 1 < edges; ++edge) own += Has(edge, step);
      if (own > kFewRules * (edges - 2) || (own > 0 && texts[step] <= kMostInGroup * (own + 1))) continue;
      for (size_t edge = 1; edge + 1 < edges; ++edge) drawn_[edge * steps_ + step] = true;
    }
  }

 private:
  size_t steps_;
  std::vector<bool> drawn_;
};

/// Makes the largest cells that no rule runs through. Rows count from the top, the edges from the bottom.
class CellMaker {
 public:
  CellMaker(const PagePieces& page, const std::vector<int>& texts, const RuleNet& net, const std::vector<double>& x,
            const std::vector<double>& y)
      : x_(x),
        y_(y),
        sides_(net.vertical, x, y),
        floors_(net.horizontal, y, x),
        table_{net.box, static_cast<int>(y.size()) - 1, static_cast<int>(x.size()) - 1, {}},
        cellAt_(static_cast<size_t>(table_.rows) * table_.columns, kFree) {
    floors_.FillOpenSteps(CountFilledRows(page, texts));
    for (int row = 0; row < table_.rows; ++row)
      for (int column = 0; column < table_.columns; ++column)
        if (At(row, column) == kFree) AddCell(row, column);
    for (const int index : texts)
      table_.cells[At(RowOf(page.texts[index]), ColumnOf(page.texts[index]))].texts.push_back(index);
  }

  FoundTable TakeTable() { return std::move(table_); }

 private:
  static constexpr int kFree = -1;

  static int StepAt(const std::vector<double>& edges, double place) {
    const auto next = std::upper_bound(edges.begin(), edges.end(), place);
    return std::clamp(static_cast<int>(next - edges.begin()) - 1, 0, static_cast<int>(edges.size()) - 2);
  }

  int RowOf(const TextPiece& piece) const { return table_.rows - 1 - StepAt(y_, piece.Middle()); }
  int ColumnOf(const TextPiece& piece) const { return StepAt(x_, (piece.box.left + piece.box.right) / 2); }

  /// Counts the rows that have text in each column.
  std::vector<size_t> CountFilledRows(const PagePieces& page, const std::vector<int>& texts) const {
    std::set<std::pair<int, int>> places;
    for (const int index : texts) places.emplace(ColumnOf(page.texts[index]), RowOf(page.texts[index]));
    std::vector<size_t> rows(table_.columns);
    for (const auto& [column, row] : places) ++rows[column];
    return rows;
  }

  int& At(int row, int column) { return cellAt_[static_cast<size_t>(row) * table_.columns + column]; }
  bool IsOpenRight(int row, int column) const { return !sides_.Has(column + 1, table_.rows - 1 - row); }
  bool IsOpenAbove(int row, int column) const { return !floors_.Has(table_.rows - row, column); }

  bool ReachesInto(int row, int first, int end) {
    for (int column = first; column < end; ++column)
      if (!IsOpenAbove(row, column) || At(row, column) != kFree || (column + 1 < end && !IsOpenRight(row, column)))
        return false;
    return true;
  }

  void AddCell(int row, int column) {
    int right = column + 1;
    while (right < table_.columns && At(row, right) == kFree && IsOpenRight(row, right - 1)) ++right;
    int below = row + 1;
    while (below < table_.rows && ReachesInto(below, column, right)) ++below;
    for (int r = row; r < below; ++r)
      for (int c = column; c < right; ++c) At(r, c) = static_cast<int>(table_.cells.size());
    const FloatRect box = {float(x_[column]), float(y_[table_.rows - below]), float(x_[right]),
                           float(y_[table_.rows - row])};
    table_.cells.push_back({row, column, below - row, right - column, false, box, {}});
  }

  const std::vector<double>& x_;
  const std::vector<double>& y_;
  const Walls sides_;
  Walls floors_;
  FoundTable table_;
  std::vector<int> cellAt_;
};

}  // namespace

std::optional<RuleGrid> FindGrid(const PagePieces& page, const RuleNet& net, const std::vector<int>& texts) {
  if (texts.empty()) return {};
  std::vector<double> across;
  std::vector<double> up;
  double size = 0;
  for (int index : texts) {
    const TextPiece& piece = page.texts[index];
    across.push_back((piece.box.left + piece.box.right) / 2);
    up.push_back(piece.Middle());
    size += piece.size / texts.size();
  }
  std::sort(across.begin(), across.end());
  std::sort(up.begin(), up.end());
  const std::vector<double> x = Edges(net.vertical, net.box.left, net.box.right, across, size);
  const std::vector<double> y = Edges(net.horizontal, net.box.bottom, net.box.top, up, size);
  constexpr size_t kMostCells = 20'000;
  if (x.size() < 3 || y.size() < 2 || x.size() * y.size() > kMostCells) return {};
  return RuleGrid{CellMaker(page, texts, net, x, y).TakeTable(), x};
}

std::vector<RuleNet> CutNet(const RuleNet& net, float height) {
  std::vector<RuleNet> parts(2, net);
  parts[0].box.top = parts[1].box.bottom = height;
  for (RuleNet& part : parts) {
    std::erase_if(part.horizontal, [&part](const TableRule& own) {
      return own.position < part.box.bottom - kTouch || own.position > part.box.top + kTouch;
    });
    std::erase_if(part.vertical, [&part](const TableRule& side) {
      return side.from > part.box.top - kTouch || side.to < part.box.bottom + kTouch;
    });
  }
  return parts;
}

std::vector<RuleNet> PartNet(const RuleNet& net) {
  const auto hasSideAt = [&net](double height, auto isMeant) {
    return std::ranges::any_of(net.vertical, [&](const TableRule& side) {
      return side.from < height && side.to > height && isMeant(side.position);
    });
  };
  const auto hasOwnColumn = [&](double height, double other) {
    return hasSideAt(height, [&](double x) {
      return !hasSideAt(other, [x](double position) { return std::abs(position - x) < kTouch; });
    });
  };
  for (const TableRule& rule : net.horizontal) {
    const double below = rule.position - 2 * kTouch;
    const double above = rule.position + 2 * kTouch;
    if (below < net.box.bottom || above > net.box.top || rule.from > net.box.left + kTouch ||
        rule.to < net.box.right - kTouch || !hasOwnColumn(below, above) || !hasOwnColumn(above, below))
      continue;
    return CutNet(net, static_cast<float>(rule.position));
  }
  return {};
}

}  // namespace host
