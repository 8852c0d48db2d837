// A page with its text sorted out: what stands in tables and figures, and the lines that are left.
#pragma once

#include <vector>

#include "platform/host/recognition/figure_finder.h"
#include "platform/host/recognition/figures/charts.h"
#include "platform/host/recognition/lines/layout_line.h"
#include "platform/host/recognition/page_pieces.h"
#include "platform/host/recognition/reading_zones.h"
#include "platform/host/recognition/tables/contents_finder.h"
#include "platform/host/recognition/tables/table_finder.h"
#include "platform/host/recognition/text/text_measures.h"

namespace host {

/// Text that does not run as most of the page does, that a layer hides, that lies over other text, or that is an
/// artifact, seen so that it runs from left to right.
struct TextApart {
  FloatRect visible;
  bool isArtifact = false;
  std::vector<LayoutLine> lines;
};

struct PageText {
  /// With `measures`, once they are known, columns of running text and of program text are told from tables.
  PageText(QPD_Document* document, QPD_Dictionary* page, const TextMeasures* measures,
           const FloatRect* selection = nullptr);

  /// True when one of the tables may be none once the measures are known.
  bool HasDoubtfulTable() const;

  PagePieces pieces;
  bool isRightToLeft = false;
  std::vector<FoundContents> contents;
  std::vector<Chart> charts;
  std::vector<FoundTable> tables;
  std::vector<FoundFigure> figures;
  std::vector<LayoutLine> lines;
  /// The numbers of the lines, and signs without a meaning.
  std::vector<int> unread;
  ReadingZones zones;
  std::vector<TextApart> apart;

 private:
  void ReadApart(std::vector<int> texts);
};

}  // namespace host
