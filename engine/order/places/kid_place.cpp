#include "engine/order/places/kid_place.h"

#include <algorithm>

#include "engine/content/marked_objects.h"
#include "engine/content/provider_proxy.h"
#include "engine/content/reading_order.h"
#include "engine/order/pieces/page_references.h"
#include "engine/tagtree/annotation_places.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

namespace {

/// Returns the kid of the element that the content goes behind. `place` is where its page reads the content, and
/// `before` is what the page reads in front of it.
Node FindKidBefore(const TaggedPage& page, const Node& element, const ReadingOrder& order, int place,
                   const std::vector<PageObjectLocation>& before, const Nodes& moving = {}) {
  const auto stays = [&](const Node& node) {
    return std::ranges::none_of(moving, [&](const Node& one) { return IsWithin(node, one); });
  };
  for (const PageObjectLocation& object : before) {
    Node kid = FindReferenceTo(page.tree, object);
    if (!kid || kid == element || !IsWithin(kid, element) || !stays(kid)) continue;
    while (kid->GetParentNode() != element) kid = kid->GetParentNode();
    // Fields stay with their label, so the content goes behind them.
    for (Node next = GetNextSibling(kid); next && stays(next) && HoldsFieldsBefore(next, order, place);
         next = GetNextSibling(next))
      kid = next;
    return kid;
  }
  const auto isBefore = [&](const Node& reference) {
    const int index = reference->GetPageIndex();
    return index >= 0 && index < page.index;
  };
  Node kid = element->GetLastChild();
  while (kid && !(stays(kid) && FindReference(kid, isBefore))) kid = kid->GetPrevSibling();
  return kid;
}

}  // namespace

Node FindKidBefore(const TaggedPage& page, const Node& element, const PageObjectLocation& object) {
  const ReadingOrder order(page);
  return FindKidBefore(page, element, order, order.GetPart(object).place, order.GetBefore(object));
}

Node FindKidBefore(QPD_Document* document, const Node& element, const Nodes& moving) {
  const auto tree = FindTagTree(document);
  if (!tree || moving.empty()) return nullptr;
  const auto isOnPage = [](const Node& reference) { return reference->GetPageIndex() >= 0; };
  const Node first = FindReference(moving.front(), isOnPage);
  if (!first) return element->GetLastChild();
  const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(document, first->GetPageIndex());
  const ReadingOrder order(page.GetPage());
  const auto objects = MarkedObjects(page.GetPage()).FindListed(StructNodeGetMCR(first->GetHostNode()));
  const int place = objects.empty() ? order.FindPlace(first->GetReferencedObject()).value_or(0)
                                    : order.GetParts(objects[0].object)[0].place;
  return FindKidBefore({*tree, page.GetPage()}, element, order, place, order.GetBefore(place - 1), moving);
}

}  // namespace lumarch
