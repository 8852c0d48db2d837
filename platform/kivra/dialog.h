// A window with controls that are described in a layout file (`layout.h`). The base of every dialog and panel.
//
// The controls and their windows exist as soon as the dialog is constructed. Before the dialog is first shown,
// InitializeControls runs once, then the dialog itself gets one event kShow. Texts of the layout are translation keys.
//
// Keys go to the control with the focus. What that one leaves is an event of the dialog itself; what the dialog's event
// procedure leaves too does the usual: Tab moves the focus, Return presses the default button, Escape closes.
//
// A dialog with shared owners lives until the handler of what a person did in it has returned, also when the last owner
// lets go meanwhile.
#pragma once

#include <memory>
#include <string>

#include "platform/kivra/base_gui_object.h"
#include "platform/kivra/values/size.h"

class CWnd;

namespace Kivra {

class Button;
struct DialogImpl;

class KIVRA_API Dialog : public BaseGUIObject, public std::enable_shared_from_this<Dialog> {
 public:
  /// Makes a dialog without a window and controls.
  Dialog();
  /// Makes the dialog of a layout. `layoutPath` is a Windows path. With WS_CHILD in the style the dialog lies in the
  /// parent, else the parent owns it. `screenShare` is how much of the screen it may take.
  Dialog(const std::u16string& layoutPath, HWND parent, uint32_t style, double screenShare, const std::u16string& name);
  ~Dialog() override;

  static uint32_t GetDefaultDialogStyle();
  /// The dialog that the window is or lies in; null when there is none.
  static Dialog* Around(HWND window);

  /// The control of that name; null when the layout does not have it.
  std::shared_ptr<BaseGUIObject> GetElementByName(const std::u16string& name) const;
  /// The control of that name and class; null when there is none.
  template <class Control>
  std::shared_ptr<Control> GetElement(const std::u16string& name) const {
    return std::dynamic_pointer_cast<Control>(GetElementByName(name));
  }

  /// Shows the dialog and holds everything else until `Done` ends it. Returns the result.
  int DoModal();
  /// Makes the dialog ready, shows it when asked to and returns at once.
  bool DoModeless(bool show);
  /// Ends the dialog, unless FilterDone refuses. The window of a modeless dialog goes.
  void Done(int result);
  bool IsModalMode() const;

  void Show(bool visible, bool redraw = true) override;
  void SetSkinMode(bool dark, bool redraw = true) override;

  HWND GetHandle() const { return GetPlatformHandle(); }
  CWnd* GetWndPtr() const;

  const std::u16string& GetWindowTitle() const;
  void SetWindowTitle(const std::u16string& title);
  void SetMinimumSize(const Size&) {}

  /// Moves the focus to the control. For the dialog itself, to its first control.
  void SetFocusToCtrl(BaseGUIObject* control);
  /// The button that Return presses; null for none.
  void SetDefaultButton(Button* button);
  Button* GetDefaultButton() const;
  /// The button that Escape presses; null for none.
  Button* GetCancelButton() const;

  /// Sets the translation unit of the layout's texts.
  void SetStringTable(const std::string& unit);
  const std::string& GetStringTable() const;
  void SupportPerformanceTest(bool support);
  bool SupportPerformanceTest() const;
  const std::shared_ptr<DialogImpl>& GetImpl() const;

 protected:
  /// Sets the controls up. Derived classes decide what their answer means.
  virtual bool InitializeControls() { return true; }
  /// Called before the dialog ends. Returns the result to end with, or -1 to stay.
  virtual int FilterDone(int result) { return result; }

  bool OnEvent(Event& event) override;
  /// Presses Cancel. Without such a button it ends the dialog with 0.
  void OnClose() override;

 private:
  /// Runs InitializeControls before the first use. False without a window.
  bool Prepare();
  void RunModal();
  bool PickNextTab();

  std::shared_ptr<DialogImpl> impl_;
  std::string stringTable_;
  bool isModal_ = false;
  bool supportsPerformanceTest_ = false;
  std::u16string title_;
};

}  // namespace Kivra
