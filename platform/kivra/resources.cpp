/*
 * Finds the resource folder by asking the dynamic loader which library file contains
 * ResourceFolder itself, then taking the folder beside it. The path is worked out at the first
 * call and kept.
 */
#include "platform/kivra/resources.h"

#include <dlfcn.h>

#include <filesystem>

#include "platform/text/paths.h"

namespace Kivra {

const std::string& ResourceFolder() {
  static const std::string folder = [] {
    Dl_info library;
    dladdr(reinterpret_cast<const void*>(&ResourceFolder), &library);
    return (std::filesystem::absolute(library.dli_fname).parent_path() / "resources").string();
  }();
  return folder;
}

std::u16string GetUiDirPath(const std::u16string&) { return text::WindowsPath(ResourceFolder() + "/ui/"); }

}  // namespace Kivra
