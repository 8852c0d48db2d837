// Edits the attribute classes of one structure element, and what the document says of these.
#pragma once

#include "ui/properties/edit_class_map_dialog.h"

namespace accessibility_plugin {

class CDlgEditAttributeClasses : public CDlgEditClassMap {
 public:
  CDlgEditAttributeClasses(QN_Document* document, QPD_Dictionary* element, bool viewOnly, HWND parent)
      : CDlgEditClassMap(document, viewOnly, parent), element_(element) {}

 protected:
  Look GetLook() const override {
    constexpr const char16_t* kName = u"IDS_STR_CLASS_MAP_ROOT_TYPE";
    return {.caption = kName, .tip = u"IDS_STR_CLASS_MAP_EDITOR_TIP", .root = kName, .rootType = kName};
  }
  Entry LoadRoot() override;
  /// Below the top row, adds one more class to the element: one that the document has, or a new one.
  Entry NewItem(EditedEntry& parent) override;
  bool Apply() override;

 private:
  /// Writes the names of the classes in the tree into the element. Names that stay keep their revision numbers.
  bool WriteNames();

  QPD_Dictionary* element_;
};

}  // namespace accessibility_plugin
