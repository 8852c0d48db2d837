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

/// 0 when both are equal; otherwise negative or positive, as the string sorts before or behind the text.
inline constexpr HostOperation<18, 6, int(QS_WideString* string, const char16_t* text)> WideStringCompareText{
    {"WideStringCompareText"}};

/// Non-zero when both are equal.
inline constexpr HostOperation<18, 8, int(QS_WideString* string, const char16_t* text)> WideStringEqualsText{
    {"WideStringEqualsText"}};

/// Replaces the text of the destination by that of the source.
inline constexpr HostOperation<18, 10, void(QS_WideString* destination, QS_WideString* source)> WideStringCopy{
    {"WideStringCopy"}};

/// Replaces the text.
inline constexpr HostOperation<18, 11, void(QS_WideString* string, const char16_t* text)> WideStringSetText{
    {"WideStringSetText"}};

/// Appends the text of the other string.
inline constexpr HostOperation<18, 12, void(QS_WideString* string, QS_WideString* other)> WideStringAppend{
    {"WideStringAppend"}};

/// Appends a text.
inline constexpr HostOperation<18, 13, void(QS_WideString* string, const char16_t* text)> WideStringAppendText{
    {"WideStringAppendText"}};

/// The character at the index; 0 out of range.
inline constexpr HostOperation<18, 15, char16_t(QS_WideString* string, int index)> WideStringGetAt{{"WideStringGetAt"}};

/// Replaces the character at the index. Right behind the last one it is appended.
inline constexpr HostOperation<18, 16, void(QS_WideString* string, int index, char16_t character)> WideStringSetAt{
    {"WideStringSetAt"}};

/// Inserts a character and answers the new length.
inline constexpr HostOperation<18, 17, int(QS_WideString* string, int index, char16_t character)> WideStringInsertChar{
    {"WideStringInsertChar"}};

/// Removes `count` characters from the index on and answers the new length.
inline constexpr HostOperation<18, 18, int(QS_WideString* string, int index, int count)> WideStringDelete{
    {"WideStringDelete"}};

/// Replaces the text by what printf makes of the arguments. %s and %ls stand for UTF-16 texts.
inline constexpr HostOperation<18, 19, void(QS_WideString* string, const char16_t* format, ...)> WideStringFormat{
    {"WideStringFormat"}};

/// The `count` characters from `start` on, as far as there are any.
inline constexpr HostOperation<18, 22, void(QS_WideString* string, int start, int count, QS_WideString** out)>
    WideStringMid{{"WideStringMid"}};

/// The index of the text, searched from `start` on; -1 when it is not there.
inline constexpr HostOperation<18, 25, int(QS_WideString* string, const char16_t* text, int start)> WideStringFind{
    {"WideStringFind"}};

/// The index of the character, searched from `start` on; -1 when it is not there.
inline constexpr HostOperation<18, 26, int(QS_WideString* string, char16_t character, int start)> WideStringFindChar{
    {"WideStringFindChar"}};

/// As WideStringTrimLeft.
inline constexpr HostOperation<18, 28, void(QS_WideString* string)> WideStringAdjust{{"WideStringAdjust"}};

/// Removes white space at the start.
inline constexpr HostOperation<18, 29, void(QS_WideString* string)> WideStringTrimLeft{{"WideStringTrimLeft"}};

/// Removes white space at the end.
inline constexpr HostOperation<18, 32, void(QS_WideString* string)> WideStringTrimSpaceRight{
    {"WideStringTrimSpaceRight"}};

/// Replaces every occurrence of a text and answers how many there were.
inline constexpr HostOperation<18, 35, int(QS_WideString* string, const char16_t* from, const char16_t* to)>
    WideStringReplace{{"WideStringReplace"}};

/// Removes that character at the end, as often as it stands there.
inline constexpr HostOperation<18, 36, void(QS_WideString* string, char16_t character)> WideStringTrimRight{
    {"WideStringTrimRight"}};

/// The number that the text begins with; 0 when there is none.
inline constexpr HostOperation<18, 37, int(QS_WideString* string)> WideStringToInteger{{"WideStringToInteger"}};

/// The text of bytes in an unknown encoding: UTF-16 with a mark, else UTF-8, else one character for each byte. Length
/// -1 means up to the NUL.
inline constexpr HostOperation<18, 38, void(const char* bytes, int length, QS_WideString** out)> WideStringFromText{
    {"WideStringFromText"}};

/// The text in UTF-8.
inline constexpr HostOperation<18, 40, void(QS_WideString* string, QS_ByteString** out)> WideStringToUTF8{
    {"WideStringToUTF8"}};

/// The text in another encoding. There is only 1, UTF-16 with the low byte first and without a mark; 0 for others.
inline constexpr HostOperation<18, 41, int(QS_WideString* string, int encoding, QS_ByteString** out)> WideStringEncode{
    {"WideStringEncode"}};

/// The text with a NUL behind it, valid until the string changes. Never null.
inline constexpr HostOperation<18, 42, const char16_t*(QS_WideString* string)> WideStringGetCStr{{"WideStringGetCStr"}};

/// As WideStringFromText. It gives back the text of ByteStringFromWideString.
inline constexpr HostOperation<18, 45, void(QS_ByteString* source, QS_WideString** out)> WideStringFromByteString{
    {"WideStringFromByteString"}};

/// As WideStringCompareText.
inline constexpr HostOperation<18, 46, int(QS_WideString* string, const char16_t* text)> WideStringCompareText2{
    {"WideStringCompareText2"}};

/// The number that the text begins with, with a point as decimal sign; 0 when there is none.
inline constexpr HostOperation<18, 50, float(QS_WideString* string)> WideStringToFloat{{"WideStringToFloat"}};

/// The first `count` characters; all for a negative count.
inline constexpr HostOperation<18, 900, void(QS_WideString* string, int count, QS_WideString** out)> WideStringLeft{
    {"WideStringLeft"}};
