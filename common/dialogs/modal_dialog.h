// The base of the plug-in's modal dialogs.
//
//   CDlg_CreateArtifact dialog(parent);
//   if (dialog.Run()) Use(dialog.GetType(), dialog.GetEdges());
//
// A dialog is about the document that is active when it is made, and ends when that one closes.
//
// A dialog fills its controls in `Fill`, connects those that must answer at once, and reads them back in `Accept`. What
// the user chose is read from the dialog afterwards. `ui/properties/create_artifact_dialog.h` is a good one to copy.
#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/document/document_record.h"
#include "platform/interface/message_box.h"
#include "platform/kivra/dialog.h"
#include "platform/kivra/message_box.h"

namespace accessibility_plugin {

class CModalDialog : public Kivra::Dialog {
 public:
  /// `layout` is the name of the layout file, "dlg_createartifact.ui.qx"; `buttons` that of its box with OK and Cancel.
  CModalDialog(const std::u16string& layout, HWND parent, const char16_t* buttons = u"buttonBox");

  /// Shows the dialog until the user is done with it. True when that was with OK.
  bool Run();

 protected:
  /// The controls are there; nothing is shown yet.
  virtual void Fill() {}
  /// OK was pressed. False keeps the dialog open, after it has told the user why.
  virtual bool Accept() { return true; }

  /// Tells the user something, or asks. Answers a `MessageAnswer`, 0 when the document has closed meanwhile.
  int ShowMessage(const std::u16string& text, MessageButtons buttons = kButtonOk, MessageIcon icon = kIconNotice);
  /// Asks for a path, see `Kivra::FileDialog`. Empty when the user cancelled, and when the document has closed
  /// meanwhile.
  std::u16string AskForFile(Kivra::FileDialogType type, const std::u16string& name, const std::u16string& filter);
  /// The editor cannot do what the user wants.
  void ShowFailure();

  /// The control of that name. For one that a damaged layout lacks, a control that nobody sees.
  template <class Control>
  Control& Get(const char16_t* name) {
    if (const auto control = GetElement<Control>(name)) return *control;
    auto& control = missing_[name];
    if (!control) control = std::make_shared<Control>(static_cast<Kivra::KIVObject*>(nullptr));
    return static_cast<Control&>(*control);
  }

 private:
  bool InitializeControls() final;

  lumarch::DocumentReference document_;
  const char16_t* buttons_;
  std::map<std::u16string, std::shared_ptr<Kivra::BaseGUIObject>> missing_;
};

}  // namespace accessibility_plugin
