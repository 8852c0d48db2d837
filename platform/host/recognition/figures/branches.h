// Finds lines that lead from word to word, as in a tree. A reader sees the words that they join as one drawing.
#pragma once

#include <vector>

#include "platform/host/recognition/figures/arrows.h"
#include "platform/host/recognition/figures/drawn_lines.h"
#include "platform/host/recognition/words/joined_words.h"

namespace host {

/// Finds the lines between words. A slanted line, or two that fork, is enough to tell a drawing. Other lines count only
/// where they lead on from words that are joined already.
std::vector<Arrow> FindBranches(const std::vector<DrawnLine>& lines, const std::vector<JoinedWords>& words);

}  // namespace host
