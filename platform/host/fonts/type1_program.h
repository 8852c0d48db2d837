// Type 1 programs. Documents keep one as three parts in a row: clear text, an encrypted part in bytes, and a closing
// one. Files of their own have headers in front of the parts, or spell the encrypted one in hexadecimal digits.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>

namespace host {

/// A program in the form in which documents keep it.
struct Type1Program {
  std::string data;
  /// The lengths of its clear, its encrypted and its closing part.
  std::array<size_t, 3> lengths = {};
};

/// Brings a file into that form. Nothing when it is no such file, or is in that form already.
std::optional<Type1Program> ReadType1File(std::string_view file);

/// True when the encrypted part is spelled in digits.
bool IsInDigits(std::string_view program);

/// False when subroutines are longer than the program says. Strict readers lose their way there.
bool HasSoundSubroutines(std::string_view program);

}  // namespace host
