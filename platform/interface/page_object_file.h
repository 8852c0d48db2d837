// Page objects written to a file and read back.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Writer of page objects, owned, release with PageObjectWriterRelease; the page is 0 for a form's holder.
inline constexpr HostOperation<116, 0, QPD_PageObjectWriter*(QPD_Page* page)> PageObjectWriterNew{
    {"PageObjectWriterNew"}};

/// Frees the writer.
inline constexpr HostOperation<116, 1, void(QPD_PageObjectWriter* writer)> PageObjectWriterRelease{
    {"PageObjectWriterRelease"}};

/// Writes one object in full (state, mark, resources).
inline constexpr HostOperation<116, 2, int(QPD_PageObjectWriter* writer, QPD_PageObject* object)> PageObjectWriterAdd{
    {"PageObjectWriterAdd"}};

/// Sends what follows to the file.
inline constexpr HostOperation<116, 9, void(QPD_PageObjectWriter* writer, QS_FileAccess* file)> PageObjectWriterSetFile{
    {"PageObjectWriterSetFile"}};

/// Frees the reader, not the objects it gave.
inline constexpr HostOperation<117, 1, void(QPD_PageObjectReader* reader)> PageObjectReaderRelease{
    {"PageObjectReaderRelease"}};

/// The next object in writing order, owned; 0 at the end and on damaged bytes.
inline constexpr HostOperation<117, 2, void(QPD_PageObjectReader* reader, QPD_PageObject** object)>
    PageObjectReaderGetNext{{"PageObjectReaderGetNext"}};

/// Reader over written bytes, resources resolved in the holder, owned, release with PageObjectReaderRelease.
inline constexpr HostOperation<
    117, 8, QPD_PageObjectReader*(QPD_PageObjectHolder* holder, const uint8_t* buffer, uint32_t length)>
    PageObjectReaderNew{{"PageObjectReaderNew"}};
