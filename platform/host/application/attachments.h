// Files that are embedded in a document, by name.
#pragma once

#include <string>
#include <string_view>

#include "platform/interface/types.h"

namespace host {

bool HasAttachment(QPD_Document& document, std::u16string_view name);

/// Embeds the file (a real path) under its file name, in place of an attachment of that name. False when the file
/// cannot be read.
bool AttachFile(QPD_Document& document, const std::string& path, std::u16string_view description);

}  // namespace host
