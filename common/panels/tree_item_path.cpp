/*
 * Converts between tree items, paths of child indices and text keys. GetViewItemPath climbs from
 * an item to the root, and ResolveTreeItemPath walks the same indices down again.
 */
#include "common/panels/tree_item_path.h"

#include <algorithm>
#include <charconv>

namespace accessibility_plugin {

std::string TreeItemPathToString(const std::vector<int>& path) {
  std::string key;
  for (const int index : path) {
    // The leading count makes longer numbers sort later: 9 becomes "19" and 10 becomes "210".
    const std::string digits = std::to_string(index);
    key += std::to_string(digits.size()) + digits;
  }
  return key;
}

std::vector<int> TreeItemPathFromString(std::string_view key) {
  std::vector<int> path;
  while (!key.empty() && key.front() > '0' && key.front() <= '9') {
    const std::string_view digits = key.substr(1, key.front() - '0');
    // A count with no digits behind it ends the path: "101" gives only the index 0.
    if (digits.empty()) break;
    unsigned index = 0;
    std::from_chars(digits.data(), digits.data() + digits.size(), index);
    path.push_back(static_cast<int>(index));
    key.remove_prefix(1 + digits.size());
  }
  return path;
}

std::string GetViewItemPath(const Kivra::TreeView& view, Kivra::TreeItem item) {
  std::vector<int> path;
  // Stops at the item without a parent, so the root adds no index. The indices come innermost
  // first and are reversed below.
  for (; view.GetParentItem(item); item = view.GetParentItem(item)) {
    int index = 0;
    for (auto before = view.GetPreviousItem(item); before; before = view.GetPreviousItem(before)) ++index;
    path.push_back(index);
  }
  std::ranges::reverse(path);
  return TreeItemPathToString(path);
}

Kivra::TreeItem ResolveTreeItemPath(const Kivra::TreeView& view, std::string_view key) {
  const std::vector<int> path = TreeItemPathFromString(key);
  // An empty path gives null here, not the root item.
  Kivra::TreeItem item = path.empty() ? nullptr : view.GetRootItem();
  for (const int index : path) {
    item = view.GetChildItem(item);
    for (int i = 0; i < index && item; ++i) item = view.GetNextItem(item);
  }
  return item;
}

}  // namespace accessibility_plugin
