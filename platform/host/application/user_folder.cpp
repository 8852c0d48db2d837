#include "platform/host/application/user_folder.h"

#include <cstdio>
#include <cstdlib>
#include <filesystem>

namespace host {
namespace {

std::string NewFolder() {
  std::string pattern = (std::filesystem::temp_directory_path() / "editor-XXXXXX").string();
  if (!mkdtemp(pattern.data())) {
    std::perror("A temporary folder cannot be made");
    std::abort();
  }
  return pattern;
}

}  // namespace

UserFolder::UserFolder(const std::string& path)
    : temporary_(path.empty()), path_(temporary_ ? NewFolder() : std::filesystem::absolute(path).string()) {
  // Where it cannot be made, writing to it will fail and say so.
  std::error_code ignored;
  std::filesystem::create_directories(path_, ignored);
}

UserFolder::~UserFolder() {
  std::error_code ignored;
  if (temporary_) std::filesystem::remove_all(path_, ignored);
}

}  // namespace host
