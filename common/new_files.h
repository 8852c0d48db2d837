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

  /// An empty file for the path, open until the next one; null when it cannot be written, and for one that nothing may
  /// be written over (`open_files.h`).
  QS_FileAccess* Open(const std::u16string& path);
  /// For some of the files. One that was missing goes again if it stays empty. False when it cannot be made.
  bool MakeFolder(const std::u16string& path);
  /// False when one could not take its place; those behind it don't either.
  bool Commit();

 private:
  std::vector<HostHolder<FileAccessRelease>> files_;
  std::vector<std::u16string> madeFolders_;
};

}  // namespace accessibility_plugin
