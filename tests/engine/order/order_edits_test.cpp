// Tagging and clearing by reading order.
#include "tests/engine/order/order_edits.h"

#include "engine/tagtree/element_kinds.h"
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

TEST_F(OrderEdits, ATextWhoseFrameWasTooNarrowBeforeIsReadInItsOrder) {
  const std::string lines = Text("one two three", 140) + Text("four", 128) + Text("five", 116);
  Open(TaggedPdf({{Marked("P", 0, lines), {"P"}}}));
  ASSERT_TRUE(Tag(kTagAsParagraph, {0, 0, 60, 200}));
  EXPECT_EQ(Heard(), "one two four fivethree");
  ASSERT_TRUE(Tag(kTagAsParagraph, kPage));
  EXPECT_EQ(Heard(), "one two three four five");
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
  Open(Untagged("/Fm Do\n" + Text("Caption", 10), "100 200 80 40 re f\n"));
  ASSERT_TRUE(Tag(kTagAsFigure, {40, 90, 100, 130}));
  const std::string source = Source();
  const size_t layout = source.find("/O /Layout");
  ASSERT_NE(layout, std::string::npos);
  const size_t box = source.rfind("/BBox [", layout);
  std::istringstream sides(source.substr(box + 7, 200));
  float left = 0, bottom = 0, right = 0, top = 0;
  sides >> left >> bottom >> right >> top;
  EXPECT_NEAR(left, 50, 1);
  EXPECT_NEAR(bottom, 100, 1);
  EXPECT_NEAR(right, 90, 1);
  EXPECT_NEAR(top, 120, 1);
}

TEST_F(OrderEdits, BlanksBesideAPictureAreNoCaption) {
  Open(Untagged("10 150 20 20 re f\n" + Text(" ", 160) + "40 150 20 20 re f\n" + Text("Caption", 100)));
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, kPage));
  EXPECT_EQ(Outline(), "Figure(_) Caption(Caption)");
  TearDown();
  Open(Untagged("0.9 g 5 95 190 60 re f 0 g 10 140 150 1 re f\n" + Text("Table 1", 120) + "10 100 150 1 re f\n"));
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, kPage));
  EXPECT_EQ(Outline(), "Caption(Table 1)") << "Its ground and rules are no picture.";
  TearDown();
  const std::string photo = "q 80 0 0 40 10 140 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n";
  Open(TaggedPdf(
      {{Marked("Figure", 0, photo + "10 138 80 2 re f 90 138 2 42 re f\n") + Marked("Caption", 1, Text("caption", 128)),
        {"Figure", "Caption"}}}));
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, kPage));
  EXPECT_EQ(Outline(), "Figure() Caption(caption)") << "The lower border touches it.";
}

TEST_F(OrderEdits, APictureTakesNoCaptionOfTheNextOne) {
  const auto photo = [](int left) {
    return "q 40 0 0 30 " + std::to_string(left) + " 140 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n";
  };
  const std::string words = "BT /F 10 Tf 20 125 Td (moon) Tj ET BT /F 10 Tf 120 125 Td (sun) Tj ET\n";
  Open(TaggedPdf({{Marked("Figure", 0, photo(10)) + Marked("Figure", 1, photo(110)) + Marked("P", 2, words),
                   {"Figure", "Figure", "P"}}}));
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, {5, 115, 60, 175}));
  EXPECT_EQ(Outline(), "Figure() Caption(moon) Figure() P(sun)") << "They were one text by mistake.";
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
}

TEST_F(OrderEdits, TheNumbersBesideAChartAreNoCaption) {
  Open(
      Untagged("60 110 m 80 170 l 110 120 l 140 165 l S\n"
               "BT /F 8 Tf 48 112 Td (10) Tj 0 48 Td (20) Tj 22 -68 Td (Figure 1: Rain) Tj ET\n"));
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, {30, 85, 190, 180}));
  EXPECT_EQ(Outline(), "Figure(10 20) Caption(Figure 1: Rain)");
}

TEST_F(OrderEdits, APictureIsReadWithItsCaption) {
  Open(TaggedPdf({{Marked("Figure", 0, "10 140 20 20 re f\n") + Marked("P", 1, Text("above", 180)) +
                       Marked("P", 2, Text("caption", 120)),
                   {"Figure", "P", "P"}}}));
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, {0, 110, 200, 165}));
  EXPECT_EQ(Outline(), "P(above) Figure() Caption(caption)");
  TearDown();
  const std::string border = "5 52 m 5 195 l 195 195 l 195 52 l S 5 52 m 195 52 l S\n";
  Open(Untagged(border + "q 100 0 0 80 10 100 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n" + Text("caption", 60)));
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, {0, 50, 200, 170}));
  EXPECT_EQ(Outline(), "Figure() Caption(caption)") << "The frame cuts the picture.";
  TearDown();
  const std::string underline = "10 118 50 0.6 re f\n";
  Open(TaggedPdf({{Marked("Figure", 0, "q 80 0 0 40 10 140 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n") +
                       Marked("P", 1, Text("more", 120) + underline + Text("words", 106)),
                   {"Figure", "P"}}}));
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, {0, 95, 200, 185}));
  EXPECT_EQ(Outline(), "Figure() Caption(more words)") << "A line below a word is no picture.";
}

TEST_F(OrderEdits, ATextLeavesOutThePictureThatItRunsAround) {
  const std::string upper = "BT /F 8 Tf 10 160 Td (one) Tj ET\n",
                    lower = "BT /F 8 Tf 10 104 Td (two three four) Tj ET\n";
  const std::string beside = "BT /F 8 Tf 10 114 Td (beside) Tj ET\n", caption = "BT /F 8 Tf 40 114 Td (sun) Tj ET\n";
  for (const auto& [type, frame, after] :
       {std::tuple(kTagAsHeading2, 122, "P(one) Figure() Caption(sun) H2(beside two three four)"),
        std::tuple(kTagAsArtifact, 122, "P(one) Figure() Caption(sun)"),
        std::tuple(kTagAsHeading2, 155, "P(one) Figure() Caption(sun) H2(beside two three four)"),
        std::tuple(kTagAsArtifact, 155, "P(one)")}) {
    Open(TaggedPdf({{Marked("P", 0, upper) + Marked("Figure", 1, "40 125 30 25 re f 42 127 6 6 re f\n") +
                         Marked("Caption", 2, caption) + Marked("P", 3, beside + lower),
                     {"P", "Figure", "Caption", "P"}}}));
    ASSERT_TRUE(Tag(type, {0, 100, 200, static_cast<float>(frame)}));
    EXPECT_EQ(Outline(), after) << type << " up to " << frame;
    TearDown();
  }
}

TEST_F(OrderEdits, ATextLeavesOutTheLinesOfABoxThatItRunsAround) {
  const std::string box = "BT /F 8 Tf 40 124 Td (box ) Tj ET BT /F 8 Tf 40 114 Td (end) Tj ET\n";
  const std::string text = "BT /F 8 Tf 10 114 Td (beside) Tj ET BT /F 8 Tf 10 104 Td (two three four) Tj ET\n";
  Open(TaggedPdf({{Marked("P", 0, box) + Marked("P", 1, text), {"P", "P"}}}));
  ASSERT_TRUE(Tag(kTagAsHeading2, {0, 100, 200, 122}));
  EXPECT_EQ(Outline(), "P(box end) H2(beside two three four)");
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
    EXPECT_NE(Source().find("(A star)"), std::string::npos) << "In the background it waits for the picture.";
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
  EXPECT_EQ(Outline(), "Table(TR(TD(Figure() Caption(sun) P(a))) )");
  TearDown();

  for (const FloatRect& frame : {FloatRect{0, 120, 200, 180}, {0, 120, 200, 145}}) {
    Open(
        TaggedPdf({{Marked("Figure", 0, image + Text("sun", 130)) + Marked("P", 1, Text("a", 100)), {"Figure", "P"}}}));
    all = FindTagTree(document_->Pdf())->GetRoot()->GetChild(0);
    all->GetChild(0)->SetText(kStructAlternateText, u"A star");
    ASSERT_TRUE(Tag(kTagAsFigureWithCaption, frame));
    EXPECT_EQ(Outline(), "Figure() Caption(sun) P(a)") << "It was a part of the figure by mistake.";
    EXPECT_EQ(all->GetChild(0)->GetText(kStructAlternateText), u"A star");
    TearDown();
  }
  Open(TaggedPdf({{Marked("Figure", 0, image + Text("sun", 130)) + Marked("P", 1, Text("a", 100)), {"Figure", "P"}}}));
  ASSERT_TRUE(Tag(kTagAsFigure, {0, 145, 200, 180}));
  EXPECT_EQ(Outline(), "Figure() Caption(sun) P(a)") << "Words alone are no picture.";
  TearDown();

  Open(TaggedPdf({{Marked("Figure", 0, image) + texts, {"Figure", "P", "P"}}}));
  FindTagTree(document_->Pdf())->GetRoot()->GetChild(0)->GetChild(0)->SetText(kStructAlternateText, u"A star");
  ASSERT_TRUE(Tag(kTagAsTable, {0, 120, 200, 180}));
  EXPECT_EQ(Outline(), "Table(TR(TD(Figure())) TR(TD(sun))) P(a)");
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, {0, 120, 200, 180}));
  EXPECT_EQ(Outline(), "Figure() Caption(sun) P(a)") << "It was a table by mistake.";
  EXPECT_NE(Source().find("(A star)"), std::string::npos);
  TearDown();

  Open(test::OutlinedPdf("Table(TR(TD(a) TD(b)) TR(TD(c) TD(d)))"));
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, test::GetOutlineLines(0, 0)));
  EXPECT_EQ(Outline(), "Caption(a b) Table(TR(TD(c) TD(d)))") << "It may be the title of the table.";
}

TEST_F(OrderEdits, APictureIsNoTableAndTheGroundAroundItNoPicture) {
  const std::string image = "q 20 0 0 20 20 150 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n";
  const std::string page = Marked("P", 0, Text("sun", 130)) + Marked("P", 1, Text("a", 100)) +
                           "1 g 5 122 100 55 re f 0 g\n" + Marked("Figure", 2, image);
  Open(TaggedPdf({{page, {"P", "P", "Figure"}}}));
  const auto tree = FindTagTree(document_->Pdf());
  const auto all = tree->GetRoot()->GetChild(0);
  const auto picture = all->GetChild(2);
  ASSERT_TRUE(tree->MoveNode(picture, all, nullptr));
  picture->SetText(kStructAlternateText, u"A star");
  const FloatRect frame = {0, 145, 200, 180};
  ASSERT_TRUE(Tag(kTagAsTable, frame));
  EXPECT_EQ(Outline(), "Figure() P(sun) P(a)");
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, {0, 120, 200, 180}));
  EXPECT_EQ(Outline(), "Figure() Caption(sun) P(a)");
  EXPECT_EQ(all->GetChild(0)->GetText(kStructAlternateText), u"A star");

  const auto table = tree->CreateNode({{all, nullptr, nullptr}, u"", u"Table"});
  const auto row = tree->CreateNode({{table, nullptr, nullptr}, u"", u"TR"});
  ASSERT_TRUE(tree->MoveNode(all->GetChild(1), tree->CreateNode({{row, nullptr, nullptr}, u"", u"TD"}), nullptr));
  ASSERT_TRUE(Tag(kTagAsFigure, frame));
  EXPECT_EQ(Outline(), "Figure() Caption(sun) P(a)") << "Nobody needs a table of one picture.";
}

TEST_F(OrderEdits, PicturesWithACaptionEachStaySeveral) {
  const auto picture = [](int x) {
    return "q 40 0 0 40 " + std::to_string(x) + " 140 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n";
  };
  const std::string sun = "BT /F 12 Tf 20 125 Td (sun) Tj ET\n", moon = "BT /F 12 Tf 120 125 Td (moon) Tj ET\n";
  for (const uint32_t type : {kTagAsFigure, kTagAsFigureWithCaption}) {
    for (const float bottom : {138.F, 120.F}) {
      if (type == kTagAsFigure && bottom < 138) continue;
      Open(TaggedPdf({{Marked("Figure", 0, picture(20)) + Marked("Caption", 1, sun) +
                           Marked("Figure", 2, picture(120)) + Marked("Caption", 3, moon),
                       {"Figure", "Caption", "Figure", "Caption"}}}));
      ASSERT_TRUE(Tag(type, {5, bottom, 195, 185}));
      EXPECT_EQ(Outline(), "Figure() Caption(sun) Figure() Caption(moon)");
      TearDown();
    }
  }
}

TEST_F(OrderEdits, APictureStaysInTheFigureAroundSeveral) {
  const std::string row = "Figure(Figure(sun) Figure(moon) Caption(Sky)) P(end)";
  const std::string gallery = "Figure(Figure(Figure(sun) Caption(Sun)) Figure(moon) Caption(Sky)) P(end)";
  const struct {
    std::string outline;
    FloatRect frame;
    uint32_t type;
  } kCases[] = {
      {row, test::GetOutlineLines(1, 1), kTagAsFigure},
      {row, test::GetOutlineLines(2, 2), kTagAsCaption},
      {gallery, test::GetOutlineLines(0, 0), kTagAsFigure},
      {gallery, test::GetOutlineLines(0, 1), kTagAsFigureWithCaption},
  };
  for (const auto& [outline, frame, type] : kCases) {
    Open(test::OutlinedPdf(outline));
    ASSERT_TRUE(Tag(type, frame));
    EXPECT_EQ(Outline(), outline);
    TearDown();
  }
}

TEST_F(OrderEdits, PicturesThatWereFramedTogetherPartForTheTextsBesideThem) {
  const std::string image = " cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n";
  const auto step = [&](int mcid, int y, const std::string& text) {
    const std::string top = std::to_string(y + 28);
    return Marked("Figure", mcid, "q 40 0 0 40 10 " + std::to_string(y) + image) +
           Marked("P", mcid + 1, "BT /F 12 Tf 60 " + top + " Td (" + text + ") Tj ET\n");
  };
  Open(TaggedPdf({{step(0, 150, "Cut the carrots") + step(2, 100, "Cook the beans"), {"Figure", "P", "Figure", "P"}}}));
  for (const FloatRect& frame : {FloatRect{5, 95, 55, 195}, {5, 95, 55, 145}}) ASSERT_TRUE(Tag(kTagAsFigure, frame));
  EXPECT_EQ(Outline(), "Figure() P(Cut the carrots) Figure() P(Cook the beans)");
}

TEST_F(OrderEdits, ACaptionStaysWithItsPictureBesideTextsThatAreReadFirst) {
  const auto picture = [](int y, const std::string& caption) {
    return "q 40 0 0 30 130 " + std::to_string(y) + " cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\nBT /F 10 Tf 130 " +
           std::to_string(y - 10) + " Td (" + caption + ") Tj ET\n";
  };
  const std::string sun = picture(120, "sun"), moon = picture(70, "moon");
  const FloatRect first = {125, 105, 195, 155}, caption = {125, 105, 195, 119}, both = {125, 55, 195, 155};
  const struct {
    std::string pictures;
    std::vector<std::pair<uint32_t, FloatRect>> gestures;
    std::string outline;
  } kCases[] = {
      {sun, {{kTagAsFigureWithCaption, first}}, "P(Text) Figure() Caption(sun) P(Work) P(End)"},
      {sun, {{kTagAsFigureWithCaption, caption}}, "P(Text) Figure() Caption(sun) P(Work) P(End)"},
      {sun + moon,
       {{kTagAsFigure, both}, {kTagAsFigureWithCaption, first}},
       "P(Text) Figure() Caption(sun ) Figure(moon) P(Work) P(End)"},
  };
  for (const auto& [pictures, gestures, outline] : kCases) {
    Open(TaggedPdf({{Marked("P", 0, Text("Text", 180)) + Marked("Figure", 1, pictures) +
                         Marked("P", 2, Text("Work", 150)) + Marked("P", 3, Text("End", 125)),
                     {"P", "Figure", "P", "P"}}}));
    for (const auto& [type, frame] : gestures) ASSERT_TRUE(Tag(type, frame));
    EXPECT_EQ(Outline(), outline);
    TearDown();
  }
}

TEST_F(OrderEdits, PicturesLeaveAFigureThatOnlyKeepsThemTogether) {
  Open(test::OutlinedPdf("Figure{/Alt (A sun)}(sun) Figure{/Alt (A moon)}(moon) P(end)"));
  ASSERT_TRUE(Tag(kTagAsFigure, test::GetOutlineLines(0, 1)));
  EXPECT_EQ(Outline(), "Figure(Figure(sun) Figure(moon)) P(end)");
  for (const int line : {0, 1}) ASSERT_TRUE(Tag(kTagAsFigure, test::GetOutlineLines(line, line)));
  EXPECT_EQ(Outline(), "Figure(sun) Figure(moon) P(end)");
}

TEST_F(OrderEdits, NothingMuteStaysAroundAPicture) {
  Open(test::OutlinedPdf("Figure(Figure(sun) Caption(Sky)) P(end)"));
  ASSERT_TRUE(Tag(kTagAsFigure, test::GetOutlineLines(0, 1)));
  EXPECT_EQ(Outline(), "Figure(sun Sky) P(end)");
  TearDown();
  Open(test::OutlinedPdf("Note(Figure(sun) Sky) P(end)"));
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, test::GetOutlineLines(1, 1)));
  EXPECT_EQ(Outline(), "Figure(sun) Caption(Sky) P(end)");
}

TEST_F(OrderEdits, WhatBecomesATextPartsTheFigureAroundIt) {
  const std::string row = "Figure(Figure(sun) Figure(moon) Figure(stars) Caption(Sky)) P(end)";
  const std::string item = "LI(LBody(", list = "Figure(L(" + item + "sun)) " + item + "moon))) Caption(Sky)) P(end)";
  const struct {
    std::string outline;
    int line;
    std::string after;
  } kCases[] = {
      {row, 1, "Figure(Figure(sun)) P(moon) Figure(Figure(stars) Caption(Sky)) P(end)"},
      {row, 2, "Figure(Figure(sun) Figure(moon)) P(stars) Caption(Sky) P(end)"},
      {list, 1, "Figure(L(" + item + "sun)))) P(moon) Caption(Sky) P(end)"},
      {"Figure(Join Fridays Come) P(end)", 1, "Figure(Join) P(Fridays) Figure(Come) P(end)"},
      {"Note(Join Fridays Come) P(end)", 1, "Note(Join) P(Fridays) Note(Come) P(end)"},
  };
  for (const auto& [outline, line, after] : kCases) {
    Open(test::OutlinedPdf(outline));
    ASSERT_TRUE(Tag(kTagAsParagraph, test::GetOutlineLines(line, line)));
    EXPECT_EQ(Outline(), after);
    TearDown();
  }
}

TEST_F(OrderEdits, APictureLeavesTheTextBelowItThatWasTakenForAPartOfIt) {
  const std::string sun = "q 40 0 0 40 20 140 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n",
                    texts = "BT /F 12 Tf 20 125 Td (Sun) Tj ET\nBT /F 12 Tf 20 90 Td (It shines.) Tj ET\n";
  const FloatRect picture = {5, 138, 195, 185}, caption = {5, 120, 195, 137}, both = {5, 120, 195, 185};
  for (const std::vector<FloatRect>& frames : {std::vector{both}, {caption, picture}}) {
    Open(TaggedPdf({{Marked("Figure", 0, sun + texts), {"Figure"}}}));
    ASSERT_TRUE(Tag(kTagAsFigureWithCaption, frames.front()));
    ASSERT_TRUE(frames.size() == 1 || Tag(kTagAsFigure, frames.back()));
    ASSERT_TRUE(Tag(kTagAsParagraph, {5, 85, 195, 105}));
    EXPECT_EQ(Outline(), "Figure() Caption(Sun) P(It shines.)");
    TearDown();
  }
}

TEST_F(OrderEdits, ATextThatWasFramedWithACaptionGoesBehindThoseBesideItAgain) {
  const std::string sun = "q 40 0 0 40 20 140 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n",
                    moon = "q 40 0 0 40 120 140 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n",
                    star = "q 40 0 0 40 20 40 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n";
  // Typesetters have a blank behind the number of a heading, and so in front of its words.
  Open(TaggedPdf(
      {{Marked("Figure", 0, sun) + Marked("Figure", 1, moon) + Marked("P", 2, "BT /F 12 Tf 20 125 Td (sun) Tj ET\n") +
            Marked("P", 3, "BT /F 12 Tf 120 125 Td (moon) Tj ET\n") +
            Marked("P", 4, "BT /F 12 Tf 17 100 Td ( ) Tj (They shine.) Tj ET\n") + Marked("Figure", 5, star),
        {"Figure", "Figure", "P", "P", "P", "Figure"}}}));
  for (const float top : {137, 112}) ASSERT_TRUE(Tag(kTagAsParagraph, {5, 95, 115, top}));
  EXPECT_EQ(Outline(), "Figure() Figure() P(sun) P(moon) P( They shine.) Figure()");
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, {5, 120, 195, 137}));
  EXPECT_EQ(Outline(), "Figure() Figure() Caption(sun) Caption(moon) P( They shine.) Figure()") << "Each has its own.";
}

TEST_F(OrderEdits, ACaptionStaysInItsCellBelowThePicture) {
  const std::string names = " TR(TD(Sun) TD(Moon)))",
                    sun = "q 40 0 0 15 8 175 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n";
  const float bottom = test::GetOutlineLines(1, 1).bottom;
  for (const float top : {test::GetOutlineLines(1, 1).top, test::GetOutlineLines(0, 0).top}) {
    Open(test::OutlinedPdf("Table(TR(TD(Figure(sun)) TD(Figure(moon)))" + names, "", sun));
    ASSERT_TRUE(Tag(kTagAsFigureWithCaption, {0, bottom, 45, top}));
    EXPECT_NE(Outline().find("TR(TD(Caption(Sun)) TD(Moon))"), std::string::npos) << Outline();
    TearDown();
  }
}

TEST_F(OrderEdits, TheGroundOfATableTellsNothingOfItsPlace) {
  Open(TaggedPdf({{Marked("Figure", 0, "0.9 g 5 90 150 20 re f 0 g\n") + Marked("Figure", 1, Text("Fees", 150)) +
                       Marked("Figure", 2, Text("Ann", 95)),
                   {"Figure", "Figure", "Figure"}}}));
  const auto tree = FindTagTree(document_->Pdf());
  const auto all = tree->GetRoot()->GetChild(0), figure = all->GetChild(0);
  for (int i = 0; i < 2; ++i) {
    ASSERT_TRUE(tree->MoveNode(all->GetChild(1)->GetChild(0), figure, figure->GetLastChild()));
    tree->DeleteWhenEmpty(all->GetChild(1));
  }
  ASSERT_TRUE(Tag(kTagAsTable, {0, 85, 200, 115}));
  EXPECT_LT(Outline().find("Fees"), Outline().find("Table(TR(TD(Ann")) << Outline();
}

TEST_F(OrderEdits, ACaptionThatATextTookReturnsToItsPicture) {
  const auto picture = [](int mcid, int x, const std::string& caption) {
    const std::string left = std::to_string(x);
    return Marked("Figure", mcid, "q 40 0 0 40 " + left + " 140 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n") +
           Marked("P", mcid + 1, "BT /F 12 Tf " + left + " 125 Td (" + caption + ") Tj ET\n");
  };
  const FloatRect sun = {5, 120, 80, 137}, moon = {100, 120, 195, 137}, row = {5, 120, 195, 137},
                  heading = {5, 95, 195, 112}, both = {5, 95, 80, 137};
  const struct {
    std::vector<std::pair<uint32_t, FloatRect>> gestures;
    std::string outline;
  } kCases[] = {
      {{{kTagAsParagraph, row}, {kTagAsFigureWithCaption, sun}, {kTagAsFigureWithCaption, moon}},
       "Figure() Caption(sun ) Figure() Caption(moon) P(Sky)"},
      {{{kTagAsParagraph, row}, {kTagAsFigureWithCaption, moon}, {kTagAsFigureWithCaption, sun}},
       "Figure() Caption(sun ) Figure() Caption(moon) P(Sky)"},
      {{{kTagAsHeading1, both}, {kTagAsHeading1, heading}, {kTagAsFigureWithCaption, sun}},
       "Figure() Caption(sun ) Figure() P(moon) H1(Sky)"},
  };
  for (const auto& [gestures, outline] : kCases) {
    Open(TaggedPdf(
        {{picture(0, 20, "sun") + picture(2, 120, "moon") + Marked("P", 4, "BT /F 12 Tf 20 100 Td (Sky) Tj ET\n"),
          {"Figure", "P", "Figure", "P", "P"}}}));
    for (const auto& [type, frame] : gestures) ASSERT_TRUE(Tag(type, frame));
    EXPECT_EQ(Outline(), outline);
    TearDown();
  }
}

TEST_F(OrderEdits, LinesThatACaptionTookReturnToTheirColumns) {
  const auto column = [](int x, const std::string& first, const std::string& rest) {
    return "BT /F 6 Tf 7 TL " + std::to_string(x) + " 120 Td (" + first + ") Tj T* (" +
           std::regex_replace(rest, std::regex("/"), ") Tj T* (") + ") Tj ET\n";
  };
  const std::string
      image = Marked("Figure", 0, "q 180 0 0 40 10 150 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n"),
      caption = Marked("Caption", 1, "BT /F 6 Tf 10 140 Td (The sun over both of the columns below it) Tj ET\n"),
      left = column(10, "When the day was over",
                    "and then all of us went up/to the roof of the old school/where we looked at the sky/for a very "
                    "long time with"),
      right = column(
          110, "glasses that were dark,",
          "but nobody had expected/that it would be so large/and the same was true of/the moon behind the trees.");
  const TaggedPage kPages[] = {
      {image + caption + Marked("P", 2, left) + Marked("P", 3, right), {"Figure", "Caption", "P", "P"}},
      {image + caption + Marked("P", 2, left + right), {"Figure", "Caption", "P"}}};
  for (const TaggedPage& page : kPages) {
    Open(TaggedPdf({page}));
    ASSERT_TRUE(Tag(kTagAsFigureWithCaption, {5, 117, 195, 148}));
    for (const float side : {5, 105}) ASSERT_TRUE(Tag(kTagAsParagraph, {side, 117, side + 90, 129}));
    EXPECT_EQ(
        std::regex_replace(Outline(), std::regex(" \\)"), ")"),
        "Figure() Caption(The sun over both of the columns below it) P(When the day was over) "
        "P(and then all of us went up to the roof of the old school where we looked at the sky for a very long time "
        "with) P(glasses that were dark,) "
        "P(but nobody had expected that it would be so large and the same was true of the moon behind the trees.)");
    TearDown();
  }
}

TEST_F(OrderEdits, EachOfSeveralPicturesGetsItsOwnCaption) {
  const std::string suns = "q 40 0 0 40 20 140 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n",
                    moons = "q 40 0 0 40 120 140 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n",
                    captions = "BT /F 12 Tf 20 125 Td (sun) Tj ET\nBT /F 12 Tf 120 125 Td (moon) Tj ET\n";
  const FloatRect first = {5, 120, 80, 185}, second = {100, 120, 195, 185}, both = {5, 120, 195, 185};
  Open(TaggedPdf({{Marked("Figure", 0, suns + moons + captions), {"Figure"}}}));
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, first));
  EXPECT_EQ(Outline(), "Figure() Caption(sun) Figure(moon)");
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, second));
  EXPECT_EQ(Outline(), "Figure() Caption(sun) Figure() Caption(moon)");
  TearDown();
  Open(TaggedPdf({{Marked("Figure", 0, suns + moons + "BT /F 12 Tf 20 125 Td (a sun and next to it a moon) Tj ET\n") +
                       Marked("Caption", 1, "BT /F 12 Tf 70 105 Td (The sky) Tj ET\n"),
                   {"Figure", "Caption"}}}));
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, {5, 100, 195, 185}));
  EXPECT_EQ(Outline(), "Figure(a sun and next to it a moon) Caption(The sky)") << "Each line is for both.";
  TearDown();
  const std::string apart = Marked("Figure", 0, suns) + Marked("Figure", 1, moons);
  for (const std::vector<FloatRect>& frames : {std::vector{both}, {first, second}, {second, first}}) {
    Open(TaggedPdf({{apart + Marked("Caption", 2, captions), {"Figure", "Figure", "Caption"}}}));
    for (const FloatRect& frame : frames) ASSERT_TRUE(Tag(kTagAsFigureWithCaption, frame));
    EXPECT_EQ(Outline(), "Figure() Caption(sun) Figure() Caption(moon)");
    for (const uint32_t type : {kTagAsArtifact, kTagAsFigureWithCaption}) ASSERT_TRUE(Tag(type, {5, 120, 195, 137}));
    EXPECT_EQ(Outline(), "Figure() Caption(sun) Figure() Caption(moon)") << "Both captions were in the background.";
    TearDown();
  }
  for (const std::string forBoth : {"sun and moon on one day", "one day"}) {
    Open(TaggedPdf({{apart + Marked("Caption", 2, "BT /F 12 Tf 20 125 Td (" + forBoth + ") Tj ET\n"),
                     {"Figure", "Figure", "Caption"}}}));
    ASSERT_TRUE(Tag(kTagAsFigureWithCaption, first));
    EXPECT_EQ(Outline(), "Figure() Figure() Caption(" + forBoth + ")");
    const auto tree = FindTagTree(document_->Pdf());
    const auto all = tree->GetRoot()->GetChild(0);
    const auto text = tree->CreateNode({{all, nullptr, nullptr}, u"", u"P"});
    for (int i = 0; i < 2; ++i) ASSERT_TRUE(tree->MoveNode(all->GetChild(1), text, text->GetLastChild()));
    ASSERT_TRUE(Tag(kTagAsFigureWithCaption, first));
    EXPECT_EQ(Outline(), "P(Figure() Figure()) Caption(" + forBoth + ")")
        << "Word processors have them in a paragraph.";
    TearDown();
  }
  const std::string sun = "BT /F 12 Tf 20 125 Td (sun) Tj ET\n", moon = "BT /F 12 Tf 120 125 Td (moon) Tj ET\n";
  Open(TaggedPdf({{apart + Marked("P", 2, sun) + Marked("P", 3, moon), {"Figure", "Figure", "P", "P"}}}));
  const auto tree = FindTagTree(document_->Pdf());
  const auto all = tree->GetRoot()->GetChild(0);
  const auto box = tree->CreateNode({{all, all->GetChild(1), nullptr}, u"", u"Div"});
  ASSERT_TRUE(tree->MoveNode(all->GetChild(3), box, nullptr));
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, first));
  EXPECT_EQ(Outline(), "Figure() Caption(sun) Figure() P(moon)") << "Slides have a box around each caption.";
}

TEST_F(OrderEdits, CaptionsOfPicturesInARowKeepAllTheirLines) {
  const auto picture = [](int x, int y) {
    return "q 50 0 0 40 " + std::to_string(x) + " " + std::to_string(y) + " cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n";
  };
  const auto text = [](int x, int y, const std::string& words) {
    return "BT /F 6 Tf " + std::to_string(x) + " " + std::to_string(y) + " Td (" + words + ") Tj ET\n";
  };
  const std::string page = Marked("Figure", 0, picture(10, 120)) + Marked("Caption", 1, text(28, 112, "Lake")) +
                           Marked("Figure", 2, picture(69, 127)) +
                           Marked("Caption", 3, text(69, 119, "Valley, seen from") + text(69, 112, "the tower")) +
                           Marked("Figure", 4, picture(128, 120)) + Marked("Caption", 5, text(145, 112, "Bridge")) +
                           Marked("Caption", 6, text(50, 100, "Figure 1: The places where we counted"));
  const FloatRect lake = {5, 110, 63, 165}, valley = {65, 110, 122, 175}, bridge = {125, 110, 190, 175},
                  row = {5, 110, 190, 175}, withNext = {5, 97, 190, 175};
  const std::vector<std::pair<uint32_t, FloatRect>> kCases[] = {
      {{kTagAsFigureWithCaption, row}},
      {{kTagAsFigure, row}, {kTagAsFigureWithCaption, row}},
      {{kTagAsParagraph, row}, {kTagAsFigureWithCaption, row}},
      {{kTagAsFigureWithCaption, withNext},
       {kTagAsFigureWithCaption, lake},
       {kTagAsFigureWithCaption, valley},
       {kTagAsFigureWithCaption, bridge}},
  };
  for (const auto& gestures : kCases) {
    Open(TaggedPdf({{page, {"Figure", "Caption", "Figure", "Caption", "Figure", "Caption", "Caption"}}}));
    for (const auto& [type, frame] : gestures) ASSERT_TRUE(Tag(type, frame));
    EXPECT_EQ(std::regex_replace(Outline(), std::regex(" \\)"), ")"),
              "Figure() Caption(Lake) Figure() Caption(Valley, seen from the tower) Figure() Caption(Bridge) "
              "Caption(Figure 1: The places where we counted)");
    TearDown();
  }
}

TEST_F(OrderEdits, CaptionsAtSeveralHeightsAreHeardBehindTheirOwnPictures) {
  const std::string photos =
                        "q 60 0 0 60 10 110 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n"
                        "q 60 0 0 30 110 140 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n",
                    words = "BT /F 8 Tf 120 130 Td (moon) Tj ET\n";
  const FloatRect sun = {5, 95, 75, 175}, moon = {105, 125, 175, 175};
  Open(TaggedPdf(
      {{Marked("Figure", 0, photos + words) + Marked("P", 1, "BT /F 8 Tf 20 100 Td (sun) Tj ET\n"), {"Figure", "P"}}}));
  for (const FloatRect& frame : {sun, moon}) ASSERT_TRUE(Tag(kTagAsFigureWithCaption, frame));
  EXPECT_EQ(Outline(), "Figure() Caption(sun) Figure() Caption(moon)");
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, {5, 95, 175, 138}));
  EXPECT_EQ(Outline(), "Figure() Caption(sun) Figure() Caption(moon)") << "Both captions were framed alone.";
}

TEST_F(OrderEdits, SignsInAParagraphStayInFrontOfTheWordsBesideThem) {
  std::string signs;
  for (int i = 0; i < 3; ++i) {
    const std::string y = std::to_string(150 - 40 * i), line = std::to_string(156 - 40 * i);
    signs += Marked("Figure", 2 * i, "q 30 0 0 20 10 " + y + " cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n") +
             Marked("Span", 2 * i + 1, "BT /F 12 Tf 50 " + line + " Td (s" + std::to_string(i) + ") Tj ET\n");
  }
  const FloatRect rows[] = {{5, 148, 90, 175}, {5, 108, 90, 135}, {5, 68, 90, 95}};
  const struct {
    uint32_t type;
    std::vector<int> rows;
    std::string after;
  } kCases[] = {
      {kTagAsFigureWithCaption, {0, 1, 2}, "Figure() Caption(s0) Figure() Caption(s1) Figure() Caption(s2)"},
      {kTagAsFigureWithCaption, {1, 0}, "Figure() Caption(s0) Figure() Caption(s1) P(Figure() Span(s2))"},
      {kTagAsFigure, {1}, "P(Figure() Span(s0)) Figure(s1) P(Figure() Span(s2))"},
  };
  for (const auto& [type, chosen, after] : kCases) {
    Open(TaggedPdf({{signs, {"Figure", "Span", "Figure", "Span", "Figure", "Span"}}}));
    const auto tree = FindTagTree(document_->Pdf());
    const auto all = tree->GetRoot()->GetChild(0);
    const auto text = tree->CreateNode({{all, nullptr, nullptr}, u"", u"P"});
    while (const auto next = GetNextSibling(text)) ASSERT_TRUE(tree->MoveNode(next, text, text->GetLastChild()));
    for (const int row : chosen) ASSERT_TRUE(Tag(type, rows[row]));
    EXPECT_EQ(Outline(), after);
    TearDown();
  }
}

TEST_F(OrderEdits, ACaptionThatIsWiderThanItsFrameStaysWhole) {
  const std::string picture = "q 40 0 0 40 60 140 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n";
  for (const char* type : {"Caption", "P"}) {
    Open(TaggedPdf({{Marked("Figure", 0, picture) + Marked(type, 1, Text("The meadow behind the station", 126)) +
                         Marked("P", 2, Text("Next", 60)),
                     {"Figure", type, "P"}}}));
    ASSERT_TRUE(Tag(kTagAsFigureWithCaption, {40, 120, 150, 185}));
    EXPECT_EQ(Outline(), "Figure() Caption(The meadow behind the station) P(Next)");
    TearDown();
  }
}

TEST_F(OrderEdits, PicturesInSeveralCellsStayThoseOfTheirCells) {
  // Word processors describe their pictures without content.
  const auto describe = [](int row) {
    const std::string top = std::to_string(176 - 14 * row), bottom = std::to_string(164 - 14 * row);
    return "P(Figure{/Alt (said) /Pg 4 0 R /A << /O /Layout /BBox [10 " + bottom + " 40 " + top + "] >>}())";
  };
  std::string images;
  for (const char* y : {"164", "150", "136"})
    images += "/Artifact BMC q 30 0 0 12 10 " + std::string(y) + " cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q EMC\n";
  const auto makeTable = [](const std::string& soup, const std::string& cake, const std::string& fish) {
    return "Table(TR(TH(photo) TH(dish) TH(price)) TR(" + soup + " TD(4)) TR(" + cake + " TD(3)) TR(" + fish +
           " TD(9)))";
  };
  const std::string described = "TD(Figure()) ", untouched = "TD(P(Figure())) ";
  const std::string all = makeTable(described + "TD(soup)", described + "TD(cake)", described + "TD(fish)");
  const auto makeFirst = [&](const std::string& soup) {
    return makeTable(soup, untouched + "TD(cake)", untouched + "TD(fish)");
  };
  const FloatRect pictures = {5, 132, 45, 179}, withDish = {5, 163, 90, 179}, cake = {0, 148, 200, 163};
  struct Case {
    std::vector<std::pair<FloatRect, uint32_t>> steps;
    std::string outline;
  };
  for (const auto& [steps, outline] :
       {Case{{{pictures, kTagAsFigure}}, makeFirst(untouched + "TD(soup)")},
        {{{pictures, kTagAsArtifact}, {pictures, kTagAsFigure}}, all},
        {{{pictures, kTagAsArtifact}, {pictures, kTagAsCell}}, all},
        {{{pictures, kTagAsArtifact}, {cake, kTagAsArtifact}, {pictures, kTagAsFigure}},
         "Table(TR(TH(photo) TH(dish) TH(price)) TR(TD(Figure()) TD(soup) TD(4)) TR(TD(Figure()) TD() TD()) "
         "TR(TD(Figure()) TD(fish) TD(9)))"},
        {{{withDish, kTagAsFigure}}, makeFirst(untouched + "TD(Figure(soup))")},
        {{{withDish, kTagAsFigure}, {withDish, kTagAsParagraph}}, makeFirst(untouched + "TD(P(soup))")}}) {
    Open(test::OutlinedPdf(makeTable("TD(" + describe(0) + ") TD(soup)", "TD(" + describe(1) + ") TD(cake)",
                                     "TD(" + describe(2) + ") TD(fish)"),
                           "", images));
    for (const auto& [frame, type] : steps) EXPECT_TRUE(Tag(type, frame));
    EXPECT_EQ(Outline(), outline);
    TearDown();
  }
}

TEST_F(OrderEdits, APictureAmongWordsStaysOne) {
  const std::string image = "q 10 0 0 10 60 130 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n";
  Open(TaggedPdf({{Marked("Figure", 0, Text("press", 130)) + Marked("Figure", 1, image), {"Figure", "Figure"}}}));
  const auto tree = FindTagTree(document_->Pdf());
  const auto all = tree->GetRoot()->GetChild(0);
  all->GetChild(1)->SetText(kStructAlternateText, u"Sun");
  ASSERT_TRUE(tree->MoveNode(all->GetChild(1), all->GetChild(0), all->GetChild(0)->GetLastChild()));
  ASSERT_TRUE(Tag(kTagAsParagraph, kPage));
  EXPECT_EQ(Outline(), "P(press Figure())");
}

TEST_F(OrderEdits, PicturesComeBackFromTheBackgroundWithTheirTextsAndWhereTheyWere) {
  const std::string image = "q 10 0 0 10 44 130 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n";
  const std::string words = Marked("P", 0, Text("press", 130)), rest = "BT /F 12 Tf 57 130 Td (twice) Tj ET\n";
  for (const auto& [type, outline] : {std::pair(kTagAsParagraph, "P(press Figure() twice)"),
                                      {kTagAsHeading2, "H2(press Figure() twice)"},
                                      {kTagAsTable, "Table(TR(TD(press Figure() twice)))"}}) {
    // The picture is painted last.
    Open(TaggedPdf({{words + Marked("P", 1, rest) + Marked("Figure", 2, image), {"P", "P", "Figure"}}}));
    const auto tree = FindTagTree(document_->Pdf());
    tree->GetRoot()->GetChild(0)->GetChild(2)->SetText(kStructAlternateText, u"Sun");
    ASSERT_TRUE(Tag(kTagAsArtifact, kPage));
    EXPECT_EQ(Outline(), "");
    ASSERT_TRUE(Tag(type, kPage));
    EXPECT_EQ(Outline(), outline);
    const auto isPicture = [](const ITagTree::Node& one) { return one->GetParentNode()->GetType() == u"Figure"; };
    const auto picture = FindReference(tree->GetRoot(), isPicture);
    EXPECT_EQ(picture->GetParentNode()->GetText(kStructAlternateText), u"Sun");
    TearDown();
  }
}

TEST_F(OrderEdits, TextsLeaveTheLabelsOfTheirItemsAndComeBack) {
  const auto at = [](int x, int y, const std::string& text) {
    return "BT /F 12 Tf " + std::to_string(x) + " " + std::to_string(y) + " Td (" + text + ") Tj ET\n";
  };
  const auto open = [&](const std::string& first, const std::string& second) {
    Open(TaggedPdf({{Marked("Lbl", 0, first) + Marked("P", 1, at(30, 150, "Peel them.")) + Marked("Lbl", 2, second) +
                         Marked("P", 3, at(30, 134, "Cook them.")),
                     {"Lbl", "P", "Lbl", "P"}}}));
    const auto tree = FindTagTree(document_->Pdf());
    const auto all = tree->GetRoot()->GetChild(0);
    const auto list = tree->CreateNode({{all, all->GetLastChild(), nullptr}, u"", u"L"});
    for (int i = 0; i < 2; ++i) {
      const auto item = tree->CreateNode({{list, list->GetLastChild(), nullptr}, u"", u"LI"});
      for (int j = 0; j < 2; ++j) ASSERT_TRUE(tree->MoveNode(all->GetChild(0), item, item->GetLastChild()));
    }
  };
  open(at(10, 150, "1."), at(10, 134, "2."));
  for (const uint32_t type : {kTagAsArtifact, kTagAsParagraph}) ASSERT_TRUE(Tag(type, {25, 125, 200, 165}));
  EXPECT_EQ(Outline(), "L(LI(Lbl(1.) LBody(P(Peel them.))) LI(Lbl(2.) LBody(P(Cook them.))))");
  TearDown();
  // Drawn bullets are no picture.
  open("10 152 4 4 re f\n", "10 136 4 4 re f\n");
  ASSERT_TRUE(Tag(kTagAsFigure, {0, 125, 200, 165}));
  for (const float bottom : {146, 130}) ASSERT_TRUE(Tag(kTagAsParagraph, {25, bottom, 200, bottom + 16}));
  EXPECT_EQ(Outline(), "P(Peel them. ) P(Cook them.)");
}

TEST_F(OrderEdits, APictureBelowAListIsInNoneOfItsItems) {
  const std::string list = "L(LI(LBody(1.\\040Peel)) LI(LBody(2.\\040Cook)))";
  // In line with the texts of the items.
  Open(test::OutlinedPdf(list, "",
                         "q 60 0 0 40 26 120 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n"
                         "BT /F 12 Tf 26 106 Td (Figure 1: Soup) Tj ET\n"));
  const std::string before = Outline();
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, {20, 100, 200, 162}));
  EXPECT_EQ(Outline(), before + " Figure() Caption(Figure 1: Soup)");
}

TEST_F(OrderEdits, APictureHeardBehindAListGoesIntoItsStepWithItsCaption) {
  const std::string picture = "q 60 0 0 40 30 100 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n";
  const FloatRect figure = {10, 95, 200, 142}, caption = {0, 82, 200, 97}, both = {0, 82, 200, 142};
  const std::vector<std::pair<uint32_t, FloatRect>> ways[] = {
      {{kTagAsFigureWithCaption, both}},
      {{kTagAsFigure, figure}},
      {{kTagAsArtifact, both}, {kTagAsFigure, figure}, {kTagAsFigureWithCaption, caption}}};
  for (const auto& way : ways) {
    Open(TaggedPdf({{Marked("P", 0, Text("1. Peel", 150)) + Marked("P", 1, Text("2. Cook", 50)) +
                         Marked("Figure", 2, picture) + Marked("Caption", 3, Text("A peeler", 86)),
                     {"P", "P", "Figure", "Caption"}}}));
    const auto tree = FindTagTree(document_->Pdf());
    const auto all = tree->GetRoot()->GetChild(0);
    const auto list = tree->CreateNode({{all, nullptr, nullptr}, u"", u"L"});
    for (int i = 0; i < 2; ++i) {
      const auto item = tree->CreateNode({{list, list->GetLastChild(), nullptr}, u"", u"LI"});
      ASSERT_TRUE(tree->MoveNode(all->GetChild(1), item, nullptr));
    }
    for (const auto& [type, rect] : way) ASSERT_TRUE(Tag(type, rect));
    EXPECT_EQ(Outline(), "L(LI(P(1. Peel) Figure() Caption(A peeler)) LI(P(2. Cook)))");
    TearDown();
  }
}

TEST_F(OrderEdits, ASignComesBackIntoItsSentence) {
  const std::string sign = "q 10 0 0 10 44 130 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n";
  const std::string rest = "BT /F 12 Tf 57 130 Td (twice) Tj ET\n";
  Open(TaggedPdf({{Marked("P", 0, Text("press", 130)) + Marked("P", 1, rest) + "/Artifact BMC " + sign + "EMC\n" +
                       Marked("P", 2, Text("next", 80)),
                   {"P", "P", "P"}}}));
  ASSERT_TRUE(Tag(kTagAsParagraph, {0, 125, 200, 145}));
  for (const uint32_t type : {kTagAsArtifact, kTagAsFigure}) ASSERT_TRUE(Tag(type, {42, 128, 56, 142}));
  EXPECT_EQ(std::regex_replace(Outline(), std::regex(" +"), " "), "P(press Figure() twice) P(next)");
}

TEST_F(OrderEdits, WhatABoxIsDrawnAroundComesBackIntoItsGroupAndNothingElse) {
  const FloatRect first = test::GetOutlineLines(1, 1), last = test::GetOutlineLines(2, 2);
  const std::string box = "5 " + std::to_string(last.bottom) + " 150 " + std::to_string(first.top - last.bottom);
  const std::string outline = "P(a) Sect(P(b) P(c)) P(d) P(e)";
  for (int line = 1; line <= 3; ++line) {
    Open(test::OutlinedPdf(outline, "", box + " re S\n"));
    for (const uint32_t type : {kTagAsArtifact, kTagAsParagraph})
      ASSERT_TRUE(Tag(type, test::GetOutlineLines(line, line)));
    EXPECT_EQ(Outline(), outline) << line;
    TearDown();
  }
}

TEST_F(OrderEdits, ARowThatLacksACellTellsOfNoColumn) {
  const std::string rows = "Table(TR(TD(1) TD(2) TD(3) TD(4)) TR(TD(a) TD(b) TD(c) TD(d)) ";
  Open(test::OutlinedPdf(rows + "TR(TD(e) TD(_) TD(f) TD(g)))"));
  const auto tree = FindTagTree(document_->Pdf());
  tree->DeleteNode(tree->GetRoot()->GetChild(0)->GetChild(0)->GetChild(2)->GetChild(1), /*recordUndo=*/true);
  for (const uint32_t type : {kTagAsArtifact, kTagAsParagraph}) ASSERT_TRUE(Tag(type, test::GetOutlineLines(1, 1)));
  EXPECT_EQ(Outline(), rows + "TR(TD(e) TD(f) TD(g)))");
}

TEST_F(OrderEdits, TheDocumentIsNoGroupOfABoxAtItsBegin) {
  const std::string banner = "5 " + std::to_string(test::GetOutlineLines(0, 0).bottom) + " 150 40 re S\n";
  Open(test::OutlinedPdf("P(a) P(b) P(c)", "", banner));
  ASSERT_TRUE(Tag(kTagAsArtifact, test::GetOutlineLines(1, 2)));
  for (int line = 1; line <= 2; ++line) ASSERT_TRUE(Tag(kTagAsParagraph, test::GetOutlineLines(line, line)));
  EXPECT_EQ(Outline(), "P(a) P(b) P(c)");
}

TEST_F(OrderEdits, ATextIsHeardBehindTheOneAboveWhereverThePictureBetweenIsTagged) {
  const std::string image = "q 40 0 0 40 20 110 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n";
  Open(TaggedPdf({{Marked("Figure", 0, image) + Marked("P", 1, Text("a", 170)) + Text("note", 20), {"Figure", "P"}}}));
  ASSERT_TRUE(Tag(kTagAsNote, {0, 10, 200, 40}));
  EXPECT_EQ(Outline(), "Figure() P(a) Note(note)");
  TearDown();

  // Word processors put those of the first page in front of the whole document.
  Open(TaggedPdf({{Marked("Figure", 0, image) + Marked("P", 1, Text("a", 170)) + Marked("P", 2, Text("b", 95)),
                   {"Figure", "P", "P"}}}));
  const auto tree = FindTagTree(document_->Pdf());
  ASSERT_TRUE(tree->MoveNode(tree->GetRoot()->GetChild(0)->GetChild(0), tree->GetRoot(), nullptr));
  for (const FloatRect& line : {FloatRect{0, 160, 200, 190}, {0, 90, 200, 108}})
    for (const uint32_t type : {kTagAsArtifact, kTagAsParagraph}) ASSERT_TRUE(Tag(type, line));
  EXPECT_EQ(tree->GetRoot()->GetChildCount(), 2);
  EXPECT_EQ(tree->GetRoot()->GetChild(1)->GetChildCount(), 2);
  TearDown();

  const std::string sign = "q 10 0 0 10 34 130 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n";
  const std::string sentence = Text("see", 130) + "BT /F 12 Tf 47 130 Td (there) Tj ET\n";
  Open(TaggedPdf({{Marked("Figure", 0, sign) + Marked("P", 1, sentence), {"Figure", "P"}}}));
  const auto ofSign = FindTagTree(document_->Pdf());
  ASSERT_TRUE(ofSign->MoveNode(ofSign->GetRoot()->GetChild(0)->GetChild(0), ofSign->GetRoot(), nullptr));
  ASSERT_TRUE(Tag(kTagAsHeading2, kPage));
  EXPECT_EQ(Outline(), "H2(see Figure() there)");
}

TEST_F(OrderEdits, WordsOfAParagraphAreHeardInTheirPlaceWhateverTheyWereBefore) {
  const std::string end = "BT /F 12 Tf 110 115 Td (at ten) Tj ET\n";
  const std::string text =
      Text("The wheel turns", 130) + Text("on Saturdays and", 115) + end + Text("stands still", 100);
  for (const OrderTagType first : {kTagAsFigure, kTagAsArtifact}) {
    for (const auto& [line, outline] :
         {std::pair(FloatRect{8, 111, 160, 127}, "P(The wheel turns) P(on Saturdays and at ten) P(stands still)"),
          {{108, 111, 160, 127}, "P(The wheel turns on Saturdays and) P(at ten) P(stands still)"}}) {
      Open(TaggedPdf({{Marked("P", 0, text), {"P"}}}));
      for (const uint32_t type : {first, kTagAsParagraph}) ASSERT_TRUE(Tag(type, line));
      EXPECT_EQ(std::regex_replace(Outline(), std::regex(" \\)"), ")"), outline);
      TearDown();
    }
  }
}

TEST_F(OrderEdits, ACaptionStaysWithItsPictureWhereATextRunsAroundBoth) {
  const std::string image = "q 60 0 0 30 130 110 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n";
  const auto write = [](int x, int y, const std::string& text) {
    return "BT /F 12 Tf " + std::to_string(x) + " " + std::to_string(y) + " Td (" + text + ") Tj ET\n";
  };
  const std::string text = Text("Water runs over the", 130) + Text("wheel and back in", 115) +
                           Text("the stream at the", 98) + Text("old mill, where it rests now", 82);
  Open(
      TaggedPdf({{Marked("Figure", 0, image) + Marked("Caption", 1, write(130, 98, "The wheel")) + Marked("P", 2, text),
                  {"Figure", "Caption", "P"}}}));
  for (const uint32_t type : {kTagAsArtifact, kTagAsHeading2}) {
    ASSERT_TRUE(Tag(type, {8, 78, 152, 145})) << "The frame cuts the caption.";
    EXPECT_TRUE(Outline().starts_with("Figure() Caption(The wheel)")) << Outline();
  }
  for (const uint32_t type : {kTagAsArtifact, kTagAsFigureWithCaption}) ASSERT_TRUE(Tag(type, {128, 94, 200, 109}));
  EXPECT_TRUE(Outline().starts_with("Figure() Caption(The wheel)")) << Outline();
  TearDown();
  Open(Untagged(image + write(130, 98, "The wheel") + text));
  ASSERT_TRUE(Tag(kTagAsParagraph, {8, 78, 152, 145}));
  EXPECT_EQ(Outline(), "P(Water runs over the wheel and back in the stream at the old mill, where it rests now)");
}

TEST_F(OrderEdits, ATextStaysWithThePictureThatItHasBesideTheNextHeading) {
  const std::string beside = "BT /F 12 Tf 120 125 Td (Sun) Tj ET\n";
  Open(TaggedPdf(
      {{Marked("P", 0, Text("Text", 165)) + Marked("Figure", 1, beside) + Text("Head", 140), {"P", "Figure"}}}));
  const auto tree = FindTagTree(document_->Pdf());
  const auto text = tree->GetRoot()->GetChild(0)->GetChild(0);
  const auto frame = tree->CreateNode({{text, text->GetLastChild(), nullptr}, u"", u"Div"});
  ASSERT_TRUE(tree->MoveNode(GetNextSibling(text), frame, nullptr));
  ASSERT_TRUE(Tag(kTagAsHeading2, {5, 135, 60, 155}));
  EXPECT_EQ(Outline(), "P(Text Div(Figure(Sun))) H2(Head)");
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

TEST_F(OrderEdits, AHeadingStaysInItsPlaceWithADateThatWasHeardElsewhere) {
  Open(TaggedPdf({{Marked("P", 0, Text("May", 155)) + Marked("P", 1, Text("a", 180)) +
                       Marked("H3", 2, Text("Head", 140)) + Marked("P", 3, Text("b", 120)),
                   {"P", "P", "H3", "P"}}}));
  ASSERT_TRUE(Tag(kTagAsHeading2, {0, 135, 200, 170}));
  EXPECT_EQ(Outline(), "P(a) H2(May  Head) P(b)");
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

TEST_F(OrderEdits, WhatAFormPaintsIsHeardWhereItIsSeen) {
  const std::string picture = "q 20 0 0 20 20 150 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n";
  const struct {
    std::string content;
    /// Painted at half its size.
    std::string form;
    uint32_t type;
    std::string after;
  } kCases[] = {
      {"10 65 10 10 re f\n", "", kTagAsFigure, "Figure() P(two) Figure() P(three)"},
      {"/Fm Do\n", "20 130 20 20 re f\n", kTagAsFigure, "Figure() P(two) Figure() P(three)"},
      {"/Fm Do\n", "BT /F 12 Tf 22 138 Td (a) Tj ET\n", kTagAsParagraph, "Figure() P(two) P(a) P(three)"},
  };
  for (const auto& [content, form, type, after] : kCases) {
    Open(TaggedPdf(
        {{Marked("Figure", 0, picture) + Marked("P", 1, Text("two", 110)) + content + Marked("P", 2, Text("three", 30)),
          {"Figure", "P", "P"}}},
        form));
    for (const uint32_t next : std::vector<uint32_t>{type, kTagAsArtifact, type})
      ASSERT_TRUE(Tag(next, {5, 60, 30, 80}));
    EXPECT_EQ(Outline(), after) << form;
    TearDown();
  }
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
  for (const auto& [type, after] : {std::pair(kTagAsFigure, "P(a Figure())"), std::pair(kTagAsArtifact, "P(a)")}) {
    Open(test::OutlinedPdf("P(a " + figure + ")", "", picture));
    EXPECT_TRUE(Tag(type, {62, 22, 79, 38})) << "Whoever draws a frame just inside its edge means the picture.";
    EXPECT_EQ(Outline(), after);
    TearDown();
  }
  const std::string next = "Figure{/Alt (next) /Pg 4 0 R /A << /O /Layout /BBox [90 20 110 40] >>}()";
  Open(test::OutlinedPdf("P(" + figure + " " + next + ")", "", picture));
  EXPECT_TRUE(Tag(kTagAsFigure, {59, 19, 81, 41}));
  EXPECT_EQ(Outline(), "P(Figure() Figure())") << "It is heard in front of the one beside it.";
  for (const uint32_t type : {kTagAsHeading3, kTagAsFigure}) EXPECT_TRUE(Tag(type, {59, 19, 81, 41}));
  EXPECT_EQ(Outline(), "Figure() Figure()") << "It was no heading.";
  TearDown();
  Open(test::OutlinedPdf("P(a " + figure + ")", "", picture));
  EXPECT_TRUE(Order().ClearStructure(0));
  EXPECT_EQ(Outline(), "Figure()") << "Nothing that is cleared belongs to it.";
  TearDown();

  Open(test::OutlinedPdf("P(a " + figure + ")", "", "/Artifact BMC " + picture + "EMC\n"));
  EXPECT_TRUE(Order().ClearStructure(0));
  EXPECT_EQ(Outline(), "");
  EXPECT_TRUE(Tag(kTagAsFigure, {59, 19, 81, 41}));
  EXPECT_EQ(FindTagTree(document_->Pdf())->GetRoot()->GetChild(0)->GetChild(0)->GetText(kStructAlternateText), u"said");
}

TEST_F(OrderEdits, APictureAndItsCaptionAreHeardTogetherWhicheverOfThemIsTagged) {
  const std::string picture = "q 80 0 0 40 10 136 cm BI /W 2 /H 1 /BPC 8 /CS /G ID AB EI Q\n";
  const std::string described = "P(a) P(_ _ _) P(Figure{/Pg 4 0 R /A << /O /Layout /BBox [10 136 90 176] >>}()) ";
  Open(test::OutlinedPdf(described + "P(sun) P(_) P(b)", "", picture));
  for (const uint32_t type : {kTagAsArtifact, kTagAsHeading4}) ASSERT_TRUE(Tag(type, test::GetOutlineLines(4, 4)));
  EXPECT_EQ(Outline(), "P(a) P(_ _ _) P(Figure()) H4(sun ) P(b)");
  TearDown();
  Open(test::OutlinedPdf("P(Figure{/Pg 4 0 R /A << /O /Layout /BBox [10 190 90 199] >>}() sun) P(b)"));
  ASSERT_TRUE(Tag(kTagAsHeading4, test::GetOutlineLines(0, 0)));
  EXPECT_EQ(Outline(), "Figure() H4(sun) P(b)") << "They may share a paragraph.";
  TearDown();
  const std::string framed =
      "P(a) P(_ _ _) P(Div(P(Figure{/Pg 4 0 R /A << /O /Layout /BBox [10 136 90 176] >>}() sun)) _ _ _ b)";
  const struct {
    uint32_t type;
    FloatRect part;
    const char* expected;
  } kParts[] = {{kTagAsParagraph, test::GetOutlineLines(4, 4), "P(a) P(_ _ _) P(Div(Figure() P(sun"},
                {kTagAsFigure, {20, 135, 91, 177}, "P(a) P(_ _ _) P(Div(P(Figure() sun"}};
  for (const auto& [type, part, expected] : kParts) {
    Open(test::OutlinedPdf(framed, "", picture));
    for (const uint32_t each : {uint32_t{kTagAsArtifact}, type}) ASSERT_TRUE(Tag(each, part));
    EXPECT_TRUE(Outline().starts_with(expected)) << Outline();
    TearDown();
  }
  Open(test::OutlinedPdf("P(a) Figure(Caption(sun))", "", "q 1 0 0 1 0 -16 cm " + picture + "Q\n"));
  ASSERT_TRUE(Tag(kTagAsFigure, {5, 115, 95, 163}));
  EXPECT_EQ(Outline(), "P(a) Figure(Caption(sun) Figure())") << "Browsers leave a picture without a text out of it.";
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
      {"Table(TR(TD(@Widget) TD(a)) TR(TD(b) TD(@Widget)))", kTagAsForm, kPage,
       "Table(TR(TD(Form(@)) TD(Form(a))) TR(TD(Form(b)) TD(Form(@))))"},
      {"L(LI(LBody(a)) LI(LBody(b @Widget)))", kTagAsForm, lines(0, 2),
       "L(LI(LBody(Form(a))) LI(LBody(Form(b) Form(@))))"},
      {"P(Name @Widget _) P(b)", kTagAsHeading2, lines(2, 2), "P(Name @ _) H2(b)"},
      {"P(Name) Form(@Widget) P(@Widget)", kTagAsHeading2, kPage, "H2(Name) Form(@) Form(@)"},
      {"Table(TR(TD(Name) TD(@Widget) TD(Town) TD(@Widget)))", kTagAsParagraph, kPage, "P(Name Form(@) Town Form(@))"},
      {"P(Name @Widget _) P(b)", kTagAsParagraph, lines(0, 0), "P(Name Form(@) _) P(b)"},
      {"L(LI(Lbl(1) LBody(P(Name @Widget _)))) P(b)", kTagAsParagraph, lines(0, 1), "P(1  Name Form(@) _) P(b)"},
      {"Table(TR(TD(a) TD(Form(@Widget))))", kTagAsCell, {50, 0, 200, 200}, "Table(TR(TD(a) TD(Form(@))))"},
      {"Table(TR(TD(a) TD(b Form(@Widget))))", kTagAsCell, {50, 0, 200, 200}, "Table(TR(TD(a) TD(b Form(@))))"},
      {"Table(TR(TD(a) TD(H2(b Form(@Widget)))))", kTagAsCell, {50, 0, 200, 200}, "Table(TR(TD(a) TD(P(b Form(@)))))"},
      {"P(a) Annot(@Underline) Annot(@Popup)", kTagAsHeading2, kPage, "H2(a) Annot(@) Annot(@)"},
      {"Annot(@Text @Popup) P(a)", kTagAsHeading2, kPage, "H2(a) Annot(@ @)"},
      {"P(see Link(@Link here) now)", kTagAsHeading2, kPage, "H2(see  Link(@ here ) now)"},
      {"P(Link(@Link) here)", kTagAsHeading2, kPage, "H2(Link(@ here))"},
      {"Link(Figure(a) @Link)", kTagAsHeading2, kPage, "H2(Link(a @))"},
      {"TD(Link(@Link a))", kTagAsParagraph, kPage, "P(Link(@ a))"},
      {"P(b) P(Name Form(@Widget))", kTagAsTable, lines(2, 2), "P(b) P(Name Form(@))"},
      {"Table(TR(TH(a) TH(b)) TR(TD(Name) TD(Form(@Widget))))",
       kTagAsTable,
       {50, 155, 95, 172},
       "Table(TR(TH(a) TH(b)) TR(TD(Name) TD(Form(@))))"},
      {"P(a) Annot(@Widget)", kTagAsTable, kPage, "Table(TR(TD(a)) TR(TD(Form(@))))"},
      {"Table(TR(TD(Name) TD(Town)) TR(TD(@Widget) TD(@Widget)))", kTagAsTable, kPage,
       "Table(TR(TH(Name) TH(Town)) TR(TD(Form(@)) TD(Form(@))))"},
      {"P(NonStruct(a) Span(b)) P(c)", kTagAsHeading2, lines(1, 1), "P(NonStruct(a)) H2(b) P(c)"},
      {"P(a Span(b c) d)", kTagAsHeading2, lines(1, 1), "P(a) H2(b) P(Span(c ) d)"},
      {"Sect(Code(a b c))", kTagAsHeading2, lines(1, 1), "Sect(Code(a) H2(b) Code(c))"},
      {"Sect(Span(_ a b))", kTagAsHeading2, lines(1, 1), "Sect(H2(a) Span(_ b))"},
      {"P(Table(TR(TD(a) TD(b) TD(c))) d)",
       kTagAsHeading2,
       {50, 175, 200, 200},
       "P(Table(TR(TD(a) TD() TD()))) H2(b c) P(d)"},
      {"Table(TR(TD(a) TD(P(b)) TD(c)))", kTagAsHeading2, {50, 0, 95, 200}, "Table(TR(TD(a) TD(H2(b)) TD(c)))"},
      {"Table(TR(TD(Name) TD(@Widget)))", kTagAsParagraph, {0, 0, 50, 200}, "Table(TR(TD(P(Name)) TD(@)))"},
      {"Table(TR(TD(a) TD(b)) TR(TD(Name) TD(Form(@Widget))))", kTagAsParagraph, lines(1, 1),
       "Table(TR(TD(a) TD(b)) TR(TD(P(Name)) TD(Form(@))))"},
      {"Note(P(a)) P(b)", kTagAsParagraph, lines(0, 0), "P(a) P(b)"},
      {"P(a Note(b) c)", kTagAsParagraph, lines(1, 1), "P(a) P(b) P(c)"},
      {"H1(a Note(P(b))) P(c)", kTagAsHeading2, lines(0, 0), "H2(a) Note(P(b)) P(c)"},
      {"H1(a Figure(b) c) P(d)", kTagAsHeading2, lines(0, 0), "H2(a) H1(Figure(b) c) P(d)"},
      {"Note(P(a) P(b)) P(c)", kTagAsNote, lines(0, 1), "Note(a b) P(c)"},
      {"P(_ a b)", kTagAsHeading2, lines(1, 1), "H2(a) P(_ b)"},
      {"P(a) Link(@Link) P(b)", kTagAsParagraph, kPage, "P(a  Link(@ b))"},
      {"P(a b c)", kTagAsFigure, lines(1, 1), "P(a) Figure(b) P(c)"},
      {"P(a b c)", kTagAsTable, lines(1, 1), "P(a) Table(TR(TD(b))) P(c)"},
      {"P(a Code(b) c)", kTagAsReference, lines(1, 1), "P(a  Reference(b ) c)"},
      {"P(a Code(NonStruct(b)) NonStruct(c))", kTagAsReference, lines(1, 1), "P(a  Reference(b ) NonStruct(c))"},
      {"P(a Code(b c))", kTagAsReference, lines(2, 2), "P(a  Code(b  Reference(c)))"},
      {"P(NonStruct(a b))", kTagAsNote, lines(1, 1), "P(NonStruct(a Note(b)))"},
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
      {"Table(TR(TD(a) TD(b)) TR(TD(c) TD()) TR(TD(e) TD(f)))", kTagAsHeading2, lines(1, 1),
       "Table(TR(TD(a) TD(b)) TR(TD(H2(c)) TD()) TR(TD(e) TD(f)))"},
      {"Table(TR(TD(a) TD()) TR(TD(c) TD(d)))", kTagAsHeading2, lines(0, 0), "H2(a) Table(TR(TD(c) TD(d)))"},
      {"L(LI(Lbl(1) LBody(one)))", kTagAsHeading2, lines(0, 0), "L(LI(LBody(H2(1) one)))"},
      {"P(a) P(_)", kTagAsArtifact, lines(1, 1), "P(a)"},
      {"P(a Figure{/Alt (Box)}()) P(b)", kTagAsHeading2, lines(0, 0), "H2(a) Figure() P(b)"},
      {"P(a Figure{/Alt (Box)}()) P(b)", kTagAsArtifact, lines(0, 0), "Figure() P(b)"},
      {"Table(TR(TD(a) TD(P(Figure{/Alt (Box)}() b))))", kTagAsTable, kPage, "Table(TR(TD(a) TD(b))) Figure()"},
      {"L(LI(LBody(a)) LI(LBody(b)))", kTagAsHeading2, lines(1, 1), "L(LI(LBody(a)) LI(LBody(H2(b))))"},
      {"L(LI(LBody(P(a) P(b)))) P(c)", kTagAsHeading2, lines(1, 2), "L(LI(LBody(P(a)))) H2(b c)"},
      {"L(LI(P(a)) LI(P(b)))", kTagAsHeading2, lines(1, 1), "L(LI(P(a)) LI(LBody(H2(b))))"},
      {"Table(TR(TD(a) TD(P(b)) TD(c)))", kTagAsFigure, {50, 0, 95, 200}, "Table(TR(TD(a) TD(Figure(b)) TD(c)))"},
      {"Table(TR(TD(a) TD(b) TD(c)))", kTagAsFormula, {50, 0, 95, 200}, "Table(TR(TD(a) TD(Formula(b)) TD(c)))"},
      {"P(a) L(LI(Lbl(1) LBody(one)))", kTagAsHeading2, lines(1, 2), "P(a) H2(1 one)"},
      {"L(LI(LBody(a L(LI(b) LI(c)))))", kTagAsParagraph, lines(1, 2), "L(LI(LBody(a P(b c))))"},
      // Word processors anchor a text box in a paragraph.
      {"P(a Div(P(b) L(LI(LBody(c)) LI(LBody(d)))))", kTagAsHeading2, lines(1, 1),
       "P(a Div(H2(b) L(LI(LBody(c)) LI(LBody(d)))))"},
      {"P(a Div(Formula(b c)))", kTagAsFigure, lines(1, 1), "P(a Div(Figure(b) Formula(c)))"},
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

TEST_F(OrderEdits, ACaptionIsOneAgainWhoseLinesWereCutByANarrowFrame) {
  Open(test::OutlinedPdf("P(A\\040wide\\040hill in\\040summer) P(x)"));
  FloatRect lines = test::GetOutlineLines(0, 1);
  for (const float right : {30, 200}) {
    lines.right = right;
    ASSERT_TRUE(Tag(kTagAsFigureWithCaption, lines));
  }
  EXPECT_EQ(Outline(), "Caption(A wide  hill  in  summer) P(x)");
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
       "Table(" + row + " TR(TD(a) TD(b) TD(c)))"},
      {"Table(TR(TD(a) TH(b) TD(c)) " + row + ")",
       kTagAsCell,
       {50, 175, 95, 200},
       "Table(TR(TD(a) TH(b) TD(c)) " + row + ")"},
      {"Table(" + row + " TR(TD(a) TD(Figure(b)) TD()))",
       kTagAsFigure,
       {50, 155, 95, 172},
       "Table(" + row + " TR(TD(a) TD(Figure(b)) TD()))"},
      {"Table(" + row + " TR(TD(a) TD(b) TD(c)) " + row + ")", kTagAsParagraph, test::GetOutlineLines(1, 1),
       "Table(" + row + " TR(TD(a) TD(b) TD(c)) " + row + ")"},
      {"Table(" + row + " TR(TD(a) TD() TD(c)) " + row + ")", kTagAsTable, test::GetOutlineLines(1, 1),
       "Table(" + row + " TR(TD(a) TD() TD(c)) " + row + ")"},
      {"Table(" + row + " TR(TD(a) TD(b) TD(c)) | " + row + ")", kTagAsCell, test::GetOutlineLines(1, 1),
       "Table(" + row + " TR(TD(a) TD(b) TD(c)) " + row + ")"},
      {"Table(" + row + " TR(TD(a) TD() TD(c)) " + row + ")",
       kTagAsCell,
       {95, 0, 200, 200},
       "Table(" + row + " TR(TD(a) TD() TD(c)) " + row + ")"},
      {"Table(" + row + " TR(TD(a) TD(b) TD()) " + row + ")",
       kTagAsTable,
       {50, 0, 95, 200},
       "Table(" + row + " TR(TD(a) TD(b) TD()) " + row + ")"},
      {"Table(Caption(x) TR(TH(a) TH(b) TH(c)) " + row + ")", kTagAsParagraph, test::GetOutlineLines(1, 1),
       "Table(Caption(x) TR(TH(a) TH(b) TH(c)) " + row + ")"},
      {"Table(TR(TD{/A << /O /Table /RowSpan 2 >>}(g) TD(b)) TR(TD(c)) " + row + ")", kTagAsHeading2,
       test::GetOutlineLines(1, 1), "Table(TR(TD(g) TD(b)) TR(TD(H2(c))) " + row + ")"},
      {"Table(TR(TH{/A << /O /Table /RowSpan 2 >>}(a) TH{/A << /O /Table /ColSpan 2 >>}(b)) TR(TH(c) TH(d)))",
       kTagAsCell,
       {50, 175, 95, 200},
       "Table(TR(TH(a) TH(b)) TR(TH(c) TH(d)))"},
      {"Table(" + row + " TR(TD(a) TD(b Form(@Widget))))",
       kTagAsCell,
       {50, 155, 60, 172},
       "Table(" + row + " TR(TD(a) TD(b Form(@))))"},
      {"TOC(TOCI(1.\\040a) TOCI(2.\\040b) TOCI(3.\\040c))", kTagAsParagraph, test::GetOutlineLines(1, 1),
       "TOC(TOCI(1. a) TOCI(P(2. b)) TOCI(3. c))"},
      {"P(a) L(LI(LBody(1.\\040b)) LI(LBody(2.\\040c)))", kTagAsParagraph, test::GetOutlineLines(1, 1),
       "P(a) L(LI(LBody(P(1. b))) LI(LBody(2. c)))"},
      {"L(LI(LBody(1.\\040a)) LI(LBody(2.\\040b)) LI(LBody(3.\\040c)))", kTagAsParagraph, test::GetOutlineLines(1, 1),
       "L(LI(LBody(1. a)) LI(LBody(P(2. b))) LI(LBody(3. c)))"},
      {"Table(" + row + " TR(TD(a) TD(b) TD(c)))",
       kTagAsFormula,
       {50, 155, 95, 172},
       "Table(" + row + " TR(TD(a) TD(Formula(b)) TD(c)))"},
      {"L(LI(LBody(1.\\040a)) LI(LBody(_ _ Head)) LI(LBody(2.\\040b)))",
       kTagAsHeading2,
       {0, 134, 200, 148},
       "L(LI(LBody(1. a))) H2(Head) L(LI(LBody(2. b)))"},
      {"Table(TR(TD(Day) TD(Come) TD(Transport)) TR(TD(a) TD(Form(@Widget)) TD(Form(@Widget))))",
       kTagAsForm,
       {95, 155, 200, 172},
       "Table(TR(TD(Day) TD(Come) TD(Transport)) TR(TD(a) TD(Form(@)) TD(Form(@))))"},
      {"Table(TR(TD(Day) TD(Come) TD(Transport)) TR(TD(a) TD(Form(@Widget)) TD(Form(@Widget))))",
       kTagAsForm,
       {45, 155, 200, 200},
       "Table(TR(TD(Day) TD(Come) TD(Transport)) TR(TD(a) TD(Form(@)) TD(Form(@))))"},
      {"Table(" + row + " TR(TD(Ann) TD(Form(@Widget)) TD(Form(@Widget))))", kTagAsTable, test::GetOutlineLines(1, 1),
       "Table(" + row + " TR(TD(Ann) TD(Form(@)) TD(Form(@))))"},
      {"Table(" + row + " " + row + " TR(TD(a) TD(b) TD(c)))", kTagAsCell, test::GetOutlineLines(2, 2),
       "Table(" + row + " " + row + " TR(TD(a) TD(b) TD(c)))"},
  };
  for (const auto& [before, type, band, after] : kCases) {
    Open(test::OutlinedPdf(before));
    ASSERT_TRUE(Tag(kTagAsArtifact, band));
    EXPECT_NE(Outline(), after);
    ASSERT_TRUE(Tag(type, band));
    EXPECT_EQ(Outline(), after);
    TearDown();
  }
  const std::string overPages = "Table(" + row + " | TR(TD(a) TD(b) TD(c)))";
  Open(test::OutlinedPdf(overPages));
  for (const uint32_t type : {kTagAsArtifact, kTagAsParagraph}) ASSERT_TRUE(Tag(type, {0, 175, 45, 200}, 1));
  EXPECT_EQ(Outline(), "Table(" + row + " TR(TD(a) TD(b) TD(c)))") << "Another page tells where its column is.";
  TearDown();
  Open(test::OutlinedPdf("P(a | b)", "", "BT /F 12 Tf 10 130 Td (note) Tj ET\n"));
  ASSERT_TRUE(Tag(kTagAsParagraph, {0, 120, 200, 150}));
  EXPECT_EQ(Outline(), "P(a b) P(note)") << "A text that goes on over the page stays whole.";
  TearDown();
  Open(test::OutlinedPdf(list, "", "BT /F 12 Tf 0 130 Td (behind) Tj ET\n"));
  ASSERT_TRUE(Tag(kTagAsParagraph, {0, 120, 200, 150}));
  EXPECT_EQ(Outline(), list + " P(behind)") << "It begins further out than the items.";
  TearDown();
  std::string columns = test::OutlinedPdf(
      "L(LI(LBody(1.\\040milk)) LI(LBody(2.\\040honey)) LI(LBody(3.\\040a\\040cup))) H2(Head) P(Warm\\040the\\040milk "
      "and\\040add\\040the\\040honey)");
  for (const auto& [below, beside] :
       {std::pair("10 138 Td", "99 189 Td"), {"10 124 Td", "99 173 Td"}, {"10 110 Td", "99 161 Td"}})
    columns.replace(columns.find(below), 9, beside);
  Open(columns);
  const std::string outline = Outline();
  for (const uint32_t type : {kTagAsArtifact, kTagAsHeading2}) ASSERT_TRUE(Tag(type, {95, 185, 200, 199}));
  EXPECT_EQ(Outline(), outline) << "It stands higher than the item before it.";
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

TEST_F(OrderEdits, TheNumberOfALineLeavesItsTextInPlace) {
  std::string numbers, lines;
  for (int i = 1; i <= 10; ++i) {
    const std::string height = std::to_string(190 - 12 * i);
    if (i % 5 == 0) numbers += "BT /F 6 Tf 10 " + height + " Td (" + std::to_string(i) + ") Tj ET\n";
    lines += "BT /F 6 Tf 30 " + height + " Td (the board shall meet four times in each year and) Tj ET\n";
  }
  Open(Untagged(numbers + lines));
  ASSERT_TRUE(Tag(kTagAsHeading1, {25, 170, 200, 190}));
  ASSERT_TRUE(Tag(kTagAsParagraph, {0, 66, 200, 88}));
  EXPECT_TRUE(Outline().starts_with("H1(")) << Outline();
}

TEST_F(OrderEdits, TheTextOfAnItemComesBackBehindItsLabel) {
  std::string list = test::OutlinedPdf(
      "L(LI(Lbl(1.) LBody(bring L(LI(Lbl(a.) LBody(milk)) LI(Lbl(b.) LBody(honey))))) LI(Lbl(2.) LBody(stir)))");
  for (const auto& [below, beside] : {std::pair("10 166 Td", "30 180 Td"),
                                      {"10 152 Td", "30 166 Td"},
                                      {"10 138 Td", "50 166 Td"},
                                      {"10 124 Td", "30 152 Td"},
                                      {"10 110 Td", "50 152 Td"},
                                      {"10 96 Td", "10 138 Td"},
                                      {"10 82 Td", "30 138 Td"}})
    list.replace(list.find(below), std::string(below).size(), beside);
  for (const float height : {166, 152, 138}) {
    Open(list);
    const std::string before = Outline();
    const FloatRect text = {height == 138 ? 28.F : 48.F, height - 3, 200, height + 10};
    for (const uint32_t type : {kTagAsArtifact, kTagAsParagraph}) ASSERT_TRUE(Tag(type, text));
    EXPECT_EQ(std::regex_replace(Outline(), std::regex("P\\((\\w+)\\)"), "$1"), before);
    TearDown();
  }
}

TEST_F(OrderEdits, ATextIsInNoTableThatOnlyThePictureBesideItReachesTo) {
  const std::string table = "Table(TR(TD(a) TD(b) TD(c)) TR(TD(d) TD(e) TD(f)))";
  Open(test::OutlinedPdf("P(one) P(two) P(three) " + table, "",
                         "q 40 0 0 58 100 136 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n"));
  for (const uint32_t type : {kTagAsArtifact, kTagAsParagraph}) ASSERT_TRUE(Tag(type, {0, 160, 200, 200}));
  EXPECT_TRUE(Outline().ends_with(table)) << Outline();
}

TEST_F(OrderEdits, ColumnsOfTextAroundATableAreInNoneOfItsCells) {
  std::string page = test::OutlinedPdf("P(left) P(right) Table(TR(TD(a) TD(b)) TR(TD(c) TD(d)) TR(TD(e) TD(f)))");
  for (const auto& [above, beside] : {std::pair("10 180 Td", "0 138 Td"), {"10 166 Td", "160 138 Td"}})
    page.replace(page.find(above), std::string(above).size(), beside);
  Open(page);
  const std::string before = Outline();
  for (const uint32_t type : {kTagAsArtifact, kTagAsParagraph}) ASSERT_TRUE(Tag(type, {0, 134, 200, 149}));
  EXPECT_EQ(Outline(), before);
}

TEST_F(OrderEdits, RowsAndCellsThatBecameATextReturnToTheirTable) {
  const std::string row = "TR(TD(1) TD(2) TD(3))", table = "Table(" + row + " TR(TD(a) TD(b) TD(c)) " + row + ")";
  for (const FloatRect& band :
       {test::GetOutlineLines(1, 1), test::GetOutlineLines(2, 2), FloatRect{50, 155, 200, 172}}) {
    for (const uint32_t mistake : {kTagAsParagraph, kTagAsHeading2, kTagAsFigure}) {
      for (const uint32_t type : {kTagAsTable, kTagAsCell}) {
        Open(test::OutlinedPdf(table));
        ASSERT_TRUE(Tag(mistake, band));
        EXPECT_NE(Outline(), table);
        ASSERT_TRUE(Tag(type, band));
        EXPECT_EQ(Outline(), table) << mistake << ' ' << type;
        TearDown();
      }
    }
  }
  // A cell above has its border where the frame begins.
  const FloatRect band = test::GetOutlineLines(1, 1);
  const std::string border = "1) Tj ET 9 " + std::to_string(static_cast<int>(band.top) - 1) + " 99 1 re f BT (",
                    word(border.size(), 'w');
  std::string page = test::OutlinedPdf("Table(TR(TD(" + word + ") TD(2) TD(3)) TR(TD(a) TD(b) TD(c)) " + row + ")");
  page.replace(page.find("(" + word + ") Tj") + 1, word.size(), border);
  Open(page);
  for (const uint32_t type : {kTagAsParagraph, kTagAsCell}) ASSERT_TRUE(Tag(type, band));
  EXPECT_EQ(Outline(), table);
  TearDown();
  Open(test::OutlinedPdf("Table(" + row + " " + row + ") P(a b)"));
  ASSERT_TRUE(Tag(kTagAsTable, test::GetOutlineLines(2, 3)));
  EXPECT_EQ(Outline(), "Table(" + row + " " + row + ") Table(TR(TD(a)) TR(TD(b)))")
      << "A text below is none of its rows.";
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

TEST_F(OrderEdits, AFieldIsHeardWithTheOnlyTextThatItIsFramedWith) {
  for (const bool isNameNearer : {false, true}) {
    const std::string column = isNameNearer ? "106" : "101";
    Open(FormPdf(
        Text("Name", 160) + Text("Town", 130) + "BT /F 10 Tf 30 TL " + column + " 145 Td (mine) Tj T* (other) Tj ET\n",
        {{10, 144, 100, 156}, {10, 114, 100, 126}}, "Tx"));
    for (const FloatRect& text : {FloatRect{5, 142, 100, 180}, {5, 112, 100, 143}, {100.5, 110, 190, 157}})
      ASSERT_TRUE(Tag(kTagAsParagraph, text));
    ASSERT_TRUE(Tag(kTagAsParagraph, {5, 142, 190, 157}));
    EXPECT_EQ(Outline(), isNameNearer ? "P(Name Form(@)) P(Town Form(@)) P(mine ) P(other)"
                                      : "P(Name) P(Town Form(@)) P(mine  Form(@)) P(other)");
    TearDown();
  }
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

  Open(FormPdf("BT /F 10 Tf 10 122 Td (Name) Tj 95 0 Td (Town) Tj ET\n", {{10, 98, 90, 118}, {105, 98, 190, 118}},
               "Tx"));
  ASSERT_TRUE(Tag(kTagAsParagraph, {0, 90, 200, 140}));
  for (const uint32_t type : {kTagAsArtifact, kTagAsParagraph}) ASSERT_TRUE(Tag(type, {5, 119, 195, 133}));
  EXPECT_EQ(Outline(), "P(Name Form(@) Town Form(@))");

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

TEST_F(OrderEdits, APrintedFieldStaysWithoutItsLabel) {
  Open(TaggedPdf({{Marked("P", 0, Text("Name", 130)) + Marked("Form", 1, "60 125 60 20 re S\n"), {"P", "Form"}}}));
  ASSERT_TRUE(Tag(kTagAsArtifact, {0, 120, 55, 150}));
  EXPECT_EQ(Outline(), "Form()");
}

TEST_F(OrderEdits, FieldsOfACellStayBetweenItsWords) {
  Open(FormPdf(Text("How?", 130) + "BT /F 10 Tf 82 130 Td (bus) Tj 50 0 Td (car) Tj ET\n" + Text("Who?", 100) +
                   "BT /F 10 Tf 82 100 Td (me) Tj 50 0 Td (you) Tj ET\n",
               {{70, 129, 79, 138}, {120, 129, 129, 138}, {70, 99, 79, 108}, {120, 99, 129, 108}}, "Btn"));
  ASSERT_TRUE(Tag(kTagAsTable, kPage));
  EXPECT_EQ(std::regex_replace(Outline(), std::regex("T[RDH]|Table|Form|[() ]"), ""), "How?@bus@carWho?@me@you")
      << Outline();
}

TEST_F(OrderEdits, ALabelStaysInItsTableWhereItsFieldIsTaggedElsewhere) {
  const std::string last = "TR(TD(b) TD(c) TD(d))";
  const struct {
    uint32_t type;
    FloatRect frame;
    std::string after;
  } cases[] = {{kTagAsHeading2, {0, 175, 50, 200}, "Table(TR(TD(H2(a)) TD()) " + last + ")"},
               {kTagAsTable, test::GetOutlineLines(1, 1), "Table(TR(TD(a) TD())) Table(" + last + ")"}};
  for (const auto& [type, frame, after] : cases) {
    Open(test::OutlinedPdf("Table(TR(TD(a) TD(Form(@Widget))) " + last + ") P(e)"));
    const auto tree = FindTagTree(document_->Pdf());
    const auto all = tree->GetRoot()->GetChild(0);
    tree->MoveNode(all->GetChild(0)->GetChild(0)->GetChild(1)->GetChild(0), all, all->GetLastChild());
    ASSERT_EQ(Outline(), "Table(TR(TD(a) TD()) " + last + ") P(e) Form(@)");
    ASSERT_TRUE(Tag(type, frame));
    EXPECT_EQ(Outline(), after + " P(e) Form(@)");
    TearDown();
  }
}

TEST_F(OrderEdits, TheLabelOfACheckBoxComesToTheLineThatItStandsIn) {
  const std::string line = "BT /F 10 Tf 60 100 Td (to the rules) Tj ET\n",
                    label = "BT /F 10 Tf 20 100 Td (I agree) Tj ET\n";
  Open(TaggedPdf(
      {{Marked("P", 0, line) + Marked("P", 1, Text("end", 50)) + Marked("Form", 2, label), {"P", "P", "Form"}}}));
  ASSERT_TRUE(Tag(kTagAsParagraph, {0, 90, 200, 120}));
  EXPECT_EQ(Outline(), "P(I agree  to the rules) P(end)") << "Word processors have it at the end of the document.";
}

TEST_F(OrderEdits, ABorderPrintedAroundAFieldIsNoElement) {
  Open(FormPdf("20 98 12 12 re S\nBT /F 10 Tf 36 100 Td (bus) Tj ET\n", {{21, 99, 31, 109}}, "Btn"));
  ASSERT_TRUE(Tag(kTagAsParagraph, {0, 90, 200, 120}));
  for (const uint32_t type : {kTagAsForm, kTagAsParagraph}) {
    ASSERT_TRUE(Tag(type, {17, 95, 34, 113}));
    EXPECT_EQ(Outline(), "P(Form(@) bus)");
  }
}

TEST_F(OrderEdits, ACaptionThatBecomesTextStaysBehindItsPicture) {
  Open(TaggedPdf(
      {{Marked("Figure", 0, "100 120 80 60 re f\n") + Marked("Caption", 1, "BT /F 10 Tf 100 105 Td (sun) Tj ET\n") +
            Marked("P", 2, Text("beside", 150)),
        {"Figure", "Caption", "P"}}}));
  const auto tree = FindTagTree(document_->Pdf());
  const auto figure = tree->GetRoot()->GetChild(0)->GetChild(0);
  ASSERT_TRUE(tree->MoveNode(tree->GetRoot()->GetChild(0)->GetChild(1), figure, figure->GetLastChild()));
  ASSERT_TRUE(Tag(kTagAsParagraph, {95, 100, 190, 118}));
  EXPECT_EQ(Outline(), "Figure() P(sun) P(beside)");
}

TEST_F(OrderEdits, ABorderAroundAPictureLeavesNoFigureBehind) {
  // Browsers cut a photo to fit into its frame.
  const std::string photo = "q 20 140 40 40 re W n 20 90 40 120 re f Q\n";
  const std::string file = TaggedPdf({{Marked("Figure", 0, "5 100 100 90 re S\n") + Marked("Figure", 1, photo) +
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
  const std::string file =
      FormPdf("BT /F 10 Tf 22 100 Td (bus) Tj 50 0 Td (car) Tj ET\n", {{10, 99, 19, 108}, {60, 99, 69, 108}}, "Btn");
  const FloatRect words = {21, 96, 45, 112};
  for (const auto& types : std::vector<std::vector<uint32_t>>{
           {kTagAsParagraph}, {kTagAsHeading2}, {kTagAsTable}, {kTagAsForm}, {kTagAsArtifact, kTagAsNote}}) {
    Open(file);
    ASSERT_TRUE(Tag(kTagAsParagraph, kPage));
    for (const uint32_t type : types) ASSERT_TRUE(Tag(type, words));
    EXPECT_LT(Outline().find('@'), Outline().find("bus")) << Outline();
    TearDown();
  }
}

TEST_F(OrderEdits, ABoxThatComesBackStaysWithItsOwnWords) {
  const std::string file = FormPdf("BT /F 10 Tf 22 130 Td (cash) Tj 0 -18 Td (bank) Tj ET\n",
                                   {{10, 129, 19, 138}, {10, 111, 19, 120}}, "Btn");
  const FloatRect line = {8, 109, 60, 123}, box = {8, 109, 20, 123}, words = {21, 109, 60, 123};
  const struct {
    std::vector<std::pair<uint32_t, FloatRect>> steps;
    const char* expected;
  } cases[] = {
      {{{kTagAsForm, line}}, "P(Form(@) cash) Form(@) Form(bank)"},
      {{{kTagAsForm, box}, {kTagAsParagraph, words}}, "P(Form(@) cash) P(Form(@) bank)"},
      {{{kTagAsTable, line}, {kTagAsParagraph, line}}, "P(Form(@) cash) P(Form(@) bank)"},
      {{{kTagAsTable, line}, {kTagAsForm, line}}, "P(Form(@) cash) Form(@) Form(bank)"},
  };
  for (const auto& [steps, expected] : cases) {
    Open(file);
    ASSERT_TRUE(Tag(kTagAsParagraph, {0, 126, 200, 150}));
    ASSERT_TRUE(Tag(kTagAsParagraph, line));
    ASSERT_TRUE(Tag(kTagAsArtifact, line));
    for (const auto& [type, frame] : steps) ASSERT_TRUE(Tag(type, frame));
    EXPECT_EQ(Outline(), expected);
    TearDown();
  }
}

TEST_F(OrderEdits, FieldsComeBackIntoTheirCells) {
  const std::string rules = "8 105 184 60 re S 8 125 184 20 re S 48 105 50 60 re S\n";
  Open(FormPdf(rules + "BT /F 10 Tf 10 150 Td (Item) Tj 40 0 Td (Price) Tj 50 0 Td (Sum) Tj ET\n" +
                   "BT /F 10 Tf 10 130 Td (tea) Tj 40 0 Td (2) Tj -40 -20 Td (milk) Tj 40 0 Td (1) Tj ET\n",
               {{100, 127, 190, 143}, {100, 107, 190, 123}}, "Tx"));
  ASSERT_TRUE(Tag(kTagAsTable, kPage));
  for (const uint32_t type : {kTagAsArtifact, kTagAsForm}) ASSERT_TRUE(Tag(type, {98, 106, 191, 144}));
  EXPECT_EQ(Outline(),
            "Table(TR(TH(Item) TH(Price) TH(Sum)) TR(TH(tea) TD(2) TD(Form(@))) "
            "TR(TH(milk) TD(1) TD(Form(@))))");
}

TEST_F(OrderEdits, EachLabelThatBecomesAFormStaysBeforeItsField) {
  const std::string row = "BT /F 10 Tf 10 100 Td (Name) Tj 95 0 Td (Town) Tj ET\n";
  Open(FormPdf(row, {{40, 98, 90, 112}, {135, 98, 190, 112}}, "Tx"));
  for (const uint32_t type : {kTagAsParagraph, kTagAsForm}) ASSERT_TRUE(Tag(type, {0, 90, 200, 120}));
  EXPECT_EQ(Outline(), "Form(Name) Form(@) Form(Town) Form(@)");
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
      {"P(Span{/E (said)}(a))", kTagAsTable, "Table(TR(TD(Span(a))))"},
      {"Table(TR(TD{/ActualText (said)}(a) TD(b)))", kTagAsTable, "Table(TR(TD(a) TD(b)))"},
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
