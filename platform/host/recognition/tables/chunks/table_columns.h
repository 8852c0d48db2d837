// Tells the columns of a table from its text: upright strips that hold text, with white between them in most lines.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"

namespace host {

struct TableColumn {
  /// The left and right end of its text, headings that stand over several columns aside.
  double left = 0;
  double right = 0;
};

/// Returns the columns from left to right. They also part at upright rules that are as long as most of the height.
std::vector<TableColumn> FindColumns(const std::vector<ChunkLine>& lines, const std::vector<TableRule>& vertical);

/// Returns the columns that part at the edges, without those that have no text.
std::vector<TableColumn> ColumnsBetween(const std::vector<ChunkLine>& lines, const std::vector<double>& edges);

/// Returns the edges with more of them where white parts most lines. Rules leave them out below a heading of several
/// columns.
std::vector<double> WithWhiteEdges(const std::vector<ChunkLine>& lines, const std::vector<double>& edges);

}  // namespace host
