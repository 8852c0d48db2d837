#include "platform/host/recognition/tables/signs/table_head.h"

#include <algorithm>
#include <optional>

namespace host {

namespace {

// These are distances from the baseline, in font sizes.
constexpr double kMiddle = 0.3;
constexpr double kFarthestRule = 1.8;
constexpr double kWidestHeadLeading = 1.7;
/// How far text may reach beyond a rule, in points.
constexpr double kRuleOverhang = 2;

/// Returns the heading with the columns that it stands over, as far as rules tell: those between upright rules beside
/// it, or above the rule under it. Returns nothing when they don't.
std::optional<Placed> Stretched(const PlacedLines& table, const TableRows& rows, int line, size_t index) {
  const std::vector<Placed>& row = table.Chunks(line);
  const Placed& placed = row[index];
  const double y = table.Line(line).baseline + kMiddle * table.Line(line).size;
  const FloatRect& box = placed.chunk->box;
  double left = -1e9;
  double right = 1e9;
  bool isEnclosed = false;
  for (const TableRule& rule : table.Vertical()) {
    if (rule.from > y || rule.to < y) continue;
    isEnclosed = true;
    if (rule.position < box.left + kRuleOverhang) left = std::max(left, rule.position);
    if (rule.position > box.right - kRuleOverhang) right = std::min(right, rule.position);
  }
  const double below = table.Line(line).baseline - kFarthestRule * table.Line(line).size;
  const double centre = (box.left + box.right) / 2;
  for (const TableRule& rule : table.Horizontal()) {
    if (rule.position > table.Line(line).baseline || rule.position < below || rule.from > centre || rule.to < centre)
      continue;
    if (rule.from < table.Middle(0) && rule.to > table.Middle(table.Columns() - 1)) continue;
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
  // A heading stands only over columns that have headings of their own below it.
  const auto isHeaded = [&](int i) {
    for (int below = line + 1; below < rows.headLines; ++below)
      for (const Placed& other : table.Chunks(below))
        if (other.first <= i && other.last >= i) return true;
    return false;
  };
  const auto isInside = [&](int i) { return table.Middle(i) > left && table.Middle(i) < right && isHeaded(i); };
  const int first = index > 0 ? row[index - 1].last + 1 : 0;
  const int last = index + 1 < row.size() ? row[index + 1].first - 1 : table.Columns() - 1;
  while (stretched.first > first && isInside(stretched.first - 1)) --stretched.first;
  while (stretched.last < last && isInside(stretched.last + 1)) ++stretched.last;
  return stretched;
}

bool GoesOnInHead(const PlacedLines& table, const TableRows& rows, const TextCell& above, const Placed& placed,
                  int line) {
  if (table.Area().IsSpreadsheet()) return table.Area().rows[above.lastLine] == table.Area().rows[line];
  const bool isSame = above.column == placed.first && above.End() == placed.last + 1;
  const bool areWide = above.columnSpan > 1 && placed.last > placed.first && !table.Line(line).IsHead();
  if (above.lastLine == line) return isSame;
  if (!isSame && !areWide) return false;
  const double distance = table.Line(above.lastLine).baseline - table.Line(line).baseline;
  if (distance >
      (rows.closest ? WithinCell(*rows.closest, table.Line(line).size) : kWidestHeadLeading * table.Line(line).size))
    return false;
  return !table.HasRuleBetween(above.lastLine, line, placed.first, placed.last);
}

/// Makes each cell reach down to the next one in its columns.
void SetRowSpans(std::vector<TextCell>& cells) {
  int rows = 0;
  for (const TextCell& cell : cells) rows = std::max(rows, cell.row + 1);
  for (TextCell& cell : cells) {
    const auto overlaps = [&cell](const TextCell& other) {
      return other.row > cell.row && other.column < cell.End() && cell.column < other.End();
    };
    int next = rows;
    for (const TextCell& other : cells)
      if (overlaps(other)) next = std::min(next, other.row);
    cell.rowSpan = next - cell.row;
  }
}

}  // namespace

std::vector<TextCell> MakeHead(const PlacedLines& table, const TableRows& rows) {
  std::vector<TextCell> cells;
  std::vector<int> lowest(table.Columns(), -1);  // the lowest cell in each column so far
  for (int i = 0; i < rows.headLines; ++i)
    for (size_t index = 0; index < table.Chunks(i).size(); ++index) {
      Placed placed = table.Chunks(i)[index];
      if (!table.Area().IsSpreadsheet() && !table.Line(i).IsHead())
        placed = Stretched(table, rows, i, index).value_or(placed);
      int above = -1;
      for (int c = placed.first; c <= placed.last; ++c)
        if (lowest[c] >= 0 && (above < 0 || cells[lowest[c]].row > cells[above].row)) above = lowest[c];
      if (above >= 0 && GoesOnInHead(table, rows, cells[above], placed, i)) {
        cells[above].chunks.push_back(placed.chunk);
        cells[above].lastLine = i;
        continue;
      }
      for (int c = placed.first; c <= placed.last; ++c) lowest[c] = static_cast<int>(cells.size());
      cells.push_back(
          {above < 0 ? 0 : cells[above].row + 1, placed.first, 1, placed.last - placed.first + 1, {placed.chunk}, i});
    }
  SetRowSpans(cells);
  return cells;
}

}  // namespace host
