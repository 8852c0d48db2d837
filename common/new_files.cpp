#include "common/new_files.h"

#include "platform/interface/string_helpers.h"
#include "platform/windows/files.h"

namespace accessibility_plugin {

namespace {

std::u16string BesidePath(const std::u16string& path) { return path + u".new"; }

}  // namespace

NewFiles::~NewFiles() {
  latest_.Reset();
  for (const std::u16string& path : paths_) DeleteFileW(BesidePath(path).c_str());
  for (const std::u16string& folder : madeFolders_) RemoveDirectoryW(folder.c_str());
}

QS_FileAccess* NewFiles::Open(const std::u16string& path) {
  constexpr int kEmptied = 2;
  const WideStringHolder name(WideStringNewFromText(BesidePath(path).c_str(), -1));
  latest_.Reset(FileAccessOpen(name, kEmptied, 0));
  if (latest_) paths_.push_back(path);
  return latest_;
}

bool NewFiles::MakeFolder(const std::u16string& path) {
  if (PathFileExistsW(path.c_str())) return true;
  if (!CreateDirectoryW(path.c_str(), nullptr)) return false;
  madeFolders_.push_back(path);
  return true;
}

bool NewFiles::Commit() {
  latest_.Reset();
  while (!paths_.empty()) {
    const std::u16string& path = paths_.front();
    if (!MoveFileExW(BesidePath(path).c_str(), path.c_str(), MOVEFILE_REPLACE_EXISTING)) return false;
    paths_.erase(paths_.begin());
  }
  return true;
}

}  // namespace accessibility_plugin
