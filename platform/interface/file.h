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

/// Writes what was held back; 0 also when an earlier write has failed.
inline constexpr HostOperation<125, 5, int(QS_FileWriteStream* stream)> FileWriteStreamFlush{{"FileWriteStreamFlush"}};

/// Writes at the offset, over what is there.
inline constexpr HostOperation<125, 6,
                               int(QS_FileWriteStream* stream, const void* data, uint64_t offset, uint64_t size)>
    FileWriteStreamWriteBlock{{"FileWriteStreamWriteBlock"}};

/// Writes at the end of the file.
inline constexpr HostOperation<125, 7, int(QS_FileWriteStream* stream, const void* data, uint64_t size)>
    FileWriteStreamAppendBlock{{"FileWriteStreamAppendBlock"}};

/// A new file that is to take the place of the path, whether that is there or not. It is written beside it, and nobody
/// else can read it meanwhile. Release it with FileAccessRelease. Null when nothing can be written there.
inline constexpr HostOperation<176, 900, QS_FileAccess*(const char16_t* path)> FileAccessNewForPath{
    {"FileAccessNewForPath"}};

/// Closes the write stream. The file waits for its place, and costs nothing meanwhile. 0 when not all bytes reached it.
inline constexpr HostOperation<176, 901, int(QS_FileAccess* file)> FileAccessClose{{"FileAccessClose"}};

/// Closes the file and gives it its place, with the rights of the file that was there. 0 when that fails.
inline constexpr HostOperation<176, 902, int(QS_FileAccess* file)> FileAccessTakePlace{{"FileAccessTakePlace"}};

/// Deletes the file unless it has taken its place.
inline constexpr HostOperation<176, 2, void(QS_FileAccess* file)> FileAccessRelease{{"FileAccessRelease"}};

/// The stream that writes the file. Null once it is closed.
inline constexpr HostOperation<176, 4, QS_FileWriteStream*(QS_FileAccess* file)> FileAccessGetWriteStream{
    {"FileAccessGetWriteStream"}};
