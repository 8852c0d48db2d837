/*
 * Remembers a node and its place so that it can be taken out of the structure and put back. It
 * holds host pointers rather than tree nodes and looks up the tree on each call, so it still works
 * when the tree was rebuilt in between. A null `node_` stands for the root, which is restored by a
 * way of its own.
 */
#include "engine/tagtree/tag_node_snapshot.h"

#include "engine/tagtree/structure_root.h"
#include "engine/tagtree/tag_event_handler_mgr.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/tag_tree_manager_impl.h"

namespace lumarch {

TagNodeSnapshot::TagNodeSnapshot(ITagTreeNode& node, QPD_Document* document)
    : document_(document), node_(node.GetHostNode()), place_(HostPlace::Of(node)) {
  // For a single node its place is enough. Removing the root takes the whole structure along, so
  // the structure and the tagged mark are noted too.
  if (node_) return;
  structure_ = GetStructTreeRoot(document);
  wasTagged_ = IsMarkedAsTagged(document);
}

void TagNodeSnapshot::Remove() const {
  if (const auto tree = FindTagTree(document_)) tree->RemoveNodeCore(tree->GetNodeOrRoot(node_));
}

void TagNodeSnapshot::Reinsert() const {
  if (!node_) return ReinsertRoot();
  const auto tree = FindTagTree(document_);
  if (!tree) return;
  const ITagTree::Node node = tree->GetNode(node_);
  CTagEventHandlerMgr& events = GetTagEventHandlerMgrImpl();
  events.Fire(&ITagEventHandler::OnBeforeInsertNode, document_, node);
  // The parent and the anchor are looked up only now, from their host nodes, and both must be back
  // in the tree before this node is.
  tree->InsertChildNode(node, tree->GetNodeOrRoot(place_.parent), tree->GetNode(place_.anchor));
  events.Fire(&ITagEventHandler::OnAfterInsertNode, document_, node);
}

void TagNodeSnapshot::ReinsertRoot() const {
  // Somebody may have begun another structure meanwhile.
  GetTagTreeManager().ReleaseTagTree(document_);
  SetStructTreeRoot(document_, structure_);
  SetMarkedAsTagged(document_, wasTagged_);
  const auto tree = FindTagTree(document_);
  if (!tree) return;
  CTagEventHandlerMgr& events = GetTagEventHandlerMgrImpl();
  // Both events come after the fact here, because there is no root to pass to the handlers until
  // the structure is restored.
  events.Fire(&ITagEventHandler::OnBeforeInsertNode, document_, tree->GetRoot());
  events.Fire(&ITagEventHandler::OnAfterInsertNode, document_, tree->GetRoot());
}

}  // namespace lumarch
