// Shows where a finding or a figure lies.
#pragma once

#include "common/drawing/highlights.h"
#include "engine/check/finding_places.h"

namespace accessibility_plugin {

/// Highlights the place in the active document. When there is no place, it takes away the last highlight, which would
/// pass for this one.
inline void HighlightPlace(const lumarch::FindingPlace& place) {
  if (!CGeneralUtils::HighlightArea(place.pageIndex, place.rect)) CGeneralUtils::ClearHighlights();
}

}  // namespace accessibility_plugin
