// UTF-16 text, the one kind of wide text of the whole system: conversions and the printf-style formatter. `wchar_t` and
// its functions are never used: their characters have another size here.
#pragma once

#include <cstdarg>
#include <string>
#include <string_view>

namespace text {

/// The first and the second unit of a character that takes two.
inline bool IsHighSurrogate(char32_t unit) { return unit >= 0xD800 && unit < 0xDC00; }
inline bool IsLowSurrogate(char32_t unit) { return unit >= 0xDC00 && unit < 0xE000; }

/// Decodes UTF-8. A broken sequence becomes U+FFFD; NULs are kept.
std::u16string FromUtf8(std::string_view utf8);
std::string ToUtf8(std::u16string_view text);
bool IsUtf8(std::string_view bytes);

/// printf for UTF-16: %d %i %u %x %X %c %f %g and %%, with flags, width and precision; %s and %ls take `const
/// char16_t*`, %hs takes `const char*`. Numbers are written with a dot in every locale. A null text is written as
/// "(null)".
std::u16string Format(const char16_t* format, ...);
std::u16string FormatArguments(const char16_t* format, va_list arguments);

}  // namespace text
