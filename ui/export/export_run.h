// One export of the active document.
#pragma once

#include <string>

#include "ui/export/export_type.h"

namespace accessibility_plugin {

/// Exports to the path, under a progress bar. The file that is there stays until the export is complete. False when it
/// was cancelled, refused or failed.
bool RunExport(const ExportType& type, const std::u16string& path);

}  // namespace accessibility_plugin
