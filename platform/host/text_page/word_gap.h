// How wide a gap must be to part two words. Writers who set no blanks tell words apart by gaps alone, and letters may
// stand apart within a word, too.
#pragma once

#include <span>

namespace host {

struct PlacedText;

/// The least gap between words in most lines, as a part of the font size. It is slightly less than the usual 0.15,
/// since the last bits of a sum would otherwise decide.
inline constexpr double kWordGap = 0.1495;

/// Sets the `wordGap` of texts that are painted in this order. A line is judged by its own spacing.
void MeasureWordGaps(std::span<PlacedText> texts);

}  // namespace host
