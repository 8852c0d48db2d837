/*
 * Answers what a node is and where it stands by asking the host and the current tree anew at each
 * call. Place and kids go through GetTree, which finds the tree by document and refuses one that
 * was built on another host structure. When there is no such tree, a query gives null, 0 or -1
 * instead of an error.
 */
#include "engine/tagtree/tag_tree_node_impl.h"

#include "engine/tagtree/host_kids.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/struct_tree.h"

namespace lumarch {

QPD_Document* CTagTreeNode::GetDocument() const {
  if (!hostNode_) return document_;
  const std::shared_ptr<CTagTree> tree = GetTree();
  return tree && StructTreeContainsNode(tree->GetStructTreeHandle(), hostNode_) ? tree->GetDocument() : nullptr;
}

std::shared_ptr<CTagTree> CTagTreeNode::GetTree() const {
  QPD_Document* document = hostNode_ ? StructTreeGetDocument(StructNodeGetTree(hostNode_)) : document_;
  const auto tree = FindTagTree(document);
  // The document may have got a new structure since this node was made. FindTagTree then finds the
  // new tree, and a node of the old one must not look for its kids or place there.
  const bool isOfOldStructure = tree && hostNode_ && tree->GetStructTreeHandle() != StructNodeGetTree(hostNode_);
  return isOfOldStructure ? nullptr : tree;
}

QPD_StructElement* CTagTreeNode::GetElement() const { return StructNodeGetElement(hostNode_); }

int CTagTreeNode::GetKind() { return StructNodeGetKind(hostNode_); }

QPD_Dictionary* CTagTreeNode::GetNodeDict() { return PDFObjectGetDict(StructNodeGetDict(hostNode_)); }

std::shared_ptr<IPDFTreeNode> CTagTreeNode::GetParent() {
  const std::shared_ptr<CTagTree> tree = hostNode_ ? GetTree() : nullptr;
  return tree ? tree->GetParentOf(*this) : nullptr;
}

uint32_t CTagTreeNode::GetChildCount() {
  const std::shared_ptr<CTagTree> tree = GetTree();
  return tree ? tree->GetKidsOf(*this).Count() : 0;
}

std::shared_ptr<ITagTreeNode> CTagTreeNode::GetChild(int index) {
  const std::shared_ptr<CTagTree> tree = GetTree();
  return tree ? tree->GetKid(tree->GetKidsOf(*this), index) : nullptr;
}

// Without kids this asks for index -1, so GetKid has to cope with an index out of range.
// GetSibling needs the same at both ends.
std::shared_ptr<ITagTreeNode> CTagTreeNode::GetLastChild() { return GetChild(static_cast<int>(GetChildCount()) - 1); }

std::shared_ptr<ITagTreeNode> CTagTreeNode::GetSibling(int distance) {
  const std::shared_ptr<CTagTree> tree = hostNode_ ? GetTree() : nullptr;
  const int index = tree ? tree->FindIndex(*this) : -1;
  // A negative index has to be caught before the distance is added: -1 + 1 would give 0 and return
  // the first kid as the next sibling.
  return index >= 0 ? tree->GetKid(HostKids::Around(hostNode_), index + distance) : nullptr;
}

int CTagTreeNode::GetIndex() {
  const std::shared_ptr<CTagTree> tree = hostNode_ ? GetTree() : nullptr;
  return tree ? tree->GetIndexOf(*this) : -1;
}

}  // namespace lumarch
