// Export of a document as accessible text or as XML, step by step.
#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "platform/interface/records.h"
#include "platform/interface/types.h"

namespace lumarch {

enum class ExportKind : uint32_t { kAccessibleText = 0, kXml = 1 };

/// What a step answers. Only `kGoesOn` asks for another one.
enum class ExportStepResult : uint32_t { kFailed = 0, kGoesOn = 1, kCancelled = 2, kFinished = 3 };

/// What the export to accessible text asks of its caller.
class CallBack_ExportAccessibilityText {
 public:
  /// `percent` goes from 0 to 100. It is shown together with the last status text.
  virtual void SetProgress(int percent) = 0;
  virtual void SetStatusText(std::u16string text) = 0;
  /// Puts one of the export's fixed English phrases into the user's language; others stay as they are.
  virtual void TranslateText(std::u16string& text) = 0;
  /// Opens the file to be written, which the callback closes. Null when it cannot be written: that step fails, and the
  /// next one asks again.
  virtual QS_FileAccess* OpenOutputFile() = 0;
  /// See `AppExtGetExportMode`.
  virtual uint32_t GetExportMode() = 0;
  /// Whether page content is exported in place of the structure tree.
  virtual bool IsIgnoreStructure() = 0;
  /// The fields of a PDF date as `DateTimeGetFields` has them. False for a text that is no date.
  virtual bool ParseDate(const std::string& text, uint16_t (&fields)[8]) = 0;

 protected:
  ~CallBack_ExportAccessibilityText() = default;
};

/// What the export to XML asks of its caller.
class CallBack_XML {
 public:
  /// Called once, when everything is ready to be written. The callback closes the file; null when it cannot be written.
  virtual QS_FileAccess* OpenOutputFile() = 0;
  /// Opens the file for a picture, under the same terms.
  virtual QS_FileAccess* OpenImageFile(const std::u16string& path) = 0;
  static constexpr uint32_t kFinishedPage = 0xFFFFFFFF;
  /// The page that comes next, or `kFinishedPage`.
  virtual void SetProgress(uint32_t page) = 0;
  /// Whether the document may be changed.
  virtual bool CanEdit() = 0;
  // Properties for a document that has none of its own.
  virtual std::u16string GetProducer() = 0;
  virtual void GetAuthorAndTitle(std::u16string& author, std::u16string& title) = 0;
  virtual void GetLocalTime(LocalTimeRecord& time) = 0;
  virtual double GetAvailableMemoryMB() = 0;
  virtual void GetScreenDpi(uint32_t& x, uint32_t& y) = 0;
  /// Tells the user that a picture is left out, because it needs more memory than there is.
  virtual void ReportImageTooBig(uint32_t neededMB) = 0;
  /// The folder for pictures, made when it is missing. Empty when it cannot be had.
  virtual std::u16string GetImageFolder() = 0;
  /// The name of the output file without folder and extension.
  virtual std::u16string GetOutputName() = 0;
  /// Tags a document whose structure leads to no text. Figures keep their alternate texts. False when that cannot be
  /// done.
  virtual bool EnsureTagged() = 0;

 protected:
  ~CallBack_XML() = default;
};

/// One export of one document. All work is done in the steps; what is between them stays with this object.
class IPDF_QXExports {
 public:
  virtual ~IPDF_QXExports() = default;

  /// `handle` may be null. An export to text takes a `QS_CancelCheck`, one to XML a `QPD_Pause` for drawing pages.
  virtual ExportStepResult ExportStep(void* handle) = 0;
  // The caller keeps the callback until the export is destroyed. False when the callback belongs to the other kind of
  // export.
  virtual bool SetTextCallback(CallBack_ExportAccessibilityText*) { return false; }
  virtual bool SetXmlCallback(CallBack_XML*) { return false; }

  /// The first page that has text or pictures which could not be read, so that the file lacks them; -1 without one.
  int GetDamagedPage() const { return damagedPage_; }

 protected:
  void NoteDamagedPage(int pageIndex) {
    if (damagedPage_ < 0) damagedPage_ = pageIndex;
  }

 private:
  int damagedPage_ = -1;
};

std::unique_ptr<IPDF_QXExports> CreateExports(ExportKind kind, QPD_Document* document);

}  // namespace lumarch
