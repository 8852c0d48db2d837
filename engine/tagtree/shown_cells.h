// The cells of tagged tables, found by where the page shows them.
#pragma once

#include "engine/content/reading_order.h"
#include "engine/tagtree/tag_tree.h"

namespace lumarch {

class CTagTree;

/// Finds the cells for fields of one page where no words stand beside them in the cell: only the page shows which cells
/// those are.
class ShownCells {
 public:
  ShownCells(CTagTree& tree, QPD_Page* page, const ReadingOrder& order) : tree_(tree), page_(page), order_(order) {}

  /// Returns the place in the field's cell, behind other fields there that are read before it. Without a parent when
  /// the field is in no such cell.
  TagNodeInsertPos FindPlace(QPD_Dictionary* field) const;

 private:
  /// Finds the cell by counting from the nearest one that has words.
  ITagTree::Node FindCell(QPD_Dictionary* field) const;

  CTagTree& tree_;
  QPD_Page* page_;
  const ReadingOrder& order_;
};

}  // namespace lumarch
