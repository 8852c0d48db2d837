// Table cells that come back from the background to where they were.
//
// "Background/Artifact" takes their content out of the table, and a row that has nothing left goes. The artifacts keep
// the place meanwhile, where no reader looks for it.
#pragma once

#include <map>
#include <vector>

#include "engine/content/content_marks.h"
#include "engine/order/content_piece.h"
#include "engine/order/row_finder.h"
#include "engine/order/row_note.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// Serves an edit that makes artifacts of page content.
class SilencedCells {
 public:
  /// To be called while the cells are in the structure.
  SilencedCells(CTagTree& tree, QPD_Page* page, int pageIndex, const ContentPieces& pieces);

  /// Gives the artifacts their places, and the fields that no element has any more.
  void KeepPlaces();

 private:
  using Node = ITagTree::Node;

  QPD_Dictionary* Describe(const Node& cell);

  CTagTree& tree_;
  QPD_Page* page_;
  const int pageIndex_;
  struct Content {
    Node cell;
    PageObjectLocation object;
    /// Null for page content.
    QPD_Dictionary* field;
  };
  std::vector<Content> contents_;
  /// Of tables, rows and cells.
  std::map<Node, DictionaryHolder> notes_;
};

/// The artifact that keeps the place of the cell which the object was in; empty for any other object.
MarkItem FindArtifactOfCell(QPD_PageObject* object);

/// Serves an edit that tags page content without tags.
class FormerCells {
 public:
  FormerCells(CTagTree& tree, QPD_Page* page, int pageIndex) : tree_(tree), page_(page), pageIndex_(pageIndex) {}

  /// Puts what was in a table into its cells again, and the fields among it. Rows that have gone are made anew. Answers
  /// the rest: all of the pieces where their table is no more.
  ContentPieces Return(const ContentPieces& pieces);

 private:
  using Node = ITagTree::Node;

  struct Row {
    /// Keeps the note.
    MarkItem artifact;
    RowNote note;
    RowFinder::Contents contents;
    /// Those that have room for it.
    std::map<int, Node> cells = {};
  };
  /// By number. All of one table.
  using Rows = std::map<int, Row>;

  Node FindTable(const RowNote& note);
  /// Answers the table; empty when it is no more.
  Node FindCells(Rows& rows);
  /// Pieces that the cell has had.
  void FillCell(const Node& cell, const ContentPieces& pieces);

  CTagTree& tree_;
  QPD_Page* page_;
  const int pageIndex_;
};

}  // namespace lumarch
