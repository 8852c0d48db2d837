// The results of a check in their panel, and what the user decides there.
#include "common/drawing/highlights.h"
#include "common/preferences.h"
#include "platform/windows/desktop.h"
#include "tests/ui/checker/checker.h"

namespace accessibility_plugin {
namespace {

// Reads the tree of results as the user sees it, and works it through clicks, keys and the menus
// of its rows. A test opens a document, runs the check and then looks at rows by their path, from
// category to rule to single finding. Decisions such as passing, failing or skipping a rule go
// through the menu and are followed into the tree, the report and the stored preferences. Results
// belong to one document each, and checking one category again must leave the others as they were.
class CheckPanel : public test::Checker {
 protected:
  /// The entries of a row's menu; a ticked one ends with a star.
  std::string Menu(const Path& path) {
    Click(path, Kivra::kRightButton);
    std::u16string entries;
    // Each entry ends with a bar and a separator reads "-|", so the menu of a skipped rule begins
    // with "Skip Rule*|Explain|-|".
    for (const Kivra::MenuItem& item : editor_.Script().GetLastMenu())
      entries += (item.isSeparator ? u"-" : item.text) + (item.isChecked ? u"*|" : u"|");
    return text::ToUtf8(entries);
  }

  // A path gives part of the row's text at each level: "Title" finds the row "Title - Failed".
  const Path kTitle = {u"Document", u"Title"};
  const Path kReadingOrder = {u"Document", u"Logical reading order"};
  const Path kFigures = {u"Alternate Text", u"Alternate text of figures"};
};

TEST_F(CheckPanel, ShowsEachRuleUnderItsCategory) {
  Open(test::TextPages(1));
  Check();
  // A category counts its rules, not their findings: Page Content shows one issue although its
  // Tagged content has three.
  EXPECT_EQ(Kivra::PrintTree(Tree()),
            "Document (5 issues)\nPage Content (1 issue)\nForms\nAlternate Text\nTables\nLists\nHeadings\n");
  EXPECT_EQ(Row({u"Document", u"Tagged PDF"}), "Tagged PDF - Failed");
  EXPECT_EQ(Row({u"Page Content", u"Tagged content"}), "Tagged content - Failed (3 issues)");
  EXPECT_EQ(Row({u"Tables", u"Summary"}), "Summary - Skipped");
  EXPECT_TRUE(Tree().IsItemBold(Kivra::FindRow(Tree(), kTitle)));
  EXPECT_FALSE(Tree().IsItemBold(Kivra::FindRow(Tree(), {u"Forms"})));

  // Another document has results of its own.
  QN_Document* first = document_;
  editor_.Open(folder_.Write("b.pdf", test::Figures()));
  EXPECT_EQ(editor_.ShowPanel("ShowHideAccChecker").GetTree()->GetCount(), 0);
  Check();
  // No check follows, so the row read next must come from the results kept for the first document.
  editor_.Application().ActiveDocument()->Close();
  editor_.Application().Activate(first);
  EXPECT_EQ(Row({u"Document", u"Tagged PDF"}), "Tagged PDF - Failed");
}

TEST_F(CheckPanel, OffersWhatFitsTheRow) {
  Open(test::Figures());
  Check();
  // These three end each menu, whatever the row, so the table holds just what differs.
  const std::string end = "Check Again|Show Report|Options|";
  const std::pair<Path, std::string> cases[] = {
      {{u"Document"}, "Explain|-|"},
      {kTitle, "Fix|Skip Rule|Explain|-|"},
      {{u"Document", u"Tagged PDF"}, "Skip Rule|Explain|-|"},
      {kReadingOrder, "Pass|Fail|Skip Rule|Explain|-|"},
      {{u"Tables", u"Summary"}, "Skip Rule*|Explain|-|"},
      {{kFigures[0], kFigures[1], u"Figure 1"}, "Fix|Skip Rule|Explain|-|Show in Tags Panel|Show in Content Panel|-|"},
      {{kFigures[0], kFigures[1], u"Figure 3"}, "Fix|Skip Rule|Explain|-|Show in Tags Panel|-|"},
  };
  for (const auto& [path, entries] : cases) EXPECT_EQ(Menu(path), entries + end);
  // Under this restriction Fix disappears, while skipping and explaining remain.
  document_->restrictionState = 2;
  EXPECT_EQ(Menu(kTitle), "Skip Rule|Explain|-|" + end);

  PreferencesSetString(u"LinkBases", u"csh", u"https://help.example");
  Choose({kFigures[0], kFigures[1], u"Figure 2"}, u"Explain");
  EXPECT_TRUE(windows::TakeShellCalls().back().parameters.ends_with(u"#figures-alternate-text"));
}

TEST_F(CheckPanel, KeepsDecisionsMadeByHand) {
  Open(test::TextPages(1));
  Check();
  // A rule that waits for a manual check counts as an issue, so passing it takes Document from
  // five to four.
  Choose(kReadingOrder, u"Pass");
  EXPECT_EQ(Row({u"Document"}), "Document (4 issues)");
  Choose({u"Document"}, u"Check Again");
  Check();
  EXPECT_EQ(Row(kReadingOrder), "Logical reading order - Passed manually");
  EXPECT_HAS(Report(), "Logical reading order</td><td> Passed manually");
  Choose(kReadingOrder, u"Fail");
  EXPECT_EQ(Row({u"Document"}), "Document (5 issues)");
  // A rule failed by hand can still be passed, but Fail is no longer offered.
  EXPECT_TRUE(Menu(kReadingOrder).starts_with("Pass|Skip"));
  EXPECT_HAS(Report(), "Logical reading order</td><td> Failed manually");
}

TEST_F(CheckPanel, SkipsARuleUntilItIsTakenBack) {
  const auto stored = [] { return Preferences(kCheckerPreferences).ReadText(u"CheckRules"); };
  Open(test::TextPages(1));
  Check();
  Choose(kTitle, u"Skip Rule");
  // One bit is cleared: 4286578687 - 32 = 4286578655. The end of the test sees it come back.
  EXPECT_EQ(stored(), u"4286578655");
  Choose(kTitle, u"Check Again");
  EXPECT_EQ(Row(kTitle), "Title - Skipped");

  // A step checks the rule all the same.
  host::ActionStep step{"Accessibility_Check_FullCheck", {}};
  step.Parameters().values["CreateLog"] = false;
  editor_.Run(step, false);
  // The step has given the rule a result, so Skip Rule skips it again instead of taking the skip
  // back; the stored bit was already clear and the number stays.
  Choose(kTitle, u"Skip Rule");
  EXPECT_EQ(stored(), u"4286578655");

  Choose(kTitle, u"Skip Rule");
  EXPECT_EQ(stored(), u"4286578687");
  EXPECT_EQ(Row(kTitle), "Title - Failed");
  EXPECT_EQ(Row({u"Page Content", u"Tagged content"}), "Tagged content - Failed (3 issues)") << "others stay";
}

TEST_F(CheckPanel, ChecksOneCategoryAgainAndLeavesTheOthers) {
  Open(test::Figures());
  Check();
  host::ActionStep step{"Edit_Alt_Text", {}};
  step.Parameters().values["DefaultAltText"] = QN_ActionDict::Text{u"Picture"};
  editor_.Run(step, false);

  editor_.onProgress = [](QN_ProgressBar& bar) { bar.cancelled = true; };
  // A cancelled check must leave the old results, although the figures have their texts by now.
  Choose({kFigures[0]}, u"Check Again");
  EXPECT_EQ(Row(kFigures), "Alternate text of figures - Failed");
  editor_.onProgress = {};

  Choose({kFigures[0]}, u"Check Again");
  EXPECT_FALSE(Tree().HasChildren(Kivra::FindRow(Tree(), kFigures)));
  EXPECT_EQ(Row({kFigures[0], u"without content", u"Element"}), "Element 1");
  EXPECT_EQ(Row(kTitle), "Title - Failed");
  // The report joins the new results of this category with the older ones of the rest.
  for (const char* part : {"figures</td><td> Passed", "Title</td><td> Failed"}) EXPECT_HAS(Report(), part);
}

TEST_F(CheckPanel, LeadsFromAFindingToItsPlaceAndItsTag) {
  const auto highlighted = [this] {
    const FloatRect rect = GetHighlights(document_).at(0).at(0);
    return std::pair(rect.bottom, rect.top);
  };
  Open(test::Figures());
  Check();
  Click({kFigures[0], kFigures[1], u"Figure 1"});
  EXPECT_EQ(highlighted(), std::pair(200.f, 220.f));
  Panel().Press(Kivra::kKeyDown);
  EXPECT_EQ(highlighted(), std::pair(50.f, 120.f)) << "both parts";
  Panel().Press(Kivra::kKeyDown);
  // Moving on to Figure 3 has to clear the highlight of Figure 2.
  EXPECT_TRUE(GetHighlights(document_).empty()) << "the third has no place";

  Choose({kFigures[0], kFigures[1], u"Figure 3"}, u"Show in Tags Panel");
  const auto tags = editor_.At(u"ShowHideTags").GetTree();
  // Figure 3 is the last tag under the root.
  EXPECT_EQ(tags->GetSelectedItem(), tags->GetLastChildItem(tags->GetRootItem()));

  editor_.ShowPanel("ShowHideAccChecker");
  Choose({kFigures[0], kFigures[1], u"Figure 1"}, u"Show in Content Panel");
  const auto content = editor_.At(u"ShowHideAccContent").GetTree();
  EXPECT_EQ(content->GetSelectedItem(), Kivra::FindRow(*content, {u"a.pdf", u"Page 1", u"<Figure>"}));
}

TEST_F(CheckPanel, ListsOnlyTheFirstOfTooManyElements) {
  std::string formulas;
  for (int i = 0; i < 450; ++i) formulas += "<< /S /Formula /Pg 3 0 R >> ";
  Open(test::Pdf({"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 4 0 R >>",
                  "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 9 9] >>", "<< /Type /Page /Parent 2 0 R >>",
                  "<< /Type /StructTreeRoot /K [" + formulas + "] >>"}));
  Check();
  const Path rule = {u"Alternate Text", u"other elements"};
  // The count covers all 450 findings; the list stops after 300 and adds one row for the rest.
  EXPECT_EQ(Row(rule), "Alternate text of other elements - Failed (450 issues)");
  const Kivra::TreeItem last = Kivra::FindRow(Tree(), {rule[0], rule[1], u"Element 300"});
  EXPECT_TRUE(Tree().GetItemText(Tree().GetNextItem(last)).starts_with(u"More elements"));
  EXPECT_EQ(Tree().GetNextItem(last), Tree().GetLastChildItem(Tree().GetParentItem(last)));
}

}  // namespace
}  // namespace accessibility_plugin
