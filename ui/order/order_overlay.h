// What the plug-in lays over the pages whenever a view was painted.
#pragma once

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// Draws the boxes of the reading order while its tool is current or its panel shown, then the selected items and the
/// highlighted rectangles. Draws nothing over a document that is locked.
void DrawReadingOrderOverlay(QN_DocView* view, HDC deviceContext);

}  // namespace accessibility_plugin
