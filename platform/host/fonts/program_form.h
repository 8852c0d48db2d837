// The forms that font programs come in, told by their first bytes.
#pragma once

#include <string_view>

namespace host {

enum class ProgramForm {
  kUnknown,
  kType1,
  /// Type 1 as a file of its own: in segments with headers, or with its encrypted part spelled in digits.
  kType1File,
  kCff,
  kTrueType,
  /// CFF in the tables of an OpenType font.
  kOpenType,
};

ProgramForm FormOf(std::string_view program);

}  // namespace host
