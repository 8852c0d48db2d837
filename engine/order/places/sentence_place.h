// Where a reference, a note or a formula belongs that is a part of a sentence.
#pragma once

#include <vector>

#include "engine/order/pieces/tagged_page.h"

namespace lumarch {

/// Returns the place for a new element of the objects, in that box, among the other words of their sentence, which
/// would have a gap without it. Without a parent when the objects are all of their text, or in none. Content that is
/// not tagged yet belongs to the text that the page shows around it.
TagNodeInsertPos FindPlaceInSentence(const TaggedPage& page, const std::vector<PageObjectLocation>& objects,
                                     const FloatRect& box);

}  // namespace lumarch
