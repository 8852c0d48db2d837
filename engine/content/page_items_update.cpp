/*
 * Pairs old items with freshly read ones and rearranges the tree to match. The constructor indexes
 * the old items and then walks the fresh tree, planning the children that each chosen item gets.
 * It already writes new positions into old items, but parents and children change only in Run or
 * RunSilently. Run works out what stays before it touches the tree, because that needs the former
 * parents and indexes.
 */
#include "engine/content/page_items_update.h"

#include <algorithm>

#include "engine/content/content_events.h"

namespace lumarch {

namespace {

/// Returns the items that can stay when as few as possible are moved. `places` are the former places of the items in
/// their new order, and the answer is a longest ascending sequence of them.
std::vector<size_t> FindLongestAscending(const std::vector<int>& places) {
  // The last member of the best sequence of each length, and the member before each one in its sequence.
  std::vector<size_t> ends;
  std::vector<size_t> before(places.size());
  for (size_t i = 0; i < places.size(); ++i) {
    // With the places 2, 0, 1, the 0 replaces the 2 as the best end for length one, and the 1 then
    // extends it to length two. The answer is members 1 and 2, and the item from place 2 has to
    // move.
    const auto end =
        std::ranges::lower_bound(ends, places[i], {}, [&](size_t member) { return places[member]; }) - ends.begin();
    before[i] = end > 0 ? ends[end - 1] : i;
    if (end == std::ssize(ends)) ends.push_back(i);
    ends[end] = i;
  }
  std::vector<size_t> members(ends.size());
  // Walks back from the end of the longest sequence. Its first member names itself as predecessor,
  // so the step after the last fill still reads a valid index.
  for (size_t i = ends.size(), member = ends.empty() ? 0 : ends.back(); i > 0; member = before[member]) {
    members[--i] = member;
  }
  return members;
}

}  // namespace

PageItemsUpdate::PageItemsUpdate(std::shared_ptr<CPDF_PageContentItem> page,
                                 const std::shared_ptr<CPDF_PageContentItem>& fresh, const ObjectChanges& changes)
    : page_(std::move(page)), changes_(changes) {
  for (const ContentItem& child : page_->GetChildren()) Index(child);
  ContentItems children;
  for (const ContentItem& child : fresh->GetChildren()) children.push_back(Plan(child));
  plan_[page_.get()] = std::move(children);
}

// The keys are the positions from before the change, so lookups still work after Plan has
// overwritten the positions in the items. An interrupted sequence has several containers, listed
// in content order.
void PageItemsUpdate::Index(const ContentItem& item) {
  old_.push_back(item);
  if (const uint64_t position = item->GetObjectPosition()) objects_[position] = item;
  if (QPD_Dictionary* annotation = item->GetAnnotDict()) annotations_[annotation] = item;
  if (item->GetType() == kContentContainer) {
    containers_[std::static_pointer_cast<CPDF_ContainerContentItem>(item)->GetSequence().Get()].push_back(item);
  }
  for (const ContentItem& child : item->GetChildren()) Index(child);
}

ContentItem PageItemsUpdate::FindOldObject(const ContentItem& fresh) const {
  uint64_t position = fresh->GetObjectPosition();
  while (true) {
    // An object moved from 5 to 9 is indexed under 5: 9 misses, and the moves lead back to 5.
    // Successive moves are followed as a chain.
    if (const auto found = objects_.find(position); found != objects_.end()) return found->second;
    const auto move = changes_.moves.find(position);
    if (move == changes_.moves.end()) return nullptr;
    position = move->second;
  }
}

ContentItem PageItemsUpdate::FindOldContainer(const ContentItem& fresh) {
  ContentItems& same = containers_[std::static_pointer_cast<CPDF_ContainerContentItem>(fresh)->GetSequence().Get()];
  const auto unused = std::ranges::find_if(same, [&](const ContentItem& item) { return !used_.contains(item.get()); });
  return unused == same.end() ? nullptr : *unused;
}

ContentItem PageItemsUpdate::FindOld(const ContentItem& fresh) {
  ContentItem old;
  switch (fresh->GetType()) {
    case kContentGroup:
      old = page_->GetChildren().empty() ? nullptr : page_->GetChildren().front();
      break;
    case kContentAnnotation:
      if (const auto found = annotations_.find(fresh->GetAnnotDict()); found != annotations_.end()) old = found->second;
      break;
    case kContentContainer:
      old = FindOldContainer(fresh);
      break;
    case kContentTextGroup:
      // When a group is split in two, the first part claims the old item, and the second finds it
      // used and gets a fresh one.
      for (const ContentItem& text : fresh->GetChildren()) {
        const ContentItem oldText = old ? nullptr : FindOldObject(text);
        if (oldText && !used_.contains(oldText->GetParentItem().get())) old = oldText->GetParentItem();
      }
      break;
    default:
      old = FindOldObject(fresh);
  }
  // The insert comes last, so an old item of another type stays unclaimed. It fails for an item
  // already claimed, which would otherwise get two places.
  const bool isSame = old && old->GetType() == fresh->GetType() && used_.insert(old.get()).second;
  return isSame ? old : nullptr;
}

ContentItem PageItemsUpdate::Plan(const ContentItem& fresh) {
  const ContentItem old = FindOld(fresh);
  const ContentItem item = old ? old : fresh;
  if (old && old->GetObjectPosition()) {
    std::static_pointer_cast<CPDF_ObjContentItem>(old)->SetObjectPosition(fresh->GetObjectPosition());
    if (changes_.looks.contains(fresh->GetObjectPosition())) changed_.push_back(old);
  }
  if (old && old->GetType() == kContentContainer &&
      std::static_pointer_cast<CPDF_ContainerContentItem>(old)->Refresh()) {
    changed_.push_back(old);
  }
  ContentItems children;
  for (const ContentItem& child : fresh->GetChildren()) children.push_back(Plan(child));
  plan_[item.get()] = std::move(children);
  return item;
}

void PageItemsUpdate::FindStaying(const ContentItem& parent) {
  ContentItems kept;
  std::vector<int> places;
  for (const ContentItem& child : plan_[parent.get()]) {
    // An item from another parent has no former place here to compare. The recursion goes below
    // staying items alone, so what hangs below a moved item goes with it.
    if (!used_.contains(child.get()) || child->GetParentItem() != parent) continue;
    kept.push_back(child);
    places.push_back(child->GetIndex());
  }
  for (const size_t member : FindLongestAscending(places)) {
    staying_.insert(kept[member].get());
    FindStaying(kept[member]);
  }
}

// Stops at the topmost leaving item, so a subtree is reported by its root.
void PageItemsUpdate::CollectLeaving(const ContentItem& parent, ContentItems& leaving) const {
  for (const ContentItem& child : parent->GetChildren()) {
    staying_.contains(child.get()) ? CollectLeaving(child, leaving) : leaving.push_back(child);
  }
}

void PageItemsUpdate::CollectEntering(const ContentItem& parent, ContentItems& entering) const {
  for (const ContentItem& child : parent->GetChildren()) {
    staying_.contains(child.get()) ? CollectEntering(child, entering) : entering.push_back(child);
  }
}

void PageItemsUpdate::TakeOut(const ContentItem& parent) {
  ContentItems rest = parent->GetChildren();
  if (std::erase_if(rest, [&](const ContentItem& child) { return !staying_.contains(child.get()); })) {
    parent->SetChildren(rest);
  }
  for (const ContentItem& child : rest) TakeOut(child);
}

void PageItemsUpdate::Run(QPD_Document* document) {
  FindStaying(page_);
  ContentItems leaving;
  CollectLeaving(page_, leaving);
  if (!leaving.empty()) {
    const IPDF_ContentEventHandler::Items items(leaving.begin(), leaving.end());
    // A moved item counts as leaving here and as entering below.
    FireContentEvent(document, &IPDF_ContentEventHandler::OnBeforeItemsRemoved, items);
    TakeOut(page_);
    FireContentEvent(document, &IPDF_ContentEventHandler::OnItemsRemoved, items);
  }
  RunSilently();
  ContentItems entering;
  CollectEntering(page_, entering);
  for (const ContentItem& item : entering) FireContentEvent(document, &IPDF_ContentEventHandler::OnItemAdded, item);
  for (const ContentItem& item : changed_) {
    // An updated item in an entering subtree was already announced with it.
    if (staying_.contains(item.get())) FireContentEvent(document, &IPDF_ContentEventHandler::OnItemUpdated, item);
  }
}

void PageItemsUpdate::RunSilently() {
  // The entries can be applied in any order, as each gives the complete children of its item.
  for (auto& [item, children] : plan_) {
    if (item->GetChildren() != children) item->SetChildren(children);
  }
  for (const ContentItem& item : old_)
    if (!used_.contains(item.get())) item->Remove();
}

}  // namespace lumarch
