// A word that a program has read off a scanned page: where it stands, and what can be said of its letters.
#pragma once

#include <vector>

#include "platform/host/base/matrix.h"
#include "platform/host/text_page/placed_text.h"

namespace host {

/// A text with its place, turned so that it runs from left to right.
struct ScannedWord {
  /// `back` turns the page so that the text runs from left to right.
  ScannedWord(const PlacedText& placed, const Matrix& back);

  const PlacedText* text;
  double x;
  double y;
  /// The length up to the last letter, and that with the blank behind it.
  double length = 0;
  double lengthWithBlank = 0;
  /// The one of these two lengths that the letters are stretched to.
  double extent = 0;
  /// How long the word is in the usual letters, in the size 1.
  double usualLength = 0;
  /// How far the ink of the usual letters reaches below the line, in the size 1. Less than 0 for a dash.
  double depth = -0.25;
  /// The angle of the line that the matrix of the word shows; 0 for words that show none.
  double slope = 0;
  double size = 0;
  /// How much wider the word is than its ink.
  double stretch = 1;
};

/// Words that stand side by side, from left to right.
using ScannedRow = std::vector<ScannedWord*>;

}  // namespace host
