// Where the library finds layouts and translations.
#pragma once

#include <string>

#include "platform/kivra/values/api.h"

namespace Kivra {

/// The folder `resources` beside this library, as a path of this machine, without a slash at the end.
KIVRA_API const std::string& ResourceFolder();

/// The folder of a unit's layout files as a Windows path, with its last backslash.
KIVRA_API std::u16string GetUiDirPath(const std::u16string& unit);

}  // namespace Kivra
