// Edits the attributes of one structure element.
#pragma once

#include "ui/properties/edit_attributes_dialog.h"

namespace accessibility_plugin {

// The top row is itself a group and stands for the element, so a new item on it becomes an
// attribute object directly, with no class row between. The dialog keeps a plain pointer to the
// element and uses it again in Apply(), so the element must outlive it.
class CDlgEditAttributeObjs : public CDlgEditAttributes {
 public:
  CDlgEditAttributeObjs(QN_Document* document, QPD_Dictionary* element, bool viewOnly, HWND parent)
      : CDlgEditAttributes(document, viewOnly, parent),
        element_(element),
        attributes_(AttributeList::kOfElement, element, "A") {}

 protected:
  Look GetLook() const override {
    return {.caption = u"IDS_STR_ATTRIBUTE_OBJ_CAPTION",
            .root = u"IDS_STR_ATTRIBUTE_OBJ_ROOT_PATH",
            .rootType = u"IDS_STR_ATTRIBUTE_OBJ_ROOT_TYPE"};
  }
  Entry LoadRoot() override;
  bool Apply() override;

 private:
  QPD_Dictionary* element_;
  AttributeList attributes_;
};

}  // namespace accessibility_plugin
