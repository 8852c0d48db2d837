// The numbers of PDF objects as the editors' fields and rows have them.
#pragma once

#include <string>

namespace accessibility_plugin {

/// Of a sign, digits and a point. 0 for a text that does not begin so.
double ReadNumber(const std::u16string& text);

struct TidiedNumber {
  /// For an integer "12.5" gives 13, for a real number ".25" gives 0.250000.
  std::u16string text;
  /// The translation key of why it is no such number; null when it is one.
  const char16_t* problem = nullptr;
};

/// What the user has typed for a `kPdfReal` or a `kPdfInteger`.
TidiedNumber TidyNumber(int type, const std::u16string& typed);

}  // namespace accessibility_plugin
