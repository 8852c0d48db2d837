#include "platform/kivra/translation_file.h"

#include <fstream>
#include <optional>

#include "platform/kivra/script.h"
#include "platform/text/text.h"

namespace Kivra {
namespace {

/// Reads a text up to its closing quote; nothing when there is none.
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

/// Reads a line into the messages. False for a key that comes twice, and for a line that is neither a message, nor a
/// remark, nor empty.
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

}  // namespace

uint64_t MessageId(const std::u16string& key) {
  // The hash is FNV-1a.
  uint64_t id = 0xCBF29CE484222325;
  for (const char16_t unit : key) id = (id ^ unit) * 0x100000001B3;
  return id;
}

TSTranslationUnit::Messages ReadTranslationFile(const std::string& path) {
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

}  // namespace Kivra
