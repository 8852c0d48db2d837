// The folder with what belongs to the user: settings and files that plug-ins keep.
#pragma once

#include <string>

namespace host {

class UserFolder {
 public:
  /// Uses the folder at a real path, which is made when it is missing. An empty path stands for a new folder, which
  /// goes with this object. Throws, with a text for people, when the folder cannot be made.
  explicit UserFolder(const std::string& path);
  ~UserFolder();
  UserFolder(const UserFolder&) = delete;
  UserFolder& operator=(const UserFolder&) = delete;

  const std::string& Path() const { return path_; }

 private:
  const bool temporary_;
  const std::string path_;
};

}  // namespace host
