// Where a font keeps its program: each form has an entry of its own, and most a "Subtype" that names it. A program that
// stands elsewhere opens in forgiving readers only.
#pragma once

#include "platform/host/fonts/font.h"
#include "platform/host/fonts/type1_program.h"
#include "platform/host/pdf/document.h"

namespace host {

/// For a font with a program that can be read.
bool IsInPlace(const QPD_Font& font);
/// Moves the program there; nothing where fonts of that kind cannot have such a program.
void PutInPlace(QPD_Document& document, const QPD_Font& font);
/// Other fonts that share the descriptor keep the program.
void TakeProgramOut(const QPD_Font& font);

/// Belongs to the caller until it is stored.
QPD_Stream* NewType1Stream(const Type1Program& program);

}  // namespace host
