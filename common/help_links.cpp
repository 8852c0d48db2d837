/*
 * Maps the host's name and version to the terms of its web help, and opens a link in the program
 * registered for http.
 */
#include "common/help_links.h"

#include "platform/interface/application.h"
#include "platform/interface/string_helpers.h"
#include "platform/windows/files.h"
#include "platform/windows/shell.h"
#include "platform/windows/user.h"

namespace accessibility_plugin {

std::u16string GetHelpProduct() {
  const std::string name = HostBytes(AppGetName);
  if (name == "Velto TandrelPDF" || name == "Orbisk") return u"tandrel";
  if (name == "Pellin" || name == "Dravel") return u"reader";
  return {};
}

std::u16string GetHelpVersion() {
  const std::u16string version = HostText(AppGetVersion);
  // "12.1.3" gives "12.1". Without a dot rfind returns npos, and the whole version stays.
  return version.substr(0, version.rfind(u'.'));
}

void OpenInBrowser(const std::u16string& link) {
  char16_t browser[MAX_PATH];
  DWORD size = MAX_PATH;
  // AssocQueryStringW returns zero on success, so another result leaves here.
  if (!PathIsURLW(link.c_str()) || AssocQueryStringW(0, ASSOCSTR_EXECUTABLE, u"http", u"open", browser, &size)) return;
  ShellExecuteW(nullptr, u"open", browser, (u'"' + link + u'"').c_str(), nullptr, SW_SHOWNORMAL);
}

}  // namespace accessibility_plugin
