// Paints the highlighted rectangles over the pages.
#pragma once

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// Paints the highlights of the view's document that lie on visible pages, in the colours of the store
/// (`highlights.h`). Called whenever the view was painted.
void DrawContentHighlights(QN_DocView* view, HDC deviceContext);

}  // namespace accessibility_plugin
