// Blanks between the words of tagged text. Whoever reads by the structure gets the characters and nothing else: where
// only a gap or the end of a line parts two words, they would hear one.
#pragma once

#include "engine/tagtree/tag_tree.h"

namespace lumarch {

/// Gives the text of each element the blanks that it lacks, as one edit; pages look the same afterwards. The text of an
/// element is its own with that of the links and spans in it, and for a span that of its paragraph. Figures stay as
/// they are. To be called last in an edit: text objects get other entries, and new ones stand between them.
void SeparateWords(QPD_Document* document, const ITagTree::Nodes& elements);
/// The same for an element that has just got content of one page. Only that page and its neighbours are looked at, so
/// that the time for tagging page after page grows with their number alone.
void SeparateWordsNear(QPD_Document* document, const ITagTree::Node& element, int pageIndex);

}  // namespace lumarch
