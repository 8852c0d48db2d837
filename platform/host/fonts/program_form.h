// The forms that font programs come in, told by their first bytes.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>

namespace host {

enum class ProgramForm {
  kUnknown,
  kType1,
  /// Type 1 as a file of its own, in segments with headers.
  kType1File,
  kCff,
  kTrueType,
  /// CFF in the tables of an OpenType font.
  kOpenType,
};

ProgramForm FormOf(std::string_view program);

/// A Type 1 program as documents keep it.
struct Type1Program {
  std::string data;
  /// Of its clear, its encrypted and its closing part.
  std::array<size_t, 3> lengths = {};
};

/// Takes the headers out of a file; nothing when it is another one.
std::optional<Type1Program> ReadType1File(std::string_view file);

}  // namespace host
