// Tells formulas that stand in lines of their own: their parts, numbers, fractions and matrices stand in columns too.
#pragma once

#include <string_view>
#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"

namespace host {

/// Names of functions, such as "cosh", are none.
bool IsLongWord(std::u16string_view word);
/// Says how two things relate, as in "a = b".
bool IsRelation(std::u16string_view word);
/// Such a sign, or a bracket that stands apart from what it encloses.
bool IsFormulaSign(std::u16string_view word);

/// Takes out tall strokes, which are made of the same sign several times, one right above the other. They stand beside
/// the lines and in none of them.
std::vector<TextChunk> TakeStrokes(std::vector<ChunkLine>* lines);
/// The lines go from top to bottom. Running text beside a formula stays.
void DropFormulas(std::vector<ChunkLine>* lines);

}  // namespace host
