/*
 * Walks a tree view through its public calls, to print the rows that show and to find a row by
 * texts. PrintTree builds on VisitShownRows, which follows the links between items without
 * recursion. FindRow goes down one level for each text and leaves the choice among the siblings to
 * FindNamedChild.
 */
#include "platform/kivra/tree_text.h"

#include <charconv>

#include "platform/text/text.h"

namespace Kivra {
namespace {

/// Finds the `number`-th child whose text fits, counted from 1.
template <class Fits>
TreeItem FindChild(const TreeView& tree, TreeItem parent, int number, Fits fits) {
  // `number` goes down only for a row that fits, so with 3 the third such row is returned.
  for (TreeItem row = parent ? tree.GetChildItem(parent) : tree.GetRootItem(); row; row = tree.GetNextItem(row))
    if (fits(tree.GetItemText(row)) && --number == 0) return row;
  return nullptr;
}

TreeItem FindChild(const TreeView& tree, TreeItem parent, int number, std::u16string_view text) {
  // The second search counts afresh. With the rows "Box" and "Box A", number 2 of "Box" finds no
  // second exact text and then yields "Box A".
  const TreeItem same = FindChild(tree, parent, number, [&](const std::u16string& label) { return label == text; });
  if (same) return same;
  return FindChild(tree, parent, number, [&](const std::u16string& label) { return label.find(text) != label.npos; });
}

TreeItem FindNamedChild(const TreeView& tree, TreeItem parent, std::u16string_view name) {
  // The whole name comes first, so that a label with a # of its own can be found.
  if (const TreeItem row = FindChild(tree, parent, 1, name)) return row;
  const size_t mark = name.rfind(u'#');
  if (mark == name.npos) return nullptr;
  const std::string digits = text::ToUtf8(name.substr(mark + 1));
  int number = 0;
  const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
  // The string ends in a NUL, which `end` reaches only if no other character follows the digits.
  // Thus "3a" is refused, and so is "0".
  const bool isNumber = error == std::errc() && *end == 0 && number > 0;
  return isNumber ? FindChild(tree, parent, number, name.substr(0, mark)) : nullptr;
}

}  // namespace

void VisitShownRows(const TreeView& tree, const std::function<void(TreeItem, int)>& visit) {
  int depth = 0;
  for (TreeItem row = tree.GetRootItem(); row;) {
    visit(row, depth);
    if (tree.IsExpanded(row) && tree.HasChildren(row)) {
      row = tree.GetChildItem(row);
      ++depth;
      continue;
    }
    // Climbs from a last child to the nearest row with a next sibling, one level less deep at each
    // step. Behind the last row of the tree it arrives at null, which ends the walk.
    for (; row && !tree.GetNextItem(row); --depth) row = tree.GetParentItem(row);
    if (row) row = tree.GetNextItem(row);
  }
}

std::string PrintTree(const TreeView& tree) {
  std::string lines;
  VisitShownRows(tree, [&](TreeItem row, int depth) {
    lines += std::string(2 * depth, ' ') + text::ToUtf8(tree.GetItemText(row)) + '\n';
  });
  return lines;
}

TreeItem FindRow(TreeView& tree, const std::vector<std::u16string>& texts) {
  TreeItem row = nullptr;
  for (const std::u16string& name : texts) {
    // Expanding comes before the search, since a handler of the signal may make the children only
    // then. The row found last is not expanded.
    if (row) tree.ExpandItem(row);
    row = FindNamedChild(tree, row, name);
    if (!row) return nullptr;
  }
  return row;
}

}  // namespace Kivra
