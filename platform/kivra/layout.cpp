#include "platform/kivra/layout.h"

#include <algorithm>
#include <sstream>
#include <string_view>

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

using Group = std::shared_ptr<RadioButton::Group>;
using Factory = std::shared_ptr<BaseGUIObject> (*)(Dialog& dialog, const std::u16string& text, const Group& group);

template <class Control>
std::shared_ptr<BaseGUIObject> MakeField(Dialog& dialog, const std::u16string&, const Group&) {
  return std::make_shared<Control>(&dialog);
}

template <class Control>
std::shared_ptr<BaseGUIObject> MakeWithText(Dialog& dialog, const std::u16string& text, const Group&) {
  auto control = std::make_shared<Control>(&dialog);
  control->SetText(text, false);
  return control;
}

std::shared_ptr<BaseGUIObject> MakeRadioButton(Dialog& dialog, const std::u16string& text, const Group& group) {
  auto control = std::make_shared<RadioButton>(&dialog, group);
  control->SetText(text, false);
  return control;
}

struct Kind {
  std::string_view name;
  Factory make;
  /// The least width of the control; a text may need more.
  int width;
  int height;
  DWORD style;
};

constexpr Kind kKinds[] = {
    {"label", MakeWithText<Label>, 0, 17, 0},
    {"edit", MakeField<Edit>, 160, 23, WS_TABSTOP},
    {"multiLineEdit", MakeField<MultiLineEdit>, 320, 90, WS_TABSTOP},
    {"richEdit", MakeField<RichEdit>, 320, 90, WS_TABSTOP},
    {"button", MakeWithText<Button>, 75, 25, WS_TABSTOP},
    {"checkBox", MakeWithText<CheckBox>, 20, 19, WS_TABSTOP},
    {"radioButton", MakeRadioButton, 20, 19, WS_TABSTOP},
    {"comboBox", MakeField<ComboBox>, 160, 23, WS_TABSTOP},
    {"list", MakeField<ListBox>, 320, 160, WS_TABSTOP},
    {"tree", MakeField<TreeView>, 320, 240, WS_TABSTOP},
    {"group", MakeWithText<GroupBox>, 0, 0, 0},
};

constexpr std::string_view kButtonBox = "buttonBox";
constexpr int kButtonHeight = 25;
/// Wide enough for the texts that the code may write on a button.
constexpr int kStandardButtonWidth = 120;
constexpr int kTextPadding = 20;

const Kind* FindKind(const pugi::xml_node& node) {
  const auto* found =
      std::find_if(std::begin(kKinds), std::end(kKinds), [&](const Kind& kind) { return kind.name == node.name(); });
  return found == std::end(kKinds) ? nullptr : found;
}

struct StandardButtonName {
  std::string_view name;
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
  LayoutBox box = MeasureLayout(root, [this](const pugi::xml_node& node) { return NeededSize(node); });
  MONITORINFO monitor;
  GetMonitorInfoW(MonitorFromWindow(parent, MONITOR_DEFAULTTONEAREST), &monitor);
  const Rect screen(monitor.rcWork);
  const Size size = box.size.GetDeflated(screen.GetSize() * screenShare);
  ArrangeLayout(box, Rect(0, 0, size.Width(), size.Height()));

  const bool isInside = style & WS_CHILD;
  const Point corner =
      isInside ? Point() : Point{screen.CenterPoint().x - size.Width() / 2, screen.CenterPoint().y - size.Height() / 2};
  dialog_.MakeWindow(parent, box.place.OffsetRect(corner.x, corner.y), style & ~WS_VISIBLE, WS_EX_CONTROLPARENT);
  dialog_.SetWindowTitle(Text(root));
  dialog_.SetMinimumSize(size);
  const Scope scope{dialog_.GetPlatformHandle(), Point(), std::make_shared<RadioButton::Group>()};
  for (const LayoutBox& child : box.children) Make(child, scope);
}

Size Layout::NeededSize(const pugi::xml_node& control) const {
  if (control.name() == kButtonBox) return Size(0, kButtonHeight);
  const Kind* kind = FindKind(control);
  if (!kind) return Size();
  const int text = dialog_.GetWidthForText(Text(control));
  return Size(text ? std::max(kind->width, text + kTextPadding) : kind->width, kind->height);
}

void Layout::Make(const LayoutBox& box, const Scope& scope) {
  const std::string_view name = box.node.name();
  if (name == "tabs") return MakeTabs(box, scope);
  if (name == kButtonBox) return MakeButtonBox(box, scope);
  Scope inner = scope;
  if (const Kind* kind = FindKind(box.node)) {
    const std::shared_ptr<BaseGUIObject> control = kind->make(dialog_, Text(box.node), scope.radioButtons);
    Add(control, box, scope, kind->style);
    if (auto* button = dynamic_cast<Button*>(control.get())) GiveRole(*button, box.node);
    if (control->Type() == GUIType::kGroupBox) inner.radioButtons = std::make_shared<RadioButton::Group>();
  } else if (name != "row" && name != "column") {
    Script::Instance().ReportProblem(u"Layout: there is no control \"" + text::FromUtf8(name) + u"\"");
  }
  for (const LayoutBox& child : box.children) Make(child, inner);
}

void Layout::GiveRole(Button& button, const pugi::xml_node& node) {
  DialogImpl& impl = *dialog_.GetImpl();
  if (node.attribute("default").as_bool()) impl.defaultButton = &button;
  if (node.attribute("cancel").as_bool()) impl.cancelButton = &button;
}

void Layout::MakeTabs(const LayoutBox& box, const Scope& scope) {
  const auto tabs = std::make_shared<TabWidget>(&dialog_);
  Add(tabs, box, scope, WS_TABSTOP, WS_EX_CONTROLPARENT);
  for (const LayoutBox& child : box.children) {
    const Rect place = child.place.OffsetRect(-box.place.Left(), -box.place.Top());
    const DWORD visible = tabs->tabs_.empty() ? WS_VISIBLE : 0;
    const HWND page = windows::CreateWindow(
        {tabs->GetPlatformHandle(), place.PlatformRect(), WS_CHILD | visible, WS_EX_CONTROLPARENT, {}});
    tabs->tabs_.push_back({Text(child.node), page});
    const Scope inner{page, {child.place.Left(), child.place.Top()}, std::make_shared<RadioButton::Group>()};
    for (const LayoutBox& control : child.children) Make(control, inner);
  }
}

void Layout::MakeButtonBox(const LayoutBox& box, const Scope& scope) {
  const auto buttons = std::make_shared<ButtonBox>(&dialog_);
  Add(buttons, box, scope, 0, WS_EX_CONTROLPARENT);
  const Scope inner{buttons->GetPlatformHandle(), {}, nullptr};
  LayoutBox place;
  std::istringstream names(box.node.attribute("buttons").value());
  for (std::string name; names >> name;) {
    const auto* standard = std::find_if(std::begin(kStandardButtons), std::end(kStandardButtons),
                                        [&](const StandardButtonName& known) { return known.name == name; });
    if (standard == std::end(kStandardButtons)) continue;
    const auto button = std::make_shared<Button>(&dialog_);
    button->SetText(Translator::Instance().Translate(u"Lumarch", standard->key, text::FromUtf8(name)), false);
    place.place = Rect(place.place.Right(), 0, kStandardButtonWidth, kButtonHeight);
    Add(button, place, inner, WS_TABSTOP);
    buttons->buttons_[standard->button] = button;
    DialogImpl& impl = *dialog_.GetImpl();
    (standard->button == kCancelButton ? impl.cancelButton : impl.defaultButton) = button.get();
  }
}

void Layout::Add(std::shared_ptr<BaseGUIObject> control, const LayoutBox& box, const Scope& scope, DWORD style,
                 DWORD extendedStyle) {
  control->SetName(text::FromUtf8(box.node.attribute("name").value()));
  control->MakeWindow(scope.window, box.place.OffsetRect(-scope.origin.x, -scope.origin.y),
                      WS_CHILD | WS_VISIBLE | style, extendedStyle);
  dialog_.GetImpl()->Add(std::move(control));
}

}  // namespace Kivra
