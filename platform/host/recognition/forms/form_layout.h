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

  /// Mirrored where the page is read from the right.
  FloatRect AsRead(const FloatRect& box) const;
  FloatRect BoxOf(int text) const { return AsRead(texts_[text].box); }

  const std::vector<TextPiece>& Texts() const { return texts_; }
  const std::vector<FloatRect>& Fields() const { return fields_; }
  /// The table that the field, a box of the page, stands in; null when there is none.
  const FoundTable* TableAround(const FloatRect& field) const;
  /// Null for a field beside all cells.
  static const FoundCell* CellAround(const FoundTable& table, const FloatRect& field);
  /// The same for any field of the page.
  const FoundCell* CellWith(const FloatRect& field) const;
  /// What can label the field: the texts of its cell, or those outside tables and figures, as they are read.
  const std::vector<int>& TextsAround(const FloatRect& field) const;
  /// The same for the place of a text.
  const std::vector<int>& TextsWith(int text) const;
  std::vector<int> TextsInTables() const;
  /// All of those in the box, as they are read.
  std::vector<int> TextsIn(const FloatRect& box) const;

  /// "2)" or "*)", smaller and higher than the words in front of it: it leads to a note.
  bool IsNoteMark(int text) const;

  bool IsBeside(const FloatRect& field, int text) const;
  /// The nearest text in front of it on its line, whatever table that is in. Dots and marks of notes don't count, nor
  /// do fields that touch each other, but others end the search unless it passes them.
  std::optional<int> TextBefore(const FloatRect& box, bool passesFields = false) const;
  /// A field stands between the text and the other one on its line.
  bool HasFieldBetween(int text, const FloatRect& next) const;
  /// Another field stands right below or above it, as wide and without a text between.
  bool IsInGrid(const FloatRect& field) const;
  /// Rules above and below the field, which go on beside it, begin behind the text.
  bool IsBesideRow(int text, const FloatRect& field) const;
  /// A rule stands between two things above each other, all along what they share.
  bool HasRuleBetween(const FloatRect& upper, const FloatRect& lower) const;
  /// Pieces of one line, no further apart than so many font sizes.
  bool AreInOneLine(int text, int next, double widestGap) const;

 private:
  void ReadRules();

  const PageText& page_;
  const std::vector<TextPiece>& texts_;
  std::vector<FloatRect> fields_;
  /// The horizontal ones; those that go on in each other are one. The frames and lines of fields are none.
  std::vector<FloatRect> rules_;
  std::vector<int> running_;
};

}  // namespace host
