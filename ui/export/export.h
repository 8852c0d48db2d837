// Export of documents as accessible text and as XML.
#pragma once

#include <memory>

#include "platform/interface/types.h"

namespace accessibility_plugin {

enum class ExportKind { kAccessibleText = 0, kXml = 1 };

/// False while this build has no export: its ribbon entries are disabled then.
bool HasExport();
/// Exports the active document through the save dialog.
void ExportActiveDocument(ExportKind kind);

/// The plug-in's types in the host's Save As.
class CExport_SaveAsTypeHander {
 public:
  virtual ~CExport_SaveAsTypeHander() = default;
};
/// Makes the handler and registers it with the host; null while this build has no export.
std::unique_ptr<CExport_SaveAsTypeHander> CreateSaveAsTypeHandler();

/// Knows the ribbon entries of the export types and whether they are enabled.
class ExportTypeEnableTable {
 public:
  static ExportTypeEnableTable& Instance();

  void SetState(const char* name, QN_RibbonElement* element);
  /// Asks the host for the state of each entry that is not known yet.
  void ResolveStates();
};

}  // namespace accessibility_plugin
