// On which page a structure node lies.
#include <optional>

#include "engine/document/page_index.h"
#include "engine/tagtree/host_kids.h"
#include "engine/tagtree/tag_tree_node_impl.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/struct_tree.h"

namespace lumarch {

namespace {

constexpr int kNoPage = -1;
/// Marked content lies on a page, but for showing a node only objects count.
constexpr int kMarkedContent = -2;

using Node = std::shared_ptr<ITagTreeNode>;

/// The page of the node and of everything below it; nothing when there are several or none.
std::optional<int> FindOnlyPage(QPD_StructNode* node) {
  if (QPD_Dictionary* page = StructNodeGetPage(node))
    return GetIndexOfPage(StructTreeGetDocument(StructNodeGetTree(node)), page);
  QPD_StructElement* element = StructNodeGetElement(node);
  std::optional<int> only;
  for (int i = StructElementCountKids(element) - 1; i >= 0; --i) {
    QPD_StructNode* kid = StructElementGetKid(element, i);
    const std::optional<int> page = FindOnlyPage(kid);
    if (!page || (*page < 0 && !StructNodeGetPage(kid))) continue;
    if (only && *only != *page) return kNoPage;
    only = page;
  }
  return only;
}

/// The page of the first object in the node.
int FindPageOfObject(const Node& node) {
  if (node->GetKind() == kStructObjectReference) return node->GetPageIndex();
  const int count = static_cast<int>(node->GetChildCount());
  for (int i = 0; i < count; ++i)
    if (const int page = FindPageOfObject(node->GetChild(i)); page != kNoPage) return page;
  return kNoPage;
}

/// Where the search goes on when there is nothing below a node: to the sibling, or to that of the parent.
template <typename GetSibling>
Node GetNeighbour(const Node& node, GetSibling getSibling) {
  if (const Node sibling = getSibling(node)) return sibling;
  const auto parent = node->GetParentNode();
  return parent ? getSibling(parent) : nullptr;
}

/// The page of the first content met, from the node in one direction.
template <typename GetInner, typename GetSibling>
int Search(Node node, GetInner getInner, GetSibling getSibling) {
  while (node) {
    if (node->GetKind() == kStructObjectReference) return node->GetPageIndex();
    if (node->GetKind() == kStructMarkedContent) return kMarkedContent;
    const Node inner = getInner(node);
    node = inner ? inner : GetNeighbour(node, getSibling);
  }
  return kNoPage;
}

}  // namespace

int CTagTreeNode::GetPageIndex() { return hostNode_ ? FindOnlyPage(hostNode_).value_or(kNoPage) : kNoPage; }

int CTagTreeNode::GetEffectivePageIndex() {
  const Node self = shared_from_this();
  if (const int page = FindPageOfObject(self); page != kNoPage) return page;

  const auto previous = [](const Node& node) { return node->GetPrevSibling(); };
  const auto next = [](const Node& node) { return std::static_pointer_cast<ITagTreeNode>(node->GetNextSibling()); };
  const Node before = GetNeighbour(self, previous);
  if (!before) return kNoPage;
  const int page = Search(
      before, [](const Node& node) { return node->GetLastChild(); }, previous);
  if (page != kNoPage) return page;
  return Search(
      GetNeighbour(self, next), [](const Node& node) { return node->GetChild(0); }, next);
}

bool CTagTreeNode::SetPage(QPD_Page* page) {
  if (!hostNode_) return false;
  StructNodeSetPage(hostNode_, PDFPageGetDict(page));
  return true;
}

}  // namespace lumarch
