// What the words of a block and the white around it say of whether it heads others. What its look says, the whole
// document tells.
#pragma once

#include <optional>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "platform/host/recognition/text/text_block.h"

namespace host {

/// Over a part of an index, or for the picture of somebody who has none.
bool IsLetterAlone(const TextBlock& block);

/// Behind the number that lines of a program may have.
bool HasSmallBeginning(const TextBlock& block);
/// "Total 1,204.50" or "Total 12.00 €": a sum below a table heads nothing.
bool EndsInSumOfMoney(std::u16string_view text);
/// "2027-01-04 v1.5", as programs say below their title.
bool IsDatedVersion(std::u16string_view text);

/// One word may be a heading, with a footnote or without.
bool CanBeName(const TextBlock& block);

/// Alone or in front of its first sentence: "Abstract—We count herons."
bool BeginsAbstract(std::u16string_view text);

/// What a box is called heads the text in it.
bool BelongsToObject(std::u16string_view text);

/// Does running text stand above the line? Above a title there is none.
bool HasTextAbove(const LayoutLine& line, std::span<const LayoutLine> lines, const TextLook& body);

/// True when more white parts the block from what stands above it than from what stands below, or when it is bold
/// and centred over a paragraph; nothing without one of them.
std::optional<bool> StandsApart(const TextBlock& block, const std::vector<TextBlock>& blocks);

/// What stands again and again at the end of something, such as "Add to basket" on each card of a shop.
/// `isAboveObject`: a table or a figure follows.
std::set<std::u16string> FindButtons(const std::vector<TextBlock>& blocks, const std::vector<bool>& isAboveObject);

/// The paragraph that stands below the block and also below the next one, when that is on the same line, as a short
/// code at the right edge is; otherwise nothing.
const TextBlock* TextBelowBoth(size_t place, const std::vector<TextBlock>& blocks);

}  // namespace host
