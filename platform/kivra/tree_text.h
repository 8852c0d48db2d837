// A tree view as a person reads it: its rows as lines, and the row that some texts lead to.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "platform/kivra/tree_view.h"

namespace Kivra {

/// Calls `visit` with each row that shows and its depth, from the top to the bottom.
KIVRA_API void VisitShownRows(const TreeView& tree, const std::function<void(TreeItem row, int depth)>& visit);

/// The rows that show, a line each, indented by two blanks for each level. UTF-8.
KIVRA_API std::string PrintTree(const TreeView& tree);

/// Follows the texts from the top down and opens the rows on the way; null when they lead nowhere. A text names the
/// first row that reads so, else the first that has it in its text; "<P>#3" the third of those.
KIVRA_API TreeItem FindRow(TreeView& tree, const std::vector<std::u16string>& texts);

}  // namespace Kivra
