// Where the entries of a text object lie. An entry is a character or kerning, see text_object.h.
#pragma once

#include "platform/interface/types.h"

namespace lumarch {

bool IsKerning(QPD_PageObject* text, int entry);
/// Whether the entry is a character without any visible glyph.
bool IsBlank(QPD_PageObject* text, int entry);
/// Whether only blanks and kerning stand from `first` up to and without `end`.
bool HoldsNothingVisible(QPD_PageObject* text, int first, int end);
/// Whether only kerning stands in the range. True also for an empty range.
bool IsCodelessCharRange(QPD_PageObject* text, int first, int last);

/// Whether the letters have outlines, which spread beyond them.
bool IsStroked(QPD_PageObject* text);

/// What an entry is measured by.
enum class CharacterBox {
  /// The box is as high as the font, so that all characters of a line are alike.
  kFont,
  kGlyph,
};

/// Returns the box around the characters in the space that the matrix leads to, as far as the text's clip shows them;
/// all zero where nothing is to be seen.
FloatRect GetCharRangeBox(QPD_PageObject* text, int first, int last, const FloatMatrix& matrix, CharacterBox box);

}  // namespace lumarch
