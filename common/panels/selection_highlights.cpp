/*
 * Turns boxes gathered by page into highlights in the active document and scrolls to the first of
 * them. Both functions compare boxes by PlaceOf, which negates the top because page space grows
 * upwards: tops of 700 and 650 become -700 and -650, so the higher box sorts first.
 */
#include "common/panels/selection_highlights.h"

#include <algorithm>
#include <set>
#include <tuple>

#include "common/document_access.h"
#include "common/drawing/highlights.h"
#include "common/drawing/page_views.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "platform/interface/selection.h"

namespace accessibility_plugin {

namespace {

/// The sort key of a box: from the top down, and equally high ones from the left.
auto PlaceOf(const FloatRect& box) { return std::tuple(-box.top, box.left, box.bottom, box.right); }

}  // namespace

// Boxes that occur in both are kept twice here; HighlightBoxes drops the repeats.
void AddBoxes(PageBoxes& all, const PageBoxes& more) {
  for (const auto& [page, boxes] : more) all[page].insert(all[page].end(), boxes.begin(), boxes.end());
}

void HighlightBoxes(QPD_Document* document, PageBoxes boxes, SelectionCause cause) {
  if (!document || document != GetActivePdfDocument()) return;
  const bool isOnlySelection = cause != SelectionCause::kRowsGone && cause != SelectionCause::kMenu;
  if (isOnlySelection) {
    CGeneralUtils::ClearHighlightsAndSearch();
  } else {
    CGeneralUtils::ClearHighlights();
  }
  const uint32_t outline = GetContentOutlineColor();
  bool isShown = false;
  for (auto& [page, rects] : boxes) {
    // The boxes stay in reading order, since the text in them is copied in this order.
    std::set<decltype(PlaceOf({}))> known;
    // Only the first of equal boxes stays, and the others keep their order. The set is captured by
    // reference, so it is shared even if the algorithm copies the predicate.
    std::erase_if(rects, [&](const FloatRect& rect) { return !known.insert(PlaceOf(rect)).second; });
    if (CGeneralUtils::HighlightItems(page, rects, false, 0, outline, false) == kHighlightDone) isShown = true;
  }
  if (!isShown) return;
  InvalidateDocumentViews(AppGetActiveDocument());
  if (isOnlySelection) TextSelectionClear(DocumentGetTextSelection(AppGetActiveDocument()));
}

void ScrollToBoxes(QPD_Document* document, const PageBoxes& boxes) {
  // The map is sorted by page index, so this is the lowest page that has boxes. Pages with an
  // empty list must be passed over, since the minimum below needs at least one box.
  const auto first = std::ranges::find_if(boxes, [](const auto& page) { return !page.second.empty(); });
  if (first == boxes.end() || document != GetActivePdfDocument()) return;
  CGeneralUtils::ShowHighlightInView(first->first, std::ranges::min(first->second, {}, PlaceOf), true);
}

}  // namespace accessibility_plugin
