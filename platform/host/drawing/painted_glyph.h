// Type 3 fonts, whose glyphs are contents of their own.
#pragma once

#include <cstdint>

#include "platform/host/content/form.h"

namespace host {

/// What the font paints for a code, in its own space; null when it has no such glyph. `resources` are those of the
/// page, for fonts without any.
const QPD_Form* PaintedGlyph(QPD_Document* document, QPD_Dictionary* font, uint32_t code, QPD_Dictionary* resources);

}  // namespace host
