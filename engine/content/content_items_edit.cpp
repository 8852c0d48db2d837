#include "engine/content/content_items_edit.h"

#include <algorithm>
#include <functional>
#include <iterator>
#include <unordered_set>

#include "engine/content/marked_content_edits.h"
#include "engine/content/object_container.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "engine/tagtree/tag_tree_node.h"
#include "platform/interface/page_object.h"

namespace lumarch {

namespace {

using Item = std::shared_ptr<CPDF_ContentItem>;
using ItemSet = std::unordered_set<const CPDF_ContentItem*>;

/// True when the item is in the set, or one of those above it.
bool LiesIn(const ItemSet& set, Item item) {
  while (item && !set.contains(item.get())) item = item->GetParentItem();
  return item != nullptr;
}

/// From the innermost outwards, forms being a border.
ContentItems GetContainersAround(const Item& item) {
  ContentItems containers;
  Item next = item;
  while (next && next->GetType() != kContentForm) {
    if (next->GetType() == kContentContainer) containers.push_back(next);
    next = next->GetParentItem();
  }
  return containers;
}

}  // namespace

ContentItems GetOutermostItems(const std::vector<std::shared_ptr<IPDF_ContentItem>>& items) {
  ItemSet given;
  ContentItems outermost;
  for (const auto& one : items) {
    const Item item = ToContentItem(one);
    if (item && given.insert(item.get()).second) outermost.push_back(item);
  }
  std::erase_if(outermost, [&](const Item& item) { return LiesIn(given, item->GetParentItem()); });
  return outermost;
}

ContentItems CollectObjectItems(const Item& item) {
  if (item->GetObjectPosition()) return {item};
  ContentItems objects;
  for (const Item& child : item->GetChildren()) {
    const ContentItems below = CollectObjectItems(child);
    objects.insert(objects.end(), below.begin(), below.end());
  }
  return objects;
}

ContentItemsEdit::ContentItemsEdit(QPD_Document* document)
    : PageContentEdit(document),
      tree_(std::dynamic_pointer_cast<IInnerTagTree>(GetTagTreeManager().GetTagTree(document, false, true))) {}

QPD_Page* ContentItemsEdit::GetPageOf(CPDF_ContentItem& item) {
  const int index = item.GetPageIndex(false);
  const auto known = pages_.find(index);
  return known == pages_.end() ? pages_.emplace(index, item.GetPage()).first->second.GetPage()
                               : known->second.GetPage();
}

void ContentItemsEdit::KeepContainersWithout(const ContentItems& items, CPDF_ContentItem* destination) {
  ItemSet going;
  for (const Item& item : items) going.insert(item.get());
  // Once an inner container is kept, those around it have something in them.
  ItemSet filled;
  for (const Item& container : destination ? GetContainersAround(destination->shared_from_this()) : ContentItems()) {
    filled.insert(container.get());
  }
  const auto stays = [&](const Item& object) { return !LiesIn(going, object); };
  std::vector<ContentItems> losing;
  for (const Item& item : items) losing.push_back(GetContainersAround(item->GetParentItem()));
  std::ranges::stable_sort(losing, std::greater(), &ContentItems::size);
  for (const ContentItems& containers : losing) {
    if (containers.empty() || !filled.insert(containers.front().get()).second) continue;
    const Item& container = containers.front();
    const ContentItems objects = CollectObjectItems(container);
    if (objects.empty() || std::ranges::any_of(objects, stays)) continue;
    PageObjectLocation first = Locate(*objects.front());
    ObjectContainerGetPrev(first.holder, &first.position);
    Insert(first.page, first.holder, first.position, PageObjectCreate(kPageObjectEmptyMark),
           container->GetInnerMarks());
    for (const Item& around : containers) filled.insert(around.get());
  }
}

void ContentItemsEdit::WatchReferences(const PageObjectLocation& location) {
  if (!tree_) return;
  QPD_PageObject* object = GetObjectAtLocation(location);
  const int mcid = GetObjectMCID(object);
  if (mcid >= 0) WatchReference(location.page, location.holder, mcid);
  QPD_PageObjectHolder* inside = GetFormObjects(object);
  for (const ListedObject& listed : ListObjects(inside)) WatchReferences({location.page, inside, listed.position});
}

void ContentItemsEdit::DeleteUnusedReferences() {
  for (const auto& [stream, mcids] : watched_) {
    const bool isPainted = FindEnclosingForms(stream.page, stream.list).has_value();
    const std::set<int> used = isPainted ? GetUsedMCIDs(stream.list) : std::set<int>();
    std::set<int> unused;
    std::ranges::set_difference(mcids, used, std::inserter(unused, unused.end()));
    for (const int mcid : unused) DeleteReference(stream, mcid);
    // What is put into an emptied container would otherwise seem to be tagged.
    const MarkItems emptied = isPainted ? FindTaggedSequences(stream.list, unused) : MarkItems();
    if (emptied.empty()) continue;
    ChangeSequences(stream.page, stream.list, emptied, [](const MarkItem& item) { item.SetMCID(-1); });
  }
  watched_.clear();
}

void ContentItemsEdit::DeleteReference(const Stream& stream, int mcid) {
  const auto node = tree_->FindMarkedContentRaw(PDFPageGetDict(stream.page), stream.list, mcid);
  if (!node) return;
  const auto parent = node->GetParentNode();
  tree_->DeleteNode(parent && !parent->IsRoot() && parent->GetChildCount() == 1 ? parent : node, true);
}

}  // namespace lumarch
