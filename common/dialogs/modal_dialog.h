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

#include <string>

#include "common/dialogs/dialog_base.h"
#include "engine/document/document_record.h"

namespace accessibility_plugin {

class CModalDialog : public CDialogBase {
 public:
  /// OK and Cancel are the buttons of the layout that Return and Escape press.
  CModalDialog(const std::u16string& layout, HWND parent);

  /// Shows the dialog until the user is done with it. True when that was with OK.
  bool Run();

 protected:
  /// Fills the controls. They are there, but nothing is shown yet.
  virtual void Fill() {}
  /// Reads the controls when OK was pressed. False keeps the dialog open, after it has told the user why.
  virtual bool Accept() { return true; }

  /// For `Accept`: tells the user the text of that translation key, and answers false.
  bool Refuse(const char16_t* messageKey);

  /// The document that the dialog is about; null once it has closed.
  QPD_Document* GetSubjectDocument() const { return document_.Get(); }

 private:
  bool InitializeControls() final;

  lumarch::DocumentReference document_;
};

}  // namespace accessibility_plugin
