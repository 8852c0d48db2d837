// Finds the tags of what the user has selected.
#pragma once

#include "ui/tags/tag_panel_view.h"

namespace accessibility_plugin {

bool HasSelectionToFind(const CTagPanelView& view);

/// Selects the references to the first of these that there is: the selected text of one page, a selected page object,
/// the selection of the Content panel, the content of the selected tags. The selection that was used ends. The user is
/// told when there is no such reference.
void OnFindTagFromSelection(CTagPanelView& view);

}  // namespace accessibility_plugin
