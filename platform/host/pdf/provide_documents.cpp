/*
 * Binds the operations of whole documents: pages, indirect objects, the catalog and trailer,
 * document information and metadata. Most calls go straight to QPD_Document. Changes to the
 * information go through the QPD_Metadata part of the document instead of the dictionary that the
 * reads use, with keys turned from UTF-16 to UTF-8 on the way.
 */
#include <algorithm>

#include "platform/host/base/arrays.h"
#include "platform/host/base/strings.h"
#include "platform/host/base/xml_element.h"
#include "platform/host/pdf/document.h"
#include "platform/host/pdf/metadata.h"
#include "platform/host/pdf/parser.h"
#include "platform/host/pdf/provide_parts.h"
#include "platform/host/pdf/xml_prefixes.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/permissions.h"
#include "platform/interface/value_records.h"
#include "platform/interface/xml.h"
#include "platform/text/text.h"

namespace host {
namespace {

constexpr uint32_t kAnyChange = kPermissionModify | kPermissionAnnotate | kPermissionFillForms | kPermissionAssemble;
constexpr uint32_t kAnyExtraction = kPermissionCopy | kPermissionExtractForAccessibility;

// PDFDocumentGetPropertyNames leaves these out. The whole key is compared, case included, so
// "title" would be listed.
constexpr std::string_view kStandardProperties[] = {"Author",   "CreationDate", "Creator", "Keywords", "ModDate",
                                                    "Producer", "Subject",      "Title",   "Trapped"};

void ProvidePages(FunctionTables& tables) {
  tables.Provide(PDFDocumentGetPageCount, [](QPD_Document* document) { return document->PageCount(); });
  tables.Provide(PDFDocumentGetPage, [](QPD_Document* document, int index) { return document->Page(index); });
  tables.Provide(PDFDocumentGetPageIndex,
                 [](QPD_Document* document, uint32_t number) { return document->PageIndex(number); });
}

void ProvideIndirectObjects(FunctionTables& tables) {
  tables.Provide(PDFDocumentAddIndirectObject,
                 [](QPD_Document* document, QPD_Object* object) { return document->Add(object); });
}

void ProvideRoots(FunctionTables& tables) {
  tables.Provide(PDFDocumentGetRoot, [](QPD_Document* document) { return document->Catalog(); });
  tables.Provide(ParserGetTrailer, [](QPD_Parser* parser) { return DocumentOf(parser)->Trailer(); });
  tables.Provide(PDFDocumentIsRestricted, [](QPD_Document* document) -> int {
    // A document counts as restricted when it grants none of these rights. One that allows copying
    // and nothing else answers 0.
    return (document->Permissions() & (kAnyChange | kAnyExtraction)) == 0;
  });
}

void ProvideInformation(FunctionTables& tables) {
  tables.Provide(PDFDocumentGetInfo, [](QPD_Document* document) { return document->Info(); });
  tables.Provide(PDFDocumentGetPropertyNames, [](QPD_Document* document, QS_WideStringArray* out) {
    QPD_Dictionary* info = document->Info();
    // Nothing is appended without an information dictionary or a list to fill.
    if (!info || !out) return 0;
    int count = 0;
    for (const auto& [key, value] : info->Entries()) {
      if (std::ranges::count(kStandardProperties, std::string_view(key))) continue;
      // Appends to the list without clearing it, so the count covers the names added by this call,
      // not what the list held before.
      out->values.push_back(text::FromUtf8(key));
      ++count;
    }
    return count;
  });
  tables.Provide(PDFDocumentSetInfoText,
                 [](QPD_Document* document, QS_WideString* key, QS_WideString* value, int) -> int {
                   return document->Part<QPD_Metadata>().SetText(text::ToUtf8(View(key)), View(value));
                 });
  tables.Provide(
      PDFDocumentSetInfoDate, [](QPD_Document* document, QS_WideString* key, const LocalTimeRecord* record) -> int {
        if (!record) return 0;
        // The minutes of the offset take the sign of its hours: -3 hours and 30 minutes make -180
        // - 30 = -210, while 5 hours and 30 minutes make 330.
        QS_DateTime time{
            {record->year, record->month, 0, record->day, record->hour, record->minute, record->second},
            record->offsetHours * 60 + (record->offsetHours < 0 ? -record->offsetMinutes : record->offsetMinutes)};
        // A date that isn't complete is refused before it reaches the metadata, so nothing changes
        // then.
        return time.Complete() && document->Part<QPD_Metadata>().SetDate(text::ToUtf8(View(key)), time);
      });
}

void ProvideMetadata(FunctionTables& tables) {
  tables.Provide(PDFDocumentGetMetadata, [](QPD_Document* document) -> QPD_Metadata* {
    QPD_Metadata& metadata = document->Part<QPD_Metadata>();
    // Part gives a reference even for a document without metadata, so Exists decides. The answer
    // points to the part itself, which the document keeps.
    return metadata.Exists() ? &metadata : nullptr;
  });
  tables.Provide(PDFDocumentNewMetadata,
                 [](QPD_Document* document) -> int { return document->Part<QPD_Metadata>().Create(); });
  tables.Provide(XMLElementFromMetadata, [](QPD_Metadata* metadata) {
    QS_XMLElement* element = ParseXml(metadata->Packet());
    // Works on the new tree before the caller sees it, so the packet in the metadata stays as it
    // was.
    MendPrefixes(XmlNode(element));
    return element;
  });
}

}  // namespace

void ProvidePdfDocuments(FunctionTables& tables) {
  ProvidePages(tables);
  ProvideIndirectObjects(tables);
  ProvideRoots(tables);
  ProvideInformation(tables);
  ProvideMetadata(tables);
}

}  // namespace host
