#include <algorithm>

#include "platform/host/base/provide_parts.h"
#include "platform/host/base/strings.h"
#include "platform/interface/byte_string.h"
#include "platform/text/text.h"

namespace host {

void ProvideByteStrings(FunctionTables& tables) {
  tables.Provide(ByteStringNew, [] { return new QS_ByteString; });
  tables.Provide(ByteStringNewFromText,
                 [](const char* text, int length) { return new QS_ByteString{std::string(View(text, length))}; });
  tables.Provide(ByteStringDestroy, [](QS_ByteString* string) { delete string; });

  tables.Provide(ByteStringFromWideText,
                 [](QS_ByteString* string, const char16_t* text) { Answer(&string, text::ToUtf8(View(text))); });
  tables.Provide(ByteStringFromWideString,
                 [](QS_WideString* source, QS_ByteString** out) { Answer(out, text::ToUtf8(View(source))); });
  tables.Provide(ByteStringDecodeUTF8,
                 [](QS_ByteString* bytes, QS_WideString** out) { Answer(out, text::FromUtf8(View(bytes))); });

  tables.Provide(ByteStringGetLength, [](QS_ByteString* string) { return static_cast<int>(View(string).size()); });
  tables.Provide(ByteStringIsEmpty, [](QS_ByteString* string) -> int { return View(string).empty(); });
  tables.Provide(ByteStringCompare, [](QS_ByteString* a, QS_ByteString* b) { return View(a).compare(View(b)); });
  tables.Provide(ByteStringEquals, [](QS_ByteString* a, QS_ByteString* b) -> int { return View(a) == View(b); });
  tables.Provide(ByteStringEquals2, [](QS_ByteString* a, QS_ByteString* b) -> int { return View(a) == View(b); });
  tables.Provide(ByteStringEqualsText,
                 [](QS_ByteString* string, const char* text) -> int { return View(string) == View(text); });
  tables.Provide(ByteStringGetCStr, [](QS_ByteString* string) { return string ? string->bytes.c_str() : ""; });
  tables.Provide(ByteStringGetBuffer, [](QS_ByteString* string) {
    return string ? reinterpret_cast<uint8_t*>(string->bytes.data()) : nullptr;
  });

  tables.Provide(ByteStringCopy, [](QS_ByteString* destination, QS_ByteString* source) {
    Answer(&destination, std::string(View(source)));
  });
  tables.Provide(ByteStringSetText,
                 [](QS_ByteString* string, const char* text) { Answer(&string, std::string(View(text))); });
  tables.Provide(ByteStringAppend, [](QS_ByteString* text, QS_ByteString* other) {
    if (text) text->bytes.append(View(other));
  });
  tables.Provide(ByteStringLeft, [](QS_ByteString* string, int count, QS_ByteString** out) {
    Answer(out, std::string(View(string).substr(0, std::max(count, 0))));
  });
  tables.Provide(ByteStringNormalize, [](QS_ByteString* string) {
    if (!string) return;
    for (char& letter : string->bytes)
      if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
  });
}

}  // namespace host
