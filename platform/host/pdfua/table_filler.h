// Makes the cells of a table fill it: spans end where the next cell or the section does, and short rows get empty
// cells.
#pragma once

#include "platform/host/structure/struct_tree.h"

namespace host {

void FillTable(QPD_StructTree& tree, const QPD_StructElement& table);

}  // namespace host
