// Describes one associated file: a new one, or one that the document has.
#pragma once

#include <memory>

#include "common/dialogs/modal_dialog.h"
#include "engine/tagtree/tag_af_mgr.h"

namespace accessibility_plugin {

class CDlgAssociatedFilesTagsEdit : public CModalDialog {
 public:
  using File = std::shared_ptr<lumarch::TagAFObject>;

  /// OK writes into `file` what the user changed.
  CDlgAssociatedFilesTagsEdit(File file, bool isNew, HWND parent)
      : CModalDialog(u"dlg_associatedfilestagsedit.ui.qx", parent), file_(std::move(file)), isNew_(isNew) {}

 protected:
  void Fill() override;
  bool Accept() override;

 private:
  enum Source { kLocalFile, kUrl };

  void OnSource(int source);
  void OnBrowse();
  /// The name that the list shows for a relationship; the first one for what it does not know.
  int FindRelationship() const;

  File file_;
  bool isNew_;
  /// What the path showed at first.
  std::u16string path_;
};

}  // namespace accessibility_plugin
