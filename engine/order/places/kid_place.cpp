#include "engine/order/places/kid_place.h"

#include <algorithm>
#include <set>

#include "engine/content/marked_objects.h"
#include "engine/content/object_container.h"
#include "engine/content/provider_proxy.h"
#include "engine/content/reading_order.h"
#include "engine/order/pieces/page_references.h"
#include "engine/tagtree/annotation_places.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "engine/tagtree/tagged_prints.h"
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
  const PageReferences content(page);
  // What is printed on fields may be tagged behind all text, so it doesn't tell the place either.
  std::set<QPD_PageObject*> prints;
  for (const TaggedPrint& print : FindTaggedPrints(page.tree, page)) prints.insert(GetObjectAtLocation(print.location));
  Node last;
  // Kids that the content is read behind. Those that say nothing, such as a drawn bullet, count only where they show
  // something between the last words and the place.
  std::set<Node> passed;
  for (const PageObjectLocation& object : before) {
    const Node reference = FindReferenceTo(page.tree, object);
    if (!reference || reference == element || !IsWithin(reference, element) || !stays(reference) ||
        prints.contains(GetObjectAtLocation(object)))
      continue;
    Node kid = reference;
    while (kid->GetParentNode() != element) kid = kid->GetParentNode();
    // Browsers paint the lines and grounds of a table or text far in front of it, so they don't tell its place.
    const bool isHeard = IsHeardThrough(reference, GetObjectAtLocation(object));
    if (isHeard || (!last && content.ConsistsOf(kid, {}))) passed.insert(kid);
    if (isHeard && !last) last = kid;
  }
  const auto isBefore = [&](const Node& reference) {
    const int index = reference->GetPageIndex();
    return index >= 0 && index < page.index;
  };
  if (!last) {
    last = element->GetLastChild();
    while (last && !(stays(last) && FindReference(last, isBefore))) last = last->GetPrevSibling();
  }
  // A picture beside texts is read behind them, but may stand in front of them. Fields stay with their label.
  const auto isPassed = [&](const Node& kid) {
    return stays(kid) && (passed.contains(kid) || HoldsFieldsBefore(kid, order, place));
  };
  for (Node next = last ? GetNextSibling(last) : element->GetChild(0); next && isPassed(next);
       next = GetNextSibling(next))
    last = next;
  return last;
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
  Node first = FindReference(moving.front(), isOnPage);
  if (!first) return element->GetLastChild();
  const int pageIndex = first->GetPageIndex();
  const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(document, pageIndex);
  const PageReferences content({*tree, page.GetPage()});
  const auto isHeard = [&](const Node& one) { return one->GetPageIndex() == pageIndex && content.IsHeard(one); };
  if (const Node heard = FindReference(moving.front(), isHeard)) first = heard;
  const ReadingOrder order(page.GetPage());
  auto objects = MarkedObjects(page.GetPage()).FindListed(StructNodeGetMCR(first->GetHostNode()));
  // Browsers paint the line under a link before its words.
  std::ranges::stable_partition(objects, [&](const auto& one) { return IsHeardThrough(first, one.object); });
  const int place = objects.empty() ? order.FindPlace(first->GetReferencedObject()).value_or(0)
                                    : order.GetParts(objects[0].object)[0].place;
  return FindKidBefore({*tree, page.GetPage()}, element, order, place, order.GetBefore(place - 1), moving);
}

}  // namespace lumarch
