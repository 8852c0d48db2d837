/*
 * Looks up texts by unit and key, reading the file of a unit when it is first needed. Translate
 * relies on LoadStrings to find and store the unit for the current language. A TrString asks
 * Translate once, when it is made, so the language has to be set before that.
 */
#include "platform/kivra/translator.h"

#include <filesystem>

#include "platform/kivra/resources.h"
#include "platform/kivra/translation_file.h"
#include "platform/kivra/values/tr_string.h"
#include "platform/text/text.h"

namespace Kivra {
namespace {

constexpr char kEnglish[] = "en";

/// The file of the language. Without one, that of its main language, and then the English one.
std::string FindFile(const std::string& language, const std::string& unit) {
  // For "de-AT" this tries de-AT, de and en. Without a hyphen, find gives npos and substr the
  // whole tag, so the same folder is merely tried twice.
  for (const std::string& tried : {language, language.substr(0, language.find('-')), std::string(kEnglish)}) {
    const std::string path = ResourceFolder() + "/translations/" + tried + "/" + unit + ".txt";
    if (std::filesystem::is_regular_file(path)) return path;
  }
  return {};
}

}  // namespace

Translator& Translator::Instance() {
  static Translator translator;
  return translator;
}

bool Translator::LoadStrings(const std::u16string& unit) {
  if (texts_.GetMessageMap().count(unit)) return true;
  const std::string path = FindFile(text::ToUtf8(language_), text::ToUtf8(unit));
  // The failure is not recorded, so the next call looks for the file again.
  if (path.empty()) return false;
  texts_.SetMessages(unit, ReadTranslationFile(path));
  return true;
}

std::u16string Translator::Translate(const std::u16string& unit, const std::u16string& key,
                                     const std::u16string& fallback) {
  if (!LoadStrings(unit)) return fallback;
  const TSTranslationUnit::Messages& messages = texts_.GetMessageMap().at(unit);
  const auto found = messages.find(MessageId(key));
  // Messages are found by a hash of the key. Comparing the key itself keeps two keys with the same
  // hash from sharing a text.
  return found == messages.end() || found->second.key != key ? fallback : found->second.text;
}

void SetCurrentLanguage(const std::u16string& language, bool reload) {
  Translator& translator = Translator::Instance();
  translator.language_ = language;
  // Without this, units that were read before go on answering in the former language.
  if (reload) translator.texts_ = TSTranslationUnit(static_cast<uint32_t>(MessageId(language)));
}

TrString::TrString(const std::u16string& unit, const std::u16string& key, const std::u16string& fallback)
    : key_(key), text_(Translator::Instance().Translate(unit, key, fallback)) {}

TrString::operator const std::u16string&() const { return text_; }

}  // namespace Kivra
