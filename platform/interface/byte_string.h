// 8-bit strings.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// New empty 8-bit string; owned, release with ByteStringDestroy.
inline constexpr HostOperation<17, 0, QS_ByteString*()> ByteStringNew{{"ByteStringNew"}};

/// Copy of length bytes (NUL bytes kept, 16 for an MD5 digest), -1 = up to the NUL; owned, release with
/// ByteStringDestroy.
inline constexpr HostOperation<17, 2, QS_ByteString*(const char* text, int length)> ByteStringNewFromText{
    {"ByteStringNewFromText"}};

/// Replaces the content by the wide text converted to 8-bit (UTF-8 is the sound choice: it names an attachment).
inline constexpr HostOperation<17, 4, void(QS_ByteString* string, const char16_t* text)> ByteStringFromWideText{
    {"ByteStringFromWideText"}};

/// The UTF-8 text of source into out; the inverse of WideStringFromByteString.
inline constexpr HostOperation<17, 5, void(QS_WideString* source, QS_ByteString** out)> ByteStringFromWideString{
    {"ByteStringFromWideString"}};

/// Releases the string; nothing for 0.
inline constexpr HostOperation<17, 6, void(QS_ByteString* s)> ByteStringDestroy{{"ByteStringDestroy"}};

/// Number of bytes, embedded zero bytes counted (UTF-16 text is written by this length).
inline constexpr HostOperation<17, 7, int(QS_ByteString* s)> ByteStringGetLength{{"ByteStringGetLength"}};

/// Non-zero for a string without bytes.
inline constexpr HostOperation<17, 8, int(QS_ByteString* s)> ByteStringIsEmpty{{"ByteStringIsEmpty"}};

/// 0 when the bytes are equal, else the sign of the byte order.
inline constexpr HostOperation<17, 9, int(QS_ByteString* a, QS_ByteString* b)> ByteStringCompare{{"ByteStringCompare"}};

/// Non-zero when length and all bytes are equal (binary safe: compares decoded image data).
inline constexpr HostOperation<17, 10, int(QS_ByteString* a, QS_ByteString* b)> ByteStringEquals{{"ByteStringEquals"}};

/// Same test as ByteStringEquals; second entry for it.
inline constexpr HostOperation<17, 11, int(QS_ByteString* a, QS_ByteString* b)> ByteStringEquals2{
    {"ByteStringEquals2"}};

/// Destination takes a copy of the source's bytes.
inline constexpr HostOperation<17, 12, void(QS_ByteString* destination, QS_ByteString* source)> ByteStringCopy{
    {"ByteStringCopy"}};

/// Replaces the content with a copy of the text (the host passes its own string to the action name and alias
/// procedures).
inline constexpr HostOperation<17, 13, void(QS_ByteString* s, const char* text)> ByteStringSetText{
    {"ByteStringSetText"}};

/// Out becomes the first count bytes, NUL bytes included.
inline constexpr HostOperation<17, 25, void(QS_ByteString* string, int count, QS_ByteString** out)> ByteStringLeft{
    {"ByteStringLeft"}};

/// Lower-cases the ASCII letters in place.
inline constexpr HostOperation<17, 29, void(QS_ByteString* s)> ByteStringNormalize{{"ByteStringNormalize"}};

/// NUL-terminated bytes, borrowed, valid while the string is unchanged; never 0.
inline constexpr HostOperation<17, 42, const char*(QS_ByteString* s)> ByteStringGetCStr{{"ByteStringGetCStr"}};

/// Decodes UTF-8 into out; embedded NULs survive.
inline constexpr HostOperation<17, 43, void(QS_ByteString* bytes, QS_WideString** out)> ByteStringDecodeUTF8{
    {"ByteStringDecodeUTF8"}};

/// The bytes for writing to a file, borrowed; length from ByteStringGetLength.
inline constexpr HostOperation<17, 45, uint8_t*(QS_ByteString* string)> ByteStringGetBuffer{{"ByteStringGetBuffer"}};

/// Non-zero when the bytes equal the text exactly (case-sensitive).
inline constexpr HostOperation<17, 47, int(QS_ByteString* s, const char* text)> ByteStringEqualsText{
    {"ByteStringEqualsText"}};

/// Appends.
inline constexpr HostOperation<17, 900, void(QS_ByteString* text, QS_ByteString* other)> ByteStringAppend{
    {"ByteStringAppend"}};
