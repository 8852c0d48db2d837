// Edits which structure types a document's own types stand for.
#pragma once

#include "ui/properties/edit_dictionary_dialog.h"

namespace accessibility_plugin {

class CDlgEditRoleMap : public CDlgEditDictionary {
 public:
  CDlgEditRoleMap(QN_Document* document, bool viewOnly, HWND parent)
      : CDlgEditDictionary(viewOnly, parent), document_(document) {}

 protected:
  Texts GetTexts() const override;
  Entry MakeRoot() override;
  Rights GetRights(EditedEntry& entry) override;
  Details GetDetails(EditedEntry& entry) override;
  Entry AddEntry(EditedEntry& parent) override;
  /// A type cannot stand for itself.
  void PrepareChange(EditedEntry& entry, CDlgValueEditor& dialog) override;
  bool Apply() override;

 private:
  QN_Document* document_;
};

}  // namespace accessibility_plugin
