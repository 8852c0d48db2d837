// Gives the form fields of a tagged document their place in its structure.
#pragma once

#include <functional>

#include "platform/interface/types.h"

namespace lumarch {

class CPDF_AutoTagFormField {
 public:
  explicit CPDF_AutoTagFormField(QPD_Document* document) : document_(document) {}

  /// Puts each widget that the structure does not know into a new "Form" element where it stands on its page. One undo
  /// step. False for a document without structure, and when a widget stays untagged.
  bool TagFormFields();
  bool HasUntaggedFormFields();

 private:
  /// Until the action answers false.
  void ForEachUntaggedWidget(const std::function<bool(QPD_Page* page, QPD_Dictionary* widget)>& action);

  QPD_Document* document_;
};

}  // namespace lumarch
