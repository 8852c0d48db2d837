/*
 * Builds the two export types, accessible text and XML. Each filter is translated when the list is
 * made, and its text then serves both the file dialog and the host.
 */
#include "ui/export/export_type.h"

#include "common/translation.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

using lumarch::ExportKind;

namespace {

ExportTypeEntry MakeType(ExportKind kind, const char16_t* name, const char16_t* extension, const char16_t* filterKey,
                         const char16_t* viewPreference) {
  const std::u16string filter = Translate(filterKey);
  // The key is the translated filter itself, so it differs between languages.
  return {kind, name, extension, filter, WideToUtf8(filter), viewPreference};
}

}  // namespace

std::vector<ExportTypeEntry> MakeExportTypes() {
  return {
      MakeType(ExportKind::kAccessibleText, u"txt", u"txt", u"IDS_STR_FILTER_ACCESSIBLE", u"ViewACCESSIBLE"),
      MakeType(ExportKind::kXml, u"xml 1.0", u"xml", u"IDS_STR_FILTER_XML", u"ViewXML"),
  };
}

}  // namespace accessibility_plugin
