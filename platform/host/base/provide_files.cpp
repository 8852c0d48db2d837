/*
 * Supplies the procedures for reading a file by offset and for writing one through a file access.
 * Paths are turned into real paths before anything is opened. A file access has a write stream,
 * which the caller borrows and fills. The access is then closed or takes its place, and both end
 * the stream first. Releasing the access is a separate, last step.
 */
#include <memory>

#include "platform/host/base/file_access.h"
#include "platform/host/base/file_stream.h"
#include "platform/host/base/provide_parts.h"
#include "platform/host/base/strings.h"
#include "platform/interface/file.h"
#include "platform/text/paths.h"

namespace host {
namespace {

void ProvideReading(FunctionTables& tables) {
  // Ownership passes to the caller, who gives the object back through `FileStreamClose`.
  tables.Provide(FileStreamOpenRead,
                 [](const char16_t* path) { return QS_FileStream::Open(text::RealPath(View(path))).release(); });
  tables.Provide(FileStreamClose, [](QS_FileStream* file) { delete file; });
  tables.Provide(FileStreamGetSize, [](QS_FileStream* file) { return file->Size(); });
  tables.Provide(FileStreamRead, [](QS_FileStream* file, void* buffer, uint64_t offset, size_t length) -> int {
    return file->Read(buffer, offset, length);
  });
}

void ProvideWriting(FunctionTables& tables) {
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
  tables.Provide(FileAccessNewForPath, [](const char16_t* path) -> QS_FileAccess* {
    // Without a stream the access is of no use: the smart pointer deletes it and the caller gets
    // null.
    auto file = std::make_unique<QS_FileAccess>(text::RealPath(View(path)));
    return file->stream ? file.release() : nullptr;
  });
  tables.Provide(FileAccessClose, [](QS_FileAccess* file) -> int {
    // The result is kept rather than tested at once, so that the file is closed even when the
    // stream did not end well. Both must succeed for a nonzero answer.
    const bool isComplete = file->EndStream();
    return file->file.Close() && isComplete;
  });
  // The commit is reached only when the stream ended well; otherwise the answer is 0 and nothing
  // is committed.
  tables.Provide(FileAccessTakePlace,
                 [](QS_FileAccess* file) -> int { return file->EndStream() && file->file.Commit(); });
  tables.Provide(FileAccessRelease, [](QS_FileAccess* file) { delete file; });
  // The stream still belongs to the access, so the caller must not delete it.
  tables.Provide(FileAccessGetWriteStream, [](QS_FileAccess* file) { return file->stream ? &*file->stream : nullptr; });
}

}  // namespace

void ProvideFiles(FunctionTables& tables) {
  ProvideReading(tables);
  ProvideWriting(tables);
  ProvideAccess(tables);
}

}  // namespace host
