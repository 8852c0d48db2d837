// A text object where it stands on the page, measured along its writing direction and across it. Texts of one direction
// can be compared by these measures, however the page or the form that holds them is turned.
#pragma once

#include <optional>
#include <string>

#include "platform/host/base/matrix.h"
#include "platform/host/content/text_object.h"
#include "platform/host/text_page/word_gap.h"

namespace host {

struct PlacedText {
  /// `placement` leads from the space of the object's list to the page.
  PlacedText(const TextObject* object, const Matrix& placement);

  /// Where the character begins and ends along the writing direction. Character spacing counts as a part of it, unless
  /// it parts words: letters that are spaced out still make one.
  double StartOf(int entry) const;
  double EndOf(int entry) const;

  /// In text space, spacing included.
  double AdvanceOf(int entry) const;

  bool IsParallelTo(const PlacedText& other) const;
  /// False for a blank, also one whose font does not say that it is one.
  bool LeavesMark(int entry) const;
  /// Writers leave gaps for the letters that a font lacks, and paint these behind the rest of the line. True for such
  /// letters.
  bool FillsGapsOf(const PlacedText& line) const;

  const TextObject* object;
  Matrix placement;

  // Lengths on the page.
  double start = 0;
  double end = 0;
  /// Across the writing direction, growing upwards for horizontal text.
  double baseline = 0;
  double fontSize = 0;
  /// The font size along the writing direction: letters may be squeezed.
  double width = 0;
  bool runsDown = false;
  /// In text space: where writing that runs across begins, seen from the origin of its first letter.
  FloatPoint across;
  /// Character spacing divides its letters into words. Some writers show a word of one letter so, together with those
  /// around it: (tak) (e a h) (andle). Others take the spacing back by kerning within each word.
  bool isParted = false;
  /// Of `width`: a wider gap parts two words.
  double wordGap = kWordGap;
  /// What is read instead of it. The first text of a sequence with "ActualText" says that for the whole of it.
  std::optional<std::u16string> replacement;
  /// The sequence says a word or a part of it, letter for letter: where letters join, the font knows them no longer.
  bool isSpelled = false;

  /// Whether it is, from the texts that are painted before and behind it.
  bool IsPartedBetween(const PlacedText& last, const PlacedText& next) const;
  /// True where kerning takes the character spacing back between some letters.
  bool TakesSpacingBack() const;
  /// Some writers set letters one by one, side by side, in a font for writing that runs down the page.
  /// Both then run across the page. Nothing happens to other texts.
  void GoAcrossBehind(PlacedText* last);

 private:
  void Place();
  /// Where the letter would begin if it ran across, seen from its origin.
  FloatPoint StartAcross() const;
  void RunAcross(const FloatPoint& start);
  void MeasureExtent();
  bool IsBlank(uint32_t code) const;

  double origin_ = 0;  // of the first character
  double directionX_ = 1;
  double directionY_ = 0;
  /// From text space to the page, along the writing direction. Text of a negative size runs against its space.
  double scale_ = 0;
};

}  // namespace host
