/*
 * Decides whether a type is offered by asking the ribbon: first the type's own entry, then the
 * host's item in the File menu.
 */
#include "ui/export/export_type_enable_table.h"

#include "platform/interface/application.h"
#include "platform/interface/ribbon.h"

namespace accessibility_plugin {

namespace {

bool IsInFileMenu() {
  QN_RibbonElement* button =
      RibbonBarFindElement(AppGetRibbonBar(0), "Ribbon_Category_File", "FILE_Panel_Main", "File_Main_FilePageExport");
  return button && RibbonElementGetState(button) &&
         RibbonMenuGetItemState(RibbonElementGetMenu(button), "Home_Export_Other");
}

}  // namespace

ExportTypeEnableTable& ExportTypeEnableTable::Instance() {
  static ExportTypeEnableTable table;
  return table;
}

bool ExportTypeEnableTable::IsEnabled(lumarch::ExportKind kind) const {
  const auto entry = entries_.find(kind);
  // A type for which SetState was not called counts as enabled. The File menu is searched only
  // when the type's entry is disabled.
  return entry == entries_.end() || RibbonElementGetState(entry->second) || IsInFileMenu();
}

}  // namespace accessibility_plugin
