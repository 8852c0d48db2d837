// Finds the tables of a page, with and without rules.
#pragma once

#include <vector>

#include "platform/host/recognition/figures/charts.h"
#include "platform/host/recognition/page_pieces.h"
#include "platform/host/recognition/tables/chunks/contents_finder.h"
#include "platform/host/recognition/tables/chunks/found_table.h"

namespace host {

/// Returns the tables of the page. No text stands in two of them, nor in a table and the contents. A table that is
/// drawn inside a cell is a table of its own.
std::vector<FoundTable> FindTables(const PagePieces& page, const std::vector<FoundContents>& contents,
                                   const std::vector<Chart>& charts);

}  // namespace host
