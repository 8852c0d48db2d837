// The numbers of PDF objects as the editors' fields and rows have them.
#pragma once

#include <string>

namespace accessibility_plugin {

/// The value of a sign, digits and a point. 0 for a text that does not begin with these.
double ReadNumber(const std::u16string& text);

struct TidiedNumber {
  /// The number as it is stored: 13 for the integer "12.5", 0.250000 for the real number ".25".
  std::u16string text;
  /// The translation key of what is wrong with the text; null when it is such a number.
  const char16_t* problem = nullptr;
};

/// Tidies what the user has typed for a `kPdfReal` or a `kPdfInteger`.
TidiedNumber TidyNumber(int type, const std::u16string& typed);

}  // namespace accessibility_plugin
