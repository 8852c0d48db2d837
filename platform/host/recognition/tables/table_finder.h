// Finds the tables of a page, with and without rules.
#pragma once

#include <vector>

#include "platform/host/recognition/figures/charts.h"
#include "platform/host/recognition/page_pieces.h"
#include "platform/host/recognition/tables/chunks/contents_finder.h"
#include "platform/host/recognition/tables/chunks/found_table.h"

namespace host {

/// No text stands in two tables, or in one of the contents too. A table that is drawn inside a cell is one of its own.
std::vector<FoundTable> FindTables(const PagePieces& page, const std::vector<FoundContents>& contents,
                                   const std::vector<Chart>& charts);

}  // namespace host
