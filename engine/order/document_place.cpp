/*
 * Finds where new structure has to go to be heard first on a page. The elements of the page are
 * asked for, and then those of one page before another until some are found. On the page itself
 * the search goes down to the first element with content and out again to the block around it; on
 * an earlier page it takes the block of the last element. If there is nothing up to the first
 * page, the place is the start of the document.
 */
#include "engine/order/document_place.h"

#include "engine/content/provider_proxy.h"
#include "engine/tagtree/element_kinds.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

Nodes GetElementsOn(CTagTree& tree, int pageIndex) {
  const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(tree.GetDocument(), pageIndex);
  return tree.EnumPageNodes(page.GetPage());
}

bool IsReferenceOn(const Node& node, int pageIndex) {
  return node && node->GetKind() != kStructElement && node->GetPageIndex() == pageIndex;
}

/// The first one with content of its own. The elements come with those around them, in document order.
Node GetFirstWithContent(const Nodes& elements, int pageIndex) {
  // Goes down as long as the next element is a kid of this one and no content of the page stands
  // right before it. Document, Sect, P, P gives the first P, as the second is not its kid. The
  // list must not be empty.
  size_t first = 0;
  while (first + 1 < elements.size() && elements[first + 1]->GetParentNode() == elements[first] &&
         !IsReferenceOn(elements[first + 1]->GetPrevSibling(), pageIndex))
    ++first;
  return elements[first];
}

bool BeginsBefore(Node element, int pageIndex) {
  while (const Node kid = element->GetChild(0)) element = kid;
  const int page = element->GetPageIndex();
  // A first leaf with a negative page index does not count as being on an earlier page.
  return page >= 0 && page < pageIndex;
}

/// The paragraph, list, table or the like that the element is a part of.
Node GetOutermostClosed(CTagTree& tree, Node element) {
  if (const Node closed = tree.FindTypedAncestor(element)) element = closed;
  if (const Node list = FindTableOrList(element)) element = list;
  return FindBlockAround(element);
}

}  // namespace

TagNodeInsertPos FindTopOfPage(CTagTree& tree, int pageIndex) {
  for (int page = pageIndex; page >= 0; --page) {
    const Nodes elements = GetElementsOn(tree, page);
    if (elements.empty()) continue;
    if (page < pageIndex) {
      const Node last = GetOutermostClosed(tree, elements.back());
      return {last->GetParentNode(), last, nullptr};
    }
    const Node first = GetOutermostClosed(tree, GetFirstWithContent(elements, page));
    // Without a previous sibling the anchor is null, which puts the new structure first in the
    // parent.
    return {first->GetParentNode(), BeginsBefore(first, page) ? first : first->GetPrevSibling(), nullptr};
  }
  const Node root = tree.GetRoot();
  const Node top = root->GetChild(0);
  const bool isEmptyDocument = top && root->GetChildCount() == 1 && top->GetRoleMappedType() == u"Document";
  return {isEmptyDocument ? top : root, nullptr, nullptr};
}

}  // namespace lumarch
