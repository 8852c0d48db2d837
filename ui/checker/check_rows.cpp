/*
 * Turns check results into tree rows on three levels: categories, their rules and the findings of
 * a rule. States and counts are read from the results each time and not kept, so rows made earlier
 * do not follow later changes. Each row has a key by which it can be found again after a refill,
 * and data that leads to the level below.
 */
#include "ui/checker/check_rows.h"

#include <algorithm>

#include "common/text_pieces.h"
#include "common/translation.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/validation.h"
#include "ui/checker/check_provider.h"

namespace accessibility_plugin {

using namespace lumarch;

namespace {

// Rows that stand for no thing of their own.
enum KeyGroup : int { kCategoryKeys = 1, kNoteKeys };

/// The most findings that are listed for a rule which counts them.
constexpr size_t kMostListedFindings = 300;

/// True while nobody has dealt with what the rule has found.
bool IsOpen(uint32_t state) { return state == kRuleFailed || state == kRuleNeedsManualCheck; }

// A rule that the user marked as failed still counts as an issue but is no longer open. It adds to
// its category's count, while its own row is not bold.
bool IsIssue(uint32_t state) { return IsOpen(state) || state == kRuleFailedManually; }

/// The number of issues as text, " (2 issues)"; empty for none.
std::u16string FormatIssueCount(int count) {
  // The translation holds the singular and the plural, separated by a slash. A count of 1 takes
  // the first form and other counts take the last.
  const auto words = CGeneralUtils::SplitText(Translate(u"IDS_STR_CHECKER_ISSUE"), u'/');
  if (count == 0 || words.empty()) return {};
  return FormatWString(u" (%d %s)", count, (count == 1 ? words.front() : words.back()).c_str());
}

}  // namespace

std::vector<PanelRow> CheckRows::GetCategories() const {
  std::vector<PanelRow> rows;
  // Relies on kHeadings being the last category and on the values running from 0 without gaps.
  for (int index = 0; index <= static_cast<int>(RuleCategory::kHeadings); ++index) {
    const auto category = static_cast<RuleCategory>(index);
    const auto isIssue = [this](const CheckRule& rule) { return IsIssue(results_.GetRuleStatus(rule.id)); };
    // Counts rules with an issue, not their findings: a rule with 20 findings adds 1.
    const int issues = static_cast<int>(std::ranges::count_if(GetRulesOf(category), isIssue));
    rows.push_back({.key = {kCategoryKeys, index},
                    .text = Translate(GetCategoryNameKey(category)) + FormatIssueCount(issues),
                    .icon = kBlankIcon,
                    .hasChildren = true,
                    .isBold = issues > 0,
                    .data = CCheckTreeItemData{CCheckTreeItemData::kCategory, category}});
  }
  return rows;
}

std::vector<PanelRow> CheckRows::GetRules(RuleCategory category) const {
  std::vector<PanelRow> rows;
  for (const CheckRule& rule : GetRulesOf(category)) {
    const uint32_t state = results_.GetRuleStatus(rule.id);
    std::u16string text = Translate(rule.nameKey) + CAccessibilityCheckProvider().GetStatusText(state);
    // The number of findings is added only for rules that count them, and only while the state is
    // an issue.
    if ((rule.findingUse & kCounted) && IsIssue(state))
      text += FormatIssueCount(static_cast<int>(results_.GetRuleItemCount(rule.id)));
    rows.push_back({.key = GetKey(rule),
                    .text = std::move(text),
                    .icon = static_cast<int>(state),
                    .hasChildren = ListsFindings(rule),
                    .isBold = IsOpen(state),
                    .data = CCheckTreeItemData{CCheckTreeItemData::kRule, category, &rule}});
  }
  return rows;
}

// Decides both whether a rule row can be opened and whether GetFindings returns rows, so the two
// always agree.
bool CheckRows::ListsFindings(const CheckRule& rule) const {
  return rule.findingNameKey && results_.GetRuleStatus(rule.id) != kRulePassed &&
         results_.GetRuleItemCount(rule.id) > 0;
}

std::vector<PanelRow> CheckRows::GetFindings(const CheckRule& rule) const {
  if (!ListsFindings(rule)) return {};
  const std::u16string name = Translate(rule.findingNameKey);
  const bool isBold = IsOpen(results_.GetRuleStatus(rule.id));
  std::vector<PanelRow> rows;
  // The list ends at the first index for which the results return no item.
  for (uint32_t i = 0; const FeedbackItem finding = results_.GetRuleItem(rule.id, i); ++i) {
    // Indexes 0 to 299 are listed. If there is a finding at index 300, a note takes its place and
    // the loop ends.
    if ((rule.findingUse & kCounted) && i == kMostListedFindings) {
      rows.push_back({.key = {kNoteKeys, 0}, .text = Translate(u"IDS_TOOPLIP_INSERT"), .icon = kBlankIcon});
      break;
    }
    QPD_ValidatorPageLocation* page = ValidatorFeedbackItemGetPageLocation(finding.get());
    // Page index 4 is shown as 5. A finding without a page is numbered by its position in the list
    // instead.
    const int index = page ? ValidatorPageLocationGetPageIndex(page) : static_cast<int>(i);
    rows.push_back({.key = finding.get(),
                    .text = FormatWString(name.c_str(), index + 1),
                    .icon = kBlankIcon,
                    .isBold = isBold,
                    .data = CCheckTreeItemData{CCheckTreeItemData::kFinding, rule.category, &rule, finding}});
  }
  return rows;
}

}  // namespace accessibility_plugin
