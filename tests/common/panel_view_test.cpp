// The base of the tree panels, in the editor's window.
#include <gtest/gtest.h>

#include "common/panels/general_ctrl_panel_view.h"
#include "common/panels/kept_selection.h"
#include "common/panels/tab_focus.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "platform/text/text.h"
#include "tests/support/blank_pages.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"

namespace {

using namespace accessibility_plugin;
using Kivra::Person;
using Kivra::TreeItem;

/// A panel with an options button and this tree:
///
///   root
///     a
///       a1
///         a2
///     b
///       b1
class Panel : public CGeneralCtrlPanelView {
 public:
  // The rows are filled in this body and not by the base's constructor, because GetChildRows of
  // this class and the children map can be reached only once the base is complete.
  Panel(QPD_Document* document, HWND parent) : CGeneralCtrlPanelView(document, parent) {
    DoModeless(true);
    AddOptionsButton(24);
    GetRows().Refill(nullptr);
  }

  // The key depends on the name alone and not on the parent, so a row keeps its key when children
  // moves it elsewhere. The hash is cut to an int, and Row finds the right item only while the
  // names used here hash apart.
  static RowKey Key(const std::string& name) { return {0, static_cast<int>(std::hash<std::string>()(name))}; }
  TreeItem Row(const std::string& name) { return GetRows().Find(Key(name)); }

  /// What is expanded.
  std::string State() {
    std::string state;
    // Leaves are left out since they cannot open. The order is fixed by this list, not by the
    // tree, and each name is followed by a space, so expected strings end with one.
    for (const char* name : {"root", "a", "a1", "b"})
      if (GetTree().IsExpanded(Row(name))) state += name + std::string(" ");
    return state;
  }

  // Maps a name to the names below it. Tests change it and then refill the rows; the change alone
  // does not touch the tree.
  std::map<std::string, std::vector<std::string>> children = {
      {"", {"root"}}, {"root", {"a", "b"}}, {"a", {"a1"}}, {"a1", {"a2"}}, {"b", {"b1"}}};
  std::vector<SelectionCause> told;

 private:
  std::vector<PanelRow> GetChildRows(TreeItem parent) override {
    std::vector<PanelRow> rows;
    // Rows carry their name as data, which is how a parent comes back as a key of the map.
    // Indexing adds an empty list for a leaf; std::map keeps references valid on insertion, so the
    // loop can go on.
    for (const std::string& name : children[GetRows().GetData<std::string>(parent)]) {
      rows.push_back({Key(name), text::FromUtf8(name), 0, !children[name].empty(), true, false, name});
    }
    return rows;
  }
  Kivra::Image LoadIcon(int, bool) override { return {}; }
  void OnSelectionChanged(SelectionCause cause) override { told.push_back(cause); }
};

// The order of the members matters: the document needs the editor and the folder, and the panel
// needs the document. Destruction runs the other way, so the panel goes before its document.
struct PanelView : testing::Test {
  test::Editor editor;
  test::TemporaryFolder folder;
  QN_Document* document = editor.Open(folder.Write("blank.pdf", test::Pages(1)));
  Panel panel{DocumentGetPDFDocument(document), AppGetMainFrame()};
  Person person{panel};
  Kivra::TreeView& tree = *panel.GetTreeView();
};

TEST_F(PanelView, AnswersTheKeysOfItsTree) {
  using namespace Kivra;
  // Each case has a selected. From "root ", * opens a and a1, and Shift adds b; from all open, /
  // closes a and a1, and Shift closes the root too. Where the expected state equals the starting
  // one, as for 8 without Shift, the key must do nothing.
  const struct {
    const char* what;
    bool isUnfolded;
    Key key;
    uint32_t modifiers;
    const char* state;
  } cases[] = {
      {"keypad *", false, kKeyPadAsterisk, 0, "root a a1 "},
      {"keypad * with Shift", false, kKeyPadAsterisk, kModifierShift, "root a a1 b "},
      {"* on a key of its own", false, kKeyAsterisk, 0, "root a a1 "},
      {"the same with Shift", false, kKeyAsterisk, kModifierShift, "root a a1 b "},
      {"8", false, kKey8, 0, "root "},
      {"8 with Shift", false, kKey8, kModifierShift, "root a a1 "},
      {"keypad /", true, kKeyPadSlash, 0, "root b "},
      {"keypad / with Shift", true, kKeyPadSlash, kModifierShift, ""},
      {"/", true, kKeySlash, 0, "root b "},
      {"/ with Shift", true, kKeySlash, kModifierShift, "root a a1 b "},
      {"another key", true, kKeyA, 0, "root a a1 b "},
  };
  // Rows get items when their parent opens, so a can be looked up only after the root is expanded.
  // The same item is clicked in each case and has to outlive the collapsing.
  panel.ExpandItemTree(tree.GetRootItem(), false);
  const TreeItem a = panel.Row("a");
  for (const auto& one : cases) {
    SCOPED_TRACE(one.what);
    // No case may inherit what the one before left open. The root is opened again below because a
    // must be visible to be clicked.
    panel.CollapseItemTree(tree.GetRootItem(), true);
    if (one.isUnfolded) panel.ExpandItemTree(tree.GetRootItem(), true);
    tree.ExpandItem(tree.GetRootItem());
    SetFocus(tree.GetPlatformHandle());
    person.Click(tree, a);
    person.Press(one.key, one.modifiers);
    EXPECT_EQ(panel.State(), one.state);
  }

  tree.ExpandItem(tree.GetRootItem());
  person.Click(tree, a);
  // Another click on the selected row must not start editing, or the check after F2 would prove
  // nothing.
  EXPECT_FALSE(tree.GetEditedItem());
  person.Press(kKeyF2);
  EXPECT_EQ(tree.GetEditedItem(), a);

  panel.CollapseItemAtPoint(tree.GetItemRect(tree.GetRootItem()).CenterPoint());
  EXPECT_FALSE(tree.IsExpanded(tree.GetRootItem()));
}

TEST_F(PanelView, LeadsTheFocusThroughAndOut) {
  const HWND first = panel.GetToolBar().GetControl().GetPlatformHandle();
  const HWND last = tree.GetPlatformHandle();
  // From outside, as the host asks when Tab is pressed.
  SetFocus(AppGetMainFrame());
  // The flag means backwards: coming from outside, true enters at the last control and false at
  // the first.
  EXPECT_TRUE(CycleTabFocus(panel.GetPlatformHandle(), true));
  EXPECT_EQ(GetFocus(), last);
  SetFocus(AppGetMainFrame());
  EXPECT_TRUE(CycleTabFocus(panel.GetPlatformHandle(), false));
  EXPECT_EQ(GetFocus(), first);

  // These two calls ask with the focus already inside. The key presses after them start from the
  // first control, so the focus must still be there.
  EXPECT_TRUE(CycleTabFocus(panel.GetPlatformHandle(), false));
  EXPECT_FALSE(CycleTabFocus(panel.GetPlatformHandle(), true));
  EXPECT_FALSE(person.Press(Kivra::kKeyTab, Kivra::kModifierShift)) << "Shift and Tab leave from the first control";
  EXPECT_TRUE(person.Press(Kivra::kKeyTab));
  EXPECT_EQ(GetFocus(), last);
  EXPECT_FALSE(person.Press(Kivra::kKeyTab)) << "Tab leaves from the last one";
  EXPECT_EQ(GetFocus(), last);
  EXPECT_TRUE(person.Press(Kivra::kKeyTab, Kivra::kModifierShift));
  EXPECT_EQ(GetFocus(), first);
  // Coming back into the toolbar also makes its first button the hot one.
  EXPECT_EQ(panel.GetToolBar().GetControl().GetHotItem(), 0);
}

TEST_F(PanelView, KeepsRowsOpenAndSelectedWhileTheyAreThere) {
  // Reveal opens the parents along the path and returns the item of the last key. The row b is not
  // on the path, so b1 gets no item.
  const TreeItem a2 = panel.GetRows().Reveal({Panel::Key("root"), Panel::Key("a"), Panel::Key("a1"), Panel::Key("a2")});
  EXPECT_FALSE(panel.Row("b1")) << "nobody has opened b";
  panel.Select({panel.Row("b"), a2});
  EXPECT_EQ(panel.told, std::vector{SelectionCause::kCommand});

  // Here a1 moves from a to the root. It stays open and a2 keeps its item, so the selection holds
  // and nothing is told.
  panel.children["root"] = {"c", "b", "a1", "a"};
  panel.children["a"] = {"d"};
  panel.GetRows().Refill(nullptr);
  EXPECT_EQ(Kivra::PrintTree(tree), "root\n  c\n  b\n  a1\n    a2\n  a\n");
  EXPECT_EQ(tree.GetSelectedItems(), (TreeItems{panel.Row("b"), a2}));
  EXPECT_EQ(panel.told.size(), 1u);

  // Now both selected rows are gone, a2 along with a1. The selection falls to e, second under the
  // root where b was, and the loss of two rows is told once.
  panel.children["root"] = {"c", "e", "a"};
  {
    // The block ends the life of kept before the checks below.
    const KeptSelection kept(panel);
    panel.GetRows().Refill(nullptr);
  }
  EXPECT_EQ(tree.GetSelectedItems(), TreeItems{panel.Row("e")});
  EXPECT_EQ(panel.told, (std::vector{SelectionCause::kCommand, SelectionCause::kRowsGone}));
}

}  // namespace
