// The base of the tree panels, in the editor's window.
#include <gtest/gtest.h>

#include "common/panels/general_ctrl_panel_view.h"
#include "common/panels/tab_focus.h"
#include "platform/interface/application.h"
#include "platform/kivra/tool_bar.h"
#include "platform/text/text.h"
#include "tests/support/editor.h"

namespace {

using namespace accessibility_plugin;
using Kivra::Person;
using Kivra::TreeItem;

/// A panel with this tree, and a tool bar behind it:
///
///   root
///     a
///       a1
///         a2
///     b
///       b1
class Panel : public CGeneralCtrlPanelView {
 public:
  explicit Panel(HWND parent) : CGeneralCtrlPanelView(nullptr, parent) {
    DoModeless(true);
    notify = [this](const PanelNotification& notification) {
      EXPECT_EQ(notification.code, PanelNotification::kExpandingTree);
      told += "told of " + NameOf(notification.item) + " ";
    };
    toolBar.Create(this);
  }

  std::string NameOf(TreeItem item) { return text::ToUtf8(GetTreeView()->GetItemText(item)); }

  TreeItem Add(const char16_t* name, TreeItem parent) {
    items.push_back(GetTreeView()->InsertItem(name, parent));
    return items.back();
  }

  /// What is expanded, behind what the panel told before.
  std::string State() {
    std::string state = told;
    for (const TreeItem item : items)
      if (GetTreeView()->IsExpanded(item)) state += NameOf(item) + " ";
    return state;
  }

  Kivra::ToolBar toolBar;
  std::vector<TreeItem> items;
  std::string told;
};

struct PanelView : testing::Test {
  PanelView() {
    const TreeItem root = panel.Add(u"root", nullptr);
    panel.Add(u"a2", panel.Add(u"a1", panel.Add(u"a", root)));
    panel.Add(u"b1", panel.Add(u"b", root));
  }

  test::Editor editor;
  Panel panel{AppGetMainFrame()};
  Person person{panel};
  Kivra::TreeView& tree = *panel.GetTreeView();
};

TEST_F(PanelView, AnswersTheKeysOfItsTree) {
  using namespace Kivra;
  const struct {
    const char* what;
    bool isUnfolded;
    Key key;
    uint32_t modifiers;
    const char* state;
  } cases[] = {
      {"keypad *", false, kKeyPadAsterisk, 0, "told of a root a a1 "},
      {"keypad * with Shift", false, kKeyPadAsterisk, kModifierShift, "told of root root a a1 b "},
      {"* on a key of its own", false, kKeyAsterisk, 0, "told of a root a a1 "},
      {"the same with Shift", false, kKeyAsterisk, kModifierShift, "told of root root a a1 b "},
      {"8", false, kKey8, 0, "root "},
      {"8 with Shift", false, kKey8, kModifierShift, "told of a root a a1 "},
      {"keypad /", true, kKeyPadSlash, 0, "root b "},
      {"keypad / with Shift", true, kKeyPadSlash, kModifierShift, ""},
      {"/", true, kKeySlash, 0, "root b "},
      {"/ with Shift", true, kKeySlash, kModifierShift, "root a a1 b "},
      {"another key", true, kKeyA, 0, "root a a1 b "},
  };
  const TreeItem a = panel.items[1];
  for (const auto& one : cases) {
    SCOPED_TRACE(one.what);
    for (const TreeItem item : panel.items) tree.ExpandItem(item, one.isUnfolded);
    tree.ExpandItem(tree.GetRootItem());
    SetFocus(tree.GetPlatformHandle());
    person.Click(tree, a);
    panel.told.clear();
    person.Press(one.key, one.modifiers);
    EXPECT_EQ(panel.State(), one.state);
  }

  tree.ExpandItem(tree.GetRootItem());
  person.Click(tree, a);
  EXPECT_FALSE(tree.GetEditedItem());
  person.Press(kKeyF2);
  EXPECT_EQ(tree.GetEditedItem(), a);

  panel.CollapseItemAtPoint(tree.GetItemRect(tree.GetRootItem()).CenterPoint());
  EXPECT_FALSE(tree.IsExpanded(tree.GetRootItem()));
}

TEST_F(PanelView, LeadsTheFocusThroughAndOut) {
  const HWND first = tree.GetPlatformHandle();
  const HWND last = panel.toolBar.GetPlatformHandle();
  // From outside, as the host asks when Tab is pressed.
  SetFocus(AppGetMainFrame());
  EXPECT_TRUE(CycleTabFocus(panel.GetPlatformHandle(), true));
  EXPECT_EQ(GetFocus(), last);
  SetFocus(AppGetMainFrame());
  EXPECT_TRUE(CycleTabFocus(panel.GetPlatformHandle(), false));
  EXPECT_EQ(GetFocus(), first);

  EXPECT_TRUE(CycleTabFocus(panel.GetPlatformHandle(), false));
  EXPECT_FALSE(CycleTabFocus(panel.GetPlatformHandle(), true));
  EXPECT_FALSE(person.Press(Kivra::kKeyTab, Kivra::kModifierShift)) << "Shift and Tab leave from the first control";
  EXPECT_TRUE(person.Press(Kivra::kKeyTab));
  EXPECT_EQ(GetFocus(), last);
  EXPECT_FALSE(person.Press(Kivra::kKeyTab)) << "Tab leaves from the last one";
  EXPECT_EQ(GetFocus(), last);
}

}  // namespace
