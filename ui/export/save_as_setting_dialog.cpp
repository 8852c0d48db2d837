/*
 * Fits the system's file dialog to one export type. The constructor sets up the filter, the start
 * folder and the check box, and the overrides then answer the dialog's events. The choice in the
 * check box is kept in the preferences through CExport_SaveAsTypeHander, not in this object. The
 * type is held by reference and must outlive the dialog.
 */
#include "ui/export/save_as_setting_dialog.h"

#include <algorithm>

#include "common/translation.h"
#include "platform/interface/application.h"
#include "ui/export/save_as_type_handler.h"

namespace accessibility_plugin {

namespace {

constexpr DWORD kViewAfterSave = 2019;
/// The number of the host's own control for settings of accessible text.
constexpr DWORD kHostSettings = 1270;
constexpr int kExportDialog = 3;

}  // namespace

CSaveAsSettingDlg::CSaveAsSettingDlg(const ExportTypeEntry& type, const std::u16string& folder,
                                     const std::u16string& fileName, CWnd* parent)
    : CFileDialog(false, type.extension.c_str(), fileName.c_str(), OFN_HIDEREADONLY | OFN_OVERWRITEPROMPT, nullptr,
                  parent),
      type_(type),
      folder_(folder),
      filter_(type.filter + u'\0') {
  // The name and the pattern each end with a NUL.
  std::ranges::replace(filter_, u'|', u'\0');
  // The NUL added to the filter and the one from c_str() together end the list. The dialog keeps
  // only pointers, so filter_ and folder_ are members and must not change while it is open.
  m_ofn.lpstrFilter = filter_.c_str();
  if (!folder_.empty()) m_ofn.lpstrInitialDir = folder_.c_str();
  GetIFileDialogCustomize()->AddCheckButton(kViewAfterSave, Translate(u"IDS_CHECKVIEW_TITLE").c_str(), true);
  AppInitFileDialog(this, kExportDialog);
}

void CSaveAsSettingDlg::OnTypeChange() {
  IFileDialogCustomize* controls = GetIFileDialogCustomize();
  // The box was created ticked; this replaces that with the stored choice.
  controls->SetCheckButtonState(kViewAfterSave, CExport_SaveAsTypeHander::GetViewAfterSave(type_));
  const bool hasHostSettings = type_.kind == lumarch::ExportKind::kAccessibleText;
  controls->SetControlState(kHostSettings, hasHostSettings ? CDCS_ENABLEDVISIBLE : CDCS_INACTIVE);
}

void CSaveAsSettingDlg::OnItemSelected(DWORD control, DWORD item) {
  AppFileDialogItemSelected(GetPathName().c_str(), this, GetIFileDialog(), control, item, kExportDialog,
                            CExport_SaveAsTypeHander::GetViewAfterSave(type_));
}

void CSaveAsSettingDlg::OnCheckButtonToggled(DWORD control, bool checked) {
  if (control == kViewAfterSave) CExport_SaveAsTypeHander::SetViewAfterSave(type_, checked);
}

}  // namespace accessibility_plugin
