// What the attributes of an element say: the spans and scope of table cells, the numbering of lists, the place of
// figures.
#pragma once

#include "platform/host/recognition/region.h"
#include "platform/host/structure/struct_node.h"

namespace host {

/// `parent` is the region that holds the region of the element.
void WriteAttributes(const Region& region, const Region& parent, QPD_StructElement* element);

}  // namespace host
