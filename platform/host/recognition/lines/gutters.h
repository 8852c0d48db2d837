// Finds the free strips between columns of text. Justified text has wide gaps, too, but not one below the other.
#pragma once

#include <span>
#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

class Gutters {
 public:
  /// `tables` and `pictures` are the places of the tables and pictures that the texts stand around.
  Gutters(const PagePieces& page, const std::vector<int>& texts, std::span<const FloatRect> tables,
          std::span<const FloatRect> pictures);

  /// Whether a strip divides what stands left and right of the gap, on that baseline. None does so in a wide blank of
  /// justified text, behind which the text begins before the next column.
  bool Divide(double left, double right, double baseline) const;

 private:
  struct Strip {
    double left;
    double right;
    double top;
    double bottom;
    int rows = 1;
    /// The widths of the text on both sides, summed up over the rows.
    double widthBefore;
    double widthBehind;
    /// Where the text behind the strip begins in the last row, and where it does in most rows, as the column there.
    double begin;
    double column = 0;
  };

  /// Adds long lines that are drawn down the page. They part columns, however few rows have text on both sides.
  void AddRules(const PagePieces& page, const std::vector<int>& texts);
  /// Adds the sides of coloured boxes. They part the lines of a box from those beside it, unless most of these go on
  /// there, as names do. Boxes side by side have their own texts.
  void AddBoxes(const PagePieces& page, const std::vector<int>& texts);
  /// Adds the gaps right above tables. What stands above two tables side by side is divided as they are, and so are
  /// headings above a table with text on its right.
  void AddAbove(const PagePieces& page, const std::vector<int>& texts, std::span<const FloatRect> tables);
  /// Adds the gaps beside pictures. Pictures side by side have a caption each, and the caption of a picture beside the
  /// text is no part of this.
  void AddBesidePictures(const PagePieces& page, const std::vector<int>& texts, std::span<const FloatRect> pictures,
                         double textSize);
  /// Adds the gaps between headings side by side. These are two, whatever stands below them. `begin` and `end` are
  /// those of a row of texts.
  void AddBetweenHeadings(const PagePieces& page, const int* begin, const int* end, double textSize);
  /// Adds the gap below two headings side by side where a form asks for something below each of them. `begin` and `end`
  /// are those of a row of texts.
  void AddBelowHeadings(const PagePieces& page, const std::vector<int>& texts, const std::vector<FloatRect>& fields,
                        const int* begin, const int* end);
  /// Goes on with the open strips through the next row of the page, and opens others at its gaps.
  void AddRow(const PagePieces& page, const int* begin, const int* end);
  bool IsGutter(const Strip& strip, double size) const;

  std::vector<Strip> open_;
  std::vector<Strip> gutters_;
};

}  // namespace host
