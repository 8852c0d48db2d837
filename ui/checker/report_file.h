// The files of reports.
#pragma once

#include <string>

#include "engine/check/check.h"
#include "ui/checker/check_option.h"

namespace accessibility_plugin {

/// Where reports go unless the user has chosen a folder.
std::u16string GetDocumentsFolder();

/// Where the report of the options' document goes: named after it, in the chosen folder or among the user's documents.
std::u16string GetReportPath(const CCheckOption& options);

/// Writes the report beside the old one and puts it in its place. One that cannot be written leaves the old one.
bool WriteReport(lumarch::IPDF_CheckResults& results, const std::u16string& path);

void TellOfUnwrittenReport(const std::u16string& path);

}  // namespace accessibility_plugin
