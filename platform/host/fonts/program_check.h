// Damage inside a font program that forgiving readers pass over, and others do not.
#pragma once

#include <string_view>

namespace host {

/// Looks at the dictionaries of a CFF program, the glyph names of a TrueType one and the subroutines of a Type 1 one.
/// True for other forms.
bool OpensEverywhere(std::string_view program);

/// True for a TrueType program with a glyph that is put together from thousands of others: a few that hold each other
/// twice make millions.
bool HasEndlessGlyphs(std::string_view program);

}  // namespace host
