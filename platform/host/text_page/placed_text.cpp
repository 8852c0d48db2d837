#include "platform/host/text_page/placed_text.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "platform/host/base/boxes.h"
#include "platform/host/fonts/font.h"
#include "platform/interface/blank_text.h"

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
  width = std::abs(state.size) * length;
  scale_ = state.size < 0 ? -length : length;
  if (scale_ != 0) {
    directionX_ = x / scale_;
    directionY_ = y / scale_;
  }
  origin_ = matrix.e * directionX_ + matrix.f * directionY_;
  baseline = matrix.f * directionX_ - matrix.e * directionY_;
  isParted = state.charSpace > kWordGap * std::abs(state.size) && TakesSpacingBack();
  MeasureExtent();
}

FloatPoint PlacedText::StartAcross() const {
  const TextState& state = object->State();
  const FloatPoint origin = state.font->VerticalOrigin(object->Entries().front().code);
  const auto unit = static_cast<float>(state.size / 1000);
  return {-origin.x * unit, -origin.y * unit};
}

void PlacedText::GoAcrossBehind(PlacedText* last) {
  constexpr double kOneLine = 0.05;  // of the size, as the next one
  constexpr double kFarthest = 2;
  const TextState& state = object->State();
  const std::vector<TextEntry>& entries = object->Entries();
  if (!state.font || !state.font->IsVertical() || state.font != last->object->State().font || entries.size() != 1 ||
      last->object->Entries().size() != 1)
    return;
  const Matrix toText = (Matrix::From(object->Matrix()) * placement).Inverse();
  const Matrix fromLast = Matrix::From(last->object->Matrix()) * last->placement * toText;
  const FloatPoint before = last->runsDown ? last->StartAcross() : last->across;
  const auto line = static_cast<float>(fromLast.Y(before.x, before.y));
  const FloatPoint start = StartAcross();
  const double size = std::abs(state.size);
  const double step = start.x - fromLast.X(before.x, before.y);
  // A blank counts as on the line even when it stands higher, since nobody sees that.
  const bool isOnLine = std::abs(start.y - line) < (IsBlank(entries.front().code) ? 1 : kOneLine) * size;
  if (step <= 0 || step > kFarthest * size || !isOnLine) return;
  if (last->runsDown) last->RunAcross(before);
  RunAcross({start.x, line});
}

void PlacedText::RunAcross(const FloatPoint& start) {
  runsDown = false;
  across = start;
  Place();
}

/// Measures where the text begins and ends. Only kerning moves text backwards, as writers of right-to-left text do;
/// between two kernings it runs on. A lone blank may stand anywhere and does not count.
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
  const double length = AdvanceOf(entry) - (isParted ? object->State().charSpace : 0);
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

bool PlacedText::TakesSpacingBack() const {
  const TextState& state = object->State();
  const double size = std::abs(state.size);
  const double least = std::max(state.charSpace / 2, kWordGap * size);
  bool isBehindBlank = false;  // tagging adds blanks whose advance the kerning takes back
  for (const TextEntry& entry : object->Entries()) {
    if (!entry.IsKerning()) {
      isBehindBlank = state.font && ::IsBlank(state.font->Unicode(entry.code));
    } else if (!isBehindBlank && entry.position * size / 1000 > least) {
      return true;
    }
  }
  return false;
}

bool PlacedText::IsParallelTo(const PlacedText& other) const {
  constexpr double kAlmostOne = 0.99;  // the cosine of eight degrees
  return directionX_ * other.directionX_ + directionY_ * other.directionY_ > kAlmostOne;
}

bool PlacedText::LeavesMark(int entry) const {
  const QPD_Font* font = object->State().font;
  return font && !IsEmpty(font->GlyphBox(object->Entries()[entry].code));
}

bool PlacedText::FillsGapsOf(const PlacedText& line) const {
  constexpr double kSlack = 0.1;  // of the size
  const double slack = kSlack * std::max(width, line.width);
  const bool isWithin = start < line.end - slack && end > line.start - slack;
  if (!isWithin || !IsParallelTo(line) || std::abs(baseline - line.baseline) > slack) return false;
  const auto isSeen = [](const PlacedText& text, int entry) {
    return !text.object->Entries()[entry].IsKerning() && text.LeavesMark(entry);
  };
  const int count = static_cast<int>(line.object->Entries().size());
  bool isInFront = false;
  int next = 0;  // the first letter of the line that does not end before
  for (int i = 0; i < std::ssize(object->Entries()); ++i) {
    if (!isSeen(*this, i)) continue;
    while (next < count && (!isSeen(line, next) || line.EndOf(next) < StartOf(i) + slack)) ++next;
    if (next < count && line.StartOf(next) < EndOf(i) - slack) return false;
    isInFront |= next < count;
  }
  return isInFront;
}

}  // namespace host
