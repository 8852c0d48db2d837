/*
 * Works a tree panel with clicks and keys and gives back what it shows as text that tests can
 * compare. Menus run through the editor's script, which holds the last menu and takes the choice
 * for one.
 */
#include "tests/support/panel_user.h"

#include <algorithm>

#include "platform/text/text.h"

namespace test {

using Kivra::TreeItem;

std::string PanelUser::Selection() const {
  std::string texts;
  for (const TreeItem row : tree_->GetSelectedItems()) texts += text::ToUtf8(tree_->GetItemText(row)) + '|';
  return texts;
}

void PanelUser::Click(TreeItem row, uint32_t modifiers) {
  person_.Click(*tree_, row, modifiers);
  // A click can start editing the label; `Rename` needs a row at rest before it presses F2.
  tree_->CancelEditLabel();
}

void PanelUser::Press(Kivra::Key key, uint32_t modifiers) {
  // Keys go to the window with the focus, which may have moved elsewhere.
  SetFocus(tree_->GetPlatformHandle());
  person_.Press(key, modifiers);
}

bool PanelUser::Rename(TreeItem row, const std::u16string& label) {
  Click(row);
  Press(Kivra::kKeyF2);
  if (!tree_->GetEditedItem()) return false;
  tree_->FinishEditLabel(label);
  return true;
}

std::string PanelUser::Menu(TreeItem row) {
  OpenMenu(row);
  std::string entries;
  for (const Kivra::MenuItem& item : editor_.Script().GetLastMenu()) {
    // The brackets enclose the star: a checked entry that is disabled reads "(*Name)|".
    const std::string name = item.isSeparator ? "-" : (item.isChecked ? "*" : "") + text::ToUtf8(item.text);
    entries += (item.isEnabled ? name : '(' + name + ')') + '|';
  }
  return entries;
}

bool PanelUser::Offers(TreeItem row, const std::u16string& entry) {
  OpenMenu(row);
  return std::ranges::any_of(editor_.Script().GetLastMenu(),
                             [&](const Kivra::MenuItem& item) { return item.isEnabled && item.text == entry; });
}

void PanelUser::Choose(TreeItem row, const std::u16string& entry) {
  // The choice must be known before the menu opens.
  editor_.Script().Choose(entry);
  OpenMenu(row);
}

}  // namespace test
