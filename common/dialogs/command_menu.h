// The one way to show a context menu.
//
//   CommandMenu menu(document);
//   menu.Add(u"IDS_STR_CUT", [this] { Cut(); }, CanCut());
//   menu.AddSeparator();
//   menu.AddSubmenu(u"IDS_STR_OPTIONS").AddCheck(u"IDS_STR_HIGHLIGHT", highlights_, [this] { ToggleHighlights(); });
//   menu.Show(window);
//
// The chosen command runs before `Show` returns, but not when the document has closed while the menu was open.
#pragma once

#include <functional>
#include <string>

#include "engine/document/document_record.h"
#include "platform/kivra/context_menu.h"

namespace accessibility_plugin {

/// The entries of a menu or of a submenu; borrowed from the `CommandMenu`. Texts are translation keys.
class MenuEntries {
 public:
  using Command = std::function<void()>;

  void Add(const char16_t* key, Command command, bool isEnabled = true);
  /// Adds an entry whose text is translated already.
  void AddText(const std::u16string& text, Command command, bool isEnabled = true);
  void AddCheck(const char16_t* key, bool isChecked, Command command, bool isEnabled = true);
  void AddSeparator() { menu_->AddSeparator(); }
  MenuEntries AddSubmenu(const char16_t* key, bool isEnabled = true);

 protected:
  MenuEntries(Kivra::ContextMenu* menu, const lumarch::DocumentReference& document)
      : menu_(menu), document_(document) {}

 private:
  void AddItem(const std::u16string& text, Command command, uint32_t style, bool isEnabled);

  Kivra::ContextMenu* menu_;
  lumarch::DocumentReference document_;
};

class CommandMenu : public MenuEntries {
 public:
  explicit CommandMenu(QPD_Document* document) : MenuEntries(&menu_, lumarch::DocumentReference(document)) {}

  /// Shows the menu at the pointer.
  void Show(HWND owner);
  /// Shows the menu at a point of the screen.
  void ShowAt(HWND owner, int x, int y);

 private:
  Kivra::ContextMenu menu_;
};

}  // namespace accessibility_plugin
