/*
 * Places the rectangles of the matches in a view to outline them, to have them repainted or to
 * bring them into sight. The page is taken from the first match. Painting and repainting share one
 * pen width, so a change to it keeps the two in step.
 */
#include "ui/content/match_outlines.h"

#include "common/drawing/highlights.h"
#include "common/drawing/overlay_shapes.h"
#include "common/drawing/page_views.h"
#include "platform/interface/document.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page.h"
#include "platform/interface/view.h"

namespace accessibility_plugin {

namespace {

using Matches = std::vector<lumarch::FindInfo>;

constexpr int kPenWidth = 3;

FloatRect GetUnion(const Matches& matches) {
  // The first match is the start of the union, so the list must not be empty. The callers test
  // this before they get here.
  FloatRect all = matches.front().rect;
  for (const lumarch::FindInfo& match : matches) all = FloatRectUnion(all, match.rect);
  return all;
}

}  // namespace

void DrawMatches(QN_DocView* view, HDC deviceContext, const Matches& matches) {
  if (matches.empty()) return;
  QN_PageView* pageView = DocViewGetPageView(view, matches.front().pageIndex);
  if (!PageViewIsVisible(pageView)) return;
  std::vector<RECT> places;
  for (const lumarch::FindInfo& match : matches) places.push_back(ToDeviceRect(pageView, match.rect));
  DrawRectOutlines(deviceContext, places, 0, GetContentOutlineColor(), OutlineMode::kOutline, kPenWidth);
}

void InvalidateMatches(QN_Document* document, const Matches& matches) {
  if (matches.empty()) return;
  QN_Page* page = DocumentGetPage(document, matches.front().pageIndex);
  const int count = PageCountPageViews(page);
  for (int i = 0; i < count; ++i) {
    // A page may be shown in several views, each with its own position and zoom, so the place is
    // worked out for each one.
    QN_PageView* pageView = PageGetPageViewByIndex(page, i);
    if (!PageViewIsVisible(pageView)) continue;
    const IntRect place = ToDeviceRect(pageView, GetUnion(matches));
    // The line may reach beyond the rectangle by part of its width. With a pen of 3, a place from
    // 100 to 200 is repainted from 97 to 203; without the margin, traces of old outlines could
    // remain.
    DocViewInvalidateRect(PageViewGetDocView(pageView), {place.left - kPenWidth, place.top - kPenWidth,
                                                         place.right + kPenWidth, place.bottom + kPenWidth});
  }
}

void ScrollToMatches(QN_Document* document, const Matches& matches) {
  if (matches.empty()) return;
  const int pageIndex = matches.front().pageIndex;
  // The place is made larger, since a straight line has no area.
  const FloatRect place = FloatRectInflate(GetUnion(matches), 1, 1);
  FloatRect seen = PageViewGetDeviceRect(FindPageView(document, pageIndex));
  // The intersection overwrites seen, so what is tested next is only the part that both rectangles
  // share.
  FloatRectIntersect(&seen, place);
  if (FloatRectIsEmpty(seen)) CGeneralUtils::ShowHighlightInView(pageIndex, place, true);
}

}  // namespace accessibility_plugin
