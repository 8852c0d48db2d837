// The results of one run of the checker.
#pragma once

#include <map>
#include <memory>
#include <vector>

#include "engine/check/check.h"

namespace lumarch {

/// What a run found for one rule.
struct ACCESSCHECKDATA {
  std::vector<FeedbackItem> items;
  uint32_t state = kRulePassed;
};

/// The results of a run, by rule id.
using AccessCheckDataMap = std::map<uint32_t, ACCESSCHECKDATA>;

/// The checker fills it. Every rule of the run has passed until a finding says otherwise.
class CPDF_CheckResults : public IPDF_CheckResults {
 public:
  CPDF_CheckResults(QPD_Document* document, std::shared_ptr<IPDF_CheckResultsProvide> provider,
                    const std::vector<uint32_t>& ruleIds);

  uint32_t GetRuleStatus(uint32_t ruleId) override;
  void SetRuleStatus(uint32_t ruleId, uint32_t state) override;
  void CopyRuleResult(uint32_t ruleId, const std::shared_ptr<IPDF_CheckResults>& other) override;
  uint32_t GetRuleItemCount(uint32_t ruleId) override;
  FeedbackItem GetRuleItem(uint32_t ruleId, uint32_t index) override;
  void RemoveRuleItem(uint32_t ruleId, uint32_t index) override;
  bool IsComplete() override { return complete_; }
  bool WriteCheckReport(QS_FileAccess* file) override;

  /// Files a finding under its rule; one of a rule that is not part of the run is dropped.
  void Add(FeedbackItem item);
  void SetComplete(bool complete) { complete_ = complete; }

 private:
  /// Null for a rule that is not part of the run.
  ACCESSCHECKDATA* Find(uint32_t ruleId);

  QPD_Document* document_;
  std::shared_ptr<IPDF_CheckResultsProvide> provider_;
  AccessCheckDataMap rules_;
  bool complete_ = false;
};

}  // namespace lumarch
