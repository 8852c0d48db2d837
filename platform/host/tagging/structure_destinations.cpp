/*
 * Carries links to structure elements over to a new structure. The constructor finds, for each
 * link, the first content of its element and notes the boxes of that object and of the forms
 * around it. Redirect later looks in the new tree for the element that has content at these boxes
 * and writes it into the link. The lists of objects must live from one step to the other.
 */
#include "platform/host/tagging/structure_destinations.h"

#include <algorithm>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/content/form_object.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/pdf/document.h"
#include "platform/host/tagging/stray_links.h"

namespace host {

namespace {

/// Finds the first object of the sequence in the list, or in a form that it paints. Returns it with the forms around
/// it.
std::vector<const QPD_PageObject*> FindObject(const QPD_PageObjectHolder& list, const QPD_MarkedContentRef& reference) {
  for (const QPD_PageObject* object : list.Objects()) {
    // The number of a sequence counts only within its own content stream, so the stream is
    // compared as well. The same number in a form means another sequence.
    if (list.Dict() == reference.Content() && object->Type() != kPageObjectEmptyMark && object->marks &&
        std::ranges::find(*object->marks, reference.Mcid(), &QPD_ContentMarkItem::Mcid) != object->marks->end())
      return {object};
    const auto* form = AsForm(object);
    if (!form || !form->Form()) continue;
    std::vector<const QPD_PageObject*> inside = FindObject(*form->Form(), reference);
    if (inside.empty()) continue;
    // Added on the way back out of the recursion, which puts the innermost object first and the
    // form on the page last.
    inside.push_back(object);
    return inside;
  }
  return {};
}

/// The element of the object that is painted there now, since texts may have been cut.
QPD_StructElement* FindElementAt(const QPD_StructTree& tree, const QPD_PageObjectHolder& list, const FloatRect& box,
                                 const QPD_Dictionary* page) {
  for (const QPD_PageObject* object : list.Objects()) {
    const int mcid = McidOf(object->marks);
    // Objects without a number have no place in the structure. One whose number the tree does not
    // know is passed over below, and the search goes on.
    if (mcid < 0 || !HoldsCenter(box, object->Box())) continue;
    if (const QPD_MarkedContentRef* reference = tree.FindMarkedContent(list.Dict(), mcid, page))
      return reference->Parent();
  }
  return nullptr;
}

}  // namespace

StructureDestinations::StructureDestinations(QPD_Document* document) : document_(document) {
  // The last writing may have left links out; they must be back before the links are collected.
  document->Part<StrayLinks>().Return();
  const std::vector<ElementLink> links = FindElementLinks(*document);
  // The old structure is read only when something leads into it.
  const QPD_StructTree* before = links.empty() ? nullptr : QPD_StructTree::Of(document);
  if (!before) return;
  for (const ElementLink& link : links) {
    QPD_StructElement* element = before->FindElement(link.element);
    if (!element) continue;
    Destination destination{link};
    FindContent(*element, &destination);
    destinations_.push_back(std::move(destination));
  }
}

void StructureDestinations::FindContent(QPD_StructElement& element, Destination* destination) {
  std::vector<QPD_StructNode*> waiting{&element};
  while (!waiting.empty() && destination->places.empty()) {
    QPD_StructNode* node = waiting.back();
    waiting.pop_back();
    if (const QPD_StructElement* inner = node->Element()) {
      // The kids go onto the stack in reverse, so that the first is taken next: for A and B, B is
      // pushed before A. Content is thus found in reading order, and the search stops at the first
      // that has an object.
      waiting.insert(waiting.end(), inner->Kids().rbegin(), inner->Kids().rend());
      continue;
    }
    const QPD_MarkedContentRef* reference = node->MarkedContent();
    const QPD_PageObjectHolder* content = reference ? PageContent(document_, reference->Page()) : nullptr;
    if (!content) continue;
    // Notes boxes and not objects, since the objects may be cut or replaced before Redirect.
    for (const QPD_PageObject* object : FindObject(*content, *reference))
      destination->places.push_back({object->holder, object->Box()});
    destination->page = reference->Page();
  }
}

void StructureDestinations::Redirect(DocumentChanges* changes) const {
  const QPD_StructTree* tree = QPD_StructTree::Of(document_);
  // The places run from the innermost outwards, so a form counts only when nothing inside it has
  // an element. A link without places or without a match is not touched.
  for (const auto& [link, page, places] : destinations_) {
    QPD_StructElement* element = nullptr;
    for (const Place& place : places)
      if (!element && tree) element = FindElementAt(*tree, *place.list, place.box, page);
    if (!element) continue;

    // Must come before the entry is set, while it still has its old value.
    changes->Remember(link.owner, link.key);
    if (link.IsBookmark()) {
      link.owner->Set(link.key, element->Dict());
    } else {
      // Works on a copy, since others may use the same array.
      QPD_Array* destination = link.owner->GetArray(link.key)->Clone()->Array();
      // Only the target at the front changes; the rest of the array, which tells the view, stays.
      destination->SetAt(0, element->Dict());
      link.owner->Set(link.key, destination);
    }
  }
}

}  // namespace host
