#include "platform/host/fonts/type1_program.h"

#include <algorithm>
#include <charconv>
#include <cstdint>

#include "platform/host/pdf/syntax.h"

namespace host {

namespace {

/// The place where the encrypted part begins; the end of the program when it has none.
size_t BeginOfEncrypted(std::string_view program) {
  constexpr std::string_view kMark = "eexec";
  const size_t mark = program.find(kMark);
  if (mark == program.npos) return program.size();
  size_t begin = mark + kMark.size();
  while (begin < program.size() && IsSpace(program[begin])) ++begin;
  return begin;
}

/// The place where the closing part begins: 512 zeros and a word.
size_t EndOfDigits(std::string_view program, size_t begin) {
  constexpr int kZeros = 512;
  size_t end = std::max(begin, std::min(program.rfind("cleartomark"), program.size()));
  for (int zeros = 0; end > begin; --end) {
    const char last = program[end - 1];
    if (!IsSpace(last) && (last != '0' || ++zeros > kZeros)) break;
  }
  return end;
}

Type1Program ReadDigits(std::string_view file) {
  const size_t begin = BeginOfEncrypted(file);
  const size_t end = EndOfDigits(file, begin);
  const std::string encrypted = UnescapeHexString(file.substr(begin, end - begin));
  Type1Program program{std::string(file.substr(0, begin)), {begin, encrypted.size(), file.size() - end}};
  program.data.append(encrypted).append(file.substr(end));
  return program;
}

std::optional<Type1Program> ReadSegments(std::string_view file) {
  constexpr char kMark = '\x80';
  constexpr char kClear = 1;
  constexpr char kEncrypted = 2;
  constexpr size_t kHeader = 6;
  constexpr size_t kLengthAt = 2;
  Type1Program program;
  size_t part = 0;
  while (file.size() >= kHeader && file[0] == kMark && (file[1] == kClear || file[1] == kEncrypted)) {
    size_t length = 0;
    for (size_t i = kHeader; i-- > kLengthAt;) length = length << 8 | static_cast<uint8_t>(file[i]);
    length = std::min(length, file.size() - kHeader);
    // Segments of the same kind are joined, since a part may be cut into several.
    const bool isEncrypted = file[1] == kEncrypted;
    if (isEncrypted ? part == 0 : part == 1) ++part;
    program.data.append(file, kHeader, length);
    program.lengths[part] += length;
    file.remove_prefix(kHeader + length);
  }
  return part == 0 ? std::nullopt : std::optional(std::move(program));
}

std::string Decrypted(std::string_view bytes) {
  constexpr uint16_t kFactor = 52845;
  constexpr uint16_t kSummand = 22719;
  constexpr size_t kRandom = 4;  // bytes in front
  uint16_t key = 55665;
  std::string clear;
  clear.reserve(bytes.size());
  for (const char byte : bytes) {
    clear += static_cast<char>(byte ^ (key >> 8));
    key = static_cast<uint16_t>((static_cast<uint8_t>(byte) + key) * kFactor + kSummand);
  }
  return clear.substr(std::min(kRandom, clear.size()));
}

/// Cuts the next word off the text.
std::string_view TakeWord(std::string_view* text) {
  const auto isSpace = [](char byte) { return IsSpace(byte); };
  const auto begin = std::ranges::find_if_not(*text, isSpace);
  const auto end = std::find_if(begin, text->end(), isSpace);
  const std::string_view word(begin, end);
  text->remove_prefix(end - text->begin());
  return word;
}

}  // namespace

std::optional<Type1Program> ReadType1File(std::string_view file) {
  return IsInDigits(file) ? std::optional(ReadDigits(file)) : ReadSegments(file);
}

bool IsInDigits(std::string_view program) {
  constexpr size_t kEnoughToTell = 4;
  if (!program.starts_with("%!")) return false;
  const std::string_view begin = program.substr(BeginOfEncrypted(program), kEnoughToTell);
  return begin.size() == kEnoughToTell && std::ranges::all_of(begin, [](char digit) { return HexValue(digit) >= 0; });
}

// True when the subroutines are as long as they say. Each is written as "dup 4 23 RD", a blank, 23 bytes, and a word or
// two that store it.
bool HasSoundSubroutines(std::string_view program) {
  const std::string decrypted = Decrypted(program.substr(BeginOfEncrypted(program)));
  std::string_view rest = decrypted;
  rest.remove_prefix(std::min(rest.find("/Subrs"), rest.size()));
  for (int i = 0; i < 3; ++i) TakeWord(&rest);  // the name, a count, "array"
  while (TakeWord(&rest) == "dup") {
    TakeWord(&rest);
    const std::string_view digits = TakeWord(&rest);
    size_t length = 0;
    std::from_chars(digits.data(), digits.data() + digits.size(), length);
    TakeWord(&rest);
    rest.remove_prefix(std::min(length + 1, rest.size()));
    const auto isPrinted = [](char byte) { return byte > ' ' && byte <= '~'; };
    if (!std::ranges::all_of(TakeWord(&rest), isPrinted)) return false;
    std::string_view next = rest;
    if (TakeWord(&next) == "put") rest = next;
  }
  return true;
}

}  // namespace host
