// Second codes for a glyph: compact font programs keep them apart from their encoding, where strict readers overlook
// them and find neither glyph nor text.
#pragma once

#include "platform/host/pdfua/used_fonts.h"

namespace host {

/// True when text is shown with such codes and the font itself does not name them.
bool ShowsAddedCodes(const UsedFont& used);
/// Names the glyphs of all used codes in the font's encoding.
void NameCodes(const UsedFont& used);

}  // namespace host
