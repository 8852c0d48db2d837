/*
 * Builds the content tree of a document, one item per page below the root, and keeps it in step
 * with the pages. Page items start unread, and LoadPageItems fills one when it is asked for. After
 * that FollowPage and LoadPage read the page into a separate item and merge it into the one in the
 * tree, so that items others hold can live on; both leave an unread page alone. Changes to the
 * tree's pages run under a RunningEdit and are told to the handlers through FireContentEvent.
 */
#include "engine/content/doc_content.h"

#include <algorithm>
#include <ranges>

#include "engine/content/content_events.h"
#include "engine/content/page_items.h"
#include "engine/document/running_edit.h"
#include "platform/interface/pdf_document.h"

namespace lumarch {

namespace {

/// Returns the item that shows the object at the position; empty when there is none.
ContentItem FindItemByPosition(const ContentItem& item, uint64_t position) {
  // The item is tested before its children, so an outer match wins over one inside it.
  if (item->GetObjectPosition() == position) return item;
  for (const auto& child : item->GetChildren()) {
    if (auto found = FindItemByPosition(child, position)) return found;
  }
  return nullptr;
}

/// Makes the item of a page that was not read yet.
std::shared_ptr<CPDF_PageContentItem> MakePageItem(int pageIndex) {
  auto item = std::make_shared<CPDF_PageContentItem>(pageIndex);
  // Even without a page there has to be a first child, the group of annotations, because
  // LoadPageItems takes it with front().
  BuildPageItemChildren(*item, nullptr, nullptr);
  return item;
}

}  // namespace

CPDF_DocContent::CPDF_DocContent(QPD_Document* document) : root_(std::make_shared<CPDF_DocContentItem>(document)) {
  const int count = PDFDocumentGetPageCount(document);
  for (int i = 0; i < count; ++i) root_->AppendChild(MakePageItem(i));
}

IPDF_Order* CPDF_DocContent::GetOrder() {
  if (!order_) order_ = CreateOrder(GetDocument());
  return order_.get();
}

CPDF_DocContent::PageItem CPDF_DocContent::GetPageItem(int pageIndex) const {
  // The cast holds because only page items are ever put below the root.
  return std::static_pointer_cast<CPDF_PageContentItem>(root_->GetChild(pageIndex));
}

CPDF_DocContent::PageItem CPDF_DocContent::ReadPage(int pageIndex) {
  auto item = std::make_shared<CPDF_PageContentItem>(pageIndex);
  // Both proxies have to stay in scope until the children are built from what they give.
  const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(GetDocument(), pageIndex);
  const CQPD_AnnotListProxy annotations = GetProviderProxy()->GetAnnotListProxy(GetDocument(), pageIndex);
  PDFPageParseContent(page.GetPage(), nullptr);
  BuildPageItemChildren(*item, page.GetPage(), annotations.GetAnnotList());
  return item;
}

void CPDF_DocContent::LoadPageItems(const Item& item) {
  const auto page = std::dynamic_pointer_cast<CPDF_PageContentItem>(item);
  if (!page || page->IsLoaded() || page->GetIndex() < 0) return;
  // Set before the reading, so that a call for the same page that comes in meanwhile returns at
  // once.
  page->SetLoaded(true);
  ContentItems children = ReadPage(page->GetIndex())->GetChildren();
  // The old group of annotations stays, because whoever shows the page has it already.
  const auto annotations = page->GetChildren().front();
  // The first child of both lists is the group of annotations. The fresh group gives its children
  // to the old one, which then takes its place in the fresh list.
  annotations->SetChildren(children.front()->GetChildren());
  children.front() = annotations;
  page->SetChildren(std::move(children));
}

bool CPDF_DocContent::FollowPage(int pageIndex, const ObjectChanges& changes) {
  const RunningEdit running(GetDocument());
  const PageItem page = GetPageItem(pageIndex);
  // An unread page has nothing to bring into step; it is read whole when somebody asks for it.
  if (!page || !page->IsLoaded()) return false;
  const PageItem fresh = ReadPage(pageIndex);
  PageItemsUpdate(page, fresh, changes).Run(GetDocument());
  return true;
}

void CPDF_DocContent::LoadPage(int pageIndex) {
  const RunningEdit running(GetDocument());
  const PageItem page = GetPageItem(pageIndex);
  if (!page || !page->IsLoaded()) return;
  const PageItem fresh = ReadPage(pageIndex);
  // One reset around the merge stands for all the single changes, which is why the merge itself
  // runs silently.
  FireContentEvent(GetDocument(), &IPDF_ContentEventHandler::OnBeforeItemReset, page);
  PageItemsUpdate(page, fresh, {}).RunSilently();
  FireContentEvent(GetDocument(), &IPDF_ContentEventHandler::OnItemReset, page);
  FireContentEvent(GetDocument(), &IPDF_ContentEventHandler::OnItemChildrenLoaded, page);
}

void CPDF_DocContent::ReloadPageItem(int first, int count) {
  const RunningEdit running(GetDocument());
  // The range ends at the last page: `first` 3 and `count` 5 in a document of 6 pages cover the
  // pages 3 to 5.
  const int end = std::min(first + count, PDFDocumentGetPageCount(GetDocument()));
  // Going upwards matters when items are missing: with 2 items and 4 pages, item 2 has to be there
  // before InsertPageItem accepts 3.
  for (int i = first; i < end; ++i) GetPageItem(i) ? LoadPage(i) : InsertPageItem(i);
}

void CPDF_DocContent::OnPagesChanged(int pageIndex, ContentChange change) {
  const RunningEdit running(GetDocument());
  if (change == kContentAdded) InsertPageItem(pageIndex);
  if (change == kContentRemoved) RemovePageItem(pageIndex);
}

void CPDF_DocContent::InsertPageItem(int pageIndex) {
  // An index equal to the number of children appends; a higher one would leave a gap.
  if (pageIndex < 0 || pageIndex > std::ssize(root_->GetChildren())) return;
  const PageItem page = MakePageItem(pageIndex);
  root_->InsertChild(page, pageIndex);
  FireContentEvent(GetDocument(), &IPDF_ContentEventHandler::OnItemAdded, page);
}

void CPDF_DocContent::RemovePageItem(int pageIndex) {
  const PageItem page = GetPageItem(pageIndex);
  if (!page) return;
  // The first event finds the page still in the tree, the second finds it taken out, and Remove
  // follows only after both.
  FireContentEvent(GetDocument(), &IPDF_ContentEventHandler::OnBeforeItemsRemoved, {page});
  root_->TakeOutChild(pageIndex);
  FireContentEvent(GetDocument(), &IPDF_ContentEventHandler::OnItemsRemoved, {page});
  page->Remove();
}

void CPDF_DocContent::SwapPageItems(int a, int b) {
  ContentItems pages = root_->GetChildren();
  // The list is indexed without a range check below, so both pages have to exist.
  if (!GetPageItem(a) || !GetPageItem(b)) return;
  const RunningEdit running(GetDocument());
  std::swap(pages[a], pages[b]);
  root_->SetChildren(pages);
  for (const int index : {a, b})
    FireContentEvent(GetDocument(), &IPDF_ContentEventHandler::OnItemUpdated, pages[index]);
}

bool CPDF_DocContent::MoveItemToIndex(int destination, const std::vector<int>& pageIndexes) {
  const RunningEdit running(GetDocument());
  Items moved;
  // The destination counts in the old order, so each moved page in front of it lowers the place by
  // one. Moving the pages 0 and 1 of five to 3 gives the place 1 and the order 2, 0, 1, 3, 4.
  int place = std::clamp(destination, 0, static_cast<int>(root_->GetChildCount()));
  for (const int index : pageIndexes) {
    const PageItem page = GetPageItem(index);
    // Only a repeat that directly follows is skipped, so equal indexes have to stand side by side.
    if (!page || (!moved.empty() && moved.back() == page)) continue;
    moved.push_back(page);
    if (index < destination) --place;
  }
  FireContentEvent(GetDocument(), &IPDF_ContentEventHandler::OnBeforeItemsRemoved, moved);
  // Going from the back, ascending indexes stay right for the pages that are still to be taken
  // out.
  for (const Item& page : moved | std::views::reverse) root_->TakeOutChild(page->GetIndex());
  FireContentEvent(GetDocument(), &IPDF_ContentEventHandler::OnItemsRemoved, moved);
  for (const Item& page : moved) root_->InsertChild(ToContentItem(page), place++);
  // Told only when all pages are back, so the first event already finds the final order.
  for (const Item& page : moved) FireContentEvent(GetDocument(), &IPDF_ContentEventHandler::OnItemAdded, page);
  return true;
}

bool CPDF_DocContent::SyncAnnotation(const Item& pageItem, QPD_Annot* annot, ContentChange change) {
  if (!pageItem || !FollowPage(pageItem->GetPageIndex(), {})) return false;
  // For an added or removed annotation FollowPage is enough. A changed one gets an update event
  // for the items that show it as well.
  if (change != kContentChanged) return true;
  for (const Item& item : FindObject(pageItem->GetPageIndex(), PDFAnnotGetDict(annot)))
    FireContentEvent(GetDocument(), &IPDF_ContentEventHandler::OnItemUpdated, item);
  return true;
}

bool CPDF_DocContent::SyncPageObject(const Item& pageItem, QPD_PageObjectHolder*, uint64_t position, int change) {
  const auto page = std::dynamic_pointer_cast<CPDF_PageContentItem>(pageItem);
  if (!page || !page->IsLoaded()) return false;
  // Without a position there is no single object to go by, so the whole page is reset.
  if (!position) {
    LoadPage(page->GetIndex());
    return true;
  }
  FollowPage(page->GetIndex(), {});
  // Looked up after FollowPage, so that the item comes from the tree as it is now.
  const Item item = change == kContentChanged ? FindItemByPosition(page, position) : nullptr;
  if (item) FireContentEvent(GetDocument(), &IPDF_ContentEventHandler::OnItemUpdated, item);
  return true;
}

}  // namespace lumarch
