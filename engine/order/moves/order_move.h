// Moves order items to another place of their page.
#pragma once

#include "engine/order/items/order_data.h"
#include "engine/order/moves/reading_mover.h"

namespace lumarch {

/// One move, as `IPDF_Order::MoveItems` describes it. It is planned when this is made, and nothing is changed before it
/// is known to be possible, in the content and in the structure.
class CPDFOrder_MoveOper {
 public:
  CPDFOrder_MoveOper(CPDFOrder_DataOper& data, QPD_Page* page, int pageIndex, const std::vector<int>& places,
                     int target);

  bool IsPossible() const { return isPossible_; }
  /// Moves the items. Call it once, within an edit. False when nothing moved.
  bool MoveItems();

 private:
  ReadingUnits MakeUnits(const std::vector<int>& places) const;
  ITagTree::Nodes GetReferences(const ReadingUnits& units) const;
  bool PlanStructure(int target);
  bool PlanContent(int lastContent);

  CPDFOrder_DataOper& data_;
  const std::shared_ptr<CTagTree> tree_;
  QPD_Page* page_;
  const int pageIndex_;
  ReadingUnits moving_;

  bool isPossible_ = false;
  /// Without a value when only annotations move.
  std::optional<ContentMove> content_;
  /// The reference that the items are to be read behind; null for the top of the page. Without a value where the
  /// structure stays as it is, because there is none or it does not know the target.
  std::optional<ITagTree::Node> behind_;
};

}  // namespace lumarch
