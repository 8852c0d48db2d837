// Tells formulas that stand in lines of their own: their parts, numbers, fractions and matrices stand in columns too.
#pragma once

#include <string_view>
#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"

namespace host {

/// Whether the word is too long for a formula: even names of functions, such as "cosh", are shorter.
bool IsLongWord(std::u16string_view word);
/// Whether the word is a sign that says how two things relate, as in "a = b".
bool IsRelation(std::u16string_view word);
/// Whether the word is such a sign, or a bracket that stands apart from what it encloses.
bool IsFormulaSign(std::u16string_view word);

/// Takes tall strokes out of the lines and returns them. They are made of the same sign several times, one right above
/// the other, and stand beside the lines.
std::vector<TextChunk> TakeStrokes(std::vector<ChunkLine>* lines);
/// Takes formulas out of the lines, which go from top to bottom. Running text beside a formula stays.
void DropFormulas(std::vector<ChunkLine>* lines);

}  // namespace host
