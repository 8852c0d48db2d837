// Describes one associated file: a new one, or one that the document has.
#pragma once

#include <memory>

#include "common/dialogs/modal_dialog.h"
#include "engine/tagtree/tag_af_mgr.h"

namespace accessibility_plugin {

bool IsUrl(const lumarch::TagAFObject& file);
/// The path or address of the file, in the better of its two spellings.
const std::u16string& GetShownPath(const lumarch::TagAFObject& file);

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

  void OnSourceChanged(int source);
  void OnBrowse();
  /// The entry of the list for the file's relationship; the first one when the list does not have it.
  int FindRelationship() const;

  File file_;
  bool isNew_;
};

}  // namespace accessibility_plugin
