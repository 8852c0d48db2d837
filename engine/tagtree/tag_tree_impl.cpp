#include "engine/tagtree/tag_tree_impl.h"

#include <algorithm>
#include <cstdlib>

#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

// A few edits in front of a node move it by at most so many places.
constexpr int kNear = 4;

/// Looks for the node around the place and returns its index; -1 when it is farther away.
int FindNear(const HostKids& siblings, QPD_StructNode* node, int place) {
  for (int distance = 0; distance <= kNear && place >= 0; ++distance)
    for (const int index : {place - distance, place + distance})
      if (siblings.At(index) == node) return index;
  return -1;
}

}  // namespace

void CTagTree::Detach() {
  hostTree_.Reset(nullptr);
  // A root that is being deleted stays the root until all handlers were told.
  if (root_ && leaving_.node != root_.get()) root_->document_ = nullptr;
}

CTagTree::Node CTagTree::GetRoot() {
  if (!root_) root_ = std::make_shared<CTagTreeNode>(GetDocument());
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
  const HostKids siblings = HostKids::Around(node.hostNode_);
  node.lastIndex_ = FindNear(siblings, node.hostNode_, node.lastIndex_);
  // Nodes that go or come one after the other stand near each other.
  for (size_t i = 0; i < recentIndexes_.size() && node.lastIndex_ < 0; ++i)
    node.lastIndex_ = FindNear(siblings, node.hostNode_, recentIndexes_[i]);
  // All siblings are reached now, because they will be asked for next.
  if (node.lastIndex_ < 0)
    for (int i = siblings.Count() - 1; i >= 0; --i) GetKid(siblings, i);

  const auto isNear = [&](int recent) { return std::abs(recent - node.lastIndex_) <= kNear; };
  const auto replaced = std::find_if(recentIndexes_.begin(), recentIndexes_.end() - 1, isNear);
  std::shift_right(recentIndexes_.begin(), replaced + 1, 1);
  return recentIndexes_.front() = node.lastIndex_;
}

int CTagTree::GetIndexOf(CTagTreeNode& node) { return leaving_.node == &node ? leaving_.index : FindIndex(node); }

}  // namespace lumarch
