// Titles whose letters stand apart are words all the same. It makes no difference how a writer spaces them out: letter
// by letter, with blanks between them, or by kerning.
#pragma once

#include <limits>
#include <span>
#include <vector>

namespace host {

/// What is painted on the page, blanks left out.
struct PaintedSign {
  /// 0 for what is none, or more than one.
  char16_t letter = 0;
  /// From the end of the sign before, in font sizes; the default where that stands in another line.
  double gap = std::numeric_limits<double>::infinity();
  /// Of the same font and size as the sign before.
  bool isAlike = false;
};

/// For each sign whether its word goes on with the next one, which stands apart.
std::vector<bool> FindSpacedWords(std::span<const PaintedSign> signs);

/// Of the usual gap between letters that stand apart: a wider one divides words.
inline constexpr double kWidestInWord = 1.6;
/// The gap between most letters. Kerned pairs are narrower, words wider apart. `gaps` has one at least.
double UsualGap(std::vector<double> gaps);

}  // namespace host
