/*
 * Keeps the highlighted rectangles of each document as a part of its document record, and scrolls
 * to and repaints the pages concerned. Changes go to the store first; the painting code reads them
 * through `GetHighlights` when a page is painted. The colours, in contrast, are one global pair
 * shared by all documents, so setting them recolours earlier highlights at their next painting.
 * Clearing runs from `HighlightArea` through `ClearHighlightsAndSearch` to `ClearHighlights`,
 * which drops the whole part.
 */
#include "common/drawing/highlights.h"

#include <algorithm>

#include "common/drawing/page_views.h"
#include "engine/content/rects.h"
#include "engine/document/document_record.h"
#include "platform/interface/application.h"
#include "platform/interface/color.h"
#include "platform/interface/document.h"
#include "platform/interface/geometry.h"
#include "platform/interface/holders.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/view.h"

namespace accessibility_plugin {

HighlightColors highlightColors;
std::function<void()> clearFinderSearch;

using lumarch::DocumentRecord;

namespace {

/// Null when nothing is highlighted.
PageHighlights* FindHighlights(QN_Document* document) {
  return document ? lumarch::FindDocumentPart<PageHighlights>(DocumentGetPDFDocument(document)) : nullptr;
}

// The margin that is painted anew around a rectangle: its outline lies outside of it.
constexpr float kOutlineMargin = 6;

constexpr float kSpaceAbove = 20;
constexpr float kSpaceBelow = 50;

/// The rectangle whose upper edge is highest; the last one of equally high ones.
const FloatRect& Topmost(const std::vector<FloatRect>& rects) {
  // `max_element` returns the first of equal maxima, so walking backwards yields the last: for
  // tops 700, 500, 700 the third. The list must not be empty, since the result is dereferenced.
  return *std::max_element(rects.rbegin(), rects.rend(),
                           [](const FloatRect& a, const FloatRect& b) { return a.top < b.top; });
}

void RedrawRects(QN_PageView* pageView, const std::vector<FloatRect>& rects) {
  HostHolder<RectRegionDestroy> region(RectRegionNew());
  for (const FloatRect& rect : rects) {
    RectRegionAddRect(region, FloatRectInflate(rect, kOutlineMargin, kOutlineMargin));
  }
  PageViewInvalidateRegion(pageView, region);
}

/// The part of the rectangle that lies on the page. For one beside the page, the place on the page's edge next to it.
FloatRect KeepOnPage(const FloatRect& rect, QPD_Page* page) {
  // On a box from 0 to 612 a rectangle from 700 to 800 becomes 612 to 612, a line on the right
  // edge. `std::clamp` needs a box whose lower bounds do not exceed the upper ones.
  const FloatRect box = PDFPageGetBox(page);
  return {std::clamp(rect.left, box.left, box.right), std::clamp(rect.bottom, box.bottom, box.top),
          std::clamp(rect.right, box.left, box.right), std::clamp(rect.top, box.bottom, box.top)};
}

}  // namespace

uint32_t GetContentOutlineColor() { return ColorUtilArgb(255, 188, 78, 255); }

const PageHighlights& GetHighlights(QN_Document* document) {
  static const PageHighlights none;
  const PageHighlights* highlights = FindHighlights(document);
  return highlights ? *highlights : none;
}

namespace CGeneralUtils {

HighlightResult HighlightItems(int pageIndex, const std::vector<FloatRect>& rects, bool show, uint32_t fillColor,
                               uint32_t outlineColor, bool scroll) {
  QN_Document* document = AppGetActiveDocument();
  if (!document || !DocumentGetPage(document, pageIndex)) return kHighlightNoPage;
  if (rects.empty() || pageIndex < 0) return kHighlightNothing;
  highlightColors = {fillColor, outlineColor};
  std::vector<FloatRect>& stored =
      DocumentRecord::Of(DocumentGetPDFDocument(document)).Part<PageHighlights>()[pageIndex];
  // Equal rectangles are not merged: one added twice is stored twice and needs two calls of
  // `RemoveHighlightRect`.
  stored.insert(stored.end(), rects.begin(), rects.end());
  // Runs after the storing, as the painting it asks for reads the store.
  if (show) ShowHighlightInView(pageIndex, Topmost(rects), scroll);
  return kHighlightDone;
}

HighlightResult RemoveHighlightRect(int pageIndex, const FloatRect& rect, bool redraw) {
  QN_Document* document = AppGetActiveDocument();
  PageHighlights* highlights = FindHighlights(document);
  if (!highlights) return kHighlightDone;
  if (const auto page = highlights->find(pageIndex); page != highlights->end()) {
    std::vector<FloatRect>& rects = page->second;
    const auto same = std::ranges::find_if(rects, [&](const FloatRect& one) { return FloatRectEquals(one, rect); });
    if (same != rects.end()) rects.erase(same);
    // Ends the life of `rects`, which refers into this entry; a page without rectangles keeps no
    // entry.
    if (rects.empty()) highlights->erase(page);
  }
  if (!redraw) return kHighlightDone;
  QN_PageView* pageView = FindPageView(document, pageIndex);
  if (!pageView) return kHighlightNoPage;
  RedrawRects(pageView, {rect});
  return kHighlightDone;
}

bool ClearHighlights() {
  QN_Document* document = AppGetActiveDocument();
  const PageHighlights* highlights = FindHighlights(document);
  if (!highlights || !DocumentGetCurrentView(document)) return false;
  for (const auto& [pageIndex, rects] : *highlights) {
    if (QN_PageView* pageView = FindPageView(document, pageIndex)) RedrawRects(pageView, rects);
  }
  // Comes last: it ends the map that `highlights` points to, and the loop above still needs its
  // rectangles.
  DocumentRecord::Of(DocumentGetPDFDocument(document)).RemovePart<PageHighlights>();
  return true;
}

void ClearHighlightsAndSearch() {
  QN_Document* document = AppGetActiveDocument();
  if (!ClearHighlights()) return;
  if (clearFinderSearch) clearFinderSearch();
  // `ClearHighlights` repaints pages of the current view only; this reaches the document's other
  // views as well.
  InvalidateDocumentViews(document);
}

HighlightResult ReshowHighlights(bool show, uint32_t outlineColor) {
  QN_Document* document = AppGetActiveDocument();
  const PageHighlights* highlights = FindHighlights(document);
  if (!highlights) return kHighlightNoPage;
  // Works on a copy, since scrolling may change what is highlighted.
  const PageHighlights pages = *highlights;
  for (const auto& [pageIndex, rects] : pages) {
    if (rects.empty() || !DocumentGetPage(document, pageIndex)) continue;
    // A fill of 0 makes `DrawContentHighlights` switch from filling to outlining.
    highlightColors = {0, outlineColor};
    if (show) ShowHighlightInView(pageIndex, Topmost(rects), true);
  }
  return kHighlightDone;
}

bool HighlightArea(int pageIndex, const FloatRect& rect) {
  if (pageIndex < 0 || FloatRectIsEmpty(rect)) return false;
  ClearHighlightsAndSearch();
  HighlightItems(pageIndex, {rect}, true, ColorUtilArgb(150, 155, 197, 206), 0, true);
  return true;
}

void ShowHighlightInView(int pageIndex, const FloatRect& rect, bool scroll) {
  QN_Document* document = AppGetActiveDocument();
  QN_PageView* pageView = FindPageView(document, pageIndex);
  QPD_Page* page = PageViewGetPDFPage(pageView);
  if (!page) return;
  // Shapes may reach far beyond the page, where there is nothing to see.
  const IntPoint target = ComputeScrollPosition(KeepOnPage(rect, page), PageViewGetDeviceRect(pageView),
                                                lumarch::GetQuarterTurns(page) * 90);
  if (scroll && (target.x != 0 || target.y != 0)) {
    DocViewGotoPosition(DocumentGetCurrentView(document), pageIndex, static_cast<float>(target.x),
                        static_cast<float>(target.y));
  }
  // Needed without scrolling too, since new colours or rectangles have to appear in an unmoved
  // view.
  RedrawPageView(pageView);
}

IntPoint ComputeScrollPosition(const FloatRect& rect, const FloatRect& view, int rotation) {
  // Brings negative and large angles into 0 to 359: -90 becomes 270, 450 becomes 90.
  rotation = (rotation % 360 + 360) % 360;
  if (rotation % 90 != 0 || FloatRectContains(view, rect)) return {};

  // What is "up" on the screen depends on the page's rotation. When the view is long enough, a rectangle that sticks
  // out below ends a little above the lower edge; any other one begins a little below the upper edge.
  const bool upright = rotation % 180 == 0;
  const float viewLength = upright ? FloatRectHeight(view) : FloatRectWidth(view);
  const float length = upright ? FloatRectHeight(rect) : FloatRectWidth(rect);
  const bool longView = viewLength > length + kSpaceBelow;
  const float fromLowerEdge = viewLength - kSpaceBelow;

  FloatPoint target;
  switch (rotation) {
    case 0:
      // Take a view from y 100 to 700 and a rectangle from 50 to 80: the view is long enough and
      // its top lies higher, so y becomes 50 + 550 = 600 and the rectangle ends 50 above the lower
      // edge. A rectangle with its top at 750 gives 770 instead.
      target = {rect.left, longView && view.top > rect.top ? rect.bottom + fromLowerEdge : rect.top + kSpaceAbove};
      break;
    case 90:
      // A quarter turn puts the page's left edge on top, so x takes the part of y and grows
      // downwards on the screen: a view from 100 to 700 and a rectangle from 720 to 740 give 740 -
      // 550 = 190.
      target = {longView && rect.left > view.left ? rect.right - fromLowerEdge : rect.left - kSpaceAbove, rect.bottom};
      break;
    case 180:
      target = {rect.right,
                longView && rect.bottom > view.bottom ? rect.top - fromLowerEdge : rect.bottom - kSpaceAbove};
      break;
    // This is 270 degrees, as angles between the quarter turns have returned above: the page's
    // right edge is on top and x falls downwards.
    default:
      target = {longView && view.right > rect.right ? rect.left + fromLowerEdge : rect.right + kSpaceAbove, rect.top};
  }
  return {CutOff(target.x), CutOff(target.y)};
}

}  // namespace CGeneralUtils
}  // namespace accessibility_plugin
