// Finds the pictures of a page: images, and drawings made of many paths, with the texts that are written in them.
#pragma once

#include <vector>

#include "platform/host/recognition/figures/charts.h"
#include "platform/host/recognition/figures/found_figure.h"
#include "platform/host/recognition/page_pieces.h"
#include "platform/host/recognition/tables/chunks/found_table.h"

namespace host {

/// Finds the figures of the page, none of which overlap. What lies behind the text of the page is no figure, nor is
/// what belongs to a table.
std::vector<FoundFigure> FindFigures(const PagePieces& page, const std::vector<FoundTable>& tables,
                                     const std::vector<Chart>& charts);

}  // namespace host
