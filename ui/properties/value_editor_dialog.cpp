/*
 * Asks for one value and checks it against its type and a set of forbidden values before it
 * replaces the old one.
 */
#include "ui/properties/value_editor_dialog.h"

#include "common/translation.h"
#include "platform/interface/string_helpers.h"
#include "platform/kivra/label.h"
#include "ui/properties/number_text.h"

namespace accessibility_plugin {

void CDlgValueEditor::SetTexts(std::u16string title, std::u16string label) {
  title_ = std::move(title);
  label_ = std::move(label);
}

void CDlgValueEditor::Forbid(std::set<std::u16string> values, const char16_t* messageKey) {
  forbidden_ = std::move(values);
  forbiddenKey_ = messageKey;
}

void CDlgValueEditor::Fill() {
  if (!title_.empty()) SetWindowTitle(title_);
  if (!label_.empty()) Get<Kivra::Label>(u"labelValue").SetText(label_);
  CValueDialog::Fill();
  if (type_ != kPDFBoolean) SetFocusToCtrl(&GetField());
}

bool CDlgValueEditor::Accept() {
  std::u16string value = GetEnteredText();
  if (value.empty()) return Refuse(u"IDS_STR_VALUE_ENTER_INFO");
  // The limit counts UTF-8 bytes, not characters: 64 letters of two bytes each make 128 and are
  // refused.
  if (type_ == kPDFName && WideToUtf8(value).size() > kLongestName) return Refuse(tooLongKey_);
  if (IsNumber()) {
    const TidiedNumber number = TidyNumber(type_, value);
    if (number.problem) {
      ShowMessage(Translate(number.problem), kButtonsOkCancel);
      return false;
    }
    value = number.text;
  }
  // Compared after tidying, so a number is looked up in the form in which it would be stored.
  if (forbidden_.contains(value)) return Refuse(forbiddenKey_);
  // Reached only when all checks have passed; after a refusal `GetValue` still gives the earlier
  // value.
  value_ = std::move(value);
  return true;
}

}  // namespace accessibility_plugin
