// Where a font keeps its program: each form has an entry of its own, and most a "Subtype" that names it. A program that
// stands elsewhere opens in forgiving readers only.
#pragma once

#include "platform/host/fonts/font.h"
#include "platform/host/fonts/type1_program.h"
#include "platform/host/pdf/document.h"

namespace host {

/// True when the program stands in its place. To be asked of a font with a program that can be read.
bool IsInPlace(const QPD_Font& font);
/// Moves the program into its place. Does nothing when fonts of that kind cannot have such a program.
void PutInPlace(QPD_Document& document, const QPD_Font& font);
/// Takes the program out of the font. Other fonts that share the descriptor keep it.
void TakeProgramOut(const QPD_Font& font);

/// Makes a stream of the program, which belongs to the caller until it is stored.
QPD_Stream* NewType1Stream(const Type1Program& program);

}  // namespace host
