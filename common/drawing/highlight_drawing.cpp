/*
 * Turns a document's stored highlights into device rectangles, page by page, and draws them
 * together in one call. Pages that are not visible are skipped.
 */
#include "common/drawing/highlight_drawing.h"

#include "common/drawing/highlights.h"
#include "common/drawing/overlay_shapes.h"
#include "common/drawing/page_views.h"
#include "platform/interface/view.h"

namespace accessibility_plugin {

void DrawContentHighlights(QN_DocView* view, HDC deviceContext) {
  constexpr int kPenWidth = 3;
  const PageHighlights& highlights = GetHighlights(DocViewGetDocument(view));
  if (highlights.empty()) return;
  std::vector<RECT> places;
  for (const auto& [pageIndex, rects] : highlights) {
    QN_PageView* pageView = DocViewGetPageView(view, pageIndex);
    if (!pageView || !PageViewIsVisible(pageView)) continue;
    for (const FloatRect& rect : rects) places.push_back(ToDeviceRect(pageView, rect));
  }
  // A fill colour takes precedence: the outline colour is used only when the fill is 0, as
  // `ReshowHighlights` sets it.
  DrawRectOutlines(deviceContext, places, highlightColors.fill, highlightColors.outline,
                   highlightColors.fill ? OutlineMode::kFill : OutlineMode::kOutline, kPenWidth);
}

}  // namespace accessibility_plugin
