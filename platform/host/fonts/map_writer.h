// Writes character maps for some codes of a font, at least one. The streams belong to the caller until they are stored.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "platform/host/pdf/object.h"

namespace host {

struct CodeText {
  uint32_t code;
  /// The number of bytes of the code.
  int length;
  std::u16string text;
};

struct CodeCid {
  uint32_t code;
  int length;
  uint32_t cid;
};

/// Makes a map for "ToUnicode".
QPD_Stream* NewUnicodeMap(const std::vector<CodeText>& texts);
/// Makes a map for the "Encoding" of a composite font with that "CIDSystemInfo".
QPD_Stream* NewCidMap(const std::vector<CodeCid>& cids, QPD_Dictionary& system, bool isVertical);

}  // namespace host
