// What is a table, and where it begins and ends.
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <sstream>

#include "tests/platform/host/recognition/table_page.h"

namespace {

using test::EndingAt;
using test::PageContent;
using test::Tables;

// Each string is both the source of the page and the answer expected from it. The cells are laid
// out without rules, grounds or a second font, so Tables() must find nothing by itself, and must
// return the very same string once a selection surrounds the text. A new entry has to keep " | "
// between cells, a line break between rows and a star before each cell that counts as a head.
TEST(TableEnds, ColumnsMakeATableOfWhatSomebodySaysIsOne) {
  const std::string tables[] = {
      "*Task | Who | Until\n*Write to the county | Mr Marsh | 21 May",
      "*Author | Jane Marsh\n*Published | In spring\n*Pages | A few",
      "*Introduction | 3\n*Methods | 12",
      "*alpha | tau\n*beta | phi\n*gamma | chi\n*delta | psi",
  };
  for (const std::string& table : tables) {
    PageContent page;
    double y = 700;
    std::istringstream rows(table);
    // Rows go down by 14 points. The longest entry has four of them, at 700, 686, 672 and 658, so
    // all stay inside the selection, which reaches down to 600.
    for (std::string row; std::getline(rows, row); y -= 14) {
      double x = 50;
      // The cells begin at x = 50, 160 and 440: the first step is 110 and later ones are 280.
      // After the last cell `end` is npos, so the sum in the step wraps round, but the condition
      // is checked before `from` is used again.
      for (size_t from = 0, end = 0; end != std::string::npos; from = end + 3, x += x == 50 ? 110 : 280) {
        end = row.find(" | ", from);
        // The star belongs to the expected answer and not to the page, so it is cut off here. For
        // "*Task | Who" the first `end` is 5, and substr(1, 4) gives "Task". In the last cell the
        // length is far too large, and substr stops at the end of the row.
        page.Text(x, y, row.substr(from + (row[from] == '*'), end - from - (row[from] == '*')));
      }
    }
    EXPECT_EQ(page.Tables(), Tables());
    const FloatRect selection = {40, 600, 600, 720};
    EXPECT_EQ(page.Tables(&selection), Tables{table});
  }
}

// The second explanation runs nearly to the right end of the rules, which go from 50 to 530, and
// still has to be a cell and no line of running text. Rows stand at 700, 684, 670 and 656. The
// three rules frame the head and close the table below the last row, at 644, so no rule parts the
// rows of data from each other.
TEST(TableEnds, ACellMayFillNearlyAllOfARow) {
  const std::pair<std::string, std::string> rows[] = {
      {"%f", "floating point notation"},
      {"%b", "mantissa in the notation of the standard, with the letters for each power (ki, Mi, Gi, Ti, Pi, Ei)"},
      {"%x", "hexadecimal number"}};
  PageContent page;
  for (const double y : {712, 696, 644}) page.Line(50, y, 530, y);
  page.Row(700, {{55, "Format"}, {95, "Explanation"}});
  std::string table = "*Format | *Explanation";
  double y = 684;
  for (const auto& [format, explanation] : rows) {
    page.Row(y, {{55, format}, {95, explanation}});
    table += "\n*" + format + " | " + explanation;
    y -= 14;
  }
  EXPECT_EQ(page.Tables(), Tables{table});
}

// Each row has its rule 9 points below its baseline: 700 and 691, 675 and 666, and so on. "What we
// know" at 590 has none, and the next rule at 556 already belongs to the row at 565. The six rules
// are equally long, so the heading has to end the first table. "1 Removal" stands alone in its
// row, and its empty cells are still written out.
TEST(TableEnds, LinesBelowEachRowEndAtTheNextHeading) {
  PageContent page;
  page.Row(700, {{55, "Item"}, {105, "Description"}, {305, "Price"}}, "F2").Text(55, 675, "1 Removal");
  page.Row(650, {{55, "1.1"}, {105, "Take the old swings down"}, {305, "12"}});
  page.Row(625, {{55, "1.2"}, {105, "Take them away"}, {305, "34"}}).Text(50, 590, "What we know", "F2");
  page.Row(565, {{55, "Width"}, {205, "45 cm"}}).Row(540, {{55, "Height"}, {205, "2 m"}});
  for (const double y : {691, 666, 641, 616, 556, 531}) page.Line(50, y, 350, y);
  EXPECT_EQ(page.Tables(),
            (Tables{"*Item | *Description | *Price\n1 Removal |  | \n*1.1 | Take the old swings down | 12\n"
                    "*1.2 | Take them away | 34",
                    "*Width | 45 cm\n*Height | 2 m"}));
}

// Both tables have columns at 55, 205 and 305 and rules of the same length, so neither the columns
// nor the rules tell them apart. What lies between the rules at 650 and 580 does: a bold title, a
// sentence and another bold head. Neither of the two lines of text may turn up in a table.
TEST(TableEnds, ANewHeadBeginsAnotherTable) {
  PageContent page;
  for (const double y : {690, 670, 650, 580, 560, 540}) page.Line(50, y, 350, y);
  page.Row(695, {{55, "House"}, {205, "Flats"}, {305, "Size"}}, "F2");
  page.Row(675, {{55, "Mill Lane"}, {205, "12"}, {305, "840"}}).Row(655, {{55, "Oak Road"}, {205, "8"}, {305, "610"}});
  page.Text(50, 620, "Costs", "F2").Text(50, 603, "All of them in euros:");
  page.Row(585, {{55, "Kind"}, {205, "2025"}, {305, "2026"}}, "F2");
  page.Row(565, {{55, "Heating"}, {205, "18.4"}, {305, "19.1"}}).Row(545, {{55, "Water"}, {205, "6.2"}, {305, "6.3"}});
  EXPECT_EQ(page.Tables(), (Tables{"*House | *Flats | *Size\n*Mill Lane | 12 | 840\n*Oak Road | 8 | 610",
                                   "*Kind | *2025 | *2026\n*Heating | 18.4 | 19.1\n*Water | 6.2 | 6.3"}));
}

// There is a single rule, below a head of two lines, so the rows have to be told by their
// distance. Lines of one row are 12 points apart, as 672 and 660 are, and a new row begins after
// 15, from 660 to 645. "Possible" and "cause" are joined to one head in the same way.
TEST(TableEnds, NarrowCellsOfSentencesStandBelowHeadsWithALine) {
  PageContent page;
  page.Row(700, {{50, "Fault"}, {105, "Possible"}, {165, "Help"}}, "F2").Text(105, 688, "cause", "F2");
  page.Line(50, 682, 270, 682);
  page.Row(672, {{50, "It does"}, {105, "The door"}, {165, "Close the door until"}});
  page.Row(660, {{50, "not start."}, {105, "is open."}, {165, "it clicks."}});
  page.Row(645, {{50, "Plates do"}, {105, "The arms"}, {165, "Clean the arms, and"}});
  page.Row(633, {{50, "not get"}, {105, "are full"}, {165, "rinse the filter under"}});
  page.Row(621, {{50, "clean."}, {105, "of dirt."}, {165, "running water."}});
  EXPECT_EQ(page.Tables(), Tables{"*Fault | *Possible cause | *Help\n*It does not start. | The door is open. | "
                                  "Close the door until it clicks.\n*Plates do not get clean. | The arms are full of "
                                  "dirt. | Clean the arms, and rinse the filter under running water."});
}

// Each description has two or three lines, while name and key stand beside the first one only.
// Lines are 11 points apart and a new row begins 20 below the last line of the one before. The
// last line comes to 532, which is inside the selection that ends at 500, so no line may be lost
// at the lower edge.
TEST(TableEnds, ATableThatIsChosenHasAllOfItsRows) {
  const struct {
    std::string name, key;
    std::vector<std::string> lines;
  } rows[] = {
      {"New", "CTRL + N", {"Shows the New Project dialog", "box."}},
      {"Open", "CTRL + O", {"Shows the Open Project dialog", "box, where existing ones can be", "added to the rest."}},
      {"Class", "SHIFT + C", {"Shows the Add New Item dialog", "box and selects Class as default."}},
      {"Item", "SHIFT + A", {"Shows the Add Existing Item", "dialog box, where existing files", "can be added to it."}},
      {"Next", "CTRL + A", {"Shows the Add New Item dialog", "box, where a new file can be", "added to it."}},
  };
  PageContent page;
  std::string table;
  double y = 700;
  for (const auto& [name, key, lines] : rows) {
    page.Text(50, y, name).Text(130, y, key, "F2");
    // The bar is added without a blank behind it, because each line of the description brings its
    // own blank in front. The first row thus becomes "*New | CTRL + N | Shows the New Project
    // dialog box."
    table += (table.empty() ? "*" : "\n*") + name + " | " + key + " |";
    for (const std::string& line : lines) {
      page.Text(200, y, line);
      table += " " + line;
      y -= 11;
    }
    y -= 9;
  }
  const FloatRect selection = {40, 500, 400, 720};
  EXPECT_EQ(page.Tables(&selection), Tables{table});
}

// Every other row has a ground. Those at 684 and 652 lie behind the rows at 688 and 656, and the
// one at 620 behind "Islands", while the head at 704 and "Green" at 608 stand above the first
// ground and below the last. Both must be kept. The source at 580 is 28 points below "Green",
// where rows are 16 apart, and stays out.
TEST(TableEnds, RowsOutsideTheFirstAndLastGroundBelongToTheTable) {
  PageContent page;
  page.Row(704, {{55, "Region"}, {155, "Women"}, {255, "Men"}}, "F2");
  const auto fill = [&page](double x, double y, double width) {
    page.Add("0.8 g " + std::to_string(x) + " " + std::to_string(y) + " " + std::to_string(width) + " 16 re f 0 g");
  };
  for (double y : {684, 652})
    for (double x : {50, 150, 250}) fill(x, y, 100);
  // This ground is one piece 300 points wide, as wide as the three cells of the other rows
  // together. That makes "Islands" a single cell over one row and three columns, which the answer
  // writes as [1x3].
  fill(50, 620, 300);
  page.Row(688, {{55, "North"}, {155, "12"}, {255, "13"}}).Row(672, {{55, "South"}, {155, "14"}, {255, "15"}});
  page.Row(656, {{55, "East"}, {155, "16"}, {255, "17"}}).Row(640, {{55, "West"}, {155, "18"}, {255, "19"}});
  page.Text(55, 624, "Islands").Row(608, {{55, "Green"}, {155, "1"}, {255, "2"}});
  page.Text(55, 580, "Source: a survey");
  EXPECT_EQ(page.Tables(), Tables{"*Region | *Women | *Men\n*North | 12 | 13\n*South | 14 | 15\n*East | 16 | 17\n"
                                  "*West | 18 | 19\nIslands [1x3]\n*Green | 1 | 2"});
}

// "Care" stands alone in its row and a little further left than "Visit", at 50 instead of 56. It
// names a group, so it becomes a row with empty cells and must not end the table, though the
// second "Care" at 618 follows after 22 points instead of 18. The column "You pay" is empty in all
// rows and must be kept, since its head is there.
TEST(TableEnds, NamesOfGroupsPartNoTable) {
  PageContent page;
  page.Add(".5 g").Row(700, {{50, "What"}, {150, "You pay"}, {250, "We pay"}}).Add("0 g").Line(45, 694, 300, 694);
  std::string rows;
  for (const double y : {676, 618}) {
    page.Text(50, y, "Care");
    for (int i = 1; i < 3; ++i) page.Row(y - 18 * i, {{56, "Visit"}, {250, "14.00"}});
    rows += "\nCare |  | \nVisit |  | 14.00\nVisit |  | 14.00";
  }
  EXPECT_EQ(page.Tables(), Tables{"*What | *You pay | *We pay" + rows});
}

// The names of the teams stand between the baselines of the rows and are painted last. "North" at
// 673 lies between Ann at 682 and Ben at 662 and covers two rows. "South" is moved down by 40 to
// 633, between Cleo at 642 and Dan at 622, and covers three. Rows below the first one of such a
// cell are written without it, so "*Ben | 40" begins with the second column.
TEST(TableEnds, ANameBesideTwoRowsPartsNoTable) {
  PageContent page;
  page.Line(50, 715, 400, 715).Line(50, 696, 400, 696).Line(50, 592, 400, 592);
  page.Row(702, {{60, "Team"}, {180, "Runner"}, {300, "Minutes"}});
  const std::vector<std::string> names = {"Ann", "Ben", "Cleo", "Dan", "Eve"};
  for (int i = 0; i < 5; ++i) page.Row(682 - 20 * i, {{180, names[i]}, {300, std::to_string(37 + 3 * i)}});
  page.Add("BT /F1 13 Tf 60 673 Td (North) Tj 0 -40 Td (South) Tj ET");
  EXPECT_EQ(page.Tables(), Tables{"*Team | *Runner | *Minutes\n*North [2x1] | *Ann | 37\n*Ben | 40\n"
                                  "*South [3x1] | *Cleo | 43\n*Dan | 46\n*Eve | 49"});
}

// Numbers parted by commas look like those behind the entries of an index, where they would be
// pages. Here two columns of them stand under bold heads, so it is a table. The corner above the
// days is empty and is written as a star alone.
TEST(TableEnds, SeveralListsOfNumbersAreNoneOfPages) {
  PageContent page;
  page.Row(700, {{120, "Lower field"}, {200, "Upper field"}}, "F2");
  page.Row(680, {{50, "Monday"}, {120, "1, 2, 3"}, {200, "22, 23"}})
      .Row(660, {{50, "Tuesday"}, {120, "4, 5"}, {200, "24"}});
  page.Row(640, {{50, "Friday"}, {120, "6, 7, 8"}, {200, "25, 26"}});
  EXPECT_EQ(page.Tables(), Tables{"* | *Lower field | *Upper field\n*Monday | 1, 2, 3 | 22, 23\n*Tuesday | 4, 5 | "
                                  "24\n*Friday | 6, 7, 8 | 25, 26"});
}

// Long lines along the edges of the page and a box at its right side lie around a small grid of
// two rows and two columns. They must neither widen the grid nor keep it from being found, and the
// text at 500, far below, belongs to nothing.
TEST(TableEnds, LinesThatDecorateThePageHideNoTable) {
  PageContent page;
  page.Line(20, 20, 580, 20).Line(20, 780, 580, 780).Line(560, 20, 560, 780).Add("560 400 20 60 re S");
  for (double y : {700, 680, 660}) page.Line(50, y, 250, y);
  for (double x : {50, 150, 250}) page.Line(x, 660, x, 700);
  page.Row(685, {{60, "Region"}, {160, "Men"}}).Row(665, {{60, "North"}, {160, "12"}}).Text(50, 500, "Text");
  EXPECT_EQ(page.Tables(), Tables{"*Region | *Men\nNorth | 12"});
}

// The sentence is painted in two pieces, as justified text often is. Its second piece begins at
// 113 and not at the column at 150, and the sentence goes on at 648. Read as a row it would add a
// fourth line to the table.
TEST(TableEnds, JustifiedTextEndsATable) {
  PageContent page;
  page.Row(700, {{50, "Tree"}, {150, "Fruit"}}, "F2")
      .Row(688, {{50, "Oak"}, {150, "Acorn"}})
      .Row(676, {{50, "Beech"}, {150, "Nut"}});
  page.Row(660, {{50, "Both of them"}, {113, "are found in all woods of the country"}}).Text(50, 648, "today.");
  EXPECT_EQ(page.Tables(), Tables{"*Tree | *Fruit\n*Oak | Acorn\n*Beech | Nut"});

  // So does a note in smaller letters, though the last column ends a little behind it.
  PageContent noted;
  noted.Row(700, {{50, "Tree"}, {150, "Fruit"}, {244, "No"}}, "F2");
  noted.Row(688, {{50, "Oak"}, {150, "Acorn"}, {244, "13"}}).Row(676, {{50, "Beech"}, {150, "Nut"}, {244, "14"}});
  // Td moves from the start of the piece before, so the second piece of the note begins at 60 +
  // 149 = 209. That is between the columns at 150 and 244, and the note goes on at 651 further
  // left, at 50.
  noted.Add("BT /F1 8 Tf 60 660 Td (* Both of them are found in the woods of) Tj 149 0 Td (this country,) Tj ET");
  noted.Add("BT /F1 8 Tf 50 651 Td (and elsewhere.) Tj ET");
  EXPECT_EQ(noted.Tables(), Tables{"*Tree | *Fruit | *No\n*Oak | Acorn | 13\n*Beech | Nut | 14"});
}

// The last key nearly fills its column, and its explanation is the widest one and goes on in
// another line at 643. Together they resemble a sentence of running text below the table. The
// second piece begins exactly at 119, where the other explanations do, so the row stays and takes
// "behind it" with it.
TEST(TableEnds, TheWidestRowIsNoSentenceBelowTheTable) {
  PageContent page;
  page.Row(700, {{50, "Key"}, {119, "What it does"}}, "F2");
  page.Row(686, {{50, "Home"}, {119, "to the start"}}).Row(672, {{50, "End"}, {119, "to the end"}});
  page.Row(658, {{50, "Ctrl-Alt-Home"}, {119, "to the line whose number you type"}}).Text(119, 643, "behind it");
  EXPECT_EQ(page.Tables(), Tables{"*Key | *What it does\n*Home | to the start\n*End | to the end\n*Ctrl-Alt-Home | to "
                                  "the line whose number you type behind it"});
}

TEST(TableEnds, KeysStandBesideWhatTheyDo) {
  // One column is in the letters of a typewriter.
  const std::array<std::array<std::string, 2>, 4> rows = {
      {{"C-a", "to the start"}, {"M-f", "one word on, or to the end of the"}, {"", "line"}, {"<", "All before"}}};
  const auto add = [&rows](const std::string& left, const std::string& right) {
    PageContent page;
    for (size_t i = 0; i < rows.size(); ++i) {
      // The third entry has no key. Its word "line" goes on with the explanation above it, so only
      // the right column is written, and the answer joins it to the row of "M-f".
      if (!rows[i][0].empty()) page.Text(50, 700 - 12 * i, rows[i][0], left);
      page.Text(120, 700 - 12 * i, rows[i][1], right);
    }
    return page.Tables();
  };
  EXPECT_EQ(add("F3", "F1"),
            Tables{"*C-a | to the start\n*M-f | one word on, or to the end of the line\n*< | All before"});
  // The same words at the same places are no table once both columns share one font. The
  // difference in letters is the only thing that tells keys from the text beside them.
  EXPECT_EQ(add("F1", "F1"), Tables());
}

// The page stays the same except for the font of its first row. In F1, the font of the rows below,
// nothing shows that it is a head, and no table may be found. F2 and F5 differ from the rows, and
// either is enough without any rule or ground.
TEST(TableEnds, HeadsInLettersOfTheirOwnShowATable) {
  for (const std::string font : {"F1", "F2", "F5"}) {
    PageContent page;
    page.Row(700, {{50, "Name"}, {150, "Role"}}, font);
    page.Row(680, {{50, "PAGER"}, {150, "shows long texts"}}).Row(660, {{50, "LANG"}, {150, "language of all texts"}});
    const Tables table = {"*Name | *Role\n*PAGER | shows long texts\n*LANG | language of all texts"};
    EXPECT_EQ(page.Tables(), font == "F1" ? Tables() : table) << font;
  }
}

// The ground covers y from 668 to 686 and so lies behind the head at 673 alone. This is enough for
// a table with just one row of data below it. The sentence at 700 stands above the ground and
// stays out. The amount begins at 397 and its head at 400, so columns may not be compared by exact
// starts.
TEST(TableEnds, AHeadOnAGroundOfItsOwnShowsATableOfOneRow) {
  PageContent page;
  page.Text(50, 700, "We charge for our work in March:").Add(".85 g 50 668 400 18 re f 0 g");
  page.Row(673, {{56, "No."}, {90, "Work"}, {400, "Euros"}})
      .Row(655, {{56, "1"}, {90, "Care of the site"}, {397, "480.00"}});
  EXPECT_EQ(page.Tables(), Tables{"*No. | *Work | *Euros\n1 | Care of the site | 480.00"});
}

// Both pages have the same rows, in one font and without rules. The only difference is that one
// caption begins with "Table 1:", and this has to decide. The caption itself is no part of the
// answer.
TEST(TableEnds, ACaptionSaysThatWordsInTwoColumnsAreATable) {
  for (const std::string caption : {"Table 1: Options of both programs", "Options of both programs"}) {
    PageContent page;
    page.Text(80, 722, caption).Row(700, {{50, "style=long,header=plain,cols=3"}, {250, "longheader"}});
    page.Row(688, {{50, "style=long,header=none,cols=2"}, {250, "long"}}).Row(676, {{50, "hyper"}, {250, "none"}});
    const Tables table = {
        "*style=long,header=plain,cols=3 | longheader\n*style=long,header=none,cols=2 | long\n"
        "*hyper | none"};
    EXPECT_EQ(page.Tables(), caption.starts_with("Table") ? table : Tables()) << caption;
  }
}

// Three tables of equal columns follow each other. A caption stands 18 points below the last row
// of the table before, hardly more than the 16 between rows, so distance alone doesn't part them.
// The captions have to be put together from single letters before anything can be read in them.
TEST(TableEnds, CaptionsPartTables) {
  PageContent page;
  for (const int y : {700, 634, 568}) {
    // Browsers write letter by letter.
    const std::string caption = "Table " + std::to_string(y) + ": Sales";
    // Letters are placed 6 points apart and blanks are left out, as nothing is painted for them.
    // In "Table 700" the "e" stands at 74 and the "7" at 86, and the wider gap is all that remains
    // of the blank.
    for (size_t i = 0; i < caption.size(); ++i)
      if (caption[i] != ' ') page.Text(50 + 6 * i, y, caption.substr(i, 1), "F3");
    for (const int row : {16, 32, 48}) page.Row(y - row, {{50, "North"}, {150, "many boats"}, {250, "no bridge"}});
  }
  const std::string row = "North | many boats | no bridge";
  // The rows have no head, so no cell has a star, and the three tables are equal.
  EXPECT_EQ(page.Tables(), Tables(3, row + "\n" + row + "\n" + row));
}

// The marks above the caption and the words beside them form two neat columns, and "Table 1"
// follows right below. The caption speaks of what comes after it: the rows at 626 and 610 with
// rules at 638, 622 and 606. The backslash is doubled so that the octal escape reaches the string
// in the page and isn't resolved by C++.
TEST(TableEnds, ACaptionMakesNoTableOfTheBulletsAboveIt) {
  PageContent page;
  page.Row(700, {{56, "\\267"}, {73, "your identity card"}}).Row(684, {{56, "\\267"}, {73, "strong shoes"}});
  page.Row(668, {{56, "\\267"}, {73, "a bottle of water"}}).Text(50, 648, "Table 1: Sales");
  page.Row(626, {{52, "Place"}, {152, "Boats"}}).Row(610, {{52, "North"}, {152, "12"}});
  for (const int y : {638, 622, 606}) page.Line(50, y, 250, y);
  EXPECT_EQ(page.Tables(), Tables{"*Place | *Boats\nNorth | 12"});
}

// The small triangle stands in the gap of the first line, between the words ahead of it and "of
// text." at 196, so this gap is none between two cells. Below the table the text goes on with a
// note in the margin at 10, which again looks like two columns. Neither may be added to the three
// rows between 690 and 666.
TEST(TableEnds, TextBesideATableStaysOutOfIt) {
  PageContent page;
  page.Row(712, {{50, "A picture may stand in a line"}, {196, "of text."}}).Add("179 711 m 185 719 l 192 711 l f");
  page.Row(690, {{150, "Name"}, {200, "Value"}})
      .Row(678, {{150, "This"}, {200, "11"}})
      .Row(666, {{150, "That"}, {200, "2"}});
  page.Row(646, {{10, "Notes"}, {50, "The text goes on below the table, and"}})
      .Row(634, {{10, "stand"}, {50, "ends here."}});
  EXPECT_EQ(page.Tables(), Tables{"*Name | *Value\n*This | 11\n*That | 2"});
}

TEST(TableEnds, WhatWasPaintedApartIsNoTableTogether) {
  PageContent letter;
  letter.Text(350, 740, "Bostwick Joinery", "F2");
  letter.Text(50, 697, "Ada Miller").Text(50, 684, "1 Mill Road").Text(50, 671, "Porthaven");
  letter.Row(715.5, {{350, "Place:"}, {420, "Wick"}})
      .Row(700, {{350, "Number:"}, {420, "17"}})
      .Row(684.5, {{350, "Date:"}, {420, "2024"}});
  letter.Row(669, {{350, "Customer:"}, {420, "408"}});
  EXPECT_EQ(letter.Tables(), Tables{"*Place: | Wick\n*Number: | 17\n*Date: | 2024\n*Customer: | 408"});

  PageContent lists;
  // Each list is painted as a whole before the next one begins. Both have their rows at 685 and
  // 670, so read across the page they would give four columns. A mark and its item are no table
  // either, and nothing is found.
  for (const double x : {50, 250}) {
    lists.Text(x, 700, "Bring", "F2");
    for (const double y : {685, 670}) lists.Row(y, {{x, "\\225"}, {x + 12, "a thing of yours"}});
  }
  EXPECT_EQ(lists.Tables(), Tables());

  PageContent slip;
  // The two halves are complete tables with the same heads, the second one 250 points further
  // right. They must come out as two tables and not as one with six columns.
  for (const double x : {50, 300}) {
    slip.Row(700, {{x, "Pay"}, {x + 80, "Hours"}, {x + 140, "Sum"}}, "F2");
    for (const double y : {685, 670}) slip.Row(y, {{x, "Night"}, {x + 80, "12"}, {x + 140, "240"}});
  }
  const std::string half = "*Pay | *Hours | *Sum\nNight | 12 | 240\nNight | 12 | 240";
  EXPECT_EQ(slip.Tables(), (Tables{half, half}));
}

// All names are painted first and all values afterwards, so the order of painting speaks for two
// separate columns. The names are bold and each has a value on its own baseline, which has to
// count for more.
TEST(TableEnds, BoldNamesHaveTheirValuesBesideThemWhateverWasPaintedFirst) {
  constexpr std::array<const char*, 5> kNames = {"Office", "Telephone", "Fax", "Email", "Open"};
  constexpr std::array<const char*, 5> kValues = {"46 Tanner Street", "0624 555 1308", "0316 555 7172",
                                                  "office@post.example", "Monday to Friday"};
  PageContent page;
  std::string table;
  for (int i = 0; i < 5; ++i) page.Text(60, 700 - 17 * i, kNames[i], "F2");
  for (int i = 0; i < 5; ++i) {
    page.Text(200, 700 - 17 * i, kValues[i]);
    table += std::string(i > 0 ? "\n" : "") + "*" + kNames[i] + " | " + kValues[i];
  }
  EXPECT_EQ(page.Tables(), Tables{table});

  // Two programs beside each other, in which some words are bold.
  PageContent programs;
  // Here the bold "set" and the words behind it are written in one text object and share a line.
  // Bold letters that cover just a part of the left column are no names, so the same values beside
  // them give no table.
  for (int i = 0; i < 5; ++i)
    programs.Add("BT /F2 10 Tf 60 " + std::to_string(700 - 17 * i) + " Td (set ) Tj /F1 10 Tf (mill to " + kNames[i] +
                 ") Tj ET");
  for (int i = 0; i < 5; ++i) programs.Text(230, 700 - 17 * i, kValues[i]);
  EXPECT_EQ(programs.Tables(), Tables{});
}

// The two pages have the same words at the same places and differ in the order of painting alone.
// One writes four lines of a card before it goes on to the next card, the other writes line by
// line across all three columns. In the prices C++ reads at most three octal digits, so
// "\24324.00" is one character followed by 24.00.
TEST(TableEnds, CardsMakeNoTable) {
  // Each is painted by itself.
  const std::vector<std::vector<std::string>> lines = {
      {"Lantern Nox", "Folding stool", "Oak board"}, {"Burns for long", "Carries a lot", "Oiled by hand"},
      {"\24324.00", "\24339.00", "\24318.50"},       {"In stock", "In stock", "In stock"},
      {"Bread tin", "Tea tin", "Linen towel"},       {"Keeps a loaf", "Holds a pound", "Dries fast"},
      {"\24321.00", "\2439.50", "\2439.00"},         {"In stock", "In stock", "In stock"}};
  PageContent cards;
  PageContent table;
  const auto add = [&lines](size_t line, size_t column, PageContent* page) {
    page->Text(50 + 150 * column, 700 - 15 * line, lines[line][column], line % 4 == 0 ? "F2" : "F1");
  };
  // `row` is the first line of a row of cards, 0 or 4. The innermost loop runs over the lines of
  // one card, which is what keeps a card together in the page. The loops for the other page below
  // have the line outside and the column inside.
  for (size_t row = 0; row < lines.size(); row += 4)
    for (size_t column = 0; column < 3; ++column)
      for (size_t line = row; line < row + 4; ++line) add(line, column, &cards);
  for (size_t line = 0; line < lines.size(); ++line)
    for (size_t column = 0; column < 3; ++column) add(line, column, &table);
  EXPECT_EQ(cards.Tables(), Tables());
  EXPECT_EQ(table.Tables().size(), 1u);
}

// Four large figures stand in two columns and two rows, at x = 50 and 250 and y = 700 and 650.
// Each has its words 14 points below it in smaller letters. Figure and words belong together from
// top to bottom, so neither the figures nor the words make up rows.
TEST(TableEnds, FiguresAboveWhatTheyCountMakeNoTable) {
  PageContent page;
  for (int i = 0; i < 4; ++i) {
    constexpr const char* kFigures[] = {"12", "86 %", "7 500", "1 in 4"};
    constexpr const char* kWords[] = {"exhibitions", "would come again", "pictures", "visitors came twice"};
    const int x = 50 + 200 * (i % 2);
    const int y = 700 - 50 * (i / 2);
    page.Add("BT /F2 20 Tf " + std::to_string(x) + ' ' + std::to_string(y) + " Td (" + kFigures[i] + ") Tj ET");
    page.Text(x, y - 14, kWords[i]);
  }
  EXPECT_EQ(page.Tables(), Tables());
}

// The filled areas are 100 wide but begin 98 apart, so neighbours overlap by 2 points. They do so
// from top to bottom as well, as the lower ones reach up to 642 and the upper ones begin at 640.
// This looks like the grounds of a closed grid of cells, but the text in each is a card of its
// own.
TEST(TableEnds, ShadowsOfCardsAreNoCells) {
  PageContent page;
  for (const double y : {640, 540})
    for (const double x : {50, 148, 246}) {
      page.Add("q /M gs " + std::to_string(x) + " " + std::to_string(y) + " 100 102 re f Q");
      page.Text(x + 10, y + 80, "Lantern", "F2").Text(x + 10, y + 66, "Burns all night").Text(x + 10, y + 52, "49.90");
    }
  EXPECT_EQ(page.Tables(), Tables());
}

// The lines draw a perfect grid of two by two cells, and each cell holds a bold heading and a
// short text. Cells that tell different stories are only a layout. If the second row has the
// headings of the first one again, the same grid is taken for a table, so the answer is empty only
// in the first round.
TEST(TableEnds, StoriesLaidOutInCellsMakeNoTable) {
  for (const bool areHeadsRepeated : {false, true}) {
    PageContent page;
    for (const double y : {720, 650, 580}) page.Line(50, y, 450, y);
    for (const double x : {50, 250, 450}) page.Line(x, 580, x, 720);
    const auto tell = [&](double x, double y, const std::string& heading) {
      page.Text(x, y, heading, "F2").Text(x, y - 14, "The herons came back in the");
      page.Text(x, y - 26, "spring and nested by the mill.");
    };
    tell(55, 705, "Birds");
    tell(255, 705, "Boats");
    tell(55, 635, areHeadsRepeated ? "Birds" : "Weather");
    tell(255, 635, areHeadsRepeated ? "Boats" : "School");
    EXPECT_EQ(page.Tables().empty(), !areHeadsRepeated);
  }
}

// Each of the three sections has a bold name, a rule 3 points below it and two lines with dates at
// the left. The rules are equally long and the dates stand in one column, as in a table with
// rules. The pieces beside the dates begin at 140 and 163 in one line and only at 140 in the next.
TEST(TableEnds, UnderlinedNamesOfSectionsAreNoRows) {
  PageContent page;
  for (const auto& [y, name] :
       {std::pair(700, "Education"), std::pair(624, "Licences and certificates"), std::pair(548, "Languages")}) {
    page.Text(57, y, name, "F2").Line(57, y - 3, 555, y - 3);
    page.Text(58, y - 24, "2011 to 2015").Text(140, y - 24, "BSc", "F2").Text(163, y - 24, "in Nursing, Texas");
    page.Row(y - 48, {{58, "2011"}, {140, "High School, Laredo"}});
  }
  EXPECT_EQ(page.Tables(), Tables());
}

// With text the titles stand 28 points apart and a line about the work lies between them. Then
// title and year are just the first line of an entry. Without it the same bold lines follow each
// other every 14 points and do make a table.
TEST(TableEnds, DatesBehindTitlesWithTextBelowMakeNoTable) {
  const auto tables = [](bool hasText) {
    PageContent page;
    double y = 700;
    for (const auto& [title, year] :
         {std::pair("Gardener", "2021"), std::pair("Teacher", "2016"), std::pair("Clerk", "2012")}) {
      // y is lowered inside the call, before the line is placed, so the first title stands at 686
      // and not at 700. The text below does the same, which is why the titles move apart only if
      // it is there.
      page.Row(y -= 14, {{50, title}, {400, year}}, "F2");
      if (hasText) page.Text(50, y -= 14, "Town of Selby, in the office of the mayor");
    }
    return page.Tables();
  };
  EXPECT_EQ(tables(true), Tables());
  EXPECT_EQ(tables(false).size(), 1u);
}

// The drawings lie over finished rows, as remarks that somebody added to a page. The clip ends at
// x = 340, so "Cut off" at 360 can't be seen and must not be read. The filled box and the two
// lines of "Counted on Monday" stand in the middle of the table, and neither the words nor the
// edges of the box may change its cells.
TEST(TableEnds, CommentsOverATableAreNoneOfIt) {
  PageContent page;
  page.Row(700, {{50, "Item"}, {200, "Stock"}, {300, "Price"}}, "F2");
  const std::string rows =
      AddRows(&page, {50, 200, 300}, {{"Apple", "3", "2.40"}, {"Bread", "12", "3.10"}, {"Candle", "7", "0.80"}});
  page.Add("q 40 100 300 620 re W n")
      .Add("180 720 m 330 690 l 400 690 l S")
      .Add("0 g 180 720 m 186 715 l 189 720 l f")
      .Text(360, 685, "Cut off")
      .Add("1 1 0.8 rg 250 650 m 195 650 l 195 690 l 305 690 l 305 650 l 250 650 l h f 0 g")
      .Text(200, 668, "Counted")
      .Text(200, 656, "on Monday")
      .Add("Q");
  EXPECT_EQ(page.Tables(), Tables{"*Item | *Stock | *Price" + rows});
}

// Nine words stand at the same places on both pages, without rules and in one font. Painted row by
// row they are a table, painted column by column they are none. Sorting what was painted by its
// place before looking for tables would lose the only difference.
TEST(TableEnds, RowsOfWordsMakeATableWhenTheyArePaintedAsRows) {
  const std::vector<std::vector<std::string>> rows = {
      {"Time", "What", "Where"}, {"Noon", "Opening", "Garden"}, {"Night", "Concert", "Foyer"}};
  PageContent byRow;
  PageContent byColumn;
  for (int i = 0; i < 9; ++i) {
    const auto add = [&](PageContent* page, int row, int column) {
      page->Text(50 + 120 * column, 700 - 15 * row, rows[row][column]);
    };
    // The same counter gives row and column in the two orders. For i = 5 the first page gets row
    // 1, column 2, and the second one row 2, column 1.
    add(&byRow, i / 3, i % 3);
    add(&byColumn, i % 3, i / 3);
  }
  EXPECT_EQ(byRow.Tables().size(), 1U);
  EXPECT_EQ(byColumn.Tables(), Tables());
}

// The two parts have equal heads, rows and rules, so only the heading between them tells where one
// ends. The last rule of the upper part is at 630, the heading at 600 and the next rule at 592.
// "Summer" may be in neither of the tables.
TEST(TableEnds, HeadingsPartTables) {
  PageContent page;
  for (const double y : {700, 600}) {
    page.Heading(50, y, "Summer").Row(y - 20, {{50, "Town"}, {150, "June"}, {250, "July"}}, "F2");
    for (const double row : {35, 50, 65}) page.Row(y - row, {{50, "North"}, {150, "12"}, {250, "9"}});
    for (const double rule : {8, 24, 70}) page.Line(45, y - rule, 300, y - rule);
  }
  const std::string table = "*Town | *June | *July\nNorth | 12 | 9\nNorth | 12 | 9\nNorth | 12 | 9";
  EXPECT_EQ(page.Tables(), (Tables{table, table}));
}

// Three bold lines stand alone, and they mean different things. "Young" has 15 points above and
// below it, like any row, and the columns at 50, 150 and 250 go on under it, so it names a group
// inside the table. "Money" and "Opening times" have 25 points on both sides and other columns
// below them, so each ends a table.
TEST(TableEnds, HeadingsAsLargeAsTheRowsPartTablesToo) {
  PageContent page;
  page.Row(700, {{50, "Town"}, {150, "Men"}, {250, "Women"}}, "F2").Row(685, {{50, "North"}, {150, "12"}, {250, "9"}});
  page.Text(50, 670, "Young", "F2").Row(655, {{50, "North"}, {150, "3"}, {250, "4"}});
  page.Text(50, 630, "Money", "F2").Row(605, {{50, "Year"}, {200, "Sum"}}, "F2");
  page.Row(590, {{50, "First"}, {200, "300"}}).Row(575, {{50, "Second"}, {200, "150"}});
  page.Text(48, 550, "Opening times", "F2").Row(525, {{50, "Monday"}, {120, "9:00"}, {180, "17:00"}});
  page.Row(510, {{50, "Friday"}, {120, "9:30"}, {180, "16:00"}})
      .Row(495, {{50, "Sunday"}, {120, "11:00"}, {180, "12:30"}});
  EXPECT_EQ(page.Tables(), (Tables{"*Town | *Men | *Women\nNorth | 12 | 9\nYoung |  | \nNorth | 3 | 4",
                                   "*Year | *Sum\n*First | 300\n*Second | 150",
                                   "*Monday | 9:00 | 17:00\n*Friday | 9:30 | 16:00\n*Sunday | 11:00 | 12:30"}));
}

// Number and title of a heading stand at 50 and 80, which looks like a row of two cells above the
// columns at 52 and 130. This has to be told for large letters and for small ones. After the last
// row of a table the next heading follows 25 points below, so it also must not be added to the
// table above.
TEST(TableEnds, NumbersOfHeadingsBeginNoRow) {
  for (const std::string size : {"14", "10"}) {
    PageContent page;
    std::vector<std::string> said;
    double y = 740;
    for (const std::string number : {"1", "2.1", "A.1"}) {
      const auto addTitle = [&](int x, const std::string& text) {
        page.Add("BT /F2 " + size + " Tf " + std::to_string(x) + " " + std::to_string(y) + " Td (" + text + ") Tj ET");
      };
      addTitle(50, number);
      addTitle(80, "Kinds of bread");
      y -= 20;
      page.Text(52, y, "Bread", "F2").Text(130, y, "Price");
      said.emplace_back("*Bread | *Price");
      for (const std::string name : {"rye", "oat", "spelt", "wheat"}) {
        y -= 12;
        page.Row(y, {{52, name}, {130, "2.50"}});
        said.back() += "\n*" + name + " | 2.50";
      }
      y -= 25;
    }
    EXPECT_EQ(page.Tables(), said) << size;
  }
}

// The strip at the top holds a date and a number, and the line at x = 130 parts the author from
// the post below. All edges of two rows of cells are there, and yet it is one post in a box. The
// left cell is about the writer and the right one is running text.
TEST(TableEnds, APostStandsInABoxWithItsAuthor) {
  PageContent page;
  page.Add(".9 g 50 700 400 16 re f 0 g 50 620 400 96 re 130 620 m 130 700 l S");
  page.Row(704, {{55, "3 August"}, {430, "1"}});
  page.Text(55, 680, "Ann", "F2").Text(55, 668, "new here").Text(55, 656, "Leeds");
  page.Text(140, 684, "They crack just before they turn red, and do").Text(140, 670, "not taste of much.");
  page.Text(140, 650, "What am I doing wrong?");
  EXPECT_EQ(page.Tables(), Tables());
}

// The two grounds end at y = 700, exactly where the grid begins, and their edges at 170 and 350
// are edges of the grid as well. Even so they hold three lines of text and no row of this table.
// The grid alone, from 700 down to 660, gives the two rows expected.
TEST(TableEnds, TextThatTouchesATableStaysOutOfIt) {
  PageContent page;
  page.Add(".9 g 50 700 120 60 re f 170 700 180 60 re f 0 g");
  for (double y : {740, 725, 710})
    page.Text(55, y, "a spoon of something").Text(175, y, "Stir it until it is done at last.");
  for (double x : {50, 110, 170, 260, 350}) page.Line(x, 660, x, 700);
  for (double y : {700, 680, 660}) page.Line(50, y, 350, y);
  page.Row(685, {{55, "For one"}, {115, "Energy"}, {175, "Fat"}, {265, "Protein"}}, "F2");
  page.Row(665, {{55, "Bread"}, {115, "382 kcal"}, {175, "11 g"}, {265, "10 g"}});
  EXPECT_EQ(page.Tables(), Tables{"*For one | *Energy | *Fat | *Protein\nBread | 382 kcal | 11 g | 10 g"});
}

// The facts have rows 15 points apart. The addresses begin 25 below the last one, at 50 and 300
// instead of 50 and 150, and follow every 13 points. They must neither go on as rows of the facts
// nor make a table of their own.
TEST(TableEnds, AddressesBelowDataAreNoRowsOfThem) {
  PageContent page;
  page.Row(740, {{50, "Number"}, {150, "6518"}}).Row(725, {{50, "Date"}, {150, "25/9/2026"}});
  page.Row(710, {{50, "Customer"}, {150, "60147"}});
  page.Row(685, {{50, "Deliver to"}, {300, "Invoice to"}}).Row(672, {{50, "Ada Miller"}, {300, "Miller Joinery"}});
  page.Row(659, {{50, "1 Mill Road"}, {300, "Linden Lane 4"}});
  EXPECT_EQ(page.Tables(), Tables{"*Number | 6518\n*Date | 25/9/2026\n*Customer | 60147"});
}

// The rules are drawn in two pieces, from 45 to 250 and from 250 to 405, so the edge between the
// cells is at 250. "Total" begins at 220, far from the names at 50, but still left of this edge.
// It belongs to the first column and must not open one between the two.
TEST(TableEnds, ATotalMayStandRightInTheFirstOfTwoColumns) {
  PageContent page;
  std::string rows;
  double y = 700;
  for (const char* region : {"North of the river", "South of the river", "West of the river"}) {
    page.Row(y, {{50, region}, {EndingAt(400, "998"), "998"}});
    page.Line(45, y - 6, 250, y - 6).Line(250, y - 6, 405, y - 6);
    rows += "*" + std::string(region) + " | 998\n";
    y -= 20;
  }
  page.Row(y, {{220, "Total"}, {EndingAt(400, "2994"), "2994"}}, "F2");
  EXPECT_EQ(page.Tables(), Tables{rows + "*Total | 2994"});
}

// The order is closed by the last rule drawn in three pieces. With a foot the rows are 20 points
// apart and the addresses begin at 635, above one unbroken rule at 590 that could be taken for the
// lower edge of the table. Without it the rows are 45 apart, so even the 50 points down to the
// addresses are hardly more than the step from row to row.
TEST(TableEnds, WhatStandsBelowAnOrderIsNoRowOfIt) {
  // The rule above the foot of a web page is as long as those of a table, but not drawn cell by cell.
  for (const bool hasFoot : {true, false}) {
    PageContent page;
    const double pitch = hasFoot ? 20 : 45;  // rows with pictures are high
    double y = 700;
    for (const auto& [name, price] : {std::pair("Lamp", "49.90"), {"Stool", "255.60"}, {"Board", "18.90"}}) {
      page.Row(y, {{50, name}, {250, "1"}, {350, price}});
      page.Line(50, y - 6, 250, y - 6).Line(250, y - 6, 350, y - 6).Line(350, y - 6, 450, y - 6);
      y -= pitch;
    }
    page.Row(y - 5, {{50, "Deliver to"}, {150, "Invoice to"}}, "F2");
    page.Row(y - 18, {{50, "Ada Miller"}, {150, "Miller Joinery"}});
    page.Row(y - 31, {{50, "1 Mill Road"}, {150, "Linden Lane 4"}});
    if (hasFoot) page.Line(50, y - 50, 450, y - 50);
    // Only the first table is compared. What is made of the two addresses below is left open here.
    EXPECT_EQ(page.Tables().front(), "*Lamp | 1 | 49.90\n*Stool | 1 | 255.60\n*Board | 1 | 18.90") << hasFoot;
  }
}

// The loop writes six rows, from 682 to 622, with no rules between them. The only rules of the
// table enclose its head. Two more rules of the same width follow at 545 and 520, and they must
// not pull the heading at 590 and the sentence at 572 and 560 into the table as further rows.
TEST(TableEnds, AHeadingAndTextAboveABoxAreNoRows) {
  PageContent page;
  for (const double y : {712, 694}) page.Line(50, y, 130, y).Line(130, y, 200, y).Line(200, y, 450, y);
  page.Row(700, {{55, "Command"}, {135, "Short"}, {205, "Description"}}, "F2");
  std::string rows = "*Command | *Short | *Description";
  for (int y = 682; y > 610; y -= 12) {
    page.Row(y, {{55, "list"}, {135, "ls"}, {205, "lists the files with size and date"}});
    rows += "\nlist | ls | lists the files with size and date";
  }
  page.Heading(50, 590, "Working with others");
  page.Text(50, 572, "Dust shortens the life of the fan. The order does not matter, but each can be given only");
  page.Text(50, 560, "once.").Line(50, 545, 450, 545).Line(50, 520, 450, 520);
  EXPECT_EQ(page.Tables(), Tables{rows});
}

// Both heads end with "Amount" and use the same columns, and each is bold with a rule 6 points
// below. The second one follows 25 points after the last row, where rows are 15 apart. It has to
// begin a table and not to stand as a row in the first.
TEST(TableEnds, HeadsThatComeAgainBeginATable) {
  PageContent page;
  page.Row(700, {{50, "Payments"}, {200, "Amount"}}, "F2").Line(45, 694, 300, 694);
  page.Row(680, {{50, "Bonus"}, {200, "245.40"}}).Row(665, {{50, "Travel"}, {200, "46.10"}});
  page.Row(640, {{50, "Deductions"}, {200, "Amount"}}, "F2").Line(45, 634, 300, 634);
  page.Row(620, {{50, "Union"}, {200, "64.25"}}).Row(605, {{50, "Pension"}, {200, "33.25"}});
  EXPECT_EQ(page.Tables(), (Tables{"*Payments | *Amount\n*Bonus | 245.40\n*Travel | 46.10",
                                   "*Deductions | *Amount\n*Union | 64.25\n*Pension | 33.25"}));
}

// The heads are word for word the same and not bold. Each has a rule 6 points below it and a
// sentence 20 points above. The sentence at 620 lies between the last rule of the first table, at
// 662, and the second head at 600, and may not be read as a row that joins both parts.
TEST(TableEnds, HeadsThatComeAgainBelowASentenceBeginATable) {
  PageContent page;
  Tables tables;
  for (const double y : {700, 600}) {
    // Only the first cell of the rows differs between the two tables, so the answer shows whether
    // both were read and in which order.
    const std::string size = y == 700 ? "11pt" : "wide";
    page.Text(50, y + 20, "By default, the font is small.").Row(y, {{60, "Option"}, {180, "What it does"}});
    page.Line(50, y - 6, 400, y - 6).Line(50, y - 38, 400, y - 38);
    page.Row(y - 18, {{60, size}, {180, "Sets the font a little larger"}});
    page.Row(y - 30, {{60, "large"}, {180, "Sets the font to one for slides"}});
    tables.push_back("*Option | *What it does\n*" + size +
                     " | Sets the font a little larger\n*large | Sets the font to one for slides");
  }
  EXPECT_EQ(page.Tables(), tables);
}

// Three rules belong to each table, all of one width, so the pair in the middle looks like the
// edges of a row that holds the sentence. Without extra white the sentence at 646 stands between
// rules at 659 and 638. With 12 points more it is at 634 between 659 and 614.
TEST(TableEnds, ALineAboveAnotherHeadStandsBetweenTwoTables) {
  // Bold heads tell, and so does the white around the line.
  for (const std::string font : {"F1", "F2"})
    for (const double white : {0, 12}) {
      // This pair is left out because it has neither sign: the heads are in the font of the rows,
      // and no more white surrounds the sentence.
      if (font == "F1" && white == 0) continue;
      PageContent page;
      const auto addTable = [&](double y, const std::array<const char*, 3>& heads) {
        page.Line(50, y + 12, 350, y + 12).Line(50, y - 5, 350, y - 5).Line(50, y - 41, 350, y - 41);
        page.Row(y, {{55, heads[0]}, {200, heads[1]}, {300, heads[2]}}, font);
        page.Row(y - 18, {{55, "Gas"}, {200, "512.00"}, {300, "70"}});
        page.Row(y - 36, {{55, "Power"}, {200, "498.00"}, {300, "12"}});
        return std::string("*") + heads[0] + " | *" + heads[1] + " | *" + heads[2] +
               "\n*Gas | 512.00 | 70\n*Power | 498.00 | 12";
      };
      const std::string first = addTable(700, {"House", "2024", "2025"});
      page.Text(50, 646 - white, "What we paid for heating:");
      const std::string second = addTable(626 - 2 * white, {"Heating", "Amount", "Share"});
      EXPECT_EQ(page.Tables(), (Tables{first, second})) << font << " " << white;
    }
}

// The results are green, and only "unknown" is black like the text of the head. A row in another
// colour than its neighbours could pass for a head, and the table would be cut in two at it. All
// rows have to stay together between the rules at 694 and 642.
TEST(TableEnds, TheColourOfLinksMakesNoHeadOfTheRowBetween) {
  PageContent page;
  page.Line(48, 712, 220, 712).Row(700, {{50, "Command"}, {150, "Result"}}).Line(48, 694, 220, 694);
  std::string table = "*Command | *Result";
  double y = 682;
  for (const auto& [command, result] :
       {std::pair("cite all", "Daly, 2009"), {"cite none", "unknown"}, {"number", "3"}, {"number all", "14"}}) {
    // The result is a pointer to characters, so it is turned into a string before it is compared.
    // The colour is set back to black after each row, else the next command would be green as
    // well.
    page.Text(50, y, command).Add(std::string(result) == "unknown" ? "0 g" : "0 0.5 0 rg").Text(150, y, result);
    page.Add("0 g");
    table += std::string("\n*") + command + " | " + result;
    y -= 12;
  }
  EXPECT_EQ(page.Line(48, y + 8, 220, y + 8).Tables(), Tables{table});
}

// The lines of text stand 12 points apart at the left, and the third one, at 706 - 24 = 682,
// shares its baseline with the row "Title". The code in the font of a typewriter stands alone at
// 652, between two baselines of the text. It goes on with the cell "small" above it, which starts
// at 310 too.
TEST(TableEnds, CodeStaysInItsCellThoughTextStandsBesideTheTable) {
  PageContent page;
  const std::vector<std::string> text = {"The people of the village had",  "known for years that the bridge",
                                         "would not hold, and yet nobody", "thought of building another one",
                                         "before the river took it away.", "Then they all came together in"};
  for (size_t i = 0; i < text.size(); ++i) page.Text(50, 706 - 12 * static_cast<double>(i), text[i]);
  page.Line(258, 712, 430, 712).Row(700, {{260, "Style"}, {310, "Font"}, {400, "Space"}}).Line(258, 694, 430, 694);
  page.Row(682, {{260, "Title"}, {310, "large"}, {400, "6 pt"}})
      .Row(664, {{260, "Notes"}, {310, "small"}, {400, "3 pt"}});
  page.Text(310, 652, "notes{99}", "F3").Line(258, 646, 430, 646);
  EXPECT_EQ(page.Tables(), Tables{"*Style | *Font | *Space\n*Title | large | 6 pt\n*Notes | small notes{99} | 3 pt"});
}

// The frames of a row touch each other, from 70 to 158, but 6 points of white lie between those of
// two rows, which are 22 high and 28 apart. The names P0 to P3 stand outside at x = 50 on the
// baselines of the cells. They are still the first column, and the four strips are one table.
TEST(TableEnds, RowsMayHaveFramesOfTheirOwnBesideTheirNames) {
  PageContent page;
  std::string table;
  for (int row = 0; row < 4; ++row) {
    const int y = 680 - 28 * row;
    page.Text(50, y + 7, "P" + std::to_string(row));
    table += (row > 0 ? "\n*P" : "*P") + std::to_string(row);
    for (int i = 0; i < 4; ++i) {
      const std::string name = std::string(1, static_cast<char>('A' + row)) + std::to_string(i);
      page.Add(std::to_string(70 + 22 * i) + " " + std::to_string(y) + " 22 22 re S").Text(75 + 22 * i, y + 7, name);
      table += " | " + name;
    }
  }
  EXPECT_EQ(page.Tables(), Tables{table});
}

// The title "Topics" begins at 150 like the second column, on a ground that runs from 148 to the
// end of the rules at 398. With "2018" at its right it looks like a head above the head. It is in
// larger letters and stands above the rule at 712, so it stays out. Of the rows the topics have
// the star here, and not the numbers in front of them.
TEST(TableEnds, ATitleInMuchLargerLettersMayBeginAtTheSecondColumn) {
  PageContent page;
  page.Add("0.8 0.4 0.2 rg 148 718 250 14 re f 0 g");
  page.Add("BT /F1 14 Tf 150 722 Td (Topics) Tj ET BT /F1 14 Tf 365 722 Td (2018) Tj ET");
  page.Line(48, 712, 398, 712).Line(48, 694, 398, 694);
  page.Row(700, {{50, "No."}, {150, "Topic"}, {250, "Who"}, {340, "Time"}}, "F2");
  page.Row(682, {{50, "1"}, {150, "Roof"}, {250, "Ann"}, {340, "9:00"}});
  page.Row(670, {{50, "2"}, {150, "Garden"}, {250, "Tom"}, {340, "9:30"}}).Line(48, 664, 398, 664);
  EXPECT_EQ(page.Tables(), Tables{"*No. | *Topic | *Who | *Time\n1 | *Roof | Ann | 9:00\n2 | *Garden | Tom | 9:30"});
}

// Anna and Carl agree in two of three cells, and Berlin stands in three of five rows. Cells that
// come again are no sign of a new head, and the list must not be cut at them. The rows are evenly
// 13 points apart.
TEST(TableEnds, DataThatComeAgainBeginNoTable) {
  PageContent page;
  page.Row(700, {{50, "Anna"}, {100, "Berlin"}, {150, "yes"}}).Row(687, {{50, "Ben"}, {100, "Paris"}, {150, "no"}});
  page.Row(674, {{50, "Carl"}, {100, "Berlin"}, {150, "yes"}}).Row(661, {{50, "Dora"}, {100, "Rome"}, {150, "yes"}});
  page.Row(648, {{50, "Emil"}, {100, "Berlin"}, {150, "no"}});
  EXPECT_EQ(
      page.Tables(),
      Tables{"*Anna | Berlin | yes\n*Ben | Paris | no\n*Carl | Berlin | yes\n*Dora | Rome | yes\n*Emil | Berlin | no"});
}

// Columns two to six end at one place in each row, while their heads begin at a fixed one. Between
// the end of "Spent" at 200 and the start of "Year" at 260 no cell stands, and there the sheet is
// cut. "Power" has no planned amount and "Printing" nothing spent, and these gaps must not be
// mistaken for the empty column.
TEST(TableEnds, AnEmptyColumnPartsTwoTablesOfASpreadsheet) {
  // Numbers of different length leave no white strip in front of their head, and some cells are empty.
  PageContent page;
  const std::vector<std::array<std::string, 6>> rows = {{"Rent", "1820.50", "940.00", "2019", "31", "1204"},
                                                        {"Power", "", "77.10", "2020", "8", "998"},
                                                        {"Printing", "61.00", "", "2021", "112", "1350"},
                                                        {"Travel", "305.25", "12.40", "2022", "5", "77"}};
  page.Text(50, 726, "Our year");
  page.Row(700, {{50, "Item"}, {102, "Planned"}, {152, "Spent"}, {260, "Year"}, {287, "Guests"}, {332, "Nights"}});
  std::string left = "*Item | *Planned | *Spent";
  std::string right = "*Year | *Guests | *Nights";
  double y = 700;
  for (const auto& [item, planned, spent, year, guests, nights] : rows) {
    // y goes down in the first of the two calls only, so both halves of a row share a baseline. An
    // empty cell is passed on like the others and stays in the answer as nothing between two bars.
    page.Row(y -= 13, {{50, item}, {EndingAt(150, planned), planned}, {EndingAt(200, spent), spent}});
    page.Row(y, {{EndingAt(285, year), year}, {EndingAt(330, guests), guests}, {EndingAt(375, nights), nights}});
    left += "\n*" + item + " | " + planned + " | " + spent;
    right += "\n*" + year + " | " + guests + " | " + nights;
  }
  EXPECT_EQ(page.Tables(), (Tables{left, right}));
}

// Days end at 150 and the next amounts at 240, so there is a wide white strip here as well. The
// grounds leave out x from 152 to 180. The amounts behind the gap need the items in front of it,
// and one table with four columns is expected. Compare the test before this one, where an empty
// column does part two tables.
TEST(TableEnds, AnEmptyColumnInFrontOfAmountsPartsNothing) {
  // The grounds of the rows leave it out, too.
  PageContent page;
  std::string said;
  double y = 713;
  for (const auto& [item, day, planned, spent] :
       std::vector<std::array<std::string, 4>>{{"Item", "Day", "Planned", "Spent"},
                                               {"Rent", "4 May", "1820.50", "940.00"},
                                               {"Power", "12 June", "230.00", "77.10"},
                                               {"Printing", "1 July", "61.00", "1218.00"},
                                               {"Travel", "9 May", "305.25", "12.40"}}) {
    const std::string at = std::to_string((y -= 13) - 3);
    page.Add("0.9 g 48 " + at + " 104 13 re 180 " + at + " 122 13 re f 0 g");
    page.Row(y, {{50, item}, {EndingAt(150, day), day}});
    page.Row(y, {{EndingAt(240, planned), planned}, {EndingAt(300, spent), spent}});
    // `said` is still empty in the first round, which makes stars before all cells of the head.
    // The mark has to be chosen before the line below adds to `said`.
    const std::string mark = said.empty() ? " | *" : " | ";
    said += (said.empty() ? "*" : "\n*") + item + mark + day + mark + planned + mark + spent;
  }
  EXPECT_EQ(page.Tables(), Tables{said});
}

// The printed grid has twelve rows of 13 points between 739 and 583, and it also encloses the
// title, blank rows and the request at 625. Its lines alone therefore don't show where a table
// begins. The column from 248 to 298 is empty and parts two tables, and only the rows from 703 to
// 651 belong to them.
TEST(TableEnds, TheGridOfASpreadsheetMayBePrinted) {
  PageContent page;
  for (double y = 739; y > 580; y -= 13) page.Line(48, y, 398, y);
  for (double x : {48, 148, 198, 248, 298, 348, 398}) page.Line(x, 583, x, 739);
  page.Text(50, 729, "Our year", "F2");
  page.Row(703, {{50, "Item"}, {150, "Planned"}, {200, "Spent"}, {300, "Day"}, {350, "Guests"}}, "F2");
  std::string left = "*Item | *Planned | *Spent";
  std::string right = "*Day | *Guests";
  double y = 703;
  for (const auto& [item, planned, spent, day, guests] :
       std::vector<std::array<std::string, 5>>{{"Rent", "1820", "940", "Monday", "31"},
                                               {"Power", "230", "77", "Tuesday", "8"},
                                               {"Printing", "61", "18", "Friday", "112"},
                                               {"Travel", "305", "12", "Sunday", "5"}}) {
    page.Row(y -= 13, {{50, item}, {EndingAt(196, planned), planned}, {EndingAt(246, spent), spent}});
    page.Row(y, {{300, day}, {EndingAt(396, guests), guests}});
    left += "\n*" + item + " | " + planned + " | " + spent;
    right += "\n*" + day + " | " + guests;
  }
  page.Text(50, 625, "Please tell us of mistakes.");
  EXPECT_EQ(page.Tables(), (Tables{left, right}));
}

// "Early" stands 12 points above "June", at the same x, and is joined to its head. Rows follow
// every 13 points, and the second head comes after 26, which is one blank line. Its columns are
// those of the first table, so the blank line and the words in place of amounts have to show that
// something new begins.
TEST(TableEnds, AnotherHeadBelowABlankLineBeginsATable) {
  PageContent page;
  page.Row(700, {{50, "Item"}, {150, "May"}, {270, "July"}, {330, "August"}});
  page.Text(210, 712, "Early").Text(210, 700, "June");
  page.Row(687, {{50, "Rent"}, {165, "120"}, {225, "131"}, {285, "142"}, {345, "153"}});
  page.Row(674, {{50, "Power"}, {165, "220"}, {225, "231"}, {285, "242"}, {345, "253"}});
  page.Row(661, {{50, "Water"}, {165, "320"}, {225, "331"}, {285, "342"}, {345, "353"}});
  page.Row(635, {{50, "Month"}, {150, "Planned"}, {210, "Spent"}});
  page.Row(622, {{50, "May"}, {165, "410"}, {225, "411"}});
  page.Row(609, {{50, "June"}, {165, "510"}, {225, "511"}});
  page.Row(596, {{50, "July"}, {165, "610"}, {225, "611"}});
  EXPECT_EQ(page.Tables(), (Tables{"*Item | *May | *Early June | *July | *August\n*Rent | 120 | 131 | 142 | 153\n"
                                   "*Power | 220 | 231 | 242 | 253\n*Water | 320 | 331 | 342 | 353",
                                   "*Month | *Planned | *Spent\n*May | 410 | 411\n*June | 510 | 511\n"
                                   "*July | 610 | 611"}));
}

// The gap between the two parts, from 140 to 200, is smaller than the one inside each, from 50 to
// 140, so distance would cut at the wrong place. The heads "Name" and "Room" that come twice show
// where the list was folded.
TEST(TableEnds, ALongListInTwoPartsIsTwoTables) {
  PageContent page;
  const std::vector<double> x = {50, 140, 200, 290};
  page.Row(700, {{x[0], "Name"}, {x[1], "Room"}, {x[2], "Name"}, {x[3], "Room"}}, "F2");
  page.Row(680, {{x[0], "Amara"}, {x[1], "12"}, {x[2], "Nadia"}, {x[3], "7"}});
  page.Row(660, {{x[0], "Bela"}, {x[1], "31"}, {x[2], "Petra"}, {x[3], "15"}});
  page.Row(640, {{x[0], "Greta"}, {x[1], "4"}, {x[2], "Rosa"}, {x[3], "22"}});
  EXPECT_EQ(page.Tables(), (Tables{"*Name | *Room\n*Amara | 12\n*Bela | 31\n*Greta | 4",
                                   "*Name | *Room\n*Nadia | 7\n*Petra | 15\n*Rosa | 22"}));
}

// "Amount" comes twice in the head of all three pages, so this alone doesn't decide. In the first
// one both sides have a "Total" in their last row. In the second one only the right side goes on
// to its own total, at 628. On the last page the right side has none and its head is "Of this", so
// it explains the left one and a single table is expected.
TEST(TableEnds, SidesThatEndByThemselvesAreTwoTables) {
  const std::vector<double> x = {50, 150, 230, 360};
  const auto page = [&x](const char* last, const char* name) {
    PageContent content;
    content.Row(700, {{x[0], "Paid"}, {x[1], "Amount"}, {x[2], last}, {x[3], "Amount"}});
    content.Row(682, {{x[0], "Wages"}, {x[1], "1,904"}, {x[2], "Pension"}, {x[3], "120"}});
    content.Row(664, {{x[0], "Travel"}, {x[1], "81"}, {x[2], "Union"}, {x[3], "14"}});
    content.Row(646, {{x[0], "Total"}, {x[1], "1,985"}, {x[2], name}, {x[3], "205"}});
    return content;
  };
  const std::string paid = "*Paid | *Amount\n*Wages | 1,904\n*Travel | 81\n*Total | 1,985";
  EXPECT_EQ(page("Kept", "Total").Tables(),
            (Tables{paid, "*Kept | *Amount\n*Pension | 120\n*Union | 14\n*Total | 205"}));
  EXPECT_EQ(page("Kept", "Tax").Row(628, {{x[2], "Total"}, {x[3], "339"}}).Tables(),
            (Tables{paid, "*Kept | *Amount\n*Pension | 120\n*Union | 14\n*Tax | 205\n*Total | 339"}));
  EXPECT_EQ(page("Of this", "Meals").Tables().size(), 1u);
}

// The last column of the left table is filled only for the hours 15, 16 and 17. Its grounds end at
// 250 and those of the right table begin at 300. The left one is painted completely before the
// right one starts. Each of these is a sign that "Sunday" stays at the left, with empty cells for
// the other five hours.
TEST(TableEnds, ATableEndsWhereAnotherOneStandsBesideIt) {
  // Sundays have few buses, so the last column seems to belong to the table beside it.
  PageContent page;
  std::string left = "*Hour | *Monday | *Sunday";
  std::string right = "*Min. | *Stop";
  page.Add(".8 g 50 695 200 15 re f 300 695 150 15 re f 0 g");
  page.Row(700, {{55, "Hour"}, {120, "Monday"}, {200, "Sunday"}}, "F2");
  for (int i = 0; i < 8; ++i) {
    const double y = 685 - 15 * i;
    const std::string hour = std::to_string(10 + i);
    if (i % 2 == 1) page.Add(".9 g 50 " + std::to_string(y - 5) + " 200 15 re f 0 g");
    page.Row(y, {{55, hour}, {120, "15 45"}});
    if (i > 4) page.Text(200, y, "30");
    left += "\n*" + hour + " | 15 45 | " + (i > 4 ? "30" : "");
  }
  page.Row(700, {{305, "Min."}, {350, "Stop"}}, "F2");
  for (int i = 0; i < 8; ++i) {
    const double y = 685 - 15 * i;
    if (i % 2 == 1) page.Add(".9 g 300 " + std::to_string(y - 5) + " 150 15 re f 0 g");
    page.Row(y, {{305, std::to_string(3 * i)}, {350, "Road " + std::string(1, static_cast<char>('A' + i))}});
    right += "\n*" + std::to_string(3 * i) + " | Road " + std::string(1, static_cast<char>('A' + i));
  }
  EXPECT_EQ(page.Tables(), (Tables{left, right}));
}

// The ground lies behind the left table only, from x = 50 to 180 and from y = 616 to 714, which is
// all of its rows from 705 to 621. The right table stands on plain paper on the same baselines.
// Its rows have no star in the answer, while those at the left are named by their numbers.
TEST(TableEnds, AGroundEndsWithItsTableOnASheet) {
  // Both hold amounts alone, and an empty column parts them.
  PageContent page;
  page.Add(".9 g 50 616 130 98 re f 0 g");
  std::string left = "*Number | *Real | *Imaginary";
  std::string right = "*Real | *Imaginary";
  page.Row(705, {{50, "Number"}, {100, "Real"}, {134, "Imaginary"}, {222, "Real"}, {266, "Imaginary"}});
  const std::vector<std::array<std::string, 5>> rows = {
      {"1", "392", "0", "17", "4105"},   {"2", "1208", "14", "3428", "37"}, {"3", "85", "7", "680", "1513"},
      {"4", "1785", "120", "16", "508"}, {"5", "17", "31", "395", "24"},    {"6", "151", "8", "1494", "2391"}};
  double y = 705;
  for (const std::array<std::string, 5>& cells : rows) {
    constexpr std::array<double, 5> kEnds = {85, 120, 178, 247, 310};
    y -= 14;
    // Numbers are set by their right edge, so their starts differ from row to row. In the first
    // column "1" ends at 85, though its head "Number" begins at 50.
    for (size_t i = 0; i < cells.size(); ++i) page.Text(EndingAt(kEnds[i], cells[i]), y, cells[i]);
    left += "\n*" + cells[0] + " | " + cells[1] + " | " + cells[2];
    right += "\n" + cells[3] + " | " + cells[4];
  }
  EXPECT_EQ(page.Tables(), (Tables{left, right}));
}

// The left column of the page has contents with dots, and the right one has lines of text and
// numbered equations in turn. They share baselines, and the page number at 251.5 is close to the
// next column at 267. In the lower half, 200 points below, both columns are full of text, which
// shows where the page is divided.
TEST(TableEnds, ColumnsOfThePageMakeNoTableTogether) {
  const std::string text = "running text that fills the whole line of its column";  // 207 points wide
  PageContent page;
  for (int i = 0; i < 10; ++i) {
    const double y = 700 - 12 * i;
    page.Row(y - 200, {{50, text}, {267, text}});
    page.Row(y, {{50, "Section " + std::string(1 + i % 4, 'n')}, {150, ". . . . . . . ."}, {251.5, std::to_string(i)}});
    if (i % 2 == 0) page.Text(267, y, text);
    if (i % 2 == 1) page.Row(y, {{330, "a = b + c"}, {462, "(" + std::to_string(i) + ")"}});
  }
  // Which tables are found is left open. The test only asks that none of them holds an entry of
  // the contents together with an equation of the other column.
  for (const std::string& table : page.Tables())
    EXPECT_TRUE(table.find("Section") == table.npos || table.find("a = b") == table.npos) << table;
}

// The heading begins at 280, right of the table, whose rules end at 250. At 666 it lies between
// the lines at 672 and 660 of one cell, and at 632 on the baseline of "hungry child". Headings
// elsewhere end a table, but this one is beside it, and the cells have to be joined across its
// height.
TEST(TableEnds, HeadingsInTheNextColumnPartNoTable) {
  for (const std::string height : {"666", "632"}) {  // between two lines of a cell, and level with one
    PageContent page;
    page.Row(700, {{50, "Time"}, {100, "Event"}, {200, "Place"}}, "F2");
    page.Row(684, {{50, "10.00"}, {100, "Opening by the"}, {200, "Market"}});
    page.Text(100, 672, "mayor, with").Text(100, 660, "a brass band");
    page.Row(644, {{50, "12.00"}, {100, "Soup for every"}, {200, "Hall"}}).Text(100, 632, "hungry child");
    page.Row(616, {{50, "13.30"}, {100, "Concert of the"}, {200, "Church"}}).Text(100, 604, "chamber choir");
    for (const double y : {694, 654, 626, 598}) page.Line(50, y, 250, y);
    page.Add("BT /F2 16 Tf 280 " + height + " Td (Tickets and prices) Tj ET");
    EXPECT_EQ(page.Tables(),
              Tables{"*Time | *Event | *Place\n*10.00 | Opening by the mayor, with a brass band | Market\n"
                     "*12.00 | Soup for every hungry child | Hall\n*13.30 | Concert of the chamber choir | Church"})
        << height;
  }
}

// The text above ends at 674, and the head follows at 660 with hardly more than the distance of
// two lines. Below, "and more" at 620 still belongs to the cell over it, since the rule at 617
// closes the row, and the justified line at 606 is already text. Its six words begin at places of
// their own, only the first of them where the text does.
TEST(TableEnds, ParagraphsMayTouchATable) {
  PageContent page;
  for (int i = 0; i < 8; ++i)
    for (const double y : {758, 592}) page.Text(50, y - 12 * i, "running text that fills the whole line of its column");
  page.Row(660, {{52, "Year"}, {130, "Loans"}, {200, "Visitors"}}, "F2");
  page.Row(646, {{52, "2023"}, {130, "Some"}, {200, "310"}}).Row(632, {{52, "2024"}, {130, "Some"}, {200, "422"}});
  page.Text(130, 620, "and more");
  for (const double y : {657, 643, 617}) page.Line(50, y, 257, y);
  // The words of a justified line may stand as far apart as cells do.
  page.Row(606, {{50, "running"}, {92, "text"}, {117, "that"}, {142, "fills"}, {168, "the"}, {190, "whole"}});
  EXPECT_EQ(page.Tables(), Tables{"*Year | *Loans | *Visitors\n*2023 | Some | 310\n*2024 | Some and more | 422"});
}

// Two short rules with words below them could be the head of a sheet, and the foot of the letter
// has three columns of three lines. Both stand far apart, the places at 548 and the foot from 80
// downwards. The foot is painted column by column, and its lines don't belong to each other across
// the page.
TEST(TableEnds, PlacesToSignAndTheFootOfALetterMakeNoSheet) {
  PageContent page;
  const std::string words = "running text that fills the whole line of its column";
  for (int y = 760; y > 600; y -= 14) page.Text(50, y, words);
  page.Line(50, 560, 150, 560).Line(300, 560, 400, 560).Row(548, {{50, "Place, date"}, {300, "Signature"}});
  const std::pair<double, std::array<const char*, 3>> columns[] = {{50, {"Blue Gate", "Weir Lane 12", "Oldbury"}},
                                                                   {170, {"Weir Savings", "IBAN XX12", "BIC WEIR"}},
                                                                   {300, {"HRB 4471", "VAT XX 998", "J. Ibarra"}}};
  for (const auto& [x, lines] : columns)
    for (int i = 0; i < 3; ++i) page.Text(x, 80 - 13.5 * i, lines[i]);
  EXPECT_EQ(page.Tables(), Tables());
}

// All lines follow each other after 12 or 13 points, so white doesn't part anything. The two
// sentences at 679 and 667 run across the column at 200, and that ends the first table. The second
// one has a column more, at 450. The sentences above the first table must stay out of it for the
// same reason.
TEST(TableEnds, AParagraphAcrossTheColumnsStandsBetweenTwoTables) {
  PageContent page;
  page.Text(72, 742, "Welcome to all who are new here. Please stay for coffee in the hall, where the")
      .Text(72, 730, "books are on the table by the door.")
      .Row(718, {{72, "Member"}, {200, "$24"}})
      .Row(705, {{72, "Family"}, {200, "$40"}})
      .Row(692, {{72, "Under 18"}, {200, "$10"}})
      .Text(72, 679, "Thank you to all who gave flowers. We put them up from ten on Wednesday, and")
      .Text(72, 667, "more hands would be very welcome.")
      .Row(655, {{72, "Monday"}, {200, "Carols"}, {450, "7 pm"}})
      .Row(642, {{72, "Tuesday"}, {200, "Choir"}, {450, "10 am"}})
      .Row(629, {{72, "Friday"}, {200, "Dinner"}, {450, "4 pm"}});
  EXPECT_EQ(page.Tables(), Tables({"*Member | $24\n*Family | $40\n*Under 18 | $10",
                                   "*Monday | Carols | 7 pm\n*Tuesday | Choir | 10 am\n*Friday | Dinner | 4 pm"}));
}

// The same boxes and arrows are drawn for case 20 of the test below, where two words in each half
// make no table. Here the upper halves hold three lines each, and one table is expected. The
// arrows cross the edges between the boxes, from x + 90 to x + 110, and must not hinder that.
TEST(TableEnds, BoxesWithArrowsThatSayMuchAreHeardRowByRow) {
  PageContent page;
  for (const int x : {50, 150, 250}) {
    page.Add(std::to_string(x) + " 600 100 100 re " + std::to_string(x) + " 650 100 50 re S");
    page.Text(x + 5, 690, "Stage " + std::to_string(x)).Text(x + 5, 678, "The host is").Text(x + 5, 666, "suspended");
    page.Text(x + 5, 620, "Signature");
    page.Add(std::to_string(x + 90) + " 640 m " + std::to_string(x + 110) + " 660 l S");
  }
  EXPECT_EQ(page.Tables().size(), 1u);
}

TEST(TableEnds, OtherColumnsAreNoTables) {
  struct Case {
    const char* name;
    PageContent page;
  };
  // The number has to match the highest index used below, 43, plus one. Whoever adds a case must
  // raise it and set a name, as the name is printed when the case fails. The order in which the
  // names are set doesn't matter.
  std::vector<Case> cases(44);
  cases[0].name = "running text in two columns";
  cases[1].name = "a list with numbers";
  cases[2].name = "program text";
  cases[3].name = "a chart";
  cases[4].name = "a frame around text";
  cases[5].name = "a list between two rules";
  cases[6].name = "contents";
  cases[7].name = "narrow columns";
  cases[8].name = "rules between columns";
  cases[9].name = "the head and the foot of a slide";
  cases[11].name = "a note that covers a part of a heading's ground";
  cases[12].name = "an index";
  cases[13].name = "a title on the line of a frame";
  cases[14].name = "an index with a page for each entry";
  cases[15].name = "text in three languages";
  cases[16].name = "words on grounds of their own in two lines of text";
  cases[17].name = "paragraphs that are counted in the margin";
  cases[18].name = "columns of text on white grounds that nobody sees";
  cases[19].name = "headings of a section and of its first part";
  cases[20].name = "boxes with arrows between them";
  cases[21].name = "equations that are aligned at their signs";
  cases[22].name = "numbered examples with parts";
  cases[23].name = "a paragraph with notes in the margin";
  cases[24].name = "an index whose dots stand alone";
  cases[25].name = "the heading of a section, and text with a note in the margin";
  cases[26].name = "justified words between frames";
  cases[27].name = "boxes in the margin with the date since when a command is there";
  cases[28].name = "a sentence as wide as the page, with a note close beside its first lines";
  cases[29].name = "lines of a program with their numbers";
  cases[30].name = "paragraphs with names in the margin that were painted later";
  cases[31].name = "dates in a frame, with blanks that the writer stretched";
  cases[32].name = "two paragraphs of a narrow column whose words were painted one by one";
  cases[33].name = "references with numbers in brackets";
  cases[34].name = "equations with fractions";
  cases[35].name = "a running title above a heading that begins with a number";
  cases[36].name = "a paragraph with a note beside all lines but the last";
  cases[37].name = "items with marks in the margin";
  cases[38].name = "items between two frames with shadows, one of which begins with a wide blank";
  cases[39].name = "equations with long fractions";
  cases[40].name = "numbered headings, and sentences that have a blank where the numbers end";
  cases[41].name = "marked words in two lines of text, and a line from one to its note";
  cases[42].name = "an index whose pages follow the entries at one distance";
  cases[43].name = "notes that are read from the right";
  cases[10].name = "formulas, their numbers and a matrix";
  const std::vector<std::string> prose = {"The people of the village had", "known for years that the bridge",
                                          "would not hold, and yet nobody", "thought of building another one",
                                          "before the river rose again."};
  const std::vector<std::string> narrow = {"the path below the", "mill stays closed to", "all who walk or ride",
                                           "until the new bridge"};
  // Fifteen lines, from 700 down to 532, are written for several cases at once. Columns beside
  // each other take their text from different places of the same list, so no line has the same
  // words twice, and yet the columns look alike.
  for (int i = 0; i < 15; ++i) {
    const double y = 700 - 12 * i;
    cases[7].page.Row(y, {{50, narrow[i % 4]}, {160, narrow[(i + 1) % 4]}, {270, narrow[(i + 2) % 4]}});
    cases[8].page.Row(y, {{50, prose[i % 5]}, {220, prose[(i + 2) % 5]}});
    cases[0].page.Row(y, {{50, prose[i % 5]}, {220, prose[(i + 2) % 5]}});
    cases[1].page.Row(y, {{50, std::to_string(i + 1) + "."}, {70, "Step " + std::string(1 + i % 4, 'n')}});
    cases[5].page.Row(y, {{50, "-"}, {70, "Item " + std::string(1 + i % 4, 'n')}});
    // The pages rise by 3 with each line, from 1 to 43. Together with the dots this is what makes
    // contents out of three straight columns.
    cases[6].page.Row(
        y,
        {{50, "Chapter " + std::string(1 + i % 4, 'n')}, {150, ". . . . . . . ."}, {300, std::to_string(3 * i + 1)}});
    const std::string pages = std::to_string(i + 1) + ", " + std::to_string(3 * i + 5);
    cases[12].page.Row(y,
                       {{50, "Entry"}, {90, ". . . . . ."}, {150, pages}, {210, "Word"}, {250, ". . ."}, {280, "7"}});
    // The pages of this index jump about: 10 + 37 * i % 83 gives 10, 47, 84 and 38 for the first
    // four lines. Contents would have rising numbers, so their order can't be what tells this list
    // from a table.
    cases[14].page.Row(
        y,
        {{50, "entry" + std::string(1 + i % 4, 'n')}, {100, ". . . . . . ."}, {160, std::to_string(10 + 37 * i % 83)}});
    // All three pieces are in the font of a typewriter and stand in straight columns, for program
    // text may be aligned as well as a table.
    cases[2].page.Row(y, {{50, "int"}, {100, "value"}, {160, "= " + std::to_string(i)}}, "F3");
  }
  cases[2].page.Text(50, 720,
                     "The program prints what follows. It does so each time that somebody starts it, whoever it is.");
  for (int i = 0; i < 4; ++i) {
    // Each second line is one point lower, so the four stand at 700, 685, 672 and 657. The signs
    // stay exactly below each other at 170, with words on either side, as in a table of three
    // columns.
    cases[21].page.Row(700 - 14 * i - i % 2, {{50, "Not " + narrow[i]}, {170, "="}, {190, narrow[(i + 1) % 4]}});
    cases[22].page.Row(700 - 20 * i, {{50, "\\(" + std::to_string(i + 5) + "\\)"}, {80, "a."}, {100, narrow[i]}});
  }
  cases[21].page.Text(50, 720, "So for free we get what follows, and nobody would have thought that it could be so.");
  std::string curve = "100 600 m";
  for (int i = 0; i < 6; ++i) {
    const double y = 600 + 20 * i;
    // The lines of the chart are as regular as rules between rows, 20 points apart, and have a
    // number at either end. The years stand below them at 585, and a curve runs across from 100 to
    // 280.
    cases[3].page.Line(100, y, 300, y).Row(y - 3, {{80, std::to_string(20 * i)}, {305, std::to_string(3 * i)}});
    cases[3].page.Text(110 + 35 * i, 585, std::to_string(1997 + i));
    curve += " " + std::to_string(130 + 30 * i) + " " + std::to_string(610 + (i % 3) * 30) + " l";
  }
  cases[3].page.Add(curve + " S");
  cases[4].page.Add("50 600 300 60 re S").Text(60, 640, "Mind that this box is").Text(60, 625, "no table at all");
  // Tw adds 5 points to each blank and stays set for the text that follows. The gaps inside the
  // lines become as wide as those between cells, and since the frame surrounds five dates, it
  // looks like a table.
  cases[31].page.Add("50 600 150 85 re S 5 Tw").Text(55, 670, "Dates in May").Text(55, 655, "6 May: a walk by night");
  cases[31].page.Text(55, 640, "17 May: flea market").Text(55, 625, "21 May: rowing").Text(55, 610, "30 May: a film");
  // The words are placed one at a time, and some of them happen to begin at the same x: "the"
  // stands at 184.1 at 688 and again at 652. The last line is indented to 112 and begins another
  // paragraph.
  cases[32]
      .page.Row(700, {{100, "near "}, {137.3, "the "}, {168.5, "station "}})
      .Row(688, {{100, "without "}, {143.4, "asking "}, {184.1, "the "}})
      .Row(676, {{100, "neighbours "}, {176.3, "Lind, "}})
      .Row(664, {{100, "2010. "}})
      .Row(652, {{112, "Most "}, {154.7, "of "}, {184.1, "the "}});
  // A white area from 130 to 190 covers a piece of the upper edge at 660, and the title stands in
  // it. The frame seems to be broken there, though it was drawn whole.
  cases[13].page.Add("50 600 300 60 re S 1 g 130 650 60 20 re f 0 g").Text(140, 657, "Mind");
  cases[13]
      .page.Text(60, 635, "Nobody who reads what this frame says")
      .Text(60, 620, "would ever take it for a table.");
  cases[15].page.Row(712, {{50, "Warranty"}, {230, "Garantie"}, {410, "Garanzia"}}, "F2");
  for (int i = 0; i < 4; ++i)
    cases[15].page.Row(700 - 12 * i, {{50, prose[i]}, {230, prose[i + 1]}, {410, prose[(i + 2) % 5]}});
  // The white areas form two columns and three rows with 2 points between them, and each holds
  // five lines of text. Nobody sees white on white, so their edges must not be read as those of
  // cells.
  cases[18].page.Add(
      "1 g 48 651 168 61 re f 218 651 168 61 re f 48 591 168 58 re f 218 591 168 58 re f 48 531 168 58 re f 218 531 "
      "168 58 re f 0 g");
  for (int i = 0; i < 15; ++i) cases[18].page.Row(700 - 12 * i, {{50, prose[i % 5]}, {220, prose[(i + 2) % 5]}});
  for (const double y : {715, 605, 520}) cases[8].page.Line(50, y, 300, y);
  cases[8].page.Line(210, 520, 210, 715);
  // The head and the foot of the slide have two grounds each that touch at x = 300, one at the
  // bottom and one at y = 760. The words between them, at 600 and 500, use the same two columns,
  // so head, words and foot could be put together to a table as high as the page.
  for (const int y : {0, 760})
    cases[9].page.Add(".6 g 0 " + std::to_string(y) + " 300 40 re f .8 g 300 " + std::to_string(y) +
                      " 300 40 re f 0 g");
  cases[9].page.Row(775, {{50, "Chapter"}, {350, "Section"}}).Row(15, {{50, "Speaker"}, {350, "Place"}});
  cases[9].page.Row(600, {{50, "One"}, {350, "Two"}}).Row(500, {{50, "Three"}, {350, "Four"}});
  cases[5].page.Line(50, 715, 500, 715).Line(50, 520, 500, 520);
  cases[10].page.Row(700, {{50, "f(x) = 2x + 1"}, {150, "g(x) = x"}, {250, "(1)"}});
  cases[10].page.Row(680, {{50, "f(y) = 2y + 1"}, {150, "g(y) = y"}, {250, "(2)"}}).Text(50, 666, "Matrices.");
  cases[10].page.Row(650, {{70, "1"}, {90, "2"}, {130, "4"}}).Row(644, {{60, "("}, {100, ") ("}, {140, ")"}});
  cases[10].page.Row(638, {{70, "3"}, {90, "5"}, {130, "6"}});
  // The ground of the note is painted later and reaches from 640 to 730, over the right half of
  // the heading's ground. What can be seen of the two looks like cells side by side, with a line
  // of text in each at 712 and 685.
  cases[11].page.Add(".2 .3 .5 rg 50 700 400 30 re f .9 1 .9 rg 250 640 200 90 re f 0 g");
  cases[11].page.Row(712, {{60, "The heading"}, {260, "A note that tells more"}});
  cases[11].page.Row(685, {{50, "The text below the heading"}, {260, "of what the heading says"}});
  // The grounds mark words inside the lines. The lower one ends at 697, where the two upper ones
  // begin, so they touch like the cells of two rows.
  cases[16].page.Add(".9 g 118 697 36 12 re f 172 697 36 12 re f 50 685 120 12 re f 0 g");
  cases[16].page.Row(700, {{50, "It does not read"}, {120, ".profile"}, {157, "or"}, {174, ".cshrc"}});
  cases[16].page.Row(688, {{52, ".MacOSX/environment"}, {173, "is read. See there."}});
  // The dot ends each paragraph in the middle of its line and moves one point to the right from
  // line to line. The numbers count from 541 to 545 in a straight column at 400.
  for (int i = 0; i < 5; ++i)
    cases[17].page.Row(700 - 18 * i, {{50, prose[i]}, {400, std::to_string(541 + i)}}).Text(220 + i, 700 - 18 * i, ".");
  cases[19].page.Row(700, {{50, "4.8"}, {84, "Failure"}}, "F2").Row(687, {{50, "4.8.1"}, {84, "Members of a ring"}});
  for (const int x : {50, 150, 250}) {
    cases[20].page.Add(std::to_string(x) + " 600 100 100 re " + std::to_string(x) + " 650 100 50 re S");
    cases[20].page.Text(x + 10, 670, "Public key").Text(x + 10, 620, "Signature");
    cases[20].page.Add(std::to_string(x + 90) + " 640 m " + std::to_string(x + 110) + " 660 l S");
  }
  const std::array<const char*, 6> paragraph = {"bounds of arrays are watched. The first of them is used",
                                                "when none are to be watched, which is what happens",
                                                "unless something else is said. For some bounds it is wise",
                                                "to use the second one, which warns but doesn't say what",
                                                "would have been right. With the third command the whole",
                                                "array is printed."};
  // The paragraph runs on from line to line at 150, and names stand beside each second line only.
  // Four backslashes here are two in the page, where they stand for a single one on the paper.
  for (int i = 0; i < 6; ++i) {
    cases[23].page.Text(150, 700 - 12 * i, paragraph[i]);
    if (i % 2 == 0) cases[23].page.Text(98, 700 - 12 * i, "\\\\bound" + std::to_string(i), "F3");
    cases[24].page.Text(50, 700 - 12 * i, "\\\\entry" + std::string(1 + i % 2, 'n'), "F3");
    cases[24]
        .page.Text(110, 700 - 12 * i, i % 3 == 0 ? ". ." : ".")
        .Text(122, 700 - 12 * i, std::to_string(13 + 37 * i % 83));
  }
  cases[24].page.Text(50, 730, "Numbers in italics refer to the page that describes the entry.");
  // The number of the heading stands right above the text, at 150, and the first line of the text
  // is indented to 165. With "files" in the margin at 80 there are two pieces beside each other in
  // two places, but no columns.
  cases[25].page.Heading(150, 700, "5").Heading(174, 700, "File Descriptions");
  cases[25]
      .page.Text(165, 678, "These are descriptions of files, written to one of them. Some")
      .Text(80, 678, "files", "F3");
  cases[25].page.Text(150, 666, "commands will show them.");
  for (int i = 0; i < 7; ++i) {
    cases[28].page.Text(50, 700 - 12 * i, prose[1]);
    if (i == 0) cases[28].page.Text(197, 700, "New feature").Text(197, 688, "1995/06/01");
  }
  // The words of both lines begin at the same five places, as they were stretched to the width of
  // the frames above and below, from 100 to 230. The captions follow 12 points below each of them.
  cases[26].page.Add("100 640 130 60 re 100 480 130 60 re S");
  for (const double y : {629, 562})
    cases[26]
        .page.Row(y, {{100, "b"}, {112, "Second"}, {153, "long,"}, {184, "wide,"}, {217, "low"}})
        .Text(100, y - 12, "caption of both pictures");
  for (const int y : {700, 640, 580}) {
    // The text begins with a blank so that the number can follow another one directly. For y =
    // 700, at(-22) gives " 678", the lower edge of the box.
    const auto at = [y](int above) { return " " + std::to_string(y + above); };
    // Each Td counts from the line before it: the version starts at 420, the date at 405 and its
    // last piece at 428, 17 points lower. The date is broken inside a box 40 points wide, and the
    // three boxes make a column in the margin.
    cases[27].page.Add(".9 g 400" + at(-22) + " 40 30 re f 0 g BT /F1 7 Tf 420" + at(0) +
                       " Td (v0.3) Tj -15 -8 Td (2017-10-) Tj 23 -9 Td (29) Tj ET");
    cases[27]
        .page.Text(50, y, "command")
        .Text(70, y - 17, "This is what the command does, unless nobody has loaded the");
    cases[27].page.Text(70, y - 30, "package that it needs.");
  }
  const std::array<const char*, 5> program = {"public void add", "{", "model.add;", "paint.all;", "}"};
  for (int i = 0; i < 5; ++i)
    cases[29].page.Text(50, 700 - 11 * i, std::to_string(i + 1)).Text(i % 4 < 2 ? 66 : 77, 700 - 11 * i, program[i]);
  for (int i = 0; i < 4; ++i) {
    // The text is painted before the name beside it. TheLastCellGoesOnWhereTheOthersDo has nearly
    // the same layout but paints the names first, and there a table is expected. Keep this order
    // when the case is changed.
    cases[30].page.Text(165, 700 - 24 * i, "To change the name for the section of notes, say so with");
    cases[30].page.Text(80, 700 - 24 * i, "notes" + std::string(i, 'n'), "F3");
    if (i < 3) cases[30].page.Text(150, 688 - 24 * i, "this command.");
  }
  cases[33].page.Row(700, {{50, "[1]"}, {68, "Ann Mill, Rivers"}, {152, "123"}, {179, "123456"}});
  cases[33].page.Text(68, 688, "(1916).").Row(676, {{50, "[2]"}, {68, "Tom Lind, On the lakes of the north"}});
  cases[33].page.Text(68, 664, "and the south, 2017");
  for (const int y : {700, 674}) {
    // The comparison counts as one if it is true, so the equations have the numbers 25 and 26. The
    // figures of each fraction stand 7 points above and below the line, on baselines of their own.
    const std::string number = "(" + std::to_string(25 + (y == 674)) + ")";
    cases[34].page.Row(y, {{50, "x = z +"}, {105, "(y - z)"}, {300, number}}).Text(92, y + 7, "1").Text(92, y - 7, "3");
  }
  cases[35].page.Row(700, {{50, "2.4"}, {450, "17"}}).Line(50, 694, 460, 694).Row(670, {{200, "2.4"}, {240, "12"}});
  cases[36].page.Row(700, {{50, "Two commands change the case of text. These are"}, {290, "New feature"}});
  cases[36].page.Row(688, {{50, "sometimes used in classes, for example to have the"}, {290, "1995/06/01"}});
  cases[36].page.Text(50, 676, "running heads in capitals.");
  for (int i = 0; i < 4; ++i)
    cases[37].page.Row(700 - 12 * i, {{70, "-"}, {82, "Index of the " + narrow[i]}, {400, "*"}});
  // Each rule is made of a piece 10 points wide and one of 442, which meet at x = 58. The joints
  // lie below each other and look like the edge of a narrow first column, just where the dashes of
  // the items stand.
  cases[38].page.Add("48 690 10 4 re f 58 690 442 4 re f 48 580 10 4 re f 58 580 442 4 re f");
  for (const int y : {676, 628}) {
    cases[38].page.Text(50, y, "- " + prose[1] + " " + prose[2] + " " + prose[3] + " for all");
    cases[38].page.Text(60, y - 12, prose[4] + " " + prose[0] + " " + prose[1] + " for years.");
  }
  cases[38].page.Row(652, {{50, "- Who goes"}, {115, prose[1] + " " + prose[2] + " " + prose[3]}});
  cases[38].page.Text(60, 640, prose[2] + ".").Row(604, {{50, "e."}, {75, "How it began"}});
  // The four pieces above the line of a fraction begin at the same places as those below it: 85,
  // 110, 150 and 200. With the line from 80 to 250 between them this resembles a head, a rule and
  // a row.
  for (const int y : {700, 660}) {
    cases[39].page.Row(y, {{50, "a"}, {62, "="}}).Line(80, y + 2.5, 250, y + 2.5);
    cases[39].page.Row(y + 8, {{85, "n j"}, {110, "x y\\(x\\)"}, {150, "- b\\(x\\)"}, {200, "n x j"}});
    cases[39].page.Row(y - 9, {{85, "n j"}, {110, "z h\\(x\\)"}, {150, "- c\\(x\\)"}, {200, "n x j"}});
  }
  // A negative number in TJ moves to the right by thousandths of the letter size: 278 is 3.9
  // points in the headings of 14 and 2.8 in the text of 10. The titles begin 23 points after their
  // numbers, and the second Td goes back to x = 50 and down by 22. In the sentences a blank falls
  // close to where the numbers end.
  for (int i = 0; i < 4; ++i) {
    const std::string y = std::to_string(700 - 55 * i);
    cases[40].page.Add("BT /F2 14 Tf 50 " + y + " Td (" + std::to_string(i + 1) +
                       ") Tj 23 0 Td [(Introducing)-278(the)-278(machine)]TJ /F1 10 " +
                       "Tf -23 -22 Td [(First)-278(use:)-278(the)-278(signs)-278(of)-278(the)-278(village.)]TJ ET");
  }
  cases[41].page.Add(".8 g 122 695 26 14 re f 215 695 28 14 re f 0 g");
  cases[41].page.Row(700,
                     {{50, "You do not get"}, {125, "sick"}, {149, ", I do. That is"}, {218, "clear"}, {245, "."}});
  cases[41].page.Row(680, {{50, "This is how people"}, {135.6, "meant to stop the spread of all animals"}});
  // The line starts under the marked word at 122, runs below the text to 330 and then down to the
  // box of the note, which begins at 336. It touches both, but it is no edge of a cell.
  cases[41].page.Add("122 695 m 330 695 l 330 660 l 336 660 l S 336 645 50 30 re S");
  cases[41].page.Text(340, 663, "\\(2\\) of").Text(340, 651, "trees");
  const std::vector<std::vector<std::string>> notes = {
      {"a", "note", "that", "is", "too", "long", "to", "end", "where", "the", "line", "above", "it", "does"},
      {"which", "goes", "on", "here"},
      {"a", "short", "note"}};
  // Words are placed from right to left, with the first one of a note next to its number. The
  // place goes down by 3 points and 5.56 for each letter: "a" stands at 384.4 and "note" at 359.2.
  // The second line has no number since it goes on with the first note, so the numbers are 1 and
  // 2.
  for (int i = 0; i < 3; ++i) {
    if (i != 1) cases[43].page.Text(400, 700 - 12 * i, std::to_string(1 + i / 2));
    double right = 393;
    for (const std::string& word : notes[i]) {
      right -= 3 + 5.56 * word.size();
      cases[43].page.Text(right, 700 - 12 * i, word, "F4");
    }
  }
  const std::array<std::pair<const char*, double>, 4> pages = {
      {{"ashore", 90.6}, {"asleep", 89.5}, {"aspire", 87.2}, {"bound", 87.8}}};
  // The pages begin where the entries end, so their x differs by up to 3.4 points. The blank in
  // front of them is equally wide in each line, which is the mark of running text and not of a
  // column.
  for (int i = 0; i < 4; ++i)
    cases[42].page.Row(700 - 12 * i, {{50, pages[i].first}, {pages[i].second, std::to_string(7 - i)}});
  // None of the pages may give a table. The comparison goes on after a failure, so one run shows
  // all cases that are wrong by their names.
  for (const Case& other : cases) EXPECT_EQ(other.page.Tables(), Tables()) << other.name;
}

// Each of the 20,000 rounds draws a line down the page and one across it, so there are 40,000
// lines that cross nearly everywhere. Nothing here measures time: a search that compares each line
// with all others shows only in how long the test runs.
TEST(TableEnds, DrawingsOfManyLinesTakeNoTime) {
  std::string lines;
  for (int i = 0; i < 20'000; ++i) {
    // The text is put together from two remainders. For i = 561 they are 1 and 76, which gives
    // 21.76, so the lines stand at uneven distances and can't be merged to a few.
    const std::string at = std::to_string(20 + i % 560) + "." + std::to_string(i % 97);
    lines += at + " 20 m " + at + " 780 l 20 " + at + " m 580 " + at + " l S\n";
  }
  PageContent page;
  page.Add(lines).Text(50, 500, "A map");
  EXPECT_EQ(page.Tables(), Tables());
}

// The names at the top stand at 50, 300 and 400, exactly where the columns of the order are, and
// their line runs from 50 to 450 as its rules do. The large title at 715, a sentence and two facts
// lie between. If the line at 742 were counted among the rules, all of this would become a row.
TEST(TableEnds, TheTitleOfAPageStandsInNoRow) {
  // The line below the name of the site is as long as those of the table.
  PageContent page;
  page.Row(750, {{50, "Valley Today"}, {300, "Town"}, {400, "Sport"}}).Line(50, 742, 450, 742);
  page.Add("BT /F2 20 Tf 50 715 Td (Thank you) Tj ET").Text(50, 695, "We will send it within two days.");
  page.Row(675, {{50, "Order"}, {120, "52027-16"}}).Row(663, {{50, "Date"}, {120, "3 October"}});
  for (const double y : {620, 600, 580, 560}) page.Line(50, y, 450, y);
  page.Row(606, {{50, "Lamp"}, {300, "1"}, {400, "49.90"}}).Row(586, {{50, "Stool"}, {300, "4"}, {400, "255.60"}});
  page.Row(566, {{50, "Board"}, {300, "2"}, {400, "18.90"}});
  EXPECT_EQ(page.Tables(), Tables{"*Lamp | 1 | 49.90\n*Stool | 4 | 255.60\n*Board | 2 | 18.90"});
}

TEST(TableEnds, LinesBelowHeadingsPartNoRows) {
  PageContent page;
  page.Heading(50, 740, "Choose what suits you").Line(50, 736, 500, 736).Text(50, 720, "All of them end in a month.");
  page.Row(690, {{60, "Start"}, {210, "Family"}, {360, "Club"}}, "F2");
  page.Row(670, {{60, "10 a month"}, {210, "35 a month"}, {360, "45 a month"}});
  page.Row(655, {{60, "Towels"}, {210, "A magazine"}, {360, "A sauna"}});
  page.Heading(50, 620, "Did you know?").Line(50, 616, 500, 616).Text(50, 600, "Children under twelve do not pay.");
  EXPECT_EQ(page.Tables(),
            Tables{"*Start | *Family | *Club\n*10 a month | 35 a month | 45 a month\n*Towels | A magazine | A sauna"});
}

// The rules are drawn in two pieces that meet at 250, and they bound three rows. The middle one,
// between 736 and 700, has a name of two lines at 720 and 704 with its amount at 712, halfway
// between. Distance alone would make three rows of it. Rows in smaller letters at the foot of the
// page must not change this.
TEST(TableEnds, LinesBetweenRowsPartThemAlsoBesideSmallerLetters) {
  PageContent page;
  for (const double y : {756, 736, 700, 680}) page.Line(50, y, 250, y).Line(250, y, 300, y);
  page.Heading(50, 740, "Fees").Heading(250, 740, "1,564").Heading(50, 720, "What is paid for");
  page.Heading(50, 704, "rooms and meals")
      .Heading(250, 712, "2,784")
      .Heading(50, 684, "Food")
      .Heading(250, 684, "1,521");
  for (const double y : {600, 585, 570})
    page.Row(y, {{50, "Balance at the end"}, {200, "590,590"}, {300, "2,813,537"}, {400, "239,156"}});
  EXPECT_EQ(page.Tables().front(), "*Fees | 1,564\n*What is paid for rooms and meals | 2,784\n*Food | 1,521");
}

// The head has two lines, at 718 and 706, and is closed by the rule at 700. "Male" is bold as well
// but stands below this rule and alone in its row. It names the rows that follow, gets no star in
// the answer and must not be joined to the head as a third line.
TEST(TableEnds, ABoldLineBelowTheHeadNamesRows) {
  PageContent page;
  for (const double y : {732, 700, 620}) page.Line(50, y, 350, y);
  page.Row(718, {{50, "Dose"}, {180, "Weight"}, {280, "Share"}}, "F2");
  page.Row(706, {{50, "in ppm"}, {180, "in g"}, {280, "in %"}}, "F2").Text(50, 686, "Male", "F2");
  for (const double y : {666, 654, 642, 630}) page.Row(y, {{50, "250"}, {180, "35.8"}, {280, "102"}});
  const std::string row = "\n250 | 35.8 | 102";
  EXPECT_EQ(page.Tables(), Tables{"*Dose in ppm | *Weight in g | *Share in %\nMale |  | " + row + row + row + row});
}

// The exponent is moved by 6 and 6.5 points from its letter at 694, up to 700.5. This is half a
// point above the baseline of the line before, and the two would seem to share a row. The two
// lines then look like columns at 50 and 150.
TEST(TableEnds, ExponentsMayStandHigherThanTheLineAboveThem) {
  PageContent page;
  page.Row(700, {{50, "ab"}, {150, "cd"}});
  for (const char* x : {"70", "170"})
    page.Add("BT /F1 12 Tf " + std::string(x) + " 694 Td (x) Tj /F1 7 Tf 6 6.5 Td (12) Tj ET");
  EXPECT_EQ(page.Tables(), Tables());
}

// The rows stand at 683, 666 and 649, and the rule at 642 seems to close the table. The sum at 628
// still belongs to it, as its cells stand in the columns "Item" and "Amount". The sentence at 615
// follows 13 points below, closer than the rows are to each other, and is no part of it.
TEST(TableEnds, ASumStandsBelowTheRuleUnderTheLastRow) {
  PageContent page;
  page.Row(700, {{50, "No."}, {80, "Item"}, {300, "Pieces"}, {423, "Amount"}}, "F2");
  page.Line(50, 697, 460, 697).Line(50, 642, 460, 642);
  std::string rows = "*No. | *Item | *Pieces | *Amount";
  for (int i = 1; i < 4; ++i) {
    const std::string number = std::to_string(i);
    page.Row(700 - 17 * i, {{50, number}, {80, "Chair with arms"}, {300, number}, {EndingAt(460, "155"), "155"}});
    rows += "\n*" + number + " | Chair with arms | " + number + " | 155";
  }
  page.Row(628, {{80, "Total"}, {EndingAt(460, "465"), "465"}}, "F2");
  // The letter goes on right below it.
  page.Text(50, 615, "Please pay within two weeks.");
  rows += "\n | Total |  | 465";
  EXPECT_EQ(page.Tables(), Tables{rows});
  // The frame reaches from 625 to 712 and so leaves out the sentence. The answer has to be the
  // same with it and without it.
  const FloatRect frame = {45, 625, 465, 712};
  EXPECT_EQ(page.Tables(&frame), Tables{rows});
}

// The rules are filled rectangles one point high, drawn cell by cell: the pieces are 28, 220, 122
// and 40 wide. Their joints give the edges of the columns. The numbers of the item stand at 678,
// between its two lines at 683 and 672, so three baselines have to become one row.
TEST(TableEnds, TheOnlyItemHasAllOfItsLines) {
  PageContent page;
  page.Row(700, {{50, "No."}, {80, "Item"}, {300, "Pieces"}, {423, "Amount"}}, "F2");
  const double edges[] = {50, 78, 298, 420, 460};
  for (const double y : {695, 662})
    for (int i = 0; i < 4; ++i)
      page.Add(std::to_string(edges[i]) + " " + std::to_string(y) + " " + std::to_string(edges[i + 1] - edges[i]) +
               " 1 re f");
  page.Row(678, {{50, "1"}, {300, "2"}, {EndingAt(460, "155"), "155"}});
  page.Text(80, 683, "Shelf, oiled").Add("BT /F1 8 Tf 80 672 Td (delivered and fitted) Tj ET");
  EXPECT_EQ(page.Tables(), Tables{"*No. | *Item | *Pieces | *Amount\n1 | Shelf, oiled delivered and fitted | 2 | 155"});
}

// The sentence follows the last row after 14 points, the same distance as between the rows. It
// begins at 56.5 and the numbers at 58, and this small step has to be enough to keep it out. The
// wide gaps in front of the pieces and the prices must not cut the table into two.
TEST(TableEnds, NeitherPricesFarFromTheirArticlesNorTextRightBelowPartTheRowsOfALetter) {
  // Its program paints as one for sheets does, but puts text beside the edge of the cells.
  PageContent page;
  std::string rows = "*No. | *Article | *Pieces | *Price";
  page.Row(700, {{58, "No."}, {85, "Article"}, {310, "Pieces"}, {420, "Price"}}, "F2");
  const std::array<std::string, 5> pieces = {"12", "40", "31", "11", "24"};
  for (int i = 0; i < 5; ++i) {
    const std::string number = std::to_string(47 + i);
    page.Row(686 - 14 * i, {{58, number}, {85, "Oak chair"}, {310, pieces[i]}, {420, pieces[i] + ".50"}});
    rows += "\n*" + number + " | Oak chair | " + pieces[i] + " | " + pieces[i] + ".50";
  }
  page.Text(56.5, 616, "Goods remain our property until paid.");
  EXPECT_EQ(page.Tables(), Tables{rows});
}

// The sign stands 11 points below the sum, where rows are 17 apart, and ends at the same right
// edge at 325. It goes into the cell above it as "1374 $" and makes no row of its own. The total
// has no number of pieces, so its middle cell stays empty.
TEST(TableEnds, TheSignOfACurrencyBelowTheLastSumBelongsToIt) {
  PageContent page;
  page.Row(700, {{50, "Article"}, {180, "Pieces"}, {300, "Sum"}}, "F2");
  std::string rows = "*Article | *Pieces | *Sum";
  double y = 700;
  for (const std::string name : {"Chair", "Table", "Delivery"}) {
    page.Row(y -= 17, {{50, name}, {180, "12"}, {EndingAt(325, "458"), "458"}});
    rows += "\n*" + name + " | 12 | 458";
  }
  page.Row(632, {{50, "Total"}, {EndingAt(325, "1374"), "1374"}}).Text(EndingAt(325, "$"), 621, "$");
  EXPECT_EQ(page.Tables(), Tables{rows + "\n*Total |  | 1374 $"});
}

// All seven rows are 16 points apart, so nothing but the row itself shows that a table begins. It
// is bold like the first head and has four cells at places of their own, while the rows above have
// three. The first column stands at 50 in both, and "Tax" is a row above and a head below.
TEST(TableEnds, AnotherHeadRightBelowTheRowsBeginsTheNextTable) {
  PageContent page;
  page.Row(700, {{50, "Pay"}, {250, "This month"}, {390, "This year"}}, "F2");
  page.Row(684, {{50, "Salary"}, {250, "2,400.00"}, {390, "9,600.00"}});
  page.Row(668, {{50, "Overtime"}, {250, "180.50"}, {390, "722.00"}});
  page.Row(652, {{50, "Tax"}, {250, "312.40"}, {390, "1,249.60"}});
  page.Row(636, {{50, "Year"}, {190, "Gross"}, {320, "Tax"}, {430, "Pension"}}, "F2");
  page.Row(620, {{50, "2026"}, {190, "10,240.00"}, {320, "1,249.60"}, {430, "384.00"}});
  page.Row(604, {{50, "2025"}, {190, "30,120.00"}, {320, "3,749.20"}, {430, "1,152.00"}});
  EXPECT_EQ(page.Tables(),
            (Tables{"*Pay | *This month | *This year\n*Salary | 2,400.00 | 9,600.00\n*Overtime | 180.50 | 722.00\n"
                    "*Tax | 312.40 | 1,249.60",
                    "*Year | *Gross | *Tax | *Pension\n*2026 | 10,240.00 | 1,249.60 | 384.00\n"
                    "*2025 | 30,120.00 | 3,749.20 | 1,152.00"}));
}

// The item begins at 80 and the pieces end at 400, so there is a white strip of more than 200
// points inside the table. On a whole page this may part two tables, but the selection says that
// it is one. Rows are 12.7 points apart, and the total follows in bold after nearly the same
// distance.
TEST(TableEnds, AFramedTableIsOneHoweverFarItsColumnsStandApart) {
  PageContent page;
  page.Row(700, {{50, "No."}, {80, "Item"}, {370, "Pieces"}, {463, "Amount"}}, "F2");
  std::string rows = "*No. | *Item | *Pieces | *Amount";
  for (const std::string number : {"1", "2", "3"}) {
    page.Row(700 - 12.7 * std::stoi(number), {{50, number}, {80, "Chair"}, {EndingAt(400, "1"), "1"}, {483, "155"}});
    rows += "\n*" + number + " | Chair | 1 | 155";
  }
  page.Row(649, {{80, "Total"}, {483, "465"}}, "F2");
  const FloatRect frame = {45, 640, 505, 712};
  EXPECT_EQ(page.Tables(&frame), Tables{rows + "\n | Total |  | 465"});
}

// The heading stands 28 points below the last row, and its line at 646 is as wide as the one under
// "Morning" at 726. The two lines seem to enclose a table with the heading as its last row. They
// belong to the words above them, and the three rows between are the answer.
TEST(TableEnds, AnUnderlinedHeadingBelowTheLastRowBeginsWhatFollows) {
  PageContent page;
  page.Text(50, 730, "Morning", "F2").Line(50, 726, 460, 726);
  page.Row(710, {{50, "9.00"}, {110, "Doors open"}, {400, "Foyer"}});
  page.Row(694, {{50, "9.30"}, {110, "Welcome by the mayor"}, {400, "Main hall"}});
  page.Row(678, {{50, "11.15"}, {110, "Questions and answers"}, {400, "Room 3"}});
  page.Text(50, 650, "Getting here", "F2").Line(50, 646, 460, 646).Text(50, 631, "Buses 4 and 11 stop at the door.");
  EXPECT_EQ(page.Tables(), Tables{"*9.00 | Doors open | Foyer\n*9.30 | Welcome by the mayor | Main hall\n"
                                  "*11.15 | Questions and answers | Room 3"});
}

TEST(TableEnds, TheLastCellGoesOnInJustifiedLines) {
  // Each word is moved to its place.
  PageContent page;
  // The words are put into an array of TJ, and the callers close and open its strings themselves:
  // "2)-278(Cor." becomes [(2)-278(Cor.)]TJ. The parentheses must therefore be missing at both
  // ends of what is passed. At 10 points -278 is a gap of 2.8, and the -640 in the last row is one
  // of 6.4.
  const auto write = [&page](int x, int y, const std::string& words) {
    page.Add("BT /F1 10 Tf " + std::to_string(x) + " " + std::to_string(y) + " Td [(" + words + ")]TJ ET");
  };
  const auto row = [&write](int y, const std::string& style, const std::string& example) {
    write(50, y, style);
    write(120, y, example);
  };
  row(700, "Style", "Example");
  row(687, "short", "2)-278(Cor.)-278(12");
  row(674, "long", "2)-278(Corinthians)-278(12");
  row(661, "roman", "II)-278(Cor.)-278(xii");
  // The blanks of this line are stretched to twice the usual width, as in a justified paragraph.
  // They must not be taken for gaps between cells, and the line at 635 goes on with the same cell.
  row(648, "text", "Second)-560(Letter)-560(to)-560(Corinth,)-640(chapter");
  write(120, 635, "twelve,)-278(all)-278(of)-278(it");
  const FloatRect frame = {40, 630, 300, 712};
  EXPECT_EQ(page.Tables(&frame), Tables{"*Style | *Example\n*short | 2 Cor. 12\n*long | 2 Corinthians 12\n"
                                        "*roman | II Cor. xii\n*text | Second Letter to Corinth, chapter "
                                        "twelve, all of it"});
}

TEST(TableEnds, TheLastCellGoesOnWhereTheOthersDo) {
  // The lines of the cells are indented, and the names in smaller letters.
  PageContent page;
  for (int i = 0; i < 4; ++i) {
    const std::string name = "dashes" + std::string(i, 'n');
    page.Add("BT /F3 9 Tf 50 " + std::to_string(700 - 24 * i) + " Td (" + name + ") Tj ET");
    page.Text(165, 700 - 24 * i, "The command prints a sign, and words may be broken")
        .Text(150, 688 - 24 * i, "behind it.");
  }
  // This line stands at 604, exactly where the fifth command would come, since 700 - 4 * 24 is
  // 604. It begins at 165 like the first lines of the cells, but no name is beside it. It has to
  // end the table and may not be added to the last cell.
  page.Text(165, 604, "For example, this line belongs to none of the commands above, whatever they do.");
  const std::string does = " | The command prints a sign, and words may be broken behind it.";
  EXPECT_EQ(page.Tables(),
            Tables{"*dashes" + does + "\n*dashesn" + does + "\n*dashesnn" + does + "\n*dashesnnn" + does});
}

// The second line of each entry follows after 13.5 points in the first two and after 14.25 in the
// last, so distances inside a row may not be expected to be equal. The last line is also the
// widest by far and resembles a paragraph below the table. It begins at 120 like the other cells
// and belongs to the last row.
TEST(TableEnds, TheWidestLineBesideANameStaysInTheLastRow) {
  // Browsers put lines on whole pixels.
  PageContent page;
  page.Row(700, {{50, "2023-2026"}, {120, "Driver, Thornby"}}).Text(120, 686.5, "School runs.");
  page.Row(670, {{50, "2021-2023"}, {120, "Joiner, Rasmark"}}).Text(120, 656.5, "Led a team of seven.");
  page.Row(640, {{50, "2017-2021"}, {120, "Librarian, Rasmark"}});
  page.Text(120, 625.75, "Built up the collection for young readers and ran the reading club.");
  EXPECT_EQ(
      page.Tables(),
      Tables{
          "*2023-2026 | Driver, Thornby School runs.\n*2021-2023 | Joiner, Rasmark Led a team of seven.\n*2017-2021 | "
          "Librarian, Rasmark Built up the collection for young readers and ran the reading club."});
}

TEST(TableEnds, TheLastCellMayGoOnBelowTheLastGround) {
  PageContent page;
  page.Row(704, {{55, "Thing"}, {115, "Use"}, {255, "Price"}}, "F2");
  for (const std::string y : {"700", "668", "636"})
    page.Add("0.8 g 50 " + y + " 60 16 re f 110 " + y + " 140 16 re f 250 " + y + " 50 16 re f 0 g");
  page.Row(688, {{55, "Pan"}, {115, "fries"}, {255, "12"}}).Row(672, {{55, "Pot"}, {115, "boils"}, {255, "14"}});
  page.Row(656, {{55, "Jug"}, {115, "pours"}, {255, "9"}}).Row(640, {{55, "Cup"}, {115, "holds tea"}, {255, "3"}});
  page.Row(624, {{55, "Kettle"}, {115, "heats water for tea and for"}, {255, "31"}}).Text(115, 612, "everything else");
  page.Text(50, 580, "Prices are in euros.");
  EXPECT_EQ(page.Tables(), Tables{"*Thing | *Use | *Price\n*Pan | fries | 12\n*Pot | boils | 14\n*Jug | pours | 9\n"
                                  "*Cup | holds tea | 3\n*Kettle | heats water for tea and for everything else | 31"});
}

TEST(TableEnds, TheLastDayOfAMonthMayStandAloneInItsWeek) {
  PageContent page;
  const std::string days[] = {"Mon", "Tue", "Wed", "Thu", "Fri", "Sat", "Sun"};
  std::string table;
  for (int i = 0; i < 7; ++i) {
    page.Text(50 + 40 * i, 700, days[i], "F2");
    table += (i == 0 ? "*" : " | *") + days[i];
  }
  // The first day is the 3rd so that it falls on a Monday. The 30th has place 6 and fills the
  // fourth week, and the 31st begins the fifth one at y = 600 with nothing beside it. A single
  // number in the first column could be a page number or text, but here it is a row, and its six
  // empty cells are written out.
  for (int day = 3; day <= 31; ++day) {
    const int place = (day - 3) % 7;
    page.Text(50 + 40 * place, 680 - 20 * ((day - 3) / 7), std::to_string(day));
    table += (place == 0 ? "\n" : " | ") + std::to_string(day);
  }
  EXPECT_EQ(page.Tables(), Tables{table + " |  |  |  |  |  | "});
}

// The first line is written letter by letter, 6 points apart, and the lines at 128 and 182 run
// through its words: one between "h" and "e" of "the", the other between "a" and "n" of "and".
// Edges that cut words can't be those of cells. The frame around both lines alone makes no table.
TEST(TableEnds, ButtonsPrintedOverTextAreNone) {
  PageContent page;
  const std::string line = "Walk along the river and over the hill";
  for (size_t i = 0; i < line.size(); ++i)
    if (line[i] != ' ') page.Text(50 + 6 * i, 700, line.substr(i, 1), "F3");
  page.Text(50, 688, "and down to the lake, where boats wait for all who want to row");
  for (const double y : {712, 697, 684}) page.Line(48, y, 340, y);
  page.Line(128, 697, 128, 712).Line(182, 697, 182, 712).Line(48, 684, 48, 712).Line(340, 684, 340, 712);
  EXPECT_EQ(page.Tables(), Tables());
}

// Remarks stand only beside the first and the fourth question. This column is mostly empty but has
// to be kept, with an empty cell in the other three rows. The equal answers in each row are what
// shows that the questions aren't running text.
TEST(TableEnds, QuestionsWithTheSameAnswersAreATableThoughFewHaveARemark) {
  PageContent page;
  std::string table;
  const std::vector<std::string> questions = {"Did you eat anything before bed?", "Did you listen to any music?",
                                              "Did you watch any films?", "Did you take a warm bath?",
                                              "Did you sleep well?"};
  for (size_t i = 0; i < questions.size(); ++i) {
    const int y = 700 - 12 * static_cast<int>(i);
    page.Row(y, {{50, questions[i]}, {250, "yes"}, {280, "no"}});
    if (i % 3 == 0) page.Text(305, y, "what?");
    table += (i == 0 ? "*" : "\n*") + questions[i] + " | yes | no | " + (i % 3 == 0 ? "what?" : "");
  }
  EXPECT_EQ(page.Tables(), Tables{table});
}

// Three of the four items have a name at 300, and the first has none. The dashes mark a list, and
// what stands beside its items is a remark on them. Compare the test above, where fewer rows have
// a remark and a table is expected, since the answers stand in straight columns.
TEST(TableEnds, ItemsWithNamesBesideMostOfThemMakeNoTable) {
  PageContent page;
  page.Row(700, {{50, "-"}, {60, "Options for the package"}});
  page.Row(684, {{50, "-"}, {60, "A front page of its own"}, {300, "by Daniel Hill"}});
  page.Row(668, {{50, "-"}, {60, "Titles and authors"}, {300, "by Ann Mill"}});
  page.Row(652, {{50, "-"}, {60, "A foot on each page"}, {300, "by Ann Mill"}});
  EXPECT_EQ(page.Tables(), Tables());
}

// Four answers stand side by side below each question, at steps of 80 points, and come again at
// the same places for all three questions. In one round letter and answer are painted as two
// pieces 25 points apart, in the other as one. Neither may lead to a table.
TEST(TableEnds, AnswersThatAreCountedByLettersStandInNoTable) {
  for (const bool areApart : {false, true}) {
    PageContent page;
    double y = 700;
    for (int question = 1; question < 4; ++question, y -= 34) {
      page.Row(y, {{50, std::to_string(question) + "."}, {70, "How much is this?"}});
      for (int i = 0; i < 4; ++i) {
        // The braces make a text of two characters, the letter at place i and a dot, as in "a."
        // for i = 0.
        const std::string letter = {"abcd"[i], '.'};
        const std::string answer = std::to_string(12 * question + i);
        if (areApart)
          page.Row(y - 16, {{70 + 80 * i, letter}, {95 + 80 * i, answer}});
        else
          page.Text(70 + 80 * i, y - 16, letter + ' ' + answer);
      }
    }
    EXPECT_EQ(page.Tables(), Tables{}) << areApart;
  }
}

// The page has a table of facts at the upper right, beside an address, and two lines of text
// before the items begin at 629. The head of the items must be the first row of its table, with
// nothing of what stands above. Its starts differ from those of the numbers below, as "Amount" at
// 502 and 525 do.
TEST(TableEnds, ItemsOfAnInvoiceBeginBelowItsAddressAndFacts) {
  PageContent page;
  page.Row(740, {{40, "Piet Sorensen"}, {430, "Invoice"}, {515, "2320"}});
  page.Row(727, {{40, "Mill Lane 22"}, {430, "Date"}, {515, "10 March"}});
  page.Row(714, {{40, "Oxley"}, {430, "Customer"}, {515, "K48726"}}).Row(701, {{430, "Due"}, {515, "12 May"}});
  page.Text(40, 676, "Invoice 2024").Text(40, 651, "Thank you for your order. We charge you as agreed:");
  page.Row(629, {{44, "No."}, {95, "Name"}, {280, "Count"}, {379, "Price"}, {502, "Amount"}});
  double y = 611;
  for (const std::string item : {"Varnish", "Travel", "Tiles", "Gravel", "Bench", "Lamp", "Hedge"}) {
    page.Row(y, {{44, "2"}, {97, item}, {303, "3"}, {400, "96.25"}, {525, "288.75"}});
    y -= 17;
  }
  page.Row(y, {{380, "Net"}, {520, "1002.10"}}).Row(y - 17, {{380, "Tax"}, {520, "200.42"}});
  const std::vector<std::string> tables = page.Tables();
  // The check stops the test if nothing was found, because back() may not be called on an empty
  // list. Only the last table is looked at, and only its head, so the facts may be found as tables
  // before it.
  ASSERT_FALSE(tables.empty());
  EXPECT_TRUE(tables.back().starts_with("*No. | *Name | *Count | *Price | *Amount\n")) << tables.back();
}

// Both lists have their rows on the same baselines, 28 points apart, and a remark 12 points below
// each name. The left one is written to its end before the right one starts, which tells that the
// four columns are two tables. The remarks are joined to the names, while the price stands beside
// the first line only.
TEST(TableEnds, ListsWithRemarksArePaintedOneBehindTheOther) {
  PageContent page;
  const auto list = [&page](double x, const std::vector<std::array<std::string, 3>>& entries) {
    double y = 700;
    for (const auto& [name, remark, price] : entries) {
      page.Text(x, y, name).Text(x, y - 12, remark).Text(x + 130, y, price);
      y -= 28;
    }
  };
  list(50,
       {{"Bruschetta", "with basil", "6.50"}, {"Carpaccio", "with cheese", "11.00"}, {"Soup", "with bread", "5.00"}});
  list(270,
       {{"Spaghetti", "with oil", "9.00"}, {"Lasagne", "with spinach", "12.50"}, {"Gnocchi", "with sage", "11.50"}});
  EXPECT_EQ(page.Tables(),
            (Tables{"*Bruschetta with basil | 6.50\n*Carpaccio with cheese | 11.00\n*Soup with bread | 5.00",
                    "*Spaghetti with oil | 9.00\n*Lasagne with spinach | 12.50\n*Gnocchi with sage | 11.50"}));
}

// The sums use the columns "Price" and "Total", at 350 and 450, and follow the items without a
// heading. The three rules above them begin at 345 and not at 50, so the items end above the first
// one, at 652. The answer has the sums in front of the items, and the comparison depends on this
// order.
TEST(TableEnds, ItemsEndAboveTheRulesOfTheirSums) {
  PageContent page;
  page.Row(700, {{50, "Item"}, {250, "Quantity"}, {350, "Price"}, {450, "Total"}}, "F2").Line(50, 694, 500, 694);
  page.Row(680, {{50, "Desk lamp"}, {250, "2"}, {350, "61.25"}, {450, "122.50"}});
  page.Row(664, {{50, "Copy paper"}, {250, "10"}, {350, "3.95"}, {450, "39.50"}});
  for (const double y : {652, 636, 620}) page.Line(345, y, 500, y);
  page.Row(641, {{350, "Net"}, {450, "162.00"}}).Row(625, {{350, "VAT"}, {450, "32.40"}});
  page.Row(609, {{350, "To pay"}, {450, "194.40"}});
  EXPECT_EQ(page.Tables(), (Tables{"*Net | 162.00\n*VAT | 32.40\n*To pay | 194.40",
                                   "*Item | *Quantity | *Price | *Total\n*Desk lamp | 2 | 61.25 | 122.50\n"
                                   "*Copy paper | 10 | 3.95 | 39.50"}));
}
// The grey lines are in smaller letters and belong to the item above them. The second name is
// wrapped, so its row has three lines, at 650, 638 and 628, the last one grey. A change of colour
// and size below a wrapped name could pass for a heading, and the rows after it would be lost or
// make another table.
TEST(TableEnds, AGreyLineBelowAWrappedNameIsNoHeading) {
  PageContent page;
  const auto more = [&page](double y, const std::string& text) {
    page.Add("0.5 g BT /F1 8 Tf 50 " + std::to_string(y) + " Td (" + text + ") Tj ET 0 g");
  };
  page.Row(700, {{50, "Item"}, {250, "Quantity"}, {350, "Price"}}, "F2").Line(50, 694, 400, 694);
  page.Row(680, {{50, "Desk lamp"}, {250, "1"}, {350, "61.25"}});
  more(670, "with clamp");
  page.Row(650, {{50, "Assembly of the shelves"}, {250, "3"}, {350, "480.00"}}).Text(50, 638, "in the meeting room");
  more(628, "Two persons");
  page.Row(608, {{50, "Copy paper"}, {250, "12"}, {350, "4.50"}});
  more(598, "500 sheets");
  const std::vector<std::string> tables = page.Tables();
  // Exactly one table must be there before front() is used. After that only its end is compared,
  // which shows that the last item is still in it and has its grey line.
  ASSERT_EQ(tables.size(), 1U);
  EXPECT_TRUE(tables.front().ends_with("\n*Copy paper 500 sheets | 12 | 4.50")) << tables.front();
}
// The first cell of each row holds two times below each other, the start and the end of a lesson.
// Two lines that both begin with a time look like two rows of a timetable. The grid has a line
// only below the second, at 650 and 620, so both stay in one cell and their neighbours are joined
// likewise.
TEST(TableEnds, DrawnRowsStayWholeThatBeginWithTwoTimes) {
  PageContent page;
  for (const double y : {700, 680, 650, 620}) page.Line(50, y, 350, y);
  for (const double x : {50, 150, 250, 350}) page.Line(x, 620, x, 700);
  page.Row(685, {{55, "Time"}, {155, "Monday"}, {255, "Tuesday"}}, "F2");
  const auto cell = [&page](double x, double y, const std::string& first, const std::string& second) {
    page.Text(x, y, first).Text(x, y - 12, second);
  };
  cell(55, 668, "8.00", "8.45");
  cell(155, 668, "Maths", "Mr Quill");
  cell(255, 668, "English", "Ms Rowe");
  cell(55, 638, "8.50", "9.35");
  cell(155, 638, "Art", "Ms Baird");
  cell(255, 638, "History", "Mr Nash");
  EXPECT_EQ(page.Tables(), Tables{"*Time | *Monday | *Tuesday\n8.00 8.45 | Maths Mr Quill | English Ms Rowe\n"
                                  "8.50 9.35 | Art Ms Baird | History Mr Nash"});
}
// Two rows are all there is, without rules or bold letters. The upper one has words and the lower
// one a number and two dates at the same places, and this is enough for a head with its values.
TEST(TableEnds, NamesMayStandAboveASingleRowOfValues) {
  PageContent page;
  page.Row(700, {{50, "Invoice no."}, {200, "Date"}, {350, "Due date"}});
  page.Row(686, {{50, "2024-3620"}, {200, "8 May 2024"}, {350, "8 June 2024"}});
  EXPECT_EQ(page.Tables(), Tables{"*Invoice no. | *Date | *Due date\n2024-3620 | 8 May 2024 | 8 June 2024"});
}
// The frame has two cells side by side, and each holds an address of three lines at 706, 692 and
// 678. Read across, the lines would make three rows of two cells. Nothing in a line belongs to the
// one beside it, so no table is expected.
TEST(TableEnds, AddressesInFramesBesideEachOtherAreNoRows) {
  PageContent page;
  for (const double y : {720, 660}) page.Line(50, y, 450, y);
  for (const double x : {50, 250, 450}) page.Line(x, 660, x, 720);
  const std::string addresses[][3] = {{"Acorn Office Supplies", "17 Station Road", "Melbury MB1 7QA"},
                                      {"Harold Finch", "Flat 3, Willow Court", "Oxley OX9 3DP"}};
  for (int i = 0; i < 2; ++i)
    for (int line = 0; line < 3; ++line) page.Text(55 + 200 * i, 706 - 14 * line, addresses[i][line]);
  EXPECT_EQ(page.Tables(), Tables());
}

/// Row by row, or column by column.
std::string InColumns(const std::vector<std::vector<std::string>>& rows, bool isByRow) {
  PageContent page;
  const size_t columns = rows.front().size();
  // One counter runs over all cells in either order. With four rows of three cells, i = 5 is row 1
  // and column 2 if it goes by rows, and row 1 and column 1 if it goes by columns. Each row must
  // have as many cells as the first one, and empty cells are passed on as empty text.
  for (size_t i = 0; i < rows.size() * columns; ++i) {
    const size_t row = isByRow ? i / columns : i % rows.size();
    const size_t column = isByRow ? i % columns : i / rows.size();
    page.Text(50 + 160 * column, 700 - 14 * row, rows[row][column]);
  }
  const Tables tables = page.Tables();
  // Only the first table is returned, and an empty string says that there was none. Callers
  // compare with "" for pages that must not have a table.
  return tables.empty() ? "" : tables.front();
}

// The same facts are expected whether the address stands left or right of them and in whichever
// order the cells are painted. An address is read from top to bottom, so its lines aren't the
// first or last cells of the rows beside it.
TEST(TableEnds, AddressesAreReadDownWhateverStandsBesideThem) {
  const std::string facts = "*Invoice no. | 95595\n*Date | 4 May 2024\n*Due date | 27 June 2024\n*Customer no. | K5327";
  for (const bool isByRow : {true, false}) {
    EXPECT_EQ(InColumns({{"Jonas Weidner", "Invoice no.", "95595"},
                         {"17 Station Road", "Date", "4 May 2024"},
                         {"Melbury MB1 7QA", "Due date", "27 June 2024"},
                         {"United Kingdom", "Customer no.", "K5327"}},
                        isByRow),
              facts);
    EXPECT_EQ(InColumns({{"Invoice no.", "95595", "Jonas Weidner"},
                         {"Date", "4 May 2024", "Ahornweg 7"},
                         {"Due date", "27 June 2024", "50937 Linden"},
                         {"Customer no.", "K5327", "Germany"}},
                        isByRow),
              facts);
    // Here two addresses stand beside each other under "Seller" and "Buyer". Though there are
    // heads, each column is read down by itself and no table is expected in either order.
    EXPECT_EQ(InColumns({{"Seller", "Buyer"},
                         {"Acorn Office Supplies", "Harold Finch"},
                         {"1700 Station Road", "Flat 3, Willow Court"},
                         {"Melbury, ME 04103", "Oxley OX9 3DP"}},
                        isByRow),
              "");
    // At the foot of a letter.
    EXPECT_EQ(InColumns({{"Falk Joinery", "Telephone 07661 555 012", "Bank of Linden"},
                         {"Ahornweg 4", "info@falk.example", "XX00 6809 0000 0001 2345"},
                         {"79254 Linden", "www.falk.example", "VAT no. XX123456789"}},
                        isByRow),
              "");
  }
  // Those of a list belong to their rows.
  EXPECT_EQ(InColumns({{"Branch", "Address", "Telephone"},
                       {"North", "12 High Street", "0123 45678"},
                       {"", "Oxley OX1 2AB", ""},
                       {"South", "3 Low Street", "0123 99887"}},
                      true),
            "*Branch | *Address | *Telephone\n*North | 12 High Street Oxley OX1 2AB | 0123 45678\n"
            "*South | 3 Low Street | 0123 99887");
}

// The box above the table is divided at 250 and 340, the table itself at 150 and 350, and both
// share the rule at 670 and the outer edges at 50 and 450. The grid is closed from 720 to 570, so
// the change of columns has to show where the table begins.
TEST(TableEnds, BoxesWithOtherColumnsMayTouchTheTable) {
  PageContent page;
  for (const double y : {720, 670, 650, 570}) page.Line(50, y, 450, y);
  for (const double x : {50, 450}) page.Line(x, 570, x, 720);
  page.Line(250, 695, 450, 695).Line(250, 670, 250, 720).Line(340, 670, 340, 720);
  page.Line(150, 570, 150, 670).Line(350, 570, 350, 670);
  page.Text(55, 706, "Acorn Supplies").Text(55, 692, "17 Station Road").Text(55, 678, "Melbury MB1 7QA");
  page.Row(706, {{255, "Invoice no."}, {345, "Date"}}).Row(680, {{255, "Order no."}, {345, "Due date"}});
  page.Row(655, {{55, "Code"}, {155, "Item"}, {355, "Price"}}, "F2");
  page.Row(632, {{55, "A-1021"}, {155, "Copy paper"}, {355, "3.95"}});
  page.Row(616, {{55, "B-0078"}, {155, "Desk lamp"}, {355, "34.90"}});
  page.Row(600, {{55, "C-4410"}, {155, "Toner"}, {355, "61.25"}});
  const std::vector<std::string> tables = page.Tables();
  // The table of items has to be found exactly once and with these rows alone. What is made of the
  // box above it, with the address and the four names of facts, is left open, so further tables do
  // not fail the test.
  EXPECT_EQ(std::ranges::count(tables,
                               "*Code | *Item | *Price\n*A-1021 | Copy paper | 3.95\n"
                               "*B-0078 | Desk lamp | 34.90\n*C-4410 | Toner | 61.25"),
            1)
      << tables.front();
}

}  // namespace
