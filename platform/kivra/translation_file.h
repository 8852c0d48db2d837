// The texts of one translation unit in one language, as translators edit them.
//
// One text a line, KEY = "text", in UTF-8. In a text \n stands for a new line, \t for a tab, \0 for NUL, and a
// backslash before any other character for that character. A line that begins with # is a remark.
#pragma once

#include <string>

#include "platform/kivra/values/ts_translation_unit.h"

namespace Kivra {

uint64_t MessageId(const std::u16string& key);

/// Reads the file. Lines of another form, and keys that come twice, are left out and reported to the script.
TSTranslationUnit::Messages ReadTranslationFile(const std::string& path);

}  // namespace Kivra
