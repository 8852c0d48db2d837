/*
 * Carries out the edits of a document's reading order and answers whether they are possible. Order
 * items and chosen content are both turned into content pieces, so that the same checks and
 * taggers serve either. Changes to a page run through Edit, which tests the page, opens the undo
 * step and spreads the news if the work reports a change. The items come from `data_`, which the
 * page iterators, the overlay and the moves use as well. Item numbers hold until the next edit, so
 * what depends on them is worked out before the page changes.
 */
#include "engine/order/order_impl.h"

#include <algorithm>
#include <functional>

#include "engine/content/content_items_edit.h"
#include "engine/content/content_limits.h"
#include "engine/content/content_mgr_impl.h"
#include "engine/content/doc_content.h"
#include "engine/content/provider_proxy.h"
#include "engine/document/undo_manager.h"
#include "engine/order/frame/selection.h"
#include "engine/order/items/order_iterator.h"
#include "engine/order/items/page_overlay.h"
#include "engine/order/moves/order_move.h"
#include "engine/order/moves/order_retag.h"
#include "engine/order/places/cell_contents.h"
#include "engine/order/places/document_place.h"
#include "engine/order/tables/chosen_rows.h"
#include "engine/order/tables/framed_table.h"
#include "engine/order/tables/table_tagger.h"
#include "engine/order/tagging/bare_figures.h"
#include "engine/order/tagging/link_tagger.h"
#include "engine/order/tagging/order_tagger.h"
#include "engine/order/tagging/structure_clearer.h"
#include "engine/table/table_editor.h"
#include "engine/tagtree/tag_event_handler_mgr.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/pdf_document.h"

namespace lumarch {

namespace {

// Flattens the items into pieces, in the order of the items and of their contents. An annotation
// becomes one piece with its box and a default matrix. Other content becomes a piece for each page
// object found in it, and these share the matrix that takes the content to the page.
ContentPieces CollectOrderItemInfos(const OrderItems& items, QPD_Page* page) {
  ContentPieces pieces;
  for (const OrderItem& item : items) {
    for (const auto& content : item) {
      if (QPD_Dictionary* annotation = content->GetAnnotDict()) {
        pieces.push_back({.rect = content->GetBBox(), .annotation = annotation, .matrix = {}});
        continue;
      }
      const auto whole = ToContentItem(content);
      const FloatMatrix matrix = whole->GetMatrixToPage(page);
      for (const PageObjectLocation& object : CollectObjects(*whole, page)) pieces.push_back(MakePiece(object, matrix));
    }
  }
  return pieces;
}

/// Whether the piece is one of the objects. A location without a page or a list stands for any.
bool IsAmong(const ContentPiece& piece, QPD_Page* page, const std::vector<PageObjectLocation>& objects) {
  // Annotations are ruled out first, as they are known by their dictionary and not by a position.
  // The position has to match in any case; a null page or list in the location merely drops that
  // one comparison.
  return !piece.annotation && std::ranges::any_of(objects, [&](const PageObjectLocation& object) {
    return object.position == piece.position && (!object.page || object.page == page) &&
           (!object.list || object.list == piece.list);
  });
}

}  // namespace

std::shared_ptr<IPDF_Order> CreateOrder(QPD_Document* document) { return std::make_shared<CPDF_Order>(document); }

// The document must already be known to the content manager, because the result of the lookup is
// used at once. `notifier_` is made from `data_`, so `data_` has to stay declared before it in the
// class.
CPDF_Order::CPDF_Order(QPD_Document* document)
    : document_(document), data_(document), notifier_(std::make_shared<CPDF_DocContentNotify>(data_)) {
  // Hands over a bare pointer; the shared `notifier_` is what keeps the handler alive.
  GetContentMgrImpl().FindDocContent(document)->SetOwnEventHandler(notifier_.get());
  GetTagEventHandlerMgrImpl().AddHandlerFirst(notifier_);
}

CPDF_Order::~CPDF_Order() { GetTagEventHandlerMgrImpl().RemoveHandler(notifier_); }

// A restricted document answers as if it had no pages. With three pages the indexes 0 to 2 pass,
// while `kAllPages` fails like any other negative index, so callers have to deal with it
// beforehand.
bool CPDF_Order::HasPage(int pageIndex) const {
  const bool isThere = pageIndex >= 0 && pageIndex < PDFDocumentGetPageCount(document_);
  return isThere && !GetProvider().IsDocumentRestricted(document_);
}

bool CPDF_Order::CanEdit(int pageIndex) const {
  return HasPage(pageIndex) && CanEditPage(GetProviderProxy()->GetPageProxy(document_, pageIndex).GetPage());
}

// The inner block ends the undo step, and then lets go of the page, before anyone is told of the
// change, so listeners meet a finished edit. When the work answers false, the function returns
// from inside the block and no news is sent. The work is not called at all for a page that cannot
// be edited.
bool CPDF_Order::Edit(int pageIndex, const std::function<bool(QPD_Page* page)>& work) {
  if (!CanEdit(pageIndex)) return false;
  {
    const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(document_, pageIndex);
    const EditScope step(document_);
    if (!work(page.GetPage())) return false;
  }
  GetUndoManager().NotifyDocumentChanged(document_);
  FireOnPageContentChanged(document_, pageIndex);
  return true;
}

std::unique_ptr<IPDF_OrderDataiterator> CPDF_Order::GetPageIterator(int pageIndex) {
  return HasPage(pageIndex) ? std::make_unique<CPDF_OrderDataiterator>(data_, pageIndex) : nullptr;
}

// The bare figures are looked up once, before the first page is cleared, so that all pages are
// judged by the structure as it was. `clear` always answers true; a false result therefore means a
// page that could not be edited.
bool CPDF_Order::ClearStructure(int pageIndex) {
  const auto tree = FindTagTree(document_);
  const ITagTree::Nodes bareFigures = tree ? FindBareFigures(*tree) : ITagTree::Nodes();
  const auto clear = [&](QPD_Page* page) {
    ClearPageStructure(document_, page, bareFigures);
    return true;
  };
  if (pageIndex != kAllPages) return Edit(pageIndex, clear);
  // Encloses the steps that Edit opens for the single pages, so that clearing the whole document
  // is one undo step.
  const EditScope step(document_);
  bool areAllCleared = true;
  // `&=` does not short-circuit: after a page that fails, the remaining ones are still cleared.
  for (int i = 0, count = PDFDocumentGetPageCount(document_); i < count; ++i) areAllCleared &= Edit(i, clear);
  return areAllCleared;
}

// With `kAllPages` the same item numbers are applied to page after page, from the last to the
// first.
OrderEditResult CPDF_Order::ClearStructureOfItems(const std::vector<int>& items, int pageIndex) {
  if (pageIndex == kAllPages) {
    OrderEditResult result = kOrderUnchanged;
    const EditScope step(document_);
    for (int i = PDFDocumentGetPageCount(document_) - 1; i >= 0; --i) {
      const OrderEditResult ofPage = ClearStructureOfItems(items, i);
      // A change near an annotation outweighs a plain one and sticks. If the pages answer 2, 1, 2
      // in turn, the result goes from 2 to 1 and stays there; unchanged pages do not count.
      if (result != kOrderChangedNearAnnotation && ofPage != kOrderUnchanged) result = ofPage;
    }
    return result;
  }
  // Asked before the edit, since the numbers name other items, or none, once these are cleared.
  const OrderEditResult result = PredictResult(pageIndex, items);
  const bool isCleared = Edit(pageIndex, [&](QPD_Page* page) {
    const ContentPieces pieces = CollectOrderItemInfos(data_.PickItems(pageIndex, items), page);
    if (pieces.empty() || !CanTagPieces(page, pieces, kTagAsArtifact)) return false;
    ClearItemsStructure(document_, page, pieces);
    return true;
  });
  return isCleared ? result : kOrderUnchanged;
}

// Also answers `kOrderChanged` for a page that does not exist. That does no harm, as the callers
// use the prediction only after Edit has succeeded.
OrderEditResult CPDF_Order::PredictResult(int pageIndex, const std::vector<int>& items) {
  return HasPage(pageIndex) && data_.IsNearAnnotationItem(pageIndex, items) ? kOrderChangedNearAnnotation
                                                                            : kOrderChanged;
}

// All refusals come before the first change, so false means that nothing was tagged. Types above
// 16 are unknown and refused. A null element and the root both ask for a new element, and just
// these have to pass FindObstacle.
bool CPDF_Order::TagPieces(QPD_Page* page, uint32_t type, const ContentPieces& pieces, const Node& element) {
  if (pieces.empty() || type > kTagAsArtifact || !CanTagPieces(page, pieces, type)) return false;
  // A table without words would take the fields from their labels.
  if (type == kTagAsTable && AreOnlyFields(pieces)) return TagPieces(page, kTagAsForm, pieces, element);
  const bool isNew = !element || element->IsRoot();
  if (isNew && FindObstacle(page, type, pieces) != TagObstacle::kNone) return false;
  const auto table = type == kTagAsTable ? PlanFramedTable(document_, page, pieces) : std::nullopt;
  // An empty plan is normal for other types, but for a table it means that the framed content does
  // not make one.
  if (type == kTagAsTable && !table) return false;
  const auto tree = GetStructureForTagging(document_);
  if (!tree) return false;
  FillBareFigures({*tree, page}, pieces);
  // The plan exists for tables alone, so it also decides which tagger does the work.
  table ? CPDFOrder_LayoutOper({*tree, page}).TagRegionFromLayout(*table, element)
        : OrderTagger({*tree, page}, element).TagItemsAsType(pieces, type);
  return true;
}

// TagPieces refuses an empty list, which makes Edit answer false without news. `isNothingLeft`
// tells this case from a real refusal and turns it into success. It stays false if the page cannot
// be edited, since the work never runs then.
bool CPDF_Order::TagContentAs(uint32_t type, const Selection& selection, const Node& element,
                              const std::vector<PageObjectLocation>& leftOut) {
  const auto* chosen = static_cast<const CPDF_OrderDataInRect*>(selection.get());
  if (!chosen) return false;
  const int pageIndex = chosen->GetPageIndex();
  bool isNothingLeft = false;
  const bool isTagged = Edit(pageIndex, [&](QPD_Page* page) {
    // A copy, so that leaving out objects does not alter the caller's selection.
    ContentPieces pieces = chosen->GetPieces();
    std::erase_if(pieces, [&](const ContentPiece& piece) { return IsAmong(piece, page, leftOut); });
    isNothingLeft = pieces.empty();
    return TagPieces(page, type, pieces, element);
  });
  return isTagged || isNothingLeft;
}

bool CPDF_Order::TagSelectionAs(uint32_t type, const Selection& selection) {
  return TagContentAs(type, selection, nullptr, {});
}

// Unlike TagContentAs, this answers false when the items yield no pieces.
bool CPDF_Order::TagRegionAs(int pageIndex, uint32_t type, const std::vector<int>& items, const Node& element) {
  return Edit(pageIndex, [&](QPD_Page* page) {
    return TagPieces(page, type, CollectOrderItemInfos(data_.PickItems(pageIndex, items), page), element);
  });
}

bool CPDF_Order::TagPageItemsAs(int pageIndex, uint32_t type, const std::vector<int>& items) {
  return TagRegionAs(pageIndex, type, items, nullptr);
}

// Cells and tables alone can meet an obstacle; for other types, and for a table in a document
// without a tag tree, `tree` is null and the answer is `kNone`. Rows that would part a table from
// its head are still accepted if they are the page's share of that table and the plan confirms it.
TagObstacle CPDF_Order::FindObstacle(QPD_Page* page, uint32_t type, const ContentPieces& pieces) {
  if (type == kTagAsCell && LieInSeveralCells(document_, page, pieces)) return TagObstacle::kSeveralCells;
  const auto tree = type == kTagAsTable ? FindTagTree(document_) : nullptr;
  if (!tree) return TagObstacle::kNone;
  const ChosenRows rows({*tree, page}, pieces);
  if (!rows.PartHeadFromRows()) return TagObstacle::kNone;
  const auto framed = rows.ArePageOfTable() ? PlanFramedTable(document_, page, pieces) : std::nullopt;
  return framed && framed->isPageOfTable ? TagObstacle::kNone : TagObstacle::kRowsBelow;
}

// `kNone` is no promise that tagging succeeds: whether the page can be edited, and what
// CanTagPieces says, is not asked here.
TagObstacle CPDF_Order::FindObstacle(uint32_t type, const Selection& selection) {
  const auto* chosen = static_cast<const CPDF_OrderDataInRect*>(selection.get());
  if (!chosen) return TagObstacle::kNone;
  const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(document_, chosen->GetPageIndex());
  return FindObstacle(page.GetPage(), type, chosen->GetPieces());
}

TagObstacle CPDF_Order::FindObstacle(int pageIndex, uint32_t type, const std::vector<int>& items) {
  const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(document_, pageIndex);
  return FindObstacle(page.GetPage(), type, CollectOrderItemInfos(data_.PickItems(pageIndex, items), page.GetPage()));
}

// While a table is being edited, the overlay is not drawn.
void CPDF_Order::PreparePage(int pageIndex) {
  if (HasPage(pageIndex) && !GetTableEditorMgr().GetTableEditor(document_)->IsEditing())
    PreparePageOverlay(data_, pageIndex);
}

// The target counts for the prediction too, because the items land beside it: items 4 and 5 with
// target 2 are judged as 4, 5 and 2. `kTopOfPage` is negative and names no item, so it is left
// out.
OrderEditResult CPDF_Order::MoveItems(int pageIndex, const std::vector<int>& items, int target) {
  std::vector<int> concerned = items;
  if (target >= 0) concerned.push_back(target);
  const OrderEditResult result = PredictResult(pageIndex, concerned);
  const auto move = [&](QPD_Page* page) {
    return CPDFOrder_MoveOper(data_, page, pageIndex, items, target).MoveItems();
  };
  return Edit(pageIndex, move) ? result : kOrderUnchanged;
}

bool CPDF_Order::CanMoveItems(const std::map<int, std::vector<int>>& itemsByPage, int pageIndex, int target) {
  if (itemsByPage.size() != 1 || itemsByPage.begin()->first != pageIndex) return false;
  const std::vector<int>& items = itemsByPage.begin()->second;
  if (items.empty() || !CanEdit(pageIndex)) return false;
  // Finds items that already stand where they would go. Items 3, 4, 5 with target 3 have no gap
  // and need no move; items 3 and 5 with target 3 have one, so the move is examined. The test for
  // an empty list above must come first, as `front` needs an item.
  const auto isNext = [](int item, int next) { return next == item + 1; };
  const bool standThere =
      items.front() == target && std::ranges::adjacent_find(items, std::not_fn(isNext)) == items.end();
  const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(document_, pageIndex);
  return !standThere && CPDFOrder_MoveOper(data_, page.GetPage(), pageIndex, items, target).IsPossible();
}

// Without a tag tree `continued` is null, which also keeps the last line from using the missing
// tree. Something that continues here but can be parted does not count.
bool CPDF_Order::BeginsWithRest(int pageIndex) {
  const auto tree = FindTagTree(document_);
  const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(document_, pageIndex);
  const Node continued = tree ? FindContinued({*tree, page.GetPage()}) : nullptr;
  return continued && !CanBeParted(*tree, continued);
}

bool CPDF_Order::RetagSelection(int pageIndex, const std::vector<FloatRect>& rects) {
  return Edit(pageIndex,
              [&](QPD_Page* page) { return CPDFOrder_RetagOper(document_, page, pageIndex).RetagSelection(rects); });
}

// The outcome of the edit is dropped, so the caller does not learn whether a link was tagged.
void CPDF_Order::RetagSelectionWithLinks(int pageIndex, QPD_TextPage* textPage, QS_IntArray* starts, QS_IntArray* ends,
                                         QPD_Annot* link) {
  Edit(pageIndex, [&](QPD_Page* page) { return TagLinkText(document_, page, textPage, starts, ends, link); });
}

}  // namespace lumarch
