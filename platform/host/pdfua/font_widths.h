// Where the widths of a font's dictionary are not those of its program, the text gets a font with the right ones, and
// kerning that keeps each glyph in its place.
#pragma once

#include "platform/host/pdfua/examination.h"

namespace host {

void RepairWidths(QPD_Document& document, const std::vector<Failure>& failures);

}  // namespace host
