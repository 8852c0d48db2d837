// Finds lines that lead from word to word, as in a tree. A reader sees the words that they join as one drawing.
#pragma once

#include <vector>

#include "platform/host/recognition/figures/arrows.h"
#include "platform/host/recognition/figures/drawn_lines.h"
#include "platform/host/recognition/words/joined_words.h"

namespace host {

/// A line that runs aslant, or two that fork, tell that there is a drawing. Others are only found where they lead on
/// from its words.
std::vector<Arrow> FindBranches(const std::vector<DrawnLine>& lines, const std::vector<JoinedWords>& words);

}  // namespace host
