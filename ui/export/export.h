// Export of documents as accessible text and as XML: the commands and the types in the host's Save As.
#pragma once

#include <memory>

#include "engine/export/exports.h"

namespace accessibility_plugin {

class CExport_SaveAsTypeHander;

/// Makes the handler of both types and registers it with the host.
std::shared_ptr<CExport_SaveAsTypeHander> CreateSaveAsTypeHandler();

/// Exports the active document to a file that the user chooses. False when nothing was exported.
bool ExportDocument(lumarch::ExportKind kind);

}  // namespace accessibility_plugin
