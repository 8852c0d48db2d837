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
