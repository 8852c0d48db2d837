#include "platform/kivra/file_dialog.h"

#include <string_view>

#include "platform/kivra/respondent.h"
#include "platform/windows/desktop.h"

namespace Kivra {
namespace {

bool HasExtension(std::u16string_view path) {
  return path.substr(path.find_last_of(u"\\/") + 1).find(u'.') != path.npos;
}

/// The extension of the first pattern: ".xml" for "XML file (*.xml)|*.xml||". Empty when the pattern takes any file.
std::u16string ExtensionOf(std::u16string_view filter) {
  const size_t pattern = filter.find(u"|*.");
  if (pattern == filter.npos) return {};
  filter.remove_prefix(pattern + 2);
  filter = filter.substr(0, filter.find_first_of(u"|;"));
  return filter == u".*" ? std::u16string() : std::u16string(filter);
}

}  // namespace

std::u16string FileDialog(CWnd*, int type, const std::u16string& title, const std::u16string& name,
                          const std::u16string& filter) {
  const FileRequest request{type, title, name, filter};
  while (true) {
    Respondent* respondent = Respondent::Get();
    std::u16string path = respondent ? respondent->AskForFile(request) : Script::Instance().AskForFile(request);
    if (type != kSaveFile || path.empty()) return path;
    if (!HasExtension(path)) path += ExtensionOf(filter);
    if (windows::MayWriteTo(path)) return path;
  }
}

}  // namespace Kivra
