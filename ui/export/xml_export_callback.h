// What the export to XML asks of the plug-in.
#pragma once

#include "common/dialogs/progress_bar.h"
#include "common/new_files.h"
#include "engine/export/exports.h"

namespace accessibility_plugin {

/// Gives the export its files, the progress bar, facts about the user and the machine, and tags for a document that has
/// none.
class QXExport_XML : public lumarch::CallBack_XML {
 public:
  /// The bar and the files must outlive the callback.
  QXExport_XML(std::u16string path, QN_Document* document, ProgressBar& bar, NewFiles& files)
      : path_(std::move(path)), document_(document), bar_(bar), files_(files) {}

  QS_FileAccess* OpenOutputFile() override { return files_.Open(path_); }
  QS_FileAccess* OpenImageFile(const std::u16string& path) override;
  void SetProgress(uint32_t page) override;
  bool CanEdit() override;
  std::u16string GetProducer() override;
  void GetAuthorAndTitle(std::u16string& author, std::u16string& title) override;
  void GetLocalTime(LocalTimeRecord& time) override;
  double GetAvailableMemoryMB() override;
  void GetScreenDpi(uint32_t& x, uint32_t& y) override;
  void ReportImageTooBig(uint32_t neededMB) override;
  std::u16string GetImageFolder() override;
  std::u16string GetOutputName() override;
  bool EnsureTagged() override;

  /// The folder that pictures could not be written to; empty when there was none.
  const std::u16string& GetRefusedFolder() const { return refusedFolder_; }
  /// True when pictures were left out, because of the refused folder or because they are too big.
  bool LacksPictures() const { return hasTooBig_ || !refusedFolder_.empty(); }

 private:
  const std::u16string path_;
  QN_Document* document_;
  ProgressBar& bar_;
  NewFiles& files_;
  std::u16string refusedFolder_;
  bool hasTooBig_ = false;
};

}  // namespace accessibility_plugin
