// Where a page shows charts. Their labels stand in rows and columns like those of a table.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

struct Chart {
  FloatRect box;
  /// The first text of the chart: all that is written in the chart is read with it. -1 for curves, whose box takes in
  /// labels beside the axes by a guess, and for bars whose names and numbers say all.
  int firstText = -1;
  /// Whether this is music. Only the texts in `notes`, given by their indexes, are labels then: lyrics are heard.
  bool isScore = false;
  std::vector<int> notes = {};

  bool HasAllLabels() const { return firstText >= 0; }
};

std::vector<Chart> FindCharts(const PagePieces& page);

}  // namespace host
