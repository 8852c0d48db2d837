// Files that nothing may be written over.
#pragma once

#include <string>

namespace accessibility_plugin {

/// The file of a document that the editor has open, whatever name or link leads to it.
bool IsOpenDocument(const std::u16string& path);
/// Such a file, or one that another program holds.
bool IsInUse(const std::u16string& path);

}  // namespace accessibility_plugin
