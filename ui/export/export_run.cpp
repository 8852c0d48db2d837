#include "ui/export/export_run.h"

#include "common/dialogs/progress_bar.h"
#include "common/dialogs/remembered_question.h"
#include "common/document_access.h"
#include "common/new_files.h"
#include "common/preferences.h"
#include "common/translation.h"
#include "engine/document/document_record.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "platform/interface/drawing.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/struct_tree.h"
#include "ui/export/text_export_callback.h"
#include "ui/export/xml_export_callback.h"

namespace accessibility_plugin {

using lumarch::ExportKind;
using lumarch::ExportStepResult;

namespace {

bool HasStructure(QPD_Document* document) {
  return HostHolder<StructTreeRelease>(StructTreeFromDocument(document, 0)) != nullptr;
}

/// A document without tags is tagged for the export, which changes it.
bool MayBeExportedToXml(QN_Document* document) {
  QPD_Document* pdf = DocumentGetPDFDocument(document);
  return !PDFDocumentIsRestricted(pdf) && DocumentGetRestrictionState(document) != kRestrictedFromReading &&
         (HasStructure(pdf) || DocumentHasPermission(document, kPermissionModify)) &&
         DocumentCheckPermission(document, 1, 1, 0) == 0;
}

/// Asks whether the document may be tagged, unless the user wants to be asked no more.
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

bool RunSteps(lumarch::IPDF_QXExports& exports, void* handle, const ProgressBar& bar) {
  ExportStepResult result = ExportStepResult::kGoesOn;
  while (result == ExportStepResult::kGoesOn) {
    if (!bar.GoesOn()) {
      ProgressBarAcknowledgeCancel(bar.GetHandle(), 1);
      return false;
    }
    result = exports.ExportStep(handle);
  }
  return result == ExportStepResult::kFinished;
}

}  // namespace

bool RunExport(const ExportType& type, const std::u16string& path) {
  QN_Document* document = AppGetActiveDocument();
  if (!document) return false;
  QPD_Document* pdf = DocumentGetPDFDocument(document);
  const bool isXml = type.kind == ExportKind::kXml;
  if (isXml && !MayBeExportedToXml(document)) {
    ShowMessage({.text = Translate(u"IDS_STR_PERMISSIONS")});
    return false;
  }
  const lumarch::DocumentReference open(pdf);
  if (isXml && !HasStructure(pdf) && !ConfirmTagging()) return false;
  if (!open) return false;

  ProgressBar bar(pdf, ProgressBar::kConversion);
  bar.SetText(Translate(u"IDS_PROGRESSTXT_PRE") + type.name);
  if (!bar.Update()) return false;

  NewFiles files;
  QXExport_AccessibilityText textCallback(path, bar.GetHandle(), files);
  QXExport_XML xmlCallback(path, document, bar.GetHandle(), files);
  const HostHolder<PauseDestroy> pause(isXml ? PauseNew(pdf, 3) : nullptr);
  const std::unique_ptr<lumarch::IPDF_QXExports> exports = lumarch::CreateExports(type.kind, pdf);
  exports->SetTextCallback(&textCallback);
  exports->SetXmlCallback(&xmlCallback);
  return RunSteps(*exports, pause, bar) && files.Commit();
}

}  // namespace accessibility_plugin
