#include <algorithm>
#include <charconv>
#include <cstdarg>

#include "platform/host/base/pdf_text.h"
#include "platform/host/base/provide_parts.h"
#include "platform/host/base/strings.h"
#include "platform/interface/wide_string.h"
#include "platform/text/text.h"

namespace host {
namespace {

constexpr int kUtf16LittleEndian = 1;

bool IsSpace(char16_t character) {
  return character == u' ' || (character >= u'\t' && character <= u'\r') || character == u'\u00A0' ||
         character == u'\u3000' || (character >= u'\u2000' && character <= u'\u200A');
}

void TrimLeft(QS_WideString* string) {
  if (string)
    string->text.erase(0, std::find_if_not(string->text.begin(), string->text.end(), IsSpace) - string->text.begin());
}

void TrimRight(QS_WideString* string) {
  while (string && !string->text.empty() && IsSpace(string->text.back())) string->text.pop_back();
}

int Compare(QS_WideString* string, const char16_t* text) { return View(string).compare(View(text)); }

std::u16string_view Part(std::u16string_view text, int start, int count) {
  const int size = static_cast<int>(text.size());
  start = std::clamp(start, 0, size);
  return text.substr(start, std::clamp(count, 0, size - start));
}

int Find(std::u16string_view text, std::u16string_view wanted, int start) {
  const size_t place = text.find(wanted, std::max(start, 0));
  return place == text.npos ? -1 : static_cast<int>(place);
}

int Replace(std::u16string& text, std::u16string_view from, std::u16string_view to) {
  if (from.empty()) return 0;
  std::u16string replaced;
  int count = 0;
  size_t done = 0;
  for (size_t place; (place = text.find(from, done)) != text.npos; done = place + from.size(), ++count)
    replaced.append(text, done, place - done).append(to);
  text = replaced.append(text, done);
  return count;
}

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
template <typename Number>
Number Parse(QS_WideString* string) {
  std::string digits = text::ToUtf8(View(string));
  size_t start = digits.find_first_not_of(" \t\r\n");
  if (start != digits.npos && digits[start] == '+') ++start;
  Number number = 0;
  if (start != digits.npos) std::from_chars(digits.data() + start, digits.data() + digits.size(), number);
  return number;
}

void Format(QS_WideString* string, const char16_t* format, ...) {
  va_list arguments;
  va_start(arguments, format);
  Answer(&string, text::FormatArguments(format, arguments));
  va_end(arguments);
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
  tables.Provide(WideStringGetAt, [](QS_WideString* string, int index) {
    const std::u16string_view text = View(string);
    return index >= 0 && static_cast<size_t>(index) < text.size() ? text[index] : u'\0';
  });
  tables.Provide(WideStringCompareText, Compare);
  tables.Provide(WideStringCompareText2, Compare);
  tables.Provide(WideStringEqualsText,
                 [](QS_WideString* string, const char16_t* text) -> int { return Compare(string, text) == 0; });
}

void ProvideChanges(FunctionTables& tables) {
  tables.Provide(WideStringCopy, [](QS_WideString* destination, QS_WideString* source) {
    Answer(&destination, std::u16string(View(source)));
  });
  tables.Provide(WideStringSetText,
                 [](QS_WideString* string, const char16_t* text) { Answer(&string, std::u16string(View(text))); });
  tables.Provide(WideStringAppend, [](QS_WideString* string, QS_WideString* piece) {
    if (string) string->text.append(View(piece));
  });
  tables.Provide(WideStringAppendText, [](QS_WideString* string, const char16_t* text) {
    if (string) string->text.append(View(text));
  });
  tables.Provide(WideStringSetAt, [](QS_WideString* string, int index, char16_t character) {
    if (!string || index < 0 || static_cast<size_t>(index) > string->text.size()) return;
    if (static_cast<size_t>(index) == string->text.size()) string->text.push_back(character);
    string->text[index] = character;
  });
  tables.Provide(WideStringInsertChar, [](QS_WideString* string, int index, char16_t character) {
    if (!string) return 0;
    const int size = static_cast<int>(string->text.size());
    string->text.insert(string->text.begin() + std::clamp(index, 0, size), character);
    return size + 1;
  });
  tables.Provide(WideStringDelete, [](QS_WideString* string, int index, int count) {
    if (!string) return 0;
    if (index >= 0 && static_cast<size_t>(index) < string->text.size() && count > 0) string->text.erase(index, count);
    return static_cast<int>(string->text.size());
  });
  tables.Provide(WideStringReplace, [](QS_WideString* string, const char16_t* from, const char16_t* to) {
    return string ? Replace(string->text, View(from), View(to)) : 0;
  });
  tables.Provide(WideStringFormat, Format);
  tables.Provide(WideStringAdjust, TrimLeft);
  tables.Provide(WideStringTrimLeft, TrimLeft);
  tables.Provide(WideStringTrimSpaceRight, TrimRight);
  tables.Provide(WideStringTrimRight, [](QS_WideString* string, char16_t character) {
    if (string) string->text.erase(string->text.find_last_not_of(character) + 1);
  });
}

void ProvidePieces(FunctionTables& tables) {
  tables.Provide(WideStringMid, [](QS_WideString* string, int start, int count, QS_WideString** out) {
    Answer(out, std::u16string(Part(View(string), start, count)));
  });
  tables.Provide(WideStringLeft, [](QS_WideString* string, int count, QS_WideString** out) {
    const std::u16string_view text = View(string);
    Answer(out, std::u16string(count < 0 ? text : Part(text, 0, count)));
  });
  tables.Provide(WideStringFind, [](QS_WideString* string, const char16_t* text, int start) {
    return Find(View(string), View(text), start);
  });
  tables.Provide(WideStringFindChar, [](QS_WideString* string, char16_t character, int start) {
    return Find(View(string), {&character, 1}, start);
  });
}

void ProvideConversions(FunctionTables& tables) {
  tables.Provide(WideStringToInteger, Parse<int>);
  tables.Provide(WideStringToFloat, Parse<float>);
  tables.Provide(WideStringFromText, [](const char* bytes, int length, QS_WideString** out) {
    Answer(out, DecodeForeignText(View(bytes, length)));
  });
  tables.Provide(WideStringToUTF8,
                 [](QS_WideString* string, QS_ByteString** out) { Answer(out, text::ToUtf8(View(string))); });
  tables.Provide(WideStringFromByteString,
                 [](QS_ByteString* source, QS_WideString** out) { Answer(out, DecodeForeignText(View(source))); });
  tables.Provide(WideStringEncode, [](QS_WideString* source, int encoding, QS_ByteString** out) -> int {
    if (encoding != kUtf16LittleEndian || !out || !*out) return 0;
    Answer(out, LittleEndian(View(source)));
    return 1;
  });
}

}  // namespace

void ProvideWideStrings(FunctionTables& tables) {
  ProvideContent(tables);
  ProvideChanges(tables);
  ProvidePieces(tables);
  ProvideConversions(tables);
}

}  // namespace host
