// Numbers that the user types for PDF objects.
#pragma once

#include <string_view>

namespace accessibility_plugin::CGeneralUtils {

/// True for a sign, digits and one point. All of them may be missing but one digit.
bool IsNumberText(std::u16string_view text);

// True when the number fits the range. The text is one that IsNumberText accepts. Only the part in front of the point
// counts, and it may have five or ten characters, the sign included: -12345 is refused.
bool IsIntInRange(std::u16string_view text);
bool IsFloatInRange(std::u16string_view text);

struct NumberCheck {
  bool isValid = false;
  /// Translation key of what to tell the user; null for nothing.
  const char16_t* messageKey = nullptr;
};

/// Checks what was typed into the field of a real number or of an integer.
NumberCheck ValidateNumberInput(std::u16string_view text, bool asFloat);

}  // namespace accessibility_plugin::CGeneralUtils
