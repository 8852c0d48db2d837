/*
 * Has pages painted again by invalidating regions of their page views; the wider functions all end
 * in RedrawPageRect.
 */
#include "core/page_redraw.h"

#include "platform/interface/document.h"
#include "platform/interface/geometry.h"
#include "platform/interface/holders.h"
#include "platform/interface/view.h"

namespace accessibility_plugin {

void RedrawPageRect(QN_PageView* pageView, const FloatRect& rect) {
  HostHolder<RectRegionDestroy> region(RectRegionNew());
  RectRegionAddRect(region, rect);
  PageViewInvalidateRegion(pageView, region);
}

// The rectangle is used as page space here, as RedrawPageRect expects it: it is the part of the
// page that is seen.
void RedrawPageView(QN_PageView* pageView) { RedrawPageRect(pageView, PageViewGetDeviceRect(pageView)); }

void InvalidateDocumentViews(QN_Document* document) {
  if (!document) return;
  for (int i = 0; i < DocumentCountViews(document); ++i) {
    QN_DocView* view = DocumentGetView(document, i);
    for (int page = 0; page < DocViewCountVisiblePageViews(view); ++page) {
      // A view may have no page view for a position; that one is passed over.
      if (QN_PageView* pageView = DocViewGetVisiblePageView(view, page)) RedrawPageView(pageView);
    }
  }
}

}  // namespace accessibility_plugin
