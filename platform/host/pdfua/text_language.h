// Tells the language of a text: by its script, and where several languages share that, by its small words.
#pragma once

#include <string>

namespace host {

struct TextLanguage {
  /// "de", "ja"; empty where neither script nor words decide.
  std::string name;
  /// False when it is no more than the likeliest one.
  bool isClear = false;
};
TextLanguage LanguageOfText(std::u16string text);

}  // namespace host
