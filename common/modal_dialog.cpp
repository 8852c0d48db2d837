/*
 * Runs a dialog from a layout in the Lumarch folder and reports whether it was confirmed.
 * InitializeControls calls Fill before it connects the buttons. OK closes the dialog only when
 * Accept returns true, while Cancel closes it without asking.
 */
#include "common/modal_dialog.h"

#include "platform/kivra/button_box.h"
#include "platform/kivra/resources.h"

namespace accessibility_plugin {

namespace {

constexpr double kScreenShare = 0.95;
constexpr uint32_t kModalFrame = 1;
constexpr int kConfirmed = 1;
constexpr int kCancelled = 0;

}  // namespace

CModalDialog::CModalDialog(const std::u16string& layout, HWND parent)
    : Dialog(Kivra::GetUiDirPath(u"Lumarch") + layout, parent, GetDefaultDialogStyle() | kModalFrame, kScreenShare,
             u"") {}

bool CModalDialog::Run() { return DoModal() == kConfirmed; }

bool CModalDialog::InitializeControls() {
  Fill();
  const auto& buttons = Get<Kivra::ButtonBox>(u"buttonBox");
  // A layout may lack either button; its signal is then not connected.
  if (const auto ok = buttons.GetButton(Kivra::kOKButton)) {
    ok->clicked.Connect([this] {
      if (Accept()) Done(kConfirmed);
    });
  }
  if (const auto cancel = buttons.GetButton(Kivra::kCancelButton)) {
    cancel->clicked.Connect([this] { Done(kCancelled); });
  }
  return true;
}

}  // namespace accessibility_plugin
