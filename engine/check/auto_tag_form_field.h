// Gives the form fields of a tagged document their place in its structure.
#pragma once

#include "platform/interface/types.h"

namespace lumarch {

/// Make one for each call: it keeps nothing but the document.
class CPDF_AutoTagFormField {
 public:
  explicit CPDF_AutoTagFormField(QPD_Document* document) : document_(document) {}

  /// Puts each widget that the structure does not know into a new "Form" element where it stands on its page. One undo
  /// step. False for a document without structure, and when a widget stays untagged.
  bool TagFormFields();
  /// Whether a field is missing in the structure. Loads no page. False for a document without structure.
  bool HasUntaggedFormFields();

 private:
  QPD_Document* document_;
};

}  // namespace lumarch
