// The rules of a page as tables use them: pieces of one line joined, the edges of filled cells among them, and the nets
// that crossing rules make.
#pragma once

#include <vector>

#include "platform/host/recognition/figures/charts.h"
#include "platform/host/recognition/page_pieces.h"

namespace host {

struct TableRule {
  /// Across the line: y of a horizontal rule, x of a vertical one.
  double position = 0;
  double from = 0;
  double to = 0;
  /// Where one piece ends and the next begins. Tables are often ruled cell by cell.
  std::vector<double> joints = {};
  /// A line, or a part of one; not just where a filled box ends.
  bool isDrawn = false;
  double width = 0;

  double Length() const { return to - from; }
};

/// Rules that cross or touch each other.
struct RuleNet {
  FloatRect box;
  std::vector<TableRule> horizontal;
  std::vector<TableRule> vertical;
};

class TableRules {
 public:
  /// Staves are drawn in those of the charts that are scores.
  explicit TableRules(const PagePieces& page, const std::vector<Chart>& charts = {});

  /// Ascending by position.
  const std::vector<TableRule>& Horizontal() const { return horizontal_; }
  const std::vector<TableRule>& Vertical() const { return vertical_; }
  /// The colour of the filled box that is seen there; 0 without one.
  uint64_t GroundAt(double x, double y) const;
  /// Every net with rules of both directions.
  std::vector<RuleNet> Nets() const;

 private:
  std::vector<TableRule> horizontal_;
  std::vector<TableRule> vertical_;
  /// As they were painted.
  std::vector<FilledBox> grounds_;
};

}  // namespace host
