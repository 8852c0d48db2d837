#include "ui/order/item_boxes.h"

#include "common/drawing/page_views.h"
#include "engine/document/document_record.h"
#include "platform/interface/document.h"
#include "platform/interface/view.h"

namespace accessibility_plugin {

namespace {

/// A part of the document's record.
struct DrawnBoxes {
  std::map<QN_PageView*, PageBoxes> ofPageViews;
};

DrawnBoxes& GetDrawnBoxes(QN_Document* document) {
  return lumarch::DocumentRecord::Of(DocumentGetPDFDocument(document)).Part<DrawnBoxes>();
}

std::optional<int> FindBox(const ItemBoxes& boxes, IntPoint point) {
  for (const auto& [item, box] : boxes) {
    if (CGeneralUtils::RectContainsPoint(box, point)) return item;
  }
  return std::nullopt;
}

}  // namespace

PageBoxes& PageBoxes::Of(QN_PageView* pageView) {
  return GetDrawnBoxes(PageViewGetDocument(pageView)).ofPageViews[pageView];
}

void PageBoxes::ForgetAll(QN_Document* document) { GetDrawnBoxes(document).ofPageViews.clear(); }

std::optional<int> PageBoxes::HitTestItemBox(IntPoint point) const {
  const std::optional<int> cell = FindBox(cells, point);
  return cell ? cell : FindBox(labels, point);
}

std::optional<int> PageBoxes::HitTestShapeBox(IntPoint point) const { return FindBox(shapes, point); }

}  // namespace accessibility_plugin
