// Finds frames that are drawn line by line.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Returns the places between two rules of one length. Many frames have no sides.
std::vector<FloatRect> FindDrawnFrames(const std::vector<Rule>& rules);

}  // namespace host
