// Tags what was chosen as a table.
#pragma once

#include "engine/order/tables/framed_table.h"
#include "engine/order/tagging/whole_elements.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// Serves one tagging of content of one page, which is one edit: makes a "Table" with the rows and cells that the host
/// recognises where the content lies.
class CPDFOrder_LayoutOper {
 public:
  CPDFOrder_LayoutOper(QPD_Document* document, QPD_Page* page, int pageIndex)
      : document_(document), page_(page), pageIndex_(pageIndex) {}

  /// The element, unless null, is the table's parent. False, and nothing done, when there is nothing to tag or the page
  /// cannot be recognised.
  bool TagRegionFromLayout(const ContentPieces& pieces, const ITagTree::Node& parent);

 private:
  using Node = ITagTree::Node;
  using Objects = WholeElements::Objects;

  Node BuildTable(const FramedTable& framed, const Node& parent);
  void PutBeside(const Node& table, const Node& caption, bool isAbove);
  TagNodeInsertPos FindPlace(const Objects& objects, const Node& parent);
  /// In the order of the rows, without content.
  ITagTree::Nodes BuildCells(const std::vector<PlannedRow>& rows, const Node& table);
  Node BuildCell(const PlannedCell& cell, const Node& row);
  void TagAnnotations(const PlannedCell& cell, const Node& element);
  Node Append(const Node& parent, const std::u16string& type);

  QPD_Document* document_;
  QPD_Page* page_;
  const int pageIndex_;
  /// Null until it is known that there will be a table.
  std::shared_ptr<CTagTree> tree_;
};

}  // namespace lumarch
