#include "ui/properties/value_editor_dialog.h"

#include "platform/interface/types.h"
#include "platform/kivra/combo_box.h"
#include "platform/kivra/edit.h"
#include "platform/kivra/label.h"
#include "ui/properties/value_input.h"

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
  auto& edit = Get<Kivra::Edit>(u"lineEditValue");
  auto& choice = Get<Kivra::ComboBox>(u"comboBoxValue");
  edit.SetText(value_);
  for (const char16_t* item : {u"True", u"False"}) choice.AddItem(item);
  choice.SetCurrentIndex(value_ == u"True" ? 0 : 1);
  edit.Show(type_ != kPDFBoolean);
  choice.Show(type_ == kPDFBoolean);
  if (type_ != kPDFBoolean) SetFocusToCtrl(&edit);
}

bool CDlgValueEditor::Accept() {
  const std::u16string typed = type_ == kPDFBoolean ? Get<Kivra::ComboBox>(u"comboBoxValue").GetText()
                                                    : Get<Kivra::Edit>(u"lineEditValue").GetText();
  ValueProblem problem;
  std::optional<std::u16string> value;
  if (typed.empty()) {
    problem = {u"IDS_STR_VALUE_ENTER_INFO"};
  } else {
    value = TidyValue(type_, typed, problem);
    if (!value && tooLongKey_) problem = {tooLongKey_};
  }
  if (value && forbidden_.contains(*value)) problem = {forbiddenKey_};
  if (problem.messageKey || !value) {
    ShowProblem(GetHandle(), problem);
    return false;
  }
  value_ = *value;
  return true;
}

}  // namespace accessibility_plugin
