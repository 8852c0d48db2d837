// Shows where a finding or a figure lies.
#pragma once

#include "common/drawing/highlights.h"
#include "engine/check/finding_places.h"

namespace accessibility_plugin {

/// In the active document. For what has no place the last highlight goes: it would pass for this one's.
inline void HighlightPlace(const lumarch::FindingPlace& place) {
  if (!CGeneralUtils::HighlightArea(place.pageIndex, place.rect)) CGeneralUtils::ClearHighlights();
}

}  // namespace accessibility_plugin
