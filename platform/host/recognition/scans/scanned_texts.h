// What a program has read off a scanned page and laid invisibly over the picture. Such text finds the right words for a
// search, and no more: its sizes are guesses, words are stretched until they fit, and the sheet may have lain aslant on
// the glass. Seen from here it lies as if somebody had set it: level, in rows, in the few sizes that the page has.
#pragma once

#include <span>
#include <unordered_map>

#include "platform/host/base/matrix.h"
#include "platform/host/text_page/placed_text.h"

namespace host {

struct ScannedText {
  /// Leads from text space to the page.
  Matrix matrix;
  /// The size of the letters on the page.
  double size = 0;
  /// Whether the letters were stretched together with the blank behind them.
  bool coversBlank = false;
};

class ScannedTexts {
 public:
  /// Lays out all texts of a page. `center` is the point that stays where it is when the page is laid straight.
  ScannedTexts(std::span<const PlacedText> texts, const FloatPoint& center);

  /// Returns null for text that is seen.
  const ScannedText* Find(const PlacedText& text) const;
  /// How far the sheet lies aslant, against the clock.
  double Slant() const { return slant_; }

 private:
  std::unordered_map<const TextObject*, ScannedText> texts_;
  double slant_ = 0;
};

}  // namespace host
