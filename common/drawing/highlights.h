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

/// Those of all highlights at once; 0 stands for none.
struct HighlightColors {
  uint32_t fill = 0;
  uint32_t outline = 0;
};
extern HighlightColors highlightColors;

/// That of content which was selected in a panel or found.
uint32_t GetContentOutlineColor();

/// Called when highlights are cleared everywhere: whoever shows what they stand for drops that too.
extern std::function<void()> onHighlightsCleared;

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

/// Takes out all rectangles. With `everywhere` `onHighlightsCleared` hears of it and all views are painted anew.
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
