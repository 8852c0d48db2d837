// PDF streams. Data are decoded, with all filters undone, unless a line says otherwise.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Replaces the data by a copy of these bytes.
inline constexpr HostOperation<68, 1, void(QPD_Stream* stream, const void* data, uint32_t size, int)> PDFStreamSetData{
    {"PDFStreamSetData"}};

/// The stream dictionary.
inline constexpr HostOperation<68, 2, QPD_Dictionary*(QPD_Stream* stream)> PDFStreamGetDict{{"PDFStreamGetDict"}};

/// A new stream with a copy of the data, owned until it is stored or given to a document. It takes the dictionary over,
/// whose "Filter" must be that of the data.
inline constexpr HostOperation<68, 10, QPD_Stream*(const void* data, uint32_t size, QPD_Dictionary* dictionary)>
    PDFStreamNew{{"PDFStreamNew"}};

/// Lets the stream take its data from an open file until the document is saved. The file belongs to the stream from
/// then on.
inline constexpr HostOperation<68, 14, void(QPD_Stream* stream, QS_FileStream* file, int), kAlsoForNull>
    PDFStreamSetFileData{{"PDFStreamSetFileData"}};

// All data at once.

/// A new loader; release with PDFStreamAccRelease.
inline constexpr HostOperation<69, 0, QPD_StreamAcc*()> PDFStreamAccNew{{"PDFStreamAccNew"}};

/// Frees the loader and its data.
inline constexpr HostOperation<69, 1, void(QPD_StreamAcc* loader)> PDFStreamAccRelease{{"PDFStreamAccRelease"}};

/// Loads the data. 0 when they cannot be decoded, as those of a JPEG picture: the loader then has them as stored.
inline constexpr HostOperation<69, 2, int(QPD_StreamAcc* loader, QPD_Stream* stream, int, int, int)>
    PDFStreamAccLoadAllData{{"PDFStreamAccLoadAllData"}};

/// The data, valid as long as the loader.
inline constexpr HostOperation<69, 5, const uint8_t*(QPD_StreamAcc* loader)> PDFStreamAccGetData{
    {"PDFStreamAccGetData"}};

/// The number of bytes.
inline constexpr HostOperation<69, 6, uint32_t(QPD_StreamAcc* loader)> PDFStreamAccGetSize{{"PDFStreamAccGetSize"}};
