#include "engine/tagtree/move_tag_node_undo_item.h"

#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/tag_tree_manager_impl.h"

namespace lumarch {

CMoveTagNodeUndoItem::CMoveTagNodeUndoItem(ITagTreeNode& node, ITagTreeNode& parent, ITagTreeNode* anchor,
                                           QPD_Document* document)
    : document_(document),
      node_(node.GetHostNode()),
      from_(HostPlace::Of(node)),
      to_{parent.GetHostNode(), anchor ? anchor->GetHostNode() : nullptr} {}

void CMoveTagNodeUndoItem::Move(const HostPlace& place) const {
  if (const auto tree = FindTagTree(document_))
    tree->MoveNodeCore(tree->GetNode(node_), tree->GetNodeOrRoot(place.parent), tree->GetNode(place.anchor));
}

}  // namespace lumarch
