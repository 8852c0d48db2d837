/*
 * Divides the type, scope and spans of a table cell between it and a new cell that has part of its
 * content. Their boxes on the page decide how: parts above each other share the rows, and the
 * lower one moves to a later row, while parts side by side share the columns. Both cells need
 * their content beforehand, since it is what gets measured, and have to be neighbours in one row.
 */
#include "engine/order/parted_cell.h"

#include <algorithm>
#include <cmath>

#include "engine/content/rects.h"
#include "engine/table/cell_element.h"
#include "engine/tagtree/element_kinds.h"
#include "platform/interface/geometry.h"
#include "platform/interface/pdf_object.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;

FloatRect GetBox(ITagTreeNode& cell) {
  FloatRect box;
  for (const auto& [page, rects] : cell.GetPageIndexes()) box = FloatRectUnion(box, Unite(rects));
  return box;
}

float GetWidth(ITagTreeNode& cell) {
  const FloatRect box = GetBox(cell);
  return box.right - box.left;
}

// A cell without the attribute spans 1, so that value is not written.
void SetSpan(ITagTreeNode& cell, const char* key, int span) {
  cell.SetAttribute(kTableOwner, key, span > 1 ? PDFNumberNewInteger(span) : nullptr);
}

/// The last cell of the row that stands before the place, seen from where the table begins.
Node FindCellBefore(const Node& row, float place, bool beginsAtRight) {
  // Cells without a box cannot be compared and are passed over. The result is null when none
  // stands before the place.
  Node before;
  for (Node cell = row->GetChild(0); cell; cell = GetNextSibling(cell)) {
    const FloatRect box = GetBox(*cell);
    if (HasExtent(box) && (GetCentre(box).x > place) == beginsAtRight) before = cell;
  }
  return before;
}

/// False for parts that stand beside each other.
bool ShareRows(CTagTree& tree, const Node& old, const Node& part, int rows) {
  // In page space y grows upwards, so the lower part has the smaller one.
  const bool isPartBelow = GetCentre(GetBox(*part)).y < GetCentre(GetBox(*old)).y;
  const Node& upper = isPartBelow ? old : part;
  const Node& lower = isPartBelow ? part : old;
  const FloatRect above = GetBox(*upper), below = GetBox(*lower);
  if (below.top > GetCentre(above).y || below.left > above.right || below.right < above.left) return false;
  const Node first = old->GetParentNode();
  Node row = first;
  const float share = (above.top - above.bottom) / (above.top - below.bottom);
  // An upper part from 700 to 640 over one that ends at 610 has 60 of 90, so it takes 2 of 3 rows.
  // The clamp leaves each part at least one row and needs `rows` to be above 1.
  const int taken = std::clamp(static_cast<int>(std::lround(share * static_cast<float>(rows))), 1, rows - 1);
  for (int i = 0; i < taken && row; ++i) row = GetNextSibling(row);
  // The span reaches past the last row; this is found out before any attribute is set.
  if (!row) return false;
  const bool beginsAtRight = GetCentre(GetBox(*first->GetChild(0))).x > GetCentre(GetBox(*first->GetLastChild())).x;
  const Node before = FindCellBefore(row, GetCentre(below).x, beginsAtRight);
  SetSpan(*upper, kRowSpan, taken);
  SetSpan(*lower, kRowSpan, rows - taken);
  if (const int columns = ReadSpan(*old, kColumnSpan); columns > 1) SetSpan(*part, kColumnSpan, columns);
  return tree.MoveNode(lower, row, before);
}

/// The head of a row ends where the cells above or below hold data: what stands there says something of it.
void EndRowHead(const Node& behind) {
  const Node row = behind->GetParentNode();
  int place = 0;
  while (row->GetChild(place) != behind) ++place;
  // The row above is asked only when there is none below. Places match only between rows with
  // equally many cells; otherwise the cell stays a header.
  const Node below = GetNextSibling(row);
  const Node other = below ? below : row->GetPrevSibling();
  const Node cell = other && other->GetChildCount() == row->GetChildCount() ? other->GetChild(place) : nullptr;
  if (!cell || GetCellType(*cell) == kHeaderCell) return;
  behind->SetType(cell->GetType());
  behind->SetAttribute(kTableOwner, "Scope", nullptr);
}

}  // namespace

void ShareCell(CTagTree& tree, const Node& oldCell, const Node& newCell) {
  ITagTreeNode& old = *oldCell;
  ITagTreeNode& part = *newCell;
  if (GetCellType(old) == kHeaderCell) {
    part.SetType(old.GetType());
    const std::string scope = ReadScope(old);
    if (!scope.empty()) part.SetAttribute(kTableOwner, "Scope", PDFNameNew(scope.c_str()));
    // Comes before the rows are shared, as it needs both parts in the same row. The one further
    // along may turn into data.
    if (scope == "Row") EndRowHead(GetNextSibling(oldCell) == newCell ? newCell : oldCell);
  }
  const int rows = ReadSpan(old, kRowSpan);
  if (rows > 1 && ShareRows(tree, oldCell, newCell, rows)) return;
  // Parts beside each other both reach over all the rows.
  if (rows > 1) SetSpan(part, kRowSpan, rows);
  const int columns = ReadSpan(old, kColumnSpan);
  if (columns < 2) return;
  const float width = GetWidth(part), rest = GetWidth(old);
  // A part 60 wide beside one of 120 gets 1 of 3 columns. Without any width the share is 0, which
  // the clamp raises to one column.
  const float share = width + rest > 0 ? width / (width + rest) : 0;
  const int taken = std::clamp(static_cast<int>(std::lround(share * static_cast<float>(columns))), 1, columns - 1);
  SetSpan(part, kColumnSpan, taken);
  SetSpan(old, kColumnSpan, columns - taken);
}

}  // namespace lumarch
