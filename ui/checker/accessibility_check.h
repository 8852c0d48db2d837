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

  /// Checks the active document as the user's stored options say, or those of the step. Where they ask for it and
  /// `showDialog` allows it, the user sees them first.
  CheckResult Check(bool showDialog, ActionParameters* step = nullptr);
  /// Checks under a progress bar, writes the report and brings up the panel. Fails also when the report does.
  CheckResult CheckAndShow(const CCheckOption& options);
  /// Checks the options' document. The results are stored; the report is a step of its own. Progress shows in the range
  /// of a bar that somebody else owns, or without one in a bar of its own.
  CheckResult RunCheck(const CCheckOption& options, const ProgressBinding* range = nullptr);

  // These look at a checked document again with the options that its last check ran with. Panel, report and the copy of
  // the report in the document follow together.
  /// After an edit: at all rules that are not skipped. Progress shows in the range of a bar that somebody else owns, or
  /// nowhere.
  void CheckAgain(QN_Document* document, const ProgressBinding* range = nullptr);
  /// At some rules, and leaves all others. Nothing happens unless the stored options select one of them; those that
  /// they don't are skipped then.
  void CheckRulesAgain(QN_Document* document, std::span<const CheckRule> rules);

  /// What the user says of a rule. Panel and report follow here, too.
  void SetRuleState(QN_Document* document, const CheckRule& rule, uint32_t state);

  /// Writes the report of the stored results and attaches it to the document, as the options ask. False when there are
  /// no results, and when the report could not be written or attached. One that is not written leaves an older report
  /// untouched.
  bool AttachReport(const CCheckOption& options);

  /// Shows the report of the active document's last check in its panel; without one the user picks a report file.
  void ShowReport();

  /// Empty when the document was never checked.
  std::shared_ptr<lumarch::IPDF_CheckResults> GetResults(QN_Document* document) const;
  /// The document had a structure at its last full check.
  bool HadTagTree(QN_Document* document) const;

 private:
  /// A run that stores nothing. `results` is set only when it is done.
  CheckResult Examine(CCheckOption options, const ProgressBinding* range,
                      std::shared_ptr<lumarch::IPDF_CheckResults>& results);

  /// Writes it where it was written before, and renews its copy in the document, without a question.
  void RenewReport(QN_Document* document);

  std::shared_ptr<lumarch::IPDF_CheckResultsProvide> provider_;
};

}  // namespace accessibility_plugin
