// Asks how content is to be marked as an artifact.
#pragma once

#include <cstdint>

#include "common/dialogs/modal_dialog.h"

namespace accessibility_plugin {

class CDlg_CreateArtifact : public CModalDialog {
 public:
  explicit CDlg_CreateArtifact(HWND parent) : CModalDialog(u"dlg_createartifact.ui.qx", parent) {}

  /// 0 page, 1 pagination, 2 layout.
  uint32_t GetType() const { return type_; }
  /// The edges of the page that the artifact is attached to: 1 left, 2 top, 4 right and 8 bottom, added up.
  uint32_t GetEdges() const { return edges_; }

 protected:
  void Fill() override;
  bool Accept() override;

 private:
  uint32_t type_ = 0;
  uint32_t edges_ = 0;
};

}  // namespace accessibility_plugin
