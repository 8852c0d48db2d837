// Keeps the user's place in a panel while rows are replaced by others.
#pragma once

#include <vector>

#include "common/panels/tree_panel_view.h"

namespace accessibility_plugin {

/// Locks the view's updates for a scope. Not needed for rows whose keys stay. When nothing is left of the selection at
/// its end, the row in the place of the first selected one is selected, or the nearest one above that place.
class KeptSelection {
 public:
  explicit KeptSelection(CTreePanelView& view);
  ~KeptSelection();

 private:
  CTreePanelView& view_;
  CTreePanelView::UpdateLock lock_;
  bool hadSelection_;
  std::vector<int> path_;
};

}  // namespace accessibility_plugin
