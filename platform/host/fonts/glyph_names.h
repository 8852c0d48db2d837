// What glyph names say: "Aacute", "f_f_i", "uni0041", "u1F600", "a.alt".
#pragma once

#include <string>
#include <string_view>

namespace host {

/// True for a name of the list that all readers share.
bool IsListedGlyphName(std::string_view name);
/// The text of a glyph name; empty for a name that says nothing about text (".notdef", "g17").
std::u16string TextOfGlyphName(std::string_view name);
/// The text of a name in a font of dingbats, where "a4" and the like are names too.
std::u16string TextOfDingbat(std::string_view name);

}  // namespace host
