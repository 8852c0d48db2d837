// The reading order of one document: the door to the data and to the edits.
#pragma once

#include <functional>

#include "engine/order/items/order_notifier.h"
#include "engine/order/pieces/content_piece.h"

namespace lumarch {

/// Owned by the document's content tree. Each kind of edit has a file of its own; what they have in common is
/// here: one undo step, and the news that the page has changed.
class CPDF_Order : public IPDF_Order {
 public:
  explicit CPDF_Order(QPD_Document* document);
  ~CPDF_Order() override;

  std::unique_ptr<IPDF_OrderDataiterator> GetPageIterator(int pageIndex) override;
  bool ClearStructure(int pageIndex) override;
  OrderEditResult ClearStructureOfItems(const std::vector<int>& items, int pageIndex) override;
  bool TagContentAs(uint32_t type, const Selection& selection, const Node& element,
                    const std::vector<PageObjectLocation>& leftOut) override;
  bool TagSelectionAs(uint32_t type, const Selection& selection) override;
  bool TagRegionAs(int pageIndex, uint32_t type, const std::vector<int>& items, const Node& element) override;
  bool TagPageItemsAs(int pageIndex, uint32_t type, const std::vector<int>& items) override;
  TagObstacle FindObstacle(uint32_t type, const Selection& selection) override;
  TagObstacle FindObstacle(int pageIndex, uint32_t type, const std::vector<int>& items) override;
  void PreparePage(int pageIndex) override;
  OrderEditResult MoveItems(int pageIndex, const std::vector<int>& items, int target) override;
  bool CanMoveItems(const std::map<int, std::vector<int>>& itemsByPage, int pageIndex, int target) override;
  bool BeginsWithRest(int pageIndex) override;
  bool RetagSelection(int pageIndex, const std::vector<FloatRect>& rects) override;
  void SetDisplayOptions(const OrderDisplayOptions& options) override { data_.SetOptions(options); }
  void ForgetItems() override { data_.ForgetAll(); }
  void RetagSelectionWithLinks(int pageIndex, QPD_TextPage* textPage, QS_IntArray* starts, QS_IntArray* ends,
                               QPD_Annot* link) override;

 private:
  bool HasPage(int pageIndex) const;
  bool CanEdit(int pageIndex) const;
  /// Runs the work on a page that can be edited, as one undo step. The work answers whether it has changed anything.
  bool Edit(int pageIndex, const std::function<bool(QPD_Page* page)>& work);
  /// Returns what an edit of these items answers if it changes them.
  OrderEditResult PredictResult(int pageIndex, const std::vector<int>& items);
  TagObstacle FindObstacle(QPD_Page* page, uint32_t type, const ContentPieces& pieces);
  bool TagPieces(QPD_Page* page, uint32_t type, const ContentPieces& pieces, const Node& element);

  QPD_Document* document_;
  CPDFOrder_DataOper data_;
  const std::shared_ptr<CPDF_DocContentNotify> notifier_;
};

}  // namespace lumarch
