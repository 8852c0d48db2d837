// What the attributes of an element say: the spans of table cells, the numbering of lists, the place of figures.
#pragma once

#include "platform/host/recognition/region.h"
#include "platform/host/structure/struct_node.h"

namespace host {

void WriteAttributes(const Region& region, QPD_StructElement* element);

}  // namespace host
