// What stands in several rows at the foot of one page after the other, such as the address of a firm with its account
// and register. Nothing else may name the account, so it is heard where it stands first, and on no later page.
#pragma once

#include <limits>
#include <set>
#include <string>
#include <vector>

#include "platform/host/recognition/lines/layout_line.h"
#include "platform/host/recognition/page_pieces.h"

namespace host {

class PageFeet {
 public:
  /// Takes note of the next page.
  void Add(const PagePieces& page);

  /// The texts of the foot of a page, in tables and outside.
  std::vector<int> Of(int index, const PagePieces& page) const;
  /// True for a place on a page that lies in its foot.
  bool Has(int index, double y) const { return y < feet_[index].top; }
  bool IsHeardBefore(int index) const { return feet_[index].isHeardBefore; }
  /// Takes it out of the lines of a page. Where it stands first, two rows are left: they may be running titles.
  std::vector<LayoutLine> Take(int index, std::vector<LayoutLine>* lines) const;

 private:
  /// All that stands on one baseline.
  struct Row {
    /// From the lower edge of the page.
    double distance;
    double left;
    double size;
    /// With one sign for each number.
    std::u16string text;
    std::vector<int> numbers;
  };
  struct Foot {
    /// Where its first line ends. Nothing lies below that without a foot.
    double top = std::numeric_limits<double>::lowest();
    bool isHeardBefore = false;
    int rows = 0;
    std::u16string words = {};
  };

  static std::vector<Row> RowsOf(const PagePieces& page);
  /// The same on the page that is so many pages before; null when it has none.
  static const Row* Find(const Row& row, const std::vector<Row>& before, int pages);
  /// Up to the last row that `before` has, too, and that stands apart from the text above it. `top` is the distance
  /// from the lower edge.
  static Foot FootOf(const std::vector<Row>& rows, const std::vector<Row>& before, int pages, double highest);

  std::vector<Foot> feet_;
  /// The words of those that are heard.
  std::set<std::u16string> heard_;
  /// Of the last two pages, for left and right ones may differ.
  struct {
    double bottom;
    std::vector<Row> rows;
  } last_[2];
};

/// Each column of a foot is heard in one go.
std::vector<std::vector<int>> TextsOfColumns(const PagePieces& page, const std::vector<LayoutLine>& foot);

}  // namespace host
