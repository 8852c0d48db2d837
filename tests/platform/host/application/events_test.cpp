// A plug-in hears of everything that happens in the editor, at the right moment and in the right order.

#include <gtest/gtest.h>

#include "platform/host/annotations/annot_list.h"
#include "platform/host/base/arrays.h"
#include "platform/host/content/page.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "platform/interface/message_box.h"
#include "platform/interface/progress_bar.h"
#include "tests/platform/host/application/recording_plugin.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"

namespace {

using Lines = std::vector<std::string>;
using recording_plugin::Take;

// Objects 1 and 2 are the catalog and the page tree, so page i is object i + 3: two pages give the
// kids "3 0 R 4 0 R ". Each page carries its original number as /Tag, which moves along with its
// dictionary and lets Order() tell where the page ended up.
std::string FileOfPages(int count) {
  std::string kids;
  std::vector<std::string> pages;
  for (int i = 0; i < count; ++i) {
    kids += std::to_string(i + 3) + " 0 R ";
    pages.push_back("<< /Type /Page /Parent 2 0 R /MediaBox [0 0 200 300] /Tag " + std::to_string(i) + " >>");
  }
  std::vector<std::string> objects = {
      "<< /Type /Catalog /Pages 2 0 R >>",
      "<< /Type /Pages /Kids [" + kids + "] /Count " + std::to_string(count) + " >>",
  };
  objects.insert(objects.end(), pages.begin(), pages.end());
  return test::Pdf(objects);
}

/// The pages by the numbers that they had in the file; -1 for a new one.
std::vector<int> Order(QN_Document& document) {
  std::vector<int> order;
  for (int i = 0; i < document.Pdf()->PageCount(); ++i) order.push_back(document.Pdf()->Page(i)->GetInteger("Tag", -1));
  return order;
}

// The editor starts with a plug-in that writes a line for each event it hears. Take() hands over
// the lines gathered since the last call, so a bare Take() drops those caused by the preparation.
class Events : public testing::Test {
 protected:
  test::TemporaryFolder folder_;
  test::Editor editor_{recording_plugin::PlugInMain};

  QN_Document* Open(const std::string& name, int pages) {
    return editor_.Open(folder_.Write(name, FileOfPages(pages)));
  }
};

TEST_F(Events, FollowADocumentFromOpeningToClosing) {
  QN_Document* one = Open("one.pdf", 2);
  EXPECT_EQ(Take(), (Lines{"create panel view one.pdf something", "activated one.pdf"}));

  Open("two.pdf", 1);
  EXPECT_EQ(Take(),
            (Lines{"create panel view two.pdf something", "deactivated one.pdf still active", "activated two.pdf"}));

  // Nothing was changed, but the plug-in hears of the save all the same: it may want to make
  // changes of its own first.
  EXPECT_TRUE(one->Save());
  EXPECT_EQ(Take(), (Lines{"before save one.pdf"}));

  // This document is not the active one, so no deactivation is told. The other one, closed while
  // active, is deactivated before it closes.
  one->Close();
  EXPECT_EQ(Take(), (Lines{"closing one.pdf", "destroy panel view one.pdf", "window destroyed something"}));
  EXPECT_EQ(one->Pdf(), nullptr);
  EXPECT_EQ(one->Page(0), nullptr);

  editor_.Application().ActiveDocument()->Close();
  EXPECT_EQ(Take(), (Lines{"deactivated two.pdf still active", "closing two.pdf", "destroy panel view two.pdf",
                           "window destroyed something"}));
}

TEST_F(Events, TellWhichPagesCameWentAndMoved) {
  QN_Document& document = *Open("a.pdf", 5);
  // Held through all the steps below, to show that a page's handle follows the page and not its
  // position.
  QN_Page* last = document.Page(4);
  Take();

  // Two pages come in at index 1, so the last page moves from index 4 to 6.
  document.InsertBlankPages(1, 2);
  EXPECT_EQ(Take(), (Lines{"before insert", "inserted a.pdf 1 2", "pages renumbered"}));
  EXPECT_EQ(Order(document), (std::vector{0, -1, -1, 1, 2, 3, 4}));
  EXPECT_EQ(last->Index(), 6);

  document.DeletePages({1, 2});
  EXPECT_EQ(Take(), (Lines{"before delete", "deleted a.pdf [1 2]", "pages renumbered"}));

  // The pages at 3 and 4 go in front of the one at 1, which turns 0 1 2 3 4 into 0 3 4 1 2.
  ASSERT_TRUE(document.MovePages(1, {3, 4}));
  EXPECT_EQ(Take(), (Lines{"before move", "pages moved a.pdf 1 [3 4]"}));
  EXPECT_EQ(Order(document), (std::vector{0, 3, 4, 1, 2}));

  // The event names the lower index first, whichever way round the call gives them.
  document.ExchangePages(3, 0);
  EXPECT_EQ(Take(), (Lines{"before exchange", "exchanged a.pdf 0 3"}));
  EXPECT_EQ(Order(document), (std::vector{1, 3, 4, 0, 2}));

  // Index 2 now holds the page that was last in the file. Its replacement has no /Tag and so reads
  // as -1, and the old handle turns neutral.
  document.ReplacePages({2});
  EXPECT_EQ(Take(), (Lines{"before replace", "replaced a.pdf 2 [2]"}));
  EXPECT_EQ(Order(document), (std::vector{1, 3, -1, 0, 2}));
  EXPECT_EQ(last->Index(), -1);
  EXPECT_EQ(last->Content(), nullptr);

  // There are five pages, so index 7 does not exist. The move is refused before anything is
  // announced; a "before move" without its counterpart would leave a plug-in waiting.
  EXPECT_FALSE(document.MovePages(1, {7}));
  EXPECT_EQ(Take(), Lines{});

  // A page listed twice counts once. Target 5 is the position after the last page, so 1 3 -1 0 2
  // becomes 3 -1 0 2 1.
  QS_WordArray twice{{0, 0}};
  EXPECT_TRUE(DocumentMovePages(&document, 5, &twice));
  EXPECT_EQ(Order(document), (std::vector{3, -1, 0, 2, 1}));
}

TEST_F(Events, TellWhatOthersDoToADocument) {
  QN_Document& document = *Open("a.pdf", 4);
  // Parsed beforehand, so that replacing the content has to renew objects that were already read.
  document.Page(1)->Content()->Parse();
  Take();
  document.ReplaceContent(1, "0 0 10 10 re f");
  EXPECT_EQ(Take(), (Lines{"before reload", "page reloaded a.pdf 1", "reloaded a.pdf", "content replaced"}));
  EXPECT_EQ(document.Page(1)->Content()->Content()->Count(), 1);

  // The lists are read in pairs, 0 with 3 and 1 with 2, which reverses the four pages. One event
  // reports both pairs.
  document.ExchangePages({0, 1}, {3, 2});
  EXPECT_EQ(Take(), (Lines{"before exchange", "pairs exchanged a.pdf [0 1] [3 2]"}));
  EXPECT_EQ(Order(document), (std::vector{3, 2, 1, 0}));

  editor_.Application().ShowFullScreen();
  editor_.Application().RenewExportEntries();
  EXPECT_EQ(Take(), (Lines{"floating windows hidden", "export types changed"}));
}

TEST_F(Events, TellThatTheProtectionIsOff) {
  const std::string path = folder_.Path("protected.pdf");
  // The empty user password lets the file open without a question. qpdf prints nothing when it
  // succeeds, so the comparison with an empty text also catches an error message.
  ASSERT_EQ(test::Output("qpdf --encrypt '' owner 256 --extract=n -- " + folder_.Write("plain.pdf", FileOfPages(1)) +
                         " " + path),
            "");
  QN_Document& document = *editor_.Open(path);
  // Denied by the restriction set above. It is granted as soon as the protection is removed,
  // before the document has been saved.
  EXPECT_FALSE(document.HasPermission(16));
  Take();
  document.RemoveProtection();
  EXPECT_EQ(Take(), Lines{"security changed protected.pdf"});
  EXPECT_TRUE(document.HasPermission(16));
  ASSERT_TRUE(document.Save());
  EXPECT_EQ(test::Output("qpdf --show-encryption " + path), "File is not encrypted\n");
}

TEST_F(Events, LoadAPageWhenTheUserTurnsToIt) {
  QN_Document& document = *Open("a.pdf", 3);
  Take();
  document.View().TurnTo(1);
  EXPECT_EQ(Take(), (Lines{"before load", "loaded a.pdf 1", "turned to page 1"}));
  document.View().GotoPage(2);  // by command: nothing is told
  // Page 1 was loaded by the first turn, so this time the turn alone is told.
  document.View().TurnTo(1);
  EXPECT_EQ(Take(), (Lines{"turned to page 1"}));

  QN_PageView* current = document.View().Current();
  const IntRect place = current->Rect();
  // The new page goes in above the visible one. The same view must stay current with its top edge
  // where it was, or the page would jump under the reader's eyes.
  document.InsertBlankPages(0, 1);
  EXPECT_EQ(document.View().Current(), current);
  EXPECT_EQ(current->Rect().top, place.top);
}

TEST_F(Events, FollowAnnotations) {
  QN_Document& document = *Open("a.pdf", 2);
  Take();
  QPD_Dictionary* widget = host::NewDictionary();
  widget->Set("Subtype", host::NewName("Widget"));
  document.AddAnnotation(*document.Page(0), widget);
  EXPECT_EQ(Take(), (Lines{"added a.pdf annotation on page 0 2", "form field added: annotation on page 0"}));

  QN_Annot* annotation = document.Page(0)->Annotation(widget);
  ASSERT_TRUE(annotation);
  // The handle must survive the move, as it is used again to remove the annotation from page 1.
  document.MoveAnnotation(*annotation, *document.Page(1));
  EXPECT_EQ(Take(), (Lines{"moved a.pdf annotation on page 1 from page 0"}));
  EXPECT_EQ(document.Page(0)->Annotation(widget), nullptr);

  QPD_Dictionary* reply = host::NewDictionary();
  document.AddAnnotation(*document.Page(1), reply);
  QPD_AnnotList* before = document.Page(1)->Annotations();
  // Set straight in the dictionary, with no call that could announce it. The next request for the
  // list must still see the reply under its parent, while the list fetched before keeps the state
  // it had.
  reply->Set("IRT", widget);
  EXPECT_EQ(document.Page(1)->Annotations()->At(0)->Replies().size(), 1u);
  EXPECT_EQ(before->At(0)->Replies().size(), 0u) << "an older list stays as it is";
  // Removed first, so that the page has no annotations left at the end; the Take() after it drops
  // the line this causes.
  document.RemoveAnnotation(*document.Page(1)->Annotation(reply));
  Take();

  document.RemoveAnnotation(*annotation);
  EXPECT_EQ(Take(), (Lines{"removed a.pdf annotation on page 1 2"}));
  EXPECT_EQ(document.Page(1)->Annotations()->Count(), 0);
}

TEST_F(Events, ReachTheActiveTool) {
  QN_Document& document = *Open("a.pdf", 1);
  QN_PageView& page = *document.View().PageView(0);
  host::Tools& tools = editor_.Application().tools;
  // Painting once up front keeps the lines of the first paint out of the checks below.
  editor_.Paint();
  Take();

  // The plug-in's tool is not active yet, so the click must not reach it.
  editor_.Click(page, 20, 290);
  EXPECT_EQ(Take(), Lines{});
  tools.Activate(tools.Find("Recorder"));
  editor_.Click(page, 20, 290);
  // Page coordinates start at the bottom, those of the view at the top: on a page 300 high, 290 is
  // reported as 10 and 270 as 30. The pointer passes through the middle, 30,20, before it arrives
  // at 40,30.
  editor_.Drag(page, {20, 290}, {40, 270});
  editor_.PressKey('A');
  page.Invalidate({0, 0, 10, 10});
  editor_.Paint();
  // Choosing another tool deactivates the recorder, which is why that line comes last.
  tools.Activate(tools.Find("Hand"));
  EXPECT_EQ(Take(), (Lines{"tool activated", "button down on page 0 20,10", "button up on page 0 20,10",
                           "click on page 0 20,10", "button down on page 0 20,10", "pointer on page 0 30,20",
                           "pointer on page 0 40,30", "button up on page 0 40,30", "key 65", "painted a.pdf something",
                           "tool draws a.pdf something something", "tool deactivated"}));
}

TEST_F(Events, ComeFromPanelsCommandsAndTheRibbon) {
  EXPECT_FALSE(editor_.Press("RecorderButton"));  // disabled without a document
  QN_Document& document = *Open("a.pdf", 1);
  Take();
  EXPECT_TRUE(editor_.Press("RecorderButton"));
  EXPECT_TRUE(document.Panels().Show("ShowRecorder", true));
  EXPECT_TRUE(document.Panels().PressTab(true));
  EXPECT_FALSE(document.Panels().PressTab(false));  // leads out of the panel
  document.Panels().Hide("ShowRecorder");
  EXPECT_EQ(editor_.Run("Record", false), kActionDone);
  editor_.Application().SetTheme(QN_Theme::kDark);
  editor_.Application().SetInFront(false);
  editor_.Application().SetInFront(true);
  // A redraw names no object and is told as a change everywhere, while TellChange passes on the
  // object number 17 and the kind of change.
  document.View().PageView(0)->Redraw();
  document.View().PageView(0)->TellChange(nullptr, 17, kPageObjectsRemoved);
  EXPECT_EQ(Take(), (Lines{"button clicked", "show panel a.pdf", "tab in panel 1", "tab in panel 0", "hide panel a.pdf",
                           "action something 0", "after action", "theme changed", "suspended", "resumed",
                           "content changed on page 0 everywhere 3", "content changed on page 0 at 17 2"}));
}

// The work runs repeatedly, and the document is closed at a different step each time. It must end
// cleanly wherever that happens, with the progress bar destroyed on each path.
TEST_F(Events, LetTheUserCloseTheDocumentAtEachStepOfTheWork) {
  const std::string path = folder_.Write("a.pdf", FileOfPages(1));
  int finished = 0;
  const int steps = editor_.CloseAtEveryStep(path, [&] {
    QN_Document* document = AppGetActiveDocument();
    // The first question may end with the document closed, and the second must then not be asked.
    // Asking the old pointer is possible because a closed document still answers.
    const auto ask = [&] {
      if (document->IsOpen()) MessageBoxShow(u"Go on?", kButtonOk, kIconQuestion, nullptr, nullptr, nullptr);
    };
    editor_.Expect(u"Go on?");
    editor_.Expect(u"Go on?");
    QN_ProgressBar* bar = ProgressBarNew(AppGetMainFrame(), 0);
    ask();
    ask();
    ProgressBarDestroy(bar);
    // Adds 1 if the document is still open and 0 otherwise. The total of 1 below therefore means
    // that one run got to the end undisturbed.
    finished += document->IsOpen();
  });
  EXPECT_EQ(steps, 3);
  EXPECT_EQ(finished, 1);
  EXPECT_EQ(AppGetActiveDocument(), nullptr);
}

}  // namespace
