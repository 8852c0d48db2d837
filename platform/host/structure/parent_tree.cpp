#include "platform/host/structure/parent_tree.h"

#include <algorithm>

#include "platform/host/pdf/change_log.h"

namespace host {
namespace {

/// The greatest number that counts. Larger ones in a file are damage, and new ones never reach them.
constexpr int kMaxNumber = 1 << 30;
/// The most MCIDs without an element in a row. No real page has more.
constexpr int kMaxGap = 1000;

const char* NumberKey(int mcid) { return mcid < 0 ? "StructParent" : "StructParents"; }

}  // namespace

ParentTree::ParentTree(QPD_Document* document, QPD_Dictionary* root, const ContentIndex& index)
    : document_(document), root_(root), index_(index), tree_(root, "ParentTree") {}

void ParentTree::ReadNumbers() {
  std::map<int, std::pair<const QPD_Dictionary*, int>> owners;
  for (auto entry = index_.begin(); entry != index_.end();) {
    const std::pair owner(entry->first.first, std::min(entry->first.second, 0));
    const int number = owner.first->GetInteger(NumberKey(owner.second), -1);
    if (number >= 0) {
      const auto [claim, first] = owners.emplace(number, owner);
      if (first) {
        numbers_[owner] = number;
      } else {
        numbers_.erase(claim->second);
      }
      claimed_.insert(number);
    }
    // Moves on to the next content, behind all MCIDs of this one.
    entry = index_.upper_bound({owner.first, owner.second < 0 ? -1 : std::numeric_limits<int>::max()});
  }
}

void ParentTree::Update(QPD_Dictionary* content, int mcid) {
  if (!content) return;
  QPD_Dictionary* parent = ParentOf(content, mcid);
  if (mcid < 0) {
    UpdateObject(content, parent);
  } else {
    UpdateMarkedContent(content, mcid, parent);
  }
}

QPD_Dictionary* ParentTree::ParentOf(const QPD_Dictionary* content, int mcid) const {
  const auto reference = index_.lower_bound({content, mcid});
  if (reference == index_.end() || reference->first != std::pair(content, mcid)) return nullptr;
  return reference->second->Parent()->Dict();
}

void ParentTree::UpdateObject(QPD_Dictionary* object, QPD_Dictionary* parent) {
  if (parent) {
    const int number = GiveNumber(object, -1);
    if (tree_.Find(number) != parent) tree_.Set(number, parent);
    return;
  }
  const int number = NumberOf(object, -1);
  if (number < 0) return;
  tree_.Remove(number);
  numbers_.erase({object, -1});
  if (object->Has("StructParent")) object->Remove("StructParent");
}

void ParentTree::UpdateMarkedContent(QPD_Dictionary* content, int mcid, QPD_Dictionary* parent) {
  const int number = NumberOf(content, 0);
  QPD_Object* value = number < 0 ? nullptr : tree_.Find(number);
  QPD_Array* array = value ? value->Array() : nullptr;
  if (!array) {
    if (!parent) return;
    array = NewArray();
    document_->Add(array);
    tree_.Set(GiveNumber(content, 0), array);
  }
  if (parent) GiveNumber(content, 0);
  if (mcid >= array->Count()) return Extend(array, content, mcid);
  if (array->Value(mcid) != parent) array->SetAt(mcid, parent ? parent : NewNull());
}

// Extends the array up to the wanted MCID. Elements come in any order, so a gap may be one only until the content in it
// is linked.
void ParentTree::Extend(QPD_Array* array, const QPD_Dictionary* content, int wanted) {
  const auto reference = index_.find({content, wanted});
  const bool isNew = reference != index_.end() && !reference->second->IsFromFile() && wanted < kMaxMcid;
  while (true) {
    const auto next = index_.lower_bound({content, array->Count()});
    if (next == index_.end() || next->first.first != content) return;
    const int mcid = next->first.second;
    if (mcid - array->Count() > kMaxGap && !(isNew && mcid <= wanted)) return;
    while (array->Count() < mcid) array->Add(NewNull());
    array->Add(next->second->Parent()->Dict());
  }
}

int ParentTree::NumberOf(QPD_Dictionary* content, int mcid) {
  const std::pair owner(content, mcid);
  if (const auto known = numbers_.find(owner); known != numbers_.end()) return known->second;
  const int number = content->GetInteger(NumberKey(mcid), -1);
  if (number < 0 || !claimed_.insert(number).second) return -1;
  return numbers_[owner] = number;
}

int ParentTree::GiveNumber(QPD_Dictionary* content, int mcid) {
  int number = NumberOf(content, mcid);
  if (number < 0) numbers_[{content, mcid}] = number = NewNumber();
  const char* key = NumberKey(mcid);
  if (content->GetInteger(key, -1) == number) return number;
  // Recorded although the tree pauses the log: when a new tree is taken out as a whole, nobody else takes these numbers
  // back.
  if (ChangeLog* log = document_->changeLog; log && log->IsNew(*root_)) log->NoteEntry(content, key);
  content->Set(key, NewInteger(number));
  return number;
}

int ParentTree::FindFreeNumber() const {
  int free = 0;
  const auto pass = [&](int number) {
    if (number >= free && number < kMaxNumber) free = number + 1;
  };
  pass(std::max(root_->GetInteger("ParentTreeNextKey"), 0) - 1);
  for (const NumberTree::Entry& entry : tree_.Entries()) pass(entry.first);
  for (const int number : claimed_) pass(number);
  // Numbers of pages stay taken when a document loses its structure, since one day it may come back.
  for (int i = 0; i < document_->PageCount(); ++i)
    if (QPD_Dictionary* page = document_->Page(i)) pass(page->GetInteger("StructParents", -1));
  return free;
}

int ParentTree::NewNumber() {
  if (next_ == 0) next_ = FindFreeNumber();
  // Numbers that are taken are left out, since content that comes back brings its number along.
  while (!claimed_.insert(next_).second) ++next_;
  root_->Set("ParentTreeNextKey", NewInteger(next_ + 1));
  return next_++;
}

void ParentTree::WriteNextNumber() {
  next_ = FindFreeNumber();
  if (root_->GetInteger("ParentTreeNextKey") != next_) root_->Set("ParentTreeNextKey", NewInteger(next_));
}

}  // namespace host
