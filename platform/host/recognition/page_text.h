// A page with its text sorted out: what stands in tables and figures, and the lines that are left.
#pragma once

#include <vector>

#include "platform/host/recognition/figure_finder.h"
#include "platform/host/recognition/layout_line.h"
#include "platform/host/recognition/page_pieces.h"
#include "platform/host/recognition/table_finder.h"

namespace host {

struct PageText {
  PageText(QPD_Document* document, QPD_Dictionary* page, const FloatRect* selection = nullptr);

  PagePieces pieces;
  std::vector<FoundTable> tables;
  std::vector<FoundFigure> figures;
  std::vector<LayoutLine> lines;
};

}  // namespace host
