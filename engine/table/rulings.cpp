/*
 * Gathers the drawn lines that part the rows and columns of a table. CollectRulings takes the box
 * of each path object on the page into the table's upright space and splits it into thin strips.
 * The two merge functions put those strips into sorted lists, where a strip that lies close to a
 * known ruling extends it instead of adding another.
 */
#include "engine/table/rulings.h"

#include <algorithm>
#include <cmath>

#include "engine/content/marked_content.h"
#include "engine/content/object_container.h"
#include "engine/content/rects.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"

namespace lumarch {

namespace {

/// A box that is thinner than this is a line.
constexpr float kThickestLine = 2;
constexpr float kEdge = 1;
/// The frame of a table may be drawn this far inside its content.
constexpr float kInset = 3;
/// A line between columns may be drawn this far above or below the content.
constexpr float kVerticalReach = 20;
constexpr float kSamePlace = 3;

bool IsSamePlace(float a, float b) { return std::abs(a - b) < kSamePlace; }

// Keeps the highest line first. The search runs from the back, and base() is the place just behind
// the line where it stopped: with tops at 700 and 650, a line at 680 passes 650, stops at 700 and
// goes between them. A merge changes only left and right, so the order holds.
void MergeHorizontal(const FloatRect& line, std::vector<FloatRect>& lines) {
  auto known = lines.rbegin();
  for (; known != lines.rend(); ++known) {
    if (IsSamePlace(line.bottom, known->bottom) && IsSamePlace(line.top, known->top)) {
      known->left = std::min(known->left, line.left);
      known->right = std::max(known->right, line.right);
      return;
    }
    if (line.top < known->top) break;
  }
  lines.insert(known.base(), line);
}

void MergeVertical(const FloatRect& line, std::vector<FloatRect>& lines) {
  auto known = lines.rbegin();
  for (; known != lines.rend(); ++known) {
    if (IsSamePlace(line.left, known->left) && IsSamePlace(line.right, known->right)) {
      known->bottom = std::min(known->bottom, line.bottom);
      known->top = std::max(known->top, line.top);
      return;
    }
    if (known->left < line.left) break;
  }
  lines.insert(known.base(), line);
}

std::vector<FloatRect> HorizontalRulingsOf(const FloatRect& box) {
  if (FloatRectHeight(box) < kThickestLine) return {box};
  if (FloatRectWidth(box) < kThickestLine) return {};
  return {{box.left, box.top - kEdge, box.right, box.top}, {box.left, box.bottom, box.right, box.bottom + kEdge}};
}

std::vector<FloatRect> VerticalRulingsOf(const FloatRect& box) {
  if (FloatRectWidth(box) < kThickestLine) return {box};
  if (FloatRectHeight(box) < kThickestLine) return {};
  // The right strip begins at the edge and lies outside the box, so the left side of either strip
  // is the edge itself. Two boxes that share an edge at 200 both give 200 to 201, which merge.
  return {{box.left, box.bottom, box.left + kEdge, box.top}, {box.right, box.bottom, box.right + kEdge, box.top}};
}

}  // namespace

Rulings CollectRulings(QPD_Page* page, const FloatMatrix& toUpright, const FloatRect& table) {
  FloatRect inside = table;
  FloatRectDeflate(&inside, kInset, kInset);
  const FloatRect columns = FloatRectInflate(inside, 0, kVerticalReach);
  Rulings rulings;
  ForEachObjectList(page, [&](QPD_PageObjectHolder* list, const FloatMatrix& toPage) {
    const FloatMatrix matrix = MatrixConcat(toPage, toUpright);
    for (const ListedObject& listed : ListObjects(list)) {
      if (PageObjectGetType(listed.object) != kPageObjectPath) continue;
      const FloatRect box = MatrixTransformRect(matrix, PageObjectGetBBox(listed.object));
      if (!Meet(box, columns)) continue;
      // Each strip is tested again, because a box can meet the table while its edges do not:
      // around a table from 100 to 400, a background from 90 to 410 has both side edges outside.
      for (const FloatRect& line : VerticalRulingsOf(box))
        if (Meet(line, columns)) MergeVertical(line, rulings.vertical);
      for (const FloatRect& line : HorizontalRulingsOf(box))
        if (Meet(line, inside)) MergeHorizontal(line, rulings.horizontal);
    }
  });
  return rulings;
}

}  // namespace lumarch
