// Which cells of a table head the others.
#include <gtest/gtest.h>

#include <algorithm>
#include <array>

#include "tests/platform/host/recognition/table_page.h"

namespace {

using test::AddRows;
using test::EndingAt;
using test::NamedRow;
using test::PageContent;
using test::Tables;

// Only the first line of the table is compared, so what the rows below say of their own names
// stays open here. In the expected text a star marks a head, bars part the cells and a line break
// parts the rows. The second column mixes 1.5, none, 4 and plain, so its contents do not set off
// the first row; what does is the rule at 696, between the baselines 700 and 684.
TEST(TableHeads, ARuleBelowTheFirstRowSetsOffTheHeadOfCommandsToo) {
  PageContent page;
  for (const double y : {712, 696, 620}) page.Line(48, y, 480, y);
  page.Row(700, {{50, "Command"}, {150, "Default"}, {220, "Purpose"}, {350, "Example"}});
  page.Row(684, {{50, "skip"}, {150, "1.5"}, {220, "sets the room"}, {350, "1.05"}});
  page.Row(668, {{50, "unit"}, {150, "none"}, {220, "writes a measure"}, {350, "15 of all"}});
  page.Row(652, {{50, "break"}, {150, "4"}, {220, "ends a page"}, {350, "5"}});
  page.Row(636, {{50, "caption"}, {150, "plain"}, {220, "names a picture"}, {350, "see below"}});
  const std::vector<std::string> tables = page.Tables();
  // ASSERT ends the test here if the count is wrong, since front() of an empty vector is undefined
  // behaviour.
  ASSERT_EQ(tables.size(), 1U);
  EXPECT_TRUE(tables.front().starts_with("*Command | *Default | *Purpose | *Example\n")) << tables.front();
}

// Three pages share a frame and their last two rows. They differ in where the heads stand: in an
// undivided top band, in a band divided once, or above the frame.
TEST(TableHeads, HeadsMayLackRulesBetweenThemAndCellsBelow) {
  // The inner uprights at 150 and 250 end at columnsBegin, the outer ones reach 700. With 680 the
  // top band from 680 to 700 has no uprights between its cells; with 700 it is divided like the
  // rest.
  const auto makeGrid = [](PageContent* page, double columnsBegin) {
    for (double y : {700, 680, 660, 640, 620}) page->Line(50, y, 350, y);
    for (double x : {50, 150, 250, 350}) page->Line(x, 620, x, x > 50 && x < 350 ? columnsBegin : 700);
    page->Row(645, {{60, "Letter"}, {160, "1.10"}, {260, "2.85"}})
        .Row(625, {{60, "Parcel"}, {160, "4.20"}, {260, "7.10"}});
  };
  PageContent plain;
  makeGrid(&plain, 680);
  plain.Row(685, {{60, "Kind"}, {160, "Normal"}, {260, "Fast"}}, "F2")
      .Row(665, {{60, "Card"}, {160, "0.90"}, {260, "1.85"}});
  PageContent divided;
  makeGrid(&divided, 680);
  // One upright comes back in the top band, at 150 and not at 250, so Price has the whole width
  // from 150 to 350 and is read as [1x2], one row by two columns. Nothing stands below Kind in the
  // second line, yet that empty cell still counts as a head and is written as a lone star.
  divided.Line(150, 680, 150, 700).Row(685, {{60, "Kind"}, {210, "Price"}}).Row(665, {{160, "Normal"}, {260, "Fast"}});
  PageContent outside;
  makeGrid(&outside, 700);
  // The frame ends at 700 and these words have their baseline at 710, so no drawn cell holds them;
  // they must still become the first row.
  outside.Row(710, {{60, "Kind"}, {160, "Normal"}, {260, "Fast"}}, "F2");
  outside.Row(685, {{60, "Map"}, {160, "0.70"}, {260, "1.45"}}).Row(665, {{60, "Card"}, {160, "0.90"}, {260, "1.85"}});
  const std::string rows = "\n*Letter | 1.10 | 2.85\n*Parcel | 4.20 | 7.10";
  EXPECT_EQ(outside.Tables(), Tables{"*Kind | *Normal | *Fast\n*Map | 0.70 | 1.45\n*Card | 0.90 | 1.85" + rows});
  EXPECT_EQ(plain.Tables(), Tables{"*Kind | *Normal | *Fast\n*Card | 0.90 | 1.85" + rows});
  EXPECT_EQ(divided.Tables(), Tables{"*Kind | *Price [1x2]\n* | *Normal | *Fast" + rows});
}

// Every cell is drawn, and the names in the first column differ from the values by their font, by
// a small first letter or by a colon. In all five cases the star belongs to the first column
// alone: Mill Bank, in the top row, is a value.
TEST(TableHeads, NamesInDrawnRowsHeadNoColumns) {
  const struct {
    std::string font;
    std::array<std::string, 3> names;
  } cases[] = {{"F2", {"Place", "Time", "Car"}},
               {"F3", {"Place", "Time", "Car"}},
               {"F5", {"Place", "Time", "Car"}},
               {"F1", {"place", "time", "car"}},
               {"F1", {"Place:", "Time:", "Car:"}}};
  for (const auto& [font, names] : cases) {
    PageContent page;
    for (double y : {700, 680, 660, 640}) page.Line(50, y, 250, y);
    for (double x : {50, 150, 250}) page.Line(x, 640, x, 700);
    // The names share one font per case while the values below are written without naming one, so
    // in the F1 cases just the spelling of the names is special.
    page.Text(60, 685, names[0], font).Text(60, 665, names[1], font).Text(60, 645, names[2], font);
    page.Text(160, 685, "Mill Bank").Text(160, 665, "14:07, 14:31").Text(160, 645, "Blue");
    EXPECT_EQ(page.Tables(),
              Tables{"*" + names[0] + " | Mill Bank\n*" + names[1] + " | 14:07, 14:31\n*" + names[2] + " | Blue"});
  }
}

// Heads such as "per year" begin with a small letter, and so do the values weekly and daily below
// "each round". A small first letter must therefore neither cost a heading its star nor let the
// first row pass for data.
TEST(TableHeads, AColumnMayBeWrittenSmallBelowItsHead) {
  PageContent page;
  for (double y : {700, 680, 660, 640}) page.Line(50, y, 290, y);
  for (double x : {50, 130, 210, 290}) page.Line(x, 640, x, 700);
  page.Row(685, {{60, "Bin"}, {140, "per year"}, {220, "each round"}}, "F2");
  page.Row(665, {{60, "Small"}, {140, "18.00"}, {220, "weekly"}})
      .Row(645, {{60, "Large"}, {140, "31.50"}, {220, "daily"}});
  EXPECT_EQ(page.Tables(), Tables{"*Bin | *per year | *each round\n*Small | 18.00 | weekly\n*Large | 31.50 | daily"});
}

// Two lines of heads, of which the second is in plain small letters like the values reed and oak
// below it. It counts as heads because Place reaches down beside it and the wide heading stands
// above it.
TEST(TableHeads, WordsInSmallLettersMayStandBelowAHeadingOfSeveralColumns) {
  PageContent page;
  // The rule at 680 begins at 150, so the first cell runs from 700 down to 660 and Place covers
  // both lines of heads, hence [2x1]. The second line of the expected text then lists two cells,
  // since the first column is already taken.
  for (const double y : {700, 680, 660, 640, 620}) page.Line(y == 680 ? 150 : 50, y, 350, y);
  for (const double x : {50, 150, 350}) page.Line(x, 620, x, 700);
  // This upright ends at 680, below the top band, which leaves a single cell from 150 to 350 for
  // the wide heading.
  page.Line(250, 620, 250, 680).Row(675, {{60, "Place"}}).Row(685, {{200, "What grows there"}});
  page.Row(665, {{160, "above"}, {260, "below"}}).Row(645, {{60, "Shore"}, {160, "reed"}, {260, "weed"}});
  page.Row(625, {{60, "Wood"}, {160, "oak"}, {260, "moss"}});
  EXPECT_EQ(page.Tables(), Tables{"*Place [2x1] | *What grows there [1x2]\n*above | *below\n*Shore | reed | weed\n"
                                  "*Wood | oak | moss"});
}

// Fee begins at 144 and its numbers at 194, 50 units further right. The two must share one column;
// otherwise the table would get a third, with Fee in a column without values.
TEST(TableHeads, AHeadingMayBeginFarLeftOfTheNumbersBelowIt) {
  PageContent page;
  page.Row(700, {{60, "Family"}, {144, "Fee"}}, "F2");
  const char* numbers[] = {"204.80", "130.86", "727.12"};
  const char* names[] = {"Sister", "Church", "Bridge"};
  std::string rows;
  for (int i = 0; i < 3; ++i) {
    // The rows have their baselines at 684, 668 and 652, the same 16 units apart as the head at
    // 700 is from the first of them.
    page.Row(684 - 16 * i, {{60, names[i]}, {194, numbers[i]}});
    rows += std::string("\n*") + names[i] + " | " + numbers[i];
  }
  EXPECT_EQ(page.Tables(), Tables{"*Family | *Fee" + rows});
}

// The same small table stands twice on the page, at 700 and at 600, each below two lines of text
// that must stay out of it. The head cells are filled one by one and the rows in one piece, in
// three greys.
TEST(TableHeads, GroundsOfRowsFollowThoseOfTheHead) {
  PageContent page;
  // The whole page is filled, clipped to the cell.
  const auto fill = [&page](const std::string& color, double x, double y, double width) {
    // q and Q enclose the clip and the colour, so neither reaches the next call. The rectangle
    // that is painted covers the page, and just the clip of 16 units in height gives the cell its
    // shape: whoever takes the painted rectangle for the ground would find one as large as the
    // page.
    page.Add("q " + std::to_string(x) + " " + std::to_string(y) + " " + std::to_string(width) + " 16 re W n " + color +
             " g 0 0 600 800 re f Q");
  };
  for (double top : {700, 600}) {
    // With top at 700 these lines have baselines 730 and 720, above the head's ground, which ends
    // at 716.
    page.Text(50, top + 30, "Trees").Text(50, top + 20, "in the park");
    fill("0.6", 50, top, 100);
    fill("0.6", 150, top, 100);
    fill("0.8", 50, top - 16, 200);
    fill("0.9", 50, top - 32, 200);
    // Written after the fills, because in PDF what is painted later covers what was there before.
    page.Row(top + 4, {{55, "Name"}, {155, "Code"}}, "F2");
    page.Text(55, top - 12, "Oak")
        .Text(155, top - 12, "qr", "F3")
        .Text(55, top - 28, "Elm")
        .Text(155, top - 28, "um", "F3");
  }
  // Tables(2, ...) is a list of two equal entries, one for each value of top.
  EXPECT_EQ(page.Tables(), Tables(2, "*Name | *Code\n*Oak | qr\n*Elm | um"));
}

// The heads have boxes of grey with gaps of 2 units between them, while the three rows of numbers
// have no ground at all. Boxes and rows must come out as one table, not as a table that ends with
// the boxes.
TEST(TableHeads, GroundsOfHeadsAloneMakeNoTable) {
  // There is white between them.
  PageContent page;
  // The first box is 38 high, from 680 to 718, and so stands beside both lines of heads: Region is
  // [2x1]. The other two run from 110 to 208 and from 210 to 308, each above two of the narrow
  // boxes drawn next, which makes the years [1x2].
  page.Add("0.8 g 50 680 58 38 re f 110 700 98 18 re f 210 700 98 18 re f");
  for (int x = 110; x < 310; x += 50) page.Add(std::to_string(x) + " 680 48 18 re f");
  page.Add("0 g").Text(54, 695, "Region", "F2").Row(705, {{145, "2024"}, {245, "2025"}}, "F2");
  page.Row(685, {{115, "Plan"}, {165, "Sold"}, {215, "Plan"}, {265, "Sold"}}, "F2");
  for (int row = 0; row < 3; ++row)
    page.Row(664 - 20 * row, {{54, std::array{"Leeds", "York", "Hull"}[row]},
                              {115, std::to_string(174 + row)},
                              {165, std::to_string(317 - row)},
                              {215, std::to_string(129 + row)},
                              {265, std::to_string(230 - row)}});
  EXPECT_EQ(page.Tables(), Tables{"*Region [2x1] | *2024 [1x2] | *2025 [1x2]\n*Plan | *Sold | *Plan | *Sold\n"
                                  "*Leeds | 174 | 317 | 129 | 230\n*York | 175 | 316 | 130 | 229\n"
                                  "*Hull | 176 | 315 | 131 | 228"});
}

// The first ground runs from 666 to 710 and holds the heads at 700 as well as the first row at 688
// with its second line at 676. The ground alone would make one row of all three lines; the bold
// font has to part the heads from the rest.
TEST(TableHeads, BoldHeadsMayShareTheirGroundWithTheFirstRow) {
  PageContent page;
  page.Add("0.85 g 50 666 260 44 re f 0.95 g 50 634 260 32 re f 0.85 g 50 602 260 32 re f 0 g");
  page.Row(700, {{55, "Option"}, {125, "Default"}, {185, "Meaning"}}, "F2");
  // The text at 676 has nothing beside it in the other columns and belongs to the cell above, so
  // the two lines are joined with a blank. The next two rows are wrapped in the same way.
  page.Row(688, {{55, "align"}, {125, "left"}, {185, "Alignment of the box"}}).Text(185, 676, "at the edge of the");
  page.Row(656, {{55, "time"}, {125, "true"}, {185, "The switch for the"}}).Text(185, 644, "time of the day.");
  page.Row(624, {{55, "boxed"}, {125, "true"}, {185, "The switch for lines"}}).Text(185, 612, "around the text.");
  EXPECT_EQ(
      page.Tables(),
      Tables{
          "*Option | *Default | *Meaning\n*align | left | Alignment of the box at the edge of the\n"
          "*time | true | The switch for the time of the day.\n*boxed | true | The switch for lines around the text."});
}

// The first row holds numbers like the rows below it, so there are no column heads. The name in
// the second row has an equals sign and a digit in it and still gets its star, like Prize and
// Chance.
TEST(TableHeads, FormulasHeadTheirRows) {
  PageContent page;
  page.Row(700, {{50, "Prize"}, {130, "2"}, {170, "4"}, {210, "8"}});
  page.Row(685, {{50, "u(z) = 3z"}, {130, "6"}, {170, "12"}, {210, "24"}});
  page.Row(670, {{50, "Chance"}, {130, "0.5"}, {170, "0.3"}, {210, "0.2"}});
  EXPECT_EQ(page.Tables(), Tables{"*Prize | 2 | 4 | 8\n*u(z) = 3z | 6 | 12 | 24\n*Chance | 0.5 | 0.3 | 0.2"});
}

// The first row has times just like the others, so it is one of them. The dash in the second row
// stands for no time and must not make the rows around it look different in kind.
TEST(TableHeads, ARowOfDataHeadsNoColumns) {
  PageContent page;
  page.Row(700, {{50, "Church"}, {130, "9:05"}, {170, "10:05"}}).Row(685, {{50, "Harbour"}, {130, "9:12"}, {170, "-"}});
  page.Row(670, {{50, "Mill"}, {130, "9:20"}, {170, "10:20"}});
  EXPECT_EQ(page.Tables(), Tables{"*Church | 9:05 | 10:05\n*Harbour | 9:12 | -\n*Mill | 9:20 | 10:20"});
}

// Plan and Actual occur twice in the second line, which is no reason to take that line for data:
// the years above tell the pairs apart.
TEST(TableHeads, HeadingsThatComeAgainAreToldApartByThoseAbove) {
  PageContent page;
  page.Row(715, {{50, "Region"}, {172, "2021"}, {272, "2022"}}, "F2");
  page.Row(700, {{150, "Plan"}, {200, "Actual"}, {250, "Plan"}, {300, "Actual"}}, "F2");
  page.Row(685, {{50, "North"}, {150, "4"}, {200, "5"}, {250, "6"}, {300, "7"}});
  // South has no value at 200. Its place is kept as an empty field, so 2 and 3 stay below the
  // second year and do not move up.
  page.Row(670, {{50, "South"}, {150, "8"}, {250, "2"}, {300, "3"}});
  EXPECT_EQ(page.Tables(), Tables{"*Region [2x1] | *2021 [1x2] | *2022 [1x2]\n*Plan | *Actual | *Plan | *Actual\n"
                                  "*North | 4 | 5 | 6 | 7\n*South | 8 |  | 2 | 3"});

  PageContent right;  // the years are centred in their cells, but not above the words
  // Each year begins at the x of the first value of its pair, 199 and 339, while the words begin
  // further left: Plan 15 units left of its value, Actual 26. The expected spans are the same as
  // on the first page.
  right.Row(715, {{50, "Region"}, {199, "2021"}, {339, "2022"}}, "F2");
  right.Row(700, {{184, "Plan"}, {243, "Actual"}, {324, "Plan"}, {383, "Actual"}}, "F2");
  right.Row(685, {{50, "North"}, {199, "4"}, {269, "5"}, {339, "6"}, {409, "7"}});
  right.Row(670, {{50, "South"}, {199, "8"}, {269, "5"}, {339, "2"}, {409, "3"}});
  EXPECT_EQ(right.Tables(), Tables{"*Region [2x1] | *2021 [1x2] | *2022 [1x2]\n*Plan | *Actual | *Plan | *Actual\n"
                                   "*North | 4 | 5 | 6 | 7\n*South | 8 | 5 | 2 | 3"});
}

// Six pages, three heights in two fonts, and each is read twice, once with a frame given and once
// without. School and Teachers always span both lines of heads, whichever line they stand level
// with.
TEST(TableHeads, HeadingsBesideAGroupMayStandAnywhereInTheirCells) {
  const std::string rows = "\n*Mill Road | 732 | 436 | 189\n*Harbour | 683 | 415 | 129\n*Park Hill | 180 | 689 | 882";
  for (const std::string font : {"F1", "F2"})
    for (const double beside : {716, 706, 696}) {  // at the top, in the middle, at the bottom
      PageContent page;
      // The line at 740 begins at the same x as the first column but is no part of the table.
      page.Text(50, 740, "What happened", "F2").Text(50, beside, "School", font).Text(150, 716, "Pupils", font);
      page.Text(300, beside, "Teachers", font).Row(696, {{150, "Girls"}, {230, "Boys"}}, font);
      page.Row(676, {{50, "Mill Road"}, {150, "732"}, {230, "436"}, {300, "189"}});
      page.Row(656, {{50, "Harbour"}, {150, "683"}, {230, "415"}, {300, "129"}});
      page.Row(636, {{50, "Park Hill"}, {150, "180"}, {230, "689"}, {300, "882"}});
      const Tables tables = {"*School [2x1] | *Pupils [1x2] | *Teachers [2x1]\n*Girls | *Boys" + rows};
      EXPECT_EQ(page.Tables(), tables) << font << " " << beside;
      // The frame ends at 730 and so leaves out the line at 740; the reading without a frame has
      // to leave it out by itself. Both must agree.
      const FloatRect frame = {45, 630, 350, 730};
      EXPECT_EQ(page.Tables(&frame), tables) << font << " " << beside;
    }
}

// Visitors begins at 178, between the two columns at 150 and 250, and so spans them, while Region
// stands alone above the names. With Region at 716 both share the first line and the second line
// has nothing at 50.
TEST(TableHeads, TheFirstLineMayHeadTheNamesAndAllOtherColumnsTogether) {
  const std::string rows = "\n*North | 410 | 633\n*South | 812 | 251\n*West | 82 | 51";
  const std::string head = "*Region [2x1] | *Visitors [1x2]\n*Adults | *Children";
  for (const double name : {716, 706}) {  // at the top of its cell, or in the middle
    PageContent page;
    page.Text(50, name, "Region", "F2").Text(178, 716, "Visitors", "F2");
    page.Row(696, {{150, "Adults"}, {250, "Children"}}, "F2").Row(676, {{50, "North"}, {150, "410"}, {250, "633"}});
    page.Row(656, {{50, "South"}, {150, "812"}, {250, "251"}}).Row(636, {{50, "West"}, {150, "82"}, {250, "51"}});
    EXPECT_EQ(page.Tables(), Tables{head + rows}) << name;
  }

  // Here every column has a word in the last line, and the upper words stand straight above those
  // at 50 and 250. So the upper line continues headings and spans nothing: the two lines become
  // one row, with "Name of region" and "Total amount".
  PageContent wrapped;  // the names have a heading in the last line, too
  wrapped.Row(710, {{50, "Name of"}, {250, "Total"}}, "F2");
  wrapped.Row(696, {{50, "region"}, {150, "Adults"}, {250, "amount"}}, "F2");
  wrapped.Row(676, {{50, "North"}, {150, "410"}, {250, "633"}}).Row(656, {{50, "South"}, {150, "812"}, {250, "251"}});
  wrapped.Row(636, {{50, "West"}, {150, "82"}, {250, "51"}});
  EXPECT_EQ(wrapped.Tables(), Tables{"*Name of region | *Adults | *Total amount" + rows});
}

// The bold words at 716 are as near to the heads as these are to the first row, 20 units each, but
// the rule at 710 lies between. The table begins below it, and the place beside Adults stays an
// empty head.
TEST(TableHeads, WhatStandsAboveTheFirstRuleIsNone) {
  PageContent page;
  page.Text(50, 716, "Prices 2024", "F2").Text(185, 716, "in thousands", "F2").Line(45, 710, 320, 710);
  page.Row(696, {{150, "Adults"}, {250, "Children"}}, "F2").Line(45, 690, 320, 690);
  page.Row(676, {{50, "North"}, {150, "410"}, {250, "633"}}).Row(660, {{50, "South"}, {150, "812"}, {250, "251"}});
  page.Row(644, {{50, "West"}, {150, "82"}, {250, "51"}}).Line(45, 638, 320, 638);
  EXPECT_EQ(page.Tables(), Tables{"* | *Adults | *Children\n*North | 410 | 633\n*South | 812 | 251\n*West | 82 | 51"});
}

// The single word above the numbers has nothing beside it. In bold it makes a head row whose first
// cell is empty; in the plain font it is left out and the table begins with Chair.
TEST(TableHeads, TheOnlyHeadingMayStandOverTheValues) {
  const std::string rows = "*Chair | 21.50\n*Lamp | 30.20\n*Table | 99.00";
  for (const bool isBold : {true, false}) {  // otherwise it may be the end of a letterhead
    PageContent page;
    page.Text(186, 700, "Price", isBold ? "F2" : "F1").Row(685, {{50, "Chair"}, {186, "21.50"}});
    page.Row(670, {{50, "Lamp"}, {186, "30.20"}}).Row(655, {{50, "Table"}, {186, "99.00"}});
    EXPECT_EQ(page.Tables(), Tables{isBold ? "* | *Price\n" + rows : rows});
  }
}

// The title stands 15 units above the years, the same distance as between the rows, and is bold
// like them, so neither distance nor font keeps it out. It begins at 210, where no column does,
// and there is one text for three columns.
TEST(TableHeads, ATitleInTheMiddleOfThePageHeadsNoColumns) {
  PageContent page;
  page.Text(210, 700, "Visitors of the museum", "F2");
  page.Row(685, {{150, "2021"}, {200, "2022"}, {250, "2023"}}, "F2");
  page.Row(670, {{50, "North"}, {150, "120"}, {200, "130"}, {250, "140"}});
  page.Row(655, {{50, "South"}, {150, "90"}, {200, "85"}, {250, "88"}});
  EXPECT_EQ(page.Tables(), Tables{"* | *2021 | *2022 | *2023\n*North | 120 | 130 | 140\n*South | 90 | 85 | 88"});
}

// Kitchen is bold like the heads and stands 16 units below them, as far as all rows are apart. It
// must not be joined to Item as a wrapped heading; it gets a row of its own without a star, like
// Office further down.
TEST(TableHeads, TheNameOfAGroupRightBelowIsNoSecondLine) {
  PageContent page;
  // The grounds lie behind Chair and Office, that is behind every other row, and so say nothing
  // about which row is a group.
  page.Add("0.9 g 48 664 250 16 re f 48 632 250 16 re f 0 g");
  page.Row(700, {{50, "Item"}, {220, "Price"}}, "F2").Text(50, 684, "Kitchen", "F2");
  page.Row(668, {{50, "Chair"}, {220, "21.50"}}).Row(652, {{50, "Lamp"}, {220, "30.20"}});
  page.Text(50, 636, "Office", "F2").Row(620, {{50, "Shelf"}, {220, "49.00"}});
  EXPECT_EQ(page.Tables(),
            Tables{"*Item | *Price\nKitchen | \n*Chair | 21.50\n*Lamp | 30.20\nOffice | \n*Shelf | 49.00"});

  // The counterpart: a second bold line that does belong to the head. Either a rule at 680 below
  // both lines or a ground from 680 to 712 behind both shows where the head ends, and the lines
  // are joined.
  for (const std::string end : {"48 680 m 298 680 l S", "0.9 g 48 680 250 32 re f 0 g"}) {
    PageContent wrapped;
    wrapped.Add(end).Row(700, {{50, "Name and"}, {220, "Price"}}, "F2").Text(50, 684, "First name", "F2");
    wrapped.Row(668, {{50, "Ann Hill"}, {220, "21.50"}}).Row(652, {{50, "Ben Marsh"}, {220, "30.20"}});
    EXPECT_EQ(wrapped.Tables(), Tables{"*Name and First name | *Price\n*Ann Hill | 21.50\n*Ben Marsh | 30.20"}) << end;
  }
}

// Four tables in which the first row is data like the rest and the stars go to the names. They
// test names with a colon, pairs side by side, a table of two ruled rows and values that are each
// of another kind.
TEST(TableHeads, LabelsHeadTheirRows) {
  PageContent page;
  page.Row(700, {{50, "Present:"}, {130, "Ann Hill, Ben Marsh"}}).Row(684, {{50, "Excused:"}, {130, "Eve Winter"}});
  page.Row(668, {{50, "Place:"}, {130, "Boat house"}});
  EXPECT_EQ(page.Tables(), Tables{"*Present: | Ann Hill, Ben Marsh\n*Excused: | Eve Winter\n*Place: | Boat house"});

  // Two columns of names with their values beside them: the stars belong to the first and the
  // third column. The names have no colon here, and the second column has nothing but digits and
  // signs, which must not turn it into plain data below a missing head.
  PageContent pairs;  // also where one column holds numbers only
  pairs.Row(700, {{50, "Address"}, {130, "915-3079"}, {220, "Paid by"}, {300, "Ann Hill"}});
  pairs.Row(684, {{50, "Begins"}, {130, "09.12.2026"}, {220, "Insured"}, {300, "28.08.2026"}});
  pairs.Row(668, {{50, "Born"}, {130, "04.06.2026"}, {220, "Client"}, {300, "555 0161"}});
  EXPECT_EQ(pairs.Tables(), Tables{"*Address | 915-3079 | *Paid by | Ann Hill\n*Begins | 09.12.2026 | *Insured | "
                                   "28.08.2026\n*Born | 04.06.2026 | *Client | 555 0161"});

  // With rules above, between and below, the first of the two rows looks set off like a head. It
  // is not one.
  PageContent two;
  for (const double y : {712, 694, 676}) two.Line(45, y, 250, y);
  two.Row(700, {{50, "Excess:"}, {130, "Ann Hill"}}).Row(682, {{50, "Address:"}, {130, "698-4681"}});
  EXPECT_EQ(two.Tables(), Tables{"*Excess: | Ann Hill\n*Address: | 698-4681"});

  PageContent numbers;  // each of another kind
  numbers.Row(700, {{50, "Invoice no"}, {130, "2026-7522"}}).Row(685, {{50, "Date"}, {130, "12.03.2025"}});
  numbers.Row(670, {{50, "Client no"}, {130, "K20714"}});
  // The frame encloses the three rows closely, from 660 to 712 around baselines 700, 685 and 670.
  const FloatRect frame = {40, 660, 200, 712};
  EXPECT_EQ(numbers.Tables(&frame), Tables{"*Invoice no | 2026-7522\n*Date | 12.03.2025\n*Client no | K20714"});
}

// The value of the first two rows is a word and that of the others a number, which could pass for
// two lines of heads above data. The names are bold throughout, so they head their rows and no row
// heads the columns.
TEST(TableHeads, BoldNamesHeadTheirRowsFromTheFirstOn) {
  // Words in the first rows, numbers in the others.
  const std::pair<std::string, std::string> rows[] = {
      {"Country", "Eastmark"}, {"Region", "Upper Vale"}, {"Height", "141"}, {"People", "13360"}, {"Founded", "1053"}};
  PageContent page;
  page.Line(45, 712, 200, 712).Line(45, 634, 200, 634);
  std::string table;
  double y = 700;
  for (const auto& [name, value] : rows) {
    page.Text(50, y, name, "F2").Text(125, y, value);
    // The expected text grows in the same loop that draws the page. The first row has no line
    // break before it, hence the test for an empty string.
    table += (table.empty() ? "*" : "\n*") + name + " | " + value;
    y -= 15;
  }
  EXPECT_EQ(page.Tables(), Tables{table});
}

// The row "Amount due" is bold in both cells and stands directly below the rule at 676, the two
// signs of a head. As the rows above and below pair a bold name with a plain value, it is one more
// pair, and 273.13 gets no star.
TEST(TableHeads, AValueThatMattersMayBeBoldLikeItsName) {
  PageContent page;
  for (const double y : {676, 646}) page.Line(45, y, 250, y);
  page.Row(696, {{50, "Customer"}}, "F2").Text(150, 696, "Bayside").Row(682, {{50, "Invoice"}}, "F2");
  page.Text(150, 682, "INV-0046").Row(664, {{50, "Amount due"}, {150, "273.13"}}, "F2");
  page.Text(50, 650, "Due date", "F2").Text(150, 650, "Jun 3, 2013");
  EXPECT_EQ(page.Tables(), Tables{"*Customer | Bayside\n*Invoice | INV-0046\n*Amount due | 273.13\n"
                                  "*Due date | Jun 3, 2013"});
}

// D4 begins at 146, between the words at 100 and 177, and D5 at 286, between those at 240 and 317.
// Each must span its two columns and not fall to the nearer one. Ion stands in the lower line and
// still spans both.
TEST(TableHeads, AShortHeadingStandsBetweenTheTwoBelowIt) {
  PageContent page;
  for (const double y : {712, 680, 630}) page.Line(50, y, 350, y);
  page.Row(700, {{146, "D4"}, {286, "D5"}});
  page.Row(686, {{50, "Ion"}, {100, "first"}, {177, "second"}, {240, "first"}, {317, "second"}});
  // The values are words that come again in every column, so there are no numbers to tell data
  // from heads.
  page.Row(668, {{50, "K"}, {100, "low"}, {177, "high"}, {240, "none"}, {317, "high"}});
  page.Row(654, {{50, "Mn"}, {100, "high"}, {177, "low"}, {240, "low"}, {317, "none"}});
  page.Row(640, {{50, "Cl"}, {100, "none"}, {177, "none"}, {240, "high"}, {317, "low"}});
  EXPECT_EQ(page.Tables(), Tables{"*Ion [2x1] | *D4 [1x2] | *D5 [1x2]\n*first | *second | *first | *second\n"
                                  "*K | low | high | none | high\n*Mn | high | low | low | none\n"
                                  "*Cl | none | none | high | low"});
}

// Justified lines can have gaps as wide as those between columns. The line at 712 falls into three
// pieces at 50, 144.8 and 212.8, close to the columns at 55, 150 and 225, and could pass for a
// further line of heads.
TEST(TableHeads, JustifiedTextAboveTheHeadIsNoneOfIt) {
  PageContent page;
  page.Text(50, 724, "Tableaux can be made with a number of packages, all with");
  page.Row(712, {{50, "macros for symbols."}, {144.8, "To write rules,"}, {212.8, "however, you can use"}});
  // The last line of the text is at 700 and the heads are at 683, 17 units below, while the lines
  // of the text are 12 apart.
  page.Text(50, 700, "the following macros.").Row(683, {{55, "command"}, {150, "purpose"}, {225, "source"}});
  page.Row(668, {{55, "+becomes"}, {150, "the arrow"}, {225, "+becomes"}});
  page.Row(656, {{55, "+spoken"}, {150, "the output"}, {225, "+spoken"}});
  page.Row(644, {{55, "+spot"}, {150, "the spot"}, {225, "+spot"}}).Line(50, 678, 320, 678).Line(50, 638, 320, 638);
  EXPECT_EQ(page.Tables(), Tables{"*command | *purpose | *source\n*+becomes | the arrow | +becomes\n"
                                  "*+spoken | the output | +spoken\n*+spot | the spot | +spot"});
}

// The number of the clause and its sentence look like two cells, and "I." begins at the x of the
// first column. The heads begin at the bold row, 18 units lower, while the rows are 13 apart.
TEST(TableHeads, AClauseAboveTheHeadIsNoneOfIt) {
  PageContent page;
  page.Row(720, {{50, "I."}, {70, "The fees are as follows:"}});
  page.Row(702, {{50, "Stall"}, {150, "Monthly"}, {200, "Daily"}}, "F2");
  std::string table = "*Stall | *Monthly | *Daily";
  double y = 702;
  for (const std::string name : {"up to 3 metres", "3 to 6 metres", "more"}) {
    // y is lowered inside the call, so the first row is at 689. The names contain digits, as in "3
    // to 6 metres", and must still head their rows.
    page.Row(y -= 13, {{50, name}, {150, "4.50"}, {200, "6.00"}});
    table += "\n*" + name + " | 4.50 | 6.00";
  }
  EXPECT_EQ(page.Tables(), Tables{table});
}

// The caption is written in three pieces, and the second and third begin exactly at the columns of
// Low and High, 146 and 204. The rule at 694, between the caption at 700 and the heads at 681,
// keeps it out.
TEST(TableHeads, ACaptionAboveTheHeadIsNoneOfIt) {
  PageContent page;
  page.Row(700, {{100, "Table 1:"}, {146, "The angles"}, {204, "with errors"}});
  for (const double y : {694, 676, 624}) page.Line(50, y, 260, y);
  page.Row(681, {{50, "Angle"}, {146, "Low"}, {204, "High"}});
  std::string said = "*Angle | *Low | *High";
  for (int i = 1; i < 4; ++i) {
    // The errors stand below each other, too.
    const std::string number = std::to_string(i);
    // Two backslashes in C++ put one into the PDF string, where \261 is the octal code of the
    // plus-minus sign. The 0.2 is a text of its own at 174.5 in every row, but belongs to the
    // value before it: the first row must read "1 ± 0.2", without a further column.
    page.Row(677 - 15.5 * i, {{50, "b" + number}, {154, number + " \\261"}, {174.5, "0.2"}, {204, "8"}});
    said += "\n*b" + number + " | " + number + " \u00B1 0.2 | 8";
  }
  EXPECT_EQ(page.Tables(), Tables{said});
}

// The second line of the caption is as near to the heads, 14 units, as the heads are to the first
// row below the rule. Its comma and its place at the x of the first column must not make it a
// wrapped heading above "kind".
TEST(TableHeads, ACaptionOfTwoLinesIsNoHead) {
  PageContent page;
  page.Text(50, 712, "Table 1: New devices, and whether they received").Text(50, 700, "approval, or not");
  page.Row(686, {{50, "kind"}, {180, "all"}, {240, "approved"}}, "F2").Line(50, 682, 290, 682);
  std::string said = "*kind | *all | *approved";
  for (const std::string number : {"1", "2", "3"}) {
    // The rows follow from the digit itself: 1, 2 and 3 give the baselines 670, 656 and 642.
    page.Row(684 - 14 * std::stoi(number), {{50, "Implant " + number}, {180, number}, {240, number}});
    said += "\n*Implant " + number + " | " + number + " | " + number;
  }
  EXPECT_EQ(page.Tables(), Tables{said});
}

// The first option has no value, so its row has an empty cell in the middle; its answer "tells
// more" comes again in other rows. A text that also stands below as data is no heading, so the
// first row is data.
TEST(TableHeads, AnswersHeadNoOthers) {
  // They come again below, and some rows have no value of their option.
  PageContent page;
  std::string said;
  double y = 712;
  for (const char* option : {"-a", "-c", "-f", "-h", "-k", "-o", "-q", "-v"}) {
    // The letter after the hyphen decides: -c and -o get a value at 90, the other six none.
    const bool hasValue = *(option + 1) == 'c' || *(option + 1) == 'o';
    y -= 12;
    page.Text(50, y, option).Text(150, y, hasValue ? "writes there" : "tells more");
    if (hasValue) page.Text(90, y, "file");
    // The middle field is written in every row, even when empty, as in "*-a |  | tells more".
    said += std::string(said.empty() ? "*" : "\n*") + option + " | " + (hasValue ? "file" : "") + " | " +
            (hasValue ? "writes there" : "tells more");
  }
  EXPECT_EQ(page.Tables(), Tables{said});
}

/// Below the names of the days, with one of the month that begins on that day. Answers the table.
std::string AddMonth(PageContent* page, double x, int first) {
  // Draws a month of 31 days and builds the text expected for it in the same loops, so that both
  // follow from first, the number of days of the week that are left blank before day 1.
  std::string said;
  const std::string names = "MTWTFSS";
  for (int i = 0; i < 7; ++i) {
    page->Text(x + 25 * i, 715, names.substr(i, 1));
    said += std::string(i > 0 ? " | *" : "*") + names[i];
  }
  // Counting begins before day 1 to fill the blank places and goes on after 31 until a week is
  // full. With first = 2 it runs from -1 to 33: place 0 is day -1, day 31 has place 32, days 32
  // and 33 fill places 33 and 34, and at day 34 the sum 36 leaves 1 when divided by 7, which ends
  // the loop.
  for (int day = 1 - first; day <= 31 || (day + first) % 7 != 1; ++day) {
    const int place = day + first - 1;
    const std::string number = day > 0 && day <= 31 ? std::to_string(day) : "";
    // Blank places are not drawn, though they are in the expected text. With first = 5 day 31 has
    // place 35, which is column 0 of the sixth week, at y = 630.
    if (!number.empty()) page->Text(x + 25 * (place % 7), 700 - 14 * (place / 7), number);
    said += (place % 7 == 0 ? "\n" : " | ") + number;
  }
  return said;
}

// The letters above the days are the heads. The numbers in the first column get no star: a date is
// no name of its week.
TEST(TableHeads, DaysHeadNoOthers) {
  // A month may begin on the last day of a week and end on the first.
  for (const int first : {0, 2, 5}) {
    PageContent page;
    const std::string month = AddMonth(&page, 50, first);
    EXPECT_EQ(page.Tables(), Tables{month}) << first;
  }
  PageContent year;
  Tables months;
  // Three months side by side, 190 units apart. A month is 150 wide from its first column to its
  // last, so 40 units lie between the last column of one and the first of the next, against 25
  // within a month. They must not merge, and come out from left to right.
  for (const int month : {0, 1, 2}) months.push_back(AddMonth(&year, 20 + 190 * month, month));
  EXPECT_EQ(year.Tables(), months);

  PageContent notes;
  for (const double y : {715, 697, 667, 637}) notes.Line(45, y, 255, y);
  for (const double x : {45, 115, 185, 255}) notes.Line(x, 637, x, 715);
  notes.Row(702, {{50, "Fri"}, {120, "Sat"}, {190, "Sun"}}, "F2");
  // A note stands 12 units below its date within the same drawn cell, so the cell is read as "2
  // Choir 19:30". The cells without notes must not make a row of their own out of the dates.
  notes.Row(686, {{50, "1"}, {120, "2"}, {190, "3"}}).Text(120, 674, "Choir 19:30");
  notes.Row(656, {{50, "4"}, {120, "5"}, {190, "6"}}).Text(50, 644, "Market");
  EXPECT_EQ(notes.Tables(), Tables{"*Fri | *Sat | *Sun\n1 | 2 Choir 19:30 | 3\n4 Market | 5 | 6"});

  // Browsers may paint digit by digit, and the first week may have no notes.
  PageContent week;
  for (const double y : {697, 667, 637}) week.Line(45, y, 255, y);
  for (const double x : {45, 115, 185, 255}) week.Line(x, 637, x, 697);
  week.Row(702, {{50, "Fri"}, {120, "Sat"}, {190, "Sun"}}, "F2");
  // The 1 and the 0 are separate texts 5.56 units apart in one drawn cell, so they must stay in
  // one field and open no column. The frame begins at 697, which leaves the names of the days
  // above it.
  week.Row(686, {{50, "8"}, {120, "9"}, {190, "1"}, {195.56, "0"}});
  // The cells are painted one after the other, each with its digits and then its note, so the
  // order of painting goes down and up again. The rows have to come from the positions.
  week.Row(656, {{50, "1"}, {55.56, "1"}}).Text(50, 644, "Market").Row(656, {{120, "1"}, {125.56, "2"}});
  week.Text(120, 644, "Choir").Row(656, {{190, "1"}, {195.56, "3"}}).Text(190, 644, "Fair");
  EXPECT_EQ(week.Tables(), Tables{"*Fri | *Sat | *Sun\n8 | 9 | 1 0\n1 1 Market | 1 2 Choir | 1 3 Fair"});
}

// None of the pages has rules or bold text, so the words decide. In the first three cases the
// first value is itself an answer, such as "free" above prices; in the last three it names what
// stands below, such as Open above hours. The first column gets its stars in all six.
TEST(TableHeads, ARowThatSaysLessThanThoseBelowIsNoHead) {
  const struct {
    std::array<std::pair<std::string, std::string>, 4> rows;
    // The default lets the cases without a head leave out the second member.
    bool hasHead = false;
  } cases[] = {
      {{{{"Montag", "Ruhetag"}, {"Di-Do", "11:30-22:00"}, {"Freitag", "11:30-23:00"}, {"Sa", "17:00-23:00"}}}},
      {{{{"Since 3/2021", "Head of the shop"}, {"2016-2021", "Clerk"}, {"2012-2016", "Cook"}, {"2010-2012", "Aide"}}}},
      {{{{"Children", "free"}, {"Students", "4.00 EUR"}, {"Adults", "8.00 EUR"}, {"Groups", "6.50 EUR"}}}},
      {{{{"Day", "Open"}, {"Monday", "9:00-12:00"}, {"Tuesday", "9:00-12:00"}, {"Friday", "9:00-14:00"}}}, true},
      {{{{"Budget 2023", "Amount"}, {"Balance 2022", "1,204"}, {"Fees", "310"}, {"Gifts", "42"}}}, true},
      {{{{"Gas", "ppmv"}, {"Neon", "18.18"}, {"Helium", "5.24"}, {"Methane", "1.79"}}}, true},
  };
  for (const auto& [rows, hasHead] : cases) {
    PageContent page;
    std::string table;
    for (size_t i = 0; i < rows.size(); ++i) {
      // i is unsigned, so 14 * i must stay below 700, or the difference would wrap. With four rows
      // the least value is 658.
      page.Row(700 - 14 * i, {{50, rows[i].first}, {170, rows[i].second}});
      // A head differs from data by a single star, before the second cell of the first row.
      table += (i > 0 ? "\n*" : "*") + rows[i].first + (i == 0 && hasHead ? " | *" : " | ") + rows[i].second;
    }
    EXPECT_EQ(page.Tables(), Tables{table});
  }
}

// Delivery and Total stand in the column of the pieces, beside an empty first cell. They are the
// last words before the sums but get no star, and the empty place on their left stays a plain
// empty field.
TEST(TableHeads, TheLastNameHeadsNoSums) {
  PageContent page;
  // This gives seven rules, from 712 down to 622, which enclose the six rows.
  for (double y = 712; y > 610; y -= 15) page.Line(45, y, 400, y);
  page.Row(700, {{50, "Article"}, {200, "Pieces"}, {300, "Price"}}, "F2");
  page.Row(685, {{50, "Lamp"}, {200, "1"}, {300, "49.90"}}).Row(670, {{50, "Stool"}, {200, "4"}, {300, "255.60"}});
  page.Row(655, {{50, "Bread tin"}, {200, "2"}, {300, "18.90"}}).Row(640, {{200, "Delivery"}, {300, "4.90"}});
  page.Row(625, {{200, "Total"}, {300, "329.30"}});
  EXPECT_EQ(page.Tables(), Tables{"*Article | *Pieces | *Price\n*Lamp | 1 | 49.90\n*Stool | 4 | 255.60\n"
                                  "*Bread tin | 2 | 18.90\n | Delivery | 4.90\n | Total | 329.30"});
}

// A ground from 681 to 699 lies behind the second row and begins right below the first, as it
// would below a head. The first row has a sum like the others, so it is data, and the bold last
// row does not change that.
TEST(TableHeads, TheGroundOfTheSecondSumMakesTheFirstNoHead) {
  PageContent page;
  page.Add("0.9 g 50 681 200 18 re f 0 g").Row(704, {{54, "Goods"}, {200, "63.50"}});
  page.Row(686, {{54, "Delivery"}, {200, "4.95"}}).Row(668, {{54, "Total"}, {200, "68.45"}}, "F2");
  EXPECT_EQ(page.Tables(), Tables{"*Goods | 63.50\n*Delivery | 4.95\n*Total | 68.45"});
}

// The names have their baseline 0.9 below that of their numbers. The difference must not split a
// row in two, or leave the names without values. The years above the numbers become heads beside
// an empty cell.
TEST(TableHeads, NamesMayStandALittleLowerThanTheirNumbers) {
  PageContent page;
  page.Row(700, {{200, "2026"}, {280, "2025"}});
  std::string said = "* | *2026 | *2025";
  double y = 700;
  for (const std::string name : {"Sales", "Rents", "Gifts", "Wages", "Power", "Repairs"}) {
    y -= 18;
    page.Text(50, y - 0.9, name).Row(y, {{200, "3,120"}, {280, "2,480"}});
    said += "\n*" + name + " | 3,120 | 2,480";
  }
  EXPECT_EQ(page.Tables(), Tables{said});
}

// The years stand above the first group and hold for the second as well: Expenses in the middle of
// the rows must not begin a new table.
TEST(TableHeads, YearsHeadTheGroupsOfOneTable) {
  PageContent page;
  page.Line(50, 695, 350, 695).Row(700, {{200, "2026"}, {280, "2025"}}, "F2");
  std::string said = "* | *2026 | *2025";
  double y = 700;
  for (const std::string name : {"Income", "Sales", "Rents", "Gifts", "Expenses", "Wages", "Power", "Repairs"}) {
    const bool isGroup = name == "Income" || name == "Expenses";
    y -= 18;
    // A group is bold and begins at 50, its rows at 60. Every line has the same rule 5 units below
    // it, so the rules do not tell groups from rows.
    page.Line(50, y - 5, 350, y - 5).Text(isGroup ? 50 : 60, y, name, isGroup ? "F2" : "F1");
    // The values of the first year are bold and those of the second are not, so a bold cell within
    // a row does not make that row a head.
    if (!isGroup) page.Text(200, y, "3,120", "F2").Text(280, y, "2,480");
    said += isGroup ? "\n" + name + " |  | " : "\n*" + name + " | 3,120 | 2,480";
  }
  EXPECT_EQ(page.Tables(), Tables{said});
}

// Two rows of names with values stand 26 units above a table whose rows are 18 apart. However the
// table below is drawn, the upper rows make a table of their own and head nothing in the lower
// one.
TEST(TableHeads, NamesWithTheirValuesAboveATableHeadNothing) {
  enum class Rows { kRuled, kTinted, kStriped, kPlain };
  for (const Rows rows : {Rows::kRuled, Rows::kTinted, Rows::kStriped, Rows::kPlain}) {
    PageContent page;
    for (int row = 0; row < 5; ++row) {
      const double y = 650 - 18 * row;
      // kTinted fills the head alone, kStriped the second and the fourth row. The fills come
      // before the texts, which they would otherwise cover.
      const bool isTinted = rows == Rows::kTinted ? row == 0 : rows == Rows::kStriped && row % 2 > 0;
      if (isTinted) page.Add(".8 g 50 " + std::to_string(y - 5) + " 340 18 re f 0 g");
      if (rows == Rows::kRuled) page.Line(50, y - 5, 390, y - 5);
    }
    page.Row(690, {{50, "Number:"}, {110, "2026-81"}, {190, "Date:"}, {260, "04.05.2026"}});
    page.Row(676, {{50, "Project:"}, {110, "10 442"}, {190, "Delivered:"}, {260, "30.04.2026"}});
    page.Row(650, {{55, "Work"}, {170, "Notes"}, {340, "Euros"}}, "F2");
    page.Row(632, {{55, "Oak shelf"}, {170, "oiled"}, {340, "559.50"}});
    page.Row(614, {{55, "Table lamp"}, {170, "with bulb"}, {340, "213.00"}});
    page.Row(596, {{55, "Garden hose"}, {170, "25 m"}, {340, "689.00"}});
    page.Row(578, {{55, "Delivery"}, {170, "to the kerb"}, {340, "37.00"}});
    Tables tables = page.Tables();
    // Sorting makes the comparison independent of the order in which the two tables are found.
    std::ranges::sort(tables);
    EXPECT_EQ(tables, (Tables{"*Number: | 2026-81 | *Date: | 04.05.2026\n*Project: | 10 442 | *Delivered: | 30.04.2026",
                              "*Work | *Notes | *Euros\n*Oak shelf | oiled | 559.50\n*Table lamp | with bulb | 213.00\n"
                              "*Garden hose | 25 m | 689.00\n*Delivery | to the kerb | 37.00"}));
  }
}

// Here the pairs above are no table at all: the one table expected begins with the heads.
TEST(TableHeads, NamesRightAboveATableHaveNothingToDoWithItsHead) {
  // The last column says nothing in numbers, the first row not even that, and one heading is wrapped.
  PageContent page;
  page.Row(690, {{50, "Name"}, {110, "Ada Miller"}}).Row(676, {{50, "Code"}, {110, "1257L"}});
  // The upper line of the wrapped heading, at 658, lies between the pair at 676 and the other
  // heads at 646. It must be joined to "the week" below it, and the pairs must not be taken for
  // still higher lines of the head.
  page.Text(300, 658, "Hours in", "F2")
      .Row(646, {{50, "Day"}, {170, "Start"}, {300, "the week"}, {400, "Remark"}}, "F2");
  // Monday has no remark, so its row ends with a bar and an empty field.
  page.Row(630, {{50, "Monday"}, {170, "08:30"}, {300, "7:45"}});
  page.Row(614, {{50, "Friday"}, {170, "09:15"}, {300, "15:15"}, {400, "On site"}});
  EXPECT_EQ(page.Tables(), Tables{"*Day | *Start | *Hours in the week | *Remark\n*Monday | 08:30 | 7:45 | \n"
                                  "*Friday | 09:15 | 15:15 | On site"});
}

// A name above numbers looks like a heading above its column. The words on the left show that it
// is not: Employee asks for it just as Number asks for 7895. The second page has no word among its
// values, but five digits after a letter.
TEST(TableHeads, ANameAboveNumbersIsAValueLikeThem) {
  PageContent page;
  page.Row(690, {{50, "Employee"}, {150, "Ada Miller"}}).Row(676, {{50, "Number"}, {150, "7895"}});
  page.Row(662, {{50, "Tax code"}, {150, "1257L"}});
  EXPECT_EQ(page.Tables(), Tables{"*Employee | Ada Miller\n*Number | 7895\n*Tax code | 1257L"});
  PageContent invoice;
  invoice.Row(690, {{50, "Invoice no."}, {150, "2024-7810"}}).Row(676, {{50, "Date"}, {150, "12.05.2024"}});
  invoice.Row(662, {{50, "Customer no."}, {150, "K53529"}}).Row(648, {{50, "Due date"}, {150, "18.11.2024"}});
  EXPECT_EQ(invoice.Tables(),
            Tables{"*Invoice no. | 2024-7810\n*Date | 12.05.2024\n*Customer no. | K53529\n*Due date | 18.11.2024"});
}

// The sentence at 656 stands between the pairs and the table and belongs to neither. It must not
// link them into one table, whether the heads are bold or not.
TEST(TableHeads, ASentenceMayStandBetweenNamesWithTheirValuesAndATable) {
  for (const bool isBold : {true, false}) {
    PageContent page;
    page.Row(690, {{50, "Number:"}, {110, "2026-81"}, {190, "Contact:"}, {260, "Ada Miller"}});
    page.Row(676, {{50, "Project:"}, {110, "Ada Miller"}, {190, "Delivered:"}, {260, "30.04.2026"}});
    // The ground is dark, so the colour is set to white for the heads. The next line sets it back
    // to black, without which the rows would be white on white.
    page.Text(50, 656, "We charge as follows.").Add(".2 g 50 629 340 18 re f 1 g");
    page.Row(634, {{55, "Work"}, {200, "Euros"}}, isBold ? "F2" : "F1").Add("0 g");
    page.Row(616, {{55, "Oak shelf"}, {200, "559.50"}}).Row(598, {{55, "Table lamp"}, {200, "213.00"}});
    EXPECT_EQ(page.Tables(),
              (Tables{"*Number: | 2026-81 | *Contact: | Ada Miller\n*Project: | Ada Miller | *Delivered: | 30.04.2026",
                      "*Work | *Euros\n*Oak shelf | 559.50\n*Table lamp | 213.00"}));
  }
}

// The numbers 1 to 4 share one drawn cell from 120 to 290, without uprights between them. As
// numbers stand below each other at four places, the cell is divided into four columns.
TEST(TableHeads, NumbersBelowEachOtherHaveColumnsOfTheirOwn) {
  PageContent page;
  for (const double y : {700, 680, 660, 640}) page.Line(50, y, 350, y);
  for (const double x : {50, 120, 290, 350}) page.Line(x, 640, x, 700);
  page.Row(685, {{55, "Task"}, {130, "1"}, {170, "2"}, {210, "3"}, {250, "4"}, {300, "Sum"}});
  // 10 and 12 begin 3 units left of the head above them and 8 and 6 at the same x, so a column is
  // found by overlap and not by equal beginnings. Reached has no points yet and keeps five empty
  // fields.
  page.Row(665, {{55, "Points"}, {127, "10"}, {170, "8"}, {207, "12"}, {250, "6"}, {300, "36"}})
      .Text(55, 645, "Reached");
  EXPECT_EQ(page.Tables(),
            Tables{"*Task | *1 | *2 | *3 | *4 | *Sum\nPoints | 10 | 8 | 12 | 6 | 36\nReached |  |  |  |  | "});
}

// Subtotal, Tax and Total stand far right of the notes, at 340 to 360, with different beginnings
// and close to the sums. They must not open a fifth column; they go into that of the notes, whose
// own texts begin at 200.
TEST(TableHeads, TheNameOfASumHasNoColumnOfItsOwn) {
  PageContent page;
  page.Row(700, {{50, "No."}, {90, "Work"}, {200, "Notes"}, {420, "Euros"}}, "F2");
  std::string said = "*No. | *Work | *Notes | *Euros";
  const std::array<const char*, 4> works = {"Oak shelf", "Table lamp", "Garden hose", "Delivery"};
  for (int i = 0; i < 4; ++i) {
    const std::string number = std::to_string(i + 1);
    page.Row(684 - 16 * i, {{50, number}, {90, works[i]}, {200, "as told"}, {420, number + "0.00"}});
    // The running number gets no star; the name of the work beside it heads the row.
    said += "\n" + number + " | *" + works[i] + " | as told | " + number + "0.00";
  }
  // The sums go on at the distance of the rows, 16 units after the last one at 636, so no gap
  // marks the end of the items.
  page.Row(620, {{340, "Subtotal"}, {414, "100.00"}}, "F2").Row(604, {{360, "Tax"}, {420, "20.00"}}, "F2");
  page.Row(588, {{355, "Total"}, {414, "120.00"}}, "F2");
  EXPECT_EQ(page.Tables(), Tables{said + "\n |  | Subtotal | 100.00\n |  | Tax | 20.00\n |  | Total | 120.00"});
}

// One ground from 270 to 330 lies behind the second year and all its values. It marks a column and
// not a table of its own, so both years stand in one table with the names.
TEST(TableHeads, TheYearBesideATintedOneHasItsOwnColumn) {
  PageContent page;
  page.Add("0.9 g 270 610 60 90 re f 0 g").Row(687, {{225, "2020"}, {285, "2021"}});
  page.Row(669, {{50, "Sales"}, {211, "$ 4,100"}, {280, "$ 5,300"}}).Text(50, 651, "Other income, without tax");
  // The name takes three baselines' height: its lines are at 638 and 626 and its values halfway
  // between, at 632. The rules at 646 and 622 enclose them all as one row.
  page.Text(50, 638, "Shares, as measured at").Row(632, {{219, "(210)"}, {291, "74"}}).Text(50, 626, "market price");
  page.Row(614, {{50, "Total"}, {219, "3,890"}, {288, "5,374"}});
  // Each rule is drawn in two pieces that meet at 270, the edge of the ground, which must not part
  // the table there either.
  for (const double y : {700, 682, 664, 646, 622, 610}) page.Line(50, y, 270, y).Line(270, y, 330, y);
  EXPECT_EQ(page.Tables(), Tables{"* | *2020 | *2021\n*Sales | $ 4,100 | $ 5,300\nOther income, without tax |  | \n"
                                  "*Shares, as measured at market price | (210) | 74\n*Total | 3,890 | 5,374"});
}

// Wick and Area are placed at 108, across the names at 50 and the values at 125, and each becomes
// one cell over both columns. The first heads the table and has a star; Area, within the table,
// names a group and has none.
TEST(TableHeads, HeadingsInTheMiddleStandOverAllColumns) {
  // As in the info box of an encyclopedia.
  PageContent page;
  // The light ground and the outline enclose the whole box, and the darker band from 650 to 666
  // lies behind Area alone.
  page.Add("0.97 g 45 600 150 112 re f 0.8 g 45 650 150 16 re f 0 g 45 600 150 112 re S").Text(108, 700, "Wick", "F2");
  page.Row(686, {{50, "Country"}}, "F2").Text(125, 686, "Eastmark").Text(50, 672, "County", "F2");
  page.Text(125, 672, "Fenshire").Text(108, 654, "Area", "F2").Text(50, 638, "Total", "F2").Text(125, 638, "41 ha");
  page.Text(50, 624, "Water", "F2")
      .Text(125, 624, "3 ha")
      .Text(50, 610, "Website", "F2")
      .Text(125, 610, "wick.example");
  EXPECT_EQ(page.Tables(), Tables{"*Wick [1x2]\n*Country | Eastmark\n*County | Fenshire\nArea [1x2]\n*Total | 41 ha\n"
                                  "*Water | 3 ha\n*Website | wick.example"});
}

// The heads Share, Adults and All are a single text operation, so they have to be cut apart at the
// wide gaps to match the three columns of numbers.
TEST(TableHeads, HeadsMayBeWrittenInOneGo) {
  // From one to the next with blanks that the fonts of others make as wide.
  PageContent page;
  // In a TJ array a number moves the next text by thousandths of the font size, and a negative one
  // moves it to the right: -3000 at size 10 makes a gap of 30 units.
  page.Text(50, 686, "Age").Add("BT /F1 10 Tf 125 686 Td [(Share )-3000(Adults )-3000(All)]TJ ET");
  std::string rows;
  for (int i = 1; i < 8; ++i) {
    const std::string number = std::to_string(i);
    page.Row(686 - 14 * i,
             {{50, "Group " + number}, {130, "0.0" + number}, {190, "0.1" + number}, {245, "1" + number}});
    rows += "\n*Group " + number + " | 0.0" + number + " | 0.1" + number + " | 1" + number;
  }
  const FloatRect frame = {40, 580, 300, 712};
  EXPECT_EQ(page.Tables(&frame), Tables{"*Age | *Share | *Adults | *All" + rows});
}

// The highest rules are at 700, below the heads, so nothing is drawn above these. They must be
// found there, while the title at 740 stays out.
TEST(TableHeads, HeadsStandAboveTheFirstRule) {
  // Each cell has a rule below it, and the heads stand in several lines.
  PageContent page;
  page.Text(50, 740, "Table 1. People by region");
  // The two lines at 716 and 704 are one heading, and the other heads stand halfway between them
  // at 710.
  page.Text(255, 716, "Men and").Row(710, {{55, "Region"}, {155, "Women"}}).Text(255, 704, "children");
  for (double y : {700, 680, 660})
    for (double x : {50, 150, 250}) page.Line(x, y, x + 100, y);
  page.Row(686, {{55, "North"}, {155, "12"}, {255, "13"}}).Row(666, {{55, "South"}, {155, "14"}, {255, "15"}});
  EXPECT_EQ(page.Tables(), Tables{"*Region | *Women | *Men and children\n*North | 12 | 13\n*South | 14 | 15"});
}

// The numbers stand to the right: 150 below a heading that begins at 130, and 232.5 below one that
// begins at 200. Each heading must take both of its lines and its numbers into one column.
TEST(TableHeads, AHeadingOfTwoLinesIsWiderThanTheNumbersBelowIt) {
  PageContent page;
  page.Row(700, {{50, "Time"}, {130, "Failed"}, {200, "Number"}}, "F2").Row(688, {{130, "later"}, {206, "Left"}}, "F2");
  std::string rows;
  for (int i = 0; i < 9; ++i) {
    const std::string time = std::to_string(29 + i) + ".5";
    // The first column counts from 29.5 to 37.5, the second from 0 up to 8 and the third from 9
    // down to 1.
    page.Row(670 - 15 * i, {{50, time}, {150, std::to_string(i)}, {232.5, std::to_string(9 - i)}});
    rows += "\n*" + time + " | " + std::to_string(i) + " | " + std::to_string(9 - i);
  }
  EXPECT_EQ(page.Tables(), Tables{"*Time | *Failed later | *Number Left" + rows});
}

// Heads, group and rows are all 26 units apart, from 740 down to 636, so a wide gap below the
// heads must not cut them off.
TEST(TableHeads, HeadsStandAsFarFromTheRowsAsTheseFromEachOther) {
  PageContent page;
  page.Row(740, {{55, "Article"}, {155, "Number"}, {255, "Price"}}, "F2").Text(55, 714, "Cleaning", "F2");
  const std::vector<std::string> names = {"Shirt", "Coat", "Blanket"};
  for (int i = 0; i < 3; ++i) {
    const double y = 688 - 26 * i;
    for (double x : {50, 150, 250})
      if (i != 1) page.Add("0.8 g " + std::to_string(x) + " " + std::to_string(y - 9) + " 100 26 re f 0 g");
    page.Row(y, {{55, names[i]}, {155, "884" + std::to_string(i)}, {255, "8.90"}});
  }
  EXPECT_EQ(page.Tables(), Tables{"*Article | *Number | *Price\nCleaning |  | \n*Shirt | 8840 | 8.90\n"
                                  "*Coat | 8841 | 8.90\n*Blanket | 8842 | 8.90"});
}

// Every case is drawn as a full grid in one font, so neither rules nor bold text help and just the
// words can tell. They have to show whether the first row heads the columns, which column heads
// the rows, and whether an empty cell belongs to the name above it.
TEST(TableHeads, WhatRowsAndColumnsSayTellsWhichOfThemAreHeads) {
  struct Case {
    std::vector<std::vector<std::string>> rows;
    std::string table;
  };
  // Some cases differ in little. With running numbers beside names, the names get the stars
  // (Rovers, Cover); where just measures follow, the count does. An empty first cell is joined to
  // the name above where the row goes on with it, as Friday with its second hours, but stays empty
  // beside Total or Subtotal.
  const Case cases[] = {
      {{{"Name", "Sea Breeze"}, {"Built", "1987"}, {"Length", "9.80 m"}, {"Port", "Marstal"}, {"Owner", "Ann Hill"}},
       "*Name | Sea Breeze\n*Built | 1987\n*Length | 9.80 m\n*Port | Marstal\n*Owner | Ann Hill"},
      {{{"Holder", "Ann Hill"}, {"Number", "12-345-678"}, {"Begins", "01.07.2026"}, {"Premium", "214.02 EUR"}},
       "*Holder | Ann Hill\n*Number | 12-345-678\n*Begins | 01.07.2026\n*Premium | 214.02 EUR"},
      {{{"Feature", "Value"}, {"Height", "120 cm"}, {"Width", "80 cm"}, {"Colour", "white"}, {"Material", "wood"}},
       "*Feature | *Value\n*Height | 120 cm\n*Width | 80 cm\n*Colour | white\n*Material | wood"},
      {{{"Holder", "Ann Hill", "Premium", "214.02 EUR"}, {"Begins", "01.07.2026", "Place", "Mill Lane"}},
       "*Holder | Ann Hill | *Premium | 214.02 EUR\n*Begins | 01.07.2026 | *Place | Mill Lane"},
      {{{"Monday", "19:30", "Choir"}, {"Friday", "10:00", "Coffee"}, {"Sunday", "9:30", "Walk"}},
       "*Monday | 19:30 | Choir\n*Friday | 10:00 | Coffee\n*Sunday | 9:30 | Walk"},
      {{{"Size", "85 cm", "Depth"}, {"Water", "44 l", "Used"}, {"Use", "49 kWh", "A year"}},
       "*Size | 85 cm | Depth\n*Water | 44 l | Used\n*Use | 49 kWh | A year"},
      {{{"Pl.", "Team", "Won"}, {"1", "Rovers", "14"}, {"2", "Town", "12"}},
       "*Pl. | *Team | *Won\n1 | *Rovers | 14\n2 | *Town | 12"},
      {{{"Part", "Name", "Pieces"}, {"1", "Cover", "1"}, {"2", "Hinge", "4"}, {"4", "Spring", "2"}, {"5", "Seal", "1"}},
       "*Part | *Name | *Pieces\n1 | *Cover | 1\n2 | *Hinge | 4\n4 | *Spring | 2\n5 | *Seal | 1"},
      {{{"Count", "Rest", "Time"}, {"1", "3.1 x 10-3", "9.97"}, {"2", "5.8 x 10-4", "10.07"}},
       "*Count | *Rest | *Time\n*1 | 3.1 x 10-3 | 9.97\n*2 | 5.8 x 10-4 | 10.07"},
      {{{"Stop", "Time"},
        {"Fenby", "dep. 9:12"},
        {"Orrin", "arr. 9:40"},
        {"Orrin", "dep. 9:55"},
        {"Mill", "arr. 10:20"}},
       "*Stop | *Time\n*Fenby | dep. 9:12\n*Orrin | arr. 9:40\n*Orrin | dep. 9:55\n*Mill | arr. 10:20"},
      {{{"Year", "1", "2", "3", "4", "5"}, {"2025", "a", "b", "a", "c", "a"}, {"2026", "b", "b", "c", "c", "a"}},
       "*Year | *1 | *2 | *3 | *4 | *5\n*2025 | a | b | a | c | a\n*2026 | b | b | c | c | a"},
      {{{"Region", "Shop", "Sales"},
        {"North", "Aldby", "4"},
        {"", "Brack", "2"},
        {"South", "Orrin", "6"},
        {"", "Ely", "3"}},
       "*Region | *Shop | *Sales\n*North [2x1] | *Aldby | 4\n*Brack | 2\n*South [2x1] | *Orrin | 6\n*Ely | 3"},
      {{{"Bugs", "See the list."}, {"Editor", "Open a file."}, {"Reboot", "Start anew."}},
       "*Bugs | See the list.\n*Editor | Open a file.\n*Reboot | Start anew."},
      {{{"Plan", "Basic", "Club"}, {"Sauna", "no", "yes"}, {"Towels", "yes", "yes"}, {"", "9.00", "18.00"}},
       "*Plan | *Basic | *Club\n*Sauna | no | yes\n*Towels | yes | yes\n | 9.00 | 18.00"},
      {{{"Name", "Work", "Euros"}, {"Ann", "Cook", "200"}, {"Ben", "Driver", "310"}, {"", "Total", "510"}},
       "*Name | *Work | *Euros\n*Ann | Cook | 200\n*Ben | Driver | 310\n | Total | 510"},
      {{{"Work", "Notes", "Euros"},
        {"Shelf", "oiled", "40.00"},
        {"Travel", "by train", "10.00"},
        {"", "Subtotal", "50.00"},
        {"", "Tax", "10.00"},
        {"", "Total", "60.00"}},
       "*Work | *Notes | *Euros\n*Shelf | oiled | 40.00\n*Travel | by train | 10.00\n | Subtotal | 50.00\n"
       " | Tax | 10.00\n | Total | 60.00"},
      {{{"Day", "From", "To"}, {"Monday", "9:00", "12:00"}, {"Friday", "9:00", "12:00"}, {"", "14:00", "16:00"}},
       "*Day | *From | *To\n*Monday | 9:00 | 12:00\n*Friday [2x1] | 9:00 | 12:00\n14:00 | 16:00"},
      {{{"Amount", "Tax", "Paid by"}, {"1,829.69", "0.40", "card"}, {"-12.50", "9.15", "cash"}},
       "*Amount | *Tax | *Paid by\n1,829.69 | 0.40 | card\n-12.50 | 9.15 | cash"},
      {{{"Volts", "Watts"}, {"4.75", "9.5"}, {"29.8", "59.6"}, {"7.1", "14.2"}},
       "*Volts | *Watts\n4.75 | 9.5\n29.8 | 59.6\n7.1 | 14.2"},
      {{{"Hour", "Monday", "Friday"}, {"1", "Maths", "Art"}, {"2", "Art", "Music"}},
       "*Hour | *Monday | *Friday\n*1 | Maths | Art\n*2 | Art | Music"},
      {{{"Sample", "Mass", "Size"}, {"", "kg", "mm"}, {"First", "1.2", "310"}, {"Second", "0.9", "295"}},
       "*Sample | *Mass | *Size\n* | *kg | *mm\n*First | 1.2 | 310\n*Second | 0.9 | 295"}};
  for (const Case& one : cases) {
    PageContent page;
    // The size of the grid follows from the first row and the number of rows, so no row may be
    // longer than the first. Five rows of two cells give a right edge of 210 and a bottom of 600.
    const double right = 50 + 80.0 * one.rows.front().size();
    const double bottom = 700 - 20.0 * one.rows.size();
    for (double x = 50; x <= right; x += 80) page.Line(x, bottom, x, 700);
    for (double y = bottom; y <= 700; y += 20) page.Line(50, y, right, y);
    for (size_t row = 0; row < one.rows.size(); ++row)
      for (size_t column = 0; column < one.rows[row].size(); ++column)
        page.Text(55 + 80.0 * column, 685 - 20.0 * row, one.rows[row][column]);
    EXPECT_EQ(page.Tables(), Tables{one.table});
  }
}

// The rule at 701 begins at 170, so the first column has one drawn cell from 716 to 686 that holds
// both the empty corner and the first name, at 690. The name must stay in the row of its numbers,
// with an empty head above it.
TEST(TableHeads, NoRuleNeedsToPartTheFirstNameFromTheEmptyPlaceBesideTheHeads) {
  PageContent page;
  for (const double x : {50, 170, 230, 290}) page.Line(x, 656, x, 716);
  page.Line(50, 716, 290, 716).Line(170, 701, 290, 701);
  for (const double y : {686, 671, 656}) page.Line(50, y, 290, y);
  page.Row(705, {{180, "2020"}, {240, "2021"}});
  for (const double y : {690, 675, 660}) page.Row(y, {{55, "Net profit"}, {180, "233,512"}, {240, "201,683"}});
  // The three rows are alike, and their names are expected without a star.
  const std::string row = "\nNet profit | 233,512 | 201,683";
  EXPECT_EQ(page.Tables(), Tables{"* | *2020 | *2021" + row + row + row});
}

// The rows consist of names alone, as in a form to be filled in. The columns are known just from
// the heads, and where none of these stands above the names, the first head is empty.
TEST(TableHeads, NamesBesideAllHeadsHaveNoneOfThem) {
  const std::vector<std::string> jobs = {"Opening the shop", "Serving tea", "Washing up", "Locking"};
  const struct {
    std::vector<std::pair<double, std::string>> heads;
    std::vector<std::string> names;
    std::string read;
  } cases[] = {
      {{{140, "Mon"}, {180, "Tue"}, {220, "Wed"}}, jobs, "* | *Mon | *Tue | *Wed"},
      {{{140, "Yes"}, {164, "No"}, {184, "Perhaps"}}, jobs, "* | *Yes | *No | *Perhaps"},
      {{{50, "Job"}, {140, "Mon"}, {180, "Tue"}}, jobs, "*Job | *Mon | *Tue"},
      {{{80, "Job"}, {140, "Mon"}, {180, "Tue"}}, {"Tea", "Lock"}, "*Job | *Mon | *Tue"},
  };
  // The cases are taken by value because table grows below; a reference to the const array could
  // not be changed.
  for (auto [heads, names, table] : cases) {
    PageContent page;
    page.Row(705, heads, "F2").Line(45, 700, 240, 700);
    // A row has one empty field for each head but that of the names: three where the first head is
    // empty, two where it is Job.
    const std::string empty = table.find("* |") == 0 ? " |  |  | " : " |  | ";
    // In the last case Job begins at 80, 30 units right of the names at 50, and still heads them.
    for (double y = 688; const std::string& name : names) {
      page.Text(50, y, name);
      table += "\n" + name + empty;
      y -= 12;
    }
    const FloatRect frame = {40, 600, 400, 720};
    EXPECT_EQ(page.Tables(&frame), Tables{table});
  }
}

// A printed sheet may show letters above its columns and numbers beside its rows. Both pages have
// the same texts at the same places; they differ in when these are painted.
TEST(TableHeads, LettersAndNumbersAroundASheetHeadNothing) {
  for (const bool arePartOfIt : {false, true}) {
    PageContent page;
    for (const double x : {50, 70, 170, 270}) page.Line(x, 620, x, 700);
    for (double y = 620; y <= 700; y += 20) page.Line(50, y, 270, y);
    // As part of the table the letters come first and each number right before its row; they are
    // then read as cells like the others.
    if (arePartOfIt) page.Row(685, {{115, "A"}, {215, "B"}});
    for (int row = 0; row < 3; ++row) {
      const double y = 665 - 20 * row;
      if (arePartOfIt) page.Text(56, y, std::to_string(row + 1));
      page.Row(y, {{75, row ? "Room " + std::to_string(4 * row) : "Room"}, {175, row ? "free" : "State"}});
    }
    // Here letters and numbers are painted after all the cells, as an addition around the sheet.
    // They are left out, and Room and State become the heads.
    if (!arePartOfIt) page.Row(685, {{115, "A"}, {215, "B"}}).Text(56, 665, "1").Text(56, 645, "2").Text(56, 625, "3");
    EXPECT_EQ(page.Tables(),
              Tables{arePartOfIt ? "* | *A | *B\n1 | *Room | State\n2 | *Room 4 | free\n3 | *Room 8 | free"
                                 : "*Room | *State\n*Room 4 | free\n*Room 8 | free"});
  }
}

// The first table has heads at even gaps of 40 units in the plain font, the second has the numbers
// 36 and 38 as bold heads above other numbers. From 676 to 500 there is nothing, so they are two
// tables.
TEST(TableHeads, HeadsMayHaveEvenGapsOrBeNumbers) {
  PageContent page;
  page.Row(700, {{50, "ABC"}, {90, "BCA"}, {130, "CAB"}, {170, "ACB"}});
  page.Row(688, {{50, "12"}, {90, "13"}, {130, "9"}, {170, "15"}})
      .Row(676, {{50, "7"}, {90, "8"}, {130, "6"}, {170, "5"}});
  page.Row(500, {{50, "Size"}, {120, "36"}, {170, "38"}}, "F2").Row(485, {{50, "Chest"}, {120, "84"}, {170, "88"}});
  page.Row(470, {{50, "Hips"}, {120, "92"}, {170, "96"}});
  EXPECT_EQ(page.Tables(), (Tables{"*ABC | *BCA | *CAB | *ACB\n*12 | 13 | 9 | 15\n*7 | 8 | 6 | 5",
                                   "*Size | *36 | *38\n*Chest | 84 | 88\n*Hips | 92 | 96"}));
}

// Each of the four rows has a rule 10 units below it and all cells are words in one font. What
// sets off the first row is the width of its rule, 2 against 0.4.
TEST(TableHeads, TheWidestRuleStandsBelowTheHead) {
  PageContent page;
  const std::vector<std::vector<std::string>> rows = {{"Task", "Who", "Until"},
                                                      {"Hall", "Anna", "Friday"},
                                                      {"Flyers", "Jonas", "Sunday"},
                                                      {"Drinks", "Maria", "Monday"}};
  for (int i = 0; i < 4; ++i) {
    const double y = 700 - 25 * i;
    page.Row(y, {{50, rows[i][0]}, {150, rows[i][1]}, {250, rows[i][2]}});
    // The width is part of the graphics state and holds for what is drawn afterwards, so it has to
    // be set before the line.
    page.Add(i == 0 ? "2 w" : ".4 w").Line(50, y - 10, 350, y - 10);
  }
  EXPECT_EQ(page.Tables(), Tables{"*Task | *Who | *Until\n*Hall | Anna | Friday\n*Flyers | Jonas | Sunday\n"
                                  "*Drinks | Maria | Monday"});
}

// Price begins at the same x as Here, and Post as Days, so their places alone would make them
// first lines of these headings. That Away and Cost have nothing above them shows that the upper
// words span two columns each.
TEST(TableHeads, HeadingsOverSeveralColumnsNeedNoRule) {
  PageContent page;
  page.Row(700, {{50, "Goods"}, {150, "Price"}, {300, "Post"}}, "F2");
  page.Row(680, {{150, "Here"}, {210, "Away"}, {300, "Days"}, {390, "Cost"}}, "F2");
  page.Row(660, {{50, "Lamp"}, {150, "19.00"}, {210, "24.00"}, {300, "2"}, {390, "4.00"}});
  page.Row(640, {{50, "Chair"}, {150, "49.00"}, {210, "55.00"}, {300, "5"}, {390, "9.00"}});
  EXPECT_EQ(page.Tables(), Tables{"*Goods [2x1] | *Price [1x2] | *Post [1x2]\n*Here | *Away | *Days | *Cost\n"
                                  "*Lamp | 19.00 | 24.00 | 2 | 4.00\n*Chair | 49.00 | 55.00 | 5 | 9.00"});
}

// Just one heading spans several columns here: two on the first page, three on the second. The
// heads of the first two columns may stand level with it, halfway or level with the lower line and
// are [2x1] each time.
TEST(TableHeads, TheOnlyHeadingOverSeveralColumnsStandsAboveThemWhereverTheOthersDo) {
  for (const double others : {712, 704, 696}) {
    PageContent prices;
    prices.Row(others, {{52, "No."}, {106, "Plant"}}, "F2").Text(315, 712, "Price", "F2");
    prices.Row(696, {{300, "Each"}, {330, "Members"}}, "F2");
    PageContent years;
    // Sold begins at 349, exactly above 2023, but must span all three years and not be joined to
    // the one below it.
    years.Row(others, {{52, "No."}, {106, "Plant"}}, "F2").Text(349, 712, "Sold", "F2");
    years.Row(696, {{300, "2022"}, {349, "2023"}, {398, "2024"}}, "F2");
    std::string priced, sold;
    double y = 680;
    for (const std::string plant : {"Hazel", "Thyme", "Rose"}) {
      // The numbers are taken from y and so differ from row to row: 680, 664 and 648.
      const std::string number = std::to_string(int(y));
      prices.Row(y, {{50, number}, {100, plant}, {300, "31.50"}, {345, "21.00"}});
      years.Row(y, {{50, number}, {100, plant}, {300, "31.5"}, {349, "21.0"}, {398, "12.5"}});
      priced += "\n*" + number + " | " + plant + " | 31.50 | 21.00";
      sold += "\n*" + number + " | " + plant + " | 31.5 | 21.0 | 12.5";
      y -= 16;
    }
    EXPECT_EQ(prices.Tables(), Tables{"*No. [2x1] | *Plant [2x1] | *Price [1x2]\n*Each | *Members" + priced});
    EXPECT_EQ(years.Tables(), Tables{"*No. [2x1] | *Plant [2x1] | *Sold [1x3]\n*2022 | *2023 | *2024" + sold});
  }
}

// The head row and the row of the group are both bold and enclosed by equal rules, so they look
// alike. The first has cells of its own for 1 and 3, which head the columns.
TEST(TableHeads, HeadsMayLookLikeTheNameOfTheGroupBelowThem) {
  PageContent page;
  for (const double y : {700, 686, 672, 658, 644, 630, 616}) page.Line(50, y, 290, y);
  for (const double x : {50, 290}) page.Line(x, 616, x, 700);
  // The uprights at 170 and 230 leave out the band from 672 to 686, so Language has one cell over
  // all three columns. It is expected as [1x3] without a star.
  for (const double x : {170, 230}) page.Line(x, 616, x, 672).Line(x, 686, x, 700);
  page.Row(689, {{55, "Measure"}, {175, "1"}, {235, "3"}}, "F2").Text(55, 675, "Language", "F2");
  page.Row(661, {{55, "Colours"}, {175, "0.16"}, {235, "7"}}).Row(647, {{55, "Letters"}, {175, "5"}, {235, "4"}});
  page.Row(633, {{55, "Words"}, {175, "8"}, {235, "6"}}).Row(619, {{55, "Sounds"}, {175, "2"}, {235, "9"}});
  EXPECT_EQ(page.Tables(), Tables{"*Measure | *1 | *3\nLanguage [1x3]\n*Colours | 0.16 | 7\n*Letters | 5 | 4\n"
                                  "*Words | 8 | 6\n*Sounds | 2 | 9"});
}

// The printed grid begins with a row that holds just a title, followed by an empty one. Both are
// left out, although they are drawn like the rest, and the table begins with Day.
TEST(TableHeads, ATitleInThePrintedGridIsNoHead) {
  PageContent page;
  for (double y : {720, 700, 680, 660, 640, 620}) page.Line(50, y, 350, y);
  for (double x : {50, 150, 250, 350}) page.Line(x, 620, x, 720);
  page.Text(55, 705, "Hours").Row(665, {{55, "Day"}, {155, "From"}, {255, "Until"}});
  page.Row(645, {{55, "Monday"}, {155, "9:00"}, {255, "16:00"}})
      .Row(625, {{55, "Friday"}, {155, "8:30"}, {255, "12:15"}});
  EXPECT_EQ(page.Tables(), Tables{"*Day | *From | *Until\n*Monday | 9:00 | 16:00\n*Friday | 8:30 | 12:15"});
}

// The counterpart to a title: Price stands alone on its line at 690, but in a drawn cell above two
// others, so it is a heading [1x2] and its line must be kept.
TEST(TableHeads, AHeadingOverSeveralCellsIsNoTitleInAPrintedGrid) {
  PageContent page;
  for (double y = 667; y > 570; y -= 13) page.Line(48, y, 398, y);
  // The rule at 685 from 198 to 298 and the upright that ends there cut the head between 703 and
  // 667 in this one place: a wide cell above, two narrow ones below. The other four columns have
  // no rule at 685 and are [2x1].
  page.Line(48, 703, 398, 703).Line(198, 685, 298, 685).Line(248, 576, 248, 685);
  for (double x : {48, 98, 198, 298, 348, 398}) page.Line(x, 576, x, 703);
  page.Text(190, 715, "Table 1: Trees and what they cost");
  page.Row(681, {{52, "No."}, {102, "Tree"}, {302, "Place"}, {352, "Fruit"}}, "F2").Text(236, 690, "Price", "F2");
  page.Row(672, {{202, "young"}, {252, "grown"}}, "F2");
  std::string said = "*No. [2x1] | *Tree [2x1] | *Price [1x2] | *Place [2x1] | *Fruit [2x1]\n*young | *grown";
  double y = 670;
  for (const std::string tree : {"Oak", "Ash", "Elm", "Birch", "Willow", "Maple", "Lime"}) {
    // Worked out before y is lowered in the next line, so the first tree gets 100 and the seventh
    // 106.
    const std::string number = std::to_string(100 + int(670 - y) / 13);
    page.Row(y -= 13, {{50, number}, {100, tree}, {224, "8.50"}, {272, "73.00"}, {300, "sun"}, {350, "no"}});
    said += "\n" + number + " | *" + tree + " | 8.50 | 73.00 | sun | no";
  }
  EXPECT_EQ(page.Tables(), Tables{said});
}

// The large title above the grid stays out of the table, and its presence must not lead to the
// wide cell in the last row being divided.
TEST(TableHeads, ASumOverSeveralColumnsStaysOneCellBelowATitle) {
  PageContent page;
  for (double y = 280; y <= 350; y += 14) page.Line(56, y, 567, y);
  for (double x : {56, 487, 567}) page.Line(x, 280, x, 350);
  // This upright ends at 294, one row above the bottom, so the last row has a single cell from 56
  // to 487.
  page.Line(331, 294, 331, 350).Add("BT /F2 20 Tf 56 360 Td (What it costs) Tj ET");
  std::string said = "*Item | *Who pays | *Price";
  page.Row(340, {{170, "Item"}, {383, "Who pays"}, {513, "Price"}}, "F2");
  double y = 340;
  for (const std::string item : {"Coach", "Entry", "Boat trip"}) {
    page.Row(y -= 14, {{58, item}, {333, "Parents"}, {538, "4.00"}});
    said += "\n*" + item + " | Parents | 4.00";
  }
  // After the loop y is 298, so this row is at 284, between the rules at 280 and 294.
  page.Row(y - 14, {{58, "To be paid by parents"}, {538, "7.50"}});
  EXPECT_EQ(page.Tables(), Tables{said + "\n*To be paid by parents [1x2] | 7.50"});
}

// There is no rule between the heads at 721 and the bold group at 700, and the first rule lies
// below the group. The two must not be joined: the heads stay a row of their own and Bread becomes
// the first group.
TEST(TableHeads, HeadsStandAboveTheNameOfTheFirstGroup) {
  // Each row but the head has a rule below it.
  PageContent page;
  page.Row(721, {{50, "Article"}, {200, "Size"}, {300, "Price"}}, "F2");
  double y = 700;
  for (const auto& [group, article] : {std::pair("Bread", "Rye loaf"), std::pair("Cakes", "Croissant")}) {
    page.Row(y, {{50, group}}, "F2").Line(45, y - 6, 350, y - 6);
    page.Row(y - 21, {{50, article}, {200, "250 g"}, {300, "2.80"}}).Line(45, y - 27, 350, y - 27);
    page.Row(y - 42, {{50, "Roll"}, {200, "60 g"}, {300, "0.45"}}).Line(45, y - 48, 350, y - 48);
    // A group takes three lines of 21 units, so the second begins at 637, again 21 below the row
    // before it.
    y -= 63;
  }
  EXPECT_EQ(page.Tables(),
            Tables{"*Article | *Size | *Price\nBread |  | \n*Rye loaf | 250 g | 2.80\n*Roll | 60 g | 0.45\n"
                   "Cakes |  | \n*Croissant | 250 g | 2.80\n*Roll | 60 g | 0.45"});
}

// All cells are letters or words in one font without rules. The marks A to D come again down each
// column, while the words of the first row do not, which makes that row the head.
TEST(TableHeads, HeadsStandAboveMarksThatComeAgain) {
  PageContent page;
  page.Row(700, {{50, "Name"}, {150, "English"}, {230, "History"}, {310, "Sport"}});
  page.Row(687, {{50, "Nadia"}, {150, "B"}, {230, "A"}, {310, "B"}});
  page.Row(674, {{50, "Hamish"}, {150, "B"}, {230, "C"}, {310, "D"}});
  page.Row(661, {{50, "Farida"}, {150, "D"}, {230, "A"}, {310, "B"}});
  page.Row(648, {{50, "Greta"}, {150, "D"}, {230, "C"}, {310, "D"}});
  EXPECT_EQ(page.Tables(), Tables{"*Name | *English | *History | *Sport\n*Nadia | B | A | B\n"
                                  "*Hamish | B | C | D\n*Farida | D | A | B\n*Greta | D | C | D"});
}

// The dates contain the name of a month and so are words in part. They still count as dates, which
// lets the plain word Until stand out above them as a head.
TEST(TableHeads, AWordHeadsDatesThatAreWrittenOut) {
  PageContent page;
  page.Row(700, {{50, "Task"}, {190, "Who"}, {300, "Until"}});
  page.Row(680, {{50, "Call the roofer"}, {190, "Rosa"}, {300, "8 September 2026"}});
  page.Row(660, {{50, "Buy labels"}, {190, "Stefan"}, {300, "20 July 2026"}});
  page.Row(640, {{50, "Hire the tents"}, {190, "Greta"}, {300, "14 December 2026"}});
  EXPECT_EQ(page.Tables(), Tables{"*Task | *Who | *Until\n*Call the roofer | Rosa | 8 September 2026\n"
                                  "*Buy labels | Stefan | 20 July 2026\n*Hire the tents | Greta | 14 December 2026"});
}

// Two tables that pull in opposite directions. In the first a whole sentence is the name of its
// row and gets a star; in the second the first column holds amounts such as 2,550, which name
// nothing and get none.
TEST(TableHeads, ANameMayBeASentenceAndAmountsAreNone) {
  PageContent page;
  page.Row(700, {{50, "No."}, {80, "Risk"}, {430, "Owner"}}, "F2");
  page.Row(685, {{50, "1"}, {80, "The steel frames are not delivered before the end of the holidays"}, {430, "Hill"}});
  page.Row(670, {{50, "2"}, {80, "Noise"}, {430, "Moss"}}).Row(655, {{50, "3"}, {80, "No crane"}, {430, "Reed"}});
  page.Row(500, {{50, "June"}, {150, "July"}, {250, "August"}}, "F2");
  page.Row(485, {{50, "2,550"}, {150, "890"}, {250, "560"}}).Row(470, {{50, "1,235"}, {150, "2,760"}, {250, "2,845"}});
  page.Row(455, {{50, "230"}, {150, "4,340"}, {250, "3,380"}});
  EXPECT_EQ(page.Tables(),
            (Tables{"*No. | *Risk | *Owner\n1 | *The steel frames are not delivered before the end of the holidays | "
                    "Hill\n2 | *Noise | Moss\n3 | *No crane | Reed",
                    "*June | *July | *August\n2,550 | 890 | 560\n1,235 | 2,760 | 2,845\n230 | 4,340 | 3,380"}));
}

// The first dates are written with the names of days and months and those below in digits. The
// change from words to numbers could make the upper rows look like further lines of the head; they
// are values of their column.
TEST(TableHeads, DatesInWordsHeadNoneInNumbers) {
  const struct {
    std::string font;  // of the first head
    std::array<std::string, 3> dates;
  } cases[] = {{"F2", {"Friday 20 March 2015", "20/03/2015", "20/3/2015"}},
               {"F1", {"Friday 20 March 2015", "Fri 20 Mar 2015", "20/3/2015"}}};
  for (const auto& [font, dates] : cases) {
    PageContent page;
    page.Text(50, 700, "Format", font).Text(130, 700, "Looks like");
    std::string said = "*Format | *Looks like";
    const char* names[] = {"long", "less long", "short", "older", "American"};
    for (int i = 0; i < 5; ++i) {
      // The first three dates depend on the case, the last two are the same in both.
      const std::string date = i < 3 ? dates[i] : i == 3 ? "20/3/15" : "3/20/2015";
      page.Row(686 - 12 * i, {{50, names[i]}, {130, date}});
      said += std::string("\n*") + names[i] + " | " + date;
    }
    EXPECT_EQ(page.Tables(), Tables{said});
  }
}

// The heights stand 12 units below the heads and have no name on their left, while the named rows
// begin 20 units further down. They belong to the headings, which become "Valley 940 m" and
// "Summit 2110 m".
TEST(TableHeads, ALineWithoutANameBelongsToTheHeadAboveIt) {
  PageContent page;
  page.Row(700, {{130, "Valley"}, {210, "Summit"}}, "F2").Row(688, {{130, "940 m"}, {210, "2110 m"}});
  page.Row(668, {{50, "Snow"}, {130, "35 cm"}, {210, "180 cm"}}).Row(650, {{50, "New"}, {130, "4 cm"}, {210, "20 cm"}});
  page.Row(632, {{50, "Wind"}, {130, "12 km/h"}, {210, "50 km/h"}});
  EXPECT_EQ(page.Tables(), Tables{"* | *Valley 940 m | *Summit 2110 m\n*Snow | 35 cm | 180 cm\n*New | 4 cm | 20 "
                                  "cm\n*Wind | 12 km/h | 50 km/h"});
}

// Uprights are drawn from 680 to 700 only, around the heads; the rows below have just rules
// between them. The frame of the head must not become a table by itself: its columns go on down to
// the last rule.
TEST(TableHeads, OnlyTheHeadMayHaveUprightRules) {
  PageContent page;
  for (double y : {700, 680, 660, 640})
    for (double x : {50, 150, 250}) page.Line(x, y, x + 100, y);
  for (double x : {50, 150, 250, 350}) page.Line(x, 680, x, 700);
  page.Row(685, {{55, "Tree"}, {155, "Height"}, {255, "Age"}}).Row(665, {{55, "Oak"}, {155, "21 m"}, {255, "310"}});
  page.Row(645, {{55, "Beech"}, {155, "33 m"}, {255, "140"}});
  EXPECT_EQ(page.Tables(), Tables{"*Tree | *Height | *Age\n*Oak | 21 m | 310\n*Beech | 33 m | 140"});
}

// The only rule lies below the first row of numbers and not below the heads, and Autumn is bold
// like these. The row at 687 must still count as data, since it has numbers like the one after it.
TEST(TableHeads, NumbersBelowTheHeadAreNoneOfIt) {
  PageContent page;
  page.Row(700, {{120, "Days"}, {170, "Late"}}, "F2").Text(50, 687, "Autumn", "F2").Row(687, {{120, "70"}, {170, "1"}});
  page.Line(45, 683, 220, 683).Text(50, 673, "Spring", "F2").Row(673, {{120, "65"}, {170, "2"}});
  EXPECT_EQ(page.Tables(), Tables{"* | *Days | *Late\n*Autumn | 70 | 1\n*Spring | 65 | 2"});
}

// Below the bold heads two rows have words for values and four have numbers. The rows of words are
// named like the others and so must not be taken for second and third lines of the head.
TEST(TableHeads, RowsOfWordsAboveThoseOfNumbersAreNoHeads) {
  PageContent page;
  page.Row(700, {{50, "Glasses"}, {150, "Basic"}, {250, "Best"}}, "F2");
  const std::vector<NamedRow> rows = {{"Coating", "none", "Against light"},
                                      {"Warranty", "None", "Two years"},
                                      {"Lenses", "189", "298"},
                                      {"Frame", "79", "85"},
                                      {"Case", "5", "5"},
                                      {"Sum", "273", "388"}};
  EXPECT_EQ(page.Tables(), Tables{"*Glasses | *Basic | *Best" + AddRows(&page, {50, 150, 250}, rows)});
}

// The three lines of the last heading are 15 units apart, and the two upper ones have nothing
// beside them. They are joined into "Area in square miles", although the highest rule is at 710,
// below all of them.
TEST(TableHeads, LinesOfHeadingsStandFarApartInBrowsers) {
  PageContent page;
  for (const double y : {710, 690, 670, 650})
    for (const double x : {50, 150, 250}) page.Line(x, y, x + 100, y);
  page.Text(254, 745, "Area in").Text(254, 730, "square").Row(715, {{54, "Town"}, {154, "Boats"}, {254, "miles"}});
  page.Row(695, {{54, "Tarn"}, {154, "12"}, {254, "7.5"}}).Row(675, {{54, "Selby"}, {154, "4"}, {254, "11.0"}});
  page.Row(655, {{54, "Graz"}, {154, "9"}, {254, "3.1"}});
  EXPECT_EQ(page.Tables(), Tables{"*Town | *Boats | *Area in square miles\n*Tarn | 12 | 7.5\n*Selby | 4 | 11.0\n"
                                  "*Graz | 9 | 3.1"});
}

// Each cell has a frame of its own with small gaps between neighbours. The frame of Price runs
// from 152 to 250, so its middle is 201, which lies in the gap between the lower frames, from 200
// to 202.5. Price must still span both of them.
TEST(TableHeads, AHeadingMayHaveItsMiddleBetweenTheFramesOfTwoCells) {
  PageContent page;
  // Draws the four sides of a cell from its lower left corner, its width and its height.
  const auto frame = [&page](double left, int bottom, double width, int height) {
    for (const double x : {left, left + width}) page.Line(x, bottom, x, bottom + height);
    for (const int y : {bottom, bottom + height}) page.Line(left, y, left + width, y);
  };
  frame(50, 664, 100, 34);
  frame(152, 682, 98, 16);
  page.Text(55, 677, "Tree", "F2").Text(188.5, 686, "Price", "F2");
  page.Row(668, {{157, "young"}, {207, "grown"}}, "F2").Row(650, {{55, "Oak"}, {157, "8.50"}, {207, "73.00"}});
  for (const int y : {664, 646}) {
    // In the band at 664 the first column is already covered by the tall frame of Tree, which is
    // 34 high; just the row below needs its own.
    if (y < 664) frame(50, y, 100, 16);
    frame(152, y, 48, 16);
    frame(202.5, y, 47.5, 16);
  }
  EXPECT_EQ(page.Tables(), Tables{"*Tree [2x1] | *Price [1x2]\n*young | *grown\nOak | 8.50 | 73.00"});
}

// The six columns begin at 150, 210 and so on up to 450, and each heading spans those that lie
// evenly around its middle. Morning at 193.9 spans three, at 223.9 four, and at 283.3 all six. A
// rule below the headings leaves the result as it is.
TEST(TableHeads, ShortHeadingsStandOverAllThatTheyAreInTheMiddleOf) {
  struct Case {
    std::vector<std::pair<double, std::string>> groups;
    bool hasRule;
    // Holds a piece from the middle of the head line: it starts after "[1x" of the first heading
    // and ends before the last bracket, so that the text can be put together in one place for one
    // heading or two.
    std::string said;
  };
  for (const auto& [groups, hasRule, said] :
       {Case{{{193.9, "Morning"}, {373.6, "Evening"}}, false, "3] | *Evening [1x3"},
        Case{{{193.9, "Morning"}, {373.6, "Evening"}}, true, "3] | *Evening [1x3"},
        Case{{{223.9, "Morning"}, {403.6, "Evening"}}, false, "4] | *Evening [1x2"},
        Case{{{283.3, "Morning"}}, true, "6"}}) {
    PageContent page;
    if (hasRule) page.Line(140, 708, 470, 708);
    page.Row(712, groups, "F2").Text(60, 703, "Stop", "F2").Line(40, 688, 470, 688).Line(40, 630, 470, 630);
    std::string rows = "\n*A | *B | *C | *D | *E | *F";
    for (int i = 0; i < 6; ++i) page.Text(150 + 60 * i, 694, std::string(1, static_cast<char>('A' + i)), "F2");
    double y = 676;
    for (const std::string stop : {"Harbour", "Market", "Mill"}) {
      page.Text(50, y, stop);
      rows += "\n*" + stop;
      for (int i = 0; i < 6; ++i) {
        // The minutes come from the height, and adding 10 keeps them at two digits: at y = 676 the
        // remainder is 16, so the first time is 2:26.
        const std::string time = std::to_string(i + 2) + ":" + std::to_string(int(y) % 60 + 10);
        page.Text(146 + 60 * i, y, time);
        rows += " | " + time;
      }
      y -= 18;
    }
    EXPECT_EQ(page.Tables(), Tables{"*Stop [2x1] | *Morning [1x" + said + "]" + rows});
  }
}

// The headings have one, two or four lines and all end on the same line, at 700. Each column has
// to gather its own lines from the bottom up; the upper lines, where just two columns have words,
// are no headings over groups.
TEST(TableHeads, LinesOfWrappedHeadingsEndBesideShorterOnes) {
  PageContent page;
  page.Row(730, {{175, "Weight"}, {325, "Weight"}}).Row(720, {{175, "relative"}, {325, "relative"}});
  page.Row(710, {{120, "Body"}, {175, "to"}, {270, "Body"}, {325, "to"}});
  page.Row(700, {{50, "Dose"}, {120, "(g)"}, {175, "controls"}, {270, "(g)"}, {325, "controls"}});
  page.Line(45, 695, 370, 695);
  std::string rows;
  double y = 682;
  for (const std::string dose : {"250", "500", "1,000", "2,000"}) {
    page.Row(y, {{50, dose}, {120, "5.9"}, {175, "102"}, {270, "9.0"}, {325, "98"}});
    rows += "\n" + dose + " | 5.9 | 102 | 9.0 | 98";
    y -= 12;
  }
  // The same two headings occur twice, for the second and third column and again for the fourth
  // and fifth.
  const std::string heads = " | *Body (g) | *Weight relative to controls";
  EXPECT_EQ(page.Tables(), Tables{"*Dose" + heads + heads + rows});
}

// The short rule from 96 to 159 lies below Body and above Black and Net. It marks what Body spans
// and must not be taken for the upper edge of a table, which would cut off the first line of
// heads.
TEST(TableHeads, RulesBelowTheNamesOfGroupsBeginNoTable) {
  PageContent page;
  page.Line(45, 723, 208, 723).Line(96, 698, 159, 698).Line(45, 682, 208, 682).Line(45, 616, 208, 616);
  // "needed" at 701 is the second line of Time and lies above the words at 686, so the wrapped
  // heading has to be joined before it can span both lines of heads.
  page.Row(711, {{51, "Item"}, {114, "Body"}, {180, "Time"}}).Text(169, 701, "needed");
  page.Row(686, {{97, "Black"}, {141, "Net"}});
  std::string rows;
  double y = 671;
  for (const std::string item : {"Mill", "Elm", "South", "North", "Oak"}) {
    page.Row(y, {{51, item}, {95, "63411"}, {130, "50113"}, {174, "26794"}});
    rows += "\n*" + item + " | 63411 | 50113 | 26794";
    y -= 10;
  }
  EXPECT_EQ(page.Tables(), Tables{"*Item [2x1] | *Body [1x2] | *Time needed [2x1]\n*Black | *Net" + rows});
}

// Headings of one, two and four lines are centred at the same height. The four lines are at 740,
// 728, 716 and 704, so their middle is 722, where Year and Black stand, 6 units from the lines
// beside them. All this is a single row of heads.
TEST(TableHeads, LinesOfHeadingsMayStandHalfALineApart) {
  PageContent page;
  page.Line(45, 752, 330, 752).Line(45, 698, 330, 698).Line(45, 654, 330, 654);
  page.Text(200, 740, "Weight").Row(728, {{120, "Time"}, {200, "relative"}}).Row(722, {{50, "Year"}, {290, "Black"}});
  page.Row(716, {{120, "needed"}, {200, "to"}}).Text(200, 704, "controls");
  std::string rows;
  double y = 684;
  for (const std::string year : {"2021", "2022", "2023"}) {
    page.Row(y, {{50, year}, {120, "34.2"}, {200, "2350"}, {290, "70"}});
    rows += "\n*" + year + " | 34.2 | 2350 | 70";
    y -= 12;
  }
  EXPECT_EQ(page.Tables(), Tables{"*Year | *Time needed | *Weight relative to controls | *Black" + rows});
}

// The highest rule is at 730 and begins at 150, right of the first column. The bold names of the
// groups stand above it at 735, with nothing drawn over them, and must still be taken into the
// table.
TEST(TableHeads, HeadingsOverSeveralColumnsMayBeginWithTheirRule) {
  PageContent page;
  page.Line(150, 730, 350, 730).Line(350, 730, 550, 730);
  for (const double y : {710, 690, 670, 650})
    for (const double x : {50, 150, 250, 350, 450}) page.Line(x, y, x + 100, y);
  page.Row(735, {{154, "Boats"}, {354, "Inhabitants of Tarn"}}, "F2");
  // Town at 725 lies between the two lines of heads, and no rule crosses its column above 710, so
  // it is [2x1].
  page.Text(54, 725, "Town", "F2");
  page.Row(715, {{154, "2021"}, {254, "2022"}, {354, "2021"}, {454, "2022"}}, "F2");
  page.Row(695, {{54, "Tarn"}, {154, "12"}, {254, "75"}, {354, "120"}, {454, "175"}});
  page.Row(675, {{54, "Selby"}, {154, "4"}, {254, "11"}, {354, "340"}, {454, "311"}});
  page.Row(655, {{54, "Graz"}, {154, "9"}, {254, "31"}, {354, "590"}, {454, "631"}});
  EXPECT_EQ(page.Tables(),
            Tables{"*Town [2x1] | *Boats [1x2] | *Inhabitants of Tarn [1x2]\n*2021 | *2022 | *2021 | *2022\n"
                   "*Tarn | 12 | 75 | 120 | 175\n*Selby | 4 | 11 | 340 | 311\n*Graz | 9 | 31 | 590 | 631"});
}

TEST(TableHeads, NamesOfGroupsBelowUnderlinedHeadsLeaveOneTable) {
  const std::array<std::string, 3> names = {"Rowan Park with lake", "Kale Lane", "Willow"};
  const std::array<std::string, 3> hours = {"open", "on request", "Mon to Fri"};
  // A browser puts the heads in the middle of their cells; narrow ones it fills up to the next column.
  for (const bool isWide : {false, true}) {
    const double middle = isWide ? 200 : 149.2;
    const double right = isWide ? 350 : 227.4;
    const double pitch = isWide ? 29 : 16;
    PageContent page;
    page.Row(700, {{isWide ? 85 : 50, "Station"}, {middle, "Hours"}, {EndingAt(right, "Price"), "Price"}}, "F2");
    // Each head has its own piece of the rule, with a gap of 1 unit before the next piece, so
    // there is no single line across the table.
    page.Line(48, 691, middle - 2, 691).Line(middle - 1, 691, right - 27, 691).Line(right - 26, 691, right + 1, 691);
    std::string table = "*Station | *Hours | *Price";
    double y = 700 - pitch;
    for (const std::string group : {"North", "South"}) {
      page.Text(50, y, group, "F2");
      table += "\n" + group + " |  | ";
      for (int i = 0; i < 3; ++i) {
        y -= pitch;
        const std::string price = std::to_string(14 + 20 * i) + ".50";
        page.Row(y, {{50, names[i]}, {middle, hours[i]}, {EndingAt(right, price), price}});
        table += "\n" + names[i] + " | " + hours[i] + " | " + price;
      }
      // Moves on to the line of the next group. In the narrow table North is at 684, its rows
      // follow down to 636, and South is at 620.
      y -= pitch;
    }
    EXPECT_EQ(page.Tables(), Tables{table}) << isWide;
  }
}

// The grey bands lie behind the years, Selby and Lyon, with white rows between them. The end of a
// band must not be the end of the table, and the last row belongs to it like the first.
TEST(TableHeads, TheGroundOfEveryOtherRowEndsNoTable) {
  PageContent page;
  page.Add("0.9 g");
  for (const int y : {710, 674, 638})
    for (int x = y == 710 ? 100 : 50; x < 300; x += 50)
      page.Add(std::to_string(x) + ' ' + std::to_string(y) + " 50 18 re f");
  page.Add("0 g").Text(104, 733, "Boats", "F2").Text(204, 733, "Inhabitants", "F2").Text(54, 724, "Town", "F2");
  page.Row(715, {{104, "2021"}, {154, "2022"}, {204, "2021"}, {254, "2022"}}, "F2");
  page.Row(697, {{54, "Tarn"}, {104, "12"}, {154, "75"}, {204, "120"}, {254, "175"}});
  page.Row(679, {{54, "Selby"}, {104, "4"}, {154, "11"}, {204, "340"}, {254, "311"}});
  page.Row(661, {{54, "Graz"}, {104, "9"}, {154, "31"}, {204, "590"}, {254, "631"}});
  page.Row(643, {{54, "Lyon"}, {104, "8"}, {154, "42"}, {204, "377"}, {254, "210"}});
  EXPECT_EQ(page.Tables(),
            Tables{"*Town [2x1] | *Boats [1x2] | *Inhabitants [1x2]\n*2021 | *2022 | *2021 | *2022\n"
                   "*Tarn | 12 | 75 | 120 | 175\n*Selby | 4 | 11 | 340 | 311\n*Graz | 9 | 31 | 590 | 631\n"
                   "*Lyon | 8 | 42 | 377 | 210"});
}

// The grounds from 684 to 720 lie behind the heads alone, and each holds the two lines of a
// wrapped heading, with Room halfway between them at 699. The rows have neither ground nor rules
// but belong to the same table.
TEST(TableHeads, OnlyWrappedHeadsMayHaveAGround) {
  PageContent page;
  page.Add("0.9 g 50 684 100 36 re f 150 684 100 36 re f 250 684 100 36 re f 0 g").Text(54, 699, "Room", "F2");
  page.Row(705, {{154, "Price"}, {254, "Beds"}}, "F2").Row(693, {{154, "per night"}, {254, "for guests"}}, "F2");
  page.Row(670, {{54, "Garden"}, {154, "80"}, {254, "2"}}).Row(650, {{54, "Sea view"}, {154, "120"}, {254, "3"}});
  EXPECT_EQ(page.Tables(),
            Tables{"*Room | *Price per night | *Beds for guests\n*Garden | 80 | 2\n*Sea view | 120 | 3"});
}

// All lines are 35 units apart, the head included. Without rules or grounds, a gap this wide must
// neither cut off the head nor break the table into single lines.
TEST(TableHeads, StandAsFarAboveTheirRowsAsTheseFromEachOther) {
  PageContent page;
  page.Row(700, {{50, "Deductions"}, {140, "Amount"}}, "F2").Row(665, {{50, "Income tax"}, {140, "311.20"}});
  page.Row(630, {{50, "Insurance"}, {140, "188.04"}}).Row(595, {{50, "Pension"}, {140, "115.00"}});
  EXPECT_EQ(page.Tables(),
            Tables{"*Deductions | *Amount\n*Income tax | 311.20\n*Insurance | 188.04\n*Pension | 115.00"});
}

}  // namespace
