// Tells what the text goes on around: footnotes, captions, boxes and pulled quotes.
#pragma once

#include <vector>

#include "platform/host/recognition/text/text_block.h"

namespace host {

/// Sets `isNote` for the footnotes among the blocks of a page.
void FindNotes(const TextLook& body, std::vector<TextBlock>* blocks);

/// Sets `isSmallPrint` for texts right below a table or a figure that are in small letters or amid a sentence, and
/// `isBehindObject` for all texts behind one. `objects` are the tables and figures of the page.
void FindCaptions(const TextLook& body, const std::vector<FloatRect>& objects, std::vector<TextBlock>* blocks);

/// Sets `isAside` for boxes beside the text and for pulled quotes.
void FindAsides(const TextLook& body, std::vector<TextBlock>* blocks);

}  // namespace host
