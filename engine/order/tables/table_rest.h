// What is left of a table when some of its content becomes another one.
#pragma once

#include <set>

#include "engine/order/pieces/tagged_page.h"

namespace lumarch {

class TableRest {
 public:
  /// To be made while the references, which leave, are in their cells.
  TableRest(const TaggedPage& page, const ITagTree::Nodes& references);

  /// Makes text of it where it is no table any more: parts of cells that lie beside the frame, and rows of one cell, as
  /// notes and titles are that were taken for rows. What stands above the new table on the page goes in front of it, a
  /// caption into it. Where the rows below the new table stay one, that goes in front of them with the caption above.
  /// Without a table, the old one is meant. Answers the new paragraphs.
  ITagTree::Nodes TurnIntoText(const ITagTree::Node& newTable, ITagTree::Node table = nullptr);

 private:
  bool IsTable(const ITagTree::Node& table) const;
  void PutInFront(const ITagTree::Node& newTable, const ITagTree::Node& table) const;
  /// Nobody can frame more than one page of a table: takes its rows on the other pages into the new one, unless those
  /// further down have a head of their own. False when these are two tables.
  bool Join(const ITagTree::Node& newTable, const ITagTree::Node& table) const;
  /// Gives them the group that they need beside that of their head.
  void PutBelowHead(const ITagTree::Nodes& rows) const;
  /// Puts the rows behind another one.
  void Append(const ITagTree::Nodes& rows, ITagTree::Node last) const;
  /// Those at its sides whose cells have all gone: they would be heard as blanks in each row.
  void DeleteEmptyColumns(const ITagTree::Node& table) const;
  /// Behind the anchor. Answers the last of what was in the cell.
  ITagTree::Node MoveOut(const ITagTree::Node& cell, const ITagTree::Node& parent, ITagTree::Node anchor);

  const TaggedPage page_;
  CTagTree& tree_;
  ITagTree::Node table_;
  bool hasColumns_ = false;
  /// Those that lose content.
  std::set<ITagTree::Node> cells_, rows_;
  ITagTree::Nodes paragraphs_;
};

}  // namespace lumarch
