// Parts of a page that are read one after the other, whatever order they were painted in.
//
// Columns of running text that stand side by side are read from the left, in Arabic and Hebrew from the right. What
// stands across both of them divides the page. Where the content has its columns in that order, it knows best, also
// about titles, notes and captions, and the page is one zone.
//
// Some writers paint one font after the other. Such content knows nothing, and the page is divided wherever anything
// stands side by side.
#pragma once

#include <vector>

#include "platform/host/recognition/columns/zone_cutter.h"
#include "platform/host/recognition/figures/found_figure.h"
#include "platform/host/recognition/lines/layout_line.h"
#include "platform/host/recognition/tables/chunks/found_table.h"

namespace host {

class ReadingZones {
 public:
  ReadingZones() = default;
  /// The lines go in the order of the content.
  ReadingZones(const PagePieces& page, const std::vector<LayoutLine>& lines, const std::vector<FoundTable>& tables,
               const std::vector<FoundFigure>& figures, bool isRightToLeft);

  /// Returns the number of the zone that holds the box, in reading order.
  size_t Of(const FloatRect& box) const;
  std::vector<LayoutLine> Sorted(std::vector<LayoutLine> lines) const;

 private:
  /// Divides the page where its columns were not painted in their order. The items go in that of painting.
  static ReadingZones ColumnsOf(const PagePieces& page, std::vector<ZoneItem> items,
                                const std::vector<LayoutLine>& lines, bool isRightToLeft);
  /// Whether no sentence that goes on from one line to the next has them in two zones.
  bool LeaveWhole(const std::vector<LayoutLine>& lines) const;
  /// Counts the sentences that go on when the lines are read by these zones.
  int CountWholeIn(const std::vector<LayoutLine>& lines) const;
  /// Counts them with all lines and once more without the boxes beside the text, for the text goes on around these.
  int CountWholeAround(std::vector<LayoutLine> lines) const;

  /// Whether the order of the content says nothing.
  bool isShuffled_ = false;
  /// The zones in reading order; together they cover the page.
  std::vector<FloatRect> zones_;
};

}  // namespace host
