// The controls of a dialog as a person perceives them: in the order of the layout, each with the label before it.
#pragma once

#include <string>
#include <vector>

#include "platform/kivra/dialog.h"

namespace host::terminal {

struct Control {
  /// Borrowed from the dialog.
  Kivra::BaseGUIObject* object;
  /// By which `Kivra::Person` finds it.
  std::u16string name;
  /// Its own text or that of the label before it; its kind where it has neither.
  std::u16string label;
  /// Of a button in a tool bar.
  int toolBarItem = -1;

  bool IsEnabled() const;
  void Print() const;
};

/// Those that can be seen.
std::vector<Control> ListControls(const Kivra::Dialog& dialog);

/// What a combo box, a list or a row of tabs offers; nothing for other controls.
std::vector<std::u16string> ListEntries(const Kivra::BaseGUIObject& control);

}  // namespace host::terminal
