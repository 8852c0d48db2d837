// How the areas of a page look.
#pragma once

#include <array>

#include "ui/order/page_areas.h"

namespace accessibility_plugin {

/// The small squares at the corners of an area, by which it is resized; all in device space.
std::array<IntRect, 4> GetHandles(const IntRect& area);

/// Draws the areas as films with frames. The selected area has its handles. Areas that are being put in order have
/// numbers, and an arrow leads from each placed one to the next.
void DrawAreas(HDC deviceContext, QN_PageView* pageView, const PageAreas& areas);

}  // namespace accessibility_plugin
