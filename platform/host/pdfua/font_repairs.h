// Repairs of the entries around font programs. None changes the glyph, the place or the text of a code that is used.
#pragma once

#include "platform/host/pdfua/examination.h"
#include "platform/host/pdfua/used_fonts.h"

namespace host {

/// Corrects encodings, character maps and the lists of what a program holds.
void RepairFontEntries(QPD_Document& document, const std::vector<Failure>& failures);
/// Writes "ToUnicode" by what the embedded program knows of its glyphs.
void RepairUnicode(QPD_Document& document, const std::vector<Failure>& failures);
/// Takes the program out of a font that lacks glyphs for invisible text alone, since such text needs none.
void RepairMissingGlyphs(QPD_Document& document, const std::vector<Failure>& failures);

/// Writes the present texts of the used codes into "ToUnicode", so that the encoding may change.
void KeepTexts(const UsedFont& used);

}  // namespace host
