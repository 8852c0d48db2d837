// What all dialogs and tree panels of the plug-in have in common: a layout of the plug-in, a name by which they are
// found, controls by name, and questions that mind that the document may close while they wait.
#pragma once

#include <map>
#include <memory>
#include <string>

#include "platform/interface/message_box.h"
#include "platform/kivra/button_box.h"
#include "platform/kivra/dialog.h"
#include "platform/kivra/file_dialog.h"

namespace accessibility_plugin {

class CDialogBase : public Kivra::Dialog {
 protected:
  /// `layout` is the name of the layout file, "dlg_createartifact.ui.qx"; the dialog is named "dlg_createartifact".
  /// `style` is added to that of all dialogs.
  CDialogBase(const std::u16string& layout, HWND parent, uint32_t style);

  /// Tells the user something, or asks. Answers a `MessageAnswer`, 0 when the active document has closed meanwhile.
  int ShowMessage(const std::u16string& text, MessageButtons buttons = kButtonOk, MessageIcon icon = kIconNotice);
  /// Asks for a path, see `Kivra::FileDialog`. A path to save to is asked for again until it can be written. Empty when
  /// the user cancelled, and when the active document has closed meanwhile.
  std::u16string AskForFile(Kivra::FileDialogType type, const std::u16string& name, const std::u16string& filter);
  /// Tells the user that the editor cannot do what he wants.
  void ShowFailure();

  /// The control of that name. When a damaged layout lacks it, a control that nobody sees.
  template <class Control>
  Control& Get(const char16_t* name) {
    if (const auto control = GetElement<Control>(name)) return *control;
    auto& control = missing_[name];
    if (!control) control = std::make_shared<Control>(static_cast<Kivra::KIVObject*>(nullptr));
    return static_cast<Control&>(*control);
  }

  /// Another owner of this object, which keeps it alive when all others let go. Empty unless it has shared owners.
  template <class Derived>
  std::shared_ptr<Derived> Hold() {
    return std::static_pointer_cast<Derived>(weak_from_this().lock());
  }

 private:
  std::map<std::u16string, std::shared_ptr<Kivra::BaseGUIObject>> missing_;
};

}  // namespace accessibility_plugin
