// Text on the plug-in's side of the seam: standard strings, host strings, and the ways between them.
//
// Conversions go through the host's own encoder and decoder, so that both sides agree on every byte. No host string
// outlives a call, except those that are handed out in a holder.
#pragma once

#include <string>
#include <string_view>

#include "platform/interface/byte_string.h"
#include "platform/interface/holders.h"
#include "platform/interface/wide_string.h"

using WideStringHolder = HostHolder<WideStringDestroy>;
using ByteStringHolder = HostHolder<ByteStringDestroy>;

/// All characters of a host string, NULs included; empty for null.
std::u16string TextOf(QS_WideString* string);
std::string BytesOf(QS_ByteString* string);

/// The text that an operation writes into its last argument: `HostText(DocumentGetFilePath, document)`.
template <typename Operation, typename... Arguments>
std::u16string HostText(const Operation& operation, Arguments... arguments) {
  WideStringHolder text(WideStringNew());
  operation(arguments..., text.Address());
  return TextOf(text);
}
template <typename Operation, typename... Arguments>
std::string HostBytes(const Operation& operation, Arguments... arguments) {
  ByteStringHolder bytes(ByteStringNew());
  operation(arguments..., bytes.Address());
  return BytesOf(bytes);
}

std::string WideToUtf8(std::u16string_view text);
std::u16string Utf8ToWide(std::string_view utf8);

/// A new host string with the UTF-8 form; empty for null.
ByteStringHolder MakeUtf8ByteString(QS_WideString* text);
WideStringHolder MakeWideStringFromUtf8(QS_ByteString* utf8);

/// Formats a text as printf does, whatever its length. Empty for a null format.
[[gnu::format(printf, 1, 2)]] std::string FormatString(const char* format, ...);
std::u16string FormatWString(const char16_t* format, ...);

/// Encloses every occurrence of the pattern in left-to-right marks, so that a range such as "9-12" keeps its order in
/// a right-to-left interface.
std::u16string WrapWithLtrMarks(std::u16string_view text, std::u16string_view pattern);

/// Replaces every occurrence; what was put in is not searched again.
std::u16string ReplaceAll(std::u16string_view text, std::u16string_view from, std::u16string_view to);

/// True when the texts differ at most in the case of the letters A to Z.
bool EqualsNoCase(std::u16string_view a, std::u16string_view b);
