#include "core/tree_item_path.h"

#include <algorithm>

namespace accessibility_plugin {

std::string TreeItemPathToString(const std::vector<int>& path) {
  std::string key;
  for (const int index : path) {
    const std::string digits = std::to_string(index);
    key += std::to_string(digits.size()) + digits;
  }
  return key;
}

std::string GetViewItemPath(const Kivra::TreeView& view, Kivra::TreeItem item) {
  std::vector<int> path;
  for (; view.GetParentItem(item); item = view.GetParentItem(item)) {
    int index = 0;
    for (auto before = view.GetPreviousItem(item); before; before = view.GetPreviousItem(before)) ++index;
    path.push_back(index);
  }
  std::ranges::reverse(path);
  return TreeItemPathToString(path);
}

}  // namespace accessibility_plugin
