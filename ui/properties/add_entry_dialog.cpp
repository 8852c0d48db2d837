#include "ui/properties/add_entry_dialog.h"

#include <iterator>

#include "common/dialogs/number_input.h"
#include "common/pdf_object_text.h"
#include "platform/interface/types.h"
#include "platform/kivra/combo_box.h"
#include "platform/kivra/edit.h"
#include "ui/properties/value_input.h"

namespace accessibility_plugin {

namespace {

constexpr int kTypes[] = {kPDFArray, kPDFBoolean, kPDFDictionary, kPdfReal, kPdfInteger, kPDFName, kPDFString};
constexpr int kFirstChoice = 5;

}  // namespace

void CDlgAddKeyAndValue::Fill() {
  auto& types = Get<Kivra::ComboBox>(u"comboBoxValueType");
  for (const int type : kTypes) types.AddItem(CGeneralUtils::GetPdfObjectTypeNames()[type]);
  types.SetCurrentIndex(kFirstChoice);
  types.selectionChanged.Connect([this](int) { ShowField(); });
  auto& choice = Get<Kivra::ComboBox>(u"comboBoxValue");
  for (const char16_t* item : {u"True", u"False"}) choice.AddItem(item);
  choice.SetCurrentIndex(1);
  Get<Kivra::Edit>(u"lineEditKey").Show(isTaken_ != nullptr);
  ShowField();
}

void CDlgAddKeyAndValue::ShowField() {
  const int index = Get<Kivra::ComboBox>(u"comboBoxValueType").GetCurrentIndex();
  type_ = index < 0 ? kPDFName : kTypes[index];
  auto& edit = Get<Kivra::Edit>(u"lineEditValue");
  const bool isContainer = type_ == kPDFArray || type_ == kPDFDictionary;
  edit.Show(!isContainer && type_ != kPDFBoolean);
  Get<Kivra::ComboBox>(u"comboBoxValue").Show(type_ == kPDFBoolean);
  const bool isNumber = type_ == kPdfReal || type_ == kPdfInteger;
  if (isNumber && !CGeneralUtils::IsNumberText(edit.GetText())) edit.SetText(u"0");
}

bool CDlgAddKeyAndValue::CheckKey() {
  if (!isTaken_) return true;
  key_ = Get<Kivra::Edit>(u"lineEditKey").GetText();
  ValueProblem problem;
  if (key_.empty()) {
    problem = {u"IDS_STR_KEY_ENTER_INFO"};
  } else if (key_.size() > kLongestName) {
    problem = {u"IDS_STR_NAME_LEN_LIMIT"};
  } else if (isTaken_(key_)) {
    problem = {u"IDS_STR_DUPLICAT_KEY"};
  }
  ShowProblem(GetHandle(), problem);
  return !problem.messageKey;
}

bool CDlgAddKeyAndValue::Accept() {
  if (!CheckKey()) return false;
  value_.clear();
  if (type_ == kPDFArray || type_ == kPDFDictionary) return true;
  ValueProblem problem;
  const std::u16string typed = type_ == kPDFBoolean ? Get<Kivra::ComboBox>(u"comboBoxValue").GetText()
                                                    : Get<Kivra::Edit>(u"lineEditValue").GetText();
  const auto value = TidyValue(type_, typed, problem);
  if (value) value_ = *value;
  ShowProblem(GetHandle(), problem);
  return value.has_value();
}

}  // namespace accessibility_plugin
