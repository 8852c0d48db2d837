// The window of the Tags panel, as far as it knows nothing of tags: the tool bar and the size of the text.
#pragma once

#include "common/panels/general_ctrl_panel_view.h"

namespace accessibility_plugin {

/// A row that the user opens with Control held opens with everything below it.
class CTagPanel : public CGeneralCtrlPanelView {
 public:
  CTagPanel(QPD_Document* document, HWND parent);

 protected:
  bool InitializeControls() override;

  /// True when the document has tags. Without them only the options button applies.
  virtual bool HasTags() const = 0;

 private:
  void AddButtons();
  /// Opens the root and its children, and closes theirs.
  void ExpandTwoLevels();
  void CollapseTopLevel();
  void ChangeTextScale(float change);
  void ApplyTextScale();

  /// The scale of this panel's text, read once: the panels of other documents keep theirs.
  float textScale_;
  double baseFontSize_ = 0;
  int baseItemHeight_ = 0;
};

}  // namespace accessibility_plugin
