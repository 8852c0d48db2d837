// The cells of tagged tables, found by where the page shows them.
#pragma once

#include "engine/content/reading_order.h"
#include "engine/tagtree/tag_tree.h"

namespace lumarch {

class CTagTree;

/// Serves one page, and fields in cells without words: nothing else tells which those are.
class ShownCells {
 public:
  ShownCells(CTagTree& tree, QPD_Page* page, const ReadingOrder& order) : tree_(tree), page_(page), order_(order) {}

  /// Behind other fields of that cell which are read before it. Without a parent outside of such cells.
  TagNodeInsertPos FindPlace(QPD_Dictionary* field) const;

 private:
  /// Counted from the nearest row that says something.
  ITagTree::Node FindCell(QPD_Dictionary* field) const;

  CTagTree& tree_;
  QPD_Page* page_;
  const ReadingOrder& order_;
};

}  // namespace lumarch
