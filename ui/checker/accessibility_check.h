// The full accessibility check.
#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "common/action_parameters.h"
#include "common/dialogs/progress.h"
#include "engine/check/check.h"
#include "platform/interface/types.h"
#include "ui/checker/check_option.h"
#include "ui/checker/rule_catalogue.h"

namespace accessibility_plugin {

enum CheckResult : int {
  kCheckCancelled = -1,
  kCheckFailed = 0,
  kCheckDone = 1,
};

/// Runs the check and keeps the results of each document's last one. A run that was cancelled leaves nothing behind: no
/// results and no report. What the user has decided by hand stays for as long as the rule needs a manual check.
class CAccessibilityCheck {
 public:
  CAccessibilityCheck();

  /// Checks the active document with the options of the step, or without a step with the stored ones. When these ask
  /// for the dialog and `showDialog` allows it, the user can change them first.
  CheckResult Check(bool showDialog, ActionParameters* step = nullptr);
  /// Checks under a progress bar, writes the report and brings up the panel. Fails also when the report cannot be
  /// written.
  CheckResult CheckAndShow(const CCheckOption& options);
  /// Checks the options' document and stores the results, but writes no report. Progress shows in the given range of a
  /// bar, or without one in a new bar.
  CheckResult RunCheck(const CCheckOption& options, const ProgressBinding* range = nullptr);

  // These check a document once more, with the options of its last check. The panel, the report and the copy of the
  // report in the document are brought up to date.
  /// Checks all rules that are not skipped, after an edit. Progress shows in the given range of a bar, or nowhere.
  void CheckAgain(QN_Document* document, const ProgressBinding* range = nullptr);
  /// Checks only the given rules. Does nothing unless the stored options select one of them. Those that are not
  /// selected are skipped then.
  void CheckRulesAgain(QN_Document* document, std::span<const CheckRule> rules);

  /// Stores what the user has decided about a rule, and brings panel and report up to date.
  void SetRuleState(QN_Document* document, const CheckRule& rule, uint32_t state);

  /// Writes the report of the stored results and attaches it to the document, as the options ask. False when there are
  /// no results, and when the report could not be written or attached. An older report stays untouched when the new one
  /// cannot be written.
  bool AttachReport(const CCheckOption& options);

  /// Shows the report of the active document's last check in its panel; without one the user picks a report file.
  void ShowReport();

  /// The results of the last check; empty when the document was never checked.
  std::shared_ptr<lumarch::IPDF_CheckResults> GetResults(QN_Document* document) const;
  /// True when the document still has the structure of its last full check.
  bool HasCheckedTagTree(QN_Document* document) const;

 private:
  /// Runs a check without storing anything. `results` is set only when the check is done.
  CheckResult Examine(CCheckOption options, const ProgressBinding* range,
                      std::shared_ptr<lumarch::IPDF_CheckResults>& results);

  /// Writes the report to the path of the last one, and renews its copy in the document, without a question.
  void RenewReport(QN_Document* document);

  std::shared_ptr<lumarch::IPDF_CheckResultsProvide> provider_;
};

}  // namespace accessibility_plugin
