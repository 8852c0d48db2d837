// UTF-16 strings. They may hold NULs, and lengths and indexes count units of 16 bits. Comparisons are exact: case
// counts.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// A new empty string; release with WideStringDestroy.
inline constexpr HostOperation<18, 0, QS_WideString*()> WideStringNew{{"WideStringNew"}};

/// A new string with this text; release with WideStringDestroy. Length -1 means up to the NUL.
inline constexpr HostOperation<18, 2, QS_WideString*(const char16_t* text, int length)> WideStringNewFromText{
    {"WideStringNewFromText"}};

/// Frees the string.
inline constexpr HostOperation<18, 3, void(QS_WideString* string)> WideStringDestroy{{"WideStringDestroy"}};

/// The length.
inline constexpr HostOperation<18, 4, int(QS_WideString* string)> WideStringGetLength{{"WideStringGetLength"}};

/// Non-zero for an empty string.
inline constexpr HostOperation<18, 5, int(QS_WideString* string)> WideStringIsEmpty{{"WideStringIsEmpty"}};

/// Replaces the text.
inline constexpr HostOperation<18, 11, void(QS_WideString* string, const char16_t* text)> WideStringSetText{
    {"WideStringSetText"}};

/// Removes white space at the start, as WideStringTrimLeft does.
inline constexpr HostOperation<18, 28, void(QS_WideString* string)> WideStringAdjust{{"WideStringAdjust"}};

/// Removes white space at the start.
inline constexpr HostOperation<18, 29, void(QS_WideString* string)> WideStringTrimLeft{{"WideStringTrimLeft"}};

/// Removes white space at the end.
inline constexpr HostOperation<18, 32, void(QS_WideString* string)> WideStringTrimSpaceRight{
    {"WideStringTrimSpaceRight"}};

/// The text in UTF-8.
inline constexpr HostOperation<18, 40, void(QS_WideString* string, QS_ByteString** out)> WideStringToUTF8{
    {"WideStringToUTF8"}};

/// The text in another encoding. There is only 1, UTF-16 with the low byte first and without a mark; 0 for others.
inline constexpr HostOperation<18, 41, int(QS_WideString* string, int encoding, QS_ByteString** out)> WideStringEncode{
    {"WideStringEncode"}};

/// The text with a NUL behind it, valid until the string changes. Never null.
inline constexpr HostOperation<18, 42, const char16_t*(QS_WideString* string)> WideStringGetCStr{{"WideStringGetCStr"}};

/// The number that the text begins with, with a point as decimal sign; 0 when there is none.
inline constexpr HostOperation<18, 50, float(QS_WideString* string)> WideStringToFloat{{"WideStringToFloat"}};
