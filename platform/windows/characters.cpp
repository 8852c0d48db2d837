/*
 * Answers questions about single units with the C library's functions that take a locale, so the
 * process-wide locale has no influence.
 */
#include "platform/windows/characters.h"

#include <clocale>
#include <cwctype>

#include "platform/interface/blank_text.h"

namespace windows {

namespace {

// Made at first use and kept for good; without "C.UTF-8" the plain "C" locale serves.
locale_t Unicode() {
  static const locale_t unicode = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
  static const locale_t locale = unicode ? unicode : newlocale(LC_CTYPE_MASK, "C", nullptr);
  return locale;
}

}  // namespace

char16_t ToLower(char16_t character) { return static_cast<char16_t>(towlower_l(character, Unicode())); }

bool IsPunctuation(char16_t character) { return iswpunct_l(character, Unicode()) && !IsSpace(character); }

}  // namespace windows
