/*
 * Turns typed text into the form that the editors show, or names the problem as a translation key
 * that `ShowProblem` puts before the user.
 */
#include "ui/properties/value_input.h"

#include <charconv>
#include <cmath>

#include "common/dialogs/number_input.h"
#include "common/pdf_object_text.h"
#include "common/translation.h"
#include "platform/interface/application_extension.h"
#include "platform/interface/message_box.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

namespace {

std::optional<std::u16string> TidyNumber(const std::u16string& text, bool isReal, ValueProblem& problem) {
  if (const auto check = CGeneralUtils::ValidateNumberInput(text, isReal); !check.isValid) {
    problem = {check.messageKey, true};
    return std::nullopt;
  }
  const std::string digits = WideToUtf8(HostText(AppExtNormalizeNumber, text.c_str(), 1, 0));
  double value = 0;
  // `std::from_chars` does not accept a leading plus sign, so it is skipped.
  std::from_chars(digits.data() + (digits.starts_with('+') ? 1 : 0), digits.data() + digits.size(), value);
  // A real number keeps six decimals only if it has a fraction: "2.5" gives 2.500000, while "3.0"
  // goes on and gives 3.
  if (isReal && value != std::trunc(value)) return FormatWString(u"%f", value);
  // Halves are rounded away from zero, so "-2.5" gives -3 for an integer.
  const std::u16string whole = FormatWString(u"%lld", std::llround(value));
  if (isReal || CGeneralUtils::IsIntInRange(whole)) return whole;
  problem = {u"IDS_STR_INT_RANGE", true};
  return std::nullopt;
}

}  // namespace

std::optional<std::u16string> TidyValue(int type, const std::u16string& text, ValueProblem& problem) {
  if (type == kPdfReal || type == kPdfInteger) return TidyNumber(text, type == kPdfReal, problem);
  if (type == kPDFName && text.empty()) problem = {u"IDS_STR_VALUE_ENTER_INFO"};
  if (type == kPDFName && WideToUtf8(text).size() > kLongestName) problem = {u"IDS_STR_ROLE_MAP_NAME_LENTH_LIMIT"};
  // Callers must pass an empty `problem`: a key left in it from before would refuse a valid text
  // here.
  if (problem.messageKey) return std::nullopt;
  return text;
}

void ShowProblem(HWND dialog, const ValueProblem& problem) {
  if (!problem.messageKey) return;
  MessageBoxShow(Translate(problem.messageKey).c_str(), problem.isNumber ? kButtonsOkCancel : kButtonOk, kIconNotice,
                 u"", nullptr, dialog);
}

}  // namespace accessibility_plugin
