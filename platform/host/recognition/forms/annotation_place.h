// Where an annotation that belongs to no text is read: beside the region that it stands next to.
#pragma once

#include "platform/host/recognition/region.h"

namespace host {

/// Returns the cell of a table on the page that the box lies in, though it may reach a little over the edges. Returns
/// null when there is none.
Region* CellAround(const FloatRect& box, Region* page);

/// Puts the annotation beside the region that it stands next to. Within a table or a list, it goes into the nearest
/// cell or list body. The regions of the page must have their boxes.
void InsertBesideNearest(Region annotation, Region* page, bool isRightToLeft);

}  // namespace host
