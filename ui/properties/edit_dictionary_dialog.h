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

  CDlgEditDictionary(bool viewOnly, HWND parent)
      : CModalDialog(u"dlg_editdictionary.ui.qx", parent), viewOnly_(viewOnly) {}

 protected:
  /// Which buttons the selected entry allows.
  struct Rights {
    bool canAdd = true;
    bool canDelete = true;
    bool canChange = true;
  };
  /// What the user reads about the selected entry.
  struct Details {
    std::u16string path;
    std::u16string typeName;
  };

  /// What stands in the title, in the tip below it, and at the top of the tree. Translation keys.
  struct Texts {
    const char16_t* caption;
    const char16_t* tip;
    const char16_t* root;
  };
  virtual Texts GetTexts() const = 0;
  /// The object to edit.
  virtual Entry MakeRoot() = 0;
  virtual Rights GetRights(EditedEntry& entry) = 0;
  /// The keys from the top down, and the type.
  virtual Details GetDetails(EditedEntry& entry);
  /// The line that stands for the entry.
  virtual std::u16string GetLine(EditedEntry& entry);

  /// The user wants a new entry below the selected one. Empty when there is none after all.
  virtual Entry AddEntry(EditedEntry& parent);
  virtual bool CanAdd(EditedEntry& /*parent*/) { return true; }
  /// The user is about to be asked for a new value of the entry.
  virtual void PrepareChange(EditedEntry& /*entry*/, CDlgValueEditor& /*dialog*/) {}
  virtual bool CanChange(EditedEntry& /*entry*/, const std::u16string& /*value*/) { return true; }
  /// Writes the edited object. True when the document changed.
  virtual bool Apply() = 0;

  const Entry& GetRoot() const { return root_; }
  bool IsViewOnly() const { return viewOnly_; }
  virtual bool ShowsWarning() const { return true; }

  void Fill() override;
  bool Accept() override;

 private:
  Kivra::TreeView& Tree() { return Get<Kivra::TreeView>(u"treeViewKeyValue"); }
  /// Null for the row that stands for the data of a stream.
  Entry EntryOf(Kivra::TreeItem item);

  void ShowTexts();
  void InsertKids(Kivra::TreeItem item);
  Kivra::TreeItem InsertEntry(Kivra::TreeItem parent, const Entry& entry, Kivra::TreeItem after = Kivra::kLastChild);
  void RefreshLines(Kivra::TreeItem parent);
  void OnSelected();
  void OnNew();
  void OnChange();
  void OnDelete();
  /// The path as far as the label has room: the first steps, "...\\" and the last.
  std::u16string FitPath(const std::u16string& path, const std::u16string& key);

  bool viewOnly_;
  bool modified_ = false;
  Entry root_;
};

}  // namespace accessibility_plugin
