// What the accessibility validator found, and where.
//
// A finding belongs to whoever took it from the validator, and outlives it.
#pragma once

#include <cstdint>
#include <variant>

#include "platform/host/structure/struct_node.h"
#include "platform/interface/accessibility_rules.h"
#include "platform/interface/types.h"

// The place of a finding. Each kind holds the document's own handles.
/// An annotation dictionary.
struct QPD_ValidatorObjectLocation {
  QPD_Object* object;
};
struct QPD_ValidatorPageLocation {
  QPD_Dictionary* page;
  int index;
};
/// A box on a page, in page space.
struct QPD_ValidatorContentLocation {
  int page;
  FloatRect box;
};
struct QPD_ValidatorElementLocation {
  explicit QPD_ValidatorElementLocation(QPD_StructElement* element) : element(element) { element->Give(); }
  QPD_StructElement* element;
};
/// The widget of a form field.
struct QPD_ValidatorOtherLocation {
  QPD_Object* object;
};

struct QPD_ValidatorFeedbackItem {
  uint32_t rule;
  FindingStatus status;
  /// Without a place the finding is about the whole document.
  std::variant<std::monostate, QPD_ValidatorPageLocation, QPD_ValidatorContentLocation, QPD_ValidatorObjectLocation,
               QPD_ValidatorElementLocation, QPD_ValidatorOtherLocation>
      location;
};
