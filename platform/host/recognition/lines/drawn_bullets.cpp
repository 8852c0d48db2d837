/*
 * Collects small, roughly square shapes of a page once, then looks them up for single lines. The
 * constructor fills `dots_` from drawings and filled boxes, and `boxes_` from outlines, and sorts
 * both by their lower edges. The lookups rely on this order, and return pointers into these
 * vectors, which stay valid as long as the object lives and isn't moved or copied over.
 */
#include "platform/host/recognition/lines/drawn_bullets.h"

#include <algorithm>
#include <cmath>
#include <ranges>
#include <span>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

constexpr double kLargest = 24;

/// How far a bullet may stand in front of its line, in sizes of the letters.
constexpr double kFarthest = 5;

/// Whether the box is small and round enough for a bullet.
bool CanBeBullet(const FloatRect& box) {
  constexpr double kSmallest = 0.8;
  const double width = box.right - box.left;
  const double height = box.top - box.bottom;
  // A shape 10 wide may be more than 7 and less than 13 high.
  return std::min(width, height) > kSmallest && std::max(width, height) < kLargest &&
         std::abs(width - height) < 0.3 * width;
}

// Returns the shapes whose lower edges are within the range, by binary search.
auto FindAround(const std::vector<FloatRect>& sorted, double from, double to) {
  return std::ranges::subrange(std::ranges::lower_bound(sorted, from, {}, &FloatRect::bottom),
                               std::ranges::upper_bound(sorted, to, {}, &FloatRect::bottom));
}

}  // namespace

DrawnBullets::DrawnBullets(const PagePieces& page, bool isRightToLeft) : page_(page), isRightToLeft_(isRightToLeft) {
  for (const Drawing& drawing : page.drawings)
    if (CanBeBullet(drawing.box)) dots_.push_back(drawing.box);
  for (const FilledBox& box : page.boxes)
    if (CanBeBullet(box.box)) dots_.push_back(box.box);
  FindBoxes();
  std::ranges::sort(dots_, {}, &FloatRect::bottom);
  std::ranges::sort(boxes_, {}, &FloatRect::bottom);
}

void DrawnBullets::FindBoxes() {
  for (size_t i = 1; i < page_.boxes.size(); ++i)
    if (page_.boxes[i].object == page_.boxes[i - 1].object && Overhang(page_.boxes[i - 1].box, page_.boxes[i].box) < 0)
      boxes_.push_back(page_.boxes[i].box);
  constexpr size_t kSides = 4;
  const auto meets = [](const Rule& side, const Rule& next) {
    return side.object == next.object && side.isHorizontal != next.isHorizontal;
  };
  // Four rules in a row of one object, by turns horizontal and vertical, make a box. All four are
  // skipped then, so that no side counts for two boxes.
  for (size_t i = 0; i + kSides <= page_.rules.size(); ++i) {
    const std::span sides = std::span(page_.rules).subspan(i, kSides);
    if (!std::ranges::equal(sides.first(kSides - 1), sides.last(kSides - 1), meets)) continue;
    boxes_.push_back(Union(Union(sides[0].Box(), sides[1].Box()), Union(sides[2].Box(), sides[3].Box())));
    i += kSides - 1;
  }
  const std::vector<FloatRect> fields = page_.Fields();
  std::erase_if(boxes_, [&fields](const FloatRect& box) {
    return !CanBeBullet(box) ||
           std::ranges::any_of(fields, [&box](const FloatRect& field) { return Gap(field, box) < 0; });
  });
}

// At size 10, the dot's lower edge may be from 1.5 below the baseline to 6 above it, the gap
// between 2 and 50, and the height less than 7. The lowest match wins, not the nearest.
const FloatRect* DrawnBullets::Before(double start, double baseline, double size) const {
  for (const FloatRect& dot : FindAround(dots_, baseline - 0.15 * size, baseline + 0.6 * size)) {
    const double gap = GapBehind(dot, start);
    if (gap > 0.2 * size && gap < kFarthest * size && dot.top - dot.bottom < 0.7 * size && !IsPartOfPicture(dot))
      return &dot;
  }
  return nullptr;
}

const FloatRect* DrawnBullets::BoxBefore(const LayoutLine& line) const {
  const double size = line.look.size;
  for (const FloatRect& box : FindAround(boxes_, line.baseline - size, line.baseline + size)) {
    const double gap = GapBehind(box, line.start);
    if (gap > 0.2 * size && gap < kFarthest * size && AreBeside(box, line.box) && IsOfChecklist(box, line)) return &box;
  }
  return nullptr;
}

bool DrawnBullets::IsOfChecklist(const FloatRect& box, const LayoutLine& line) const {
  constexpr float kAlike = 0.5;
  constexpr double kNextItems = 10;  // of the size
  const double near = kNextItems * line.look.size;
  bool isListed = false;
  for (const FloatRect& other : FindAround(boxes_, box.bottom - near, box.bottom + near)) {
    // A box further on in the same line rules out a checklist, even when an aligned one was found
    // before.
    if (AreBeside(other, box) && other.left > line.box.left && other.left < line.box.right) return false;
    isListed |= !AreBeside(other, box) && std::abs(other.left - box.left) < kAlike &&
                std::abs(other.right - box.right) < kAlike;
  }
  return isListed;
}

bool DrawnBullets::IsPartOfPicture(const FloatRect& dot) const {
  // Anything closer than half the dot's width makes it a part of a picture. Drawings that share
  // its center don't count, as the dot itself is among them.
  const float white = (dot.right - dot.left) / 2;
  return std::ranges::any_of(page_.drawings, [&](const Drawing& other) {
    return Gap(other.box, dot) < white && !HoldsCenter(other.box, dot) && !HoldsCenter(dot, other.box);
  });
}

bool DrawnBullets::IsOnOne(const TextPiece& piece) const {
  // No dot is as high as `kLargest`, so one that reaches the baseline can't begin further below
  // it.
  return std::ranges::any_of(FindAround(dots_, piece.baseline - kLargest, piece.baseline),
                             [&](const FloatRect& dot) { return HoldsCenter(dot, piece.box); });
}

}  // namespace host
