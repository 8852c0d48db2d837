// From the library's numbers of keys to those of Windows, and from characters to keys.
#pragma once

#include <string>

#include "platform/kivra/values/key.h"

namespace Kivra {

/// The key's number in Windows; 0 when it has none there.
int VirtualKeyOf(Key key);

/// The library's key for a number of Windows; kKeyNone when it has none.
Key KeyOfVirtualKey(int virtualKey);

/// The key that types the character; kKeyNone when no single one does on every keyboard.
Key KeyOf(char16_t character);

/// The text that the key types by itself: a letter, a digit, or the control character of keys such as Backspace. Empty
/// for keys that only do something.
std::u16string TextOf(Key key);

}  // namespace Kivra
