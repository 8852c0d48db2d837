// Changes type and title of an element by its label, "<P> Title".
#pragma once

#include <string>

#include "platform/kivra/tree_view.h"

namespace accessibility_plugin {

class CTagPanelView;

/// Takes over the label that the user has edited. Only the parts that differ from what it showed are changed, in one
/// undo step, so a type that is shown through the role map stays. Afterwards the label says what the element is, also
/// when the change was refused.
void RenameItem(CTagPanelView& view, Kivra::TreeItem item, const std::u16string& label);

}  // namespace accessibility_plugin
