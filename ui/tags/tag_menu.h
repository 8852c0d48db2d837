// The context menu of the Tags panel.
#pragma once

#include "ui/tags/tag_panel_view.h"

namespace accessibility_plugin {

/// Shows the commands that apply to the row and the selection, and runs the one that the user chooses.
void ShowTagMenu(CTagPanelView& view, Kivra::TreeItem item);

}  // namespace accessibility_plugin
