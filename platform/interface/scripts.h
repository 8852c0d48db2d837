// Scripts that are read or divided otherwise than Latin.
#pragma once

/// For letters and signs of Hebrew, Arabic and the like. Their digits run from the left, as everywhere.
inline bool IsRightToLeft(char16_t unit) {
  const bool isInNumbers =
      (unit >= 0x0660 && unit <= 0x0669) || unit == 0x066B || unit == 0x066C || (unit >= 0x06F0 && unit <= 0x06F9);
  return !isInNumbers &&
         ((unit >= 0x0590 && unit < 0x0900) || (unit >= 0xFB1D && unit < 0xFE00) || (unit >= 0xFE70 && unit < 0xFEFF));
}

/// Chinese and Japanese characters and their signs. Such text has no blanks, and may break behind every character.
inline bool IsIdeographic(char16_t unit) {
  return (unit >= 0x2E80 && unit < 0xAC00) || (unit >= 0xF900 && unit < 0xFB00) || (unit >= 0xFF00 && unit < 0xFFA0);
}
