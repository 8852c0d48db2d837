#include "engine/order/structure_place.h"

#include "engine/content/content_marks.h"
#include "engine/content/object_container.h"
#include "engine/content/object_path.h"
#include "engine/tagtree/element_kinds.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;

TagNodeInsertPos BehindElement(CTagTree& tree, const Node& element) {
  const Node closed = tree.FindTypedAncestor(element);
  const Node last = closed ? closed : element;
  return {last->GetParentNode(), last, nullptr};
}

/// Behind the last tagged content in front of the position; without a parent when there is none. What is in front of a
/// form is in front of its content.
TagNodeInsertPos FindPlaceBehindContent(CTagTree& tree, const PageObjectLocation& object) {
  auto [page, list, position] = object;
  ObjectContainerGetPrev(list, &position);
  while (const uint64_t current = position) {
    ObjectContainerGetPrev(list, &position);
    const ITagTree::Nodes references = tree.GetNodesOfContentItem({{page, list, current}});
    if (references.empty()) continue;
    const Node element = references.back()->GetParentNode();
    return IsGrouping(element) ? TagNodeInsertPos{element, references.back(), nullptr} : BehindElement(tree, element);
  }
  const auto forms = FindEnclosingForms(page, list);
  if (!forms || forms->empty()) return {};
  QPD_PageObjectHolder* outer =
      forms->size() > 1 ? GetFormObjects((*forms)[forms->size() - 2]) : PDFPageGetObjectHolder(page);
  for (const ListedObject& listed : ListObjects(outer))
    if (listed.object == forms->back()) return FindPlaceBehindContent(tree, {page, outer, listed.position});
  return {};
}

/// The element that says what the content of a reference is. Browsers put the text of a paragraph or a heading into a
/// "NonStruct", which is no place for another one.
Node FindOwner(const Node& reference, bool isCell) {
  Node owner = reference->GetParentNode();
  while (IsOfType(owner, {u"NonStruct"})) owner = owner->GetParentNode();
  return IsGrouping(owner) || (HasFixedParent(owner) && !isCell) ? reference->GetParentNode() : owner;
}

/// The content of the element begins with the object, which the reference stands for.
bool BeginsWith(const Node& element, const Node& reference, const PageObjectLocation& object) {
  if (FindReference(element, [](const Node&) { return true; }) != reference) return false;
  const int mcid = GetObjectMCID(GetObjectAtLocation(object));
  for (const ListedObject& listed : ListObjects(object.list))
    if (GetObjectMCID(listed.object) == mcid) return listed.position == object.position;
  return true;
}

/// The nearest kid of a row.
Node FindCellAround(Node node) {
  while (!node->IsRoot() && !IsOfType(node->GetParentNode(), {u"TR"})) node = node->GetParentNode();
  return node->IsRoot() ? nullptr : node;
}

}  // namespace

TagNodeInsertPos FindPlaceForObject(CTagTree& tree, int pageIndex, const PageObjectLocation& object, NewElement kind) {
  const bool isCell = kind == NewElement::kCell;
  const Node reference =
      tree.FindObjectContentRefRaw(PDFPageGetDict(object.page), object.list, GetObjectAtLocation(object));
  if (!reference) {
    const TagNodeInsertPos place = FindPlaceBehindContent(tree, object);
    return place.parent ? place : FindTopOfPage(tree, pageIndex);
  }
  const Node element = FindOwner(reference, isCell);
  if (IsGrouping(element)) return {element, reference->GetPrevSibling(), nullptr};
  if (const Node cell = isCell ? FindCellAround(element) : nullptr)
    return {cell->GetParentNode(), BeginsWith(cell, reference, object) ? cell->GetPrevSibling() : cell, nullptr};
  const Node parent = element->GetParentNode();
  const Node closed = tree.FindTypedAncestor(parent);
  if (closed) return {closed->GetParentNode(), closed, nullptr};
  return {parent, BeginsWith(element, reference, object) ? element->GetPrevSibling() : element, nullptr};
}

}  // namespace lumarch
