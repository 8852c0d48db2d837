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
  Rights GetEditRights(EditedEntry& entry) override;
  std::u16string GetPathStep(const EditedEntry& entry) const override;
  std::u16string GetTypeName(const EditedEntry& entry) const override;
  std::u16string GetLine(const EditedEntry& entry) const override;
  /// Adds a new attribute object to a class, and an ordinary entry to anything else.
  Entry NewItem(EditedEntry& parent) override;
};

}  // namespace accessibility_plugin
