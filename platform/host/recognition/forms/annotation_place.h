// Where an annotation that belongs to no text is read: beside the region that it stands next to.
#pragma once

#include "platform/host/recognition/region.h"

namespace host {

/// The cell of a table on the page that the box lies in, but for its edges; null when there is none.
Region* CellAround(const FloatRect& box, Region* page);

/// Within a table or a list it goes into the nearest cell or list body. The regions of the page must have their boxes.
void InsertBesideNearest(Region annotation, Region* page, bool isRightToLeft);

}  // namespace host
