// Where a reference, a note or a formula belongs that is a part of a sentence.
#pragma once

#include <vector>

#include "engine/order/pieces/tagged_page.h"

namespace lumarch {

/// For a new element of the objects, in that box: the place among the other words of the sentence, which has a gap
/// without it. Without a parent when it is all of its text, or in none. What is not tagged yet belongs to the text that
/// the page shows around it.
TagNodeInsertPos FindPlaceInSentence(const TaggedPage& page, const std::vector<PageObjectLocation>& objects,
                                     const FloatRect& box);

}  // namespace lumarch
