#include "platform/host/fonts/program_form.h"

#include <algorithm>
#include <cstdint>

namespace host {

namespace {

constexpr char kSegmentMark = '\x80';
constexpr char kClearSegment = 1;
constexpr char kEncryptedSegment = 2;

}  // namespace

ProgramForm FormOf(std::string_view program) {
  using namespace std::string_view_literals;
  if (program.starts_with("%!")) return ProgramForm::kType1;
  if (program.starts_with("\x80\x01"sv)) return ProgramForm::kType1File;
  if (program.starts_with("OTTO")) return ProgramForm::kOpenType;
  if (program.starts_with("\0\1\0\0"sv) || program.starts_with("true")) return ProgramForm::kTrueType;
  // The version, 1, and behind it the sizes of the header and of the offsets.
  const bool isCff = program.size() > 4 && program[0] == 1 && program[2] >= 4 && program[3] >= 1 && program[3] <= 4;
  return isCff ? ProgramForm::kCff : ProgramForm::kUnknown;
}

std::optional<Type1Program> ReadType1File(std::string_view file) {
  constexpr size_t kHeader = 6;
  constexpr size_t kLengthAt = 2;
  Type1Program program;
  size_t part = 0;
  while (file.size() >= kHeader && file[0] == kSegmentMark &&
         (file[1] == kClearSegment || file[1] == kEncryptedSegment)) {
    size_t length = 0;
    for (size_t i = kHeader; i-- > kLengthAt;) length = length << 8 | static_cast<uint8_t>(file[i]);
    length = std::min(length, file.size() - kHeader);
    // Parts may be cut into several segments.
    const bool isEncrypted = file[1] == kEncryptedSegment;
    if (isEncrypted ? part == 0 : part == 1) ++part;
    program.data.append(file, kHeader, length);
    program.lengths[part] += length;
    file.remove_prefix(kHeader + length);
  }
  return part == 0 ? std::nullopt : std::optional(std::move(program));
}

}  // namespace host
