// Finds the tables that stand between rules of one width.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/table_area.h"

namespace host {

/// The heights between which the page belongs to the lines. Rules beyond belong to other text.
struct LineRoom {
  double top = 1e9;
  double bottom = -1e9;
};

/// Returns the areas of the tables, and takes their text out of the lines. Prose must be marked in the lines before.
std::vector<TableArea> TakeRuledAreas(std::vector<ChunkLine>* lines, const TableRules& rules, const LineRoom& room);

}  // namespace host
