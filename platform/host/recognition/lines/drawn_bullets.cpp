#include "platform/host/recognition/lines/drawn_bullets.h"

#include <algorithm>
#include <cmath>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

constexpr double kLargest = 24;

}  // namespace

DrawnBullets::DrawnBullets(const PagePieces& page, bool isRightToLeft) : page_(page), isRightToLeft_(isRightToLeft) {
  for (const Drawing& drawing : page.drawings) Add(drawing.box);
  for (const FilledBox& box : page.boxes) Add(box.box);
  std::sort(dots_.begin(), dots_.end(), [](const FloatRect& a, const FloatRect& b) { return a.bottom < b.bottom; });
}

void DrawnBullets::Add(const FloatRect& box) {
  constexpr double kSmallest = 0.8;
  const double width = box.right - box.left;
  const double height = box.top - box.bottom;
  if (std::min(width, height) > kSmallest && std::max(width, height) < kLargest &&
      std::abs(width - height) < 0.3 * width)
    dots_.push_back(box);
}

const FloatRect* DrawnBullets::Before(double start, double baseline, double size) const {
  constexpr double kFarthest = 5;
  const auto isLower = [](const FloatRect& dot, double y) { return dot.bottom < y; };
  for (auto dot = std::lower_bound(dots_.begin(), dots_.end(), baseline - 0.15 * size, isLower);
       dot != dots_.end() && dot->bottom < baseline + 0.6 * size; ++dot) {
    const double gap = start - (isRightToLeft_ ? -dot->left : dot->right);
    if (gap > 0.2 * size && gap < kFarthest * size && dot->top - dot->bottom < 0.7 * size && !IsPartOfPicture(*dot))
      return &*dot;
  }
  return nullptr;
}

bool DrawnBullets::IsPartOfPicture(const FloatRect& dot) const {
  const float white = (dot.right - dot.left) / 2;
  return std::ranges::any_of(page_.drawings, [&](const Drawing& other) {
    return Gap(other.box, dot) < white && !HoldsCenter(other.box, dot) && !HoldsCenter(dot, other.box);
  });
}

bool DrawnBullets::IsOnOne(const TextPiece& piece) const {
  const auto first = std::ranges::lower_bound(dots_, piece.baseline - kLargest, {}, &FloatRect::bottom);
  const auto end = std::ranges::upper_bound(dots_, piece.baseline, {}, &FloatRect::bottom);
  return std::any_of(first, end, [&](const FloatRect& dot) { return HoldsCenter(dot, piece.box); });
}

}  // namespace host
