#include "common/dialogs/command_menu.h"

#include <utility>

#include "common/translation.h"

namespace accessibility_plugin {

void MenuEntries::Add(const char16_t* key, Command command, bool isEnabled) {
  AddText(Translate(key), std::move(command), isEnabled);
}

void MenuEntries::AddText(const std::u16string& text, Command command, bool isEnabled) {
  AddItem(text, std::move(command), Kivra::kMenuPlain, isEnabled);
}

void MenuEntries::AddCheck(const char16_t* key, bool isChecked, Command command, bool isEnabled) {
  AddItem(Translate(key), std::move(command), isChecked ? Kivra::kMenuChecked : Kivra::kMenuCheckable, isEnabled);
}

MenuEntries MenuEntries::AddSubmenu(const char16_t* key, bool isEnabled) {
  const auto id = static_cast<Kivra::ContextMenu::Id>(menu_->GetItems().size());
  Kivra::ContextMenu* submenu = menu_->AddSubmenu(Translate(key), {});
  menu_->EnableItem(id, isEnabled);
  return {submenu, document_};
}

void MenuEntries::AddItem(const std::u16string& text, Command command, uint32_t style, bool isEnabled) {
  const auto whileOpen = [document = document_, command = std::move(command)] {
    if (document) command();
  };
  menu_->EnableItem(menu_->AddItem(text, whileOpen, style), isEnabled);
}

void CommandMenu::Show(HWND owner) {
  if (menu_.Create(owner)) menu_.Show();
}

void CommandMenu::ShowAt(HWND owner, int x, int y) {
  if (menu_.Create(owner)) menu_.ShowAt(x, y);
}

}  // namespace accessibility_plugin
