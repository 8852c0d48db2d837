// Strings of bytes. They may hold NULs.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// A new empty string; release with ByteStringDestroy.
inline constexpr HostOperation<17, 0, QS_ByteString*()> ByteStringNew{{"ByteStringNew"}};

/// A new string with these bytes; release with ByteStringDestroy. Length -1 means up to the NUL.
inline constexpr HostOperation<17, 2, QS_ByteString*(const char* text, int length)> ByteStringNewFromText{
    {"ByteStringNewFromText"}};

/// Replaces the bytes by the text in UTF-8.
inline constexpr HostOperation<17, 4, void(QS_ByteString* string, const char16_t* text)> ByteStringFromWideText{
    {"ByteStringFromWideText"}};

/// The text in UTF-8. WideStringFromByteString gives it back.
inline constexpr HostOperation<17, 5, void(QS_WideString* source, QS_ByteString** out)> ByteStringFromWideString{
    {"ByteStringFromWideString"}};

/// Frees the string.
inline constexpr HostOperation<17, 6, void(QS_ByteString* string)> ByteStringDestroy{{"ByteStringDestroy"}};

/// The number of bytes, NULs included.
inline constexpr HostOperation<17, 7, int(QS_ByteString* string)> ByteStringGetLength{{"ByteStringGetLength"}};

/// Non-zero for a string without bytes.
inline constexpr HostOperation<17, 8, int(QS_ByteString* string)> ByteStringIsEmpty{{"ByteStringIsEmpty"}};

/// 0 when both are equal byte for byte; otherwise negative or positive, as `a` sorts before or behind `b`.
inline constexpr HostOperation<17, 9, int(QS_ByteString* a, QS_ByteString* b)> ByteStringCompare{{"ByteStringCompare"}};

/// Non-zero when both are equal byte for byte.
inline constexpr HostOperation<17, 10, int(QS_ByteString* a, QS_ByteString* b)> ByteStringEquals{{"ByteStringEquals"}};

/// As ByteStringEquals.
inline constexpr HostOperation<17, 11, int(QS_ByteString* a, QS_ByteString* b)> ByteStringEquals2{
    {"ByteStringEquals2"}};

/// Replaces the bytes of the destination by those of the source.
inline constexpr HostOperation<17, 12, void(QS_ByteString* destination, QS_ByteString* source)> ByteStringCopy{
    {"ByteStringCopy"}};

/// Replaces the bytes by the text.
inline constexpr HostOperation<17, 13, void(QS_ByteString* string, const char* text)> ByteStringSetText{
    {"ByteStringSetText"}};

/// The first `count` bytes, or all when there are fewer.
inline constexpr HostOperation<17, 25, void(QS_ByteString* string, int count, QS_ByteString** out)> ByteStringLeft{
    {"ByteStringLeft"}};

/// Turns the letters A to Z into small ones.
inline constexpr HostOperation<17, 29, void(QS_ByteString* string)> ByteStringNormalize{{"ByteStringNormalize"}};

/// The bytes with a NUL behind them, valid until the string changes. Never null.
inline constexpr HostOperation<17, 42, const char*(QS_ByteString* string)> ByteStringGetCStr{{"ByteStringGetCStr"}};

/// The text of UTF-8 bytes.
inline constexpr HostOperation<17, 43, void(QS_ByteString* string, QS_WideString** out)> ByteStringDecodeUTF8{
    {"ByteStringDecodeUTF8"}};

/// The bytes, valid until the string changes; ByteStringGetLength tells how many.
inline constexpr HostOperation<17, 45, uint8_t*(QS_ByteString* string)> ByteStringGetBuffer{{"ByteStringGetBuffer"}};

/// Non-zero when the bytes are exactly the text.
inline constexpr HostOperation<17, 47, int(QS_ByteString* string, const char* text)> ByteStringEqualsText{
    {"ByteStringEqualsText"}};

/// Appends the bytes of the other string.
inline constexpr HostOperation<17, 900, void(QS_ByteString* string, QS_ByteString* other)> ByteStringAppend{
    {"ByteStringAppend"}};
