// Rows that are tagged as a table in the middle of another one.
#pragma once

#include "engine/order/content_piece.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

class MiddleRows {
 public:
  /// To be made while the pieces are in their place. They may be anything.
  MiddleRows(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces);

  /// Without the rows above, neither these nor the rows below them would have headers.
  bool NeedHeadersAbove() const { return needHeadersAbove_; }

  /// Has the table read from top to bottom: gives the rows below a table of their own behind the new one, which stands
  /// behind what is left of the old one. Answers that table; empty without one.
  ITagTree::Node PutRestBehind(const ITagTree::Node& newTable);

 private:
  CTagTree& tree_;
  /// Empty unless the pieces are whole rows in the middle of it.
  ITagTree::Node table_;
  /// These rows, and the next one.
  ITagTree::Nodes rows_;
  bool needHeadersAbove_ = false;
};

}  // namespace lumarch
