// The small words that make up a good part of every text, and tell its language.
#pragma once

#include <string>

namespace host {

/// Empty where they are too few, or don't tell near relatives apart. What has letters counts as a word: tables are full
/// of numbers.
std::string LanguageOfWords(std::u16string text);

}  // namespace host
