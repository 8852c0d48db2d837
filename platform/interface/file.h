// Files read and written through the host.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Closes and releases a file opened with FileStreamOpenRead.
inline constexpr HostOperation<14, 1, void(QS_FileStream* file)> FileStreamClose{{"FileStreamClose"}};

/// The size in bytes.
inline constexpr HostOperation<14, 2, uint64_t(QS_FileStream* file)> FileStreamGetSize{{"FileStreamGetSize"}};

/// Reads length bytes from the offset; 0 on a short read.
inline constexpr HostOperation<14, 3, int(QS_FileStream* file, void* buffer, uint64_t offset, size_t length)>
    FileStreamRead{{"FileStreamRead"}};

/// Opens for reading, owned, release with FileStreamClose or give to PDFStreamSetFileData; 0 when it cannot be
/// opened (a folder included).
inline constexpr HostOperation<14, 5, QS_FileStream*(const char16_t* path)> FileStreamOpenRead{{"FileStreamOpenRead"}};

/// Closes and releases.
inline constexpr HostOperation<125, 1, void(QS_FileWriteStream* stream)> FileWriteStreamRelease{
    {"FileWriteStreamRelease"}};

/// Creates or replaces the file, owned, release with FileWriteStreamRelease; 0 when it cannot be created.
inline constexpr HostOperation<125, 2, QS_FileWriteStream*(const char16_t* path, int zero)> FileWriteStreamNewForPath{
    {"FileWriteStreamNewForPath"}};

/// Bytes written so far.
inline constexpr HostOperation<125, 4, uint64_t(QS_FileWriteStream* stream)> FileWriteStreamGetSize{
    {"FileWriteStreamGetSize"}};

/// Writes out what is buffered; 0 on failure.
inline constexpr HostOperation<125, 5, int(QS_FileWriteStream* stream)> FileWriteStreamFlush{{"FileWriteStreamFlush"}};

/// Writes at the offset without moving the append position, which must stay behind the bytes written.
inline constexpr HostOperation<125, 6,
                               int(QS_FileWriteStream* stream, const void* data, uint64_t offset, uint64_t size)>
    FileWriteStreamWriteBlock{{"FileWriteStreamWriteBlock"}};

/// Appends at the end of the file; 0 on failure.
inline constexpr HostOperation<125, 7, int(QS_FileWriteStream* stream, const void* data, uint64_t size)>
    FileWriteStreamAppendBlock{{"FileWriteStreamAppendBlock"}};

/// Opens a file for writing: mode 0 keeps what is there, mode 2 empties it; owned, release with
/// FileAccessRelease; 0 on failure.
inline constexpr HostOperation<176, 1, QS_FileAccess*(QS_WideString* path, int mode, int reserved)> FileAccessOpen{
    {"FileAccessOpen"}};

/// Flushes and closes the file.
inline constexpr HostOperation<176, 2, void(QS_FileAccess* file)> FileAccessRelease{{"FileAccessRelease"}};

/// Write stream of the file; borrowed; null when the file cannot be written.
inline constexpr HostOperation<176, 4, QS_FileWriteStream*(QS_FileAccess* file)> FileAccessGetWriteStream{
    {"FileAccessGetWriteStream"}};
