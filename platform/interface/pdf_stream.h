// PDF streams and their decoded data.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Replaces the data by a copy of the bytes, without filter.
inline constexpr HostOperation<68, 1, void(QPD_Stream* stream, const void* data, uint32_t size, int zero)>
    PDFStreamSetData{{"PDFStreamSetData"}};

/// Stream dictionary, borrowed, always the same handle for one stream (compared by identity as content owner).
inline constexpr HostOperation<68, 2, QPD_Dictionary*(QPD_Stream* stream)> PDFStreamGetDict{{"PDFStreamGetDict"}};

/// Reader of the decoded data, owned, release with PDFStreamFilterRelease; 0 when it cannot be decoded.
inline constexpr HostOperation<68, 5, QPD_StreamFilter*(QPD_Stream* stream)> PDFStreamGetFilter{{"PDFStreamGetFilter"}};

/// New stream without document (0, 0 = no data) that takes over the dictionary; made indirect later.
inline constexpr HostOperation<68, 10, QPD_Stream*(const void* data, uint32_t size, QPD_Dictionary* dict)> PDFStreamNew{
    {"PDFStreamNew"}};

/// The stream reads its data from the open file until it is saved and owns the file from now on.
inline constexpr HostOperation<68, 14, void(QPD_Stream* stream, QS_FileStream* file, int zero)> PDFStreamSetFileData{
    {"PDFStreamSetFileData"}};

/// A new loader of stream data, owned, release with PDFStreamAccRelease.
inline constexpr HostOperation<69, 0, QPD_StreamAcc*()> PDFStreamAccNew{{"PDFStreamAccNew"}};

/// Releases the loader and its data.
inline constexpr HostOperation<69, 1, void(QPD_StreamAcc* loader)> PDFStreamAccRelease{{"PDFStreamAccRelease"}};

/// Loads the fully decoded data. 0 when it cannot be decoded (a JPEG picture, say): the loader then has it as stored.
inline constexpr HostOperation<69, 2, int(QPD_StreamAcc* loader, QPD_Stream* stream, int zero, int zero2, int zero3)>
    PDFStreamAccLoadAllData{{"PDFStreamAccLoadAllData"}};

/// Borrowed decoded bytes, valid while the loader lives.
inline constexpr HostOperation<69, 5, const uint8_t*(QPD_StreamAcc* loader)> PDFStreamAccGetData{
    {"PDFStreamAccGetData"}};

/// Number of decoded bytes.
inline constexpr HostOperation<69, 6, uint32_t(QPD_StreamAcc* loader)> PDFStreamAccGetSize{{"PDFStreamAccGetSize"}};

/// Frees the reader.
inline constexpr HostOperation<70, 0, void(QPD_StreamFilter* f)> PDFStreamFilterRelease{{"PDFStreamFilterRelease"}};

/// Reads on; the number of bytes read, 0 at the end.
inline constexpr HostOperation<70, 1, uint32_t(QPD_StreamFilter* f, void* buffer, uint32_t size)>
    PDFStreamFilterReadBlock{{"PDFStreamFilterReadBlock"}};
