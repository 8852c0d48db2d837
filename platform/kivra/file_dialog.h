// The library's dialog for a path. The answer comes from the script (`script.h`).
#pragma once

#include <string>

#include "platform/kivra/values/api.h"

class CWnd;

namespace Kivra {

enum FileDialogType { kOpenFile = 0, kSaveFile = 1, kChooseFolder = 2 };

/// Asks for a path. Returns a Windows path, or an empty text when the user cancelled. `filter` reads "Name
/// (*.ext)|*.ext|...||". When the user types no extension for a file to save, it gets the first one of the filter. An
/// existing file is replaced only when the user says so.
KIVRA_API std::u16string FileDialog(CWnd* owner, int type, const std::u16string& title, const std::u16string& name,
                                    const std::u16string& filter);

}  // namespace Kivra
