// Where the cells of one row begin and end.
#pragma once

#include <optional>
#include <span>
#include <vector>

#include "platform/interface/types.h"

namespace lumarch {

/// A row or cell of a table that stands upright, well inside the positive quadrant: a side at 0 is not known yet.
struct GridBox {
  FloatRect content;
  FloatRect grid;
};

/// Cells reach to the rulings beside their content; where one is missing, to the content of their neighbours. The
/// first begins and the last ends with the table.
class RowLayout {
 public:
  /// Rulings that are shorter than `shortestRuling` part no cells.
  RowLayout(const FloatRect& table, std::span<const FloatRect> verticalRulings, float shortestRuling)
      : table_(table), rulings_(verticalRulings), shortestRuling_(shortestRuling) {}

  /// The cells get their height from the row.
  void LayoutCells(const FloatRect& row, std::vector<GridBox>& cells) const;

 private:
  enum class Edge { kLeft, kRight };

  std::optional<float> SnapCellEdge(const GridBox& cell, Edge edge) const;
  void CloseRow(GridBox& last, const GridBox* previous) const;
  void LayoutCellsWithoutRulings(std::vector<GridBox>& cells) const;

  const FloatRect table_;
  const std::span<const FloatRect> rulings_;
  const float shortestRuling_;
};

}  // namespace lumarch
