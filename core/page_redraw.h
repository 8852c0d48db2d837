// Asks the editor to paint pages again.
#pragma once

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// Paints a rectangle of page space again; the empty rectangles of a list do no harm.
void RedrawPageRect(QN_PageView* pageView, const FloatRect& rect);

/// Paints all of the page that is seen.
void RedrawPageView(QN_PageView* pageView);

/// Paints every visible page in every view of the document again.
void InvalidateDocumentViews(QN_Document* document);

}  // namespace accessibility_plugin
