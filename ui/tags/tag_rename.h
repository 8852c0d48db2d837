// Changes type and title of an element by its label, "<P> Title".
#pragma once

#include <string>

#include "platform/kivra/tree_view.h"

namespace accessibility_plugin {

class CTagPanelView;

/// The user has edited the label. Only the parts that differ from what it showed are changed, in one undo step, so a
/// type that is shown through the role map stays. Afterwards the label tells what the element is, also after a refusal.
void RenameItem(CTagPanelView& view, Kivra::TreeItem item, const std::u16string& label);

}  // namespace accessibility_plugin
