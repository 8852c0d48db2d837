#include "engine/order/order_impl.h"

#include <algorithm>
#include <functional>
#include <optional>

#include "engine/content/content_items_edit.h"
#include "engine/content/content_limits.h"
#include "engine/content/content_mgr_impl.h"
#include "engine/content/doc_content.h"
#include "engine/content/provider_proxy.h"
#include "engine/document/page_index.h"
#include "engine/document/undo_manager.h"
#include "engine/order/bare_figures.h"
#include "engine/order/chosen_rows.h"
#include "engine/order/cut_texts.h"
#include "engine/order/document_place.h"
#include "engine/order/former_cells.h"
#include "engine/order/former_pictures.h"
#include "engine/order/framed_table.h"
#include "engine/order/link_tagger.h"
#include "engine/order/order_iterator.h"
#include "engine/order/order_move.h"
#include "engine/order/order_retag.h"
#include "engine/order/order_tagger.h"
#include "engine/order/page_overlay.h"
#include "engine/order/page_references.h"
#include "engine/order/printed_fields.h"
#include "engine/order/returned_rows.h"
#include "engine/order/selection.h"
#include "engine/order/structure_clearer.h"
#include "engine/order/table_rows.h"
#include "engine/order/table_tagger.h"
#include "engine/order/text_cutter.h"
#include "engine/order/texts_beside.h"
#include "engine/table/table_editor.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_event_handler_mgr.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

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

/// A location without a page or a list stands for any.
bool IsAmong(const ContentPiece& piece, QPD_Page* page, const std::vector<PageObjectLocation>& objects) {
  return !piece.annotation && std::ranges::any_of(objects, [&](const PageObjectLocation& object) {
    return object.position == piece.position && (!object.page || object.page == page) &&
           (!object.list || object.list == piece.list);
  });
}

/// A frame for a table may end a little too early.
ContentPieces CompleteColumns(QPD_Page* page, uint32_t type, const ContentPieces& framed) {
  const auto tree = type == kTagAsTable ? FindTagTree(PDFPageGetDocument(page)) : nullptr;
  return tree ? AddCutColumns(*tree, page, framed) : framed;
}

bool IsTextual(uint32_t type) {
  return type == kTagAsParagraph || type == kTagAsNote || (type >= kTagAsHeading1 && type <= kTagAsHeading6);
}

/// With no more than their borders. A table of them would have no words, and take them from their labels.
bool AreOnlyFields(const ContentPieces& pieces) {
  const auto isFieldOrBorder = [](const ContentPiece& piece) {
    return piece.annotation ? IsWidgetAnnotation(piece.annotation) : IsPath(piece) || IsBlankText(piece);
  };
  return HoldsField(pieces) && std::ranges::all_of(pieces, isFieldOrBorder);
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
  return isThere && !GetProvider().IsDocumentRestricted(document_);
}

bool CPDF_Order::CanEdit(int pageIndex) const {
  return HasPage(pageIndex) && CanEditPage(GetProviderProxy()->GetPageProxy(document_, pageIndex).GetPage());
}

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

bool CPDF_Order::ClearStructure(int pageIndex) {
  if (pageIndex != kAllPages) {
    return Edit(pageIndex, [&](QPD_Page* page) {
      ClearPageStructure(document_, page, pageIndex);
      return true;
    });
  }
  const EditScope step(document_);
  bool areAllCleared = true;
  for (int i = 0, count = PDFDocumentGetPageCount(document_); i < count; ++i) areAllCleared &= ClearStructure(i);
  return areAllCleared;
}

OrderEditResult CPDF_Order::ClearStructureOfItems(const std::vector<int>& items, int pageIndex) {
  if (pageIndex == kAllPages) {
    OrderEditResult result = kOrderUnchanged;
    const EditScope step(document_);
    for (int i = PDFDocumentGetPageCount(document_) - 1; i >= 0; --i) {
      const OrderEditResult ofPage = ClearStructureOfItems(items, i);
      if (result != kOrderChangedNearAnnotation && ofPage != kOrderUnchanged) result = ofPage;
    }
    return result;
  }
  const OrderEditResult result = PredictResult(pageIndex, items);
  const bool isCleared = Edit(pageIndex, [&](QPD_Page* page) {
    const ContentPieces pieces = CollectOrderItemInfos(data_.PickItems(pageIndex, items), page);
    if (pieces.empty() || !CanTagPieces(page, pieces, kTagAsArtifact)) return false;
    ClearItemsStructure(document_, page, pieces);
    return true;
  });
  return isCleared ? result : kOrderUnchanged;
}

OrderEditResult CPDF_Order::PredictResult(int pageIndex, const std::vector<int>& items) {
  return HasPage(pageIndex) && data_.IsNearAnnotationItem(pageIndex, items) ? kOrderChangedNearAnnotation
                                                                            : kOrderChanged;
}

bool CPDF_Order::ReturnToTable(QPD_Page* page, int pageIndex, const ContentPieces& pieces, uint32_t type) {
  const auto tree = FindTagTree(document_);
  if (!tree || !CanTagPieces(page, pieces, kTagAsTable)) return false;
  const bool isForTable = type == kTagAsTable || type == kTagAsCell;
  ContentPieces rest = FormerCells(*tree, page, pageIndex).Return(pieces, type);
  if (rest.size() < pieces.size()) {
    // What is no row of the table stands beside it.
    TextsBeside beside(*tree, page, pageIndex);
    if (isForTable) beside.TakeFrom(rest, /*wereCells=*/true);
    for (const bool areCaptions : {false, true}) beside.Tag(areCaptions);
    if (!rest.empty() && !ReturnToTable(page, pageIndex, rest, type))
      OrderTagger(*tree, page, pageIndex, nullptr).TagItemsAsType(rest, isForTable ? kTagAsParagraph : type);
    return true;
  }
  if (type == kTagAsFigure || (type == kTagAsForm && !HoldsField(pieces))) return false;
  // Another text may become one where it is, but a cell or a row has its place in a table.
  const auto isText = [&](const ContentPiece& piece) {
    return !FindReferencesTo(*tree, page, {piece}).empty() || !FindFormerText(*tree, page, piece).type.empty();
  };
  if (!isForTable && std::ranges::any_of(pieces, isText)) return false;
  rest.clear();
  const auto shares = ShareOutAmongCells(*tree, page, pieces, rest);
  for (const auto& [cell, share] : shares) OrderTagger(*tree, page, pageIndex, cell).TagItemsAsType(share, kTagAsCell);
  if (shares.empty()) return CPDFOrder_LayoutOper(document_, page, pageIndex).ReturnRows(pieces, type);
  if (!rest.empty() && !CPDFOrder_LayoutOper(document_, page, pageIndex).ReturnRows(rest, type))
    OrderTagger(*tree, page, pageIndex, nullptr).TagItemsAsType(rest, type == kTagAsTable ? kTagAsCell : type);
  return true;
}

bool CPDF_Order::TagPieces(QPD_Page* page, int pageIndex, uint32_t type, const ContentPieces& pieces,
                           const Node& element) {
  if (pieces.empty() || type > kTagAsArtifact || !CanTagPieces(page, pieces, type)) return false;
  const bool isNew = !element || element->IsRoot();
  if (isNew && FindObstacle(page, type, pieces) != TagObstacle::kNone) return false;
  const auto known = FindTagTree(document_);
  std::optional<CellNotes> notes;
  if (known) {
    notes.emplace(*known, page, pageIndex, pieces);
    FillBareFigures(*known, page, pieces);
  }
  const bool arePicture = type == kTagAsFigure || type == kTagAsFigureWithCaption || type == kTagAsFormula;
  FormerPictures pictures(page, type == kTagAsArtifact ? ContentPieces() : pieces, arePicture);
  const bool werePictures = type == kTagAsFigure && std::ranges::all_of(pieces, [](const ContentPiece& piece) {
                              return !piece.annotation && (WasPicture(piece) || IsBlankText(piece));
                            });
  const bool mayReturn = isNew && (type == kTagAsParagraph || type == kTagAsCell || type == kTagAsTable ||
                                   type == kTagAsForm || werePictures);
  if (mayReturn && ReturnToTable(page, pageIndex, pieces, type)) {
    // It has its cells again.
  } else if (type == kTagAsTable && !AreOnlyFields(pieces)) {
    ContentPieces rows = pieces;
    std::optional<TextsBeside> beside;
    if (known && isNew) {
      const auto wasInCell = [&](const ContentPiece& piece) { return WasInCell(*known, page, piece); };
      beside.emplace(*known, page, pageIndex);
      beside->TakeFrom(rows, std::ranges::any_of(pieces, wasInCell));
      beside->Tag(/*areCaptions=*/false);
      // The lines around the table beside them are no picture.
      const auto isLeft = [](const ContentPiece& piece) { return IsPath(piece) || IsBlankText(piece); };
      if (beside->AreAny() && std::ranges::all_of(rows, isLeft)) rows.clear();
    }
    const bool isTable = CPDFOrder_LayoutOper(document_, page, pageIndex).TagRegionFromLayout(rows, element);
    if (!isTable && !(beside && beside->AreAny())) return false;
    if (beside) beside->Tag(/*areCaptions=*/true);
  } else if (const auto tree = GetStructureForTagging(document_)) {
    OrderTagger(*tree, page, pageIndex, element).TagItemsAsType(pieces, type == kTagAsTable ? kTagAsForm : type);
  }
  const auto tree = FindTagTree(document_);
  if (tree) pictures.Return(*tree);
  if (notes) notes->Keep();
  return tree != nullptr;
}

bool CPDF_Order::TagContentAs(uint32_t type, const Selection& selection, const Node& element,
                              const std::vector<PageObjectLocation>& leftOut) {
  const auto* chosen = static_cast<const CPDF_OrderDataInRect*>(selection.get());
  if (!chosen) return false;
  const int pageIndex = chosen->GetPageIndex();
  bool isNothingLeft = false;
  const bool isTagged = Edit(pageIndex, [&](QPD_Page* page) {
    ContentPieces pieces = chosen->GetPieces();
    std::erase_if(pieces, [&](const ContentPiece& piece) { return IsAmong(piece, page, leftOut); });
    isNothingLeft = pieces.empty();
    if (leftOut.empty()) pieces = CompleteColumns(page, type, pieces);
    if (const auto tree = IsTextual(type) ? FindTagTree(document_) : nullptr) {
      LeaveOutPicturesInText(*tree, page, pieces);
      AddCutFields(*tree, page, pieces);
    }
    return TagPieces(page, pageIndex, type, pieces, element);
  });
  return isTagged || isNothingLeft;
}

bool CPDF_Order::TagSelectionAs(uint32_t type, const Selection& selection) {
  return TagContentAs(type, selection, nullptr, {});
}

bool CPDF_Order::TagRegionAs(int pageIndex, uint32_t type, const std::vector<int>& items, const Node& element) {
  return Edit(pageIndex, [&](QPD_Page* page) {
    return TagPieces(page, pageIndex, type, CollectOrderItemInfos(data_.PickItems(pageIndex, items), page), element);
  });
}

bool CPDF_Order::TagPageItemsAs(int pageIndex, uint32_t type, const std::vector<int>& items) {
  return TagRegionAs(pageIndex, type, items, nullptr);
}

TagObstacle CPDF_Order::FindObstacle(QPD_Page* page, uint32_t type, const ContentPieces& pieces) {
  const auto tree = type == kTagAsCell || type == kTagAsTable ? FindTagTree(document_) : nullptr;
  if (!tree) return TagObstacle::kNone;
  const int pageIndex = GetIndexOfPage(document_, PDFPageGetDict(page));
  // Fields may have stayed in their cells.
  if (FormerCells(*tree, page, pageIndex).CanReturn(pieces)) return TagObstacle::kNone;
  if (type == kTagAsCell)
    return LieInSeveralCells(document_, page, pieces) ? TagObstacle::kSeveralCells : TagObstacle::kNone;
  const ChosenRows rows(*tree, page, pieces);
  // The name of their group stands on the page before.
  if (rows.BeginWithinGroup() && rows.ArePageOfTable()) return TagObstacle::kLostHeaders;
  const bool loseHeaders = rows.TakeHeaders() || (rows.NeedHeadAbove() && rows.FindOwnHead(page).empty());
  if (!loseHeaders || rows.AreInOneCell()) return TagObstacle::kNone;
  const auto framed = rows.ArePageOfTable() ? PlanFramedTable(document_, page, pieces) : std::nullopt;
  return framed && framed->isPageOfTable ? TagObstacle::kNone : TagObstacle::kLostHeaders;
}

TagObstacle CPDF_Order::FindObstacle(uint32_t type, const Selection& selection) {
  const auto* chosen = static_cast<const CPDF_OrderDataInRect*>(selection.get());
  if (!chosen) return TagObstacle::kNone;
  const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(document_, chosen->GetPageIndex());
  return FindObstacle(page.GetPage(), type, CompleteColumns(page.GetPage(), type, chosen->GetPieces()));
}

TagObstacle CPDF_Order::FindObstacle(int pageIndex, uint32_t type, const std::vector<int>& items) {
  const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(document_, pageIndex);
  return FindObstacle(page.GetPage(), type, CollectOrderItemInfos(data_.PickItems(pageIndex, items), page.GetPage()));
}

void CPDF_Order::PreparePage(int pageIndex) {
  if (HasPage(pageIndex) && !GetTableEditorMgr().GetTableEditor(document_)->IsEditing())
    PreparePageOverlay(data_, pageIndex);
}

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
  const auto isNext = [](int item, int next) { return next == item + 1; };
  const bool standThere =
      items.front() == target && std::ranges::adjacent_find(items, std::not_fn(isNext)) == items.end();
  const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(document_, pageIndex);
  return !standThere && CPDFOrder_MoveOper(data_, page.GetPage(), pageIndex, items, target).IsPossible();
}

bool CPDF_Order::BeginsWithRest(int pageIndex) {
  const auto tree = FindTagTree(document_);
  const Node continued = tree ? FindContinued(*tree, pageIndex) : nullptr;
  return continued && !CanBeParted(*tree, continued);
}

bool CPDF_Order::RetagSelection(int pageIndex, const std::vector<FloatRect>& rects) {
  return Edit(pageIndex,
              [&](QPD_Page* page) { return CPDFOrder_RetagOper(document_, page, pageIndex).RetagSelection(rects); });
}

void CPDF_Order::RetagSelectionWithLinks(int pageIndex, QPD_TextPage* textPage, QS_IntArray* starts, QS_IntArray* ends,
                                         QPD_Annot* link) {
  Edit(pageIndex, [&](QPD_Page* page) { return TagLinkText(document_, page, textPage, starts, ends, link); });
}

}  // namespace lumarch
