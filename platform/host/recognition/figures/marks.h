// Letters, numbers and measures that name what is drawn: the corners of a triangle, the branches of a tree, the axes of
// a curve. Other than words they say nothing without it.
#pragma once

#include <vector>

#include "platform/host/recognition/figures/clusters.h"
#include "platform/host/recognition/words/joined_words.h"

namespace host {

/// Adds the marks around a drawing to it, unless other words stand between. Marks have to stand on more than one side:
/// on one side alone there may be a count or a price beside a sign.
void AddMarks(const std::vector<JoinedWords>& words, std::vector<Cluster>* clusters);

}  // namespace host
