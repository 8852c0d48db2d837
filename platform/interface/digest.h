// MD5 digests, of 16 bytes.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Begins a digest. `context` is a block of 256 bytes that the caller keeps.
inline constexpr HostOperation<142, 13, void(void* context)> DigestStart{{"DigestStart"}};

/// Adds bytes to the digest.
inline constexpr HostOperation<142, 14, void(void* context, const void* data, uint32_t length)> DigestUpdate{
    {"DigestUpdate"}};

/// Writes the digest of all bytes so far.
inline constexpr HostOperation<142, 15, void(void* context, uint8_t* digest)> DigestFinish{{"DigestFinish"}};

/// Writes the digest of these bytes.
inline constexpr HostOperation<712, 0, void(const void* data, uint32_t size, uint8_t* digest)> MD5Compute{
    {"MD5Compute"}};
