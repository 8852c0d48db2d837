/*
 * Redraws the overlay for the visible pages of a view and renews the boxes that clicks are tested
 * against. Forgetting the old boxes, drawing the order, then the selection and then the highlights
 * happen in this sequence at each painting.
 */
#include "ui/order/order_overlay.h"

#include "common/drawing/highlight_drawing.h"
#include "common/drawing/overlay_shapes.h"
#include "common/drawing/page_views.h"
#include "core/application.h"
#include "platform/interface/color.h"
#include "platform/interface/document.h"
#include "platform/interface/view.h"
#include "ui/order/item_boxes.h"
#include "ui/order/order_panel.h"
#include "ui/order/reading_order_tool_handler.h"

namespace accessibility_plugin {

namespace {

// Either setting is enough, and so is either the tool or the panel: table cells alone are drawn
// with the tool idle if the panel is shown.
bool ShowsOrder(QN_Document* document) {
  const CReadingOrderToolHandler& tool = *theApp.GetReadingOrderTool();
  const bool isWanted = tool.GetSettings().bShowType || tool.GetSettings().bShowCells;
  return isWanted && (tool.IsCurrent() || CReadingOrderPanelToolHandler::IsShown(document));
}

void DrawOrder(QN_DocView* view, HDC deviceContext) {
  lumarch::IPDF_Order* order = GetDisplayedOrder(DocumentGetPDFDocument(DocViewGetDocument(view)));
  if (!order) return;
  // PreparePage takes no device context, so the target has to stand before the loop and last until
  // its end.
  const DrawingTarget target(deviceContext);
  for (QN_PageView* pageView : GetVisiblePageViews(view)) order->PreparePage(PageViewGetPageIndex(pageView));
}

void DrawSelectedItems(QN_DocView* view, HDC deviceContext) {
  // The rectangles of all visible pages are collected first and filled in a single call.
  std::vector<RECT> rects;
  for (QN_PageView* pageView : GetVisiblePageViews(view)) {
    for (const FloatRect& rect : theApp.GetReadingOrderTool()->GetSelectionRects(pageView)) {
      rects.push_back(ToDeviceRect(pageView, rect));
    }
  }
  DrawRectOutlines(deviceContext, rects, ColorUtilArgb(127, 127, 213, 213), 0, OutlineMode::kFill, 0);
}

}  // namespace

void DrawReadingOrderOverlay(QN_DocView* view, HDC deviceContext) {
  QN_Document* document = DocViewGetDocument(view);
  if (!document) return;
  // The boxes of the last painting go first, since the engine tells only of those that it draws now.
  PageBoxes::ForgetAll(document);
  // This check comes after the boxes are forgotten, so a locked document keeps none from an
  // earlier painting that a click could still find.
  if (DocumentIsEditLocked(document)) return;
  // When the order is not shown the boxes stay empty, but the selection and the highlights are
  // drawn all the same.
  if (ShowsOrder(document)) DrawOrder(view, deviceContext);
  DrawSelectedItems(view, deviceContext);
  DrawContentHighlights(view, deviceContext);
}

}  // namespace accessibility_plugin
