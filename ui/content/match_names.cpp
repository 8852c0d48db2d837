/*
 * Turns the first match of a search into the text that the finder shows for it. A search for
 * artifacts has one fixed name; otherwise the kind of element picks an overload of GetName.
 * Annotations go through a table of subtypes and page objects through a switch, while form fields
 * are named from their chain of parents.
 */
#include "ui/content/match_names.h"

#include <set>
#include <string_view>
#include <utility>

#include "common/translation.h"
#include "engine/content/object_container.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

namespace {

constexpr char16_t kNoName[] = u"IDS_STR_ELE_NONETYPE";

// The subtypes are compared exactly, upper and lower case included. Widget is missing because
// GetName deals with it before the lookup.
constexpr std::pair<std::string_view, const char16_t*> kAnnotationNames[] = {
    {"", kNoName},
    {"Link", u"IDS_STR_ANNOT_LINK"},
    {"Text", u"IDS_STR_ANNOT_TEXT"},
    {"FreeText", u"IDS_STR_ANNOT_FREETEXT"},
    {"Line", u"IDS_STR_ANNOT_LINE"},
    {"Square", u"IDS_STR_ANNOT_SQUARE"},
    {"Circle", u"IDS_STR_ANNOT_CIRCLE"},
    {"Polygon", u"IDS_STR_ANNOT_POLYGON"},
    {"PolyLine", u"IDS_STR_ANNOT_POLYLINE"},
    {"Highlight", u"IDS_STR_ANNOT_HIGHLIGHT"},
    {"Underline", u"IDS_STR_ANNOT_UNDERLINE"},
    {"Squiggly", u"IDS_STR_ANNOT_SQUIGGLY"},
    {"StrikeOut", u"IDS_STR_ANNOT_STRIKEOUT"},
    {"Stamp", u"IDS_STR_ANNOT_STAMP"},
    {"Caret", u"IDS_STR_ANNOT_CARET"},
    {"Ink", u"IDS_STR_ANNOT_INK"},
    {"FileAttachment", u"IDS_STR_ANNOT_FILEATTACHMENT"},
    {"Sound", u"IDS_STR_ANNOT_SOUND"},
    {"Movie", u"IDS_STR_ANNOT_MOVIE"},
    {"Screen", u"IDS_STR_ANNOT_SCREEN"},
    {"PrinterMark", u"IDS_STR_ANNOT_PRINTERMARK"},
    {"TrapNet", u"IDS_STR_ANNOT_TRAPNET"},
    {"Watermark", u"IDS_STR_ANNOT_WATERMARK"},
    {"3D", u"IDS_STR_ANNOT_3D"},
};

/// The names of the fields around the field and its own name, with points between them. In damaged files a field may be
/// its own ancestor.
std::u16string GetFieldFullName(QPD_Dictionary* widget) {
  std::u16string name;
  std::set<QPD_Dictionary*> seen;
  // The insertion fails for a dictionary that was met before, which ends the walk where a chain of
  // parents runs in a circle.
  for (QPD_Dictionary* field = widget; field && seen.insert(field).second;
       field = PDFDictionaryGetDict(field, "Parent")) {
    const std::u16string part = HostText(PDFDictionaryGetUnicodeText, field, "T");
    // The walk goes outwards, so each part is put in front. A field city in address in form grows
    // from city to address.city to form.address.city. Levels without a name are passed over and
    // leave no doubled point.
    if (!part.empty()) name = name.empty() ? part : part + u'.' + name;
  }
  return name;
}

std::u16string GetName(const lumarch::FindAnnot& annotation) {
  const std::string subtype = HostBytes(PDFDictionaryGetString, annotation.annotDict, "Subtype");
  // A field gets an empty text when no level of its chain has a name.
  if (subtype == "Widget") return GetFieldFullName(annotation.annotDict);
  for (const auto& [known, key] : kAnnotationNames) {
    if (known == subtype) return Translate(key);
  }
  // A subtype that the table does not know is shown untranslated, as the file has it.
  return Utf8ToWide(subtype);
}

std::u16string GetName(const lumarch::FindPageObject& object) {
  switch (PageObjectGetType(lumarch::ObjectContainerGetAt(object.container, object.position))) {
    case kPageObjectText:
      return Translate(u"IDS_STR_ANNOT_TEXT");
    case kPageObjectPath:
      return Translate(u"IDS_STR_PATH");
    case kPageObjectImage:
    case kPageObjectInlineImage:
      return Translate(u"IDS_STR_ELE_IMAGE");
    case kPageObjectForm:
      return Translate(u"IDS_STR_ELE_FORMXOBJECT");
  }
  return Translate(kNoName);
}

}  // namespace

std::u16string GetMatchName(const std::vector<lumarch::FindInfo>& matches, lumarch::PDFFindType type) {
  if (matches.empty()) return Translate(kNoName);
  // This comes before the visit, so the element of an artifact is not looked at.
  if (type == lumarch::FindArtifacts) return Translate(u"IDS_STR_ELE_CONTAINER");
  return std::visit([](const auto& element) { return GetName(element); }, matches.front().element);
}

}  // namespace accessibility_plugin
