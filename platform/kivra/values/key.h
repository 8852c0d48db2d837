// The library's own numbers for keys and modifiers.
#pragma once

#include <cstdint>

namespace Kivra {

enum Key : uint16_t {
  kKeyNone = 0,
  kKeyBackspace = 1,
  kKeyTab = 2,
  kKeyReturn = 4,
  kKeyShift = 5,
  kKeyControl = 6,
  kKeyAlt = 7,
  kKeyEscape = 17,
  kKeySpace = 22,
  kKeyPageUp = 23,
  kKeyPageDown = 24,
  kKeyEnd = 25,
  kKeyHome = 26,
  kKeyLeft = 27,
  kKeyUp = 28,
  kKeyRight = 29,
  kKeyDown = 30,
  kKeyPrint = 32,
  kKeyInsert = 35,
  kKeyDelete = 36,
  kKey0 = 38,  // up to 9
  kKey8 = 46,
  kKeyA = 48,  // up to Z
  kKeyC = 50,
  kKeyV = 69,
  kKeyX = 71,
  kKeyZ = 73,
  kKeyPad0 = 77,  // up to 9
  kKeyPadAsterisk = 87,
  kKeyPadSlash = 92,
  kKeyF1 = 93,  // up to F24
  kKeyF2 = 94,
  kKeySlash = 150,
  /// A key that gives the asterisk without Shift, as some keyboards have it.
  kKeyAsterisk = 156,
};

// These are held together with a key or a mouse button.
inline constexpr uint32_t kModifierShift = 0x2000000;
inline constexpr uint32_t kModifierControl = 0x4000000;

}  // namespace Kivra
