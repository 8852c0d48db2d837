// Tells how two lines of text stand to each other.
#pragma once

#include <span>
#include <vector>

#include "platform/host/recognition/lines/layout_line.h"
#include "platform/host/recognition/sentence_judge.h"

namespace host {

/// Whether a sentence runs from one line into the next, as far as small letters tell.
bool IsMidSentence(const LayoutLine& last, const LayoutLine& next);
/// Whether a sentence may run from one line into the next in a script without small letters. No letter tells there, but
/// text is wider than names.
bool MayBeMidSentence(const LayoutLine& last, const LayoutLine& next);
/// Whether a sentence runs over the end of the line into the next one, wherever that stands.
bool RunsOver(const LayoutLine& last, const LayoutLine& next);
/// True when the lines stand below each other.
bool AreStacked(const LayoutLine& upper, const LayoutLine& lower);
/// True for texts of about the same size.
bool AreAlike(const TextLook& a, const TextLook& b);
/// Returns the line as the judge of sentences takes it. Program text has no sentences, so its words are left out.
HeardText HeardTextOf(const LayoutLine& line);
std::vector<HeardText> HeardTextsOf(std::span<const LayoutLine> lines);

}  // namespace host
