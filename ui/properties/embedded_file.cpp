#include "ui/properties/embedded_file.h"

#include <algorithm>
#include <array>
#include <cstdint>
#include <limits>
#include <vector>

#include "common/new_files.h"
#include "platform/interface/date_time.h"
#include "platform/interface/digest.h"
#include "platform/interface/file.h"
#include "platform/interface/holders.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/pdf_stream.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

namespace {

using Checksum = std::array<uint8_t, 16>;

/// The size of the largest file that is kept in memory until the document is saved. Larger ones stay on the disk.
constexpr uint64_t kMostInMemory = 64 << 20;
constexpr size_t kBlock = 1 << 20;

/// Copies the whole file into the stream.
bool CopyInto(QPD_Stream* stream, QS_FileStream* file, uint64_t size, Checksum& checksum) {
  std::vector<uint8_t> data(size);
  if (size && !FileStreamRead(file, data.data(), 0, size)) return false;
  PDFStreamSetData(stream, data.data(), static_cast<uint32_t>(size), 0);
  MD5Compute(data.data(), static_cast<uint32_t>(size), checksum.data());
  return true;
}

bool Digest(QS_FileStream* file, uint64_t size, Checksum& checksum) {
  alignas(std::max_align_t) uint8_t context[256] = {};
  DigestStart(context);
  std::vector<uint8_t> block(kBlock);
  for (uint64_t done = 0; done < size; done += kBlock) {
    const size_t length = std::min<uint64_t>(kBlock, size - done);
    if (!FileStreamRead(file, block.data(), done, length)) return false;
    DigestUpdate(context, block.data(), static_cast<uint32_t>(length));
  }
  DigestFinish(context, checksum.data());
  return true;
}

void Describe(QPD_Stream* stream, uint64_t size, const Checksum& checksum) {
  QPD_Dictionary* parameters = PDFDictionaryNew();
  if (size <= static_cast<uint64_t>(std::numeric_limits<int>::max()))
    PDFDictionarySetInteger(parameters, "Size", static_cast<int>(size));
  const HostHolder<DateTimeDestroy> now(DateTimeNew());
  ByteStringHolder date(ByteStringNew());
  DateTimeToText(now, date.Address());
  for (const char* key : {"CreationDate", "ModDate"}) PDFDictionarySetString(parameters, key, date);
  const ByteStringHolder digest(ByteStringNewFromText(reinterpret_cast<const char*>(checksum.data()), checksum.size()));
  PDFDictionarySetString(parameters, "CheckSum", digest);
  PDFDictionarySetDirect(PDFStreamGetDict(stream), "Params", AsObject(parameters));
}

}  // namespace

QPD_Stream* EmbedAssociatedFile(const std::u16string& path, const std::u16string& mediaType) {
  HostHolder<FileStreamClose> file(FileStreamOpenRead(path.c_str()));
  if (!file) return nullptr;
  QPD_Dictionary* dictionary = PDFDictionaryNew();
  PDFDictionarySetName(dictionary, "Type", "EmbeddedFile");
  if (!mediaType.empty()) PDFDictionarySetName(dictionary, "Subtype", WideToUtf8(mediaType).c_str());
  QPD_Stream* stream = PDFStreamNew(nullptr, 0, dictionary);

  const uint64_t size = FileStreamGetSize(file);
  const bool fits = size <= kMostInMemory;
  Checksum checksum{};
  if (!(fits ? CopyInto(stream, file, size, checksum) : Digest(file, size, checksum))) {
    PDFObjectRelease(AsObject(stream));
    return nullptr;
  }
  if (!fits) PDFStreamSetFileData(stream, file.Detach(), 0);
  Describe(stream, size, checksum);
  return stream;
}

bool WriteStreamToFile(QPD_Stream* stream, const std::u16string& path) {
  const HostHolder<PDFStreamAccRelease> data(PDFStreamAccNew());
  if (!stream || !PDFStreamAccLoadAllData(data, stream, 0, 0, 0)) return false;
  NewFiles files;
  QS_FileAccess* file = files.Open(path);
  if (!file) return false;
  QS_FileWriteStream* out = FileAccessGetWriteStream(file);
  const uint32_t size = PDFStreamAccGetSize(data);
  const bool written =
      (!size || FileWriteStreamWriteBlock(out, PDFStreamAccGetData(data), 0, size)) && FileWriteStreamFlush(out);
  return written && files.Commit();
}

}  // namespace accessibility_plugin
