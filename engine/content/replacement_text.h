// Sequences with a replacement text, their "ActualText". It stands for all that lies in the sequence. When a sequence
// is cut in pieces, each piece would say the whole text.
#pragma once

#include <vector>

#include "engine/content/content_marks.h"
#include "engine/tagtree/page_object_location.h"

namespace lumarch {

bool IsReplacement(const MarkItem& sequence);

/// Returns the index of the outermost replacement text among the marks; their number when there is none.
size_t FindReplacement(const MarkItems& marks);

/// Returns all objects that share the outermost replacement text with the object, in content order; the object alone
/// without one.
std::vector<PageObjectLocation> CollectReplacedObjects(const PageObjectLocation& object);

}  // namespace lumarch
