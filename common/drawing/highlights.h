// Rectangles on pages that show the user where a tag, a piece of content or a finding lies.
//
// The overlay of the reading order paints what is highlighted in a document whenever a page of it is painted. All
// functions work on the active document.
#pragma once

#include <functional>
#include <map>
#include <vector>

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// Rectangles in page space by page index, as they were given.
struct PageHighlights : std::map<int, std::vector<FloatRect>> {};

/// Empty when nothing is highlighted in the document.
const PageHighlights& GetHighlights(QN_Document* document);

/// The colours of all highlights at once; 0 stands for none.
struct HighlightColors {
  uint32_t fill = 0;
  uint32_t outline = 0;
};
extern HighlightColors highlightColors;

/// The outline of content that was selected in a panel or found.
uint32_t GetContentOutlineColor();

/// Ends the search of the element finder. The application sets it, and `ClearHighlightsAndSearch` calls it.
extern std::function<void()> clearFinderSearch;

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

/// Takes out all rectangles. False when there were none.
bool ClearHighlights();

/// Takes out all rectangles, ends the search that may have found them, and paints all views of the document anew. Does
/// nothing when nothing is highlighted.
void ClearHighlightsAndSearch();

/// Outlines what is highlighted in another colour; with `show` brings it into view.
HighlightResult ReshowHighlights(bool show, uint32_t outlineColor);

/// Highlights this rectangle alone, in the colour for search results. False for an empty one.
bool HighlightArea(int pageIndex, const FloatRect& rect);

/// Paints the page again. With `scroll` it scrolls to the rectangle first, unless that is in view.
void ShowHighlightInView(int pageIndex, const FloatRect& rect, bool scroll);

/// The page point that must come to the upper left of the view to show the rectangle; (0, 0) when nothing needs to
/// move. `view` is the visible part of the page, `rotation` its rotation in degrees.
IntPoint ComputeScrollPosition(const FloatRect& rect, const FloatRect& view, int rotation);

}  // namespace CGeneralUtils
}  // namespace accessibility_plugin
