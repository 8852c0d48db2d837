// One export of the active document.
#pragma once

#include <string>

#include "ui/export/export_type.h"

namespace accessibility_plugin {

/// True when the document may be exported. Tells the user when there is no document, or its rights management forbids
/// it.
bool CheckExportRight(QN_Document* document);

/// Exports to the path, under a progress bar. An existing file stays until the export is complete. False when the
/// export was cancelled, was refused or has failed; the user is told of the last two.
bool RunExport(const ExportTypeEntry& type, const std::u16string& path);

}  // namespace accessibility_plugin
