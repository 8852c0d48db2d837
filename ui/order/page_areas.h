// The areas that the user has drawn on a page, first to be shaped and then to be put in order.
#pragma once

#include <cstddef>
#include <optional>
#include <vector>

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// Rectangles and points are in page space. While areas are shaped, one of them may be selected. Once the ordering has
/// begun none is, and the list begins with those that the user has placed.
class PageAreas {
 public:
  const std::vector<FloatRect>& GetAll() const { return areas_; }
  bool IsEmpty() const { return areas_.empty(); }

  // Shaping
  /// Null without one.
  const FloatRect* GetSelected() const { return selected_ ? &areas_[*selected_] : nullptr; }
  /// At the end, selected.
  void Add(const FloatRect& area);
  /// The first area at the point, if there is one.
  void SelectAt(FloatPoint point);
  /// The last one is selected then.
  void RemoveSelected();

  // Ordering
  /// Drops the areas that lie in others. True when any two had something in common.
  bool BeginOrdering();
  bool IsOrdering() const { return isOrdering_; }
  /// Makes the last area at the point the last of those placed.
  void PlaceAt(FloatPoint point);
  size_t CountPlaced() const { return placedCount_; }

 private:
  bool RemoveContainedAreas();

  std::vector<FloatRect> areas_;
  std::optional<size_t> selected_;
  bool isOrdering_ = false;
  size_t placedCount_ = 0;
};

}  // namespace accessibility_plugin
