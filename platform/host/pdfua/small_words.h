// The small words that make up a good part of every text, and tell its language.
#pragma once

#include <string>

#include "platform/host/pdfua/text_language.h"

namespace host {

/// The language of the words. Empty when too few different ones tell it, or as many tell another. Only what has letters
/// counts as a word, since tables are full of numbers.
TextLanguage LanguageOfWords(std::u16string text);

}  // namespace host
