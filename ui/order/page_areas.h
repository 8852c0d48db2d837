// The areas that the user has drawn on a page, first to be shaped and then to be put in order.
#pragma once

#include <cstddef>
#include <optional>
#include <vector>

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// Rectangles and points are in page space. While areas are shaped, one of them may be selected. Once they are put in
/// order none is selected, and those that the user has placed stand first in the list.
class PageAreas {
 public:
  const std::vector<FloatRect>& GetAll() const { return areas_; }
  bool IsEmpty() const { return areas_.empty(); }

  // Shaping
  /// The selected area; null when none is selected.
  const FloatRect* GetSelected() const { return selected_ ? &areas_[*selected_] : nullptr; }
  /// Adds an area at the end and selects it.
  void Add(const FloatRect& area);
  /// Selects the first area at the point. Without one the selection stays.
  void SelectAt(FloatPoint point);
  /// Removes the selected area and selects the last one.
  void RemoveSelected();

  // Ordering
  /// Begins with the ordering, and drops areas that lie in others. True when any two areas overlapped.
  bool BeginOrdering();
  bool IsOrdering() const { return isOrdering_; }
  /// Places the last area at the point behind those that are placed already.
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
