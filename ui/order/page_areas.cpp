/*
 * Keeps one list of areas through two phases. While they are shaped, the newest or the clicked
 * area is the selected one; after BeginOrdering the list itself is the reading order, and PlaceAt
 * moves clicked areas into its front part, whose length is placedCount_. An object never goes back
 * to shaping, so starting over takes a new one.
 */
#include "ui/order/page_areas.h"

#include <utility>

#include "engine/content/rects.h"
#include "platform/interface/geometry.h"

namespace accessibility_plugin {

void PageAreas::Add(const FloatRect& area) {
  selected_ = areas_.size();
  areas_.push_back(area);
}

void PageAreas::SelectAt(FloatPoint point) {
  for (size_t i = 0; i < areas_.size(); ++i) {
    if (!FloatRectContainsPoint(areas_[i], point.x, point.y)) continue;
    selected_ = i;
    return;
  }
}

void PageAreas::RemoveSelected() {
  if (!selected_) return;
  areas_.erase(areas_.begin() + *selected_);
  selected_ = areas_.empty() ? std::nullopt : std::optional(areas_.size() - 1);
}

bool PageAreas::BeginOrdering() {
  if (std::exchange(isOrdering_, true)) return false;
  selected_.reset();
  return RemoveContainedAreas();
}

bool PageAreas::RemoveContainedAreas() {
  bool overlap = false;
  std::vector<bool> isContained(areas_.size());
  for (size_t i = 0; i < areas_.size(); ++i) {
    for (size_t j = i + 1; j < areas_.size(); ++j) {
      overlap |= lumarch::GetGap(areas_[i], areas_[j]) < 0;
      if (FloatRectContains(areas_[i], areas_[j])) {
        // When two areas are equal, only the later one is marked, so one of them stays.
        isContained[j] = true;
      } else if (FloatRectContains(areas_[j], areas_[i])) {
        isContained[i] = true;
      }
    }
  }
  // Goes backwards, so that erasing does not shift the indexes still to be visited.
  for (size_t i = areas_.size(); i-- > 0;) {
    if (isContained[i]) areas_.erase(areas_.begin() + i);
  }
  return overlap;
}

void PageAreas::PlaceAt(FloatPoint point) {
  for (size_t i = areas_.size(); i-- > 0;) {
    const FloatRect area = areas_[i];
    if (!FloatRectContainsPoint(area, point.x, point.y)) continue;
    // With A, B, C, D and one placed, a click on C makes the count 2 and the list A, C, B, D. A
    // click on A then keeps the count and gives C, A, B, D.
    if (i >= placedCount_) ++placedCount_;
    areas_.erase(areas_.begin() + i);
    areas_.insert(areas_.begin() + (placedCount_ - 1), area);
    return;
  }
}

}  // namespace accessibility_plugin
