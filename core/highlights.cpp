/*
 * Collects rectangles per document and page in one registry and makes the editor repaint the pages
 * concerned. Nothing is drawn here: adding or removing changes the registry, then a region or page
 * view is invalidated, and the painting code reads the registry again. ShowHighlightInView joins
 * the two halves, asking ComputeScrollPosition, which is pure geometry, whether the view has to
 * move first. HighlightArea is a clearing followed by an addition.
 */
#include "core/highlights.h"

#include <algorithm>

#include "core/application.h"
#include "core/page_views.h"
#include "platform/interface/application.h"
#include "platform/interface/color.h"
#include "platform/interface/document.h"
#include "platform/interface/geometry.h"
#include "platform/interface/holders.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/view.h"
#include "ui/content/element_finder.h"

namespace accessibility_plugin {

HighlightRegistry highlightRegistry;

namespace {

// Room for the outline, which lies outside the rectangle.
constexpr float kOutlineMargin = 6;

// Distances kept from the upper and lower edge of the view, in page units, when
// ComputeScrollPosition chooses a target.
constexpr float kSpaceAbove = 20;
constexpr float kSpaceBelow = 50;

// The page tree of a sound file is a few levels deep; a broken one may run in a circle.
constexpr int kDeepestPageTree = 100;

/// Of equally high ones the last.
const FloatRect& Topmost(const std::vector<FloatRect>& rects) {
  // max_element answers the first of equal maxima, so walking backwards gives the last one. The
  // list must not be empty, since the result is dereferenced; the callers check that before.
  return *std::max_element(rects.rbegin(), rects.rend(),
                           [](const FloatRect& a, const FloatRect& b) { return a.top < b.top; });
}

// Joins all rectangles in one region, so that the page view is invalidated once. Each is widened
// first, or the outline around it would be left standing.
void RedrawRects(QN_PageView* pageView, const std::vector<FloatRect>& rects) {
  HostHolder<RectRegionDestroy> region(RectRegionNew());
  for (const FloatRect& rect : rects) {
    RectRegionAddRect(region, FloatRectInflate(rect, kOutlineMargin, kOutlineMargin));
  }
  PageViewInvalidateRegion(pageView, region);
}

// The rotation can be inherited, so the nearest dictionary on the way up that has the key decides.
// A page without it whose parent says 90 gives 90; 0 when none has it.
int GetPageRotation(QPD_Dictionary* page) {
  for (int depth = 0; page && depth < kDeepestPageTree; ++depth) {
    if (PDFDictionaryKeyExist(page, "Rotate")) return PDFDictionaryGetIntegerDefault(page, "Rotate", 0);
    page = PDFDictionaryGetDict(page, "Parent");
  }
  return 0;
}

}  // namespace

namespace CGeneralUtils {

HighlightResult HighlightItems(int pageIndex, const std::vector<FloatRect>& rects, bool show, uint32_t fillColor,
                               uint32_t outlineColor, bool scroll) {
  QN_Document* document = AppGetActiveDocument();
  if (!document || !DocumentGetPage(document, pageIndex)) return kHighlightNoPage;
  if (rects.empty() || pageIndex < 0) return kHighlightNothing;
  // Since the colours are shared, rectangles stored earlier take on the new ones too when they are
  // next painted.
  highlightRegistry.fillColor = fillColor;
  highlightRegistry.outlineColor = outlineColor;
  std::vector<FloatRect>& stored = highlightRegistry.documents[document][pageIndex];
  // Rectangles are appended without a search for equal ones. One that is added twice is stored
  // twice, and RemoveHighlightRect then takes out only one of them.
  stored.insert(stored.end(), rects.begin(), rects.end());
  if (show) ShowHighlightInView(pageIndex, Topmost(rects), scroll);
  return kHighlightDone;
}

HighlightResult RemoveHighlightRect(int pageIndex, const FloatRect& rect, bool redraw) {
  QN_Document* document = AppGetActiveDocument();
  const auto entry = highlightRegistry.documents.find(document);
  if (!document || entry == highlightRegistry.documents.end()) return kHighlightDone;
  if (const auto page = entry->second.find(pageIndex); page != entry->second.end()) {
    std::vector<FloatRect>& rects = page->second;
    const auto same = std::ranges::find_if(rects, [&](const FloatRect& one) { return FloatRectEquals(one, rect); });
    if (same != rects.end()) rects.erase(same);
    // Ends the life of the list that `rects` refers to, so the reference must not be used after
    // this.
    if (rects.empty()) entry->second.erase(page);
  }
  if (!redraw) return kHighlightDone;
  QN_PageView* pageView = FindPageView(document, pageIndex);
  // The rectangle is already out of the store at this point; the answer only tells that there was
  // no page view to repaint.
  if (!pageView) return kHighlightNoPage;
  RedrawRects(pageView, {rect});
  return kHighlightDone;
}

void ClearHighlights(bool everywhere) {
  if (highlightRegistry.documents.empty()) return;
  QN_Document* document = AppGetActiveDocument();
  const auto entry = highlightRegistry.documents.find(document);
  if (!document || !DocumentGetCurrentView(document) || entry == highlightRegistry.documents.end()) return;
  // The regions to repaint are known only from the stored rectangles, so this has to come before
  // the entry is erased.
  for (const auto& [pageIndex, rects] : entry->second) {
    if (QN_PageView* pageView = FindPageView(document, pageIndex)) RedrawRects(pageView, rects);
  }
  highlightRegistry.documents.erase(entry);
  if (!everywhere) return;
  if (const auto finder = theApp.GetElementFinder()) finder->ClearSearch();
  InvalidateDocumentViews(document);
}

HighlightResult ReshowHighlights(bool show, uint32_t outlineColor) {
  QN_Document* document = AppGetActiveDocument();
  const auto entry = highlightRegistry.documents.find(document);
  if (!document || entry == highlightRegistry.documents.end()) return kHighlightNoPage;
  // Scrolling may change what is highlighted.
  const auto pages = entry->second;
  // The map is ordered by page index, so a later page may scroll the view away from an earlier
  // one.
  for (const auto& [pageIndex, rects] : pages) {
    if (rects.empty() || !DocumentGetPage(document, pageIndex)) continue;
    // Without a fill colour the rectangles are drawn as outlines only.
    highlightRegistry.fillColor = 0;
    highlightRegistry.outlineColor = outlineColor;
    if (show) ShowHighlightInView(pageIndex, Topmost(rects), true);
  }
  return kHighlightDone;
}

bool HighlightArea(int pageIndex, const FloatRect& rect) {
  if (pageIndex < 0 || FloatRectIsEmpty(rect)) return false;
  ClearHighlights(true);
  // The fill colour is not 0, so the area is filled; its alpha of 150 out of 255 lets the page
  // show through. The outline colour 0 stands for none.
  HighlightItems(pageIndex, {rect}, true, ColorUtilArgb(150, 155, 197, 206), 0, true);
  return true;
}

void ShowHighlightInView(int pageIndex, const FloatRect& rect, bool scroll) {
  QN_Document* document = AppGetActiveDocument();
  QN_PageView* pageView = FindPageView(document, pageIndex);
  if (!pageView) return;
  QPD_Document* pdfDocument = DocumentGetPDFDocument(document);
  QPD_Dictionary* page = pdfDocument ? PDFDocumentGetPage(pdfDocument, pageIndex) : nullptr;
  if (!page) return;
  const IntPoint target = ComputeScrollPosition(rect, PageViewGetDeviceRect(pageView), GetPageRotation(page));
  // (0, 0) is the answer for "no move needed". The page is repainted below in either case, because
  // the highlights may have changed without any scrolling.
  if (scroll && (target.x != 0 || target.y != 0)) {
    DocViewGotoPosition(DocumentGetCurrentView(document), pageIndex, static_cast<float>(target.x),
                        static_cast<float>(target.y));
  }
  RedrawPageView(pageView);
}

IntPoint ComputeScrollPosition(const FloatRect& rect, const FloatRect& view, int rotation) {
  // The remainder keeps the sign in C++, so 360 is added before the second one: -90 becomes 270,
  // and 450 becomes 90.
  rotation = (rotation % 360 + 360) % 360;
  if (rotation % 90 != 0 || FloatRectContains(view, rect)) return {};

  // What is "up" on the screen depends on the page's rotation. When the view is long enough, a rectangle that sticks
  // out below ends a little above the lower edge; any other one begins a little below the upper edge.
  const bool upright = rotation % 180 == 0;
  const float viewLength = upright ? FloatRectHeight(view) : FloatRectWidth(view);
  const float length = upright ? FloatRectHeight(rect) : FloatRectWidth(rect);
  // Example without rotation, y growing upwards: the view spans 800 to 200 and the rectangle 150
  // to 130. Its length is 20, and 600 > 20 + 50, so the view is long enough. The target is 130 +
  // (600 - 50) = 680; the view then spans 680 to 80, and the rectangle ends 50 above its lower
  // edge. For a rectangle from 900 to 880 the target is 900 + 20 = 920.
  const bool longView = viewLength > length + kSpaceBelow;
  const float fromLowerEdge = viewLength - kSpaceBelow;

  FloatPoint target;
  switch (rotation) {
    case 0:
      target = {rect.left, longView && view.top > rect.top ? rect.bottom + fromLowerEdge : rect.top + kSpaceAbove};
      break;
    // The page's left side is now up and x grows downwards on the screen, so the distances are
    // subtracted. For a view from 0 to 600 and a rectangle from 700 to 720 the target is 720 - 550
    // = 170.
    case 90:
      target = {longView && rect.left > view.left ? rect.right - fromLowerEdge : rect.left - kSpaceAbove, rect.bottom};
      break;
    case 180:
      target = {rect.right,
                longView && rect.bottom > view.bottom ? rect.top - fromLowerEdge : rect.bottom - kSpaceAbove};
      break;
    // Only 270 is left here: the page's right side is up, and its top is at the left of the
    // screen.
    default:
      target = {longView && view.right > rect.right ? rect.left + fromLowerEdge : rect.right + kSpaceAbove, rect.top};
  }
  return {static_cast<int32_t>(target.x), static_cast<int32_t>(target.y)};
}

}  // namespace CGeneralUtils
}  // namespace accessibility_plugin
