// Edits which structure types a document's own types stand for.
#pragma once

#include "ui/properties/edit_dictionary_dialog.h"

namespace accessibility_plugin {

class CDlgEditRoleMap : public CDlgEditDictionary {
 public:
  using CDlgEditDictionary::CDlgEditDictionary;

 protected:
  Look GetLook() const override;
  Entry LoadRoot() override;
  Rights GetEditRights(EditedEntry& entry) override;
  Entry NewItem(EditedEntry& parent) override;
  /// Forbids the type's own name as a value, since a type cannot stand for itself.
  void PrepareChange(EditedEntry& entry, CDlgValueEditor& dialog) override;
  bool Apply() override;
};

}  // namespace accessibility_plugin
