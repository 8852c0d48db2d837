/*
 * Settles what becomes of an old table after a new one has taken some of its content. The
 * constructor notes which cells and rows are about to lose content, and TurnIntoText uses these
 * notes once the content has moved. If enough whole cells remain, the rest stays a table: Join
 * merges it with the new one where one continues the other, or else its empty edge columns go. If
 * not, MoveOut turns the remaining cells into paragraphs, which are returned. All changes go
 * through the shared tag tree, so a node may vanish between two steps, and the code checks for
 * that.
 */
#include "engine/order/tables/table_rest.h"

#include <algorithm>

#include "engine/content/rects.h"
#include "engine/order/places/cell_contents.h"
#include "engine/order/tagging/emptied_elements.h"
#include "engine/table/cell_element.h"
#include "engine/tagtree/element_kinds.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

// Compares the first page of each node. On the same page, the centre of the first has to be higher
// than the top of the other, so of two that overlap, neither need be above. A node without a place
// on a page is never above.
bool IsAbove(const Node& node, const Node& other) {
  const auto places = node->GetPageIndexes(), others = other->GetPageIndexes();
  if (places.empty() || others.empty()) return false;
  const auto& [page, rects] = *places.begin();
  const auto& [otherPage, otherRects] = *others.begin();
  return page < otherPage || (page == otherPage && GetCentre(Unite(rects)).y > Unite(otherRects).top);
}

/// Returns the caption of the table. It need not be the first kid, since browsers tag the lines of a table in front of
/// it.
Node FindCaption(const Node& table) {
  for (int i = 0; const Node kid = table->GetChild(i); ++i)
    if (IsOfType(kid, {u"Caption"})) return kid;
  return nullptr;
}

Nodes CollectRowsAboveFoot(const Node& table) {
  Nodes rows = CollectRows(table);
  // The foot is left out so that rows appended behind the last one found here stay in front of it.
  std::erase_if(rows, [](const Node& row) { return IsOfType(row->GetParentNode(), {u"TFoot"}); });
  return rows;
}

bool HasColumnsOf(const Node& table, const Node& next) {
  // A header row at the start means that the next table has a head of its own. The next table must
  // have at least one row.
  return CountColumns(table) == CountColumns(next) && !IsHeaderRow(CollectRows(next).front());
}

/// Whether the second table goes on with the columns of the first one, on a later page. Rows that are printed on each
/// page, such as a foot, don't tell where a table begins.
bool GoesOn(const Node& table, const Node& next) {
  const Nodes rows = CollectRows(next);
  const auto first = std::ranges::find_if_not(rows, IsRepeated);
  // When each row is repeated, the pages tell nothing, and the columns alone decide.
  if (first == rows.end()) return HasColumnsOf(table, next);
  const auto end = CollectRows(table).back()->GetPageIndexes(), begin = (*first)->GetPageIndexes();
  // A table that ends on page 3 goes on in one that begins on page 4, but not in one that begins
  // on page 3.
  return !end.empty() && !begin.empty() && end.rbegin()->first < begin.begin()->first && HasColumnsOf(table, next);
}

/// Whether the table ends with the head of the next one's rows, and nothing else is left above them on their page.
bool EndsWithHeadOf(const Node& table, const Node& next) {
  const Node last = CollectRows(table).back();
  const auto begin = CollectRows(next).front()->GetPageIndexes();
  return !begin.empty() && IsHeaderRow(last) && last->GetPageIndexes().contains(begin.begin()->first) &&
         HasColumnsOf(table, next);
}

}  // namespace

TableRest::TableRest(const TaggedPage& page, const Nodes& references) : page_(page), tree_(page.tree) {
  for (const Node& reference : references) {
    const Node cell = FindCellAround(reference);
    if (!cell) continue;
    cells_.insert(cell);
    rows_.insert(cell->GetParentNode());
  }
  if (rows_.empty()) return;
  // The references may come from more than one table; this is the table of just one row, and
  // others are passed to TurnIntoText by name.
  table_ = FindTableOfRow(*rows_.begin());
  hasColumns_ = std::ranges::any_of(CollectRows(table_), [](const Node& row) { return GetCells(row).size() > 1; });
}

// Counts only cells that have content and have lost none. In a table with columns, an untouched
// row needs two of them, since one alone may be a note, but for a row that lost content one is
// enough. Even so, a single cell left in the whole table makes it text.
bool TableRest::IsTable(const Node& table) const {
  int cells = 0;
  bool holdsRow = false;
  for (const Node& row : CollectRows(table)) {
    int wholeCells = 0;
    for (const Node& cell : GetCells(row)) wholeCells += HasContent(cell) && !cells_.contains(cell);
    cells += wholeCells;
    holdsRow = holdsRow || wholeCells > (hasColumns_ && !rows_.contains(row) ? 1 : 0);
  }
  return holdsRow && (cells > 1 || !hasColumns_);
}

void TableRest::PutInFront(const Node& newTable, const Node& table) const {
  tree_.MoveNode(newTable, table->GetParentNode(), table->GetPrevSibling());
  const Node caption = FindCaption(table);
  // A caption below the new table stays with the old one.
  if (caption && IsAbove(caption, newTable)) tree_.MoveNode(caption, newTable, nullptr);
}

void TableRest::Append(const Nodes& rows, Node last) const {
  for (const Node& row : rows) {
    const Node former = row->GetParentNode();
    tree_.MoveNode(row, last->GetParentNode(), last);
    tree_.DeleteWhenEmpty(former);
    // The next row goes behind this one, so the rows keep their order.
    last = row;
  }
}

void TableRest::PutBelowHead(const Nodes& rows) const {
  const Node table = rows.front()->GetParentNode();
  // Rows that have a group already need no other. The first row is asked for all of them.
  if (!IsOfType(table, {u"Table"})) return;
  const Node body = tree_.CreateNode({{table, rows.front()->GetPrevSibling(), nullptr}, u"", u"TBody"});
  tree_.MoveNodes({rows.rbegin(), rows.rend()}, body, nullptr);
}

bool TableRest::Join(const Node& newTable, const Node& table) const {
  const Nodes newRows = CollectRowsAboveFoot(newTable), rows = CollectRowsAboveFoot(table);
  // The old table may come before the new one or after it, and the rows are joined in page order
  // either way.
  const bool isAbove = !rows.empty() && (GoesOn(table, newTable) || EndsWithHeadOf(table, newTable));
  if (newRows.empty() || (!isAbove && !GoesOn(newTable, table))) return false;
  // The old rows go first, so that the loop below finds just what is left, such as a foot or a
  // caption.
  if (!isAbove) Append(rows, newRows.back());
  // Everything moves, with a caption that may stand above either table.
  Node lastAbove;
  while (const Node kid = tree_.ContainsNode(table) ? table->GetChild(0) : nullptr) {
    const bool staysAbove = isAbove || IsAbove(kid, newTable);
    // `lastAbove` starts as null, which is the first place, and moves on so that the nodes above
    // keep their order. A failed move has to end the loop, because the same kid would come up
    // again.
    if (!tree_.MoveNode(kid, newTable, staysAbove ? lastAbove : newTable->GetLastChild())) break;
    if (staysAbove) lastAbove = kid;
  }
  if (isAbove)
    IsOfType(rows.back()->GetParentNode(), {u"THead"}) ? PutBelowHead(newRows) : Append(newRows, rows.back());
  if (tree_.ContainsNode(table)) tree_.DeleteWhenEmpty(table);
  return true;
}

void TableRest::DeleteEmptyColumns(const Node& table) const {
  const Nodes rows = CollectRows(table);
  const auto reachesDown = [](const Node& row) {
    return std::ranges::any_of(GetCells(row), [](const Node& cell) { return ReadSpan(*cell, kRowSpan) > 1; });
  };
  // A row lacks its last cells where a cell from above reaches into it.
  const bool haveAllEnds = std::ranges::none_of(rows, reachesDown);
  // The first column is tried even if cells reach down, because rows lack cells at their end, not
  // at their start.
  for (const bool isFirst : {true, false}) {
    if (!isFirst && !haveAllEnds) return;
    const auto getEdge = [&](const Nodes& cells) { return isFirst ? cells.front() : cells.back(); };
    const auto isEmptyEdge = [&](const Node& row) {
      const Nodes cells = GetCells(row);
      // A row keeps its last cell, and a merged cell is left alone, because its removal would
      // shift more than one row or column.
      return cells.size() > 1 && !HasContent(getEdge(cells)) && ReadSpan(*getEdge(cells), kRowSpan) == 1 &&
             ReadSpan(*getEdge(cells), kColumnSpan) == 1;
    };
    // A column goes only when it is empty in all rows, and the next one is tried after it. The
    // table must have rows, since the condition holds for none at all; IsTable has made sure of
    // that.
    while (std::ranges::all_of(rows, isEmptyEdge))
      for (const Node& row : rows) tree_.DeleteNode(getEdge(GetCells(row)), /*recordUndo=*/true);
  }
}

Nodes TableRest::TurnIntoText(const Node& newTable, Node table) {
  if (!table) table = table_;
  if (!table || !tree_.ContainsNode(table)) return {};
  if (IsTable(table)) {
    // The tables are joined before empty columns go, because a column may be empty on all pages but this one.
    if (Join(newTable, table)) return {};
    DeleteEmptyColumns(table);
    if (newTable->GetPrevSibling() == table && IsAbove(newTable, CollectRows(table).front()))
      PutInFront(newTable, table);
    return {};
  }
  paragraphs_.clear();
  // The lines of the table may be tagged as content of its own.
  EmptiedElements emptied(page_);
  emptied.Watch(table->GetChild(0));
  // Where the new table directly follows the old one, all remaining text goes to the old table's
  // place, which is already in front of it. Otherwise, cells that lie above the new table go right
  // before it.
  const bool isBehind = newTable->GetPrevSibling() != table;
  Node last = table->GetPrevSibling();
  for (const Node& row : CollectRows(table)) {
    for (int i = 0; const Node cell = row->GetChild(i); ++i) {
      if (!HasContent(cell)) continue;
      if (isBehind && IsAbove(cell, newTable)) {
        // The anchor is read anew for each cell, so a later cell lands behind the earlier ones.
        MoveOut(cell, newTable->GetParentNode(), newTable->GetPrevSibling());
      } else {
        last = MoveOut(cell, table->GetParentNode(), last);
      }
    }
  }
  if (const Node caption = FindCaption(table)) tree_.MoveNode(caption, newTable, nullptr);
  // This waits until the cells have been moved out, as only then does it show what is empty.
  emptied.Delete();
  return paragraphs_;
}

// Loose content and inline elements gather in one paragraph until a block comes, which is moved as
// it is. Two texts, a block and another text thus give a paragraph, the block and a second
// paragraph.
Node TableRest::MoveOut(const Node& cell, const Node& parent, Node anchor) {
  Node paragraph;
  while (const Node kid = cell->GetChild(0)) {
    const bool isText = kid->GetKind() != kStructElement || IsInline(kid) || IsGrouping(kid);
    if (isText && !paragraph) {
      paragraph = anchor = tree_.CreateNode({{parent, anchor, nullptr}, u"", u"P"});
      paragraphs_.push_back(paragraph);
    }
    // The loop takes the first kid each time, so it has to stop when that one can't be moved.
    if (!tree_.MoveNode(kid, isText ? paragraph : parent, isText ? paragraph->GetLastChild() : anchor)) return anchor;
    if (!isText) {
      anchor = kid;
      paragraph = nullptr;
    }
  }
  return anchor;
}

}  // namespace lumarch
