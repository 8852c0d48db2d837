// Which lines are headings, and how deep, where little sets them off from the text.
#include "tests/platform/host/recognition/layout_page.h"

namespace {

using test::Document, test::Line, test::Recognition, test::Text;

constexpr std::string_view kText =
    "512(running text that fills the whole line of its column running text that fills the whole line of its column)";

/// The outline without the paragraphs that `Text` makes, and with single blanks.
std::string Headings(QPD_Page* page) {
  std::string outline = Recognition(page).Outline();
  for (size_t at = 0; (at = outline.find(kText)) != outline.npos;) outline.erase(at, kText.size() + 1);
  for (size_t at = 0; (at = outline.find("  ")) != outline.npos;) outline.erase(at, 1);
  return outline;
}

/// The lines below each other, each in the font of its first two letters and over a paragraph.
std::string Sections(const std::vector<std::string>& titles) {
  std::string page = Line(72, 760, "Birds", 20);
  int y = 730;
  for (const std::string& title : titles) {
    page += Line(72, y, title.substr(2), 10, title.substr(0, 2).c_str()) + Text(72, y - 18, 2);
    y -= 50;
  }
  return page;
}

TEST(Headings, MayBeNamesOfBoxesButNoUnitsOfTables) {
  Document box({Sections({"F2Box 4: The mechanism", "F2Herons"})});
  EXPECT_EQ(Headings(box.Page(0)), "514(Birds) 515(Box 4: The mechanism) 515(Herons) ");
  std::string table = Line(72, 560, "[In thousands]", 10, "F2");
  for (int y = 540; y > 480; y -= 15)
    table += Line(72, y, "Region") + Line(200, y, std::to_string(3 * y)) + Line(300, y, std::to_string(5 * y));
  Document unit({Sections({"F2Herons", "F2Gulls"}) + table});
  EXPECT_NE(Headings(unit.Page(0)).find("512([In thousands])"), std::string::npos) << Headings(unit.Page(0));
}

TEST(Headings, AreNoSumsBelowATable) {
  Document document(
      {Sections({"F2Herons in 2024", "F2Total amount 9,730.10", "F2Total 12.50 EUR", "F2Release 10.04"})});
  EXPECT_EQ(Headings(document.Page(0)),
            "514(Birds) 515(Herons in 2024) 512(Total amount 9,730.10) 512(Total 12.50 EUR) 515(Release 10.04) ");
}

TEST(Headings, StandSideBySideAlsoWithNothingBelow) {
  const auto headings = [](const std::string& left, double x, const std::string& right) {
    const std::string titles = Line(72, 650, left, 14, "F2") + Line(x, 650, right, 14, "F2");
    Document document({Text(72, 700, 2) + titles + Text(72, 600, 2)});
    return Headings(document.Page(0));
  };
  EXPECT_EQ(headings("Before you come", 240, "After your visit"), "514(Before you come) 514(After your visit) ");
  EXPECT_EQ(headings("IV", 110, "After your visit"), "514(IV After your visit) ");
  EXPECT_EQ(headings("Appendix A", 170, "Proofs"), "514(Appendix A Proofs) ");
  EXPECT_EQ(headings("Team A", 170, "Team B"), "514(Team A) 514(Team B) ");
}

TEST(Headings, GoOnInSmallerCapitalsBelowTheirNumber) {
  const std::string page = Line(72, 760, "Birds", 20) + Text(72, 730, 6) + Line(72, 640, "II. METHODS OF COUNTING") +
                           Line(72, 628, "HERONS OF THE VALLEY", 8) + Text(72, 610, 6);
  const std::string outline = Headings(Document({page}).Page(0));
  EXPECT_NE(outline.find("515(II. METHODS OF COUNTING HERONS OF THE VALLEY)"), outline.npos) << outline;
}

TEST(Headings, AreNoFootnotesInTheirLetters) {
  std::string page = Line(72, 760, "Birds", 20);
  for (const auto& [y, title] : {std::pair(730, "Herons"), std::pair(680, "Gulls"), std::pair(630, "Terns")})
    page += Line(72, y, title, 9, "F2") + Text(72, y - 18, 2);
  Document document({page + Line(72, 63, "1", 6, "F2") + Line(76, 60, "All of them are on the map", 9, "F2")});
  EXPECT_EQ(Headings(document.Page(0)),
            "514(Birds) 515(Herons) 515(Gulls) 515(Terns) 770(1 All of them are on the map)");
}

TEST(Headings, AreCentredWhereOthersHaveNumbers) {
  std::string page =
      Line(72, 760, "Birds", 20) + Text(72, 730, 1) + Line(155, 712, "Summary", 10, "F2") + Text(72, 694, 2);
  for (const auto& [y, title] : {std::pair(630, "1 Herons"), std::pair(550, "2 Gulls"), std::pair(470, "3 Terns")})
    page += Line(72, y, title, 14, "F2") + Text(72, y - 24, 2);
  const std::string headings = Headings(Document({page}).Page(0));
  EXPECT_NE(headings.find("516(Summary)"), headings.npos) << headings;
}

TEST(Headings, StandAboveLesserOnesBelowTheTitle) {
  std::string page = Line(72, 760, "Birds", 24, "F2") + Line(72, 730, "Of the valley", 14, "F2");
  for (const auto& [y, title] : {std::pair(710, "Nests"), std::pair(640, "Eggs")})
    page += Line(72, y, title, 11, "F2") + Text(72, y - 18, 2);
  EXPECT_EQ(Headings(Document({page}).Page(0)), "514(Birds) 515(Of the valley) 516(Nests) 516(Eggs) ");
}

TEST(Headings, NestAsTheirNumbersDo) {
  const struct {
    const char* what;
    std::vector<std::string> titles;
    std::string outline;
  } cases[] = {
      {"capitals and italics",
       {"F1I. HERONS", "F5A. Their nests", "F51: On trees.", "F52: On land.", "F5B. Their food", "F1II. GULLS",
        "F1SOURCES"},
       "514(Birds) 515(I. HERONS) 516(A. Their nests) 517(1: On trees.) 517(2: On land.) 516(B. Their food) 515(II. "
       "GULLS) 515(SOURCES) "},
      {"the middle of the column",
       {"F1" + std::string(28, ' ') + "1. On herons", "F1" + std::string(29, ' ') + "2. On gulls",
        "F1" + std::string(31, ' ') + "Sources"},
       "514(Birds) 515( 1. On herons) 515( 2. On gulls) 515( Sources) "},
      {"one look for all",
       {"F21. Herons", "F21.1. Their nests", "F21.2. Their food", "F22. Gulls", "F22.1. Their nests", "F2Sources"},
       "514(Birds) 515(1. Herons) 516(1.1. Their nests) 516(1.2. Their food) 515(2. Gulls) 516(2.1. Their nests) "
       "515(Sources) "},
      {"full stops",
       {"F21. Herons", "F21.1 Nests, eggs, etc.", "F21.2 Food"},
       "514(Birds) 515(1. Herons) 516(1.1 Nests, eggs, etc.) 516(1.2 Food) "},
      {"articles of a law",
       {"F5Article 1 Fees", "F5Article 2 Boats"},
       "514(Birds) 515(Article 1 Fees) 515(Article 2 Boats) "},
      {"clauses",
       {"F21. Rent", "F11.1 The tenant shall:", "F11.2 The owner shall:", "F22. Keys", "F12.1 Both shall:"},
       "514(Birds) 515(1. Rent) 512(1.1 The tenant shall:) 512(1.2 The owner shall:) 515(2. Keys) "
       "512(2.1 Both shall:) "},
      {"dots that lead to a page", {"F2Herons", "F2Gulls ..... 7"}, "514(Birds) 515(Herons) 512(Gulls ..... 7) "},
  };
  for (const auto& [what, titles, outline] : cases) {
    Document document({Sections(titles)});
    EXPECT_EQ(Headings(document.Page(0)), outline) << what;
  }
}

TEST(Headings, AreAlikeWhereEachSectionHasItsOwnColour) {
  const auto section = [](int y, const std::string& title, int size, const std::string& colour) {
    return colour + " rg\n" + Line(72, y, title, size, "F2") + "0 0 0 rg\n" + Text(72, y - 18, 2);
  };
  Document document({Line(72, 760, "Birds", 20) + section(730, "Lakes", 16, "0 0 0") +
                     section(680, "Reeds", 16, "0 0 0") + section(630, "1.1 Herons", 12, "1 0 0") +
                     section(580, "1.2 Gulls", 12, "0 0 1")});
  EXPECT_EQ(Headings(document.Page(0)), "514(Birds) 515(Lakes) 515(Reeds) 516(1.1 Herons) 516(1.2 Gulls) ");
}

TEST(Headings, StandAboveTablesWhereThereIsNoOtherText) {
  std::string sheet = Line(72, 760, "Rover: Data", 20, "F2");
  int y = 720;
  for (const char* part : {"Motor", "Brakes"}) {
    sheet += Line(72, y, part, 12, "F2");
    for (int row = 1; row < 5; ++row)
      sheet +=
          Line(200, y - 15 * row, "Strength of its parts") + Line(320, y - 15 * row, std::to_string(4 * row) + " kg");
    y -= 90;
  }
  Document document({sheet});
  const std::string outline = Recognition(document.Page(0)).Outline();
  EXPECT_TRUE(outline.starts_with("514(Rover: Data) 515(Motor) 525(")) << outline;
  EXPECT_NE(outline.find(" 515(Brakes) 525("), std::string::npos) << outline;
}

TEST(Headings, StandApartAboveATableAndTextBesideIt) {
  std::string recipe = Line(72, 730, "Goods", 14, "F2") + Line(250, 730, "Steps", 14, "F2") + Text(250, 710, 6);
  for (int row = 0; row < 5; ++row)
    recipe +=
        Line(72, 710 - 14 * row, "flour and salt") + Line(170, 710 - 14 * row, std::to_string(20 * row + 20) + " g");
  const std::string outline = Recognition(Document({recipe}).Page(0)).Outline();
  EXPECT_TRUE(outline.starts_with("514(Goods) 525(")) << outline;
  EXPECT_NE(outline.find("514(Steps) 512("), std::string::npos) << outline;
}

TEST(Headings, HaveTheirDatesAtTheEndOfTheLine) {
  std::string page = Line(72, 760, "Ida Holm", 20) + Line(72, 720, "Work", 14, "F2");
  int y = 700;
  for (const auto& [title, dates] : {std::pair("Pilot", "since May 2021"), std::pair("Cook", "2015 - 2021")}) {
    page += Line(72, y, title, 10, "F2") + Line(450, y, dates, 10, "F2") +
            Line(72, y - 12, "Harbour of Selby, at the northern quay", 10, "F5");
    y -= 30;
  }
  Document document({page});
  EXPECT_EQ(Headings(document.Page(0)),
            "514(Ida Holm) 515(Work) 516(Pilot) 512(since May 2021) 512(Harbour of Selby, at the northern quay) "
            "516(Cook) 512(2015 - 2021) 512(Harbour of Selby, at the northern quay)");
}

TEST(Headings, AreNoLettersInPlaceOfPictures) {
  std::string posts = Line(72, 760, "Birds", 20);
  int y = 730;
  for (const char* author : {"Mary", "Tom", "Mary"}) {
    posts += Line(72, y, std::string(author, 1), 26, "F2") + Line(72, y - 25, author, 14, "F2") + Text(72, y - 45, 2);
    y -= 100;
  }
  EXPECT_EQ(Headings(Document({posts}).Page(0)), "514(Birds) 512(M) 515(Mary) 512(T) 515(Tom) 512(M) 515(Mary) ");
}

TEST(Headings, AreNoEntriesOfANavigation) {
  std::string page = Line(250, 760, "Birds", 20) + Text(250, 730, 2);
  int y = 760;
  for (const char* entry : {"F2Start", "F1Rivers", "F2Birds", "F1Trees", "F2Lists", "F1Names"})
    page += Line(72, y -= 12, entry + 2, 9, std::string(entry, 2).c_str());
  const std::string outline = Headings(Document({page}).Page(0));
  EXPECT_NE(outline.find("512(Birds) "), outline.npos) << outline;
}

TEST(Headings, AreNoButtonsBelowEachCard) {
  std::string shop =
      Line(72, 500, "Each bird is made by hand in our workshop on the river, and no two of them are alike.", 12);
  for (const int y : {700, 580})
    for (const int x : {72, 242, 412}) {
      const std::string place = std::to_string(x) + ' ' + std::to_string(y + 20);
      shop += "q 100 0 0 40 " + place + " cm /I Do Q " + Line(x, y, "Bird " + std::to_string(x + y), 14, "F2") +
              Line(x, y - 18, "Made of wood.") + Line(x + 8, y - 36, "Buy it", 12, "F2");
    }
  const std::string outline = Headings(Document({shop}).Page(0));
  EXPECT_NE(outline.find("514(Bird 772) 512(Made of wood.) 512(Buy it)"), outline.npos) << outline;
}

TEST(Headings, AreNoItemsOfLists) {
  Document document({Sections({"F1I. HERONS", "F1II. GULLS"}) + Line(72, 500, "1. TEA") + Line(72, 488, "2. MILK") +
                     Line(72, 476, "3. SALT")});
  EXPECT_EQ(Headings(document.Page(0)),
            "514(Birds) 515(I. HERONS) 515(II. GULLS) 521(522(523(1. ) 524(512(TEA))) 522(523(2. ) 524(512(MILK))) "
            "522(523(3. ) 524(512(SALT))))");
}

TEST(Headings, AreNoSentencesBesideALongerIndex) {
  std::string text = Line(72, 760, "Nests", 14, "F2") + Text(72, 740, 4);
  int y = 680;
  for (const char* sentence : {"On trees there are", "On land there are", "This is the same as"}) {
    text += Line(72, y, sentence) + Line(90, y - 20, "eggs = 3;", 9, "F3");
    y -= 40;
  }
  std::string index;
  for (y = 760; y > 300; y -= 9) index += Line(72, y, "Birds of the river " + std::to_string(y), 7);
  Document document({text, text, index});
  const std::string outline = Headings(document.Page(0));
  EXPECT_TRUE(outline.starts_with("514(Nests) 512(")) << outline;
  EXPECT_EQ(outline.find("515("), outline.npos) << outline;
}

}  // namespace
