// What the user can do with a row of the checker panel.
#pragma once

#include <cstdint>

#include "common/dialogs/command_menu.h"
#include "ui/checker/check_rows.h"

namespace accessibility_plugin {

class CCheckPanelView;

/// Made for one opening of the context menu, which the view must outlive. A finding stands for its rule, except where
/// it is shown in another panel.
class CheckCommands {
 public:
  CheckCommands(CCheckPanelView& view, CCheckTreeItemData row);

  void ShowMenu();

 private:
  void AddRuleEntries(CommandMenu& menu);
  void AddFindingEntries(CommandMenu& menu);
  uint32_t GetState() const;

  void FixCheckedRule();
  /// Results from a time without tags may be out of date, so all is checked again. False when there is nothing to fix
  /// any more.
  bool CatchUpWithTags();
  void SetRuleState(uint32_t state);
  void SkipRule();
  void ExplainRule() const;
  void ShowResultInTagsPanel(int pageIndex) const;
  void ShowResultInContentPanel(int pageIndex) const;
  void CheckAgain();
  void ShowCheckOptions();

  CCheckPanelView& view_;
  /// Not to be used once the view has lost its document.
  QN_Document* const document_;
  const CCheckTreeItemData row_;
};

}  // namespace accessibility_plugin
