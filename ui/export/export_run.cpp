/*
 * Exports the active document step by step under a progress bar that can cancel the run. RunExport
 * settles rights and consent first, then sets up the callbacks for the output and lets RunSteps
 * drive the engine until it reports an end. New files are gathered during the run and committed
 * only when it has finished. The result is true only for a complete export, without lost pictures
 * or a damaged page.
 */
#include "ui/export/export_run.h"

#include "common/dialogs/progress_bar.h"
#include "common/dialogs/remembered_question.h"
#include "common/document_access.h"
#include "common/new_files.h"
#include "common/preferences.h"
#include "common/translation.h"
#include "engine/document/document_record.h"
#include "engine/export/structured_text.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "platform/interface/drawing.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/permissions.h"
#include "platform/interface/string_helpers.h"
#include "ui/export/text_export_callback.h"
#include "ui/export/xml_export_callback.h"

namespace accessibility_plugin {

using lumarch::ExportKind;
using lumarch::ExportStepResult;

namespace {

// A result of 0 from the permission check means that the export is granted.
bool HasExportRight(QN_Document* document) { return document && DocumentCheckPermission(document, 1, 1, 0) == 0; }

/// True when the document may be exported, and also changed when the export has to tag it first.
bool CheckExportPermission(QN_Document* document, bool needsTags) {
  // The right to modify matters only when tags have to be added. A tagged document that may not be
  // changed can still be exported.
  return !PDFDocumentIsRestricted(DocumentGetPDFDocument(document)) &&
         DocumentGetRestrictionState(document) != kRestrictedFromReading &&
         (!needsTags || DocumentHasPermission(document, kPermissionModify)) && HasExportRight(document);
}

/// Asks whether the document may be tagged, unless the user does not want to be asked.
bool ConfirmTagging() {
  return Confirm({.message = {.text = Translate(u"IDS_STR_TAGGEDPROMPT"),
                              .part = Message::kNotice,
                              .buttons = kButtonsOkCancel,
                              .icon = kIconQuestion},
                  .checkBox = u"IDS_STR_DONT_SHOW",
                  .section = kConversionPreferences,
                  .key = u"ShowTagTip",
                  .meaning = RememberedQuestion::kAsks,
                  .stored = RememberedQuestion::kWithConsent,
                  .consentsUnattended = true});
}

ExportStepResult RunSteps(lumarch::IPDF_QXExports& exports, void* handle, const ProgressBar& bar) {
  ExportStepResult result = ExportStepResult::kGoesOn;
  while (result == ExportStepResult::kGoesOn) {
    // The bar is asked before each step, the first one included. A cancel therefore takes effect
    // between two steps and not within one.
    if (!bar.GoesOn()) {
      ProgressBarAcknowledgeCancel(bar.GetHandle(), 1);
      return ExportStepResult::kCancelled;
    }
    result = exports.ExportStep(handle);
  }
  return result;
}

}  // namespace

bool CheckExportRight(QN_Document* document) {
  // A null document has no right either, so it leads to the same message.
  if (HasExportRight(document)) return true;
  ShowMessage({.text = Translate(u"IDS_WARNING_NOPERMISSION")});
  return false;
}

bool RunExport(const ExportTypeEntry& type, const std::u16string& path) {
  QN_Document* document = AppGetActiveDocument();
  if (!document) return false;
  QPD_Document* pdf = DocumentGetPDFDocument(document);
  const bool isXml = type.kind == ExportKind::kXml;
  // Only XML depends on tags, so an export as text skips this test and the question about tagging.
  const bool needsTags = isXml && lumarch::NeedsTags(pdf);
  if (isXml && !CheckExportPermission(document, needsTags)) {
    ShowMessage({.text = Translate(u"IDS_STR_PERMISSIONS")});
    return false;
  }
  // The question below may stay open for long. The reference, made before it and tested after it,
  // tells whether pdf can still be used.
  const lumarch::DocumentReference open(pdf);
  if (needsTags && !ConfirmTagging()) return false;
  if (!open) return false;

  ProgressBar bar(pdf, ProgressBar::kConversion);
  bar.SetText(Translate(u"IDS_PROGRESSTXT_PRE") + type.name);
  if (!bar.Update()) return false;

  // The order of these objects matters: the callbacks are given the bar and the files, and the
  // engine gets pointers to the callbacks. They are destroyed in reverse, so each one goes before
  // those it was given.
  NewFiles files;
  QXExport_AccessibilityText textCallback(path, bar, files);
  QXExport_XML xmlCallback(path, document, bar, files);
  const HostHolder<PauseDestroy> pause(isXml ? PauseNew(pdf, 3) : nullptr);
  const std::unique_ptr<lumarch::IPDF_QXExports> exports = lumarch::CreateExports(type.kind, pdf);
  exports->SetTextCallback(&textCallback);
  exports->SetXmlCallback(&xmlCallback);
  const ExportStepResult result = RunSteps(*exports, pause, bar);
  // Commit is reached only after a finished run. When it fails, the whole export counts as failed.
  const bool isDone = result == ExportStepResult::kFinished && files.Commit();
  const auto tell = [](const char16_t* key, const std::u16string& place) {
    ShowMessage({.text = FormatWString(Translate(key).c_str(), place.c_str())});
  };
  // After a cancel GoesOn is false, so the user gets no message about a failure that he caused
  // himself.
  if (!isDone && bar.GoesOn()) tell(u"IDS_STR_EXPORT_FAILED", path);
  if (!isDone) return false;
  if (!xmlCallback.GetRefusedFolder().empty()) tell(u"IDS_STR_PICTURES_LOST", xmlCallback.GetRefusedFolder());
  const int damagedPage = exports->GetDamagedPage();
  // The index counts from 0 and is negative when no page is damaged. Index 4 is shown to the user
  // as page 5.
  if (damagedPage >= 0)
    ShowMessage({.text = FormatWString(Translate(u"IDS_STR_EXPORT_DAMAGED").c_str(), damagedPage + 1)});
  // The files are committed by now, so false here means an incomplete export and not that nothing
  // was written.
  return damagedPage < 0 && !xmlCallback.LacksPictures();
}

}  // namespace accessibility_plugin
