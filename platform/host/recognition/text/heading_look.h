// What headings look like, and in which order that ranks them.
#pragma once

#include <compare>
#include <cstdint>

namespace host {

/// What sets a block off, so that the highest comes first.
struct HeadingLook {
  int size = 0;                                                 // in half points, negative
  bool isInText = false;                                        // and not the title of a page
  enum { kBold, kCapitals, kItalics, kPlain } letters = kBold;  // the second and the third of numbered titles
  /// In the typeface of running text, or set off by more than another one.
  bool isOfBody = false;
  bool isItalic = false;
  uint64_t color = 0;

  /// Than running text: the title of a document is.
  static constexpr double kMuchLarger = 1.5;

  double Size() const { return -size / 2.0; }
  bool IsNumberedTitle() const { return letters == kCapitals || letters == kItalics; }
  /// And in nothing else.
  bool DiffersInColor(HeadingLook other) const {
    other.color = color;
    return *this == other;
  }
  auto operator<=>(const HeadingLook&) const = default;
};

}  // namespace host
