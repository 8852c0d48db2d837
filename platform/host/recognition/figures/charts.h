// Where a page shows charts. Their labels stand in rows and columns like those of a table.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

struct Chart {
  FloatRect box;
  /// The first text of a chart that its axes or its caption tell, with all that is written to be read with it. -1 for
  /// curves and what frames them, labels beside the axes included, and for bars whose names and numbers say all.
  int firstText = -1;
  /// Music. Of the texts, given by their indexes, only the notes are labels: lyrics are heard.
  bool isScore = false;
  std::vector<int> notes = {};

  bool HasAllLabels() const { return firstText >= 0; }
};

std::vector<Chart> FindCharts(const PagePieces& page);

}  // namespace host
