// Tells by the words of a block and the white around it whether it heads others. Looks are judged in the whole
// document, by `HeadingStyles`.
#pragma once

#include <optional>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "platform/host/recognition/text/text_block.h"

namespace host {

/// Whether the block is a single letter. Such a letter stands over a part of an index, or for the picture of somebody
/// who has none.
bool IsLetterAlone(const TextBlock& block);

/// Whether the block begins with a small letter, if need be behind the number that lines of a program may have.
bool HasSmallBeginning(const TextBlock& block);
/// Whether the text ends in a sum of money, such as "Total 1,204.50" or "Total 12.00 €". A sum below a table heads
/// nothing.
bool EndsInSumOfMoney(std::u16string_view text);
/// Whether the text is a price right below the name of what it is for, such as "30 € a month" below "Basic".
bool IsPriceBelowName(const TextBlock& block);
/// Whether the block is one of several figures that are set in the same letters, such as "24 %", "1.2 million" and "48
/// hours" above the words that say what they count.
bool IsKeyFigure(const TextBlock& block);
/// Whether the text is an equation, such as "c = a + b (1)". Where a heading has a sign among its words, it has one:
/// "The case n = 2".
bool IsEquation(std::u16string_view text);
/// Whether the text is a date with a version, such as "2027-01-04 v1.5", as programs say below their title.
bool IsDatedVersion(std::u16string_view text);

/// Whether the block may name somebody. A single word is none, with a footnote or without: it may be a heading.
bool CanBeName(const TextBlock& block);

/// Whether the text begins with a word for "abstract", alone or in front of the first sentence: "Abstract—We count
/// herons."
bool BeginsAbstract(std::u16string_view text);

/// Whether the text names a figure or a table, and so belongs to it. The name of a box heads the text in the box.
bool BelongsToObject(std::u16string_view text);

/// Whether running text stands above the line. Above a title there is none.
bool HasTextAbove(const LayoutLine& line, std::span<const LayoutLine> lines, const TextLook& body);

/// Whether more white parts the block from what stands above it than from what stands below, or whether it is bold and
/// centred over a paragraph. Returns nothing when no text stands above, or none below.
std::optional<bool> StandsApart(const TextBlock& block, const std::vector<TextBlock>& blocks);

/// Returns the texts that stand again and again at the end of something, such as "Add to basket" on each card of a
/// shop. `isAboveObject` tells for each block whether a table or a figure follows.
std::set<std::u16string> FindButtons(const std::vector<TextBlock>& blocks, const std::vector<bool>& isAboveObject);

/// Returns the paragraph that stands below the block and also below the next one, when that is on the same line, as a
/// short code at the right edge is; otherwise null.
const TextBlock* TextBelowBoth(size_t place, const std::vector<TextBlock>& blocks);

}  // namespace host
