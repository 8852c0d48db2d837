// Page objects in a file, where undo keeps large edits. They can be read back as long as the document is open.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// A new writer; release with PageObjectWriterRelease. The page may be null.
inline constexpr HostOperation<116, 0, QPD_PageObjectWriter*(QPD_Page* page), kAlsoForNull> PageObjectWriterNew{
    {"PageObjectWriterNew"}};

/// Frees the writer.
inline constexpr HostOperation<116, 1, void(QPD_PageObjectWriter* writer)> PageObjectWriterRelease{
    {"PageObjectWriterRelease"}};

/// Writes one object with its mark and resources; 0 when it did not reach the file.
inline constexpr HostOperation<116, 2, int(QPD_PageObjectWriter* writer, QPD_PageObject* object)> PageObjectWriterAdd{
    {"PageObjectWriterAdd"}};

/// Sets the file that the objects go to, see file.h.
inline constexpr HostOperation<116, 9, void(QPD_PageObjectWriter* writer, QS_FileAccess* file)> PageObjectWriterSetFile{
    {"PageObjectWriterSetFile"}};

// Reading.

/// Frees the reader. The objects that it gave stay.
inline constexpr HostOperation<117, 1, void(QPD_PageObjectReader* reader)> PageObjectReaderRelease{
    {"PageObjectReaderRelease"}};

/// The next object in the order of writing, owned until it is inserted. Null at the end and on damaged bytes.
inline constexpr HostOperation<117, 2, void(QPD_PageObjectReader* reader, QPD_PageObject** object)>
    PageObjectReaderGetNext{{"PageObjectReaderGetNext"}};

/// A reader of these bytes, for objects that go into the list of the holder; release with PageObjectReaderRelease.
inline constexpr HostOperation<
    117, 8, QPD_PageObjectReader*(QPD_PageObjectHolder* holder, const uint8_t* buffer, uint32_t length)>
    PageObjectReaderNew{{"PageObjectReaderNew"}};
