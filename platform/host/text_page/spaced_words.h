// Titles whose letters stand apart are words all the same. It makes no difference how a writer spaces them out: letter
// by letter, with blanks between them, or by kerning.
#pragma once

#include <limits>
#include <span>
#include <vector>

namespace host {

/// A sign that is painted on the page. Blanks are left out.
struct PaintedSign {
  /// The letter; 0 for a sign that is none, or stands for more than one.
  char16_t letter = 0;
  /// The distance from the end of the sign before, in font sizes. It is infinite when that stands in another line.
  double gap = std::numeric_limits<double>::infinity();
  /// True when the sign has the font and the size of the one before.
  bool isAlike = false;
};

/// Tells for each sign whether its word goes on with the next one, which stands apart.
std::vector<bool> FindSpacedWords(std::span<const PaintedSign> signs);

/// The widest gap within a word, as a multiple of the usual one between letters that stand apart.
inline constexpr double kWidestInWord = 1.6;
/// Returns the gap between most letters. Kerned pairs are narrower, and words stand further apart. `gaps` has at least
/// one element.
double UsualGap(std::vector<double> gaps);

}  // namespace host
