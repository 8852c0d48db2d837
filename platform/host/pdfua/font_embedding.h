// Mends fonts without a program that every reader can open. No glyph moves.
#pragma once

#include "platform/host/pdfua/examination.h"

namespace host {

/// Repairs the entry of a font program that stands in a wrong place. The fourteen standard fonts, also under their
/// other usual names, get the program of an installed font with the same widths, unless it lacks a glyph that is shown.
void RepairPrograms(QPD_Document& document, const std::vector<Failure>& failures);

}  // namespace host
