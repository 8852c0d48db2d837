/*
 * Adds the outlines of characters to the current path of a canvas, which the caller then paints or
 * clips. Clipping text is first read into entries and then takes the same way as other text.
 */
#include "platform/host/drawing/text_path.h"

#include "platform/host/content/shown_text.h"
#include "platform/host/drawing/glyphs.h"
#include "platform/host/drawing/path_drawing.h"
#include "platform/host/fonts/font.h"

namespace host {

Matrix PlaceOf(const TextState& state, const TextEntry& character) {
  Matrix place{state.size, 0, 0, state.size, character.position, 0};
  if (!state.font->IsVertical()) return place;
  const FloatPoint origin = state.font->VerticalOrigin(character.code);
  // Puts the vertical origin of the glyph on the writing line. At size 10 and position 0, an
  // origin of (500, 880) moves the glyph by (-5, -8.8).
  place.e = -origin.x * state.size / 1000;
  place.f = character.position - origin.y * state.size / 1000;
  return place;
}

void AddText(cairo_t* cairo, const TextState& state, const std::vector<TextEntry>& entries, const Matrix& matrix) {
  // PlaceOf uses the font unchecked, so text without one stops here.
  if (!state.font) return;
  for (const TextEntry& entry : entries)
    if (!entry.IsKerning()) AddPath(cairo, OutlineOf(*state.font, entry.code), PlaceOf(state, entry) * matrix);
}

void AddText(cairo_t* cairo, const ClipText& text, const Matrix& matrix) {
  const ShownText shown = ReadShownText(text.show.View(), text.state);
  AddText(cairo, text.state, shown.entries, StartOf(text.state, shown.start) * text.matrix * matrix);
}

}  // namespace host
