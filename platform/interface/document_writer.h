// Writing copies of a document, and new documents that hold a part of one.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// A new writer; release with DocWriterDestroy.
inline constexpr HostOperation<118, 0, QPD_DocWriter*(QPD_Document* document)> DocWriterNew{{"DocWriterNew"}};

/// Frees the writer.
inline constexpr HostOperation<118, 1, void(QPD_DocWriter* writer)> DocWriterDestroy{{"DocWriterDestroy"}};

/// Makes the document ready to be written as it is in memory. Call it before DocWriterSave.
inline constexpr HostOperation<118, 7, void(QPD_DocWriter* writer)> DocWriterPrepare{{"DocWriterPrepare"}};

/// Writes a copy of the document and leaves the document with its own file. 0 on failure; a file that was there is then
/// untouched. The flags are 0, or 8 for a document from SelectionDocBuilderGetDocument.
inline constexpr HostOperation<118, 8, int(QPD_DocWriter* writer, const char16_t* path, uint32_t flags)> DocWriterSave{
    {"DocWriterSave"}};

// A new document with page objects of another one. For each page: add it, add its objects, finish it.

/// A builder with a new document; release with SelectionDocBuilderRelease, before the source is closed.
inline constexpr HostOperation<599, 0, QPD_SelectionDocBuilder*(QPD_Document* source)> SelectionDocBuilderNew{
    {"SelectionDocBuilderNew"}};

/// Frees the builder and closes the new document.
inline constexpr HostOperation<599, 1, void(QPD_SelectionDocBuilder* builder)> SelectionDocBuilderRelease{
    {"SelectionDocBuilderRelease"}};

/// A new empty page, as large as the source page and turned like it.
inline constexpr HostOperation<599, 2, QPD_Page*(QPD_SelectionDocBuilder* builder, QPD_Page* sourcePage, int)>
    SelectionDocBuilderAddPage{{"SelectionDocBuilderAddPage"}};

/// Appends a copy of the object, with its resources, to the list of the new page. It looks as it does on its own page:
/// `forms` holds each `QPD_Form` around it, the outermost first, and is null for an object of the page itself.
inline constexpr HostOperation<599, 3,
                               void(QPD_SelectionDocBuilder* builder, QPD_PageObjectHolder* target, QS_PtrArray* forms,
                                    QPD_PageObject* object)>
    SelectionDocBuilderAddObject{{"SelectionDocBuilderAddObject"}};

/// Writes the content of the new page.
inline constexpr HostOperation<599, 4, void(QPD_SelectionDocBuilder* builder, QPD_Page* page)>
    SelectionDocBuilderFinishPage{{"SelectionDocBuilderFinishPage"}};

/// Completes the document, after the last page.
inline constexpr HostOperation<599, 5, void(QPD_SelectionDocBuilder* builder)> SelectionDocBuilderFinish{
    {"SelectionDocBuilderFinish"}};

/// The new document, which lives as long as the builder.
inline constexpr HostOperation<599, 6, QPD_Document*(QPD_SelectionDocBuilder* builder)> SelectionDocBuilderGetDocument{
    {"SelectionDocBuilderGetDocument"}};
