// The looks of headings, and how they rank.
#pragma once

#include <compare>
#include <cstdint>

namespace host {

/// What sets a block off from running text. The look of the highest heading is the least.
struct HeadingLook {
  int size = 0;                                                 // in half points, negative
  bool isInText = false;                                        // false for the title of a page
  enum { kBold, kCapitals, kItalics, kPlain } letters = kBold;  // capitals and italics are those of numbered titles
  /// Whether it has the typeface of running text, or is set off by more than another typeface.
  bool isOfBody = false;
  bool isItalic = false;
  uint64_t color = 0;

  /// The title of a document is at least this many times as large as running text.
  static constexpr double kMuchLarger = 1.5;

  double Size() const { return -size / 2.0; }
  bool IsNumberedTitle() const { return letters == kCapitals || letters == kItalics; }
  /// Whether both looks are the same in all but their colour.
  bool DiffersInColor(HeadingLook other) const {
    other.color = color;
    return *this == other;
  }
  auto operator<=>(const HeadingLook&) const = default;
};

}  // namespace host
