/*
 * Builds the menu entries that several menus share, and asks for consent before tags are cleared.
 * Check marks are read from the settings when the menu is built, while the actions read or change
 * the settings when an entry is chosen. The flags are passed as pointers to members, so one pair
 * of functions serves every plain switch.
 */
#include "ui/order/order_menu_entries.h"

#include "common/dialogs/messages.h"
#include "common/translation.h"
#include "core/application.h"
#include "ui/order/reading_order_dialog.h"
#include "ui/order/reading_order_tool_handler.h"

namespace accessibility_plugin {

namespace {

using Flag = bool ReadingOrderSettings::*;

void Toggle(Flag flag) {
  theApp.GetReadingOrderTool()->SetSetting(flag, !(theApp.GetReadingOrderTool()->GetSettings().*flag));
}

void AddFlag(MenuEntries& menu, const char16_t* key, Flag flag) {
  menu.AddCheck(key, theApp.GetReadingOrderTool()->GetSettings().*flag, [flag] { Toggle(flag); });
}

void AddShowType(MenuEntries& menu, const char16_t* key, OrderShowType type) {
  const ReadingOrderSettings& settings = theApp.GetReadingOrderTool()->GetSettings();
  // Both are tested because ShowType can still name a kind while groups are switched off.
  // Otherwise this entry and the one for none would be checked together.
  menu.AddCheck(key, settings.bShowType && settings.ShowType == type,
                [type] { theApp.GetReadingOrderTool()->ShowContentGroups(type); });
}

}  // namespace

void AddTagEntries(MenuEntries& menu, const std::function<void(lumarch::OrderTagType type)>& tagAs) {
  menu.AddSeparator();
  // The reference to the command may outlive this loop because the table has static storage. The
  // callback is copied into each entry.
  for (const TagCommand& command : kTagCommands) menu.Add(command.menuKey, [tagAs, &command] { tagAs(command.type); });
}

void AddDialogEntry(MenuEntries& menu, bool isChecked) {
  menu.AddCheck(u"IDS_STR_ORDER_MENU_SHOW_PANEL", isChecked,
                [] { ShowReadingOrderDialog(!GetVisibleReadingOrderDialog()); });
  menu.AddSeparator();
}

void AddDisplayEntries(MenuEntries& menu) {
  const bool showsGroups = theApp.GetReadingOrderTool()->GetSettings().bShowType;
  MenuEntries groups = menu.AddSubmenu(u"IDS_STR_ORDER_MENU_SHOW_CONTENT_GROUPS");
  AddShowType(groups, u"IDS_STR_ORDER_SHOW_ORDER", kShowOrder);
  AddShowType(groups, u"IDS_STR_ORDER_SHOW_STRUCTURE", kShowStructure);
  groups.AddCheck(u"IDS_STR_ELE_NONE", !showsGroups, [] { Toggle(&ReadingOrderSettings::bShowType); });
  // These two refine the content groups and are left out while no groups are shown.
  if (showsGroups) {
    AddFlag(menu, u"IDS_STR_ORDER_MENU_DIS_SINGLE_BOX", &ReadingOrderSettings::bDisplayLikeEles);
    AddFlag(menu, u"IDS_STR_ORDER_MENU_SHOW_TABLE_CELLS", &ReadingOrderSettings::bShowCells);
  }
  AddFlag(menu, u"IDS_STR_ORDER_MENU_SHOW_TABLE_FIGURES", &ReadingOrderSettings::bShowTableFigures);
  menu.AddSeparator();
}

bool ConfirmClearing(QPD_Document* document) {
  // The reference is taken before the message opens, since the document can close while the user
  // decides. A consent given after that counts as a refusal.
  const lumarch::DocumentReference stillOpen(document);
  const auto dialog = GetVisibleReadingOrderDialog();
  // The floating dialog is disabled meanwhile so that it cannot start another command during the
  // question.
  if (dialog) dialog->Enable(false);
  const int answer = ShowMessage(
      {.text = Translate(u"IDS_STR_DEL_ALTERNATE_TEXT"), .buttons = kButtonsOkCancel, .icon = kIconQuestion});
  if (dialog) dialog->Enable(true);
  return answer == kAnswerOk && stillOpen;
}

}  // namespace accessibility_plugin
