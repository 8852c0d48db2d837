#include "common/dialogs/number_input.h"

#include <charconv>
#include <string>

#include "platform/interface/application_extension.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin::CGeneralUtils {

namespace {

/// True when the part in front of the point has at most `maximumLength` characters and lies within the bounds. Without
/// digits it counts as 0.
bool IsIntegerPartWithin(std::u16string_view text, size_t maximumLength, int64_t minimum, int64_t maximum) {
  const std::string integer = WideToUtf8(text.substr(0, text.find(u'.')));
  if (integer.size() > maximumLength) return false;
  int64_t value = 0;
  std::from_chars(integer.data() + integer.starts_with('+'), integer.data() + integer.size(), value);
  return value >= minimum && value <= maximum;
}

}  // namespace

bool IsNumberText(std::u16string_view text) {
  if (text.starts_with(u'+') || text.starts_with(u'-')) text.remove_prefix(1);
  int digits = 0, points = 0;
  for (const char16_t c : text) {
    if (c >= u'0' && c <= u'9') {
      ++digits;
    } else if (c != u'.' || ++points > 1) {
      return false;
    }
  }
  return digits > 0;
}

bool IsIntInRange(std::u16string_view text) { return IsIntegerPartWithin(text, 5, INT16_MIN, INT16_MAX); }

bool IsFloatInRange(std::u16string_view text) {
  // Both bounds are allowed, though the upper one is no 32-bit integer any more.
  return IsIntegerPartWithin(text, 10, INT32_MIN, int64_t{INT32_MAX} + 1);
}

NumberCheck ValidateNumberInput(std::u16string_view text, bool asFloat) {
  const std::u16string typed(text);
  const std::u16string normalized = HostText(AppExtNormalizeNumber, typed.c_str(), 1, 0);
  if (normalized.empty()) return {};
  if (!IsNumberText(typed)) return {.messageKey = u"IDS_STR_INVALID_NUM_VALUE"};
  if (!asFloat && !IsIntInRange(typed)) return {.messageKey = u"IDS_STR_INT_RANGE"};
  if (asFloat && !IsNumberText(normalized)) return {};
  if (asFloat && !IsFloatInRange(normalized)) return {.messageKey = u"IDS_STR_FLOAT_RANGE"};
  return {.isValid = true};
}

}  // namespace accessibility_plugin::CGeneralUtils
