// The texts of the user interface in the user's language.
//
// They are read from `translations/LANGUAGE/UNIT.txt` in the resources (`translation_file.h`); a language without such
// a file gets the English one.
#pragma once

#include <string>

#include "platform/kivra/values/ts_translation_unit.h"

namespace Kivra {

class KIVRA_API Translator {
 public:
  static Translator& Instance();

  /// Reads the unit unless it was read before. False when there is no file for it.
  bool LoadStrings(const std::u16string& unit);
  /// The text of a key; `fallback` when there is none. Reads the unit when needed.
  std::u16string Translate(const std::u16string& unit, const std::u16string& key, const std::u16string& fallback);

  const std::u16string& GetLanguage() const { return language_; }
  const TSTranslationUnit& GetTexts() const { return texts_; }

 private:
  friend KIVRA_API void SetCurrentLanguage(const std::u16string& language, bool reload);

  std::u16string language_ = u"en";
  TSTranslationUnit texts_;
};

/// Sets the language by a tag such as "de" or "en-US". `reload` drops the texts read so far; TrString objects keep
/// theirs.
KIVRA_API void SetCurrentLanguage(const std::u16string& language, bool reload);

}  // namespace Kivra
