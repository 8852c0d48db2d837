#include "platform/host/recognition/figures/word_grounds.h"

#include <algorithm>
#include <cmath>

#include "platform/host/base/boxes.h"
#include "platform/host/content/path_object.h"
#include "platform/host/recognition/words/joined_words.h"
#include "platform/host/recognition/words/outlines.h"

namespace host {

namespace {

constexpr float kOneEdge = 2;

/// Whether the boxes have one size and stand in a row or one upon the other, such as a ground and the line around it,
/// or its shadow.
bool AreAlike(const FloatRect& a, const FloatRect& b) {
  const bool isOneSize = std::abs(a.top - a.bottom - b.top + b.bottom) < kOneEdge &&
                         std::abs(a.right - a.left - b.right + b.left) < kOneEdge;
  return isOneSize && (std::abs(a.top - b.top) < kOneEdge || HoldsCenter(a, b));
}

/// Whether the middle of the text lies in the ellipse that fills the box.
bool IsInEllipse(const FloatRect& box, const FloatRect& text) {
  const double across = (text.left + text.right - box.left - box.right) / (box.right - box.left);
  const double up = (text.bottom + text.top - box.bottom - box.top) / (box.top - box.bottom);
  return across * across + up * up < 1;
}

}  // namespace

bool WordGrounds::Has(const Drawing& drawing) {
  constexpr int kMostJudged = 500;
  constexpr float kLowestText = 5;
  constexpr double kJags = 1.5;
  const FloatRect& box = drawing.box;
  const double width = box.right - box.left;
  const double height = box.top - box.bottom;
  // A ribbon has four sides and may be partly hidden, which gives its outline up to six parts.
  constexpr size_t kFourSides = 6;
  const auto* path = dynamic_cast<const PathObject*>(drawing.object);
  const bool isSimple =
      drawing.slanted < kJags * 2 * (width + height) || (path && path->Outline().size() <= kFourSides);
  if (!isSimple || std::min(width, height) < kLowestText || ++judged_ > kMostJudged || !IsBelowWords(drawing) ||
      IsPartOfDrawing(box))
    return false;
  grounds_.push_back(box);
  return true;
}

bool WordGrounds::HasShadow(const FloatRect& image) const {
  return std::ranges::any_of(
      grounds_, [&](const FloatRect& ground) { return AreAlike(image, ground) && HoldsCenter(image, ground); });
}

bool WordGrounds::IsBelowWords(const Drawing& drawing) const {
  const FloatRect& box = drawing.box;
  FloatRect words;
  double size = 0;
  double length = 0;  // in letters as wide as high
  for (const TextPiece& text : page_.texts) {
    // Texts at the corners don't count, for a round shape has no corners. Neither do signs without a meaning in their
    // font.
    if (!text.text.empty() && IsInEllipse(box, text.box)) {
      words = Union(words, text.box);
      size = std::max(size, text.size);
      length += text.Width() / text.size;
    }
  }
  const auto* path = dynamic_cast<const PathObject*>(drawing.object);
  if (IsEmpty(words) || !path) return false;
  // Lines that cross the words are no ground of them.
  for (size_t i = 1; i < drawing.corners.size(); i += 2)
    if (!path->IsFilled() && RunsThrough(drawing.corners[i - 1], drawing.corners[i], words)) return false;
  // A mere outline may belong to a drawing. It is a ground if it lies close around the words or around another ground,
  // or holds more than a label.
  return path->IsFilled() || std::max(box.top - words.top, words.bottom - box.bottom) < size || HasShadow(box) ||
         length > kLongestLabel;
}

bool WordGrounds::IsPartOfDrawing(const FloatRect& box) const {
  constexpr float kTouching = 0.5F;
  const auto isBeside = [&](const Drawing* shape) {
    const FloatRect& other = shape->box;
    const bool isLine = std::min(other.right - other.left, other.top - other.bottom) < kOneEdge;
    return !isLine && Gap(other, box) < kTouching && Overhang(other, box) > kTouching &&
           Overhang(box, other) > kTouching && !AreAlike(other, box);
  };
  const auto isJoined = [&](const Arrow& arrow) {
    return std::ranges::any_of(arrow.things, [&](const FloatRect& thing) { return AreAlike(thing, box); });
  };
  return std::ranges::any_of(shapes_, isBeside) || std::ranges::any_of(arrows_, isJoined) ||
         std::ranges::any_of(page_.rules, [&](const Rule& rule) { return Connects(rule, box); });
}

bool WordGrounds::Connects(const Rule& rule, const FloatRect& box) const {
  const FloatRect line = rule.Box();
  const bool isBeside = rule.isHorizontal ? rule.position > box.bottom && rule.position < box.top
                                          : rule.position > box.left && rule.position < box.right;
  if (!isBeside || std::abs(Gap(line, box)) > kOneEdge) return false;
  const bool isBehind = rule.isHorizontal ? line.left > box.left : line.bottom > box.bottom;
  const FloatRect end = isBehind ? FloatRect{line.right, line.top, line.right, line.top}
                                 : FloatRect{line.left, line.bottom, line.left, line.bottom};
  const auto isThere = [&](const FloatRect& other) {
    return Gap(other, end) < kOneEdge && Gap(other, box) > -kOneEdge;
  };
  return std::ranges::any_of(shapes_, [&](const Drawing* shape) { return isThere(shape->box); }) ||
         std::ranges::any_of(page_.boxes, isThere, &FilledBox::box);
}

}  // namespace host
