// Finds which of the headings below each heading of a line stands over, by where all of them stand.
#pragma once

#include <span>
#include <vector>

#include "platform/host/recognition/tables/rows/placed_lines.h"

namespace host {

struct UpperHeading : Placed {
  /// Whether the heading right below may be its next line.
  bool mayGoOn = false;
  /// Whether its column has no heading below.
  bool isAlone = false;
};

/// Gives each heading of the row the columns of those below it. Headings that may go on below stand over several
/// columns only if `haveGroups`. Returns whether each heading below has found one above, and each heading of the row
/// its own. `table` is null where its columns aren't known.
bool FitGroups(std::span<const Placed> below, const PlacedLines* table, bool haveGroups,
               std::vector<UpperHeading>* row);

}  // namespace host
