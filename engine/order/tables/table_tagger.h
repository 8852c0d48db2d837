// Tags what was chosen as a table.
#pragma once

#include "engine/order/tables/framed_table.h"
#include "engine/order/tagging/whole_elements.h"

namespace lumarch {

/// Tags content of one page as a table, in one edit. It makes a "Table" with the rows and cells that the host
/// recognises where the content lies.
class CPDFOrder_LayoutOper {
 public:
  explicit CPDFOrder_LayoutOper(const TaggedPage& page) : page_(page), tree_(page.tree) {}

  /// Makes the table below `parent`, or where it belongs when that is null.
  void TagRegionFromLayout(const FramedTable& framed, const ITagTree::Node& parent);

 private:
  using Node = ITagTree::Node;
  using Objects = WholeElements::Objects;

  Node BuildTable(const FramedTable& framed, const Node& parent);
  void PutBeside(const Node& table, const Node& caption, bool isAbove);
  TagNodeInsertPos FindPlace(const Objects& objects, const Node& parent);
  /// Returns the new cells in the order of the rows, still without content.
  ITagTree::Nodes BuildCells(const std::vector<PlannedRow>& rows, const Node& table);
  Node BuildCell(const PlannedCell& cell, const Node& row);
  void TagAnnotations(const PlannedCell& cell, const Node& element);
  Node Append(const Node& parent, const std::u16string& type);

  const TaggedPage page_;
  CTagTree& tree_;
};

}  // namespace lumarch
