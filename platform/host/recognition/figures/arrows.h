// Finds the arrows that lead from one thing to another. A reader sees boxes, frames and lines that they join as one
// drawing.
#pragma once

#include <array>
#include <vector>

#include "platform/host/recognition/page_pieces.h"
#include "platform/host/recognition/words/joined_words.h"

namespace host {

/// One that leads nowhere is left out, such as the sign on a button.
struct Arrow {
  /// At its ends.
  std::array<FloatRect, 2> things;
  /// How many of the page's texts were painted before its tip.
  int textsBefore = 0;
};

/// True for a single straight line that is neither level nor upright.
bool RunsAslant(const Drawing& drawing);

/// `words` are all that is written there.
std::vector<Arrow> FindArrows(const PagePieces& page, const std::vector<JoinedWords>& words);

}  // namespace host
