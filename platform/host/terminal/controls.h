// The controls of a dialog as a person perceives them: in the order of the layout, each with the label before it.
#pragma once

#include <string>
#include <vector>

#include "platform/kivra/dialog.h"

namespace host::terminal {

struct Control {
  /// Borrowed from the dialog.
  Kivra::BaseGUIObject* object;
  /// The name by which `Kivra::Person` finds the control.
  std::u16string name;
  /// The control's own text, or that of the label before it; its kind when it has neither.
  std::u16string label;
  /// The index of a button in its tool bar; -1 for other controls.
  int toolBarItem = -1;

  bool IsEnabled() const;
  void Print() const;
};

/// The visible controls.
std::vector<Control> ListControls(const Kivra::Dialog& dialog);

/// The entries of a combo box, a list or a row of tabs; nothing for other controls.
std::vector<std::u16string> ListEntries(const Kivra::BaseGUIObject& control);

}  // namespace host::terminal
