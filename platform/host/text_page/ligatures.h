// Joined letters that fonts have as one sign.
#pragma once

#include <string>
#include <string_view>

namespace host {

/// Replaces ligatures by their letters, one by one.
inline void PartLigatures(std::u16string* text) {
  constexpr std::u16string_view kLetters[] = {u"ff", u"fi", u"fl", u"ffi", u"ffl", u"st", u"st"};
  for (size_t i = 0; i < text->size(); ++i)
    if ((*text)[i] >= 0xFB00 && (*text)[i] <= 0xFB06) text->replace(i, 1, kLetters[(*text)[i] - 0xFB00]);
}

}  // namespace host
