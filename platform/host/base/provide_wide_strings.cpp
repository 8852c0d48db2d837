/*
 * Supplies the procedures that make, read, trim and convert UTF-16 strings. Reading goes through
 * `View`, which makes a null handle an empty text, and converted text goes into a byte string that
 * the caller made. Trimming works on the string in place and does nothing for null.
 */
#include <algorithm>
#include <charconv>

#include "platform/host/base/provide_parts.h"
#include "platform/host/base/strings.h"
#include "platform/interface/blank_text.h"
#include "platform/interface/wide_string.h"
#include "platform/text/text.h"

namespace host {
namespace {

// The one encoding that `WideStringEncode` accepts.
constexpr int kUtf16LittleEndian = 1;

// The distance to the first character that is not a space is the number to erase, so a text of
// nothing but spaces becomes empty.
void TrimLeft(QS_WideString* string) {
  if (string)
    string->text.erase(0, std::find_if_not(string->text.begin(), string->text.end(), IsSpace) - string->text.begin());
}

void TrimRight(QS_WideString* string) {
  while (string && !string->text.empty() && IsSpace(string->text.back())) string->text.pop_back();
}

// Writes the low byte of each unit first: U+0041 U+20AC becomes 41 00 AC 20. A surrogate pair is
// written as its two units in turn, with neither a byte order mark nor a terminator.
std::string LittleEndian(std::u16string_view text) {
  std::string bytes;
  bytes.reserve(2 * text.size());
  for (char16_t unit : text) {
    bytes.push_back(static_cast<char>(unit));
    bytes.push_back(static_cast<char>(unit >> 8));
  }
  return bytes;
}

/// The number that the text begins with; 0 when there is none.
float ToFloat(QS_WideString* string) {
  // `from_chars` accepts neither leading blanks nor a plus sign, so both are skipped by hand: "
  // +1.5pt" gives 1.5, and the rest is ignored. It reads a point as the decimal sign whatever the
  // locale.
  std::string digits = text::ToUtf8(View(string));
  size_t start = digits.find_first_not_of(" \t\r\n");
  if (start != digits.npos && digits[start] == '+') ++start;
  // Stays 0 when `from_chars` fails, which includes numbers too large for a float.
  float number = 0;
  if (start != digits.npos) std::from_chars(digits.data() + start, digits.data() + digits.size(), number);
  return number;
}

void ProvideContent(FunctionTables& tables) {
  tables.Provide(WideStringNew, [] { return new QS_WideString; });
  tables.Provide(WideStringNewFromText, [](const char16_t* text, int length) {
    return new QS_WideString{std::u16string(View(text, length))};
  });
  tables.Provide(WideStringDestroy, [](QS_WideString* string) { delete string; });
  tables.Provide(WideStringGetLength, [](QS_WideString* string) { return static_cast<int>(View(string).size()); });
  tables.Provide(WideStringIsEmpty, [](QS_WideString* string) -> int { return View(string).empty(); });
  tables.Provide(WideStringGetCStr, [](QS_WideString* string) { return string ? string->text.c_str() : u""; });
}

void ProvideChanges(FunctionTables& tables) {
  // The argument is copied before the old text is replaced, so it may point into the same string.
  tables.Provide(WideStringSetText,
                 [](QS_WideString* string, const char16_t* text) { Answer(&string, std::u16string(View(text))); });
  // Adjusting is the same as trimming on the left; spaces at the end stay.
  tables.Provide(WideStringAdjust, TrimLeft);
  tables.Provide(WideStringTrimLeft, TrimLeft);
  tables.Provide(WideStringTrimSpaceRight, TrimRight);
}

void ProvideConversions(FunctionTables& tables) {
  tables.Provide(WideStringToFloat, ToFloat);
  tables.Provide(WideStringToUTF8,
                 [](QS_WideString* string, QS_ByteString** out) { Answer(out, text::ToUtf8(View(string))); });
  tables.Provide(WideStringEncode, [](QS_WideString* source, int encoding, QS_ByteString** out) -> int {
    // Another encoding or a missing target gives 0 and leaves the target untouched. A null source
    // is no failure: it gives 1 and an empty result.
    if (encoding != kUtf16LittleEndian || !out || !*out) return 0;
    Answer(out, LittleEndian(View(source)));
    return 1;
  });
}

}  // namespace

void ProvideWideStrings(FunctionTables& tables) {
  ProvideContent(tables);
  ProvideChanges(tables);
  ProvideConversions(tables);
}

}  // namespace host
