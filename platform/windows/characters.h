// What the run-time library knows of single UTF-16 units, whatever the user's locale.
#pragma once

namespace windows {

char16_t ToLower(char16_t character);
/// True for punctuation marks and symbols.
bool IsPunctuation(char16_t character);

}  // namespace windows
