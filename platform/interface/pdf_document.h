// The PDF document: catalog, pages, information, objects by number, trailer.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Catalog, borrowed; 0 when the document has none.
inline constexpr HostOperation<34, 7, QPD_Dictionary*(QPD_Document* pdf)> PDFDocumentGetRoot{{"PDFDocumentGetRoot"}};

/// Document information dictionary, borrowed; 0 when there is none.
inline constexpr HostOperation<34, 8, QPD_Dictionary*(QPD_Document* doc)> PDFDocumentGetInfo{{"PDFDocumentGetInfo"}};

/// Number of pages.
inline constexpr HostOperation<34, 10, int(QPD_Document* pdf)> PDFDocumentGetPageCount{{"PDFDocumentGetPageCount"}};

/// Page dictionary; borrowed; the same handle at every call (compared by identity); null for a missing page.
inline constexpr HostOperation<34, 11, QPD_Dictionary*(QPD_Document* pdf, int pageIndex)> PDFDocumentGetPage{
    {"PDFDocumentGetPage"}};

/// Index of the page with that dictionary number, -1 when it is no page; follows page moves at once.
inline constexpr HostOperation<34, 12, int(QPD_Document* pdf, uint32_t objNum)> PDFDocumentGetPageIndex{
    {"PDFDocumentGetPageIndex"}};

/// From now on PDFDocumentGetInfo answers that object.
inline constexpr HostOperation<34, 27, void(QPD_Document* doc, uint32_t objectNumber)> PDFDocumentSetInfoObjNum{
    {"PDFDocumentSetInfoObjNum"}};

/// Borrowed indirect object, 0 when missing.
inline constexpr HostOperation<34, 40, QPD_Object*(QPD_Document* document, uint32_t objectNumber)>
    PDFDocumentGetIndirectObject{{"PDFDocumentGetIndirectObject"}};

/// Makes the object indirect and answers its number; the handle stays valid and later writes through it reach the
/// indirect object; an object that has a number keeps it.
inline constexpr HostOperation<34, 42, uint32_t(QPD_Document* pdf, QPD_Object* obj)> PDFDocumentAddIndirectObject{
    {"PDFDocumentAddIndirectObject"}};

/// Deletes the object; references to it read as null afterwards.
inline constexpr HostOperation<34, 43, void(QPD_Document* pdf, uint32_t objNum)> PDFDocumentDeleteIndirectObject{
    {"PDFDocumentDeleteIndirectObject"}};

/// The document's parser, whose trailer ParserGetTrailer reads; 0 when there is none.
inline constexpr HostOperation<34, 55, QPD_Parser*(QPD_Document* doc)> PDFDocumentGetTrailer{{"PDFDocumentGetTrailer"}};

/// Non-zero when the document may not be changed at all (form tagging, text recognition and auto-tag fixes
/// refuse).
inline constexpr HostOperation<34, 59, int(QPD_Document* pdf)> PDFDocumentIsRestricted{{"PDFDocumentIsRestricted"}};

/// Appends the names of the document's (custom) properties; number of names, below 1 for none.
inline constexpr HostOperation<34, 65, int(QPD_Document* pdf, QS_WideStringArray* out)> PDFDocumentGetPropertyNames{
    {"PDFDocumentGetPropertyNames"}};

/// Sets a text entry of the document information (and of the metadata made by PDFDocumentNewMetadata).
inline constexpr HostOperation<34, 68, int(QPD_Document* doc, QS_WideString* key, QS_WideString* value, int flags)>
    PDFDocumentSetInfoText{{"PDFDocumentSetInfoText"}};

/// Sets a date entry from the 24-byte local-time record.
inline constexpr HostOperation<34, 70, int(QPD_Document* document, QS_WideString* key, const LocalTimeRecord* time)>
    PDFDocumentSetInfoDate{{"PDFDocumentSetInfoDate"}};

/// Borrowed XMP metadata, 0 when the document has none.
inline constexpr HostOperation<34, 73, QPD_Metadata*(QPD_Document* document)> PDFDocumentGetMetadata{
    {"PDFDocumentGetMetadata"}};

/// Makes empty XMP metadata for the document; 0 on failure.
inline constexpr HostOperation<34, 75, int(QPD_Document* document)> PDFDocumentNewMetadata{{"PDFDocumentNewMetadata"}};

/// New reference object to the (indirect) target, for PDFDictionarySetAt; must not take the target over.
inline constexpr HostOperation<34, 76, QPD_Object*(QPD_Document* pdf, QPD_Object* target)> PDFDocumentNewReference{
    {"PDFDocumentNewReference"}};

/// Trailer dictionary, borrowed.
inline constexpr HostOperation<91, 11, QPD_Dictionary*(QPD_Parser* parser)> ParserGetTrailer{{"ParserGetTrailer"}};

/// Encryption dictionary of the file; null when it is not encrypted (rule 257 then passes).
inline constexpr HostOperation<91, 19, QPD_Dictionary*(QPD_Parser* parser)> ParserGetEncryptDict{
    {"ParserGetEncryptDict"}};
