// The cells in the head of a table whose text tells its columns.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/rows/table_rows.h"

namespace host {

struct TextCell {
  int row;
  int column;
  int rowSpan;
  int columnSpan;
  std::vector<const TextChunk*> chunks;
  int lastLine = 0;

  int End() const { return column + columnSpan; }
};

/// Returns the cells of the head by levels. A heading over several columns stands above those of the single columns,
/// and one with nothing above or below it takes all the height.
std::vector<TextCell> MakeHead(const PlacedLines& table, const TableRows& rows);

}  // namespace host
