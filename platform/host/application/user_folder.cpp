/*
 * Makes the user's folder, either a temporary or a lasting one, and deletes the temporary one at
 * the end.
 */
#include "platform/host/application/user_folder.h"

#include <cstdlib>
#include <filesystem>
#include <stdexcept>

namespace host {
namespace {

std::string MakeTemporaryFolder() {
  std::error_code error;
  std::string pattern = (std::filesystem::temp_directory_path(error) / "editor-XXXXXX").string();
  // mkdtemp writes the chosen name into the pattern itself, which is then the path.
  if (error || !mkdtemp(pattern.data())) throw std::runtime_error("no temporary folder can be made; see TMPDIR");
  return pattern;
}

std::string MakeFolder(const std::string& path) {
  std::error_code error;
  std::filesystem::create_directories(path, error);
  if (error) throw std::runtime_error("the folder " + path + " cannot be made: " + error.message());
  return std::filesystem::absolute(path).string();
}

}  // namespace

// temporary_ is declared before path_ and so is set first; path_ depends on it.
UserFolder::UserFolder(const std::string& path)
    : temporary_(path.empty()), path_(temporary_ ? MakeTemporaryFolder() : MakeFolder(path)) {}

UserFolder::~UserFolder() {
  std::error_code ignored;
  // The error code keeps a failed removal from throwing out of the destructor.
  if (temporary_) std::filesystem::remove_all(path_, ignored);
}

}  // namespace host
