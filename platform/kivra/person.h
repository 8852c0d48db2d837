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

  /// Clicks a button, check box or radio button; a button of a button box is named "buttonBox:OK" or
  /// "buttonBox:Cancel".
  void Click(const std::u16string& name);
  /// Moves the focus to the field, selects all and types over it, key by key.
  void Type(const std::u16string& name, const std::u16string& text);
  /// Types where the focus is.
  void Type(const std::u16string& text);
  /// Picks the entry of a combo box, the tab of a tab widget, the row of a list box.
  void Pick(const std::u16string& name, const std::u16string& entry);
  /// What a label, button, group box, field or combo box shows.
  std::u16string Read(const std::u16string& name);

  /// Presses and releases a key where the focus is. False when the dialog left it to the host.
  bool Press(Key key, uint32_t modifiers = 0, const std::u16string& typed = {});

  // Works a tree view with the mouse.
  void Click(TreeView& tree, TreeItem item, uint32_t modifiers = 0, uint32_t button = kLeftButton);
  void DoubleClick(TreeView& tree, TreeItem item, uint32_t modifiers = 0);

  /// Closes the dialog with the cross of its title bar.
  void Close();

 private:
  std::shared_ptr<BaseGUIObject> Find(const std::u16string& name);
  bool CanUse(const std::shared_ptr<BaseGUIObject>& control, const std::u16string& name);
  void Fail(const std::u16string& problem) const;

  Dialog& dialog_;
};

}  // namespace Kivra
