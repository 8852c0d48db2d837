// Gaps that a text leaves for words to be put in by hand or by another program: "the sum of        euros".
#pragma once

#include <vector>

#include "platform/host/structure/struct_tree.h"
#include "platform/host/tagging/tagged_content.h"

namespace host {

/// Makes what follows such a gap marked content of its own in the same element, when words were printed into the gap or
/// one of the fields of the page lies there. These can then be read between the two.
void DivideTextsAtGaps(QPD_Document& document, QPD_StructTree& tree, const PrintedTexts& printed,
                       const std::vector<std::vector<FloatRect>>& fields);

}  // namespace host
