// Moving by reading order: single items, and areas that are read in a new order.
#include "engine/tagtree/tag_tree_node.h"
#include "platform/interface/pdf_annotation.h"
#include "tests/engine/order/order_edits.h"

namespace lumarch {
namespace {

TEST_F(OrderEdits, ItemsMoveInContentAndStructure) {
  const auto line = [](int mcid, const char* text) { return Marked("P", mcid, Text(text, 180 - 20 * mcid)); };
  Open(TaggedPdf({{line(0, "T") + line(1, "A") + line(2, "B") + line(3, "C"), {"P", "P", "P", "P"}}}));
  EXPECT_TRUE(Order().CanMoveItems({{0, {1, 2}}}, 0, 3));
  EXPECT_FALSE(Order().CanMoveItems({{0, {1, 2}}}, 0, 1));
  ASSERT_EQ(Order().MoveItems(0, {2, 1}, 3), kOrderChanged);
  EXPECT_EQ(Saved("pdftotext -raw", "-"), "T\nC\nA\nB\n\f");
  EXPECT_EQ(
      StructText(),
      "Document\n  P (block)\n    \"T\"\n  P (block)\n    \"C\"\n  P (block)\n    \"A\"\n  P (block)\n    \"B\"\n");
  EXPECT_EQ(Order().GetPageIterator(0)->GetItemText(3), u"[4] B");
  EXPECT_EQ(Order().MoveItems(0, {2, 3}, 1), kOrderUnchanged) << "They stand there.";
}

TEST_F(OrderEdits, MovesMakeNoTextOfUnderlinesAndGrounds) {
  const std::string text = Text("text", 140);
  const struct {
    const char* what;
    TaggedPage page;
    int from;
    int to;
  } cases[] = {
      {"an underline that moves alone",
       {Marked("H1", 0, Text("Title", 180)) + Marked("P", 1, "10 20 50 1 re f\n") + Marked("P", 2, text),
        {"H1", "P", "P"}},
       1,
       2},
      {"a ground in front of what moves",
       {Marked("P", 0, "0.8 g 10 130 100 20 re f 0 g\n") + Marked("P", 1, text) + Marked("H1", 2, Text("Title", 180)),
        {"P", "P", "H1"}},
       2,
       0}};
  for (const auto& [what, page, from, to] : cases) {
    Open(TaggedPdf({page}));
    const auto tree = FindTagTree(document_->Pdf());
    const auto all = tree->GetRoot()->GetChild(0);
    ASSERT_FALSE(tree->MergeNodesInto(all->GetChild(1), all->GetChild(0), all->GetChild(0)->GetLastChild()).empty());
    ASSERT_EQ(Order().MoveItems(0, {from}, to), kOrderChanged) << what;
    EXPECT_EQ(Outline(), "H1(Title) P(text)") << what;
  }
}

TEST_F(OrderEdits, ALineThatComesIntoASentenceDoesNotPartIt) {
  Open(TaggedPdf(
      {{Marked("P", 0, "10 20 50 1 re f\n") + Marked("P", 1, Text("one", 180)) + Marked("P", 2, Text("two", 160)),
        {"P", "P", "P"}}}));
  const auto tree = FindTagTree(document_->Pdf());
  const auto text = tree->GetRoot()->GetChild(0)->GetChild(1);
  ASSERT_FALSE(tree->MergeNodesInto(text->GetParentNode()->GetChild(2), text, text->GetLastChild()).empty());
  ASSERT_EQ(Order().MoveItems(0, {0}, 1), kOrderChanged);
  EXPECT_EQ(Outline(), "P(one  two)");
}

TEST_F(OrderEdits, WordsComeBackBehindTheirGround) {
  Open(TaggedPdf({{Marked("H1", 0, Text("Title", 180)) + Marked("P", 1, "0.8 g 10 150 100 20 re f 0 g\n") +
                       Marked("P", 2, Text("a", 155)) + Marked("H2", 3, Text("b", 120)),
                   {"H1", "P", "P", "H2"}}}));
  const auto tree = FindTagTree(document_->Pdf());
  const auto all = tree->GetRoot()->GetChild(0);
  ASSERT_FALSE(tree->MergeNodesInto(all->GetChild(2), all->GetChild(1), all->GetChild(1)->GetLastChild()).empty());
  ASSERT_EQ(Order().MoveItems(0, {2}, 3), kOrderChanged);
  EXPECT_EQ(Outline(), "H1(Title) H2(b) P(a)");
  ASSERT_EQ(Order().MoveItems(0, {3}, 1), kOrderChanged);
  EXPECT_EQ(Outline(), "H1(Title) P(a) H2(b)");
}

TEST_F(OrderEdits, TopOfAPageIsBehindThePageBefore) {
  Open(TaggedPdf(
      {{Marked("P", 0, Text("one", 100)), {"P"}},
       {Marked("P", 0, Text("two", 180)) + Marked("P", 1, Text("three", 160)) + "0.8 g 5 132 100 20 re f 0 g\n" +
            Marked("P", 2, Text("four", 140)) + Marked("P", 3, Text("five", 100)),
        {"P", "P", "P", "P"}},
       {Marked("P", 0, Text("six", 100)), {"P"}}}));
  ASSERT_EQ(Order().MoveItems(1, {2, 3}, IPDF_Order::kTopOfPage), kOrderChanged);
  EXPECT_EQ(Heard(), "onefourfivetwothreesix");
}

TEST_F(OrderEdits, TextLeavesItsFormWithWhatIsSaidOfIt) {
  const std::string inForm = "/Span <</MCID 0 /ActualText (spoken)>> BDC\n" + Text("Inside", 100) + "EMC\n";
  const TaggedPage page = {"/Fm Do\n" + Marked("P", 0, Text("Outside", 180)), {"P"}};
  Open(TaggedPdf({page, {"/Fm Do\n", {}}}, inForm));
  EXPECT_EQ(Order().MoveItems(0, {0}, 1), kOrderUnchanged) << "The second page paints it too.";
  Open(TaggedPdf({page}, inForm));
  ASSERT_EQ(Order().GetPageIterator(0)->GetCount(), 2);
  ASSERT_EQ(Order().MoveItems(0, {0}, 1), kOrderChanged);
  const std::string source = Source();
  EXPECT_NE(source.find("/Span<</ActualText(spoken)/MCID 1>>BDC"), std::string::npos) << source;
}

TEST_F(OrderEdits, FormTakesNothingThatItWouldCutOff) {
  Open(TaggedPdf({{"/Fm Do\n" + Marked("P", 0, "BT /F 12 Tf 190 100 Td (Margin) Tj ET\n"), {"P"}}},
                 Marked("P", 0, Text("Inside", 100))));
  EXPECT_EQ(Order().MoveItems(0, {1}, 0), kOrderUnchanged);
  EXPECT_FALSE(document_->IsChanged());
}

TEST_F(OrderEdits, NothingEntersAFormThatIsPaintedFaintly) {
  Open(
      test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>",
                 "<< /Type /Pages /Count 1 /Kids [3 0 R] /MediaBox [0 0 200 200] /Resources << /Font << /F << /Subtype "
                 "/Type1 /BaseFont /Helvetica >> >> /XObject << /Fm 5 0 R >> /ExtGState << /G << /ca 0.3 >> >> >> >>",
                 "<< /Type /Page /Parent 2 0 R /Contents 4 0 R >>",
                 test::Stream(Marked("P", 0, Text("Outside", 180)) + "q /G gs /Fm Do Q\n"),
                 test::Stream(Marked("P", 0, Text("Inside", 100)),
                              "/Subtype /Form /BBox [0 0 200 200] /Group << /S /Transparency >>")}));
  ASSERT_EQ(Order().GetPageIterator(0)->GetCount(), 2);
  EXPECT_EQ(Order().MoveItems(0, {0}, 1), kOrderUnchanged);
}

TEST_F(OrderEdits, AGroundThatIsPaintedFarInFrontOfItsTextIsNoPlaceToReadAnotherBehind) {
  Open(TaggedPdf(
      {{Marked("P", 0, "5 20 100 14 re S\n") + Marked("P", 1, Text("one", 140)) + Marked("P", 2, Text("two", 100)),
        {"P", "P", "P"}}}));
  const auto tree = FindTagTree(document_->Pdf());
  const auto all = tree->GetRoot()->GetChild(0);
  ASSERT_TRUE(tree->MoveNode(all->GetChild(0), all, all->GetLastChild()));
  ASSERT_EQ(Order().MoveItems(0, {2}, 0), kOrderChanged);
  EXPECT_EQ(Outline(), "P(two) P(one) P()");
}

TEST_F(OrderEdits, GroundsOfSeveralLinesGoAlongInFrontOfThem) {
  Open(TaggedPdf({{Marked("P", 0, Text("first", 180)) + "0.8 g 5 97 100 14 re f\n5 57 100 14 re f 0 g\n" +
                       Marked("P", 1, Text("one", 100) + Text("two", 60)),
                   {"P", "P"}}}));
  ASSERT_EQ(Order().MoveItems(0, {1}, IPDF_Order::kTopOfPage), kOrderChanged);
  EXPECT_EQ(StructText(), "Document\n  P (block)\n    \"one two\"\n  P (block)\n    \"first\"\n");
}

TEST_F(OrderEdits, CellsGoAlongWithTheirGroundsAndLines) {
  const std::string grounds = "0.8 g 5 97 50 14 re f\n55 97 50 14 re f 0 g\n";
  const std::string line = "5 98 100 2 re f\n", two = "BT /F 12 Tf 60 100 Td (two) Tj ET\n";
  Open(TaggedPdf(
      {{Marked("P", 0, Text("first", 180)) + grounds + line + Marked("P", 1, Text("one", 100)) + Marked("P", 2, two),
        {"P", "P", "P"}}}));
  ASSERT_EQ(Order().MoveItems(0, {1, 2}, IPDF_Order::kTopOfPage), kOrderChanged);
  EXPECT_EQ(Outline(), "P(one) P(two) P(first)");
}

TEST_F(OrderEdits, WhatLiesOnATextFollowsItInItsOrder) {
  const auto outline = [](const std::string& text, int x) {
    return "q 1 Tr BT /F 12 Tf " + std::to_string(x) + " 160 Td (" + text + ") Tj ET Q\n";
  };
  Open(TaggedPdf({{Marked("P", 0, Text("abcdef", 160)) + outline("a", 10) + outline("c", 23) + outline("e", 36) +
                       Marked("P", 1, Text("last", 100)),
                   {"P", "P"}}}));
  ASSERT_EQ(Order().MoveItems(0, {0}, 1), kOrderChanged);
  EXPECT_EQ(std::regex_replace(Saved("pdftotext -raw", "-"), std::regex("\\s"), ""), "lastabcdeface");
}

TEST_F(OrderEdits, ContentUnderSomethingElseStays) {
  const auto text = [](const std::string& look, double x, double y) {
    return "q BT " + look + " Tf " + std::to_string(x) + " " + std::to_string(y) + " Td (Title) Tj ET Q\n";
  };
  const std::string title = text("1 0 0 rg /F 20", 20, 100);
  const struct {
    std::string first, second;
    bool moves = false;
  } cases[] = {
      {"0 g 10 90 50 50 re f\n", "0.5 g 20 100 50 50 re f 0 g\n"},
      {title, text("1 Tr 0 0 1 RG /F 20", 20, 100)},
      {text("0.8 g /F 80", 5, 80), title},
      {title, text("0 g /F 20", 20, 84)},
      {title, text("1 0 0 rg /F 20", 20, 84), true},
      {title, text("0 g /F 20", 61, 100), true},
      {title, text("3 Tr /F 20", 20, 100), true},
  };
  for (const auto& [first, second, moves] : cases) {
    SCOPED_TRACE(second);
    Open(TaggedPdf({{Marked("P", 0, first) + Marked("P", 1, second), {"P", "P"}}}));
    EXPECT_EQ(Order().CanMoveItems({{0, {0}}}, 0, 1), moves);
    EXPECT_EQ(Order().MoveItems(0, {0}, 1) != kOrderUnchanged, moves);
    EXPECT_EQ(document_->IsChanged(), moves);
    TearDown();
  }
}

TEST_F(OrderEdits, EmptySequencesKeepNoMCIDOfWhatHasMoved) {
  const std::string empty = "/Span BMC EMC\n";
  const std::pair<std::function<bool()>, std::string> cases[] = {
      {[&] { return Order().MoveItems(0, {0}, 1) == kOrderChanged; }, "twoonethree"},
      {[&] {
         return Order().RetagSelection(0, {{0, 130, 200, 155}, {0, 155, 200, 175}});
       },
       "onethreetwo"},
      {[&] {
         return Order().RetagSelection(0, {{0, 175, 200, 200}, {0, 130, 200, 155}});
       },
       "onethreetwo"},
      {[&] {
         const auto page = Order().GetPageIterator(0);
         const auto selection = page->GetItemsInRect({0, 175, 200, 200}, false, false);
         page->CollectObjectInfos(selection, {0, 130, 200, 155});
         return Order().TagSelectionAs(kTagAsNote, selection);
       },
       "onethreetwo"},
  };
  for (const auto& [edit, heard] : cases) {
    Open(TaggedPdf({{Marked("P", 0, Text("one", 180) + empty + Text(" ", 180) + empty) +
                         Marked("P", 1, Text("two", 160) + empty) + Marked("P", 2, Text("three", 140) + empty),
                     {"P", "P", "P"}}}));
    ASSERT_TRUE(edit());
    std::string now = Heard();
    std::erase(now, ' ');
    EXPECT_EQ(now, heard);
    TearDown();
  }
}

TEST_F(OrderEdits, TopOfAPagePartsATextButNoTableOrList) {
  const struct {
    std::string before;
    /// Empty for a move that is refused.
    std::string after;
  } cases[] = {
      {"P(a | b c) P(last)", "P(a) P(last) P(b  c)"},
      {"H1(a Span(b | c) d) P(last)", "H1(a  Span(b)) P(last) H1(Span(c ) d)"},
      {"P(a) | P(b) P(last)", "P(a) P(last) P(b)"},
      {"L(LI(LBody(a)) | LI(LBody(b))) P(last)", ""},
      {"Table(TR(TD(a)) | TR(TD(b))) P(last)", ""},
  };
  for (const auto& [before, after] : cases) {
    SCOPED_TRACE(before);
    Open(test::OutlinedPdf(before));
    const std::string unchanged = Outline();
    const int last = FindItem("last", 1);
    EXPECT_EQ(Order().CanMoveItems({{1, {last}}}, 1, IPDF_Order::kTopOfPage), !after.empty());
    EXPECT_EQ(Order().MoveItems(1, {last}, IPDF_Order::kTopOfPage) != kOrderUnchanged, !after.empty());
    EXPECT_EQ(Outline(), after.empty() ? unchanged : after);
    TearDown();
    while (document_->Undo().Undo()) continue;
    EXPECT_EQ(Outline(), unchanged);
  }
}

TEST_F(OrderEdits, AreasAreReadInTheirOrder) {
  Open(TaggedPdf({{Marked("P", 0, Text("before", 100)), {"P"}},
                  {Marked("P", 0, Text("left", 180)) + Marked("P", 1, "BT /F 12 Tf 110 180 Td (right) Tj ET\n") +
                       Marked("P", 2, Text("lower", 150)),
                   {"P", "P", "P"}},
                  {Marked("P", 0, Text("after", 100)), {"P"}}}));
  ASSERT_TRUE(Order().RetagSelection(1, {{100, 100, 200, 200}, {0, 100, 100, 200}}));
  EXPECT_EQ(Saved("pdftotext -raw", "-"), "before\n\fright\nleft\nlower\n\fafter\n\f");
  const std::string text = StructText();
  EXPECT_LT(text.find("before"), text.find("right"));
  EXPECT_LT(text.find("right"), text.find("left"));
  EXPECT_LT(text.find("lower"), text.find("after"));
  EXPECT_FALSE(Order().RetagSelection(1, {{0, 0, 10, 10}}));
}

TEST_F(OrderEdits, MovesKeepTablesListsAndSentencesWhole) {
  const std::string table = "Table(TR(TD(a) TD(_)) TR(TD(c) TD(P(d))))";
  const std::string list = "L(LI(Lbl(1) LBody(one)) LI(Lbl(2) LBody(two)))";
  const std::string sentence = "P(see Link(@Link here) now)";
  const struct {
    std::string before;
    bool isGrouped;
    std::vector<std::string> moving;
    std::string target;
    /// Empty for a move that is refused.
    std::string after;
  } kCases[] = {
      {"H1(Title) " + table, true, {"a"}, "", table + " H1(Title)"},
      {"H1(Title) " + table, true, {"Title"}, "a", table + " H1(Title)"},
      {"H1(Title) " + table, false, {"Title"}, "d", table + " H1(Title)"},
      {"H1(Title) Grid=Table(Line=TR(Box=TD(a) Box=TD(b)))", false, {"Title"}, "a", "Table(TR(TD(a H1(Title)) TD(b)))"},
      {"H1(Title) " + list, true, {"Title"}, "1", list + " H1(Title)"},
      {list + " H1(Title)", true, {"Title"}, "", "H1(Title) " + list},
      {"H1(Title) L(LI(Lbl(1) LBody(P(one))))", false, {"Title"}, "1", "L(LI(Lbl(1) LBody(H1(Title) P(one))))"},
      {"H1(NonStruct(a)) H2(NonStruct(b))", false, {"a"}, "b", "H2(NonStruct(b)) H1(NonStruct(a))"},
      {"H1(Title) P(a Span(b))", false, {"Title"}, "b", "P(a Span(b)) H1(Title)"},
      {"H1(Title) " + sentence + " P(next)", true, {"see"}, "", "P(see  Link(@ here ) now) P(next) H1(Title)"},
      {"H1(Title) P(a _ Span(b) c)", false, {"a", "b"}, "", "P(a _ Span(b)) H1(Title) P(c)"},
      {"H1(Title) Table(TR(TD(a)) | TR(TD(b)))", true, {"Title"}, "a", "Table(TR(TD(a)) TR(TD(b))) H1(Title)"},
      {"H1(Title) Table(TR(TD(a)) | TR(TD(b)))", true, {"a"}, "", ""},
      {"H1(Title) " + table, false, {"d"}, "", ""},
      {"H1(Title) " + list, false, {"2", "two"}, "Title", "H1(Title) L(LI(Lbl(2) LBody(two)) LI(Lbl(1) LBody(one)))"},
      {"H1(Title) L(LI(LBody(P(a))) LI(Lbl(2)))", true, {"Title"}, "a", ""},
      {"H1(NonStruct(a)) P(NonStruct(b))", false, {"b"}, "", "P(NonStruct(b)) H1(NonStruct(a))"},
      {"H1(Title) P(a b)", false, {"Title"}, "a", "P(a) H1(Title) P(b)"},
      {"H1(a b) P(c d)", false, {"c"}, "a", "H1(a) P(c) H1(b) P(d)"},
      {"H1(Title) P(a Span(b))", false, {"Title", "b"}, "a", "P(a) H1(Title) P(Span(b))"},
  };
  for (const auto& [before, isGrouped, moving, target, after] : kCases) {
    SCOPED_TRACE(before + ": " + moving[0] + " behind " + target);
    Open(test::OutlinedPdf(before));
    SetGrouping(isGrouped);
    const std::string unchanged = Outline();
    std::vector<int> items;
    for (const std::string& text : moving) items.push_back(FindItem(text));
    EXPECT_EQ(Order().CanMoveItems({{0, items}}, 0, FindItem(target)), !after.empty());
    EXPECT_EQ(Order().MoveItems(0, items, FindItem(target)) != kOrderUnchanged, !after.empty());
    EXPECT_EQ(Outline(), after.empty() ? unchanged : after);
    TearDown();
  }
}

TEST_F(OrderEdits, AreaAroundAFormTakesWhatIsTaggedInIt) {
  Open(TaggedPdf({{"/Fm Do\n" + Marked("P", 0, Text("own", 180)), {"P"}}}, Marked("H1", 0, Text("Inside", 100))));
  TagFormOfFirstPage(*document_);
  ASSERT_TRUE(Order().RetagSelection(0, {{0, 170, 200, 200}, {-1, -1, 500, 500}}));
  EXPECT_EQ(Outline(), "P(own) H1(Inside)");
  EXPECT_EQ(FindItem("own"), 0);
}

TEST_F(OrderEdits, AreasKeepTablesWholeAndPartListsBetweenItems) {
  const auto lines = test::GetOutlineLines;
  const std::string table = "Table(TR(TD(a) TD(b)) TR(TD(c) TD(d)))";
  const struct {
    std::string before;
    std::vector<FloatRect> areas;
    std::string after;
  } kCases[] = {
      {"P(x) H1(Title) " + table, {lines(1, 3), lines(0, 0)}, "H1(Title) " + table + " P(x)"},
      {table + " P(x) P(y)", {lines(3, 3), lines(2, 2)}, table + " P(y) P(x)"},
      {"P(x) " + table, {{50, 0, 200, 200}, {0, 0, 50, 176}, lines(0, 0)}, table + " P(x)"},
      {"P(x) P(y) Table(TR(TD(a)) | TR(TD(b)))", {lines(1, 2), lines(0, 0)}, "P(y) Table(TR(TD(a)) TR(TD(b))) P(x)"},
      {"Form(@Widget) P(x) P(y) Annot(@Text)", {lines(2, 2), lines(0, 0)}, "Annot(@) Form(@) P(x) P(y)"},
      {"P(x) Annot(@Text _ @Popup)", {lines(1, 1), lines(0, 0)}, "Annot(@ _ @) P(x)"},
      {"P(x) TR(Form(@Widget) Annot(@Text))", {{50, 0, 200, 176}, lines(1, 1)}, "P(x) TR(Annot(@) Form(@))"},
      {"L(LI(LBody(a)) LI(LBody(b))) P(x)", {lines(1, 1), lines(0, 0)}, "L(LI(LBody(b)) LI(LBody(a))) P(x)"},
      {"H1(x) H1(y) L(LI(LBody(a)) LI(LBody(b)))",
       {lines(1, 2), lines(0, 0), lines(3, 3)},
       "H1(y) L(LI(LBody(a))) H1(x) L(LI(LBody(b)))"},
  };
  for (const auto& [before, areas, after] : kCases) {
    Open(test::OutlinedPdf(before));
    EXPECT_TRUE(Order().RetagSelection(0, areas)) << before;
    EXPECT_EQ(Outline(), after);
    TearDown();
  }
}

TEST_F(OrderEdits, AreasStayBehindWhatIsReadBeforeThemAndKeepTheirOwnOrder) {
  const FloatRect ground = test::GetOutlineLines(1, 1);
  const std::string middle = std::to_string((ground.bottom + ground.top) / 2);
  Open(test::OutlinedPdf("H1(Title) P(x) P(y)", "", "0.9 g 10 " + middle + " 9 1 re f 0 g\n"));
  EXPECT_TRUE(Order().RetagSelection(0, {test::GetOutlineLines(2, 2), ground}));
  EXPECT_EQ(Outline(), "H1(Title) P(y) P(x)");
  TearDown();

  Open(test::OutlinedPdf("H1(Title) P(painted_first) P(x) P(y)"));
  const auto tree = FindTagTree(document_->Pdf());
  const auto all = tree->GetRoot()->GetChild(0);
  ASSERT_TRUE(tree->MoveNode(all->GetChild(1), all, all->GetLastChild()));
  EXPECT_TRUE(Order().RetagSelection(0, {test::GetOutlineLines(3, 3), test::GetOutlineLines(2, 2)}));
  EXPECT_EQ(Outline(), "H1(Title) P(y) P(x) P(painted_first)");
  EXPECT_TRUE(Order().RetagSelection(0, {test::GetOutlineLines(1, 3), test::GetOutlineLines(0, 0)}));
  EXPECT_EQ(Outline(), "P(y) P(x) P(painted_first) H1(Title)");
  TearDown();

  const std::string described = "Figure{/Pg 4 0 R /A << /O /Layout /BBox [60 20 80 40] >>}()";
  const std::string picture = "q 20 0 0 20 60 20 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n";
  Open(test::OutlinedPdf("P(x) " + described + " P(y)", "", picture));
  EXPECT_TRUE(Order().RetagSelection(0, {{55, 15, 85, 45}, test::GetOutlineLines(0, 0)}));
  EXPECT_EQ(Outline(), "Figure() P(x) P(y)") << "A word processor has left the figure empty.";
}

}  // namespace
}  // namespace lumarch
