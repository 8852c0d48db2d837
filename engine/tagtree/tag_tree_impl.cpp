#include "engine/tagtree/tag_tree_impl.h"

#include "platform/interface/struct_node.h"

namespace lumarch {

CTagTree::~CTagTree() {
  if (root_) root_->document_ = nullptr;
}

CTagTree::Node CTagTree::GetRoot() {
  if (!root_ && hostTree_) root_ = std::make_shared<CTagTreeNode>(GetDocument());
  return root_;
}

std::shared_ptr<CTagTreeNode> CTagTree::GetNode(QPD_StructNode* handle) {
  if (!handle) return nullptr;
  std::shared_ptr<CTagTreeNode>& node = nodes_[handle];
  if (!node) node = std::make_shared<CTagTreeNode>(handle);
  return node;
}

CTagTree::Node CTagTree::GetNodeByHandle(QPD_StructNode* handle) {
  return StructTreeContainsNode(hostTree_, handle) ? GetNode(handle) : nullptr;
}

bool CTagTree::ContainsNode(const Node& node) {
  return node && node->GetHostNode() && StructTreeContainsNode(hostTree_, node->GetHostNode());
}

CTagTree::Node CTagTree::FindNodeInSubtree(QPD_StructNode* handle, const Node& start) {
  const auto known = nodes_.find(handle);
  if (known == nodes_.end() || !ContainsNode(known->second)) return nullptr;
  for (std::shared_ptr<IPDFTreeNode> node = known->second; node; node = node->GetParent())
    if (!start || node == start) return known->second;
  return nullptr;
}

bool CTagTree::ReloadChildren(const Node& node) {
  if (!node || (!node->IsRoot() && node->GetKind() != kStructElement)) return false;
  const HostKids kids = GetKidsOf(static_cast<CTagTreeNode&>(*node));
  for (int i = kids.Count() - 1; i >= 0; --i) GetKid(kids, i);
  return true;
}

HostKids CTagTree::GetKidsOf(const CTagTreeNode& node) {
  QPD_StructElement* element = node.GetElement();
  return {element || node.document_ ? hostTree_.Get() : nullptr, element};
}

CTagTree::Node CTagTree::GetKid(const HostKids& kids, int index) {
  std::shared_ptr<CTagTreeNode> kid = GetNode(kids.At(index));
  if (kid) kid->lastIndex_ = index;
  return kid;
}

CTagTree::Node CTagTree::GetParentOf(const CTagTreeNode& node) {
  if (QPD_StructElement* parent = StructNodeGetParent(node.hostNode_)) return GetNode(StructNodeFromElement(parent));
  if (StructTreeContainsNode(hostTree_, node.hostNode_)) return GetRoot();
  return leaving_.node == &node ? leaving_.parent : nullptr;
}

int CTagTree::FindIndex(CTagTreeNode& node) {
  // A few edits in front of a node move it by as many places.
  constexpr int kNear = 4;
  const HostKids siblings = HostKids::Around(node.hostNode_);
  for (int distance = 0; distance <= kNear && node.lastIndex_ >= 0; ++distance)
    for (const int index : {node.lastIndex_ - distance, node.lastIndex_ + distance})
      if (siblings.At(index) == node.hostNode_) return node.lastIndex_ = index;

  // Whoever asks for one node asks for its siblings next.
  node.lastIndex_ = -1;
  for (int i = siblings.Count() - 1; i >= 0; --i) GetKid(siblings, i);
  return node.lastIndex_;
}

int CTagTree::GetIndexOf(CTagTreeNode& node) { return leaving_.node == &node ? leaving_.index : FindIndex(node); }

}  // namespace lumarch
