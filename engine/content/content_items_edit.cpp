/*
 * Bridges content items, which form a tree, and page objects, which lie at positions in lists. A
 * selection is first cut down to its outermost items; `ItemPages` then loads the pages they are on
 * and turns them into object locations. `ContentItemsEdit` adds the care around one edit:
 * containers about to lose everything get an empty mark, and references are watched while their
 * objects are still on the page. After the change, the watched MCIDs are compared with those still
 * painted, and the rest are deleted from the structure. The order matters, because watching reads
 * the objects themselves.
 */
#include "engine/content/content_items_edit.h"

#include <algorithm>
#include <functional>
#include <iterator>
#include <unordered_set>

#include "engine/content/marked_content.h"
#include "engine/content/marked_content_edits.h"
#include "engine/content/object_container.h"
#include "engine/content/shared_references.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/figure_parts.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "engine/tagtree/tag_tree_node.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

using ItemSet = std::unordered_set<const CPDF_ContentItem*>;

/// Whether the item or one above it is in the set.
bool LiesIn(const ItemSet& set, ContentItem item) {
  while (item && !set.contains(item.get())) item = item->GetParentItem();
  // A null item is in no set: the walk up from an item outside the set ends with null, too.
  return item != nullptr;
}

/// Returns the containers around content that is put into the item, from the innermost outwards.
ContentItems GetContainersAround(CPDF_ContentItem& item) {
  ContentItems containers;
  // What goes into a form lies in the form's own list, where the sequences around the form don't
  // count.
  if (item.GetType() == kContentForm) return containers;
  for (auto next = item.GetContainer(); next; next = next->GetOuterContainer()) containers.push_back(next);
  return containers;
}

/// Returns the items of the objects in and below an item, in content order. A form is one object.
ContentItems CollectObjectAndFormItems(const ContentItem& item) {
  // Only items that stand for an object have a position. The recursion stops here, so the items
  // inside a form are not reached.
  if (item->GetObjectPosition()) return {item};
  ContentItems objects;
  for (const ContentItem& child : item->GetChildren())
    std::ranges::copy(CollectObjectAndFormItems(child), std::back_inserter(objects));
  return objects;
}

/// Returns the position of the last inline image that follows in that direction, or the position itself when none
/// follows.
uint64_t PassInlineImages(QPD_PageObjectHolder* list, uint64_t position, decltype(ObjectContainerGetNext) step) {
  // `position` follows `next` only onto inline images. From a text with two inline images and then
  // a path behind it, the result is the second image.
  uint64_t next = position;
  step(list, &next);
  while (PageObjectGetType(ObjectContainerGetAt(list, next)) == kPageObjectInlineImage) {
    position = next;
    step(list, &next);
  }
  return position;
}

}  // namespace

ContentItems GetOutermostItems(const std::vector<std::shared_ptr<IPDF_ContentItem>>& items) {
  // All items go into the set before any is dropped, so the order of the list doesn't matter: with
  // a child given before its parent, the child still goes. The insertion also drops duplicates.
  ItemSet given;
  ContentItems outermost;
  for (const auto& one : items) {
    const ContentItem item = ToContentItem(one);
    if (item && !item->IsRemoved() && given.insert(item.get()).second) outermost.push_back(item);
  }
  // The search starts at the parent, because each item is itself in the set.
  std::erase_if(outermost, [&](const ContentItem& item) { return LiesIn(given, item->GetParentItem()); });
  return outermost;
}

std::vector<PageObjectLocation> CollectObjects(CPDF_ContentItem& item, QPD_Page* page) {
  QPD_PageObjectHolder* list = item.GetList(page);
  std::vector<PageObjectLocation> objects;
  if (item.GetType() == kContentPage) {
    for (const ListedObject& listed : ListObjects(list)) objects.push_back({page, list, listed.position});
    return objects;
  }
  const ContentItems items = CollectObjectAndFormItems(item.shared_from_this());
  // An empty container has to leave here, as the range below needs a first and a last item.
  if (item.GetType() != kContentContainer || items.empty()) {
    for (const ContentItem& object : items) objects.push_back({page, list, object->GetObjectPosition()});
    return objects;
  }
  const MarkItem& sequence = item.GetContainer()->GetSequence();
  // Inline images have no items, yet may be the first or last objects of the container. The range
  // is therefore widened over those next to it on both sides, and the loop then tests each object
  // for the sequence, which drops the images that lie outside.
  const uint64_t last = PassInlineImages(list, items.back()->GetObjectPosition(), ObjectContainerGetNext);
  uint64_t next = PassInlineImages(list, items.front()->GetObjectPosition(), ObjectContainerGetPrev);
  for (uint64_t position = 0; next && position != last;) {
    position = next;
    // The call returns the object at `position` and moves `next` on. The loop tests `position`,
    // not `next`, against `last`, so the last object is still looked at.
    const MarkItems marks = GetMarkItems(ObjectContainerGetNext(list, &next));
    if (std::ranges::find(marks, sequence) != marks.end()) objects.push_back({page, list, position});
  }
  return objects;
}

QPD_Page* ItemPages::GetPage(QPD_Document* document, int pageIndex) {
  if (!document || pageIndex < 0) return nullptr;
  // The index alone is the key, so one `ItemPages` must serve one document only. A page that could
  // not be loaded is remembered as well and is not tried again.
  const auto [page, isNew] = pages_.try_emplace(pageIndex);
  if (isNew) page->second = GetProviderProxy()->GetPageProxy(document, pageIndex);
  return page->second.GetPage();
}

std::vector<PageObjectLocation> ItemPages::GetObjects(CPDF_ContentItem& item) {
  // The document has no list of its own. Its children go through the other overload, which comes
  // back here for each one and joins the results in their order.
  return item.GetType() == kContentDocument ? GetObjects(item.GetChildren()) : CollectObjects(item, GetPageOf(item));
}

std::vector<PageObjectLocation> ItemPages::GetObjects(const ContentItems& items) {
  std::vector<PageObjectLocation> objects;
  for (const ContentItem& item : items) std::ranges::copy(GetObjects(*item), std::back_inserter(objects));
  return objects;
}

ContentItemsEdit::ContentItemsEdit(QPD_Document* document)
    : PageContentEdit(document), tree_(GetInnerTagTree(document)) {}

void ContentItemsEdit::KeepContainersWithout(const ContentItems& items, CPDF_ContentItem* destination) {
  // Call this while the items are still in the tree: their parents and the locations of their
  // objects are read below. Every item needs a parent, so the document item must not be among
  // them.
  ItemSet going;
  for (const ContentItem& item : items) going.insert(item.get());
  // When an inner container is kept, those around it have something in them, too.
  ItemSet filled;
  for (const ContentItem& container : destination ? GetContainersAround(*destination) : ContentItems()) {
    filled.insert(container.get());
  }
  const auto stays = [&](const ContentItem& object) { return !LiesIn(going, object); };
  std::vector<ContentItems> losing;
  for (const ContentItem& item : items) losing.push_back(GetContainersAround(*item->GetParentItem()));
  // The deepest containers come first. Say A holds y and B, B holds x, and both x and y go: B gets
  // the empty mark, which also fills A. If A came first, it would get a mark that it doesn't need.
  std::ranges::stable_sort(losing, std::greater(), &ContentItems::size);
  for (const ContentItems& containers : losing) {
    // The insertion also notes containers that have been looked at, so several items from one
    // container lead to one check and at most one mark.
    if (containers.empty() || !filled.insert(containers.front().get()).second) continue;
    const ContentItem& container = containers.front();
    const ContentItems objects = CollectObjectAndFormItems(container);
    // One object that stays is enough to keep the container.
    if (objects.empty() || std::ranges::any_of(objects, stays)) continue;
    PageObjectLocation first = Locate(*objects.front());
    ObjectContainerGetPrev(first.list, &first.position);
    Insert(first, PageObjectCreate(kPageObjectEmptyMark), container->GetInnerMarks());
    for (const ContentItem& around : containers) filled.insert(around.get());
  }
}

void ContentItemsEdit::WatchReferences(const PageObjectLocation& location) {
  if (!tree_) return;
  QPD_PageObject* object = GetObjectAtLocation(location);
  // The MCIDs of all sequences around the object are noted, not just the innermost one.
  for (const MarkItem& item : GetMarkItems(object))
    if (item.GetMCID() >= 0) WatchReference(location.page, location.list, item.GetMCID());
  QPD_PageObjectHolder* inside = GetFormObjects(object);
  // Objects in a form are noted under the form's own list, because an MCID has a meaning only
  // within its stream.
  for (const ListedObject& listed : ListObjects(inside)) WatchReferences({location.page, inside, listed.position});
}

void ContentItemsEdit::DeleteUnusedReferences() {
  for (const auto& [stream, mcids] : watched_) {
    const std::set<int> used = GetPaintedMCIDs(stream.page, stream.list);
    std::set<int> unused;
    // With 3, 4 and 7 watched and 0 and 4 still painted, 3 and 7 are unused. An MCID that another
    // object still has is thus kept.
    std::ranges::set_difference(mcids, used, std::inserter(unused, unused.end()));
    for (const int mcid : tree_ ? LeaveToOtherPage(*tree_, stream.page, stream.list, unused) : std::set<int>())
      DeleteReference(stream, mcid);
    // This gets all unused MCIDs, not only those whose references were deleted above.
    if (FindEnclosingForms(stream.page, stream.list)) ReleaseSequences(*this, stream.page, stream.list, unused);
  }
  watched_.clear();
}

void ContentItemsEdit::DeleteReference(const Stream& stream, int mcid) {
  const auto node = tree_ ? tree_->FindMarkedContentRaw(PDFPageGetDict(stream.page), stream.list, mcid) : nullptr;
  if (!node) return;
  // When the last content of a picture goes, its caption must not go with it.
  KeepCaptionsWithout(*FindTagTree(GetDocument()), node);
  const auto parent = node->GetParentNode();
  // A parent whose only child is this reference would be left empty, so it is deleted in place of
  // the reference and takes it along. With a second child, only the reference goes.
  const bool goesWithParent = parent && !parent->IsRoot() && parent->GetChildCount() == 1 && !KeepsItsPlace(parent);
  tree_->DeleteNode(goesWithParent ? parent : node, true);
}

}  // namespace lumarch
