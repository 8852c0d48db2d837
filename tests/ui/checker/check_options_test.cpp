// The options of the check: in their dialog, in the preferences and in a step of an action sequence.
#include "platform/kivra/check_box.h"
#include "tests/ui/checker/checker.h"
#include "ui/checker/check_option.h"

namespace accessibility_plugin {
namespace {

using Kivra::Person;
using Text = QN_ActionDict::Text;

// Plays a scripted person at the options dialog and compares what it accepts, what is stored and
// what the next check makes of it. The answers are queued before the call that opens the dialog,
// because the expectations follow right after that call. The options come from the preferences or
// from the parameters of a step, and editing the step must leave the preferences alone. The
// document has three pages, so 2-3 is a valid range and a range up to 4 is not.
class CheckOptions : public test::Checker {
 protected:
  CheckOptions() { Open(test::TextPages(3)); }

  static Kivra::CheckBox& Box(Person& person, const char16_t* name) {
    return *person.GetDialog().GetElement<Kivra::CheckBox>(name);
  }
  QN_ActionDict& ChosenPath() { return step_.parameters[{u"", u"ChosenPath"}]; }

  host::ActionStep step_{"Accessibility_Check_FullCheck", {}};
};

TEST_F(CheckOptions, AreAskedForCheckedAndStored) {
  PreferencesSetInt(u"Accessibility\\Checker", u"bShowDlg", 1);
  editor_.Script().Then([](Person& person) { person.Click(u"pushButton_Cancel"); });
  Check();
  EXPECT_FALSE(editor_.IsShown(u"ShowHideAccChecker"));

  editor_.Script().Then([&](Person& person) {
    EXPECT_EQ(person.Read(u"groupBox_CheckOptions"), u"Checking Options (31 of 32 in all categories)");
    EXPECT_FALSE(Box(person, u"checkBox_DOC_9").IsVisible());
    // ClearAll is pressed once for each category; the loop ends on Page Content, whose boxes are
    // the ones read and clicked below.
    for (const char16_t* group :
         {u"Document", u"Forms, Tables and Lists", u"Alternate Text and Headings", u"Page Content"}) {
      person.Pick(u"comboBox_Category", group);
      person.Click(u"pushButton_ClearAll");
    }
    person.Click(u"pushButton_PageShowOrHide");
    person.Click(u"radioButton_Pages");
    person.Type(u"comboBox_PageSelect", u"");
    editor_.Script().AnswerFile(text::WindowsPath(folder_.Path("none")));
    person.Click(u"pushButton_Choose");

    // One complaint after the other, and the dialog stays.
    editor_.Expect(u"page");
    person.Click(u"pushButton_OK");
    person.Type(u"comboBox_PageSelect", u"3-2");
    editor_.Expect(u"Invalid page range");
    person.Click(u"pushButton_OK");
    person.Type(u"comboBox_PageSelect", u"2-3");
    editor_.Expect(u"folder you choose");
    person.Click(u"pushButton_OK");
    // Without a report the missing folder no longer matters, so OK gets as far as the empty choice
    // of rules.
    person.Click(u"checkBox_CreateReport");
    editor_.Expect(u"At least one");
    person.Click(u"pushButton_OK");

    EXPECT_EQ(person.Read(u"checkBox_DOC_8"), u"Navigation links are not repetitive");
    // Everything was cleared above, so the first two clicks tick their boxes, while the third
    // unticks ShowDialog.
    for (const char16_t* box : {u"checkBox_DOC_1", u"checkBox_DOC_8", u"checkBox_ShowDialog"}) person.Click(box);
    person.Click(u"pushButton_OK");
  });
  Check();
  // Each text page gives three findings, so pages 2 and 3 make six.
  EXPECT_EQ(Row({u"Page Content", u"Tagged content"}), "Tagged content - Failed (6 issues)");
  EXPECT_EQ(Row({u"Page Content", u"Navigation"}), "Navigation links - Passed");
  EXPECT_EQ(Row({u"Document", u"Title"}), "Title - Skipped");
  const CCheckOption stored = LoadCheckOptions();
  // Pages are stored counting from zero: 2-3 becomes {1, 2}.
  EXPECT_EQ(stored.pages, (std::vector{1, 2}));
  EXPECT_EQ(stored.lastModifiedIndex, 1);
  EXPECT_FALSE(stored.showDialog || stored.createReport);

  // The panel's menu begins with the rule's group.
  editor_.Script().Then([](Person& person) {
    EXPECT_EQ(person.Read(u"comboBox_Category"), u"Alternate Text and Headings");
    person.Click(u"pushButton_SelectAll");
    person.Click(u"pushButton_OK");
  });
  // The Nesting rule was cleared above, so its row can only read Passed if OK in this dialog has
  // started a new check.
  Choose({u"Headings", u"Nesting"}, u"Options");
  EXPECT_EQ(Row({u"Headings", u"Nesting"}), "Nesting of headings - Passed");
}

TEST_F(CheckOptions, OfAStepAreEditedInTheStep) {
  step_.Parameters().values = {{"Pages", 2}, {"PageArray", Text{u"2-3"}}, {"DocTitle", false}};
  ChosenPath().values["DIText"] = Text{u"///server/share"};
  editor_.Script().Then([&](Person& person) {
    EXPECT_EQ(person.Read(u"lineEdit_Folder"), u"\\\\server\\share");
    EXPECT_EQ(person.Read(u"comboBox_PageSelect"), u"2-3");
    EXPECT_FALSE(Box(person, u"checkBox_DOC_6").GetCheck());
    person.Click(u"checkBox_DOC_5");
    editor_.Script().AnswerFile(text::WindowsPath(folder_.Path("")));
    person.Click(u"pushButton_Choose");
    person.Click(u"pushButton_OK");
  });
  ASSERT_TRUE(editor_.Application().actions.Edit(step_, nullptr));
  EXPECT_EQ(ChosenPath().Get<Text>("DIText")->text, text::FromUtf8("/Z" + folder_.Path("")));
  // The edit went into the step alone; the stored rules are still the defaults.
  EXPECT_EQ(LoadCheckOptions().rules, CCheckOption().rules);

  EXPECT_EQ(editor_.Run(step_, false), kActionDone);
  // Summary is skipped under the default preferences but passes here, since a step does not take
  // its rules from them.
  for (const char* part : {"Title</td><td> Skipped", "language</td><td> Skipped", "Summary</td><td> Passed"})
    EXPECT_HAS(Report(), part);
  EXPECT_EQ(Row({u"Page Content", u"Tagged content"}), "Tagged content - Failed (6 issues)");
}

TEST_F(CheckOptions, OfAStepThatCannotBeFollowedFailIt) {
  const struct {
    std::map<std::string, QN_ActionDict::Value, std::less<>> values;
    const char* complaint;
  } cases[] = {
      {{{"Pages", 2}, {"FromPage", 2}, {"ToPage", Text{u"3"}}, {"CreateLog", false}}, ""},
      {{{"Pages", 2}, {"FromPage", 2}, {"ToPage", 4}}, "Invalid page range"},
      {{{"Pages", 2}, {"PageArray", Text{u"1,x"}}}, "Invalid page range"},
      {{{"Pages", 2}}, "Invalid page range"},
      {{}, "could not be written"},
  };
  // Set once, because the loop replaces only the other parameters. Just the last case runs into
  // the missing folder: the first writes no report and the others fail on their pages.
  ChosenPath().values["DIText"] = Text{text::FromUtf8("/Z" + folder_.Path("none"))};
  for (const auto& [values, complaint] : cases) {
    // The empty message gives back() something to return when the step says nothing, and the empty
    // complaint of the first case is found in it.
    editor_.messages = {u""};
    step_.Parameters().values = values;
    EXPECT_EQ(editor_.Run(step_, false), *complaint ? kActionFailed : kActionDone) << complaint;
    EXPECT_HAS(text::ToUtf8(editor_.messages.back()), complaint);
  }
}

}  // namespace
}  // namespace accessibility_plugin
