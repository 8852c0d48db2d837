// Files, read and written through the host. Paths are those of Windows.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Closes a file of FileStreamOpenRead.
inline constexpr HostOperation<14, 1, void(QS_FileStream* file)> FileStreamClose{{"FileStreamClose"}};

/// The size in bytes.
inline constexpr HostOperation<14, 2, uint64_t(QS_FileStream* file)> FileStreamGetSize{{"FileStreamGetSize"}};

/// Reads `length` bytes from the offset on; 0 when the file has fewer there.
inline constexpr HostOperation<14, 3, int(QS_FileStream* file, void* buffer, uint64_t offset, size_t length)>
    FileStreamRead{{"FileStreamRead"}};

/// Opens a file for reading; close it with FileStreamClose, or give it to PDFStreamSetFileData. Null when it cannot be
/// read.
inline constexpr HostOperation<14, 5, QS_FileStream*(const char16_t* path)> FileStreamOpenRead{{"FileStreamOpenRead"}};

// Writing. Every answer of 0 means that not all bytes reached the file.

/// Closes a file of FileWriteStreamNewForPath.
inline constexpr HostOperation<125, 1, void(QS_FileWriteStream* stream)> FileWriteStreamRelease{
    {"FileWriteStreamRelease"}};

/// Makes an empty file, in place of one that is there; close it with FileWriteStreamRelease. Null when it cannot be
/// written.
inline constexpr HostOperation<125, 2, QS_FileWriteStream*(const char16_t* path, int)> FileWriteStreamNewForPath{
    {"FileWriteStreamNewForPath"}};

/// Writes what was held back; 0 also when an earlier write has failed.
inline constexpr HostOperation<125, 5, int(QS_FileWriteStream* stream)> FileWriteStreamFlush{{"FileWriteStreamFlush"}};

/// Writes at the offset, over what is there.
inline constexpr HostOperation<125, 6,
                               int(QS_FileWriteStream* stream, const void* data, uint64_t offset, uint64_t size)>
    FileWriteStreamWriteBlock{{"FileWriteStreamWriteBlock"}};

/// Writes at the end of the file.
inline constexpr HostOperation<125, 7, int(QS_FileWriteStream* stream, const void* data, uint64_t size)>
    FileWriteStreamAppendBlock{{"FileWriteStreamAppendBlock"}};

/// Opens a file for writing and makes it when it is missing; close it with FileAccessRelease. Mode 0 keeps what is in
/// it, mode 2 empties it. Null when it cannot be written.
inline constexpr HostOperation<176, 1, QS_FileAccess*(QS_WideString* path, int mode, int)> FileAccessOpen{
    {"FileAccessOpen"}};

/// Closes the file, its write stream too.
inline constexpr HostOperation<176, 2, void(QS_FileAccess* file)> FileAccessRelease{{"FileAccessRelease"}};

/// The stream that writes the file.
inline constexpr HostOperation<176, 4, QS_FileWriteStream*(QS_FileAccess* file)> FileAccessGetWriteStream{
    {"FileAccessGetWriteStream"}};
