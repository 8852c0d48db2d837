// Finds which of the headings below each heading of a line stands over, by where all of them stand.
#pragma once

#include <span>
#include <vector>

#include "platform/host/recognition/tables/rows/placed_lines.h"

namespace host {

struct UpperHeading : Placed {
  /// The one right below it may be its next line.
  bool mayGoOn = false;
  /// Its column has no heading below.
  bool isAlone = false;
};

/// Gives each heading of the row the columns of those below it. Those that may go on head groups only if `haveGroups`.
/// Answers whether each of these has found its heading, and each heading its own. `table` is null where its columns
/// aren't known.
bool FitGroups(std::span<const Placed> below, const PlacedLines* table, bool haveGroups,
               std::vector<UpperHeading>* row);

}  // namespace host
