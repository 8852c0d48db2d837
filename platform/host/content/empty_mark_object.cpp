/*
 * Copies empty marks: Clone makes a new object, while CopyFrom takes over the other's value or,
 * for another kind of object, changes nothing and returns false.
 */
#include "platform/host/content/empty_mark_object.h"

namespace host {

EmptyMarkObject::EmptyMarkObject() : QPD_PageObject(std::make_shared<const GraphicsState>()) {}

std::unique_ptr<QPD_PageObject> EmptyMarkObject::Clone() const { return std::make_unique<EmptyMarkObject>(*this); }

bool EmptyMarkObject::CopyFrom(const QPD_PageObject& other) {
  const auto* mark = dynamic_cast<const EmptyMarkObject*>(&other);
  if (mark) *this = *mark;
  return mark;
}

}  // namespace host
