// The words that a program has read off a scanned page, all that run one way, laid out anew: it placed each by the ink
// that it saw, and the sheet may have lain aslant on the glass.
#pragma once

#include <vector>

#include "platform/host/base/matrix.h"
#include "platform/host/text_page/placed_text.h"

namespace host {

/// A text with its place, turned so that it runs from left to right.
struct ScannedWord {
  /// `back` turns the way that the text runs to that.
  ScannedWord(const PlacedText& placed, const Matrix& back);

  const PlacedText* text;
  double x;
  double y;
  /// Up to the last letter, and with the blank behind it.
  double length = 0;
  double lengthWithBlank = 0;
  /// How long it is in the size 1, in the usual letters.
  double usualLength = 0;
  /// The same for how far its ink reaches below the line; less than 0 for a dash.
  double depth = -0.25;
  /// Of the line that its matrix shows; 0 for those that show none.
  double slope = 0;
  double size = 0;
  /// How much wider it is than its ink.
  double stretch = 1;
};

class ScannedWords {
 public:
  /// `center` is the point that stays where it is when the page is laid straight.
  ScannedWords(std::vector<ScannedWord> words, const FloatPoint& center);

  const std::vector<ScannedWord>& All() const { return words_; }
  /// The blank behind a word belongs to the place of its letters.
  bool coversBlank() const { return coversBlank_; }

 private:
  using Row = std::vector<ScannedWord*>;

  double LengthOf(const ScannedWord& word) const { return coversBlank_ ? word.lengthWithBlank : word.length; }
  bool CoversBlank();
  bool StandOnInk();
  std::vector<Row> Lines();
  std::vector<Row> Rows();
  std::vector<Row> Parts(const std::vector<Row>& rows) const;
  void MeasureSizes(const std::vector<Row>& rows) const;
  void Straighten(const FloatPoint& center);
  void Turn(double slant, const FloatPoint& center);
  void ChooseSizes();
  double UniteSizes();
  void SizeShortParts(const std::vector<Row>& parts) const;
  void Align(const std::vector<Row>& parts) const;
  void Widen(const std::vector<Row>& rows) const;

  std::vector<ScannedWord> words_;
  bool coversBlank_ = false;
};

}  // namespace host
