/*
 * Works out how the structure tree covers the content of one page. The constructor walks the
 * page's objects once and sorts their references into two sets: those that lead to something
 * visible, and those that lead to more than drawings and icons. The queries answer from these
 * sets, so they describe the page as it was then, and an edit of the content calls for a new
 * instance. Silence is decided first, hearing builds on it, and the climb from references to whole
 * elements builds on hearing.
 */
#include "engine/order/pieces/page_references.h"

#include <algorithm>
#include <map>

#include "engine/content/marked_content.h"
#include "engine/content/object_container.h"
#include "engine/content/object_path.h"
#include "engine/content/text_measures.h"
#include "engine/order/pieces/content_piece.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/figure_parts.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/text_object.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

bool IsVisible(QPD_PageObject* object) {
  const int type = PageObjectGetType(object);
  if (type == kPageObjectText) return !HoldsNothingVisible(object, 0, TextObjectCountChars(object));
  return type != kPageObjectEmptyMark;
}

/// Whether the object is an underline, a border or a ground, which say nothing by themselves.
bool IsDrawing(QPD_PageObject* object) {
  const int type = PageObjectGetType(object);
  // This and the enclosing function call each other, so forms are judged to any depth. A form is a
  // drawing when each object in it is invisible or a drawing itself; one word inside is enough to
  // make it content. An empty form counts as a drawing too, since all_of holds for an empty list.
  const auto isDrawn = [](const ListedObject& listed) { return !IsVisible(listed.object) || IsDrawing(listed.object); };
  return type == kPageObjectPath || type == kPageObjectShading ||
         (type == kPageObjectForm && std::ranges::all_of(ListObjects(GetFormObjects(object)), isDrawn));
}

/// Whether the drawings in the element count as content: it is a picture, or a text says what they are.
bool IsPicture(const Node& element) {
  return IsOfType(element, {u"Figure", u"Formula"}) || !element->GetText(kStructAlternateText).empty() ||
         !element->GetText(kStructActualText).empty();
}

bool IsInPicture(const Node& reference) {
  // A null reference stands for untagged content, which has no element above it, so this test must
  // come before the walk up the parents.
  if (!reference || IsBorderOfPictures(reference)) return false;
  Node above = reference->GetParentNode();
  while (!above->IsRoot() && !IsPicture(above)) above = above->GetParentNode();
  return !above->IsRoot();
}

/// Whether the object is a picture among words that no figure names, such as the arrow of a link.
bool IsIcon(const Node& reference, QPD_PageObject* object) {
  return IsImage(object) && reference && IsInline(reference->GetParentNode());
}

}  // namespace

Node FindReferenceTo(CTagTree& tree, const PageObjectLocation& object) {
  QPD_Dictionary* page = PDFPageGetDict(object.page);
  Node reference = tree.FindObjectContentRefRaw(page, object.list, GetObjectAtLocation(object));
  QPD_PageObjectHolder* list = PDFPageGetObjectHolder(object.page);
  const auto forms = reference ? std::nullopt : FindEnclosingForms(object.page, object.list);
  // The list lags one step behind the form: the first form is looked up in the page's own list,
  // the next one in the objects of the first, and so on inwards. The first form with a reference
  // wins; after that the loop runs on without further lookups. The result is null when neither the
  // object nor a form around it is tagged.
  for (QPD_PageObject* form : forms.value_or(std::vector<QPD_PageObject*>())) {
    if (!reference) reference = tree.FindObjectContentRefRaw(page, list, form);
    list = GetFormObjects(form);
  }
  return reference;
}

bool IsHeardThrough(const Node& reference, QPD_PageObject* object) {
  return IsVisible(object) && (!IsDrawing(object) || IsInPicture(reference));
}

PageReferences::PageReferences(const TaggedPage& page) : page_(PDFPageGetDict(page)) {
  ForEachObjectList(page, [&](QPD_PageObjectHolder* list, const FloatMatrix&) {
    for (const ListedObject& listed : ListObjects(list)) {
      if (!IsVisible(listed.object)) continue;
      const Node reference = page.tree.FindObjectContentRefRaw(page_, list, listed.object);
      // Visible objects without a tag put a null reference into the set, so membership says
      // something only about references that are not null.
      visible_.insert(reference);
      if (!IsDrawing(listed.object) && !IsIcon(reference, listed.object)) heard_.insert(reference);
    }
  });
}

bool PageReferences::IsOnPage(const Node& reference) const {
  // A blank never enters the set, so for it the page of the host node decides.
  return visible_.contains(reference) || StructNodeGetPage(reference->GetHostNode()) == page_;
}

bool PageReferences::IsSilentReference(const Node& reference) const {
  if (!IsOnPage(reference)) return false;
  // Marked content of this page that is missing from the visible set holds nothing but blanks.
  // Other kinds of reference are silent only for links and popups, so a form field is not.
  if (reference->GetKind() == kStructMarkedContent) return !visible_.contains(reference);
  QPD_Dictionary* annotation = reference->GetReferencedObject();
  return IsLinkAnnotation(annotation) || IsPopupAnnotation(annotation);
}

bool PageReferences::IsSilent(const Node& node) const {
  // The search looks for a counterexample, which an element without content can't supply either.
  // HasContent keeps such an element from passing as silent.
  return !FindReference(node, [&](const Node& reference) { return !IsSilentReference(reference); }) && HasContent(node);
}

bool PageReferences::IsHeard(const Node& reference) const {
  if (IsSilentReference(reference)) return false;
  // The sets know only this page, so content of another page counts as heard. An element that
  // continues there therefore doesn't consist of this page's references alone, and the climb to
  // outermost nodes stops below it.
  return reference->GetKind() != kStructMarkedContent || !IsOnPage(reference) || heard_.contains(reference) ||
         IsInPicture(reference);
}

bool PageReferences::ConsistsOf(const Node& node, const std::set<Node>& references) const {
  return !FindReference(node, [&](const Node& own) { return !references.contains(own) && IsHeard(own); });
}

Nodes PageReferences::GetOutermostNodes(const Nodes& references) const {
  const std::set<Node> chosen(references.begin(), references.end());
  std::map<Node, bool> known;
  const auto isWhole = [&](const Node& element) {
    const auto [entry, isNew] = known.try_emplace(element);
    // The answer is kept for each element because neighbouring references climb through the same
    // parents. The root never counts as whole, which also ends the climb.
    if (isNew) entry->second = !element->IsRoot() && ConsistsOf(element, chosen);
    return entry->second;
  };
  Nodes nodes;
  std::set<Node> taken;
  for (Node node : references) {
    if (IsSilentReference(node)) continue;
    while (isWhole(node->GetParentNode())) node = node->GetParentNode();
    // Several references can climb to the same element. If a paragraph consists of two chosen
    // references, both arrive at the paragraph and the second is dropped here.
    if (!taken.insert(node).second) continue;
    nodes.push_back(node);
    // Silent siblings are taken up to the first one that is heard or has a fixed parent, so that
    // blanks and link annotations don't stay behind alone.
    for (Node next = GetNextSibling(node); next && !HasFixedParent(next) && IsSilent(next); next = GetNextSibling(next))
      nodes.push_back(next);
  }
  return nodes;
}

bool PageReferences::EndsItsParent(const Node& node) const {
  for (Node next = GetNextSibling(node); next; next = GetNextSibling(next)) {
    // The first later sibling with something to say decides. If what it says is on another page,
    // the node is the last of its parent on this page.
    if (const Node spoken = FindReference(next, [&](const Node& reference) { return !IsSilentReference(reference); }))
      return !IsOnPage(spoken);
  }
  return true;
}

bool PageReferences::HasContentOnOtherPages(const Node& element) const {
  return FindReference(element, [&](const Node& reference) { return !IsOnPage(reference); }) != nullptr;
}

}  // namespace lumarch
