// Sequences with "ActualText". The text stands for all that lies in the sequence; torn apart, each piece would say it.
#pragma once

#include <vector>

#include "engine/content/content_marks.h"
#include "engine/tagtree/page_object_location.h"

namespace lumarch {

bool IsReplacement(const MarkItem& sequence);

/// The index of the outermost such sequence; their number when there is none.
size_t FindReplacement(const MarkItems& marks);

/// All objects of the outermost such sequence around the object, in content order; the object alone without one.
std::vector<PageObjectLocation> CollectReplacedObjects(const PageObjectLocation& object);

}  // namespace lumarch
