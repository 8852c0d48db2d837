#include "ui/export/export_type.h"

#include <map>

#include "common/translation.h"
#include "platform/interface/application.h"
#include "platform/interface/ribbon.h"
#include "platform/interface/string_helpers.h"
#include "ui/export/export.h"

namespace accessibility_plugin {

using lumarch::ExportKind;

namespace {

std::map<ExportKind, QN_RibbonElement*> exportEntries;

ExportType MakeType(ExportKind kind, const char16_t* name, const char16_t* extension, const char16_t* filterKey,
                    const char16_t* viewPreference) {
  const std::u16string filter = Translate(filterKey);
  return {kind, name, extension, filter, WideToUtf8(filter), viewPreference};
}

bool IsInFileMenu() {
  QN_RibbonElement* button =
      RibbonBarFindElement(AppGetRibbonBar(0), "Ribbon_Category_File", "FILE_Panel_Main", "File_Main_FilePageExport");
  return button && RibbonElementGetState(button) &&
         RibbonMenuGetItemState(RibbonElementGetMenu(button), "Home_Export_Other");
}

}  // namespace

void SetExportEntry(ExportKind kind, QN_RibbonElement* entry) { exportEntries[kind] = entry; }

std::vector<ExportType> MakeExportTypes() {
  return {
      MakeType(ExportKind::kAccessibleText, u"txt", u"txt", u"IDS_STR_FILTER_ACCESSIBLE", u"ViewACCESSIBLE"),
      MakeType(ExportKind::kXml, u"xml 1.0", u"xml", u"IDS_STR_FILTER_XML", u"ViewXML"),
  };
}

bool IsOffered(const ExportType& type) {
  const auto entry = exportEntries.find(type.kind);
  return entry == exportEntries.end() || RibbonElementGetState(entry->second) || IsInFileMenu();
}

}  // namespace accessibility_plugin
