// On which page a structure node lies.
#include <optional>

#include "engine/document/page_index.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_tree_node_impl.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/struct_tree.h"

namespace lumarch {

namespace {

constexpr int kNoPage = -1;
/// The answer of `Search` at marked content: only objects tell the page to show.
constexpr int kMarkedContent = -2;

using Node = std::shared_ptr<ITagTreeNode>;

/// Returns the page of the node and of all below it; `kNoPage` when there are several, nothing when there is none.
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

/// Returns the page of the first object in the node that has one.
int FindPageOfObject(const Node& node) {
  const Node object = FindReference(node, [](const Node& reference) {
    return reference->GetKind() == kStructObjectReference && reference->GetPageIndex() != kNoPage;
  });
  return object ? object->GetPageIndex() : kNoPage;
}

enum class Direction { kBackward, kForward };

Node GetSibling(const Node& node, Direction direction) {
  return direction == Direction::kForward ? GetNextSibling(node) : node->GetPrevSibling();
}

/// Returns the next node when there is nothing below this one: its sibling, or that of its parent.
Node GetNeighbour(const Node& node, Direction direction) {
  if (const Node sibling = GetSibling(node, direction)) return sibling;
  const Node parent = node->GetParentNode();
  return parent ? GetSibling(parent, direction) : nullptr;
}

/// Returns the page of the first content that is met from the node in that direction.
int Search(Node node, Direction direction) {
  while (node) {
    if (node->GetKind() == kStructObjectReference) return node->GetPageIndex();
    if (node->GetKind() == kStructMarkedContent) return kMarkedContent;
    const Node inner = direction == Direction::kForward ? node->GetChild(0) : node->GetLastChild();
    node = inner ? inner : GetNeighbour(node, direction);
  }
  return kNoPage;
}

}  // namespace

int CTagTreeNode::GetPageIndex() { return hostNode_ ? FindOnlyPage(hostNode_).value_or(kNoPage) : kNoPage; }

int CTagTreeNode::GetEffectivePageIndex() {
  const Node self = shared_from_this();
  if (const int page = FindPageOfObject(self); page != kNoPage) return page;

  const Node before = GetNeighbour(self, Direction::kBackward);
  if (!before) return kNoPage;
  const int page = Search(before, Direction::kBackward);
  return page != kNoPage ? page : Search(GetNeighbour(self, Direction::kForward), Direction::kForward);
}

bool CTagTreeNode::SetPage(QPD_Page* page) {
  if (!hostNode_) return false;
  StructNodeSetPage(hostNode_, PDFPageGetDict(page));
  return true;
}

}  // namespace lumarch
