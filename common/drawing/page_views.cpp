/*
 * Finds page views, maps places between page and device space, and has the host repaint parts of
 * pages. Mapping to the device goes through the page view's matrix and then `CutOff`; mapping back
 * is left to the host. Repainting ends in a region in page space handed to
 * `PageViewInvalidateRegion`, with the larger functions built on `InvalidatePageRect`.
 */
#include "common/drawing/page_views.h"

#include <cmath>

#include "platform/interface/document.h"
#include "platform/interface/geometry.h"
#include "platform/interface/holders.h"
#include "platform/interface/view.h"

namespace accessibility_plugin {

QN_PageView* FindPageView(QN_Document* document, int pageIndex) {
  return DocViewGetPageView(DocumentGetCurrentView(document), pageIndex);
}

std::vector<QN_PageView*> GetVisiblePageViews(QN_DocView* view) {
  std::vector<QN_PageView*> pageViews;
  const int count = DocViewCountVisiblePageViews(view);
  for (int i = 0; i < count; ++i) {
    if (QN_PageView* pageView = DocViewGetVisiblePageView(view, i)) pageViews.push_back(pageView);
  }
  return pageViews;
}

int32_t CutOff(float coordinate) {
  // Greater than a page of 200 inches at 6400 %, and small enough for everybody who draws.
  constexpr float kFarthest = 1 << 22;
  // The limits come before the cast, as casting a float beyond the range of `int32_t` is
  // undefined. So 1e12 becomes 4194304, -3.7 becomes -3, and NaN becomes -4194304, because `fmax`
  // then returns its other argument.
  return static_cast<int32_t>(std::fmin(std::fmax(coordinate, -kFarthest), kFarthest));
}

IntRect ToDeviceRect(QN_PageView* pageView, const FloatRect& pageRect) {
  const FloatRect mapped = MatrixTransformRect(PageViewGetMatrix(pageView), pageRect);
  // Device y runs downwards, so the smaller value, called `bottom` in a `FloatRect`, is the upper
  // edge and goes second.
  return {CutOff(mapped.left), CutOff(mapped.bottom), CutOff(mapped.right), CutOff(mapped.top)};
}

FloatRect ToPageRect(QN_PageView* pageView, const IntRect& deviceRect) {
  FloatRect pageRect;
  PageViewMapRect(pageView, deviceRect, &pageRect);
  FloatRectNormalize(&pageRect);
  return pageRect;
}

FloatPoint ToPagePoint(QN_PageView* pageView, IntPoint devicePoint) {
  FloatPoint pagePoint;
  CGeneralUtils::DevicePointToPage(pageView, devicePoint, &pagePoint);
  return pagePoint;
}

void InvalidatePageRect(QN_PageView* pageView, const FloatRect& pageRect, float margin) {
  HostHolder<RectRegionDestroy> region(RectRegionNew());
  RectRegionAddRect(region, FloatRectInflate(pageRect, margin, margin));
  PageViewInvalidateRegion(pageView, region);
}

// The result of `PageViewGetDeviceRect` is used as a rectangle in page space here, as in
// `ShowHighlightInView`, and gets no further mapping.
void RedrawPageView(QN_PageView* pageView) { InvalidatePageRect(pageView, PageViewGetDeviceRect(pageView), 0); }

void InvalidateDocumentViews(QN_Document* document) {
  const int viewCount = DocumentCountViews(document);
  for (int i = 0; i < viewCount; ++i) {
    for (QN_PageView* pageView : GetVisiblePageViews(DocumentGetView(document, i))) RedrawPageView(pageView);
  }
}

namespace CGeneralUtils {

bool PagePointToDevice(QN_PageView* pageView, FloatPoint point, IntPoint* result) {
  if (!pageView) return false;
  const FloatPoint mapped = MatrixTransformPoint(PageViewGetMatrix(pageView), point);
  *result = {CutOff(mapped.x), CutOff(mapped.y)};
  return true;
}

bool DevicePointToPage(QN_PageView* pageView, IntPoint point, FloatPoint* result) {
  if (!pageView) return false;
  PageViewDeviceToPage(pageView, point.x, point.y, result);
  return true;
}

bool RectContainsPoint(const IntRect& rect, IntPoint point) {
  // Whole numbers up to 2^24 fit a float exactly, so coordinates within the `CutOff` limit of 2^22
  // lose nothing.
  const FloatRect sides{static_cast<float>(rect.left), static_cast<float>(rect.bottom), static_cast<float>(rect.right),
                        static_cast<float>(rect.top)};
  return FloatRectContainsPoint(sides, static_cast<float>(point.x), static_cast<float>(point.y));
}

}  // namespace CGeneralUtils
}  // namespace accessibility_plugin
