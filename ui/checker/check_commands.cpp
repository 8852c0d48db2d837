/*
 * Builds the context menu for one row of the checker panel and carries out the entry that the user
 * picks. The row decides what is offered: a rule adds fixing, judging by hand and skipping, and a
 * finding of a failed rule adds the jumps to other panels. Rule states are read afresh from the
 * stored results, so the menu follows the last check. The entries capture this object, which must
 * therefore live until the chosen one has run.
 */
#include "ui/checker/check_commands.h"

#include <utility>

#include "common/dialogs/messages.h"
#include "common/dialogs/progress_bar.h"
#include "common/document_access.h"
#include "common/translation.h"
#include "core/application.h"
#include "engine/check/finding_places.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "platform/interface/accessibility_rules.h"
#include "platform/interface/application.h"
#include "platform/interface/validation.h"
#include "platform/windows/shell.h"
#include "ui/checker/accessibility_check.h"
#include "ui/checker/check_options_dialog.h"
#include "ui/checker/check_panel.h"
#include "ui/checker/check_provider.h"
#include "ui/checker/fix_steps.h"
#include "ui/checker/report_panel.h"
#include "ui/checker/rule_fixes.h"
#include "ui/content/content_panel.h"
#include "ui/tags/tag_panel.h"

namespace accessibility_plugin {

using namespace lumarch;

namespace {

/// The place of the finding among those of its rule; 0 when the rule does not have it.
size_t FindIndex(IPDF_CheckResults& results, uint32_t ruleId, const FeedbackItem& finding) {
  // The list ends at the first empty item. A row without a finding thus matches nothing and gets
  // 0, while the second of three findings gets 1.
  for (uint32_t i = 0; const FeedbackItem other = results.GetRuleItem(ruleId, i); ++i)
    if (other == finding) return i;
  return 0;
}

}  // namespace

CheckCommands::CheckCommands(CCheckPanelView& view, CCheckTreeItemData row)
    : view_(view), document_(FindShownDocument(view.GetDocument())), row_(std::move(row)) {}

void CheckCommands::ShowMenu() {
  CommandMenu menu(view_.GetDocument());
  if (row_.rule) AddRuleEntries(menu);
  menu.Add(u"IDS_STR_CHECK_MENU_EXPLAIN", [this] { ExplainRule(); });
  menu.AddSeparator();
  // The finding is tested first because GetState needs a rule, which the row of a category lacks.
  if (row_.finding && GetState() == kRuleFailed) AddFindingEntries(menu);
  menu.Add(u"IDS_STR_CHECK_MENU_CHECKAGAIN", [this] { CheckAgain(); });
  menu.Add(u"IDS_STR_CHECK_MENU_SHOWREPORT", [this] { theApp.GetCheckReportPanel()->Show(document_); });
  menu.Add(u"IDS_STR_OPTIONS", [this] { ShowCheckOptions(); });
  menu.Show(view_.GetWindow());
}

void CheckCommands::AddRuleEntries(CommandMenu& menu) {
  // A rule that needs a manual check gets both the pass and the fail entry; one already passed by
  // hand gets only the fail entry, and the reverse.
  const uint32_t state = GetState();
  if (state == kRuleFailed && IsRuleFixAvailable(document_, *row_.rule))
    menu.Add(u"IDS_STR_CHECK_MENU_FIX", [this] { FixCheckedRule(); });
  if (state == kRuleNeedsManualCheck || state == kRuleFailedManually)
    menu.Add(u"IDS_STR_CHECK_MENU_PASS", [this] { SetRuleState(kRulePassedManually); });
  if (state == kRuleNeedsManualCheck || state == kRulePassedManually)
    menu.Add(u"IDS_STR_CHECK_MENU_FAIL", [this] { SetRuleState(kRuleFailedManually); });
  menu.AddCheck(u"IDS_STR_CHECK_MENU_SKIPRULE", state == kRuleSkipped, [this] { SkipRule(); });
}

void CheckCommands::AddFindingEntries(CommandMenu& menu) {
  const int pageIndex = FindingPlaces(view_.GetDocument()).Locate(row_.finding.get()).pageIndex;
  // A finding with a content location is not offered in the Tags panel, even when its rule allows
  // that.
  const bool hasTags =
      (row_.rule->findingUse & kInTags) && !ValidatorFeedbackItemGetContentLocation(row_.finding.get());
  // A negative index means that no page was found, and the Content panel needs one.
  const bool hasContent = (row_.rule->findingUse & kInContent) && pageIndex >= 0;
  if (hasTags) menu.Add(u"IDS_STR_CHECK_MENU_SHOWINTAGSPANEL", [this, pageIndex] { ShowResultInTagsPanel(pageIndex); });
  if (hasContent)
    menu.Add(u"IDS_STR_CHECK_MENU_SHOWINCONTENTPANEL", [this, pageIndex] { ShowResultInContentPanel(pageIndex); });
  if (hasTags || hasContent) menu.AddSeparator();
}

// Needs a row with a rule and a document with stored results, as neither is tested here.
uint32_t CheckCommands::GetState() const {
  return theApp.GetCheck()->GetResults(document_)->GetRuleStatus(row_.rule->id);
}

void CheckCommands::FixCheckedRule() {
  const CheckRule& rule = *row_.rule;
  if (!CanFixRule(document_, rule)) {
    ShowMessage({.text = Translate(u"IDS_STR_FIX_NOPERMISSION")});
    return;
  }
  // Taken before catching up, because that may replace the stored results, and the row's finding
  // belongs to the old ones.
  const size_t index = FindIndex(*theApp.GetCheck()->GetResults(document_), rule.id, row_.finding);
  if (!CatchUpWithTags()) return;
  if (rule.id == kExtractionRule) view_.WatchPermission();
  const RuleFixRequest request{document_, view_.GetTree().GetPlatformHandle(), index};
  bool isFixed = false;
  {
    const FixScope scope(view_.GetDocument());
    isFixed = FixRule(rule, request);
  }
  // The document may close during the fix or the check that follows, so the view is asked after
  // each before the document is used again.
  if (!isFixed || !view_.GetDocument()) return;
  theApp.GetCheck()->CheckAgain(document_);
  if (!view_.GetDocument()) return;
  // The checker panel comes up again, since tagging has brought up the Tags panel.
  theApp.GetCheckPanel()->Show(document_);
  // The row's finding comes from the earlier results, so the selection goes by its index.
  if (row_.finding) view_.SelectFinding(rule, index);
}

bool CheckCommands::CatchUpWithTags() {
  if (theApp.GetCheck()->HasCheckedTagTree(document_)) return true;
  const ProgressBar bar(view_.GetDocument());
  if (!bar.GoesOn()) return false;
  const ProgressBinding range = bar.Bind(0, ProgressBar::kFull);
  // The range is passed on because this check would otherwise show no progress.
  theApp.GetCheck()->CheckAgain(document_, &range);
  // The bar is asked first, so a cancelled run never reads the state. Every state except passed
  // counts as still to be fixed.
  return bar.GoesOn() && GetState() != kRulePassed;
}

void CheckCommands::SetRuleState(uint32_t state) { theApp.GetCheck()->SetRuleState(document_, *row_.rule, state); }

void CheckCommands::SkipRule() {
  // Read before anything is stored, since it decides the direction of the switch.
  const bool wasSkipped = GetState() == kRuleSkipped;
  CCheckOption options = LoadCheckOptions();
  options.rules.erase(row_.rule->id);
  if (wasSkipped) options.rules.insert(row_.rule->id);
  SaveCheckOptions(options);
  // A rule that is switched on again needs a real check to get a result, and that check does
  // nothing unless the stored options select the rule, so saving comes first. Switching off only
  // needs the new state.
  if (wasSkipped) return CheckAgain();
  SetRuleState(kRuleSkipped);
}

void CheckCommands::ExplainRule() const {
  // The row of a category has no anchor of its own and passes an empty one.
  const std::u16string link = CAccessibilityCheckProvider().GetGeneratorLink(row_.rule ? row_.rule->helpAnchor : u"");
  if (!link.empty()) ShellExecuteW(nullptr, u"open", u"explorer.exe", link.c_str(), nullptr, SW_SHOW);
}

void CheckCommands::ShowResultInTagsPanel(int pageIndex) const {
  const auto tags = theApp.GetTagPanel()->FindView(view_.GetDocument(), true);
  const auto tree = GetExistingTagTree(view_.GetDocument());
  // Without a tag tree the panel is still called, but with no node.
  if (tags) tags->ShowInTagsPanel(tree ? tree->GetNodeOfFeedbackItem(pageIndex, row_.finding.get()) : nullptr);
}

void CheckCommands::ShowResultInContentPanel(int pageIndex) const {
  const auto content = theApp.GetContentPanel()->FindView(view_.GetDocument(), true);
  if (!content) return;
  theApp.GetContentPanel()->Show(document_);
  // The panel is shown before the search; it takes the focus only when the content was found,
  // otherwise a message says so.
  if (content->ShowCheckResultContent(pageIndex, row_.finding.get())) return content->TakeFocus();
  ShowMessage({.text = Translate(u"IDS_STR_CANNOT_FIND_IN_CONTENT_PANEL")});
}

void CheckCommands::CheckAgain() {
  // A single rule is passed as a span of one; the row of a category covers all its rules.
  theApp.GetCheck()->CheckRulesAgain(document_, row_.rule ? std::span(row_.rule, 1) : GetRulesOf(row_.category));
}

void CheckCommands::ShowCheckOptions() {
  CKivDlgCheckOption dialog(AppGetMainFrame());
  if (row_.rule) dialog.StartAtRule(*row_.rule);
  // Accepting the dialog starts a full check with a new report, not just one of this row's rule.
  if (dialog.Run()) theApp.GetCheck()->CheckAndShow(dialog.GetOptions());
}

}  // namespace accessibility_plugin
