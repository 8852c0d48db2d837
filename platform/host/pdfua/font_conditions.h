// Conditions about the fonts that show text: embedded, with glyphs that can be found and characters that are known.
#pragma once

#include "platform/host/pdfua/examination.h"

namespace host {

void ExamineFonts(Examination& examination);

/// Corrects the entries around embedded programs, as long as the same glyphs are shown.
void RepairFontEntries(QPD_Document& document, const std::vector<Failure>& failures);
/// Writes "ToUnicode" from what the embedded program knows of its glyphs.
void RepairUnicode(QPD_Document& document, const std::vector<Failure>& failures);

}  // namespace host
