/*
 * Extends the value dialog with a list of types and, for dictionaries, a key field. Choosing a
 * type updates the value field, and OK checks the key before the value. An empty isTaken_ stands
 * for an array: Fill then hides the key field, and Accept skips CheckKey, which would call the
 * empty function.
 */
#include "ui/properties/add_entry_dialog.h"

#include <algorithm>

#include "common/dialogs/number_input.h"
#include "common/translation.h"
#include "platform/kivra/label.h"
#include "ui/properties/number_text.h"

namespace accessibility_plugin {

namespace {

/// The types that a new entry can have, in the order of the list.
constexpr int kValueTypes[] = {kPDFArray, kPDFBoolean, kPDFDictionary, kPdfReal, kPdfInteger, kPDFName, kPDFString};

}  // namespace

void CDlgAddKeyAndValue::Fill() {
  auto& types = Get<Kivra::ComboBox>(u"comboBoxValueType");
  for (const int type : kValueTypes) types.AddItem(CGeneralUtils::GetPdfObjectTypeNames()[type]);
  // The place in kValueTypes is also the index in the list: kPDFName gives 5.
  types.SetCurrentIndex(static_cast<int>(std::ranges::find(kValueTypes, type_) - kValueTypes));
  // Connected after the first selection, so that OnValueTypeChanged does not run for it before the
  // base class has filled its part.
  types.selectionChanged.Connect([this](int index) { OnValueTypeChanged(index); });
  Get<Kivra::Label>(u"labelKey").Show(isTaken_ != nullptr);
  Get<Kivra::Edit>(u"lineEditKey").Show(isTaken_ != nullptr);
  CValueDialog::Fill();
}

void CDlgAddKeyAndValue::OnValueTypeChanged(int index) {
  if (index < 0) return;
  type_ = kValueTypes[index];
  ShowField();
  // Switching to a number type keeps text such as 12 but replaces text such as abc with 0.
  if (IsNumber() && !CGeneralUtils::IsNumberText(GetField().GetText())) GetField().SetText(u"0");
}

bool CDlgAddKeyAndValue::CheckKey() {
  key_ = Get<Kivra::Edit>(u"lineEditKey").GetText();
  if (key_.empty()) return Refuse(u"IDS_STR_KEY_ENTER_INFO");
  if (key_.size() > kLongestName) return Refuse(u"IDS_STR_NAME_LEN_LIMIT");
  if (isTaken_(key_)) return Refuse(u"IDS_STR_DUPLICAT_KEY");
  return true;
}

bool CDlgAddKeyAndValue::CheckValue() {
  value_ = GetEnteredText();
  // A name must have text, while a string may stay empty.
  if (type_ == kPDFName && value_.empty()) return Refuse(u"IDS_STR_VALUE_ENTER_INFO");
  if (type_ == kPDFName && value_.size() > kLongestName) return Refuse(u"IDS_STR_NAME_LEN_LIMIT");
  if (!IsNumber()) return true;
  const TidiedNumber number = TidyNumber(type_, value_);
  value_ = number.text;
  if (!number.problem) return true;
  ShowMessage(Translate(number.problem));
  SetFocusToCtrl(&GetField());
  GetField().SetSel(0, -1);
  return false;
}

bool CDlgAddKeyAndValue::Accept() { return (!isTaken_ || CheckKey()) && CheckValue(); }

}  // namespace accessibility_plugin
