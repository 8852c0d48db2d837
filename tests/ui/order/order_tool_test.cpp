// Selecting on the pages and saying what it is, through the floating dialog and the page menu.
#include "platform/interface/preferences.h"
#include "platform/kivra/button.h"
#include "platform/windows/desktop.h"
#include "platform/windows/user.h"
#include "tests/support/outlined_pdf.h"
#include "tests/ui/order/order_test.h"

namespace accessibility_plugin {
namespace {

using Kivra::kModifierControl;
using Kivra::kModifierShift;
using OrderTool = OrderTest;

// A page without a list of types, so a test starts with content that no element owns.
std::string Untagged(const std::string& content, const std::string& form = "") {
  return TaggedPdf({{content, {}}}, form);
}

/// Three rows of two cells, 60 points high.
std::string Grid(int bottom, const std::string& name) {
  // Heights are given above the grid's lower edge, so one body serves grids at several places on a
  // page.
  const auto y = [&](int above) { return std::to_string(bottom + above); };
  // The outline runs from 10 to 190 across, with lines at 20 and 40 above the bottom and a divider
  // at x = 100.
  std::string content = "10 " + y(0) + " 180 60 re 10 " + y(20) + " m 190 " + y(20) + " l 10 " + y(40) + " m 190 " +
                        y(40) + " l 100 " + y(0) + " m 100 " + y(60) + " l S\n";
  for (int i = 0; i < 6; ++i) {
    // The remainder picks the column and the quotient the row, counted from the top. For i = 3 the
    // word starts at x = 15 + 90 = 105 and at 45 - 20 = 25 above the bottom, inside the right cell
    // of the middle row.
    content += "BT /F 10 Tf " + std::to_string(15 + i % 2 * 90) + " " + y(45 - i / 2 * 20) + " Td (" + name +
               std::to_string(i) + ") Tj ET\n";
  }
  return content;
}

/// A paragraph around a text field, a link, and a picture without a description.
std::string MixedPage() {
  // The references count the objects from 1 in the order of this list, so an object put in between
  // shifts those behind it. The parent tree must agree with the keys: 0 is the page, whose MCID 0
  // belongs to the paragraph and MCID 1 to the picture, while 1 is the link and 2 the field. The
  // paragraph's lines at 170 and 85 leave room for the field at 100 to 130.
  return test::Pdf(
      {"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 5 0 R /AcroForm << /Fields [10 0 R] /DA (/F 9 Tf) >> >>",
       "<< /Type /Pages /Count 1 /Kids [7 0 R] /MediaBox [0 0 200 200] /Resources << /Font << /F 3 0 R >> "
       "/XObject << /Im 4 0 R >> >> >>",
       "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>",
       test::Stream("A", "/Subtype /Image /Width 1 /Height 1 /BitsPerComponent 8 /ColorSpace /DeviceGray"),
       "<< /Type /StructTreeRoot /K [6 0 R 11 0 R 12 0 R 13 0 R] "
       "/ParentTree << /Nums [0 [6 0 R 13 0 R] 1 11 0 R 2 12 0 R] >> >>",
       "<< /S /P /P 5 0 R /Pg 7 0 R /K 0 >>",
       "<< /Type /Page /Parent 2 0 R /Contents 8 0 R /StructParents 0 /Annots [9 0 R 10 0 R] >>",
       test::Stream(Marked("P", 0, Text("words", 170) + Text("and more below the field", 85)) +
                    Marked("Figure", 1, "q 80 0 0 50 20 20 cm /Im Do Q\n")),
       "<< /Type /Annot /Subtype /Link /Rect [100 160 150 180] /Border [0 0 0] /StructParent 1 >>",
       "<< /Type /Annot /Subtype /Widget /FT /Tx /T (name) /V (old) /Rect [20 100 150 130] /StructParent 2 /F 2 >>",
       "<< /S /Link /P 5 0 R /Pg 7 0 R /K << /Type /OBJR /Obj 9 0 R >> >>",
       "<< /S /Form /P 5 0 R /Pg 7 0 R /K << /Type /OBJR /Obj 10 0 R >> >>",
       "<< /S /Figure /P 5 0 R /Pg 7 0 R /K 1 >>"});
}

TEST_F(OrderTool, FramedLinesBecomeOneParagraph) {
  Start(Untagged(Text("One", 180) + Text("Two", 160) + Text("Three", 140)));
  // With nothing selected there is nothing to tag, so the button starts disabled.
  EXPECT_FALSE(IsEnabled(u"pbt_text"));
  Frame(kWholePage);
  // Selecting is not an edit. The document may count as changed only after the button is pushed.
  EXPECT_FALSE(document_->IsChanged());
  Push(u"pbt_text");
  // Tagging uses up the selection, which a second push would otherwise tag again.
  EXPECT_FALSE(IsEnabled(u"pbt_text"));
  EXPECT_EQ(Reads(), "P 'One Two Three'");
  // The three lines share one marked sequence. One sequence for each line would have brought
  // further ids.
  EXPECT_HAS_NO(Source(), "MCID 1");
  EXPECT_EQ(document_->Undo().CountUndo(), 1);
}

TEST_F(OrderTool, ButtonsAndEntriesTagAsTheySay) {
  // Each row is tried both ways: the button tags the first paragraph and the menu entry the
  // second, and both must give the same type. On a paragraph that is no part of a figure, the
  // shared figure and caption command gives a caption.
  const struct {
    const char16_t* button;
    const char16_t* entry;
    const char* type;
  } cases[] = {
      {u"pbt_figure", u"Figure", "Figure"},    {u"pbt_figureOrCaption", u"Figure/Caption", "Caption"},
      {u"pbt_h1", u"Heading 1", "H1"},         {u"pbt_h6", u"Heading 6", "H6"},
      {u"pbt_formula", u"Formula", "Formula"}, {u"pbt_reference", u"Reference", "Reference"},
      {u"pbt_note", u"Note", "Note"},
  };
  Start(TaggedPdf({Paragraphs({"a", "b"})}));
  for (const auto& [button, entry, type] : cases) {
    ClickBox(0);
    Push(button);
    ClickBox(1);
    // The right click falls on the empty corner at (190, 10), so the entry works on the box
    // selected before and not on something under the pointer.
    Choose(u"Tag as " + std::u16string(entry));
    // Two references are read in one go.
    const std::string first = std::string_view(type) == "Reference" ? " 'a ' " : " 'a' ";
    // For the first heading this expects "H1 'a' H1 'b'".
    EXPECT_EQ(Reads(), type + first + type + " 'b'");
    while (document_->Undo().Undo()) continue;
  }
}

TEST_F(OrderTool, ATableReplacesOneWhoseTypesHaveOtherNames) {
  // Opened without the dialog, because the role map has to be in place before the tool first reads
  // the structure.
  Open(test::OutlinedPdf("xTable(xTR(xTD() xTD(P(word))))"));
  QPD_Dictionary* names = host::NewDictionary();
  // Maps xTable to Table, xTR to TR and xTD to TD, so the old table can be known as one only
  // through the role map.
  for (const std::string type : {"Table", "TR", "TD"}) names->Set("x" + type, host::NewName(type));
  document_->Pdf()->Catalog()->GetDictionary("StructTreeRoot")->Set("RoleMap", names);
  editor_.Press("Accessibility_Setup_ReadOrder");
  Frame(kWholePage);
  Push(u"pbt_table");
  // The new table stands in place of the old one and not inside it, and the old empty cell is gone
  // as well.
  EXPECT_EQ(test::ToOutline(StructText()), "Table(TR(TD(word)))");
}

// The same button gets the whole table from a click and one word from a frame, which decides
// whether one cell can come of it.
TEST_F(OrderTool, AClickTakesATableAndAFrameWhatItEncloses) {
  const std::string table = "Table(TR(P(a) TH(b)) TR(TD(c) TD(d)))";
  Start(test::OutlinedPdf(table));
  const FloatPoint point = test::GetOutlinePoint(0);
  ClickBox(0);
  // The message is announced before the push, since it comes up while the push is still being
  // handled.
  editor_.Expect(u"cannot be changed into one cell");
  Push(u"pbt_cell");
  EXPECT_EQ(test::ToOutline(StructText()), table);
  // Wide enough for the word "a" but not for its neighbour, so the paragraph in the first row
  // becomes a cell and the rest of the table stays as it was.
  Frame({point.x - 9, point.y - 9, point.x + 30, point.y + 12});
  Push(u"pbt_cell");
  EXPECT_EQ(test::ToOutline(StructText()), "Table(TR(TD(a) TH(b)) TR(TD(c) TD(d)))");
  // This frame ends one point to the left of the word and so encloses nothing.
  Frame({point.x - 9, point.y - 9, point.x - 1, point.y + 12});
  EXPECT_FALSE(IsEnabled(u"pbt_h1")) << "nothing is in the frame";
}

TEST_F(OrderTool, RowsStayInTheTableWhoseHeadersTheyNeed) {
  const std::string table = "Table(TR(TH(a) TH(b)) TR(TD(c) TD(d)) TR(TD(e) TD(f)))";
  Start(test::OutlinedPdf(table));
  // The second row alone. Its headers are in the first row, so making it a table of its own is
  // refused and the outline stays the same.
  Frame(test::GetOutlineLines(1, 1));
  editor_.Expect(u"would lose their headers");
  Push(u"pbt_table");
  EXPECT_EQ(test::ToOutline(StructText()), table);
  // Two tables that were taken for one.
  Frame(test::GetOutlineLines(0, 1));
  Push(u"pbt_table");
  // The framed rows become a table whose first column holds the headers: "c" turns from TD into TH
  // and "b" from TH into TD. The row left over keeps its cells in a second table.
  EXPECT_EQ(test::ToOutline(StructText()), "Table(TR(TH(a) TD(b)) TR(TH(c) TD(d))) Table(TR(TD(e) TD(f)))");
}

TEST_F(OrderTool, PicturesStayInCellsOfTheirOwn) {
  // An inline image, 20 points wide and high beside the word, and a plain filled square at the
  // same place.
  const std::string image = "q 20 0 0 20 60 90 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n", drawing = "60 90 9 9 re f\n";
  const struct {
    const char* element;
    std::string content;
    // What counts as a picture: an image in the content, an image inside a form, or any drawing
    // that a Figure element holds. The same square in a paragraph is mere decoration and does not
    // stand in the way.
    bool isPicture;
  } cases[] = {{"P", image, true}, {"P", "/Fm Do\n", true}, {"Figure", drawing, true}, {"P", drawing, false}};
  for (const auto& [element, content, isPicture] : cases) {
    SCOPED_TRACE(element + (' ' + content));
    // A header cell with a word and a data cell that holds the element under test. The parent tree
    // gives MCID 0 to the header and MCID 1 to that element. The form at the end repeats the
    // inline image and is drawn by the second case alone.
    Start(
        test::Pdf({"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 4 0 R >>",
                   "<< /Type /Pages /Count 1 /Kids [10 0 R] /MediaBox [0 0 200 200] /Resources << /Font << /F 3 0 R >> "
                   "/XObject << /Fm 12 0 R >> >> >>",
                   "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>",
                   "<< /Type /StructTreeRoot /K 5 0 R /ParentTree << /Nums [0 [7 0 R 9 0 R]] >> >>",
                   "<< /S /Table /P 4 0 R /K 6 0 R >>", "<< /S /TR /P 5 0 R /K [7 0 R 8 0 R] >>",
                   "<< /S /TH /P 6 0 R /Pg 10 0 R /K 0 >>", "<< /S /TD /P 6 0 R /K 9 0 R >>",
                   "<< /S /" + std::string(element) + " /P 8 0 R /Pg 10 0 R /K 1 >>",
                   "<< /Type /Page /Parent 2 0 R /Contents 11 0 R /StructParents 0 >>",
                   test::Stream(Marked("TH", 0, Text("word", 90)) + Marked(element, 1, content)),
                   test::Stream(image, "/Type /XObject /Subtype /Form /BBox [0 0 200 200]")}));
    // Takes both cells, so the button would have to merge the word with the picture.
    Frame(kWholePage);
    if (isPicture) editor_.Expect(u"cannot be changed into one cell");
    Push(u"pbt_cell");
    // A refusal must leave no undo step behind, while the merge of word and decoration counts as
    // one.
    EXPECT_EQ(document_->Undo().CountUndo(), isPicture ? 0 : 1);
  }
}

TEST_F(OrderTool, AClickOnATableMeansItsWordsNotItsBorders) {
  // The cell owns two sequences: MCID 0 draws the border and MCID 2 the word, with the paragraph's
  // MCID 1 between them in the content. The structure lists the paragraph before the table, so the
  // order of drawing and the order of reading differ.
  Start(test::Pdf(
      {"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 4 0 R >>",
       "<< /Type /Pages /Count 1 /Kids [9 0 R] /MediaBox [0 0 200 200] /Resources << /Font << /F 3 0 R >> >> >>",
       "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>",
       "<< /Type /StructTreeRoot /K [8 0 R 5 0 R] /ParentTree << /Nums [0 [7 0 R 8 0 R 7 0 R]] >> >>",
       "<< /S /Table /P 4 0 R /K 6 0 R >>", "<< /S /TR /P 5 0 R /K 7 0 R >>",
       "<< /S /TD /P 6 0 R /Pg 9 0 R /K [0 2] >>", "<< /S /P /P 4 0 R /Pg 9 0 R /K 1 >>",
       "<< /Type /Page /Parent 2 0 R /Contents 10 0 R /StructParents 0 >>",
       test::Stream(Marked("TD", 0, "5 80 180 50 re S\n") + Marked("P", 1, Text("above", 180)) +
                    Marked("TD", 2, Text("cell", 100)))}));
  ClickBox(2);
  Push(u"pbt_h1");
  // The heading takes the word out of the table. The border alone does not keep the table in the
  // outline.
  EXPECT_EQ(test::ToOutline(StructText()), "P(above) H1(cell)");
}

TEST_F(OrderTool, FramesAddAndTakeAway) {
  // One line shown by a single operator, with gaps set by numbers between the strings. A frame has
  // to cut it between letters, as no operator begins or ends where the selection does.
  Start(TaggedPdf({{Marked("P", 0, "BT /F 16 Tf 20 50 Td [(Some ) -300 (w) 40 (ord) -200 ( here)] TJ ET\n"), {"P"}}}));
  // Control takes away, and taking away from an empty selection leaves it empty.
  Frame({5, 30, 195, 90}, 0, kModifierControl);
  EXPECT_FALSE(IsEnabled(u"pbt_h1"));
  Frame({5, 30, 64, 90});
  // Overlaps the frame before it between 60 and 64, so no letter is lost at the seam. Shift adds,
  // and now the whole line is selected.
  Frame({60, 30, 195, 90}, 0, kModifierShift);
  Frame({5, 30, 67, 90}, 0, kModifierControl);
  // The two Control frames cut off both ends, "Some" up to 67 and "here" from 102 on, which leaves
  // the word in the middle.
  Frame({102, 30, 195, 90}, 0, kModifierControl);
  Push(u"pbt_h1");
  EXPECT_HAS(Reads(), "H1 'word '");
}

TEST_F(OrderTool, AFrameStaysOnThePageOfItsBeginning) {
  // The words face each other across the page break: "upper" near the bottom of the first page,
  // "lower" near the top of the second.
  Start(TaggedPdf({{Text("upper", 20), {}}, {Text("lower", 180), {}}}));
  editor_.PressButton(Page(0), 5, 60);
  // At a height of 150 the pointer has passed "lower" at 180, so a frame that carried on into the
  // second page would have taken that word too.
  editor_.MoveTo(Page(1), 150, 150);
  editor_.ReleaseButton(Page(1), 150, 150);
  Push(u"pbt_text");
  EXPECT_EQ(Reads(), "P 'upper'");
}

TEST_F(OrderTool, FramesOfTwoPagesAreNotAdded) {
  const std::string first = "P(first) ", row = "TR(TD(a) TD(b) TD(c))";
  // Gives the same table with another middle cell, so the state before and the one expected differ
  // at that place alone.
  const auto table = [&](const std::string& middle) {
    return "Table(" + row + " TR(TD(d) " + middle + " TD(f)) " + row + ")";
  };
  Start(test::OutlinedPdf(first + "| " + table("P(e)")));
  Frame(kWholePage);
  const FloatPoint point = test::GetOutlinePoint(1, 1);
  // Shift would add on the same page. On another page the frame starts a new selection, or "first"
  // would be turned into a cell together with "e".
  Frame({point.x - 9, point.y - 5, point.x + 20, point.y + 9}, 1, kModifierShift);
  Push(u"pbt_cell");
  EXPECT_EQ(test::ToOutline(StructText()), first + table("TD(e)"));
}

TEST_F(OrderTool, FigureInAFormAndArtifactInAParagraph) {
  // The form draws an untagged rectangle, and the paragraph follows it on the page.
  Start(TaggedPdf({{"/Fm Do\n" + Marked("P", 0, Text("first", 70) + Text("second", 45) + Text("third", 20)), {"P"}}},
                  "100 200 80 40 re f\n"));
  Frame({40, 90, 100, 130});
  Push(u"pbt_figure");
  // Drawn from right to left and around the second line alone, so the corners have to be put in
  // order before the frame is used.
  Frame({100, 38, 3, 60});
  Push(u"pbt_bgdOrArtifact");
  // The paragraph reads as two pieces because the artifact now lies between them.
  EXPECT_EQ(Reads(), "Figure '' P 'first ' 'third'");
  // The box is in the units of the page and not of the form. The form is drawn at half size, so
  // 100 to 180 across becomes 50 to 90, and 200 to 240 upwards becomes 100 to 120.
  EXPECT_HAS(StructText(), "/BBox [50 100 90 120]");
}

TEST_F(OrderTool, BoxesOfSeveralPagesAreTaggedInOneStep) {
  // Unlike frames, clicks on boxes do add up across pages.
  Start(TaggedPdf({Paragraphs({"a", "b"}), Paragraphs({"c", "d"})}));
  ClickBox(0);
  ClickBox(1, 1, kModifierControl);
  ClickBox(1, 0, kModifierShift);
  // Control is a switch: it added "d" on the second page, and here it takes away "a", which was
  // selected already. That leaves "b" and "d".
  ClickBox(0, 0, kModifierControl);
  Push(u"pbt_h2");
  EXPECT_EQ(Reads(), "P 'a' H2 'b' P 'c' H2 'd'");
  // One step brings back both pages, so an edit over several pages must not be recorded page by
  // page.
  document_->Undo().Undo();
  EXPECT_EQ(Reads(), "P 'a' P 'b' P 'c' P 'd'");
}

TEST_F(OrderTool, BoxesAndSelectionLieOnTheirContent) {
  // Turned and enlarged views show whether the overlay goes through the same transformation as the
  // content.
  for (const int rotation : {0, 90}) {
    Start(TaggedPdf({Paragraphs({"a long first line", "b"})}));
    document_->View().SetRotation(rotation);
    document_->View().SetScale(2);
    const auto colorAt = [&](FloatPoint place) {
      // The place is passed as a box without width or height, so its edges on the screen fall
      // together and either may be read.
      const FloatRect at = Page(0).ToDevice().Box({place.x, place.y, place.x, place.y});
      const HDC screen = GetDC(document_->View().Window());
      const uint32_t color = windows::PixelAt(screen, static_cast<int>(at.left), static_cast<int>(at.bottom));
      ReleaseDC(document_->View().Window(), screen);
      return color;
    };
    // Both places are at the same height, one on the long line and one to the right of its end.
    constexpr FloatPoint kOnText = {70, 173}, kBesideText = {150, 173};
    // The colour of the overlay before anything is selected, kept for comparison with the end.
    const uint32_t film = colorAt(kOnText);
    EXPECT_NE(film, 0xFFFFFFU);
    ClickBox(0);
    // The lowest byte is blue and the third one red in this colour value, so the selection must be
    // clearly more blue than red.
    EXPECT_GT(colorAt(kOnText) & 0xFF, (colorAt(kOnText) >> 16) + 40) << "blue";
    EXPECT_EQ(colorAt(kBesideText), 0xFFFFFFU);
    // A click beside the text drops the selection, and the overlay has to look exactly as it did
    // before.
    editor_.Click(Page(0), kBesideText.x, kBesideText.y);
    EXPECT_EQ(colorAt(kOnText), film);
  }
}

TEST_F(OrderTool, ASelectionDoesNotOutliveWhatItMeant) {
  // Clicks on empty space, changes to the pages, another display setting and undo. After any of
  // these the remembered places could mean other content, so the selection has to go.
  const std::function<void()> changes[] = {
      [&] { editor_.Click(Page(0), 150, 20); }, [&] { document_->InsertBlankPages(0, 1); },
      [&] { document_->DeletePages({0}); },     [&] { document_->ExchangePages(0, 1); },
      [&] { document_->MovePages(0, {1}); },    [&] { Push(u"checkBox_displayElement"); },
      [&] { document_->Undo().Undo(); },
  };
  for (const auto& change : changes) {
    // The position in the list tells which change failed.
    SCOPED_TRACE(&change - changes);
    Start(TaggedPdf({Paragraphs({"a", "b"}), Paragraphs({"c"})}));
    ClickBox(1);
    // Gives the last case something to undo. The selection under test is the one made after it.
    Push(u"pbt_h1");
    ClickBox(0);
    // Without this check a selection that was never made would pass for one that was dropped.
    ASSERT_TRUE(IsEnabled(u"pbt_text"));
    change();
    EXPECT_FALSE(IsEnabled(u"pbt_text"));
    // The menu has to agree with the dialog that nothing is selected.
    EXPECT_HAS_NO(Menu(), "Tag as");
  }
}

TEST_F(OrderTool, NoIdIsGivenTwiceWhenPagesCome) {
  Start(TaggedPdf({{Text("a", 170) + Text("b", 100), {}}, {Text("c", 170) + Text("d", 100), {}}}));
  // Frames the line at the given height, from right to left and from 10 points below to 20 above
  // it.
  const auto tag = [&](int page, float y) {
    Frame({100, y - 10, 3, y + 20}, page);
    Push(u"pbt_text");
  };
  tag(0, 170);
  tag(1, 170);
  // The blank page comes first and moves the two others up to 1 and 2. New tags there have to
  // continue from the ids these pages already use, otherwise one paragraph would take over the
  // text of another.
  document_->InsertBlankPages(0, 1);
  tag(1, 100);
  tag(2, 100);
  EXPECT_EQ(Reads(), "P 'a' P 'b' P 'c' P 'd'");
}

TEST_F(OrderTool, TheSummaryGoesToTheTableUnderThePointer) {
  Start(Untagged(Grid(120, "a") + Grid(20, "b")));
  // The grids reach from 120 to 180 and from 20 to 80, so each frame has 10 points to spare above
  // and below.
  for (const float bottom : {110, 10}) {
    Frame({3, bottom, 197, bottom + 80});
    Push(u"pbt_table");
  }
  // The first cell of each row becomes its header.
  EXPECT_HAS(Reads(), "Table TR TH 'a0' TD 'a1' TR TH 'a2' TD 'a3' TR TH 'a4' TD 'a5' Table TR TH 'b0'");
  ClickBox(1);
  EXPECT_TRUE(IsEnabled(u"pbt_tableEditor"));
  EXPECT_HAS(Menu(), "Table Editor|");
  // This point lies in the gap between the grids, so the click drops the selection and the button
  // goes with it.
  editor_.Click(Page(0), 100, 100);
  EXPECT_FALSE(IsEnabled(u"pbt_tableEditor"));
  // What the person does in the summary dialog is laid down first, because the dialog opens during
  // the choice below.
  editor_.Script().Then([](Kivra::Person& person) {
    person.Type(u"textEdit_TableSummary", u"Prices");
    person.Click(u"buttonBox:OK");
  });
  // Nothing is selected now, so the pointer decides. A height of 48 is inside the lower grid,
  // though the upper one was tagged first.
  Choose(u"Edit Table Summary...", {20, 48});
  const std::string text = StructText();
  EXPECT_GT(text.find("Prices"), text.find("a5")) << text;
  // A missing summary is caught here and not above: find would return npos, which is greater than
  // any position and therefore not less than that of "b0".
  EXPECT_LT(text.find("Prices"), text.find("b0")) << text;

  ClickBox(1);
  Push(u"pbt_tableEditor");
  EXPECT_EQ(CurrentTool(), "AccessibilityTableEditor");
  EXPECT_FALSE(editor_.IsShown(kDialog));
  // A click outside the tables ends the table editor and brings the dialog back.
  editor_.Click(Page(0), 100, 100);
  EXPECT_TRUE(editor_.IsShown(kDialog));
  editor_.Click(Page(0), 100, 100);
  // The second way in, from the menu and without a selection.
  Choose(u"Table Editor", {20, 48});
  EXPECT_EQ(CurrentTool(), "AccessibilityTableEditor");
}

TEST_F(OrderTool, TheMenuEditsTheTextsOfFiguresAndFields) {
  Start(MixedPage());
  const auto type = [&](const std::u16string& shown, const std::u16string& text) {
    // Copies the two texts, because the step runs later, when the strings passed to this lambda
    // are gone.
    editor_.Script().Then([=, this](Kivra::Person& person) {
      // The floating dialog makes way while a text is being edited.
      EXPECT_FALSE(editor_.IsShown(kDialog));
      EXPECT_EQ(person.Read(u"plainTextEdit_text"), shown);
      person.Type(u"plainTextEdit_text", text);
      person.Click(u"pBt_OK");
    });
  };
  // The empty corner belongs to neither a figure nor a field, so there is no text to edit.
  EXPECT_HAS_NO(Menu(), "Edit");
  type(u"", u"A grey wall");
  // The picture covers 20 to 100 across and 20 to 70 upwards, so the pointer is on it.
  Choose(u"Edit Alternate Text...", {80, 30});
  editor_.Click(Page(0), 80, 30);
  type(u"A grey wall", u"A wall");
  // This time the click before selected the picture, and the menu opens on the empty corner. The
  // text shown first must be the one written a moment ago.
  Choose(u"Edit Alternate Text...");
  // Drops the picture from the selection, so that the next choice goes by the pointer.
  editor_.Click(Page(0), 190, 10);
  type(u"old", u"new");
  Choose(u"Edit Form Field Text...", {120, 110});
  EXPECT_HAS(Source(), "/Alt (A wall)");
  EXPECT_HAS(Source(), "/V (new)");
  document_->Undo().Undo();
  EXPECT_HAS(Source(), "/Alt (A wall)");
  // Each text is an undo step of its own: the field has its old value again, while the picture
  // keeps its description.
  EXPECT_HAS(Source(), "/V (old)");
  EXPECT_HAS_NO(Source(), "/AP") << "the field looks as before";
  EXPECT_TRUE(editor_.IsShown(kDialog));
  EXPECT_EQ(CurrentTool(), "AccessibilityOrderTool");
}

TEST_F(OrderTool, ADescribedPictureLeavesItsCaptionToBeRead) {
  // The caption is inside the figure, where a description given to the whole figure could take its
  // place for a reader.
  Start(test::OutlinedPdf("Figure(a Caption(b))"));
  editor_.Script().Then([](Kivra::Person& person) {
    person.Type(u"plainTextEdit_text", u"A wall");
    person.Click(u"pBt_OK");
  });
  Choose(u"Edit Alternate Text...", test::GetOutlinePoint(0));
  // This form of the structure shows order and types but not nesting. What it proves is that the
  // caption's words are still read.
  EXPECT_EQ(Reads(), "Figure 'a' Caption 'b'");
  EXPECT_EQ(document_->Undo().CountUndo(), 1);
}

TEST_F(OrderTool, StructureIsDeletedAndPagesAreClearedAfterAQuestion) {
  Start(TaggedPdf({Paragraphs({"a", "b", "c"}), Paragraphs({"d"}), Paragraphs({"e"}), Paragraphs({"f"})}));
  ClickBox(0);
  Choose(u"Delete Selected Item Structure");
  // Surrounds "b", which stands at a height of 130, between "a" at 170 and "c" at 90.
  Frame({100, 120, 3, 150});
  Choose(u"Delete Selected Item Structure");
  // The person thinks better of it, so "c" is still there afterwards and no undo step is added.
  editor_.Expect(u"removes the tags", Kivra::kAnswerCancel);
  Push(u"pbt_clearPageStruct");
  editor_.Expect(u"removes the tags");
  // The menu clears the page under the pointer, here the second one.
  Choose(u"Clear Page Structure...", {190, 10}, 1);
  EXPECT_EQ(Reads(), "P 'c' P 'e' P 'f'");
  document_->View().TurnTo(2);
  editor_.Expect(u"removes the tags");
  Push(u"pbt_clearPageStruct");
  // The button goes by the view and not by a single page: after turning to the third page, the
  // fourth is cleared with it.
  EXPECT_EQ(Reads(), "P 'c'");
  // Two deletions, one clearing from the menu and one from the button. The cancelled question does
  // not count.
  EXPECT_EQ(document_->Undo().CountUndo(), 4);

  Start(MixedPage());
  // Encloses the field at 100 to 130 but stays below the link, which begins at 160.
  Frame({10, 97, 160, 140});
  Choose(u"Delete Selected Item Structure");
  EXPECT_HAS_NO(Source(), "/S /Form");
  EXPECT_HAS(Source(), "/S /Link");
  editor_.Expect(u"removes the tags");
  Push(u"pbt_clearPageStruct");
  EXPECT_HAS_NO(Source(), "MCID");
  // This also matches /StructParents, so neither the page nor its annotations may keep a key into
  // the parent tree.
  EXPECT_HAS_NO(Source(), "/StructParent");
}

TEST_F(OrderTool, NothingEditsADocumentThatMayNotBeChanged) {
  Start(MixedPage());
  ClickBox(0);
  // Locked only after a box was selected, so the commands have to check at the moment they are
  // used and not rely on the buttons being disabled.
  document_->modifyLocked = true;
  Push(u"pbt_h1");
  Push(u"pbt_clearPageStruct");
  ClickBox(0);
  EXPECT_FALSE(IsEnabled(u"pbt_h1"));
  // The pointer is on the picture, yet only the display settings are offered, as they change the
  // view and not the document.
  EXPECT_EQ(Menu({80, 30}),
            "*Show Reading Order Dialog|Show Page Content Groups|*Display Like Elements in a Single Block|"
            "*Show Table Cells|*Show Tables and Figures|");
  EXPECT_FALSE(document_->IsChanged());
}

TEST_F(OrderTool, EditsOfADamagedPageAreRefusedAloud) {
  // The second stream of the page cannot be read.
  Start(test::Pdf({"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot << /K << /S /P /Pg 3 0 R /K 0 >> >> >>",
                   "<< /Type /Pages /Count 1 /Kids [3 0 R] /MediaBox [0 0 200 200] >>",
                   "<< /Type /Page /Parent 2 0 R /Contents [4 0 R 5 0 R] /Resources << /Font << /F 6 0 R >> >> >>",
                   test::Stream(Marked("P", 0, Text("words", 170))), test::Stream("none", "/Filter /FlateDecode"),
                   "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>"}));
  // Every way to edit is tried in turn on the same document. The second one uses the selection
  // that the refused first one has left, and the last one meets the question before the refusal.
  const std::function<void()> edits[] = {
      [&] { ClickBox(0), editor_.Expect(u"page 1 cannot"), Push(u"pbt_bgdOrArtifact"); },
      [&] { editor_.Expect(u"page 1 cannot"), Choose(u"Delete Selected Item Structure"); },
      [&] { Frame(kWholePage), editor_.Expect(u"page 1 cannot"), Push(u"pbt_h1"); },
      [&] { editor_.Expect(u"removes"), editor_.Expect(u"page 1 cannot"), Push(u"pbt_clearPageStruct"); },
  };
  for (const auto& edit : edits) {
    edit();
    // A refused edit must not leave half a change or an empty undo step.
    EXPECT_EQ(document_->Undo().CountUndo(), 0) << &edit - edits;
  }
}

TEST_F(OrderTool, DialogAndToolComeAndGoTogether) {
  Start(TaggedPdf({Paragraphs({"a"})}));
  EXPECT_EQ(CurrentTool(), "AccessibilityOrderTool");
  editor_.MoveTo(Page(0), 150, 20);
  EXPECT_EQ(windows::CursorId(GetCursor()), 101);
  ClickBox(0);
  // Closing the dialog also gives up its tool, and the boxes vanish from the page.
  editor_.At(kDialog).Press(Kivra::kKeyEscape);
  EXPECT_EQ(CurrentTool(), "Hand");
  EXPECT_TRUE(PageBoxes::Of(&Page(0)).labels.empty());

  editor_.Press("Accessibility_Setup_ReadOrder");
  EXPECT_TRUE(IsEnabled(u"pbt_text")) << "The selection is still there.";
  Push(u"pbt_showOrderPanel");
  // The opposite direction: choosing another tool hides the dialog.
  AppSetActiveToolByName("Select Text", 1);
  EXPECT_FALSE(editor_.IsShown(kDialog));
  EXPECT_EQ(CurrentTool(), "Select Text");
  EXPECT_EQ(PageBoxes::Of(&Page(0)).labels.size(), 1U) << "The panel keeps the overlay.";

  editor_.Press("Accessibility_Setup_ReadOrder");
  // The entry is ticked while the dialog is shown, so choosing it now closes the dialog.
  Choose(u"Show Reading Order Dialog");
  EXPECT_FALSE(editor_.IsShown(kDialog));
  EXPECT_FALSE(document_->IsChanged());
}

TEST_F(OrderTool, DialogAndMenuShowTheSameSettings) {
  Start(TaggedPdf({Paragraphs({"a"})}));
  // Reads the state from the control itself, so the test sees what a person would see.
  const auto isTicked = [&](const char16_t* name) {
    return editor_.At(kDialog).GetDialog().GetElement<Kivra::Button>(name)->GetCheck() == 1;
  };
  // The bar separates the submenu from the entry in it.
  Choose(u"Show Page Content Groups|Page Content Order");
  EXPECT_TRUE(isTicked(u"radioButton_pageOrder"));
  Push(u"checkBox_showTF");
  Push(u"checkBox_showGroups");
  EXPECT_FALSE(IsEnabled(u"radioButton_sType"));
  EXPECT_TRUE(PageBoxes::Of(&Page(0)).labels.empty());
  // The entries for like elements and table cells normally stand between these two. They are
  // disabled while the groups are hidden, and Menu leaves out disabled entries. The missing star
  // shows that tables and figures are off.
  EXPECT_HAS(Menu(), "Groups|Show Tables and Figures|");
  // Chosen while the groups are hidden already, this entry switches them on again.
  Choose(u"Show Page Content Groups|None");
  EXPECT_TRUE(isTicked(u"checkBox_showGroups"));

  // Queued before the push, as the keys have to reach the colour dialog while it is open. They
  // move to another colour and pick it.
  windows::QueueStep([] {
    for (const int key : {VK_DOWN, VK_SPACE}) PostMessageW(GetFocus(), WM_KEYDOWN, key, 0);
  });
  // Starts from a known red, so any other colour proves that the choice has arrived.
  Tool().SetSetting<uint32_t>(&ReadingOrderSettings::CellsColor, RGB(255, 0, 0));
  Push(u"pbt_cellColor");
  EXPECT_NE(Tool().GetSettings().CellsColor, RGB(255, 0, 0));
  // The colour of another setting stays as it was.
  EXPECT_EQ(Tool().GetSettings().ContentColor, 0U);
}

TEST_F(OrderTool, HelpOpensInTheBrowser) {
  // Sets the base address that the link has to start with.
  PreferencesSetString(u"LinkBases", u"csh", u"https://help.example");
  Start(TaggedPdf({Paragraphs({"a"})}));
  Push(u"pbt_help");
  const auto calls = windows::TakeShellCalls();
  ASSERT_EQ(calls.size(), 1U);
  // Product, language and version depend on the build and the settings, so only their form is
  // checked.
  const std::regex link(
      R"("https://help.example/csh/q/product/\w*/language/.+/id/Accessibility_Setup_ReadOrder/version/\d+\.\d+\.\d+")");
  EXPECT_TRUE(std::regex_match(text::ToUtf8(calls[0].parameters), link)) << text::ToUtf8(calls[0].parameters);
}

TEST_F(OrderTool, TheDocumentMayCloseAtAnyStep) {
  const std::string path = folder_.Write("mixed.pdf", MixedPage());
  // Leaves the step for the text dialog in the queue. The command that follows it opens that
  // dialog.
  const auto confirm = [&] { editor_.Script().Then([](Kivra::Person& person) { person.Click(u"pBt_OK"); }); };
  const std::function<void()> commands[] = {
      [&] { ClickBox(0), Choose(u"Tag as Heading 1"); },
      [&] { editor_.Expect(u"removes"), Choose(u"Clear Page Structure..."); },
      [&] { editor_.Expect(u"removes"), Push(u"pbt_clearPageStruct"); },
      [&] {
        confirm(), editor_.Expect(u""), Choose(u"Edit Alternate Text...", {80, 30});
      },
      [&] {
        confirm(), Choose(u"Edit Form Field Text...", {120, 110});
      },
  };
  for (const auto& command : commands) {
    const int steps = editor_.CloseAtEveryStep(path, [&] {
      // The helper opens the file anew, so the pointer from an earlier round must not be used
      // again.
      document_ = AppGetActiveDocument();
      editor_.Press("Accessibility_Setup_ReadOrder");
      command();
      // Drawing comes last, to show that the overlay copes with a document that may be gone by
      // now.
      editor_.Paint();
    });
    // Guards against a command that never gave the document an occasion to close.
    EXPECT_GT(steps, 0);
  }
  // These documents are closed, and TearDown would otherwise ask one of them for its pages.
  document_ = nullptr;
}

}  // namespace
}  // namespace accessibility_plugin
