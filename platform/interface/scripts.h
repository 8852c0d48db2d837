// Scripts that are divided otherwise than Latin.
#pragma once

/// True for Chinese and Japanese characters and their signs. Such text has no blanks, and may break behind every
/// character.
inline bool IsIdeographic(char16_t unit) {
  return (unit >= 0x2E80 && unit < 0xAC00) || (unit >= 0xF900 && unit < 0xFB00) || (unit >= 0xFF00 && unit < 0xFFA0);
}
