#include "engine/order/tagging/parted_cell.h"

#include <algorithm>
#include <cmath>

#include "engine/content/marked_objects.h"
#include "engine/content/rects.h"
#include "engine/content/text_measures.h"
#include "engine/table/cell_element.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/row_nodes.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/text_object.h"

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

bool StandsInColumnOf(const FloatRect& a, const FloatRect& b) { return a.left <= b.right && a.right >= b.left; }

void SetSpan(ITagTreeNode& cell, const char* key, int span) {
  cell.SetAttribute(kTableOwner, key, span > 1 ? PDFNumberNewInteger(span) : nullptr);
}

/// Returns the last cell of the row that stands before the place, seen from where the table begins.
Node FindCellBefore(const Node& row, float place, bool beginsAtRight) {
  Node before;
  for (Node cell = row->GetChild(0); cell; cell = GetNextSibling(cell)) {
    const FloatRect box = GetBox(*cell);
    if (HasExtent(box) && (GetCentre(box).x > place) == beginsAtRight) before = cell;
  }
  return before;
}

bool StandsAbove(const FloatRect& upper, const FloatRect& lower) {
  return lower.top <= GetCentre(upper).y && StandsInColumnOf(lower, upper);
}

bool BeginsAtRight(const Node& row) {
  const ITagTree::Nodes cells = GetCells(row);
  return GetCentre(GetBox(*cells.front())).x > GetCentre(GetBox(*cells.back())).x;
}

/// Ends a data cell that stands beside the parted one above that row. This is done only where the row has a head of its
/// own and nothing of the data stands in it. The row gets an empty cell there.
void EndAbove(CTagTree& tree, const Node& cell, const Node& row, int rows, int taken) {
  if (!cell || ReadSpan(*cell, kRowSpan) != rows || GetCellType(*cell) == kHeaderCell) return;
  const FloatRect box = GetBox(*cell);
  const Node before = FindCellBefore(row, GetCentre(box).x, BeginsAtRight(cell->GetParentNode()));
  // The boxes of close lines may overlap.
  if (!before || box.bottom + (box.top - box.bottom) / 4 < GetBox(*row).top) return;
  SetSpan(*cell, kRowSpan, taken);
  tree.CreateNode({{row, before, nullptr}, u"", cell->GetType()});
}

/// Returns the boxes of the cell's words, joined where no wide gap is between them. Gaps tell neighbouring columns
/// apart.
std::vector<FloatRect> FindPieces(QPD_Page* page, const Node& cell) {
  // In heights of the line: no blank within a text is as wide.
  constexpr float kWidestBlank = 0.75F;
  std::vector<FloatRect> pieces;
  const auto add = [&](const FloatRect& box) {
    if (!HasExtent(box)) return;
    const bool goesOn = !pieces.empty() && GetGap(pieces.back(), box) < kWidestBlank * (box.top - box.bottom);
    goesOn ? pieces.back() = FloatRectUnion(pieces.back(), box) : pieces.emplace_back(box);
  };
  const MarkedObjects marked(page);
  for (const Node& reference : CollectContentKids(cell)) {
    if (reference->GetKind() != kStructMarkedContent) continue;
    for (const PlacedObject& placed : marked.FindListed(StructNodeGetMCR(reference->GetHostNode()))) {
      if (PageObjectGetType(placed.object) != kPageObjectText) continue;
      for (int i = 0, count = TextObjectCountChars(placed.object); i < count; ++i)
        if (!IsKerning(placed.object, i) && !IsBlank(placed.object, i))
          add(GetCharRangeBox(placed.object, i, i, placed.matrix, CharacterBox::kFont));
    }
  }
  return pieces;
}

/// Makes the first cell span one column more when a part of its words stands beside the column of the other one. The
/// row of the other cell gets an empty cell there.
void ReachBeside(const TaggedPage& page, const Node& wide, const Node& other) {
  const FloatRect column = GetBox(*other);
  const std::vector<FloatRect> pieces = FindPieces(page, wide);
  const auto piece = std::ranges::find_if_not(pieces, [&](const auto& one) { return StandsInColumnOf(one, column); });
  if (piece == pieces.end()) return;
  SetSpan(*wide, kColumnSpan, ReadSpan(*wide, kColumnSpan) + 1);
  const bool isBefore = (GetCentre(*piece).x > GetCentre(column).x) == BeginsAtRight(wide->GetParentNode());
  const Node anchor = isBefore ? std::static_pointer_cast<ITagTreeNode>(other->GetPrevSibling()) : other;
  page.tree.CreateNode({{other->GetParentNode(), anchor, nullptr}, u"", other->GetType()});
}

/// Returns another part of what was one cell, above or below this one; empty without one.
Node FindInColumn(const Node& cell, const Node& lastParted, int rows) {
  const FloatRect box = GetBox(*cell);
  for (int i = 0; const Node other = cell->GetParentNode()->GetChild(i); ++i) {
    if (other == cell || other == lastParted || ReadSpan(*other, kRowSpan) != rows) continue;
    const FloatRect otherBox = GetBox(*other);
    if (StandsAbove(otherBox, box) || StandsAbove(box, otherBox)) return other;
  }
  return nullptr;
}

/// Shares the rows of the old cell between the two parts. False for parts that stand beside each other.
bool ShareRows(const TaggedPage& page, const Node& old, const Node& part, int rows) {
  const bool isPartBelow = GetCentre(GetBox(*part)).y < GetCentre(GetBox(*old)).y;
  const Node& upper = isPartBelow ? old : part;
  const Node& lower = isPartBelow ? part : old;
  const FloatRect above = GetBox(*upper), below = GetBox(*lower);
  if (!StandsAbove(above, below)) return false;
  const Node first = old->GetParentNode();
  Node row = first;
  const float share = (above.top - above.bottom) / (above.top - below.bottom);
  const int taken = std::clamp(static_cast<int>(std::lround(share * static_cast<float>(rows))), 1, rows - 1);
  for (int i = 0; i < taken && row; ++i) row = GetNextSibling(row);
  if (!row) return false;
  const Node before = FindCellBefore(row, GetCentre(below).x, BeginsAtRight(first));
  SetSpan(*upper, kRowSpan, taken);
  SetSpan(*lower, kRowSpan, rows - taken);
  if (const int columns = ReadSpan(*old, kColumnSpan); columns > 1) SetSpan(*part, kColumnSpan, columns);
  if (!page.tree.MoveNode(lower, row, before)) return false;
  EndAbove(page.tree, std::static_pointer_cast<ITagTreeNode>(upper->GetPrevSibling()), row, rows, taken);
  EndAbove(page.tree, GetNextSibling(upper), row, rows, taken);
  ReachBeside(page, upper, lower);
  ReachBeside(page, lower, upper);
  return true;
}

/// Adds a row behind this one. All cells that reach into the row span the new one, too, except the parted ones.
Node AddRowBehind(CTagTree& tree, const Node& row, const Node& old, const Node& part) {
  int distance = 0;
  for (Node above = row; above; above = std::static_pointer_cast<ITagTreeNode>(above->GetPrevSibling()), ++distance) {
    for (const Node& cell : GetCells(above)) {
      const int rows = ReadSpan(*cell, kRowSpan);
      if (cell != old && cell != part && rows > distance) SetSpan(*cell, kRowSpan, rows + 1);
    }
  }
  return tree.CreateNode({{row->GetParentNode(), row, nullptr}, u"", row->GetType()});
}

/// Returns an earlier part of the same cell that stands on the line of this one and still spans its columns; empty
/// without one.
Node FindWideCellBelow(const Node& row, const Node& lower) {
  const FloatRect box = GetBox(*lower);
  const Node below = GetNextSibling(row);
  Node nearest;
  for (int i = 0; const Node cell = below ? below->GetChild(i) : nullptr; ++i) {
    const FloatRect other = GetBox(*cell);
    const float middle = GetCentre(other).y;
    if (ReadSpan(*cell, kColumnSpan) < 2 || middle < box.bottom || middle > box.top) continue;
    if (!nearest || GetGap(other, box) < GetGap(GetBox(*nearest), box)) nearest = cell;
  }
  return nearest;
}

/// Shares the columns of the old cell between the two parts, by their widths on the page.
void ShareColumns(ITagTreeNode& old, ITagTreeNode& part) {
  const int columns = ReadSpan(old, kColumnSpan);
  if (columns < 2) return;
  const float width = GetWidth(part), rest = GetWidth(old);
  const float share = width + rest > 0 ? width / (width + rest) : 0;
  const int taken = std::clamp(static_cast<int>(std::lround(share * static_cast<float>(columns))), 1, columns - 1);
  SetSpan(part, kColumnSpan, taken);
  SetSpan(old, kColumnSpan, columns - taken);
}

/// Puts the lower one of the two parts into the rows below the first one, or into a new row. False for parts that stand
/// beside each other.
bool PartRows(const TaggedPage& page, const Node& old, const Node& part, int rows) {
  const FloatRect box = GetBox(*part);
  const std::vector<FloatRect> pieces = FindPieces(page, old);
  if (pieces.empty()) return false;
  const FloatRect first = *std::ranges::max_element(pieces, {}, &FloatRect::top);
  const bool isPartBelow = box.top <= GetCentre(first).y;
  if (!isPartBelow && first.top > GetCentre(box).y) return false;
  const Node& upper = isPartBelow ? old : part;
  const Node& lower = isPartBelow ? part : old;
  const int columns = ReadSpan(*old, kColumnSpan);
  SetSpan(*upper, kColumnSpan, columns);
  SetSpan(*lower, kColumnSpan, columns);
  SetSpan(*upper, kRowSpan, 1);
  SetSpan(*lower, kRowSpan, rows - 1);
  const Node row = old->GetParentNode();
  const Node beside = FindWideCellBelow(row, lower);
  const Node below = beside || rows > 1 ? GetNextSibling(row) : AddRowBehind(page.tree, row, old, part);
  if (!below) return false;
  if (!page.tree.MoveNode(lower, below, FindCellBefore(below, GetCentre(GetBox(*lower)).x, BeginsAtRight(row))))
    return false;
  if (!beside) return true;
  SetSpan(*lower, kColumnSpan, 1);
  ShareColumns(*beside, *lower);
  return true;
}

/// Makes the cell a data cell when the cells above or below it hold data. The head of the row ends there.
void EndRowHead(const Node& behind) {
  const Node row = behind->GetParentNode();
  int place = 0;
  while (row->GetChild(place) != behind) ++place;
  const Node below = GetNextSibling(row);
  const Node other = below ? below : row->GetPrevSibling();
  const Node cell = other && other->GetChildCount() == row->GetChildCount() ? other->GetChild(place) : nullptr;
  if (!cell || GetCellType(*cell) == kHeaderCell) return;
  behind->SetType(cell->GetType());
  behind->SetAttribute(kTableOwner, "Scope", nullptr);
}

}  // namespace

void ShareCell(const TaggedPage& page, const Node& oldCell, const Node& newCell) {
  ITagTreeNode& old = *oldCell;
  ITagTreeNode& part = *newCell;
  if (GetCellType(old) == kHeaderCell) {
    part.SetType(old.GetType());
    const std::string scope = ReadScope(old);
    if (!scope.empty()) part.SetAttribute(kTableOwner, "Scope", PDFNameNew(scope.c_str()));
    if (scope == "Row") EndRowHead(GetNextSibling(oldCell) == newCell ? newCell : oldCell);
  }
  const int rows = ReadSpan(old, kRowSpan);
  const bool isHeadOfColumns = rows == 2 && ReadSpan(old, kColumnSpan) > 1;
  if ((rows == 1 || isHeadOfColumns) && PartRows(page, oldCell, newCell, rows)) return;
  if (rows > 1) {
    SetSpan(part, kRowSpan, rows);
    const Node ofPart = FindInColumn(newCell, oldCell, rows), ofOld = FindInColumn(oldCell, newCell, rows);
    const bool isOldBelow = ofOld && !ofPart;
    if (ShareRows(page, ofPart ? ofPart : isOldBelow ? ofOld : oldCell, isOldBelow ? oldCell : newCell, rows)) return;
  }
  ShareColumns(old, part);
}

}  // namespace lumarch
