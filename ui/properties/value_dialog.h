// The base of the dialogs that ask for the value of a PDF object: a field for a text, and in its place a choice for a
// boolean. Types are those of `EditedEntry`.
#pragma once

#include <string>

#include "common/dialogs/modal_dialog.h"
#include "common/pdf_object_text.h"
#include "platform/kivra/combo_box.h"
#include "platform/kivra/edit.h"

namespace accessibility_plugin {

/// The most characters that PDF allows in a name.
inline constexpr size_t kLongestName = 127;

class CValueDialog : public CModalDialog {
 public:
  // The type and the value that the user entered, as `EditedEntry` takes them.
  int GetType() const { return type_; }
  const std::u16string& GetValue() const { return value_; }

 protected:
  CValueDialog(const std::u16string& layout, HWND parent, int type, std::u16string value)
      : CModalDialog(layout, parent), type_(type), value_(std::move(value)) {}

  /// Shows the value that the dialog was made with.
  void Fill() override;
  /// Shows what the type needs: the field, the choice, or for an array and a dictionary neither.
  void ShowField();
  Kivra::Edit& GetField() { return Get<Kivra::Edit>(u"lineEditValue"); }
  /// The text in the field, or the choice that is shown in its place.
  std::u16string GetEnteredText();
  bool IsNumber() const { return type_ == kPdfReal || type_ == kPdfInteger; }

  int type_;
  std::u16string value_;

 private:
  Kivra::ComboBox& GetChoice() { return Get<Kivra::ComboBox>(u"comboBoxValue"); }
};

}  // namespace accessibility_plugin
