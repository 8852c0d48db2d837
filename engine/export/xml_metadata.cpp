/*
 * Gives the metadata of a document as an XML element, and makes them first where there are none.
 * Metadata that exist are handed on as they are. Otherwise the properties are filled in, each with
 * its own value if it has one and else with one from the callback or a default, and the element is
 * built after that.
 */
#include "engine/export/xml_metadata.h"

#include <cstdlib>
#include <optional>
#include <string>

#include "engine/export/exports.h"
#include "platform/interface/date_time.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/xml.h"

namespace lumarch {

namespace {

/// Reads a date from the properties; nothing when the entry is no date.
std::optional<LocalTimeRecord> ReadDate(QPD_Dictionary* properties, const char* key) {
  const std::string text = HostBytes(PDFDictionaryGetString, properties, key);
  const HostHolder<DateTimeDestroy> time(DateTimeFromText(text.c_str(), 1));
  if (!time) return std::nullopt;
  const uint16_t* fields = DateTimeGetFields(time);
  // The day comes from index 3; index 2 is passed over.
  LocalTimeRecord record{.year = fields[0],
                         .month = fields[1],
                         .day = fields[3],
                         .hour = fields[4],
                         .minute = fields[5],
                         .second = fields[6]};
  // The distance from UTC follows as +HH'mm'.
  const size_t sign = text.find_first_of("+-");
  if (sign == text.npos) return record;
  // For +05'30' the three characters from the sign give 5 hours, and the two behind the apostrophe
  // give 30 minutes. The sign goes to the hours alone. The check of the size keeps substr within
  // the text when the minutes are left out.
  record.offsetHours = std::atoi(text.substr(sign, 3).c_str());
  if (text.size() > sign + 4) record.offsetMinutes = static_cast<uint16_t>(std::atoi(text.substr(sign + 4, 2).c_str()));
  return record;
}

void SetText(QPD_Document* document, const char16_t* key, const std::u16string& value) {
  const WideStringHolder name(WideStringNewFromText(key, -1));
  const WideStringHolder text(WideStringNewFromText(value.c_str(), static_cast<int>(value.size())));
  PDFDocumentSetInfoText(document, name, text, 0);
}

void SetDate(QPD_Document* document, const char16_t* key, const LocalTimeRecord& value) {
  const WideStringHolder name(WideStringNewFromText(key, -1));
  PDFDocumentSetInfoDate(document, name, &value);
}

}  // namespace

QS_XMLElement* ExportMetadata(QPD_Document* document, CallBack_XML& callback) {
  if (QPD_Metadata* metadata = PDFDocumentGetMetadata(document)) return XMLElementFromMetadata(metadata);
  // CanEdit is asked first, so that a document that may not be changed gets no new metadata.
  if (!callback.CanEdit() || !PDFDocumentNewMetadata(document)) return nullptr;

  QPD_Dictionary* properties = PDFDocumentGetInfo(document);
  std::u16string author;
  std::u16string title;
  callback.GetAuthorAndTitle(author, title);
  LocalTimeRecord now;
  callback.GetLocalTime(now);
  const auto ownText = [&](const char* key, const std::u16string& otherwise) {
    const std::u16string own = HostText(PDFDictionaryGetUnicodeText, properties, key);
    return own.empty() ? otherwise : own;
  };
  SetText(document, u"Format", ownText("Format", u"xml"));
  SetText(document, u"Author", ownText("Author", author));
  SetText(document, u"Title", ownText("Title", title));
  // A date that is missing or cannot be read becomes the current time, the same one for both
  // entries.
  SetDate(document, u"CreationDate", ReadDate(properties, "CreationDate").value_or(now));
  SetDate(document, u"ModDate", ReadDate(properties, "ModDate").value_or(now));
  SetText(document, u"Producer", ownText("Producer", callback.GetProducer()));
  QPD_Metadata* metadata = PDFDocumentGetMetadata(document);
  return XMLElementFromMetadata(metadata);
}

}  // namespace lumarch
