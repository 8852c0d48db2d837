/*
 * Turns nodes into paths of indexes by climbing to the root, and sorts nodes by these paths. Host
 * nodes are first mapped to the engine's nodes through the tree of their document.
 */
#include "engine/tagtree/tree_position.h"

#include <algorithm>
#include <utility>

#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

using Node = std::shared_ptr<ITagTreeNode>;

Node GetNodeOf(QPD_StructNode* node) {
  QPD_Document* document = node ? StructTreeGetDocument(StructNodeGetTree(node)) : nullptr;
  const auto tree = FindTagTree(document);
  return tree ? tree->GetNodeByHandle(node) : nullptr;
}

}  // namespace

std::vector<int> GetIndexPath(const Node& node) {
  std::vector<int> path;
  for (Node below = node; below && !below->IsRoot(); below = below->GetParentNode()) {
    const int index = below->GetIndex();
    // One unknown index voids the whole path, as the rest would look like a valid place elsewhere.
    if (index < 0) return {};
    path.push_back(index);
  }
  // Climbing collects the deepest index first: the third kid of the first element gives 2, 0 and
  // becomes 0, 2.
  std::ranges::reverse(path);
  return path;
}

std::vector<int> GetElementIndexPath(QPD_StructNode* node) { return GetIndexPath(GetNodeOf(node)); }

int GetStructNodeIndex(QPD_StructNode* node) {
  const Node known = GetNodeOf(node);
  return known ? known->GetIndex() : -1;
}

void SortNodesByPosition(std::vector<Node>& nodes, bool descending) {
  std::vector<std::pair<std::vector<int>, Node>> placed;
  for (Node& node : nodes) {
    std::vector<int> path = GetIndexPath(node);
    placed.emplace_back(std::move(path), std::move(node));
  }
  // Compares paths only: {0} comes before {0, 2}, and that before {1}. Nodes outside the tree have
  // empty paths and come first.
  std::ranges::stable_sort(placed, {}, &std::pair<std::vector<int>, Node>::first);
  if (descending) std::ranges::reverse(placed);
  std::ranges::transform(placed, nodes.begin(), [](auto& entry) { return std::move(entry.second); });
}

}  // namespace lumarch
