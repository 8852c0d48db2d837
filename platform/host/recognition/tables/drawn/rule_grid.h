// The cells that the rules of a net enclose, with the texts that stand in them.
#pragma once

#include <optional>
#include <vector>

#include "platform/host/recognition/tables/chunks/found_table.h"
#include "platform/host/recognition/tables/chunks/table_rules.h"

namespace host {

struct RuleGrid {
  FoundTable table;
  /// Where the columns part, from the left; the sides included.
  std::vector<double> edges;
};

/// `texts` are the pieces inside the net. Nothing for less than two columns.
std::optional<RuleGrid> FindGrid(const PagePieces& page, const RuleNet& net, const std::vector<int>& texts);

/// The net below and above a rule within it that parts other columns there: a table touches boxes with other text.
/// Merged cells leave some of the columns. Nothing when it is whole.
std::vector<RuleNet> PartNet(const RuleNet& net);

}  // namespace host
