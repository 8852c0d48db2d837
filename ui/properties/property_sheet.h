// The window that shows the properties of the selected tags and content.
#pragma once

#include <memory>

#include "platform/interface/types.h"

namespace lumarch {
class ITagTreeNode;
}

namespace accessibility_plugin {

/// Tells the property sheet what to do.
struct PropertySheetRequest {
  enum Kind { kHide, kShow, kUpdate, kReset, kEnable, kDrop };
  /// The panel whose selection is meant; also the sheet's page.
  enum Source { kContentPanel, kTagsPanel };

  Kind kind;
  Source source;
  std::shared_ptr<lumarch::ITagTreeNode> node = nullptr;
  bool setFocus = false;
};

/// Modeless; there is one at a time.
class CDlgPropertySheet {
 public:
  virtual ~CDlgPropertySheet() = default;

  virtual QN_Window* GetParentWindow() = 0;
  virtual void UpdateFromSelection(const PropertySheetRequest& request) = 0;
};

/// Shows a new sheet; null while this build has none.
std::shared_ptr<CDlgPropertySheet> CreatePropertySheet(QN_Window* parent, bool editable);

}  // namespace accessibility_plugin
