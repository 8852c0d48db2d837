// The accessibility check of a document, and what it found.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/check/check_results_provide.h"
#include "platform/interface/types.h"

namespace lumarch {

enum RuleState : uint32_t {
  kRulePassed = 1,
  kRuleFailed = 2,
  kRuleNeedsManualCheck = 3,
  /// Not part of the run.
  kRuleSkipped = 4,
  // Decided by the user.
  kRulePassedManually = 5,
  kRuleFailedManually = 6,
};

/// One finding of the host's validator, released with its last owner.
using FeedbackItem = std::shared_ptr<QPD_ValidatorFeedbackItem>;

/// The results of a run: for each rule its state and its findings. They outlive the checker. Questions about a rule
/// that is not part of the run are answered neutrally, changes to it are ignored.
class IPDF_CheckResults {
 public:
  virtual ~IPDF_CheckResults() = default;

  virtual uint32_t GetRuleStatus(uint32_t ruleId) = 0;
  virtual void SetRuleStatus(uint32_t ruleId, uint32_t state) = 0;
  /// Takes over what another run found for the rule, even when the rule was not part of this run.
  virtual void CopyRuleResult(uint32_t ruleId, const std::shared_ptr<IPDF_CheckResults>& other) = 0;
  virtual uint32_t GetRuleItemCount(uint32_t ruleId) = 0;
  /// Empty when out of range.
  virtual FeedbackItem GetRuleItem(uint32_t ruleId, uint32_t index) = 0;
  virtual void RemoveRuleItem(uint32_t ruleId, uint32_t index) = 0;
  /// False until all findings were collected, and for a run that was cancelled.
  virtual bool IsComplete() = 0;
  /// Writes the HTML report into the file, which stays the caller's. False unless all of it was written; results that
  /// are not complete have none.
  virtual bool WriteCheckReport(QS_FileAccess* file) = 0;
};

/// One run: `Prepare`, `CheckPage` for each page, `CollectResults`. `CheckDocument` does all three.
class IPDF_Check {
 public:
  virtual ~IPDF_Check() = default;

  /// Empty when there is nothing to check.
  virtual std::shared_ptr<IPDF_CheckResults> CheckDocument(
      const std::vector<uint32_t>& ruleIds, const std::shared_ptr<_qpd_progress_callbacks_>& progress) = 0;
  /// Runs the document-wide rules and gathers the findings. `progress` may be empty; it may also cancel.
  virtual std::shared_ptr<IPDF_CheckResults> CollectResults(
      const std::shared_ptr<_qpd_progress_callbacks_>& progress) = 0;
  /// The page must be parsed.
  virtual bool CheckPage(QPD_Dictionary* pageDict, QPD_Page* page) = 0;
  /// Starts a run for these rules; false, with nothing changed, without rules or document.
  virtual bool Prepare(const std::vector<uint32_t>& ruleIds) = 0;
};

/// `provider` gives the texts of the report; without one there is none.
std::unique_ptr<IPDF_Check> CreateCheck(QPD_Document* document, std::shared_ptr<IPDF_CheckResultsProvide> provider);

}  // namespace lumarch
