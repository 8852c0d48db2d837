// Where the page parts two words by a gap or by the end of a line alone. Whoever reads by the structure gets the
// characters and nothing else, and would hear one word.
#pragma once

#include <span>

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Whether a blank has to be added between two texts of the page that are read one after the other.
bool LacksBlankBetween(const PagePieces& page, int text, int next);
/// Returns the first texts, up to the one that ends the first word: many programs paint letters one by one.
std::span<const int> FirstWord(const PagePieces& page, std::span<const int> texts);
/// Returns the first of the texts that are painted from the left without a gap up to the last one, such as the digits
/// of a number. Signs in front of them don't count: right-to-left text is read on there.
int FirstOfNumber(const PagePieces& page, int last);
/// Whether the text stands on the right of the other one, on its line.
bool StandsBehind(const TextPiece& text, const TextPiece& before);
/// Whether a blank has to be added behind the text, if its paragraph goes on on the next page.
bool LacksBlankAtPageEnd(const PagePieces& page, int text);

}  // namespace host
