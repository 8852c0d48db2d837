// Repairs of the entries around font programs. None changes the glyph, the place or the text of a code that is used.
#pragma once

#include "platform/host/pdfua/examination.h"
#include "platform/host/pdfua/used_fonts.h"

namespace host {

/// Corrects encodings, character maps and the lists of what a program holds.
void RepairFontEntries(QPD_Document& document, const std::vector<Failure>& failures);
/// Writes "ToUnicode" from what the embedded program knows of its glyphs.
void RepairUnicode(QPD_Document& document, const std::vector<Failure>& failures);
/// Text that nobody sees needs no program, so it does without one that lacks its glyphs.
void RepairMissingGlyphs(QPD_Document& document, const std::vector<Failure>& failures);

/// Writes into "ToUnicode" what the used codes said when the font was read, so that its encoding may change.
void KeepTexts(const UsedFont& used);

}  // namespace host
