// Running titles that change with the section: "1.1 HERONS". No other page need have the same, but the section itself
// begins with these words, in larger or bolder letters, on this page or on one before.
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

  /// True for a line that repeats the number and the words of a heading, alone or beside another one.
  bool Has(int page, const LayoutLine& line) const;
  /// True for a plain line of nothing but headings of earlier pages: "Birds Today | Our house".
  bool HasAll(int page, const LayoutLine& line) const;

 private:
  struct Heading {
    int page;
    double size;
    bool isBold;
  };
  bool IsHeading(std::u16string_view words, int page, const LayoutLine& line) const;
  /// Does it still head what stands on the page? What the first page says does, and other headings up to the next one.
  bool IsOpen(std::u16string_view words, int page) const;

  /// By their letters and digits. The most prominent line with such words.
  std::map<std::u16string, Heading, std::less<>> headings_;
};

}  // namespace host
