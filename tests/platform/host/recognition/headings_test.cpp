// Which lines are headings, and how deep, where little sets them off from the text.
#include "tests/platform/host/recognition/layout_page.h"

namespace {

using test::Document, test::Line, test::Recognition, test::Text;

// The paragraph that exactly two lines of `Text` make. One line, or six, give a different
// paragraph, which `Headings` leaves in the outline; tests with such text therefore search the
// result instead of comparing all of it.
constexpr std::string_view kText =
    "P(running text that fills the whole line of its column running text that fills the whole line of its column)";

/// The outline without the paragraphs that `Text` makes, and with single blanks.
std::string Headings(QPD_Page* page) {
  std::string outline = Recognition(page).Outline();
  // One character more than the paragraph is erased, which takes the blank behind it too. The
  // blank before it stays, so an outline that ends in such a paragraph keeps a blank at its end,
  // as many expected strings below do. At the very end `erase` simply stops with the string.
  for (size_t at = 0; (at = outline.find(kText)) != outline.npos;) outline.erase(at, kText.size() + 1);
  // Each pass removes one blank of a pair and searches again from the start, so a run of any
  // length shrinks to one. A title that begins with 28 blanks is thus expected with a single one,
  // as in `H2( 1. On herons)`.
  for (size_t at = 0; (at = outline.find("  ")) != outline.npos;) outline.erase(at, 1);
  return outline;
}

/// The lines below each other, each in the font of its first two letters and over a paragraph.
std::string Sections(const std::vector<std::string>& titles) {
  // The page title is twice the size of the section titles, so it takes H1 and the sections begin
  // at H2.
  std::string page = Line(72, 760, "Birds", 20);
  int y = 730;
  for (const std::string& title : titles) {
    // "F2Herons" becomes "Herons" in font F2. A title needs at least these two letters, as
    // `substr(2)` throws on a shorter one. All titles have size 10, so only font, wording, numbers
    // and position can tell them apart.
    page += Line(72, y, title.substr(2), 10, title.substr(0, 2).c_str()) + Text(72, y - 18, 2);
    // Titles stand at 730, 680, 630 and so on, each with its two lines of text from 18 below it.
    // Whatever a test adds to the page must stay below the last of them.
    y -= 50;
  }
  return page;
}

TEST(Headings, MayBeNamesOfBoxesButNoUnitsOfTables) {
  Document box({Sections({"F2Box 4: The mechanism", "F2Herons"})});
  EXPECT_EQ(Headings(box.Page(0)), "H1(Birds) H2(Box 4: The mechanism) H2(Herons) ");
  // The unit has the font and size of the headings above it, F2 at 10, and must still come out as
  // a paragraph. The table below it has four rows, at 540, 525, 510 and 495, with numbers made
  // from the height, such as 1620 and 2700 in the first.
  std::string table = Line(72, 560, "[In thousands]", 10, "F2");
  for (int y = 540; y > 480; y -= 15)
    table += Line(72, y, "Region") + Line(200, y, std::to_string(3 * y)) + Line(300, y, std::to_string(5 * y));
  Document unit({Sections({"F2Herons", "F2Gulls"}) + table});
  EXPECT_NE(Headings(unit.Page(0)).find("P([In thousands])"), std::string::npos) << Headings(unit.Page(0));
}

TEST(Headings, AreNoSumsBelowATable) {
  // All four lines share one font and size, and each has text below it. A number at the end does
  // not settle the matter: "Herons in 2024" and "Release 10.04" stay headings, while the two
  // totals with their amounts become paragraphs.
  Document document(
      {Sections({"F2Herons in 2024", "F2Total amount 9,730.10", "F2Total 12.50 EUR", "F2Release 10.04"})});
  EXPECT_EQ(Headings(document.Page(0)),
            "H1(Birds) H2(Herons in 2024) P(Total amount 9,730.10) P(Total 12.50 EUR) H2(Release 10.04) ");
}

TEST(Headings, StandAboveLargerPrices) {
  std::string page = Line(72, 760, "Fees", 20) + Text(72, 730, 2);
  // Four plans, at 690, 630, 570 and 510. The remainder of the height by 7 gives each its own
  // letter: 4, 0, 3 and 6 make E, A, D and G.
  for (int y = 690; y > 500; y -= 60)
    page += Line(72, y, "Plan " + std::string(1, 'A' + y % 7), 10, "F2") + Line(72, y - 18, "$30 a month", 12) +
            Line(72, y - 34, "two guests");
  Document document({page});
  // The price is set at 12 and the name of the plan at 10, so size alone would make the price the
  // heading. The checks ask that no price is an H2 and that at least one plan is.
  EXPECT_EQ(Headings(document.Page(0)).find("H2($30"), std::string::npos) << Headings(document.Page(0));
  EXPECT_NE(Headings(document.Page(0)).find("H2(Plan "), std::string::npos) << Headings(document.Page(0));
}

TEST(Headings, MayBeginWithAPrice) {
  // The counterpart to the prices above: an amount at the start does not keep a line from being a
  // heading when words follow that make it a title.
  Document document({Sections({"F2$100 startup", "F2$5 notes"})});
  EXPECT_EQ(Headings(document.Page(0)), "H1(Birds) H2($100 startup) H2($5 notes) ");
}

TEST(Headings, StandSideBySideAlsoWithNothingBelow) {
  // Puts two titles on one baseline, the second at `x`, with two lines of text above and two well
  // below. `Headings` drops both paragraphs, so only the titles are left to compare.
  const auto headings = [](const std::string& left, double x, const std::string& right) {
    const std::string titles = Line(72, 650, left, 14, "F2") + Line(x, 650, right, 14, "F2");
    Document document({Text(72, 700, 2) + titles + Text(72, 600, 2)});
    return Headings(document.Page(0));
  };
  EXPECT_EQ(headings("Before you come", 240, "After your visit"), "H1(Before you come) H1(After your visit) ");
  // A number or a label such as "IV" or "Appendix A" joins the title to its right in one heading.
  // "Team A" and "Team B" stay two, although "Team B" begins at 170 just as "Proofs" does.
  EXPECT_EQ(headings("IV", 110, "After your visit"), "H1(IV After your visit) ");
  EXPECT_EQ(headings("Appendix A", 170, "Proofs"), "H1(Appendix A Proofs) ");
  EXPECT_EQ(headings("Team A", 170, "Team B"), "H1(Team A) H1(Team B) ");
}

TEST(Headings, GoOnInSmallerCapitalsBelowTheirNumber) {
  // The second line of the heading is set at 8, and 12 below the first, so a change of size must
  // not end a heading here. The paragraphs have six lines and stay in the outline, which is why
  // the test searches for the heading.
  const std::string page = Line(72, 760, "Birds", 20) + Text(72, 730, 6) + Line(72, 640, "II. METHODS OF COUNTING") +
                           Line(72, 628, "HERONS OF THE VALLEY", 8) + Text(72, 610, 6);
  const std::string outline = Headings(Document({page}).Page(0));
  EXPECT_NE(outline.find("H2(II. METHODS OF COUNTING HERONS OF THE VALLEY)"), outline.npos) << outline;
}

TEST(Headings, AreNoFootnotesInTheirLetters) {
  std::string page = Line(72, 760, "Birds", 20);
  for (const auto& [y, title] : {std::pair(730, "Herons"), std::pair(680, "Gulls"), std::pair(630, "Terns")})
    page += Line(72, y, title, 9, "F2") + Text(72, y - 18, 2);
  // The note has the same font and size as the headings, F2 at 9. Its mark is smaller and raised
  // by 3, at 63 over a baseline of 60. It must come out as a `Note` with the mark in front, not as
  // a fourth H2.
  Document document({page + Line(72, 63, "1", 6, "F2") + Line(76, 60, "All of them are on the map", 9, "F2")});
  EXPECT_EQ(Headings(document.Page(0)), "H1(Birds) H2(Herons) H2(Gulls) H2(Terns) Note(1 All of them are on the map)");
}

TEST(Headings, AreCentredWhereOthersHaveNumbers) {
  // "Summary" is indented to 155 and set at 10, while the numbered headings begin at 72 and are
  // set at 14.
  std::string page =
      Line(72, 760, "Birds", 20) + Text(72, 730, 1) + Line(155, 712, "Summary", 10, "F2") + Text(72, 694, 2);
  for (const auto& [y, title] : {std::pair(630, "1 Herons"), std::pair(550, "2 Gulls"), std::pair(470, "3 Terns")})
    page += Line(72, y, title, 14, "F2") + Text(72, y - 24, 2);
  const std::string headings = Headings(Document({page}).Page(0));
  // "Summary" is an H3 although it comes before the first numbered heading. Levels thus depend on
  // how the headings of the whole page compare, not on the order in which they appear.
  EXPECT_NE(headings.find("H3(Summary)"), headings.npos) << headings;
}

TEST(Headings, StandAboveLesserOnesBelowTheTitle) {
  // Three sizes in one font, 24, 14 and 11, make three levels. The middle line has no text of its
  // own before the next heading and must still keep its level, or "Nests" and "Eggs" would move up
  // to H2.
  std::string page = Line(72, 760, "Birds", 24, "F2") + Line(72, 730, "Of the valley", 14, "F2");
  for (const auto& [y, title] : {std::pair(710, "Nests"), std::pair(640, "Eggs")})
    page += Line(72, y, title, 11, "F2") + Text(72, y - 18, 2);
  EXPECT_EQ(Headings(Document({page}).Page(0)), "H1(Birds) H2(Of the valley) H3(Nests) H3(Eggs) ");
}

TEST(Headings, NestAsTheirNumbersDo) {
  // As `Sections` sets all titles at size 10, the depth has to come from the numbers and the
  // fonts. In the first case I, A and 1 go down from H2 to H4, B returns to H3 and II to H2;
  // "SOURCES" has no number but shares the font and capitals of the top sections. The clauses show
  // the limit: 1.1 in F1 under a section in F2 is a paragraph, whereas 1.1 in F2 is an H3.
  const struct {
    const char* what;
    // In the form that `Sections` takes, with the font in the first two letters.
    std::vector<std::string> titles;
    // In the form that `Headings` returns, with the blank that the last paragraph leaves behind.
    std::string outline;
  } cases[] = {
      {"capitals and italics",
       {"F1I. HERONS", "F5A. Their nests", "F51: On trees.", "F52: On land.", "F5B. Their food", "F1II. GULLS",
        "F1SOURCES"},
       "H1(Birds) H2(I. HERONS) H3(A. Their nests) H4(1: On trees.) H4(2: On land.) H3(B. Their food) H2(II. "
       "GULLS) H2(SOURCES) "},
      {"the middle of the column",
       {"F1" + std::string(28, ' ') + "1. On herons", "F1" + std::string(29, ' ') + "2. On gulls",
        "F1" + std::string(31, ' ') + "Sources"},
       "H1(Birds) H2( 1. On herons) H2( 2. On gulls) H2( Sources) "},
      {"one look for all",
       {"F21. Herons", "F21.1. Their nests", "F21.2. Their food", "F22. Gulls", "F22.1. Their nests", "F2Sources"},
       "H1(Birds) H2(1. Herons) H3(1.1. Their nests) H3(1.2. Their food) H2(2. Gulls) H3(2.1. Their nests) "
       "H2(Sources) "},
      {"full stops",
       {"F21. Herons", "F21.1 Nests, eggs, etc.", "F21.2 Food"},
       "H1(Birds) H2(1. Herons) H3(1.1 Nests, eggs, etc.) H3(1.2 Food) "},
      {"articles of a law",
       {"F5Article 1 Fees", "F5Article 2 Boats"},
       "H1(Birds) H2(Article 1 Fees) H2(Article 2 Boats) "},
      {"clauses",
       {"F21. Rent", "F11.1 The tenant shall:", "F11.2 The owner shall:", "F22. Keys", "F12.1 Both shall:"},
       "H1(Birds) H2(1. Rent) P(1.1 The tenant shall:) P(1.2 The owner shall:) H2(2. Keys) "
       "P(2.1 Both shall:) "},
      {"dots that lead to a page", {"F2Herons", "F2Gulls ..... 7"}, "H1(Birds) H2(Herons) P(Gulls ..... 7) "},
  };
  for (const auto& [what, titles, outline] : cases) {
    Document document({Sections(titles)});
    // `EXPECT_EQ` lets the loop go on after a failure, and `what` tells which case it was.
    EXPECT_EQ(Headings(document.Page(0)), outline) << what;
  }
}

TEST(Headings, AreAlikeWhereEachSectionHasItsOwnColour) {
  // In PDF a fill colour holds until the next one is set, so black is restored after the title.
  // Otherwise the text below would take on the colour of its heading.
  const auto section = [](int y, const std::string& title, int size, const std::string& colour) {
    return colour + " rg\n" + Line(72, y, title, size, "F2") + "0 0 0 rg\n" + Text(72, y - 18, 2);
  };
  Document document({Line(72, 760, "Birds", 20) + section(730, "Lakes", 16, "0 0 0") +
                     section(680, "Reeds", 16, "0 0 0") + section(630, "1.1 Herons", 12, "1 0 0") +
                     section(580, "1.2 Gulls", 12, "0 0 1")});
  // One red and one blue heading, alike in font and size, must share a level. Were colour to count
  // as a difference, 1.2 could end up at another depth than 1.1.
  EXPECT_EQ(Headings(document.Page(0)), "H1(Birds) H2(Lakes) H2(Reeds) H3(1.1 Herons) H3(1.2 Gulls) ");
}

TEST(Headings, StandAboveTablesWhereThereIsNoOtherText) {
  std::string sheet = Line(72, 760, "Rover: Data", 20, "F2");
  int y = 720;
  // "Motor" stands at 720 with rows from 705 down to 660, and "Brakes" at 630 with rows from 615
  // down to 570. Apart from the titles, the page holds nothing but these cells, so there are no
  // paragraphs to compare the headings with.
  for (const char* part : {"Motor", "Brakes"}) {
    sheet += Line(72, y, part, 12, "F2");
    for (int row = 1; row < 5; ++row)
      sheet +=
          Line(200, y - 15 * row, "Strength of its parts") + Line(320, y - 15 * row, std::to_string(4 * row) + " kg");
    y -= 90;
  }
  Document document({sheet});
  const std::string outline = Recognition(document.Page(0)).Outline();
  // The check ends at the opening bracket of the table, so it does not depend on how the cells are
  // written out.
  EXPECT_TRUE(outline.starts_with("H1(Rover: Data) H2(Motor) Table(")) << outline;
  EXPECT_NE(outline.find(" H2(Brakes) Table("), std::string::npos) << outline;
}

TEST(Headings, StandApartAboveATableAndTextBesideIt) {
  std::string recipe = Line(72, 730, "Goods", 14, "F2") + Line(250, 730, "Steps", 14, "F2") + Text(250, 710, 6);
  // Five rows, from 20 g at 710 to 100 g at 654, stand to the left of six lines of text that begin
  // at the same height.
  for (int row = 0; row < 5; ++row)
    recipe +=
        Line(72, 710 - 14 * row, "flour and salt") + Line(170, 710 - 14 * row, std::to_string(20 * row + 20) + " g");
  const std::string outline = Recognition(Document({recipe}).Page(0)).Outline();
  // Both titles lie on the baseline 730. The left one must be followed by its table and the right
  // one by its text; joined into one heading, or read straight across, they would lose what
  // belongs to them.
  EXPECT_TRUE(outline.starts_with("H1(Goods) Table(")) << outline;
  EXPECT_NE(outline.find("H1(Steps) P("), std::string::npos) << outline;
}

TEST(Headings, HaveTheirDatesAtTheEndOfTheLine) {
  std::string page = Line(72, 760, "Ida Holm", 20) + Line(72, 720, "Work", 14, "F2");
  int y = 700;
  for (const auto& [title, dates] : {std::pair("Pilot", "since May 2021"), std::pair("Cook", "2015 - 2021")}) {
    // The date has the font, size and baseline of the title, and differs from it in its place at
    // 450 and its wording. It must become a paragraph of its own, neither a heading nor the end of
    // the title.
    page += Line(72, y, title, 10, "F2") + Line(450, y, dates, 10, "F2") +
            Line(72, y - 12, "Harbour of Selby, at the northern quay", 10, "F5");
    y -= 30;
  }
  Document document({page});
  // No paragraph here comes from `Text`, so `Headings` removes none and the expected string has no
  // blank at its end.
  EXPECT_EQ(Headings(document.Page(0)),
            "H1(Ida Holm) H2(Work) H3(Pilot) P(since May 2021) P(Harbour of Selby, at the northern quay) "
            "H3(Cook) P(2015 - 2021) P(Harbour of Selby, at the northern quay)");
}

TEST(Headings, AreNoLettersInPlaceOfPictures) {
  std::string posts = Line(72, 760, "Birds", 20);
  int y = 730;
  for (const char* author : {"Mary", "Tom", "Mary"}) {
    // The constructor with a count takes just the first letter, "M" for "Mary". At 26 that letter
    // is larger than the page title at 20, so a choice by size alone would put it above "Birds".
    posts += Line(72, y, std::string(author, 1), 26, "F2") + Line(72, y - 25, author, 14, "F2") + Text(72, y - 45, 2);
    y -= 100;
  }
  EXPECT_EQ(Headings(Document({posts}).Page(0)), "H1(Birds) P(M) H2(Mary) P(T) H2(Tom) P(M) H2(Mary) ");
}

TEST(Headings, AreNoEntriesOfANavigation) {
  std::string page = Line(250, 760, "Birds", 20) + Text(250, 730, 2);
  int y = 760;
  for (const char* entry : {"F2Start", "F1Rivers", "F2Birds", "F1Trees", "F2Lists", "F1Names"})
    page += Line(72, y -= 12, entry + 2, 9, std::string(entry, 2).c_str());
  const std::string outline = Headings(Document({page}).Page(0));
  // "Birds" is both the title of the page and an entry in F2, so the search includes the opening
  // `P(` to be sure of finding the entry.
  EXPECT_NE(outline.find("P(Birds) "), outline.npos) << outline;
}

TEST(Headings, AreNoButtonsBelowEachCard) {
  std::string shop =
      Line(72, 500, "Each bird is made by hand in our workshop on the river, and no two of them are alike.", 12);
  for (const int y : {700, 580})
    for (const int x : {72, 242, 412}) {
      // The picture lies 20 above the name of its card. The `cm` operator scales it to 100 by 40
      // and moves it there, and `q` and `Q` keep that change away from the text that follows.
      const std::string place = std::to_string(x) + ' ' + std::to_string(y + 20);
      shop += "q 100 0 0 40 " + place + " cm /I Do Q " + Line(x, y, "Bird " + std::to_string(x + y), 14, "F2") +
              Line(x, y - 18, "Made of wood.") + Line(x + 8, y - 36, "Buy it", 12, "F2");
    }
  const std::string outline = Headings(Document({shop}).Page(0));
  // The sum of both coordinates gives each card its own name; the first, at 72 and 700, is "Bird
  // 772". The button shares font F2 with the name and is only slightly smaller, 12 against 14, but
  // must remain a paragraph.
  EXPECT_NE(outline.find("H1(Bird 772) P(Made of wood.) P(Buy it)"), outline.npos) << outline;
}

TEST(Headings, AreNoItemsOfLists) {
  // The list entries are numbered and in capitals like the headings, but follow each other at a
  // distance of 12 with no text between them.
  Document document({Sections({"F1I. HERONS", "F1II. GULLS"}) + Line(72, 500, "1. TEA") + Line(72, 488, "2. MILK") +
                     Line(72, 476, "3. SALT")});
  EXPECT_EQ(Headings(document.Page(0)),
            "H1(Birds) H2(I. HERONS) H2(II. GULLS) L(LI(Lbl(1. ) LBody(P(TEA))) LI(Lbl(2. ) LBody(P(MILK))) "
            "LI(Lbl(3. ) LBody(P(SALT))))");
}

TEST(Headings, AreNoSentencesBesideALongerIndex) {
  std::string text = Line(72, 760, "Nests", 14, "F2") + Text(72, 740, 4);
  int y = 680;
  // Each sentence ends without a full stop and has a short line in F3 below it, much as a heading
  // stands over its text.
  for (const char* sentence : {"On trees there are", "On land there are", "This is the same as"}) {
    text += Line(72, y, sentence) + Line(90, y - 20, "eggs = 3;", 9, "F3");
    y -= 40;
  }
  std::string index;
  // Fifty-two lines at size 7, against eleven lines on each of the two other pages. If the most
  // frequent size on all pages were taken for that of the text, the sentences on the first page
  // would look large enough for headings.
  for (y = 760; y > 300; y -= 9) index += Line(72, y, "Birds of the river " + std::to_string(y), 7);
  Document document({text, text, index});
  const std::string outline = Headings(document.Page(0));
  // The four lines of `Text` are more than `Headings` removes, so the paragraph after the title is
  // still there to check.
  EXPECT_TRUE(outline.starts_with("H1(Nests) P(")) << outline;
  EXPECT_EQ(outline.find("H2("), outline.npos) << outline;
}

TEST(Headings, StandOutFromTheTextBelowThem) {
  const std::string& text = test::kRunningText;
  // These outlines keep their paragraphs and blanks, as they do not pass through `Headings`; "Undo
  // the last session" has two blanks for that reason. Without a larger page title the top level is
  // H1. Where sizes differ, the larger goes higher, even to the right: "WT" at 14 is an H1 beside
  // "Weight" at 11, an H2. Several cases pair a heading with a lookalike, such as "1.2 million" at
  // 20, a paragraph, and "1.2 eggs" at 12, an H2. The bullet is `\267` in the page and `\xB7` in
  // the outline, both the byte 183.
  const test::OutlineCase cases[] = {
      {"a heading over a paragraph", Line(72, 700, "Title", 16) + Text(72, 670, 2),
       "H1(Title) P(" + text + ' ' + text + ")"},
      {"bold words under numbered headings",
       Line(72, 700, "1 Herons", 14, "F2") + Text(72, 680, 2) + Line(72, 656, "Bold words", 10, "F2") +
           Text(72, 644, 1) + Line(72, 610, "2 Gulls", 14, "F2") + Text(72, 590, 2),
       "H1(1 Herons) P(" + text + ' ' + text + ") P(Bold words) P(" + text + ") H1(2 Gulls) P(" + text + ' ' + text +
           ")"},
      {"headings in capitals, and bold words that are none",
       Line(220, 740, "I. HERONS") + Text(72, 720, 2) + Line(72, 696, "else", 10, "F2") + Text(72, 684, 1) +
           Line(200, 650, "II. COUNTING HERONS") + Line(220, 638, "BY THE LAKE") + Text(72, 618, 2) +
           Line(200, 590, "(a)", 10, "F2") + Text(72, 570, 1) + Line(72, 546, "12 end if", 10, "F2") + Text(72, 534, 1),
       "H1(I. HERONS) P(" + text + ' ' + text + ") P(else) P(" + text + ") H1(II. COUNTING HERONS BY THE LAKE) P(" +
           text + ' ' + text + ") P((a)) P(" + text + ") P(12 end if) P(" + text + ")"},
      {"headings with a larger code at the right edge",
       Line(72, 740, "Weight", 11, "F2") + Line(400, 740, "WT", 14, "F2") + Line(72, 720, text + ' ' + text) +
           Line(72, 708, text + ' ' + text) + Line(72, 680, "Length", 11, "F2") + Line(400, 680, "LG", 14, "F2") +
           Line(72, 660, text + ' ' + text) + Line(72, 648, text + ' ' + text),
       "H2(Weight) H1(WT) P(" + text + ' ' + text + ' ' + text + ' ' + text + ") H2(Length) H1(LG) P(" + text + ' ' +
           text + ' ' + text + ' ' + text + ")"},
      {"a drawing with a dot before a title",
       "60 700 m 64 704 l 64 696 l f\n50 702 m 54 706 l 54 698 l f\n" + Line(72, 700, "Title", 16) + Text(72, 670, 2),
       "H1(Title) P(" + text + ' ' + text + ")"},
      {"a heading of three lines and a divided date, both set against the text on their right",
       Line(84, 700, "Looking after", 12, "F2") + Line(94, 686, "Herons and", 12, "F2") +
           Line(130, 672, "Gulls", 12, "F2") + Text(180, 700, 4) + Line(141, 640, "v0.1") + Line(120, 628, "2016-05-") +
           Line(149, 616, "22"),
       "H1(Looking after Herons and Gulls) P(" + text + ' ' + text + ' ' + text + ' ' + text + ") P(v0.1 2016-05- 22)"},
      {"a section right above its first part",
       Line(72, 740, "4. Lakes", 12, "F2") + Line(72, 725, "4.1 Depths", 12, "F2") + Text(72, 710, 3),
       "H1(4. Lakes) H2(4.1 Depths) P(" + text + ' ' + text + ' ' + text + ")"},
      {"the letters of a formula from a font that measures otherwise, and words in small capitals",
       Text(72, 740, 2) + Line(72, 700, "Here the depth") + Line(145, 700, "d", 14, "F4") +
           Line(155, 700, "is the least") + Line(72, 660, "L", 12) + Line(79, 660, "AKES", 9) + Text(72, 640, 2),
       "P(" + text + ' ' + text + ") P(Here the depth d is the least) H1(L AKES) P(" + text + ' ' + text + ")"},
      {"a number that looks like that of a section",
       Line(72, 740, "1. Lakes", 12, "F2") + Text(72, 725, 2) + Line(72, 680, "C.2 [Waters] Lakes and ponds") +
           Text(72, 660, 2) + Line(72, 620, "2. Ponds", 12, "F2") + Text(72, 605, 2),
       "H1(1. Lakes) P(" + text + ' ' + text + ") P(C.2 [Waters] Lakes and ponds) P(" + text + ' ' + text +
           ") H1(2. Ponds) P(" + text + ' ' + text + ")"},
      {"a term that stands in below a heading",
       Text(72, 700, 2) + Line(72, 672, "Options for repair and recovery", 10, "F2") +
           Line(90, 660, "force", 10, "F2") + Line(110, 648, "Repair without a question"),
       "P(" + text + ' ' + text + ") H1(Options for repair and recovery) P(force) P(Repair without a question)"},
      {"titles in another typeface",
       Text(72, 730, 2) + Line(72, 694, "Herons", 10, "F4") + Text(72, 680, 2) + Line(72, 644, "Gulls", 10, "F4") +
           Text(72, 630, 1),
       "P(" + text + ' ' + text + ") H1(Herons) P(" + text + ' ' + text + ") H1(Gulls) P(" + text + ")"},
      {"equations in another typeface or in bold, and a title with such a sign",
       Text(72, 730, 2) + Line(72, 694, "c = a + b * n   \\(1\\)", 10, "F4") + Text(72, 680, 2) +
           Line(72, 644, "cost = price * number", 10, "F2") + Text(72, 630, 2) +
           Line(72, 594, "The case n = 2", 10, "F4") + Text(72, 580, 1),
       "P(" + text + ' ' + text + ") P(c = a + b * n   (1)) P(" + text + ' ' + text + ") P(cost = price * number) P(" +
           text + ' ' + text + ") H1(The case n = 2) P(" + text + ")"},
      {"figures in large letters, and sections beside each other",
       Line(72, 740, "Birds", 14, "F2") + Text(72, 725, 2) + Line(72, 680, "1.2 million", 20, "F2") +
           Line(72, 666, "birds live here") + Line(250, 680, "24 %", 20, "F2") + Line(250, 666, "of them are gulls") +
           Line(72, 620, "1.1 nests", 12, "F2") + Text(72, 606, 2) + Line(72, 570, "1.2 eggs", 12, "F2") +
           Text(72, 556, 2) + Line(340, 620, "1.3 food", 12, "F2") + Text(340, 606, 2),
       "H1(Birds) P(" + text + ' ' + text +
           ") P(1.2 million) P(birds live here) P(24 %) P(of them are gulls) H2(1.1 nests) P(" + text + ' ' + text +
           ") H2(1.2 eggs) P(" + text + ' ' + text + ") H2(1.3 food) P(" + text + ' ' + text + ")"},
      {"bold posts beside plain dates of any length",
       Text(72, 760, 2) + Line(72, 720, "since April 2020") + Line(190, 720, "Cook", 10, "F2") +
           Line(190, 708, "Mill House, York") + Line(72, 680, "2016-2020") + Line(190, 680, "Clerk", 10, "F2") +
           Line(190, 668, "Town hall, York") + Text(72, 640, 2),
       "P(" + text + ' ' + text +
           ") P(since April 2020 Cook) P(Mill House, York) P(2016-2020 Clerk) P(Town hall, York) P(" + text + ' ' +
           text + ")"},
      {"titles over lists side by side",
       Text(72, 760, 3) + Text(340, 760, 3) + Line(72, 700, "Take", 10, "F2") + Line(72, 686, "\267 one") +
           Line(72, 674, "\267 two") + Line(340, 700, "Leave", 10, "F2") + Line(340, 686, "\267 three") +
           Line(340, 674, "\267 four"),
       "P(" + text + ' ' + text + ' ' + text + ' ' + text + ' ' + text + ' ' + text +
           ") H1(Take) L(LI(Lbl(\xB7 ) LBody(P(one))) LI(Lbl(\xB7 ) LBody(P(two)))) H1(Leave) "
           "L(LI(Lbl(\xB7 ) LBody(P(three))) LI(Lbl(\xB7 ) LBody(P(four))))"},
      {"a pulled quote in larger letters",
       Line(72, 740, "Herons", 14, "F2") + Text(72, 725, 2) + Line(72, 680, "\"We saw them.\"", 16) + Text(72, 655, 2) +
           Line(72, 610, "Gulls", 14, "F2") + Text(72, 595, 1),
       "H1(Herons) P(" + text + ' ' + text + ' ' + text + ' ' + text + ") P(\"We saw them.\") H1(Gulls) P(" + text +
           ")"},
      {"bold words at the end of a short text",
       Line(72, 740, "Options", 10, "F2") + Text(72, 728, 2) + Line(72, 690, "Undo ") +
           Line(100, 690, "the last session", 10, "F2") + Text(72, 670, 2),
       "H1(Options) P(" + text + ' ' + text + ") P(Undo  the last session) P(" + text + ' ' + text + ")"},
  };
  test::ExpectOutlines(cases);
}

}  // namespace
