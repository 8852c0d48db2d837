/*
 * Finds which cell, row or column of a tagged table a rectangle on a page belongs to. The
 * constructor reads the tags into rows of cells with their spans, then gathers boxes that show
 * where the columns stand, from this page first and from the pages beside it for columns still
 * unknown. Queries turn their rectangle upright, look for a row by height and then for a cell by
 * horizontal distance. Measure estimates where columns without content stand from their
 * neighbours, and LearnColumns can add boxes later, which changes what is answered after it.
 * Stored boxes are upright too, with greater y higher up.
 */
#include "engine/order/table_grid.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <limits>
#include <map>
#include <set>
#include <utility>

#include "engine/content/provider_proxy.h"
#include "engine/content/reading_order.h"
#include "engine/content/rects.h"
#include "engine/document/page_index.h"
#include "engine/order/page_references.h"
#include "engine/order/table_rows.h"
#include "engine/table/cell_element.h"
#include "engine/table/content_geometry.h"
#include "engine/table/document_tables.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_tree_manager_impl.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;

// Stands for an unknown distance, so that it loses to a measured one in comparisons.
constexpr float kFar = std::numeric_limits<float>::max();

// Horizontal room between the two, whatever their heights, and 0 where they touch or overlap. From
// 10..50 to 70..90 it is max(0, 10 - 90, 70 - 50) = 20.
float GetGapBeside(const FloatRect& a, const FloatRect& b) {
  return std::max({0.F, a.left - b.right, b.left - a.right});
}

/// What stands in one column has its left sides, its right sides or its centres in a line.
float GetOffset(const FloatRect& a, const FloatRect& b) {
  // The smallest of the three counts, so one shared side is enough: 100..150 and 100..300 have
  // offset 0 although their centres are 75 apart.
  return std::min({std::abs(a.left - b.left), std::abs(a.right - b.right), std::abs(GetCentre(a).x - GetCentre(b).x)});
}

// They must share more than half the height of the less high one: heights of 10 and 30 that share
// 6 do, as 6 > 5. A rectangle without height stands beside nothing.
bool StandBeside(const FloatRect& a, const FloatRect& b) {
  const float common = std::min(a.top, b.top) - std::max(a.bottom, b.bottom);
  return common > std::min(a.top - a.bottom, b.top - b.bottom) / 2;
}

}  // namespace

TableGrid::TableGrid(QPD_Document* document, QPD_Page* page, const Node& table)
    : table_(table), pageIndex_(GetIndexOfPage(document, PDFPageGetDict(page))) {
  DocumentTables tables;
  CTableEditor_Table* part = tables.FindTableOfContent(document, page, table);
  if (!part) {
    // Rows and spans still come from the tags, but each cell's box is empty and no column is
    // known.
    CTableEditor_Table nothing;
    nothing.element = table;
    PlaceCells(nothing);
    return;
  }
  ComputeContentGeometry(*part, page);
  // The order matters from here on. TurnUpright needs the turns before a box is stored,
  // AddContents asks IsWhole, which reads rows_ and columns_, and the pages beside are only asked
  // for columns that this page leaves open.
  quarterTurns_ = part->quarterTurns;
  PlaceCells(*part);
  AddContents(*part);
  LookOnPagesBeside(document, tables.GetParts(*part), pageIndex_);
  area_ = TurnUpright(part->contentRect);
  // Boxes from other pages widen the area to the sides only. Its top and bottom stay those of this
  // page.
  for (const Content& content : contents_) {
    area_.left = std::min(area_.left, content.box.left);
    area_.right = std::max(area_.right, content.box.right);
  }
  FloatRect above;
  // The widest gap between neighbouring rows tells GetGapTo how far out a row may still be. Rows
  // at 700..690 and 680..670 give 690 - 680 = 10. Rows that show nothing here are passed over, so
  // the gap is then taken across them.
  for (const Row& row : rows_) {
    const FloatRect extent = GetExtent(row);
    if (!HasExtent(extent)) continue;
    if (HasExtent(above)) gapBetweenRows_ = std::max(gapBetweenRows_, above.bottom - extent.top);
    above = extent;
  }
}

void TableGrid::PlaceCells(const CTableEditor_Table& part) {
  std::map<Node, FloatRect> contents;
  for (const CTableEditor_RowItem& row : part.rows)
    for (const CTableEditor_DataItem& cell : row.cells) contents[cell.element] = TurnUpright(cell.contentRect);
  // Remembers which columns are still taken by cells from rows above, so the rows must be placed
  // in order from the top.
  OpenColumns open;
  for (const Node& element : CollectRows(part.element)) {
    const int index = static_cast<int>(std::ssize(rows_));
    Row row = {element, {}};
    const auto reachesDown = [&](const Cell& cell) { return cell.span.endRow > index; };
    // Cells that reach further down are copied from row to row: one with endRow 3 that starts in
    // row 0 gets into rows 1 and 2. The copies come first, so the cells of a row are not sorted by
    // column.
    if (index > 0) std::ranges::copy_if(rows_.back().cells, std::back_inserter(row.cells), reachesDown);
    int column = 0;
    for (const Node& cell : GetCells(element)) {
      // A cell that the part does not list gets an empty box from the map, which means that it
      // says nothing on this page.
      row.cells.push_back({cell, open.Place(*cell, index, column), contents[cell]});
      column = row.cells.back().span.endColumn;
    }
    columns_ = std::max(columns_, column);
    rows_.push_back(std::move(row));
  }
}

void TableGrid::AddContents(const CTableEditor_Table& part) {
  // Whole rows go first, and the others may only fill columns that are still unknown. With three
  // columns, if whole rows show 0 and 2, a row that lacks a cell adds nothing but a box for column
  // 1.
  for (const bool fromWholeRows : {true, false}) {
    // Taken once for each pass and not updated in it, so that several rows of one pass can all add
    // their box to the same column.
    std::set<int> known;
    for (const Content& content : contents_) known.insert(content.column);
    for (const CTableEditor_RowItem& row : part.rows) {
      if (IsWhole(row.element) != fromWholeRows) continue;
      for (const CTableEditor_DataItem& cell : row.cells)
        if (HasExtent(cell.contentRect) && ReadSpan(*cell.element, kColumnSpan) == 1 &&
            !known.contains(cell.gridColumn))
          contents_.push_back({cell.element, cell.gridColumn, TurnUpright(cell.contentRect)});
    }
  }
}

// A row is whole when one of its cells, or one that reaches in from above, ends at the last
// column. A row that is not in rows_ is not whole.
bool TableGrid::IsWhole(const Node& element) const {
  const auto row = std::ranges::find(rows_, element, &Row::element);
  return row != rows_.end() &&
         std::ranges::any_of(row->cells, [&](const Cell& cell) { return cell.span.endColumn == columns_; });
}

void TableGrid::LookOnPagesBeside(QPD_Document* document, TableParts& parts, int pageIndex) {
  for (const int other : {pageIndex - 1, pageIndex + 1}) {
    const auto part = parts.find(other);
    // Once all columns are known the next page is not measured. A column found on the page before
    // is not looked for again.
    if (part == parts.end() || IsKnown({.endColumn = columns_})) continue;
    const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(document, other);
    ComputeContentGeometry(part->second, page.GetPage());
    // Boxes of a page turned otherwise cannot be compared with those of this one.
    if (part->second.quarterTurns == quarterTurns_) AddContents(part->second);
  }
}

FloatRect TableGrid::TurnUpright(FloatRect rect) const {
  // Each step takes the point (x, y) to (y, -x). {10, 20, 30, 60} becomes {20, -30, 60, -10}, so a
  // box 20 wide and 40 high is now 40 wide and 20 high.
  for (int i = 0; i < quarterTurns_; ++i) rect = {rect.bottom, -rect.right, rect.top, -rect.left};
  return rect;
}

std::optional<TableGrid> TableGrid::FindAround(QPD_Document* document, QPD_Page* page, const FloatRect& area) {
  const auto tree = document ? FindTagTree(document) : nullptr;
  std::optional<TableGrid> nearest;
  for (const Node& table : tree ? tree->EnumPageNodes(page) : ITagTree::Nodes()) {
    if (!IsOfType(table, {u"Table"})) continue;
    TableGrid grid(document, page, table);
    const std::optional<float> gap = grid.GetGapTo(area);
    const auto isNearer = [&] {
      // The smaller gap wins, and between equal gaps the smaller table does. An area inside a
      // nested table has gap 0 to both tables, and so gets the inner one.
      return std::pair(*gap, GetArea(grid.area_)) < std::pair(*nearest->GetGapTo(area), GetArea(nearest->area_));
    };
    if (gap && (!nearest || isNearer())) nearest = std::move(grid);
  }
  return nearest;
}

std::optional<TableGrid> TableGrid::FindAround(CTagTree& tree, const PageObjectLocation& object,
                                               const FloatRect& area) {
  // Position on the page decides if it can. Otherwise the object belongs to a table when its
  // neighbours in reading order, before and behind, lead to the same one.
  if (auto grid = FindAround(tree.GetDocument(), object.page, area)) return grid;
  const ReadingOrder order(object.page);
  // The first of the objects that has a tag decides, even if that tag is in no table. The
  // namespace is spelled out because the class has a FindAround of its own that would hide the
  // free function.
  const auto findTable = [&](const std::vector<PageObjectLocation>& others) -> Node {
    for (const PageObjectLocation& other : others)
      if (const Node reference = FindReferenceTo(tree, other)) return lumarch::FindAround(reference, {u"Table"});
    return nullptr;
  };
  const Node table = findTable(order.GetBefore(object));
  if (!table || findTable(order.GetBehind(order.GetPart(object).place)) != table) return std::nullopt;
  TableGrid grid(tree.GetDocument(), object.page, table);
  return grid.StandsInBetween(area) ? std::nullopt : std::optional(std::move(grid));
}

// The area must reach out on both sides and be more than one and a half times as wide as the
// table. For a table at 100..300, 50..400 does, as 700 > 600, but 80..320 does not, as 480 < 600.
bool TableGrid::StandsInBetween(const FloatRect& area) const {
  const FloatRect box = TurnUpright(area);
  return box.left < area_.left && area_.right < box.right &&
         2 * (box.right - box.left) > 3 * (area_.right - area_.left);
}

std::optional<float> TableGrid::GetGapTo(const FloatRect& area) const {
  const FloatRect box = TurnUpright(area);
  if (GetGapBeside(area_, box) > 0 || StandsInBetween(area)) return std::nullopt;
  const float middle = GetCentre(box).y;
  // A row beside the box counts too, for a box whose centre lies just outside the area.
  if ((area_.bottom < middle && middle < area_.top) || FindRowBeside(box) != rows_.end()) return 0;
  // Only one of the two can be positive, depending on whether the box is above or below the table.
  const float gap = std::max(box.bottom - area_.top, area_.bottom - box.top);
  // With a widest row gap of 12, a box 12.5 below the table still belongs to it and one 20 below
  // does not. Without a gap to compare with, the box may be as far off as it is high.
  const float greatest = gapBetweenRows_ > 0 ? gapBetweenRows_ + 1 : box.top - box.bottom;
  // At least 1, even where the box overlaps the edge a little, because 0 is kept for what stands
  // among the rows.
  return gap <= greatest ? std::optional(std::max(gap, 1.F)) : std::nullopt;
}

// True for an empty range, so a table without columns has nothing left to look for.
bool TableGrid::IsKnown(const CellSpan& columns) const {
  for (int column = columns.column; column < columns.endColumn; ++column)
    if (std::ranges::count(contents_, column, &Content::column) == 0) return false;
  return true;
}

TableGrid::Rows::const_iterator TableGrid::FindRowBeside(const FloatRect& box) const {
  auto nearest = rows_.end();
  float distance = kFar;
  for (auto row = rows_.begin(); row != rows_.end(); ++row) {
    for (const Cell& cell : row->cells) {
      // Cells of several rows are left out, since their words may stand beside any of these rows.
      if (!cell.span.IsOneRow() || !StandBeside(cell.content, box)) continue;
      const float own = std::abs(GetCentre(cell.content).y - GetCentre(box).y);
      if (own >= distance) continue;
      nearest = row;
      distance = own;
    }
  }
  return nearest;
}

FloatRect TableGrid::GetExtent(const Row& row) {
  FloatRect extent;
  for (const Cell& cell : row.cells)
    if (cell.span.IsOneRow()) extent = FloatRectUnion(extent, cell.content);
  return extent;
}

// The first reference with a page decides. A repeated foot is no row above, although its tags lead
// to an earlier page.
bool TableGrid::BeginsEarlier(const Row& row) const {
  const Node first = FindReference(row.element, [](const Node& reference) { return reference->GetPageIndex() >= 0; });
  return first && first->GetPageIndex() < pageIndex_ && !IsRepeatedFoot(row.element);
}

// Finds the row right behind the last one that is above the box, or the end if that was the last.
// With centres at 700, nothing and 660, a box at 670 gets the empty row in the middle, which
// FindBetweenRows can then fill.
TableGrid::Rows::const_iterator TableGrid::FindRowBehind(const FloatRect& box) const {
  const auto isHere = [](const Row& row) { return std::ranges::any_of(row.cells, HasExtent, &Cell::content); };
  const auto isAbove = [&](const Row& row) {
    const FloatRect extent = GetExtent(row);
    // A row without a box of its own is above if it began on an earlier page. Otherwise it is
    // passed over.
    return HasExtent(extent) ? GetCentre(extent).y > GetCentre(box).y : BeginsEarlier(row);
  };
  const auto above = std::find_if(rows_.rbegin(), rows_.rend(), isAbove);
  if (above != rows_.rend()) return above.base();
  // With nothing above, rows of other pages at the front are skipped to the first that shows
  // something here.
  const auto first = std::ranges::find_if(rows_, isHere);
  return first == rows_.end() ? rows_.begin() : first;
}

TableGrid::Distance TableGrid::Measure(const FloatRect& box, const CellSpan& columns, const Node& without) const {
  Distance nearest = {kFar, kFar};
  FloatRect all;
  float begin = -kFar, end = kFar;
  int before = -1, behind = columns_;
  for (const Content& content : contents_) {
    // Boxes from LearnColumns have no cell, so without the first test a null argument would leave
    // them out.
    if (without && content.cell == without) continue;
    if (content.column < columns.column) {
      begin = std::max(begin, content.box.right);
      before = std::max(before, content.column);
    } else if (content.column >= columns.endColumn) {
      end = std::min(end, content.box.left);
      behind = std::min(behind, content.column);
    } else {
      all = FloatRectUnion(all, content.box);
      nearest = std::min(nearest, {GetGapBeside(content.box, box), GetOffset(content.box, box)});
    }
  }
  if (!HasExtent(all)) {
    // Nothing tells where it is but the columns beside it. Several such share the room between them.
    const float middle = GetCentre(box).x;
    // How far the centre lies outside the room between the nearest known columns. A side without
    // one sets no limit.
    const float gap = std::max({0.F, begin - middle, middle - end});
    // With a side open the room has no width to share, so only the gap can tell.
    if (before < 0 || behind == columns_) return {gap, kFar};
    // If column 0 ends at 100 and column 3 begins at 300, columns 1 and 2 get 100 each, with
    // centres at 150 and 250. A box centred on 240 is then 90 off the first and 10 off the second.
    const float width = (end - begin) / static_cast<float>(behind - before - 1);
    const float column = static_cast<float>(columns.column + columns.endColumn) / 2 - static_cast<float>(before + 1);
    return {gap, std::abs(begin + column * width - middle)};
  }
  // For a cell over several columns the room between them counts as well. Between 100..150 and
  // 250..300 a box at 190..210 has gap 40 to each, but gap 0 and offset 0 to both together.
  return columns.IsOneColumn() ? nearest : std::min(nearest, {GetGapBeside(all, box), GetOffset(all, box)});
}

const TableGrid::Cell* TableGrid::FindBetweenRows(const FloatRect& box) const {
  const auto behind = FindRowBehind(box);
  if (behind == rows_.end()) return nullptr;
  const int row = static_cast<int>(behind - rows_.begin());
  const bool isOfPage = std::ranges::any_of(behind->cells, HasExtent, &Cell::content) || !HasContent(behind->element);
  // In a row that is seen here, or belongs to another page, only empty cells that reach in from
  // above are offered. In a row of this page that has nothing of its own left, its own empty cells
  // are offered too.
  const bool isShown = HasExtent(GetExtent(*behind)) || !isOfPage;
  const Cell* nearest = nullptr;
  for (const Cell& cell : behind->cells) {
    if (HasExtent(cell.content) || (isShown && cell.span.row == row)) continue;
    if (!nearest || Measure(box, cell.span, nullptr) < Measure(box, nearest->span, nullptr)) nearest = &cell;
  }
  return nearest;
}

const TableGrid::Cell* TableGrid::FindNearest(const Row& row, const FloatRect& box, const Node& without) const {
  // The cell passed as without is treated as empty, so that its own words do not hold it in place.
  const auto isFilled = [&](const Cell& cell) { return HasExtent(cell.content) && cell.element != without; };
  const float middle = GetCentre(box).x;
  // True where a filled cell shows that the box is on the wrong side. If column 1 stands at
  // 200..260 and the box is centred on 150, the box cannot be in column 2.
  const auto parts = [&](const Cell& cell, const Cell& other) {
    return isFilled(other) &&
           (other.span.column < cell.span.column ? other.content.left > middle : other.content.right < middle);
  };
  const Cell* nearest = nullptr;
  std::pair<bool, Distance> distance;
  for (const Cell& cell : row.cells) {
    const Distance own = isFilled(cell) ? Distance{GetGapBeside(cell.content, box), GetOffset(cell.content, box)}
                                        : Measure(box, cell.span, without);
    // More words of a cell stand right beside the others, and what stands further off fills an empty one.
    const bool isElsewhere =
        isFilled(cell) ? own.gap > box.top - box.bottom
                       : std::ranges::any_of(row.cells, [&](const Cell& other) { return parts(cell, other); });
    // The test for null is needed because distance starts at zero, which no cell could beat. Cells
    // that are not elsewhere go first, then the smaller gap, then the smaller offset.
    if (nearest && std::pair(isElsewhere, own) >= distance) continue;
    nearest = &cell;
    distance = {isElsewhere, own};
  }
  return nearest;
}

Node TableGrid::FindRow(const FloatRect& area) const {
  const auto row = FindRowBeside(TurnUpright(area));
  return row == rows_.end() ? nullptr : row->element;
}

Node TableGrid::FindCell(const FloatRect& area) const {
  const FloatRect box = TurnUpright(area);
  const auto row = FindRowBeside(box);
  const Cell* cell = row == rows_.end() ? FindBetweenRows(box) : FindNearest(*row, box);
  return cell ? cell->element : nullptr;
}

TableGrid::RowsAround TableGrid::FindRowsAround(const FloatRect& area) const {
  const auto behind = FindRowBehind(TurnUpright(area));
  const Node above = behind == rows_.begin() ? nullptr : behind[-1].element;
  const Node below = behind == rows_.end() ? nullptr : behind->element;
  // No value means outside, so it is read as 1. What stands among the rows has gap 0 and is not at
  // the end, even in front of the first row or behind the last.
  return {above, below, (!above || !below) && GetGapTo(area).value_or(1) > 0};
}

bool TableGrid::HasColumnsBeside(const FloatRect& area) const {
  // Unless all columns are known, one that area_ does not cover might stand where the area is.
  return IsKnown({.column = 0, .endColumn = columns_}) && GetGapBeside(area_, TurnUpright(area)) > 0;
}

Node TableGrid::FindCellOfWords(const Node& cell, const FloatRect& words) const {
  const auto row = std::ranges::find(rows_, cell->GetParentNode(), &Row::element);
  const Cell* found = row == rows_.end() ? nullptr : FindNearest(*row, TurnUpright(words), cell);
  return found ? found->element : cell;
}

// The cell must be one of this table, as its row is looked up by its parent.
bool TableGrid::IsEmptyHere(const Node& cell) const {
  const auto row = std::ranges::find(rows_, cell->GetParentNode(), &Row::element);
  const auto found = std::ranges::find(row->cells, cell, &Cell::element);
  return !HasExtent(found->content);
}

void TableGrid::LearnColumns(const ContentPieces& pieces) {
  std::vector<FloatRect> places;
  for (const ContentPiece& piece : pieces) places.push_back(TurnUpright(piece.rect));
  // Sorted from the left, a piece need only be compared with the last strip. 10..40, 35..60 and
  // 80..100 become the strips 10..60 and 80..100.
  std::ranges::sort(places, {}, &FloatRect::left);
  std::vector<FloatRect> found;
  for (const FloatRect& place : places) {
    const bool isNew = found.empty() || GetGapBeside(found.back(), place) > 0;
    isNew ? found.push_back(place) : void(found.back() = FloatRectUnion(found.back(), place));
  }
  // Goes through the runs of neighbouring unknown columns, each as long as possible.
  for (CellSpan unknown = {.endColumn = 0}; unknown.endColumn < columns_;) {
    unknown.column = unknown.endColumn++;
    if (IsKnown(unknown)) continue;
    while (unknown.endColumn < columns_ && !IsKnown({.column = unknown.endColumn, .endColumn = unknown.endColumn + 1}))
      ++unknown.endColumn;
    std::vector<FloatRect> own;
    std::ranges::copy_if(found, std::back_inserter(own),
                         [&](const FloatRect& box) { return Measure(box, unknown, nullptr).gap == 0; });
    // Strips are taken only if there are as many as unknown columns, one each from left to right.
    // Three strips for two columns do not tell which belongs where, so nothing is learnt.
    if (std::ssize(own) != unknown.endColumn - unknown.column) continue;
    for (const FloatRect& box : own) contents_.push_back({nullptr, unknown.column++, box});
  }
}

TableGrid::ColumnPlace TableGrid::FindColumn(const FloatRect& area) const {
  const FloatRect box = TurnUpright(area);
  ColumnPlace place = {0, false};
  Distance nearest = {kFar, kFar};
  for (int column = 0; column < columns_; ++column) {
    const Distance distance = Measure(box, {.column = column, .endColumn = column + 1}, nullptr);
    // Of columns equally near the leftmost is kept.
    if (distance >= nearest) continue;
    nearest = distance;
    place = {column, distance.gap == 0};
  }
  return place;
}

}  // namespace lumarch
