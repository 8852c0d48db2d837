// The full accessibility check.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "common/dialogs/progress.h"
#include "engine/check/check.h"
#include "platform/interface/types.h"
#include "ui/checker/check_option.h"

namespace accessibility_plugin {

enum CheckResult : int {
  kCheckCancelled = -1,
  kCheckFailed = 0,
  kCheckDone = 1,
};

/// Runs the check and keeps the results of each document's last one. A run that was cancelled leaves nothing behind: no
/// results and no report.
class CAccessibilityCheck {
 public:
  CAccessibilityCheck();

  /// Checks the active document as the user's stored options say, under a progress bar.
  CheckResult Check();
  /// Checks the options' document. The results are stored; the report is a step of its own. Progress shows in the range
  /// of a bar that somebody else owns, or without one in a bar of its own.
  CheckResult RunCheck(CCheckOption options, const ProgressBinding* range = nullptr);
  /// Checks the document once more with the stored options and writes its report anew without attaching it. The user
  /// hears only of a report that cannot be written. With `progress` the check moves that bar through the first four
  /// fifths of its range, and the range begins there afterwards.
  void ReCheck(QN_Document* document, ProgressBinding* progress);
  /// The results for these rules alone, which are not stored; empty when there is nothing to check.
  std::shared_ptr<lumarch::IPDF_CheckResults> CheckDocumentRules(
      QN_Document* document, const std::vector<uint32_t>& ruleIds,
      const std::shared_ptr<_qpd_progress_callbacks_>& progress);

  /// Writes the report of the stored results and attaches it to the document, as the options ask. False when there are
  /// no results, and when the report could not be written or attached. One that is not written leaves an older report
  /// untouched.
  bool AttachReport(const CCheckOption& options);

  /// Shows the report of the active document's last check in its panel; without one the user picks a report file.
  void ShowReport();

  /// Empty when the document was never checked.
  std::shared_ptr<lumarch::IPDF_CheckResults> GetResults(QN_Document* document) const;
  void StoreResults(QN_Document* document, std::shared_ptr<lumarch::IPDF_CheckResults> results);

 private:
  std::shared_ptr<lumarch::IPDF_CheckResultsProvide> provider_;
};

}  // namespace accessibility_plugin
