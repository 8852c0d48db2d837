/*
 * Measures a word while walking over its entries: its place and slope come from the matrix, its
 * real length from the advances, and its usual length and depth from the letters in Helvetica.
 * Comparing the real length with the usual one later tells the size of the letters.
 */
#include "platform/host/recognition/scans/scanned_word.h"

#include <algorithm>
#include <cmath>
#include <string_view>
#include <utility>

#include "platform/host/content/shown_text.h"
#include "platform/host/fonts/font.h"
#include "platform/host/fonts/standard_font.h"
#include "platform/interface/blank_text.h"

namespace host {

namespace {

/// How far the ink of a letter reaches below the line, in the size 1.
double DepthOf(char16_t letter) {
  constexpr std::u16string_view kDeep = u"gjpqyç,;()[]{}|/_";
  constexpr std::u16string_view kHigh = u"-\u2013\u2014=~\u2022";
  if (kDeep.find(letter) != kDeep.npos) return 0.21;
  return kHigh.find(letter) != kHigh.npos ? -0.25 : 0;
}

}  // namespace

ScannedWord::ScannedWord(const PlacedText& placed, const Matrix& back) : text(&placed) {
  const TextObject& object = *placed.object;
  const Matrix matrix = object.PreciseMatrix() * placed.placement * back;
  x = matrix.e;
  y = matrix.f;
  slope = std::atan2(matrix.b, matrix.a);
  static const StandardFont& usual = StandardFont::Find("Helvetica", 0);
  const std::vector<TextEntry>& entries = object.Entries();
  double blanks = 0;
  const auto isTakenBack = [&](size_t i) {
    // A blank of advance 0.3 counts as taken back when the kerning right behind it shifts by less
    // than -0.15.
    return i + 1 < entries.size() && entries[i + 1].IsKerning() &&
           KerningShift(object.State(), entries[i + 1].position) < -placed.AdvanceOf(static_cast<int>(i)) / 2;
  };
  for (int i = 0; i < static_cast<int>(entries.size()); ++i) {
    if (entries[i].IsKerning()) continue;
    const std::u16string letters = object.State().font->Unicode(entries[i].code);
    const bool isBlank = IsBlank(letters);
    // Tagging puts blanks between words that take no room.
    if (isBlank && isTakenBack(i)) continue;
    lengthWithBlank = placed.EndOf(i) - placed.StartOf(0);
    if (isBlank) {
      // Blanks wait here until a letter follows, so in "a b " the first counts towards the usual
      // length and the last doesn't.
      blanks += usual.Width(u' ');
      continue;
    }
    length = lengthWithBlank;
    usualLength += std::exchange(blanks, 0);
    for (const char16_t letter : letters) {
      usualLength += usual.Width(letter);
      // The deepest letter decides; only a word made up of dashes and the like stays at -0.25.
      depth = std::max(depth, DepthOf(letter));
    }
  }
  usualLength /= 1000;
}

}  // namespace host
