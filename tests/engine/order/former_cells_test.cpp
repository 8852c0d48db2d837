// What becomes background for a while and then a part of its table again.
#include "tests/engine/order/order_edits.h"

namespace lumarch {
namespace {

TEST_F(OrderEdits, WhatWasTakenOutOfATableComesBackIntoItsCells) {
  const std::string head = "TR(TH(No) TH(Name) TH(Born))", row = "TR(TD(1111) TD(Ann) TD(May))",
                    tall = "TR(TD{/A << /O /Table /RowSpan 2 >>}(2) TD(Bob) TD()) TR(TD(Eve) TD(July))",
                    wide = "TR(TD(3) TD{/A << /O /Table /ColSpan 2 >>}(closed))",
                    table = "Table(THead(" + head + ") TBody(" + row + " " + tall + " " + wide + "))",
                    fields = "Table(TR(TH(Name) TH(Come)) TR(TD(Ann) TD(Form(@Widget))) TR(TD(Bob) TD(Form(@Widget))))",
                    form =
                        "Table(TR(TH(Name) TH(Come)) TR(TD(Ann) TD(Form(@Widget))) TR(TD(Bob) TD(Form(@Widget) Yes)))",
                    groups = "Table(" + tall + " TR(TD{/A << /O /Table /RowSpan 3 >>}(4) TD(a)) TR(TD(b)) TR(TD(c)))",
                    overPages = "Table(" + head + " " + row + " | " + tall + " " + wide + ")",
                    rowsOverPages = "Table(" + head + " " + row + " | " + row + " " + row + " " + row + ")",
                    groupOverPages = "P(Born) Table(" + head +
                                     " TR(TD{/A << /O /Table /RowSpan 3 >>}(2) TD(Bob) TD(May)) TR(TD(Eve) TD(July)) | "
                                     "TR(TD(Joe) TD(June)) " +
                                     row + ")";
  const auto lines = [](int first, int last) { return test::GetOutlineLines(first, last); };
  const FloatRect firstColumn = {0, 0, 45, 200}, rest = {45, 0, 200, 200};
  const struct {
    std::string table;
    std::vector<FloatRect> taken;
    uint32_t type;
    std::vector<FloatRect> returned;
    int page = 0;
  } kCases[] = {
      {table, {lines(0, 0)}, kTagAsParagraph, {lines(0, 0)}},
      {table, {lines(4, 4)}, kTagAsParagraph, {lines(4, 4)}},
      {table, {lines(1, 3)}, kTagAsCell, {lines(2, 3), lines(1, 1)}},
      {groups, {lines(0, 2)}, kTagAsCell, {lines(0, 2)}},
      {table, {kPage}, kTagAsCell, {lines(1, 4), lines(0, 0)}},
      {table, {lines(2, 2), lines(1, 1)}, kTagAsTable, {lines(2, 2), lines(1, 1)}},
      {table, {lines(1, 1), lines(2, 3)}, kTagAsForm, {lines(1, 3)}},
      {table, {firstColumn}, kTagAsParagraph, {firstColumn}},
      {table, {rest}, kTagAsForm, {rest}},
      {table, {firstColumn, lines(4, 4)}, kTagAsCell, {lines(4, 4), {0, lines(3, 3).bottom, 45, 200}}},
      {"Table(Caption(x) " + tall + " " + wide + ")", {lines(1, 3)}, kTagAsCell, {lines(1, 3)}},
      {table, {firstColumn, lines(4, 4)}, kTagAsCell, {firstColumn, lines(4, 4)}},
      {fields, {lines(0, 1)}, kTagAsCell, {lines(0, 1)}},
      {form, {lines(1, 2)}, kTagAsForm, {lines(1, 2)}},
      {overPages, {kPage}, kTagAsTable, {kPage}},
      {overPages, {kPage}, kTagAsCell, {kPage}, 1},
      {groupOverPages, {kPage}, kTagAsTable, {kPage}},
      {rowsOverPages, {lines(0, 0)}, kTagAsTable, {kPage}, 1},
      {overPages, {lines(1, 2), lines(0, 0)}, kTagAsParagraph, {lines(0, 0), lines(1, 2)}, 1},
  };
  for (const auto& [outline, taken, type, returned, page] : kCases) {
    for (const uint32_t mistake : {kTagAsArtifact, kTagAsHeading2}) {
      // Another text may have been meant as such.
      if (mistake != kTagAsArtifact && type != kTagAsCell && type != kTagAsTable) continue;
      Open(test::OutlinedPdf(outline));
      const std::string before = Outline();
      for (const FloatRect& frame : taken) ASSERT_TRUE(Tag(mistake, frame, page));
      EXPECT_NE(Outline(), before);
      for (const FloatRect& frame : returned) ASSERT_TRUE(Tag(type, frame, page));
      EXPECT_EQ(Outline(), before) << mistake;
      for (const char* span : {"/RowSpan 2", "/ColSpan 2"})
        EXPECT_EQ(Source().find(span) == std::string::npos, outline.find(span) == std::string::npos) << before;
      TearDown();
    }
  }
  Open(test::OutlinedPdf(overPages, "", "BT /F 6 Tf 10 192 Td (Name) Tj ET\n"));
  const std::string before = Outline();
  for (const uint32_t type : {kTagAsArtifact, kTagAsTable}) ASSERT_TRUE(Tag(type, kPage, 1));
  EXPECT_EQ(Outline(), before) << "A head that is printed on each page is heard once.";
}

TEST_F(OrderEdits, ACaptionThatWasSomethingElseWithItsTableBecomesNoRow) {
  for (const uint32_t mistake : {kTagAsArtifact, kTagAsParagraph, kTagAsHeading2}) {
    Open(test::OutlinedPdf("Table(Caption(Prices) TR(TH(Room) TH(Night)) TR(TD(Blue) TD(20)) TR(TD(Red) TD(30)))"));
    for (const uint32_t type : {mistake, +kTagAsTable}) ASSERT_TRUE(Tag(type, kPage));
    const std::string caption = mistake == kTagAsArtifact ? "Table(Caption(Prices)" : "Caption(Prices)";
    EXPECT_NE(Outline().find(caption), std::string::npos) << Outline();
    EXPECT_NE(Outline().find("TR(TH(Room) TH(Night))"), std::string::npos) << Outline();
    TearDown();
  }
  const std::string table = "Table(Caption(Prices) TR(TH(Room) TH(Night)) TR(TD(Blue) TD(20)))";
  Open(test::OutlinedPdf(table, "", "5 185 m 195 185 l S\n"));
  for (const uint32_t type : {kTagAsArtifact, kTagAsTable}) ASSERT_TRUE(Tag(type, test::GetOutlineLines(0, 0)));
  EXPECT_EQ(Outline(), table) << "The line above the rows is no picture.";
}

TEST_F(OrderEdits, ATextThatWasSomethingElseWithTheTableBesideItIsOneAgain) {
  const std::string table = " Table(TR(TH(Room) TD(Night)) TR(TH(Blue) TD(20)) TR(TH(Red) TD(30))) ";
  const std::string rules = "5 187 m 195 187 l S 5 136 m 195 136 l S\n";
  for (const uint32_t mistake : {kTagAsArtifact, kTagAsHeading1, kTagAsNote}) {
    Open(test::OutlinedPdf("H2(Prices)" + table + "P(Sunday\\040closed)", "", rules));
    const std::string before = Outline();
    for (const uint32_t type : {mistake, +kTagAsTable}) ASSERT_TRUE(Tag(type, kPage));
    EXPECT_EQ(std::regex_replace(Outline(), std::regex(" \\)"), ")"), before) << mistake;
    TearDown();
  }
}

TEST_F(OrderEdits, ATableOverTwoPagesComesBackInItsOrder) {
  Open(
      test::OutlinedPdf("P(Prices) Table(TR(TH(Room) TH(Night)) TR(TD(Blue) TD(20)) | TR(TD(Red) TD(30)) "
                        "TR(TD(Grey) TD(40))) P(End)"));
  const std::vector<FloatRect> rows = {test::GetOutlineLines(1, 2), test::GetOutlineLines(0, 1)};
  for (const uint32_t type : {kTagAsArtifact, kTagAsTable})
    for (const int page : {0, 1}) ASSERT_TRUE(Tag(type, rows[page], page));
  EXPECT_LT(Outline().find("Blue"), Outline().find("Red"));
  EXPECT_LT(Outline().find("Grey"), Outline().find("End"));
}

TEST_F(OrderEdits, RowsFindTheirTableWhenATextBetweenWasMendedFirst) {
  const auto line = [](int index) { return test::GetOutlineLines(index, index); };
  Open(test::OutlinedPdf("P(May) H2(Prices) Table(TR(TH(Room) TH(Night)) TR(TD(Blue) TD(20)) TR(TD(Red) TD(30)))"));
  const std::string before = Outline();
  ASSERT_TRUE(Tag(kTagAsFigure, test::GetOutlineLines(0, 2)));
  ASSERT_TRUE(Tag(kTagAsHeading2, line(1)));
  ASSERT_TRUE(Tag(kTagAsCell, line(2)));
  ASSERT_TRUE(Tag(kTagAsParagraph, line(0)));
  EXPECT_EQ(std::regex_replace(Outline(), std::regex(" \\)"), ")"), before);
}

TEST_F(OrderEdits, ATableThatComesBackIsNoPartOfTheNextOne) {
  const std::string table = "Table(TR(TH(Voice) TH(Women) TH(Men)) TR(TH(High) TD(14) TD(5)) TR(TH(Low) TD(11) TD(9)))",
                    next = " P(Jobs) Table(TR(TD(Notes) TD(Jan)) TR(TD(Money) TD(Lea)))";
  Open(test::OutlinedPdf(table + next));
  for (const uint32_t type : {kTagAsArtifact, kTagAsTable}) ASSERT_TRUE(Tag(type, test::GetOutlineLines(0, 3)));
  EXPECT_NE(Outline().find(") Table(TR(TD(Notes) TD(Jan)) TR(TD(Money) TD(Lea)))"), std::string::npos) << Outline();
  EXPECT_NE(Outline().find("Jobs"), std::string::npos);
}

TEST_F(OrderEdits, ACellThatComesBackAsACaptionStaysInItsColumn) {
  Open(test::OutlinedPdf("Table(TR(TH(Land) TH(Size)) TR(TH(Austria) TD(20)) TR(TH(Malta) TD(30)))"));
  for (const uint32_t type : {kTagAsArtifact, kTagAsFigureWithCaption})
    ASSERT_TRUE(Tag(type, {0, test::GetOutlineLines(1, 1).bottom, 45, test::GetOutlineLines(1, 1).top}));
  EXPECT_NE(Outline().find("TR(TH(Caption(Austria)) TD(20))"), std::string::npos) << Outline();
  const FloatRect row = test::GetOutlineLines(1, 1);
  ASSERT_TRUE(Tag(kTagAsArtifact, {50, row.bottom, 200, row.top}));
  ASSERT_TRUE(Tag(kTagAsTable, row));
  EXPECT_NE(Outline().find("TR(TH(Austria) TD(20))"), std::string::npos) << Outline() << ": no caption as a table";
}

TEST_F(OrderEdits, WordsThatAFrameCutOffComeBackIntoTheirOwnCells) {
  const std::string rows = "TR(TH(Isle) TH(Size)) TR(TD(Malta) TD(316\\040km)) TR(TD(Gozo) TD(67\\040km))";
  Open(test::OutlinedPdf("Table(" + rows + ")"));
  const auto cells = [&] { return std::regex_replace(Outline(), std::regex(" +"), " "); };
  const std::string before = cells();
  ASSERT_TRUE(Tag(kTagAsArtifact, {0, 0, test::GetOutlinePoint(1, 1).x + 12, 200}));
  EXPECT_EQ(Outline().find("67"), std::string::npos) << Outline();
  ASSERT_TRUE(Tag(kTagAsTable, kPage));
  EXPECT_EQ(cells(), before);
}

TEST_F(OrderEdits, FieldsWithoutCellsComeBackWithTheirLabelsAfterBothWereACaption) {
  Open(test::OutlinedPdf("Table(TR(TD(Soup Form(@Widget)) TD(4)) TR(TD(Rice Form(@Widget)) TD(5)))"));
  const std::string before = Outline();
  const auto tree = FindTagTree(document_->Pdf());
  const auto all = tree->GetRoot()->GetChild(0);
  for (const int row : {0, 1})
    tree->MoveNode(all->GetChild(0)->GetChild(row)->GetChild(0)->GetChild(1), all, all->GetLastChild());
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, {0, 0, 45, 200}));
  ASSERT_TRUE(Tag(kTagAsTable, kPage));
  EXPECT_EQ(Outline(), before);
}

TEST_F(OrderEdits, ADamagedNoteOfACellIsNone) {
  for (const char* note :
       {"/Cell 7 /Cells [<< /S /TD >>]", "/Cell -1 /Cells [<< /S /TD >>]", "/Cell 0 /Cells [3]", ""}) {
    Open(test::OutlinedPdf("Table(TR(TH(No) TH(Name)) TR(TD(1) TD(Ann)))", "",
                           "/Artifact << /TableCell << /Table [0 0 200 200] " + std::string(note) +
                               " >> >> BDC BT /F 6 Tf 10 20 Td (Notes) Tj ET EMC\n"));
    ASSERT_TRUE(Tag(kTagAsParagraph, {0, 15, 200, 30}));
    EXPECT_NE(Outline().find("P(Notes)"), std::string::npos) << Outline();
    TearDown();
  }
}

}  // namespace
}  // namespace lumarch
