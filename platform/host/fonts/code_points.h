// Code points at the end of UTF-16 text, for maps that count characters up.
#pragma once

#include <string>

#include "platform/text/text.h"

namespace host {

/// Appends the character. Does nothing for a value that is none.
inline void AppendCodePoint(char32_t point, std::u16string* text) {
  if (point > 0x10FFFF || (point >= 0xD800 && point < 0xE000)) return;
  if (point >= 0x10000) {
    *text += static_cast<char16_t>(0xD800 + ((point - 0x10000) >> 10));
    point = 0xDC00 + ((point - 0x10000) & 0x3FF);
  }
  *text += static_cast<char16_t>(point);
}

/// Takes the last character off the text, which must not be empty.
inline char32_t TakeLastCodePoint(std::u16string* text) {
  const char16_t last = text->back();
  text->pop_back();
  const bool isPair = text::IsLowSurrogate(last) && !text->empty() && text::IsHighSurrogate(text->back());
  if (!isPair) return last;
  const char16_t high = text->back();
  text->pop_back();
  return 0x10000 + ((high - 0xD800) << 10) + (last - 0xDC00);
}

}  // namespace host
