// Pages to find tables on, written the way that real ones are.
#pragma once

#include <array>
#include <string>
#include <utility>
#include <vector>

#include "platform/interface/types.h"

namespace test {

/// The content of a page: "F1" is Helvetica, "F2" its bold, "F3" Courier, "F4" has Hebrew letters for a to z and
/// the part of a tall stroke for |, "F5" is Helvetica in italics; all 10 points. "M" is a state with a soft mask.
class PageContent {
 public:
  explicit PageContent(bool linesAreImages = false) : linesAreImages_(linesAreImages) {}

  PageContent& Text(double x, double y, const std::string& text, const std::string& font = "F1") {
    content_ += "BT /" + font + " 10 Tf " + At(x, y) + " Td (" + text + ") Tj ET\n";
    return *this;
  }
  /// The texts on one line, each at its place.
  PageContent& Row(double y, const std::vector<std::pair<double, std::string>>& texts, const std::string& font = "F1") {
    for (const auto& [x, text] : texts) Text(x, y, text, font);
    return *this;
  }
  PageContent& Heading(double x, double y, const std::string& text) {
    return Add("BT /F2 13 Tf " + At(x, y) + " Td (" + text + ") Tj ET");
  }
  PageContent& Line(double x1, double y1, double x2, double y2) {
    if (linesAreImages_)
      return Add("q " + At(x2 - x1 + 0.5, 0) + " 0 " + At(y2 - y1 + 0.5, x1) + " " + std::to_string(y1) +
                 " cm BI /W 1 /H 1 /IM true /BPC 1 ID x EI Q");
    content_ += At(x1, y1) + " m " + At(x2, y2) + " l S\n";
    return *this;
  }
  PageContent& Add(const std::string& operators) {
    content_ += operators + "\n";
    return *this;
  }

  /// Each table as lines of cells: "a | b [2x1]" is a cell with "a" beside one with "b" that is two rows high; "*"
  /// marks cells of the head. A selection is what somebody says is a table.
  std::vector<std::string> Tables(const FloatRect* selection = nullptr) const;

 private:
  static std::string At(double x, double y) { return std::to_string(x) + " " + std::to_string(y); }

  const bool linesAreImages_;
  std::string content_;
};

using Tables = std::vector<std::string>;

using NamedRow = std::array<std::string, 3>;
/// Below a head at 700, in columns that begin at `x`. Answers what the table says of them.
std::string AddRows(PageContent* page, const std::array<double, 3>& x, const std::vector<NamedRow>& rows);

/// Where a number begins that ends at `right`, as spreadsheets set them.
inline double EndingAt(double right, const std::string& digits) { return right - 5.56 * digits.size(); }

}  // namespace test
