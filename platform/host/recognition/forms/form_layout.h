// The fields of a page among its texts, all seen so that the page is read from the left.
#pragma once

#include <optional>
#include <vector>

#include "platform/host/recognition/lines/layout_line.h"
#include "platform/host/recognition/page/page_text.h"

namespace host {

class FormLayout {
 public:
  explicit FormLayout(const PageText& page);

  /// Returns the box as it is read: mirrored where the page is read from the right.
  FloatRect AsRead(const FloatRect& box) const;
  FloatRect BoxOf(int text) const { return AsRead(texts_[text].box); }

  const std::vector<TextPiece>& Texts() const { return texts_; }
  const std::vector<FloatRect>& Fields() const { return fields_; }
  /// Whether people choose the field rather than write in it. Where the file doesn't tell, its form does.
  bool IsChoice(const FloatRect& field) const;
  /// Returns the table that the field stands in, or null when there is none. The field is a box of the page.
  const FoundTable* TableAround(const FloatRect& field) const;
  /// Returns the cell of the table that the field stands in, or null for a field beside all cells.
  static const FoundCell* CellAround(const FoundTable& table, const FloatRect& field);
  /// Returns the texts that can label the field, as they are read: those of its cell, or those outside tables and
  /// figures.
  const std::vector<int>& TextsAround(const FloatRect& field) const;
  /// Returns the texts that can belong together with this one: those of its cell, or those outside tables and figures.
  const std::vector<int>& TextsWith(int text) const;
  bool IsInTable(int text) const { return isInTable_[text]; }
  /// Returns all texts in the box, first those outside tables.
  std::vector<int> TextsIn(const FloatRect& box) const;

  /// Whether the text leads to a note, as "2)" or "*)" does. Such a mark is smaller and higher than the words in front
  /// of it.
  bool IsNoteMark(int text) const;

  bool IsBeside(const FloatRect& field, int text) const;
  /// Returns the nearest text in front of the box on its line, whatever table that is in. Dots and marks of notes don't
  /// count. Another field on the way ends the search, unless it touches the box or `passesFields` is set.
  std::optional<int> TextBefore(const FloatRect& box, bool passesFields = false) const;
  /// Whether a field stands between the text and the other one on its line.
  bool HasFieldBetween(int text, const FloatRect& next) const;
  /// Whether another field stands below or above this one, as wide and without a text between. What is written in
  /// stands close, but the rows of a questionnaire are as high as the words in front.
  bool IsInGrid(const FloatRect& field) const;
  /// Whether the field stands in a ruled row that begins behind the text: the rules above and below the field go on
  /// beside it, but not as far as the text.
  bool IsBesideRow(int text, const FloatRect& field) const;
  /// Whether a rule stands between two things above each other, all along what they share.
  bool HasRuleBetween(const FloatRect& upper, const FloatRect& lower) const;
  /// Whether both texts are pieces of one line, no further apart than so many font sizes.
  bool AreInOneLine(int text, int next, double widestGap) const;

 private:
  void ReadRules();
  void LeaveGroundsOut();

  const PageText& page_;
  const std::vector<TextPiece>& texts_;
  /// These and `running_` are without the lines and boxes that fields lie on.
  std::vector<FoundTable> tables_;
  std::vector<FloatRect> fields_;
  /// Those that are written in.
  std::vector<FloatRect> written_;
  /// The horizontal rules. Those that go on in each other are one, and the frames and lines of fields are left out.
  std::vector<FloatRect> rules_;
  std::vector<int> running_;
  std::vector<bool> isInTable_;
};

}  // namespace host
