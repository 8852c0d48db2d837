// Tables that are framed, and cells that are parted.
#include "tests/engine/order/order_edits.h"

namespace lumarch {
namespace {

std::string WordAt(int x, int y, const std::string& word) {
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
  for (const FloatRect& cell : {FloatRect{50, 175, 95, 200}, FloatRect{95, 175, 200, 200}})
    ASSERT_TRUE(Tag(kTagAsParagraph, cell));
  ASSERT_TRUE(Tag(kTagAsParagraph, test::GetOutlineLines(1, 1)));
  EXPECT_EQ(Outline(), "Table(TR(TD(a) TD() TD())) P(b) P(c) P(d e f) P(g)");
}

TEST_F(OrderEdits, AFrameThatCutsTheEndsOfCellsOffTakesThemWhole) {
  Open(test::OutlinedPdf("Table(TR(TD(a) TD(Great\\040Hall)) TR(TD(b) TD(c)))"));
  ASSERT_TRUE(Tag(kTagAsParagraph, {0, 100, 85, 200}));
  EXPECT_EQ(Outline(), "P(a Great Hall b c)");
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
         // Browsers tag the ground of a row beside its cells.
         test::Stream(Marked("TR", 2, "0.9 g 20 110 160 40 re f 0 g ") + Marked("P", 0, Text("Day", 120)) +
                      Marked("P", 1, "BT /F 10 Tf 60 138 Td (Tide) Tj -18 -18 Td (low) Tj 40 0 Td (high) Tj ET\n")),
         "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>",
         "<< /Type /StructTreeRoot /K 7 0 R /ParentTree << /Nums [0 [9 0 R 10 0 R 8 0 R]] >> >>",
         "<< /S /Table /P 6 0 R /K 8 0 R >>", "<< /S /TR /P 7 0 R /Pg 3 0 R /K [2 9 0 R 10 0 R] >>",
         "<< /S /TH /P 8 0 R /Pg 3 0 R /K 0 >>",
         "<< /S /TH /P 8 0 R /Pg 3 0 R /K 1 /A << /O /Table /ColSpan 2 >> >>"}));
    for (const FloatRect& part : {first, second}) ASSERT_TRUE(Tag(kTagAsCell, part));
    EXPECT_EQ(std::regex_replace(StructText(), std::regex("\\s"), ""),
              R"(Table(block)TR""TH:/RowSpan2"Day"TH:/ColSpan2"Tide"TRTH"low"TH"high")");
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
}

TEST_F(OrderEdits, ANoteBelowAShortTableStaysBelowItsSum) {
  Open(Untagged(WordAt(10, 160, "Item") + WordAt(90, 160, "Number") + WordAt(150, 160, "Sum") +
                WordAt(10, 145, "Chair") + WordAt(90, 145, "1") + WordAt(150, 145, "40") + WordAt(90, 130, "Total") +
                WordAt(150, 130, "40") + WordAt(10, 100, "All") + WordAt(30, 100, "included")));
  ASSERT_TRUE(Tag(kTagAsTable, kPage));
  EXPECT_EQ(Outline(),
            "Table(TR(TH(Item) TH(Number) TH(Sum)) TR(TD(Chair) TD(1) TD(40)) TR(TD() TD(Total) TD(40)) "
            "TR(TD(All included) TD() TD()))");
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
      "TR(TD(7) TD(8) TD(y)) TR(TD(9) TD(0) TD(z)))"};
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

TEST_F(OrderEdits, WhatIsSaidOfATableHoldsForTheOneInItsPlace) {
  const std::string head = "TR(TH{/ID (north)}(a) TH{/ID (south)}(b))",
                    named = "TD{/A << /O /Table /Headers [(south)] >>}";
  for (int page = 0; page < 3; ++page) {
    Open(test::OutlinedPdf("Table{/Lang (de) /T (Isles) /Alt (Animals)}(" + head + " TR(TD(1) " + named +
                           "(2)) | TR(TD(3) " + named + "(4)) | TR(TD(5) " + named + "(6)))"));
    ASSERT_TRUE(Tag(kTagAsTable, kPage, page));
    const auto table = FindTagTree(document_->Pdf())->GetRoot()->GetChild(0)->GetChild(0);
    EXPECT_EQ(table->GetText(kStructLanguage), u"de") << page;
    EXPECT_EQ(table->GetText(kStructTitle), u"Isles") << page;
    EXPECT_EQ(table->GetText(kStructAlternateText), u"Animals") << page;
    const std::string source = Source();
    EXPECT_NE(source.find("/ID (south)"), std::string::npos) << page;
    EXPECT_NE(source.find("/Headers"), std::string::npos) << page;
    TearDown();
  }
}

TEST_F(OrderEdits, RowsThatArePrintedOnEachPageAreNoneOfThePageThatIsFramed) {
  const auto page = [](const std::string& one, const std::string& two) {
    std::string content;
    int mcid = 0;
    for (const std::string& word :
         {std::string("a"), std::string("b"), one, two, std::string("sum"), std::string("9")}) {
      const int x = mcid % 2 ? 100 : 10, y = 170 - 20 * (mcid / 2);
      content += Marked("TD", mcid++, WordAt(x, y, word));
    }
    return test::Stream(content);
  };
  const auto cell = [](const std::string& start, const std::vector<int>& pages, int mcid) {
    std::string kids;
    for (const int page : pages)
      kids += "<< /Type /MCR /Pg " + std::to_string(page) + " 0 R /MCID " + std::to_string(mcid) + " >> ";
    return "<< /S /" + start + " 0 R /K [" + kids + "] >>";
  };
  const std::string pdf = test::Pdf(
      {"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 7 0 R /MarkInfo << /Marked true >> >>",
       "<< /Type /Pages /Kids [3 0 R 4 0 R] /Count 2 /MediaBox [0 0 200 200] /Resources << /Font << /F << /Type /Font "
       "/Subtype /Type1 /BaseFont /Helvetica >> >> >> >>",
       "<< /Type /Page /Parent 2 0 R /Contents 5 0 R /StructParents 0 >>",
       "<< /Type /Page /Parent 2 0 R /Contents 6 0 R /StructParents 1 >>",
       page("1", "2"),
       page("3", "4"),
       "<< /Type /StructTreeRoot /K 8 0 R /ParentTree << /Nums [0 [16 0 R 17 0 R 18 0 R 19 0 R 22 0 R 23 0 R] 1 [16 0 "
       "R "
       "17 0 R 20 0 R 21 0 R 22 0 R 23 0 R]] >> >>",
       "<< /S /Table /P 7 0 R /K [9 0 R 10 0 R 11 0 R] >>",
       "<< /S /THead /P 8 0 R /K 12 0 R >>",
       "<< /S /TBody /P 8 0 R /K [13 0 R 14 0 R] >>",
       "<< /S /TFoot /P 8 0 R /K 15 0 R >>",
       "<< /S /TR /P 9 0 R /K [16 0 R 17 0 R] >>",
       "<< /S /TR /P 10 0 R /K [18 0 R 19 0 R] >>",
       "<< /S /TR /P 10 0 R /K [20 0 R 21 0 R] >>",
       "<< /S /TR /P 11 0 R /K [22 0 R 23 0 R] >>",
       cell("TH /P 12", {3, 4}, 0),
       cell("TH /P 12", {3, 4}, 1),
       cell("TD /P 13", {3}, 2),
       cell("TD /P 13", {3}, 3),
       cell("TD /P 14", {4}, 2),
       cell("TD /P 14", {4}, 3),
       cell("TD /P 15", {3, 4}, 4),
       cell("TD /P 15", {3, 4}, 5)});
  for (int framed = 0; framed < 2; ++framed) {
    Open(pdf);
    ASSERT_TRUE(Tag(kTagAsTable, kPage, framed));
    EXPECT_EQ(
        std::regex_replace(Outline(), std::regex("TH\\(([1-4])"), "TD($1"),
        "Table(THead(TR(TH(a a) TH(b b))) TBody(TR(TD(1) TD(2)) TR(TD(3) TD(4))) TFoot(TR(TD(sum sum) TD(9 9))))");
    TearDown();
  }
}

TEST_F(OrderEdits, ATaggedTableThatIsFramedKeepsItsCaptionAndLeavesNoLinesBehind) {
  // The upper one touches the letters of the caption.
  for (const char* line : {"149", "142"}) {
    const std::string lines = "10 " + std::string(line) + " 90 1 re 10 100 90 1 re f\n", right = "1 0 0 1 50 0 cm ";
    Open(test::Pdf(
        {"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 6 0 R /MarkInfo << /Marked true >> >>",
         "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
         "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /StructParents 0 /Resources << /Font << /F 5 0 R >> >> >>",
         test::Stream(Marked("Table", 0, lines) + Marked("Caption", 1, Text("Isles", 150)) +
                      Marked("TD", 2, Text("gnu", 125)) + Marked("TD", 3, Text("12", 105)) + right +
                      Marked("TD", 4, Text("emu", 125)) + Marked("TD", 5, Text("34", 105))),
         "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>",
         "<< /Type /StructTreeRoot /K 7 0 R /ParentTree << /Nums [0 [7 0 R 8 0 R 11 0 R 13 0 R 12 0 R 14 0 R]] >> >>",
         "<< /S /Table /P 6 0 R /Pg 3 0 R /K [0 8 0 R 9 0 R 10 0 R] >>", "<< /S /Caption /P 7 0 R /Pg 3 0 R /K 1 >>",
         "<< /S /TR /P 7 0 R /K [11 0 R 12 0 R] >>", "<< /S /TR /P 7 0 R /K [13 0 R 14 0 R] >>",
         "<< /S /TD /P 9 0 R /Pg 3 0 R /K 2 >>", "<< /S /TD /P 9 0 R /Pg 3 0 R /K 4 >>",
         "<< /S /TD /P 10 0 R /Pg 3 0 R /K 3 >>", "<< /S /TD /P 10 0 R /Pg 3 0 R /K 5 >>"}));
    ASSERT_TRUE(Tag(kTagAsTable, kPage));
    EXPECT_EQ(Outline(), "Table(Caption(Isles) TR(TH(gnu) TH(emu)) TR(TD(12) TD(34)))");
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

TEST_F(OrderEdits, AHeadingThatIsFramedWithTheTableBelowStaysOne) {
  const std::string rows = "TR(TD(1) TD(2)) TR(TD(3) TD(4))";
  const struct {
    std::string before, after;
  } cases[] = {
      {"H2(Isles) Table(" + rows + ")", "H2(Isles) Table(TR(TH(1) TD(2)) TR(TH(3) TD(4)))"},
      {"P(Isles) Table(" + rows + ")", "Table(TR(TD(Isles) TD()) TR(TH(1) TD(2)) TR(TH(3) TD(4)))"},
      {"H2(Isles) P(a)", "Table(TR(TD(Isles)) TR(TD(a)))"},
  };
  for (const auto& [before, after] : cases) {
    Open(test::OutlinedPdf(before));
    ASSERT_TRUE(Tag(kTagAsTable, kPage));
    EXPECT_EQ(Outline(), after);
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

TEST_F(OrderEdits, PicturesOfANewTableStandInItsRowsAndPaintedLinesDoNot) {
  const std::string picture = " cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n";
  Open(Untagged("q 30 0 0 30 10 145" + picture + Text("One", 155) + Text("Two", 120) + "q 30 0 0 30 100 60" + picture +
                "q 150 0 0 .5 10 140" + picture));
  ASSERT_TRUE(Tag(kTagAsTable, kPage));
  EXPECT_EQ(Outline(), "Table(TR(TD(One Figure())) TR(TD(Two)) TR(TD(Figure())))");
}

}  // namespace
}  // namespace lumarch
