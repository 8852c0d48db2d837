// Nodes that are made, linked and taken out, with the way back.
#include <algorithm>
#include <unordered_set>
#include <utility>

#include "platform/host/content/page_object_holder.h"
#include "platform/host/structure/kid_list.h"
#include "platform/host/structure/reference_object.h"
#include "platform/host/structure/role_map.h"
#include "platform/host/structure/struct_tree.h"

// Makes the element and its entry in byDictionary_ only. Insert gives it a parent and brings its
// dictionary into the document.
QPD_StructElement* QPD_StructTree::NewElement(std::string_view type, QPD_Dictionary* page) {
  QPD_Dictionary* dictionary = host::NewDictionary();
  dictionary->Set("Type", host::NewName("StructElem"));
  dictionary->Set("S", host::NewName(type));
  if (QPD_Dictionary* nameSpace = host::ChooseNamespace(Root(), type, nullptr)) dictionary->Set("NS", nameSpace);
  if (page) dictionary->Set("Pg", page);
  return byDictionary_[dictionary] = &elements_.emplace_back(this, dictionary);
}

// The reference starts without an object of its own, since Insert makes one once the parent's page
// is known. A null content or a negative mcid gives null.
QPD_MarkedContentRef* QPD_StructTree::NewMarkedContent(QPD_Dictionary* page, QPD_Dictionary* content, int mcid) {
  if (!content || mcid < 0) return nullptr;
  QPD_MarkedContentRef* reference = &markedContent_.emplace_back(this, nullptr);
  reference->named_ = content;
  reference->page_ = page;
  reference->mcid_ = mcid;
  reference->isFromFile_ = false;
  return reference;
}

QPD_ObjectRef* QPD_StructTree::NewObjectReference(QPD_Dictionary* page, QPD_Dictionary* object) {
  if (!object) return nullptr;
  QPD_ObjectRef* reference = &objectReferences_.emplace_back(this, nullptr);
  reference->named_ = object;
  reference->page_ = page;
  return reference;
}

// Null also while the root itself is new to the log, so edits to such a tree add no steps of their
// own.
host::ChangeLog* QPD_StructTree::Log() const {
  host::ChangeLog* log = host::ChangeLog::Of(document_);
  return log && !log->IsNew(*Root()) ? log : nullptr;
}

void QPD_StructTree::LogPlace(QPD_StructNode* node) {
  host::ChangeLog* log = Log();
  if (!log) return;
  const auto findPlace = [node] {
    return std::pair(node->parent_, node->parent_ ? static_cast<int>(node->parent_->PlaceOf(node)) : 0);
  };
  // The step swaps `kept` with the place at the time it runs, so one step leads both ways. A node
  // moved from index 2 of A to index 0 of B keeps (A, 2); when run, the step stores (B, 0) and
  // inserts at index 2 of A. A null parent means that the node hung nowhere.
  log->Add([this, node, findPlace, kept = findPlace()]() mutable {
    const auto [parent, index] = std::exchange(kept, findPlace());
    if (parent) {
      Insert(node, parent, index);
    } else {
      Remove(node);
    }
  });
}

bool QPD_StructTree::Insert(QPD_StructNode* node, QPD_StructElement* parent, int index) {
  if (!parent) parent = &root_;
  if (!node || !Fits(*node, *parent)) return false;
  // The old place must be read before Remove clears it. The pause then keeps the inner Remove from
  // adding a second step for the same move.
  LogPlace(node);
  const host::ChangeLog::Pause pause(document_);
  Remove(node);

  document_->Add(parent->Dict());
  if (node->Element()) document_->Add(node->Dict());
  // Only a new reference lacks an object here. One that was taken out comes back with the object
  // it had, as Remove leaves object_ alone.
  if (!node->object_)
    node->object_ =
        host::NewReferenceObject(document_, static_cast<const host::ContentReference&>(*node), parent->Page());

  std::vector<QPD_StructNode*>& kids = parent->kids_;
  // The index counts the kids without the node, since Remove has already run. With three kids
  // left, 7 becomes 3 and the node goes last.
  index = std::clamp(index, 0, static_cast<int>(kids.size()));
  const bool last = index == static_cast<int>(kids.size());
  host::InsertKid(parent->Dict(), node->object_, last ? nullptr : kids[index]->object_, index);
  kids.insert(kids.begin() + index, node);
  node->parent_ = parent;
  // The place is only a hint: kids that later shift keep their old number, so Remove tests it
  // before use.
  node->place_ = index;
  if (node->Element()) node->Dict()->Set("P", parent->Dict());

  // Below a parent that hangs nowhere, the node stays out of the entries for now. Link walks the
  // whole branch once its top is inserted.
  if (parent == &root_ || Contains(parent)) Link(node);
  return true;
}

void QPD_StructTree::Remove(QPD_StructNode* node) {
  if (!node || node->tree_ != this || !node->parent_) return;
  LogPlace(node);
  const host::ChangeLog::Pause pause(document_);
  // Unlink runs while the node still has its parent, and the index for RemoveKid is taken before
  // kids_ shrinks.
  if (Contains(node)) Unlink(node);
  std::vector<QPD_StructNode*>& kids = node->parent_->kids_;
  const bool isInPlace = node->place_ < kids.size() && kids[node->place_] == node;
  const auto place = isInPlace ? kids.begin() + node->place_ : std::find(kids.begin(), kids.end(), node);
  host::RemoveKid(node->parent_->Dict(), node->object_, static_cast<int>(place - kids.begin()));
  kids.erase(place);
  node->parent_ = nullptr;
}

void QPD_StructTree::MoveContent(const QPD_Dictionary* page, const QPD_Dictionary* before,
                                 const QPD_PageObjectHolder& now) {
  // The -1 lets object references pass the test below, since they are noted without an mcid.
  std::unordered_set<int> mcids = {-1};
  for (const QPD_PageObject* object : now.Objects())
    for (const host::MarkItem& item : object->marks ? *object->marks : host::MarkItems()) mcids.insert(item->Mcid());
  // References are gathered first, because Unlink and Link change byContent_, which the loop
  // walks.
  std::vector<host::ContentReference*> moved;
  for (auto entry = byContent_.lower_bound({before, -1}); entry != byContent_.end() && entry->first.first == before;
       ++entry)
    if (entry->second->page_ == page && mcids.contains(entry->second->mcid_)) moved.push_back(entry->second);
  for (host::ContentReference* reference : moved) {
    // Unlink needs the old named_ to bring the parent tree up to date for the old content, and
    // Link needs the new one.
    Unlink(reference);
    reference->named_ = now.Dict();
    const char* key = reference->kind_ == kStructObjectReference ? "Obj" : "Stm";
    reference->Dict()->Set(key, host::NewReference(document_, document_->Add(now.Dict())));
    Link(reference);
  }
}

void QPD_StructTree::Abandon() {
  isAbandoned_ = true;
  // Objects are collected here and dropped at the very end, so the number tree can still be read
  // for its arrays.
  std::vector<QPD_Object*> objects;
  for (const char* tree : {"ParentTree", "IDTree"})
    if (QPD_Dictionary* dictionary = Root()->GetDictionary(tree)) objects.push_back(dictionary);
  for (const auto& [number, parents] : host::NumberTree(Root(), "ParentTree").Entries())
    if (QPD_Array* array = parents->Array(); array && array->number) objects.push_back(array);
  root_.kids_.clear();
  std::erase_if(elements_, [&](QPD_StructElement& element) {
    element.parent_ = nullptr;
    element.kids_.clear();
    // A given element stays in elements_, without parent and kids, so that a caller's pointer to
    // it holds.
    if (element.isGiven_) {
      element.object_->Give();
    } else if (element.object_->Document()) {
      objects.push_back(element.object_);
    } else {
      host::Release(element.object_);
    }
    return !element.isGiven_;
  });
  const auto leave = [](host::ContentReference& reference) {
    reference.parent_ = nullptr;
    reference.object_ = nullptr;
    // The places point into byContent_ and byPage_, which are cleared below.
    reference.places_.reset();
    return !reference.isGiven_;
  };
  std::erase_if(markedContent_, leave);
  std::erase_if(objectReferences_, leave);
  byContent_.clear();
  byPage_.clear();
  byDictionary_.clear();
  ids_.reset();
  document_->Drop(objects);
}
