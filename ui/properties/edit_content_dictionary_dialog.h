// Edits the raw dictionary of a document's catalog, of a page, or of a structure element.
#pragma once

#include "ui/properties/edit_dictionary_dialog.h"

namespace accessibility_plugin {

/// Lets the user edit the dictionary, except for the entries that hold the document together.
class CDlgEditContentDictionary : public CDlgEditDictionary {
 public:
  enum class Kind { kCatalog, kPage, kElement };

  CDlgEditContentDictionary(QN_Document* document, Kind kind, QPD_Dictionary* dictionary, bool viewOnly, HWND parent)
      : CDlgEditDictionary(document, viewOnly, parent), kind_(kind), dictionary_(dictionary) {}

 protected:
  Look GetLook() const override;
  Entry LoadRoot() override { return EditedEntry::MakeRoot(AsObject(dictionary_)); }
  Rights GetEditRights(EditedEntry& entry) override;
  bool CanAddItem(EditedEntry& parent) override;
  bool CanChangeValue(EditedEntry& entry, const std::u16string& value) override;
  bool Apply() override;

  /// True when entries can be wrong or protected here.
  virtual bool HasRules() const { return true; }

 private:
  /// True when nothing can be done with the entry.
  bool IsProtected(const EditedEntry& entry) const;

  Kind kind_;
  QPD_Dictionary* dictionary_;
};

}  // namespace accessibility_plugin
