// The rows of the Order panel, its selection and its edits.
#include "platform/interface/progress_bar.h"
#include "tests/random/random_order_series.h"
#include "tests/support/outlined_pdf.h"
#include "tests/ui/order/order_test.h"

namespace accessibility_plugin {
namespace {

using Kivra::kModifierControl;
using Kivra::TreeItem;

// Tests drive the panel through user_, and TearDown then looks for rows that no longer match the
// document. user_ is optional so that a test can open the document, or another panel, before this
// one.
class OrderPanel : public OrderTest {
 protected:
  void Show(const std::string& pdf) {
    Open(pdf);
    user_.emplace(editor_, "ShowHideOrder");
  }
  void TearDown() override {
    if (document_ && document_->IsOpen()) {
      EXPECT_EQ(test::FindStaleOrderRows(*document_), "");
    }
    OrderTest::TearDown();
  }

  /// Pages count from 1, as the rows say.
  TreeItem PageRow(int page) { return user_->Row({u".pdf", text::FromUtf8("Page " + std::to_string(page))}); }
  // Finds a row by its word whatever its number, as "] b" does for "[2] b". The word has to come
  // first in the row: one further on in a grouped row gives null.
  TreeItem Row(int page, const std::u16string& word) {
    return user_->Row({u".pdf", user_->Tree().GetItemText(PageRow(page)), u"] " + word});
  }
  // The first click is plain and replaces any former selection; the others hold Control and add to
  // it.
  void Select(const std::vector<TreeItem>& rows) {
    for (const TreeItem row : rows) user_->Click(row, row == rows.front() ? uint32_t{0} : kModifierControl);
  }

  std::optional<test::PanelUser> user_;
};

TEST_F(OrderPanel, RowsKeepTheBlanksBetweenTexts) {
  lumarch::TaggedPage page = Paragraphs({"One"});
  // One element holds four pieces of text, one of them a lone blank. The row must neither lose nor
  // double a blank.
  page.content = Marked("P", 0, Text("One", 170) + Text(" ", 160) + Text("Two ", 150) + Text("Three", 130));
  Show(TaggedPdf({page}));
  EXPECT_TRUE(Row(1, u"One Two Three"));
}

// B is selected before A, yet they land as A, B: their order on the page counts, not that of the
// clicks. Drops are refused where nothing would move and on another page.
TEST_F(OrderPanel, DraggedRowsAreReadWhereTheyAreDropped) {
  Show(TaggedPdf({Paragraphs({"T", "A", "B", "C"}), Paragraphs({"D"})}));
  const TreeItem other = Row(2, u"D");
  Select({Row(1, u"B"), Row(1, u"A")});
  EXPECT_FALSE(user_->Tree().Drag(Row(1, u"T"), true)) << "They stand there.";
  EXPECT_FALSE(user_->Tree().Drag(Row(1, u"C"), false));
  EXPECT_FALSE(user_->Tree().Drag(other, true));
  EXPECT_FALSE(user_->Tree().Drag(PageRow(1), true));
  EXPECT_TRUE(user_->Tree().Drag(Row(1, u"C"), true));
  EXPECT_EQ(user_->Print(), "1.pdf\n  Page 1\n    [1] T\n    [2] C\n    [3] A\n    [4] B\n  Page 2\n    [1] D\n");
  EXPECT_EQ(user_->Selection(), "");
  EXPECT_EQ(Reads(), "P 'T' P 'C' P 'A' P 'B' P 'D'");
  // The raw mode writes text in the order of the content stream, so this shows that the page
  // content was moved along with the tags.
  EXPECT_EQ(Saved("pdftotext -raw", "-"), "T\nC\nA\nB\n\fD\n\f");
  document_->Undo().Undo();
  EXPECT_HAS(user_->Print(), "[2] A\n    [3] B\n    [4] C");
}

// Both panels write to one history: undoing goes back over the move first and then over the
// renaming to H1.
TEST_F(OrderPanel, AStepOfTheTagsPanelIsUndoneAfterAMove) {
  Open(TaggedPdf({Paragraphs({"a", "b", "c"})}));
  test::PanelUser tags(editor_, "ShowHideTags");
  tags.Rename(tags.Row({u"Tags", u"<Document>", u"<P>"}), u"<H1>");
  user_.emplace(editor_, "ShowHideOrder");
  Select({Row(1, u"a")});
  user_->Tree().Drag(Row(1, u"c"), true);
  EXPECT_EQ(Reads(), "P 'b' P 'c' H1 'a'");
  while (document_->Undo().Undo()) continue;
  EXPECT_EQ(Reads(), "P 'a' P 'b' P 'c'");
  EXPECT_HAS_NO(Source(), "/H1");
}

TEST_F(OrderPanel, RowsDroppedOnTheirPageComeFirstOnIt) {
  lumarch::TaggedPage page = Paragraphs({"b", "c", "d", "e"});
  // Puts a grey box that belongs to no tag between c and d, so the dragged rows have to pass it.
  page.content.insert(page.content.find("/P <</MCID 2"), "0.8 g 5 82 100 20 re f 0 g\n");
  Show(TaggedPdf({Paragraphs({"a"}), page, Paragraphs({"f"})}));
  Select({Row(2, u"d"), Row(2, u"e")});
  EXPECT_TRUE(user_->Tree().Drag(PageRow(2), false));
  EXPECT_EQ(Reads(), "P 'a' P 'd' P 'e' P 'b' P 'c' P 'f'");
}

TEST_F(OrderPanel, APageThatBeginsWithinATableTakesNothingBeforeIt) {
  // The list runs over the page break, so page 2 starts inside it with b. There is no place before
  // b outside the list, so a message comes up and no undo step is made.
  Show(test::OutlinedPdf("L(LI(a) | LI(b)) P(c)"));
  Select({Row(2, u"c")});
  editor_.Expect(u"Page 2 begins with the rest of a table or list. Nothing can be read before it there.");
  user_->Tree().Drag(PageRow(2), false);
  EXPECT_EQ(document_->Undo().CountUndo(), 0);
}

TEST_F(OrderPanel, CutRowsArePastedOnTheirOwnPage) {
  // Both the form and the page use MCID 0. Once pasted on the page, the inner text has to take a
  // free number, here 1, and it keeps its ActualText.
  const std::string inForm = "/Span <</MCID 0 /ActualText (spoken)>> BDC\n" + Text("Inside", 100) + "EMC\n";
  Show(TaggedPdf({{"/Fm Do\n" + Marked("P", 0, Text("Outside", 180)), {"P"}}, Paragraphs({"a", "b", "c"})}, inForm));
  const TreeItem other = Row(2, u"a");
  user_->Choose(Row(1, u"Inside"), u"Cut");
  EXPECT_FALSE(user_->Offers(Row(1, u"Inside"), u"Paste"));
  EXPECT_FALSE(user_->Offers(other, u"Paste"));
  user_->Click(Row(1, u"Outside"));
  user_->Press(Kivra::kKeyV, kModifierControl);
  EXPECT_HAS(user_->Print(), "[1] Outside\n    [2] Inside");
  EXPECT_HAS(Source(), "/Span<</ActualText(spoken)/MCID 1>>BDC");
  EXPECT_FALSE(user_->Offers(Row(1, u"Outside"), u"Paste"));

  // A move in between does not lose the cut row: a b c becomes a c b, and pasting a on c gives c a
  // b.
  user_->Choose(other, u"Cut");
  user_->Click(Row(2, u"b"));
  EXPECT_TRUE(user_->Tree().Drag(Row(2, u"c"), true));
  user_->Choose(Row(2, u"c"), u"Paste");
  EXPECT_HAS(user_->Print(), "[1] c\n    [2] a\n    [3] b");
}

TEST_F(OrderPanel, RowsOfSeveralPagesAreEditedInOneStep) {
  Show(TaggedPdf({Paragraphs({"a", "b"}), Paragraphs({"c"}), Paragraphs({"d", "e"})}));
  // The row of page 2 is selected too, but c is neither tagged nor deleted: these edits pass over
  // page rows. Each edit spans pages 1 and 3 and still makes a single undo step.
  const auto select = [&] { Select({Row(3, u"d"), PageRow(2), Row(1, u"b")}); };
  select();
  user_->Choose(Row(1, u"b"), u"Tag as Heading 3");
  EXPECT_EQ(Reads(), "P 'a' H3 'b' P 'c' H3 'd' P 'e'");
  select();
  user_->Press(Kivra::kKeyDelete);
  EXPECT_EQ(Reads(), "P 'a' P 'c' P 'e'");
  EXPECT_EQ(document_->Undo().CountUndo(), 2);
  EXPECT_TRUE(user_->Tree().GetCurrentItem()) << "The keyboard can go on.";
}

TEST_F(OrderPanel, PanelAndToolHaveOneSelection) {
  Show(TaggedPdf({Paragraphs({"a", "b"}), Paragraphs({"c"}), Paragraphs({"d"}), Paragraphs({"e", "f"})}));
  editor_.Press("Accessibility_Setup_ReadOrder");
  ClickBox(1);
  ClickBox(0, 1, kModifierControl);
  EXPECT_EQ(user_->Selection(), "[2] b|[1] c|");
  // Nothing has needed the last page yet, so showing the panel must not have parsed it.
  EXPECT_FALSE(document_->Page(3)->IsParsed());
  editor_.Click(Page(0), 150, 20);
  EXPECT_EQ(user_->Selection(), "");

  user_->Click(PageRow(3));
  EXPECT_EQ(document_->View().Current(), document_->View().PageView(2));
  const TreeItem row = Row(4, u"f");
  // Turns away first, so that it takes the click on the row to bring page 4 into view.
  document_->View().TurnTo(0);
  user_->Click(row);
  EXPECT_TRUE(document_->View().PageView(3)->IsVisible());
  editor_.Paint();
  Push(u"pbt_h1");
  EXPECT_HAS(Reads(), "P 'e' H1 'f'");
}

TEST_F(OrderPanel, RowsFollowTheGroupingInAllDocuments) {
  const std::string pdf =
      TaggedPdf({{Marked("H1", 0, Text("one", 170)) + Marked("H1", 1, Text("two", 157)), {"H1", "H1"}}});
  Show(pdf);
  QN_Document* first = document_;
  Row(1, u"one");
  Show(pdf);
  EXPECT_EQ(Row(1, u"two"), nullptr);
  user_->Choose(PageRow(1), u"Display Like Elements in a Single Block");
  EXPECT_HAS(user_->Print(), "[2] two");
  EXPECT_EQ(test::FindStaleOrderRows(*first), "");
}

TEST_F(OrderPanel, RowsFollowWhenTheDocumentGetsAStructure) {
  std::string pdf = TaggedPdf({{Marked("P", 0, Text("one", 170)) + Marked("Span", 1, Text("two", 160)), {}}});
  // Overwriting one letter hides the structure tree but keeps the length, so the offsets in the
  // file stay right.
  pdf[pdf.find("StructTreeRoot")] = 'X';
  Show(pdf);
  EXPECT_EQ(Row(1, u"two"), nullptr);
  test::PanelUser tags(editor_, "ShowHideTags");
  tags.Choose(tags.Tree().GetRootItem(), u"Create Tags Root");
  EXPECT_HAS(user_->Print(), "[2] two");
}

TEST_F(OrderPanel, PagesOrTheWholeDocumentAreCleared) {
  Show(TaggedPdf({Paragraphs({"a"}), Paragraphs({"b"}), Paragraphs({"c"}), Paragraphs({"d"})}));
  const auto clear = [&](TreeItem row) {
    editor_.Expect(u"removes the tags");
    user_->Choose(row, u"Clear Page Structure...");
  };
  // The row of d stands for its whole page here, so pages 2 and 4 are cleared.
  Select({Row(4, u"d"), PageRow(2)});
  clear(PageRow(2));
  EXPECT_EQ(Reads(), "P 'a' P 'c'");
  document_->Undo().Undo();
  // Cancelling keeps what is already done: a and b have lost their tags, c and d have not, and one
  // undo step covers it.
  editor_.onProgress = [&](QN_ProgressBar& bar) { bar.cancelled = editor_.progress.back().position > 30; };
  clear(user_->Tree().GetRootItem());
  EXPECT_EQ(Reads(), "P 'c' P 'd'");
  EXPECT_EQ(document_->Undo().CountUndo(), 1);
  editor_.onProgress = nullptr;

  const int steps = editor_.CloseAtEveryStep(folder_.Path("1.pdf"), [&] {
    user_.emplace(editor_, "ShowHideOrder");
    clear(user_->Tree().GetRootItem());
  });
  EXPECT_GT(steps, 6);
  // TearDown calls IsOpen on a document that is not null, so the pointer must not outlive the
  // closing.
  document_ = nullptr;
}

TEST_F(OrderPanel, OneMessageTellsOfAllDamagedPages) {
  // Both pages share content object 5, which claims Flate data but holds plain words, so it cannot
  // be decoded for either.
  const std::string page = "<< /Type /Page /Parent 2 0 R /Contents 5 0 R /StructParents 0 >>";
  Show(test::Pdf({"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 6 0 R >>",
                  "<< /Type /Pages /Kids [3 0 R 4 0 R] /Count 2 /MediaBox [0 0 200 200] >>", page, page,
                  test::Stream("no data", "/Filter /FlateDecode"),
                  "<< /Type /StructTreeRoot /K << /S /P /Pg 3 0 R /K 0 >> >>"}));
  editor_.Expect(u"removes the tags");
  editor_.Expect(u"content of page 1 cannot be changed");
  user_->Choose(user_->Tree().GetRootItem(), u"Clear Page Structure...");
}

TEST_F(OrderPanel, ALockedDocumentOffersNoEdit) {
  Show(TaggedPdf({Paragraphs({"a", "b"})}));
  // The display options stay in the menu while cutting, tagging and clearing are gone. The Delete
  // key and dragging do not pass through the menu, so they are tried separately.
  document_->editLocked = true;
  EXPECT_EQ(user_->Menu(Row(1, u"a")),
            "Show Page Content Groups|*Display Like Elements in a Single Block|*Show Table Cells|"
            "*Show Tables and Figures|-|-|-|");
  user_->Press(Kivra::kKeyDelete);
  EXPECT_FALSE(user_->Tree().Drag(Row(1, u"b"), true));
  EXPECT_FALSE(document_->IsChanged());
}

TEST_F(OrderPanel, RowsStayTrueWhateverIsDone) {
  const lumarch::TaggedPage loose = {Text("loose", 170) + "10 100 50 20 re f\n" + Text("more", 60), {}};
  const std::string pdf = TaggedPdf({Paragraphs({"a", "b", "c", "d"}), loose, Paragraphs({"e", "f"})});
  // The message names the seed, so that a failing series can be run again. Each series works on
  // two open documents.
  for (unsigned seed = 1; seed <= 3; ++seed) {
    Open(pdf);
    QN_Document* first = document_;
    Open(pdf);
    test::RandomOrderSeries series(editor_, seed);
    series.stepsBetweenPictures = 20;
    EXPECT_EQ(series.Run({first, document_}, 150), "") << "seed " << seed;
  }
  document_ = nullptr;
}

}  // namespace
}  // namespace accessibility_plugin
