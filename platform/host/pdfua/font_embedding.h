// Gives the fourteen standard fonts, also under their other usual names, the program of an installed font with the same
// widths. No glyph moves.
#pragma once

#include "platform/host/pdfua/examination.h"

namespace host {

/// A font stays as it is when the installed one lacks a glyph that is shown, or is not as wide.
void EmbedStandardFonts(QPD_Document& document, const std::vector<Failure>& failures);

}  // namespace host
