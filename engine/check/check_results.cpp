/*
 * Keeps the state and the findings of each rule in a map whose keys define which rules belong to
 * the run. The constructor makes the entries, and the checker then files its findings into them.
 * Lookups go through `Find`, which never inserts, so asking about a foreign rule cannot add it to
 * the report; only copying from another run can add one later.
 */
#include "engine/check/check_results.h"

#include <utility>

#include "engine/check/check_report.h"
#include "platform/interface/accessibility_rules.h"
#include "platform/interface/validation.h"

namespace lumarch {

CPDF_CheckResults::CPDF_CheckResults(QPD_Document* document, std::shared_ptr<IPDF_CheckResultsProvide> provider,
                                     const std::vector<uint32_t>& ruleIds)
    : document_(document), provider_(std::move(provider)) {
  // The subscript alone creates the entry, passed and without findings. An id that comes twice
  // does no harm.
  for (const uint32_t ruleId : ruleIds) rules_[ruleId];
}

ACCESSCHECKDATA* CPDF_CheckResults::Find(uint32_t ruleId) {
  const auto found = rules_.find(ruleId);
  return found == rules_.end() ? nullptr : &found->second;
}

uint32_t CPDF_CheckResults::GetRuleStatus(uint32_t ruleId) {
  const ACCESSCHECKDATA* rule = Find(ruleId);
  return rule ? rule->state : kRuleSkipped;
}

void CPDF_CheckResults::SetRuleStatus(uint32_t ruleId, uint32_t state) {
  if (ACCESSCHECKDATA* rule = Find(ruleId)) rule->state = state;
}

void CPDF_CheckResults::CopyRuleResult(uint32_t ruleId, const std::shared_ptr<IPDF_CheckResults>& other) {
  // Null, or results of another class, give a null source here, and the call then changes nothing.
  const auto source = std::dynamic_pointer_cast<CPDF_CheckResults>(other);
  const ACCESSCHECKDATA* rule = source ? source->Find(ruleId) : nullptr;
  // Replaces state and list together. The two lists share the findings but are separate, so
  // removing one here leaves the other run as it was.
  if (rule) rules_[ruleId] = *rule;
}

uint32_t CPDF_CheckResults::GetRuleItemCount(uint32_t ruleId) {
  const ACCESSCHECKDATA* rule = Find(ruleId);
  return rule ? static_cast<uint32_t>(rule->items.size()) : 0;
}

FeedbackItem CPDF_CheckResults::GetRuleItem(uint32_t ruleId, uint32_t index) {
  // A rule outside the run has a count of 0, so no index passes the test and `Find` cannot return
  // null here.
  return index < GetRuleItemCount(ruleId) ? Find(ruleId)->items[index] : nullptr;
}

void CPDF_CheckResults::RemoveRuleItem(uint32_t ruleId, uint32_t index) {
  if (index >= GetRuleItemCount(ruleId)) return;
  std::vector<FeedbackItem>& items = Find(ruleId)->items;
  // Later findings move down by one, so remove several from the highest index to the lowest. The
  // state stays, even when the list becomes empty.
  items.erase(items.begin() + index);
}

void CPDF_CheckResults::Add(FeedbackItem item) {
  ACCESSCHECKDATA* rule = Find(ValidatorFeedbackItemGetRuleId(item.get()));
  if (!rule) return;
  // A single failure makes the rule fail, whatever else was found.
  const int status = ValidatorFeedbackItemGetStatus(item.get());
  if (status == kFindingFailed) {
    rule->state = kRuleFailed;
  } else if (status == kFindingNeedsManualCheck && rule->state != kRuleFailed) {
    rule->state = kRuleNeedsManualCheck;
  }
  // Findings with any other status are kept too, without a change of state.
  rule->items.push_back(std::move(item));
}

bool CPDF_CheckResults::WriteCheckReport(QS_FileAccess* file) {
  return complete_ && CAccCheckReportManager(document_, rules_, provider_).WriteReport(file);
}

}  // namespace lumarch
