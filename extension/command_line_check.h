// The full check for callers without a user interface.
#pragma once

namespace accessibility_plugin {

/// Checks the file and writes the HTML report, which may be attached to the document. Progress and failures go to the
/// console as fixed English lines. True when the report was written and, with it attached, the document saved.
bool RunCommandLineCheck(const char16_t* pdfPath, const char16_t* password, const char16_t* reportPath);

}  // namespace accessibility_plugin
