// Rows of a table that are still to be filled in.
#pragma once

#include <utility>
#include <vector>

#include "engine/order/page_references.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// Those that nothing is heard of, and no cell reaches into.
ITagTree::Nodes FindFreeRows(const PageReferences& page, const ITagTree::Node& table);

/// Serves an edit that makes a table of rows of another one. They say nothing, so nobody can recognise them.
class FreeRows {
 public:
  /// To be made while the references, which go to the new table, are in their cells.
  FreeRows(CTagTree& tree, const PageReferences& page, const ITagTree::Nodes& references);

  /// Puts those that stand below rows of the new table there, but for what the old table still has below them. The
  /// cells are pairs of a new one and that which had its content; rows without any, such as fields, fill those that
  /// were free. To be called before the old table is deleted.
  void PutInto(const ITagTree::Node& newTable,
               const std::vector<std::pair<ITagTree::Node, ITagTree::Node>>& formerCells) const;

 private:
  CTagTree& tree_;
  ITagTree::Node table_;
  struct Run {
    ITagTree::Node above;
    ITagTree::Nodes rows;
  };
  std::vector<Run> runs_;
};

}  // namespace lumarch
