#include "engine/tagtree/tag_tree_impl.h"

#include <algorithm>
#include <utility>

#include "engine/tagtree/host_kids.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

CTagTree::~CTagTree() {
  if (root_) root_->document_ = nullptr;
}

std::shared_ptr<ITagTreeNode> CTagTree::GetRoot() {
  if (!root_ && hostTree_) root_ = std::make_shared<CTagTreeNode>(GetDocument());
  return root_;
}

std::shared_ptr<ITagTreeNode> CTagTree::CreateNodeWrapper(QPD_StructNode* handle) {
  return std::make_shared<CTagTreeNode>(handle);
}

bool CTagTree::ContainsNode(const std::shared_ptr<ITagTreeNode>& node) {
  return node && node->GetHostNode() && StructTreeContainsNode(hostTree_, node->GetHostNode());
}

void CTagTree::InsertChildNode(const std::shared_ptr<CTagTreeNode>& node, const std::shared_ptr<CTagTreeNode>& parent,
                               const std::shared_ptr<CTagTreeNode>& anchor) {
  if (!node || !parent || anchor == node) return;
  if (node->hostNode_ && !StructTreeContainsNode(hostTree_, node->hostNode_))
    LinkHostNode(node->hostNode_, *parent, anchor.get());
  std::shared_ptr<CTagTreeNode>& place = anchor ? anchor->nextSibling_ : parent->firstChild_;
  node->nextSibling_ = std::exchange(place, node);
  node->parent_ = parent;
  node->expectedIndex_ = anchor ? anchor->expectedIndex_ + 1 : 0;
}

void CTagTree::LinkHostNode(QPD_StructNode* node, const CTagTreeNode& parent, const CTagTreeNode* anchor) {
  QPD_StructElement* element = parent.GetElement();
  // A reference can hold no kids.
  if (!element && parent.hostNode_) return;
  const HostKids kids(hostTree_, element);
  kids.Insert(node, anchor ? kids.IndexOf(anchor->hostNode_, anchor->expectedIndex_) + 1 : 0);
}

bool CTagTree::ReloadChildren(const std::shared_ptr<ITagTreeNode>& node) {
  const auto parent = std::static_pointer_cast<CTagTreeNode>(node);
  if (!parent || !hostTree_ || (!parent->IsRoot() && !parent->GetElement())) return false;
  parent->firstChild_ = nullptr;
  const HostKids kids(hostTree_, parent->GetElement());
  const int count = kids.Count();
  std::shared_ptr<CTagTreeNode> previous;
  for (int i = 0; i < count; ++i) {
    const auto child = std::make_shared<CTagTreeNode>(kids.At(i));
    InsertChildNode(child, parent, previous);
    previous = child;
  }
  return true;
}

std::vector<int> CTagTree::GetIndexPath(QPD_StructNode* node) {
  std::vector<int> path;
  if (!node || !StructTreeContainsNode(hostTree_, node)) return path;
  while (node) {
    QPD_StructElement* parent = StructNodeGetParent(node);
    const int index = HostKids(hostTree_, parent).IndexOf(node);
    if (index < 0) return {};
    path.push_back(index);
    node = parent ? StructNodeFromElement(parent) : nullptr;
  }
  std::ranges::reverse(path);
  return path;
}

std::shared_ptr<ITagTreeNode> CTagTree::GetNodeByHandle(QPD_StructNode* handle) {
  const std::vector<int> path = GetIndexPath(handle);
  if (path.empty()) return nullptr;
  std::shared_ptr<IPDFTreeNode> node = GetRoot();
  for (const int index : path) {
    if (!node) return nullptr;
    node = node->GetFirstChild();
    for (int i = 0; i < index && node; ++i) node = node->GetNextSibling();
  }
  return std::static_pointer_cast<ITagTreeNode>(node);
}

std::shared_ptr<ITagTreeNode> CTagTree::FindNodeInSubtree(QPD_StructNode* handle,
                                                          const std::shared_ptr<ITagTreeNode>& start) {
  const auto top = start ? std::static_pointer_cast<CTagTreeNode>(start) : root_;
  if (!top || !handle) return nullptr;
  std::vector<CTagTreeNode*> waiting{top.get()};
  while (!waiting.empty()) {
    CTagTreeNode* node = waiting.back();
    waiting.pop_back();
    if (node->hostNode_ == handle) return node->shared_from_this();
    if (node->nextSibling_ && node != top.get()) waiting.push_back(node->nextSibling_.get());
    if (node->firstChild_) waiting.push_back(node->firstChild_.get());
  }
  return nullptr;
}

}  // namespace lumarch
