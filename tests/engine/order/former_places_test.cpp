// What becomes background for a while and then a part of the text again.
#include "tests/engine/order/order_edits.h"

namespace lumarch {
namespace {

TEST_F(OrderEdits, WhatComesBackFromTheBackgroundIsHeardWhereItWas) {
  const std::string item = "LI(LBody(P(", end = ")))";
  const std::string list = "L(" + item + "Mon" + end + " " + item + "Tue" + end + " " + item + "Wed" + end + ")";
  const struct {
    std::string outline;
    uint32_t type;
    /// Lines, one after the other.
    std::vector<int> taken, returned;
    int page = 0;
  } kCases[] = {
      {"H1(Rules) BlockQuote(P(Share)) P(Meet)", kTagAsParagraph, {2}, {2}},
      {"H1(Rules) BlockQuote(P(Share)) P(Meet)", kTagAsHeading1, {0}, {0}},
      {"P(Rules) BlockQuote(P(Share)) P(Meet)", kTagAsParagraph, {1, 0, 2}, {2, 1, 0}},
      {"P(Rules) P(______) P(Name)", kTagAsParagraph, {1}, {1}},
      {"P(Days) " + list + " P(Ask)", kTagAsParagraph, {1}, {1}},
      {"P(Days) " + list + " P(Ask)", kTagAsParagraph, {3, 4, 2}, {4, 2, 3}},
      {"P(Days) " + list + " P(Ask)", kTagAsParagraph, {1, 2, 3}, {2, 1, 3}},
      {"P(Days) " + list + " P(Ask)", kTagAsParagraph, {3, 1, 2}, {3, 2, 1}},
      {"P(Days) L(" + item + "Mon" + end + " | " + item + "Tue" + end + ") P(Ask)", kTagAsParagraph, {0}, {0}, 1},
      {"P(Div(P(In) P(Out)) on) Note(One) Note(Two)", kTagAsParagraph, {0, 1}, {0, 1}},
      {"P(Div(P(In) P(Out)) on) Note(One) Note(Two)", kTagAsNote, {3, 4}, {4, 3}},
  };
  for (const auto& [outline, type, taken, returned, page] : kCases) {
    Open(test::OutlinedPdf(outline));
    const std::string before = Outline();
    for (const int line : taken) ASSERT_TRUE(Tag(kTagAsArtifact, test::GetOutlineLines(line, line), page));
    EXPECT_NE(Outline(), before);
    for (const int line : returned) ASSERT_TRUE(Tag(type, test::GetOutlineLines(line, line), page));
    EXPECT_EQ(Outline(), before);
    EXPECT_EQ(Source().find("/Before"), std::string::npos) << "The note has served.";
    TearDown();
  }
}

TEST_F(OrderEdits, WhatComesBackInPartsIsHeardInItsOrder) {
  const auto lines = [](int first, int last) { return test::GetOutlineLines(first, last); };
  const std::string item = "LI(LBody(P(", end = ")))";
  const struct {
    std::string outline;
    FloatRect taken;
    std::vector<FloatRect> returned;
    std::string after;
  } kCases[] = {
      {"P(a) P(b c d) P(e)", lines(1, 3), {lines(2, 2), lines(3, 3), lines(1, 1)}, "P(a) P(b) P(c) P(d) P(e)"},
      {"P(a) P(b c d)", lines(1, 3), {lines(1, 1), lines(2, 3)}, "P(a) P(b) P(c d)"},
      {"P(a) L(" + item + "b" + end + " " + item + "c" + end + ") P(d e) P(f)",
       lines(1, 4),
       {lines(1, 4)},
       "P(a) L(" + item + "b" + end + " " + item + "c" + end + ") P(d e) P(f)"},
      {"P(a) L(" + item + "Buy" + end + " LI(LBody(P(- milk) L(" + item + "fresh" + end + "))))",
       lines(3, 3),
       {lines(3, 3)},
       "P(a) L(" + item + "Buy" + end + " LI(LBody(P(-) P(milk) L(" + item + "fresh" + end + "))))"},
  };
  for (const auto& [outline, taken, returned, after] : kCases) {
    Open(test::OutlinedPdf(outline));
    ASSERT_TRUE(Tag(kTagAsArtifact, taken));
    for (const FloatRect& part : returned) ASSERT_TRUE(Tag(kTagAsParagraph, part));
    EXPECT_EQ(Outline(), after);
    TearDown();
  }
}

TEST_F(OrderEdits, TheBeginOfATextComesBackToItsRestWhereverThatIsHeard) {
  Open(TaggedPdf(
      {{Marked("P", 0, Text("one", 100) + Text("two", 40)) + Marked("P", 1, Text("title", 160)), {"P", "P"}}}));
  ASSERT_TRUE(Tag(kTagAsArtifact, {0, 90, 200, 120}));
  ASSERT_TRUE(Tag(kTagAsParagraph, {0, 30, 200, 120}));
  EXPECT_EQ(Outline(), "P(one two) P(title)");
}

TEST_F(OrderEdits, APictureComesBackAboveItsCaptionAlsoWhenThatWasFirst) {
  const FloatRect picture = test::GetOutlineLines(1, 1), caption = test::GetOutlineLines(2, 2);
  Open(test::OutlinedPdf("P(a) Figure(Figure(sun) Caption(Sun)) P(c) P(d)"));
  for (const FloatRect& part : {picture, caption}) ASSERT_TRUE(Tag(kTagAsArtifact, part));
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, caption));
  ASSERT_TRUE(Tag(kTagAsFigure, picture));
  EXPECT_EQ(Outline(), "P(a) Figure(sun) Caption(Sun) P(c) P(d)");
}

TEST_F(OrderEdits, ItemsThatWereOneTextByMistakeAreItemsAgain) {
  const auto item = [](const std::string& text) { return "LI(LBody(P(" + text + ")))"; };
  const std::string list =
      "L(" + item("1.\\040Stand") + " " + item("2.\\040Walk") + " " + item("3.\\040Climb") + ") P(Ask)";
  for (const int last : {2, 3}) {
    Open(test::OutlinedPdf(list));
    ASSERT_TRUE(Tag(kTagAsNote, test::GetOutlineLines(1, last)));
    for (int line = 1; line <= last; ++line) ASSERT_TRUE(Tag(kTagAsParagraph, test::GetOutlineLines(line, line)));
    const std::string blank = last == 3 ? " " : "";
    EXPECT_EQ(Outline(),
              "L(" + item("1. Stand") + " " + item("2. Walk ") + " " + item("3. Climb" + blank) + ") P(Ask)");
    TearDown();
  }
}

TEST_F(OrderEdits, ATextBoxThatIsReadLastTakesNoOtherText) {
  std::string page = test::OutlinedPdf("P(a Div(P(box))) P(b) P(c)", "", "BT /F 6 Tf 10 20 Td (foot) Tj ET\n");
  page.replace(page.find("10 166 Td"), 9, "10 110 Td");
  Open(page);
  const std::string before = Outline();
  for (const uint32_t type : {kTagAsArtifact, kTagAsParagraph}) ASSERT_TRUE(Tag(type, {0, 105, 200, 162}));
  EXPECT_EQ(Outline(), before);
  ASSERT_TRUE(Tag(kTagAsParagraph, {0, 15, 200, 30}));
  EXPECT_EQ(Outline(), before + " P(foot)");
}

TEST_F(OrderEdits, WordsComeBackBeforeTheSignBehindThem) {
  const std::string sign = "q 12 0 0 12 50 148 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n";
  const std::string press = Marked("P", 0, Text("Press", 150)),
                    now = Marked("P", 2, "BT /F 12 Tf 66 150 Td (now) Tj ET\n");
  Open(TaggedPdf({{press + Marked("Figure", 1, sign) + now, {"P", "Figure", "P"}}}));
  const auto tree = FindTagTree(document_->Pdf());
  const auto all = tree->GetRoot()->GetChild(0), text = all->GetChild(0);
  ASSERT_TRUE(tree->MoveNode(all->GetChild(1), text, text->GetLastChild()));
  ASSERT_TRUE(tree->MoveNode(all->GetChild(1)->GetChild(0), text, text->GetLastChild()));
  tree->DeleteWhenEmpty(all->GetChild(1));
  for (const uint32_t type : {kTagAsArtifact, kTagAsParagraph}) ASSERT_TRUE(Tag(type, {5, 145, 48, 165}));
  EXPECT_EQ(Outline(), "P(Press) P(Figure() now)");
}

TEST_F(OrderEdits, PicturesThatWereInOneFigureComeBackBesideEachOther) {
  Open(test::OutlinedPdf("P(a) Figure(Figure(sun) Figure(moon)) P(c)"));
  ASSERT_TRUE(Tag(kTagAsArtifact, test::GetOutlineLines(1, 2)));
  for (const int line : {1, 2}) ASSERT_TRUE(Tag(kTagAsFigure, test::GetOutlineLines(line, line)));
  EXPECT_EQ(Outline(), "P(a) Figure(sun) Figure(moon) P(c)");
}

TEST_F(OrderEdits, PicturesThatWereSeveralComeBackInOneFrameAsSeveral) {
  const std::string sky = "q 40 0 0 40 20 140 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n",
                    sea = "q 40 0 0 40 120 140 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n";
  Open(TaggedPdf({{Marked("Figure", 0, sky) + Marked("Caption", 1, "BT /F 12 Tf 20 125 Td (sky) Tj ET\n") +
                       Marked("Figure", 2, sea) + Marked("Caption", 3, "BT /F 12 Tf 120 125 Td (sea) Tj ET\n"),
                   {"Figure", "Caption", "Figure", "Caption"}}}));
  for (const uint32_t type : {kTagAsArtifact, kTagAsFigure}) ASSERT_TRUE(Tag(type, {5, 138, 195, 185}));
  EXPECT_EQ(Outline(), "Figure() Caption(sky) Figure() Caption(sea)");
}

TEST_F(OrderEdits, ADamagedNoteOfAPlaceIsNone) {
  for (const char* note :
       {"/Path 3", "/Path [/L /LI] /Before [0 0 0 200 200 9]", "/Path [/Table] /Before [0 0 0 200 200 0]",
        "/Path [7] /Before [1e30 0 0 0 0 0] /Behind [0 10 10 30 30 0]"}) {
    Open(test::OutlinedPdf(
        "P(Name)", "",
        "/Artifact << /Place << " + std::string(note) + " >> >> BDC BT /F 6 Tf 10 20 Td (Notes) Tj ET EMC\n"));
    ASSERT_TRUE(Tag(kTagAsParagraph, {0, 15, 200, 30}));
    EXPECT_EQ(Outline(), "P(Name) P(Notes)");
    TearDown();
  }
}

}  // namespace
}  // namespace lumarch
