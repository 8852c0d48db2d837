#include "platform/host/fonts/program_form.h"

#include "platform/host/fonts/type1_program.h"

namespace host {

ProgramForm FormOf(std::string_view program) {
  using namespace std::string_view_literals;
  if (program.starts_with("%!")) return IsInDigits(program) ? ProgramForm::kType1File : ProgramForm::kType1;
  if (program.starts_with("\x80\x01"sv)) return ProgramForm::kType1File;
  if (program.starts_with("OTTO")) return ProgramForm::kOpenType;
  if (program.starts_with("\0\1\0\0"sv) || program.starts_with("true")) return ProgramForm::kTrueType;
  // A CFF program begins with the version, 1, and the sizes of the header and of the offsets.
  const bool isCff = program.size() > 4 && program[0] == 1 && program[2] >= 4 && program[3] >= 1 && program[3] <= 4;
  return isCff ? ProgramForm::kCff : ProgramForm::kUnknown;
}

}  // namespace host
