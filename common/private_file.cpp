#include "common/private_file.h"

#include "platform/windows/files.h"

namespace accessibility_plugin {

std::u16string MakeTemporaryFile() {
  char16_t folder[MAX_PATH] = {};
  char16_t path[MAX_PATH] = {};
  const DWORD length = GetTempPathW(MAX_PATH, folder);
  if (length == 0 || length >= MAX_PATH || !GetTempFileNameW(folder, u"QX_XXXXX", 0, path)) return {};
  return path;
}

PrivateFile::PrivateFile(const char16_t* extension) {
  const std::u16string path = MakeTemporaryFile();
  if (path.empty()) return;
  // Renames the file without replacing another one, which somebody else may have put there.
  const std::u16string name = path + extension;
  if (MoveFileExW(path.c_str(), name.c_str(), 0)) {
    path_ = name;
  } else {
    DeleteFileW(path.c_str());
  }
}

PrivateFile::~PrivateFile() {
  if (!path_.empty()) DeleteFileW(path_.c_str());
}

}  // namespace accessibility_plugin
