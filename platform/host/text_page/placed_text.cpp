#include "platform/host/text_page/placed_text.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "platform/host/fonts/font.h"

namespace host {

PlacedText::PlacedText(const TextObject* object, const Matrix& placement)
    : object(object), placement(placement), runsDown(object->State().font && object->State().font->IsVertical()) {
  Place();
}

void PlacedText::Place() {
  const Matrix matrix = Matrix::Translation(across.x, across.y) * Matrix::From(object->Matrix()) * placement;
  const TextState& state = object->State();
  const double x = runsDown ? -matrix.c : matrix.a;
  const double y = runsDown ? -matrix.d : matrix.b;
  const double length = std::hypot(x, y);
  fontSize = std::abs(state.size) * (runsDown ? length : std::hypot(matrix.c, matrix.d));
  scale_ = state.size < 0 ? -length : length;
  if (scale_ != 0) {
    directionX_ = x / scale_;
    directionY_ = y / scale_;
  }
  origin_ = matrix.e * directionX_ + matrix.f * directionY_;
  baseline = matrix.f * directionX_ - matrix.e * directionY_;
  MeasureExtent();
}

bool PlacedText::GoesOnAcross(const PlacedText& last) const {
  constexpr double kOneLine = 0.05;  // of the size, as the next one
  constexpr double kFarthest = 2;
  const QPD_Font* font = object->State().font;
  if (!font || !font->IsVertical() || font != last.object->State().font || object->Entries().size() != 1 ||
      last.object->Entries().size() != 1)
    return false;
  const Matrix matrix = Matrix::From(object->Matrix()) * placement;
  const Matrix before = Matrix::From(last.object->Matrix()) * last.placement;
  const double length = std::hypot(matrix.a, matrix.b) * fontSize;
  const double x = matrix.e - before.e;
  const double y = matrix.f - before.f;
  const double step = (x * matrix.a + y * matrix.b) / length;
  return step > 0 && step < kFarthest && std::abs(y * matrix.a - x * matrix.b) < kOneLine * length;
}

void PlacedText::RunAcross() {
  const TextState& state = object->State();
  const FloatPoint origin = state.font->VerticalOrigin(object->Entries().front().code);
  const auto unit = static_cast<float>(state.size / 1000);
  runsDown = false;
  across = {-origin.x * unit, -origin.y * unit};
  Place();
}

/// Only kerning moves text backwards, as writers of right-to-left text do; between two kernings it runs on. A lone
/// blank may stand anywhere and does not count.
void PlacedText::MeasureExtent() {
  const std::vector<TextEntry>& entries = object->Entries();
  const int count = static_cast<int>(entries.size());
  start = std::numeric_limits<double>::infinity();
  end = -start;
  for (int first = 0, last; first < count; first = last + 1) {
    for (last = first; last < count && !entries[last].IsKerning();) ++last;
    if (last == first || (last == first + 1 && IsBlank(entries[first].code))) continue;
    start = std::min(start, StartOf(first));
    end = std::max(end, EndOf(last - 1));
  }
  if (start > end) start = end = origin_;
}

bool PlacedText::IsBlank(uint32_t code) const {
  const QPD_Font* font = object->State().font;
  return font && font->Unicode(code) == u" ";
}

double PlacedText::AdvanceOf(int entry) const {
  const TextState& state = object->State();
  if (runsDown || !state.font || !state.font->IsVertical()) return object->Advance(entry);
  return state.font->Width(object->Entries()[entry].code) * state.size / 1000 + state.charSpace;
}

double PlacedText::StartOf(int entry) const {
  const double offset = object->Entries()[entry].position;
  return origin_ + (runsDown ? -offset : offset) * scale_;
}

double PlacedText::EndOf(int entry) const {
  const double length = AdvanceOf(entry);
  return StartOf(entry) + (runsDown ? -length : length) * scale_;
}

bool PlacedText::IsPartedBetween(const PlacedText& last, const PlacedText& next) const {
  constexpr double kNarrowest = 0.2;  // of the size, as the next one
  constexpr double kTouch = 0.05;
  const double spacing = object->State().charSpace * std::abs(scale_);
  if (spacing < kNarrowest * fontSize) return false;
  const auto touches = [&](const PlacedText& other, double gap, const TextEntry& entry) {
    return std::abs(gap) < kTouch * fontSize && std::abs(baseline - other.baseline) < kTouch * fontSize &&
           IsParallelTo(other) && other.object->State().charSpace <= 0 && !entry.IsKerning() &&
           !other.IsBlank(entry.code);
  };
  return touches(last, start - last.end, last.object->Entries().back()) &&
         touches(next, next.start - (end - spacing), next.object->Entries().front());
}

bool PlacedText::IsParallelTo(const PlacedText& other) const {
  constexpr double kAlmostOne = 0.99;  // the cosine of eight degrees
  return directionX_ * other.directionX_ + directionY_ * other.directionY_ > kAlmostOne;
}

}  // namespace host
