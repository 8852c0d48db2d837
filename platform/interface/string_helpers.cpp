/*
 * Carries text between standard strings and host strings, and formats, replaces and compares it. A
 * conversion wraps its input in a temporary host string, has the host write into a second one and
 * copies the characters out before both holders let go. The two Make functions skip that copy and
 * hand their holder to the caller.
 */
#include "platform/interface/string_helpers.h"

#include <algorithm>
#include <cstdarg>
#include <cstdio>

#include "platform/text/text.h"

std::u16string TextOf(QS_WideString* string) {
  return std::u16string(WideStringGetCStr(string), WideStringGetLength(string));
}

std::string BytesOf(QS_ByteString* string) {
  return std::string(ByteStringGetCStr(string), ByteStringGetLength(string));
}

std::string WideToUtf8(std::u16string_view text) {
  if (text.empty()) return {};
  WideStringHolder wide(WideStringNewFromText(text.data(), static_cast<int>(text.size())));
  return HostBytes(WideStringToUTF8, wide.Get());
}

std::u16string Utf8ToWide(std::string_view utf8) {
  if (utf8.empty()) return {};
  ByteStringHolder bytes(ByteStringNewFromText(utf8.data(), static_cast<int>(utf8.size())));
  return HostText(ByteStringDecodeUTF8, bytes.Get());
}

ByteStringHolder MakeUtf8ByteString(QS_WideString* text) {
  ByteStringHolder utf8(ByteStringNew());
  WideStringToUTF8(text, utf8.Address());
  return utf8;
}

WideStringHolder MakeWideStringFromUtf8(QS_ByteString* utf8) {
  WideStringHolder text(WideStringNew());
  ByteStringDecodeUTF8(utf8, text.Address());
  return text;
}

std::string FormatString(const char* format, ...) {
  if (!format) return {};
  va_list arguments, counted;
  va_start(arguments, format);
  // Measuring uses up an argument list, so it runs on a copy and leaves the first for the writing
  // pass.
  va_copy(counted, arguments);
  const int length = std::vsnprintf(nullptr, 0, format, counted);
  va_end(counted);
  std::string result(std::max(length, 0), '\0');
  // The extra one is for the closing NUL, which lands on the string's own terminator.
  if (length > 0) std::vsnprintf(result.data(), result.size() + 1, format, arguments);
  va_end(arguments);
  return result;
}

std::u16string FormatWString(const char16_t* format, ...) {
  if (!format) return {};
  va_list arguments;
  va_start(arguments, format);
  std::u16string result = text::FormatArguments(format, arguments);
  va_end(arguments);
  return result;
}

std::u16string WrapWithLtrMarks(std::u16string_view text, std::u16string_view pattern) {
  const std::u16string mark(1, u'\u200E');
  return ReplaceAll(text, pattern, mark + std::u16string(pattern) + mark);
}

std::u16string ReplaceAll(std::u16string_view text, std::u16string_view from, std::u16string_view to) {
  // An empty pattern matches without moving `begin`, so the loop below would never end.
  if (from.empty()) return std::u16string(text);
  std::u16string result;
  size_t begin = 0;
  // Replacing "aa" by "b" in "aaa" gives "ba": the match at 0 moves `begin` to 2, and the lone "a"
  // left is appended after the loop.
  for (size_t at; (at = text.find(from, begin)) != text.npos; begin = at + from.size()) {
    result.append(text, begin, at - begin).append(to);
  }
  return result.append(text, begin);
}

bool EqualsNoCase(std::u16string_view a, std::u16string_view b) {
  auto lower = [](char16_t c) { return c >= u'A' && c <= u'Z' ? static_cast<char16_t>(c + (u'a' - u'A')) : c; };
  // Texts of different length are unequal.
  return std::ranges::equal(a, b, {}, lower, lower);
}
