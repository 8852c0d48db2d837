#include "platform/host/content/transparency.h"

#include <cmath>

#include "platform/host/content/path_object.h"
#include "platform/host/pdf/object.h"

namespace host {

namespace {

bool IsUprightRectangle(const Path& path, const Matrix& matrix) {
  constexpr double kHair = 0.01;
  const FloatRect box = BoxOf(path, matrix);
  const auto isAt = [](double value, float side) { return std::abs(value - side) <= kHair; };
  constexpr size_t kMostSegments = 6;
  constexpr int kAllCorners = 0b1111;
  int corners = 0;
  for (const PathSegment& segment : path) {
    if (segment.kind == PathSegment::kClose) continue;
    const double x = matrix.X(segment.points[0].x, segment.points[0].y);
    const double y = matrix.Y(segment.points[0].x, segment.points[0].y);
    const bool isCorner = (isAt(x, box.left) || isAt(x, box.right)) && (isAt(y, box.bottom) || isAt(y, box.top));
    if (segment.kind == PathSegment::kCurve || !isCorner) return false;
    corners |= 1 << (isAt(x, box.left) + 2 * isAt(y, box.bottom));
  }
  return corners == kAllCorners && path.size() <= kMostSegments;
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

bool IsTransparent(const GraphicsState& state) {
  const auto fades = [&](std::string_view key) {
    QPD_Object* alpha = ExternalValue(state, key);
    return alpha && alpha->Number(1) < 1;
  };
  QPD_Object* mask = ExternalValue(state, "SMask");
  return fades("ca") || fades("CA") || Blends(state) || (mask && mask->Dictionary());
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
  return !isPattern && !IsTransparent(state) && ClipsToBox(state.frame.get()) &&
         IsUprightRectangle(path->Outline(), state.UserMatrix());
}

}  // namespace host
