#include "platform/host/recognition/tables/spreadsheets/spreadsheet_columns.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace host {

namespace {

// These numbers say how much speaks against a reading. The first one counts for each column.
constexpr int kColumn = 350;
/// Two cells of one line in a column.
constexpr int kConflict = 2000;
/// A cell that reaches over an edge, as headings of several columns do, and text beside an empty cell.
constexpr int kCrossing = 150;
/// A cell that reaches over an edge though it ends where others do: it is the widest of its column.
constexpr int kCut = 300;
/// A cell that reaches over an edge only with its last letter, which had no room.
constexpr int kLastLetter = 1;
/// An edge where only numbers begin: they end at the right of their column, and text begins at its left.
constexpr int kNumbers = 20;

/// Places that are closer than this are one, in points.
constexpr double kOnePlace = 0.6;

struct Cell {
  size_t row;
  double left;
  double right;
  /// Where it ends without a last letter that had no room.
  double end;
  bool isNumber;
  /// Whether other cells end there that begin elsewhere.
  bool isAtRight = false;
};

std::vector<Cell> CellsOf(const std::vector<ChunkLine>& rows) {
  constexpr double kMostOverhang = 0.25;  // of the size
  std::vector<Cell> cells;
  for (size_t row = 0; row < rows.size(); ++row)
    for (const TextChunk& chunk : rows[row].chunks) {
      const double end = std::max(chunk.box.left + 2 * kOnePlace, chunk.box.right - kMostOverhang * chunk.size);
      cells.push_back({row, chunk.box.left, chunk.box.right, end, chunk.IsNumber()});
    }
  std::ranges::sort(cells, {}, &Cell::right);
  for (size_t i = 1; i < cells.size(); ++i)
    if (cells[i].right - cells[i - 1].right < kOnePlace && std::abs(cells[i].left - cells[i - 1].left) > kOnePlace)
      cells[i].isAtRight = cells[i - 1].isAtRight = true;
  std::ranges::sort(cells, {}, &Cell::left);
  return cells;
}

/// Returns the places where columns may begin. Each column begins with some cell.
std::vector<double> StartsOf(const std::vector<Cell>& cells) {
  std::vector<double> starts;
  for (const Cell& cell : cells)
    if (starts.empty() || cell.left - starts.back() > kOnePlace) starts.push_back(cell.left);
  return starts;
}

/// Tells for each start whether a text begins there that is no number.
std::vector<bool> HaveText(const std::vector<Cell>& cells, const std::vector<double>& starts) {
  std::vector<bool> haveText(starts.size());
  for (const Cell& cell : cells)
    if (!cell.isNumber) haveText[std::ranges::upper_bound(starts, cell.left) - starts.begin() - 1] = true;
  return haveText;
}

/// Returns what speaks against an edge at each start: the cells that reach over it.
std::vector<int> CrossingsOf(const std::vector<Cell>& cells, const std::vector<double>& starts) {
  std::vector<int> crossings(starts.size() + 1);
  for (const Cell& cell : cells)
    for (size_t i = std::ranges::upper_bound(starts, cell.left + kOnePlace) - starts.begin();
         i < starts.size() && starts[i] < cell.right - kOnePlace; ++i)
      crossings[i] += starts[i] >= cell.end ? kLastLetter : cell.isAtRight ? kCut : kCrossing;
  return crossings;
}

}  // namespace

std::vector<double> FindSpreadsheetEdges(const std::vector<ChunkLine>& rows) {
  constexpr size_t kMostStarts = 600;
  constexpr double kFar = 1e9;
  const std::vector<Cell> cells = CellsOf(rows);
  const std::vector<double> starts = StartsOf(cells);
  if (starts.size() < 2 || starts.size() > kMostStarts) return {};
  const std::vector<bool> haveText = HaveText(cells, starts);
  std::vector<int> costs = CrossingsOf(cells, starts);
  for (size_t i = 0; i < starts.size(); ++i) costs[i] += haveText[i] ? 0 : kNumbers;

  // The best reading of all that stands before each start, and where its last column begins.
  std::vector<int> best(starts.size() + 1, std::numeric_limits<int>::max());
  std::vector<size_t> lastColumn(starts.size() + 1);
  best[0] = 0;
  auto begin = cells.begin();
  for (size_t first = 0; first < starts.size(); ++first) {
    std::vector<bool> hasCell(rows.size());
    int conflicts = 0;
    while (begin->left < starts[first]) ++begin;
    auto cell = begin;
    for (size_t end = first + 1; end <= starts.size(); ++end) {
      const double limit = end < starts.size() ? starts[end] : kFar;
      for (; cell != cells.end() && cell->left < limit; ++cell) {
        conflicts += hasCell[cell->row];
        hasCell[cell->row] = true;
      }
      const int cost = best[first] + kColumn + kConflict * conflicts + costs[end];
      // Numbers that end before others begin are in a column before them.
      if (cost > best[end] || (cost == best[end] && haveText[first])) continue;
      best[end] = cost;
      lastColumn[end] = first;
    }
  }
  std::vector<double> edges;
  for (size_t column = lastColumn[starts.size()]; column > 0; column = lastColumn[column])
    edges.push_back(starts[column]);
  std::ranges::reverse(edges);
  return edges;
}

}  // namespace host
