// Rows of a table that are tagged as a table.
#pragma once

#include <set>

#include "engine/order/pieces/content_piece.h"
#include "engine/order/pieces/page_references.h"

namespace lumarch {

/// The rows that are whole among the pieces. A repeated head or foot of their table is none of them.
class ChosenRows {
 public:
  /// To be made while the pieces are in their place. They may be anything.
  ChosenRows(const TaggedPage& page, const ContentPieces& pieces);

  /// Empty without such rows, or where others stand between them.
  const ITagTree::Node& GetTable() const { return table_; }
  /// They stand between the head and other rows, which would be left without it. A part that begins with its own head,
  /// or with that of the table, is meant to be a table by itself.
  bool PartHeadFromRows() const;
  bool HaveHeadAbove() const;
  /// All that the table has on this page can be tagged anew: it stays one with the rest.
  bool ArePageOfTable() const;

  /// Has the table read from top to bottom: gives the rows below a table of their own behind the new one, which stands
  /// behind what is left of the old one. Answers that table; empty without one.
  ITagTree::Node PutRestBehind(const ITagTree::Node& newTable);

 private:
  CTagTree& tree_;
  const PageReferences page_;
  const int pageIndex_;
  std::set<ITagTree::Node> references_;
  ITagTree::Node table_;
  ITagTree::Nodes above_, rows_, below_;
  /// A part of the last one above is among the pieces.
  bool isCut_ = false;
};

}  // namespace lumarch
