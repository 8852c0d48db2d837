// A field of the property sheet.
#pragma once

#include <functional>
#include <string>

#include "common/named_values.h"
#include "platform/kivra/combo_box.h"
#include "platform/kivra/edit.h"

namespace accessibility_plugin {

/// Writes its value when the user leaves the field or picks an entry, but only when the user has changed it. It must
/// stay where it is for as long as its control has a user.
class PropertyField {
 public:
  /// Writes the value. False refuses it: the field shows the former one again.
  using Writer = std::function<bool(const std::u16string& value)>;

  void Bind(Kivra::Edit& edit, Writer writer);
  /// Makes the list the control of the field. The user picks a name, or types a name or any value.
  void Bind(Kivra::ComboBox& list, NamedValues choices, Writer writer);

  /// Shows the value, and drops what the user has typed.
  void Show(const std::u16string& value);
  /// Enables the control. Disabling takes the focus from the field, so that it writes.
  void Enable(bool enable) { control_->Enable(enable); }

 private:
  void Listen(Kivra::BaseGUIObject& control, Writer writer);
  void Commit();
  const std::u16string& GetText() const { return edit_ ? edit_->GetText() : list_->GetText(); }

  Kivra::BaseGUIObject* control_ = nullptr;
  // The control; one of the two is null.
  Kivra::Edit* edit_ = nullptr;
  Kivra::ComboBox* list_ = nullptr;
  NamedValues choices_;
  Writer writer_;
  std::u16string value_;
  std::u16string shownText_;
};

}  // namespace accessibility_plugin
