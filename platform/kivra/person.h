// A person in front of a dialog: finds controls by name and works them with mouse and keyboard.
//
// Everything a person does raises the same events and signals as it would on a screen. What a person cannot do (press a
// button that is hidden or disabled, type into a list) is reported as a problem of the script.
#pragma once

#include <memory>
#include <string>

#include "platform/kivra/dialog.h"
#include "platform/kivra/tree_view.h"

namespace Kivra {

class KIVRA_API Person {
 public:
  explicit Person(Dialog& dialog);

  /// The dialog in front of the person.
  Dialog& GetDialog() const { return dialog_; }

  /// The dialog's first tree view; null without one.
  std::shared_ptr<TreeView> GetTree() const;

  /// Clicks a button, check box or radio button; a button of a button box is named "buttonBox:OK" or
  /// "buttonBox:Cancel".
  void Click(const std::u16string& name);
  /// Moves the focus to the field, selects all and types over it, key by key.
  void Type(const std::u16string& name, const std::u16string& text);
  /// Types where the focus is.
  void Type(const std::u16string& text);
  /// Picks the entry of a combo box, the tab of a tab widget, the row of a list box or a tree view, by its text.
  void Pick(const std::u16string& name, const std::u16string& entry);
  /// The text that a label, button, group box, field or combo box shows.
  std::u16string Read(const std::u16string& name);

  /// Presses and releases a key where the focus is. Without `typed` the key types what it usually does. False when the
  /// dialog left the key to the host.
  bool Press(Key key, uint32_t modifiers = 0, const std::u16string& typed = {});

  /// Presses Control and V with this text copied.
  void Paste(const std::u16string& text);

  // These work a tree view with the mouse, on the label of the item. The right button asks for the context menu.
  void Click(TreeView& tree, TreeItem item, uint32_t modifiers = 0, uint32_t button = kLeftButton);

  /// Closes the dialog with the cross of its title bar.
  void Close();

 private:
  class Modifiers;

  /// The control of that name. When there is none or it cannot be used, null, and the script is told of a problem.
  std::shared_ptr<BaseGUIObject> Find(const std::u16string& name, bool toUse = true);
  bool SendKey(EventType type, Key key, uint32_t modifiers, const std::u16string& typed);
  /// Sends the event to the tree. True when the event procedure kept it from the tree.
  bool SendToTree(TreeView& tree, TreeItem item, EventType type, uint32_t buttons, uint32_t modifiers);

  Dialog& dialog_;
  HWND window_;
};

}  // namespace Kivra
