#include "common/dialogs/modeless_dialog.h"

#include <utility>

#include "common/theme/theme_listeners.h"
#include "platform/kivra/button.h"

namespace accessibility_plugin {

CModelessDialog::CModelessDialog(const std::u16string& layout, HWND parent) : CDialogBase(layout, parent, 0) {}

CModelessDialog::~CModelessDialog() { dialogThemeListeners.Unsubscribe(this); }

void CModelessDialog::Close() {
  if (!HasWindow() || std::exchange(isClosing_, true)) return;
  const auto self = Hold<CModelessDialog>();
  OnClosing();
  Done(0);
}

bool CModelessDialog::InitializeControls() {
  if (Kivra::Button* cancel = GetCancelButton()) cancel->clicked.Connect([this] { OnDismissed(); });
  SetSkinMode(IsDarkTheme(), false);
  dialogThemeListeners.Subscribe(this, [this](bool dark) {
    SetSkinMode(dark);
    OnThemeChanged(dark);
  });
  Fill();
  return true;
}

}  // namespace accessibility_plugin
