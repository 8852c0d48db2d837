// From the library's numbers of keys to those of Windows, and from characters to keys.
#pragma once

#include <string>

#include "platform/kivra/values/key.h"

namespace Kivra {

/// 0 for a key that Windows has no number for.
int VirtualKeyOf(Key key);

/// kKeyNone for a number that the library has no key for.
Key KeyOfVirtualKey(int virtualKey);

/// The key that types the character; kKeyNone when no single one does on every keyboard.
Key KeyOf(char16_t character);

/// What the key types by itself: a letter, a digit, or the control character of keys such as Backspace. Empty for keys
/// that only do something.
std::u16string TextOf(Key key);

}  // namespace Kivra
