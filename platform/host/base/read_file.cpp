/*
 * Reads a regular file into a string, part by part, and tells an empty file from one that could
 * not be read.
 */
#include "platform/host/base/read_file.h"

#include <filesystem>
#include <fstream>

namespace host {

std::optional<std::string> ReadFile(const std::string& path) {
  std::error_code error;
  // Tested before opening, since opening a pipe could block. The error code keeps a missing path
  // from throwing.
  if (!std::filesystem::is_regular_file(path, error)) return {};
  std::ifstream file(path, std::ios::binary);
  std::string content;
  char part[1 << 16];
  while (file.read(part, sizeof part) || file.gcount() > 0) content.append(part, static_cast<size_t>(file.gcount()));
  // Reaching the end sets the fail bit as well, so only `bad()` or a file that never opened counts
  // as failure.
  if (!file.is_open() || file.bad()) return {};
  return content;
}

}  // namespace host
