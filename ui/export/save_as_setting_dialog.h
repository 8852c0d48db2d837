// The dialog for the file that a document is exported to.
#pragma once

#include "platform/windows/file_dialog.h"
#include "ui/export/export_type.h"

namespace accessibility_plugin {

/// The system's dialog with a check box for opening the file afterwards. Each click on the box is stored at once.
class CSaveAsSettingDlg : public CFileDialog {
 public:
  CSaveAsSettingDlg(const ExportTypeEntry& type, const std::u16string& folder, const std::u16string& fileName,
                    CWnd* parent);

  void OnTypeChange() override;
  void OnItemSelected(DWORD control, DWORD item) override;
  void OnCheckButtonToggled(DWORD control, bool checked) override;

 private:
  const ExportTypeEntry& type_;
  const std::u16string folder_;
  std::u16string filter_;
};

}  // namespace accessibility_plugin
