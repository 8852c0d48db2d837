/*
 * Runs the accessibility rules of a profile over one document. Pages are examined first, through
 * ExaminePage or ExamineAllPages, since the later steps ask pages_ what it saw. Finish then walks
 * the structure tree and looks at the document as a whole, each only when the profile has a rule
 * that needs it. All steps put what they find into findings_, which drops rules that are not
 * wanted and hands out the rest through Next.
 */
#include "platform/host/validation/rule_validator.h"

#include <algorithm>
#include <utility>

#include "platform/host/pdf/document.h"
#include "platform/host/validation/document_rules.h"
#include "platform/host/validation/structure_rules.h"

namespace host {

namespace {

/// What must be examined to tell whether a rule is broken. The pages always are, since they say much about the
/// document.
enum class Subject { kPages, kStructure, kDocument };

struct RuleRow {
  AccessibilityRule rule;
  Subject subject;
};

constexpr RuleRow kRules[] = {
    {kExtractionRule, Subject::kDocument},
    {kImageOnlyRule, Subject::kDocument},
    {kTaggedRule, Subject::kDocument},
    {kReadingOrderRule, Subject::kDocument},
    {kLanguageRule, Subject::kDocument},
    {kTitleRule, Subject::kDocument},
    {kBookmarksRule, Subject::kDocument},
    {kColorContrastRule, Subject::kDocument},

    {kTaggedContentRule, Subject::kPages},
    {kTaggedAnnotationsRule, Subject::kPages},
    {kTabOrderRule, Subject::kPages},
    {kCharacterEncodingRule, Subject::kPages},
    {kTaggedMultimediaRule, Subject::kPages},
    {kFlickerRule, Subject::kDocument},
    {kScriptsRule, Subject::kDocument},
    {kTimedResponsesRule, Subject::kDocument},
    {kNavigationLinksRule, Subject::kDocument},

    {kTaggedFieldsRule, Subject::kDocument},
    {kFieldDescriptionsRule, Subject::kDocument},

    {kTableRowsRule, Subject::kStructure},
    {kTableCellsRule, Subject::kStructure},
    {kTableHeadersRule, Subject::kStructure},
    {kTableRegularityRule, Subject::kStructure},
    {kTableSummaryRule, Subject::kStructure},
    {kListItemsRule, Subject::kStructure},
    {kListItemPartsRule, Subject::kStructure},
    {kFigureTextRule, Subject::kStructure},
    {kNestedAlternateTextRule, Subject::kStructure},
    {kAlternateTextWithoutContentRule, Subject::kStructure},
    {kHiddenAnnotationRule, Subject::kStructure},
    {kOtherAlternateTextRule, Subject::kStructure},
    {kHeadingNestingRule, Subject::kStructure},
};
// As many rows as rules, and a row for each rule, leave no room for duplicates. A rule added to
// the enum does not compile until it has a row here.
static_assert(IsRowForEachRule(kRules, &RuleRow::rule));

bool WantsAnyOf(const Findings& findings, Subject subject) {
  return std::ranges::any_of(kRules,
                             [&](const RuleRow& row) { return row.subject == subject && findings.Wants(row.rule); });
}

/// Reports progress up to the number of pages, while something else is done step by step.
class Progress {
 public:
  // At least one step, so that Step never divides by zero.
  Progress(const _qpd_progress_callbacks_* callbacks, int pages, size_t steps)
      : callbacks_(callbacks), pages_(pages), steps_(std::max<size_t>(steps, 1)) {}

  /// Reports a step. False when the work was cancelled.
  bool Step() {
    // Multiplied before it is divided, or the fraction would be lost. With 3 pages and 10 steps,
    // step 3 gives 9 / 10 = 0, step 4 gives 12 / 10 = 1 and step 10 gives 3.
    const int page = static_cast<int>(++done_ * pages_ / steps_);
    // The callbacks are called only when the page number changes, so a cancellation is noticed
    // then and not at each step.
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

// The members are made in the order of their declaration, so tree_ and findings_ must stay
// declared before pages_, which takes both. Findings keeps a copy of the profile, so switching
// rules later does not change this run.
RuleValidator::RuleValidator(QPD_Document* document, const RuleProfile& profile)
    : document_(document),
      tree_(QPD_StructTree::Of(document)),
      findings_(profile),
      pages_(document, tree_, findings_) {}

void RuleValidator::ExamineAllPages() {
  for (int i = 0; i < document_->PageCount(); ++i) pages_.Examine(document_->Page(i));
}

void RuleValidator::Finish(const _qpd_progress_callbacks_* progress) {
  // Set before the work starts, so a second call does nothing, even after a cancelled one.
  if (std::exchange(isFinished_, true)) return;
  if (tree_ && WantsAnyOf(findings_, Subject::kStructure)) {
    Progress steps(progress, pages_.CountExamined(), tree_->CountElements());
    // A cancelled walk also leaves out the document rules, but what it found until then stays in
    // findings_.
    if (!StructureRules(pages_, findings_).Examine(*tree_, [&] { return steps.Step(); })) return;
  }
  if (WantsAnyOf(findings_, Subject::kDocument)) ExamineDocument(document_, tree_, pages_, findings_);
}

}  // namespace host
