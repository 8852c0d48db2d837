// Tells the columns of a table from its text: upright strips that hold text, with white between them in most lines.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"

namespace host {

struct TableColumn {
  /// What its text covers, headings that stand over several columns aside.
  double left = 0;
  double right = 0;
};

/// From left to right. Where most of the height shows an upright rule, columns part in any case.
std::vector<TableColumn> FindColumns(const std::vector<ChunkLine>& lines, const std::vector<TableRule>& vertical);

/// The columns that part at the edges, those without text left out.
std::vector<TableColumn> ColumnsBetween(const std::vector<ChunkLine>& lines, const std::vector<double>& edges);

/// Adds the edges that rules leave out, as those below a heading of several columns do: white parts most lines there.
std::vector<double> WithWhiteEdges(const std::vector<ChunkLine>& lines, const std::vector<double>& edges);

}  // namespace host
