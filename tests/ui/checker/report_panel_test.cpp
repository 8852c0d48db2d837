// The panels that show reports, in the editor's window.
#include "ui/checker/report_panel.h"

#include <gtest/gtest.h>

#include "common/document_access.h"
#include "common/drawing/highlights.h"
#include "core/application.h"
#include "platform/interface/preferences.h"
#include "platform/text/paths.h"
#include "platform/text/text.h"
#include "tests/support/blank_pages.h"
#include "tests/support/editor.h"
#include "ui/checker/report_links.h"

namespace accessibility_plugin {
namespace {

// Drives the panels for the check report and the tag report through the editor and compares what
// they show with the files on the disk. Each test finds the view that belongs to its document and
// asks Page for the HTML view in that window. The members depend on their order: document_ is
// opened through editor_ from a file that folder_ has just written.
class ReportPanel : public ::testing::Test {
 protected:
  /// What the panel shows; null when it shows nothing.
  QN_HtmlView* Page(CReportPanelView& view) { return editor_.Application().htmlViews.Find(view.GetWindow()); }

  test::TemporaryFolder folder_;
  test::Editor editor_;
  QN_Document* document_ = editor_.Open(folder_.Write("a.pdf", test::Pages(2)));
};

TEST_F(ReportPanel, ShowsTheLastCheckInTheThemeOfTheEditor) {
  // Both preferences must be set before the check runs: this one sends the report into the test's
  // folder, the next one keeps the check from asking for options.
  PreferencesSetString(u"Accessibility\\Checker\\Report", u"CreatePath", text::WindowsPath(folder_.Path("")).c_str());
  PreferencesSetInt(u"Accessibility\\Checker", u"bShowDlg", 0);
  editor_.Press("Accessibility_Check_FullCheck");
  const std::string path = folder_.Path("a.pdf.accreport.html");
  const std::string light = test::Read(path);

  ASSERT_TRUE(editor_.Press("Accessibility_Check_Report"));
  const auto view = theApp.GetCheckReportPanel()->FindView(document_->Pdf());
  ASSERT_TRUE(view && Page(*view));
  EXPECT_EQ(Page(*view)->content, light);

  // A change of theme has to reach the panel and the file alike, so both are read again.
  editor_.Application().SetTheme(QN_Theme::kDark);
  const std::string dark = test::Read(path);
  EXPECT_EQ(Page(*view)->content, dark);
  // The dark report begins like the light one and is longer, so the theme adds to the report and
  // does not replace it. Going back to light must restore it byte for byte.
  EXPECT_EQ(dark.find(light.substr(0, 40)), 0u);
  EXPECT_GT(dark.size(), light.size());
  editor_.Application().SetTheme(QN_Theme::kLight);
  EXPECT_EQ(test::Read(path), light);

  // A report that was written meanwhile is not replaced by the one that the panel knew.
  folder_.Write("a.pdf.accreport.html", "new!");
  editor_.Application().SetTheme(QN_Theme::kDark);
  EXPECT_EQ(test::Read(path), "new!");

  PreferencesSetInt(u"Accessibility\\Checker\\Report", u"bCreate", 0);
  editor_.Press("Accessibility_Check_FullCheck");
  editor_.Press("Accessibility_Check_Report");
  EXPECT_EQ(Page(*view)->content, "") << "no report is wanted, and the old one is out of date";
}

// No check has run, so the command asks for a file and gets one that the checker did not write. A
// dark theme must not lead to a change in that file.
TEST_F(ReportPanel, LeavesOtherFilesAsTheyAre) {
  const std::string page = "<html><style type=\"text/css\">body {}</style>";
  const std::string path = folder_.Write("notes.html", page);
  editor_.Application().SetTheme(QN_Theme::kDark);
  editor_.Script().AnswerFile(text::WindowsPath(path));
  ASSERT_TRUE(editor_.Press("Accessibility_Check_Report"));
  const auto view = theApp.GetCheckReportPanel()->FindView(document_->Pdf());
  // Only the first six characters are compared, so the panel is free to show the rest differently
  // from the file.
  EXPECT_EQ(Page(*view)->content.substr(0, 6), page.substr(0, 6));
  EXPECT_EQ(test::Read(path), page);
}

TEST_F(ReportPanel, EndsWhenTheDocumentClosesWhileAFileIsPicked) {
  // The fixture has opened this file already, and CloseAtEveryStep is to open it by itself.
  document_->Close();
  const std::u16string page = text::WindowsPath(folder_.Write("notes.html", "<html>"));
  const int steps = editor_.CloseAtEveryStep(folder_.Path("a.pdf"), [&] {
    // The answer is queued within the action, so that each run has its own.
    editor_.Script().AnswerFile(page);
    editor_.Press("Accessibility_Check_Report");
    // A view may exist exactly when a document is still active; one left behind by a closed
    // document fails here.
    EXPECT_EQ(editor_.Application().ActiveDocument() != nullptr,
              theApp.GetCheckReportPanel()->FindView(GetActivePdfDocument()) != nullptr);
  });
  EXPECT_EQ(steps, 1);
}

TEST_F(ReportPanel, LeadsFromTheTagReportIntoTheDocument) {
  ASSERT_TRUE(document_->Panels().Show(CTagReportPanelToolHandler::kCommand, true));
  const auto view = theApp.GetTagReportPanel()->FindView(document_->Pdf());
  view->ShowFile(text::WindowsPath(folder_.Write("tags.html", "..")));
  // False means that the panel has dealt with the link itself; the link within the page further
  // down gives true and is left to the HTML view. The numbers run left, bottom, right, top, so
  // 20.5 becomes the bottom and 40.25 the top.
  EXPECT_FALSE(Page(*view)->Follow(u"<VeltoHighLight>page=1rect=10,20.5,30,40.25"));
  const FloatRect place = GetHighlights(document_).at(1).front();
  EXPECT_EQ(place.bottom, 20.5f);
  EXPECT_EQ(place.top, 40.25f);
  EXPECT_TRUE(Page(*view)->Follow(u"#reportTop"));
  // A negative page, a rectangle of three numbers, a page beyond the range of an int and an empty
  // place are all turned down.
  for (const char16_t* wrong : {u"page=-1rect=1,2,3,4", u"page=2rect=1,2,3", u"page=99999999999rect=1,2,3,4", u""})
    EXPECT_FALSE(ReadReportPlace(std::u16string(kPlaceLink) + wrong));
  document_->Close();
}

}  // namespace
}  // namespace accessibility_plugin
