// Modal questions of the library. The answer comes from the script (`script.h`).
#pragma once

#include <string>

#include "platform/kivra/button_box.h"
#include "platform/windows/types.h"

class CWnd;

namespace Kivra {

/// `kind` 1 gives information. Answers the button that was pressed, one of `buttons`.
KIVRA_API uint32_t MessageBoxW(HWND owner, const std::u16string& text, const std::u16string& title, int kind,
                               uint32_t buttons, uint32_t defaultButton);

enum FileDialogType { kOpenFile = 0, kSaveFile = 1, kChooseFolder = 2 };

/// The chosen path, a Windows path; empty when the user cancelled. `filter` reads "Name (*.ext)|*.ext|...||"; a file to
/// save gets its first extension when the user types none.
KIVRA_API std::u16string FileDialog(CWnd* owner, int type, const std::u16string& title, const std::u16string& name,
                                    const std::u16string& filter);

}  // namespace Kivra
