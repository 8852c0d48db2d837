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

  /// The places where a character begins and ends along the writing direction. Character spacing counts as a part of
  /// it, unless it parts words: letters that are spaced out still make one.
  double StartOf(int entry) const;
  double EndOf(int entry) const;

  /// Returns how far the character moves the text in text space, spacing included.
  double AdvanceOf(int entry) const;

  bool IsParallelTo(const PlacedText& other) const;
  /// False for a blank, also one whose font does not say that it is one.
  bool LeavesMark(int entry) const;
  /// True when the text fills gaps of the line. Writers leave gaps for the letters that a font lacks, and paint these
  /// behind the rest of the line.
  bool FillsGapsOf(const PlacedText& line) const;

  const TextObject* object;
  Matrix placement;

  // The place and the measures of the text on the page.
  double start = 0;
  double end = 0;
  /// The place across the writing direction, growing upwards for horizontal text.
  double baseline = 0;
  double fontSize = 0;
  /// The font size along the writing direction: letters may be squeezed.
  double width = 0;
  bool runsDown = false;
  /// The place, in text space, where writing that runs across begins, seen from the origin of its first letter.
  FloatPoint across;
  /// True when character spacing divides the letters into words. Some writers show a word of one letter so, together
  /// with those around it: (tak) (e a h) (andle). Others take the spacing back by kerning within each word.
  bool isParted = false;
  /// The gap, as a part of `width`, from which two words are parted.
  double wordGap = kWordGap;
  /// The text that is read in place of this one. The first text of a sequence with "ActualText" has it for the whole
  /// sequence.
  std::optional<std::u16string> replacement;
  /// True when the sequence gives a word or a part of it, letter for letter. Where letters join, the font does not know
  /// them any more.
  bool isSpelled = false;

  /// True when the spacing divides words, as the texts show that are painted before and behind it.
  bool IsPartedBetween(const PlacedText& last, const PlacedText& next) const;
  /// True when kerning takes the character spacing back between some letters.
  bool TakesSpacingBack() const;
  /// Lets letters run across the page when they follow `last` so. Some writers set letters one by one, side by side, in
  /// a font for writing that runs down the page. Does nothing for other texts.
  void GoAcrossBehind(PlacedText* last);

 private:
  void Place();
  /// Returns the place where the letter would begin if it ran across, seen from its origin.
  FloatPoint StartAcross() const;
  void RunAcross(const FloatPoint& start);
  void MeasureExtent();
  bool IsBlank(uint32_t code) const;

  double origin_ = 0;  // of the first character
  double directionX_ = 1;
  double directionY_ = 0;
  /// The scale from text space to the page, along the writing direction. Text of a negative size runs against its
  /// space.
  double scale_ = 0;
};

}  // namespace host
