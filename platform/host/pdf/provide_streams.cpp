/*
 * Binds streams and their loaders. A loader is made empty, filled by PDFStreamAccLoadAllData, read
 * through its data and size, and released by the caller.
 */
#include <string>
#include <utility>

#include "platform/host/base/file_stream.h"
#include "platform/host/pdf/object.h"
#include "platform/host/pdf/provide_parts.h"
#include "platform/interface/pdf_stream.h"

/// The decoded data of one stream.
struct QPD_StreamAcc {
  std::string data;
};

namespace host {
namespace {

// Copies the data, so the caller may free it afterwards. Null gives an empty string, whatever the
// size.
std::string Bytes(const void* data, uint32_t size) {
  return data ? std::string(static_cast<const char*>(data), size) : std::string();
}

void ProvideStream(HandleTables& tables) {
  tables.Provide(PDFStreamNew, [](const void* data, uint32_t size, QPD_Dictionary* dictionary) {
    return NewStream(Bytes(data, size), dictionary);
  });
  tables.Provide(PDFStreamGetDict, [](QPD_Stream* stream) { return stream->Dict(); });
  tables.Provide(PDFStreamSetData,
                 [](QPD_Stream* stream, const void* data, uint32_t size, int) { stream->SetData(Bytes(data, size)); });
  tables.Provide(PDFStreamSetFileData, [](QPD_Stream* stream, QS_FileStream* file, int) {
    // Takes the file over before the stream is checked, so that it is freed even when there is
    // none.
    std::unique_ptr<QS_FileStream> owned(file);
    if (stream) stream->SetFile(std::move(owned));
  });
}

void ProvideLoader(HandleTables& tables) {
  tables.Provide(PDFStreamAccNew, [] { return new QPD_StreamAcc; });
  tables.Provide(PDFStreamAccRelease, [](QPD_StreamAcc* loader) { delete loader; });
  tables.Provide(PDFStreamAccLoadAllData, [](QPD_StreamAcc* loader, QPD_Stream* stream, int, int, int) -> int {
    // The loader keeps what it held before.
    if (!stream) return 0;
    bool decoded = false;
    loader->data = stream->Decoded(&decoded);
    // Data that were decoded in part are kept, and the raw bytes step in when decoding gave
    // nothing. The answer is 0 in both cases.
    if (!decoded && loader->data.empty()) loader->data = stream->Raw();
    return decoded;
  });
  // The pointer leads into the loader and ends with the next load or the release.
  tables.Provide(PDFStreamAccGetData,
                 [](QPD_StreamAcc* loader) { return reinterpret_cast<const uint8_t*>(loader->data.data()); });
  tables.Provide(PDFStreamAccGetSize, [](QPD_StreamAcc* loader) { return static_cast<uint32_t>(loader->data.size()); });
}

}  // namespace

void ProvideStreams(HandleTables& tables) {
  ProvideStream(tables);
  ProvideLoader(tables);
}

}  // namespace host
