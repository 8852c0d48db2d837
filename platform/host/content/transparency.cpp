/*
 * Judges from the graphics state and the clips whether painted things let something of what lies
 * below be seen. Values of external graphics states are searched from the innermost frame
 * outwards, so the one set last wins, and a frame without the key passes the search on.
 * `HidesTexts` joins these tests with one for the outline, and says yes only if none of them
 * objects.
 */
#include "platform/host/content/transparency.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "platform/host/content/path_object.h"
#include "platform/host/pdf/object.h"

namespace host {

namespace {

/// True for an upright rectangle. The path may begin in the middle of a side.
bool IsUprightRectangle(const Path& path, const Matrix& matrix) {
  constexpr double kOnSide = 0.01;
  // A path that begins in the middle of a side has its start, four corners and the start again,
  // which makes six, and closing it makes seven.
  constexpr size_t kMostSegments = 7;
  constexpr int kAllCorners = 0b1111;
  const FloatRect box = BoxOf(path, matrix);
  const auto isAt = [](double value, float side) { return std::abs(value - side) <= kOnSide; };
  int corners = 0;
  std::vector<int> sides;  // of each point
  for (const PathSegment& segment : path) {
    if (segment.kind == PathSegment::kClose) continue;
    if (segment.kind == PathSegment::kCurve) return false;
    const double x = matrix.X(segment.points[0].x, segment.points[0].y);
    const double y = matrix.Y(segment.points[0].x, segment.points[0].y);
    const int across = isAt(x, box.left) ? 0b01 : isAt(x, box.right) ? 0b10 : 0;
    const int up = isAt(y, box.bottom) ? 0b0100 : isAt(y, box.top) ? 0b1000 : 0;
    // Each corner has its own bit. Right and top give 0b10 / 2 + 0b1000 / 8 * 2 = 3, left and
    // bottom give 0.
    if (across && up) corners |= 1 << (across / 2 + up / 8 * 2);
    sides.push_back(across | up);
  }
  // Points that share no side are joined by a line through the inside, as from left bottom
  // (0b0101) to right top (0b1010). A point on no side is 0 and fails with any neighbour.
  const auto leavesSides = [](int one, int next) { return (one & next) == 0; };
  // The test for the corners has to come first: once it holds, `sides` has points, and `back` and
  // `front` may be called.
  return corners == kAllCorners && path.size() <= kMostSegments && !leavesSides(sides.back(), sides.front()) &&
         std::ranges::adjacent_find(sides, leavesSides) == sides.end();
}

/// The value that the external graphics states have set last; null when none has.
QPD_Object* ExternalValue(const GraphicsState& state, std::string_view key) {
  for (const Frame* frame = state.frame.get(); frame; frame = frame->outer.get()) {
    const QPD_Dictionary* entries =
        frame->kind == Frame::kExternalState ? frame->externalState.value->Dictionary() : nullptr;
    if (QPD_Object* value = entries ? entries->Value(key) : nullptr) return value;
  }
  return nullptr;
}

}  // namespace

bool Blends(const GraphicsState& state) {
  QPD_Object* mode = ExternalValue(state, "BM");
  return mode && !mode->IsName("Normal") && !mode->IsName("Compatible");
}

bool IsMasked(const GraphicsState& state) {
  QPD_Object* mask = ExternalValue(state, "SMask");
  // A soft mask can also be switched off with the name None, which is no dictionary.
  return mask && mask->Dictionary();
}

bool IsTransparent(const GraphicsState& state) {
  const auto fades = [&](std::string_view key) {
    QPD_Object* alpha = ExternalValue(state, key);
    return alpha && alpha->Number(1) < 1;
  };
  // Fill and stroke alpha both count, whichever of them the object uses.
  return fades("ca") || fades("CA") || Blends(state) || IsMasked(state);
}

bool ClipsToBox(const Frame* innermost) {
  const auto hasShape = [](const Frame& frame) {
    return frame.kind == Frame::kClipText ||
           (frame.kind == Frame::kClipPath && !IsUprightRectangle(ReadPath(frame.path.View()), frame.matrix));
  };
  for (const Frame* frame = innermost; frame; frame = frame->outer.get())
    if (hasShape(*frame)) return false;
  return true;
}

bool HidesTexts(const QPD_PageObject& object) {
  const auto* path = dynamic_cast<const PathObject*>(&object);
  if (!path || !path->IsFilled()) return false;
  const GraphicsState& state = *path->state;
  const bool isPattern = state.fill && !state.fill->pattern.name.empty();
  // A pattern may leave gaps, so it does not count as covering.
  return !isPattern && !IsTransparent(state) && ClipsToBox(state.frame.get()) &&
         IsUprightRectangle(path->Outline(), state.UserMatrix());
}

}  // namespace host
