#include "platform/host/validation/rule_validator.h"

#include <algorithm>
#include <utility>

#include "platform/host/pdf/document.h"
#include "platform/host/validation/document_rules.h"
#include "platform/host/validation/structure_rules.h"

namespace host {

namespace {

/// Counts up to the number of pages while something else is done step by step.
class Progress {
 public:
  Progress(const _qpd_progress_callbacks_* callbacks, int pages, size_t steps)
      : callbacks_(callbacks), pages_(pages), steps_(std::max<size_t>(steps, 1)) {}

  /// False when the work was cancelled.
  bool Step() {
    const int page = static_cast<int>(++done_ * pages_ / steps_);
    if (!callbacks_ || page == page_) return true;
    page_ = page;
    if (callbacks_->setPosition) callbacks_->setPosition(callbacks_->clientData, page);
    return !callbacks_->isCancelled || !callbacks_->isCancelled(callbacks_->clientData);
  }

 private:
  const _qpd_progress_callbacks_* callbacks_;
  size_t pages_;
  size_t steps_;
  size_t done_ = 0;
  int page_ = 0;
};

}  // namespace

std::unique_ptr<QPD_Validator> RuleProfile::NewValidator(QPD_Document* document) const {
  return std::make_unique<RuleValidator>(document, *this);
}

RuleValidator::RuleValidator(QPD_Document* document, const RuleProfile& profile)
    : document_(document),
      tree_(QPD_StructTree::Of(document)),
      findings_(profile),
      pages_(document, tree_, findings_) {}

void RuleValidator::ExamineAllPages() {
  for (int i = 0; i < document_->PageCount(); ++i) pages_.Examine(document_->Page(i));
}

void RuleValidator::Finish(const _qpd_progress_callbacks_* progress) {
  if (std::exchange(isFinished_, true)) return;
  if (tree_) {
    Progress steps(progress, pages_.CountExamined(), tree_->CountElements());
    if (!StructureRules(pages_, findings_).Examine(*tree_, [&] { return steps.Step(); })) return;
  }
  ExamineDocument(document_, tree_, pages_, findings_);
}

}  // namespace host
