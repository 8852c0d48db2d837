// The library's dialog for a path. The answer comes from the script (`script.h`).
#pragma once

#include <string>

#include "platform/kivra/values/api.h"

class CWnd;

namespace Kivra {

enum FileDialogType { kOpenFile = 0, kSaveFile = 1, kChooseFolder = 2 };

/// The chosen path, a Windows path; empty when the user cancelled. `filter` reads "Name (*.ext)|*.ext|...||"; a file to
/// save gets its first extension when the user types none, and replaces one that is there only when the user says so.
KIVRA_API std::u16string FileDialog(CWnd* owner, int type, const std::u16string& title, const std::u16string& name,
                                    const std::u16string& filter);

}  // namespace Kivra
