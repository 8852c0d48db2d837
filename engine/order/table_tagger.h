// Tags what was chosen as a table.
#pragma once

#include "engine/order/framed_table.h"
#include "engine/order/whole_elements.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// Serves one tagging of content of one page, which is one edit: makes a "Table" with the rows and cells that the host
/// recognises where the content lies. A picture stays one, and so does a column of another table.
class CPDFOrder_LayoutOper {
 public:
  CPDFOrder_LayoutOper(QPD_Document* document, QPD_Page* page, int pageIndex)
      : document_(document), page_(page), pageIndex_(pageIndex) {}

  /// The element, unless null, is the table's parent. False, and nothing done, when there is nothing to tag or the page
  /// cannot be recognised.
  bool TagRegionFromLayout(const ContentPieces& pieces, const ITagTree::Node& parent);

  /// Puts rows without tags that stand among those of a table back into it, each text into its column. What becomes no
  /// text may also stand right above or below it. False, and nothing done, for anything else.
  bool ReturnRows(const ContentPieces& pieces, uint32_t type);

 private:
  using Node = ITagTree::Node;
  using Objects = WholeElements::Objects;

  Node BuildTable(const FramedTable& framed, const Node& parent);
  /// Gives the names of the rows their type in a table that stays as it is: most programs write none.
  void NameRows(const std::vector<PlannedRow>& rows);
  Node TagPicture(const ContentPieces& picture, const Node& parent);
  /// A caption or a note; it may be empty.
  void TagBeside(const Node& table, const ContentPieces& pieces, uint32_t type, bool isAbove);
  void PutBeside(const Node& table, const Node& caption, bool isAbove);
  /// Right behind the caption that was framed with it, where only what stands beside the table comes between them.
  void PutBehindCaption(const Node& table, const ContentPieces& framed);
  TagNodeInsertPos FindPlace(const Objects& objects, const std::vector<PlannedRow>& rows);
  /// In the order of the rows, without content.
  ITagTree::Nodes BuildCells(const std::vector<PlannedRow>& rows, const Node& table);
  Node BuildCell(const PlannedCell& cell, const Node& row);
  void TagAnnotations(const PlannedCell& cell, const Node& element);
  /// Those that share a cell with words.
  void PutFieldsBesideTexts(const std::vector<PlannedRow>& rows);
  Node Append(const Node& parent, const std::u16string& type);

  QPD_Document* document_;
  QPD_Page* page_;
  const int pageIndex_;
  /// Null until it is known that there will be a table.
  std::shared_ptr<CTagTree> tree_;
};

}  // namespace lumarch
