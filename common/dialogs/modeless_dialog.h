// The base of the plug-in's floating dialogs, which stay while the user works on.
//
//   dialog_ = std::make_shared<CDlg_ElementFinder>(parent);
//   dialog_->Open();
//
// Such a dialog has shared owners, so that it outlives its own handlers, also when one of them closes it. It fills its
// controls in `Fill` and follows the theme by itself. It is about whichever document is active: what it keeps of one,
// it keeps beside a `DocumentReference`. Once closed it is of no use any more.
#pragma once

#include <string>

#include "common/dialogs/dialog_base.h"

namespace accessibility_plugin {

class CModelessDialog : public CDialogBase {
 public:
  CModelessDialog(const std::u16string& layout, HWND parent);
  ~CModelessDialog() override;

  /// Makes the dialog ready, and shows it where that is wanted. False when it has no window.
  bool Open(bool show = true) { return DoModeless(show); }
  /// Ends the dialog: `OnClosing` is told, then the window goes.
  void Close();
  /// False once the dialog was closed, or the window that owns it has gone.
  bool HasWindow() const { return GetHandle() != nullptr; }

 protected:
  /// Fills the controls. They are there, but nothing is shown yet.
  virtual void Fill() {}
  /// Called when the user presses Escape, the cross of the title bar or the layout's cancel button.
  virtual void OnDismissed() { Close(); }
  /// Called while the window is still there.
  virtual void OnClosing() {}
  /// Called when the controls have their new colours already.
  virtual void OnThemeChanged(bool /*dark*/) {}

 private:
  bool InitializeControls() final;
  void OnClose() final { OnDismissed(); }

  bool isClosing_ = false;
};

}  // namespace accessibility_plugin
