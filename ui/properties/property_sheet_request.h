// What the panels and the document's events tell the property sheet, through `theApp.ShowPropertySheet`.
#pragma once

#include <memory>

namespace lumarch {
class ITagTreeNode;
}

namespace accessibility_plugin {

struct PropertySheetRequest {
  enum Kind {
    kHide,
    /// On the page of the source. Only this one makes the sheet.
    kShow,
    /// The selection is another one. A hidden sheet takes it for `kDrop`.
    kUpdate,
    /// Disables the page of the source, which lets go of what it holds.
    kReset,
    kEnable,
    /// The pages let go of what they hold, and go on showing it.
    kDrop,
  };
  /// The panel whose selection is meant; also the sheet's page.
  enum Source { kContentPanel, kTagsPanel };

  Kind kind;
  Source source;
  /// Shown instead of the selection of the Tags panel.
  std::shared_ptr<lumarch::ITagTreeNode> node = nullptr;
  bool setFocus = false;
};

}  // namespace accessibility_plugin
