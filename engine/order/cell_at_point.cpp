/*
 * Finds the table cell that a place on a page belongs to, for content whose tags do not tell it. A
 * lookup takes the table from a local DocumentTables, by a point or by the tagged neighbours of an
 * object, and then compares boxes: first to find the row beside the content, then the column
 * within it. The searches by area turn the boxes of the table and the searched box alike, so that
 * a table on its side is compared as it is read. FindCellAt falls back step by step from the row
 * beside to merged cells, to the text around and to rows without content; its answer is a cell or
 * the row below, and OpenCell makes a new row from the latter.
 */
#include "engine/order/cell_at_point.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>
#include <utility>

#include "engine/content/reading_order.h"
#include "engine/content/rects.h"
#include "engine/order/page_references.h"
#include "engine/order/sentence_place.h"
#include "engine/order/table_rows.h"
#include "engine/table/cell_element.h"
#include "engine/table/content_geometry.h"
#include "engine/table/document_tables.h"
#include "engine/table/grid_layout.h"
#include "engine/tagtree/element_kinds.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

/// Content of the other rows tells where the column is.
bool IsColumnAt(const CTableEditor_Table& table, int column, float x) {
  return std::ranges::any_of(table.rows, [&](const CTableEditor_RowItem& row) {
    return std::ranges::any_of(row.cells, [&](const CTableEditor_DataItem& cell) {
      return cell.columnIndex == column && cell.contentRect.left <= x && x <= cell.contentRect.right;
    });
  });
}

/// It may have content on other pages.
bool IsEmptyHere(const CTableEditor_RowItem& row, const Node& kid) {
  // The row item lists the cells that have content here, so a structure element that is missing
  // from the list is a cell without any. Other kids, such as bare content, are not cells.
  return kid->GetKind() == kStructElement &&
         std::ranges::find(row.cells, kid, &CTableEditor_DataItem::element) == row.cells.end();
}

/// No cell with content that belongs on one side of the column lies on the other.
bool FitsBetween(const CTableEditor_RowItem& row, int column, float x) {
  // With column 0 at 10 to 50 and column 2 at 120 to 160, column 1 fits at x = 80. At x = 5 it
  // does not, as column 0 would then begin to the right of the point.
  return std::ranges::none_of(row.cells, [&](const CTableEditor_DataItem& cell) {
    return cell.columnIndex < column ? cell.contentRect.left > x : cell.contentRect.right < x;
  });
}

/// A cell that reaches over more rows may have its words anywhere in them.
bool StandsBeside(const CTableEditor_RowItem& row, const FloatRect& box) {
  return std::ranges::any_of(row.cells, [&](const CTableEditor_DataItem& cell) {
    const FloatRect& own = cell.contentRect;
    // Negative where the two are apart. The overlap has to exceed half of the lower height: a cell
    // from 100 to 112 and a box from 104 to 124 share 8, which is more than 6, so they stand side
    // by side.
    const float common = std::min(own.top, box.top) - std::max(own.bottom, box.bottom);
    return cell.endRow == row.rowIndex + 1 && common > std::min(own.top - own.bottom, box.top - box.bottom) / 2;
  });
}

/// Also in another group, or on the next page; empty behind the last one.
Node FindNextRow(const Node& row) {
  const ITagTree::Nodes rows = CollectRows(FindTableOfRow(row));
  const auto own = std::ranges::find(rows, row);
  // Both checks come before the access, since own[1] is the element behind the iterator and needs
  // one to be there.
  return own == rows.end() || own + 1 == rows.end() ? nullptr : own[1];
}

/// The one that the page has right before the object and right behind it. Where the words of a head reach further than
/// its column, they stand beside the rest of the table. One that runs over the page may have nothing on one side of its
/// first or last row there.
CTableEditor_Table* FindTableAround(CTagTree& tree, DocumentTables& tables, const PageObjectLocation& object,
                                    const FloatRect& box) {
  const ReadingOrder order(object.page);
  // No value means that no neighbour on that side has a tag. An empty node means that the first
  // tagged one stands outside of tables, which is an answer too.
  const auto findTable = [&](const std::vector<PageObjectLocation>& others) -> std::optional<Node> {
    for (const PageObjectLocation& other : others)
      if (const Node reference = FindReferenceTo(tree, other)) return FindAround(reference, {u"Table"});
    return std::nullopt;
  };
  const auto before = findTable(order.GetBefore(object));
  const auto behind = findTable(order.GetBehind(order.GetPart(object).place));
  // An empty node before the object wins over a table behind it, so what follows tagged text
  // outside of tables is not drawn into the next table. With tagged neighbours on both sides, both
  // must be in the same table.
  const Node table = before.value_or(behind.value_or(nullptr));
  if (!table || behind.value_or(table) != table) return nullptr;
  CTableEditor_Table* found = tables.FindTableOfContent(tree.GetDocument(), object.page, table);
  if (!found || found->rows.empty()) return nullptr;
  ComputeContentGeometry(*found, object.page);
  if (before && behind) return found;
  // Here one side has no tagged neighbour. The table must then go on beyond this page on that
  // side: with a further row behind the last one here, or with rows ahead of the first one here.
  const bool runsOver = before ? FindNextRow(found->rows.back().element) != nullptr : found->rows[0].rowIndex > 0;
  // The gap must also be smaller than the box is high, or the content is too far off to be another
  // line of the table. This needs the content geometry computed above.
  return runsOver && GetGap(found->contentRect, box) < box.top - box.bottom ? found : nullptr;
}

bool HoldsAnything(const CTableEditor_Table& table, int column) {
  return std::ranges::any_of(table.rows, [&](const CTableEditor_RowItem& row) {
    return std::ranges::find(row.cells, column, &CTableEditor_DataItem::columnIndex) != row.cells.end();
  });
}

// Tries the surest evidence first: an empty cell whose column has content at x in other rows, then
// a filled cell that reaches over x, then the best empty cell that fits between its neighbours,
// and last the grid. The answer may thus be a filled cell, and callers that want an empty one have
// to check.
Node FindCellOfRow(CTableEditor_Table& table, const CTableEditor_RowItem& row, QPD_Page* page, float x) {
  Node empty;
  bool isInFreeColumn = false;
  for (int column = 0; const Node cell = row.element->GetChild(column); ++column) {
    if (!IsEmptyHere(row, cell) || !FitsBetween(row, column, x)) continue;
    if (IsColumnAt(table, column, x)) return cell;
    // What nothing is left of may be anywhere, but other columns are elsewhere.
    const bool isFree = !HoldsAnything(table, column);
    // The first candidate stays unless a later one is in a column without any content and the kept
    // one is not. With column 1 filled elsewhere in other rows and column 2 filled nowhere, column
    // 2 replaces column 1, and a column 3 like it changes nothing more.
    if (empty && (isInFreeColumn || !isFree)) continue;
    empty = cell;
    isInFreeColumn = isFree;
  }
  const auto reaches = [&](const FloatRect& box) { return box.left <= x && x <= box.right; };
  const auto own = std::ranges::find_if(row.cells, reaches, &CTableEditor_DataItem::contentRect);
  if (own != row.cells.end()) return own->element;
  if (empty) return empty;
  // The layout is made only once the content has not decided. It is left out for turned tables,
  // because TurnUpright turns the content boxes and not the grid boxes, so x would not be in the
  // same coordinates.
  if (table.quarterTurns == 0) EnsureGridLayout(table, page);
  const auto cell = std::ranges::find_if(row.cells, reaches, &CTableEditor_DataItem::gridRect);
  return cell == row.cells.end() ? nullptr : cell->element;
}

// Zero within the part, else the way to its nearer edge: for a part from 100 to 140, x = 90 and x
// = 150 both give 10.
float GetDistance(const TableElement& part, float x) {
  return std::max({0.F, part.contentRect.left - x, x - part.contentRect.right});
}

/// To what the row has in that column, or the other rows where it has nothing.
float GetDistance(const CTableEditor_Table& table, const CTableEditor_RowItem& row, int column, float x) {
  const auto isThere = [&](const CTableEditor_DataItem& cell) { return cell.columnIndex == column; };
  if (const auto own = std::ranges::find_if(row.cells, isThere); own != row.cells.end()) return GetDistance(*own, x);
  // Stays at the maximum where no row has anything in the column. FindEmptyCellAt starts with the
  // same value and wants a smaller one, so it never chooses such a column.
  float distance = std::numeric_limits<float>::max();
  for (const CTableEditor_RowItem& other : table.rows)
    for (const CTableEditor_DataItem& cell : other.cells)
      if (isThere(cell)) distance = std::min(distance, GetDistance(cell, x));
  return distance;
}

/// A row that has lost all its content keeps its place where a cell above reaches into it.
Node FindCellOfEmptyRow(const CTableEditor_Table& table, const Node& row, float x) {
  if (!row || !IsEmpty(row)) return nullptr;
  for (int column = 0; const Node cell = row->GetChild(column); ++column)
    if (IsColumnAt(table, column, x)) return cell;
  return row->GetChild(0);
}

/// An empty cell that reaches over others may have had its words beside none of them: a head over two columns, whose
/// neighbours are two rows high.
Node FindMergedCell(const CTableEditor_Table& table, const FloatPoint& centre) {
  for (auto row = table.rows.begin(); row != table.rows.end(); ++row) {
    // Heights grow upwards. When the row before ends below the centre, the point is too high for a
    // cell that begins in this row.
    if (row != table.rows.begin() && row[-1].contentRect.bottom < centre.y) continue;
    for (int column = 0; const Node cell = row->element->GetChild(column); ++column) {
      const int rows = ReadSpan(*cell, kRowSpan);
      if ((rows == 1 && ReadSpan(*cell, kColumnSpan) == 1) || !IsEmptyHere(*row, cell) ||
          !FitsBetween(*row, column, centre.x))
        continue;
      // The first row here that the cell no longer reaches. A cell in row 2 over two rows ends
      // before row 4, but row 4 itself may have nothing on the page, so a later one serves as
      // well. The centre must lie above the top of that row; without one, nothing limits the cell
      // from below.
      const auto behind = std::ranges::find_if(
          table.rows,
          [end = row->rowIndex + rows](const CTableEditor_RowItem& other) { return other.rowIndex >= end; });
      if (behind == table.rows.end() || behind->contentRect.top < centre.y) return cell;
    }
  }
  return nullptr;
}

FloatRect TurnUpright(FloatRect rect, int quarterTurns) {
  // Each pass is a quarter turn clockwise that moves (x, y) to (y, -x). A box with left 10, bottom
  // 20, right 30 and top 60 becomes left 20, bottom -30, right 60 and top -10: its height is now
  // its width.
  for (int i = 0; i < quarterTurns; ++i) rect = {rect.bottom, -rect.right, rect.top, -rect.left};
  return rect;
}

/// The table as it is read, on whichever side it lies.
void TurnUpright(CTableEditor_Table& table) {
  // To be done once for a table, since quarterTurns stays as it is and a second call would turn
  // the boxes again. The box of the table itself is not turned.
  const auto turn = [&](TableElement& part) { part.contentRect = TurnUpright(part.contentRect, table.quarterTurns); };
  for (CTableEditor_RowItem& row : table.rows) {
    turn(row);
    for (CTableEditor_DataItem& cell : row.cells) turn(cell);
  }
}

}  // namespace

CellPlace FindCellAt(CTagTree& tree, const PageObjectLocation& object, const FloatRect& area) {
  DocumentTables tables;
  // The table is searched with the area as it lies on the page; the turn comes afterwards, when
  // the number of quarter turns is known.
  CTableEditor_Table* table = tables.FindTableAtPoint(tree.GetDocument(), object.page, GetCentre(area));
  if (!table) table = FindTableAround(tree, tables, object, area);
  if (!table) return {};
  TurnUpright(*table);
  const FloatRect box = TurnUpright(area, table->quarterTurns);
  const FloatPoint centre = GetCentre(box);
  const auto beside = std::ranges::find_if(table->rows, [&](const auto& row) { return StandsBeside(row, box); });
  // A row beside the content settles the search, even when no cell is found in it. The later steps
  // are for content that has no row beside it.
  if (beside != table->rows.end()) return {FindCellOfRow(*table, *beside, object.page, centre.x), nullptr};
  if (const Node cell = FindMergedCell(*table, centre)) return {cell, nullptr};
  // A further line of a cell may stand beside nothing.
  const Node text = FindTextAround(tree, object);
  if (const Node cell = text ? FindCellAround(text) : nullptr; cell && IsWithin(cell, table->element))
    return {cell, nullptr};
  const auto isBelow = [&](const CTableEditor_RowItem& row) { return row.contentRect.top < centre.y; };
  const auto below = std::ranges::find_if(table->rows, isBelow);
  // The next row is taken from the tags and not from the rows here, as one without content on this
  // page would be skipped. This also covers content below the last row, where `below` is the end
  // and below[-1] the last row.
  const Node next = below == table->rows.begin() ? below->element : FindNextRow(below[-1].element);
  if (const Node cell = FindCellOfEmptyRow(*table, next, centre.x)) return {cell, nullptr};
  // Between two rows the lower one is answered, but not one for which KeepsItsPlace holds: then
  // the place stays empty like one outside of tables.
  return {nullptr, next && !KeepsItsPlace(next) ? next : nullptr};
}

Node OpenCell(CTagTree& tree, const CellPlace& place) {
  if (place.cell || !place.rowBelow) return place.cell;
  const Node group = place.rowBelow->GetParentNode();
  const int columns = CountColumns(FindTableOfRow(place.rowBelow));
  // The new row goes into the group of the lower row, right before that row, and so behind its
  // previous sibling. Its only cell needs a span when there are several columns, as one column is
  // the default.
  const Node row = tree.CreateNode({{group, place.rowBelow->GetPrevSibling(), nullptr}, u"", u"TR"});
  const Node cell = tree.CreateNode({{row, nullptr, nullptr}, u"", u"TD"});
  if (columns > 1) cell->SetAttribute(kTableOwner, kColumnSpan, PDFNumberNewInteger(columns));
  return cell;
}

Node FindEmptyCellBeside(QPD_Document* document, QPD_Page* page, const Node& cell, const FloatPoint& point) {
  DocumentTables tables;
  const CTableEditor_Table* table = tables.FindTableAtPoint(document, page, point);
  if (!table) return nullptr;
  const auto row = std::ranges::find(table->rows, cell->GetParentNode(), &CTableEditor_RowItem::element);
  if (row == table->rows.end()) return nullptr;
  // Stricter than FindCellOfRow: the cell must be empty, fit between its neighbours and be in a
  // column that other rows show at this point. There is no second choice.
  for (int column = 0; const Node other = row->element->GetChild(column); ++column)
    if (IsEmptyHere(*row, other) && FitsBetween(*row, column, point.x) && IsColumnAt(*table, column, point.x))
      return other;
  return nullptr;
}

Node FindEmptyCellAt(QPD_Document* document, QPD_Page* page, const FloatRect& area) {
  DocumentTables tables;
  CTableEditor_Table* table = nullptr;
  // It may reach further than the head of its column, which is all that this has.
  for (const float x : {GetCentre(area).x, area.left, area.right})
    if (!table) table = tables.FindTableAtPoint(document, page, {x, GetCentre(area).y});
  if (!table) return nullptr;
  TurnUpright(*table);
  const FloatRect box = TurnUpright(area, table->quarterTurns);
  // A field may be taller than its row.
  const CTableEditor_RowItem* row = nullptr;
  const auto getDistance = [&](const auto& one) { return std::abs(GetCentre(one.contentRect).y - GetCentre(box).y); };
  // Of several rows beside the area, the one whose centre is nearest in height is taken; the first
  // one stays when two are equally near.
  for (const CTableEditor_RowItem& one : table->rows)
    if (StandsBeside(one, box) && (!row || getDistance(one) < getDistance(*row))) row = &one;
  if (!row) return nullptr;
  const float x = GetCentre(box).x;
  Node nearest;
  float distance = std::numeric_limits<float>::max();
  for (int column = 0; const Node cell = row->element->GetChild(column); ++column) {
    const float own = GetDistance(*table, *row, column, x);
    // Filled cells take part as well, so that an area nearest to a filled column gives no cell at
    // the end instead of an empty one further off. On a tie the column further left in the row's
    // order stays.
    if (own >= distance) continue;
    distance = own;
    nearest = cell;
  }
  return nearest && IsEmptyHere(*row, nearest) ? nearest : nullptr;
}

Nodes FindEmptyCells(CTagTree& tree, const PageObjectLocation& object, const std::vector<FloatRect>& places) {
  DocumentTables tables;
  // Needs at least one place. The first one decides on the table for all of them.
  CTableEditor_Table* table = tables.FindTableAtPoint(tree.GetDocument(), object.page, GetCentre(places.front()));
  if (!table) table = FindTableAround(tree, tables, object, places.front());
  if (!table) return {};
  TurnUpright(*table);
  Nodes cells;
  for (const FloatRect& place : places) {
    const FloatRect box = TurnUpright(place, table->quarterTurns);
    const auto row = std::ranges::find_if(table->rows, [&](const auto& one) { return StandsBeside(one, box); });
    const Node cell = row == table->rows.end() ? nullptr : FindCellOfRow(*table, *row, object.page, GetCentre(box).x);
    // One failure drops the whole result, so a list that is not empty has one cell per place, in
    // their order. Without a row the cell is empty too, and that check keeps the end iterator from
    // being read.
    if (!cell || !IsEmptyHere(*row, cell)) return {};
    cells.push_back(cell);
  }
  return cells;
}

ColumnPlaces::ColumnPlaces(QPD_Document* document, QPD_Page* page, const Node& table) {
  DocumentTables tables;
  CTableEditor_Table* part = tables.FindTableOfContent(document, page, table);
  if (!part) return;
  ComputeContentGeometry(*part, page);
  quarterTurns_ = part->quarterTurns;
  TurnUpright(*part);
  // Copies the boxes, so Find does not need the table any more. Cells over several columns are
  // left out, because their box does not tell where a single column is.
  for (const CTableEditor_RowItem& row : part->rows)
    for (const CTableEditor_DataItem& cell : row.cells)
      if (ReadSpan(*cell.element, kColumnSpan) == 1) contents_.push_back({cell.gridColumn, cell.contentRect});
}

ColumnPlaces::Place ColumnPlaces::Find(const FloatRect& area) const {
  const FloatRect box = TurnUpright(area, quarterTurns_);
  const auto getGap = [&](const Content& content) {
    return std::max({0.F, content.box.left - box.right, box.left - content.box.right});
  };
  // The gap decides first and the centres break ties. An area from 100 to 130 touches both a
  // column at 20 to 110 and one at 120 to 160; their centres are 50 and 25 away, so the second
  // wins.
  const auto getDistance = [&](const Content& content) {
    return std::pair(getGap(content), std::abs(GetCentre(content.box).x - GetCentre(box).x));
  };
  const auto nearest = std::ranges::min_element(contents_, {}, getDistance);
  return nearest == contents_.end() ? Place{0, false} : Place{nearest->column, getGap(*nearest) == 0};
}

}  // namespace lumarch
