// Export is not part of this build: its ribbon entries are there, but disabled, and Save As offers no type of it.
#include "ui/export/export.h"

namespace accessibility_plugin {

bool HasExport() { return false; }
void ExportActiveDocument(ExportKind) {}

std::unique_ptr<CExport_SaveAsTypeHander> CreateSaveAsTypeHandler() { return nullptr; }

ExportTypeEnableTable& ExportTypeEnableTable::Instance() {
  static ExportTypeEnableTable table;
  return table;
}
void ExportTypeEnableTable::SetState(const char*, QN_RibbonElement*) {}
void ExportTypeEnableTable::ResolveStates() {}

}  // namespace accessibility_plugin
