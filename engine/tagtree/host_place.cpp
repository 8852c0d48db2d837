#include "engine/tagtree/host_place.h"

#include "engine/tagtree/tag_tree_node.h"

namespace lumarch {

HostPlace HostPlace::Of(ITagTreeNode& node) {
  const auto parent = node.GetParentNode(), previous = node.GetPrevSibling();
  return {parent ? parent->GetHostNode() : nullptr, previous ? previous->GetHostNode() : nullptr};
}

}  // namespace lumarch
