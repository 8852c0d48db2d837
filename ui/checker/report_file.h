// The files of reports.
#pragma once

#include <string>

#include "engine/check/check.h"
#include "ui/checker/check_option.h"

namespace accessibility_plugin {

/// The folder of the user's documents, where reports go unless the user has chosen another one.
std::u16string GetDocumentsFolder();

/// The path of a report. It is named after the options' document, and lies in the chosen folder or among the user's
/// documents.
std::u16string GetReportPath(const CCheckOption& options);

/// Writes the report beside the old one and puts it in its place. The old report stays when the new one cannot be
/// written.
bool WriteReport(lumarch::IPDF_CheckResults& results, const std::u16string& path);

void TellOfUnwrittenReport(const std::u16string& path);

}  // namespace accessibility_plugin
