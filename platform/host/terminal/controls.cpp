/*
 * Turns the live widgets of a dialog into a flat list of labelled controls and prints them as
 * indented lines. `ListControls` puts the tool bar buttons first and then passes the visible
 * controls on to `Add`, which folds a label into the control behind it, so the order of the list
 * decides which text belongs to which field. A `Control` keeps only a pointer and its texts;
 * value, selection and enabled state are read from the widget when it prints. The widgets must
 * therefore still exist at that time.
 */
#include "platform/host/terminal/controls.h"

#include <utility>

#include "platform/host/terminal/lines.h"
#include "platform/host/terminal/rows.h"
#include "platform/kivra/button_box.h"
#include "platform/kivra/combo_box.h"
#include "platform/kivra/dialog_impl.h"
#include "platform/kivra/edit.h"
#include "platform/kivra/group_box.h"
#include "platform/kivra/label.h"
#include "platform/kivra/list_box.h"
#include "platform/kivra/tab_widget.h"
#include "platform/kivra/tool_bar.h"
#include "platform/windows/window_table.h"

namespace host::terminal {
namespace {

using Kivra::BaseGUIObject;
using Kivra::GUIType;

// Null when the object is of another kind. Derived classes match too, so a caller that means one
// exact kind has to ask `Type()` as well.
template <class Kind>
const Kind* As(const BaseGUIObject& object) {
  return dynamic_cast<const Kind*>(&object);
}

std::u16string_view KindOf(const BaseGUIObject& object) {
  switch (object.Type()) {
    case GUIType::kButton:
    case GUIType::kToolBar:
      return u"button";
    case GUIType::kCheckBox:
      return u"check box";
    case GUIType::kRadioButton:
      return u"radio button";
    case GUIType::kGroupBox:
      return u"group";
    case GUIType::kComboBox:
      return u"choice";
    case GUIType::kListBox:
      return u"list";
    case GUIType::kTreeView:
      return u"tree";
    case GUIType::kTabWidget:
      return u"tabs";
    case GUIType::kLabel:
      return u"";
    default:
      return u"field";
  }
}

// The words that follow label and kind, or nothing for a control without a value. An empty field
// says "empty", so that it differs from a control that has no value to tell.
std::u16string ValueOf(const BaseGUIObject& object) {
  if (const auto* edit = As<Kivra::Edit>(object))
    return Join(
        {edit->GetText().empty() ? u"empty" : Quoted(edit->GetText()), edit->IsReadOnly() ? u"read only" : u""});
  if (const auto* combo = As<Kivra::ComboBox>(object))
    return Join({combo->GetText().empty() ? u"empty" : Quoted(combo->GetText()),
                 combo->IsBalloonTipDisplayed() ? combo->GetBalloonTip().text : u""});
  if (const auto* tabs = As<Kivra::TabWidget>(object)) return Quoted(tabs->GetTabText(tabs->GetCurrentIndex()));
  // The cast alone would also take a plain push button, which has no check state worth telling.
  if (const auto* button = As<Kivra::Button>(object); button && object.Type() != GUIType::kButton)
    return button->GetCheck() ? u"checked" : u"not checked";
  return {};
}

// Empty cells leave no gap, because `Join` drops them: the cells "A", "" and "B" read "A, B".
std::u16string TextOfRow(const Kivra::ListBox& list, int row) {
  std::u16string line;
  for (int column = 0; column < list.GetColumnsCount(); ++column) line = Join({line, list.GetText(row, column)});
  return line;
}

void PrintListRows(const Kivra::ListBox& list) {
  for (int row = 0; row < list.GetCount(); ++row)
    Say(Join({TextOfRow(list, row), list.IsSelected(row) ? u"selected" : u""}), 2);
}

/// The name of the control. Buttons of a button box have none of their own, so they get one from the box.
std::u16string NameOf(const BaseGUIObject& object) {
  // Null when the parent is not a button box; the control then goes by its own name.
  const auto* box = dynamic_cast<Kivra::ButtonBox*>(BaseGUIObject::FromWindow(object.GetParentWindow()));
  if (!box) return object.GetName();
  // A button that is not the box's OK button counts as Cancel. In a box named "box" the two are
  // "box:OK" and "box:Cancel".
  return box->GetName() + (box->GetButton(Kivra::kOKButton).get() == &object ? u":OK" : u":Cancel");
}

void AddToolBars(const Kivra::Dialog& dialog, std::vector<Control>& controls) {
  for (const HWND window : windows::Find(dialog.GetHandle())->children) {
    auto* bar = dynamic_cast<Kivra::ToolBar*>(BaseGUIObject::FromWindow(window));
    // The name stays empty, since these buttons are worked by their index. A child window that is
    // no tool bar gives null, which ends the loop before its first round.
    for (int i = 0; bar && i < bar->GetCount(); ++i) controls.push_back({bar, {}, Spoken(bar->GetItemToolTip(i)), i});
  }
}

/// Adds a control. A label belongs to the field behind it. In front of another label it begins a line, "Type: Text".
void Add(BaseGUIObject& object, std::vector<Control>& controls) {
  Control control{&object, NameOf(object), {}};
  const auto* label = As<Kivra::Label>(object);
  if (const auto* button = As<Kivra::Button>(object)) {
    control.label = Spoken(button->GetSpokenText());
  } else if (const auto* group = As<Kivra::GroupBox>(object)) {
    control.label = Spoken(group->GetText());
  } else if (label) {
    control.label = label->GetText();
  }
  // Points into the vector, so it holds only until the list changes. The label is read from it
  // before `pop_back`.
  const Control* before =
      controls.empty() || controls.back().object->Type() != GUIType::kLabel ? nullptr : &controls.back();
  // A label joins the one before it only if that one has no name and it has one itself. Other
  // controls take the label if they have no text of their own and are not buttons. "Size:" before
  // an edit field makes one entry "Size"; "Type:" before a named label "Text" makes "Type: Text".
  if (before &&
      (label ? before->name.empty() && !control.name.empty() : control.label.empty() && !As<Kivra::Button>(object))) {
    control.label = Spoken(before->label) + (label ? u": " + control.label : u"");
    controls.pop_back();
  }
  // Labels have an empty kind, so one without text is dropped by the next check. The label in
  // front of it then stays last in the list and can still serve the field that follows.
  if (control.label.empty()) control.label = KindOf(object);
  if (!control.label.empty()) controls.push_back(std::move(control));
}

}  // namespace

bool Control::IsEnabled() const {
  // The cast holds because only `AddToolBars` sets an index, and it does so for tool bars alone.
  return object->IsEnabled() && (toolBarItem < 0 || static_cast<Kivra::ToolBar*>(object)->IsItemEnabled(toolBarItem));
}

void Control::Print() const {
  const auto* tree = As<Kivra::TreeView>(*object);
  // Left out when the label is already the kind, or a list without a label would read "list,
  // list".
  const std::u16string_view kind = label == KindOf(*object) ? u"" : KindOf(*object);
  // A tree whose label is only its kind gets no line of its own; its rows speak for it.
  if (!tree || !kind.empty()) Say(Join({label, kind, ValueOf(*object), IsEnabled() ? u"" : u"disabled"}), 1);
  if (tree) return PrintRows(*tree);
  if (const auto* list = As<Kivra::ListBox>(*object)) return PrintListRows(*list);
  std::u16string entries;
  for (const std::u16string& entry : ListEntries(*object)) entries = Join({entries, entry});
  // Only combo boxes and tabs get here with entries, as a list has printed its rows above. A
  // disabled control does not offer what cannot be picked.
  if (!entries.empty() && IsEnabled()) Say(u"one of: " + entries, 2);
}

std::vector<Control> ListControls(const Kivra::Dialog& dialog) {
  std::vector<Control> controls;
  AddToolBars(dialog, controls);
  // Hidden controls are left out before `Add` sees them, so a hidden label cannot lend its text to
  // the next field.
  for (const auto& object : dialog.GetImpl()->controls)
    if (object->Type() != GUIType::kButtonBox && IsWindowVisible(object->GetPlatformHandle())) Add(*object, controls);
  return controls;
}

// Keeps empty entries too: an index in the result is also the index in the control, and
// `DialogFront::Pick` relies on that for rows.
std::vector<std::u16string> ListEntries(const BaseGUIObject& control) {
  std::vector<std::u16string> entries;
  if (const auto* combo = As<Kivra::ComboBox>(control))
    for (int i = 0; i < combo->GetCount(); ++i) entries.push_back(combo->GetItemText(i));
  if (const auto* list = As<Kivra::ListBox>(control))
    for (int i = 0; i < list->GetCount(); ++i) entries.push_back(TextOfRow(*list, i));
  if (const auto* tabs = As<Kivra::TabWidget>(control))
    for (int i = 0; i < tabs->GetCount(); ++i) entries.push_back(tabs->GetTabText(i));
  return entries;
}

}  // namespace host::terminal
