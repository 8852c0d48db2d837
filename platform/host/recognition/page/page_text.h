// A page with its text sorted out: what stands in tables and figures, and the lines that are left.
#pragma once

#include <vector>

#include "platform/host/recognition/columns/reading_zones.h"
#include "platform/host/recognition/figures/charts.h"
#include "platform/host/recognition/lines/layout_line.h"
#include "platform/host/recognition/page/figure_finder.h"
#include "platform/host/recognition/page_pieces.h"
#include "platform/host/recognition/tables/chunks/contents_finder.h"
#include "platform/host/recognition/tables/chunks/found_table.h"
#include "platform/host/recognition/text/page_feet.h"
#include "platform/host/recognition/text/running_titles.h"
#include "platform/host/recognition/text/text_measures.h"

namespace host {

/// Text that does not run as most of the page does, that a layer hides, that lies over other text, or that is an
/// artifact, seen so that it runs from left to right.
struct TextApart {
  FloatRect visible;
  bool isArtifact = false;
  std::vector<LayoutLine> lines;
};

/// What all pages together tell about each.
struct KnownText {
  /// Tell columns of running text and of program text from tables.
  const TextMeasures& measures;
  /// Stand above and below tables, too.
  const RunningTitles& titles;
  /// Are no tables, even where they look like one.
  const PageFeet& feet;
  int page = 0;
};

struct PageText {
  /// `known` is null while that is still being found out.
  PageText(QPD_Document* document, QPD_Dictionary* page, const KnownText* known, const FloatRect* selection = nullptr);

  PageFrame Frame(int index) const { return {index, pieces.visible, pieces.Fields()}; }
  /// The places of contents, tables and figures.
  std::vector<FloatRect> Objects() const;
  /// True when one of the tables may be none once the measures are known.
  bool HasDoubtfulTable() const;
  /// What stands highest and what stands lowest in each table.
  std::vector<std::vector<LayoutLine>> OuterRows() const;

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
  /// Of each text the place in the order that was searched for; -1 for what isn't among the lines or in a table. Empty
  /// where the page was painted as it is read: then zones and blocks tell the order.
  std::vector<int> ranks;
  /// What stands in one of them is read in one go.
  std::vector<FloatRect> frames;
  std::vector<TextApart> apart;

 private:
  /// What stands neither in contents nor in a table or figure.
  struct FreeTexts {
    std::vector<int> running;
    /// What the questions of an exam are worth.
    std::vector<int> points;
    /// See `TextApart`.
    std::vector<int> apart;
  };

  /// Leaves out what all pages together tell to be none.
  void CorrectTables(const KnownText& known);
  /// True when some were there: then the tables have to be found anew.
  bool TakeTitlesOutOfTables(const KnownText& known);
  /// Finds the tables above the foot of the page.
  void TakeFootOutOfTables(const KnownText& known);
  /// Gives each text to one of the contents, figures and tables at most. Tells which ones are taken.
  std::vector<bool> TakeTexts();
  FreeTexts FindFreeTexts();
  /// In the order of painting, but for what is told by the places of the texts alone.
  void ReadLines(const FreeTexts& texts);
  /// Sets what the lines have to do with frames and the room beside them. Answers with all frames, also those that
  /// `frames` leaves out.
  std::vector<FloatRect> FindFrames();
  /// Puts the lines in the order in which they are heard, and sets the places of all. False where painting has it.
  bool PutInOrder(const std::vector<FloatRect>& allFrames);
  /// Notes that were taken out before are heard with the line behind them.
  void RankNotes();
  void ReadApart(std::vector<int> texts);
};

}  // namespace host
