#include <algorithm>
#include <cmath>

#include "platform/host/base/arrays.h"
#include "platform/host/base/provide_parts.h"
#include "platform/interface/geometry.h"

namespace host {
namespace {

FloatPoint Map(const FloatMatrix& m, float x, float y) { return {m.a * x + m.c * y + m.e, m.b * x + m.d * y + m.f}; }

FloatMatrix Concat(FloatMatrix first, FloatMatrix second) {
  const FloatPoint origin = Map(second, first.e, first.f);
  return {first.a * second.a + first.b * second.c,
          first.a * second.b + first.b * second.d,
          first.c * second.a + first.d * second.c,
          first.c * second.b + first.d * second.d,
          origin.x,
          origin.y};
}

FloatRect Ordered(const FloatRect& rect) {
  return {std::min(rect.left, rect.right), std::min(rect.bottom, rect.top), std::max(rect.left, rect.right),
          std::max(rect.bottom, rect.top)};
}

FloatRect MapRect(FloatMatrix matrix, FloatRect rect) {
  const FloatPoint corners[] = {Map(matrix, rect.left, rect.bottom), Map(matrix, rect.right, rect.bottom),
                                Map(matrix, rect.left, rect.top), Map(matrix, rect.right, rect.top)};
  FloatRect box{corners[0].x, corners[0].y, corners[0].x, corners[0].y};
  for (const FloatPoint& corner : corners) {
    box = {std::min(box.left, corner.x), std::min(box.bottom, corner.y), std::max(box.right, corner.x),
           std::max(box.top, corner.y)};
  }
  return box;
}

bool IsEmpty(const FloatRect& rect) { return !(rect.left < rect.right && rect.bottom < rect.top); }

FloatRect Intersection(FloatRect a, FloatRect b) {
  a = Ordered(a);
  b = Ordered(b);
  const FloatRect common{std::max(a.left, b.left), std::max(a.bottom, b.bottom), std::min(a.right, b.right),
                         std::min(a.top, b.top)};
  return common.left <= common.right && common.bottom <= common.top ? common : FloatRect();
}

bool IsNone(const FloatRect& rect) { return !rect.left && !rect.bottom && !rect.right && !rect.top; }

FloatRect Union(FloatRect a, FloatRect b) {
  if (IsNone(a)) return b;
  if (IsNone(b)) return a;
  return {std::min(a.left, b.left), std::min(a.bottom, b.bottom), std::max(a.right, b.right), std::max(a.top, b.top)};
}

FloatRect Inflated(FloatRect rect, float x, float y) {
  return {rect.left - x, rect.bottom - y, rect.right + x, rect.top + y};
}

void ProvideMatrices(FunctionTables& tables) {
  tables.Provide(MatrixTransformPoint,
                 [](FloatMatrix matrix, FloatPoint point) { return Map(matrix, point.x, point.y); });
  tables.Provide(MatrixTransformRect, MapRect);
  tables.Provide(MatrixConcat, Concat);
  tables.Provide(MatrixSetIdentity, [](FloatMatrix* matrix) {
    if (matrix) *matrix = {};
  });
  tables.Provide(MatrixTransformDistance,
                 [](FloatMatrix matrix, float distance) { return distance * std::hypot(matrix.a, matrix.b); });
}

void ProvideRectTests(FunctionTables& tables) {
  tables.Provide(FloatRectIsEmpty, [](FloatRect rect) -> int { return IsEmpty(rect); });
  tables.Provide(FloatRectEquals, [](FloatRect a, FloatRect b) -> int {
    return a.left == b.left && a.bottom == b.bottom && a.right == b.right && a.top == b.top;
  });
  tables.Provide(FloatRectContains, [](FloatRect outer, FloatRect inner) -> int {
    outer = Ordered(outer);
    inner = Ordered(inner);
    return outer.left <= inner.left && outer.bottom <= inner.bottom && inner.right <= outer.right &&
           inner.top <= outer.top;
  });
  tables.Provide(FloatRectContainsPoint, [](FloatRect rect, float x, float y) -> int {
    rect = Ordered(rect);
    return rect.left <= x && x <= rect.right && rect.bottom <= y && y <= rect.top;
  });
  tables.Provide(FloatRectWidth, [](FloatRect rect) { return rect.right - rect.left; });
  tables.Provide(FloatRectHeight, [](FloatRect rect) { return rect.top - rect.bottom; });
}

void ProvideRects(FunctionTables& tables) {
  tables.Provide(FloatRectNormalize, [](FloatRect* rect) {
    if (rect) *rect = Ordered(*rect);
  });
  tables.Provide(FloatRectIntersect, [](FloatRect* rect, FloatRect other) {
    if (rect) *rect = Intersection(*rect, other);
  });
  tables.Provide(FloatRectUnion, Union);
  tables.Provide(FloatRectInflate, Inflated);
  tables.Provide(FloatRectDeflate, [](FloatRect* rect, float x, float y) {
    if (rect) *rect = Inflated(*rect, -x, -y);
  });
  tables.Provide(FloatRectInitPoint, [](FloatRect* rect, float x, float y) {
    if (rect) *rect = {x, y, x, y};
  });
}

void ProvideRegions(FunctionTables& tables) {
  tables.Provide(RectRegionNew, [] { return new QS_RectRegion; });
  tables.Provide(RectRegionDestroy, [](QS_RectRegion* region) { delete region; });
  tables.Provide(RectRegionGetRectCount,
                 [](QS_RectRegion* region) { return region ? static_cast<int>(region->rects.size()) : 0; });
  tables.Provide(RectRegionGetRect, [](QS_RectRegion* region, int index) {
    return region && index >= 0 && static_cast<size_t>(index) < region->rects.size() ? region->rects[index]
                                                                                     : FloatRect();
  });
  tables.Provide(RectRegionAddRect, [](QS_RectRegion* region, FloatRect rect) {
    if (region) region->rects.push_back(rect);
  });
  tables.Provide(RectRegionUnion, [](QS_RectRegion* region, QS_RectRegion* other) {
    if (!region || !other) return;
    const std::vector<FloatRect> added = other->rects;
    region->rects.insert(region->rects.end(), added.begin(), added.end());
  });
}

}  // namespace

void ProvideGeometry(FunctionTables& tables) {
  ProvideMatrices(tables);
  ProvideRectTests(tables);
  ProvideRects(tables);
  ProvideRegions(tables);
}

}  // namespace host
