// Finds the arrows that lead from one thing to another. A reader sees boxes, frames and lines that they join as one
// drawing.
#pragma once

#include <array>
#include <vector>

#include "platform/host/recognition/page_pieces.h"
#include "platform/host/recognition/words/joined_words.h"

namespace host {

/// An arrow between two things. An arrow that leads nowhere, such as the sign on a button, is left out.
struct Arrow {
  /// The boxes of the things at its two ends.
  std::array<FloatRect, 2> things;
  /// How many of the page's texts were painted before its tip.
  int textsBefore = 0;
};

/// Whether the drawing is a single straight line that is neither level nor upright.
bool RunsAslant(const Drawing& drawing);

/// Finds arrows and the branches of trees. `words` are all words of the page.
std::vector<Arrow> FindArrows(const PagePieces& page, const std::vector<JoinedWords>& words);

}  // namespace host
