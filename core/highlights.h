// Rectangles on pages that show the user where a tag, a piece of content or a finding lies.
//
// There is one store for the process. The overlay of the reading order paints what it holds for a document whenever a
// page of that document is painted. All functions work on the active document.
#pragma once

#include <map>
#include <vector>

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// The rectangles of each document and page, in page space, as they were given. The colours are those of all of them
/// at once; 0 stands for none.
struct HighlightRegistry {
  std::map<QN_Document*, std::map<int, std::vector<FloatRect>>> documents;
  uint32_t fillColor = 0;
  uint32_t outlineColor = 0;
};
extern HighlightRegistry highlightRegistry;

enum HighlightResult : int {
  kHighlightDone = 0,
  kHighlightNoPage = 1,
  kHighlightNothing = 2,
};

namespace CGeneralUtils {

/// Adds the rectangles and sets the colours. With `show` the topmost one is painted, with `scroll` brought into view.
HighlightResult HighlightItems(int pageIndex, const std::vector<FloatRect>& rects, bool show, uint32_t fillColor,
                               uint32_t outlineColor, bool scroll);

/// Takes out one rectangle that equals the given one.
HighlightResult RemoveHighlightRect(int pageIndex, const FloatRect& rect, bool redraw);

/// Takes out all rectangles. With `everywhere` the element finder drops its result too and all views are painted anew.
void ClearHighlights(bool everywhere);

/// Outlines what is highlighted in another colour; with `show` brings it into view.
HighlightResult ReshowHighlights(bool show, uint32_t outlineColor);

/// Highlights this rectangle alone, in the colour for search results. False for an empty one.
bool HighlightArea(int pageIndex, const FloatRect& rect);

/// Paints the page again, after scrolling to the rectangle when that is wanted and needed.
void ShowHighlightInView(int pageIndex, const FloatRect& rect, bool scroll);

/// The page point that must come to the upper left of the view to show the rectangle; (0, 0) when nothing needs to
/// move. `view` is the visible part of the page, `rotation` its rotation in degrees.
IntPoint ComputeScrollPosition(const FloatRect& rect, const FloatRect& view, int rotation);

}  // namespace CGeneralUtils
}  // namespace accessibility_plugin
