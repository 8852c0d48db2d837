/*
 * Stands in for the shell without starting a program. ShellExecuteW only appends to a list, which
 * TakeShellCalls hands over and empties. The other functions answer from the user's home folder,
 * from the text itself or from a fixed browser path. Results go into buffers of the caller, closed
 * with a NUL.
 */
#include "platform/windows/shell.h"

#include <pwd.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <string_view>
#include <utility>

#include "platform/text/paths.h"
#include "platform/windows/desktop.h"
#include "platform/windows/files.h"

namespace {

constexpr intptr_t kStarted = 33;
constexpr int32_t kNoAssociation = static_cast<int32_t>(0x80070483);
constexpr int32_t kBufferTooSmall = static_cast<int32_t>(0x80004003);
constexpr std::u16string_view kBrowser = u"Z:\\usr\\bin\\xdg-open";

std::vector<windows::ShellCall>& Calls() {
  static std::vector<windows::ShellCall> calls;
  return calls;
}

// A string cannot be built from a null pointer, so null becomes an empty text.
std::u16string Text(const char16_t* text) { return text ? text : u""; }

/// The user's folder. Services run without "HOME", so the system is asked then.
std::string HomeFolder() {
  // A "HOME" that is set but empty is returned as it is, and SHGetFolderPathW then fails.
  if (const char* home = std::getenv("HOME")) return home;
  const passwd* user = getpwuid(geteuid());
  return user ? user->pw_dir : "";
}

}  // namespace

intptr_t ShellExecuteW(HWND, const char16_t* verb, const char16_t* file, const char16_t* parameters, const char16_t*,
                       int show) {
  Calls().push_back({Text(verb), Text(file), Text(parameters), show});
  return kStarted;
}

std::vector<windows::ShellCall> windows::TakeShellCalls() { return std::exchange(Calls(), {}); }

int32_t SHGetFolderPathW(HWND, int folder, intptr_t, DWORD, char16_t* path) {
  constexpr int32_t kInvalidArgument = static_cast<int32_t>(0x80070057);
  const std::string home = HomeFolder();
  if (folder != CSIDL_PERSONAL || home.empty()) return kInvalidArgument;
  std::filesystem::path documents = std::filesystem::path(home) / "Documents";
  std::error_code error;
  // Without a "Documents" folder the home folder itself is the answer. The `error` argument keeps
  // a failed look-up from throwing; it counts as no folder.
  if (!std::filesystem::is_directory(documents, error)) documents = home;
  const std::u16string text = text::WindowsPath(documents.string());
  // A text of exactly MAX_PATH characters is refused too, since the NUL needs a place.
  if (text.size() >= MAX_PATH) return kInvalidArgument;
  *std::ranges::copy(text, path).out = 0;
  return 0;
}

bool PathIsURLW(const char16_t* path) {
  const std::u16string_view view = path ? path : u"";
  const auto isOfScheme = [](char16_t c) {
    return (c >= u'a' && c <= u'z') || (c >= u'A' && c <= u'Z') || (c >= u'0' && c <= u'9') || c == u'+' || c == u'-' ||
           c == u'.';
  };
  const auto end = std::find_if_not(view.begin(), view.end(), isOfScheme);
  // A single letter in front of the colon is a drive.
  return end - view.begin() > 1 && end != view.end() && *end == u':';
}

int32_t AssocQueryStringW(DWORD, int what, const char16_t* scheme, const char16_t*, char16_t* buffer, DWORD* size) {
  const std::u16string_view asked = scheme ? scheme : u"";
  if (what != ASSOCSTR_EXECUTABLE || (asked != u"http" && asked != u"https") || !size) return kNoAssociation;
  // Set before the buffer is checked, so a call with a null buffer fails but learns the size to
  // provide, here 20.
  const DWORD room = std::exchange(*size, static_cast<DWORD>(kBrowser.size() + 1));
  if (!buffer || room < *size) return kBufferTooSmall;
  *std::copy(kBrowser.begin(), kBrowser.end(), buffer) = 0;
  return 0;
}
