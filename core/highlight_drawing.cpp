/*
 * Looks up the rectangles stored for the view's document, converts those on visible pages to
 * device space and hands them to one drawing call.
 */
#include "core/highlight_drawing.h"

#include "core/highlights.h"
#include "core/overlay_shapes.h"
#include "core/page_views.h"
#include "platform/interface/view.h"

namespace accessibility_plugin {

void DrawContentHighlights(QN_DocView* view, HDC deviceContext) {
  constexpr int kPenWidth = 3;
  const auto entry = highlightRegistry.documents.find(DocViewGetDocument(view));
  if (entry == highlightRegistry.documents.end()) return;
  std::vector<RECT> places;
  for (const auto& [pageIndex, rects] : entry->second) {
    QN_PageView* pageView = DocViewGetPageView(view, pageIndex);
    if (!pageView || !PageViewIsVisible(pageView)) continue;
    for (const FloatRect& rect : rects) places.push_back(ToDeviceRect(pageView, rect));
  }
  // A fill colour of 0 stands for none and selects the outline mode; every other value selects
  // filling.
  const uint32_t fillColor = highlightRegistry.fillColor;
  DrawRectOutlines(deviceContext, places, fillColor, highlightRegistry.outlineColor,
                   fillColor ? OutlineMode::kFill : OutlineMode::kOutline, kPenWidth);
}

}  // namespace accessibility_plugin
