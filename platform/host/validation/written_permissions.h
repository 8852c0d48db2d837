// The permissions as an encrypted file has them, which do not bind whoever gave the owner's password.
#pragma once

#include <algorithm>
#include <cstdint>

#include "platform/host/pdf/object.h"

namespace host {

inline uint32_t WrittenPermissions(const QPD_Dictionary& encryption) {
  // Read as a larger number first, since some programs write the 32 bits without a sign.
  return static_cast<uint32_t>(static_cast<int64_t>(std::clamp(encryption.GetNumber("P"), -0x1p32, 0x1p32)));
}

}  // namespace host
