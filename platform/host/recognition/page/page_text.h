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

/// Text that doesn't run as most of the page does, that a layer hides, that lies over other text, or that is an
/// artifact. Its places are turned so that it runs from left to right.
struct TextApart {
  FloatRect visible;
  bool isArtifact = false;
  std::vector<LayoutLine> lines;
};

/// All that the pages together tell about each of them.
struct KnownText {
  /// Tells columns of running text and of program text from tables.
  const TextMeasures& measures;
  /// The running titles, which may also be taken for the first and the last row of a table.
  const RunningTitles& titles;
  /// The feet of pages, which are no tables even where they look like one.
  const PageFeet& feet;
  int page = 0;
};

struct PageText {
  /// `known` is null while all pages are still being read for the first time.
  PageText(QPD_Document* document, QPD_Dictionary* page, const KnownText* known, const FloatRect* selection = nullptr);

  PageFrame Frame(int index) const { return {index, pieces.visible, pieces.Fields()}; }
  /// Returns the places of contents, tables and figures.
  std::vector<FloatRect> Objects() const;
  /// Whether one of the tables may turn out to be none once the measures are known.
  bool HasDoubtfulTable() const;
  /// Returns the highest and the lowest row of each table.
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
  /// The place of each text in the order that was searched for; -1 for texts that are neither among the lines nor first
  /// in a table. Empty where the page was painted as it is read: then zones and blocks tell the order.
  std::vector<int> ranks;
  /// Frames, each of which is read in one go.
  std::vector<FloatRect> frames;
  std::vector<TextApart> apart;

 private:
  /// The texts that stand neither in contents nor in a table or figure.
  struct FreeTexts {
    std::vector<int> running;
    /// What the questions of an exam are worth.
    std::vector<int> points;
    /// The texts that become `TextApart`.
    std::vector<int> apart;
  };

  /// Drops tables that all pages together show to be none.
  void CorrectTables(const KnownText& known);
  /// Marks the running titles in tables as unread. Returns whether there were any, for the tables have to be found anew
  /// then.
  bool TakeTitlesOutOfTables(const KnownText& known);
  /// Finds the tables anew without the foot of the page, if that is in one.
  void TakeFootOutOfTables(const KnownText& known);
  /// Gives each text to one of the contents, figures and tables at most. Returns which texts are taken.
  std::vector<bool> TakeTexts();
  FreeTexts FindFreeTexts();
  /// Makes lines in the order of painting, and moves those whose place is told by where the texts stand.
  void ReadLines(const FreeTexts& texts);
  /// Finds the frames and the room beside each line. Returns all frames, also those that `frames` leaves out.
  std::vector<FloatRect> FindFrames();
  /// Puts the lines in the order in which they are heard, and sets `ranks`. Returns false if the order of painting is
  /// right.
  bool PutInOrder(const std::vector<FloatRect>& allFrames);
  /// Gives notes that were taken out before the place of the line behind them.
  void RankNotes();
  void ReadApart(std::vector<int> texts);
};

}  // namespace host
