#include "platform/kivra/translator.h"

#include <filesystem>
#include <fstream>
#include <optional>

#include "platform/kivra/resources.h"
#include "platform/kivra/script.h"
#include "platform/kivra/values/tr_string.h"
#include "platform/text/text.h"

namespace Kivra {
namespace {

constexpr char kEnglish[] = "en";

uint64_t MessageId(const std::u16string& key) {
  // FNV-1a
  uint64_t id = 0xCBF29CE484222325;
  for (const char16_t unit : key) id = (id ^ unit) * 0x100000001B3;
  return id;
}

/// The file of the language, of its main language, or the English one.
std::string FindFile(const std::string& language, const std::string& unit) {
  for (const std::string& tried : {language, language.substr(0, language.find('-')), std::string(kEnglish)}) {
    const std::string path = ResourceFolder() + "/translations/" + tried + "/" + unit + ".txt";
    if (std::filesystem::is_regular_file(path)) return path;
  }
  return {};
}

/// Up to the closing quote; nothing when there is none.
std::optional<std::string> ReadText(std::string_view quoted) {
  std::string text;
  for (size_t i = 0; i < quoted.size(); ++i) {
    if (quoted[i] == '"') return text;
    if (quoted[i] != '\\' || i + 1 == quoted.size()) {
      text += quoted[i];
      continue;
    }
    const char escaped = quoted[++i];
    text += escaped == 'n' ? '\n' : escaped == 't' ? '\t' : escaped == '0' ? '\0' : escaped;
  }
  return {};
}

/// False for a line that is neither a message, nor a remark, nor empty.
bool ReadLine(const std::string& line, TSTranslationUnit::Messages& messages) {
  const size_t start = line.find_first_not_of(" \t\r");
  if (start == std::string::npos || line[start] == '#') return true;
  const size_t keyEnd = line.find_first_of(" \t=", start);
  const size_t quote = line.find('"', keyEnd == std::string::npos ? line.size() : keyEnd);
  if (quote == std::string::npos) return false;
  const std::optional<std::string> text = ReadText(std::string_view(line).substr(quote + 1));
  if (!text) return false;
  const std::u16string key = text::FromUtf8(line.substr(start, keyEnd - start));
  return messages.emplace(MessageId(key), TSMessage{key, text::FromUtf8(*text)}).second;
}

TSTranslationUnit::Messages ReadFile(const std::string& path) {
  TSTranslationUnit::Messages messages;
  std::ifstream file(path);
  int number = 0;
  for (std::string line; std::getline(file, line);) {
    ++number;
    if (ReadLine(line, messages)) continue;
    Script::Instance().ReportProblem(
        text::FromUtf8(path + ":" + std::to_string(number) + ": no message, or its key was there before"));
  }
  return messages;
}

}  // namespace

Translator& Translator::Instance() {
  static Translator translator;
  return translator;
}

bool Translator::LoadStrings(const std::u16string& unit) {
  if (texts_.GetMessageMap().count(unit)) return true;
  const std::string path = FindFile(text::ToUtf8(language_), text::ToUtf8(unit));
  if (path.empty()) return false;
  texts_.SetMessages(unit, ReadFile(path));
  return true;
}

std::u16string Translator::Translate(const std::u16string& unit, const std::u16string& key,
                                     const std::u16string& fallback) {
  if (!LoadStrings(unit)) return fallback;
  const TSTranslationUnit::Messages& messages = texts_.GetMessageMap().at(unit);
  const auto found = messages.find(MessageId(key));
  return found == messages.end() || found->second.key != key ? fallback : found->second.text;
}

void SetCurrentLanguage(const std::u16string& language, bool reload) {
  Translator& translator = Translator::Instance();
  translator.language_ = language;
  if (reload) translator.texts_.Clear();
}

TrString::TrString(const std::u16string& unit, const std::u16string& key, const std::u16string& fallback)
    : key_(key), text_(Translator::Instance().Translate(unit, key, fallback)) {}

TrString::operator const std::u16string&() const { return text_; }

}  // namespace Kivra
