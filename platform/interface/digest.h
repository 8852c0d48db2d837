// MD5 digests.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Starts an MD5 in a zeroed block of 256 bytes.
inline constexpr HostOperation<142, 13, void(void* context)> DigestStart{{"DigestStart"}};

/// Adds bytes; length 0 changes nothing.
inline constexpr HostOperation<142, 14, void(void* context, const void* data, uint32_t length)> DigestUpdate{
    {"DigestUpdate"}};

/// Writes the 16-byte MD5.
inline constexpr HostOperation<142, 15, void(void* context, uint8_t* digest)> DigestFinish{{"DigestFinish"}};

/// 16-byte MD5 of the bytes; size 0 gives the MD5 of no bytes.
inline constexpr HostOperation<712, 0, void(const void* data, uint32_t size, uint8_t* digest)> MD5Compute{
    {"MD5Compute"}};
