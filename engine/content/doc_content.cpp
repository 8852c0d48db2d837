#include "engine/content/doc_content.h"

#include <algorithm>

#include "engine/content/content_events.h"
#include "engine/content/page_items.h"
#include "engine/document/running_edit.h"
#include "platform/interface/pdf_document.h"

namespace lumarch {

namespace {

/// Empty when no item of the page stands for it.
std::shared_ptr<CPDF_ContentItem> FindItemByPosition(const std::shared_ptr<CPDF_ContentItem>& item, uint64_t position) {
  if (item->GetObjectPosition() == position) return item;
  for (const auto& child : item->GetChildren()) {
    if (auto found = FindItemByPosition(child, position)) return found;
  }
  return nullptr;
}

/// A page that was not read yet.
std::shared_ptr<CPDF_PageContentItem> MakePageItem(int pageIndex) {
  auto item = std::make_shared<CPDF_PageContentItem>(pageIndex);
  BuildPageItems(*item, nullptr, nullptr);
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
  return std::static_pointer_cast<CPDF_PageContentItem>(root_->GetChild(pageIndex));
}

CPDF_DocContent::PageItem CPDF_DocContent::ReadPage(int pageIndex) {
  auto item = std::make_shared<CPDF_PageContentItem>(pageIndex);
  const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(GetDocument(), pageIndex);
  const CQPD_AnnotListProxy annotations = GetProviderProxy()->GetAnnotListProxy(GetDocument(), pageIndex);
  PDFPageParseContent(page.GetPage(), nullptr);
  BuildPageItems(*item, page.GetPage(), annotations.GetAnnotList());
  return item;
}

void CPDF_DocContent::LoadPageItems(const Item& item) {
  const auto page = std::dynamic_pointer_cast<CPDF_PageContentItem>(item);
  if (!page || page->IsLoaded() || page->GetIndex() < 0) return;
  page->SetLoaded(true);
  CPDF_ContentItem::Children children = ReadPage(page->GetIndex())->GetChildren();
  // Whoever shows the page has the group of its annotations already.
  const auto annotations = page->GetChildren().front();
  annotations->SetChildren(children.front()->GetChildren());
  children.front() = annotations;
  page->SetChildren(std::move(children));
}

void CPDF_DocContent::FollowPage(int pageIndex, const ObjectMoves& moves) {
  const RunningEdit running(GetDocument());
  const PageItem page = GetPageItem(pageIndex);
  if (!page || !page->IsLoaded()) return;
  const PageItem fresh = ReadPage(pageIndex);
  PageItemsUpdate(page, fresh, moves).Run(GetDocument());
}

void CPDF_DocContent::ReloadPageItem(int first, int count) {
  const RunningEdit running(GetDocument());
  const int end = std::min(first + count, PDFDocumentGetPageCount(GetDocument()));
  for (int i = first; i < end; ++i) {
    const PageItem page = GetPageItem(i);
    if (!page) {
      InsertPageItem(i);
    } else if (page->IsLoaded()) {
      const PageItem fresh = ReadPage(i);
      PageItemsUpdate(page, fresh, {}).RunSilently();
      FireContentEvent(GetDocument(), &IPDF_ContentEventHandler::OnItemChildrenLoaded, page);
    }
  }
}

void CPDF_DocContent::InsertPageItem(int pageIndex) {
  CPDF_ContentItem::Children pages = root_->GetChildren();
  const PageItem page = MakePageItem(pageIndex);
  pages.insert(pages.begin() + pageIndex, page);
  root_->SetChildren(std::move(pages));
  FireContentEvent(GetDocument(), &IPDF_ContentEventHandler::OnItemAdded, page);
}

void CPDF_DocContent::OnPagesChanged(int pageIndex, ContentChange change) {
  const RunningEdit running(GetDocument());
  CPDF_ContentItem::Children pages = root_->GetChildren();
  const int count = static_cast<int>(pages.size());
  if (change == kContentAdded && pageIndex >= 0 && pageIndex <= count) InsertPageItem(pageIndex);
  if (change != kContentRemoved || pageIndex < 0 || pageIndex >= count) return;
  const Items removed = {pages[pageIndex]};
  FireContentEvent(GetDocument(), &IPDF_ContentEventHandler::OnBeforeItemsRemoved, removed);
  pages.erase(pages.begin() + pageIndex);
  root_->SetChildren(std::move(pages));
  FireContentEvent(GetDocument(), &IPDF_ContentEventHandler::OnItemsRemoved, removed);
  ToContentItem(removed.front())->Remove();
}

void CPDF_DocContent::SwapPageItems(int a, int b) {
  CPDF_ContentItem::Children pages = root_->GetChildren();
  if (!GetPageItem(a) || !GetPageItem(b)) return;
  const RunningEdit running(GetDocument());
  std::swap(pages[a], pages[b]);
  root_->SetChildren(pages);
  for (const int index : {a, b})
    FireContentEvent(GetDocument(), &IPDF_ContentEventHandler::OnItemUpdated, pages[index]);
}

bool CPDF_DocContent::MoveItemToIndex(int destination, const std::vector<int>& pageIndexes) {
  const RunningEdit running(GetDocument());
  CPDF_ContentItem::Children before;
  CPDF_ContentItem::Children moved;
  CPDF_ContentItem::Children behind;
  for (const auto& page : root_->GetChildren()) {
    const int index = page->GetIndex();
    const bool isMoved = std::ranges::binary_search(pageIndexes, index);
    (isMoved ? moved : index < destination ? before : behind).push_back(page);
  }
  const Items items(moved.begin(), moved.end());
  FireContentEvent(GetDocument(), &IPDF_ContentEventHandler::OnBeforeItemsRemoved, items);
  CPDF_ContentItem::Children pages = before;
  pages.insert(pages.end(), behind.begin(), behind.end());
  root_->SetChildren(pages);
  FireContentEvent(GetDocument(), &IPDF_ContentEventHandler::OnItemsRemoved, items);
  pages.insert(pages.begin() + static_cast<std::ptrdiff_t>(before.size()), moved.begin(), moved.end());
  root_->SetChildren(std::move(pages));
  for (const Item& item : items) FireContentEvent(GetDocument(), &IPDF_ContentEventHandler::OnItemAdded, item);
  return true;
}

bool CPDF_DocContent::SyncAnnotation(const Item& pageItem, QPD_Annot* annot, ContentChange change) {
  if (!pageItem) return false;
  FollowPage(pageItem->GetPageIndex(false), {});
  const Item annotations = pageItem->GetChild(0);
  for (int i = 0; change == kContentChanged && annotations && annotations->GetChild(i); ++i) {
    const Item item = annotations->GetChild(i);
    if (item->GetAnnotDict() != PDFAnnotGetDict(annot)) continue;
    FireContentEvent(GetDocument(), &IPDF_ContentEventHandler::OnItemUpdated, item);
  }
  return true;
}

int CPDF_DocContent::SyncPageObject(const Item& pageItem, QPD_PageObjectHolder*, uint64_t position, int change) {
  if (!pageItem) return 0;
  const int pageIndex = pageItem->GetPageIndex(false);
  if (!position) {
    ReloadPageItem(pageIndex, 1);
    return 1;
  }
  FollowPage(pageIndex, {});
  const Item item = change == kContentChanged ? FindItemByPosition(ToContentItem(pageItem), position) : nullptr;
  if (item) FireContentEvent(GetDocument(), &IPDF_ContentEventHandler::OnItemUpdated, item);
  return 1;
}

}  // namespace lumarch
