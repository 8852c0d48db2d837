// Finds what stands in several rows at the foot of one page after the other, such as the address of a firm with its
// account and register. Nothing else may name the account, so it is heard where it stands first, and on no later page.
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

  /// Returns the indexes of the texts in the foot of a page, in tables and outside.
  std::vector<int> Of(int index, const PagePieces& page) const;
  /// Whether this height on a page lies in its foot.
  bool Has(int index, double y) const { return y < feet_[index].top; }
  bool IsHeardBefore(int index) const { return feet_[index].isHeardBefore; }
  /// Takes the foot out of the lines of a page and returns it. On the page where it stands first, a foot of two rows is
  /// left, because these may be running titles.
  std::vector<LayoutLine> Take(int index, std::vector<LayoutLine>* lines) const;

 private:
  /// All that stands on one baseline.
  struct Row {
    /// How far it stands above the lower edge of the page.
    double distance;
    double left;
    double size;
    /// The words in the order of the alphabet, with `kAnyNumber` for each number.
    std::u16string text;
    std::vector<int> numbers;
  };
  struct Foot {
    /// The height up to which it reaches. Without a foot it is so low that nothing lies below it.
    double top = std::numeric_limits<double>::lowest();
    bool isHeardBefore = false;
    int rows = 0;
    std::u16string words = {};
  };

  static std::vector<Row> RowsOf(const PagePieces& page);
  /// Returns the row of `before` that has the same words in the same place; null when there is none. `before` is so
  /// many `pages` before this one, which its numbers may count.
  static const Row* Find(const Row& row, const std::vector<Row>& before, int pages);
  /// Returns the foot that reaches up to the last row which `before` has, too, and which stands apart from the text
  /// above it. Its `top` is the distance from the lower edge.
  static Foot FootOf(const std::vector<Row>& rows, const std::vector<Row>& before, int pages, double highest);

  std::vector<Foot> feet_;
  /// The words of the feet that are heard.
  std::set<std::u16string> heard_;
  /// The rows of the last two pages, for left and right ones may differ.
  struct {
    double bottom;
    std::vector<Row> rows;
  } last_[2];
};

/// Returns the indexes of the texts of a foot by its columns, each of which is heard in one go.
std::vector<std::vector<int>> TextsOfColumns(const PagePieces& page, const std::vector<LayoutLine>& foot);

}  // namespace host
