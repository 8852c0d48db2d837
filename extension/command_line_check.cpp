/*
 * Opens a PDF by its path, checks it with nobody at the screen, attaches the report, saves and
 * closes. The arguments are tested before the document is opened, and a failed test ends the run
 * with a line on the console. One `Console` lives through the whole run, so every stage can write
 * to it.
 */
#include "extension/command_line_check.h"

#include <cstdio>
#include <string>
#include <string_view>

#include "platform/interface/application.h"
#include "platform/interface/control_characters.h"
#include "platform/interface/document.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/string_helpers.h"
#include "platform/windows/files.h"
#include "platform/windows/machine.h"
#include "ui/checker/accessibility_check.h"

namespace accessibility_plugin {

namespace {

/// The console of whoever started the host. Without one nothing is written.
class Console {
 public:
  Console() {
    // The result is not tested. What counts is whether conout$ can be opened: if not, `stream_`
    // stays null and `Write` does nothing.
    AttachConsole(ATTACH_PARENT_PROCESS);
    freopen_s(&stream_, "conout$", "w+t", stdout);
  }
  ~Console() {
    if (stream_) std::fclose(stream_);
  }
  // A copy would close the same stream a second time.
  Console(const Console&) = delete;
  Console& operator=(const Console&) = delete;

  void Write(const char* line, std::u16string_view path = {}) {
    if (!stream_) return;
    // The path follows the line without a separator, which is why the lines that take one end in a
    // colon.
    std::fprintf(stream_, "%s%s\n", line, WideToUtf8(WithoutControls(path)).c_str());
    // Shows each line at once, while the check may still run for long.
    std::fflush(stream_);
  }

 private:
  std::FILE* stream_ = nullptr;
};

/// Empty for a path without a folder.
std::u16string_view GetFolder(std::u16string_view path) {
  size_t end = path.rfind(u'\\');
  // `out/r.html` gives `out`; `r.html` has neither separator and gives an empty view.
  if (end == path.npos) end = path.rfind(u'/');
  return end == path.npos ? std::u16string_view() : path.substr(0, end);
}

bool HasHtmlSuffix(std::u16string_view path) {
  const size_t dot = path.rfind(u'.');
  // Only what follows the last dot counts, in either case: `a.b.HTML` passes, `report.htm` and
  // `report` do not.
  return dot != path.npos && EqualsNoCase(path.substr(dot + 1), u"html");
}

bool ArePathsUsable(const char16_t* pdfPath, const char16_t* reportPath, Console& console) {
  // Must come first, since the tests below read both strings.
  if (!pdfPath || !reportPath) {
    console.Write("The path is empty, please enter the correct parameters:/checker <PDF Path> <Report Path>");
    return false;
  }
  if (!PathFileExistsW(pdfPath)) {
    console.Write("PDF file does not exist:", pdfPath);
    return false;
  }
  if (!HasHtmlSuffix(reportPath)) {
    console.Write("The suffix of <Report Path> should be \"html\":", reportPath);
    return false;
  }
  // Copied because a view into the path does not end in a null at the folder's end, as the call
  // below needs.
  const std::u16string folder(GetFolder(reportPath));
  if (!folder.empty() && !PathFileExistsW(folder.c_str())) {
    console.Write("Report folder does not exist:", folder);
    return false;
  }
  return true;
}

/// Checks all pages by the rules that the user has chosen, and writes the report.
bool CheckAndReport(QN_Document* document, const char16_t* reportPath) {
  CCheckOption options = LoadCheckOptions();
  options.createReport = true;
  options.allPages = true;
  // Takes the full path of the report file, despite its name.
  options.reportFolder = reportPath;
  options.showProgress = false;
  options.unattended = true;
  options.document = document;
  CAccessibilityCheck check;
  // Each step runs only if the one before it succeeded, so a document without its report attached
  // is not saved here.
  return check.RunCheck(options) == kCheckDone && check.AttachReport(options) && DocumentSave(document, 0, 0, 0, 1);
}

}  // namespace

bool RunCommandLineCheck(const char16_t* pdfPath, const char16_t* password, const char16_t* reportPath) {
  Console console;
  console.Write("Start Accessibility Checker!");
  if (!ArePathsUsable(pdfPath, reportPath, console)) return false;
  const DocumentOpenRequest request{.password = password};
  QN_Document* document = DocumentOpenFromPath(pdfPath, &request);
  if (!document) {
    console.Write("Document cannot be opened!");
    return false;
  }
  AppSetActiveDocument(document);
  // Only a notice: the check still runs and decides the result.
  if (PDFDocumentGetPageCount(DocumentGetPDFDocument(document)) == 0) console.Write("Document has no pages!");
  const bool done = CheckAndReport(document, reportPath);
  DocumentClose(document, 0, 0, 0);
  console.Write(done ? "Finish Accessibility Checker!" : "Failed Accessibility Checker!");
  return done;
}

}  // namespace accessibility_plugin
