// Copies a file without the text that is stamped over its pages, see repeated_blocks.h.
#pragma once

#include <cstdint>

namespace accessibility_plugin {

int32_t ExtRemoveRepeatedTextToFile(const char16_t* sourcePath, const char16_t* targetPath, const char16_t* password);

}  // namespace accessibility_plugin
