// Asks how content is to be marked as an artifact.
#pragma once

#include <cstdint>

#include "common/dialogs/modal_dialog.h"
#include "engine/content/content_mgr.h"

namespace accessibility_plugin {

class CDlg_CreateArtifact : public CModalDialog {
 public:
  explicit CDlg_CreateArtifact(HWND parent) : CModalDialog(u"dlg_createartifact.ui.qx", parent) {}

  lumarch::ArtifactType GetType() const { return type_; }
  /// The edges that are ticked, as a sum of `ArtifactEdge` values.
  uint32_t GetEdges() const { return edges_; }

 protected:
  void Fill() override;
  bool Accept() override;

 private:
  lumarch::ArtifactType type_ = lumarch::kPageArtifact;
  uint32_t edges_ = 0;
};

}  // namespace accessibility_plugin
