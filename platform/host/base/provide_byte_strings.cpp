/*
 * Fills the function tables with the procedures that make, read, change and free byte strings.
 * Handles are heap objects that belong to the caller from creation until the destroy procedure
 * deletes them. Reads from a null handle give an empty result, or null for the writable buffer.
 */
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

  tables.Provide(ByteStringDecodeUTF8,
                 [](QS_ByteString* bytes, QS_WideString** out) { Answer(out, text::FromUtf8(View(bytes))); });

  tables.Provide(ByteStringGetLength, [](QS_ByteString* string) { return static_cast<int>(View(string).size()); });
  // The pointer leads into the string itself, so it holds only until the string is changed or
  // destroyed.
  tables.Provide(ByteStringGetCStr, [](QS_ByteString* string) { return string ? string->bytes.c_str() : ""; });
  tables.Provide(ByteStringGetBuffer, [](QS_ByteString* string) {
    return string ? reinterpret_cast<uint8_t*>(string->bytes.data()) : nullptr;
  });

  // `Answer` wants the address of a handle, and that of the parameter serves. The text is copied
  // before the old content goes, so it may even point into the same string.
  tables.Provide(ByteStringSetText,
                 [](QS_ByteString* string, const char* text) { Answer(&string, std::string(View(text))); });
}

}  // namespace host
