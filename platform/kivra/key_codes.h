// From the library's numbers of keys to those of Windows, and from characters to keys.
#pragma once

#include "platform/kivra/values/key.h"

namespace Kivra {

/// 0 for a key that Windows has no number for.
int VirtualKeyOf(Key key);

/// The key that types the character; kKeyNone when no single one does on every keyboard.
Key KeyOf(char16_t character);

}  // namespace Kivra
