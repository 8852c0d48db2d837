// Writes the "ToUnicode" of a font.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "platform/host/pdf/object.h"

namespace host {

struct CodeText {
  uint32_t code;
  /// Bytes of the code.
  int length;
  std::u16string text;
};

/// A new stream, owned by the caller until it is stored. There must be at least one text.
QPD_Stream* NewUnicodeMap(const std::vector<CodeText>& texts);

}  // namespace host
