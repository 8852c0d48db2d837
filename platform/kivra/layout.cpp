#include "platform/kivra/layout.h"

#include <algorithm>
#include <cstring>
#include <sstream>

#include "platform/kivra/button_box.h"
#include "platform/kivra/check_box.h"
#include "platform/kivra/combo_box.h"
#include "platform/kivra/dialog_impl.h"
#include "platform/kivra/group_box.h"
#include "platform/kivra/label.h"
#include "platform/kivra/list_box.h"
#include "platform/kivra/rich_edit.h"
#include "platform/kivra/script.h"
#include "platform/kivra/tab_widget.h"
#include "platform/kivra/translator.h"
#include "platform/kivra/tree_view.h"
#include "platform/text/paths.h"
#include "platform/text/text.h"

namespace Kivra {
namespace {

constexpr int kDeepest = 16;
constexpr int kGap = 6;
constexpr int kMargin = 10;
/// The title of a group, the tabs above their pages.
constexpr int kHeadHeight = 20;

using Factory = std::shared_ptr<BaseGUIObject> (*)(Dialog& dialog, const std::u16string& text);

template <class Control>
std::shared_ptr<BaseGUIObject> MakeField(Dialog& dialog, const std::u16string&) {
  return std::make_shared<Control>(&dialog);
}

template <class Control>
std::shared_ptr<BaseGUIObject> MakeWithText(Dialog& dialog, const std::u16string& text) {
  auto control = std::make_shared<Control>(&dialog);
  control->SetText(text, false);
  return control;
}

struct Kind {
  const char* name;
  Factory make;
  int width;
  int height;
  bool isTabStop;
  /// Takes the room that is left.
  bool isWide;
};

constexpr Kind kKinds[] = {
    {"label", MakeWithText<Label>, 0, 17, false, true},
    {"edit", MakeField<Edit>, 160, 23, true, true},
    {"multiLineEdit", MakeField<MultiLineEdit>, 320, 90, true, true},
    {"richEdit", MakeField<RichEdit>, 320, 90, true, true},
    {"button", MakeWithText<Button>, 75, 25, true, false},
    {"checkBox", MakeWithText<CheckBox>, 20, 19, true, false},
    {"radioButton", nullptr, 20, 19, true, false},
    {"comboBox", MakeField<ComboBox>, 160, 23, true, true},
    {"list", MakeField<ListBox>, 320, 160, true, true},
    {"tree", MakeField<TreeView>, 320, 240, true, true},
    {"group", MakeWithText<GroupBox>, 0, 0, false, true},
};

const Kind* FindKind(const pugi::xml_node& node) {
  const auto* found = std::find_if(std::begin(kKinds), std::end(kKinds),
                                   [&](const Kind& kind) { return !strcmp(kind.name, node.name()); });
  return found == std::end(kKinds) ? nullptr : found;
}

bool Is(const pugi::xml_node& node, const char* name) { return !strcmp(node.name(), name); }

bool IsWide(const pugi::xml_node& node) {
  const Kind* kind = FindKind(node);
  return !node.attribute("width") && (!kind || kind->isWide);
}

/// What stands round the children.
Rect Inside(const pugi::xml_node& node, const Rect& place) {
  Rect inside = place;
  if (Is(node, "dialog") || Is(node, "group") || Is(node, "tab")) inside.Inflate(-kMargin, -kMargin);
  if (Is(node, "group") || Is(node, "tabs")) inside.SetTop(inside.Top() + kHeadHeight);
  return inside;
}

struct StandardButtonName {
  const char* name;
  StandardButton button;
  const char16_t* key;
};

constexpr StandardButtonName kStandardButtons[] = {
    {"OK", kOKButton, u"IDS_STR_OK"},
    {"Cancel", kCancelButton, u"IDS_STR_CANCEL"},
};

}  // namespace

Layout::Layout(Dialog& dialog, const std::u16string& windowsPath) : dialog_(dialog) {
  const std::string path = text::RealPath(windowsPath);
  const pugi::xml_parse_result result = document_.load_file(path.c_str());
  if (!result) Script::Instance().ReportProblem(text::FromUtf8("Layout " + path + ": " + result.description()));
}

std::u16string Layout::Text(const pugi::xml_node& node) const {
  const std::u16string key = text::FromUtf8(node.attribute("text").value());
  if (key.empty()) return key;
  const std::u16string unit = text::FromUtf8(document_.document_element().attribute("strings").value());
  return Translator::Instance().Translate(unit, key, key);
}

void Layout::Build(HWND parent, DWORD style, double screenShare) {
  const pugi::xml_node root = document_.document_element();
  Box box = Measure(root, 0);
  MONITORINFO monitor;
  GetMonitorInfoW(MonitorFromWindow(parent, MONITOR_DEFAULTTONEAREST), &monitor);
  const Rect screen(monitor.rcWork);
  const Size size = box.size.GetDeflated(screen.GetSize() * screenShare);
  Arrange(box, Rect(0, 0, size.Width(), size.Height()));

  const bool isInside = style & WS_CHILD;
  const Point corner =
      isInside ? Point() : Point{screen.CenterPoint().x - size.Width() / 2, screen.CenterPoint().y - size.Height() / 2};
  dialog_.MakeWindow(parent, box.place.OffsetRect(corner.x, corner.y), style & ~WS_VISIBLE, WS_EX_CONTROLPARENT);
  dialog_.SetWindowTitle(Text(root));
  dialog_.SetMinimumSize(size);
  const Scope scope{dialog_.GetPlatformHandle(), Point(), std::make_shared<RadioButton::Group>()};
  for (const Box& child : box.children) Make(child, scope);
}

Layout::Box Layout::Measure(const pugi::xml_node& node, int depth) const {
  Box box{node, Size(), Rect(), {}};
  if (depth < kDeepest)
    for (const pugi::xml_node& child : node.children())
      if (child.type() == pugi::node_element) box.children.push_back(Measure(child, depth + 1));
  box.size = NeededSize(box);
  box.size.SetWidth(node.attribute("width").as_int(box.size.Width()));
  box.size.SetHeight(node.attribute("height").as_int(box.size.Height()));
  return box;
}

Size Layout::NeededSize(const Box& box) const {
  if (const Kind* kind = FindKind(box.node); kind && kind->make != MakeWithText<GroupBox>) {
    const int text = dialog_.GetWidthForText(Text(box.node));
    return Size(text ? std::max(kind->width, text + 20) : kind->width, kind->height);
  }
  if (Is(box.node, "buttonBox")) return Size(0, 25);
  Size inner;
  for (const Box& child : box.children) {
    const Size larger = inner.GetInflated(child.size);
    const Size gap = inner == Size() ? Size() : Size(kGap, kGap);
    if (Is(box.node, "row"))
      inner = Size(inner.Width() + gap.Width() + child.size.Width(), larger.Height());
    else if (Is(box.node, "tabs"))
      inner = larger;
    else
      inner = Size(larger.Width(), inner.Height() + gap.Height() + child.size.Height());
  }
  const Rect frame = Inside(box.node, Rect());
  return Size(inner.Width() - frame.Width(), inner.Height() - frame.Height());
}

void Layout::Arrange(Box& box, const Rect& place) {
  box.place = place;
  const Rect inside = Inside(box.node, place);
  const bool isRow = Is(box.node, "row");
  int left = 0;
  int wide = 0;
  for (const Box& child : box.children) {
    left += child.size.Width() + kGap;
    wide += IsWide(child.node);
  }
  const int spare = isRow && wide ? std::max(inside.Width() + kGap - left, 0) / wide : 0;

  Point corner{inside.Left(), inside.Top()};
  for (Box& child : box.children) {
    const bool isTab = Is(child.node, "tab");
    const int width = !IsWide(child.node) ? child.size.Width() : isRow ? child.size.Width() + spare : inside.Width();
    Arrange(child, Rect(corner.x, corner.y, width, isTab ? inside.Height() : child.size.Height()));
    if (isRow) corner.x += width + kGap;
    if (!isRow && !isTab) corner.y += child.size.Height() + kGap;
  }
}

void Layout::Make(const Box& box, const Scope& scope) {
  if (Is(box.node, "tabs")) return MakeTabs(box, scope);
  if (Is(box.node, "buttonBox")) return MakeButtonBox(box, scope);
  Scope inner = scope;
  if (const Kind* kind = FindKind(box.node)) {
    std::shared_ptr<BaseGUIObject> control;
    if (kind->make) {
      control = kind->make(dialog_, Text(box.node));
    } else {
      auto radioButton = std::make_shared<RadioButton>(&dialog_, scope.radioButtons);
      radioButton->SetText(Text(box.node), false);
      control = radioButton;
    }
    Add(control, box, scope, kind->isTabStop ? WS_TABSTOP : 0);
    if (auto* button = dynamic_cast<Button*>(control.get())) GiveRole(*button, box.node);
    if (control->Type() == GUIType::kGroupBox) inner.radioButtons = std::make_shared<RadioButton::Group>();
  }
  for (const Box& child : box.children) Make(child, inner);
}

void Layout::GiveRole(Button& button, const pugi::xml_node& node) {
  DialogImpl& impl = *dialog_.GetImpl();
  if (node.attribute("default").as_bool()) impl.defaultButton = &button;
  if (node.attribute("cancel").as_bool()) impl.cancelButton = &button;
  const pugi::xml_attribute result = node.attribute("result");
  if (result) button.clicked.Connect([dialog = &dialog_, end = result.as_int()] { dialog->Done(end); });
}

void Layout::MakeTabs(const Box& box, const Scope& scope) {
  const auto tabs = std::make_shared<TabWidget>(&dialog_);
  Add(tabs, box, scope, WS_TABSTOP, WS_EX_CONTROLPARENT);
  for (const Box& child : box.children) {
    const Rect place = child.place.OffsetRect(-box.place.Left(), -box.place.Top());
    const DWORD visible = tabs->tabs_.empty() ? WS_VISIBLE : 0;
    const HWND page = windows::CreateWindow(
        {tabs->GetPlatformHandle(), place.PlatformRect(), WS_CHILD | visible, WS_EX_CONTROLPARENT, {}});
    tabs->tabs_.push_back({Text(child.node), page});
    const Scope inner{page, {child.place.Left(), child.place.Top()}, std::make_shared<RadioButton::Group>()};
    for (const Box& control : child.children) Make(control, inner);
  }
}

void Layout::MakeButtonBox(const Box& box, const Scope& scope) {
  const auto buttons = std::make_shared<ButtonBox>(&dialog_);
  Add(buttons, box, scope, 0, WS_EX_CONTROLPARENT);
  std::istringstream names(box.node.attribute("buttons").value());
  Box place = box;
  for (std::string name; names >> name;) {
    const auto* standard = std::find_if(std::begin(kStandardButtons), std::end(kStandardButtons),
                                        [&](const StandardButtonName& known) { return known.name == name; });
    if (standard == std::end(kStandardButtons)) continue;
    const auto button = std::make_shared<Button>(&dialog_);
    button->SetText(Translator::Instance().Translate(u"Lumarch", standard->key, text::FromUtf8(name)), false);
    place.node = {};
    place.place.SetWidth(std::max(75, dialog_.GetWidthForText(button->GetText()) + 20));
    Add(button, place, {buttons->GetPlatformHandle(), {box.place.Left(), box.place.Top()}, nullptr}, WS_TABSTOP);
    place.place = place.place.OffsetRect(place.place.Width() + kGap, 0);
    buttons->buttons_[standard->button] = button;
    DialogImpl& impl = *dialog_.GetImpl();
    (standard->button == kCancelButton ? impl.cancelButton : impl.defaultButton) = button.get();
  }
}

void Layout::Add(std::shared_ptr<BaseGUIObject> control, const Box& box, const Scope& scope, DWORD style,
                 DWORD extendedStyle) {
  control->SetName(text::FromUtf8(box.node.attribute("name").value()));
  control->MakeWindow(scope.window, box.place.OffsetRect(-scope.origin.x, -scope.origin.y),
                      WS_CHILD | WS_VISIBLE | style, extendedStyle);
  dialog_.GetImpl()->Add(std::move(control));
}

}  // namespace Kivra
