/*
 * Runs the host's validator over a document for a chosen set of rules and sorts its findings by
 * rule. One object carries a run through its steps: preparing builds the profile, the empty
 * results and the validator, each page check feeds that validator, and collecting drains it into
 * the results, which the caller then shares. Preparing must succeed first, as the later steps use
 * what it made without testing for it.
 */
#include "engine/check/check.h"

#include <utility>

#include "engine/check/check_results.h"
#include "platform/interface/accessibility_rules.h"
#include "platform/interface/holders.h"
#include "platform/interface/records.h"
#include "platform/interface/validation.h"

namespace lumarch {

namespace {

class CPDF_Check : public IPDF_Check {
 public:
  CPDF_Check(QPD_Document* document, std::shared_ptr<IPDF_CheckResultsProvide> provider)
      : document_(document), provider_(std::move(provider)) {}

  bool Prepare(const std::vector<uint32_t>& ruleIds) override {
    if (ruleIds.empty() || !document_) return false;
    // Only the length of the list is compared, not the ids, so the ids must be distinct: a list as
    // long as the catalogue asks for the full profile, a shorter one switches on its rules singly.
    const bool all = ruleIds.size() == kRuleCount;
    QPD_ValidationProfile* profile = ValidationProfileNew(all);
    if (!all)
      for (const uint32_t ruleId : ruleIds) ValidationProfileSetRule(profile, ruleId, 1);
    results_ = std::make_shared<CPDF_CheckResults>(document_, provider_, ruleIds);
    validator_.Reset(ValidatorCreate(document_, profile));
    return true;
  }

  bool CheckPage(QPD_Dictionary* pageDict, QPD_Page* page) override {
    if (!page) return false;
    ValidatorCheckPage(validator_, pageDict, page);
    return true;
  }

  std::shared_ptr<IPDF_CheckResults> CollectResults(
      const std::shared_ptr<_qpd_progress_callbacks_>& progress) override {
    ValidatorPrepare(validator_, 0);
    ValidatorBeginResults(validator_, progress ? ProgressHandlerNew(progress.get()) : nullptr);
    while (true) {
      QPD_ValidatorFeedbackItem* item = nullptr;
      ValidatorNextResult(validator_, &item);
      if (!item) break;
      // The lambda is the deleter of the shared pointer, so a finding that the results drop goes
      // back to the host at once.
      results_->Add(FeedbackItem(item, [](QPD_ValidatorFeedbackItem* last) { ValidatorFeedbackItemRelease(last); }));
    }
    // The loop has a single exit, so only the callback can tell a cancelled run from a finished
    // one. What was found until then is kept, but such results give no report.
    const bool cancelled = progress && progress->isCancelled && progress->isCancelled(progress->clientData);
    results_->SetComplete(!cancelled);
    return results_;
  }

  std::shared_ptr<IPDF_CheckResults> CheckDocument(const std::vector<uint32_t>& ruleIds,
                                                   const std::shared_ptr<_qpd_progress_callbacks_>& progress) override {
    if (!Prepare(ruleIds)) return nullptr;
    ValidatorRun(validator_);
    return CollectResults(progress);
  }

 private:
  QPD_Document* document_;
  std::shared_ptr<IPDF_CheckResultsProvide> provider_;
  std::shared_ptr<CPDF_CheckResults> results_;
  HostHolder<ValidatorRelease> validator_;
};

}  // namespace

std::unique_ptr<IPDF_Check> CreateCheck(QPD_Document* document, std::shared_ptr<IPDF_CheckResultsProvide> provider) {
  return std::make_unique<CPDF_Check>(document, std::move(provider));
}

}  // namespace lumarch
