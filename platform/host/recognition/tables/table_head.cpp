/*
 * Turns the first lines of a table, as many as count for its head, into cells with rows and spans.
 * A heading first gets its columns: those that rules give it, else those of two centred below it,
 * else the ones it was placed in. It then joins the deepest cell above it in those columns or
 * begins a new one under that. Once all lines are read, lone headings widen over lower neighbours,
 * and only then are row spans set, as widening still changes rows and columns.
 */
#include "platform/host/recognition/tables/table_head.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "platform/host/recognition/tables/column_turns.h"

namespace host {

namespace {

// In font sizes, from the baseline.
constexpr double kMiddle = 0.3;
constexpr double kFarthestRule = 1.8;
// Counts only where the rows gave no closest distance: at size 10, lines up to 17 points apart may
// share a cell.
constexpr double kWidestHeadLeading = 1.7;
/// In points: how far text may reach beyond a rule.
constexpr double kRuleOverhang = 2;

/// The columns that a heading stands over, as far as rules tell: those between upright rules beside it, or above the
/// rule under it. Nothing when they don't.
std::optional<Placed> Stretched(const PlacedLines& table, const TableRows& rows, int line, size_t index) {
  const std::vector<Placed>& row = table.Chunks(line);
  const Placed& placed = row[index];
  // Inside the height of the letters, so that upright rules that end at the line above or below
  // don't count as beside it.
  const double y = table.Line(line).baseline + kMiddle * table.Line(line).size;
  const FloatRect& box = placed.chunk->box;
  // A side without a rule stays open, and only the neighbours in the line limit it.
  double left = -1e9;
  double right = 1e9;
  bool isEnclosed = false;
  for (const TableRule& rule : table.Vertical()) {
    if (rule.from > y || rule.to < y) continue;
    isEnclosed = true;
    // With the text beginning at 100, a rule at 101.5 still bounds it on the left. The nearest
    // such rule wins.
    if (rule.position < box.left + kRuleOverhang) left = std::max(left, rule.position);
    if (rule.position > box.right - kRuleOverhang) right = std::min(right, rule.position);
  }
  const double below = table.Line(line).baseline - kFarthestRule * table.Line(line).size;
  const double centre = (box.left + box.right) / 2;
  for (const TableRule& rule : table.Horizontal()) {
    if (rule.position > table.Line(line).baseline || rule.position < below || rule.from > centre || rule.to < centre)
      continue;
    // A rule under the whole table, past the middles of its first and last columns, groups no
    // headings.
    if (rule.from < table.Middle(0) && rule.to > table.Middle(table.Columns() - 1)) continue;
    // Nor does a rule tell the columns of this heading if it runs under all of another one, too.
    if (std::ranges::any_of(row, [&](const Placed& other) {
          return other.chunk != placed.chunk && rule.from < other.chunk->box.left && rule.to > other.chunk->box.right;
        }))
      continue;
    isEnclosed = true;
    left = std::max(left, rule.from - kRuleOverhang);
    right = std::min(right, rule.to + kRuleOverhang);
  }
  if (!isEnclosed) return {};
  Placed stretched = placed;
  // A heading of several columns has theirs below it.
  const auto isHeaded = [&](int i) {
    // On the last head line nothing is below, so a heading there never stretches.
    for (int below = line + 1; below < rows.headLines; ++below)
      for (const Placed& other : table.Chunks(below))
        if (other.first <= i && other.last >= i) return true;
    return false;
  };
  // The middle of a column decides, since its edges may cross a rule slightly.
  const auto isInside = [&](int i) { return table.Middle(i) > left && table.Middle(i) < right && isHeaded(i); };
  // Stops before the columns of the neighbours: if the next heading begins in column 4, this one
  // reaches column 3 at most.
  const int first = index > 0 ? row[index - 1].last + 1 : 0;
  const int last = index + 1 < row.size() ? row[index + 1].first - 1 : table.Columns() - 1;
  while (stretched.first > first && isInside(stretched.first - 1)) --stretched.first;
  while (stretched.last < last && isInside(stretched.last + 1)) ++stretched.last;
  return stretched;
}

/// A short heading in the middle above two others may stand over neither.
std::optional<Placed> OverNextTwo(const PlacedLines& table, const TableRows& rows, int line, const Placed& placed) {
  constexpr float kHair = 2;
  if (line + 1 >= rows.headLines) return {};
  const FloatRect& box = placed.chunk->box;
  const std::vector<Placed>& below = table.Chunks(line + 1);
  const auto right =
      std::ranges::find_if(below, [&box](const Placed& other) { return other.chunk->box.right > box.left; });
  // The heading must fit in the gap between the two, with text on both sides and none right under
  // it.
  if (right == below.begin() || right == below.end() || right->chunk->box.left < box.right) return {};
  const Placed& left = *(right - 1);
  const float centre = left.chunk->box.left + right->chunk->box.right;
  // These are sums of two edges, thus twice the centres: a heading from 170 to 226 over texts from
  // 100 to 300 gives 396 against 400, just close enough. A column skipped between the two rules it
  // out.
  if (left.last + 1 != right->first || std::abs(box.left + box.right - centre) > 2 * kHair) return {};
  return Placed{placed.chunk, left.first, right->last};
}

bool GoesOnInHead(const PlacedLines& table, const TableRows& rows, const TextCell& above, const Placed& placed,
                  int line) {
  if (table.Area().IsSpreadsheet()) return table.Area().rows[above.lastLine] == table.Area().rows[line];
  const bool isSame = above.column == placed.first && above.End() == placed.last + 1;
  // Lines of one wide heading may differ in length and so cover different columns.
  const bool areWide = above.columnSpan > 1 && placed.last > placed.first;
  if (above.lastLine == line) return isSame;
  if (!isSame && !areWide) return false;
  const double distance = table.Line(above.lastLine).baseline - table.Line(line).baseline;
  if (distance >
      (rows.closest ? WithinCell(*rows.closest, table.Line(line).size) : kWidestHeadLeading * table.Line(line).size))
    return false;
  // A rule at any line between, under these columns, parts the cells.
  for (int i = above.lastLine; i < line; ++i)
    if (table.HasRuleBelow(i, placed.first, placed.last)) return false;
  return true;
}

/// A heading with only one other below it would say nothing: it also heads those beside that one that have none above
/// them, first on the side that the places of both tell. The row heads keep theirs.
void Widen(std::vector<TextCell>* cells) {
  constexpr float kHair = 2;
  const auto find = [cells](int row, int column) {
    return std::ranges::find_if(
        *cells, [&](const TextCell& cell) { return cell.row == row && cell.column == column && cell.columnSpan == 1; });
  };
  for (TextCell& cell : *cells) {
    const auto below = find(cell.row + 1, cell.column);
    // Skips column 0, what is already wide, and what has no single-column cell right below.
    if (cell.columnSpan > 1 || cell.column == 0 || below == cells->end()) continue;
    const FloatRect& box = cell.chunks.back()->box;
    const FloatRect& other = below->chunks.front()->box;
    const auto takes = [&](int column) {
      const auto next = column > 0 ? find(0, column) : cells->end();
      // Takes only a cell of row 0 that stands wholly lower than this heading. It moves down a
      // row, so no other heading can take it again.
      if (next == cells->end() || next->chunks.front()->box.top > box.bottom) return false;
      next->row = cell.row + 1;
      return true;
    };
    const auto widenRight = [&] {
      while (takes(cell.End())) ++cell.columnSpan;
      return cell.columnSpan > 1;
    };
    const auto widenLeft = [&] {
      // The span grows before the column moves left, so the right end stays in place.
      for (; takes(cell.column - 1); --cell.column) ++cell.columnSpan;
      return cell.columnSpan > 1;
    };
    const bool endsThere = std::abs(box.right - other.right) < kHair;
    // Equal left edges point right, equal right edges left; otherwise the side to which the
    // heading is shifted. From 120 to 160 above 90 to 130, it goes right.
    const bool isRight =
        std::abs(box.left - other.left) < kHair || (!endsThere && box.left + box.right > other.left + other.right);
    // The other side gets its turn only when the first one had nothing to take.
    if (isRight ? !widenRight() : !widenLeft()) isRight ? widenLeft() : widenRight();
  }
}

/// Each cell reaches down to the next one in its columns.
void SetRowSpans(std::vector<TextCell>& cells) {
  int rows = 0;
  for (const TextCell& cell : cells) rows = std::max(rows, cell.row + 1);
  for (TextCell& cell : cells) {
    const auto overlaps = [&cell](const TextCell& other) {
      return other.row > cell.row && other.column < cell.End() && cell.column < other.End();
    };
    // With nothing below, a cell reaches the bottom: in a head of three rows, one in row 0 spans
    // 3, or 2 if the next one in its columns is in row 2.
    int next = rows;
    for (const TextCell& other : cells)
      if (overlaps(other)) next = std::min(next, other.row);
    cell.rowSpan = next - cell.row;
  }
}

}  // namespace

std::vector<TextCell> MakeHead(const PlacedLines& table, const TableRows& rows) {
  std::vector<TextCell> cells;
  const std::vector<std::vector<Placed>> overTurns = PlaceOverTurns(table, rows.headLines);
  // Indexes, not pointers, because the cells move in memory as the vector grows.
  std::vector<int> lowest(table.Columns(), -1);  // the cell that a column has had last
  for (int i = 0; i < rows.headLines; ++i)
    for (size_t index = 0; index < table.Chunks(i).size(); ++index) {
      const Placed& over = (overTurns[i].empty() ? table.Chunks(i) : overTurns[i])[index];
      Placed placed = over;
      if (!table.Area().IsSpreadsheet())
        placed = Stretched(table, rows, i, index).value_or(OverNextTwo(table, rows, i, over).value_or(over));
      int above = -1;
      // Of the cells last seen in these columns, the deepest counts: with rows 0 and 1 above, a
      // new cell goes to row 2 and overlaps neither.
      for (int c = placed.first; c <= placed.last; ++c)
        if (lowest[c] >= 0 && (above < 0 || cells[lowest[c]].row > cells[above].row)) above = lowest[c];
      if (above >= 0 && GoesOnInHead(table, rows, cells[above], placed, i)) {
        cells[above].chunks.push_back(placed.chunk);
        // The next line measures its distance from here, not from the first line of the cell.
        cells[above].lastLine = i;
        continue;
      }
      for (int c = placed.first; c <= placed.last; ++c) lowest[c] = static_cast<int>(cells.size());
      cells.push_back(
          {above < 0 ? 0 : cells[above].row + 1, placed.first, 1, placed.last - placed.first + 1, {placed.chunk}, i});
    }
  Widen(&cells);
  SetRowSpans(cells);
  return cells;
}

}  // namespace host
