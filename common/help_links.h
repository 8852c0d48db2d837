// Links into the editor's help on the web.
#pragma once

#include <string>

namespace accessibility_plugin {

/// The name by which the help knows the editor; empty for one that it does not know.
std::u16string GetHelpProduct();
/// The editor's version without its last number.
std::u16string GetHelpVersion();

/// Does nothing for a text that is no URL, and without a program for such links.
void OpenInBrowser(const std::u16string& link);

}  // namespace accessibility_plugin
