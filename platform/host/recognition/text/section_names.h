// Finds running titles that change with the section: "1.1 HERONS". No other page need have the same, but the section
// itself begins with these words, in larger or bolder letters, on this page or on one before.
#pragma once

#include <map>
#include <string>
#include <string_view>

#include "platform/host/recognition/lines/layout_line.h"

namespace host {

class SectionNames {
 public:
  /// Takes note of a line of that page.
  void Add(int page, const LayoutLine& line);

  /// Whether the line repeats the number and the words of a heading, alone or beside another one.
  bool Has(int page, const LayoutLine& line) const;
  /// Whether the line is plain and consists of headings of earlier pages: "Birds Today | Our house".
  bool HasAll(int page, const LayoutLine& line) const;

 private:
  struct Heading {
    int page;
    double size;
    bool isBold;
  };
  bool IsHeading(std::u16string_view words, int page, const LayoutLine& line) const;
  /// Whether the heading with these words still heads what stands on the page. Headings of the first page do, and
  /// others up to the next one.
  bool IsOpen(std::u16string_view words, int page) const;

  /// The most prominent line with the same words, by its letters and digits.
  std::map<std::u16string, Heading, std::less<>> headings_;
};

}  // namespace host
