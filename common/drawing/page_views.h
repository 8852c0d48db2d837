// Pages as the editor shows them: finding them, mapping places between page and screen, painting them again.
//
// Page space has its y axis upwards, device space downwards. Device coordinates are cut off, not rounded.
#pragma once

#include <vector>

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// The page in the document's current view; null when the view does not show it, and for null.
QN_PageView* FindPageView(QN_Document* document, int pageIndex);

/// The views of the pages that can be seen, at least in part.
std::vector<QN_PageView*> GetVisiblePageViews(QN_DocView* view);

/// Cuts the fraction off. Files hold shapes that are too large for whole numbers: these end far outside of any screen.
int32_t CutOff(float coordinate);

IntRect ToDeviceRect(QN_PageView* pageView, const FloatRect& pageRect);
/// Turns a device rectangle into a normalised one in page space.
FloatRect ToPageRect(QN_PageView* pageView, const IntRect& deviceRect);
FloatPoint ToPagePoint(QN_PageView* pageView, IntPoint devicePoint);

/// Paints the rectangle again, with a margin around it.
void InvalidatePageRect(QN_PageView* pageView, const FloatRect& pageRect, float margin);

/// Paints again what can be seen of the page.
void RedrawPageView(QN_PageView* pageView);

/// Paints every visible page in every view of the document again.
void InvalidateDocumentViews(QN_Document* document);

namespace CGeneralUtils {

// Writes the point in device space into `result`. False, with `result` untouched, without a page view.
bool PagePointToDevice(QN_PageView* pageView, FloatPoint point, IntPoint* result);
bool DevicePointToPage(QN_PageView* pageView, IntPoint point, FloatPoint* result);

/// True for a point in the rectangle or on its edge.
bool RectContainsPoint(const IntRect& rect, IntPoint point);

}  // namespace CGeneralUtils
}  // namespace accessibility_plugin
