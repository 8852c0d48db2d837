// What the accessibility rules ask of texts that are meant for people.
#pragma once

#include <string_view>

#include "platform/interface/blank_text.h"

namespace host {

/// False for no text at all, and for text with a value that never stands for a character.
bool IsUnicode(std::u16string_view character);
/// False for the text of a character that nobody can read: none at all, controls, values that are no characters, and
/// those that mean something else to everybody.
bool HasMeaning(std::u16string_view character);

/// True for a language tag, "en" or "pt-BR": letters, then groups of letters and digits, none longer than eight.
bool IsLanguage(std::u16string_view tag);

}  // namespace host
