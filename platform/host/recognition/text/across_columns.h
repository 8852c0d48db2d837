// Tells whether a text goes on at the top of the next column or page, or below what stands amid its column.
#pragma once

#include <string_view>
#include <vector>

#include "platform/host/recognition/text/text_block.h"

namespace host {

class LineBreaking;

/// True when the first line of `rest`, which begins a page or column, can be the next one of the block, which ends the
/// one before.
bool GoesOnAcross(const TextBlock& block, const TextBlock& rest, const LineBreaking& breaking);

/// Whether the block is a single line below others of its column, as the first one of a paragraph whose rest stands
/// elsewhere.
bool BeginsAtFoot(const TextBlock& block);

/// Whether the text has a full stop, at its end or before. Texts without one are mostly labels, and don't go on
/// elsewhere.
bool HasStop(std::u16string_view text);

/// Joins both parts of each paragraph between which something else stands, such as notes, a box or a picture with its
/// caption. That is then heard behind the paragraph. The blocks are in reading order, and `objects` are the places of
/// tables and figures.
void JoinParted(const std::vector<FloatRect>& objects, const LineBreaking& breaking, std::vector<TextBlock>* blocks);

}  // namespace host
