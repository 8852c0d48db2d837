/*
 * Takes links to deleted elements out of the document before it is written and puts them back
 * later. Each change goes through Replace, which notes the old and the new value in replaced_;
 * Return undoes these notes from the last to the first. BeforeSave calls Return first, so notes of
 * two writings never mix.
 */
#include "platform/host/tagging/stray_links.h"

#include <ranges>

#include "platform/host/pdf/change_log.h"
#include "platform/host/structure/struct_trees.h"

namespace host {

namespace {

/// The page on which the content of the node begins; null when nothing tells it.
QPD_Dictionary* FindPage(const QPD_StructNode& node) {
  if (QPD_Dictionary* page = node.Page()) return page;
  if (node.Kind() != kStructElement) return nullptr;
  for (const QPD_StructNode* kid : static_cast<const QPD_StructElement&>(node).Kids())
    if (QPD_Dictionary* page = FindPage(*kid)) return page;
  return nullptr;
}

}  // namespace

void StrayLinks::BeforeSave() {
  const auto& trees = document_->Part<StructTrees>();
  // Stops when nobody has looked at the structure, since nothing can have left it then.
  if (!trees.WereUsed()) return;
  // The changes below are only for the file, so the document gets this state back at the end.
  const bool wasChanged = document_->IsChanged();
  Return();
  const ChangeLog::Pause pause(document_);
  for (const ElementLink& link : FindElementLinks(*document_))
    if (const QPD_StructElement* element = trees.FindLost(link.element)) LeaveOut(link, *element);
  const QPD_StructTree* tree = trees.InForce();
  // Walks the elements of the tree with a stack instead of recursion; nodes that are no elements
  // are passed over.
  std::vector<QPD_StructNode*> open = tree ? tree->Kids() : std::vector<QPD_StructNode*>();
  while (!open.empty()) {
    const QPD_StructElement* element = open.back()->Element();
    open.pop_back();
    if (!element) continue;
    ShortenReferences(element->Dict());
    open.insert(open.end(), element->Kids().begin(), element->Kids().end());
  }
  document_->SetChanged(wasChanged);
}

void StrayLinks::Return() {
  const ChangeLog::Pause pause(document_);
  for (const auto& [owner, key, value, written] : replaced_ | std::views::reverse) {
    // An entry that was set to something else since the writing keeps its newer value.
    if (owner->Value(key) != written) continue;
    if (written) owner->Remove(key);
    if (value) owner->Set(key, value);
  }
  replaced_.clear();
}

void StrayLinks::Replace(QPD_Dictionary* owner, const char* key, QPD_Object* written) {
  // The old value is taken out rather than dropped, since Return needs it again. Null notes that
  // there was none.
  replaced_.push_back({owner, key, owner->Has(key) ? owner->Remove(key) : nullptr, written});
  if (written) owner->Set(key, written);
}

void StrayLinks::LeaveOut(const ElementLink& link, const QPD_StructElement& element) {
  Replace(link.owner, link.key, nullptr);
  // A bookmark with a destination or an action of its own still leads somewhere. Another one gets
  // the page where the lost element began, if that page is still in the document.
  if (!link.IsBookmark() || link.owner->Has("Dest") || link.owner->Has("A")) return;
  QPD_Dictionary* page = FindPage(element);
  if (!page || document_->PageIndex(page->number) < 0) return;
  QPD_Array* destination = NewArray();
  destination->Add(page);
  destination->Add(NewName("Fit"));
  Replace(link.owner, "Dest", destination);
}

void StrayLinks::ShortenReferences(QPD_Dictionary* element) {
  const QPD_Array* all = element->GetArray("Ref");
  std::vector<QPD_Object*> left;
  for (int i = 0; all && i < all->Count(); ++i)
    if (QPD_Object* other = all->At(i); !document_->Part<StructTrees>().FindLost(other->Dictionary()))
      left.push_back(other);
  // With three references and one of them lost, a new array with two is written; with all lost,
  // the entry goes. The old array stays untouched for Return.
  if (!all || std::ssize(left) == all->Count()) return;
  QPD_Array* written = left.empty() ? nullptr : NewArray();
  for (QPD_Object* other : left) written->Add(other);
  Replace(element, "Ref", written);
}

}  // namespace host
