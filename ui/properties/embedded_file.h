// Files that lie in a document: from the disk into it and back.
#pragma once

#include <string>

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// Makes a stream with the file's bytes and what documents say of an embedded file. Null when the file cannot be read.
QPD_Stream* EmbedAssociatedFile(const std::u16string& path, const std::u16string& mediaType);

/// Writes the bytes to the path. When that fails, the file that was there before stays whole.
bool WriteStreamToFile(QPD_Stream* stream, const std::u16string& path);

}  // namespace accessibility_plugin
