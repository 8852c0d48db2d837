#include "platform/kivra/dialog.h"

#include <utility>

#include "platform/kivra/dialog_impl.h"
#include "platform/kivra/layout.h"
#include "platform/kivra/person.h"
#include "platform/kivra/script.h"
#include "platform/kivra/tab_widget.h"
#include "platform/windows/mfc.h"

namespace Kivra {
namespace {

constexpr DWORD WS_SYSMENU = 0x00080000;

/// The window that takes the focus. For a container it is the first control in it.
HWND FocusTarget(HWND window) {
  while (window && !(GetWindowLongW(window, GWL_STYLE) & WS_TABSTOP) && GetTopWindow(window))
    window = GetTopWindow(window);
  return window;
}

void DispatchMessages() {
  for (MSG message; windows::NextMessage(&message);) DispatchMessageW(&message);
}

}  // namespace

Dialog::Dialog(const std::u16string& layoutPath, HWND parent, uint32_t style, double screenShare,
               const std::u16string& name)
    : BaseGUIObject(GUIType::kDialog, nullptr), impl_(std::make_shared<DialogImpl>()) {
  SetName(name);
  Layout(*this, layoutPath).Build(parent, style, screenShare);
}

Dialog::~Dialog() {
  // The controls let go of their windows first: the derived dialog is gone already and must not be told of anything.
  if (impl_)
    for (const auto& control : impl_->controls) control->LetGoOfWindow();
  EndWindow();
}

uint32_t Dialog::GetDefaultDialogStyle() { return WS_POPUP | WS_CAPTION | WS_SYSMENU; }

Dialog* Dialog::Around(HWND window) {
  for (; window; window = GetWindowLongW(window, GWL_STYLE) & WS_CHILD ? ::GetParent(window) : nullptr)
    if (BaseGUIObject* object = FromWindow(window); object && object->Type() == GUIType::kDialog)
      return static_cast<Dialog*>(object);
  return nullptr;
}

std::shared_ptr<BaseGUIObject> Dialog::GetElementByName(const std::u16string& name) const {
  if (!impl_) return nullptr;
  const auto found = impl_->byName.find(name);
  return found == impl_->byName.end() ? nullptr : found->second;
}

CWnd* Dialog::GetWndPtr() const { return CWnd::FromHandle(GetPlatformHandle()); }

const std::u16string& Dialog::GetWindowTitle() const { return title_; }
void Dialog::SetWindowTitle(const std::u16string& title) { title_ = title; }

void Dialog::SetDefaultButton(Button* button) {
  if (impl_) impl_->defaultButton = button;
}

Button* Dialog::GetDefaultButton() const { return impl_ ? impl_->defaultButton : nullptr; }
Button* Dialog::GetCancelButton() const { return impl_ ? impl_->cancelButton : nullptr; }

void Dialog::SetFocusToCtrl(BaseGUIObject* control) {
  const HWND window = GetPlatformHandle();
  SetFocus(control && control != this ? FocusTarget(control->GetPlatformHandle())
                                      : GetNextDlgTabItem(window, nullptr, false));
}

void Dialog::SetSkinMode(bool dark, bool redraw) {
  BaseGUIObject::SetSkinMode(dark, redraw);
  if (impl_)
    for (const auto& control : impl_->controls) control->SetSkinMode(dark, redraw);
}

// Running

bool Dialog::Prepare() {
  if (!impl_ || !GetPlatformHandle()) return false;
  if (!std::exchange(impl_->isReady, true)) InitializeControls();
  return GetPlatformHandle();
}

void Dialog::Show(bool visible, bool redraw) {
  if (visible) {
    if (!Prepare()) return;
    const Lifeline lifeline(*this);
    ShowEvent event(kShow);
    if (!std::exchange(impl_->wasShown, true)) Send(event);
    if (!lifeline.Holds()) return;
  }
  BaseGUIObject::Show(visible, redraw);
}

bool Dialog::DoModeless(bool show) {
  if (!Prepare()) return false;
  if (show) Show(true);
  return true;
}

int Dialog::DoModal() {
  const HWND owner = GetParentWindow();
  const HWND focus = GetFocus();
  // The owner is disabled before the dialog does anything, so that the control with the focus hears that it has lost
  // it.
  const bool disabledOwner = IsWindow(owner) && !EnableWindow(owner, false);
  isModal_ = true;
  if (impl_) impl_->isRunning = true;
  if (Prepare()) RunModal();
  isModal_ = false;
  if (disabledOwner) EnableWindow(owner, true);
  BaseGUIObject::Show(false, false);
  if (IsWindow(focus)) SetFocus(focus);
  return impl_ ? impl_->result : 0;
}

void Dialog::RunModal() {
  Show(true);
  const HWND window = GetPlatformHandle();
  if (!IsChild(window, GetFocus())) SetFocusToCtrl(nullptr);
  Person person(*this);
  Script& script = Script::Instance();
  script.Note(title_);
  while (impl_->isRunning && IsWindow(window)) {
    if (!script.RunStep(person)) {
      script.ReportProblem(u"No step is left for the dialog \"" + title_ + u"\"");
      OnClose();
      // The run ends whatever the dialog answers, since nobody is there to try again.
      impl_->isRunning = false;
    }
    DispatchMessages();
  }
}

void Dialog::Done(int result) {
  if (!impl_) return;
  const Lifeline lifeline(*this);
  const int answer = FilterDone(result);
  if (answer == -1 || !lifeline.Holds()) return;
  if (isModal_) {
    impl_->result = answer;
    impl_->isRunning = false;
    BaseGUIObject::Show(false, false);
  } else {
    EndWindow();
  }
}

void Dialog::OnClose() {
  const Button* cancel = impl_ ? impl_->cancelButton : nullptr;
  if (cancel && cancel->IsEnabled())
    impl_->cancelButton->Click();
  else
    Done(0);
}

// Keys that no control took.

bool Dialog::OnEvent(Event& event) {
  if (event.type != kKeyPress || !impl_) return false;
  const auto& key = static_cast<const KeyEvent&>(event);
  switch (key.key) {
    case kKeyTab:
      if (key.modifier & kModifierControl) return PickNextTab();
      SetFocus(GetNextDlgTabItem(GetPlatformHandle(), GetFocus(), key.modifier & kModifierShift));
      return true;
    case kKeyReturn:
      if (!impl_->defaultButton) return false;
      impl_->defaultButton->Click();
      return true;
    case kKeyEscape:
      // A dialog in a window of the host stays open.
      if (GetWindowLongW(GetPlatformHandle(), GWL_STYLE) & WS_CHILD) return false;
      OnClose();
      return true;
    default:
      return false;
  }
}

bool Dialog::PickNextTab() {
  for (const auto& control : impl_->controls)
    if (const auto tabs = std::dynamic_pointer_cast<TabWidget>(control)) return tabs->PickNext();
  return false;
}

}  // namespace Kivra
