// One export of the active document.
#pragma once

#include <string>

#include "ui/export/export_type.h"

namespace accessibility_plugin {

/// False, with a message, without a document and when its rights management forbids exports.
bool CheckExportRight(QN_Document* document);

/// Exports to the path, under a progress bar. The file that is there stays until the export is complete. False when it
/// was cancelled, or was refused or failed, which the user is told.
bool RunExport(const ExportTypeEntry& type, const std::u16string& path);

}  // namespace accessibility_plugin
