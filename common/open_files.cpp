/*
 * Tells whether a path leads to a file that must not be overwritten. It compares the file's
 * identity with those of the open documents, then tries to open it for writing.
 */
#include "common/open_files.h"

#include <optional>
#include <tuple>

#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "platform/interface/string_helpers.h"
#include "platform/windows/files.h"

namespace accessibility_plugin {

namespace {

/// Opens a file for the length of a scope.
class OpenedFile {
 public:
  OpenedFile(const std::u16string& path, DWORD access, DWORD share)
      : handle_(CreateFileW(path.c_str(), access, share, nullptr, OPEN_EXISTING, FILE_ATTRIBUTE_NORMAL, HANDLE())) {}
  ~OpenedFile() {
    if (*this) CloseHandle(handle_);
  }
  OpenedFile(const OpenedFile&) = delete;
  OpenedFile& operator=(const OpenedFile&) = delete;

  explicit operator bool() const { return handle_ != INVALID_HANDLE_VALUE; }
  HANDLE Get() const { return handle_; }

 private:
  const HANDLE handle_;
};

using Identity = std::tuple<DWORD, DWORD, DWORD>;

/// What the system knows the file by; nothing when there is no such file.
std::optional<Identity> Identify(const std::u16string& path) {
  BY_HANDLE_FILE_INFORMATION found;
  // Access 0 asks for no reading or writing, so a file that another program holds can still be
  // identified.
  const OpenedFile file(path, 0, FILE_SHARE_READ | FILE_SHARE_WRITE);
  if (!file || !GetFileInformationByHandle(file.Get(), &found)) return std::nullopt;
  return Identity(found.dwVolumeSerialNumber, found.nFileIndexHigh, found.nFileIndexLow);
}

bool IsOpenDocument(const std::u16string& path) {
  const std::optional<Identity> file = Identify(path);
  // Without an identity nothing is compared; otherwise two empty results would count as the same
  // file.
  const int count = file ? AppCountDocuments() : 0;
  for (int i = 0; i < count; ++i)
    if (Identify(HostText(DocumentGetFilePath, AppGetDocument(i))) == file) return true;
  return false;
}

}  // namespace

bool IsInUse(const std::u16string& path) {
  // Share mode 0 makes the opening fail while another handle has the file open for reading or
  // writing. The temporary closes its handle at once. A missing file is not in use.
  return PathFileExistsW(path.c_str()) && (IsOpenDocument(path) || !OpenedFile(path, GENERIC_WRITE, 0));
}

}  // namespace accessibility_plugin
