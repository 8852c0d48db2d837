#include "platform/host/base/file_access.h"
#include "platform/host/base/file_stream.h"
#include "platform/host/base/provide_parts.h"
#include "platform/host/base/strings.h"
#include "platform/interface/file.h"
#include "platform/text/paths.h"

namespace host {
namespace {

using Content = QS_FileWriteStream::Content;

constexpr int kEmptyFile = 2;

void ProvideReading(FunctionTables& tables) {
  tables.Provide(FileStreamOpenRead,
                 [](const char16_t* path) { return QS_FileStream::Open(text::RealPath(View(path))).release(); });
  tables.Provide(FileStreamClose, [](QS_FileStream* file) { delete file; });
  tables.Provide(FileStreamGetSize, [](QS_FileStream* file) { return file->Size(); });
  tables.Provide(FileStreamRead, [](QS_FileStream* file, void* buffer, uint64_t offset, size_t length) -> int {
    return file->Read(buffer, offset, length);
  });
}

void ProvideWriting(FunctionTables& tables) {
  tables.Provide(FileWriteStreamNewForPath, [](const char16_t* path, int) {
    return QS_FileWriteStream::Open(text::RealPath(View(path)), Content::kEmpty).release();
  });
  tables.Provide(FileWriteStreamRelease, [](QS_FileWriteStream* stream) { delete stream; });
  tables.Provide(FileWriteStreamFlush, [](QS_FileWriteStream* stream) -> int { return stream->IsComplete(); });
  tables.Provide(FileWriteStreamWriteBlock,
                 [](QS_FileWriteStream* stream, const void* data, uint64_t offset, uint64_t size) -> int {
                   return stream->Write(data, offset, size);
                 });
  tables.Provide(FileWriteStreamAppendBlock, [](QS_FileWriteStream* stream, const void* data, uint64_t size) -> int {
    return stream->Append(data, size);
  });
}

void ProvideAccess(FunctionTables& tables) {
  tables.Provide(FileAccessOpen, [](QS_WideString* path, int mode, int) -> QS_FileAccess* {
    const Content content = mode == kEmptyFile ? Content::kEmpty : Content::kKeep;
    auto stream = QS_FileWriteStream::Open(text::RealPath(View(path)), content);
    return stream ? new QS_FileAccess{std::move(stream)} : nullptr;
  });
  tables.Provide(FileAccessRelease, [](QS_FileAccess* file) { delete file; });
  tables.Provide(FileAccessGetWriteStream, [](QS_FileAccess* file) { return file->stream.get(); });
}

}  // namespace

void ProvideFiles(FunctionTables& tables) {
  ProvideReading(tables);
  ProvideWriting(tables);
  ProvideAccess(tables);
}

}  // namespace host
