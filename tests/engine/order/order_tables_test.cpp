// Tables that are framed, and cells that are parted.
#include "engine/table/cell_element.h"
#include "tests/engine/order/order_edits.h"

namespace lumarch {
namespace {

std::string WordAt(float x, int y, const std::string& word) {
  return "BT /F 12 Tf " + std::to_string(x) + " " + std::to_string(y) + " Td (" + word + ") Tj ET\n";
}

TEST_F(OrderEdits, ADrawnTableHasItsCells) {
  std::string drawn;
  for (const char* word : {"20 300 Td (Name)", "160 300 Td (Town)", "20 260 Td (Ann)", "160 260 Td (Oslo)"})
    drawn += "BT /F 24 Tf " + std::string(word) + " Tj ET\n";
  Open(Untagged("/Fm Do\n", drawn));
  ASSERT_TRUE(Tag(kTagAsTable, {-1, -1, 201, 201}));
  EXPECT_EQ(Outline(), "Table(TR(TH(Name) TD(Town)) TR(TH(Ann) TD(Oslo)))");
}

TEST_F(OrderEdits, ACellIsHeardAsItIsReadAndNotAsItWasPainted) {
  std::string lines;
  for (const int y : {190, 150, 130, 110})
    lines += "10 " + std::to_string(y) + " m 190 " + std::to_string(y) + " l S\n";
  for (const int x : {10, 100, 190}) lines += std::to_string(x) + " 110 m " + std::to_string(x) + " 190 l S\n";
  Open(Untagged(lines + WordAt(50, 165, "index") + WordAt(15, 165, "Bang") + WordAt(105, 165, "Size") +
                WordAt(15, 136, "a") + WordAt(105, 136, "1") + WordAt(15, 116, "b") + WordAt(105, 116, "2")));
  ASSERT_TRUE(Tag(kTagAsTable, kPage));
  EXPECT_EQ(Outline(), "Table(TR(TH(Bang  index) TD(Size)) TR(TH(a) TD(1)) TR(TH(b) TD(2)))");
}

TEST_F(OrderEdits, AFormulaStaysInItsCellWithTheLineOfItsRoot) {
  Open(TaggedPdf(
      {{Marked("P", 0, WordAt(15, 174, "half")) + Marked("Formula", 1, WordAt(105, 174, "x") + "103 186 12 1 re f\n") +
            Marked("P", 2, WordAt(15, 154, "third")) + Marked("P", 3, WordAt(105, 154, "2")),
        {"P", "Formula", "P", "P"}}}));
  FindTagTree(document_->Pdf())->GetRoot()->GetChild(0)->GetChild(1)->SetText(kStructAlternateText, u"root of x");
  ASSERT_TRUE(Tag(kTagAsTable, kPage));
  EXPECT_EQ(Outline(), "Table(TR(TH(half) TH(Formula(x))) TR(TD(third) TD(2)))");
}

TEST_F(OrderEdits, PicturesOfATableStayDescribedThoughTheyWerePaintedAsBackground) {
  std::string pictures;
  const auto cell = [&pictures](int bottom) {
    const std::string y = std::to_string(bottom);
    pictures += "q 12 0 0 12 150 " + y + " cm BI /W 2 /H 1 /BPC 8 /CS /G ID AB EI Q\n";
    return " TD(P(Figure{/Alt (said) /Pg 4 0 R /A << /O /Layout /BBox [150 " + y + " 162 " +
           std::to_string(bottom + 12) + "] >>}())))";
  };
  const std::string table = "Table(TR(TD(sun) TD(star)" + cell(178) + " TR(TD(moon) TD(ring)" + cell(162) + ")";
  Open(test::OutlinedPdf(table, "", pictures));
  ASSERT_TRUE(Tag(kTagAsTable, kPage));
  EXPECT_EQ(Outline(), "Table(TR(TD(sun) TD(star) TD(Figure())) TR(TD(moon) TD(ring) TD(Figure())))");
  const std::string source = Source();
  EXPECT_NE(source.find("(said)"), source.rfind("(said)"));
}

TEST_F(OrderEdits, ATextThatSomebodyTypedOntoATableKeepsItsElement) {
  Open(test::OutlinedPdf("Table(TR(TH(a) TH(b) TH(Annot(@FreeText))) TR(TD(1) TD(2) TD(3)))"));
  ASSERT_TRUE(Tag(kTagAsTable, kPage));
  EXPECT_EQ(Outline(), "Table(TR(TH(a) TH(b) TH(Annot(@))) TR(TD(1) TD(2) TD(3)))");
}

TEST_F(OrderEdits, TwoTablesThatWereOneAreReadInTheirOrder) {
  const std::string upper = "TR(TH(name) TH(value)) TR(TD(a) TD(1))", lower = "TR(TH(city) TH(size)) TR(TD(b) TD(2))";
  Open(test::OutlinedPdf("Table(Caption(Numbers) " + upper + " " + lower + ")"));
  ASSERT_TRUE(Tag(kTagAsTable, test::GetOutlineLines(1, 2)));
  EXPECT_EQ(Outline(), "Table(Caption(Numbers) TR(TH(name) TH(value)) TR(TD(a) TD(1))) Table(" + lower + ")");
}

TEST_F(OrderEdits, WordsOfTwoCellsInOneFillTheEmptyOne) {
  const std::string row = "TR(TD(Mon) TD(wide\\040one) TD(c))";
  for (const FloatRect& words : {FloatRect{0, 150, 50, 172}, {50, 150, 70, 172}}) {
    Open(test::OutlinedPdf("Table(" + row + " TR(TD(Tuesday\\04012) TD() TD(d)))"));
    ASSERT_TRUE(Tag(kTagAsCell, words));
    EXPECT_EQ(Outline(), "Table(TR(TD(Mon) TD(wide one) TD(c)) TR(TD(Tuesday ) TD(12) TD(d)))");
    TearDown();
  }
}

TEST_F(OrderEdits, WhatIsTakenOutOfATableStepByStepKeepsItsOrder) {
  Open(test::OutlinedPdf("Table(TR(TD(a) TD(b) TD(c)) TR(TD(d) TD(e) TD(f))) P(g)"));
  for (const FloatRect& words : {FloatRect{50, 175, 200, 200}, test::GetOutlineLines(1, 1)})
    ASSERT_TRUE(Tag(kTagAsParagraph, words));
  EXPECT_EQ(Outline(), "Table(TR(TD(a) TD() TD())) P(b c) P(d e f) P(g)");
}

TEST_F(OrderEdits, AFrameThatCutsTheEndsOfCellsOffTakesThemWhole) {
  Open(test::OutlinedPdf("Table(TR(TD(a) TD(Great\\040Hall)) TR(TD(b) TD(c)))"));
  ASSERT_TRUE(Tag(kTagAsParagraph, {0, 100, 85, 200}));
  EXPECT_EQ(Outline(), "P(a Great Hall b c)");
}

TEST_F(OrderEdits, AFrameThatCutsAColumnTakesItWhole) {
  const std::string table = "Table(TR(TH(a) TH(b) TH(c)) TR(TH(d) TD(e) TD(longwords)) TR(TH(f) TD(g) TD(h)))";
  Open(test::OutlinedPdf(table));
  ASSERT_TRUE(Tag(kTagAsTable, {0, 140, 110, 200}));
  EXPECT_EQ(Outline(), table);
}

TEST_F(OrderEdits, APartWithoutColumnsStaysInItsTable) {
  const std::string table = "Table(TR(TH(a) TH(b) TH(c)) TR(TH(d) TD(e) TD(f)) TR(TH(g) TD(h) TD(i)))";
  for (const FloatRect& part : {FloatRect{33, 150, 57, 172}, {0, 0, 33, 200}}) {
    Open(test::OutlinedPdf(table));
    ASSERT_TRUE(Tag(kTagAsTable, part));
    EXPECT_EQ(Outline(), table);
    TearDown();
  }
}

TEST_F(OrderEdits, HeadThatIsPartedStaysOverItsColumns) {
  Open(test::OutlinedPdf("Table(TR(TH{/A << /O /Table /ColSpan 3 /Scope /Column >>}(Task\\040Who\\040Until)))"));
  for (const FloatRect& word : {FloatRect{56, 175, 80, 195}, {33, 175, 55, 195}}) ASSERT_TRUE(Tag(kTagAsCell, word));
  EXPECT_EQ(Outline(), "Table(TR(TH(Task ) TH(Who ) TH(Until)))");
  EXPECT_EQ(Source().find("/ColSpan"), std::string::npos);
}

TEST_F(OrderEdits, HeadOfARowThatIsPartedLeavesItsData) {
  const std::string head = "TR(TH{/A << /O /Table /Scope /Row >>}";
  for (const FloatRect& word : {FloatRect{5, 175, 32, 195}, {33, 175, 55, 195}}) {
    Open(test::OutlinedPdf("Table(" + head + "(Task\\040Who)) " + head + "(Walk) TD(Ann)))"));
    ASSERT_TRUE(Tag(kTagAsCell, word));
    EXPECT_EQ(Outline(), "Table(TR(TH(Task ) TD(Who)) TR(TH(Walk) TD(Ann)))");
    TearDown();
  }
}

TEST_F(OrderEdits, CellOfTwoRowsThatIsPartedGivesEachItsOwn) {
  const std::string right = "1 0 0 1 90 0 cm ";
  for (const float bottom : {95, 115}) {
    Open(test::Pdf(
        {"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 6 0 R /MarkInfo << /Marked true >> >>",
         "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
         "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /StructParents 0 /Resources << /Font << /F 5 0 R >> >> >>",
         test::Stream(Marked("P", 0, Text("a", 120)) + Marked("P", 1, Text("b", 100)) + right +
                      Marked("P", 2, Text("c", 120)) + Marked("P", 3, Text("d", 100))),
         "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>",
         "<< /Type /StructTreeRoot /K 7 0 R /ParentTree << /Nums [0 [10 0 R 10 0 R 11 0 R 12 0 R]] >> >>",
         "<< /S /Table /P 6 0 R /K [8 0 R 9 0 R] >>", "<< /S /TR /P 7 0 R /K [10 0 R 11 0 R] >>",
         "<< /S /TR /P 7 0 R /K 12 0 R >>", "<< /S /TD /P 8 0 R /Pg 3 0 R /K [0 1] /A << /O /Table /RowSpan 2 >> >>",
         "<< /S /TD /P 8 0 R /Pg 3 0 R /K 2 >>", "<< /S /TD /P 9 0 R /Pg 3 0 R /K 3 >>"}));
    ASSERT_TRUE(Tag(kTagAsCell, {0, bottom, 60, bottom + 18}));
    EXPECT_EQ(std::regex_replace(StructText(), std::regex("[ \n]+"), " "),
              "Table (block) TR TD \"a\" TD \"c\" TR TD \"b\" TD \"d\" ");
    TearDown();
  }
}

TEST_F(OrderEdits, CellThatIsPartedComesOutTheSameInAnyOrder) {
  const std::string right = "1 0 0 1 40 0 cm ";
  const std::vector<FloatRect> parts = {{45, 115, 85, 133}, {85, 115, 125, 133}, {85, 95, 125, 113}};
  for (const auto& [first, second] : {std::pair(0, 1), {1, 0}, {0, 2}, {2, 0}, {1, 2}, {2, 1}}) {
    SCOPED_TRACE(first * 10 + second);
    Open(test::Pdf(
        {"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 6 0 R /MarkInfo << /Marked true >> >>",
         "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
         "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /StructParents 0 /Resources << /Font << /F 5 0 R >> >> >>",
         test::Stream(Marked("P", 0, Text("gnu", 120)) + Marked("P", 1, Text("emu", 100)) + right +
                      Marked("P", 2, Text("tame", 120)) + right + Marked("P", 3, Text("92", 120) + Text("33", 100))),
         "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>",
         "<< /Type /StructTreeRoot /K 7 0 R /ParentTree << /Nums [0 [10 0 R 12 0 R 11 0 R 11 0 R]] >> >>",
         "<< /S /Table /P 6 0 R /K [8 0 R 9 0 R] >>", "<< /S /TR /P 7 0 R /K [10 0 R 11 0 R] >>",
         "<< /S /TR /P 7 0 R /K 12 0 R >>", "<< /S /TH /P 8 0 R /Pg 3 0 R /K 0 >>",
         "<< /S /TD /P 8 0 R /Pg 3 0 R /K [2 3] /A << /O /Table /RowSpan 2 >> >>",
         "<< /S /TH /P 9 0 R /Pg 3 0 R /K 1 >>"}));
    for (const int part : {first, second}) ASSERT_TRUE(Tag(kTagAsCell, parts[part]));
    EXPECT_EQ(std::regex_replace(Outline(), std::regex(" \\)"), ")"),
              "Table(TR(TH(gnu) TD(tame) TD(92)) TR(TH(emu) TD() TD(33)))");
    EXPECT_EQ(Source().find("/RowSpan"), std::string::npos);
    TearDown();
  }
}

TEST_F(OrderEdits, HeadsBelowAHeadGetARowOfTheirOwn) {
  const FloatRect tide = {55, 135, 85, 150}, low = {40, 115, 65, 133}, high = {80, 115, 110, 133};
  for (const auto& [first, second] : {std::pair(low, high), {high, low}, {tide, low}, {tide, high}, {low, tide}}) {
    Open(test::Pdf(
        {"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 6 0 R /MarkInfo << /Marked true >> >>",
         "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
         "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /StructParents 0 /Resources << /Font << /F 5 0 R >> >> >>",
         test::Stream(Marked("P", 0, Text("Day", 120)) +
                      Marked("P", 1, "BT /F 10 Tf 60 138 Td (Tide) Tj -18 -18 Td (low) Tj 40 0 Td (high) Tj ET\n")),
         "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>",
         "<< /Type /StructTreeRoot /K 7 0 R /ParentTree << /Nums [0 [9 0 R 10 0 R]] >> >>",
         "<< /S /Table /P 6 0 R /K 8 0 R >>", "<< /S /TR /P 7 0 R /K [9 0 R 10 0 R] >>",
         "<< /S /TH /P 8 0 R /Pg 3 0 R /K 0 >>",
         "<< /S /TH /P 8 0 R /Pg 3 0 R /K 1 /A << /O /Table /ColSpan 2 >> >>"}));
    for (const FloatRect& part : {first, second}) ASSERT_TRUE(Tag(kTagAsCell, part));
    EXPECT_EQ(std::regex_replace(StructText(), std::regex("\\s"), ""),
              R"(Table(block)TRTH:/RowSpan2"Day"TH:/ColSpan2"Tide"TRTH"low"TH"high")");
    TearDown();
  }
}

TEST_F(OrderEdits, TableHasRowsAndCells) {
  std::string content = "10 100 180 60 re 10 120 m 190 120 l 10 140 m 190 140 l 100 100 m 100 160 l S\n";
  for (int i = 0; i < 6; ++i)
    content += "BT /F 10 Tf " + std::to_string(15 + i % 2 * 90) + " " + std::to_string(145 - i / 2 * 20) + " Td (cell" +
               std::to_string(i) + ") Tj ET\n";
  Open(Untagged(content));
  ASSERT_TRUE(Tag(kTagAsTable, kPage));
  const std::string text = StructText();
  size_t rows = 0;
  for (size_t at = text.find("TR"); at != std::string::npos; at = text.find("TR", at + 1)) ++rows;
  EXPECT_EQ(rows, 3U) << text;
  for (int i = 0; i < 6; ++i) EXPECT_NE(text.find("\"cell" + std::to_string(i) + "\""), std::string::npos) << text;
}

TEST_F(OrderEdits, CellsOfANewTableKeepTheirColumnsAndHeads) {
  // The first cell of the last two rows is one, and so are the last two cells of the first row.
  Open(Untagged(
      Text("title", 185) +
      "10 100 180 60 re 70 120 m 190 120 l 10 140 m 190 140 l 70 100 m 70 160 l 130 100 m 130 140 l S BT /F 10 Tf "
      "15 145 Td (a)Tj 60 0 Td (wide)Tj -60 -20 Td (two)Tj 0 -12 Td (lines)Tj 60 12 Td [(b)-5400(c)]TJ 0 -20 Td "
      "[(d)-5400(e)]TJ ET"));
  ASSERT_TRUE(Tag(kTagAsTable, kPage));
  const std::string text = std::regex_replace(StructText(), std::regex("T[HD]:?|\\n *"), "");
  EXPECT_TRUE(text.ends_with(R"(TR"title"TR/Scope /Column"a"/ColSpan 2/Scope /Column"wide")"
                             R"(TR/RowSpan 2/Scope /Row"two lines"/Scope /Row"b""c"TR/Scope /Row"d""e")"))
      << text;
  EXPECT_TRUE(Outline().starts_with("Table(TR(TD(title) TD() TD())")) << Outline();
}

TEST_F(OrderEdits, ATableOnItsSideIsReadFromItsTop) {
  std::string content;
  const auto add = [&](const std::string& text, int x, int y) {
    content += "BT /F 10 Tf 0 1 -1 0 " + std::to_string(x) + " " + std::to_string(y) + " Tm (" + text + ") Tj ET\n";
  };
  for (int i = 0; i < 3; ++i) add(std::string(1, "Top"[i]), 30, 60 + 8 * i);
  const char* const kRows[][3] = {{"Name", "Town", "Year"}, {"1", "17", "34"}, {"20", "27", "24"}, {"30", "37", "14"}};
  for (int x = 60; const auto& row : kRows) {
    for (int i = 0; i < 3; ++i) add(row[i], x, 20 + 60 * i);
    x += 20;
  }
  Open(Untagged(content));
  ASSERT_TRUE(Tag(kTagAsTable, kPage));
  EXPECT_EQ(Outline(),
            "Table(TR(TD(T o p) TD() TD()) TR(TH(Name) TH(Town) TH(Year)) TR(TH(1) TD(17) TD(34)) "
            "TR(TH(20) TD(27) TD(24)) TR(TH(30) TD(37) TD(14)))");
  for (const uint32_t type : {kTagAsArtifact, kTagAsParagraph}) ASSERT_TRUE(Tag(type, {88, 76, 103, 95}));
  EXPECT_NE(Outline().find("TR(TH(20) TD(27) TD(24))"), std::string::npos) << Outline();
}

TEST_F(OrderEdits, CellsThatAreCutOffAtTheEdgeOfASheetStayWhole) {
  std::string content, rows;
  const char* const kRows[][2] = {{"Kind", "Meals"}, {"Garden room", "none"}, {"Isle", "all"}, {"Room by sea", "all"}};
  for (int y = 160; const auto& [name, meals] : kRows) {
    const std::string rest = " " + std::to_string(y) + " Td (";
    content += "q 40 10 80 180 re W n BT /F 10 Tf 5" + rest + name + ") Tj ET Q BT /F 10 Tf 130" + rest + meals +
               ") Tj ET 40 " + std::to_string(y - 4) + " m 190 " + std::to_string(y - 4) + " l S\n";
    rows += std::string(rows.empty() ? "TR(TH(" : " TR(TH(") + name + (rows.empty() ? ") TH(" : ") TD(") + meals + "))";
    y -= 14;
  }
  Open(Untagged(content));
  ASSERT_TRUE(Tag(kTagAsTable, {38, 100, 200, 180}));
  EXPECT_EQ(Outline(), "Table(" + rows + ")");
  ASSERT_TRUE(Tag(kTagAsParagraph, {38, 142, 120, 156}));
  EXPECT_NE(Outline().find("P(Garden room)"), std::string::npos) << Outline();
}

TEST_F(OrderEdits, ATableBesideTheOneThatIsFramedHasNoEmptyColumns) {
  Open(test::OutlinedPdf("Table(TR(TH(a) TH(b) TH(c) TH(d)) TR(TD(1) TD(2) TD(3) TD(4)) TR(TD(5) TD(6) TD(7) TD(8)))"));
  ASSERT_TRUE(Tag(kTagAsTable, {0, 0, 100, 200}));
  EXPECT_EQ(
      Outline(),
      "Table(TR(TH(a) TH(b)) TR(TH(1) TD(2)) TR(TH(5) TD(6))) Table(TR(TH(c) TH(d)) TR(TD(3) TD(4)) TR(TD(7) TD(8)))");
}

TEST_F(OrderEdits, ATableOfSeveralPagesStaysOneWhicheverPageIsFramed) {
  const std::string tables[] = {
      "Table(Caption(c) TR(TH(a) TH(b)) TR(TD(1) TD(2)) | TR(TD(3) TD(4)) TR(TD(5) TD(6)) | TR(TD(7) TD(8)) TR(TD(9) "
      "TD(0)))",
      "Table(THead(TR(TH(a) TH(b))) TBody(TR(TD(1) TD(2)) | TR(TD(3) TD(4)) TR(TD(5) TD(6)) | TR(TD(7) TD(8)) TR(TD(9) "
      "TD(0))))",
      "Table(_ Caption(k) TR(TH(a) TH(b) TH(c)) TR(TD(1) TD(2) TD(x)) | TR(TD(3) TD(4) TD()) TR(TD(5) TD(6) TD()) | "
      "TR(TD(7) TD(8) TD(y)) TR(TD(9) TD(0) TD(z)))",
      "Table(TR(TH(a) TH(b)) TR(TD(1) TD(2)) | TR(TD(3) TD()) TR(TD(4) TD()) | TR(TD(5) TD()) TR(TD(6) TD()))",
      // Browsers leave empty cells out.
      "Table(TR(TH(a) TH(b)) TR(TD(1) TD(2)) | TR(TD(3)) TR(TD(4)) | TR(TD(5)) TR(TD(6)))"};
  const auto rowsOf = [](const std::string& outline) {
    return std::regex_replace(outline, std::regex("T[HD]\\b|THead|TBody|[()|_ ]"), "");
  };
  for (const std::string& table : tables) {
    for (int page = 0; page < 3; ++page) {
      Open(test::OutlinedPdf(table));
      ASSERT_TRUE(Tag(kTagAsTable, kPage, page));
      EXPECT_EQ(rowsOf(Outline()), rowsOf(table)) << page;
      TearDown();
    }
  }
}

TEST_F(OrderEdits, RowsOfALaterPageStayInTheirTableAndGroup) {
  Open(
      test::OutlinedPdf("Table(TR(TH(No) TH(Name) TH(Born)) TR(TD{/A << /O /Table /RowSpan 3 >>}(2) TD(Bob) TD(May)) "
                        "TR(TD(Eve) TD(July)) | TR(TD(Joe) TD(June)) TR(TD(4) TD(Liz) TD(May)))"));
  EXPECT_FALSE(Tag(kTagAsTable, kPage, 1)) << "The name of the group stands on the first page.";
  ASSERT_TRUE(Tag(kTagAsTable, kPage));
  EXPECT_NE(Outline().find("TR(TD(Joe) TD(June)) TR(TD(4) TD(Liz) TD(May)))"), std::string::npos);
  EXPECT_EQ(Outline().rfind("Table("), 0U) << Outline();
}

TEST_F(OrderEdits, RowsOfALaterPageThatLookLikeAHeadStayData) {
  const std::string table =
      "Table(TR(TH(Name) TH(Year)) TR(TD(Ann) TD(12)) | TR(TD(Eve) TD(none)) TR(TD(Joe) TD(34)) TR(TD(Liz) TD(56)))";
  Open(test::OutlinedPdf(table));
  ASSERT_TRUE(Tag(kTagAsTable, kPage, 1));
  EXPECT_EQ(Outline(), std::regex_replace(table, std::regex(" \\|"), ""));
}

TEST_F(OrderEdits, APageOfATableIsHeardInItsPlaceAlsoWhenItWasNoneForAWhile) {
  for (int page = 0; page < 3; ++page) {
    Open(
        test::OutlinedPdf("Table(TR(TH(a) TH(b)) TR(TD(1) TD(2)) TR(TD(3) TD(4)) | TR(TD(5) TD(6)) TR(TD(7) TD(8)) | "
                          "TR(TD(9) TD(0)) TR(TD(c) TD(d)))"));
    const std::string before = Heard();
    for (const uint32_t type : {kTagAsArtifact, kTagAsTable}) ASSERT_TRUE(Tag(type, kPage, page));
    EXPECT_EQ(Heard(), before) << page;
    TearDown();
  }
}

TEST_F(OrderEdits, ATableThatGoesOnInTheNextColumnOfThePageKeepsItsOrder) {
  std::string words;
  for (const int row : {0, 1, 2, 3})
    for (const int column : {0, 1})
      words += WordAt((row < 2 ? 10 : 110) + 45.F * column, (row < 2 ? 40 : 230) - 20 * row,
                      std::string(1, static_cast<char>('a' + 2 * row + column)));
  constexpr FloatRect kFirst = {0, 0, 95, 60}, kNext = {105, 160, 200, 200};
  for (const FloatRect& part : {kFirst, kNext}) {
    Open(Untagged(words));
    for (const FloatRect& rows : {kFirst, kNext}) ASSERT_TRUE(Tag(kTagAsTable, rows));
    const auto tree = FindTagTree(document_->Pdf());
    const auto table = tree->GetRoot()->GetChild(0)->GetChild(0), next = GetNextSibling(table);
    while (const auto row = next->GetChild(0)) tree->MoveNode(row, table, table->GetLastChild());
    tree->DeleteNode(next, /*recordUndo=*/true);
    ASSERT_EQ(Heard(), "abcdefgh");
    for (const uint32_t type : {kTagAsArtifact, kTagAsTable}) ASSERT_TRUE(Tag(type, part));
    EXPECT_EQ(Heard(), "abcdefgh");
    TearDown();
  }
}

/// Three pages of a table whose head is tagged once and printed on each.
const std::string kLongTable =
    "Table(TR(TH(Name) TH(Year)) TR(TH(Ann) TD(12)) | TR(TH(Eve) TD(34)) TR(TH(Joe) TD(56)) | TR(TH(Liz) TD(78)))";
std::string LongTablePdf() {
  return test::OutlinedPdf(kLongTable, "",
                           "/Artifact BMC\n" + WordAt(10, 193, "Name") + WordAt(55, 193, "Year") + "EMC\n");
}

TEST_F(OrderEdits, APrintedHeadIsHeardNoMoreOnceTheRowsBelowItAreInTheirTable) {
  for (const uint32_t mistake : {kTagAsParagraph, kTagAsHeading3}) {
    Open(LongTablePdf());
    for (const uint32_t type : {mistake, +kTagAsTable}) ASSERT_TRUE(Tag(type, kPage, 1));
    EXPECT_EQ(Outline(), std::regex_replace(kLongTable, std::regex(" \\|"), "")) << mistake;
    TearDown();
  }
}

TEST_F(OrderEdits, RowsThatComeBackDoNotMixWithTheHeadOfTheNextPage) {
  Open(LongTablePdf());
  const FloatRect firstPage = test::GetOutlineLines(0, 1);
  ASSERT_TRUE(Tag(kTagAsArtifact, firstPage));
  ASSERT_TRUE(Tag(kTagAsTable, kPage, 1));
  ASSERT_TRUE(Tag(kTagAsTable, firstPage));
  EXPECT_EQ(Outline(),
            "Table(TR(TH(Name) TH(Year)) TR(TH(Ann) TD(12)) TR(TH(Name) TH(Year)) TR(TH(Eve) TD(34)) TR(TH(Joe) "
            "TD(56)) TR(TH(Liz) TD(78)))");
}

TEST_F(OrderEdits, APageOfATableThatWasClearedIsHeardInItsPlaceAgain) {
  Open(LongTablePdf());
  ASSERT_TRUE(Order().ClearStructure(1));
  ASSERT_TRUE(Tag(kTagAsTable, kPage, 1));
  EXPECT_EQ(Outline(), std::regex_replace(kLongTable, std::regex(" \\|"), ""));
}

TEST_F(OrderEdits, AHeadRowThatWasSomethingElseHeadsItsColumnsAgain) {
  const std::string table = "Table(TR(TH(Name) TH(Year)) TR(TH(Ann) TD(12)) TR(TH(Joe) TD(34)))";
  for (const uint32_t mistake : {kTagAsArtifact, kTagAsParagraph}) {
    for (const int last : {0, 1}) {
      Open(test::OutlinedPdf(table));
      for (const uint32_t type : {mistake, +kTagAsTable}) ASSERT_TRUE(Tag(type, test::GetOutlineLines(0, last)));
      EXPECT_EQ(Outline(), table) << mistake << ' ' << last;
      TearDown();
    }
  }
}

TEST_F(OrderEdits, ALineBelowTheRowsIsNotPartedByTheirColumns) {
  Open(Untagged(WordAt(10, 180, "Ann") + WordAt(80, 180, "12") + WordAt(10, 165, "Joe") + WordAt(80, 165, "34") +
                WordAt(10, 140, "Write your na") + WordAt(82.6F, 140, "me here")));
  ASSERT_TRUE(Tag(kTagAsTable, {0, 162, 200, 200}));
  for (const uint32_t type : {kTagAsArtifact, kTagAsTable}) ASSERT_TRUE(Tag(type, {0, 135, 200, 178}));
  EXPECT_EQ(Outline(), "Table(TR(TH(Ann) TD(12)) TR(TH(Joe) TD(34))) P(Write your name here)");
}

TEST_F(OrderEdits, AWordBelowTheRowsIsNotPartedByTheirColumns) {
  Open(Untagged(WordAt(10, 180, "Ann") + WordAt(80, 180, "12") + WordAt(10, 165, "Joe") + WordAt(80, 165, "34") +
                WordAt(10, 150, "Write your na") + WordAt(82.6F, 150, "me") + WordAt(170, 150, "USD")));
  ASSERT_TRUE(Tag(kTagAsTable, {0, 162, 200, 200}));
  for (const uint32_t type : {kTagAsArtifact, kTagAsTable}) ASSERT_TRUE(Tag(type, {0, 145, 200, 178}));
  EXPECT_NE(Outline().find("name"), std::string::npos) << Outline();
}

TEST_F(OrderEdits, WhatIsSaidOfATableHoldsForTheOneInItsPlace) {
  const std::string head = "TR(TH{/ID (north)}(a) TH{/ID (south)}(b))",
                    named = "TD{/A << /O /Table /Headers [(south)] >>}";
  for (const auto& [end, page] : {std::pair(" ", 0), {" | ", 0}, {" | ", 1}, {" | ", 2}}) {
    Open(test::OutlinedPdf("Table{/Lang (de) /T (Isles) /Alt (Animals)}(" + head + " TR(TD(1) " + named + "(2))" + end +
                           "TR(TD(3) " + named + "(4))" + end + "TR(TD(5) " + named + "(6)))"));
    ASSERT_TRUE(Tag(kTagAsTable, kPage, page));
    const auto table = FindTagTree(document_->Pdf())->GetRoot()->GetChild(0)->GetChild(0);
    EXPECT_EQ(table->GetText(kStructLanguage), u"de") << page;
    EXPECT_EQ(table->GetText(kStructTitle), u"Isles") << page;
    EXPECT_EQ(table->GetText(kStructAlternateText), u"Animals") << page;
    const std::string source = Source();
    EXPECT_NE(source.find("/ID (south)"), std::string::npos) << page;
    const std::regex names("/Headers");
    EXPECT_EQ(std::distance(std::sregex_iterator(source.begin(), source.end(), names), {}), 3) << page;
    TearDown();
  }
}

/// Two pages of a table that show its head and foot both, on grounds.
std::string TableWithRepeatedRows(const std::string& groupOfFoot = "TFoot") {
  const auto page = [](const std::string& one, const std::string& two, const std::string& head) {
    std::string content;
    int mcid = 0;
    for (const std::string& word : {std::string("a"), head, one, two, std::string("sum"), std::string("9")}) {
      const int x = mcid % 2 ? 100 : 10, y = 170 - 20 * (mcid / 2);
      content +=
          Marked("TD", mcid++,
                 "0.9 g " + std::to_string(x) + " " + std::to_string(y) + " 40 15 re f 0 g " + WordAt(x, y, word));
    }
    return test::Stream(content);
  };
  const auto cell = [](const std::string& start, const std::vector<int>& pages, int mcid) {
    std::string kids;
    for (const int page : pages)
      kids += "<< /Type /MCR /Pg " + std::to_string(page) + " 0 R /MCID " + std::to_string(mcid) + " >> ";
    return "<< /S /" + start + " 0 R /K [" + kids + "] >>";
  };
  return test::Pdf(
      {"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 7 0 R /MarkInfo << /Marked true >> >>",
       "<< /Type /Pages /Kids [3 0 R 4 0 R] /Count 2 /MediaBox [0 0 200 200] /Resources << /Font << /F << /Type /Font "
       "/Subtype /Type1 /BaseFont /Helvetica >> >> >> >>",
       "<< /Type /Page /Parent 2 0 R /Contents 5 0 R /StructParents 0 >>",
       "<< /Type /Page /Parent 2 0 R /Contents 6 0 R /StructParents 1 >>", page("1", "2", "b"),
       // Browsers write a blank behind it on some pages only.
       page("3", "4", "b "),
       "<< /Type /StructTreeRoot /K 8 0 R /ParentTree << /Nums [0 [16 0 R 17 0 R 18 0 R 19 0 R 22 0 R 23 0 R] 1 [16 0 "
       "R "
       "17 0 R 20 0 R 21 0 R 22 0 R 23 0 R]] >> >>",
       "<< /S /Table /P 7 0 R /K [9 0 R 10 0 R 11 0 R] >>", "<< /S /THead /P 8 0 R /K 12 0 R >>",
       "<< /S /TBody /P 8 0 R /K [13 0 R 14 0 R] >>", "<< /S /" + groupOfFoot + " /P 8 0 R /K 15 0 R >>",
       "<< /S /TR /P 9 0 R /K [16 0 R 17 0 R] >>", "<< /S /TR /P 10 0 R /K [18 0 R 19 0 R] >>",
       "<< /S /TR /P 10 0 R /K [20 0 R 21 0 R] >>", "<< /S /TR /P 11 0 R /K [22 0 R 23 0 R] >>",
       cell("TH /P 12", {3, 4}, 0), cell("TH /P 12", {3, 4}, 1), cell("TD /P 13", {3}, 2), cell("TD /P 13", {3}, 3),
       cell("TD /P 14", {4}, 2), cell("TD /P 14", {4}, 3), cell("TD /P 15", {3, 4}, 4), cell("TD /P 15", {3, 4}, 5)});
}

TEST_F(OrderEdits, RowsThatArePrintedOnEachPageAreNoneOfThePageThatIsFramed) {
  constexpr FloatRect kHead = {0, 165, 200, 200};
  for (const std::string foot : {"TFoot", "TBody"}) {
    for (int framed = 0; framed < 2; ++framed) {
      Open(TableWithRepeatedRows(foot));
      EXPECT_FALSE(Tag(kTagAsTable, kHead, framed));
      ASSERT_TRUE(Tag(kTagAsTable, kPage, framed));
      EXPECT_EQ(std::regex_replace(Outline(), std::regex("TH\\(([1-4])"), "TD($1"),
                "Table(THead(TR(TH(a a) TH(b b ))) TBody(TR(TD(1) TD(2)) TR(TD(3) TD(4))) " + foot +
                    "(TR(TD(sum sum) TD(9 9))))")
          << framed;
      TearDown();
    }
  }
}

TEST_F(OrderEdits, RowsWhoseHeadBecameATextFindNoOtherOne) {
  Open(TableWithRepeatedRows());
  for (const uint32_t type : {kTagAsTable, kTagAsNote}) Tag(type, {0, 125, 200, 200});
  for (const int page : {1, 0}) ASSERT_TRUE(Tag(kTagAsTable, kPage, page)) << "Without an end to it.";
  EXPECT_EQ(Heard(), "ab12sum9ab 34sum9");
}

TEST_F(OrderEdits, ARowThatGoesOnOnTheNextPageStaysBelowItsHead) {
  Open(test::OutlinedPdf("Table(TR(TH(a) TH(b)) TR(TD(1) TD(2)) TR(TD(3) TD(4 | 5)))"));
  ASSERT_TRUE(Tag(kTagAsTable, test::GetOutlineLines(1, 2)));
  EXPECT_EQ(Outline(), "Table(TR(TH(a) TH(b)) TR(TH(1) TD(2)) TR(TH(3) TD(4)) TR(TD() TD(5)))");
}

TEST_F(OrderEdits, RowsLoseNoHeadThatIsPrintedOnEachPage) {
  Open(TableWithRepeatedRows());
  const auto tree = FindTagTree(document_->Pdf());
  const auto foot = tree->GetRoot()->GetChild(0)->GetChild(2)->GetChild(0);
  tree->DeleteNode(foot->GetChild(1), /*recordUndo=*/true);
  SetSpan(*foot->GetChild(0), kColumnSpan, 2);
  ASSERT_TRUE(Tag(kTagAsArtifact, {0, 0, 200, 166}, 1));
  EXPECT_FALSE(Tag(kTagAsTable, {0, 147, 200, 200})) << "The last row is a title, which needs no head.";
}

TEST_F(OrderEdits, ATableThatShowsTheRowsThatItHasGetsNoMoreThanTheirNames) {
  const std::string rows = " TR(TD(bins) TD(Ann)) TR(TD(P(stairs) | L(LI(sweep))) TD(Bob)) TR(TD(doors) TD(Eve)))";
  const std::string head = "Table(TR(TH(What) TH(Who)) TR(TD(bins) TD(Ann)) ";
  const std::string named[] = {head + "TR(TD(P(stairs) L(LI(sweep))) TD(Bob)) TR(TD(doors) TD(Eve)))",
                               head + "TR(TH(P(stairs) L(LI(sweep))) TD(Bob)) TR(TH(doors) TD(Eve)))"};
  for (const int page : {0, 1}) {
    Open(test::OutlinedPdf("Table(TR(TH(What) TH(Who))" + rows));
    ASSERT_TRUE(Tag(kTagAsTable, kPage, page));
    EXPECT_EQ(Outline(), named[page]);
    TearDown();
    Open(test::OutlinedPdf("Table(TR(TD(What) TD(Who))" + rows));
    ASSERT_TRUE(Tag(kTagAsTable, kPage, page));
    EXPECT_EQ(Heard(), "WhatWhobinsAnnstairssweepBobdoorsEve") << "It gets heads. Page " << page;
    TearDown();
  }
}

TEST_F(OrderEdits, ATableKeepsTheRowsThatItHasWhereNothingShowsThem) {
  // The first cell stands in the middle of its two rows.
  std::string content;
  int mcid = 0;
  for (const auto& [x, y, word] :
       {std::tuple(10, 110, "Monday"), {80, 120, "clay"}, {140, 120, "ink"}, {80, 100, "wood"}, {140, 100, "yarn"}})
    content += Marked("TD", mcid++, WordAt(x, y, word));
  const auto cell = [](int row, int number, const std::string& more = "") {
    return "<< /S /TD /P " + std::to_string(row) + " 0 R /Pg 3 0 R /K " + std::to_string(number) + more + " >>";
  };
  Open(test::Pdf(
      {"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 6 0 R /MarkInfo << /Marked true >> >>",
       "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
       "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /StructParents 0 /Resources << /Font << /F 5 0 R >> >> >>",
       test::Stream(content), "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>",
       "<< /Type /StructTreeRoot /K 7 0 R /ParentTree << /Nums [0 [10 0 R 11 0 R 12 0 R 13 0 R 14 0 R]] >> >>",
       "<< /S /Table /P 6 0 R /K [8 0 R 9 0 R] >>", "<< /S /TR /P 7 0 R /K [10 0 R 11 0 R 12 0 R] >>",
       "<< /S /TR /P 7 0 R /K [13 0 R 14 0 R] >>", cell(8, 0, " /A << /O /Table /RowSpan 2 >>"), cell(8, 1), cell(8, 2),
       cell(9, 3), cell(9, 4)}));
  const std::string before = Outline();
  ASSERT_TRUE(Tag(kTagAsTable, kPage));
  EXPECT_EQ(Outline(), before);
  EXPECT_NE(Source().find("/RowSpan 2"), std::string::npos);
}

TEST_F(OrderEdits, AHeadThatIsPrintedOnEachPageStaysOneCell) {
  constexpr FloatRect kFirstHead = {5, 165, 60, 190};
  for (int page = 0; page < 2; ++page) {
    Open(TableWithRepeatedRows());
    const auto getTable = [this] { return std::regex_replace(Outline(), std::regex(" +( |\\))"), "$1"); };
    const std::string before = getTable();
    ASSERT_TRUE(Tag(kTagAsCell, kFirstHead, page));
    EXPECT_EQ(getTable(), before) << page;
    ASSERT_TRUE(Tag(kTagAsArtifact, kFirstHead, page));
    ASSERT_TRUE(Tag(kTagAsCell, kFirstHead, page));
    EXPECT_EQ(getTable(), before) << page;
    TearDown();
  }
}

TEST_F(OrderEdits, ATaggedTableThatIsFramedKeepsItsCaptionAndLeavesNoLinesBehind) {
  const std::string rows = "TR(TH(gnu) TH(emu)) TR(TD(12) TD(34))";
  const struct {
    std::string line;
    // Some browsers put both into a figure.
    bool isInFigure;
    std::string after;
  } kCases[] = {{"149", false, "Table(Caption(Isles) " + rows + ")"},  // touches the letters of the caption
                {"142", false, "Table(Caption(Isles) " + rows + ")"},
                {"142", true, "Figure(Table(" + rows + ") Caption(Isles))"}};
  for (const auto& [line, isInFigure, after] : kCases) {
    const std::string lines = "10 " + line + " 90 1 re 10 100 90 1 re f\n", right = "1 0 0 1 50 0 cm ",
                      top = isInFigure ? "15" : "7", parent = isInFigure ? "15" : "6",
                      caption = isInFigure ? "" : "8 0 R ";
    Open(test::Pdf(
        {"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 6 0 R /MarkInfo << /Marked true >> >>",
         "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
         "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /StructParents 0 /Resources << /Font << /F 5 0 R >> >> >>",
         test::Stream(Marked("Table", 0, lines) + Marked("Caption", 1, Text("Isles", 150)) +
                      Marked("TD", 2, Text("gnu", 125)) + Marked("TD", 3, Text("12", 105)) + right +
                      Marked("TD", 4, Text("emu", 125)) + Marked("TD", 5, Text("34", 105))),
         "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>",
         "<< /Type /StructTreeRoot /K " + top +
             " 0 R /ParentTree << /Nums [0 [7 0 R 8 0 R 11 0 R 13 0 R 12 0 R 14 0 R]] >> >>",
         "<< /S /Table /P " + parent + " 0 R /Pg 3 0 R /K [0 " + caption + "9 0 R 10 0 R] >>",
         "<< /S /Caption /P " + top + " 0 R /Pg 3 0 R /K 1 >>", "<< /S /TR /P 7 0 R /K [11 0 R 12 0 R] >>",
         "<< /S /TR /P 7 0 R /K [13 0 R 14 0 R] >>", "<< /S /TD /P 9 0 R /Pg 3 0 R /K 2 >>",
         "<< /S /TD /P 9 0 R /Pg 3 0 R /K 4 >>", "<< /S /TD /P 10 0 R /Pg 3 0 R /K 3 >>",
         "<< /S /TD /P 10 0 R /Pg 3 0 R /K 5 >>", "<< /S /Figure /P 6 0 R /K [7 0 R 8 0 R] >>"}));
    ASSERT_TRUE(Tag(kTagAsTable, kPage));
    EXPECT_EQ(std::regex_replace(Outline(), std::regex(" +\\)"), ")"), after);
    TearDown();
  }
}

TEST_F(OrderEdits, ACaptionThatIsFramedWithItsTableBecomesNoRow) {
  const std::string rows =
      "10 100 m 190 100 l 10 120 m 190 120 l 10 140 m 190 140 l 10 100 m 10 140 l 90 100 m 90 140 l "
      "190 100 m 190 140 l S BT /F 10 Tf 15 125 Td (gnu) Tj 80 0 Td (12) Tj -80 -20 Td (emu) Tj 80 0 Td "
      "(34) Tj ET\n";
  const std::string table = "Table(TR(TH(gnu) TD(12)) TR(TH(emu) TD(34)))",
                    caption = "Caption(Table 1. Animals of the isle)";
  for (const bool isAbove : {false, true}) {
    Open(Untagged(rows + Text("Table 1. Animals of the isle", isAbove ? 150 : 85)));
    ASSERT_TRUE(Tag(kTagAsTable, kPage));
    EXPECT_EQ(Outline(), isAbove ? caption + " " + table : table + " " + caption);
    TearDown();
  }
}

TEST_F(OrderEdits, ATableIsHeardRightBehindTheCaptionThatIsFramedWithIt) {
  const std::string rows =
      WordAt(10, 130, "gnu") + WordAt(80, 130, "emu") + WordAt(10, 115, "12") + WordAt(80, 115, "34");
  Open(TaggedPdf(
      {{Marked("Caption", 0, Text("Isles", 150)) + Marked("Figure", 1, "150 110 30 40 re f\n") + Marked("P", 2, rows),
        {"Caption", "Figure", "P"}}}));
  ASSERT_TRUE(Tag(kTagAsTable, {0, 100, 120, 170}));
  EXPECT_EQ(Outline(), "Caption(Isles) Table(TR(TH(gnu) TH(emu)) TR(TD(12) TD(34))) Figure()")
      << "A picture beside both stood between them.";
}

TEST_F(OrderEdits, ATableThatWasAPictureByMistakeComesBackWhole) {
  const std::string grounds = "0.9 g 10 150 60 15 re f 0 g 10 125 130 40 re S\n", caption = WordAt(10, 175, "Sums");
  Open(Untagged(grounds + caption + WordAt(15, 153, "Day") + WordAt(85, 153, "Rooms") + WordAt(15, 133, "May") +
                WordAt(85, 133, "12")));
  ASSERT_TRUE(Tag(kTagAsParagraph, {0, 170, 200, 200}));
  const FloatRect table = {0, 120, 200, 168};
  ASSERT_TRUE(Tag(kTagAsTable, table));
  ASSERT_TRUE(Tag(kTagAsFigureWithCaption, kPage));
  ASSERT_TRUE(Tag(kTagAsTable, table));
  EXPECT_EQ(Outline(), "Caption(Sums) Table(TR(TH(Day ) TH(Rooms)) TR(TD(May) TD(12)))");
}

TEST_F(OrderEdits, WhatRulesPartFromTheRowsStandsBesideTheTable) {
  std::string rules;
  for (const char* y : {"100", "120", "140"}) rules += "10 " + std::string(y) + " m 190 " + y + " l S\n";
  const std::string above = Text("Continued", 150), below = Text("See overleaf", 85),
                    rows = rules + WordAt(15, 126, "gnu") + WordAt(105, 126, "12") + WordAt(15, 106, "emu") +
                           WordAt(105, 106, "34");
  Open(Untagged(above + rows + below));
  const std::string table = "Table(TR(TH(gnu) TD(12)) TR(TH(emu) TD(34)))";
  for (const uint32_t type : {kTagAsArtifact, kTagAsTable}) ASSERT_TRUE(Tag(type, kPage));
  EXPECT_EQ(Outline(), "P(Continued) " + table + " P(See overleaf)") << "also where nothing had tags before";
  TearDown();
  Open(Untagged(above + rows + below));
  ASSERT_TRUE(Tag(kTagAsTable, kPage));
  EXPECT_EQ(Outline(), "P(Continued) " + table + " P(See overleaf)");
  ASSERT_TRUE(Tag(kTagAsArtifact, {0, 145, 200, 165}));
  ASSERT_TRUE(Tag(kTagAsTable, kPage));
  EXPECT_EQ(Outline(), table + " P(See overleaf)") << "what has its place keeps it";
}

TEST_F(OrderEdits, RowsTakeTheirHeadAlongWhereNothingElseNeedsIt) {
  const std::string head = "TR(TH(a) TH(b) TH(c))", rows = "TR(TD(1) TD(2) TD(3)) TR(TD(4) TD(5) TD(6))",
                    wide = "TR(TD(x) TD{/A << /O /Table /ColSpan 2 >>}(y))";
  for (const int first : {0, 1}) {
    Open(test::OutlinedPdf("Table(" + head + " " + rows + " " + wide + ")"));
    ASSERT_TRUE(Tag(kTagAsTable, test::GetOutlineLines(first, 2)));
    EXPECT_EQ(std::regex_replace(Outline(), std::regex("TH\\(([14])"), "TD($1"),
              "Table(" + head + " " + rows + ") Table(TR(TD(x) TD(y)))")
        << first;
    TearDown();
  }
}

TEST_F(OrderEdits, RowsThatAreStillToBeFilledInStayInTheirTable) {
  const std::string free = " TR(TD() TD() TD()) TR(TD() TD() TD()))", head = "Table(TR(TH(Name) TH(Town) TH(Age))",
                    row = " TR(TD(Ann) TD(Oslo) TD(12))";
  const struct {
    std::string table;
    FloatRect framed;
  } kCases[] = {{head + free, test::GetOutlineLines(0, 0)},
                {head + free, kPage},
                {head + row + free, test::GetOutlineLines(1, 1)},
                {head + row + free, kPage},
                {head + " TR(TD() TD() TD())" + row + free, kPage}};
  for (const auto& [table, framed] : kCases) {
    for (const uint32_t mistake : {+kTagAsTable, +kTagAsArtifact, +kTagAsHeading1}) {
      Open(test::OutlinedPdf(table));
      for (const uint32_t type : {mistake, +kTagAsTable}) ASSERT_TRUE(Tag(type, framed));
      EXPECT_EQ(std::regex_replace(Outline(), std::regex(" \\)"), ")"), table) << mistake;
      TearDown();
    }
  }
}

/// Around three rows of three cells.
std::string DrawGrid() {
  std::string grid;
  for (const int y : {192, 176, 162, 148}) grid += "8 " + std::to_string(y) + " m 143 " + std::to_string(y) + " l S\n";
  for (const int x : {8, 53, 98, 143}) grid += std::to_string(x) + " 148 m " + std::to_string(x) + " 192 l S\n";
  return grid;
}

TEST_F(OrderEdits, FieldsFillTheRowsOfATableThatIsFramedWithoutItsHead) {
  const std::string row = " TD(Form(@Widget)) TD(Form(@Widget)))",
                    table = "Table(TR(TH(a) TH(b) TH(c)) TR(TD(1)" + row + " TR(TD(2)" + row + ")";
  for (const int first : {0, 1}) {
    Open(test::OutlinedPdf(table, "", DrawGrid()));
    const std::string before = Outline();
    ASSERT_TRUE(Tag(kTagAsTable, test::GetOutlineLines(first, 2)));
    EXPECT_EQ(Outline(), before) << first;
    TearDown();
  }
}

TEST_F(OrderEdits, FieldsWithoutCellsFillTheRowsOfTheirTableWhenItComesBack) {
  const std::string row = " TR(TD(Form(@Widget)) TD(Form(@Widget)) TD(Form(@Widget)))";
  for (const uint32_t mistake : {+kTagAsArtifact, +kTagAsParagraph, +kTagAsFigure}) {
    Open(test::OutlinedPdf("Table(TR(TH(Name) TH(Town) TH(Age))" + row + row + ")", "", DrawGrid()));
    const std::string before = Outline();
    const auto tree = FindTagTree(document_->Pdf());
    const auto all = tree->GetRoot()->GetChild(0), table = all->GetChild(0);
    for (const int i : {1, 2})
      for (const int j : {0, 1, 2})
        tree->MoveNode(table->GetChild(i)->GetChild(j)->GetChild(0), all, all->GetLastChild());
    for (const uint32_t type : {mistake, +kTagAsTable}) ASSERT_TRUE(Tag(type, test::GetOutlineLines(0, 2)));
    EXPECT_EQ(Outline(), before) << mistake;
    TearDown();
  }
}

TEST_F(OrderEdits, ARowThatAGroupReachesIntoStaysAlsoWithMoreCellsThanColumns) {
  const std::string head = "Table(TR(TD(1) TD(2) TD(3)) TR(TD", last = "(g) TD(b) TD(c)) TR(",
                    next = ") TR(TD(f) TD(h)))";
  Open(test::OutlinedPdf(head + "{/A << /O /Table /RowSpan 3 >>}" + last + "TD(d) TD(e) TD() TD()" + next));
  ASSERT_TRUE(Tag(kTagAsArtifact, test::GetOutlineLines(2, 2)));
  EXPECT_EQ(Outline(), head + last + "TD() TD() TD() TD()" + next);
}

TEST_F(OrderEdits, ASheetToSignHasRowsOfNothingButFields) {
  std::string sheet = WordAt(10, 178, "Name") + WordAt(80, 178, "Age");
  for (const int y : {195, 170, 145, 120}) sheet += "5 " + std::to_string(y) + " m 145 " + std::to_string(y) + " l S\n";
  for (const int x : {5, 75, 145}) sheet += std::to_string(x) + " 120 m " + std::to_string(x) + " 195 l S\n";
  Open(FormPdf(sheet, {{8, 149, 72, 166}, {78, 149, 142, 166}, {8, 124, 72, 141}, {78, 124, 142, 141}}, "Tx"));
  ASSERT_TRUE(Tag(kTagAsTable, {2, 117, 148, 198}));
  const std::string row = " TR(TD(Form(@)) TD(Form(@)))";
  EXPECT_EQ(Outline(), "Table(TR(TH(Name) TH(Age))" + row + row + ")");
}

TEST_F(OrderEdits, ASheetToTickOffHasRowsOfNothingButNames) {
  std::string sheet = WordAt(80, 160, "Here") + WordAt(140, 160, "Paid");
  for (int y = 155; const char* name : {"Date", "March", "April", "May"}) {
    sheet += "5 " + std::to_string(y) + " m 195 " + std::to_string(y) + " l S\n";
    for (const int x : {5, 75, 135, 195}) sheet += std::to_string(x) + " " + std::to_string(y) + " 1 20 re f\n";
    sheet += WordAt(10, y + 5, name);
    y -= 20;
  }
  Open(Untagged(sheet));
  ASSERT_TRUE(Tag(kTagAsTable, kPage));
  EXPECT_EQ(Outline(),
            "Table(TR(TH(Date) TH(Here) TH(Paid)) TR(TD(March) TD() TD()) TR(TD(April) TD() TD()) "
            "TR(TD(May) TD() TD()))");
}

TEST_F(OrderEdits, ATextThatComesBackGoesIntoNoEmptyRow) {
  // The first cell of the last two rows is one.
  Open(Untagged(
      "10 100 180 60 re 70 120 m 190 120 l 10 140 m 190 140 l 70 100 m 70 160 l 130 100 m 130 160 l S BT /F 10 Tf "
      "15 145 Td [(a)-5400(b)-5400(c)]TJ 0 -20 Td (two)Tj 0 -12 Td (lines)Tj 60 12 Td [(d)-5400(e)]TJ 0 -20 Td "
      "[(f)-5400(g)]TJ ET\n" +
      WordAt(15, 90, "from") + WordAt(75, 90, "ten") + WordAt(135, 90, "on")));
  const FloatRect text = {0, 85, 200, 99};
  ASSERT_TRUE(Tag(kTagAsTable, {0, 99, 200, 165}));
  ASSERT_TRUE(Tag(kTagAsParagraph, text));
  ASSERT_TRUE(Tag(kTagAsArtifact, {72, 99, 200, 118}));
  for (const uint32_t type : {kTagAsArtifact, kTagAsParagraph}) ASSERT_TRUE(Tag(type, text));
  EXPECT_EQ(Outline(), "Table(TR(TH(a) TH(b) TH(c)) TR(TH(two lines) TH(d) TD(e)) TR(TH() TD())) P(from ten on)");
}

TEST_F(OrderEdits, FieldsBelowTheirLabelsAreReadFromTheTop) {
  Open(FormPdf(WordAt(10, 182, "Child") + WordAt(105, 182, "Class") + WordAt(10, 142, "Parent") +
                   WordAt(10, 102, "Doctor") + WordAt(105, 102, "Bus"),
               {{10, 160, 95, 178}, {105, 160, 190, 178}, {10, 120, 190, 138}, {10, 80, 95, 98}, {105, 80, 190, 98}},
               "Tx"));
  const std::string first =
      "TR(TH(Child) TH(Class)) TR(TD(Form(@)) TD(Form(@))) TR(TD(Parent) TD()) TR(TD(Form(@)) TD())";
  ASSERT_TRUE(Tag(kTagAsTable, {5, 118, 195, 195}));
  EXPECT_EQ(Outline(), "Table(" + first + ")");
  ASSERT_TRUE(Tag(kTagAsTable, {5, 99, 195, 195}));
  EXPECT_EQ(Outline(), "Table(" + first + " TR(TD(Doctor Bus) TD()))") << "with labels whose fields lie outside";
}

TEST_F(OrderEdits, FieldsStandInTheRowsOfTheWordsBesideThem) {
  std::string words;
  std::vector<FloatRect> fields;
  for (float y = 180; const auto& row : {std::array{"Item", "Price", "Sum"}, {"tea", "2", ""}, {"milk", "1", ""}}) {
    for (int x = 10; const char* word : row) {
      words += WordAt(x, static_cast<int>(y), word);
      x += 65;
    }
    if (row[2][0] == 0) fields.push_back({140, y - 3, 190, y + 13});
    y -= 25;
  }
  Open(FormPdf(words, fields, "Tx"));
  ASSERT_TRUE(Tag(kTagAsTable, kPage));
  EXPECT_EQ(Outline(),
            "Table(TR(TH(Item) TH(Price) TH(Sum)) TR(TH(tea) TD(2) TD(Form(@))) TR(TH(milk) TD(1) TD(Form(@))))");
}

TEST_F(OrderEdits, ANameThatFillsItsColumnEndsWhereTheNextOneHasANumberOrFieldsOfItsOwn) {
  const auto draw = [](const std::vector<const char*>& lines) {
    std::string words = "5 176 190 1 re f\n" + WordAt(10, 180, "What") + WordAt(130, 180, "Yes");
    for (int y = 165; const char* line : lines) words += WordAt(10, std::exchange(y, y - 12), line);
    return words;
  };
  const struct {
    std::vector<const char*> lines;
    std::vector<float> fields;
    std::string rows;
  } cases[] = {
      {{"milk", "bread and butter", "jam and honey", "salt"},
       {162, 150, 138, 126},
       "TR(TD(milk) TD(Form(@))) TR(TD(bread and butter) TD(Form(@))) TR(TD(jam and honey) TD(Form(@))) "
       "TR(TD(salt) TD(Form(@)))"},
      {{"1. Is it new?", "2. Did you wash it?", "3. Is it dry?"},
       {},
       "TR(TD(1. Is it new?) TD()) TR(TD(2. Did you wash it?) TD()) TR(TD(3. Is it dry?) TD())"},
      {{"Did you wash it in", "the old tub, or did", "you rinse it?", "Is it dry?", "Is it new?"},
       {162, 126, 114},
       "TR(TD(Did you wash it in the old tub, or did you rinse it?) TD(Form(@))) TR(TD(Is it dry?) TD(Form(@))) "
       "TR(TD(Is it new?) TD(Form(@)))"},
  };
  for (const auto& [lines, bottoms, rows] : cases) {
    std::vector<FloatRect> fields;
    for (const float bottom : bottoms) fields.push_back({132, bottom, 143, bottom + 12});
    Open(FormPdf(draw(lines), fields, "Btn"));
    ASSERT_TRUE(Tag(kTagAsTable, kPage));
    EXPECT_EQ(Outline(), "Table(TR(TH(What) TH(Yes)) " + rows + ")");
    TearDown();
  }
}

TEST_F(OrderEdits, HeadsAboveFieldsArePartedHoweverCloseTheyStand) {
  std::string words = WordAt(10, 180, "Dish") + WordAt(100, 180, "Yes") + WordAt(128, 180, "No") +
                      WordAt(151, 180, "Maybe"),
              rows;
  std::vector<FloatRect> fields;
  for (int y = 165; const std::string dish : {"Fish", "Soup", "Cake"}) {
    words += WordAt(10, y, dish);
    for (const float x : {103, 130, 160}) fields.push_back({x, y - 1.f, x + 9, y + 8.f});
    rows += " TR(TD(" + dish + ") TD(Form(@)) TD(Form(@)) TD(Form(@)))";
    y -= 15;
  }
  Open(FormPdf(words, fields, "Btn"));
  ASSERT_TRUE(Tag(kTagAsTable, kPage));
  EXPECT_EQ(Outline(), "Table(TR(TD(Dish) TD(Yes) TD(No) TD(Maybe))" + rows + ")");
}

/// Each "box" is drawn, as browsers do it.
std::string PdfWithDrawnBoxes(const std::string& outline) {
  // In as many bytes.
  const std::regex word("BT /F 10 Tf (\\d+ \\d+) Td \\(box\\) Tj ET");
  return std::regex_replace(test::OutlinedPdf(outline), word, "$1 8 8 re S" + std::string(18, ' '));
}

TEST_F(OrderEdits, PrintedFieldsStayInTheirCellsInANewTable) {
  const std::string boxes = " TD(Form(box)) TD(Form(box)))", head = "Table(TR(TH(No) TH(Name) TH(Choice))";
  const auto row = [](const std::string& name, const std::string& choice) {
    return " TR(TH(" + name + ") TD(Ann) TD(" + choice + "))";
  };
  for (const std::string& table : {"Table(TR(TD() TD(Yes) TD(No)) TR(TD(Fish)" + boxes + " TR(TH(Soup)" + boxes +
                                       " TR(TH(cake) TD(Form(box) hot) TD()))",
                                   head + row("1", "Span(Form(box) yes)") + row("2", "Span(Form(box) no)") + ")",
                                   head + row("1", "for Form(box)") + row("2", "to Form(box May)") + ")"}) {
    Open(PdfWithDrawnBoxes(table));
    const std::string before = Outline();
    ASSERT_TRUE(Tag(kTagAsTable, kPage));
    EXPECT_EQ(Outline(), before);
    TearDown();
  }
  for (int page = 0; page < 2; ++page) {
    Open(TableWithRepeatedRows());
    const auto tree = FindTagTree(document_->Pdf());
    const auto body = tree->GetRoot()->GetChild(0)->GetChild(1);
    for (int i = 0; const auto line = body->GetChild(i); ++i) {
      const auto cell = line->GetChild(1), answer = cell->GetChild(0);
      tree->MoveNode(answer, tree->CreateNode({{cell, nullptr, nullptr}, u"", u"Form"}), nullptr);
    }
    const std::string before = Outline();
    ASSERT_TRUE(Tag(kTagAsTable, kPage, page));
    EXPECT_EQ(std::regex_replace(Outline(), std::regex("TH\\(([13])"), "TD($1"), before) << page;
    TearDown();
  }
}

TEST_F(OrderEdits, DrawnCheckBoxesAreHeardBeforeTheirWordsInANewText) {
  Open(PdfWithDrawnBoxes("P(Form(box) fish) P(Form(box) soup) P(Thanks)"));
  ASSERT_TRUE(Tag(kTagAsParagraph, test::GetOutlineLines(0, 3)));
  EXPECT_EQ(Outline(), "P(Form() fish Form() soup) P(Thanks)");
  ASSERT_TRUE(Tag(kTagAsHeading2, test::GetOutlineLines(2, 3)));
  EXPECT_EQ(Outline(), "P(Form() fish) H2(Form() soup) P(Thanks)");
  TearDown();
  const std::string name = Marked("P", 0, WordAt(10, 100, "Name")), field = Marked("Form", 1, "50 90 60 40 re S\n");
  for (const bool isInLabel : {false, true}) {
    Open(TaggedPdf({{name + field, {"P", "Form"}}}));
    const auto tree = FindTagTree(document_->Pdf());
    const auto text = tree->GetRoot()->GetChild(0)->GetChild(0);
    const auto around = isInLabel ? tree->CreateNode({{text, text->GetLastChild(), nullptr}, u"", u"NonStruct"}) : text;
    tree->MoveNode(GetNextSibling(text), around, around->GetLastChild());
    ASSERT_TRUE(Tag(kTagAsParagraph, {0, 95, 200, 115}));
    EXPECT_EQ(Outline(), "P(Name Form())") << "The frame cuts its border.";
    TearDown();
  }
}

TEST_F(OrderEdits, AFieldBesideTheFirstOfManyLinesStandsInTheirRow) {
  std::string words = "5 176 190 1 re f\n" + WordAt(10, 180, "Question") + WordAt(100, 180, "Answer");
  for (int y = 162; const char* line : {"Did you like", "the soup, the", "cake and the", "red wine?", "Was it hot?"})
    words += WordAt(10, std::exchange(y, y - 12), line);
  Open(FormPdf(words, {{100, 160, 190, 173}, {100, 112, 190, 125}}, "Tx"));
  ASSERT_TRUE(Tag(kTagAsTable, kPage));
  EXPECT_EQ(Outline(),
            "Table(TR(TH(Question) TH(Answer)) TR(TD(Did you like the soup, the cake and the red wine?) TD(Form(@))) "
            "TR(TD(Was it hot?) TD(Form(@))))");
}

TEST_F(OrderEdits, ChoicesStandBelowTheHeadThatStandsOverTheirCheckBoxesAlone) {
  std::string words = WordAt(10, 180, "By") + WordAt(100, 180, "When"), squares = "0.9 g ";
  std::vector<FloatRect> fields;
  for (int y = 165; const auto& [way, time] : {std::pair("post", "at noon"), {"train", "at night"}, {"car", "soon"}}) {
    words += WordAt(32, y, way) + WordAt(116, y, time);
    for (const int x : {11, 101}) {
      fields.push_back({x + 0.f, y - 1.f, x + 9.f, y + 8.f});
      squares += std::to_string(x) + " " + std::to_string(y - 1) + " 9 9 re f ";
    }
    y -= 15;
  }
  Open(FormPdf(words, fields, "Btn"));
  ASSERT_TRUE(Tag(kTagAsTable, kPage));
  EXPECT_EQ(Outline(),
            "Table(TR(TH(By) TH(When)) TR(TD(Form(@) post) TD(Form(@) at noon)) "
            "TR(TD(Form(@) train) TD(Form(@) at night)) TR(TD(Form(@) car) TD(Form(@) soon)))");
  TearDown();
  Open(Untagged(squares + "0 g " + words));
  ASSERT_TRUE(Tag(kTagAsTable, kPage));
  EXPECT_EQ(Outline(),
            "Table(TR(TH(By) TH(When)) TR(TH(post) TD(at noon)) TR(TH(train) TD(at night)) TR(TH(car) TD(soon)))")
      << "printed";
}

TEST_F(OrderEdits, ATextBesideATableStaysOneWhereItsTagsOrTheLinesOfTheTableSaySo) {
  const std::string rows = "TR(TD(1) TD(2)) TR(TD(3) TD(4))", table = "Table(TR(TH(1) TD(2)) TR(TH(3) TD(4)))";
  const FloatRect area = test::GetOutlineLines(1, 2);
  const auto draw = [](float left, float bottom, float width, float height) {
    std::ostringstream line;
    line << left << ' ' << bottom << ' ' << width << ' ' << height << " re f\n";
    return line.str();
  };
  const std::string rules = draw(5, area.top, 190, 1) + draw(5, area.bottom, 190, 1),
                    columnLine = draw(test::GetOutlinePoint(1, 1).x - 5, area.bottom, 1, area.top - area.bottom);
  const struct {
    std::string before, lines, after;
  } cases[] = {
      {"H2(Isles) Table(" + rows + ") H2(Seas)", "", "H2(Isles) " + table + " H2(Seas)"},
      {"P(Isles) Table(" + rows + ")", "", "Table(TR(TD(Isles) TD()) TR(TH(1) TD(2)) TR(TH(3) TD(4)))"},
      {"P(Isles) Table(" + rows + ") P(Seas)", rules, "P(Isles) " + table + " P(Seas)"},
      {"P(Isles) Table(" + rows + ") P(Seas)", columnLine, "P(Isles) " + table + " P(Seas)"},
      {"P(Form(@Widget) cash) Table(" + rows + ")", columnLine, "P(Form(@) cash) " + table},
      {"Table(NonStruct(Isles) " + rows + ")", "", "Table(NonStruct(Isles) TR(TH(1) TD(2)) TR(TH(3) TD(4)))"},
      {"H2(Isles) P(a)", "", "Table(TR(TD(Isles)) TR(TD(a)))"},
  };
  for (const auto& [before, lines, after] : cases) {
    Open(test::OutlinedPdf(before, "", lines));
    ASSERT_TRUE(Tag(kTagAsTable, kPage));
    EXPECT_EQ(Outline(), after);
    TearDown();
  }
  Open(test::OutlinedPdf("Table(" + rows + ") P(Seas Lakes)"));
  ASSERT_TRUE(Tag(kTagAsTable, test::GetOutlineLines(0, 2)));
  EXPECT_EQ(Outline(), table + " P(Seas Lakes)") << "The text goes on outside of the frame.";
}

TEST_F(OrderEdits, TextsThatWereTakenForRowsLeaveTheirTableInAnyOrder) {
  const FloatRect first = {5, 175, 200, 195}, second = {5, 145, 200, 165}, third = {5, 115, 200, 135};
  const std::string words = Text("Name", 180) + Text("Street", 150) + Text("Town", 120);
  const std::vector<FloatRect> fields = {{80, 178, 180, 190}, {80, 148, 180, 160}, {80, 118, 180, 130}};
  for (const bool areFields : {false, true}) {
    Open(FormPdf(words, areFields ? fields : std::vector<FloatRect>(), "Tx"));
    for (const FloatRect& text : {first, second, third}) ASSERT_TRUE(Tag(kTagAsParagraph, text));
    const std::string before = Outline();
    ASSERT_TRUE(Tag(kTagAsTable, kPage));
    ASSERT_EQ(Outline().find("P("), std::string::npos) << Outline();
    for (const FloatRect& text : {second, first, third}) ASSERT_TRUE(Tag(kTagAsParagraph, text));
    EXPECT_EQ(Outline(), before);
    TearDown();
  }
}

TEST_F(OrderEdits, CloseColumnsStayApartWhenATextBecomesATable) {
  std::string content, rows;
  const char* const kRows[][2] = {{"120", "black page"}, {"31", "no"}, {"5", "yes"}, {"112", "no"}};
  for (int y = 180; const auto& [number, text] : kRows) {
    const double left = 80 - 5.56 * std::string(number).size();
    const std::string rest = " " + std::to_string(y) + " Td (";
    content +=
        "BT /F 10 Tf " + std::to_string(left) + rest + number + ") Tj ET BT /F 10 Tf 82" + rest + text + ") Tj ET\n";
    rows += std::string(rows.empty() ? "" : " ") + "TR(TH(" + number + ") TD(" + text + "))";
    y -= 12;
  }
  Open(Untagged(content));
  ASSERT_TRUE(Tag(kTagAsParagraph, kPage));
  ASSERT_TRUE(Tag(kTagAsTable, kPage));
  EXPECT_EQ(std::regex_replace(Outline(), std::regex(" \\)"), ")"), "Table(" + rows + ")");
}

TEST_F(OrderEdits, LinesWithoutColumnsAreRows) {
  const std::string exponent = "BT /F 7 Tf 33 154 Td (2) Tj ET\n";
  Open(Untagged(Text("One", 180) + Text("Two", 150) + exponent + Text("Three", 120)));
  ASSERT_TRUE(Tag(kTagAsTable, kPage));
  EXPECT_EQ(std::regex_replace(StructText(), std::regex("[ \n]+"), " "),
            "Document Table (block) TR TD \"One\" TR TD \"Two2\" TR TD \"Three\" ");
}

TEST_F(OrderEdits, CaptionsOfPicturesStayAmongTheRowsOfANewTable) {
  std::string content;
  for (int number = 0; const char* word : {"sun", "moon", "star", "sky"}) {
    const int x = number % 2 ? 110 : 10, y = 150 - 60 * (number / 2);
    content += "q 40 0 0 25 " + std::to_string(x) + " " + std::to_string(y) +
               " cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\nBT /F 8 Tf " + std::to_string(x) + " " +
               std::to_string(y - 10) + " Td (Figure " + std::to_string(++number) + ": " + word + ") Tj ET\n";
  }
  Open(Untagged(content));
  ASSERT_TRUE(Tag(kTagAsTable, kPage));
  EXPECT_EQ(
      Outline(),
      "Table(TR(TD(Figure()) TD(Figure())) TR(TH(Figure 1: sun) TD(Figure 2: moon)) TR(TD(Figure()) TD(Figure())) "
      "TR(TH(Figure 3: star) TD(Figure 4: sky)))");
}

TEST_F(OrderEdits, PicturesOfANewTableStandInItsRowsAndPaintedLinesDoNot) {
  const std::string picture = " cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n";
  Open(Untagged("q 30 0 0 30 10 145" + picture + Text("One", 155) + Text("Two", 120) + "q 30 0 0 30 100 60" + picture +
                "q 150 0 0 .5 10 140" + picture));
  ASSERT_TRUE(Tag(kTagAsTable, kPage));
  EXPECT_EQ(Outline(), "Table(TR(TD(One Figure())) TR(TD(Two)) TR(TD(Figure())))");
}

}  // namespace
}  // namespace lumarch
