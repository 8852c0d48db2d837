// Text as outlines on a Cairo canvas.
#pragma once

#include <cairo.h>

#include "platform/host/content/frame.h"
#include "platform/host/content/text_entry.h"

namespace host {

/// Adds the characters to the path of the canvas. The matrix leads from text space, with the first one at its origin.
void AddText(cairo_t* cairo, const TextState& state, const std::vector<TextEntry>& entries, const Matrix& matrix);
/// Adds text that clips; the matrix leads from the user space of its frame.
void AddText(cairo_t* cairo, const ClipText& text, const Matrix& matrix);

/// The matrix from glyph space, in parts of the font size, to text space for a character.
Matrix PlaceOf(const TextState& state, const TextEntry& character);

}  // namespace host
