// What the accessibility rules ask of texts that are meant for people.
#pragma once

#include <string>
#include <string_view>

#include "platform/interface/blank_text.h"

namespace host {

/// True for text that has a character. False for an empty text, and for one with a value that never stands for a
/// character.
bool IsUnicode(std::u16string_view character);
/// True when people can read the character. False for an empty text, controls, values that are no characters, and
/// values that mean something else to everybody.
bool HasMeaning(std::u16string_view character);

/// Returns the text with a single blank for all the white space between two words.
std::u16string OnOneLine(std::u16string_view text);

/// True for a language tag, "en" or "pt-BR": letters, then groups of letters and digits, none longer than eight.
bool IsLanguage(std::u16string_view tag);

}  // namespace host
