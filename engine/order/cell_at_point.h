// Cells by their place on the page, for content that has no tags to tell which one it is in.
#pragma once

#include <vector>

#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// Where a tagged table has something that it does not know yet; both are empty outside of tables.
struct CellPlace {
  /// An empty one before any other.
  ITagTree::Node cell;
  /// For what stands between two rows and in no cell: the lower one.
  ITagTree::Node rowBelow;
};
/// For content that begins with the object, in that box.
CellPlace FindCellAt(CTagTree& tree, const PageObjectLocation& object, const FloatRect& box);

/// The cell of the place; between two rows a new one over all columns. Empty outside of tables.
ITagTree::Node OpenCell(CTagTree& tree, const CellPlace& place);

/// For words of a cell that stand in the column of an empty one in its row: that one. Else empty.
ITagTree::Node FindEmptyCellBeside(QPD_Document* document, QPD_Page* page, const ITagTree::Node& cell,
                                   const FloatPoint& point);

/// The empty cell that the area lies in, by its row and its column. Empty where there is none.
ITagTree::Node FindEmptyCellAt(QPD_Document* document, QPD_Page* page, const FloatRect& area);

/// For the places of content without tags, which begins with the object in the first of them: the empty cell that each
/// stands in. Nothing where one of them stands in none.
ITagTree::Nodes FindEmptyCells(CTagTree& tree, const PageObjectLocation& object, const std::vector<FloatRect>& places);

/// Where the columns of a table are on one of its pages, by what stands in them.
class ColumnPlaces {
 public:
  ColumnPlaces(QPD_Document* document, QPD_Page* page, const ITagTree::Node& table);

  struct Place {
    int column;
    /// False for what stands beside the column.
    bool isInside;
  };
  /// The nearest column; the first one when the page has no part of the table.
  Place Find(const FloatRect& box) const;

 private:
  struct Content {
    int column;
    FloatRect box;
  };
  std::vector<Content> contents_;
  int quarterTurns_ = 0;
};

}  // namespace lumarch
