// What the accessibility rules ask of texts that are meant for people.
#pragma once

#include <string_view>

namespace host {

/// True for a text that nobody would see or hear.
bool IsBlank(std::u16string_view text);

/// True for a language tag, "en" or "pt-BR": letters, then groups of letters and digits, none longer than eight.
bool IsLanguage(std::u16string_view tag);

}  // namespace host
