// How wide a gap must be to part two words. Writers who set no blanks tell words apart by gaps alone, and letters may
// stand apart within a word, too.
#pragma once

#include <span>

namespace host {

struct PlacedText;

/// Of the font size: a narrower gap parts no words in most lines. It is none of the usual gaps, 0.15 and a sixth, which
/// the last bits of a sum would then decide about.
inline constexpr double kWordGap = 0.158;

/// Sets the `wordGap` of texts that are painted in this order. A line is judged by its own spacing.
void MeasureWordGaps(std::span<PlacedText> texts);

}  // namespace host
