/*
 * Chooses the path of a check's report, writes the file and attaches it to the document.
 * AttachReport does this in order, since the attachment is made from the written file, and notes
 * the path and the attachment in the document's LastCheck. RenewReport reads these notes to repeat
 * the work without questions.
 */
#include "ui/checker/report_file.h"

#include "common/dialogs/remembered_question.h"
#include "common/document_access.h"
#include "common/new_files.h"
#include "common/preferences.h"
#include "common/translation.h"
#include "platform/interface/application.h"
#include "platform/interface/application_extension.h"
#include "platform/interface/document.h"
#include "platform/interface/permissions.h"
#include "platform/interface/string_helpers.h"
#include "platform/windows/files.h"
#include "platform/windows/shell.h"
#include "ui/checker/accessibility_check.h"
#include "ui/checker/last_check.h"

namespace accessibility_plugin {

namespace {

/// Makes the checked document the active one for a scope, since attachments go to the active document.
class ActiveDocumentScope {
 public:
  // The initializer notes the active document before Activate changes it.
  explicit ActiveDocumentScope(QN_Document* document) : before_(GetActivePdfDocument()) { Activate(document); }
  ~ActiveDocumentScope() {
    // The document that was active may have been closed meanwhile, so its window is looked up
    // afresh instead of being kept.
    if (before_) Activate(FindShownDocument(before_.Get()));
  }
  ActiveDocumentScope(const ActiveDocumentScope&) = delete;
  ActiveDocumentScope& operator=(const ActiveDocumentScope&) = delete;

 private:
  static void Activate(QN_Document* document) {
    if (document != AppGetActiveDocument()) AppSetActiveDocument(document);
  }

  const lumarch::DocumentReference before_;
};

/// Asks whether an attachment of the same name may be replaced, unless the user does not want to be asked.
bool MayReplaceAttachment() {
  return Confirm({.message = {.text = Translate(u"IDS_STR_ATTREPORT_TIP"),
                              .part = Message::kNotice,
                              .buttons = kButtonsYesNo,
                              .icon = kIconQuestion,
                              .title = Translate(u"IDS_STR_ACCREPORT_RIBBON_TITTLE")},
                  .checkBox = u"IDS_STR_ATTREPORT_SHOWTIP",
                  .section = kReportPreferences,
                  .key = u"bAttachTip",
                  .meaning = RememberedQuestion::kAsksNoMore,
                  .stored = RememberedQuestion::kAlways});
}

}  // namespace

std::u16string GetDocumentsFolder() {
  // Zeroed, so that the result is an empty text when the call writes nothing.
  char16_t folder[MAX_PATH] = {};
  SHGetFolderPathW(nullptr, CSIDL_PERSONAL, 0, 0, folder);
  return folder;
}

std::u16string GetReportPath(const CCheckOption& options) {
  // An unattended run passes the complete path of the file in `reportFolder`, as RenewReport does,
  // so nothing is added to it.
  if (options.unattended) return options.reportFolder;
  std::u16string folder = options.reportFolder.empty() ? GetDocumentsFolder() : options.reportFolder;
  // The folder may come with or without its last backslash: "D:\Reports" and a document named
  // "a.pdf" give "D:\Reports\a.pdf.accreport.html".
  if (!folder.ends_with(u'\\')) folder += u'\\';
  return folder + HostText(DocumentGetName, options.document) + u".accreport.html";
}

bool WriteReport(lumarch::IPDF_CheckResults& results, const std::u16string& path) {
  NewFiles files;
  QS_FileAccess* file = files.Open(path);
  return file && results.WriteCheckReport(file) && files.Commit();
}

void TellOfUnwrittenReport(const std::u16string& path) {
  ShowMessage({.text = FormatWString(Translate(u"IDS_STR_GENERATE_REPORT_FAILED").c_str(), path.c_str()),
               .icon = kIconWarning});
}

// True also when no report was wanted, the document may not be changed or the user declines to
// replace the attachment. False means that there are no results, or that writing or attaching
// failed.
bool CAccessibilityCheck::AttachReport(const CCheckOption& options) {
  if (!options.createReport) return true;
  const auto results = GetResults(options.document);
  if (!results) return false;
  // `last` lies in the document's record, so it may be used only while this reference is not null.
  const lumarch::DocumentReference document(DocumentGetPDFDocument(options.document));
  const std::u16string path = GetReportPath(options);
  auto& last = lumarch::DocumentRecord::Of(document.Get()).Part<LastCheck>();
  // Noted before the writing, so that a later renewal knows the path even when this attempt fails.
  last.reportPath = path;
  if (!WriteReport(*results, path)) {
    if (!options.unattended) TellOfUnwrittenReport(path);
    return false;
  }
  if (!options.attachReport) return true;
  if (!DocumentHasPermission(options.document, kPermissionModify) || DocumentIsModifyLocked(options.document)) {
    if (!options.unattended) ShowMessage({.text = Translate(u"IDS_STR_ATTREPORT_ERRPORTIP"), .part = Message::kNotice});
    return true;
  }
  const ActiveDocumentScope scope(options.document);
  const std::string name = WideToUtf8(PathFindFileNameW(path.c_str()));
  // Cleared before the question: when the user declines, it stays false, and RenewReport then
  // writes only the file.
  last.isReportAttached = false;
  // The document is tested after the question, because it can be closed while the box is open.
  // `last` must not be touched then.
  if (AppExtHasAttachment(name.c_str()) && !options.unattended && (!MayReplaceAttachment() || !document)) return true;
  last.isReportAttached = AppExtAttachFile(path.c_str(), u"", 0);
  if (last.isReportAttached) return true;
  if (!options.unattended) ShowMessage({.text = Translate(u"IDS_STR_FILE_NOTEXIST")});
  return false;
}

// The document must have had a full check: its LastCheck is used without a test for null.
void CAccessibilityCheck::RenewReport(QN_Document* document) {
  const LastCheck& last = *lumarch::FindDocumentPart<LastCheck>(DocumentGetPDFDocument(document));
  CCheckOption options = last.options;
  options.document = document;
  options.attachReport = last.isReportAttached;
  // Keeps the report at its old path even if the document has another name by now.
  options.reportFolder = last.reportPath;
  options.unattended = true;
  if (!AttachReport(options)) TellOfUnwrittenReport(options.reportFolder);
}

}  // namespace accessibility_plugin
