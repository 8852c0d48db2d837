// Finds the legends of charts: the names of their colours, each behind a little square.
#pragma once

#include <vector>

#include "platform/host/recognition/words/joined_words.h"

namespace host {

/// Whether a small sign stands right in front of the words, as in a legend.
bool HasKey(const PagePieces& page, const JoinedWords& words);

/// Makes the boxes of the charts reach over their legends, however far these stand, unless other words stand between.
void AddLegends(const PagePieces& page, const std::vector<JoinedWords>& words, std::vector<FloatRect>* charts);

}  // namespace host
