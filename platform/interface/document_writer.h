// Writing a document, and building a new one from a selection.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Writer of the document, owned, release with DocWriterDestroy.
inline constexpr HostOperation<118, 0, QPD_DocWriter*(QPD_Document* doc)> DocWriterNew{{"DocWriterNew"}};

/// Releases the writer.
inline constexpr HostOperation<118, 1, void(QPD_DocWriter* writer)> DocWriterDestroy{{"DocWriterDestroy"}};

/// Prepares a save of the current in-memory state (only before the audit copy).
inline constexpr HostOperation<118, 7, void(QPD_DocWriter* writer)> DocWriterPrepare{{"DocWriterPrepare"}};

/// Writes the document; non-zero = written; flags 0 full copy, 8 new document of a selection; the open document
/// stays bound to its own file.
inline constexpr HostOperation<118, 8, int(QPD_DocWriter* writer, const char16_t* path, uint32_t flags)> DocWriterSave{
    {"DocWriterSave"}};

/// Builder of a new document, owned, release with SelectionDocBuilderRelease.
inline constexpr HostOperation<599, 0, QPD_SelectionDocBuilder*(QPD_Document* source)> SelectionDocBuilderNew{
    {"SelectionDocBuilderNew"}};

/// Frees the builder and the new document.
inline constexpr HostOperation<599, 1, void(QPD_SelectionDocBuilder* builder)> SelectionDocBuilderRelease{
    {"SelectionDocBuilderRelease"}};

/// A new empty page with the source page's boxes, borrowed.
inline constexpr HostOperation<599, 2, QPD_Page*(QPD_SelectionDocBuilder* builder, QPD_Page* sourcePage, int option)>
    SelectionDocBuilderAddPage{{"SelectionDocBuilderAddPage"}};

/// Copies the object with its resources; forms = enclosing forms outermost first, 0 at page level (their matrices
/// place the copy).
inline constexpr HostOperation<599, 3,
                               void(QPD_SelectionDocBuilder* builder, QPD_PageObjectHolder* target, QS_PtrArray* forms,
                                    QPD_PageObject* object)>
    SelectionDocBuilderAddObject{{"SelectionDocBuilderAddObject"}};

/// Writes the new page's content.
inline constexpr HostOperation<599, 4, void(QPD_SelectionDocBuilder* builder, QPD_Page* page)>
    SelectionDocBuilderFinishPage{{"SelectionDocBuilderFinishPage"}};

/// Completes the document.
inline constexpr HostOperation<599, 5, void(QPD_SelectionDocBuilder* builder)> SelectionDocBuilderFinish{
    {"SelectionDocBuilderFinish"}};

/// The new document, borrowed from the builder; 0 on failure.
inline constexpr HostOperation<599, 6, QPD_Document*(QPD_SelectionDocBuilder* builder)> SelectionDocBuilderGetDocument{
    {"SelectionDocBuilderGetDocument"}};
