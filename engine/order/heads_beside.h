// Heads among rows that return to their table.
#pragma once

#include "engine/order/table_plan.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// Sees the rows with those that the table has on the page: alone, any first row may look like a head, and none does
/// that has nothing below it.
class HeadsBeside {
 public:
  /// The pieces are those of the rows.
  HeadsBeside(CTagTree& tree, QPD_Page* page, const ITagTree::Node& table, const ContentPieces& pieces);

  bool Contain(const PlannedRow& row) const;

 private:
  std::vector<PlannedRow> rows_;
};

}  // namespace lumarch
