// Finds the tables that stand between rules of one width.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/table_area.h"

namespace host {

/// How far the lines have the page to themselves: rules beyond belong to other text.
struct LineRoom {
  double top = 1e9;
  double bottom = -1e9;
};

/// Takes their text out of the lines, in which prose is marked.
std::vector<TableArea> TakeRuledAreas(std::vector<ChunkLine>* lines, const TableRules& rules, const LineRoom& room);

}  // namespace host
