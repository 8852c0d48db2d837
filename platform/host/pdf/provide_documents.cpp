#include <algorithm>

#include "platform/host/base/arrays.h"
#include "platform/host/base/strings.h"
#include "platform/host/base/xml_element.h"
#include "platform/host/pdf/document.h"
#include "platform/host/pdf/metadata.h"
#include "platform/host/pdf/parser.h"
#include "platform/host/pdf/provide_parts.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/value_records.h"
#include "platform/interface/xml.h"
#include "platform/text/text.h"

namespace host {
namespace {

/// Modify, annotate, fill forms, assemble: bits 4, 6, 9 and 11 of the permissions.
constexpr uint32_t kAnyChange = 1u << 3 | 1u << 5 | 1u << 8 | 1u << 10;

constexpr std::string_view kStandardProperties[] = {"Author",   "CreationDate", "Creator", "Keywords", "ModDate",
                                                    "Producer", "Subject",      "Title",   "Trapped"};

void ProvidePages(FunctionTables& tables) {
  tables.Provide(PDFDocumentGetPageCount, [](QPD_Document* document) { return document ? document->PageCount() : 0; });
  tables.Provide(PDFDocumentGetPage,
                 [](QPD_Document* document, int index) { return document ? document->Page(index) : nullptr; });
  tables.Provide(PDFDocumentGetPageIndex,
                 [](QPD_Document* document, uint32_t number) { return document ? document->PageIndex(number) : -1; });
}

void ProvideIndirectObjects(FunctionTables& tables) {
  tables.Provide(PDFDocumentGetIndirectObject,
                 [](QPD_Document* document, uint32_t number) { return document ? document->Object(number) : nullptr; });
  tables.Provide(PDFDocumentAddIndirectObject,
                 [](QPD_Document* document, QPD_Object* object) { return document ? document->Add(object) : 0; });
  tables.Provide(PDFDocumentDeleteIndirectObject, [](QPD_Document* document, uint32_t number) {
    if (document) document->Delete(number);
  });
  tables.Provide(PDFDocumentNewReference, [](QPD_Document* document, QPD_Object* target) {
    return document && target && target->number ? NewReference(document, target->number) : nullptr;
  });
}

void ProvideRoots(FunctionTables& tables) {
  tables.Provide(PDFDocumentGetRoot, [](QPD_Document* document) { return document ? document->Catalog() : nullptr; });
  tables.Provide(PDFDocumentGetTrailer, ParserOf);
  tables.Provide(ParserGetTrailer, [](QPD_Parser* parser) { return parser ? DocumentOf(parser)->Trailer() : nullptr; });
  tables.Provide(ParserGetEncryptDict, [](QPD_Parser* parser) {
    return parser ? DocumentOf(parser)->Trailer()->GetDictionary("Encrypt") : nullptr;
  });
  tables.Provide(PDFDocumentIsRestricted,
                 [](QPD_Document* document) -> int { return document && (document->Permissions() & kAnyChange) == 0; });
}

void ProvideInformation(FunctionTables& tables) {
  tables.Provide(PDFDocumentGetInfo, [](QPD_Document* document) { return document ? document->Info() : nullptr; });
  tables.Provide(PDFDocumentSetInfoObjNum, [](QPD_Document* document, uint32_t number) {
    if (document) document->Trailer()->Set("Info", NewReference(document, number));
  });
  tables.Provide(PDFDocumentGetPropertyNames, [](QPD_Document* document, QS_WideStringArray* out) {
    QPD_Dictionary* info = document ? document->Info() : nullptr;
    if (!info || !out) return 0;
    int count = 0;
    for (const auto& [key, value] : info->Entries()) {
      if (std::ranges::count(kStandardProperties, std::string_view(key))) continue;
      out->values.push_back(text::FromUtf8(key));
      ++count;
    }
    return count;
  });
  tables.Provide(PDFDocumentSetInfoText,
                 [](QPD_Document* document, QS_WideString* key, QS_WideString* value, int) -> int {
                   return document && document->Part<QPD_Metadata>().SetText(text::ToUtf8(View(key)), View(value));
                 });
  tables.Provide(
      PDFDocumentSetInfoDate, [](QPD_Document* document, QS_WideString* key, const LocalTimeRecord* record) -> int {
        if (!document || !record) return 0;
        QS_DateTime time{
            {record->year, record->month, 0, record->day, record->hour, record->minute, record->second},
            record->offsetHours * 60 + (record->offsetHours < 0 ? -record->offsetMinutes : record->offsetMinutes)};
        return time.Complete() && document->Part<QPD_Metadata>().SetDate(text::ToUtf8(View(key)), time);
      });
}

void ProvideMetadata(FunctionTables& tables) {
  tables.Provide(PDFDocumentGetMetadata, [](QPD_Document* document) -> QPD_Metadata* {
    if (!document) return nullptr;
    QPD_Metadata& metadata = document->Part<QPD_Metadata>();
    return metadata.Exists() ? &metadata : nullptr;
  });
  tables.Provide(PDFDocumentNewMetadata,
                 [](QPD_Document* document) -> int { return document && document->Part<QPD_Metadata>().Create(); });
  tables.Provide(XMLElementFromMetadata,
                 [](QPD_Metadata* metadata) { return metadata ? ParseXml(metadata->Packet()) : nullptr; });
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
