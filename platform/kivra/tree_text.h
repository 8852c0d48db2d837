// A tree view as a person reads it: its rows as lines, and the row that some texts lead to.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "platform/kivra/tree_view.h"

namespace Kivra {

/// Calls `visit` with each row that shows and its depth, from the top to the bottom.
KIVRA_API void VisitShownRows(const TreeView& tree, const std::function<void(TreeItem row, int depth)>& visit);

/// The visible rows as text in UTF-8, a line each, indented by two blanks for each level.
KIVRA_API std::string PrintTree(const TreeView& tree);

/// Follows the texts from the top down and opens the rows on the way. Null when they lead nowhere. A text names the
/// first row that has exactly this text, else the first that contains it; "<P>#3" names the third.
KIVRA_API TreeItem FindRow(TreeView& tree, const std::vector<std::u16string>& texts);

}  // namespace Kivra
