/*
 * Collects new files and puts them in place together. Open adds a file, Commit moves them in
 * order, and the destructor cleans up.
 */
#include "common/new_files.h"

#include <algorithm>
#include <utility>

#include "common/open_files.h"
#include "platform/windows/files.h"

namespace accessibility_plugin {

NewFiles::~NewFiles() {
  // The files go first, since RemoveDirectoryW fails on a folder that is not empty.
  files_.clear();
  for (const std::u16string& folder : madeFolders_) RemoveDirectoryW(folder.c_str());
}

QS_FileAccess* NewFiles::Open(const std::u16string& path) {
  if (IsInUse(path)) return nullptr;
  // The previous file is closed, but its holder stays for Commit.
  if (!files_.empty()) FileAccessClose(files_.back());
  HostHolder<FileAccessRelease> file(FileAccessNewForPath(path.c_str()));
  return file ? files_.emplace_back(std::move(file)).Get() : nullptr;
}

bool NewFiles::MakeFolder(const std::u16string& path) {
  if (PathFileExistsW(path.c_str())) return true;
  if (!CreateDirectoryW(path.c_str(), nullptr)) return false;
  madeFolders_.push_back(path);
  return true;
}

bool NewFiles::Commit() {
  return std::ranges::all_of(files_, [](QS_FileAccess* file) { return FileAccessTakePlace(file) != 0; });
}

}  // namespace accessibility_plugin
