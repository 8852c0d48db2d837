// A menu that opens at the pointer and is made for one opening.
//
// Entries are numbered from 0 in the order in which they are added, separators included. The chosen command runs before
// the opening ends.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "platform/kivra/values/kiv_object.h"
#include "platform/windows/types.h"

namespace Kivra {

/// Styles of an entry.
enum MenuItemStyle : uint32_t { kMenuPlain = 0, kMenuCheckable = 4, kMenuChecked = 8 };

class ContextMenu;

struct MenuItem {
  std::u16string text;
  std::function<void()> command;
  std::shared_ptr<ContextMenu> submenu;
  bool isSeparator = false;
  bool isCheckable = false;
  bool isChecked = false;
  bool isEnabled = true;
};

struct ContextMenuImpl : KIVObjectImpl {
  HWND owner = nullptr;
  std::vector<MenuItem> items;
};

class KIVRA_API ContextMenu : public KIVObject {
 public:
  using Id = uint32_t;

  ContextMenu();
  ~ContextMenu() override;

  /// Makes the menu. False for a window that is not there.
  bool Create(HWND owner);

  Id AddItem(const std::u16string& text, std::function<void()> command, uint32_t style = kMenuPlain);
  Id AddSeparator();
  /// Adds an entry with a submenu, which belongs to this menu. `tip` may be empty.
  ContextMenu* AddSubmenu(const std::u16string& text, const std::u16string& tip);

  /// Enables or disables the entry. Does nothing when it is not there.
  void EnableItem(Id id, bool enable);

  /// Opens the menu at the pointer and runs what the user chooses.
  void Show();
  void ShowAt(int x, int y);

  const std::vector<MenuItem>& GetItems() const { return GetImpl()->items; }

  ContextMenuImpl* GetImpl() const;

 private:
  MenuItem* Find(Id id);
  Id Add(MenuItem item);
};

}  // namespace Kivra
