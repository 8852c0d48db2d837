#include "engine/tagtree/host_place.h"

#include "engine/tagtree/tag_tree_node.h"

namespace lumarch {

HostPlace HostPlace::Of(ITagTreeNode& node) {
  const auto hostNodeOf = [](const std::shared_ptr<IPDFTreeNode>& neighbour) {
    return neighbour ? static_cast<ITagTreeNode&>(*neighbour).GetHostNode() : nullptr;
  };
  return {hostNodeOf(node.GetParent()), hostNodeOf(node.GetPrevSibling())};
}

}  // namespace lumarch
