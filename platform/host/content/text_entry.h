// One entry of a text object: a character code, or kerning.
#pragma once

#include <cstdint>

namespace host {

struct TextEntry {
  static constexpr uint32_t kKerning = 0xFFFFFFFF;

  uint32_t code;
  /// The place of a character: its offset from the first one along the writing direction. For kerning, thousandths of
  /// the font size as in a TJ array: a positive value moves what follows backwards.
  float position;

  bool IsKerning() const { return code == kKerning; }
};

}  // namespace host
