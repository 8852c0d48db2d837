// Tagging and clearing by reading order.
#include "tests/engine/order/order_edits.h"

#include "engine/tagtree/tag_tree_node.h"
#include "platform/interface/pdf_annotation.h"
#include "platform/interface/pdf_page.h"
#include "tests/random/random_order_edits.h"
#include "tests/support/mixed_pdf.h"

namespace lumarch {
namespace {

/// A page with a paragraph, in a font that has Hebrew letters for a to h, or says its letters otherwise.
std::string HebrewPdf(const std::string& content, const std::string& letters = "<61> <68> <05D0>",
                      const std::string& widths = "") {
  return test::Pdf(
      {"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 7 0 R >>",
       "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
       "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /StructParents 0 /Resources << /Font << /F 5 0 R >> >> >>",
       test::Stream(content), "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /ToUnicode 6 0 R " + widths + ">>",
       test::Stream("1 begincodespacerange <00> <FF> endcodespacerange 2 beginbfrange <20> <39> <0020> " + letters +
                    " endbfrange"),
       "<< /Type /StructTreeRoot /K 8 0 R /ParentTree << /Nums [0 [8 0 R]] >> >>",
       "<< /S /P /P 7 0 R /Pg 3 0 R /K 0 >>"});
}

TEST_F(OrderEdits, LinesBecomeOneParagraph) {
  Open(Untagged(Text("One", 180) + Text("Two", 160) + Text("Three", 140)));
  ASSERT_TRUE(Tag(kTagAsParagraph, kPage));
  EXPECT_EQ(StructText(), "Document\n  P (block)\n    \"One Two Three\"\n");
  EXPECT_EQ(FindTagTree(document_->Pdf())->GetRoot()->GetChild(0)->GetChild(0)->GetChild(0)->GetDisplayText(),
            u"One Two Three");
  const std::string source = Source();
  EXPECT_EQ(source.find("MCID 1"), std::string::npos) << source;
  EXPECT_NE(source.find("/Marked true"), std::string::npos) << "Else readers ignore the tags.";
  document_->Undo().Undo();
  EXPECT_EQ(Source().find("MCID"), std::string::npos);
}

TEST_F(OrderEdits, WordsGetTheBlanksThatTheyLack) {
  const auto text = [](const std::string& shown) { return "BT /F 10 Tf 10 150 Td " + shown + " ET\n"; };
  const struct {
    std::string content;
    uint32_t type;
    std::string heard;
    std::string form = "";
  } kCases[] = {
      {text("[(one)-280(t)30(wo)]TJ 0 -12 Td (three)Tj"), kTagAsParagraph, "one two three"},
      {text("(a long divi-)Tj 0 -12 Td (ded word)Tj 0 -12 Td (here)Tj"), kTagAsNote, "a long divi-ded word here"},
      {text("(its blank is)Tj 300 0 Td ( )Tj -300 -12 Td (far)Tj"), kTagAsParagraph, "its blank is far"},
      {"/Fm Do\n", kTagAsParagraph, "in a form", text("[(in)-280(a)]TJ 0 -12 Td (form)Tj")},
      {text("(x)Tj 0 -12 Td (y)Tj"), kTagAsFigure, "x y"},
  };
  for (const auto& [content, type, heard, form] : kCases) {
    Open(Untagged(content, form));
    const std::string before = Saved("pdftotext -raw", "-");
    for (int run = 0; run < 2; ++run) {
      ASSERT_TRUE(Tag(type, {-1, -1, 201, 201}));
      EXPECT_EQ(Heard(), heard);
    }
    TearDown();
    EXPECT_EQ(document_->Undo().CountUndo(), 2);
    while (document_->Undo().Undo()) continue;
    EXPECT_EQ(Saved("pdftotext -raw", "-"), before);
  }
}

TEST_F(OrderEdits, AWordGoesOnBehindAHyphenThatIsAnArtifact) {
  for (const auto& [sign, heard] : {std::pair("-", "first development"), {" ", "first develop ment"}}) {
    const std::string artifact =
        "/Artifact <</Type /Page>> BDC BT /F 12 Tf 52 160 Td (" + std::string(sign) + ") Tj ET EMC ";
    Open(TaggedPdf(
        {{Marked("P", 0, Text("first", 180) + Text("develop", 160)) + artifact + Marked("P", 1, Text("ment", 145)),
          {"P", "P"}}}));
    const auto tree = FindTagTree(document_->Pdf());
    const auto all = tree->GetRoot()->GetChild(0);
    ASSERT_FALSE(tree->MergeNodesInto(all->GetChild(1), all->GetChild(0), all->GetChild(0)->GetLastChild()).empty());
    ASSERT_TRUE(Tag(kTagAsHeading2, {0, 175, 200, 200}));
    EXPECT_EQ(Heard(), heard);
    TearDown();
  }
}

TEST_F(OrderEdits, TaggedTextUnderAnotherKeepsItsWords) {
  const std::string under =
      "BT /F 12 Tf 10 160 Td (upp) Tj 20 0 Td (er words) Tj -20 -12 Td (low) Tj 18 0 Td (er words) Tj ET\n";
  const std::string over = "BT /F 20 Tf 18 154 Td (Over) Tj ET\n";
  Open(TaggedPdf({{Marked("P", 0, over) + Marked("P", 1, under) + Text("new", 100), {"P", "P"}}}));
  ASSERT_TRUE(Tag(kTagAsHeading1, kPage));
  EXPECT_EQ(Heard(), "Over upper words lower words new");
}

TEST_F(OrderEdits, LinesAreReadAsThePageShowsThemWhateverTheirTagsSaid) {
  const struct {
    std::string content;
    /// Which of the tags is read first.
    int first;
  } kCases[] = {
      {Marked("P", 0, Text("one", 140)) + Marked("P", 1, Text("two", 128)) + Marked("P", 2, Text("three", 116)), 2},
      {Marked("P", 0, Text("three", 116)) + Marked("P", 1, Text("one", 140)) + Marked("P", 2, Text("two", 128)), 0},
      {Marked("P", 0, "BT /F 10 Tf 80 140 Td (two) Tj ET\n") + Marked("P", 1, Text("one", 140)) +
           Marked("P", 2, Text("three", 128)),
       0},
  };
  for (const auto& [content, first] : kCases) {
    Open(TaggedPdf({{content, {"P", "P", "P"}}}));
    const auto tree = FindTagTree(document_->Pdf());
    const auto all = tree->GetRoot()->GetChild(0);
    ASSERT_TRUE(tree->MoveNode(all->GetChild(first), all, nullptr));
    ASSERT_TRUE(Tag(kTagAsParagraph, kPage));
    EXPECT_EQ(Heard(), "one two three");
    TearDown();
  }
}

TEST_F(OrderEdits, TheInsideOfATextWithALanguageIsReadAsThePageShowsIt) {
  Open(test::OutlinedPdf("P{/Lang (de)}(a b c)"));
  const auto tree = FindTagTree(document_->Pdf());
  const auto text = tree->GetRoot()->GetChild(0)->GetChild(0);
  ASSERT_TRUE(tree->MoveNode(text->GetLastChild(), text, nullptr));
  ASSERT_TRUE(Tag(kTagAsParagraph, kPage));
  EXPECT_EQ(Heard(), "a b c ");
}

TEST_F(OrderEdits, AnEdgeThroughALineTakesAllOfItOrNothing) {
  const struct {
    FloatRect frame;
    std::string after;
  } kCases[] = {
      {{0, 95, 200, 114.5}, "P(many see tall) H2(next)"},
      {{0, 95, 200, 117}, "H2(many see tall next)"},
      {{0, 95, 45, 117}, "P(many see tall) H2(next)"},
  };
  for (const auto& [frame, after] : kCases) {
    Open(TaggedPdf({{Marked("P", 0, Text("many see tall", 112) + Text("next", 100)), {"P"}}}));
    ASSERT_TRUE(Tag(kTagAsHeading2, frame));
    EXPECT_EQ(Outline(), after);
    TearDown();
  }
}

TEST_F(OrderEdits, AFrameBesideALargeInitialTakesOneOfItsLines) {
  const std::string lines = "/F 10 Tf 33 14 Td (ith one line) Tj 0 -11 Td (and another) Tj ET\n";
  Open(TaggedPdf({{Marked("P", 0, "BT /F 34 Tf 10 98 Td (W) Tj " + lines), {"P"}}}));
  ASSERT_TRUE(Tag(kTagAsReference, {45, 100, 200, 109}));
  EXPECT_EQ(Outline(), "P(With one line  Reference(and another))");
}

TEST_F(OrderEdits, ALetterThatItsFontSaysWithABlankStaysInItsWord) {
  Open(HebrewPdf(Marked("P", 0, Text("the end", 100)),
                 "<61> <7A> [<0061> <0062> <0063> <0064> <0065> <0066> <0067> "
                 "<0068> <0069> <006A> <006B> <006C> <006D> <006E> <006F> <0070> <0071> <0072> <0073> <00090074>]"));
  ASSERT_TRUE(Tag(kTagAsHeading2, {5, 90, 28, 120}));
  EXPECT_EQ(std::regex_replace(Outline(), std::regex("\\s"), ""), "H2(the)P(end)");
}

TEST_F(OrderEdits, ASignOnALetterPartsNoWord) {
  Open(HebrewPdf(Marked("P", 0, "BT /F 12 Tf 60 100 Td (m) Tj -3 0 Td (i) Tj 2 0 Td (n) Tj ET\n"),
                 "<69> <6E> [<05B8> <006A> <006B> <006C> <05D0> <05D1>]"));
  ASSERT_TRUE(Tag(kTagAsHeading2, kPage));
  const auto heading = FindTagTree(document_->Pdf())->GetRoot()->GetChild(0);
  EXPECT_EQ(heading->GetChild(0)->GetDisplayText(), u"\u05D0\u05B8\u05D1");
}

TEST_F(OrderEdits, TextOfAnElementInAnotherGetsItsBlanksOnce) {
  Open(Untagged("BT /F 10 Tf 10 150 Td [(one)-280(two)]TJ 0 -12 Td (three)Tj ET"));
  const auto tree = FindOrCreateTagTree(document_->Pdf());
  const auto outer = tree->CreateNode({{tree->GetRoot(), nullptr, nullptr}, u"", u"Document"});
  const auto inner = tree->CreateNode({{outer, nullptr, nullptr}, u"", u"NonStruct"});
  QPD_Page* page = document_->Page(0)->Content();
  QPD_PageObjectHolder* list = PDFPageGetObjectHolder(page);
  std::vector<PageObjectLocation> texts;
  for (const ListedObject& listed : ListObjects(list)) texts.push_back({page, list, listed.position});
  ASSERT_TRUE(tree->TagPageContent(texts, inner, nullptr));
  EXPECT_EQ(inner->GetChild(0)->GetDisplayText(), u"one two three");
}

TEST_F(OrderEdits, BlankThatIsPaintedByItselfGoesWithItsWordsAndHasNoBox) {
  for (const bool byGlyphs : {false, true}) {
    Open(Untagged(
        "BT /F 12 Tf 50 100 Td (One) Tj 23 0 Td ( ) Tj 4 0 Td (two) Tj 20 0 Td /F 0 Tf ( ) Tj /F 12 Tf (3) Tj ET\n"));
    const FloatRect line = {40, 90, 120, 120};
    ASSERT_TRUE(
        Order().TagSelectionAs(kTagAsParagraph, Order().GetPageIterator(0)->GetItemsInRect(line, byGlyphs, byGlyphs)));
    EXPECT_EQ(StructText(), "Document\n  P (block)\n    \"One two 3\"\n");
    const auto rects = GetExistingTagTree(document_->Pdf())->GetRoot()->GetChild(0)->GetPageIndexes();
    for (const FloatRect& rect : rects.at(0)) EXPECT_TRUE(FloatRectContains(line, rect));
  }
  Open(TaggedPdf({{Marked("P", 0, "BT /F 12 Tf 50 100 Td (One) Tj /F 60 Tf ( ) Tj /F 12 Tf (two) Tj ET\n"), {"P"}}}));
  ASSERT_TRUE(Tag(kTagAsHeading1, {40, 90, 120, 120}));
  EXPECT_EQ(StructText(), "Document\n  H1 (block)\n    \"One two\"\n") << "The blank is taller than the frame.";
}

TEST_F(OrderEdits, WordIsCutOutOfItsLine) {
  for (const char* matrix : {"1 0 0 1 20 50", "0.7 0.7 -0.7 0.7 20 20"}) {
    Open(TaggedPdf(
        {{Marked("P", 0, "BT /F 16 Tf " + std::string(matrix) + " Tm [(Some ) -300 (w) 40 (ord) -200 ( here)] TJ ET\n"),
          {"P"}}}));
    const std::multiset<std::string> words = Words();
    const auto selection = Order().GetPageIterator(0)->GetItemsInRect(kPage, true, false);
    // Everything but the first and the last word.
    const bool isLevel = matrix[0] == '1';
    Order().GetPageIterator(0)->CollectObjectInfosEx(selection,
                                                     isLevel ? FloatRect{0, 40, 64, 70} : FloatRect{0, 0, 58, 58});
    Order().GetPageIterator(0)->CollectObjectInfosEx(
        selection, isLevel ? FloatRect{102, 40, 200, 70} : FloatRect{72, 72, 200, 200});
    ASSERT_TRUE(Order().TagSelectionAs(kTagAsHeading1, selection));
    const std::string text = StructText();
    EXPECT_NE(text.find(isLevel ? "H1 (block)\n    \"word" : "H1 (block)\n    \""), std::string::npos) << text;
    EXPECT_EQ(Words(), words);
    TearDown();
  }
}

TEST_F(OrderEdits, FigureKnowsWhereItIsSeen) {
  const auto readBox = [&] {
    const std::string source = Source();
    std::istringstream sides(source.substr(source.rfind("/BBox [", source.find("/O /Layout")) + 7, 200));
    FloatRect box;
    sides >> box.left >> box.bottom >> box.right >> box.top;
    return box;
  };
  Open(Untagged("/Fm Do\n" + Text("Caption", 10), "100 200 80 40 re f\n"));
  ASSERT_TRUE(Tag(kTagAsFigure, {40, 90, 100, 130}));
  const FloatRect box = readBox();
  EXPECT_NEAR(box.left, 50, 1);
  EXPECT_NEAR(box.bottom, 100, 1);
  EXPECT_NEAR(box.right, 90, 1);
  EXPECT_NEAR(box.top, 120, 1);
  TearDown();
  Open(Untagged("0.9 g 5 60 190 80 re f 0 g 60 65 9 70 re f\n" + Text("hall", 100)));
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, kPage));
  EXPECT_NEAR(readBox().right, 195, 1) << "The outline of a plan is a part of it.";
}

TEST_F(OrderEdits, BlanksBesideAPictureAreNoCaption) {
  Open(Untagged("10 150 20 20 re f\n" + Text(" ", 160) + "40 150 20 20 re f\n" + Text("Caption", 100)));
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, kPage));
  EXPECT_EQ(Outline(), "Figure(_) Caption(Caption)");
  TearDown();
  Open(Untagged("0.9 g 5 95 190 60 re f 0 g 10 140 150 1 re f\n" + Text("Table 1", 120) + "10 100 150 1 re f\n"));
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, kPage));
  EXPECT_EQ(Outline(), "Caption(Table 1)") << "Its ground and rules are no picture.";
}

TEST_F(OrderEdits, ADrawingStaysOneWithItsWords) {
  const FloatRect cutsLines = {0, 143, 200, 200};
  Open(Untagged("5 140 90 50 re S 5 160 90 1 re S\n" + Text("upper", 170) + Text("lower", 145) + Text("Caption", 100)));
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, kPage));
  EXPECT_EQ(Outline(), "Figure(upper lower) Caption(Caption)");
  for (const auto& [type, after] : {std::pair(kTagAsParagraph, "P(upper lower) Caption(Caption)"),
                                    std::pair(kTagAsFigure, "Figure(upper lower) Caption(Caption)")}) {
    ASSERT_TRUE(Tag(type, cutsLines));
    EXPECT_EQ(Outline(), after) << "No figure of lines alone is left.";
  }
  TearDown();
  const std::string boxes =
      "5 140 50 40 re S 75 140 50 40 re S 145 140 50 40 re S 55 160 m 75 160 l S 125 160 m 145 160 l S\n";
  const std::string words = "BT /F 9 Tf 8 155 Td (Order) Tj 70 0 Td (Check) Tj 70 0 Td (Send) Tj ET\n";
  const std::string icon = "q 20 0 0 20 40 150 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n";
  for (const auto& [page, after] :
       {std::pair(boxes + icon + words + Text("Figure 1: Post", 100),
                  "Figure(Order Check Send) Caption(Figure 1: Post)"),
        {Text("Figure 1: Post", 100) + words + boxes, "Figure(Order Check Send) Caption(Figure 1: Post)"},
        {"0.9 g 1 130 195 68 re f 0 g\n" + Text("Figure 1: Post", 185) + boxes + words,
         "Caption(Figure 1: Post) Figure(Order Check Send)"}}) {
    Open(Untagged(page));
    ASSERT_TRUE(Tag(kTagAsFigureWithCaption, kPage));
    EXPECT_EQ(Outline(), after) << page;
    TearDown();
  }
}

TEST_F(OrderEdits, TheNumbersBesideAPlotBelongToIt) {
  const std::string axes = "40 190 m 40 80 l 190 80 l S 40 80 m 180 180 l S\n";
  const std::string ticks =
      "80 80 m 80 76 l 120 80 m 120 76 l 160 80 m 160 76 l S\n"
      "40 110 m 36 110 l 40 140 m 36 140 l 40 170 m 36 170 l S\n";
  const std::string numbers =
      "BT /F 8 Tf 78 66 Td (1) Tj 40 0 Td (2) Tj 40 0 Td (3) Tj\n"
      "-134 41 Td (10) Tj 0 30 Td (20) Tj 0 30 Td (30) Tj ET\n";
  Open(Untagged(axes + ticks + numbers + Text("Figure 1: Ships", 30)));
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, kPage));
  EXPECT_EQ(Outline(), "Figure(1 2 3 10 20 30) Caption(Figure 1: Ships)");
}

TEST_F(OrderEdits, APictureIsReadWithItsCaption) {
  Open(TaggedPdf({{Marked("Figure", 0, "10 140 20 20 re f\n") + Marked("P", 1, Text("above", 180)) +
                       Marked("P", 2, Text("caption", 120)),
                   {"Figure", "P", "P"}}}));
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, {0, 110, 200, 165}));
  EXPECT_EQ(Outline(), "P(above) Figure() Caption(caption)");
  TearDown();
  const std::string image = "q 100 0 0 80 10 100 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n";
  Open(Untagged(Text("below", 20) + "1 g 5 59 190 136 re f 0 g\n" + Text("caption", 60) + image));
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, {0, 50, 200, 200}));
  EXPECT_EQ(Outline(), "Figure() Caption(caption)") << "The ground behind both is no picture.";
  TearDown();
  const std::string border = "5 52 m 5 195 l 195 195 l 195 52 l S 5 52 m 195 52 l S\n";
  Open(Untagged(border + image + Text("caption", 60)));
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, {0, 50, 200, 170}));
  EXPECT_EQ(Outline(), "Figure() Caption(caption)") << "The frame cuts the picture.";
  TearDown();
  const std::string both = "BT /F 10 Tf 10 150 Td [(one) -8000 (sun)] TJ 40 0 Td (two) Tj ET\n";
  Open(Untagged(both + "100 145 50 20 re S\n"));
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, kPage));
  EXPECT_EQ(Outline(), "Caption(one  two) Figure(sun)") << "One text is in both.";
}

TEST_F(OrderEdits, ATextStaysWhereItIsReadWhenItsFrameTouchesAPicture) {
  const std::string drawing = Marked("Figure", 0, "60 50 100 80 re f 52 52 6 6 re f\n");
  for (const std::string ground : {"", "/Artifact BMC q .05 0 0 .05 45 52 cm /Fm Do Q EMC\n"}) {
    const std::string texts = Marked("Caption", 1, Text("sun", 20)) + Marked("P", 2, Text("a", 50));
    Open(TaggedPdf({{ground + drawing + texts, {"Figure", "Caption", "P"}}}, "0 0 100 100 re f\n"));
    ASSERT_TRUE(Tag(kTagAsHeading2, {0, 40, 59, 70}));
    EXPECT_EQ(Outline(), "Figure() Caption(sun) H2(a)");
    TearDown();
  }
}

TEST_F(OrderEdits, APictureTakesNoLineOfTheOneThatItsFrameTouches) {
  Open(TaggedPdf(
      {{Marked("Figure", 0, "10 100 60 60 re f 72 100 1 60 re f\n") + Marked("Figure", 1, "75 100 60 60 re f\n"),
        {"Figure", "Figure"}}}));
  FindTagTree(document_->Pdf())->GetRoot()->GetChild(0)->GetChild(1)->SetText(kStructAlternateText, u"Box");
  ASSERT_TRUE(Tag(kTagAsFigure, {71, 95, 140, 165}));
  EXPECT_EQ(Outline(), "Figure() Figure()");
}

TEST_F(OrderEdits, ALogoStaysAHeadingWhenItsWordsBecomeBackground) {
  Open(TaggedPdf({{Marked("Figure", 0, "q 20 0 0 20 20 150 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n") +
                       Marked("H1", 1, Text("2026", 120)),
                   {"Figure", "H1"}}}));
  const auto tree = FindTagTree(document_->Pdf());
  const auto all = tree->GetRoot()->GetChild(0);
  ASSERT_TRUE(tree->MoveNode(all->GetChild(0), all->GetChild(1), nullptr));
  ASSERT_TRUE(Tag(kTagAsArtifact, {0, 110, 200, 140}));
  EXPECT_EQ(Outline(), "H1(Figure())");
}

TEST_F(OrderEdits, PicturesAndTheirCaptionsKeepTheirPlace) {
  const std::string image = "q 20 0 0 20 20 150 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n";
  const std::string texts = Marked("P", 1, Text("sun", 130)) + Marked("P", 2, Text("a", 100));
  Open(TaggedPdf({{Marked("Figure", 0, image) + texts, {"Figure", "Caption", "P"}}}));
  auto tree = FindTagTree(document_->Pdf());
  auto all = tree->GetRoot()->GetChild(0);
  ASSERT_TRUE(tree->MoveNode(all->GetChild(1), all->GetChild(0), all->GetChild(0)->GetLastChild()));
  all->GetChild(0)->SetText(kStructAlternateText, u"A star");
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, {0, 120, 200, 180}));
  EXPECT_EQ(Outline(), "Figure() Caption(sun) P(a)");
  EXPECT_EQ(all->GetChild(0)->GetText(kStructAlternateText), u"A star");
  TearDown();

  for (const auto& [type, after] : {std::pair(kTagAsFigure, "Figure() Caption(sun) P(a)"),
                                    {kTagAsParagraph, "P(Figure()) Caption(sun) P(a)"},
                                    {kTagAsArtifact, "Caption(sun) P(a)"}}) {
    Open(TaggedPdf({{Marked("Figure", 0, image) + texts, {"Figure", "Caption", "P"}}}));
    tree = FindTagTree(document_->Pdf());
    all = tree->GetRoot()->GetChild(0);
    ASSERT_TRUE(tree->MoveNode(all->GetChild(1), all->GetChild(0), all->GetChild(0)->GetLastChild()));
    all->GetChild(0)->SetText(kStructAlternateText, u"A star");
    ASSERT_TRUE(Tag(type, {0, 145, 200, 180}));
    EXPECT_EQ(Outline(), after) << "The picture goes with its text, and without its caption.";
    EXPECT_EQ(Source().find("(A star)") != std::string::npos, type != kTagAsArtifact);
    TearDown();
  }

  const std::string border = Marked("Table", 3, "6 140 1 35 re f\n");
  Open(TaggedPdf({{border + Marked("Figure", 0, image) + texts, {"Figure", "P", "P", "Table"}}}));
  tree = FindTagTree(document_->Pdf());
  all = tree->GetRoot()->GetChild(0);
  const auto row = tree->CreateNode({{all->GetLastChild(), nullptr, nullptr}, u"", u"TR"});
  const auto cell = tree->CreateNode({{row, nullptr, nullptr}, u"", u"TD"});
  ASSERT_TRUE(tree->MoveNodes({all->GetChild(2), all->GetChild(1), all->GetChild(0)}, cell, nullptr));
  ASSERT_TRUE(Tag(kTagAsFigure, {0, 138, 200, 180}));
  EXPECT_EQ(Outline(), "Table(TR(TD(Figure() P(sun) P(a))) )") << "A loose frame takes a border along.";
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, {0, 120, 200, 180}));
  EXPECT_EQ(Outline(), "Table(TR(TD(Figure() Caption(sun) P(a))) )") << "The border stays with its table.";
  TearDown();

  Open(test::OutlinedPdf("Table(TR(TD(a) TD(b)) TR(TD(c) TD(d)))"));
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, test::GetOutlineLines(0, 0)));
  EXPECT_EQ(Outline(), "Caption(a b) Table(TR(TD(c) TD(d)))") << "It may be the title of the table.";
}

TEST_F(OrderEdits, TextsTakenOutOfAPictureAreReadInTheirOrder) {
  Open(TaggedPdf({{Marked("Figure", 0, "5 100 90 90 re S\n" + Text("one", 170) + Text("two", 150) + Text("three", 130)),
                   {"Figure"}}}));
  for (const float bottom : {165, 145}) ASSERT_TRUE(Tag(kTagAsParagraph, {0, bottom, 200, bottom + 17}));
  EXPECT_EQ(Outline(), "Figure(three) P(one) P(two )");
}

TEST_F(OrderEdits, ArtifactLeavesTheRestOfItsParagraph) {
  Open(TaggedPdf({{Marked("P", 0, Text("first", 180) + Text("second", 160) + Text("third", 140)), {"P"}}}));
  ASSERT_TRUE(Tag(kTagAsArtifact, {0, 155, 200, 175}));
  EXPECT_EQ(StructText(), "Document\n  P (block)\n    \"first \"\n    \"third\"\n");
}

TEST_F(OrderEdits, ABannerThatReturnsDoesNotSayWhereAPageIsRead) {
  const auto page = [](const std::string& text) {
    return TaggedPage{Marked("P", 0, Text("Banner", 180)) + Text("new", 140) + Marked("P", 1, Text(text, 100)),
                      {"P", "P"}};
  };
  Open(TaggedPdf({page("one"), page("two")}));
  const auto tree = FindTagTree(document_->Pdf());
  const auto all = tree->GetRoot()->GetChild(0);
  ASSERT_FALSE(tree->MergeNodesInto(all->GetChild(2), all->GetChild(0), all->GetChild(0)->GetLastChild()).empty());
  for (int i = 0; i < 2; ++i) ASSERT_TRUE(Tag(kTagAsHeading2, {0, 130, 200, 160}, i));
  EXPECT_EQ(Outline(), "P(Banner  Banner) H2(new) P(one) H2(new) P(two)");
}

TEST_F(OrderEdits, TextsOverSeveralPlacesStayWholeOrAreParted) {
  const std::string first = Marked("P", 0, Text("first", 180));
  const struct {
    std::vector<TaggedPage> pages;
    uint32_t type;
    FloatRect frame;
    std::string after;
  } kCases[] = {
      {{{first + Marked("P", 1, Text("between", 140)) + Marked("P", 2, Text("last", 100)), {"P", "Figure", "P"}}},
       kTagAsParagraph,
       {0, 130, 200, 160},
       "P(first  last) P(between)"},
      {{{first, {"P"}}, {Marked("H1", 0, Text("head", 180)) + Marked("P", 1, Text("behind", 160)), {"H1", "P"}}},
       kTagAsParagraph,
       {0, 150, 200, 172},
       "P(first ) H1(head) P(behind)"},
      {{{first, {"P"}}, {Marked("P", 0, Text("caption", 180)) + Marked("P", 1, Text("behind", 160)), {"Caption", "P"}}},
       kTagAsHeading2,
       {0, 150, 200, 172},
       "P(first ) H2(behind) Caption(caption)"},
  };
  for (const auto& [pages, type, frame, after] : kCases) {
    Open(TaggedPdf(pages));
    const auto tree = FindTagTree(document_->Pdf());
    const auto all = tree->GetRoot()->GetChild(0);
    ASSERT_FALSE(tree->MergeNodesInto(all->GetLastChild(), all->GetChild(0), all->GetChild(0)->GetLastChild()).empty());
    ASSERT_TRUE(Tag(type, frame, static_cast<int>(pages.size()) - 1));
    EXPECT_EQ(Outline(), after);
    TearDown();
  }
}

TEST_F(OrderEdits, AFrameThatCutsADrawingTakesItWhole) {
  const std::string drawing = "1 g 0 0 400 400 re f 0 g 120 120 160 160 re S\n";
  const std::string label = "BT /F 24 Tf 150 200 Td (label) Tj ET\n", outside = Text("outside", 20);
  const struct {
    TaggedPage page;
    std::string inForm, after;
  } kCases[] = {
      {{"/Fm Do\n", {}}, drawing + label, "H2(label)"},
      {{"/Fm Do\n", {}}, drawing + label + outside, "H2(label)"},
      {{Marked("Figure", 0, "/Fm Do\n"), {"Figure"}}, drawing + label + outside, "H2(Figure(labeloutside))"},
      {{"/Artifact BMC /Fm Do EMC\n", {}}, drawing + label + outside, "H2(label outside)"},
      {{Marked("P", 0, "/Fm Do\n"), {"P"}}, label + outside, "H2(label) P(outside)"},
  };
  for (const auto& [page, inForm, after] : kCases) {
    Open(TaggedPdf({page}, inForm));
    ASSERT_TRUE(Tag(kTagAsHeading2, {25, 25, 190, 190}));
    EXPECT_EQ(Outline(), after);
    TearDown();
  }
}

TEST_F(OrderEdits, APartOfATaggedFormIsReadOnce) {
  Open(TaggedPdf({{Marked("P", 0, "/Fm Do\n") + Marked("P", 1, Text("Outside", 180)), {"P", "P"}}},
                 Text("above", 180) + Text("chosen", 150) + Text("below", 120)));
  ASSERT_TRUE(Tag(kTagAsHeading2, {0, 70, 200, 82}));
  EXPECT_EQ(Outline(), "P(above  below) H2(chosen) P(Outside)");
}

TEST_F(OrderEdits, FrameAroundAFormKeepsWhatIsSaidInIt) {
  Open(TaggedPdf({{"/Fm Do\n" + Marked("P", 0, Text("own", 20)), {"P"}}}, Marked("H1", 0, Text("Inside", 100))));
  TagFormOfFirstPage(*document_);
  FindTagTree(document_->Pdf())->GetRoot()->GetChild(0)->GetChild(0)->SetText(kStructActualText, u"said");
  ASSERT_TRUE(Tag(kTagAsHeading2, kPage));
  EXPECT_EQ(Outline(), "H2(Span(Inside ) own)");
  EXPECT_NE(Source().find("(said)"), std::string::npos);
}

TEST_F(OrderEdits, CroppedPicturesReachAsFarAsTheyAreSeen) {
  const std::string picture =
      "q 60 90 20 20 re W n 200 0 0 200 0 0 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q 60 90 9 9 re S\n";
  Open(TaggedPdf({{Marked("P", 0, Text("upper", 180)) + Marked("P", 1, picture), {"P", "P"}}}));
  EXPECT_EQ(Order().MoveItems(0, {1}, IPDF_Order::kTopOfPage), kOrderChanged);
  EXPECT_TRUE(Tag(kTagAsFigure, {55, 85, 85, 115}));
  EXPECT_EQ(Outline(), "Figure() P(upper)");
}

TEST_F(OrderEdits, APictureBelongsToTheFigureThatDescribesIt) {
  const std::string figure = "Figure{/Alt (said) /Pg 4 0 R /A << /O /Layout /BBox [60 20 80 40] >>}()";
  const std::string picture = "q 20 0 0 20 60 20 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n";
  for (const auto& [type, after] :
       {std::pair(kTagAsFigure, "P(a Figure())"), std::pair(kTagAsFormula, "P(a Formula())"),
        std::pair(kTagAsTable, "P(a) Table(TR(TD(Figure())))"), std::pair(kTagAsArtifact, "P(a)")}) {
    Open(test::OutlinedPdf("P(a " + figure + ")", "", picture));
    EXPECT_TRUE(Tag(type, {62, 22, 79, 38})) << "Whoever draws a frame just inside its edge means the picture.";
    EXPECT_EQ(Outline(), after);
    EXPECT_EQ(Source().find("(said)") != std::string::npos, type != kTagAsArtifact);
    TearDown();
  }
  Open(test::OutlinedPdf("P(a " + figure + ")", "", "1 g 59 14 22 27 re f 59 19 22 22 re S " + picture));
  EXPECT_TRUE(Tag(kTagAsFigureWithCaption, {50, 10, 90, 50}));
  EXPECT_EQ(Outline(), "P(a Figure())") << "The ground behind a picture and its border are no pictures.";
  TearDown();
  Open(test::OutlinedPdf("P(a " + figure + ")", "", "60 20 20 9 re f 60 31 20 9 re f\n"));
  EXPECT_TRUE(Tag(kTagAsFigure, {50, 10, 90, 50}));
  EXPECT_EQ(Outline(), "P(a Figure())") << "A drawing has several parts.";
  TearDown();
  Open(test::OutlinedPdf("P(a " + figure + ")", "", "59 19 22 22 re S " + picture));
  EXPECT_TRUE(Tag(kTagAsTable, {50, 10, 90, 50}));
  EXPECT_EQ(Outline(), "P(a) Table(TR(TD(Figure())))") << "The border of a picture is no figure.";
  TearDown();
  const std::string inner = "Figure{/Alt (inner) /Pg 4 0 R /A << /O /Layout /BBox [62 22 68 28] >>}()";
  Open(test::OutlinedPdf("P(a " + inner + ' ' + figure + ")", "",
                         picture + "q 6 0 0 6 62 22 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n"));
  EXPECT_TRUE(Tag(kTagAsFigure, {50, 10, 90, 50}));
  EXPECT_EQ(Outline(), "P(a) Figure(Figure() Figure())") << "A picture that lies on another one has its own.";
  TearDown();
  Open(test::OutlinedPdf("Figure(#) P(a) Figure{/Pg 4 0 R /A << /O /Layout /BBox [10 180 190 190] >>}()"));
  EXPECT_TRUE(Tag(kTagAsArtifact, {5, 175, 195, 195}));
  EXPECT_EQ(Outline(), "P(a) Figure()") << "A picture stays in the figure that has it.";
  TearDown();
  Open(test::OutlinedPdf("P(a " + figure + ")", "", picture));
  EXPECT_TRUE(Order().ClearStructure(0));
  EXPECT_EQ(Outline(), "");
}

TEST_F(OrderEdits, AFramedWordLeavesTheRestOfItsShadow) {
  const std::string text = "BT /F 12 Tf 10 100 Td (first second) Tj ET\n";
  Open(TaggedPdf({{Marked("P", 0, text + text), {"P"}}}));
  ASSERT_TRUE(Tag(kTagAsHeading2, {5, 90, 35, 120}));
  EXPECT_EQ(Outline(), "H2(first  first ) P(second  second)");
  TearDown();
  Open(TaggedPdf({{Marked("P", 0, text) + "/Artifact BMC " + text + "EMC\n", {"P"}}}));
  ASSERT_TRUE(Tag(kTagAsHeading2, {5, 90, 95, 120}));
  EXPECT_EQ(Outline(), "H2(first second)") << "An artifact is heard no second time.";
}

TEST_F(OrderEdits, AStampThatReachesIntoALineStaysAnArtifact) {
  const std::string stamp = "/Artifact BMC BT /F 10 Tf 80 104 Td (RECEIVED) Tj 60 0 Td (TODAY) Tj ET EMC\n";
  for (const auto& [right, outline] : {std::pair(140, "H2(Dear Ann)"), {200, "H2(Dear Ann RECEIVED TODAY)"}}) {
    Open(TaggedPdf({{Marked("P", 0, Text("Dear Ann", 100)) + stamp, {"P"}}}));
    ASSERT_TRUE(Tag(kTagAsHeading2, {5, 90, static_cast<float>(right), 120}));
    EXPECT_EQ(Outline(), outline);
    TearDown();
  }
}

TEST_F(OrderEdits, AnEntryOfTheContentsStaysInItsPlaceAndItsDotsStaySilent) {
  const std::string dots = "/Artifact BMC BT /F 12 Tf 60 180 Td [(.)-500(.)-500(.)-500(.)] TJ ET EMC\n";
  const std::string entries = Marked("P", 0, Text("One", 180)) + dots + Marked("P", 1, Text("Two", 160));
  Open(TaggedPdf({{entries + Text("Title", 120), {"P", "P"}}}));
  const auto tree = FindTagTree(document_->Pdf());
  const auto all = tree->GetRoot()->GetChild(0);
  const auto contents = tree->CreateNode({{all, nullptr, nullptr}, u"", u"TOC"});
  for (int i = 2; i > 0; --i)
    ASSERT_TRUE(
        tree->MoveNode(all->GetChild(i), tree->CreateNode({{contents, nullptr, nullptr}, u"", u"TOCI"}), nullptr));
  ASSERT_TRUE(Tag(kTagAsHeading2, {0, 170, 200, 195}));
  EXPECT_EQ(Outline(), "TOC(TOCI(H2(One)) TOCI(P(Two)))");
  ASSERT_TRUE(Tag(kTagAsHeading1, {0, 110, 200, 135}));
  EXPECT_EQ(Outline(), "TOC(TOCI(H2(One)) TOCI(P(Two))) H1(Title)");
}

TEST_F(OrderEdits, APictureThatIsFramedWithItsLabelsIsOne) {
  Open(TaggedPdf({{Marked("Figure", 0, "10 100 60 40 re S\n" + Text("Sum", 120)) + Marked("P", 1, Text("2026", 85)),
                   {"Figure", "P"}}}));
  ASSERT_TRUE(Tag(kTagAsFigure, kPage));
  EXPECT_EQ(Outline(), "Figure(Sum 2026)");
}

TEST_F(OrderEdits, AFormulaKeepsItsLinesAndSaysItsSigns) {
  const std::string root = "/Artifact BMC BT /F 12 Tf 52 100 Td (V) Tj ET EMC\n";
  Open(TaggedPdf({{Marked("P", 0, Text("so", 100)) + root +
                       Marked("Formula", 1, "BT /F 12 Tf 60 100 Td (x) Tj ET 60 110 12 1 re f\n"),
                   {"P", "Formula"}}}));
  ASSERT_TRUE(Tag(kTagAsParagraph, kPage));
  EXPECT_EQ(Outline(), "P(so Formula(x))");
}

TEST_F(OrderEdits, ADescribedPictureTakesItsShadowIn) {
  Open(TaggedPdf({{"12 98 60 40 re f\n" + Marked("Figure", 0, "10 100 60 40 re S\n" + Text("Sum", 120)), {"Figure"}}}));
  FindTagTree(document_->Pdf())->GetRoot()->GetChild(0)->GetLastChild()->SetText(kStructAlternateText, u"Box");
  ASSERT_TRUE(Tag(kTagAsFigure, kPage));
  EXPECT_EQ(Outline(), "Figure(Sum)");
  EXPECT_NE(Source().find("(Box)"), std::string::npos);
}

TEST_F(OrderEdits, ADescribedDrawingKeepsItsTextAmongWords) {
  for (const std::string& label : {std::string(), Text("Sum", 120)}) {
    Open(TaggedPdf(
        {{Marked("Figure", 0, "10 100 60 40 re S\n" + label) + Marked("P", 1, Text("below", 80)), {"Figure", "P"}}}));
    FindTagTree(document_->Pdf())->GetRoot()->GetChild(0)->GetChild(0)->SetText(kStructAlternateText, u"Box");
    ASSERT_TRUE(Tag(kTagAsParagraph, kPage));
    EXPECT_EQ(Outline(), label.empty() ? "P(Figure() below)" : "P(Sum below)") << "Its words speak for themselves.";
    TearDown();
  }
}

TEST_F(OrderEdits, NewTagsRespectWhatIsAround) {
  const auto lines = test::GetOutlineLines;
  const struct {
    std::string before;
    uint32_t type;
    FloatRect band;
    std::string after;
  } kCases[] = {
      {"Table(TR(TD(P(a)) TH(P(b)) TD(P(c))))", kTagAsCell, {50, 0, 95, 200}, "Table(TR(TD(P(a)) TH(b) TD(P(c))))"},
      {"Table(TR(TD(a) TH(b | b)))", kTagAsCell, {50, 0, 95, 200}, "Table(TR(TD(a) TH(b  b)))"},
      {"H1(NonStruct(a)) P(b)", kTagAsHeading2, lines(0, 0), "H2(a) P(b)"},
      {"P(Name @Widget) H1()", kTagAsForm, lines(1, 1), "P(Name) Form(@) H1()"},
      {"Table(TR(TD(@Widget)))", kTagAsForm, kPage, "Table(TR(TD(Form(@))))"},
      {"P(Name @Widget _) P(b)", kTagAsHeading2, lines(2, 2), "P(Name @ _) H2(b)"},
      {"P(Name) Form(@Widget) P(@Widget)", kTagAsHeading2, kPage, "H2(Name) Form(@) Form(@)"},
      {"Table(TR(TD(Name) TD(@Widget) TD(Town) TD(@Widget)))", kTagAsParagraph, kPage, "P(Name Form(@) Town Form(@))"},
      {"P(Name @Widget _) P(b)", kTagAsParagraph, lines(0, 0), "P(Name Form(@) _) P(b)"},
      {"L(LI(Lbl(1) LBody(P(Name @Widget _)))) P(b)", kTagAsParagraph, lines(0, 1), "P(1  Name Form(@) _) P(b)"},
      {"Table(TR(TD(a) TD(Form(@Widget))))", kTagAsCell, {50, 0, 200, 200}, "Table(TR(TD(a) TD(Form(@))))"},
      {"P(a) Table(TR(TD(Form(@Widget))))", kTagAsForm, lines(1, 1), "P(a Form(@))"},
      {"Table(TR(TD(a) TD(Form(@Widget))))", kTagAsForm, {50, 0, 200, 200}, "Table(TR(TD(a) TD(Form(@))))"},
      {"P(a) Annot(@Underline) Annot(@Popup)", kTagAsHeading2, kPage, "H2(a) Annot(@) Annot(@)"},
      {"Annot(@Text @Popup) P(a)", kTagAsHeading2, kPage, "H2(a) Annot(@ @)"},
      {"P(see Link(@Link here) now)", kTagAsHeading2, kPage, "H2(see  Link(@ here ) now)"},
      {"P(Link(@Link) here)", kTagAsHeading2, kPage, "H2(Link(@ here))"},
      {"P(a) Annot(@Widget)", kTagAsTable, kPage, "Table(TR(TD(a Form(@))))"},
      {"Table(TR(TD(Name) TD(Town)) TR(TD(@Widget) TD(@Widget)))", kTagAsTable, kPage,
       "Table(TR(TH(Name) TH(Town)) TR(TD(Form(@)) TD(Form(@))))"},
      {"P(NonStruct(a) Span(b)) P(c)", kTagAsHeading2, lines(1, 1), "P(NonStruct(a)) H2(b) P(c)"},
      {"P(a Span(b c) d)", kTagAsHeading2, lines(1, 1), "P(a) H2(b) P(Span(c ) d)"},
      {"Sect(Code(a b c))", kTagAsHeading2, lines(1, 1), "Sect(Code(a) H2(b) Code(c))"},
      {"Sect(Span(_ a b))", kTagAsHeading2, lines(1, 1), "Sect(H2(a) Span(_ b))"},
      {"P(Table(TR(TD(a) TD(b) TD(c))) d)",
       kTagAsHeading2,
       {50, 175, 95, 200},
       "P(Table(TR(TD(a) TD() TD(c)))) H2(b) P(d)"},
      {"Note(P(a)) P(b)", kTagAsParagraph, lines(0, 0), "P(a) P(b)"},
      {"P(a Note(b) c)", kTagAsParagraph, lines(1, 1), "P(a) P(b) P(c)"},
      {"H1(a Note(P(b))) P(c)", kTagAsHeading2, lines(0, 0), "H2(a) Note(P(b)) P(c)"},
      {"H1(a Figure(b) c) P(d)", kTagAsHeading2, lines(0, 0), "H2(a) H1(Figure(b) c) P(d)"},
      {"Note(P(a) P(b)) P(c)", kTagAsNote, lines(0, 1), "Note(a b) P(c)"},
      {"P(_ a b)", kTagAsHeading2, lines(1, 1), "H2(a) P(_ b)"},
      {"P(a) Link(@Link) P(b)", kTagAsParagraph, kPage, "P(a  Link(@ b))"},
      {"P(a Code(b) c)", kTagAsReference, lines(1, 1), "P(a  Reference(b ) c)"},
      {"P(a Code(NonStruct(b)) NonStruct(c))", kTagAsReference, lines(1, 1), "P(a  Reference(b ) NonStruct(c))"},
      {"P(a Code(b c))", kTagAsReference, lines(2, 2), "P(a  Code(b  Reference(c)))"},
      {"L(LI(Lbl(1) NonStruct(a b c)))", kTagAsReference, lines(2, 2), "L(LI(Lbl(1) NonStruct(a  Reference(b ) c)))"},
      {"P(a Code(b c) d e)", kTagAsReference, lines(2, 3), "P(a  Code(b ) Reference(c d ) e)"},
      {"L(LI(LBody(a b)))", kTagAsFormula, lines(1, 1), "L(LI(LBody(a Formula(b))))"},
      {"P(a Formula(b) c)", kTagAsFormula, lines(1, 1), "P(a Formula(b) c)"},
      {"P(a Formula(b) c)", kTagAsHeading2, kPage, "H2(a Formula(b) c)"},
      {"P(a) Formula(b)", kTagAsParagraph, lines(1, 1), "P(a) P(b)"},
      {"P(a) P(Link(@Link))", kTagAsHeading2, lines(1, 1), "P(a) P(Link(@))"},
      {"L(LI(Lbl(P(1) P(2)) LBody(one)))", kTagAsHeading2, lines(1, 1), "L(LI(Lbl(P(1)) LBody(H2(2) one)))"},
      {"Table(TR(TD(a)) TR(TD(Link(@Link))))", kTagAsNote, lines(0, 0), "Note(a Link(@))"},
      {"P(a | _) P(b)", kTagAsHeading2, kPage, "H2(a) P(b)"},
      {"P(a Sect(P())) P(b)", kTagAsHeading2, lines(0, 0), "H2(a) P(b)"},
      {"Table(TR(TD(a) TD(b)) TR(TD(c) TD(d)) TR(TD(e) TD(f)))", kTagAsHeading2, lines(1, 1),
       "Table(TR(TD(a) TD(b)) TR(TD(e) TD(f))) H2(c d)"},
      {"P(x) Table(TR(TD(a) TD(b)) TR(TD(c) TD(d)))", kTagAsHeading2, lines(1, 1),
       "P(x) H2(a b) Table(TR(TD(c) TD(d)))"},
      {"L(LI(Lbl(1) LBody(one)))", kTagAsHeading2, lines(0, 0), "L(LI(LBody(H2(1) one)))"},
      {"P(a) P(_)", kTagAsArtifact, lines(1, 1), "P(a)"},
      {"P(a Figure{/Alt (Box)}()) P(b)", kTagAsHeading2, lines(0, 0), "H2(a) Figure() P(b)"},
      {"P(a Figure{/Alt (Box)}()) P(b)", kTagAsArtifact, lines(0, 0), "Figure() P(b)"},
      {"P(a Span(Link(@Link Figure(b))) c)", kTagAsFigure, lines(1, 1), "P(a Span(Link(@ Figure(b))) c)"},
      {"Table(TR(TD(a) TD(P(Figure{/Alt (Box)}() b))))", kTagAsTable, kPage, "Table(TR(TD(a) TD(b))) Figure()"},
      {"L(LI(LBody(a)) LI(LBody(b)))", kTagAsHeading2, lines(1, 1), "L(LI(LBody(a)) LI(LBody(H2(b))))"},
      {"L(LI(LBody(P(a) P(b)))) P(c)", kTagAsHeading2, lines(1, 2), "L(LI(LBody(P(a)))) H2(b c)"},
      {"L(LI(P(a)) LI(P(b)))", kTagAsHeading2, lines(1, 1), "L(LI(P(a)) LI(LBody(H2(b))))"},
      {"Table(TR(TD(a) TD(P(b)) TD(c)))", kTagAsFigure, {50, 0, 95, 200}, "Table(TR(TD(a) TD(Figure(b)) TD(c)))"},
      {"Table(TR(TD(a) TD(b) TD(c)))", kTagAsFormula, {50, 0, 95, 200}, "Table(TR(TD(a) TD(Formula(b)) TD(c)))"},
      {"Table(TR(a TD(b) TD(c)))", kTagAsFigure, {0, 0, 45, 200}, "Figure(a) Table(TR(TD(b) TD(c)))"},
      {"P(a) L(LI(Lbl(1) LBody(one)))", kTagAsHeading2, lines(1, 2), "P(a) H2(1 one)"},
      {"L(LI(LBody(a L(LI(b) LI(c)))))", kTagAsParagraph, lines(1, 2), "L(LI(LBody(a P(b c))))"},
      {"Table(TR(TD(a)) TR(TD(b)) TR(TD(c)) TR(TD(d)))", kTagAsTable, lines(1, 1),
       "Table(TR(TD(a))) Table(TR(TD(b))) Table(TR(TD(c)) TR(TD(d)))"},
      {"Table(THead(TR(TH(a))) TBody(TR(TD(b)) TR(TH(c)) TR(TD(d)) TR(TH(e)) TR(TD(f))) TFoot(TR(TD(g))))", kTagAsTable,
       lines(2, 3),
       "Table(THead(TR(TH(a))) TBody(TR(TD(b)))) Table(TR(TD(c)) TR(TD(d))) "
       "Table(TBody(TR(TH(e)) TR(TD(f))) TFoot(TR(TD(g))))"},
      {"Table(TR(TH(a) TH(b)) TR(TH(c) TD(left\\040out))) P(x)",
       kTagAsTable,
       {0, lines(1, 1).bottom, test::GetOutlinePoint(0, 1).x + 10, 200},
       "Table(TR(TH(a) TD(b)) TR(TH(c) TD(left ))) P(out) P(x)"},
      {"Table(Caption(a) TR(TD{/A << /O /Table /ColSpan 2 >>}(b)) TR(TD(c) TD(d)) TR(TD(e) TD(f)) TR(TD(P(g) "
       "L(LI(h)))))",
       kTagAsTable, lines(2, 3), "P(b) Table(Caption(a) TR(TH(c) TD(d)) TR(TH(e) TD(f))) P(g) L(LI(h))"},
      {"Table(TR(TD() TD(P(a))))", kTagAsTable, kPage, "Table(TR(TD(a)))"},
      {"Table(TR(TD(a) TD(b) TD(c)))", kTagAsTable, {0, 0, 95, 200}, "Table(TR(TD(a) TD(b))) P(c)"},
      {"Table(TR(TD(P(_)) TD(P(a))))", kTagAsHeading1, {50, 0, 200, 200}, "H1(a)"},
      {"Table(TR(TH(NonStruct(a))) TR(TD(Link(@Link b))))", kTagAsTable, kPage, "Table(TR(TD(a)) TR(TD(Link(@ b))))"},
  };
  for (const auto& [before, type, band, after] : kCases) {
    Open(test::OutlinedPdf(before));
    EXPECT_TRUE(Tag(type, band)) << before;
    EXPECT_EQ(Outline(), after);
    TearDown();
  }
  EXPECT_NE(Source().find("/TD<</MCID"), std::string::npos) << "The content of a new cell is named after it.";
}

TEST_F(OrderEdits, WhatWasAnArtifactComesBackWhereItStands) {
  const std::string row = "TR(TD(d) TD(e) TD(f))", list = "L(LI(Lbl(1) LBody(one)))";
  const struct {
    std::string before;
    uint32_t type;
    FloatRect band;
    std::string after;
  } kCases[] = {
      {"P(a b c)", kTagAsHeading2, test::GetOutlineLines(1, 1), "P(a ) H2(b) P(c)"},
      {"P(a b c)", kTagAsReference, test::GetOutlineLines(1, 1), "P(a  Reference(b ) c)"},
      {"P(a b | c)", kTagAsHeading2, test::GetOutlineLines(1, 1), "P(a ) H2(b) P(c)"},
      {"Table(" + row + " TR(TD(a) TD(b) TD(c)))",
       kTagAsParagraph,
       {50, 155, 95, 172},
       "Table(" + row + " TR(TD(a) TD(P(b)) TD(c)))"},
      {"Table(TR(TD(a) TH(b) TD(c)) " + row + ")",
       kTagAsCell,
       {50, 175, 95, 200},
       "Table(TR(TD(a) TH(b) TD(c)) " + row + ")"},
      {"Table(" + row + " TR(TD(a) TD(Figure(b)) TD()))",
       kTagAsFigure,
       {50, 155, 95, 172},
       "Table(" + row + " TR(TD(a) TD(Figure(b)) TD()))"},
      {"P(a) L(LI(LBody(1.\\040b)) LI(LBody(2.\\040c)))", kTagAsParagraph, test::GetOutlineLines(1, 1),
       "P(a) L(LI(LBody(P(1. b))) LI(LBody(2. c)))"},
      {"L(LI(LBody(1.\\040a)) LI(LBody(2.\\040b)) LI(LBody(3.\\040c)))", kTagAsParagraph, test::GetOutlineLines(1, 1),
       "L(LI(LBody(1. a)) LI(LBody(P(2. b))) LI(LBody(3. c)))"},
      {"Table(" + row + " TR(TD(a) TD(b) TD(c)))",
       kTagAsFormula,
       {50, 155, 95, 172},
       "Table(" + row + " TR(TD(a) TD(Formula(b)) TD(c)))"},
  };
  for (const auto& [before, type, band, after] : kCases) {
    Open(test::OutlinedPdf(before));
    ASSERT_TRUE(Tag(kTagAsArtifact, band));
    EXPECT_NE(Outline(), after);
    ASSERT_TRUE(Tag(type, band));
    EXPECT_EQ(Outline(), after);
    TearDown();
  }
  Open(test::OutlinedPdf("P(a | b)", "", "BT /F 12 Tf 10 130 Td (note) Tj ET\n"));
  ASSERT_TRUE(Tag(kTagAsParagraph, {0, 120, 200, 150}));
  EXPECT_EQ(Outline(), "P(a b) P(note)") << "A text that goes on over the page stays whole.";
  TearDown();
  Open(test::OutlinedPdf(list, "", "BT /F 12 Tf 0 130 Td (behind) Tj ET\n"));
  ASSERT_TRUE(Tag(kTagAsParagraph, {0, 120, 200, 150}));
  EXPECT_EQ(Outline(), list + " P(behind)") << "It begins further out than the items.";
  TearDown();
  Open(test::OutlinedPdf("L(LI(LBody(1.\\040a)) | LI(LBody(2.\\040b)) LI(LBody(3.\\040c)))"));
  for (const uint32_t type : {kTagAsArtifact, kTagAsParagraph}) ASSERT_TRUE(Tag(type, test::GetOutlineLines(0, 0), 1));
  EXPECT_EQ(Outline(), "L(LI(LBody(1. a)) LI(LBody(P(2. b))) LI(LBody(3. c)))") << "Also first on a page.";
  TearDown();
  Open(test::OutlinedPdf("P(a) P(b c d)"));
  ASSERT_TRUE(Tag(kTagAsArtifact, test::GetOutlineLines(2, 2)));
  const auto text = FindTagTree(document_->Pdf())->GetRoot()->GetChild(0)->GetChild(1);
  ASSERT_TRUE(FindTagTree(document_->Pdf())->MoveNode(text->GetChild(0), text, text->GetChild(1)));
  ASSERT_TRUE(Tag(kTagAsParagraph, test::GetOutlineLines(2, 2)));
  EXPECT_TRUE(Outline().starts_with("P(a) P(c) P(d")) << "A picture beside a text may stand at its end.";
}

/// A page of untagged content with fields on it.
std::string FormPdf(const std::string& content, const std::vector<FloatRect>& fields, const std::string& type) {
  std::ostringstream annotations;
  for (const auto& [left, bottom, right, top] : fields)
    annotations << "<< /Type /Annot /Subtype /Widget /FT /" << type << " /Rect [" << left << ' ' << bottom << ' '
                << right << ' ' << top << "] >>";
  return test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>",
                    "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
                    "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /Annots [" + annotations.str() +
                        "] /Resources << /Font << /F << /Subtype /Type1 /BaseFont /Helvetica >> >> >> >>",
                    test::Stream(content)});
}

TEST_F(OrderEdits, FieldsAreHeardWithTheirLabelsWhicheverWasTaggedFirst) {
  const std::string file =
      FormPdf(Text("Name", 140) + Text("Town", 100), {{60, 138, 150, 153}, {60, 98, 150, 113}}, "Tx");
  std::vector<FloatRect> bands = {{0, 90, 55, 120}, {0, 130, 55, 160}, {56, 90, 190, 120}, {56, 130, 190, 160}};
  const auto isBefore = [](const FloatRect& a, const FloatRect& b) {
    return std::pair(a.left, a.bottom) < std::pair(b.left, b.bottom);
  };
  do {
    Open(file);
    for (const FloatRect& band : bands) ASSERT_TRUE(Tag(kTagAsParagraph, band));
    EXPECT_EQ(std::regex_replace(Outline(), std::regex("P|Form|[() ]"), ""), "Name@Town@") << Outline();
    TearDown();
  } while (std::ranges::next_permutation(bands, isBefore).found);

  for (const FloatRect& cut : {FloatRect{0, 100, 190, 120}, FloatRect{0, 90, 190, 142}}) {
    Open(file);
    ASSERT_TRUE(Tag(kTagAsParagraph, cut));
    EXPECT_EQ(Outline(), "P(Town Form(@))") << "with the field of which most is framed";
    TearDown();
  }

  Open(file);
  for (const int i : {2, 3}) ASSERT_TRUE(Tag(kTagAsForm, bands[i]));
  const auto tree = FindTagTree(document_->Pdf());
  const auto all = tree->GetRoot()->GetChild(0);
  for (const int i : {0, 1})
    tree->MoveNode(all->GetChild(i), tree->CreateNode({{all, all->GetChild(i), nullptr}, u"", u"Div"}), nullptr);
  for (const int i : {1, 0}) ASSERT_TRUE(Tag(kTagAsParagraph, bands[i]));
  EXPECT_EQ(Outline(), "Div(P(Name) Form(@)) Div(P(Town) Form(@))");
}

TEST_F(OrderEdits, FieldsStayBesideThePictureThatNamesThem) {
  Open(FormPdf(Text("Call", 160) + Text("Now", 130) + "45 100 10 10 re f\n", {{60, 98, 150, 113}}, "Tx"));
  ASSERT_TRUE(Tag(kTagAsParagraph, {0, 155, 200, 175}));
  ASSERT_TRUE(Tag(kTagAsFigure, {40, 95, 57, 115}));
  ASSERT_TRUE(Tag(kTagAsForm, {58, 95, 155, 115}));
  const auto all = FindTagTree(document_->Pdf())->GetRoot()->GetChild(0);
  FindTagTree(document_->Pdf())->MoveNode(all->GetChild(0)->GetLastChild(), all, all->GetChild(1));
  ASSERT_EQ(Outline(), "P(Call) Figure() Form(@)");
  ASSERT_TRUE(Tag(kTagAsParagraph, {0, 125, 200, 145}));
  EXPECT_EQ(Outline(), "P(Call) P(Now) Figure() Form(@)");
}

TEST_F(OrderEdits, LabelsAndFieldsComeBackToTheirPlaces) {
  const std::string row = "BT /F 10 Tf 10 100 Td (Name) Tj 95 0 Td (Town) Tj ET\n";
  Open(FormPdf(row, {{40, 98, 90, 112}, {135, 98, 190, 112}}, "Tx"));
  ASSERT_TRUE(Tag(kTagAsParagraph, {0, 90, 200, 120}));
  ASSERT_TRUE(Tag(kTagAsArtifact, {8, 96, 37, 114}));
  ASSERT_TRUE(Tag(kTagAsParagraph, {8, 96, 37, 114}));
  EXPECT_EQ(Outline(), "P(Name) P(Form(@) Town Form(@))");

  Open(FormPdf(Text("Date", 100), {{50, 98, 90, 112}, {95, 98, 130, 112}}, "Tx"));
  ASSERT_TRUE(Tag(kTagAsParagraph, {0, 90, 200, 120}));
  const auto tree = FindTagTree(document_->Pdf());
  const auto text = tree->GetRoot()->GetChild(0)->GetChild(0);
  for (int i = 0; i < 2; ++i) tree->MoveNode(text->GetLastChild(), text->GetParentNode(), text);
  ASSERT_EQ(Outline(), "P(Date) Form(@) Form(@)");
  ASSERT_TRUE(Tag(kTagAsArtifact, {93, 96, 132, 114}));
  ASSERT_TRUE(Tag(kTagAsForm, {93, 96, 132, 114}));
  EXPECT_EQ(Outline(), "P(Date) Form(@) Form(@)");
}

TEST_F(OrderEdits, FramedFieldsKeepTheirWords) {
  const auto word = [](int x, int y, const std::string& text) {
    return "BT /F 10 Tf " + std::to_string(x) + " " + std::to_string(y) + " Td (" + text + ") Tj ET\n";
  };
  const std::string rows = word(10, 110, "Name") + word(100, 110, "Town") + word(10, 90, "Street") +
                           word(100, 90, "Land") + word(10, 70, "Mail");
  const std::vector<FloatRect> boxes = {
      {57, 108, 97, 120}, {147, 108, 187, 120}, {57, 88, 97, 100}, {147, 88, 187, 100}, {57, 68, 97, 80}};
  const struct {
    std::string content;
    std::vector<FloatRect> fields;
    uint32_t type;
    std::string expected;
  } kCases[] = {
      {word(20, 100, "Send"), {{10, 96, 60, 112}}, kTagAsForm, "Form(@ Send)"},
      {word(20, 100, "Send") + word(80, 100, "Stop"),
       {{10, 96, 60, 112}, {70, 96, 120, 112}},
       kTagAsForm,
       "Form(@ Send) Form(@ Stop)"},
      {rows, boxes, kTagAsForm, "P(Name Form(@) Town Form(@) Street Form(@) Land Form(@) Mail Form(@))"},
      {rows, boxes, kTagAsTable,
       "Table(TR(TD(Name Form(@)) TD(Town Form(@))) TR(TD(Street Form(@)) TD(Land Form(@))) TR(TD(Mail) TD(Form(@))))"},
      {word(24, 100, "post") + word(24, 80, "mail"),
       {{10, 98, 20, 108}, {10, 78, 20, 88}},
       kTagAsTable,
       "Table(TR(TD(Form(@) post)) TR(TD(Form(@) mail)))"},
  };
  for (const auto& [content, fields, type, expected] : kCases) {
    Open(FormPdf(Text("Terms", 150) + content, fields, "Btn"));
    ASSERT_TRUE(Tag(kTagAsParagraph, {0, 140, 200, 170}));
    ASSERT_TRUE(Tag(type, {0, 60, 200, 125}));
    EXPECT_EQ(std::regex_replace(Outline(), std::regex("TH"), "TD"), "P(Terms) " + expected);
    TearDown();
  }
}

TEST_F(OrderEdits, ABorderPrintedAroundAFieldIsNoElement) {
  Open(FormPdf("20 98 12 12 re S\nBT /F 10 Tf 36 100 Td (bus) Tj ET\n", {{21, 99, 31, 109}}, "Btn"));
  ASSERT_TRUE(Tag(kTagAsParagraph, {0, 90, 200, 120}));
  for (const uint32_t type : {kTagAsForm, kTagAsTable, kTagAsParagraph}) {
    ASSERT_TRUE(Tag(type, {17, 95, 34, 113}));
    EXPECT_EQ(Outline(), "P(Form(@) bus)");
  }
}

TEST_F(OrderEdits, ABorderAroundAPictureLeavesNoFigureBehind) {
  const std::string file =
      TaggedPdf({{Marked("Figure", 0, "5 100 100 90 re S\n") + Marked("Figure", 1, "20 140 40 40 re f\n") +
                      Marked("Caption", 2, Text("sun", 110)) + Marked("P", 3, Text("end", 50)),
                  {"Figure", "Figure", "Caption", "P"}}});
  const auto open = [&] {
    Open(file);
    const auto tree = FindTagTree(document_->Pdf());
    const auto all = tree->GetRoot()->GetChild(0);
    const ITagTree::Nodes parts = {all->GetChild(1), all->GetChild(2)};
    for (const int i : {1, 0}) tree->MoveNode(parts[i], all->GetChild(0), all->GetChild(0)->GetChild(0));
    EXPECT_EQ(Outline(), "Figure(Figure() Caption(sun)) P(end)");
    return parts;
  };
  open();
  ASSERT_TRUE(Tag(kTagAsFigure, {15, 135, 65, 185}));
  EXPECT_EQ(Outline(), "Figure(Figure() Caption(sun)) P(end)");
  TearDown();
  open();
  ASSERT_TRUE(Tag(kTagAsArtifact, {15, 135, 65, 185}));
  EXPECT_EQ(Outline(), "Caption(sun) P(end)");
  TearDown();
  const ITagTree::Nodes parts = open();
  const auto all = parts[0]->GetParentNode()->GetParentNode();
  ASSERT_TRUE(FindTagTree(document_->Pdf())->MoveNodes({parts[1], parts[0]}, all, all->GetLastChild()));
  EXPECT_EQ(Outline(), "P(end) Figure() Caption(sun)");
}

TEST_F(OrderEdits, CheckBoxesInARowKeepTheirWordsAndPlaces) {
  const std::string row = "BT /F 10 Tf 22 100 Td (bus) Tj 50 0 Td (car) Tj 50 0 Td (taxi) Tj ET\n";
  const std::string file =
      FormPdf(Text("How?", 150) + row, {{10, 99, 19, 108}, {60, 99, 69, 108}, {110, 99, 119, 108}}, "Btn");
  const std::regex field("Form\\(@\\) ");
  const struct {
    FloatRect frame;
    const char* taken;
    const char* back;
  } cases[] = {
      {{8, 96, 45, 112}, "P(How?) P(@car @taxi)", "P(How?) P(@bus) P(@car @taxi)"},
      {{58, 96, 95, 112}, "P(How?) P(@bus @taxi)", "P(How?) P(@bus) P(@car) P(@taxi)"},
      // The frame of the words cuts the next box, which stays.
      {{20, 96, 66, 112}, "P(How?) P(@@car @taxi)", "P(How?) P(@bus) P(@car @taxi)"},
  };
  for (const auto& [frame, taken, back] : cases) {
    Open(file);
    ASSERT_TRUE(Tag(kTagAsParagraph, {0, 140, 200, 170}));
    ASSERT_TRUE(Tag(kTagAsParagraph, {0, 90, 200, 120}));
    ASSERT_TRUE(Tag(kTagAsArtifact, frame));
    EXPECT_EQ(std::regex_replace(Outline(), field, "@"), taken);
    ASSERT_TRUE(Tag(kTagAsParagraph, frame));
    EXPECT_EQ(std::regex_replace(Outline(), field, "@"), back);
    TearDown();
  }
}

TEST_F(OrderEdits, ABoxIsHeardBeforeItsWordsWhateverTheyBecome) {
  const std::string file = FormPdf("BT /F 10 Tf 22 100 Td (bus) Tj ET\n", {{10, 99, 19, 108}}, "Btn");
  for (const uint32_t type : {kTagAsHeading2, kTagAsTable}) {
    Open(file);
    ASSERT_TRUE(Tag(kTagAsParagraph, kPage));
    ASSERT_TRUE(Tag(type, {21, 96, 45, 112}));
    EXPECT_LT(Outline().find('@'), Outline().find("bus")) << Outline();
    TearDown();
  }
}

TEST_F(OrderEdits, WordsTakenOutOfATableComeBackAsItsCell) {
  const std::string table = "Table(TR(TD(a) TH(b) TD(c)) TR(TD(d) TD(e) TD(f)))";
  Open(test::OutlinedPdf(table));
  for (const uint32_t type : {kTagAsParagraph, kTagAsCell}) ASSERT_TRUE(Tag(type, {50, 175, 95, 200}));
  EXPECT_EQ(Outline(), table);
}

TEST_F(OrderEdits, NewTagsKeepWhatIsSaidOfTheirContent) {
  const struct {
    std::string before;
    uint32_t type;
    std::string after;
    int count = 1;
    FloatRect band = kPage;
  } kCases[] = {
      {"P{/Lang (said)}(a Link(@Link b))", kTagAsHeading2, "H2(a  Link(@ b))"},
      {"P(a) P{/Lang (said)}(b)", kTagAsParagraph, "P(a  Span(b))"},
      {"P{/Lang (said)}(a b)", kTagAsHeading2, "H2(a) P(b)", 2, test::GetOutlineLines(0, 0)},
      {"P{/Lang (said)}(a b c)", kTagAsHeading2, "P(a) H2(b) P(c)", 3, test::GetOutlineLines(1, 1)},
      {"P(Span{/E (said)}(a))", kTagAsTable, "Table(TR(TD(a)))"},
      {"Table{/A << /O /Table /Summary (said) >>}(TR(TD(a)))", kTagAsTable, "Table(TR(TD(a)))"},
      {"Table(TR(TH{/A << /O /Table /Scope /said >>}(Name) TH(Town)) TR(TH(1) TD(2)) TR(TH(3) TD(4)))", kTagAsTable,
       "Table(TR(TH(Name) TH(Town)) TR(TH(1) TD(2)) TR(TH(3) TD(4)))"},
      {"P(a Code(b Span{/ActualText (said)}(c)))", kTagAsNote, "Note(a b  Span(c))"},
      {"Formula{/Alt (said)}(a)", kTagAsFormula, "Formula(a)"},
      {"Formula{/AF << /Desc (said) >>}(a)", kTagAsParagraph, "P(Formula(a))"},
      {"P(a Formula(math{/T (said) /NS << /NS (http://www.w3.org/1998/Math/MathML) >>}(b)))", kTagAsParagraph,
       "P(a Formula())"},
      {"H1{/Phoneme (said)}(a)", kTagAsHeading2, "H2(a)"},
      {"Table(TR(TH{/A << /O /Table /ColSpan 2 /Headers [(said)] >>}(_ P(a))))", kTagAsCell, "Table(TR(TH( a)))"},
      {"Figure{/Alt (said)}(a)", kTagAsParagraph, "P(a)", 0},
      {"H1(Link(Figure{/Alt (said)}(a) @Link))", kTagAsFigure, "Link(Figure(a) @)"},
  };
  for (const auto& [before, type, after, count, band] : kCases) {
    Open(test::OutlinedPdf(before));
    EXPECT_TRUE(Tag(type, band)) << before;
    EXPECT_EQ(Outline(), after);
    const std::string source = Source();
    const std::regex said("[(/]said");
    EXPECT_EQ(std::distance(std::sregex_iterator(source.begin(), source.end(), said), std::sregex_iterator()), count)
        << before;
    TearDown();
  }
}

TEST_F(OrderEdits, ABlankBesideHebrewWordsPartsThem) {
  Open(HebrewPdf(Marked("P", 0, "/ReversedChars BMC BT /F 10 Tf 1 Tc 50 90 Td (ba) Tj ( ) Tj (dc) Tj ET EMC\n")));
  ASSERT_TRUE(Tag(kTagAsHeading1, kPage));
  EXPECT_EQ(Source().find("( )", Source().find("( )") + 1), std::string::npos);
}

TEST_F(OrderEdits, ABlankBehindALineOfHebrewLettersTearsNoWord) {
  const auto line = [](int y) {
    return "/ReversedChars BMC BT /F 10 Tf 50 " + std::to_string(y) + " Td (c) Tj 5 0 Td (b) Tj 5 0 Td (a) Tj ET EMC\n";
  };
  Open(HebrewPdf(Marked("P", 0, line(90) + line(70)), "<61> <68> <05D0>",
                 "/FirstChar 97 /LastChar 99 /Widths [500 500 500]"));
  ASSERT_TRUE(Tag(kTagAsHeading1, kPage));
  EXPECT_NE(Source().find("[(a)]TJ\n/Blank 10 Tf\n[( )]TJ"), std::string::npos)
      << "It stands on the right of the letter, where the word begins.";
}

TEST_F(OrderEdits, AHeadingOfALineInAGroupStandsBehindTheLinesAboveIt) {
  Open(TaggedPdf({{Marked("Sect", 0, Text("One", 180) + Text("Two", 160) + Text("Three", 140)), {"Sect"}}}));
  ASSERT_TRUE(Tag(kTagAsHeading2, {0, 155, 200, 175}));
  EXPECT_EQ(Outline(), "Sect(One H2(Two) Three)");
}

TEST_F(OrderEdits, ARunningTitleIsHeardAsItIsRead) {
  Open(HebrewPdf(
      Marked("P", 0, "BT /F 10 Tf 90 100 Td (gg) Tj ET\n") +
      "/Artifact <</Type /Pagination>> BDC BT /F 10 Tf 50 180 Td (ba) Tj 20 0 Td (dc) Tj 20 0 Td (fe) Tj ET EMC\n"));
  ASSERT_TRUE(Tag(kTagAsHeading1, {0, 170, 200, 200}));
  EXPECT_EQ(Outline(), "H1(וה  דג  בא) P(זז)");
}

TEST_F(OrderEdits, FirstTagsOfAFileStandInOneDocumentInTheOrderOfThePages) {
  Open(test::OutlinedPdf("P(@Widget) | P(a) P(b) | P(@Widget) P(@Widget)"));
  ASSERT_TRUE(Order().ClearStructure(IPDF_Order::kAllPages));
  ASSERT_EQ(StructText(), "");
  EXPECT_EQ(Source().find("/StructParent"), std::string::npos);
  ASSERT_TRUE(Tag(kTagAsFormula, kPage, 2));
  ASSERT_TRUE(Tag(kTagAsForm, kPage, 0));
  ASSERT_TRUE(Tag(kTagAsHeading1, test::GetOutlineLines(1, 1), 1));
  ASSERT_TRUE(Tag(kTagAsParagraph, test::GetOutlineLines(0, 0), 1));
  EXPECT_TRUE(StructText().starts_with("Document\n"));
  EXPECT_EQ(Outline(), "Form(@) P(a) H1(b) Form(@) Form(@)");
}

TEST_F(OrderEdits, FirstTagsOfAPageThatWasPutInStandBetweenThoseOfTheOthers) {
  const std::pair<const char*, const char*> cases[] = {
      {"Sect(P(a)) | | Sect(P(b))", "Sect(P(a)) P(new) Sect(P(b))"},
      {"Sect(P(a) | | P(b)) P(c)", "Sect(P(a) P(new) P(b)) P(c)"},
      {"H1(a) P(b | | c d) P(e)", "H1(a) P(new) P(b c d) P(e)"},
      {"L(LI(LBody(a b)) | | LI(LBody(c))) P(d)", "L(LI(LBody(a b)) LI(LBody(c))) P(new) P(d)"},
      {"NonStruct(NonStruct(a) Link(b) | | NonStruct(c) P(d))",
       "NonStruct(NonStruct(a) Link(b) NonStruct(c) P(new) P(d))"},
  };
  for (const auto& [before, after] : cases) {
    Open(test::OutlinedPdf(before, "", "BT /F 12 Tf 10 20 Td (new) Tj ET\n"));
    ASSERT_TRUE(Tag(kTagAsParagraph, kPage, 1));
    EXPECT_EQ(Outline(), after);
    TearDown();
  }
}

TEST_F(OrderEdits, AnEdgeThroughTheEndsOfLinesTakesTheShortWordsWithTheLongOnes) {
  Open(TaggedPdf({{Marked("P", 0, Text("a fox", 180) + Text("ran off", 165)), {"P"}}}));
  ASSERT_TRUE(Tag(kTagAsHeading2, {14, 160, 200, 195}));
  EXPECT_EQ(Outline(), "H2(a fox ran off)");
}

TEST_F(OrderEdits, SelectionInATextThatWasCutSinceIsDropped) {
  Open(Untagged(Text("first second third", 100)));
  const auto choose = [&](float left, float right) {
    return Order().GetPageIterator(0)->GetItemsInRect({left, 90, right, 120}, true, false);
  };
  const auto earlier = choose(30, 72), later = choose(72, 200);
  for (const auto& selection : {earlier, later, earlier}) Order().TagSelectionAs(kTagAsHeading1, selection);
  EXPECT_EQ(Outline(), "H1(second )");
}

TEST_F(OrderEdits, FramesMeanWhatIsSeen) {
  Open(test::Pdf({"<< /Type /Catalog /Pages 2 0 R /OCProperties << /OCGs [6 0 R] /D << /OFF [6 0 R] >> >> >>",
                  "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
                  "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /Resources << /Font << /F 5 0 R >> "
                  "/Properties << /Off 6 0 R >> >> >>",
                  test::Stream(Text("One", 180) + "/OC /Off BDC " + Text("hidden", 160) + "EMC " + Text("Two", 140) +
                               Text(" ", 100)),
                  "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>", "<< /Type /OCG /Name (Off) >>"}));
  EXPECT_FALSE(Tag(kTagAsTable, {0, 90, 200, 120}));
  ASSERT_TRUE(Tag(kTagAsParagraph, {0, 130, 200, 200}));
  EXPECT_EQ(Heard(), "One Two");
}

TEST_F(OrderEdits, AFrameAroundABannerLeavesTheTextBelowIt) {
  const std::string banner = "0.8 g 0 152 200 20 re f 0 g\n" + Text("Banner", 158);
  for (const auto& [frame, after] :
       {std::pair<FloatRect, std::string>{{0, 150, 200, 175}, "P(abc)"}, {{0, 130, 200, 200}, ""}}) {
    Open(TaggedPdf(
        {{Marked("P", 0, Text("a", 180) + Text("b", 160) + Text("c", 140)) + Marked("P", 1, banner), {"P", "P"}}}));
    ASSERT_TRUE(Tag(kTagAsArtifact, frame));
    EXPECT_EQ(Outline(), after);
    TearDown();
  }
}

TEST_F(OrderEdits, PageIsCleared) {
  // The form has an MCID of the page, but no tag, and a heading has no content.
  Open(TaggedPdf(
      {{"/Fm Do\n" + Marked("P", 0, Text("one", 100)), {"P", "H1"}}, {Marked("P", 0, Text("two", 100)), {"P"}}},
      Marked("P", 0, Text("loose", 50))));
  ASSERT_TRUE(Order().ClearStructure(0));
  EXPECT_EQ(StructText(), "Document\n  P (block)\n    \"two\"\n");
  EXPECT_EQ(Order().ClearStructureOfItems({0}, 1), kOrderChanged);
  EXPECT_EQ(StructText(), "");
  EXPECT_FALSE(Order().ClearStructure(2));
}

TEST_F(OrderEdits, ClearingMakesNoStructure) {
  Open(TaggedPdf({{Marked("P", 0, Text("one", 100)), {"P"}}}));
  const auto tree = FindTagTree(document_->Pdf());
  tree->DeleteNodes({tree->GetRoot()});
  EXPECT_EQ(Order().ClearStructureOfItems({0}, 0), kOrderChanged);
  EXPECT_EQ(Source().find("/StructTreeRoot"), std::string::npos);
}

TEST_F(OrderEdits, ClearedFormLosesItsNumberUntilUndo) {
  Open(TaggedPdf({{"/Fm Do\n" + Marked("P", 0, Text("own", 100)), {"P"}}}, Marked("H1", 0, Text("Inside", 100))));
  TagFormOfFirstPage(*document_);
  const std::string before = Outline();
  const auto formHasNumber = [&] {
    const std::string source = Source();
    const size_t form = source.find("/Subtype /Form");
    return source.find("/StructParents", source.rfind(" 0 obj", form)) < form;
  };
  ASSERT_TRUE(formHasNumber());
  ASSERT_TRUE(Order().ClearStructure(0));
  EXPECT_FALSE(formHasNumber());
  document_->Undo().Undo();
  EXPECT_EQ(Outline(), before);
  EXPECT_TRUE(formHasNumber());
}

TEST_F(OrderEdits, ClearingLeavesWhatAFormSaysForAnotherPage) {
  Open(TaggedPdf({{"/Fm Do\n", {}}, {"/Fm Do\n" + Marked("P", 0, Text("own", 100)), {"P"}}},
                 Marked("H1", 0, Text("Shared", 100))));
  TagFormOfFirstPage(*document_);
  const std::string before = Outline();
  ASSERT_TRUE(Order().ClearStructure(1));
  EXPECT_EQ(Outline(), before.substr(0, before.find(" P(")));
  EXPECT_EQ(Source().find("/StructParents 1\n"), std::string::npos);
  document_->Undo().Undo();
  EXPECT_EQ(Outline(), before);
}

TEST_F(OrderEdits, RandomEditsKeepContentAndStructureTogether) {
  std::string content;
  std::vector<std::string> types;
  for (int i = 0; i < 8; ++i) {
    content += Marked(i % 3 ? "P" : "H1", i, Text("line " + std::to_string(i) + " of text", 180 - 15 * i));
    types.emplace_back(i % 3 ? "P" : "H1");
  }
  content += "0.9 g 0 0 100 50 re f 0 g\n" + Text("loose", 20) + "/Fm Do\n";
  content += "/Span <</MCID 8 /ActualText (spoken)>> BDC\n" + Text("two words", 60) + "EMC\n" +
             Marked("Figure", 9, "q 9 0 0 9 150 90 cm BI /W 1 /H 1 /BPC 8 /CS /G ID x EI Q 170 90 9 9 re f\n");
  types.insert(types.end(), {"Span", "Figure"});
  const std::string nested = test::OutlinedPdf(
      "H1(Title) Table(TR(TH(a) TH(_)) TR(TD(P(c)) TD(d))) P(see Link(@Link here) now) L(LI(Lbl(1) LBody(one)) "
      "LI(Lbl(2) LBody(P(two)))) Table(TR(TD(e) TD(f)) | TR(TD(g) TD(h))) P(Name @Widget) P(end)");
  const std::string form = Marked("Span", 0, Text("in the form", 90)) + "300 300 50 50 re f\n";
  const std::string files[] = {
      nested, TaggedPdf({{content, types}, {Marked("P", 0, Text("next page", 100)), {"P"}}}, form), test::MixedPdf()};
  for (unsigned seed = 1; seed <= 18; ++seed) {
    Open(files[seed % std::size(files)]);
    EXPECT_EQ(test::RandomOrderEdits(*document_, seed, 5).Run(25), "") << "seed " << seed;
  }
}

}  // namespace
}  // namespace lumarch
