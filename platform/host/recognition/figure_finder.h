// Finds the pictures of a page: images, and drawings made of many paths, with the texts that are written in them.
#pragma once

#include <vector>

#include "platform/host/recognition/figures/charts.h"
#include "platform/host/recognition/page_pieces.h"
#include "platform/host/recognition/tables/table_finder.h"

namespace host {

struct FoundFigure {
  struct Part {
    FloatRect box;
    QPD_PageObject* object;
  };

  FloatRect box;
  /// Images, paths and shadings, each once.
  std::vector<Part> parts;
  /// Indexes into `PagePieces::texts`.
  std::vector<int> texts;
  /// How many of the page's texts were painted before.
  int textsBefore = 0;
  /// Its place in the order in which the page is heard, as `PageText::ranks`.
  int rank = -1;
};

/// Figures don't overlap. What lies behind the text of the page is none, nor is what belongs to a table.
std::vector<FoundFigure> FindFigures(const PagePieces& page, const std::vector<FoundTable>& tables,
                                     const std::vector<Chart>& charts);

}  // namespace host
