// What the structure says of pages that the document has lost.
#pragma once

#include "platform/host/structure/struct_tree.h"

namespace host {

/// Takes out of the structure what was read on these pages alone, whoever removed them.
void RemoveLostPages(QPD_StructTree& tree);

}  // namespace host
