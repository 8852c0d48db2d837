#include "platform/host/recognition/tables/rows/pieced_rows.h"

#include <algorithm>

namespace host {

namespace {

/// Returns for each line the number of the piece of the rule beside it, from 0. Returns nothing for a rule that doesn't
/// run along all lines.
std::vector<int> RowsBeside(const TableRule& rule, const PlacedLines& table) {
  // The middle of a line tells on which side of a joint it stands, since some signs stand right on the joint.
  const auto middle = [&table](int line) {
    constexpr double kAboveBaseline = 0.3;  // of the size
    return table.Line(line).baseline + kAboveBaseline * table.Line(line).size;
  };
  if (rule.to < middle(0) || rule.from > middle(table.Lines() - 1)) return {};
  std::vector<int> rows = {0};
  for (int i = 1; i < table.Lines(); ++i) {
    const bool isNext =
        std::ranges::any_of(rule.joints, [&](double joint) { return joint < middle(i - 1) && joint > middle(i); });
    rows.push_back(rows.back() + isNext);
  }
  return rows;
}

}  // namespace

std::vector<int> FindPieces(const PlacedLines& table) {
  constexpr int kFewest = 3;
  std::vector<int> rows;
  for (const TableRule& rule : table.Vertical()) {
    if (!rule.isDrawn || rule.joints.empty()) continue;
    std::vector<int> beside = RowsBeside(rule, table);
    if (beside.empty() || beside.back() + 1 < kFewest || (!rows.empty() && beside != rows)) return {};
    rows = std::move(beside);
  }
  return rows;
}

}  // namespace host
