// How PDF spells its values.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

namespace host {

enum class ByteClass : uint8_t { kRegular, kSpace, kDelimiter };

inline constexpr std::array<ByteClass, 256> kByteClasses = [] {
  std::array<ByteClass, 256> classes{};
  for (const unsigned char space : {0, 9, 10, 12, 13, 32}) classes[space] = ByteClass::kSpace;
  for (const unsigned char delimiter : {'(', ')', '<', '>', '[', ']', '{', '}', '/', '%'})
    classes[delimiter] = ByteClass::kDelimiter;
  return classes;
}();

inline ByteClass ClassOf(char byte) { return kByteClasses[static_cast<unsigned char>(byte)]; }
inline bool IsSpace(char byte) { return ClassOf(byte) == ByteClass::kSpace; }
/// True for a byte that can be part of a word, name or number.
inline bool IsRegular(char byte) { return ClassOf(byte) == ByteClass::kRegular; }
inline bool IsDigit(char byte) { return byte >= '0' && byte <= '9'; }
/// The value of a hexadecimal digit; -1 for any other byte.
int HexValue(char byte);

/// The bytes of a name that is spelled without its slash.
std::string UnescapeName(std::string_view text);
/// The bytes of a string, spelled as between its parentheses.
std::string UnescapeString(std::string_view text);
/// The bytes of a hexadecimal string, spelled as between its angle brackets.
std::string UnescapeHexString(std::string_view text);

}  // namespace host
