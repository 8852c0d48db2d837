// Strings of bytes. They may hold NULs.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// A new empty string; release with ByteStringDestroy.
inline constexpr HostOperation<17, 0, QS_ByteString*()> ByteStringNew{{"ByteStringNew"}};

/// A new string with these bytes; release with ByteStringDestroy. Length -1 means up to the NUL.
inline constexpr HostOperation<17, 2, QS_ByteString*(const char* text, int length)> ByteStringNewFromText{
    {"ByteStringNewFromText"}};

/// Frees the string.
inline constexpr HostOperation<17, 6, void(QS_ByteString* string)> ByteStringDestroy{{"ByteStringDestroy"}};

/// The number of bytes, NULs included.
inline constexpr HostOperation<17, 7, int(QS_ByteString* string)> ByteStringGetLength{{"ByteStringGetLength"}};

/// Replaces the bytes by the text.
inline constexpr HostOperation<17, 13, void(QS_ByteString* string, const char* text)> ByteStringSetText{
    {"ByteStringSetText"}};

/// The bytes with a NUL behind them, valid until the string changes. Never null.
inline constexpr HostOperation<17, 42, const char*(QS_ByteString* string)> ByteStringGetCStr{{"ByteStringGetCStr"}};

/// The text of UTF-8 bytes.
inline constexpr HostOperation<17, 43, void(QS_ByteString* string, QS_WideString** out)> ByteStringDecodeUTF8{
    {"ByteStringDecodeUTF8"}};

/// The bytes, valid until the string changes; ByteStringGetLength tells how many.
inline constexpr HostOperation<17, 45, uint8_t*(QS_ByteString* string)> ByteStringGetBuffer{{"ByteStringGetBuffer"}};
