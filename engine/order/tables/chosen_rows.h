// Rows of a table that are tagged as a table.
#pragma once

#include <set>

#include "engine/order/pieces/content_piece.h"
#include "engine/order/pieces/page_references.h"

namespace lumarch {

/// The rows that are whole among the pieces. A repeated head or foot of their table doesn't count.
class ChosenRows {
 public:
  /// Make this while the pieces are in their place. They may be of any kind.
  ChosenRows(const TaggedPage& page, const ContentPieces& pieces);

  /// Returns the table of the rows; empty without such rows, and when other rows stand between them.
  const ITagTree::Node& GetTable() const { return table_; }
  /// Whether the rows stand between the head of the table and other rows, which would lose it. A part that begins with
  /// a head is meant to be a table by itself.
  bool PartHeadFromRows() const;
  bool HaveHeadAbove() const;
  /// Whether the rows are all that the table has on this page. They can then be tagged anew and stay one table with the
  /// rest.
  bool ArePageOfTable() const;

  /// Keeps the table in order from top to bottom. The new table stands behind what is left of the old one, and the rows
  /// below it get a table of their own behind that. Returns this last table; empty without one.
  ITagTree::Node PutRestBehind(const ITagTree::Node& newTable);

 private:
  CTagTree& tree_;
  const PageReferences page_;
  const int pageIndex_;
  std::set<ITagTree::Node> references_;
  ITagTree::Node table_;
  ITagTree::Nodes above_, rows_, below_;
  /// Whether a part of the last row above is among the pieces.
  bool isCut_ = false;
};

}  // namespace lumarch
