// Rows of a table that are tagged as a table.
#pragma once

#include <set>

#include "engine/order/content_piece.h"
#include "engine/order/page_references.h"

namespace lumarch {

/// The row and all below it get a table of their own right behind the anchor. Answers that table.
ITagTree::Node PartTable(CTagTree& tree, const ITagTree::Node& first, const ITagTree::Node& anchor);

/// All that the element has on the page.
ContentPieces CollectContent(CTagTree& tree, QPD_Page* page, const ITagTree::Node& element);

/// The pieces of a frame with all cells, in their rows, of each column that an edge of it runs through: where texts are
/// lined up at the other side, it misses the short ones.
ContentPieces AddCutColumns(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces);

/// The table that is read before and behind a page without having anything there: somebody has cleared the page. Empty
/// without one.
ITagTree::Node FindTableOver(CTagTree& tree, int pageIndex);

/// The rows that are whole among the pieces. A repeated head or foot of their table is none of them.
class ChosenRows {
 public:
  /// To be made while the pieces are in their place. They may be anything.
  ChosenRows(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces);

  /// Empty without such rows, or where others stand between them.
  const ITagTree::Node& GetTable() const { return table_; }
  /// Rows below say something that only the head of a column explains, and would have none without these and those
  /// above.
  bool TakeHeaders() const;
  /// The pieces, which may be parts of rows, say something that only a head above them explains.
  bool NeedHeadAbove() const;
  /// All pieces are in one table, whose rows say more than them.
  bool ArePartsOfRows() const;
  bool AreInOneCell() const;
  bool HaveHeadAbove() const;
  /// The rows are heads, and nothing else.
  bool AreHeads() const;
  /// What is on the page of the head above them, when no other row needs that.
  ContentPieces FindOwnHead(QPD_Page* page) const;
  /// All that the table has on this page can be tagged anew: it stays one with the rest.
  bool ArePageOfTable() const;
  bool AreWholeTable() const { return table_ && above_.empty() && below_.empty(); }
  /// A cell above reaches into them.
  bool BeginWithinGroup() const;

  /// The same for content without tags whose page has no rows of the table, but later ones have: somebody has taken it
  /// out before.
  void FindRowsAround(const ITagTree::Node& table);
  /// Has the table read from top to bottom: gives the rows below a table of their own behind the new one, which stands
  /// behind what is left of the old one. Answers that table; empty without one.
  ITagTree::Node PutRestBehind(const ITagTree::Node& newTable);

 private:
  bool IsWhole(const ITagTree::Node& row) const;
  /// Something else is heard in the row on this page.
  bool StaysHere(const ITagTree::Node& row) const;

  CTagTree& tree_;
  const PageReferences page_;
  const int pageIndex_;
  std::set<ITagTree::Node> references_;
  /// Those without content, which a frame around the words of their rows has left out.
  ITagTree::Nodes picturesBeside_;
  ITagTree::Node table_;
  ITagTree::Nodes above_, rows_, below_;
  /// A part of the last one above is among the pieces.
  bool isCut_ = false;
};

}  // namespace lumarch
