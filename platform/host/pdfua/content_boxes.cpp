#include "platform/host/pdfua/content_boxes.h"

#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/pdfua/painted_objects.h"
#include "platform/host/validation/element_rules.h"

namespace host {

namespace {

/// True for a part of a drawn picture. Other paths are lines and grounds.
bool IsDrawn(const PaintedObject& painted) {
  return painted.object->Type() == kPageObjectPath && StandardType(*painted.element) == "Figure";
}

}  // namespace

FloatRect ContentBoxes::Around(const QPD_StructElement& element) {
  if (!std::exchange(isRead_, true)) Read();
  FloatRect box;
  for (QPD_StructNode* kid : element.Kids()) {
    const auto known = boxes_.find(kid);
    box = Union(box, kid->Element() ? Around(*kid->Element()) : known != boxes_.end() ? known->second : FloatRect());
  }
  return box;
}

std::vector<QPD_StructNode*> ContentBoxes::FindIn(const QPD_Dictionary* page, const FloatRect& box) {
  if (!std::exchange(isRead_, true)) Read();
  // The least share of a word that must lie in the box, since letters stick out a little.
  constexpr double kLeastShare = 0.7;
  std::vector<QPD_StructNode*> found;
  for (QPD_StructNode* reference : byPage_[page])
    if (const FloatRect own = boxes_.at(reference), common = Common(own, box);
        HasArea(common) && Area(common) > kLeastShare * Area(own))
      found.push_back(reference);
  return found;
}

void ContentBoxes::Read() {
  ForAllObjects(document_, QPD_StructTree::Of(&document_), [&](const PaintedObject& painted) {
    const int type = painted.object->Type();
    if (!painted.reference || (type != kPageObjectText && type != kPageObjectImage && !IsDrawn(painted))) return;
    if (IsEmpty(painted.object->Box())) return;
    const auto [known, isNew] = boxes_.try_emplace(painted.reference);
    known->second = Union(known->second, painted.toPage.Box(painted.object->Box()));
    if (isNew) byPage_[painted.page].push_back(painted.reference);
  });
}

}  // namespace host
