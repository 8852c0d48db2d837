// Table cells that get back what somebody has taken out of them.
//
// "Background/Artifact" empties them, and so does a button that is clicked by mistake. A row that has nothing left
// goes. The content keeps the place meanwhile, where no reader looks for it.
#pragma once

#include <map>
#include <optional>
#include <vector>

#include "engine/content/content_marks.h"
#include "engine/order/content_piece.h"
#include "engine/order/row_finder.h"
#include "engine/order/row_note.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// Serves an edit that may take content out of its cells.
class CellNotes {
 public:
  /// To be called while the content is where it was.
  CellNotes(CTagTree& tree, QPD_Page* page, int pageIndex, const ContentPieces& pieces);

  /// Keeps the places of what is in no cell any more: in the artifacts, the elements that have the texts and pictures
  /// now, and the fields.
  void Keep();

 private:
  using Node = ITagTree::Node;

  QPD_Dictionary* Describe(const Node& cell);
  /// Null for anything but paragraphs, headings and captions.
  QPD_Dictionary* DescribeText(const Node& reference);

  CTagTree& tree_;
  QPD_Page* page_;
  const int pageIndex_;
  struct Content {
    /// Empty for what has left its cell before.
    Node cell;
    QPD_Dictionary* note;
    FloatRect rect;
    /// It may move in the edit. Null for a field.
    QPD_PageObject* object;
    QPD_Dictionary* field;
  };
  std::vector<Content> contents_;
  bool wereInTable_ = false;
  /// Of tables, rows and cells.
  std::map<Node, DictionaryHolder> notes_;
  /// Of texts beside the table. Each has one of its own, for they lie around the cells.
  std::map<Node, DictionaryHolder> textNotes_;
  /// Copies of those that were there before, which may go with their elements.
  std::map<QPD_Dictionary*, DictionaryHolder> formerNotes_;
};

/// For an element whose content becomes that of two.
void ShareCellNotes(QPD_Document* document, const ITagTree::Node& element, const ITagTree::Node& part);
/// Before it became background, or something else.
bool WasInCell(CTagTree& tree, QPD_Page* page, const ContentPiece& piece);
/// A text that the piece was before it became background, or something else together with cells.
struct FormerText {
  /// Empty for what was in a cell, and for any other.
  std::u16string type;
  /// Of a text that is something else, which has one of its own.
  const QPD_Dictionary* note = nullptr;
};
FormerText FindFormerText(CTagTree& tree, QPD_Page* page, const ContentPiece& piece);

/// The words of the objects were texts before somebody took them for cells, and all of those.
bool WereWholeTexts(CTagTree& tree, const std::vector<PageObjectLocation>& objects);

/// The artifact that keeps the place of the cell which the object was in; empty for any other object.
MarkItem FindArtifactOfCell(QPD_PageObject* object);

/// Serves an edit that tags page content.
class FormerCells {
 public:
  FormerCells(CTagTree& tree, QPD_Page* page, int pageIndex) : tree_(tree), page_(page), pageIndex_(pageIndex) {}

  /// Puts what was in a table into its cells again, and the fields among it. Rows that have gone are made anew, and for
  /// cells the table, too, as well as one with rows that are still to be filled in. A text may have been meant as such,
  /// so it returns for cells and tables only. Answers the rest: all of the pieces where their table is no more.
  ContentPieces Return(const ContentPieces& pieces, uint32_t type);
  /// Some of them would come back, whatever stands around them.
  bool CanReturn(const ContentPieces& pieces);

 private:
  using Node = ITagTree::Node;

  struct Row {
    DictionaryHolder dictionary;
    RowNote note;
    RowFinder::Contents contents;
    /// Those that have room for it.
    std::map<int, Node> cells = {};
  };
  /// By number. All of one table.
  using Rows = std::map<int, Row>;

  struct Parts {
    /// What was taken out while the table had more rows comes first.
    std::map<std::vector<float>, Rows> tables;
    ContentPieces rest;
    /// Texts that were in no cell.
    ContentPieces heard;
    std::vector<QPD_Dictionary*> annotations;
  };
  /// Without a value for pieces of which something else is wanted.
  std::optional<Parts> Part(const ContentPieces& pieces, uint32_t type);
  Node FindTable(const RowNote& note);
  /// Where the rows are read.
  Node MakeTable(const Rows& rows);
  void FindCells(Rows& rows, const Node& table);
  /// Pieces that the cell has had.
  void FillCell(const Node& cell, const ContentPieces& pieces);
  /// An edge of the frame went through a column: those of the rest that stand beside words which stayed in their cells.
  void ReturnCutWords(const Node& table, ContentPieces& rest);
  /// A wrong button may have left some of them in their cells, as a caption or a figure without any picture.
  void FreeWords(const ContentPieces& pieces);
  /// Fields may have stayed in the cell, and what it says on other pages.
  void PutAmongKids(const Node& cell, const ContentPieces& content);

  CTagTree& tree_;
  QPD_Page* page_;
  const int pageIndex_;
};

}  // namespace lumarch
