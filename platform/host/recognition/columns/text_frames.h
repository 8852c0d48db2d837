// Frames and coloured boxes with text on them, such as a note, a card, or program text with its button. What stands in
// one is read in one go.
#pragma once

#include <vector>

#include "platform/host/recognition/columns/page_part.h"
#include "platform/host/recognition/lines/layout_line.h"

namespace host {

/// Those with several of the lines, the widest first. No line runs over their edges.
std::vector<FloatRect> FindTextFrames(const PagePieces& page, const std::vector<LayoutLine>& lines);

/// With those that are drawn line by line.
std::vector<FloatRect> FindAllFrames(const PagePieces& page, std::vector<FloatRect> frames,
                                     const std::vector<LayoutLine>& lines);

/// Sets `isFramed`, also for what stands between two rules. Takes all frames.
void MarkFramed(const std::vector<FloatRect>& frames, std::vector<LayoutLine>* lines);

/// Puts all that stands in a frame where most of it is read. The parts go in the order of reading, and the text runs
/// from the left.
void KeepFramesWhole(const std::vector<FloatRect>& frames, std::vector<PagePart>* parts);

}  // namespace host
