#include "platform/host/recognition/table_finder.h"

#include <algorithm>
#include <map>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

/// Edges that rules along one axis draw, each once.
std::vector<double> Edges(const PagePieces& page, bool areHorizontal) {
  constexpr double kSameLine = 2.5;
  std::vector<double> all;
  for (const Rule& rule : page.rules)
    if (rule.isHorizontal == areHorizontal) all.push_back(rule.position);
  std::sort(all.begin(), all.end());
  std::vector<double> edges;
  for (double edge : all)
    if (edges.empty() || edge - edges.back() > kSameLine) edges.push_back(edge);
  return edges;
}

/// The gap between two edges that holds the place; -1 outside.
int GapAt(const std::vector<double>& edges, double place) {
  const auto next = std::upper_bound(edges.begin(), edges.end(), place);
  return next == edges.end() ? -1 : static_cast<int>(next - edges.begin()) - 1;
}

}  // namespace

std::vector<FoundTable> FindTables(const PagePieces& page) {
  const std::vector<double> x = Edges(page, false);
  const std::vector<double> y = Edges(page, true);
  if (x.size() < 3 || y.size() < 3) return {};
  FoundTable table;
  table.rows = static_cast<int>(y.size()) - 1;
  table.columns = static_cast<int>(x.size()) - 1;
  for (int row = 0; row < table.rows; ++row)
    for (int column = 0; column < table.columns; ++column) {
      FoundCell& cell = table.cells.emplace_back();
      cell.row = row;
      cell.column = column;
      const int bottom = table.rows - 1 - row;
      cell.box = {float(x[column]), float(y[bottom]), float(x[column + 1]), float(y[bottom + 1])};
      table.box = Union(table.box, cell.box);
    }
  for (size_t i = 0; i < page.texts.size(); ++i) {
    const FloatRect& box = page.texts[i].box;
    const int column = GapAt(x, (box.left + box.right) / 2);
    const int row = GapAt(y, (box.bottom + box.top) / 2);
    if (column >= 0 && row >= 0)
      table.cells[(table.rows - 1 - row) * table.columns + column].texts.push_back(static_cast<int>(i));
  }
  return {table};
}

}  // namespace host
