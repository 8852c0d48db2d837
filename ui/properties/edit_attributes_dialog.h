// What the editors of attribute objects share: the row of an object stands between its entries and the class or element
// that it belongs to.
#pragma once

#include "ui/properties/attribute_list.h"
#include "ui/properties/edit_dictionary_dialog.h"

namespace accessibility_plugin {

class CDlgEditAttributes : public CDlgEditDictionary {
 public:
  using CDlgEditDictionary::CDlgEditDictionary;

 protected:
  Rights GetRights(EditedEntry& entry) override;
  Details GetDetails(EditedEntry& entry) override;
  std::u16string GetLine(EditedEntry& entry) override;
  /// A new attribute object for a class, else an ordinary entry.
  Entry AddEntry(EditedEntry& parent) override;

  /// Translation key of the type of the top row.
  virtual const char16_t* GetRootType() const { return GetTexts().root; }

  static bool IsClass(const EditedEntry& entry) { return entry.GetType() == EditedEntry::kGroup && entry.GetParent(); }
  static bool IsAttributeObject(const EditedEntry& entry) {
    return entry.GetType() != EditedEntry::kGroup && entry.GetParent()->GetType() == EditedEntry::kGroup;
  }
};

}  // namespace accessibility_plugin
