/*
 * Finds the rectangle around the text and images that structure elements hold. One pass over the
 * painted objects fills a map from element to box, and each question unites the entries of the
 * element and of those below it.
 */
#include "platform/host/pdfua/element_boxes.h"

#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/pdfua/elements.h"
#include "platform/host/pdfua/painted_objects.h"

namespace host {

FloatRect ElementBoxes::Around(const QPD_StructElement& element) {
  // The map is filled once, so objects that are added or moved after the first question do not
  // count.
  if (!std::exchange(isRead_, true)) Read();
  FloatRect box;
  const auto add = [&](const QPD_StructElement& part) {
    if (const auto known = own_.find(&part); known != own_.end()) box = Union(box, known->second);
  };
  add(element);
  ForAllElements(element.Kids(), [&](const QPD_StructElement* below) { add(*below); });
  return box;
}

void ElementBoxes::Read() {
  ForAllObjects(document_, QPD_StructTree::Of(&document_), [&](const PaintedObject& painted) {
    const int type = painted.object->Type();
    if (!painted.element || (type != kPageObjectText && type != kPageObjectImage)) return;
    if (const FloatRect box = painted.object->Box(); !IsEmpty(box))
      own_[painted.element] = Union(own_[painted.element], painted.toPage.Box(box));
  });
}

}  // namespace host
