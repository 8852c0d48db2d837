// Where a link belongs that has no text of its own.
#pragma once

#include "platform/host/recognition/region.h"

namespace host {

/// Puts the link around the picture that it lies on, or joins it to another link there that leads to the same place:
/// browsers write one for the box of a link and one for its words. Returns false when there is neither. The regions of
/// the page must have their boxes.
bool PutOnContent(const Region& link, Region* page);

}  // namespace host
