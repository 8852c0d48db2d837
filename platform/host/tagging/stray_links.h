// Links to structure elements that were deleted. In a file they would lead nowhere and keep the old elements alive.
#pragma once

#include <vector>

#include "platform/host/pdf/document.h"
#include "platform/host/tagging/element_links.h"

namespace host {

/// Takes them out of the document when it is written, so that only their plain destinations are left. Once the elements
/// are back in the structure, the next writing puts their links back.
class StrayLinks final : public DocumentPart {
 public:
  explicit StrayLinks(QPD_Document* document) : document_(document) {}

  void BeforeSave() override;
  /// Puts back the links whose elements are in the structure again.
  void Return();

 private:
  struct Removed {
    ElementLink link;
    /// What the link's key had.
    QPD_Object* value;
    /// The plain destination that a bookmark without another got; else null.
    QPD_Array* destination;
  };

  void Remove(const ElementLink& link, const QPD_StructElement& element);

  QPD_Document* document_;
  std::vector<Removed> removed_;
};

}  // namespace host
