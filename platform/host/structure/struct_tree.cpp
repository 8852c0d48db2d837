#include "platform/host/structure/struct_tree.h"

#include <algorithm>
#include <functional>
#include <optional>
#include <unordered_set>
#include <utility>

#include "platform/host/content/page_object_holder.h"
#include "platform/host/structure/kid_list.h"
#include "platform/host/structure/reference_object.h"
#include "platform/host/structure/role_map.h"
#include "platform/host/structure/struct_trees.h"

namespace {

/// Real documents stay far below. Callers walk the tree by recursion and have to get through.
constexpr int kMaxDepth = 500;

/// Calls `visit` for the node and all below it, in document order.
template <typename Node, typename Visit>
void ForEach(Node* top, Visit visit) {
  std::vector<Node*> open{top};
  while (!open.empty()) {
    Node* node = open.back();
    open.pop_back();
    visit(node);
    if (node->Kind() != kStructElement) continue;
    const std::vector<QPD_StructNode*>& kids = static_cast<const QPD_StructElement*>(node)->Kids();
    open.insert(open.end(), kids.rbegin(), kids.rend());
  }
}

}  // namespace

QPD_StructTree* QPD_StructTree::Of(QPD_Document* document, bool create) {
  return document ? document->Part<host::StructTrees>().Current(create) : nullptr;
}

QPD_StructTree::QPD_StructTree(QPD_Document* document, QPD_Dictionary* root)
    : document_(document), root_(this, root), parentTree_(document, root, byContent_), idTree_(root) {
  Read();
  parentTree_.ReadNumbers();
}

QPD_StructTree::~QPD_StructTree() {
  for (QPD_StructElement& element : elements_) host::Release(element.object_);
}

void QPD_StructTree::Read() {
  struct Open {
    QPD_StructElement* element;
    QPD_Dictionary* pageAbove;
    int depth;
  };
  std::vector<Open> open{{&root_, nullptr, 0}};
  // An array that serves several elements would multiply their kids.
  std::unordered_set<const QPD_Array*> seen;
  while (!open.empty()) {
    const auto [element, pageAbove, depth] = open.back();
    open.pop_back();
    QPD_Object* value = element->Dict()->Value("K");
    QPD_Array* array = value ? value->Array() : nullptr;
    if (array && !seen.insert(array).second) continue;

    QPD_Dictionary* page = element->Page() ? element->Page() : pageAbove;
    const int count = array ? array->Count() : 1;
    for (int i = 0; i < count; ++i) {
      QPD_Object* kid = array ? array->Value(i) : value;
      const std::optional<StructNodeKind> kind = host::KindOfKid(kid);
      if (!kind || (depth == 0 && *kind != kStructElement) || (depth == kMaxDepth && *kind == kStructElement)) continue;
      QPD_StructNode* node = ReadKid(kid, *kind, page);
      if (!node) continue;
      node->parent_ = element;
      node->place_ = element->kids_.size();
      element->kids_.push_back(node);
    }
    // The first kid is read next, so that content is noted in document order.
    for (auto kid = element->kids_.rbegin(); kid != element->kids_.rend(); ++kid)
      if (QPD_StructElement* below = (*kid)->Element()) open.push_back({below, page, depth + 1});
  }
}

QPD_StructNode* QPD_StructTree::ReadKid(QPD_Object* kid, StructNodeKind kind, QPD_Dictionary* page) {
  if (kind == kStructElement) {
    auto* dictionary = static_cast<QPD_Dictionary*>(kid);
    QPD_StructElement*& element = byDictionary_[dictionary];
    if (element || dictionary == Root()) return nullptr;
    return element = &elements_.emplace_back(this, dictionary);
  }

  auto* dictionary = kid->type == kPDFDictionary ? static_cast<QPD_Dictionary*>(kid) : nullptr;
  if (QPD_Dictionary* own = dictionary ? dictionary->GetDictionary("Pg") : nullptr) page = own;
  host::ContentReference* reference;
  if (kind == kStructObjectReference) {
    reference = &objectReferences_.emplace_back(this, kid);
    reference->named_ = dictionary->GetDictionary("Obj");
  } else {
    reference = &markedContent_.emplace_back(this, kid);
    reference->mcid_ = dictionary ? dictionary->GetInteger("MCID", -1) : kid->Integer();
    reference->named_ = dictionary && dictionary->Has("Stm") ? dictionary->GetDictionary("Stm") : page;
  }
  reference->page_ = page;
  Note(reference);
  return reference;
}

bool QPD_StructTree::Contains(const QPD_StructNode* node) const {
  if (node == &root_) return false;
  while (node && node->parent_) node = node->parent_;
  return node == &root_;
}

QPD_StructElement* QPD_StructTree::FindElement(const QPD_Dictionary* dictionary) const {
  const auto element = byDictionary_.find(dictionary);
  return element == byDictionary_.end() ? nullptr : element->second;
}

QPD_StructElement* QPD_StructTree::FindId(std::string_view id) {
  if (!ids_) {
    ids_.emplace();
    for (QPD_StructElement& element : elements_) ids_->Note(&element);
  }
  return ids_->Find(id);
}

void QPD_StructTree::ObjectChanged(QPD_Object* object) {
  if (!ids_) return;
  QPD_Object* dictionary = object->type == kPDFDictionary ? object : object->container;
  if (!dictionary) {
    // It may be an id that stands alone, and nobody knows which element names it.
    if (object->type == kPDFString) ids_.reset();
    return;
  }
  const auto element = byDictionary_.find(static_cast<QPD_Dictionary*>(dictionary));
  if (element != byDictionary_.end()) ids_->Note(element->second);
}

QPD_MarkedContentRef* QPD_StructTree::FindMarkedContent(const QPD_Dictionary* content, int mcid,
                                                        const QPD_Dictionary* page) const {
  if (mcid < 0) return nullptr;
  const auto [first, last] = byContent_.equal_range({content, mcid});
  if (first == last) return nullptr;
  const auto own = std::find_if(first, last, [&](const auto& entry) { return !page || entry.second->page_ == page; });
  return (own == last ? first : own)->second->MarkedContent();
}

QPD_ObjectRef* QPD_StructTree::FindObject(const QPD_Dictionary* object) const {
  const auto reference = byContent_.lower_bound({object, -1});
  const bool found = reference != byContent_.end() && reference->first == std::pair(object, -1);
  return found ? reference->second->ObjectReference() : nullptr;
}

std::vector<QPD_StructElement*> QPD_StructTree::ElementsOn(const QPD_Dictionary* page) const {
  std::unordered_map<const QPD_StructElement*, std::vector<QPD_StructElement*>> wantedKids;
  std::unordered_set<const QPD_StructElement*> wanted{&root_};
  const auto [first, last] = byPage_.equal_range(page);
  for (auto reference = first; reference != last; ++reference)
    for (QPD_StructElement* element = reference->second->parent_; wanted.insert(element).second;
         element = element->parent_)
      wantedKids[element->parent_].push_back(element);

  std::vector<QPD_StructElement*> elements;
  std::vector<const QPD_StructElement*> open{&root_};
  while (!open.empty()) {
    const QPD_StructElement* element = open.back();
    open.pop_back();
    if (element != &root_) elements.push_back(const_cast<QPD_StructElement*>(element));
    std::vector<QPD_StructElement*>& kids = wantedKids[element];
    std::ranges::sort(kids, std::greater(), [&](const QPD_StructNode* kid) { return element->PlaceOf(kid); });
    open.insert(open.end(), kids.begin(), kids.end());
  }
  return elements;
}

QPD_StructElement* QPD_StructTree::NewElement(std::string_view type, QPD_Dictionary* page) {
  QPD_Dictionary* dictionary = host::NewDictionary();
  dictionary->Set("Type", host::NewName("StructElem"));
  dictionary->Set("S", host::NewName(type));
  if (QPD_Dictionary* nameSpace = host::ChooseNamespace(Root(), type, nullptr)) dictionary->Set("NS", nameSpace);
  if (page) dictionary->Set("Pg", page);
  return byDictionary_[dictionary] = &elements_.emplace_back(this, dictionary);
}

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
  LogPlace(node);
  const host::ChangeLog::Pause pause(document_);
  Remove(node);

  document_->Add(parent->Dict());
  if (node->Element()) document_->Add(node->Dict());
  if (!node->object_)
    node->object_ =
        host::NewReferenceObject(document_, static_cast<const host::ContentReference&>(*node), parent->Page());

  std::vector<QPD_StructNode*>& kids = parent->kids_;
  index = std::clamp(index, 0, static_cast<int>(kids.size()));
  const bool last = index == static_cast<int>(kids.size());
  host::InsertKid(parent->Dict(), node->object_, last ? nullptr : kids[index]->object_, index);
  kids.insert(kids.begin() + index, node);
  node->parent_ = parent;
  node->place_ = index;
  if (node->Element()) node->Dict()->Set("P", parent->Dict());

  if (parent == &root_ || Contains(parent)) Link(node);
  return true;
}

bool QPD_StructTree::Fits(const QPD_StructNode& node, const QPD_StructElement& parent) const {
  if (isAbandoned_ || node.tree_ != this || parent.tree_ != this) return false;
  if (&parent == &root_ && node.kind_ != kStructElement) return false;
  int depth = 0;
  for (const QPD_StructNode* above = &parent; above; above = above->parent_, ++depth)
    if (above == &node) return false;

  std::vector<std::pair<const QPD_StructNode*, int>> open{{&node, depth}};
  while (!open.empty()) {
    const auto [below, at] = open.back();
    open.pop_back();
    if (below->kind_ != kStructElement) continue;
    if (at > kMaxDepth) return false;
    for (const QPD_StructNode* kid : static_cast<const QPD_StructElement*>(below)->kids_) open.push_back({kid, at + 1});
  }
  return true;
}

void QPD_StructTree::Remove(QPD_StructNode* node) {
  if (!node || node->tree_ != this || !node->parent_) return;
  LogPlace(node);
  const host::ChangeLog::Pause pause(document_);
  if (Contains(node)) Unlink(node);
  std::vector<QPD_StructNode*>& kids = node->parent_->kids_;
  const bool isInPlace = node->place_ < kids.size() && kids[node->place_] == node;
  const auto place = isInPlace ? kids.begin() + node->place_ : std::find(kids.begin(), kids.end(), node);
  host::RemoveKid(node->parent_->Dict(), node->object_, static_cast<int>(place - kids.begin()));
  kids.erase(place);
  node->parent_ = nullptr;
}

void QPD_StructTree::SetPage(QPD_StructNode* node, QPD_Dictionary* page) {
  if (!node || node->tree_ != this) return;
  if (host::ChangeLog* log = Log())
    log->Add([this, node, kept = node->Page()]() mutable { SetPage(node, std::exchange(kept, node->Page())); });
  const host::ChangeLog::Pause pause(document_);
  if (QPD_StructElement* element = node->Element()) {
    if (page) {
      element->Dict()->Set("Pg", page);
    } else if (element->Dict()->Has("Pg")) {
      element->Dict()->Remove("Pg");
    }
    ForEach(node, [this](QPD_StructNode* below) {
      if (below->kind_ != kStructElement) WritePage(static_cast<host::ContentReference*>(below));
    });
    return;
  }

  const bool linked = Contains(node);
  if (linked) Unlink(node);
  auto* reference = static_cast<host::ContentReference*>(node);
  if (reference->mcid_ >= 0 && reference->named_ == reference->page_) reference->named_ = page;
  reference->page_ = page;
  if (linked) Link(node);
}

void QPD_StructTree::Abandon() {
  isAbandoned_ = true;
  std::vector<QPD_Object*> objects;
  for (const char* tree : {"ParentTree", "IDTree"})
    if (QPD_Dictionary* dictionary = Root()->GetDictionary(tree)) objects.push_back(dictionary);
  for (const auto& [number, parents] : host::NumberTree(Root(), "ParentTree").Entries())
    if (QPD_Array* array = parents->Array(); array && array->number) objects.push_back(array);
  root_.kids_.clear();
  std::erase_if(elements_, [&](QPD_StructElement& element) {
    element.parent_ = nullptr;
    element.kids_.clear();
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

void QPD_StructTree::MoveContent(const QPD_Dictionary* page, const QPD_Dictionary* before,
                                 const QPD_PageObjectHolder& now) {
  std::unordered_set<int> mcids = {-1};
  for (const QPD_PageObject* object : now.Objects())
    for (const host::MarkItem& item : object->marks ? *object->marks : host::MarkItems()) mcids.insert(item->Mcid());
  std::vector<host::ContentReference*> moved;
  for (auto entry = byContent_.lower_bound({before, -1}); entry != byContent_.end() && entry->first.first == before;
       ++entry)
    if (entry->second->page_ == page && mcids.contains(entry->second->mcid_)) moved.push_back(entry->second);
  for (host::ContentReference* reference : moved) {
    Unlink(reference);
    reference->named_ = now.Dict();
    const char* key = reference->kind_ == kStructObjectReference ? "Obj" : "Stm";
    reference->Dict()->Set(key, host::NewReference(document_, document_->Add(now.Dict())));
    Link(reference);
  }
}

void QPD_StructTree::Link(QPD_StructNode* top) {
  ForEach(top, [this](QPD_StructNode* node) {
    if (node->kind_ == kStructElement) {
      document_->Add(node->Dict());
      idTree_.Add(*node->Element());
      if (ids_) ids_->Note(node->Element());
    } else {
      auto* reference = static_cast<host::ContentReference*>(node);
      WritePage(reference);
      Note(reference);
    }
  });
  UpdateParentTree(top);
}

void QPD_StructTree::Unlink(QPD_StructNode* top) {
  ForEach(top, [this](QPD_StructNode* node) {
    if (node->kind_ == kStructElement) {
      idTree_.Remove(*node->Element());
    } else {
      auto* reference = static_cast<host::ContentReference*>(node);
      if (!reference->places_) return;
      byContent_.erase(reference->places_->byContent);
      byPage_.erase(reference->places_->byPage);
      reference->places_.reset();
    }
  });
  UpdateParentTree(top);
}

void QPD_StructTree::Note(host::ContentReference* reference) {
  const bool isObject = reference->kind_ == kStructObjectReference;
  if (!reference->named_ || (!isObject && reference->mcid_ < 0)) return;
  reference->places_ = {byContent_.emplace(std::pair(reference->named_, reference->mcid_), reference),
                        byPage_.emplace(reference->page_, reference)};
}

void QPD_StructTree::UpdateParentTree(QPD_StructNode* top) {
  edited_ = true;
  const host::ChangeLog::Pause pause(document_);
  ForEach(top, [this](QPD_StructNode* node) {
    if (node->kind_ == kStructElement) return;
    const auto* reference = static_cast<host::ContentReference*>(node);
    if (reference->kind_ == kStructObjectReference || reference->mcid_ >= 0)
      parentTree_.Update(reference->named_, reference->mcid_);
  });
}

void QPD_StructTree::BeforeSave() {
  if (!edited_) return;
  const host::ChangeLog::Pause pause(document_);
  if (!Root()->IsName("Type", "StructTreeRoot")) Root()->Set("Type", host::NewName("StructTreeRoot"));
  std::vector<const QPD_StructElement*> elements;
  ForEach<QPD_StructNode>(&root_, [&](QPD_StructNode* node) {
    if (node == &root_) return;
    if (node->kind_ != kStructElement) {
      // Without a type some readers take it for an element.
      const bool isObject = node->kind_ == kStructObjectReference;
      if (node->Dict() && !node->Dict()->Has("Type"))
        node->Dict()->Set("Type", host::NewName(isObject ? "OBJR" : "MCR"));
      return WritePage(static_cast<host::ContentReference*>(node));
    }
    elements.push_back(node->Element());
    document_->Add(node->Dict());
    if (node->Dict()->GetDictionary("P") != node->parent_->Dict()) node->Dict()->Set("P", node->parent_->Dict());
  });
  UpdateParentTree(&root_);
  parentTree_.WriteNextNumber();
  idTree_.Write(elements);
  edited_ = false;
}

void QPD_StructTree::WritePage(host::ContentReference* reference) {
  QPD_Dictionary* page = reference->Dict() ? reference->Dict()->GetDictionary("Pg") : nullptr;
  for (const QPD_StructElement* above = reference->parent_; above && !page; above = above->parent_)
    page = above->Page();
  if (page == reference->page_ || !reference->page_) return;

  if (QPD_Dictionary* dictionary = reference->Dict()) {
    dictionary->Set("Pg", reference->page_);
    return;
  }
  QPD_Object* named = host::NewReferenceObject(document_, *reference, nullptr);
  const size_t index = reference->parent_->PlaceOf(reference);
  host::ReplaceKid(reference->parent_->Dict(), reference->object_, named, static_cast<int>(index));
  reference->object_ = named;
}
