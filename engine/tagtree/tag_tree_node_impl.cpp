#include "engine/tagtree/tag_tree_node_impl.h"

#include <utility>
#include <vector>

#include "engine/tagtree/host_kids.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/struct_tree.h"

namespace lumarch {

CTagTreeNode::~CTagTreeNode() {
  // The first node to go releases all others: each of them only hands over what it owns.
  static std::vector<std::shared_ptr<CTagTreeNode>>* waiting = nullptr;
  if (waiting) {
    waiting->push_back(std::move(nextSibling_));
    waiting->push_back(std::move(firstChild_));
    return;
  }
  std::vector<std::shared_ptr<CTagTreeNode>> nodes;
  waiting = &nodes;
  nodes.push_back(std::move(nextSibling_));
  nodes.push_back(std::move(firstChild_));
  while (!nodes.empty()) {
    const std::shared_ptr<CTagTreeNode> node = std::move(nodes.back());
    nodes.pop_back();
  }
  waiting = nullptr;
}

std::shared_ptr<CTagTree> CTagTreeNode::GetTree() const {
  QPD_Document* document = document_;
  if (hostNode_)
    if (QPD_StructTree* tree = StructNodeGetTree(hostNode_)) document = StructTreeGetDocument(tree);
  return document ? GetTagTreeManagerImpl().FindTagTree(document, false, true) : nullptr;
}

QPD_StructElement* CTagTreeNode::GetElement() const { return hostNode_ ? StructNodeGetElement(hostNode_) : nullptr; }

int CTagTreeNode::GetKind() { return hostNode_ ? StructNodeGetKind(hostNode_) : -1; }

QPD_Dictionary* CTagTreeNode::GetNodeDict() {
  QPD_Object* object = hostNode_ ? StructNodeGetDict(hostNode_) : nullptr;
  return object ? PDFObjectGetDict(object) : nullptr;
}

uint32_t CTagTreeNode::GetChildCount() {
  if (IsRoot()) {
    const std::shared_ptr<CTagTree> tree = GetTree();
    return tree ? StructTreeCountKids(tree->GetStructTreeHandle()) : 0;
  }
  QPD_StructElement* element = GetElement();
  return element ? StructElementCountKids(element) : 0;
}

std::shared_ptr<IPDFTreeNode> CTagTreeNode::GetFirstChild() {
  if (firstChild_) return firstChild_;
  QPD_StructElement* element = GetElement();
  if (!element && !IsRoot()) return nullptr;
  const std::shared_ptr<CTagTree> tree = GetTree();
  if (!tree) return nullptr;
  if (QPD_StructNode* kid = HostKids(tree->GetStructTreeHandle(), element).At(0))
    tree->InsertChildNode(std::make_shared<CTagTreeNode>(kid), shared_from_this(), nullptr);
  return firstChild_;
}

std::shared_ptr<IPDFTreeNode> CTagTreeNode::GetNextSibling() {
  if (nextSibling_) return nextSibling_;
  const std::shared_ptr<CTagTreeNode> parent = parent_.lock();
  if (!parent || !hostNode_) return nullptr;
  const std::shared_ptr<CTagTree> tree = GetTree();
  if (!tree || !StructTreeContainsNode(tree->GetStructTreeHandle(), hostNode_)) return nullptr;
  const HostKids kids(tree->GetStructTreeHandle(), parent->GetElement());
  const int index = kids.IndexOf(hostNode_, expectedIndex_);
  if (index < 0) return nullptr;
  expectedIndex_ = index;
  if (QPD_StructNode* next = kids.At(index + 1))
    tree->InsertChildNode(std::make_shared<CTagTreeNode>(next), parent, shared_from_this());
  return nextSibling_;
}

std::shared_ptr<ITagTreeNode> CTagTreeNode::GetPrevSibling() {
  const std::shared_ptr<CTagTreeNode> parent = parent_.lock();
  if (!parent) return nullptr;
  // A node stands in its parent's chain behind all that come before it.
  for (std::shared_ptr<CTagTreeNode> kid = parent->firstChild_; kid; kid = kid->nextSibling_)
    if (kid->nextSibling_.get() == this) return kid;
  return nullptr;
}

std::shared_ptr<ITagTreeNode> CTagTreeNode::GetLastChild() {
  std::shared_ptr<IPDFTreeNode> last = GetFirstChild();
  while (last) {
    std::shared_ptr<IPDFTreeNode> next = last->GetNextSibling();
    if (!next) break;
    last = std::move(next);
  }
  return std::static_pointer_cast<ITagTreeNode>(last);
}

}  // namespace lumarch
