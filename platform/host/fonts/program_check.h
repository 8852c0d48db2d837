// Damage inside a font program that forgiving readers pass over, and others do not.
#pragma once

#include <string_view>

namespace host {

/// Looks at the dictionaries of a CFF program and the glyph names of a TrueType one. True for other forms.
bool OpensEverywhere(std::string_view program);

}  // namespace host
