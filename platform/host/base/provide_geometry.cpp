/*
 * Supplies matrix arithmetic, rectangle tests and changes, and lists of rectangles called regions.
 * Matrix procedures convert the caller's floats to `Matrix`, calculate there and convert back at
 * the end. Rectangles may arrive with their sides swapped: containment and intersection order them
 * first, while width, height, equality and inflation take them as they are.
 */
#include <cmath>

#include "platform/host/base/arrays.h"
#include "platform/host/base/boxes.h"
#include "platform/host/base/matrix.h"
#include "platform/host/base/provide_parts.h"
#include "platform/interface/geometry.h"

namespace host {
namespace {

// Rectangles that only touch still have a common part: if one ends at x = 10 where the other
// starts, the result has left = right = 10. Only when the sides cross is the answer a default
// rectangle.
FloatRect Intersection(const FloatRect& a, const FloatRect& b) {
  const FloatRect common = Common(Ordered(a), Ordered(b));
  return common.left <= common.right && common.bottom <= common.top ? common : FloatRect();
}

FloatRect Inflated(FloatRect rect, float x, float y) {
  return {rect.left - x, rect.bottom - y, rect.right + x, rect.top + y};
}

void ProvideMatrices(FunctionTables& tables) {
  tables.Provide(MatrixTransformPoint, [](FloatMatrix floats, FloatPoint point) -> FloatPoint {
    const Matrix matrix = Matrix::From(floats);
    return {static_cast<float>(matrix.X(point.x, point.y)), static_cast<float>(matrix.Y(point.x, point.y))};
  });
  tables.Provide(MatrixTransformRect,
                 [](FloatMatrix matrix, FloatRect rect) { return Matrix::From(matrix).Box(rect); });
  // The order of the factors matters, since matrix products do not commute. Rounding waits until
  // the whole product is there.
  tables.Provide(MatrixConcat, [](FloatMatrix first, FloatMatrix second) {
    return (Matrix::From(first) * Matrix::From(second)).Rounded();
  });
  // Scales by the length of the vector (a, b) alone: with a = 3 and b = 4, a distance of 2 becomes
  // 10. The other matrix fields have no influence.
  tables.Provide(MatrixTransformDistance,
                 [](FloatMatrix matrix, float distance) { return distance * std::hypot(matrix.a, matrix.b); });
}

void ProvideRectTests(FunctionTables& tables) {
  tables.Provide(FloatRectIsEmpty, [](FloatRect rect) -> int { return !HasArea(rect); });
  // Compares exactly and without ordering, so the same area with swapped sides counts as
  // different.
  tables.Provide(FloatRectEquals, [](FloatRect a, FloatRect b) -> int {
    return a.left == b.left && a.bottom == b.bottom && a.right == b.right && a.top == b.top;
  });
  // An overhang of exactly 0 still counts as contained.
  tables.Provide(FloatRectContains,
                 [](FloatRect outer, FloatRect inner) -> int { return Overhang(Ordered(inner), Ordered(outer)) <= 0; });
  // All four sides belong to the rectangle, so a point on an edge or corner is inside.
  tables.Provide(FloatRectContainsPoint, [](FloatRect rect, float x, float y) -> int {
    rect = Ordered(rect);
    return rect.left <= x && x <= rect.right && rect.bottom <= y && y <= rect.top;
  });
  // The result is signed: left = 10 and right = 4 give -6.
  tables.Provide(FloatRectWidth, [](FloatRect rect) { return rect.right - rect.left; });
  tables.Provide(FloatRectHeight, [](FloatRect rect) { return rect.top - rect.bottom; });
}

void ProvideRects(FunctionTables& tables) {
  tables.Provide(FloatRectNormalize, [](FloatRect* rect) { *rect = Ordered(*rect); });
  tables.Provide(FloatRectIntersect, [](FloatRect* rect, FloatRect other) { *rect = Intersection(*rect, other); });
  tables.Provide(FloatRectUnion, [](FloatRect a, FloatRect b) { return Union(a, b); });
  tables.Provide(FloatRectInflate, Inflated);
  // Deflating is inflating by negated amounts: sides at 0 and 10 with x = 2 move to 2 and 8.
  tables.Provide(FloatRectDeflate, [](FloatRect* rect, float x, float y) { *rect = Inflated(*rect, -x, -y); });
}

void ProvideRegions(FunctionTables& tables) {
  tables.Provide(RectRegionNew, [] { return new QS_RectRegion; });
  tables.Provide(RectRegionDestroy, [](QS_RectRegion* region) { delete region; });
  tables.Provide(RectRegionGetRectCount, [](QS_RectRegion* region) { return static_cast<int>(region->rects.size()); });
  // Rectangles are kept as given, neither ordered nor merged, so adding the same one twice raises
  // the count by two.
  tables.Provide(RectRegionAddRect, [](QS_RectRegion* region, FloatRect rect) { region->rects.push_back(rect); });
}

}  // namespace

void ProvideGeometry(FunctionTables& tables) {
  ProvideMatrices(tables);
  ProvideRectTests(tables);
  ProvideRects(tables);
  ProvideRegions(tables);
}

}  // namespace host
