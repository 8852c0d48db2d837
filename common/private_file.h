// A temporary file for what only the plug-in's user may read.
#pragma once

#include <string>

namespace accessibility_plugin {

/// Makes a new, empty file, which the caller deletes. Returns its path; empty when none could be made.
std::u16string MakeTemporaryFile();

/// A file that only the plug-in uses, gone with this object.
class PrivateFile {
 public:
  /// Makes the file. `extension` begins with its dot. The path is empty when no file could be made.
  explicit PrivateFile(const char16_t* extension);
  ~PrivateFile();
  PrivateFile(const PrivateFile&) = delete;
  PrivateFile& operator=(const PrivateFile&) = delete;

  const std::u16string& GetPath() const { return path_; }

 private:
  std::u16string path_;
};

}  // namespace accessibility_plugin
