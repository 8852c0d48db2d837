// The rules of a page as tables use them: pieces of one line joined, the edges of filled cells among them, and the nets
// that crossing rules make.
#pragma once

#include <algorithm>
#include <vector>

#include "platform/host/recognition/figures/charts.h"
#include "platform/host/recognition/page_pieces.h"

namespace host {

struct TableRule {
  /// The y of a horizontal rule, or the x of a vertical one.
  double position = 0;
  double from = 0;
  double to = 0;
  /// The places where one piece ends and the next begins. Tables are often ruled cell by cell.
  std::vector<double> joints = {};
  /// Whether at least a part of it was drawn as a line. Otherwise it is only the edge of a filled box.
  bool isDrawn = false;
  double width = 0;

  double Length() const { return to - from; }
};

/// Rules that cross or touch each other.
struct RuleNet {
  FloatRect box;
  std::vector<TableRule> horizontal;
  std::vector<TableRule> vertical;

  /// Whether only grounds part its columns.
  bool IsOfGrounds() const { return std::ranges::none_of(vertical, &TableRule::isDrawn); }
};

class TableRules {
 public:
  /// The staves of charts that are scores are left out.
  explicit TableRules(const PagePieces& page, const std::vector<Chart>& charts = {});

  /// The rules in ascending order of their positions.
  const std::vector<TableRule>& Horizontal() const { return horizontal_; }
  const std::vector<TableRule>& Vertical() const { return vertical_; }
  /// Returns the colour of the filled box that is seen at the place; 0 without one.
  uint64_t GroundAt(double x, double y) const;
  /// Returns every net that has rules of both directions.
  std::vector<RuleNet> Nets() const;

 private:
  std::vector<TableRule> horizontal_;
  std::vector<TableRule> vertical_;
  /// The filled boxes that can be seen, in the order of painting.
  std::vector<FilledBox> grounds_;
};

}  // namespace host
