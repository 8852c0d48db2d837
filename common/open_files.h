// Files that nothing may be written over.
#pragma once

#include <string>

namespace accessibility_plugin {

/// True for the file of a document that the editor has open, whatever name or link leads to it. True also for one that
/// another program holds, and for one that is protected against writing.
bool IsInUse(const std::u16string& path);

}  // namespace accessibility_plugin
