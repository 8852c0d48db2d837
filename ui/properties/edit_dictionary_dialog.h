// The base of the editors for raw PDF objects: a tree of keys and values with buttons for a new, a changed and a
// deleted entry.
//
// The user works on `EditedEntry`s; the document changes when the dialog is confirmed, in `Apply`. Derived editors say
// what the tree shows and what may be done with it.
#pragma once

#include <string>

#include "common/dialogs/modal_dialog.h"
#include "platform/kivra/tree_view.h"
#include "ui/properties/edited_entry.h"

namespace accessibility_plugin {

class CDlgValueEditor;

class CDlgEditDictionary : public CModalDialog {
 public:
  using Entry = EditedEntry::Entry;

  CDlgEditDictionary(QN_Document* document, bool viewOnly, HWND parent)
      : CModalDialog(u"dlg_editdictionary.ui.qx", parent), document_(document), viewOnly_(viewOnly) {}

 protected:
  /// Which buttons the selected entry allows.
  struct Rights {
    bool canAdd = false;
    bool canDelete = false;
    bool canChange = false;
  };

  /// How the editor presents itself. The texts are translation keys.
  struct Look {
    const char16_t* caption;
    /// The tip above the tree, with a warning sign; null for none.
    const char16_t* tip = nullptr;
    /// The text of the top row, and its type when that is not "Dictionary".
    const char16_t* root;
    const char16_t* rootType = nullptr;
    bool opensRoot = false;
  };
  virtual Look GetLook() const = 0;
  /// Makes the entry for the object to edit.
  virtual Entry LoadRoot() = 0;
  /// What can be done with the entry. `canChange` counts only when it has a value.
  virtual Rights GetEditRights(EditedEntry& entry) = 0;
  // The texts that the user reads of an entry.
  virtual std::u16string GetPathStep(const EditedEntry& entry) const { return entry.GetKey(); }
  virtual std::u16string GetTypeName(const EditedEntry& entry) const;
  virtual std::u16string GetLine(const EditedEntry& entry) const { return entry.GetLine(); }

  /// Makes the new entry that the user wants below the selected one. Empty when he cancels.
  virtual Entry NewItem(EditedEntry& parent);
  virtual bool CanAddItem(EditedEntry& /*parent*/) { return true; }
  /// Prepares the dialog that asks for a new value of the entry.
  virtual void PrepareChange(EditedEntry& /*entry*/, CDlgValueEditor& /*dialog*/) {}
  virtual bool CanChangeValue(EditedEntry& /*entry*/, const std::u16string& /*value*/) { return true; }
  /// Writes the edited object. False when there was nothing to write.
  virtual bool Apply() = 0;

  const Entry& GetRoot() const { return root_; }

  QN_Document* const document_;

 private:
  void Fill() override;
  bool Accept() override;

  Kivra::TreeView& Tree() { return Get<Kivra::TreeView>(u"treeViewKeyValue"); }
  /// The entry of a row; null for the row that stands for the data of a stream.
  Entry EntryOf(Kivra::TreeItem item);

  void ShowTexts();
  void InsertKids(Kivra::TreeItem item);
  Kivra::TreeItem InsertEntry(Kivra::TreeItem parent, const Entry& entry, Kivra::TreeItem after = Kivra::kLastChild);
  void RefreshLines(Kivra::TreeItem parent);
  void OnSelected();
  void UpdateButtons(const Entry& entry);
  void UpdateLabels(const Entry& entry);
  void OnNew();
  void EditValue();
  void DeleteItem();
  /// The path, shortened to the room of the label: the first steps, "...\\" and the last.
  std::u16string FitPathToLabel(const std::u16string& path, const std::u16string& key);

  bool viewOnly_;
  Entry root_;
};

}  // namespace accessibility_plugin
