// What the structure says of pages that the document has lost.
#pragma once

#include "platform/host/structure/struct_tree.h"

namespace host {

/// Removes the elements that were read on lost pages alone, whoever removed these pages.
void RemoveLostPages(QPD_StructTree& tree);

}  // namespace host
