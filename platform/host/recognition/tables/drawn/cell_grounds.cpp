#include "platform/host/recognition/tables/drawn/cell_grounds.h"

#include <algorithm>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/tables/drawn/outer_rows.h"

namespace host {

namespace {

/// Whether a row follows right below the table in its columns. The name of a group may stand between them.
bool GoesOnBelow(const std::vector<ChunkLine>& lines, const FoundTable& table) {
  constexpr double kNextRow = 2.5;  // of the size
  const std::vector<double> edges = EdgesOf(table);
  const auto isInColumn = [&edges](const TextChunk& cell) { return KeepsToColumn(cell, edges); };
  double above = table.box.bottom;
  for (auto line = FirstBelow(lines, above); line != lines.end() && above - line->baseline < kNextRow * line->size;
       ++line) {
    const std::vector<TextChunk> cells = Between(*line, table.box.left, table.box.right).chunks;
    if (cells.empty()) continue;
    if (!std::ranges::all_of(cells, isInColumn)) return false;
    if (cells.size() > 1) return true;
    above = line->baseline;
  }
  return false;
}

/// Whether some grounds hold several texts, each in line with one of the cells beside it, or apart from the next one.
bool HoldSeveralCells(const std::vector<ChunkLine>& lines, const FoundTable& table) {
  std::vector<int> rowOf(table.cells.size(), -1);
  for (auto line = FirstBelow(lines, table.box.top); line != lines.end() && line->baseline > table.box.bottom; ++line) {
    std::vector<size_t> cells;
    for (const TextChunk& chunk : line->chunks) {
      const auto cell =
          std::ranges::find_if(table.cells, [&chunk](const FoundCell& one) { return HoldsCenter(one.box, chunk.box); });
      if (cell != table.cells.end()) cells.push_back(cell - table.cells.begin());
    }
    const auto isSame = [&](size_t cell, size_t next) { return cell == next && table.cells[cell].columnSpan > 1; };
    if (std::ranges::adjacent_find(cells, isSame) != cells.end()) return true;
    const auto single = std::ranges::find_if(cells, [&](size_t cell) { return table.cells[cell].rowSpan == 1; });
    if (single == cells.end()) continue;
    const int row = table.cells[*single].row;
    for (const size_t cell : cells)
      if (const int known = std::exchange(rowOf[cell], row); known >= 0 && known != row) return true;
  }
  return false;
}

}  // namespace

bool GoesOnBeside(const std::vector<ChunkLine>& lines, const FloatRect& box) {
  int inLine = 0;
  int apart = 0;
  for (auto line = FirstBelow(lines, box.top); line != lines.end() && line->baseline > box.bottom; ++line) {
    const auto isInside = [&box](const TextChunk& chunk) {
      return chunk.box.right > box.left && chunk.box.left < box.right;
    };
    if (std::ranges::all_of(line->chunks, isInside)) continue;
    ++(std::ranges::any_of(line->chunks, isInside) ? inLine : apart);
  }
  return inLine > apart;
}

bool HaveAllCellsGrounds(const std::vector<ChunkLine>& lines, const FoundTable& table) {
  return !GoesOnBeside(lines, table.box) && !GoesOnBelow(lines, table) && !HoldSeveralCells(lines, table);
}

}  // namespace host
