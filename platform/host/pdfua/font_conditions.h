// Conditions about the fonts that show text: embedded, with glyphs that can be found and characters that are known.
#pragma once

#include <optional>
#include <string_view>

#include "platform/host/fonts/font.h"
#include "platform/host/pdfua/examination.h"

namespace host {

void ExamineFonts(Examination& examination);

/// The writing direction that a character map sets itself; -1 when it sets none.
int DirectionIn(std::string_view map);
/// The width of the code in the font's program, if the dictionary gives another one.
std::optional<float> DifferingWidth(const QPD_Font& font, uint32_t code);

}  // namespace host
