// Where the reports of a document are written.
#pragma once

#include <string>

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// The report of the document in the folder; without a folder, among the user's documents.
std::u16string GetReportFilePath(std::u16string folder, QN_Document* document);

}  // namespace accessibility_plugin
