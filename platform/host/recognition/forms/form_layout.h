// The fields of a page among its texts, all seen so that the page is read from the left.
#pragma once

#include <limits>
#include <optional>
#include <vector>

#include "platform/host/recognition/lines/layout_line.h"
#include "platform/host/recognition/page/page_text.h"

namespace host {

class FormLayout {
 public:
  /// Texts in tables that are more doubtful than told stand outside tables here.
  explicit FormLayout(const PageText& page, int mostDoubt = std::numeric_limits<int>::max());

  /// Returns the box as it is read: mirrored where the page is read from the right.
  FloatRect AsRead(const FloatRect& box) const;
  const FloatRect& BoxOf(int text) const { return boxes_[text]; }

  const std::vector<TextPiece>& Texts() const { return texts_; }
  const std::vector<FloatRect>& Fields() const { return fields_; }
  /// The fields that people choose rather than write in.
  const std::vector<FloatRect>& Choices() const { return choices_; }
  bool IsChoice(const FloatRect& field) const;
  /// Whether both boxes are of the same field.
  static bool AreSame(const FloatRect& a, const FloatRect& b) { return a.left == b.left && a.top == b.top; }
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
  /// Whether the text is only a line or a box that is printed for a pen, and a field lies on it now.
  bool IsGround(int text) const { return isGround_[text]; }
  /// Whether the text is running text, and says something.
  bool IsRead(int text) const { return texts_[text].IsRunning() && !isGround_[text]; }
  /// Returns all texts in the box, first those outside tables.
  std::vector<int> TextsIn(const FloatRect& box) const;

  /// Whether the text leads to a note, as "2)" or "*)" does. Such a mark is smaller and higher than the words in front
  /// of it.
  bool IsNoteMark(int text) const;

  bool IsBeside(const FloatRect& field, int text) const;
  /// Returns the nearest text in front of the box on its line, whatever table that is in. Dots and marks of notes don't
  /// count. Another field on the way ends the search, unless it touches the box.
  std::optional<int> TextBefore(const FloatRect& box) const;
  /// Whether a field stands between the text and the other one on its line.
  bool HasFieldBetween(int text, const FloatRect& next) const;
  /// Whether a text stands between two things on the line of the first.
  bool HasTextBetween(const FloatRect& a, const FloatRect& b) const;
  /// Returns the field of which this one is only a further part, as in "__ - __": signs stand between the two. Returns
  /// null when there is none.
  const FloatRect* PartBefore(const FloatRect& field) const;
  /// Whether another field stands below or above this one, as wide and without a text between. What is written in
  /// stands close, but the rows of a questionnaire are as high as the words in front.
  bool IsInGrid(const FloatRect& field) const;
  /// Whether the field stands in a ruled row that begins behind the text: the rules above and below the field go on
  /// beside it, but not as far as the text.
  bool IsBesideRow(int text, const FloatRect& field) const;
  /// Whether the words reach over other fields in the row of this one, too.
  bool ReachesOverRow(const FloatRect& words, const FloatRect& field) const;
  /// Whether an upright rule stands between two things beside each other.
  bool HasWallBetween(const FloatRect& left, const FloatRect& right) const;
  /// Whether the field lies on a line that is drawn for it, and in no box.
  bool LiesOnLine(const FloatRect& field) const;
  /// Whether the text stands right on the box that is drawn around the field.
  bool StandsOnBox(const FloatRect& text, const FloatRect& field) const;
  /// Whether a rule stands between two things above each other, all along what they share.
  bool HasRuleBetween(const FloatRect& upper, const FloatRect& lower) const;
  /// Whether both texts are pieces of one line, no further apart than so many font sizes.
  bool AreInOneLine(int text, int next, double widestGap) const;

 private:
  void ReadRules();
  void FindParts();
  void FindGrounds();

  const PageText& page_;
  const std::vector<TextPiece>& texts_;
  /// Those of the texts.
  std::vector<FloatRect> boxes_;
  /// These and `running_` are without the lines and boxes that fields lie on.
  std::vector<FoundTable> tables_;
  std::vector<FloatRect> fields_;
  /// Those that are written in.
  std::vector<FloatRect> written_;
  std::vector<FloatRect> choices_;
  /// Fields that are further parts, each with the one before.
  std::vector<std::pair<FloatRect, FloatRect>> parts_;
  /// The horizontal rules. Those that go on in each other are one, and the frames and lines of fields are left out.
  std::vector<FloatRect> rules_;
  /// The upright rules.
  std::vector<FloatRect> walls_;
  std::vector<int> running_;
  std::vector<bool> isInTable_;
  std::vector<bool> isGround_;
};

}  // namespace host
