// Files that nothing may be written over.
#pragma once

#include <string>

namespace accessibility_plugin {

/// The file of a document that the editor has open, whatever name or link leads to it; one that another program holds,
/// and one that is protected against writing.
bool IsInUse(const std::u16string& path);

}  // namespace accessibility_plugin
