#include "ui/properties/number_text.h"

#include <charconv>
#include <cmath>

#include "common/dialogs/number_input.h"
#include "common/pdf_object_text.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

double ReadNumber(const std::u16string& text) {
  const std::string digits = WideToUtf8(text);
  double number = 0;
  std::from_chars(digits.data() + digits.starts_with('+'), digits.data() + digits.size(), number,
                  std::chars_format::fixed);
  return number;
}

TidiedNumber TidyNumber(int type, const std::u16string& typed) {
  const bool isReal = type == kPdfReal;
  if (const auto check = CGeneralUtils::ValidateNumberInput(typed, isReal); !check.isValid)
    return {{}, check.messageKey ? check.messageKey : u"IDS_STR_INVALID_NUM_VALUE"};
  const double number = ReadNumber(typed);
  if (isReal && number != std::trunc(number)) return {FormatWString(u"%f", number)};
  const std::u16string whole = FormatWString(u"%lld", std::llround(number));
  if (isReal || CGeneralUtils::IsIntInRange(whole)) return {whole};
  return {{}, u"IDS_STR_INT_RANGE"};
}

}  // namespace accessibility_plugin
