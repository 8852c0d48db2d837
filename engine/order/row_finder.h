// Finds the rows of a table that come back from the background.
#pragma once

#include <functional>
#include <map>
#include <set>

#include "engine/order/content_piece.h"
#include "engine/order/page_references.h"
#include "engine/order/row_note.h"
#include "engine/order/table_grid.h"

namespace lumarch {

/// Or pictures, but no more than fields does not count.
bool HasWordsOn(const PageReferences& page, int pageIndex, const ITagTree::Node& cell);

/// Serves one table on one page. To be asked for all rows, in the order that they had, before any gets its content.
class RowFinder {
 public:
  using Node = ITagTree::Node;

  RowFinder(CTagTree& tree, QPD_Page* page, int pageIndex, const Node& table)
      : tree_(tree),
        page_(page),
        pageIndex_(pageIndex),
        references_(tree, page),
        grid_(tree.GetDocument(), page, table) {}

  /// What comes back, by the index of the cell that it was in.
  using Contents = std::map<int, ContentPieces>;
  /// The cells for it, as far as they are empty. A row that has gone is made anew. There are none where the table has
  /// other cells now.
  std::map<int, Node> FindCells(const RowNote& note, const Contents& contents);

 private:
  using Nodes = ITagTree::Nodes;

  /// By its number, while the table has as many rows as it had.
  Node FindKeptRow(const RowNote& note, const Contents& contents) const;
  /// The one that the contents stand beside.
  Node FindShownRow(const RowNote& note, const Contents& contents) const;
  /// The rest of one that goes on over pages, or that is printed on each.
  Node FindRowOfOtherPage(const RowNote& note, const Contents& contents) const;
  /// One without content that stayed because a cell above reaches into it, or for a picture that is background. Else a
  /// new one.
  Node OpenRow(const RowNote& note, const Contents& contents);
  /// Has cells like those of the note, and is not found yet.
  bool IsLike(const Node& row, const RowNote& note) const;
  /// The end lies behind the last one.
  struct Places {
    long begin;
    long end;
  };
  /// By its number, of those that are like it.
  Node FindNearest(const Nodes& rows, const Places& places, const RowNote& note,
                   const std::function<bool(const Node& row)>& accepts) const;

  CTagTree& tree_;
  QPD_Page* page_;
  const int pageIndex_;
  const PageReferences references_;
  const TableGrid grid_;
  std::set<Node> found_;
  /// A new row. The table may have as many as before by now, and others among them.
  bool hasOpened_ = false;
};

}  // namespace lumarch
