// Tells the language of a text: by its script, and where several languages share that, by its small words.
#pragma once

#include <string>

namespace host {

struct TextLanguage {
  /// The name of the language, such as "de" or "ja"; empty when neither script nor words decide.
  std::string name;
  /// False when it is only the likeliest language.
  bool isClear = false;
};
TextLanguage LanguageOfText(std::u16string text);

}  // namespace host
