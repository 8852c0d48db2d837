#include "engine/order/structure_place.h"

#include "engine/content/content_marks.h"
#include "engine/content/object_container.h"
#include "engine/content/object_path.h"
#include "engine/order/item_structure.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/string_helpers.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;

bool IsOfType(const Node& element, std::initializer_list<std::string_view> types) {
  return IsOneOf(WideToUtf8(element->GetRoleMappedType()), types);
}

/// Holds whatever a document consists of.
bool IsGrouping(const Node& element) {
  return element->IsRoot() || IsOfType(element, {"Document", "DocumentFragment", "Part", "Art", "Sect", "Div", "Aside",
                                                 "NonStruct", "BlockQuote"});
}

TagNodeInsertPos BehindElement(CTagTree& tree, const Node& element) {
  const Node closed = tree.FindTypedAncestor(element);
  const Node last = closed ? closed : element;
  return {last->GetParentNode(), last, nullptr};
}

/// Behind the last tagged content in front of the position; without a parent when there is none. What is in front of a
/// form is in front of its content.
TagNodeInsertPos FindPlaceBehindContent(CTagTree& tree, QPD_Page* page, QPD_PageObjectHolder* list, uint64_t position) {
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
    if (listed.object == forms->back()) return FindPlaceBehindContent(tree, page, outer, listed.position);
  return {};
}

/// The content of the element begins with the object.
bool BeginsWith(const Node& reference, const PageObjectLocation& object) {
  if (reference->GetPrevSibling()) return false;
  const int mcid = GetObjectMCID(GetObjectAtLocation(object));
  for (const ListedObject& listed : ListObjects(object.holder))
    if (GetObjectMCID(listed.object) == mcid) return listed.position == object.position;
  return true;
}

}  // namespace

TagNodeInsertPos FindPlaceForObject(CTagTree& tree, int pageIndex, const PageObjectLocation& object, bool isCell) {
  const Node reference =
      tree.FindObjectContentRefRaw(PDFPageGetDict(object.page), object.holder, GetObjectAtLocation(object));
  if (!reference) {
    const TagNodeInsertPos place = FindPlaceBehindContent(tree, object.page, object.holder, object.position);
    return place.parent ? place : FindTopOfPage(tree, pageIndex);
  }
  const Node element = reference->GetParentNode();
  if (IsGrouping(element)) return {element, reference->GetPrevSibling(), nullptr};
  const Node parent = element->GetParentNode();
  const bool isInRow = isCell && IsOfType(parent, {"TR"});
  const Node closed = isInRow ? nullptr : tree.FindTypedAncestor(parent);
  if (closed) return {closed->GetParentNode(), closed, nullptr};
  return {parent, BeginsWith(reference, object) ? element->GetPrevSibling() : element, nullptr};
}

bool HasFixedParent(const Node& element) {
  return IsOfType(element, {"TR", "TH", "TD", "THead", "TBody", "TFoot", "LI", "Lbl", "LBody", "TOCI", "RB", "RT", "RP",
                            "WT", "WP"});
}

TagNodeInsertPos FindPlaceBehind(const Node& reference, const Node& moving) {
  const Node element = reference->GetParentNode();
  const bool isLast = element->GetLastChild() == reference;
  const bool isAmongKin = HasFixedParent(element) && moving->GetKind() == kStructElement && HasFixedParent(moving) &&
                          moving->GetParentNode() == element->GetParentNode();
  if (isAmongKin) return {element->GetParentNode(), element, nullptr};
  if (moving->GetParentNode() == element || !isLast || IsGrouping(element) || HasFixedParent(element))
    return {element, reference, nullptr};
  return {element->GetParentNode(), element, nullptr};
}

}  // namespace lumarch
