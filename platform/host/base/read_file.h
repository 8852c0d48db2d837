// How the host reads a whole file.
#pragma once

#include <optional>
#include <string>

namespace host {

/// The content of a regular file (a real path); nothing for anything else, and when reading fails.
std::optional<std::string> ReadFile(const std::string& path);

}  // namespace host
