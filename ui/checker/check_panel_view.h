// One document's view in the checker panel.
#pragma once

#include "common/panels/tree_panel_view.h"
#include "ui/checker/check_rows.h"

namespace accessibility_plugin {

/// Shows the document's stored results and keeps no state of a rule itself: whoever changes the results calls
/// `ShowResults`. Selecting a finding highlights it on its page.
class CCheckPanelView : public CTreePanelView {
 public:
  using CTreePanelView::CTreePanelView;

  void UpdateInPanel() override { Update(); }

  /// Shows the stored results. Rows that are still there stay open and selected.
  void ShowResults();
  /// Selects the finding at that place under the rule, else the last one, else the rule.
  void SelectFinding(const CheckRule& rule, size_t index);

  /// Lets `RefreshRuleState` follow the document's protection from now on. Call it before the user changes that.
  void WatchPermission() { watchesPermission_ = true; }
  /// Judges a rule anew after somebody else has changed the document. Only the rule about the permission can be judged
  /// so. True when it has passed.
  bool RefreshRuleState(uint32_t ruleId);

 private:
  bool InitializeControls() override;
  std::vector<PanelRow> GetChildRows(Kivra::TreeItem parent) override;
  Kivra::Image LoadIcon(int icon, bool grey) override;
  void OnSelectionChanged(SelectionCause cause) override;
  void ShowContextMenu(Kivra::TreeItem item) override;

  /// The stored results; empty before the first check.
  std::shared_ptr<lumarch::IPDF_CheckResults> GetResults() const;

  bool watchesPermission_ = false;
};

}  // namespace accessibility_plugin
