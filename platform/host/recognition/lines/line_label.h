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

  /// Of the style: something opens before the number.
  static constexpr int kOpened = 4;

  Kind kind = kNone;
  /// Of a number: the last one. Letters count from the first.
  int value = 0;
  /// How many numbers a section number has.
  int depth = 0;
  /// What stands around the number, and whether it is a letter: equal for the items of one list.
  int style = 0;
  /// Of a sign or a bare number: more than a blank parts it from the text.
  bool hangs = false;
  /// What a law got later goes by the number before it: 1 for "(2a)", 2 for "(2b)".
  int inserted = 0;

  bool IsInBrackets() const { return (style & kOpened) != 0; }
  bool IsBareNumber() const { return kind == kNumber && style == 0 && !hangs; }
  /// It numbers a section or an item, which a bare number in the text may not.
  bool IsNumbering() const { return kind == kSection || (kind == kNumber && !IsBareNumber()); }
  /// The next number of one list: behind "(2)" that is "(3)" or "(2a)".
  bool IsFollowedBy(const LineLabel& next) const;
  bool operator==(const LineLabel&) const = default;
};

/// 0 when the text is no Roman number in small or in capital letters.
int RomanNumber(std::u16string_view text);

/// Does a number in it say a year, as in "Jan 2021 – today"?
bool HasYear(std::u16string_view text);

/// The label that a word is, by itself.
LineLabel LabelOf(std::u16string_view word);

}  // namespace host
