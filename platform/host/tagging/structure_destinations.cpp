#include "platform/host/tagging/structure_destinations.h"

#include <algorithm>
#include <functional>
#include <set>

#include "platform/host/annotations/action_chain.h"
#include "platform/host/base/boxes.h"
#include "platform/host/content/form.h"
#include "platform/host/content/form_object.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/pdf/document.h"
#include "platform/host/pdf/key_tree.h"

namespace host {

namespace {

constexpr char kOfBookmark[] = "SE";
constexpr char kOfAction[] = "SD";

/// The element that the owner leads to; null for none.
QPD_Dictionary* TargetOf(const QPD_Dictionary& owner) {
  if (QPD_Dictionary* element = owner.GetDictionary(kOfBookmark)) return element;
  const QPD_Array* destination = owner.GetArray(kOfAction);
  QPD_Object* element = destination ? destination->Value(0) : nullptr;
  return element ? element->Dictionary() : nullptr;
}

/// The first object of the sequence in the list, or in a form that it paints, with the forms around it.
std::vector<const QPD_PageObject*> FindObject(const QPD_PageObjectHolder& list, const QPD_MarkedContentRef& reference) {
  for (const QPD_PageObject* object : list.Objects()) {
    if (list.Dict() == reference.Content() && object->Type() != kPageObjectEmptyMark && object->marks &&
        std::ranges::find(*object->marks, reference.Mcid(), &QPD_ContentMarkItem::Mcid) != object->marks->end())
      return {object};
    const auto* form = dynamic_cast<const FormObject*>(object);
    if (!form || !form->Form()) continue;
    std::vector<const QPD_PageObject*> inside = FindObject(*form->Form(), reference);
    if (inside.empty()) continue;
    inside.push_back(object);
    return inside;
  }
  return {};
}

/// The element of the object that is painted there now: texts may have been cut.
QPD_StructElement* FindElementAt(const QPD_StructTree& tree, const QPD_PageObjectHolder& list, const FloatRect& box,
                                 const QPD_Dictionary* page) {
  for (const QPD_PageObject* object : list.Objects()) {
    const int mcid = McidOf(object->marks);
    if (mcid < 0 || !HoldsCenter(box, object->Box())) continue;
    if (const QPD_MarkedContentRef* reference = tree.FindMarkedContent(list.Dict(), mcid, page))
      return reference->Parent();
  }
  return nullptr;
}

void AddPlainDestination(QPD_Dictionary* bookmark, QPD_Dictionary* page, DocumentChanges* changes) {
  changes->Remember(bookmark, "Dest");
  QPD_Array* destination = NewArray();
  destination->Add(page);
  destination->Add(NewName("Fit"));
  bookmark->Set("Dest", destination);
}

}  // namespace

StructureDestinations::StructureDestinations(QPD_Document* document)
    : document_(document), before_(QPD_StructTree::Of(document)) {
  AddBookmarks();
  AddActions();
  AddNames();
}

void StructureDestinations::AddBookmarks() {
  const QPD_Dictionary* outlines = document_->Catalog()->GetDictionary("Outlines");
  std::vector<QPD_Dictionary*> waiting{outlines ? outlines->GetDictionary("First") : nullptr};
  std::set<const QPD_Dictionary*> seen{nullptr};
  while (!waiting.empty()) {
    QPD_Dictionary* bookmark = waiting.back();
    waiting.pop_back();
    if (!seen.insert(bookmark).second) continue;
    Add(*bookmark);
    ForEachActionOf(*bookmark, [this](QPD_Dictionary& action) { Add(action); });
    for (const char* next : {"First", "Next"}) waiting.push_back(bookmark->GetDictionary(next));
  }
}

void StructureDestinations::AddActions() {
  const auto add = [this](QPD_Dictionary& action) { Add(action); };
  ForEachActionOf(*document_->Catalog(), add);
  ForEachAction(document_->Catalog()->GetDictionary("OpenAction"), add);
  for (int i = 0; i < document_->PageCount(); ++i) {
    const QPD_Dictionary* page = document_->Page(i);
    ForEachActionOf(*page, add);
    const QPD_Array* annotations = page->GetArray("Annots");
    for (int k = 0; annotations && k < annotations->Count(); ++k) {
      QPD_Object* annotation = annotations->Value(k);
      if (annotation && annotation->Dictionary()) ForEachActionOf(*annotation->Dictionary(), add);
    }
  }
}

void StructureDestinations::AddNames() {
  const auto add = [this](QPD_Object* value) {
    if (QPD_Dictionary* destination = value->Dictionary()) Add(*destination);
  };
  for (const auto& [name, value] : NameTree(document_->Catalog()->GetDictionary("Names"), "Dests").Entries())
    add(value);
  if (const QPD_Dictionary* named = document_->Catalog()->GetDictionary("Dests"))
    for (const auto& [name, value] : named->Entries()) add(value);
}

void StructureDestinations::Add(QPD_Dictionary& owner) {
  QPD_Dictionary* target = TargetOf(owner);
  if (!target) return;
  Destination destination{&owner};
  if (QPD_StructElement* element = before_ ? before_->FindElement(target) : nullptr)
    FindContent(*element, &destination);
  destinations_.push_back(std::move(destination));
}

void StructureDestinations::FindContent(QPD_StructElement& element, Destination* destination) {
  std::vector<QPD_StructNode*> waiting{&element};
  while (!waiting.empty() && destination->places.empty()) {
    QPD_StructNode* node = waiting.back();
    waiting.pop_back();
    if (const QPD_StructElement* inner = node->Element()) {
      waiting.insert(waiting.end(), inner->Kids().rbegin(), inner->Kids().rend());
      continue;
    }
    const QPD_MarkedContentRef* reference = node->MarkedContent();
    const QPD_PageObjectHolder* content = reference ? PageContent(document_, reference->Page()) : nullptr;
    if (!content) continue;
    for (const QPD_PageObject* object : FindObject(*content, *reference))
      destination->places.push_back({object->holder, object->Box()});
    destination->page = reference->Page();
  }
}

void StructureDestinations::Redirect(DocumentChanges* changes) const {
  const QPD_StructTree* tree = QPD_StructTree::Of(document_);
  for (const auto& [owner, page, places] : destinations_) {
    QPD_StructElement* element = nullptr;
    for (const Place& place : places)
      if (!element && tree) element = FindElementAt(*tree, *place.list, place.box, page);

    const char* key = owner->GetDictionary(kOfBookmark) ? kOfBookmark : kOfAction;
    changes->Remember(owner, key);
    if (!element) {
      owner->Remove(key);
      if (key == kOfBookmark && page && !owner->Has("Dest") && !owner->Has("A"))
        AddPlainDestination(owner, page, changes);
    } else if (key == kOfBookmark) {
      owner->Set(key, element->Dict());
    } else {
      // Others may use the same array.
      QPD_Array* destination = owner->GetArray(key)->Clone()->Array();
      destination->SetAt(0, element->Dict());
      owner->Set(key, destination);
    }
  }
}

}  // namespace host
