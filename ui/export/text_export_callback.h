// What the export to accessible text asks of the plug-in.
#pragma once

#include "common/dialogs/progress_bar.h"
#include "common/new_files.h"
#include "engine/export/exports.h"

namespace accessibility_plugin {

/// Gives the export its file, the progress bar, the host's settings, and its phrases in the user's language.
class QXExport_AccessibilityText : public lumarch::CallBack_ExportAccessibilityText {
 public:
  /// The bar and the files must outlive the callback.
  QXExport_AccessibilityText(std::u16string path, ProgressBar& bar, NewFiles& files)
      : path_(std::move(path)), bar_(bar), files_(files) {}

  void SetProgress(int percent) override;
  void SetStatusText(std::u16string text) override { status_ = std::move(text); }
  void TranslateText(std::u16string& text) override;
  QS_FileAccess* OpenOutputFile() override { return files_.Open(path_); }
  uint32_t GetExportMode() override;
  bool IsIgnoreStructure() override;
  bool ParseDate(const std::string& text, uint16_t (&fields)[8]) override;

 private:
  const std::u16string path_;
  ProgressBar& bar_;
  NewFiles& files_;
  std::u16string status_;
};

}  // namespace accessibility_plugin
