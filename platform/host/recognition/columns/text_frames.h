// Frames and coloured boxes with text on them, such as a note, a card, or program text with its button. What stands in
// one is read in one go.
#pragma once

#include <vector>

#include "platform/host/recognition/columns/page_part.h"
#include "platform/host/recognition/lines/layout_line.h"

namespace host {

/// Returns the frames with several of the lines, the largest first. No line runs over their edges.
std::vector<FloatRect> FindTextFrames(const PagePieces& page, const std::vector<LayoutLine>& lines);

/// Adds the frames that are drawn line by line.
std::vector<FloatRect> FindAllFrames(const PagePieces& page, std::vector<FloatRect> frames,
                                     const std::vector<LayoutLine>& lines);

/// Sets `isFramed` for the lines in a frame, or between two rules. `frames` has to hold all frames.
void MarkFramed(const std::vector<FloatRect>& frames, std::vector<LayoutLine>* lines);

/// Moves all that stands in a frame to where most of it is read. The parts go in the order of reading, and the text
/// runs from the left.
void KeepFramesWhole(const std::vector<FloatRect>& frames, std::vector<PagePart>* parts);

}  // namespace host
