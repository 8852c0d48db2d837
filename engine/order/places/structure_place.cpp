#include "engine/order/places/structure_place.h"

#include <algorithm>
#include <limits>
#include <optional>
#include <set>

#include "engine/content/content_marks.h"
#include "engine/content/object_container.h"
#include "engine/content/reading_order.h"
#include "engine/content/rects.h"
#include "engine/order/pieces/page_references.h"
#include "engine/order/places/cell_contents.h"
#include "engine/order/places/field_place.h"
#include "engine/order/places/kid_place.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tree_position.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

/// Whether most of the narrower box stands above or below the other one.
bool AreInOneColumn(const FloatRect& a, const FloatRect& b) {
  const float common = std::min(a.right, b.right) - std::max(a.left, b.left);
  return 2 * common > std::min(FloatRectWidth(a), FloatRectWidth(b));
}

/// Returns the place behind the node. Browsers wrap each paragraph in elements without a meaning. What is read next is
/// no part of these.
TagNodeInsertPos PlaceBehind(Node last) {
  const auto isWrapper = [](const Node& element) {
    return IsOfType(element, {u"NonStruct"}) && IsGrouping(element->GetParentNode());
  };
  while (!GetNextSibling(last) && isWrapper(last->GetParentNode())) last = last->GetParentNode();
  return {last->GetParentNode(), last, nullptr};
}

/// Whether the object is the first that is heard of the element. The reference leads to the object. `placed` is another
/// object that is about to go in front of the element. Fields then don't count that belong to its words or to those
/// behind them.
bool BeginsWith(const TaggedPage& page, const Node& element, const Node& reference, const PageObjectLocation& object,
                const PageObjectLocation* placed = nullptr) {
  const PageReferences content(page);
  std::optional<ReadingOrder> order;
  const auto isPassed = [&](QPD_Dictionary* annotation) {
    if (!placed || !IsWidgetAnnotation(annotation)) return false;
    if (!order) order.emplace(page);
    return order->PrecedesLabel(annotation) || order->FindPlace(annotation).value_or(0) > order->GetPart(*placed).place;
  };
  const auto begins = [&](const Node& one) { return content.IsHeard(one) && !isPassed(one->GetReferencedObject()); };
  if (FindReference(element, begins) != reference) return false;
  const int mcid = GetObjectMCID(GetObjectAtLocation(object));
  for (const ListedObject& listed : ListObjects(object.list))
    if (GetObjectMCID(listed.object) == mcid && IsHeardThrough(reference, listed.object))
      return listed.position == object.position;
  return true;
}

/// Whether the element begins with something that the page reads before the object.
bool BeginsBefore(CTagTree& tree, const Node& element, const ReadingOrder& order, const PageObjectLocation& object) {
  const Nodes before = tree.GetNodesOfContentItem(order.GetBefore(object));
  const Nodes behind = tree.GetNodesOfContentItem(order.GetBehind(order.GetPart(object).place));
  const std::set<Node> ahead(before.begin(), before.end()), rest(behind.begin(), behind.end());
  return ahead.contains(
      FindReference(element, [&](const Node& one) { return ahead.contains(one) || rest.contains(one); }));
}

/// When the object begins a paragraph, returns the place in front of the rest of it. Without a parent when it begins
/// none, or is all of it.
TagNodeInsertPos FindPlaceBeforeRest(const TaggedPage& page, const ReadingOrder& order,
                                     const PageObjectLocation& object) {
  const auto isInBlock = [&, block = order.GetPart(object).block](const PageObjectLocation& other) {
    return block != 0 && order.GetPart(other).block == block;
  };
  const auto findHeard = [&](const PageObjectLocation& other) {
    const Node reference = isInBlock(other) ? FindReferenceTo(page.tree, other) : nullptr;
    return reference && IsHeardThrough(reference, GetObjectAtLocation(other)) ? reference : nullptr;
  };
  for (const PageObjectLocation& other : order.GetBefore(object))
    if (findHeard(other)) return {};
  for (const PageObjectLocation& other : order.GetBehind(order.GetPart(object).place)) {
    const Node reference = findHeard(other);
    if (!reference) continue;
    const Node element = reference->GetParentNode();
    const Node block = IsGrouping(element) ? reference : FindBlockAround(element);
    return {block->GetParentNode(),
            BeginsWith(page, block, reference, other, &object) ? block->GetPrevSibling() : block, nullptr};
  }
  return {};
}

/// Returns the paragraph or the like in which the object is heard. Null when nothing is heard of it, and when that
/// doesn't tell where the page is read.
Node FindHeard(const TaggedPage& page, const PageObjectLocation& object) {
  const Node reference = FindReferenceTo(page.tree, object);
  if (!reference) return nullptr;
  const Node element = reference->GetParentNode();
  // A drawn label tells where its item is, though nothing is heard of it.
  if (!IsHeardThrough(reference, GetObjectAtLocation(object)) && !IsOfType(element, {u"Lbl"})) return nullptr;
  if (!IsReadWithPage(element, page.index)) return nullptr;
  const Node note = FindAround(element, {u"Note"});
  return note ? note : IsGrouping(element) ? reference : FindBlockAround(element);
}

/// Returns the place behind the last content that is heard before the object; without a parent when there is none.
TagNodeInsertPos FindPlaceBehindContent(const TaggedPage& page, const ReadingOrder& order,
                                        const PageObjectLocation& object) {
  const FloatRect box = GetVisibleBox(GetObjectAtLocation(object));
  Node last, above, passed;
  float lowest = std::numeric_limits<float>::max();
  for (const PageObjectLocation& before : order.GetBefore(object)) {
    const FloatRect rect = GetVisibleBox(GetObjectAtLocation(before));
    const bool isAbove = before.list == object.list && rect.bottom > GetCentre(box).y && rect.bottom < lowest &&
                         AreInOneColumn(rect, box);
    const Node heard = last && !isAbove ? nullptr : FindHeard(page, before);
    if (!heard || heard == passed) continue;
    // A picture that is set beside a text may be read before it and stand at its end.
    if (heard->GetKind() == kStructElement && !BeginsBefore(page.tree, heard, order, object)) {
      passed = heard;
      continue;
    }
    if (!last) last = heard;
    if (!isAbove) continue;
    above = heard;
    lowest = rect.bottom;
  }
  if (!last) return {};
  // A note in the margin may be read before the text that it stands beside, or behind that.
  return PlaceBehind(above && GetIndexPath(last) < GetIndexPath(above) ? above : last);
}

bool StandsBehind(const Node& node, const Node& sibling) {
  Node next = GetNextSibling(sibling);
  while (next && next != node) next = GetNextSibling(next);
  return next != nullptr;
}

/// The objects may be all that a text has on this page, because it only went on there by mistake. Then this returns the
/// place behind the later text that the page has in front of them. Without a parent for any other part, and where a
/// text goes on behind a picture or its caption.
TagNodeInsertPos FindPlaceOfTail(const TaggedPage& page, const Node& text,
                                 const std::vector<PageObjectLocation>& objects, const PageObjectLocation& first) {
  if (!IsTextType(text->GetRoleMappedType())) return {};
  const Nodes nodes = page.tree.GetNodesOfContentItem(objects);
  const std::set<Node> taken(nodes.begin(), nodes.end());
  const PageReferences content(page);
  const auto staysOnPage = [&](const Node& one) {
    return one->GetPageIndex() == page.index && content.IsHeard(one) && !taken.contains(one);
  };
  if (FindReference(text, staysOnPage)) return {};
  const TagNodeInsertPos place = FindPlaceBehindContent(page, ReadingOrder(page), first);
  const bool isInText = place.anchor && IsTextType(place.anchor->GetRoleMappedType()) &&
                        !IsOfType(place.anchor, {u"Caption"}) && StandsBehind(place.anchor, text);
  return isInText ? place : TagNodeInsertPos();
}

/// Returns the outermost list or note that consists of the objects. `takesFields`: fields in it go along and don't
/// count.
Node FindWholeGroup(CTagTree& tree, const std::vector<PageObjectLocation>& objects, bool takesFields) {
  const Nodes nodes = tree.GetNodesOfContentItem(objects);
  Nodes groups;
  for (Node above = nodes.empty() ? tree.GetRoot() : nodes.front(); !above->IsRoot(); above = above->GetParentNode())
    if (IsOfType(above, {u"L", u"TOC", u"Note"})) groups.push_back(above);
  if (groups.empty()) return nullptr;
  const PageReferences page({tree, objects.front().page});
  std::set<Node> references(nodes.begin(), nodes.end());
  if (takesFields)
    std::ranges::copy_if(CollectContentKids(groups.back()), std::inserter(references, references.end()),
                         [](const Node& reference) { return IsWidgetAnnotation(reference->GetReferencedObject()); });
  const auto isWhole = [&](const Node& group) { return page.ConsistsOf(group, references); };
  const auto outermost = std::find_if(groups.rbegin(), groups.rend(), isWhole);
  return outermost == groups.rend() ? nullptr : *outermost;
}

/// Returns the outermost list that ends with some of the objects, while others stand outside of it.
Node FindListBefore(CTagTree& tree, const std::vector<PageObjectLocation>& objects) {
  const Nodes nodes = tree.GetNodesOfContentItem(objects);
  Node list;
  for (Node above = nodes.empty() ? tree.GetRoot() : nodes.front(); !above->IsRoot(); above = above->GetParentNode())
    if (IsOfType(above, {u"L", u"TOC"})) list = above;
  if (!list || std::ranges::all_of(nodes, [&](const Node& node) { return IsWithin(node, list); })) return nullptr;
  const PageReferences page({tree, objects.front().page});
  Nodes heard = CollectContentKids(list);
  std::erase_if(heard, [&](const Node& reference) { return !page.IsHeard(reference); });
  return !heard.empty() && std::ranges::count(nodes, heard.back()) > 0 ? list : nullptr;
}

/// Returns the last thing that was taken out of the table or picture before and is read in front of the object. Without
/// one it returns the table or picture itself.
Node FindLastTakenOut(CTagTree& tree, const Node& block, const PageObjectLocation& object) {
  const Node parent = block->GetParentNode();
  for (const PageObjectLocation& before : ReadingOrder(object.page).GetBefore(object)) {
    Node kid = FindReferenceTo(tree, before);
    if (!kid || IsWithin(kid, block) || !IsHeardThrough(kid, GetObjectAtLocation(before))) continue;
    if (!IsWithin(kid, parent)) return block;
    while (kid->GetParentNode() != parent) kid = kid->GetParentNode();
    return StandsBehind(kid, block) ? kid : block;
  }
  return block;
}

const PageObjectLocation& FindFirstHeard(CTagTree& tree, const std::vector<PageObjectLocation>& objects, bool isCell) {
  const auto decides = [&](const PageObjectLocation& object) {
    const Node reference = FindReferenceTo(tree, object);
    return IsHeardThrough(reference, GetObjectAtLocation(object)) &&
           (!isCell || (reference && FindCellAround(reference)));
  };
  const auto first = std::ranges::find_if(objects, decides);
  return first == objects.end() ? objects.front() : *first;
}

}  // namespace

TagNodeInsertPos FindPlaceInCell(const TaggedPage& page, const Node& cell, const PageObjectLocation& object) {
  const Node reference = FindReferenceTo(page.tree, object);
  if (!reference || !IsWithin(reference, cell)) return {cell, FindKidBefore(page, cell, object), nullptr};
  Node kid = reference;
  while (kid->GetParentNode() != cell) kid = kid->GetParentNode();
  return {cell, BeginsWith(page, kid, reference, object) ? kid->GetPrevSibling() : kid, nullptr};
}

TagNodeInsertPos FindPlaceForContent(const TaggedPage& page, const std::vector<PageObjectLocation>& objects,
                                     NewElement kind) {
  const bool isCell = kind == NewElement::kCell;
  const PageObjectLocation& object = FindFirstHeard(page.tree, objects, isCell);
  const Node reference = FindReferenceTo(page.tree, object);
  if (!reference) {
    const ReadingOrder order(page);
    TagNodeInsertPos place = FindPlaceBeforeRest(page, order, object);
    if (!place.parent) place = FindPlaceBehindContent(page, order, object);
    if (!place.parent) place = FindTopOfPage(page);
    place = PassFieldsBefore(page, place, order, order.GetPart(object).place);
    const Node cell = isCell ? FindCellAround(place.parent) : nullptr;
    return cell ? TagNodeInsertPos{cell->GetParentNode(), cell, nullptr} : place;
  }
  const Node element = reference->GetParentNode();
  if (IsGrouping(element)) return {element, reference->GetPrevSibling(), nullptr};
  if (const Node cell = isCell ? FindCellAround(element) : nullptr) {
    const Node row = cell->GetParentNode();
    return {row, FindKidBefore(page, row, object), nullptr};
  }
  const Node group = isCell ? nullptr : FindWholeGroup(page.tree, objects, kind == NewElement::kParagraph);
  if (group && FindBlockAround(group) == group) return {group->GetParentNode(), group, nullptr};
  if (const Node list = isCell ? nullptr : FindListBefore(page.tree, objects))
    return {list->GetParentNode(), list, nullptr};
  if (const Node entry = FindAround(element, {u"TOCI"})) {
    Node kid = reference;
    while (kid->GetParentNode() != entry) kid = kid->GetParentNode();
    return {entry, BeginsWith(page, kid, reference, object) ? kid->GetPrevSibling() : kid, nullptr};
  }
  const Node former = FindBlockAround(element);
  if (BeginsWith(page, former, reference, object)) return {former->GetParentNode(), former->GetPrevSibling(), nullptr};
  if (const TagNodeInsertPos place = FindPlaceOfTail(page, former, objects, object); place.parent) return place;
  const bool isText = IsTextType(former->GetRoleMappedType());
  return {former->GetParentNode(), isText ? former : FindLastTakenOut(page.tree, former, object), nullptr};
}

}  // namespace lumarch
