// A word that a program has read off a scanned page: where it stands, and what can be said of its letters.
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
  /// The one of both that its letters are stretched to.
  double extent = 0;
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

/// What stands side by side, from left to right.
using ScannedRow = std::vector<ScannedWord*>;

}  // namespace host
