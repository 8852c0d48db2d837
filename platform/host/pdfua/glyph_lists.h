// What the program of a font holds, as "CharSet" and "CIDSet" of its descriptor list it.
#pragma once

#include <set>
#include <string>
#include <vector>

#include "platform/host/fonts/font.h"

namespace host {

// CIDs have two bytes.
inline constexpr size_t kMostNumbers = 0x10000;

/// The names of its glyphs, without the one for missing characters: every program has that, listed or not.
std::set<std::string> GlyphNames(const QPD_Font& font);
/// By CID, whether the program has a glyph for it.
std::vector<bool> GlyphNumbers(const QPD_Font& font);

/// False for a program that only counts its glyphs: readers disagree about what it holds, whatever a list says.
bool HasGlyphNumbers(const QPD_Font& font);

/// Lists all that the program holds. Older archives ask for the list, so it is taken away only where none is right.
void ListGlyphNames(const QPD_Font& font);
void ListGlyphNumbers(const QPD_Font& font);

}  // namespace host
