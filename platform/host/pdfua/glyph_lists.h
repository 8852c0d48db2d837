// What the program of a font holds, as "CharSet" and "CIDSet" of its descriptor list it.
#pragma once

#include <set>
#include <string>
#include <vector>

#include "platform/host/fonts/font.h"

namespace host {

// The number of CIDs that two bytes can name.
inline constexpr size_t kMostNumbers = 0x10000;

/// The names of the program's glyphs, without the one for missing characters: every program has that, listed or not.
std::set<std::string> GlyphNames(const QPD_Font& font);
/// Tells for each CID whether the program has a glyph for it.
std::vector<bool> GlyphNumbers(const QPD_Font& font);

/// False for a program that only counts its glyphs: readers disagree about what it holds, whatever a list says.
bool HasGlyphNumbers(const QPD_Font& font);

/// Lists all glyphs of the program. Older archives ask for the list, so it is taken away only when none would be right.
void ListGlyphNames(const QPD_Font& font);
void ListGlyphNumbers(const QPD_Font& font);

}  // namespace host
