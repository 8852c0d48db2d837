/*
 * Fills both the text field and the True/False choice, shows the one that the type needs, and
 * reads the entered text back from the matching control.
 */
#include "ui/properties/value_dialog.h"

#include "platform/kivra/label.h"

namespace accessibility_plugin {

void CValueDialog::Fill() {
  GetField().SetText(value_);
  for (const char16_t* item : {u"True", u"False"}) GetChoice().AddItem(item);
  // Any value other than "True", an empty one included, selects "False".
  GetChoice().SetCurrentIndex(value_ == u"True" ? 0 : 1);
  ShowField();
}

void CValueDialog::ShowField() {
  const bool hasValue = type_ != kPDFArray && type_ != kPDFDictionary;
  Get<Kivra::Label>(u"labelValue").Show(hasValue);
  GetField().Show(hasValue && type_ != kPDFBoolean);
  GetChoice().Show(type_ == kPDFBoolean);
}

std::u16string CValueDialog::GetEnteredText() {
  return type_ == kPDFBoolean ? GetChoice().GetText() : GetField().GetText();
}

}  // namespace accessibility_plugin
