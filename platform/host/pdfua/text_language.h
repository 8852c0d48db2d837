// Tells the language of a text: by its script, and in Latin script by its small words.
#pragma once

#include <string>

namespace host {

/// "de", "ja"; "und" for a script that tells none. Empty for too little text, and for Latin text whose words don't
/// decide.
std::string LanguageOfText(std::u16string text);

}  // namespace host
