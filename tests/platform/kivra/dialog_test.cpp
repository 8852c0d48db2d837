/*
 * Opens real dialogs from a small layout and operates them as a person would. For a modal dialog,
 * the steps are queued in the Script first, because DoModal() returns only when the dialog has
 * ended; each step gets a Person who types, clicks and presses keys. Modeless dialogs return at
 * once, so those tests use a Person directly. The Script is shared by the whole program, so the
 * fixture resets it around each test and collects the problems it reports.
 */
#include "platform/kivra/dialog.h"

#include <gtest/gtest.h>

#include "platform/kivra/button_box.h"
#include "platform/kivra/check_box.h"
#include "platform/kivra/combo_box.h"
#include "platform/kivra/edit.h"
#include "platform/kivra/person.h"
#include "platform/kivra/script.h"
#include "platform/kivra/tab_widget.h"
#include "platform/text/paths.h"
#include "platform/text/text.h"
#include "tests/support/files.h"

namespace Kivra {
namespace {

// "second" is on the tab that is not open at first, which makes it a control that exists but
// cannot be used.
constexpr char kLayout[] = R"(<dialog>
  <row><label name="labelName"/><edit name="name"/></row>
  <comboBox name="kind"/>
  <group name="scope"><radioButton name="page"/><radioButton name="document"/></group>
  <checkBox name="report"/>
  <tabs name="tabs"><tab><edit name="first"/></tab><tab><edit name="second"/></tab></tabs>
  <buttonBox name="buttonBox" buttons="OK Cancel"/>
</dialog>)";

class DialogTest : public testing::Test {
 protected:
  DialogTest() {
    // Reset first, so that no step or handler of an earlier test is left when the new handler is
    // set.
    Script::Instance().Reset();
    Script::Instance().OnProblem([this](const std::u16string& problem) { problems.push_back(text::ToUtf8(problem)); });
  }
  // The handler holds a pointer to this fixture, so the script is reset before the fixture is
  // gone.
  ~DialogTest() override { Script::Instance().Reset(); }

  // A further call in the same test overwrites the file. The folder lives as long as the fixture,
  // so a dialog can open the same path again later.
  std::u16string Layout(const std::string& xml) { return text::WindowsPath(folder_.Write("dialog.ui.qx", xml)); }

  std::vector<std::string> problems;

 private:
  test::TemporaryFolder folder_;
};

/// Asks for a name; "Details" asks a second one in front of it.
class NameDialog : public Dialog {
 public:
  NameDialog(const std::u16string& layout, HWND parent)
      : Dialog(layout, parent, GetDefaultDialogStyle() | 1, 0.95, {}), layout_(layout) {}

  std::u16string name;
  std::vector<std::string> events;

 protected:
  bool InitializeControls() override {
    events.push_back("initialise");
    SetEventProcedure([this](BaseGUIObject* sender, Event* event) {
      // Events of other senders come through here too, hence the comparison. On the first show the
      // dialog is not yet visible when the event arrives.
      if (sender == this && event->type == kShow) events.push_back(IsVisible() ? "shown" : "first show");
      return false;
    });
    const auto box = GetElement<ButtonBox>(u"buttonBox");
    box->GetButton(kOKButton)->clicked.Connect([this] {
      // Done() is called only with a name, so an empty one leaves the dialog open. That also holds
      // when the second dialog is cancelled, since AskAgain() then returns an empty text.
      name = GetElement<Edit>(u"name")->GetText();
      if (name == u"nested") name = AskAgain();
      if (!name.empty()) Done(1);
    });
    box->GetButton(kCancelButton)->clicked.Connect([this] { Done(0); });
    return false;
  }

 private:
  std::u16string AskAgain() {
    // Runs a whole modal dialog while the click on the outer one is still being handled. The outer
    // window is the parent, and the name "Ada" comes back as "inner Ada".
    NameDialog inner(layout_, GetHandle());
    return inner.DoModal() == 1 ? u"inner " + inner.name : u"";
  }

  std::u16string layout_;
};

TEST_F(DialogTest, IsFilledAndConfirmedByTheScript) {
  NameDialog dialog(Layout(kLayout), nullptr);
  Script::Instance().Then([](Person& person) {
    person.Type(u"name", u"");
    // Refused, so the dialog stays and the next step goes on.
    person.Click(u"buttonBox:OK");
  });
  // Return confirms like a click on OK. The name has a character outside the basic plane, two
  // units in UTF-16, which has to come through whole.
  Script::Instance().Then([](Person& person) {
    person.Type(u"name", u"Zoë 🙂");
    person.Press(kKeyReturn);
  });
  EXPECT_EQ(dialog.DoModal(), 1);
  EXPECT_EQ(dialog.name, u"Zoë 🙂");
  EXPECT_EQ(dialog.events, (std::vector<std::string>{"initialise", "first show"}));
  EXPECT_FALSE(dialog.IsVisible());
  EXPECT_EQ(Script::Instance().CountLeft(), 0u);
  EXPECT_TRUE(problems.empty());
}

TEST_F(DialogTest, OpensAnotherDialogInsideItsRun) {
  NameDialog dialog(Layout(kLayout), nullptr);
  Script::Instance().Then([](Person& person) {
    person.Type(u"name", u"nested");
    person.Click(u"buttonBox:OK");
  });
  // This step is played by the inner dialog: the outer one is still inside the click of the first
  // step, so the person now faces another dialog.
  Script::Instance().Then([&](Person& person) {
    EXPECT_NE(&person.GetDialog(), &dialog);
    EXPECT_FALSE(dialog.IsEnabled()) << "the outer dialog waits";
    person.Type(u"name", u"Ada");
    person.Click(u"buttonBox:OK");
  });
  EXPECT_EQ(dialog.DoModal(), 1);
  EXPECT_EQ(dialog.name, u"inner Ada");
  EXPECT_TRUE(problems.empty());
}

TEST_F(DialogTest, IsCancelledWhenNobodyIsThere) {
  NameDialog dialog(Layout(kLayout), nullptr);
  // With no step queued, the run ends with 0 and reports a problem instead of waiting for ever.
  EXPECT_EQ(dialog.DoModal(), 0);
  // Neither does a dialog hang that does not want to go.
  struct Stubborn : Dialog {
    using Dialog::Dialog;
    // Refuses every attempt to end the dialog; DoModal() has to return 0 all the same.
    int FilterDone(int) override { return -1; }
  };
  Stubborn stubborn(Layout(kLayout), nullptr, Dialog::GetDefaultDialogStyle(), 0.95, u"");
  EXPECT_EQ(stubborn.DoModal(), 0);
  // One problem from each of the two dialogs. The title is empty, hence the empty quotes.
  EXPECT_EQ(problems, std::vector<std::string>(2, "No step is left for the dialog \"\""));
}

TEST_F(DialogTest, ReportsWhatAPersonCannotDo) {
  NameDialog dialog(Layout(kLayout), nullptr);
  // A problem does not end the step: the calls after it still run, and the problems come in the
  // order of the calls. Closing the dialog adds none.
  Script::Instance().Then([&](Person& person) {
    dialog.GetElement<Edit>(u"name")->Enable(false);
    person.Type(u"name", u"x");
    person.Type(u"second", u"x");
    person.Click(u"missing");
    EXPECT_EQ(Script::Instance().Ask(u"Really?"), kAnswerCancel);
    person.Close();
  });
  dialog.DoModal();
  EXPECT_EQ(problems, (std::vector<std::string>{"\"name\" is hidden or disabled in \"\"",
                                                "\"second\" is hidden or disabled in \"\"",
                                                "\"missing\" is not in \"\"", "Unexpected question: Really?"}));
}

TEST_F(DialogTest, TellsTheControlThatLostTheFocus) {
  Dialog dialog(Layout(kLayout), nullptr, Dialog::GetDefaultDialogStyle(), 0.95, u"");
  std::vector<std::u16string> left;
  // All three are watched, so a control that loses the focus without reason shows up as an extra
  // entry.
  for (const char16_t* name : {u"name", u"first", u"kind"})
    dialog.GetElementByName(name)->SetEventProcedure([&](BaseGUIObject* sender, Event* event) {
      if (event->type == kFocusOut) left.push_back(sender->GetName());
      return false;
    });
  dialog.DoModeless(true);
  Person person(dialog);
  // Gives the focus to the control, then clears the list, because that move can itself take the
  // focus from another one. What is left afterwards comes from the way alone.
  const auto leave = [&](const char16_t* name, const std::function<void()>& way) {
    dialog.SetFocusToCtrl(dialog.GetElementByName(name).get());
    left.clear();
    way();
    return left;
  };
  const std::vector<std::u16string> name{u"name"};
  EXPECT_EQ(leave(u"name", [&] { person.Press(kKeyTab); }), name);
  EXPECT_EQ(leave(u"name", [&] { person.Click(u"report"); }), name);
  EXPECT_EQ(leave(u"name", [&] { dialog.Show(false, true); }), name);
  // Shown again, since the steps below need a visible dialog.
  dialog.Show(true, true);
  // Control and Tab turn to the next tab, which hides "first" and so takes its focus.
  EXPECT_EQ(leave(u"first", [&] { person.Press(kKeyTab, kModifierControl); }), std::vector<std::u16string>{u"first"});
  EXPECT_EQ(dialog.GetElement<TabWidget>(u"tabs")->GetCurrentIndex(), 1);
  EXPECT_EQ(leave(u"name", [&] { dialog.Done(0); }), name);
  EXPECT_EQ(dialog.GetPlatformHandle(), nullptr) << "a modeless dialog is gone when it ends";
  EXPECT_TRUE(problems.empty());
}

TEST_F(DialogTest, LeavesTheTabKeyToTheHostWhereItsFilterSaysSo) {
  const HWND frame = windows::CreateWindow({nullptr, {0, 0, 300, 300}, WS_VISIBLE, 0, {}});
  Dialog panel(Layout(kLayout), frame, Dialog::GetDefaultDialogStyle() | WS_CHILD, 0.95, u"");
  panel.DoModeless(false);
  EXPECT_FALSE(panel.IsVisible());
  panel.Show(true);
  // The filter reads this by reference, so each assignment below changes its answer. Left to the
  // host, the key counts as unused; handled, it counts as used; in both cases the focus stays.
  // Only with kGoOn does the dialog move it.
  int answer = kLeftToHost;
  panel.SetPreTranslateMessage(
      [&](MSG* message) { return message->message == WM_KEYDOWN && message->wParam == VK_TAB ? answer : kGoOn; });
  Person person(panel);
  panel.SetFocusToCtrl(nullptr);
  const HWND first = GetFocus();
  EXPECT_FALSE(person.Press(kKeyTab));
  answer = kHandled;
  EXPECT_TRUE(person.Press(kKeyTab));
  EXPECT_EQ(GetFocus(), first);
  answer = kGoOn;
  EXPECT_TRUE(person.Press(kKeyTab));
  EXPECT_NE(GetFocus(), first);
  EXPECT_FALSE(person.Press(kKeyEscape)) << "a page of the host's window is not closed";
  // Destroying a window destroys its children. The panel object outlives its window, without a
  // handle but still knowing its parent.
  DestroyWindow(frame);
  EXPECT_EQ(panel.GetPlatformHandle(), nullptr);
  EXPECT_EQ(panel.GetParentWindow(), frame);
}

TEST_F(DialogTest, SurvivesBeingDroppedByItsOwnHandler) {
  auto dialog = std::make_shared<Dialog>(Layout(kLayout), nullptr, Dialog::GetDefaultDialogStyle(), 0.95, u"");
  // Drops the only owner in the middle of the click, so nothing on the way back from the handler
  // may touch the dialog.
  dialog->GetElement<CheckBox>(u"report")->clicked.Connect([&] { dialog.reset(); });
  dialog->DoModeless(true);
  Person(*dialog).Click(u"report");
  EXPECT_EQ(dialog, nullptr);
}

TEST_F(DialogTest, WithoutLayoutHasNoControls) {
  Dialog dialog(Layout("<dialog>"), nullptr, Dialog::GetDefaultDialogStyle(), 0.95, u"");
  EXPECT_EQ(dialog.GetElementByName(u"name"), nullptr);
  // Counted before DoModal(), which reports a problem of its own when no step is left.
  EXPECT_EQ(problems.size(), 1u);
  EXPECT_EQ(dialog.DoModal(), 0);
}

}  // namespace
}  // namespace Kivra
