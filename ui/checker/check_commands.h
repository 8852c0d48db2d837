// What the user can do with a row of the checker panel.
#pragma once

#include <cstdint>

#include "common/dialogs/command_menu.h"
#include "ui/checker/check_rows.h"

namespace accessibility_plugin {

class CCheckPanelView;

/// Made each time the context menu opens. The view must outlive it. A command on a finding concerns its whole rule,
/// except where it shows the finding in another panel.
class CheckCommands {
 public:
  CheckCommands(CCheckPanelView& view, CCheckTreeItemData row);

  void ShowMenu();

 private:
  void AddRuleEntries(CommandMenu& menu);
  void AddFindingEntries(CommandMenu& menu);
  uint32_t GetState() const;

  void FixCheckedRule();
  /// Checks all rules again when the document had no tags at the last check, since it may have got some. False when
  /// there is nothing to fix any more.
  bool CatchUpWithTags();
  void SetRuleState(uint32_t state);
  void SkipRule();
  void ExplainRule() const;
  void ShowResultInTagsPanel(int pageIndex) const;
  void ShowResultInContentPanel(int pageIndex) const;
  void CheckAgain();
  void ShowCheckOptions();

  CCheckPanelView& view_;
  /// The document; not to be used once the view has lost it.
  QN_Document* const document_;
  const CCheckTreeItemData row_;
};

}  // namespace accessibility_plugin
