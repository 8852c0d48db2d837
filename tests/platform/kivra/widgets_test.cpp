/*
 * Tries the widgets of a shown dialog, along with menus, tool bars and the dialogs of the system,
 * as a user would meet them. A Person types and clicks, while Script supplies in advance the
 * answers, menu choices and steps that a modal window would otherwise wait for. Handlers append to
 * strings or counters, which shows what was told and in what order. Problems are collected here
 * instead of failing at once, so a test can expect them.
 */
#include <gtest/gtest.h>

#include "platform/kivra/check_box.h"
#include "platform/kivra/combo_box.h"
#include "platform/kivra/context_menu.h"
#include "platform/kivra/file_dialog.h"
#include "platform/kivra/label.h"
#include "platform/kivra/list_box.h"
#include "platform/kivra/multi_line_edit.h"
#include "platform/kivra/person.h"
#include "platform/kivra/radio_button.h"
#include "platform/kivra/script.h"
#include "platform/kivra/tool_bar.h"
#include "platform/text/paths.h"
#include "platform/text/text.h"
#include "platform/windows/color_dialog.h"
#include "tests/support/files.h"

namespace Kivra {
namespace {

// The tests lean on this layout: Tab goes from the combo box to the edit field behind it, the
// label is narrow enough to cut a text, and the radio button "other" stands outside the group.
constexpr char kWidgets[] = R"(<dialog>
  <comboBox name="combo"/><edit name="edit"/><multiLineEdit name="lines"/><list name="list"/>
  <label name="label" width="70"/><checkBox name="check"/>
  <group><radioButton name="one"/><radioButton name="two"/></group><radioButton name="other"/>
</dialog>)";

class WidgetsTest : public testing::Test {
 protected:
  WidgetsTest()
      : dialog(text::WindowsPath(folder_.Write("d.ui.qx", kWidgets)), nullptr, Dialog::GetDefaultDialogStyle(), 0.95,
               u""),
        person(dialog) {
    Script::Instance().Reset();
    // The handler holds this fixture, and Script outlives it, so the reset in the destructor must
    // stay. Problems from building the dialog come too early to be collected here.
    Script::Instance().OnProblem([this](const std::u16string& problem) { problems.push_back(text::ToUtf8(problem)); });
    dialog.DoModeless(true);
  }
  ~WidgetsTest() override { Script::Instance().Reset(); }

  test::TemporaryFolder folder_;
  Dialog dialog;
  Person person;
  std::vector<std::string> problems;
};

TEST_F(WidgetsTest, ComboBoxTellsWhatChanges) {
  auto& combo = *dialog.GetElement<ComboBox>(u"combo");
  std::string told;
  combo.textChanged.Connect([&](const std::u16string& before, const std::u16string& now) {
    told += text::ToUtf8(before + u">" + now) + " ";
  });
  combo.selectionChanged.Connect([&](int index) { told += std::to_string(index) + " "; });
  combo.editingFinished.Connect([&](const std::u16string& text) { told += "done:" + text::ToUtf8(text) + " "; });
  // Hands over what was told and empties it, so each check sees just what came since the last one.
  const auto take = [&] { return std::exchange(told, {}); };
  combo.AddItem(u"red", 1);
  combo.AddItem(u"blue", 2);
  EXPECT_EQ(combo.GetCurrentIndex(), -1);
  combo.SetCurrentIndex(0);
  // Adding the two entries told nothing, and the new text is told before the new index.
  EXPECT_EQ(take(), ">red 0 ");
  person.Pick(u"combo", u"blue");
  EXPECT_EQ(take(), "red>blue 1 ");
  EXPECT_EQ(any_cast<int>(combo.GetItemData(combo.GetCurrentIndex())), 2);
  person.Type(u"combo", u"x");
  EXPECT_EQ(take(), "") << "it is not editable";
  combo.SetText(u"nothing of this");
  EXPECT_EQ(combo.GetText(), u"blue");

  combo.SetEditable(true);
  person.Type(u"combo", u"re");
  // The first key replaces the whole old text, and every key tells a change of its own. The index
  // falls back to -1 without a selectionChanged.
  EXPECT_EQ(take(), "blue>r r>re ");
  EXPECT_EQ(combo.GetCurrentIndex(), -1);
  person.Press(kKeyTab);
  EXPECT_EQ(take(), "done:re ");
  combo.SetText(u"by code");
  combo.SetSel(2, 0);
  EXPECT_EQ(combo.GetCaretPos(), 2);
  EXPECT_EQ(combo.GetSelectionLength(), 0);
  EXPECT_TRUE(problems.empty());
}

TEST_F(WidgetsTest, EventProcedureKeepsKeysFromTheFieldButNotThePersonInIt) {
  auto& combo = *dialog.GetElement<ComboBox>(u"combo");
  combo.SetEditable(true);
  combo.AddItem(u"10");
  combo.AddItem(u"20");
  std::u16string finished;
  combo.editingFinished.Connect([&](const std::u16string& text) { finished = text; });
  combo.SetEventProcedure([](BaseGUIObject*, Event* event) {
    if (event->type != kKeyPress) return false;
    const std::u16string& text = static_cast<KeyEvent*>(event)->text;
    // True keeps the key from the field. The comparison works because a key brings one character:
    // "a" sorts behind "9" and is held back. Return brings no digit either, yet it still finishes
    // the editing below.
    return text != u"\b" && (text < u"0" || text > u"9");
  });
  person.Type(u"combo", u"1a23");
  person.Press(kKeyBackspace);
  EXPECT_EQ(combo.GetText(), u"12");
  person.Press(kKeyReturn);
  EXPECT_EQ(finished, u"12");
  // An open list has keys of its own.
  combo.ShowDropDown(true);
  // The text "12" matches no entry, so the first Down reaches "10" and the second "20"; Return
  // takes it and closes the list.
  for (const Key key : {kKeyDown, kKeyDown, kKeyReturn}) person.Press(key);
  EXPECT_EQ(combo.GetText(), u"20");
  EXPECT_FALSE(combo.GetDroppedState());
  person.Press(kKeyTab);
  EXPECT_EQ(GetFocus(), dialog.GetElementByName(u"edit")->GetPlatformHandle());
}

TEST_F(WidgetsTest, FieldsTakeWhatIsTyped) {
  auto& edit = *dialog.GetElement<Edit>(u"edit");
  person.Type(u"edit", u"a\U0001F642b");
  person.Press(kKeyLeft);
  person.Press(kKeyBackspace);
  EXPECT_EQ(edit.GetText(), u"ab") << "a character of two units goes as one";
  person.Press(kKeyA, kModifierControl);
  person.Press(kKeyX, kModifierControl);
  person.Press(kKeyV, kModifierControl);
  person.Press(kKeyV, kModifierControl);
  EXPECT_EQ(edit.GetText(), u"abab");

  SetWindowLongW(edit.GetPlatformHandle(), GWL_STYLE,
                 GetWindowLongW(edit.GetPlatformHandle(), GWL_STYLE) | static_cast<int32_t>(ES_NUMBER));
  edit.SetMaxLength(3);
  // The style lets digits through and the length stops after three: x is refused, 1, 2 and 3 go
  // in, 4 and 5 find no room. The old "abab" is replaced.
  person.Type(u"edit", u"1x2345");
  EXPECT_EQ(edit.GetText(), u"123");
  edit.SetReadOnly(true);
  person.Type(u"edit", u"9");
  EXPECT_EQ(edit.GetText(), u"123");
  // The length is given because the text would otherwise end at the null character inside it.
  edit.SetText(std::u16string(u"a\0b", 3));
  EXPECT_EQ(person.Read(u"edit").size(), 3u);

  person.Type(u"lines", u"one\ntwo");
  EXPECT_EQ(dialog.GetElement<MultiLineEdit>(u"lines")->GetText(), u"one\ntwo");
  EXPECT_TRUE(problems.empty());
}

TEST_F(WidgetsTest, TicksAndChoices) {
  int clicks = 0;
  auto& check = *dialog.GetElement<CheckBox>(u"check");
  // The handler reads the state after the change: ticking adds 10 and unticking adds 1. SetCheck
  // tells nothing, so the sum stays 11.
  check.clicked.Connect([&] { clicks += check.GetCheck() ? 10 : 1; });
  person.Click(u"check");
  person.Click(u"check");
  check.SetCheck(1);
  EXPECT_EQ(clicks, 11);
  const auto isTicked = [&](const char16_t* name) { return dialog.GetElement<RadioButton>(name)->GetCheck(); };
  person.Click(u"one");
  person.Click(u"other");
  person.Click(u"two");
  // The digits stand for one, two and other. Choosing "two" clears "one" but leaves "other"
  // ticked: 0 + 10 + 1.
  EXPECT_EQ(isTicked(u"one") * 100 + isTicked(u"two") * 10 + isTicked(u"other"), 11) << "each group has its own";
}

TEST_F(WidgetsTest, LabelCutsLongTexts) {
  auto& label = *dialog.GetElement<Label>(u"label");
  label.SetText(u"Document\\Pages");
  EXPECT_EQ(label.GetShownText(), u"Document\\Pages");
  label.TruncateTextToEllipses(true);
  EXPECT_EQ(label.GetShownText(), u"Documen...");
}

TEST_F(WidgetsTest, ListKeepsRowsWholeWhenSorted) {
  auto& list = *dialog.GetElement<ListBox>(u"list");
  list.SetColumnsCount(2);
  list.AddRow({u"b", u"1"});
  list.AddRow({u"a", u"2"});
  list.InsertRow(0, {u"a", u"3"});
  // The rows are now a3, b1 and a2, and each gets its second column as data, so the data shows
  // where a whole row went.
  for (int row = 0; row < 3; ++row) list.SetData(row, list.GetText(row, 1));
  list.SelectRow(1);
  const auto order = [&] {
    std::u16string data;
    for (int row = 0; row < list.GetCount(); ++row) data += any_cast<std::u16string>(list.GetData(row));
    return data;
  };
  list.SortColumn(0, ListBox::kAscending);
  // Equal keys keep their order: 3 stays before 2 in both directions. Merely turning the list
  // round would give 123 for the descending sort. The selection follows its row b1 from place 1 to
  // 2.
  EXPECT_EQ(order(), u"321");
  EXPECT_EQ(list.GetSelectedRows(), std::vector<int>{2});
  list.SortColumn(0, ListBox::kDescending);
  EXPECT_EQ(order(), u"132");
  list.RemoveRow(0);
  list.RemoveRow(7);
  EXPECT_EQ(order(), u"32");
}

TEST_F(WidgetsTest, MenuRunsTheChosenEntry) {
  std::string told;
  ContextMenu menu;
  ASSERT_TRUE(menu.Create(dialog.GetHandle()));
  const auto tell = [&](const char* what) { return [&told, what] { told += what; }; };
  menu.AddItem(u"Cut", tell("cut "));
  const ContextMenu::Id separator = menu.AddSeparator();
  const ContextMenu::Id paste = menu.AddItem(u"Paste", tell("paste "));
  menu.AddSubmenu(u"Show", u"")->AddItem(u"None", tell("none "), kMenuCheckable);
  menu.EnableItem(paste, false);
  // The first two choices run their entries. The other three are problems: Paste is disabled, Show
  // has no Cut, and Cut has no submenu. Showing the menu once more without a choice adds neither
  // text nor problem.
  for (const char16_t* choice : {u"Cut", u"Show|None", u"Paste", u"Show|Cut", u"Cut|None"}) {
    Script::Instance().Choose(choice);
    menu.Show();
  }
  menu.Show();
  EXPECT_EQ(told, "cut none ");
  EXPECT_EQ(problems.size(), 3u);
  EXPECT_TRUE(Script::Instance().GetLastMenu()[separator].isSeparator);
  EXPECT_FALSE(ContextMenu().Create(nullptr));
}

TEST_F(WidgetsTest, ToolBarButtons) {
  int clicks = 0;
  ToolBar bar;
  EXPECT_FALSE(bar.Create(nullptr));
  ASSERT_TRUE(bar.Create(&dialog));
  bar.AddItem({}, u"", [&] { ++clicks; });
  bar.AddItem({}, u"", [&] { clicks += 10; });
  bar.SetItemWidth(0, 36);
  EXPECT_EQ(bar.GetItemRect(1), Rect(36, 0, 24, 24));
  // Item 1 now covers 36 to 60, so a release at 40 hits it. The second release finds it disabled
  // and adds nothing.
  MouseEvent release(kMouseRelease, {40, 5}, 0, 0);
  bar.Send(release);
  bar.EnableItem(1, false);
  bar.Send(release);
  EXPECT_EQ(clicks, 10);
  SetFocus(bar.GetPlatformHandle());
  bar.SetHotItem(0);
  person.Press(kKeyReturn);
  EXPECT_EQ(clicks, 11);
}

TEST_F(WidgetsTest, QuestionsAreAnsweredByTheScript) {
  Script::Instance().Answer(u"save", kAnswerNo);
  Script::Instance().AnswerFile(u"Z:\\no such folder\\report.html");
  EXPECT_EQ(Script::Instance().Ask(u"Do you want to save?"), kAnswerNo);
  // The path comes back although its folder does not exist. With an empty title, the file name is
  // what GetShown lists.
  EXPECT_EQ(FileDialog(nullptr, kSaveFile, u"", u"report.html", u""), u"Z:\\no such folder\\report.html");
  EXPECT_TRUE(problems.empty());
  EXPECT_EQ(FileDialog(nullptr, kOpenFile, u"Open", u"", u""), u"");
  EXPECT_EQ(problems, std::vector<std::string>{"Unexpected file dialog: Open"});
  EXPECT_EQ(Script::Instance().GetShown(),
            (std::vector<std::u16string>{u"Do you want to save?", u"report.html", u"Open"}));
}

TEST_F(WidgetsTest, FilesGetTheExtensionOfTheFilter) {
  const struct {
    int type;
    const char16_t* filter;
    const char16_t* typed;
    const char16_t* path;
  } cases[] = {
      {kSaveFile, u"XML (*.xml)|*.xml|Text (*.txt)|*.txt||", u"Z:\\v1.0\\tags", u"Z:\\v1.0\\tags.xml"},
      {kSaveFile, u"XML (*.xml)|*.xml||", u"Z:\\tags.txt", u"Z:\\tags.txt"},
      {kSaveFile, u"Pictures|*.png;*.jpg||", u"Z:\\a", u"Z:\\a.png"},
      {kSaveFile, u"All files (*.*)|*.*||", u"Z:\\a", u"Z:\\a"},
      {kOpenFile, u"XML (*.xml)|*.xml||", u"Z:\\a", u"Z:\\a"},
  };
  for (const auto& [type, filter, typed, path] : cases) {
    Script::Instance().AnswerFile(typed);
    EXPECT_EQ(FileDialog(nullptr, type, u"Export", u"tags", filter), path);
    EXPECT_EQ(Script::Instance().GetFileRequests().back().filter, filter);
  }
  EXPECT_EQ(Script::Instance().GetFileRequests().front().name, u"tags");
}

TEST_F(WidgetsTest, DialogsOfTheSystemTakeStepsOfTheSameScript) {
  CColorDialog dialog(RGB(1, 2, 3));
  // The step waits until DoModal runs it, when the colour dialog has the focus; ending the dialog
  // there lets DoModal return. The second DoModal finds no step and is cancelled.
  Script::Instance().Then([] {
    auto& shown = dynamic_cast<CColorDialog&>(*CWnd::FromHandle(GetFocus()));
    shown.SetCurrentColor(RGB(4, 5, 6));
    shown.EndDialog(IDOK);
  });
  EXPECT_EQ(Script::Instance().CountLeft(), 1u);
  EXPECT_EQ(dialog.DoModal(), IDOK);
  EXPECT_EQ(dialog.GetColor(), RGB(4, 5, 6));
  EXPECT_TRUE(problems.empty());

  EXPECT_EQ(dialog.DoModal(), IDCANCEL);
  EXPECT_EQ(problems, std::vector<std::string>{"No step is left for a dialog of the system"});
}

}  // namespace
}  // namespace Kivra
