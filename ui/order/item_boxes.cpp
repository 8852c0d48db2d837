/*
 * Stores the drawn boxes of each page view in the record of its document and finds the order items
 * under a point. The boxes sit in maps sorted by item, so hits come out in ascending order.
 */
#include "ui/order/item_boxes.h"

#include "common/drawing/page_views.h"
#include "engine/document/document_record.h"
#include "platform/interface/document.h"
#include "platform/interface/view.h"

namespace accessibility_plugin {

namespace {

/// The boxes of all page views, a part of the document's record.
struct DrawnBoxes {
  std::map<QN_PageView*, PageBoxes> ofPageViews;
};

DrawnBoxes& GetDrawnBoxes(QN_Document* document) {
  return lumarch::DocumentRecord::Of(DocumentGetPDFDocument(document)).Part<DrawnBoxes>();
}

std::vector<int> FindBoxes(const ItemBoxes& boxes, IntPoint point) {
  std::vector<int> items;
  for (const auto& [item, box] : boxes) {
    if (CGeneralUtils::RectContainsPoint(box, point)) items.push_back(item);
  }
  return items;
}

}  // namespace

PageBoxes& PageBoxes::Of(QN_PageView* pageView) {
  // A page view that is not known yet gets an empty entry here. ForgetAll destroys the entries, so
  // a returned reference must not be kept across it.
  return GetDrawnBoxes(PageViewGetDocument(pageView)).ofPageViews[pageView];
}

void PageBoxes::ForgetAll(QN_Document* document) { GetDrawnBoxes(document).ofPageViews.clear(); }

std::optional<int> PageBoxes::HitTestItemBox(IntPoint point) const {
  // Cells go before labels, and the lowest index wins within each: a point in cells 4 and 7 gives
  // 4, even if label 2 holds it too.
  for (const ItemBoxes* boxes : {&cells, &labels}) {
    if (const std::vector<int> items = FindBoxes(*boxes, point); !items.empty()) return items.front();
  }
  return std::nullopt;
}

std::vector<int> PageBoxes::HitTestShapeBox(IntPoint point) const { return FindBoxes(shapes, point); }

}  // namespace accessibility_plugin
