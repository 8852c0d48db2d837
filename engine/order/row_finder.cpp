/*
 * Decides which row and cells of a table take content that comes back to it. FindCells tries four
 * ways in turn: the row with the old number, the row that the content stands beside, a row with
 * content on other pages if the note goes on there, and last an empty or new row. The result goes
 * into found_, which keeps a row from being given out twice. The rows have to be asked for in
 * their former order, because OpenRow looks only behind the last one found.
 */
#include "engine/order/row_finder.h"

#include <algorithm>
#include <cstdlib>

#include "engine/content/rects.h"
#include "engine/order/printed_fields.h"
#include "engine/order/table_rows.h"
#include "engine/table/cell_element.h"
#include "engine/tagtree/element_kinds.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;

bool IsOfSeveralRows(const Node& cell) { return ReadSpan(*cell, kRowSpan) > 1; }

/// Cells above that reach into the row say nothing of where it is, nor do its own that reach further.
bool HasOwnContent(const Node& row, const PageReferences& page) {
  return std::ranges::any_of(GetCells(row), [&](const Node& cell) {
    return !IsOfSeveralRows(cell) && FindReference(cell, [&](const Node& one) { return page.IsHeard(one); });
  });
}

/// Around the cells of this row alone, if there are any.
FloatRect GetExtent(const RowNote& note, const RowFinder::Contents& contents) {
  // A cell over several rows would stretch the box into the rows below, so it counts only when
  // there is nothing else.
  FloatRect own, all;
  for (const auto& [index, pieces] : contents) {
    all = FloatRectUnion(all, GetBox(pieces));
    if (!note.IsOfSeveralRows(index)) own = FloatRectUnion(own, GetBox(pieces));
  }
  return HasExtent(own) ? own : all;
}

}  // namespace

bool HasWordsOn(const PageReferences& page, int pageIndex, const Node& cell) {
  return FindReference(cell, [&](const Node& one) {
           return one->GetPageIndex() == pageIndex && page.IsHeard(one) && !one->GetReferencedObject() &&
                  !IsDrawnField(one->GetParentNode());
         }) != nullptr;
}

// The contents need at least one entry, and their indexes must be below the number of cells in the
// note.
std::map<int, Node> RowFinder::FindCells(const RowNote& note, const Contents& contents) {
  Node row = FindKeptRow(note, contents);
  if (!row) row = FindShownRow(note, contents);
  if (!row && note.GoesOn()) row = FindRowOfOtherPage(note, contents);
  if (!row) row = OpenRow(note, contents);
  // The row is remembered even if its cells do not match and nothing is returned, so that later
  // rows still go behind it.
  found_.insert(row);
  std::map<int, Node> found;
  const Nodes cells = GetCells(row);
  // FindShownRow may go by the place alone, so its row can have other cells. An index from the
  // note would then mean the wrong cell or none.
  if (std::ssize(cells) != note.CountCells()) return found;
  // Cells that have words on this page by now are left out, so the result may have fewer entries
  // than the contents.
  for (const auto& [index, pieces] : contents)
    if (!HasWordsOn(references_, pageIndex_, cells[index])) found[index] = cells[index];
  return found;
}

Node RowFinder::FindKeptRow(const RowNote& note, const Contents& contents) const {
  const Nodes rows = CollectRows(grid_.GetTable());
  // The number means nothing once the count differs, a row was made here, or it lies past the end.
  if (std::ssize(rows) != note.CountRows() || hasOpened_ || note.GetRow() >= note.CountRows()) return nullptr;
  const Node row = rows[std::max(0, note.GetRow())];
  // This comes before the cells are taken by index, as it makes sure that there are as many as in
  // the note.
  if (!IsLike(row, note)) return nullptr;
  const Nodes cells = GetCells(row);
  const auto hasRoom = [&](const auto& content) { return !HasWordsOn(references_, pageIndex_, cells[content.first]); };
  return std::ranges::all_of(contents, hasRoom) ? row : nullptr;
}

Node RowFinder::FindShownRow(const RowNote& note, const Contents& contents) const {
  // Content from a cell of one row shows where that row is. A cell over several rows may lie
  // beside any of them and is treated apart below.
  const auto isOwn = [&](const auto& content) { return !note.IsOfSeveralRows(content.first); };
  if (std::ranges::any_of(contents, isOwn)) {
    const Node row = grid_.FindRow(GetExtent(note, contents));
    // Lines of high rows may stand beside those of the next one.
    const Nodes cells = row ? GetCells(row) : Nodes();
    const auto isTaken = [&](const auto& content) {
      return content.first < std::ssize(cells) && HasWordsOn(references_, pageIndex_, cells[content.first]);
    };
    // One free cell is enough to keep the row. Only when the cells for all contents have words
    // already is it taken for another one.
    const bool isOther = found_.contains(row) || std::ranges::all_of(contents, isTaken);
    return isOther ? nullptr : row;
  }
  // Only cells over several rows are left here. Such a cell is a child of the row in which it
  // begins, so its parent is the row, provided that it has the same index there.
  const auto& [index, pieces] = *contents.begin();
  const Node cell = grid_.FindCell(GetBox(pieces));
  const Node row = cell ? cell->GetParentNode() : nullptr;
  return row && IsLike(row, note) && GetCells(row)[index] == cell ? row : nullptr;
}

Node RowFinder::FindRowOfOtherPage(const RowNote& note, const Contents& contents) const {
  const Nodes rows = CollectRows(grid_.GetTable());
  // The cells can be taken by index here, since FindNearest asks only about rows that passed
  // IsLike.
  return FindNearest(rows, {0, std::ssize(rows)}, note, [&](const Node& row) {
    // The head may be printed above the rest.
    return references_.HasContentOnOtherPages(row) && IsHeaderRow(row) == note.IsHead() &&
           std::ranges::none_of(contents, [&](const auto& content) {
             return HasWordsOn(references_, pageIndex_, GetCells(row)[content.first]);
           });
  });
}

Node RowFinder::OpenRow(const RowNote& note, const Contents& contents) {
  const Nodes rows = CollectRows(grid_.GetTable());
  // It is among those without content between the rows around it, and has the number that it had there.
  const FloatRect extent = GetExtent(note, contents);
  // Without a row below, this is the number of rows and thus the end.
  const long next = std::ranges::find(rows, grid_.FindRowsAround(extent).below) - rows.begin();
  const auto last = std::find_if(rows.rbegin(), rows.rend(), [&](const Node& row) { return found_.contains(row); });
  // The index behind the last row found: with 6 rows and row 2 found last it is 3, and 0 if none
  // is found yet.
  const long first = rows.rend() - last;
  // The gap starts out empty and then grows both ways over rows without content of their own. With
  // first at 3, next at 5 and only row 4 empty, it becomes 4 to 5.
  Places gap = {std::max(first, next), std::max(first, next)};
  // Only the number tells then.
  if (grid_.HasColumnsBeside(extent)) gap = {first, std::ssize(rows)};
  while (gap.begin > first && !HasOwnContent(rows[gap.begin - 1], references_)) --gap.begin;
  while (gap.end < std::ssize(rows) && !HasOwnContent(rows[gap.end], references_)) ++gap.end;
  // Those that wait for other rows of the same table tell how these stood.
  for (long i = gap.begin; i < gap.end; ++i) {
    const RowNote other(PDFDictionaryGetDict(rows[i]->GetNodeDict(), RowNote::kKey));
    // Numbers can be compared only between notes of the same state. For number 5, waiting rows at
    // places 2 and 3 that had the numbers 3 and 7 narrow the gap to 3 to 3, right between them.
    if (!other.IsSound() || other.GetState() != note.GetState()) continue;
    if (other.GetRow() > note.GetRow()) gap.end = i;
    if (other.GetRow() < note.GetRow()) gap.begin = i + 1;
  }
  const Node left = FindNearest(rows, gap, note, [&](const Node& row) {
    const Nodes cells = GetCells(row);
    return (KeepsItsPlace(row) || !IsEmpty(row)) &&
           std::ranges::all_of(contents, [&](const auto& content) { return IsEmpty(cells[content.first]); });
  });
  if (left) return left;
  hasOpened_ = true;
  // The old number is kept as far as the gap allows: 7 in a gap from 3 to 5 becomes 5, between
  // rows 4 and 5.
  const long place = std::clamp<long>(note.GetRow(), gap.begin, gap.end);
  const Node above = place == 0 ? nullptr : rows[place - 1], below = place == std::ssize(rows) ? nullptr : rows[place];
  return note.MakeRow(tree_, page_, grid_.GetTable(), {above, below});
}

// Compares the number of cells and which of them reach into further rows, but neither types nor
// content.
bool RowFinder::IsLike(const Node& row, const RowNote& note) const {
  const Nodes cells = GetCells(row);
  if (found_.contains(row) || std::ssize(cells) != note.CountCells()) return false;
  for (int i = 0; i < std::ssize(cells); ++i)
    if (IsOfSeveralRows(cells[i]) != note.IsOfSeveralRows(i)) return false;
  return true;
}

Node RowFinder::FindNearest(const Nodes& rows, const Places& places, const RowNote& note,
                            const std::function<bool(const Node& row)>& accepts) const {
  Node nearest;
  long distance = 0;
  for (long i = places.begin; i < places.end; ++i) {
    const long own = std::abs(i - note.GetRow());
    // The row that comes first wins at equal distance: for number 4, row 3 is kept against row 5.
    // The test of the caller runs last, so it may rely on the cells being like those of the note.
    if ((nearest && own >= distance) || !IsLike(rows[i], note) || !accepts(rows[i])) continue;
    nearest = rows[i];
    distance = own;
  }
  return nearest;
}

}  // namespace lumarch
