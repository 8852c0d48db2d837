// The free strips between columns of text. Justified text has wide gaps too, but not one below the other.
#pragma once

#include <span>
#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

class Gutters {
 public:
  /// `tables` and `pictures` are the places of those that the texts stand around.
  Gutters(const PagePieces& page, const std::vector<int>& texts, std::span<const FloatRect> tables,
          std::span<const FloatRect> pictures);

  /// True when a strip divides what stands left and right of the gap, on that baseline. A wide blank of justified text
  /// does not: what follows it begins before the next column.
  bool Divide(double left, double right, double baseline) const;

 private:
  struct Strip {
    double left;
    double right;
    double top;
    double bottom;
    int rows = 1;
    /// Of the text on both sides, summed up over the rows.
    double widthBefore;
    double widthBehind;
    /// Where the text behind begins in the last row, and in most: the column there.
    double begin;
    double column = 0;
  };

  /// A long line that is drawn down the page parts columns, however few rows have text on both sides.
  void AddRules(const PagePieces& page, const std::vector<int>& texts);
  /// The sides of a coloured box part its lines from those beside it, unless most of these go on there, as names do.
  /// Boxes side by side have their own texts.
  void AddBoxes(const PagePieces& page, const std::vector<int>& texts);
  /// What stands right above two tables side by side is divided as they are, and so are headings above a table with
  /// text on its right.
  void AddAbove(const PagePieces& page, const std::vector<int>& texts, std::span<const FloatRect> tables);
  /// Pictures side by side have a caption each, and that of a picture beside the text is no part of this.
  void AddBesidePictures(const PagePieces& page, const std::vector<int>& texts, std::span<const FloatRect> pictures,
                         double textSize);
  /// Headings side by side are two, whatever stands below them. A row is a run of `texts`.
  void AddBetweenHeadings(const PagePieces& page, const int* begin, const int* end, double textSize);
  /// Goes down the rows of the page.
  void AddRow(const PagePieces& page, const int* begin, const int* end);
  bool IsGutter(const Strip& strip, double size) const;

  std::vector<Strip> open_;
  std::vector<Strip> gutters_;
};

}  // namespace host
