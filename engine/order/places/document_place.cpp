#include "engine/order/places/document_place.h"

#include <span>

#include "engine/order/places/new_page_place.h"
#include "engine/order/places/text_parter.h"
#include "engine/tagtree/element_kinds.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

bool IsReferenceOn(const Node& node, int pageIndex) {
  return node && node->GetKind() != kStructElement && node->GetPageIndex() == pageIndex;
}

/// Returns the index of the first element with content of its own on the page. The elements come with those around
/// them, in document order.
size_t FindFirstWithContent(std::span<const Node> elements, int pageIndex) {
  size_t first = 0;
  while (first + 1 < elements.size() && elements[first + 1]->GetParentNode() == elements[first] &&
         !IsReferenceOn(elements[first + 1]->GetPrevSibling(), pageIndex))
    ++first;
  return first;
}

bool BeginsBefore(Node element, int pageIndex) {
  while (const Node kid = element->GetChild(0)) element = kid;
  const int page = element->GetPageIndex();
  return page >= 0 && page < pageIndex;
}

/// Returns the paragraph, list, table or the like that the element is a part of.
Node GetOutermostClosed(const Node& element) {
  const Node list = FindTableOrList(element);
  return FindBlockAround(list ? list : element);
}

/// Returns what is read first on the page; empty for a page without structure.
Node FindFirstOn(const TaggedPage& page) {
  const Nodes elements = page.tree.EnumPageNodes(page);
  for (std::span<const Node> rest = elements; !rest.empty();) {
    const size_t first = FindFirstWithContent(rest, page.index);
    if (IsReadWithPage(rest[first], page.index)) return GetOutermostClosed(rest[first]);
    rest = rest.subspan(first + 1);
  }
  return nullptr;
}

}  // namespace

bool IsReadWithPage(const Node& element, int pageIndex) {
  const auto isOnPage = [](const Node& reference) { return reference->GetPageIndex() >= 0; };
  const auto findNext = [](const Node& node) { return FindNext({node->GetParentNode(), node, nullptr}); };
  for (Node next = findNext(IsGrouping(element) ? element : FindBlockAround(element)); next; next = findNext(next)) {
    // Notes don't tell: one stands behind its paragraph, which may go on over the page.
    const Node content = IsOfType(next, {u"Note"}) ? nullptr : FindReference(next, isOnPage);
    if (content) return content->GetPageIndex() >= pageIndex;
  }
  return true;
}

TagNodeInsertPos FindTopOfPage(const TaggedPage& page) {
  const Node first = FindFirstOn(page);
  if (!first) return FindPlaceOfNewPage(page.tree.GetRoot(), page.index);
  return {first->GetParentNode(), BeginsBefore(first, page.index) ? first : first->GetPrevSibling(), nullptr};
}

Node FindContinued(const TaggedPage& page) {
  const Node first = FindFirstOn(page);
  return first && BeginsBefore(first, page.index) ? first : nullptr;
}

bool CanBeParted(CTagTree& tree, const Node& element) {
  return !FindTableOrList(element) && !tree.FindTypedAncestor(element);
}

TagNodeInsertPos FindEndOfPage(const TaggedPage& page) {
  const Nodes elements = page.tree.EnumPageNodes(page);
  if (elements.empty()) return FindPlaceOfNewPage(page.tree.GetRoot(), page.index);
  const Node last = GetOutermostClosed(elements.back());
  return {last->GetParentNode(), last, nullptr};
}

TagNodeInsertPos OpenPlace(CTagTree& tree, const TagNodeInsertPos& place) {
  const auto& [parent, anchor, page] = place;
  if (parent->IsRoot() && parent->GetChildCount() == 0)
    return {tree.CreateNode({{parent, nullptr, nullptr}, u"", u"Document"}), nullptr, nullptr};
  // A label holds no blocks, so the place is in its item.
  if (IsOfType(parent, {u"Lbl"})) return OpenPlace(tree, {parent->GetParentNode(), parent, page});
  if (!IsOfType(parent, {u"LI"})) return place;
  // An item has only one body, even when something else stands between its parts.
  const auto isBody = [](const Node& kid) { return IsOfType(kid, {u"LBody"}); };
  for (Node kid = anchor; kid; kid = kid->GetPrevSibling())
    if (isBody(kid)) return {kid, kid->GetLastChild(), nullptr};
  for (Node kid = anchor ? anchor : parent->GetChild(0); kid; kid = GetNextSibling(kid))
    if (isBody(kid)) return {kid, nullptr, nullptr};
  return {tree.CreateNode({{parent, anchor, nullptr}, u"", u"LBody"}), nullptr, nullptr};
}

}  // namespace lumarch
