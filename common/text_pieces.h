// Cutting texts into pieces, and small tests of texts.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace accessibility_plugin::CGeneralUtils {

/// The pieces between the separators, without empty ones. For lists in one text: "Article|Annotation".
std::vector<std::u16string> SplitText(std::u16string_view text, char16_t separator);

/// Splits at a separator of several characters and keeps empty pieces, for lists in which the place of a piece counts.
/// Only behind a separator at the end there is no piece.
std::vector<std::u16string> SplitAtEach(std::u16string_view text, std::u16string_view separator);

// These take the '[' off the beginning and the ']' off the end, to read the index in "[12]".
std::string TrimLeadingBrackets(std::string_view text);
std::string TrimTrailingBrackets(std::string_view text);

std::u16string Trim(const std::u16string& text);

/// True when the texts differ at most in the case of the letters A to Z.
bool EqualsNoCaseA(std::string_view a, std::string_view b);

}  // namespace accessibility_plugin::CGeneralUtils
