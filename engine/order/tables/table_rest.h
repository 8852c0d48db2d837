// What is left of a table when some of its content becomes another one.
#pragma once

#include <set>

#include "engine/order/pieces/tagged_page.h"

namespace lumarch {

class TableRest {
 public:
  /// Make this while the references, which are about to leave, are in their cells.
  TableRest(const TaggedPage& page, const ITagTree::Nodes& references);

  /// Makes text of the old table where it is no table any more. Parts of cells beside the frame become text, and so do
  /// rows of one cell, which are notes and titles that were taken for rows. On the page, what stands above the new
  /// table goes in front of it, and a caption goes into it. Where the rows below the new table stay a table, the new
  /// one goes in front of them, together with the caption above. `table` names another table in place of the old one.
  /// Returns the new paragraphs.
  ITagTree::Nodes TurnIntoText(const ITagTree::Node& newTable, ITagTree::Node table = nullptr);

 private:
  bool IsTable(const ITagTree::Node& table) const;
  void PutInFront(const ITagTree::Node& newTable, const ITagTree::Node& table) const;
  /// Nobody can frame more than one page of a table, so this takes its rows on other pages into the new one. False when
  /// they are two tables, because the rows further down have a head of their own.
  bool Join(const ITagTree::Node& newTable, const ITagTree::Node& table) const;
  /// Gives the rows a group, which they need beside that of their head.
  void PutBelowHead(const ITagTree::Nodes& rows) const;
  /// Puts the rows behind another one.
  void Append(const ITagTree::Nodes& rows, ITagTree::Node last) const;
  /// Deletes the first and last columns whose cells have all gone. They would be heard as blanks in each row.
  void DeleteEmptyColumns(const ITagTree::Node& table) const;
  /// Moves the content of the cell behind the anchor. Returns the last node that was in the cell.
  ITagTree::Node MoveOut(const ITagTree::Node& cell, const ITagTree::Node& parent, ITagTree::Node anchor);

  const TaggedPage page_;
  CTagTree& tree_;
  ITagTree::Node table_;
  bool hasColumns_ = false;
  /// The cells and rows that lose content.
  std::set<ITagTree::Node> cells_, rows_;
  ITagTree::Nodes paragraphs_;
};

}  // namespace lumarch
