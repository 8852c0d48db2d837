/*
 * Carries out a person's steps on a dialog: a label is resolved to one control, which is then
 * worked through `Kivra::Person` or, where an index is needed, through the widget itself. `Find`
 * stands at the start of clicking, typing and picking, with a test for the kind of control that
 * suits the step. The controls are listed anew at each step, because the step before may have
 * changed the dialog.
 */
#include "platform/host/terminal/dialog_front.h"

#include <algorithm>

#include "platform/host/terminal/shown_windows.h"
#include "platform/kivra/button.h"
#include "platform/kivra/combo_box.h"
#include "platform/kivra/edit.h"
#include "platform/kivra/list_box.h"
#include "platform/kivra/person.h"
#include "platform/kivra/tool_bar.h"

namespace host::terminal {
namespace {

using Kivra::BaseGUIObject;
using Kivra::GUIType;

// The buttons of a tool bar share the bar as their object, so the bar's type lets them pass.
bool TakesClicks(const BaseGUIObject& object) {
  return object.Type() == GUIType::kToolBar || dynamic_cast<const Kivra::Button*>(&object);
}

bool TakesText(const BaseGUIObject& object) {
  const auto* edit = dynamic_cast<const Kivra::Edit*>(&object);
  const auto* combo = dynamic_cast<const Kivra::ComboBox*>(&object);
  return (edit && !edit->IsReadOnly()) || (combo && combo->IsEditable());
}

// A combo box or list without entries does not count, so picking from it is refused as if it were
// not there.
bool HasEntries(const BaseGUIObject& object) { return !ListEntries(object).empty(); }

}  // namespace

void DialogFront::Print() const {
  Say(TitleOf(GetWindow()));
  for (const Control& control : ListControls(dialog_)) control.Print();
}

// Controls that do not fit are removed before labels are compared. A button and a field may thus
// share a label, and "Color#2" counts only the controls that suit the step.
Control DialogFront::Find(const std::u16string& label, std::u16string_view what,
                          bool (*fits)(const BaseGUIObject&)) const {
  std::vector<Control> controls = ListControls(dialog_);
  std::erase_if(controls, [&](const Control& control) { return !fits(*control.object); });
  // The choice for an empty label. The buttons of a tool bar share one window, so with the focus
  // on the bar its first button is found.
  auto found = std::ranges::find(controls, GetFocus(),
                                 [](const Control& control) { return control.object->GetPlatformHandle(); });
  if (!label.empty()) {
    std::vector<std::u16string> labels;
    for (const Control& control : controls) labels.push_back(control.label);
    // `FindLabel` throws when nothing matches, so the index is valid here.
    found = controls.begin() + FindLabel(labels, label, what);
  } else if (controls.size() == 1) {
    found = controls.begin();
  }
  // Reached only without a label: either nothing fits, or several controls do and none has the
  // focus.
  if (found == controls.end())
    throw Refusal((controls.empty() ? u"there is no " : u"say which ") + std::u16string(what));
  if (!found->IsEnabled()) throw Refusal(Quoted(found->label) + u" is disabled");
  return *found;
}

void DialogFront::Click(const std::u16string& label) {
  const Control control = Find(label, u"button", TakesClicks);
  // A tool bar button has no name by which `Person` could find it.
  if (control.toolBarItem >= 0) return static_cast<Kivra::ToolBar*>(control.object)->ClickItem(control.toolBarItem);
  Kivra::Person(dialog_).Click(control.name);
}

void DialogFront::Type(const std::u16string& label, const std::u16string& text) {
  const Control control = Find(label, u"field", TakesText);
  Kivra::Person person(dialog_);
  // Typing may close the dialog and end its widgets, so the window is tested before the field is
  // read back.
  person.Type(control.name, text);
  // Printed when the text is another one than was typed: a field may refuse a key or correct its text, which a person
  // sees at once.
  if (IsWindow(GetWindow()) && person.Read(control.name) != text) control.Print();
}

void DialogFront::Pick(const std::u16string& label, const std::u16string& entry) {
  const Control control = Find(label, u"list", HasEntries);
  const std::vector<std::u16string> entries = ListEntries(*control.object);
  const size_t index = FindLabel(entries, entry, u"entry");
  // Picked by its index, since rows of a list may read alike.
  if (auto* list = dynamic_cast<Kivra::ListBox*>(control.object))
    return list->PickRow(static_cast<int>(index), GetKeyState(VK_CONTROL) < 0 ? Kivra::kModifierControl : 0);
  // Passes the entry as the control spells it, since the person may have given only its beginning.
  Kivra::Person(dialog_).Pick(control.name, entries[index]);
}

void DialogFront::Cancel() {
  if (GetWindow() == PanelWindow()) throw Refusal(u"a panel stays until another one is shown");
  Kivra::Person(dialog_).Close();
}

}  // namespace host::terminal
