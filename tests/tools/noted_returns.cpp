#include "tests/tools/noted_returns.h"

#include <filesystem>
#include <fstream>
#include <map>
#include <string_view>

namespace {

/// Without indents and comments. The compiler may have named the file as seen from the build folder.
const std::vector<std::string>& LinesOf(const std::string& path) {
  static std::map<std::string, std::vector<std::string>> files;
  const auto [lines, isNew] = files.try_emplace(path);
  std::ifstream file(std::filesystem::path(BUILD_FOLDER) / path);
  for (std::string line; isNew && std::getline(file, line);) {
    line.resize(std::min(line.size(), line.find("//")));
    line.erase(0, line.find_first_not_of(' '));
    lines->second.push_back(line.substr(0, line.find_last_not_of(' ') + 1));
  }
  return lines->second;
}

/// From its `if` on.
std::string StatementOf(const NotedReturn& noted) {
  const std::vector<std::string>& lines = LinesOf(noted.file);
  if (noted.line > std::ssize(lines)) return "";
  const auto isEnd = [](const std::string& line) {
    return line.empty() || std::string_view(";{}:").find(line.back()) != std::string_view::npos;
  };
  size_t line = noted.line - 1;
  while (line > 0 && !isEnd(lines[line - 1])) --line;
  std::string statement = lines[line];
  while (!statement.ends_with(';') && ++line < lines.size()) statement += ' ' + lines[line];
  return statement;
}

}  // namespace

std::string Describe(const std::vector<NotedReturn>& returns, size_t index) {
  constexpr size_t kMost = 80;
  const std::string statement = StatementOf(returns[index]);
  std::string description =
      std::filesystem::path(returns[index].file).filename().string() + ':' + std::to_string(returns[index].line);
  for (std::string asks = statement; index > 0; --index) {
    const NotedReturn& asked = returns[index - 1];
    if (asks.find(std::string(asked.function) + '(') == asks.npos) break;
    description += " " + std::string(asked.function) + ':' + std::to_string(asked.line);
    asks = StatementOf(asked);
  }
  return description + "  " + statement.substr(0, kMost) + (statement.size() > kMost ? "..." : "");
}
