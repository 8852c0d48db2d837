#include "platform/kivra/context_menu.h"

#include <utility>

#include "platform/kivra/respondent.h"
#include "platform/windows/user.h"

namespace Kivra {

ContextMenu::ContextMenu() : KIVObject(new ContextMenuImpl, nullptr) {}
ContextMenu::~ContextMenu() = default;

bool ContextMenu::Create(HWND owner) {
  GetImpl()->owner = owner;
  return IsWindow(owner);
}

ContextMenu::Id ContextMenu::Add(MenuItem item) {
  std::vector<MenuItem>& items = GetImpl()->items;
  items.push_back(std::move(item));
  return static_cast<Id>(items.size() - 1);
}

ContextMenu::Id ContextMenu::AddItem(const std::u16string& text, std::function<void()> command, uint32_t style) {
  MenuItem item;
  item.text = text;
  item.command = std::move(command);
  item.isCheckable = style & (kMenuCheckable | kMenuChecked);
  item.isChecked = style & kMenuChecked;
  return Add(std::move(item));
}

ContextMenu::Id ContextMenu::AddSeparator() {
  MenuItem separator;
  separator.isSeparator = true;
  return Add(std::move(separator));
}

ContextMenu* ContextMenu::AddSubmenu(const std::u16string& text, const std::u16string&) {
  MenuItem item;
  item.text = text;
  item.submenu = std::make_shared<ContextMenu>();
  item.submenu->Create(GetImpl()->owner);
  ContextMenu* submenu = item.submenu.get();
  Add(std::move(item));
  return submenu;
}

MenuItem* ContextMenu::Find(Id id) {
  std::vector<MenuItem>& items = GetImpl()->items;
  return id < items.size() ? &items[id] : nullptr;
}

void ContextMenu::EnableItem(Id id, bool enable) {
  if (MenuItem* item = Find(id)) item->isEnabled = enable;
}

void ContextMenu::Show() {
  POINT pointer;
  GetCursorPos(&pointer);
  ShowAt(pointer.x, pointer.y);
}

void ContextMenu::ShowAt(int, int) {
  if (!IsWindow(GetImpl()->owner)) return;
  if (Respondent* respondent = Respondent::Get()) return respondent->ChooseFrom(*this);
  Script::Instance().ChooseFrom(*this);
}

}  // namespace Kivra
