// The commands that tag documents and form fields automatically.
#pragma once

#include <memory>
#include <string>

#include "common/dialogs/progress_bar.h"
#include "engine/check/tag_report_provide.h"
#include "platform/interface/types.h"

namespace accessibility_plugin {

enum class AutoTagMode : int {
  /// Asks before existing tags are replaced, and shows the report afterwards.
  kRibbon = 0,
  kAction = 1,
};

/// The texts of the tag report.
class CAccessibilityAutoTagProvide : public lumarch::IPDF_ResultsProvide {
 public:
  std::u16string GetReportText(uint32_t textId) override;
};

/// Tags documents and form fields. A document that may not be edited is left alone.
class CAccessibilityAutoTag {
 public:
  /// True when the document was tagged and its report written.
  bool AutotagDoc(QN_Document* document, AutoTagMode mode);
  /// Tags the document under a progress bar, without writing a report.
  bool AutoTagWithProgress(QPD_Document* document);
  /// Tags the document of the bar, and moves the bar up to `limit`.
  bool AutoTagWithin(const ProgressBar& bar, int limit);

  /// Tags the form fields of a document that has tags. True when no field lacks one afterwards.
  bool AutoTagFormFields(QN_Document* document);
  bool CanAutoTagFormFields(QN_Document* document);

 private:
  bool TagDocumentWithReport(const ProgressBar& bar, const std::u16string& reportPath);

  std::shared_ptr<CAccessibilityAutoTagProvide> provider_ = std::make_shared<CAccessibilityAutoTagProvide>();
};

}  // namespace accessibility_plugin
