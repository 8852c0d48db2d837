// Shows on the pages where the content of a panel's selected rows lies.
#pragma once

#include <map>
#include <vector>

#include "common/panels/tree_panel_view.h"

namespace accessibility_plugin {

/// Rectangles in page space by page index.
using PageBoxes = std::map<int, std::vector<FloatRect>>;

void AddBoxes(PageBoxes& all, const PageBoxes& more);

/// These boxes become the only highlights, each once; nothing happens unless the document is the active one. A new
/// selection also ends the finder's search and, when it shows something, the selection of text. Rows that have merely
/// gone, and a click for the menu, leave both alone.
void HighlightBoxes(QPD_Document* document, PageBoxes boxes, SelectionCause cause);

/// Scrolls to the topmost box of the first page, unless it is in view. Does nothing unless the document is the active
/// one.
void ScrollToBoxes(QPD_Document* document, const PageBoxes& boxes);

}  // namespace accessibility_plugin
