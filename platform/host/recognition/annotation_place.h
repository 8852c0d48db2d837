// Where an annotation that belongs to no text is read: beside the region that it stands next to.
#pragma once

#include "platform/host/recognition/region.h"

namespace host {

/// Within a table or a list it goes into the nearest cell or list body. The regions of the page must have their boxes.
void InsertBesideNearest(Region annotation, Region* page, bool isRightToLeft);

}  // namespace host
