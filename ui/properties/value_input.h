// What the user types for a value of a PDF object, checked and tidied.
#pragma once

#include <optional>
#include <string>

#include "platform/windows/types.h"

namespace accessibility_plugin {

/// Names may have as many bytes in UTF-8.
inline constexpr size_t kLongestName = 127;

/// What went wrong, as a translation key.
struct ValueProblem {
  const char16_t* messageKey = nullptr;
  bool isNumber = false;
};

/// The text as the editors show a value of that type: for an integer "12.5" gives 13, for a real number ".25" gives
/// 0.250000. Empty for what cannot be such a value; `problem` says why.
std::optional<std::u16string> TidyValue(int type, const std::u16string& text, ValueProblem& problem);

/// Tells the user, with the dialog as owner.
void ShowProblem(HWND dialog, const ValueProblem& problem);

}  // namespace accessibility_plugin
