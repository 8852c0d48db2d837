// Where the columns of a table stand on the page.
#pragma once

#include <cstddef>
#include <optional>
#include <vector>

#include "platform/interface/types.h"

namespace host {

struct PlacedCell {
  /// The box of the cell's content; empty when its place is not known.
  FloatRect box;
  size_t columns;
  /// The column in which the cell begins, where something other than its place tells.
  std::optional<size_t> column;
};

/// The columns follow one another in any direction: leftwards in Arabic, downwards in a table that is turned.
class ColumnPlaces {
 public:
  /// Takes the boxes of each column's content. They are empty when nothing is known of it.
  explicit ColumnPlaces(const std::vector<FloatRect>& columns);

  /// Finds the column in which each cell of a row begins, when more columns are open than it needs. When the page does
  /// not tell, the last ones stay free.
  std::vector<size_t> Arrange(const std::vector<PlacedCell>& cells, const std::vector<size_t>& open) const;

 private:
  struct Extent {
    double start;
    double end;
  };
  enum class Direction { kRight, kLeft, kDown, kUp };

  static Extent Along(const FloatRect& box, Direction direction);
  /// How far a cell stands from where it would if it reached over these columns: at its beginning, middle or end,
  /// whichever is nearest.
  double Misfit(const PlacedCell& cell, size_t first, size_t last) const;

  Direction direction_ = Direction::kRight;
  std::vector<Extent> columns_;
};

}  // namespace host
