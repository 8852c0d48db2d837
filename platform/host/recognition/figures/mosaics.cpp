/*
 * Collects the small filled boxes of a page into groups that touch, and keeps a group as a picture
 * if it has at least 100 boxes and no text has its centre on it.
 */
#include "platform/host/recognition/figures/mosaics.h"

#include <algorithm>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

constexpr int kFewestStones = 100;

bool IsStone(const FilledBox& filled) {
  constexpr float kLargest = 12;
  const FloatRect& box = filled.box;
  return box.right - box.left < kLargest && box.top - box.bottom < kLargest;
}

/// Adds a box and joins it with all that it touches.
void Add(Mosaic added, std::vector<Mosaic>* mosaics) {
  constexpr float kTouching = 0.5F;
  // A new stone may bridge groups: touching one of 40 and one of 59, it makes one of 100, just
  // enough to be kept.
  std::erase_if(*mosaics, [&](const Mosaic& other) {
    if (Gap(added.box, other.box) > kTouching) return false;
    added = {Union(added.box, other.box), added.boxes + other.boxes, std::min(added.textsBefore, other.textsBefore)};
    return true;
  });
  mosaics->push_back(added);
}

}  // namespace

std::vector<Mosaic> FindMosaics(const PagePieces& page) {
  // Limits the separate groups at one time, not the stones, as each new stone is compared with all
  // groups.
  constexpr size_t kMost = 500;
  if (std::ranges::count_if(page.boxes, IsStone) < kFewestStones) return {};
  std::vector<Mosaic> mosaics;
  for (const FilledBox& filled : page.boxes)
    if (IsStone(filled) && mosaics.size() < kMost) Add({filled.box, 1, filled.textsBefore}, &mosaics);
  std::erase_if(mosaics, [&](const Mosaic& mosaic) {
    const auto isOnIt = [&](const TextPiece& text) { return HoldsCenter(mosaic.box, text.box); };
    return mosaic.boxes < kFewestStones || std::ranges::any_of(page.texts, isOnIt);
  });
  return mosaics;
}

}  // namespace host
