#include "engine/order/table_rest.h"

#include <algorithm>
#include <map>
#include <set>
#include <utility>

#include "engine/content/rects.h"
#include "engine/document/page_index.h"
#include "engine/order/emptied_elements.h"
#include "engine/order/field_place.h"
#include "engine/order/table_rows.h"
#include "engine/table/cell_element.h"
#include "engine/tagtree/element_kinds.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

bool IsAbove(const Node& node, const Node& other) {
  const auto places = node->GetPageIndexes(), others = other->GetPageIndexes();
  if (places.empty() || others.empty()) return false;
  const auto& [page, rects] = *places.begin();
  const auto& [otherPage, otherRects] = *others.begin();
  return page < otherPage || (page == otherPage && GetCentre(Unite(rects)).y > Unite(otherRects).top);
}

/// Browsers tag the lines of a table in front of it. Some programs have no type for what is beside the rows.
Node FindCaption(const Node& table) {
  for (int i = 0; const Node kid = table->GetChild(i); ++i)
    if (kid->GetKind() == kStructElement && !HasFixedParent(kid) && HasContent(kid)) return kid;
  return nullptr;
}

bool IsFoot(const Node& node) {
  return IsOfType(node, {u"TFoot"}) || (IsOfType(node, {u"TR"}) && IsRepeatedFoot(node));
}

Nodes CollectRowsAboveFoot(const Node& table) {
  Nodes rows = CollectRows(table);
  std::erase_if(rows, [](const Node& row) { return IsFoot(row) || IsFoot(row->GetParentNode()); });
  return rows;
}

/// Word processors give some rows at the end of a page more cells than there are columns: those say nothing.
int CountFilledColumns(CTagTree& tree, const Node& table) {
  int end = 0;
  for (const auto& [cell, column] : FindColumnsOfCells(tree, table))
    end = std::max(end, column + ReadSpan(*cell, kColumnSpan));
  return end;
}

bool HasColumnsOf(CTagTree& tree, const Node& table, const Node& next) {
  const int columns = CountColumns(next);
  return columns == CountColumns(table) || columns == CountFilledColumns(tree, table);
}

/// Does the second one begin on a later page than the first one ends, without a head? A foot that is printed on each
/// page stands behind all rows.
bool GoesOn(const Node& table, const Node& next) {
  const Nodes rows = CollectRows(next);
  if (IsHeaderRow(rows.front())) return false;
  const auto isOwn = [](const Node& row) { return HasContent(row) && !IsRepeated(row); };
  const auto first = std::ranges::find_if(rows, isOwn);
  if (first == rows.end()) return true;
  const Nodes above = CollectRowsAboveFoot(table);
  if (above.empty()) return false;
  const auto end = above.back()->GetPageIndexes(), begin = (*first)->GetPageIndexes();
  return !end.empty() && !begin.empty() && end.rbegin()->first < begin.begin()->first;
}

/// Is all that is left above the rows on their page the head that they need?
bool EndsWithHeadOf(const Node& table, const Node& next) {
  const Node last = CollectRows(table).back(), first = CollectRows(next).front();
  const auto begin = first->GetPageIndexes();
  return !begin.empty() && IsHeaderRow(last) && !IsHeaderRow(first) &&
         last->GetPageIndexes().contains(begin.begin()->first);
}

/// What stands in a column at the end of some rows.
struct LastCell {
  Node cell;
  /// Rows that it reaches into below them.
  int further = 0;
};

std::map<int, LastCell> FindLastCells(const Nodes& rows) {
  std::map<int, LastCell> columns;
  for (const Node& row : rows) {
    int column = 0;
    for (const Node& cell : GetCells(row)) {
      while (columns[column].further > 0) ++column;
      for (int i = 0; i < ReadSpan(*cell, kColumnSpan); ++i) columns[column++] = {cell, ReadSpan(*cell, kRowSpan)};
    }
    for (auto& [number, last] : columns) last.further = std::max(0, last.further - 1);
  }
  return columns;
}

/// Fields may be tagged elsewhere, so that the cells of a form look empty.
bool HasFieldBeside(QPD_Page* page, int pageIndex, const Node& row) {
  if (std::ranges::all_of(GetCells(row), HasContent)) return false;
  const FloatRect words = Unite(row->GetPageIndexes()[pageIndex]);
  return !GetFieldsAt(page, GetCentre(words).y).empty();
}

/// Nobody has framed anything beside it, so it stays a row, also where only its first column is filled in.
bool IsOnOtherPages(const Node& row, int pageIndex) {
  const auto pages = row->GetPageIndexes();
  return !pages.empty() && !pages.contains(pageIndex);
}

/// The names of groups reach as far down as those that they replace.
void ReachFurther(const Nodes& rows, const Nodes& replaced) {
  std::map<int, LastCell> columns = FindLastCells(rows);
  std::set<Node> known;
  for (const auto& [column, former] : FindLastCells(replaced)) {
    const auto& [cell, further] = columns[column];
    if (!cell || former.further <= further || !known.insert(cell).second) continue;
    SetSpan(*cell, kRowSpan, ReadSpan(*cell, kRowSpan) + former.further - further);
  }
}

}  // namespace

TableRest::TableRest(CTagTree& tree, QPD_Page* page, const Nodes& references, Node former)
    : tree_(tree), page_(page), table_(std::move(former)) {
  for (const Node& reference : references) {
    const Node cell = FindCellAround(reference);
    if (!cell) continue;
    cells_.insert(cell);
    rows_.insert(cell->GetParentNode());
  }
  if (!rows_.empty()) table_ = FindTableOfRow(*rows_.begin());
  if (!table_) return;
  columns_ = CountColumns(table_);
  // Forms have columns that are still to be filled in.
  hasColumns_ = std::ranges::any_of(
      CollectRows(table_), [](const Node& row) { return std::ranges::count_if(GetCells(row), HasContent) > 1; });
}

bool TableRest::IsTable(const Node& table) const {
  const int pageIndex = GetIndexOfPage(tree_.GetDocument(), PDFPageGetDict(page_));
  int cells = 0;
  bool holdsRow = false;
  for (const Node& row : CollectRows(table)) {
    if (IsOnOtherPages(row, pageIndex)) return true;
    int wholeCells = 0;
    for (const Node& cell : GetCells(row)) wholeCells += HasContent(cell) && !cells_.contains(cell);
    if (wholeCells == 1 && HasFieldBeside(page_, pageIndex, row)) ++wholeCells;
    cells += wholeCells;
    holdsRow = holdsRow || wholeCells > (hasColumns_ && !rows_.contains(row) ? 1 : 0);
  }
  return holdsRow && (cells > 1 || !hasColumns_);
}

void TableRest::PutInFront(const Node& newTable, const Node& table) const {
  tree_.MoveNode(newTable, table->GetParentNode(), table->GetPrevSibling());
  const Node caption = FindCaption(table);
  if (caption && IsAbove(caption, newTable)) tree_.MoveNode(caption, newTable, nullptr);
}

void TableRest::Append(const Nodes& rows, Node last) const {
  for (const Node& row : rows) {
    const Node former = row->GetParentNode();
    tree_.MoveNode(row, last->GetParentNode(), last);
    tree_.DeleteWhenEmpty(former);
    last = row;
  }
}

void TableRest::PutBelowHead(const Nodes& rows) const {
  const Node table = rows.front()->GetParentNode();
  if (!IsOfType(table, {u"Table"})) return;
  const Node body = tree_.CreateNode({{table, rows.front()->GetPrevSibling(), nullptr}, u"", u"TBody"});
  tree_.MoveNodes({rows.rbegin(), rows.rend()}, body, nullptr);
}

bool TableRest::Join(const Node& newTable, const Node& table) const {
  const Nodes newRows = CollectRowsAboveFoot(newTable), rows = CollectRowsAboveFoot(table);
  if (newRows.empty()) return false;
  const bool isAbove = !rows.empty() && (GoesOn(table, newTable) || EndsWithHeadOf(table, newTable));
  if (!isAbove && !GoesOn(newTable, table)) return false;
  // Browsers leave empty cells out, so that rows on some pages may lack the last columns.
  const bool hasFormerColumns = CountColumns(newTable) == columns_;
  if (!hasFormerColumns && !HasColumnsOf(tree_, isAbove ? table : newTable, isAbove ? newTable : table)) return false;
  if (!isAbove) {
    // The cells that reached down from these rows are in the new ones.
    const auto isLeft = [this](const Node& row) { return !rows_.contains(row) || HasContent(row); };
    const auto first = std::ranges::find_if(rows, isLeft);
    const Nodes replaced(rows.begin(), first);
    ReachFurther(newRows, replaced);
    for (const Node& row : replaced) tree_.DeleteNode(row, /*recordUndo=*/true);
    Append({first, rows.end()}, newRows.back());
  }
  // With a caption, which may stand above either.
  Node lastAbove;
  while (const Node kid = tree_.ContainsNode(table) ? table->GetChild(0) : nullptr) {
    const bool staysAbove = isAbove || (IsAbove(kid, newTable) && !IsFoot(kid));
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
  // A row lacks the last cells where those above reach into it.
  const bool haveAllEnds = std::ranges::none_of(rows, reachesDown);
  for (const bool isFirst : {true, false}) {
    if (!isFirst && !haveAllEnds) return;
    const auto getEdge = [&](const Nodes& cells) { return isFirst ? cells.front() : cells.back(); };
    const auto isEmptyEdge = [&](const Node& row) {
      const Nodes cells = GetCells(row);
      return cells.size() > 1 && !HasContent(getEdge(cells)) && ReadSpan(*getEdge(cells), kRowSpan) == 1 &&
             ReadSpan(*getEdge(cells), kColumnSpan) == 1;
    };
    // Others are still to be filled in.
    const auto isTaken = [&](const Node& row) { return cells_.contains(getEdge(GetCells(row))); };
    while (std::ranges::all_of(rows, isEmptyEdge) && std::ranges::any_of(rows, isTaken))
      for (const Node& row : rows) tree_.DeleteNode(getEdge(GetCells(row)), /*recordUndo=*/true);
  }
}

Nodes TableRest::TurnIntoText(const Node& newTable, Node table) {
  if (!table) table = table_;
  if (!table || !tree_.ContainsNode(table)) return {};
  if (IsTable(table)) {
    // Before, for a column may be empty on all pages but this one.
    if (Join(newTable, table)) return {};
    DeleteEmptyColumns(table);
    const Nodes rows = CollectRows(table);
    const auto first = std::ranges::find_if_not(rows, IsRepeated);
    if (newTable->GetPrevSibling() == table && IsAbove(newTable, first == rows.end() ? rows.front() : *first))
      PutInFront(newTable, table);
    return {};
  }
  paragraphs_.clear();
  // Its lines may be tagged as content of its own.
  EmptiedElements emptied(tree_, page_);
  emptied.Watch(table->GetChild(0));
  const bool isBehind = newTable->GetPrevSibling() != table;
  Node last = table->GetPrevSibling();
  for (const Node& row : CollectRows(table)) {
    for (int i = 0; const Node cell = row->GetChild(i); ++i) {
      if (!HasContent(cell)) continue;
      if (isBehind && IsAbove(cell, newTable)) {
        MoveOut(cell, newTable->GetParentNode(), newTable->GetPrevSibling());
      } else {
        last = MoveOut(cell, table->GetParentNode(), last);
      }
    }
  }
  if (const Node caption = FindCaption(table)) tree_.MoveNode(caption, newTable, nullptr);
  emptied.Delete();
  return paragraphs_;
}

Node TableRest::MoveOut(const Node& cell, const Node& parent, Node anchor) {
  Node paragraph;
  while (const Node kid = cell->GetChild(0)) {
    const bool isText = kid->GetKind() != kStructElement || IsInline(kid) || IsGrouping(kid);
    if (isText && !paragraph) {
      paragraph = anchor = tree_.CreateNode({{parent, anchor, nullptr}, u"", u"P"});
      paragraphs_.push_back(paragraph);
    }
    if (!tree_.MoveNode(kid, isText ? paragraph : parent, isText ? paragraph->GetLastChild() : anchor)) return anchor;
    if (!isText) {
      anchor = kid;
      paragraph = nullptr;
    }
  }
  return anchor;
}

}  // namespace lumarch
