// The PDF document: its catalog, pages and properties, and its objects by number.
//
// Properties are entries of the information dictionary, such as "Title". Where the document has XMP metadata, their
// counterparts there are kept in step.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// The catalog; null when the document has none.
inline constexpr HostOperation<34, 7, QPD_Dictionary*(QPD_Document* document)> PDFDocumentGetRoot{
    {"PDFDocumentGetRoot"}};

/// The information dictionary; null when the document has none.
inline constexpr HostOperation<34, 8, QPD_Dictionary*(QPD_Document* document)> PDFDocumentGetInfo{
    {"PDFDocumentGetInfo"}};

/// The number of pages.
inline constexpr HostOperation<34, 10, int(QPD_Document* document)> PDFDocumentGetPageCount{
    {"PDFDocumentGetPageCount"}};

/// The page dictionary; null out of range.
inline constexpr HostOperation<34, 11, QPD_Dictionary*(QPD_Document* document, int pageIndex)> PDFDocumentGetPage{
    {"PDFDocumentGetPage"}};

/// The index, at this moment, of the page whose dictionary has that object number; -1 when it is no page.
inline constexpr HostOperation<34, 12, int(QPD_Document* document, uint32_t objectNumber), -1> PDFDocumentGetPageIndex{
    {"PDFDocumentGetPageIndex"}};

/// Makes the object indirect and answers its number. The document owns it from then on, and whatever held it holds a
/// reference. An object that is indirect keeps its number. 0 for an object of another document.
inline constexpr HostOperation<34, 42, uint32_t(QPD_Document* document, QPD_Object* object)>
    PDFDocumentAddIndirectObject{{"PDFDocumentAddIndirectObject"}};

/// Non-zero when the protection of the document allows nothing: no change, and no use of its content.
inline constexpr HostOperation<34, 59, int(QPD_Document* document)> PDFDocumentIsRestricted{
    {"PDFDocumentIsRestricted"}};

/// Appends the names of the properties that are not among the standard ones, and answers how many there are.
inline constexpr HostOperation<34, 65, int(QPD_Document* document, QS_WideStringArray* out)>
    PDFDocumentGetPropertyNames{{"PDFDocumentGetPropertyNames"}};

/// Sets a property to a text; 0 on failure.
inline constexpr HostOperation<34, 68, int(QPD_Document* document, QS_WideString* key, QS_WideString* value, int)>
    PDFDocumentSetInfoText{{"PDFDocumentSetInfoText"}};

/// Sets a property to a moment; 0 on failure, also when there is no such moment.
inline constexpr HostOperation<34, 70, int(QPD_Document* document, QS_WideString* key, const LocalTimeRecord* time)>
    PDFDocumentSetInfoDate{{"PDFDocumentSetInfoDate"}};

/// The XMP metadata, for XMLElementFromMetadata; null when the document has none.
inline constexpr HostOperation<34, 73, QPD_Metadata*(QPD_Document* document)> PDFDocumentGetMetadata{
    {"PDFDocumentGetMetadata"}};

/// Gives the document empty XMP metadata, in place of what it had; 0 on failure.
inline constexpr HostOperation<34, 75, int(QPD_Document* document)> PDFDocumentNewMetadata{{"PDFDocumentNewMetadata"}};

/// The trailer dictionary.
inline constexpr HostOperation<91, 11, QPD_Dictionary*(QPD_Parser* parser)> ParserGetTrailer{{"ParserGetTrailer"}};
