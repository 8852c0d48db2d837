// Gaps that a text leaves for words to be put in by hand or by another program: "the sum of        euros".
#pragma once

#include "platform/host/structure/struct_tree.h"
#include "platform/host/tagging/tagged_content.h"

namespace host {

/// Where words were printed into such a gap, what follows it becomes marked content of its own in the same element. The
/// words can be read between the two then.
void DivideTextsAtGaps(QPD_Document& document, QPD_StructTree& tree, const PrintedTexts& printed);

}  // namespace host
