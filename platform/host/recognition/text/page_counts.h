// Finds running titles that change from page to page, as those of a book that name the section: "4.3 SAMPLING 47". What
// they have in common is the number behind the words, which counts the pages, and how far from the edge they stand.
#pragma once

#include <map>
#include <string_view>
#include <vector>

namespace host {

class PageCounts {
 public:
  /// Takes note of a line that stands so far from the upper edge.
  void Add(int page, double distance, std::u16string_view line);

  /// Whether the line has a number that counts the pages, on either side of its words, and stands where other pages
  /// have theirs.
  bool Has(int page, double distance, std::u16string_view line) const;

 private:
  struct Place {
    int page;
    double distance;
  };

  /// Where such numbers stand, by how much larger they are than the index of their page.
  std::map<int, std::vector<Place>> places_;
};

}  // namespace host
