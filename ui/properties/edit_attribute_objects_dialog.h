// Edits the attributes of one structure element.
#pragma once

#include "ui/properties/edit_attributes_dialog.h"

namespace accessibility_plugin {

class CDlgEditAttributeObjs : public CDlgEditAttributes {
 public:
  CDlgEditAttributeObjs(QN_Document* document, QPD_Dictionary* element, bool viewOnly, HWND parent)
      : CDlgEditAttributes(viewOnly, parent), document_(document), element_(element), attributes_(element, "A") {}

 protected:
  Texts GetTexts() const override {
    return {u"IDS_STR_ATTRIBUTE_OBJ_CAPTION", nullptr, u"IDS_STR_ATTRIBUTE_OBJ_ROOT_PATH"};
  }
  Entry MakeRoot() override;
  bool Apply() override;
  bool ShowsWarning() const override { return false; }

 private:
  QN_Document* document_;
  QPD_Dictionary* element_;
  AttributeList attributes_;
};

}  // namespace accessibility_plugin
