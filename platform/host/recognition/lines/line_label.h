// The mark that a line begins with: a bullet, the number of a list item, the number of a section.
#pragma once

#include <string_view>

namespace host {

struct LineLabel {
  enum Kind {
    kNone,
    /// A sign that is only used for lists.
    kBullet,
    /// A sign that running text uses too, such as a dash.
    kDash,
    /// "3.", "b)", "(iv)", "2-", "aa)", "(2a)"
    kNumber,
    /// "2.4", "15.4.1."
    kSection,
  };

  /// The part of `style` that tells that a bracket opens before the number.
  static constexpr int kOpened = 4;
  /// The style of a box to tick that is drawn. Those of bullets are their signs.
  static constexpr int kDrawnBox = -1;

  Kind kind = kNone;
  /// The number, or the last one of a section. Letters count from the first of the alphabet.
  int value = 0;
  /// How many numbers a section number has.
  int depth = 0;
  /// What stands around the number, and whether it is a letter: equal for the items of one list.
  int style = 0;
  /// Whether more than a blank parts a sign or a bare number from the text.
  bool hangs = false;
  /// Counts what a law got later, which goes by the number before it: 1 for "(2a)", 2 for "(2b)".
  int inserted = 0;

  bool IsInBrackets() const { return (style & kOpened) != 0; }
  bool IsBareNumber() const { return kind == kNumber && style == 0 && !hangs; }
  /// Whether it numbers a section or an item, which a bare number in the text may not.
  bool IsNumbering() const { return kind == kSection || (kind == kNumber && !IsBareNumber()); }
  /// Whether the other label has the next number of the same list: behind "(2)" that is "(3)" or "(2a)".
  bool IsFollowedBy(const LineLabel& next) const;
  bool operator==(const LineLabel&) const = default;
};

/// Returns the value of a Roman number in small or in capital letters; 0 when the text is none.
int RomanNumber(std::u16string_view text);

/// Whether a number in the text is a year, as in "Jan 2021 – today".
bool HasYear(std::u16string_view text);

/// Returns the label that a word is, by itself.
LineLabel LabelOf(std::u16string_view word);

}  // namespace host
