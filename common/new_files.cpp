#include "common/new_files.h"

#include "common/open_files.h"
#include "platform/interface/string_helpers.h"
#include "platform/windows/files.h"

namespace accessibility_plugin {

namespace {

/// Never the name of a file that the user has.
std::u16string FindFreePathBeside(const std::u16string& target) {
  std::u16string path = target + u".new";
  while (PathFileExistsW(path.c_str())) path += u'~';
  return path;
}

}  // namespace

NewFiles::~NewFiles() {
  latest_.Reset();
  for (const File& file : files_) DeleteFileW(file.beside.c_str());
  for (const std::u16string& folder : madeFolders_) RemoveDirectoryW(folder.c_str());
}

QS_FileAccess* NewFiles::Open(const std::u16string& path) {
  if (IsOpenDocument(path)) return nullptr;
  constexpr int kEmptied = 2;
  const std::u16string beside = FindFreePathBeside(path);
  const WideStringHolder name(WideStringNewFromText(beside.c_str(), -1));
  latest_.Reset(FileAccessOpen(name, kEmptied, 0));
  if (latest_) files_.push_back({path, beside});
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
  while (!files_.empty()) {
    const File& file = files_.front();
    if (!MoveFileExW(file.beside.c_str(), file.target.c_str(), MOVEFILE_REPLACE_EXISTING)) return false;
    files_.pop_front();
  }
  return true;
}

}  // namespace accessibility_plugin
