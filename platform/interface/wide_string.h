// UTF-16 strings.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// New empty wide string, owned, release with WideStringDestroy.
inline constexpr HostOperation<18, 0, QS_WideString*()> WideStringNew{{"WideStringNew"}};

/// New wide string with the text; length -1 = up to the NUL; owned, release with WideStringDestroy.
inline constexpr HostOperation<18, 2, QS_WideString*(const char16_t* text, int length)> WideStringNewFromText{
    {"WideStringNewFromText"}};

/// Frees the wide string; nothing for 0.
inline constexpr HostOperation<18, 3, void(QS_WideString* s)> WideStringDestroy{{"WideStringDestroy"}};

/// Length in 16-bit characters, embedded NULs counted.
inline constexpr HostOperation<18, 4, int(QS_WideString* s)> WideStringGetLength{{"WideStringGetLength"}};

/// Non-zero when it holds no character.
inline constexpr HostOperation<18, 5, int(QS_WideString* s)> WideStringIsEmpty{{"WideStringIsEmpty"}};

/// 0 when equal (exact, case-sensitive).
inline constexpr HostOperation<18, 6, int(QS_WideString* s, const char16_t* text)> WideStringCompareText{
    {"WideStringCompareText"}};

/// Non-zero when equal unit for unit.
inline constexpr HostOperation<18, 8, int(QS_WideString* s, const char16_t* text)> WideStringEqualsText{
    {"WideStringEqualsText"}};

/// Target becomes a copy of source; hands the settings path out.
inline constexpr HostOperation<18, 10, void(QS_WideString* dst, QS_WideString* src)> WideStringCopy{{"WideStringCopy"}};

/// Replaces the content (panel title, description, menu text, icon name written into the string that the host
/// passes).
inline constexpr HostOperation<18, 11, void(QS_WideString* s, const char16_t* text)> WideStringSetText{
    {"WideStringSetText"}};

/// Appends the other text.
inline constexpr HostOperation<18, 12, void(QS_WideString* string, QS_WideString* piece)> WideStringAppend{
    {"WideStringAppend"}};

/// Appends a plain text (\icc).
inline constexpr HostOperation<18, 13, void(QS_WideString* string, const char16_t* text)> WideStringAppendText{
    {"WideStringAppendText"}};

/// Character at the index.
inline constexpr HostOperation<18, 15, char16_t(QS_WideString* s, int index)> WideStringGetAt{{"WideStringGetAt"}};

/// Sets one character; on an empty string with index 0 it must make a one-character text (GetTextObjectText
/// relies on it).
inline constexpr HostOperation<18, 16, void(QS_WideString* string, int index, char16_t character)> WideStringSetAt{
    {"WideStringSetAt"}};

/// Inserts one character at the index.
inline constexpr HostOperation<18, 17, int(QS_WideString* string, int index, char16_t character)> WideStringInsertChar{
    {"WideStringInsertChar"}};

/// Removes count characters from the index on; the new length.
inline constexpr HostOperation<18, 18, int(QS_WideString* s, int index, int count)> WideStringDelete{
    {"WideStringDelete"}};

/// Replaces the content by the printf-style text: %d, %c, %f and %s or %ls for 16-bit text, without a length
/// limit.
inline constexpr HostOperation<18, 19, void(QS_WideString* s, const char16_t* format, ...)> WideStringFormat{
    {"WideStringFormat"}};

/// The count characters from start on; clipped to the text, out-of-range values give what remains or the empty
/// text.
inline constexpr HostOperation<18, 22, void(QS_WideString* s, int start, int count, QS_WideString** out)> WideStringMid{
    {"WideStringMid"}};

/// Index of the first occurrence, -1 when absent; used to find the first colon of a path.
inline constexpr HostOperation<18, 25, int(QS_WideString* string, const char16_t* text, int start)> WideStringFind{
    {"WideStringFind"}};

/// Position of the character from start on, -1 when there is none.
inline constexpr HostOperation<18, 26, int(QS_WideString* text, char16_t character, int start)> WideStringFindChar{
    {"WideStringFindChar"}};

/// In place, on a property name before its first characters are compared; leave the characters as they are, or
/// trim white space at the start?.
inline constexpr HostOperation<18, 28, void(QS_WideString* s)> WideStringAdjust{{"WideStringAdjust"}};

/// Removes white space at the start, in place.
inline constexpr HostOperation<18, 29, void(QS_WideString* string)> WideStringTrimLeft{{"WideStringTrimLeft"}};

/// Removes white space at the end, in place.
inline constexpr HostOperation<18, 32, void(QS_WideString* string)> WideStringTrimSpaceRight{
    {"WideStringTrimSpaceRight"}};

/// Replaces every occurrence (slash and backslash in folder paths).
inline constexpr HostOperation<18, 35, int(QS_WideString* string, const char16_t* from, const char16_t* to)>
    WideStringReplace{{"WideStringReplace"}};

/// Removes every trailing character equal to c.
inline constexpr HostOperation<18, 36, void(QS_WideString* s, char16_t c)> WideStringTrimRight{{"WideStringTrimRight"}};

/// Decimal value of the text.
inline constexpr HostOperation<18, 37, int(QS_WideString* string)> WideStringToInteger{{"WideStringToInteger"}};

/// Decodes raw bytes (length -1: up to the NUL) into out: UTF-16BE with mark, else valid UTF-8, else one
/// character a byte.
inline constexpr HostOperation<18, 38, void(const char* bytes, int length, QS_WideString** out)> WideStringFromText{
    {"WideStringFromText"}};

/// Fills out with the UTF-8 form; surrogate pairs become one 4-byte character.
inline constexpr HostOperation<18, 40, void(QS_WideString* s, QS_ByteString** out)> WideStringToUTF8{
    {"WideStringToUTF8"}};

/// The text in the encoding; 1 is UTF-16LE without mark and without a final NUL; non-zero on success.
inline constexpr HostOperation<18, 41, int(QS_WideString* source, int encoding, QS_ByteString** out)> WideStringEncode{
    {"WideStringEncode"}};

/// Borrowed NUL-terminated characters, valid until the string changes; never null.
inline constexpr HostOperation<18, 42, const char16_t*(QS_WideString* s)> WideStringGetCStr{{"WideStringGetCStr"}};

/// Decodes the UTF-8 text of source into out; the inverse of ByteStringFromWideString.
inline constexpr HostOperation<18, 45, void(QS_ByteString* source, QS_WideString** out)> WideStringFromByteString{
    {"WideStringFromByteString"}};

/// 0 when equal; used for phrases, types and the html suffix (case handling is the host's; exact is safe).
inline constexpr HostOperation<18, 46, int(QS_WideString* s, const char16_t* text)> WideStringCompareText2{
    {"WideStringCompareText2"}};

/// The decimal number at the start of the text; 0 when there is none.
inline constexpr HostOperation<18, 50, float(QS_WideString* string)> WideStringToFloat{{"WideStringToFloat"}};

/// First count units; let a negative count give the whole text.
inline constexpr HostOperation<18, 900, void(QS_WideString* text, int count, QS_WideString** result)> WideStringLeft{
    {"WideStringLeft"}};
