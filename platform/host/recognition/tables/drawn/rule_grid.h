// The cells that the rules of a net enclose, with the texts that stand in them.
#pragma once

#include <optional>
#include <vector>

#include "platform/host/recognition/tables/chunks/found_table.h"
#include "platform/host/recognition/tables/chunks/table_rules.h"

namespace host {

struct RuleGrid {
  FoundTable table;
  /// The places where columns part, from the left. Both sides of the table are among them.
  std::vector<double> edges;
};

/// Returns nothing if there are less than two columns. `texts` are the pieces inside the net.
std::optional<RuleGrid> FindGrid(const PagePieces& page, const RuleNet& net, const std::vector<int>& texts);

/// Returns the parts of the net below and above the height.
std::vector<RuleNet> CutNet(const RuleNet& net, float height);

/// Returns the parts of the net below and above a rule that has other columns on each side: a table touches boxes with
/// other text there. Returns nothing for a whole net. Merged cells don't part one, for they only leave out some of the
/// columns.
std::vector<RuleNet> PartNet(const RuleNet& net);

}  // namespace host
