#include "engine/order/order_impl.h"

#include <algorithm>
#include <functional>

#include "engine/content/content_items_edit.h"
#include "engine/content/content_limits.h"
#include "engine/content/content_mgr_impl.h"
#include "engine/content/doc_content.h"
#include "engine/content/provider_proxy.h"
#include "engine/order/link_tagger.h"
#include "engine/order/order_iterator.h"
#include "engine/order/order_moves.h"
#include "engine/order/order_tagger.h"
#include "engine/order/page_overlay.h"
#include "engine/order/selection.h"
#include "engine/order/structure_clearer.h"
#include "engine/order/table_tagger.h"
#include "engine/table/table_editor.h"
#include "engine/tagtree/tag_event_handler_mgr.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/pdf_document.h"

namespace lumarch {

namespace {

ContentPieces FindPiecesOf(const OrderItems& items) {
  ContentPieces pieces;
  for (const OrderItem& item : items) {
    for (const auto& content : item) {
      if (QPD_Dictionary* annotation = content->GetAnnotDict()) {
        pieces.emplace_back().annotation = annotation;
        pieces.back().rect = content->GetBBox();
        continue;
      }
      const auto whole = ToContentItem(content);
      const CQPD_PageProxy page = whole->GetPage();
      const FloatMatrix matrix = whole->GetMatrixToPage(page.GetPage());
      for (const PageObjectLocation& object : CollectObjects(*whole, page.GetPage()))
        pieces.push_back(MakePiece(object, matrix));
    }
  }
  return pieces;
}

}  // namespace

std::shared_ptr<IPDF_Order> CreateOrder(QPD_Document* document) { return std::make_shared<CPDF_Order>(document); }

CPDF_Order::CPDF_Order(QPD_Document* document)
    : document_(document), data_(document), notifier_(std::make_shared<CPDF_DocContentNotify>(data_)) {
  GetContentMgrImpl().FindDocContent(document)->SetOwnEventHandler(notifier_.get());
  GetTagEventHandlerMgrImpl().AddHandlerFirst(notifier_);
}

CPDF_Order::~CPDF_Order() { GetTagEventHandlerMgrImpl().RemoveHandler(notifier_); }

bool CPDF_Order::HasPage(int pageIndex) const {
  const bool isThere = pageIndex >= 0 && pageIndex < PDFDocumentGetPageCount(document_);
  return isThere && !GetProviderProxy()->IsDocumentRestricted(document_);
}

bool CPDF_Order::CanEdit(int pageIndex) const {
  return HasPage(pageIndex) && CanEditPage(GetProviderProxy()->GetPageProxy(document_, pageIndex).GetPage());
}

std::unique_ptr<IPDF_OrderDataiterator> CPDF_Order::GetPageIterator(int pageIndex) {
  return HasPage(pageIndex) ? std::make_unique<CPDF_OrderDataiterator>(data_, pageIndex) : nullptr;
}

bool CPDF_Order::ClearStructure(int pageIndex) {
  const bool isAll = pageIndex == kAllPages;
  const int first = isAll ? 0 : pageIndex;
  const int last = isAll ? PDFDocumentGetPageCount(document_) - 1 : pageIndex;
  if (!HasPage(first)) return false;
  for (int i = first; i <= last; ++i)
    if (!CanEdit(i)) return false;
  {
    const EditScope edit(document_);
    const auto tree = FindTagTree(document_);
    for (int i = first; i <= last; ++i) ClearPageStructure(document_, tree.get(), i);
  }
  for (int i = first; i <= last; ++i) FireOnPageContentChanged(document_, i);
  return true;
}

OrderEditResult CPDF_Order::ClearStructureOfItems(const std::vector<int>& items, int pageIndex) {
  if (pageIndex == kAllPages) {
    OrderEditResult result = kOrderUnchanged;
    const EditScope edit(document_);
    for (int i = PDFDocumentGetPageCount(document_) - 1; i >= 0; --i) {
      const OrderEditResult ofPage = ClearStructureOfItems(items, i);
      if (result != kOrderChangedNearAnnotation && ofPage != kOrderUnchanged) result = ofPage;
    }
    return result;
  }
  const OrderItems cleared = CanEdit(pageIndex) ? data_.PickItems(pageIndex, items) : OrderItems();
  if (cleared.empty()) return kOrderUnchanged;
  const bool isNearAnnotation = data_.IsNearAnnotation(pageIndex, items);
  TagPieces(pageIndex, kTagAsArtifact, FindPiecesOf(cleared), nullptr);
  return isNearAnnotation ? kOrderChangedNearAnnotation : kOrderChanged;
}

bool CPDF_Order::TagPieces(int pageIndex, uint32_t type, const ContentPieces& pieces, const Node& element) {
  bool isTagged = false;
  {
    const EditScope edit(document_);
    const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(document_, pageIndex);
    if (type == kTagAsTable) {
      isTagged = TagAsTable(document_, page.GetPage(), pageIndex, pieces, element);
    } else if (const auto tree = GetStructureForTagging(document_)) {
      OrderTagger(*tree, page.GetPage(), pageIndex, element).Tag(pieces, type);
      isTagged = true;
    }
  }
  if (isTagged) FireOnPageContentChanged(document_, pageIndex);
  return isTagged;
}

bool CPDF_Order::TagContentAs(uint32_t type, const Selection& selection, const Node& element,
                              const std::vector<PageObjectLocation>& leftOut) {
  const auto* chosen = static_cast<const CPDF_OrderDataInRect*>(selection.get());
  if (!chosen || type > kTagAsArtifact || !CanEdit(chosen->GetPageIndex())) return false;
  ContentPieces pieces = chosen->GetPieces();
  const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(document_, chosen->GetPageIndex());
  std::erase_if(pieces, [&](const ContentPiece& piece) {
    return std::ranges::any_of(leftOut, [&](const PageObjectLocation& object) {
      return !piece.annotation && object.position == piece.position &&
             (!object.page || object.page == page.GetPage()) && (!object.holder || object.holder == piece.list);
    });
  });
  return pieces.empty() || TagPieces(chosen->GetPageIndex(), type, pieces, element);
}

bool CPDF_Order::TagSelectionAs(uint32_t type, const Selection& selection) {
  return TagContentAs(type, selection, nullptr, {});
}

bool CPDF_Order::TagRegionAs(int pageIndex, uint32_t type, const std::vector<int>& items, const Node& element) {
  const OrderItems tagged = CanEdit(pageIndex) ? data_.PickItems(pageIndex, items) : OrderItems();
  return !tagged.empty() && type <= kTagAsArtifact && TagPieces(pageIndex, type, FindPiecesOf(tagged), element);
}

bool CPDF_Order::TagPageItemsAs(int pageIndex, uint32_t type, const std::vector<int>& items) {
  return TagRegionAs(pageIndex, type, items, nullptr);
}

void CPDF_Order::PreparePage(int pageIndex) {
  if (HasPage(pageIndex) && !GetTableEditorMgr().GetTableEditor(document_)->IsEditing())
    DrawPageOverlay(data_, pageIndex);
}

OrderEditResult CPDF_Order::MoveItems(int pageIndex, const std::vector<int>& items, int target) {
  const OrderEditResult result = CanEdit(pageIndex) ? MoveOrderItems(data_, pageIndex, items, target) : kOrderUnchanged;
  if (result != kOrderUnchanged) FireOnPageContentChanged(document_, pageIndex);
  return result;
}

bool CPDF_Order::CanMoveItems(const std::map<int, std::vector<int>>& itemsByPage, int pageIndex, int target) {
  if (itemsByPage.size() != 1 || itemsByPage.begin()->first != pageIndex) return false;
  const std::vector<int>& items = itemsByPage.begin()->second;
  if (items.empty()) return false;
  // They stand there already.
  const auto isNext = [](int item, int next) { return next == item + 1; };
  return items.front() != target || std::ranges::adjacent_find(items, std::not_fn(isNext)) != items.end();
}

bool CPDF_Order::RetagSelection(int pageIndex, const std::vector<FloatRect>& rects) {
  if (!CanEdit(pageIndex) || !ReadAreasInOrder(document_, pageIndex, rects)) return false;
  FireOnPageContentChanged(document_, pageIndex);
  return true;
}

void CPDF_Order::RetagSelectionWithLinks(int pageIndex, QPD_TextPage* textPage, QS_IntArray* starts, QS_IntArray* ends,
                                         QPD_Annot* link) {
  if (!CanEdit(pageIndex)) return;
  TagTextAsLink(document_, pageIndex, textPage, starts, ends, link);
  FireOnPageContentChanged(document_, pageIndex);
}

}  // namespace lumarch
