/*
 * Supplies conversions between PDF text and wide strings, MD5 digests, and date values. Converted
 * text goes into strings that the caller made. A digest in steps needs start, then any number of
 * updates, then finish, all on the same block of the caller's memory. Dates are heap objects that
 * the caller hands back to be destroyed.
 */
#include <nettle/md5.h>

#include "platform/host/base/date_time.h"
#include "platform/host/base/pdf_text.h"
#include "platform/host/base/provide_parts.h"
#include "platform/host/base/strings.h"
#include "platform/interface/date_time.h"
#include "platform/interface/digest.h"
#include "platform/interface/text.h"

namespace host {

void ProvidePdfText(FunctionTables& tables) {
  tables.Provide(HostUtilityDecodeText,
                 [](QS_ByteString* bytes, int, QS_WideString** out) { Answer(out, DecodePdfText(View(bytes))); });
  tables.Provide(HostUtilityDecodeTextBytes, [](const uint8_t* bytes, uint32_t length, int, QS_WideString** out) {
    // Null bytes still produce an answer, which empties the caller's string instead of leaving old
    // text in it.
    Answer(out, bytes ? DecodePdfText({reinterpret_cast<const char*>(bytes), length}) : std::u16string());
  });
  tables.Provide(HostUtilityEncodeTextN, [](const char16_t* text, int length, int, QS_ByteString** out) {
    Answer(out, EncodePdfText(View(text, length)));
  });
  // Fits only blocks that come from `malloc` and its relatives. String and date handles are made
  // with `new` and have their own destroy procedures.
  tables.Provide(HostUtilityFreeMemory, [](void* block) { std::free(block); });
}

void ProvideDigests(FunctionTables& tables) {
  constexpr size_t kCallersBlock = 256;
  // The context is built in place in a block that the caller allocated, so a larger `md5_ctx`
  // would write past its end. The build stops before that can happen.
  static_assert(sizeof(md5_ctx) <= kCallersBlock);
  tables.Provide(DigestStart, [](void* context) { md5_init(static_cast<md5_ctx*>(context)); });
  tables.Provide(DigestUpdate, [](void* context, const void* data, uint32_t length) {
    md5_update(static_cast<md5_ctx*>(context), length, static_cast<const uint8_t*>(data));
  });
  tables.Provide(DigestFinish, [](void* context, uint8_t* digest) {
    // Writes 16 bytes. Nettle also resets the context here, so the block is ready for another
    // message.
    md5_digest(static_cast<md5_ctx*>(context), MD5_DIGEST_SIZE, digest);
  });
  tables.Provide(MD5Compute, [](const void* data, uint32_t size, uint8_t* digest) {
    md5_ctx context;
    md5_init(&context);
    md5_update(&context, size, static_cast<const uint8_t*>(data));
    md5_digest(&context, MD5_DIGEST_SIZE, digest);
  });
}

void ProvideDates(FunctionTables& tables) {
  tables.Provide(DateTimeNew, [] { return new QS_DateTime(QS_DateTime::Now()); });
  // The length is ignored and the text is read up to its NUL. Text that does not parse as a date
  // gives null.
  tables.Provide(DateTimeFromText, [](const char* text, int) -> QS_DateTime* {
    const std::optional<QS_DateTime> time = QS_DateTime::FromPdf(View(text));
    return time ? new QS_DateTime(*time) : nullptr;
  });
  tables.Provide(DateTimeToText, [](QS_DateTime* value, QS_ByteString** out) { Answer(out, value->Pdf()); });
  tables.Provide(DateTimeGetFields, [](QS_DateTime* value) -> const uint16_t* {
    // Stands in for a null date, so that the caller can read fields in any case. It is static
    // because the returned pointer outlives the call; for a real date the pointer lasts as long as
    // the object.
    static constexpr QS_DateTime none;
    return (value ? value : &none)->fields.data();
  });
  tables.Provide(DateTimeDestroy, [](QS_DateTime* value) { delete value; });
}

}  // namespace host
