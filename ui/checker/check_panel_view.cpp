/*
 * Shows the stored results of a check as a tree and reacts to the rows that the user picks.
 * GetChildRows fetches the results anew and lets CheckRows make the rows below a parent, while
 * LoadIcon turns the state in a row into a picture. The rows carry the rule and finding they stand
 * for, which is what selection and the context menu work from.
 */
#include "ui/checker/check_panel_view.h"

#include <algorithm>

#include "common/document_access.h"
#include "common/theme/themed_bitmap.h"
#include "core/application.h"
#include "engine/check/finding_places.h"
#include "platform/interface/accessibility_rules.h"
#include "ui/checker/accessibility_check.h"
#include "ui/checker/check_commands.h"
#include "ui/checker/place_highlight.h"

namespace accessibility_plugin {

using namespace lumarch;

namespace {

constexpr int kItemHeight = 20;

/// The icon of a rule's state; null for a number that is no state.
const char16_t* GetStateIconName(int state) {
  switch (state) {
    case kRulePassed:
    case kRulePassedManually:
      return u"left_panel_accessibility_pass_16";
    case kRuleFailed:
    case kRuleFailedManually:
      return u"left_panel_accessibility_fail_16";
    case kRuleNeedsManualCheck:
      return u"left_panel_accessibility_manual_16";
    case kRuleSkipped:
      return u"left_panel_accessibility_skip_16";
  }
  return nullptr;
}

}  // namespace

bool CCheckPanelView::InitializeControls() {
  CTreePanelView::InitializeControls();
  GetTree().SetMultiSelection(false);
  GetTree().EnableRowsDragAndDrop(false);
  GetTree().SetItemHeight(kItemHeight);
  ShowResults();
  return true;
}

std::shared_ptr<IPDF_CheckResults> CCheckPanelView::GetResults() const {
  return theApp.GetCheck()->GetResults(FindShownDocument(GetDocument()));
}

// Refills from the root, under a lock that lasts until the rows are complete.
void CCheckPanelView::ShowResults() {
  const UpdateLock lock(*this);
  GetRows().Refill(nullptr);
}

std::vector<PanelRow> CCheckPanelView::GetChildRows(Kivra::TreeItem parent) {
  const auto results = GetResults();
  if (!results) return {};
  const CheckRows rows(*results);
  if (!parent) return rows.GetCategories();
  const auto row = GetRows().GetData<CCheckTreeItemData>(parent);
  // A rule is set for rows of rules and findings, so only a category row leads to the list of
  // rules.
  return row.rule ? rows.GetFindings(*row.rule) : rows.GetRules(row.category);
}

Kivra::Image CCheckPanelView::LoadIcon(int icon, bool) {
  const char16_t* name = GetStateIconName(icon);
  return name ? LoadThemedIcon(name) : MakeBlankIcon();
}

void CCheckPanelView::SelectFinding(const CheckRule& rule, size_t index) {
  const Kivra::TreeItem ruleItem = GetRows().Find(CheckRows::GetKey(rule));
  const TreeItems findings = GetRows().GetChildren(ruleItem);
  // With three findings, index 5 selects the third. If the rule has no row, the selection stays as
  // it is.
  if (ruleItem) Select({findings.empty() ? ruleItem : findings[std::min(index, findings.size() - 1)]});
}

void CCheckPanelView::OnSelectionChanged(SelectionCause) {
  const FeedbackItem finding = GetRows().GetData<CCheckTreeItemData>(GetTree().GetSelectedItem()).finding;
  // Rows without a finding have nothing to highlight, and a document that is not the active one is
  // left alone.
  if (!finding || GetDocument() != GetActivePdfDocument()) return;
  // The place is looked for only now, since listing the findings does not do it.
  const FindingPlace place = FindingPlaces(GetDocument()).Locate(finding.get());
  HighlightPlace(place);
}

void CCheckPanelView::ShowContextMenu(Kivra::TreeItem item) {
  const auto row = GetRows().GetData<CCheckTreeItemData>(item);
  if (row.kind != CCheckTreeItemData::kNote) CheckCommands(*this, row).ShowMenu();
}

// Runs a new check of this single rule and copies its state into the stored results, leaving the
// other rules as they were. False can also mean that nothing was judged: not watching, another
// rule, no results, or a check that could not be prepared.
bool CCheckPanelView::RefreshRuleState(uint32_t ruleId) {
  const auto results = GetResults();
  if (!watchesPermission_ || ruleId != kExtractionRule || !results) return false;
  const auto check = CreateCheck(GetDocument(), nullptr);
  if (!check->Prepare({ruleId})) return false;
  const uint32_t state = check->CollectResults(nullptr)->GetRuleStatus(ruleId);
  results->SetRuleStatus(ruleId, state);
  ShowResults();
  return state == kRulePassed;
}

}  // namespace accessibility_plugin
