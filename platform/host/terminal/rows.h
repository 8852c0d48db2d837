// The rows of a tree, as the terminal prints them and a person names them.
#pragma once

#include <string>

#include "platform/kivra/tree_view.h"

namespace host::terminal {

/// Prints the rows that show, with their numbers and states. With `below`, only that row and those in it.
void PrintRows(const Kivra::TreeView& tree, Kivra::TreeItem below = nullptr);

/// Finds a row by the number that it is printed with, by words of a visible row, or by the texts on the way from the
/// top with "|" between them. That way is opened. Refuses when there is no such row.
Kivra::TreeItem FindNamedRow(Kivra::TreeView& tree, const std::u16string& name);

}  // namespace host::terminal
