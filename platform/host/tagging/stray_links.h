// Links to structure elements that were deleted. In a file they would lead nowhere and keep the old elements alive.
#pragma once

#include <vector>

#include "platform/host/pdf/document.h"
#include "platform/host/tagging/element_links.h"

namespace host {

/// Leaves these links out of what is written. Their plain destinations stay, and so do the elements in the "Ref" of
/// others that are still there. The document has all links again before the next writing, since undo may bring elements
/// back.
class StrayLinks final : public DocumentPart {
 public:
  explicit StrayLinks(QPD_Document* document) : document_(document) {}

  void BeforeSave() override;
  /// Puts everything back as it was before the last writing.
  void Return();

 private:
  /// An entry that has another value in the file; null for none.
  struct Replaced {
    QPD_Dictionary* owner;
    const char* key;
    QPD_Object* value;
    QPD_Object* written;
  };

  void Replace(QPD_Dictionary* owner, const char* key, QPD_Object* written);
  void LeaveOut(const ElementLink& link, const QPD_StructElement& element);
  void ShortenReferences(QPD_Dictionary* element);

  QPD_Document* document_;
  std::vector<Replaced> replaced_;
};

}  // namespace host
