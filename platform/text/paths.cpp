/*
 * Translates paths in both directions by trading separators and by taking off or adding the root
 * drive, while text.h changes the encoding. It works on the text alone, so a result may name a
 * file that does not exist.
 */
#include "platform/text/paths.h"

#include <algorithm>

#include "platform/text/text.h"

namespace text {
namespace {

constexpr std::u16string_view kRootDrive = u"Z:";

bool IsSeparator(char16_t character) { return character == u'\\' || character == u'/'; }

bool HasRootDrive(std::u16string_view path) {
  return path.size() > 1 && (path[0] == u'Z' || path[0] == u'z') && path[1] == u':';
}

}  // namespace

std::string RealPath(std::u16string_view windowsPath) {
  if (HasRootDrive(windowsPath)) {
    windowsPath.remove_prefix(kRootDrive.size());
    if (windowsPath.empty()) return "/";
    // "Z:name" is relative to the current folder of that drive, which does not exist here.
    if (!IsSeparator(windowsPath[0])) return {};
  } else if (windowsPath.size() > 1 &&
             (windowsPath[1] == u':' || (IsSeparator(windowsPath[0]) && IsSeparator(windowsPath[1])))) {
    return {};
  }
  // Replacing single bytes after the conversion works because UTF-8 never uses a byte below 0x80
  // inside a longer character.
  std::string path = ToUtf8(windowsPath);
  std::replace(path.begin(), path.end(), '\\', '/');
  return path;
}

std::u16string WindowsPath(std::string_view realPath) {
  std::u16string path = FromUtf8(realPath);
  std::replace(path.begin(), path.end(), u'/', u'\\');
  if (!path.empty() && path[0] == u'\\') path.insert(0, kRootDrive);
  return path;
}

}  // namespace text
