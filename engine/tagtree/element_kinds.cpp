/*
 * Answers questions about nodes of the structure from their role-mapped types, their kids and the
 * elements around them, without changing anything. Some functions only test a type, some climb
 * through the parents, and some walk down to the references. A climb that wants the outermost
 * match goes on to the top and keeps the last one; one that wants the innermost stops at the
 * first. `FindOutermostWrapper` joins these tests to tell how much around a node exists for that
 * node alone.
 */
#include "engine/tagtree/element_kinds.h"

#include <algorithm>

#include "engine/content/marked_content.h"
#include "engine/tagtree/row_spans.h"
#include "engine/tagtree/tag_tree_node.h"
#include "platform/interface/geometry.h"
#include "platform/interface/heading_level.h"
#include "platform/interface/inline_types.h"
#include "platform/interface/nested_types.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

using Node = ITagTree::Node;

namespace {

// A template, so that wide and narrow type names share one list. The characters are compared one
// by one, across both widths.
template <typename Text>
bool IsTypeOfText(const Text& type) {
  constexpr std::string_view kTypes[] = {"P", "H", "Caption"};
  return HeadingLevel(type) || std::ranges::any_of(kTypes, [&](auto one) { return std::ranges::equal(one, type); });
}

/// Whether the element is empty without that kid. In a row, empty cells don't count.
bool HoldsNothingElse(const Node& element, const Node& kid) {
  if (element->GetChildCount() == 1) return true;
  if (!IsTableRow(element->GetHostNode())) return false;
  for (int i = 0; const Node other = element->GetChild(i); ++i)
    if (other != kid && !IsEmpty(other)) return false;
  return true;
}

}  // namespace

bool IsOfType(const Node& element, std::initializer_list<std::u16string_view> types) {
  return std::ranges::find(types, element->GetRoleMappedType()) != types.end();
}

bool IsGrouping(const Node& element) {
  const bool holdsAnything =
      element->IsRoot() || IsOfType(element, {u"Document", u"DocumentFragment", u"Part", u"Art", u"Sect", u"Div",
                                              u"Aside", u"NonStruct", u"BlockQuote"});
  // Climbs from the element itself and stops at the first one that takes no blocks or belongs in a
  // certain parent. Only a climb that gets past the top makes it a grouping: a Sect in a Div
  // passes, a Div in a P or in a table cell does not.
  Node above = holdsAnything ? element : nullptr;
  while (above && !TakesNoBlocks(above) && !HasFixedParent(above)) above = above->GetParentNode();
  return holdsAnything && !above;
}

bool IsInline(const Node& element) { return IsInlineType(element->GetRoleMappedType()); }

bool IsTextType(const std::u16string& type) { return IsTypeOfText(type); }
bool IsTextType(const std::string& type) { return IsTypeOfText(type); }

bool TakesNoBlocks(const Node& element) {
  return IsInline(element) || IsTextType(element->GetRoleMappedType()) ||
         IsOfType(element, {u"Table", u"TOC", u"Figure", u"Formula"});
}

bool HasFixedParent(const Node& element) {
  // A label may stand in notes and headings too, but it belongs to the one that it is in.
  const NestedType* nested = FindNestedType(element->GetRoleMappedType());
  return IsOfType(element, {u"Lbl"}) || (nested && !nested->parents.empty());
}

bool HasFixedKids(const Node& element) {
  const NestedType* nested = FindNestedType(element->GetRoleMappedType());
  return nested && !nested->kids.empty();
}

bool KeepsItsPlace(const Node& element) {
  QPD_StructNode* node = element->GetHostNode();
  // A cell counts only when its parent really is a row. One that has strayed elsewhere is treated
  // like other elements.
  const bool isInRow = IsTableRow(StructNodeFromElement(StructNodeGetParent(node)));
  return (isInRow && IsTableCell(node)) || IsSpannedFromAbove(node);
}

// Doesn't stop at the first match. A P in a table cell gives the Table, but a P in a plain list
// gives the P, because L is not among the types that take no blocks.
Node FindBlockAround(const Node& element) {
  Node outermost = element;
  for (Node above = element; above; above = above->GetParentNode())
    if (TakesNoBlocks(above)) outermost = above;
  return outermost;
}

Node FindAround(Node node, std::initializer_list<std::u16string_view> types) {
  while (node && !IsOfType(node, types)) node = node->GetParentNode();
  return node;
}

Node FindTableOrList(const Node& node) {
  Node outermost;
  for (Node above = node; above; above = above->GetParentNode())
    if (IsOfType(above, {u"Table", u"L", u"TOC"})) outermost = above;
  return outermost;
}

Node FindReference(const Node& node, const std::function<bool(const Node&)>& accepts) {
  // A reference ends its branch, accepted or not. A node without a host node is searched through
  // its kids, whatever its kind.
  if (node->GetHostNode() && node->GetKind() != kStructElement) return accepts(node) ? node : nullptr;
  for (int i = 0; const Node kid = node->GetChild(i); ++i)
    if (const Node found = FindReference(kid, accepts)) return found;
  return nullptr;
}

ITagTree::Nodes CollectContentKids(const Node& node) {
  ITagTree::Nodes references;
  // Refusing each reference keeps the search going, so that it visits all of them in order; its
  // result is of no use here.
  FindReference(node, [&](const Node& reference) {
    references.push_back(reference);
    return false;
  });
  return references;
}

bool HasContent(const Node& node) {
  return FindReference(node, [](const Node&) { return true; }) != nullptr;
}

bool StandsForItself(QPD_StructElement* element) {
  if (!HostText(StructElementGetText, element, kStructActualText).empty()) return true;
  // The alternate text of a paragraph describes content that is gone, but a figure can be heard by it.
  const std::string type = GetMappedType(element);
  // From here on only figures and formulas are left. For them an alternate text or a layout box
  // that isn't empty is enough.
  if (type != "Figure" && type != "Formula") return false;
  return !HostText(StructElementGetText, element, kStructAlternateText).empty() ||
         !FloatRectIsEmpty(GetLayoutBox(element));
}

bool HasMathMLElements(QPD_StructElement* element) {
  if (GetMappedType(element) != "Formula") return false;
  // Looks at direct kids only. Name and namespace must both fit: a "math" without a namespace or
  // in another one doesn't count.
  for (int i = StructElementCountKids(element) - 1; i >= 0; --i) {
    QPD_StructElement* kid = StructNodeGetElement(StructElementGetKid(element, i));
    if (!kid || HostBytes(StructElementGetType, kid) != "math") continue;
    QPD_StructNamespace* nameSpace = StructElementGetNamespace(kid);
    if (nameSpace && HostText(StructNamespaceGetURI, nameSpace) == u"http://www.w3.org/1998/Math/MathML") return true;
  }
  return false;
}

// A reference is never empty, even if it shows nothing. An element without kids is, unless it
// stands for itself.
bool IsEmpty(const Node& node) {
  if (node->GetKind() != kStructElement || StandsForItself(StructNodeGetElement(node->GetHostNode()))) return false;
  for (int i = 0; const Node kid = node->GetChild(i); ++i)
    if (!IsEmpty(kid)) return false;
  return true;
}

Node GetNextSibling(const Node& node) { return std::static_pointer_cast<ITagTreeNode>(node->GetNextSibling()); }

bool IsLinkAnnotation(QPD_Dictionary* annotation) {
  return HostBytes(PDFDictionaryGetString, annotation, "Subtype") == "Link";
}

bool IsWidgetAnnotation(QPD_Dictionary* annotation) {
  return HostBytes(PDFDictionaryGetString, annotation, "Subtype") == "Widget";
}
bool IsPopupAnnotation(QPD_Dictionary* annotation) {
  return HostBytes(PDFDictionaryGetString, annotation, "Subtype") == "Popup";
}
// Popups get "Annot" like the rest, so a caller that treats them differently has to ask
// `IsPopupAnnotation` itself.
const char16_t* GetTypeOfAnnotation(QPD_Dictionary* annotation) {
  if (IsWidgetAnnotation(annotation)) return u"Form";
  return IsLinkAnnotation(annotation) ? u"Link" : u"Annot";
}

bool IsSameNode(const Node& a, const Node& b) {
  return a && b && a->GetHostNode() == b->GetHostNode() && a->IsRoot() == b->IsRoot();
}

bool IsWithin(Node node, const Node& top) {
  while (node && !IsSameNode(node, top)) node = node->GetParentNode();
  return node != nullptr;
}

Node FindOutermostWrapper(const Node& node, QPD_StructNode* stop) {
  Node outermost = node;
  // An element that keeps its place is passed but not taken, and the climb goes on above it. Take
  // a P alone in its cell, in a row whose other cells are empty: the cell is passed, then the row
  // is returned, unless cells above reach into it or the table around it holds nothing else
  // either.
  for (Node below = node, above = node->GetParentNode(); above; below = above, above = below->GetParentNode()) {
    if (above->IsRoot() || above->GetHostNode() == stop || !HoldsNothingElse(above, below)) break;
    if (!KeepsItsPlace(above)) outermost = above;
  }
  return outermost;
}

}  // namespace lumarch
