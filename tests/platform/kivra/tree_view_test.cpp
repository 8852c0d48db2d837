/*
 * Drives a tree view inside a dialog that is really shown, partly by direct calls and partly
 * through a Person who clicks and presses keys. The fixture gives each test the same six items;
 * the tests change them and mostly compare the result as text, with Shape for the structure and
 * Selected for the selection. Where signals matter, a string gathers what they tell, so that their
 * order is checked too. Script is one shared instance, and a problem it reports during a test
 * counts as a failure.
 */
#include "platform/kivra/tree_view.h"

#include <gtest/gtest.h>

#include <chrono>

#include "platform/kivra/person.h"
#include "platform/kivra/script.h"
#include "platform/text/paths.h"
#include "platform/text/text.h"
#include "tests/support/files.h"

namespace Kivra {
namespace {

/// A tree in a shown dialog:  a (a1 (a11), a2), b, c
class TreeViewTest : public testing::Test {
 protected:
  // The dialog reads the file that folder_ has just written, and person and tree need the finished
  // dialog, so the order in which the members are declared matters.
  TreeViewTest()
      : dialog(text::WindowsPath(folder_.Write("d.ui.qx", "<dialog><tree name='tree'/></dialog>")), nullptr,
               Dialog::GetDefaultDialogStyle(), 0.95, u""),
        person(dialog),
        tree(*dialog.GetElement<TreeView>(u"tree")) {
    dialog.DoModeless(true);
    tree.SetMultiSelection(true);
    a = tree.InsertItem(u"a");
    a1 = tree.InsertItem(u"a1", a);
    a11 = tree.InsertItem(u"a11", a1);
    a2 = tree.InsertItem(u"a2", a);
    b = tree.InsertItem(u"b");
    c = tree.InsertItem(u"c");
    Script::Instance().OnProblem([](const std::u16string& problem) { ADD_FAILURE() << text::ToUtf8(problem); });
  }
  ~TreeViewTest() override { Script::Instance().Reset(); }

  /// The tree as text, each item followed by its children.
  std::string Shape(TreeItem first) {
    // Siblings are joined by a space and children go into brackets by recursion; a null first item
    // gives an empty text.
    std::string shape;
    for (TreeItem item = first; item; item = tree.GetNextItem(item)) {
      if (!shape.empty()) shape += ' ';
      shape += text::ToUtf8(tree.GetItemText(item));
      if (tree.HasChildren(item)) shape.append("(").append(Shape(tree.GetChildItem(item))).append(")");
    }
    return shape;
  }
  std::string Selected() {
    std::string texts;
    for (const TreeItem item : tree.GetSelectedItems()) texts += text::ToUtf8(tree.GetItemText(item)) + " ";
    return texts;
  }

  test::TemporaryFolder folder_;
  Dialog dialog;
  Person person;
  TreeView& tree;
  TreeItem a, a1, a11, a2, b, c;
};

TEST_F(TreeViewTest, KeepsItsShapeThroughEdits) {
  EXPECT_EQ(Shape(tree.GetRootItem()), "a(a1(a11) a2) b c");
  tree.InsertItem(u"first", a, kFirstChild);
  tree.InsertItem(u"second", a, a1);
  // The third argument names the sibling to insert after. The inner call puts x behind b, and the
  // handle it returns then puts y behind x.
  tree.InsertItem(u"y", nullptr, tree.InsertItem(u"x", nullptr, b));
  EXPECT_EQ(Shape(tree.GetRootItem()), "a(first a1(a11) second a2) b x y c");

  // With true the items land right behind the target in the order given, and a1 brings a11 along.
  tree.MoveItems({a1, c}, b, true);
  EXPECT_EQ(Shape(tree.GetRootItem()), "a(first second a2) b a1(a11) c x y");
  // With false they become children, ahead of those already there, as c does in a. Here a11 is
  // both target and listed item: it stays where it is, while b goes into it.
  tree.MoveItems({b, a11}, a11, false);
  tree.MoveItems({c}, a, false);
  EXPECT_EQ(Shape(tree.GetRootItem()), "a(c first second a2) a1(a11(b)) x y");
  tree.MoveItems({a1}, b, false);
  EXPECT_EQ(Shape(tree.GetRootItem()), "a(c first second a2) a1(a11(b)) x y") << "not into itself";

  tree.SelectItem(b);
  tree.SetItemData(b, std::make_shared<int>(1));
  // The weak pointer owns nothing, and the shared one from any_cast is gone at the end of this
  // statement. The data therefore expires only if deleting a1 also lets go of the copy kept for b,
  // which lies two levels below it.
  const std::weak_ptr<int> data = any_cast<std::shared_ptr<int>>(tree.GetItemData(b));
  EXPECT_TRUE(tree.DeleteItem(a1));
  EXPECT_EQ(Shape(tree.GetRootItem()), "a(c first second a2) x y");
  EXPECT_TRUE(data.expired());
  EXPECT_EQ(tree.GetSelectedCount(), 0);
  // A handle of a deleted item stays safe, and no later item gets it.
  EXPECT_FALSE(tree.DeleteItem(b));
  EXPECT_EQ(tree.GetItemText(b), u"");
  EXPECT_EQ(tree.InsertItem(u"lost", b), nullptr);
  EXPECT_GT(tree.InsertItem(u"new"), c);
}

TEST_F(TreeViewTest, SelectsAsThePersonClicks) {
  std::string told;
  tree.selectionChanged.Connect([&](TreeItem item) { told += text::ToUtf8(tree.GetItemText(item)) + "; "; });
  tree.ExpandItem(a);
  person.Click(tree, b);
  EXPECT_EQ(Selected(), "b ");
  person.Click(tree, a2, kModifierControl);
  person.Click(tree, a, kModifierControl);
  EXPECT_EQ(Selected(), "b a2 a ") << "in the order of selecting";
  EXPECT_EQ(tree.GetCurrentItem(), a);
  person.Click(tree, a2, kModifierControl);
  EXPECT_EQ(Selected(), "b a ");
  // The range starts at a2, the last item clicked without Shift, although that click unselected
  // it. From there down to b gives a2 and b; the next click goes from there up to a.
  person.Click(tree, b, kModifierShift);
  EXPECT_EQ(Selected(), "a2 b ");
  person.Click(tree, a, kModifierShift);
  EXPECT_EQ(Selected(), "a a1 a2 ") << "the range starts where no Shift was held";
  person.Click(tree, a1);
  EXPECT_EQ(Selected(), "a1 ");
  EXPECT_EQ(told, "b; a2; a; a2; b; a; a1; ");
  // Down goes from a1 to a2, as a11 is hidden below the collapsed a1.
  person.Press(kKeyDown);
  person.Press(kKeyDown, kModifierShift);
  EXPECT_EQ(Selected(), "a2 b ");

  const SignalBlocker quiet(tree.selectionChanged);
  told.clear();
  tree.SelectItem(a);
  EXPECT_EQ(told, "");
}

TEST_F(TreeViewTest, TellsTheEventProcedureFirst) {
  std::vector<std::pair<uint32_t, int>> events;
  // The count taken here shows who comes first: it is still 0 at the press, so the tree selects
  // after the procedure has run. Returning false lets the tree go on with the event.
  tree.SetEventProcedure([&](BaseGUIObject*, Event* event) {
    if (event->type != kFocusIn) events.emplace_back(event->type, tree.GetSelectedCount());
    return false;
  });
  person.Click(tree, b, 0, kRightButton);
  using Events = std::vector<std::pair<uint32_t, int>>;
  EXPECT_EQ(events, (Events{{kMousePress, 0}, {kMouseRelease, 1}, {kContextMenu, 1}}));
  EXPECT_EQ(tree.GetCurrentItem(), b);
  events.clear();
  person.Press(kKeyX, kModifierControl);
  EXPECT_EQ(events, (Events{{kKeyPress, 1}, {kKeyPress, 1}, {kKeyRelease, 1}, {kKeyRelease, 1}}));
}

TEST_F(TreeViewTest, LetsChildrenBeMadeWhileItExpands) {
  tree.expanding.Connect([&](TreeItem item) {
    if (!tree.HasChildren(item)) tree.InsertItem(u"late", item);
  });
  tree.ExpandItem(b);
  EXPECT_TRUE(tree.IsExpanded(b));
  tree.expanded.Connect([&](TreeItem item) { tree.DeleteItem(item); });
  // Showing a11 opens its parents, and the handler deletes what opens, so a disappears with
  // everything below it, even the item asked for. The call has to cope with that. b was opened
  // before the handler was connected and stays.
  tree.EnsureVisible(a11);
  EXPECT_EQ(Shape(tree.GetRootItem()), "b(late) c");
}

TEST_F(TreeViewTest, FindsItemsByTheirPlace) {
  tree.SetItemImage(b, tree.AddImage(Image(std::string(1024, 'x').data(), 16, 16)));
  tree.SetItemHeight(24);
  EXPECT_TRUE(tree.GetItemRect(a1).IsEmpty()) << "its parent is collapsed";
  tree.ExpandItem(a);
  uint32_t hits;
  const Rect label = tree.GetItemRect(b);
  // The rows are a, a1, a2, b and c, since a11 is hidden. So b starts at 72, and the last row ends
  // at 120, well above the point at 500.
  EXPECT_EQ(label.Top(), 3 * 24);
  EXPECT_EQ(tree.HitTest(label.CenterPoint(), &hits), b);
  EXPECT_EQ(hits, kHitLabel);
  EXPECT_EQ(tree.HitTest({label.Left() - 8, label.Top()}, &hits), b);
  EXPECT_EQ(hits, kHitIcon);
  EXPECT_EQ(tree.HitTest({label.Right() + 8, label.Top()}, &hits), b);
  EXPECT_EQ(hits, kHitRight);
  EXPECT_EQ(tree.HitTest({2, 2}, &hits), a);
  EXPECT_EQ(hits, kHitExpander);
  EXPECT_EQ(tree.HitTest({2, 500}, &hits), nullptr);
  EXPECT_EQ(hits, kHitNowhere);
}

TEST_F(TreeViewTest, EditsLabels) {
  std::string told;
  tree.labelEdited.Connect([&](TreeItem item, const std::u16string& before, const std::u16string& now) {
    told += text::ToUtf8(before + u">" + now + u"=" + tree.GetItemText(item)) + " ";
  });
  tree.EnableLabelEditing(true);
  person.Click(tree, b);
  EXPECT_EQ(tree.GetEditedItem(), nullptr);
  person.Click(tree, b);
  EXPECT_EQ(tree.GetEditedItem(), b) << "a second click on the label";
  tree.FinishEditLabel(u"B");
  tree.SetItemText(b, u"by code");
  // The part after "=" is read inside the handler, so the item already has its new text when the
  // signal comes. The change by SetItemText adds nothing.
  EXPECT_EQ(told, "b>B=B ");
  tree.DisableEditLabel(c, true);
  EXPECT_FALSE(tree.EditLabel(c));
}

TEST_F(TreeViewTest, AsksBeforeItLetsItemsDrop) {
  std::string told;
  bool isWelcome = false;
  tree.SetDragAndDropCanMove([&](TreeItem, const std::vector<TreeItem>& items, bool beside) {
    told += "may " + std::to_string(items.size()) + (beside ? " beside; " : " onto; ");
    return isWelcome;
  });
  tree.itemsDragged.Connect([&](TreeItem, std::vector<TreeItem>&, bool) { told += "over; "; });
  tree.itemsDropped.Connect([&](TreeItem target, std::vector<TreeItem>& items, bool) {
    told += "drop " + text::ToUtf8(tree.GetItemText(items[0])) + " at " + text::ToUtf8(tree.GetItemText(target)) + "; ";
    items.clear();
  });
  tree.dragEnded.Connect([&] { told += "end"; });
  tree.SelectItem(c);
  tree.SelectItem(a);
  EXPECT_FALSE(tree.Drag(b, true)) << "dragging is off";
  tree.EnableRowsDragAndDrop(true);
  EXPECT_FALSE(tree.Drag(b, true));
  // The first call, with dragging off, told nothing at all. A refusal skips over and drop but
  // still tells the end.
  EXPECT_EQ(told, "may 2 beside; end");
  told.clear();
  isWelcome = true;
  EXPECT_TRUE(tree.Drag(b, false));
  EXPECT_EQ(told, "may 2 onto; over; drop a at b; end") << "in the order of the tree";
  EXPECT_EQ(Shape(tree.GetRootItem()), "a(a1(a11) a2) b c") << "the owner moves them";
}

TEST_F(TreeViewTest, IsFastWithManyItems) {
  const auto start = std::chrono::steady_clock::now();
  constexpr int kItems = 50000;
  const TreeItem parent = tree.InsertItem(u"many");
  std::vector<TreeItem> items;
  for (int i = 0; i < kItems; ++i) items.push_back(tree.InsertItem(u"item", parent));
  tree.ExpandItem(parent);
  for (const TreeItem item : items) tree.SelectItem(item);
  int height = 0;
  for (const TreeItem item : items) height += tree.GetItemRect(item).Height();
  EXPECT_EQ(height, kItems * tree.GetItemHeight());
  // Unselects the even places, which leaves 25000 selected. The same items are deleted next, and
  // the odd ones go later with their parent, so the six of the fixture remain.
  for (int i = 0; i < kItems; i += 2) tree.SelectItem(items[i], false);
  EXPECT_EQ(tree.GetSelectedCount(), kItems / 2);
  for (int i = 0; i < kItems; i += 2) tree.DeleteItem(items[i]);
  tree.ClearSelection();
  tree.DeleteItem(parent);
  EXPECT_EQ(tree.GetCount(), 6);
  // Some milliseconds; anything quadratic takes minutes.
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(5));
}

}  // namespace
}  // namespace Kivra
