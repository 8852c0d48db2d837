// The files that belong to a structure element: the user adds, describes, removes and saves them.
//
// Every change goes into the document at once and cannot be undone.
#pragma once

#include <memory>

#include "common/dialogs/modal_dialog.h"
#include "engine/tagtree/tag_af_mgr.h"
#include "engine/tagtree/tag_tree_node.h"
#include "platform/kivra/list_box.h"

namespace accessibility_plugin {

class CDlgAssociatedFilesTags : public CModalDialog {
 public:
  CDlgAssociatedFilesTags(std::shared_ptr<lumarch::ITagTreeNode> node, bool readOnly, HWND parent)
      : CModalDialog(u"dlg_associatedfilestags.ui.qx", parent), files_(node->CreateAFMgr()), readOnly_(readOnly) {}

 protected:
  void Fill() override;

 private:
  using File = lumarch::ITagAFMgr::File;

  Kivra::ListBox& List() { return Get<Kivra::ListBox>(u"listWidgetAF"); }
  void AddRow(const File& file);
  File GetRowEntry(int row);
  /// The selected file; empty unless a single row is selected.
  File GetSelectedFile();
  /// The place of the file among those of the element; -1 when it is not there any more.
  int FindEntryIndex(const File& file);

  void UpdateButtons();
  void OnSortColumn(int column);
  void OnNew();
  void OnEdit();
  void OnDelete();
  void OnSaveAs();

  /// The files of the element; null when it has no dictionary to which they could belong.
  std::shared_ptr<lumarch::ITagAFMgr> files_;
  bool readOnly_;
  int sortColumn_ = -1;
  bool sortsDescending_ = false;
};

}  // namespace accessibility_plugin
