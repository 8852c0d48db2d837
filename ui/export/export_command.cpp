/*
 * Leads an export from the command to the handler that carries it out: the right is checked, a
 * file is chosen in a dialog, and the handler gets the type and the path. A refusal or a cancel at
 * one stage returns false and keeps the later ones from running.
 */
#include "common/dialogs/messages.h"
#include "common/open_files.h"
#include "common/translation.h"
#include "core/application.h"
#include "engine/document/document_record.h"
#include "platform/interface/application.h"
#include "platform/interface/application_extension.h"
#include "platform/interface/document.h"
#include "platform/interface/string_helpers.h"
#include "platform/windows/files.h"
#include "ui/export/export.h"
#include "ui/export/export_run.h"
#include "ui/export/save_as_setting_dialog.h"
#include "ui/export/save_as_type_handler.h"

namespace accessibility_plugin {

namespace {

/// The document's name with the other extension, cut to the length that the dialog takes.
std::u16string DefaultExportFileName(QN_Document* document, const std::u16string& extension) {
  const std::u16string path = HostText(DocumentGetFilePath, document);
  const std::u16string name = path.empty() ? u"Default" : PathFindFileNameW(path.c_str());
  // MAX_PATH counts the closing null, hence the first 1; the brackets hold the extension and its
  // point. With a MAX_PATH of 260 and the extension txt, 260 - 1 - 4 leaves 255 characters for the
  // name.
  const size_t longest = MAX_PATH - 1 - (extension.size() + 1);
  // Only the last point counts, so report.v2.pdf becomes report.v2.txt. Without a point, rfind
  // returns the largest size_t, and the minimum then keeps the whole name up to the limit.
  return name.substr(0, std::min(name.rfind(u'.'), longest)) + u"." + extension;
}

/// The file that the user chooses; empty when he cancelled.
std::u16string ChooseFile(QN_Document* document, const ExportTypeEntry& type) {
  CSaveAsSettingDlg dialog(type, HostText(AppGetSaveFolder), DefaultExportFileName(document, type.extension),
                           AfxGetMainWnd());
  // OK on the warning opens the dialog again for another choice. Cancel in either place leaves the
  // loop.
  while (dialog.DoModal() == IDOK) {
    if (!IsInUse(dialog.GetPathName())) return dialog.GetPathName();
    const Message question{.text = Translate(u"IDS_FILE_ERROR"), .buttons = kButtonsOkCancel, .icon = kIconWarning};
    if (ShowMessage(question) != kAnswerOk) break;
  }
  return {};
}

bool ExportWithSaveDialog(QN_Document* document, lumarch::ExportKind kind) {
  CExport_SaveAsTypeHander* handler = theApp.GetSaveAsTypeHandler();
  if (!handler || !CExport_SaveAsTypeHander::CanExportDocument(document)) return false;
  const ExportTypeEntry& type = handler->GetType(kind);
  // The reference is made before the dialog opens and tested after it, as the document may be
  // closed in between.
  const lumarch::DocumentReference open(DocumentGetPDFDocument(document));
  const std::u16string path = ChooseFile(document, type);
  return !path.empty() && open && handler->Execute(type, path);
}

}  // namespace

std::shared_ptr<CExport_SaveAsTypeHander> CreateSaveAsTypeHandler() {
  return std::make_shared<CExport_SaveAsTypeHander>();
}

bool ExportDocument(lumarch::ExportKind kind) {
  QN_Document* document = AppGetActiveDocument();
  // The check also fails for a null document, so the dialog function is not reached without one.
  return CheckExportRight(document) && ExportWithSaveDialog(document, kind);
}

}  // namespace accessibility_plugin
