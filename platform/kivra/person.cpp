/*
 * Plays mouse and keyboard input into a dialog by building events and sending them to its
 * controls. Named actions go through Find, which checks the control and reports a problem when it
 * is missing or cannot be used. Key input ends in SendKey, which routes each event between the
 * message filter, the focused control and the dialog. Handlers run inside these calls and may
 * close the dialog, so window handles are tested again between one event and the next.
 */
#include "platform/kivra/person.h"

#include "platform/kivra/button_box.h"
#include "platform/kivra/combo_box.h"
#include "platform/kivra/dialog_impl.h"
#include "platform/kivra/edit.h"
#include "platform/kivra/group_box.h"
#include "platform/kivra/key_codes.h"
#include "platform/kivra/label.h"
#include "platform/kivra/list_box.h"
#include "platform/kivra/script.h"
#include "platform/kivra/tab_widget.h"
#include "platform/kivra/tree_text.h"
#include "platform/text/text.h"
#include "platform/windows/desktop.h"

namespace Kivra {
namespace {

constexpr char16_t kButtonMark = u':';

bool IsUsable(HWND window) {
  if (!IsWindowVisible(window)) return false;
  // Climbs through the parents, since a disabled ancestor blocks the control too. The loop stops
  // at the first window that is not a child, and that one is tested last.
  for (; window && GetWindowLongW(window, GWL_STYLE) & WS_CHILD; window = GetParent(window))
    if (!IsWindowEnabled(window)) return false;
  return !window || IsWindowEnabled(window);
}

void Fail(const std::u16string& problem) { Script::Instance().ReportProblem(problem); }

/// Finds the first visible row with this text.
TreeItem FindShownRow(const TreeView& tree, const std::u16string& text) {
  TreeItem found = nullptr;
  // The visit goes on after a match, so the test of `found` is what keeps the first row when texts
  // repeat.
  VisitShownRows(tree, [&](TreeItem row, int) {
    if (!found && tree.GetItemText(row) == text) found = row;
  });
  return found;
}

// A miss gives -1, which callers pass straight to IsTabEnabled or ComboBox::Pick; the result of
// that call decides whether the entry counts as there.
template <class List>
int IndexOf(const List& list, std::u16string (List::*textOf)(int) const, const std::u16string& text) {
  for (int i = 0; i < list.GetCount(); ++i)
    if ((list.*textOf)(i) == text) return i;
  return -1;
}

bool PickTab(TabWidget& tabs, const std::u16string& text) {
  const int index = IndexOf(tabs, &TabWidget::GetTabText, text);
  if (!tabs.IsTabEnabled(index)) return false;
  tabs.SetCurrentIndex(index);
  return true;
}

// IndexOf does not fit here: ListBox::GetText has a second parameter, and its default is lost
// through a member pointer.
bool PickListRow(ListBox& list, const std::u16string& text) {
  for (int row = 0; row < list.GetCount(); ++row) {
    if (list.GetText(row) != text) continue;
    list.PickRow(row);
    return true;
  }
  return false;
}

}  // namespace

/// Holds keys down for a scope. The keyboard knows them, and the control with the focus hears of them.
class Person::Modifiers {
 public:
  Modifiers(Person& person, uint32_t modifiers) : person_(person), modifiers_(modifiers) { Hold(true); }
  ~Modifiers() { Hold(false); }
  Modifiers(const Modifiers&) = delete;
  Modifiers& operator=(const Modifiers&) = delete;

 private:
  void Hold(bool down) {
    for (const auto& [modifier, key] :
         {std::pair(kModifierShift, kKeyShift), std::pair(kModifierControl, kKeyControl)}) {
      if (!(modifiers_ & modifier)) continue;
      // The key state changes before the event goes out, so a handler that asks the keyboard
      // already sees it. The press carries its own modifier flag, the release carries none.
      windows::SetKeyDown(VirtualKeyOf(key), down);
      person_.SendKey(down ? kKeyPress : kKeyRelease, key, down ? modifier : 0, {});
    }
  }

  Person& person_;
  uint32_t modifiers_;
};

Person::Person(Dialog& dialog) : dialog_(dialog), window_(dialog.GetPlatformHandle()) {}

// In "buttonBox:OK" the mark is at 9, so the control is looked up as "buttonBox" and "OK" chooses
// the button. Without a mark, substr(0, npos) keeps the whole name.
std::shared_ptr<BaseGUIObject> Person::Find(const std::u16string& name, bool toUse) {
  if (!IsWindow(window_)) {
    Fail(u"\"" + name + u"\" is wanted in a dialog that is gone");
    return nullptr;
  }
  const size_t mark = name.find(kButtonMark);
  std::shared_ptr<BaseGUIObject> control = dialog_.GetElementByName(name.substr(0, mark));
  if (const auto box = std::dynamic_pointer_cast<ButtonBox>(control); box && mark != std::u16string::npos)
    control = box->GetButton(name.substr(mark + 1) == u"OK" ? kOKButton : kCancelButton);
  // Read passes false for `toUse`, so a hidden or disabled control can still be read, while acting
  // on one is a problem.
  const bool isUsable = control && (!toUse || IsUsable(control->GetPlatformHandle()));
  if (!isUsable) {
    Fail(u"\"" + name + (control ? u"\" is hidden or disabled in " : u"\" is not in ") + u"\"" +
         dialog_.GetWindowTitle() + u"\"");
    return nullptr;
  }
  return control;
}

std::shared_ptr<TreeView> Person::GetTree() const {
  if (!IsWindow(window_)) return nullptr;
  for (const auto& control : dialog_.GetImpl()->controls)
    if (const auto tree = std::dynamic_pointer_cast<TreeView>(control)) return tree;
  return nullptr;
}

void Person::Click(const std::u16string& name) {
  const auto button = std::dynamic_pointer_cast<Button>(Find(name));
  if (!button) return;
  // The handle is taken before the press, because a press handler may hide, disable or destroy the
  // button. In each of these cases the release is left out.
  const HWND window = button->GetPlatformHandle();
  MouseEvent press(kMousePress, {1, 1}, kLeftButton, 0);
  MouseEvent release(kMouseRelease, {1, 1}, 0, 0);
  button->Send(press);
  if (IsUsable(window)) button->Send(release);
}

void Person::Type(const std::u16string& name, const std::u16string& text) {
  const auto control = Find(name);
  if (!control) return;
  SetFocus(control->GetPlatformHandle());
  if (const auto edit = std::dynamic_pointer_cast<Edit>(control)) edit->SetSel(0, -1);
  if (const auto combo = std::dynamic_pointer_cast<ComboBox>(control)) combo->SetSel(0, -1);
  // An empty text sends no key that could replace the selection, so Delete clears the field
  // instead.
  if (text.empty()) Press(kKeyDelete);
  Type(text);
}

void Person::Type(const std::u16string& text) {
  for (size_t i = 0; i < text.size(); ++i) {
    std::u16string typed(1, text[i]);
    const bool isPair = text::IsHighSurrogate(text[i]) && i + 1 < text.size();
    // Both halves of a surrogate pair go into one key press: U+1F600, stored as D83D DE00, is
    // typed as one character and not as two broken ones.
    if (isPair) typed += text[++i];
    const Key key = KeyOf(typed[0]);
    SendKey(kKeyPress, key, 0, typed);
    SendKey(kKeyRelease, key, 0, {});
  }
}

void Person::Paste(const std::u16string& text) {
  // The clipboard must be filled before the key press, as the field reads it while handling
  // Control and V.
  TextField::Clipboard() = text;
  Press(kKeyV, kModifierControl);
}

void Person::Pick(const std::u16string& name, const std::u16string& entry) {
  const auto control = Find(name);
  if (!control) return;
  SetFocus(control->GetPlatformHandle());
  bool isThere = false;
  if (const auto combo = std::dynamic_pointer_cast<ComboBox>(control))
    isThere = combo->Pick(IndexOf(*combo, &ComboBox::GetItemText, entry));
  else if (const auto tabs = std::dynamic_pointer_cast<TabWidget>(control))
    isThere = PickTab(*tabs, entry);
  else if (const auto list = std::dynamic_pointer_cast<ListBox>(control))
    isThere = PickListRow(*list, entry);
  else if (const auto tree = std::dynamic_pointer_cast<TreeView>(control)) {
    const TreeItem item = FindShownRow(*tree, entry);
    // Only a row that was not found is reported below. A row that is found but cannot be clicked
    // is reported by Click itself.
    isThere = item;
    if (item) Click(*tree, item);
  }
  if (!isThere) Fail(u"\"" + entry + u"\" is not offered by \"" + name + u"\"");
}

std::u16string Person::Read(const std::u16string& name) {
  const auto control = Find(name, false);
  if (const auto label = std::dynamic_pointer_cast<Label>(control)) return label->GetText();
  if (const auto button = std::dynamic_pointer_cast<Button>(control)) return button->GetText();
  if (const auto group = std::dynamic_pointer_cast<GroupBox>(control)) return group->GetText();
  if (const auto edit = std::dynamic_pointer_cast<Edit>(control)) return edit->GetText();
  if (const auto combo = std::dynamic_pointer_cast<ComboBox>(control)) return combo->GetText();
  return {};
}

bool Person::Press(Key key, uint32_t modifiers, const std::u16string& typed) {
  // Lives until the function returns, so the modifiers enclose the key. Paste, for example, sends
  // Control down, V down, V up, Control up.
  const Modifiers held(*this, modifiers);
  const bool isDone = SendKey(kKeyPress, key, modifiers, typed.empty() ? TextOf(key) : typed);
  SendKey(kKeyRelease, key, modifiers, {});
  return isDone;
}

// Returns true when the filter, the control or the dialog handled the key. Each stage sees it only
// if the one before let it pass.
bool Person::SendKey(EventType type, Key key, uint32_t modifiers, const std::u16string& typed) {
  if (!IsWindow(window_)) return false;
  const HWND focus = GetFocus();
  const auto virtualKey = static_cast<uint32_t>(VirtualKeyOf(key));
  MSG message{focus, static_cast<UINT>(type == kKeyPress ? WM_KEYDOWN : WM_KEYUP), virtualKey, 0, 0, {}};
  if (const MessageFilter filter = dialog_.GetPreTranslateMessage()) {
    const int result = filter(&message);
    // With a result other than kGoOn the key reaches neither control nor dialog; it counts as
    // handled only for kHandled.
    if (result != kGoOn) return result == kHandled;
  }
  KeyEvent event(type, key, modifiers, virtualKey, typed);
  // When the focus lies outside this dialog there is no target, and the key goes to the dialog
  // alone.
  BaseGUIObject* target = IsChild(window_, focus) ? BaseGUIObject::FromWindow(focus) : nullptr;
  if (target && type == kKeyPress && target->TakeInnerKey(event)) return true;
  // The dialog gets these keys first, as the keyboard must lead out of every control.
  const bool isForDialog =
      key == kKeyTab || key == kKeyEscape || (key == kKeyReturn && !(target && target->WantsReturn()));
  // Return goes to a control first only if that control wants it, as a multi-line field does. A
  // key that the control leaves unhandled still falls through to the dialog.
  if (!isForDialog && target && target->Send(event)) return true;
  // The control may have closed the dialog while handling the key, so the window is tested once
  // more.
  return IsWindow(window_) && dialog_.Send(event);
}

bool Person::SendToTree(TreeView& tree, TreeItem item, EventType type, uint32_t buttons, uint32_t modifiers) {
  MouseEvent event(type, tree.GetItemRect(item).CenterPoint(), buttons, modifiers);
  return tree.Send(event);
}

void Person::Click(TreeView& tree, TreeItem item, uint32_t modifiers, uint32_t button) {
  const HWND window = tree.GetPlatformHandle();
  // An empty rectangle is taken to mean that the item is not shown, so there is no point to click
  // on.
  if (!IsUsable(window) || tree.GetItemRect(item).IsEmpty())
    return Fail(u"A tree item cannot be clicked, because it or its tree is hidden or disabled");
  const Modifiers held(*this, modifiers);
  const bool isTaken = SendToTree(tree, item, kMousePress, button, modifiers);
  // Stops when the press has rebuilt the tree or ended its window.
  if (!IsWindow(window) || !tree.HasItem(item)) return;
  SendToTree(tree, item, kMouseRelease, 0, modifiers);
  // The menu request follows only a right click whose press was not taken, and only while the
  // window has survived the release.
  if (button != kRightButton || isTaken || !IsWindow(window)) return;
  ContextMenuEvent request(kContextMenu);
  tree.Send(request);
}

void Person::Close() { SendMessageW(window_, WM_CLOSE, 0, 0); }

}  // namespace Kivra
