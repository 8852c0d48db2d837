// The host's string handles, and how a host procedure answers with text: `Answer(out, text)`.
#pragma once

#include <string>
#include <string_view>
#include <utility>

#include "platform/interface/types.h"

struct QS_WideString {
  std::u16string text;
};

struct QS_ByteString {
  std::string bytes;
};

namespace host {

/// Writes a text result into the string that the caller made. A caller without a string gets nothing.
inline void Answer(QS_WideString** out, std::u16string text) {
  if (out && *out) (*out)->text = std::move(text);
}
inline void Answer(QS_ByteString** out, std::string bytes) {
  if (out && *out) (*out)->bytes = std::move(bytes);
}

/// The text of a handle or of a NUL-terminated argument; empty for null.
inline std::u16string_view View(const QS_WideString* string) {
  return string ? std::u16string_view(string->text) : std::u16string_view();
}
inline std::string_view View(const QS_ByteString* string) {
  return string ? std::string_view(string->bytes) : std::string_view();
}
inline std::u16string_view View(const char16_t* text) {
  return text ? std::u16string_view(text) : std::u16string_view();
}
inline std::string_view View(const char* text) { return text ? std::string_view(text) : std::string_view(); }

/// The text of an argument with a length. It may hold NULs, and -1 stands for "up to the NUL".
template <typename Character>
std::basic_string_view<Character> View(const Character* text, int length) {
  return text && length >= 0 ? std::basic_string_view<Character>(text, length) : View(text);
}

}  // namespace host
