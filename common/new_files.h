// Files that take their places only when all of them are written.
#pragma once

#include <string>
#include <vector>

#include "platform/interface/file.h"
#include "platform/interface/holders.h"

namespace accessibility_plugin {

/// Writes one file after the other, each beside the one that it is to replace. What was not committed is deleted.
class NewFiles {
 public:
  NewFiles() = default;
  ~NewFiles();
  NewFiles(const NewFiles&) = delete;
  NewFiles& operator=(const NewFiles&) = delete;

  /// Opens an empty file for the path, until the next call. Null when it cannot be written, and for a path that nothing
  /// may be written to (`open_files.h`).
  QS_FileAccess* Open(const std::u16string& path);
  /// Makes a folder for some of the files. One that was missing goes again if it stays empty. False when it cannot be
  /// made.
  bool MakeFolder(const std::u16string& path);
  /// Puts all files in their places. False when one of them could not take its place; the later ones don't either.
  bool Commit();

 private:
  std::vector<HostHolder<FileAccessRelease>> files_;
  std::vector<std::u16string> madeFolders_;
};

}  // namespace accessibility_plugin
