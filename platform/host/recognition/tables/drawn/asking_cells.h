// The cells of a form that hold the name of a field together with it. They say by themselves what is filled in there,
// so none of them heads the others.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/chunks/found_table.h"

namespace host {

/// Returns the cells that hold both text and a field, row by row.
std::vector<const FoundCell*> FindAskingCells(const PagePieces& page, const FoundTable& table);

}  // namespace host
