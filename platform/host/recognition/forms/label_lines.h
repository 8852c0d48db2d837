// The lines that the label of a form field has. Its words may go on in the line below or begin in the one above;
// numbers, dots and other fields stand among them.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/host/recognition/forms/form_layout.h"

namespace host {

/// Whether the text counts the entries of a form, as "8a" does.
bool IsEntryNumber(std::u16string_view text);

/// Whether the text asks for what stands behind it or below, as "Sex:" does.
bool Asks(std::u16string_view text);

class LabelLines {
 public:
  /// Indexes of the page's texts, as they are read.
  using Texts = std::vector<int>;

  /// The widest gap between the words of a label, in font sizes.
  static constexpr double kWidestGap = 3;
  /// The widest blank that a person types between two words, in font sizes. Units and answers stand further apart.
  static constexpr double kWidestBlank = 0.5;
  /// The widest gap between the words of a label that stands in a column, in font sizes.
  static constexpr double kColumnGap = 1;

  explicit LabelLines(const FormLayout& form) : form_(form), texts_(form.Texts()) {}

  /// Returns the words up to the text or from it on, as far as no field and no wide gap parts them.
  Texts UpTo(int text) const { return PartOfLine(text, true, kWidestGap); }
  Texts From(int text) const { return PartOfLine(text, false, kWidestGap); }
  Texts Whole(int text, double widestGap = kWidestGap) const;
  FloatRect BoxAround(const Texts& texts) const;
  /// Returns what the texts say, without the comma after the field before, and without the colon or the dots at the
  /// end.
  std::u16string WordsOf(const Texts& texts) const;
  /// Whether the texts are more than numbers and letters that count, such as "8a", "b)" or "IV".
  bool HaveWords(const Texts& texts) const;

  /// Returns the label without the number of its line, which forms repeat right in front of its fields, behind dots or
  /// in a cell. What the number is about stands before it.
  Texts WithoutNumberBehind(Texts label) const;

  /// Returns the label with the lines that its sentence goes on in, for it had no room in one.
  Texts WithLinesBelow(Texts label, const FloatRect& field) const { return Below(std::move(label), field, kSpacing); }
  Texts WithLinesAbove(Texts label, const FloatRect& field) const { return Above(std::move(label), field, kSpacing); }
  /// Whether the text stands in brackets and only says more of the field above it.
  bool IsRemark(int text) const { return texts_[Whole(text).front()].text.starts_with(u'('); }
  /// Returns all lines of the label in front of the field, one of which ends with the text.
  Texts InFront(int text, const FloatRect& field) const;
  /// Returns the head of a column with its other lines.
  Texts WithLinesOfHead(Texts head) const;

  /// Returns the field that the text stands right behind: as an answer, as a unit, or as the rest of a sentence.
  /// Returns null when there is none.
  const FloatRect* FieldBefore(int text) const;
  /// Returns the words that stand so behind the field.
  Texts WordsBehind(const FloatRect& field) const;
  /// Whether words stand so behind a field that is written in.
  bool HasWordsBehind(const FloatRect& field) const;
  bool HasMoreThanUnitBehind(const FloatRect& field) const;
  /// Returns the end of the line above, if its sentence goes on with the field, for which it had no room.
  std::optional<int> EndOfLineBefore(const FloatRect& field) const;

  /// Whether the line begins with a small letter. It may stand behind a bracket, for a remark goes on with the
  /// sentence, too.
  bool BeginsSmall(const Texts& line) const;

 private:
  /// How far apart the lines of a label may be, in font sizes.
  static constexpr double kSpacing = 2.5;
  /// How far a line may stand behind its check box, in font sizes.
  static constexpr double kFarthestInFront = 4;
  /// Lines that are closer than this are one text for sure, in font sizes.
  static constexpr double kClose = 1.4;

  bool IsRightBehind(const FloatRect& field, int text) const;
  /// Whether the line of the text has a gap in which a column may end.
  bool HasGap(int text) const;
  /// Whether the line has several words.
  bool HasBlank(const Texts& line) const;
  Texts PartOfLine(int text, bool isLast, double widestGap) const;
  ptrdiff_t CountOfFieldBefore(const Texts& texts, const FloatRect& field) const;
  Texts NextLine(const Texts& label, bool isAbove, double spacing, double widestGap = kWidestGap) const;
  bool HasField(const Texts& line, bool isBehind, const FloatRect& described) const;
  bool GoesOn(const Texts& upper, const Texts& lower, const FloatRect& field) const;
  Texts Below(Texts label, const FloatRect& field, double spacing) const;
  Texts Above(Texts label, const FloatRect& field, double spacing) const;

  const FormLayout& form_;
  const std::vector<TextPiece>& texts_;
};

}  // namespace host
