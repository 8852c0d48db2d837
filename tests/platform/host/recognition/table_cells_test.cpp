// How the texts of a table are shared out among its cells.
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <functional>
#include <vector>

#include "platform/host/recognition/tables/chunks/table_columns.h"
#include "tests/platform/host/recognition/table_page.h"

namespace {

using test::AddRows;
using test::EndingAt;
using test::NamedRow;
using test::PageContent;
using test::Tables;

TEST(TableCells, RowsBetweenLinesMayHoldSeveralSentences) {
  PageContent page;
  page.Row(700, {{55, "Fault"}, {155, "Cause"}, {285, "Help"}, {420, "M/"}}, "F2").Text(420, 688, "D", "F2");
  page.Row(665, {{55, "It does not start."}, {155, "The door is open."}, {285, "Close the door."}, {420, "D"}});
  page.Row(640, {{55, "Dishes do not"}, {155, "The upper arms are"}, {285, "Clean the arms."}, {420, "M"}});
  page.Row(628, {{55, "get clean."}, {155, "blocked."}, {285, "Rinse the filter under"}});
  page.Row(616, {{155, "The filter is dirty."}, {285, "running water."}});
  page.Row(591, {{55, "It leaks."}, {155, "The seal is old."}, {285, "Call us."}, {420, "D"}});
  for (const double y : {679, 656, 607, 582}) page.Line(50, y, 450, y);
  EXPECT_EQ(page.Tables(),
            Tables{"*Fault | *Cause | *Help | *M/ D\n*It does not start. | The door is open. | Close the door. | D\n"
                   "*Dishes do not get clean. | The upper arms are blocked. The filter is dirty. | "
                   "Clean the arms. Rinse the filter under running water. | M\n"
                   "*It leaks. | The seal is old. | Call us. | D"});
}

TEST(TableCells, RulesEncloseCells) {
  for (const bool linesAreImages : {false, true}) {
    PageContent page(linesAreImages);
    for (double y : {700, 660, 640, 620}) page.Line(50, y, 350, y);
    page.Line(150, 680, 350, 680);
    for (double x : {50, 150, 350}) page.Line(x, 620, x, 700);
    page.Line(250, 620, 250, 680);
    page.Text(60, 685, "Country").Text(220, 685, "Turnover").Row(665, {{160, "1997"}, {260, "1998"}});
    page.Text(60, 645, "Spain", "F2").Row(645, {{160, "12"}, {260, "13"}});
    page.Text(60, 625, "Italy", "F2").Text(260, 625, "9");
    const Tables tables = {"*Country [2x1] | *Turnover [1x2]\n*1997 | *1998\n*Spain | 12 | 13\n*Italy |  | 9"};
    EXPECT_EQ(page.Tables(), tables);
    const FloatRect aroundTexts = {58, 622, 290, 696};
    EXPECT_EQ(page.Tables(&aroundTexts), tables) << "the outer rules are not in the frame";
  }
}

TEST(TableCells, TheLowerLineOfADrawnCellMayBePaintedFirst) {
  PageContent page;
  for (const double y : {700, 670, 640}) page.Line(50, y, 250, y);
  for (const double x : {50, 150, 250}) page.Line(x, 640, x, 700);
  page.Text(55, 675, "arrival").Text(55, 687, "Day of").Text(155, 687, "Room");
  page.Text(155, 645, "house").Text(155, 657, "Green").Text(55, 657, "Monday");
  EXPECT_EQ(page.Tables(), Tables{"*Day of arrival | *Room\nMonday | Green house"});
}

TEST(TableCells, FormsOnPaperHaveWideCellsAndNoHeadRow) {
  PageContent page;
  for (const double y : {720, 700, 680, 630, 580}) page.Line(50, y, 450, y);
  for (const double x : {50, 120, 450}) page.Line(x, 580, x, 720);
  for (const double x : {220, 270, 360, 400}) page.Line(x, 700, x, 720);
  page.Row(706, {{55, "Name"}, {225, "Number"}, {365, "Class"}}).Text(55, 686, "Title");
  for (const double y : {665, 615})
    page.Text(55, y, "Remarks").Text(125, y, "Signature of the teacher:").Row(y - 25, {{125, "Day"}, {290, "Year"}});
  const std::string remarks = "\n*Remarks | Signature of the teacher: Day Year [1x5]";
  EXPECT_EQ(page.Tables(), Tables{"*Name |  | Number |  | Class | \nTitle |  [1x5]" + remarks + remarks})
      << "What stands apart in a wide cell is in no column of the first row.";
}

TEST(TableCells, WordsThatBeginBesideAPictureStayWhole) {
  PageContent page;
  page.Add("100 600 m 130 640 l 160 610 l 200 650 l S").Line(212, 655, 330, 655).Line(212, 602, 330, 602);
  page.Row(640, {{205, "In"}, {213.34, "gresso"}, {300, "12"}})
      .Row(626, {{205, "Po"}, {217.23, "sterno"}, {300, "19"}});
  page.Row(612, {{205, "Fi"}, {213.34, "lature"}, {300, "23"}});
  EXPECT_EQ(page.Tables(), Tables{"*In gresso | 12\n*Po sterno | 19\n*Fi lature | 23"});
}

TEST(TableCells, BrokenRulesPartColumns) {
  // The lines of a justified cell have gaps as wide as those between columns.
  PageContent page;
  for (double y : {700, 680, 640, 612}) page.Line(50, y, 150, y).Line(150, y, 300, y);
  page.Row(686, {{55, "Question"}, {155, "Answer"}}, "F2");
  page.Row(668, {{55, "May"}, {95, "everybody"}, {155, "Yes, all of them may"}});
  page.Row(656, {{55, "read"}, {110, "this"}, {155, "read it"}}).Text(55, 644, "or only some?");
  page.Text(155, 630, "Only when the owner").Text(55, 624, "And write?").Text(155, 618, "says so");
  EXPECT_EQ(page.Tables(),
            Tables{"*Question | *Answer\n*May everybody read this or only some? | Yes, all of them may read it\n"
                   "*And write? | Only when the owner says so"});
}

TEST(TableCells, TextAloneShowsColumns) {
  PageContent page;
  page.Text(50, 740, "Table 1. People by age and sex, in thousands");
  page.Line(50, 730, 350, 730).Text(230, 718, "People").Line(150, 714, 350, 714);
  page.Row(700, {{50, "Age"}, {160, "Women"}, {260, "Men"}}).Line(50, 694, 350, 694);
  page.Text(50, 680, "Young");
  page.Row(668, {{60, "0 to 9"}, {160, "1,200"}, {260, "1,250"}})
      .Row(656, {{60, "10 to 19"}, {160, "1,100"}, {260, "1,150"}});
  page.Text(50, 644, "All others who").Row(632, {{50, "were asked"}, {160, "9,000"}, {260, "8,000"}});
  page.Line(50, 626, 350, 626).Text(50, 614, "Source: a survey of all people who live there");
  EXPECT_EQ(page.Tables(), Tables{"*Age [2x1] | *People [1x2]\n*Women | *Men\nYoung |  | \n*0 to 9 | 1,200 | 1,250\n"
                                  "*10 to 19 | 1,100 | 1,150\n*All others who were asked | 9,000 | 8,000"});
}

TEST(TableCells, GroundsOfCellsShowRows) {
  // Every second row is filled, cell by cell. A heading of the page stands right above.
  PageContent page;
  page.Text(50, 720, "Words and where they are reserved");
  const std::vector<std::string> words = {"Word", "absent", "break", "case", "default"};
  for (int i = 0; i < 5; ++i) {
    const double y = 690 - 16 * i;
    if (i % 2 == 0)
      page.Add("0.8 g 50 " + std::to_string(y) + " 100 16 re f 150 " + std::to_string(y) + " 100 16 re f 0 g");
    page.Row(y + 4, {{55, words[i]}, {155, i == 0 ? "Where" : "everywhere"}});
  }
  EXPECT_EQ(page.Tables(), Tables{"*Word | *Where\n*absent | everywhere\n*break | everywhere\n*case | everywhere\n"
                                  "*default | everywhere"});
}

TEST(TableCells, NamesOfSeveralRowsMayHaveNoGround) {
  // Every second row is filled, but for the names, which go on there.
  PageContent page;
  page.Row(704, {{52, "Room"}, {112, "Item"}, {212, "Pieces"}}, "F2");
  const std::vector<std::string> items = {"Chair", "Lamp", "Table", "Shelf", "Bench", "Lantern"};
  for (int i = 0; i < 6; ++i) {
    const double y = 688 - 16 * i;
    if (i % 2 == 0) {
      page.Text(52, y, std::array{"Kitchen", "Office", "Garden"}[i / 2]);
    } else {
      const std::string bottom = std::to_string(y - 4);
      page.Add("0.9 g 110 " + bottom + " 100 16 re f 210 " + bottom + " 60 16 re f 0 g");
    }
    page.Row(y, {{112, items[i]}, {212, std::to_string(7 * i + 12)}});
  }
  EXPECT_EQ(page.Tables(),
            Tables{"*Room | *Item | *Pieces\n*Kitchen [2x1] | *Chair | 12\n*Lamp | 19\n"
                   "*Office [2x1] | *Table | 26\n*Shelf | 33\n*Garden [2x1] | *Bench | 40\n*Lantern | 47"});
}

TEST(TableCells, GroundsOfTheValuesLeaveNoNamesAndSumsOut) {
  // Each value has a ground by its size; where there is none, the sheet shows. The names may have no heading.
  const std::vector<std::string> towns = {"Leeds", "York", "Hull", "Bath"};
  for (const bool areAllFilled : {true, false}) {
    PageContent page;
    page.Row(704, {{122, "Jan"}, {172, "Feb"}, {222, "Mar"}, {272, "All"}}, "F2");
    for (int row = 0; row < 4; ++row) {
      const int y = 684 - 18 * row;
      page.Text(50, y, towns[row]).Text(272, y, std::to_string(905 + row));
      for (int column = 0; column < 3; ++column) {
        const int shade = (row + 2 * column) % 4;
        const std::string corner = std::to_string(115 + 50 * column) + " " + std::to_string(y - 5);
        if (areAllFilled || shade > 1) page.Add("0." + std::to_string(9 - shade) + " g " + corner + " 50 18 re f 0 g");
        page.Text(122 + 50 * column, y, std::to_string(130 + 10 * shade + row));
      }
    }
    EXPECT_EQ(page.Tables(), Tables{"* | *Jan | *Feb | *Mar | *All\n*Leeds | 130 | 150 | 130 | 905\n"
                                    "*York | 141 | 161 | 141 | 906\n*Hull | 152 | 132 | 152 | 907\n"
                                    "*Bath | 163 | 143 | 163 | 908"});
  }
}

TEST(TableCells, GroundsOfOneColourPartNoCells) {
  // All names are on one ground, and so are neighbours of one shade. The sums have none.
  PageContent page;
  const std::vector<std::vector<std::string>> rows = {
      {"Leeds", "130", "150"}, {"York", "141", "161"}, {"Hull", "152", "132"}, {"All", "423", "443"}};
  page.Add("0.9 g 45 625 60 54 re f 0.7 g 105 661 50 18 re f 105 643 50 18 re f 155 625 50 18 re f");
  page.Add("0.5 g 155 661 50 18 re f 155 643 50 18 re f 105 625 50 18 re f 0 g");
  for (int row = 0; row < 4; ++row)
    page.Row(666 - 18 * row, {{50, rows[row][0]}, {112, rows[row][1]}, {162, rows[row][2]}});
  EXPECT_EQ(page.Tables(), Tables{"*Leeds | 130 | 150\n*York | 141 | 161\n*Hull | 152 | 132\n*All | 423 | 443"});
}

TEST(TableCells, NamesInTheMiddleOfTheirRowsReachOverThem) {
  PageContent page;
  page.Row(700, {{50, "Room"}, {120, "Item"}, {220, "Price"}}, "F2").Row(684, {{120, "Chair"}, {220, "21.50"}});
  page.Text(50, 676, "Kitchen").Row(668, {{120, "Lamp"}, {220, "30.20"}}).Row(652, {{120, "Table"}, {220, "99.00"}});
  page.Row(636, {{50, "Office"}, {120, "Shelf"}, {220, "49.00"}}).Row(620, {{120, "Mirror"}, {220, "19.50"}});
  EXPECT_EQ(page.Tables(), Tables{"*Room | *Item | *Price\n*Kitchen [2x1] | *Chair | 21.50\n*Lamp | 30.20\n"
                                  "*Office [3x1] | *Table | 99.00\n*Shelf | 49.00\n*Mirror | 19.50"});

  PageContent wrapped;  // the first row has no name, and the second one has two lines
  wrapped.Row(700, {{50, "Date"}, {120, "Item"}, {220, "Left"}}, "F2").Row(684, {{120, "Balance"}, {220, "18.50"}});
  wrapped.Row(668, {{50, "2 May"}, {120, "Rent of the"}, {220, "12.20"}}).Text(120, 657, "boat house");
  wrapped.Row(641, {{50, "5 May"}, {120, "Paint"}, {220, "9.70"}})
      .Row(625, {{50, "9 May"}, {120, "Oil"}, {220, "4.10"}});
  EXPECT_EQ(wrapped.Tables(),
            Tables{"*Date | *Item | *Left\n | Balance | 18.50\n*2 May | Rent of the boat house | 12.20\n"
                   "*5 May | Paint | 9.70\n*9 May | Oil | 4.10"});
}

TEST(TableCells, TwoRowsOnOneGroundAreTwo) {
  // A cell of two lines is filled line by line, too.
  PageContent page;
  const std::vector<std::vector<std::string>> rows = {{"Task", "Who"},      {"Paint it", "Ann"}, {"Order lamps", "Ben"},
                                                      {"Close the", "Ann"}, {"books", ""},       {"Buy", "Eve"}};
  for (int i = 0; i < 6; ++i) {
    const std::string y = std::to_string(690 - 16 * i);
    page.Add((i == 0  ? "0.6 g"
              : i < 3 ? "0.8 g"
                      : "0.9 g") +
             (" 50 " + y) + " 70 16 re f 120 " + y + " 60 16 re f 0 g");
    for (int column = 0; column < 2; ++column) page.Text(55 + 70 * column, 694 - 16 * i, rows[i][column]);
  }
  EXPECT_EQ(page.Tables(),
            Tables{"*Task | *Who\n*Paint it | Ann\n*Order lamps | Ben\n*Close the books | Ann\n*Buy | Eve"});
}

TEST(TableCells, GroundsOfRowsHideNoColumns) {
  // They stand on a white ground that is wider than they are.
  PageContent page;
  page.Add("1 g 30 610 340 110 re f");
  const std::vector<std::string> words = {"Word", "absent", "break", "case", "default"};
  for (int i = 0; i < 5; ++i) {
    page.Add((i % 2 ? "0.8 g 50 " : "0.9 g 50 ") + std::to_string(690 - 16 * i) + " 300 16 re f 0 g");
    page.Row(694 - 16 * i, {{65, words[i]}, {165, i == 0 ? "Where" : "everywhere"}}, i == 0 ? "F2" : "F1");
  }
  EXPECT_EQ(page.Tables(), Tables{"*Word | *Where\n*absent | everywhere\n*break | everywhere\n*case | everywhere\n"
                                  "*default | everywhere"});
}

TEST(TableCells, SentencesOnGroundsOfRowsAreNoRunningText) {
  PageContent page;
  page.Add("0.9 g 50 648 400 28 re f 0 g")
      .Row(700, {{55, "No."}, {80, "Requirement"}, {380, "Met"}, {410, "Note"}}, "F2");
  const char* sentences[] = {
      "Whoever sells goods on the quay may lend the key if the", "conditions of this section are met.",
      "The harbour office shall keep a record of all the goods as", "set out in subsection four."};
  for (int i = 0; i < 4; ++i) page.Text(80, 666 - 13 * i - 2 * (i > 1), sentences[i]);
  page.Row(666, {{55, "1.2"}, {380, "yes"}}).Row(638, {{55, "1.3"}, {380, "no"}});
  EXPECT_EQ(page.Tables(),
            Tables{"*No. | *Requirement | *Met | *Note\n*1.2 | Whoever sells goods on the quay may lend the key if the "
                   "conditions of this section are met. | yes | \n*1.3 | The harbour office shall keep a record of all "
                   "the goods as set out in subsection four. | no | "});
}

TEST(TableCells, SentencesExplainTheColumnsInFrontOfThem) {
  const struct {
    std::string name, type;
    std::vector<std::string> lines;
  } rows[] = {{"Name", "Type", {"Description"}},
              {"width", "number", {"length of a line; what is longer", "goes on in the next line on the", "screen"}},
              {"backup", "yes or no", {"keep the old file with another", "name"}},
              {"colours", "text", {"the theme of the window, light or", "dark or as the system has it"}},
              {"font", "text", {"the letters in which the text is", "shown, and their size in points"}},
              {"recent", "number", {"how many files are remembered"}}};
  PageContent page;
  std::string table;
  double y = 700;
  for (const auto& [name, type, lines] : rows) {
    const std::string head = table.empty() ? "*" : "";
    table += (table.empty() ? "*" : "\n*") + name + " | " + head + type + " | " + head;
    page.Row(y, {{50, name}, {100, type}});
    for (const std::string& line : lines) {
      page.Text(160, y, line);
      table += (&line == &lines.front() ? "" : " ") + line;
      y -= 12;
    }
  }
  EXPECT_EQ(page.Tables(), Tables{table});
}

TEST(TableCells, BetweenRulesSentencesExplainOneColumnOfNames) {
  PageContent page;
  page.Text(50, 740, "The rights to a paper that somebody sends us are told by one of these words.");
  page.Row(700, {{50, "Word"}, {120, "Meaning"}}).Line(48, 712, 345, 712).Line(48, 697, 345, 697);
  std::string table = "*Word | *Meaning";
  double y = 685;
  for (const std::string name : {"none", "given", "shared", "kept", "lent"}) {
    page.Text(50, y, name);
    table += "\n*" + name + " |";
    for (const std::string line : {"The authors keep all of the rights, and allow us",
                                   "to print it once in a book that is sold in some", "countries"}) {
      page.Text(120, y, line);
      table += ' ' + line;
      y -= 12;
    }
  }
  page.Line(48, y + 8, 345, y + 8);
  EXPECT_EQ(page.Tables(), Tables{table});
}

TEST(TableCells, JustifiedWordsStayInTheirNarrowCells) {
  PageContent page;
  page.Row(700, {{50, "Fault"}, {120, "Cause"}, {230, "Help"}}, "F2");
  // Not all programs stretch every blank alike.
  page.Row(
      686,
      {{50, "No light"}, {120, "The"}, {148, "door"}, {178, "is"}, {193.4, "not"}, {230, "Push it until it clicks."}});
  page.Text(120, 674, "closed.").Row(660, {{50, "No water"}, {120, "A tap is closed or in"}, {230, "Open the tap."}});
  page.Text(120, 648, "other use.").Row(634, {{50, "Noise"}, {120, "A fork has fallen"}, {230, "Take it out."}});
  const FloatRect selection = {40, 600, 400, 720};
  EXPECT_EQ(
      page.Tables(&selection),
      Tables{
          "*Fault | *Cause | *Help\n*No light | The door is not closed. | Push it until it clicks.\n"
          "*No water | A tap is closed or in other use. | Open the tap.\n*Noise | A fork has fallen | Take it out."});
}

TEST(TableCells, JustifiedWordsAreNoColumnsThoughRowsRepeatThem) {
  PageContent page;
  page.Line(50, 712, 300, 712).Row(700, {{50, "Place"}, {130, "Tree"}, {270, "Year"}}).Line(50, 694, 300, 694);
  std::string table = "*Place | *Tree | *Year";
  for (double y = 682; const char* place : {"North", "Market", "Mill"}) {
    page.Row(y, {{50, place},
                 {130.0, "Old"},
                 {153.9, "beech"},
                 {189.6, "with"},
                 {215.7, "a"},
                 {229.7, "hollow"},
                 {270, "1913"}})
        .Text(130, y - 12, "trunk, home of two owls");
    page.Row(y - 24, {{50, "Yard"}, {130, "Lime"}, {270, "1985"}});
    table +=
        "\n*" + std::string(place) + " | Old beech with a hollow trunk, home of two owls | 1913\n*Yard | Lime | 1985";
    y -= 36;
  }
  page.Line(50, 580, 300, 580);
  EXPECT_EQ(page.Tables(), Tables{table});
}

TEST(TableCells, JustifiedWordsMayGoOnFurtherIn) {
  PageContent page;
  page.Line(50, 712, 420, 712).Row(700, {{52, "cite"}, {120, "name"}, {270, "name+title"}}, "F3");
  page.Line(50, 694, 420, 694).Text(52, 682, "a");
  for (const double x : {120, 270}) {
    page.Row(682, {{x, "Mill,"}, {x + 33.3, "Ann:"}, {x + 69.4, "All"}, {x + 96.1, "the"}});
    page.Row(670, {{x + 5, "trees"}, {x + 37.8, "of"}, {x + 56.7, "Old"}, {x + 82.8, "Town."}});
    page.Text(x + 5, 658, "20th edition, Old Town,").Text(x + 5, 646, "1996.");
  }
  std::string table =
      "*cite | *name | *name+title\n*a | Mill, Ann: All the trees of Old Town. 20th edition, Old Town, 1996. | "
      "Mill, Ann: All the trees of Old Town. 20th edition, Old Town, 1996.";
  for (int i = 0; i < 4; ++i) {
    page.Row(634 - 12 * i, {{52, std::string(1, 'b' + i)}, {120, "Mill, Ann, ibid."}, {270, "Mill, Ann: Trees."}});
    table += std::string("\n*") + static_cast<char>('b' + i) + " | Mill, Ann, ibid. | Mill, Ann: Trees.";
  }
  page.Line(50, 594, 420, 594);
  EXPECT_EQ(page.Tables(), Tables{table});
}

TEST(TableCells, NamesStandBesideTheMiddleOfFiveLines) {
  PageContent page;
  page.Line(50, 712, 272, 712).Row(700, {{52, "Key"}, {100, "Use"}, {160, "What it does"}}).Line(50, 694, 272, 694);
  page.Row(682, {{52, "a"}, {100, "often"}, {160, "Stops the machine."}}).Line(50, 676, 272, 676);
  // Behind the stretched words the next one would have room.
  page.Row(664, {{160, "Gives"}, {193.9, "the"}, {216.1, "sum"}, {243.4, "of"}, {260.1, "all"}});
  page.Text(160, 652, "x, y and z that the eye").Row(640, {{52, "b"}, {100, "once"}, {160, "may see behind the door"}});
  page.Text(160, 628, "at the other end of the").Text(160, 616, "room.").Line(50, 610, 272, 610);
  EXPECT_EQ(page.Tables(),
            Tables{"*Key | *Use | *What it does\n*a | often | Stops the machine.\n"
                   "*b | once | Gives the sum of all x, y and z that the eye may see behind the door at the other end "
                   "of the room."});
}

TEST(TableCells, HeadsOfColumnsAreNoJustifiedWords) {
  // The second column ends where its head does.
  PageContent page;
  page.Line(50, 712, 260, 712).Row(700, {{50, "Left"}, {78, "Right"}, {130, "Both"}}).Line(50, 694, 260, 694);
  page.Row(688, {{50, "L"}, {95, "R"}, {130, "B"}}).Row(676, {{50, "l"}, {98.9, "r"}, {130, "b"}});
  page.Line(50, 670, 260, 670);
  EXPECT_EQ(page.Tables(), Tables{"*Left | *Right | *Both\n*L | R | B\n*l | r | b"});
}

TEST(TableCells, HeadsAsWideAsTheirColumnsAreNoJustifiedWords) {
  PageContent page;
  const std::array<double, 4> ends = {129.46, 166.47, 211.26, 252.16};
  page.Row(700, {{100, "Option"}, {141.46, "Scale"}, {178.47, "Module"}, {223.26, "Height"}});
  page.Line(98, 694, 254, 694);
  std::string table = "*Option | *Scale | *Module | *Height";
  double y = 682;
  for (const std::array<std::string, 4>& row : std::vector<std::array<std::string, 4>>{
           {"S1", "12", "1219", "382"}, {"S2", "11", "1118", "350"}, {"S3", "10", "1016", "318"}}) {
    page.Text(100, y, row[0]);
    for (int i = 1; i < 4; ++i) page.Text(EndingAt(ends[i], row[i]), y, row[i]);
    table += "\n*" + row[0] + " | " + row[1] + " | " + row[2] + " | " + row[3];
    y -= 12;
  }
  page.Line(98, y + 8, 254, y + 8);
  EXPECT_EQ(page.Tables(), Tables{table});
}

TEST(TableCells, ANumberOfItsOwnBeginsARowThoughTheLastCellIsEmpty) {
  PageContent page;
  std::string table;
  int number = 1;
  for (const char* name :
       {"Web server is set up", "Book of the first school", "Plan to tell others", "Plan to use it"}) {
    const double y = 700 - 12 * number;
    const std::string label = "D2." + std::to_string(number) + " (due: month 12, lead: us)";
    page.Text(50, y, label).Text(205, y, name);
    if (number != 3) page.Text(340, y, "M" + std::to_string(number));
    table +=
        (number > 1 ? "\n*" : "*") + label + " | " + name + (number != 3 ? " | M" + std::to_string(number) : " | ");
    ++number;
  }
  page.Line(48, 700, 355, 700).Line(48, 648, 355, 648);
  EXPECT_EQ(page.Tables(), Tables{table});
}

TEST(TableCells, JustifiedSentencesMayHoldCode) {
  PageContent page;
  page.Line(50, 712, 321, 712).Row(700, {{52, "Name"}, {200, "Meaning"}}).Line(50, 694, 321, 694);
  std::string table = "*Name | *Meaning";
  double y = 682;
  for (const char* name : {"style=plain", "style=whole", "style=other"}) {
    page.Text(52, y, name, "F3").Text(200, y, "Leaves the pages behind it");
    page.Text(200, y - 12, "the")
        .Text(229.5, y - 12, "plain", "F3")
        .Text(275.0, y - 12, "style")
        .Text(311.2, y - 12, "of");
    page.Text(200, y - 24, "its book, as told by").Text(285.8, y - 24, "style", "F3");
    table += std::string("\n*") + name + " | Leaves the pages behind it the plain style of its book, as told by style";
    y -= 36;
  }
  page.Line(50, y + 8, 321, y + 8);
  EXPECT_EQ(page.Tables(), Tables{table});
}

TEST(TableCells, TypewriterColumnsMayStandAsCloseAsWords) {
  const struct {
    std::vector<std::string> lines;
    std::string table;
  } kCases[] = {
      {{"Mon  8:00 Maths   Room 12", "Tue  8:00 History Room 12", "Wed 10:00 Maths   Gym"},
       "*Mon | 8:00 Maths | Room 12\n*Tue | 8:00 History | Room 12\n*Wed | 10:00 Maths | Gym"},
      {{"Blood group          4 mg", "Sugar                9 mg", "Sugar in the morning 7 mg"},
       "*Blood group | 4 mg\n*Sugar | 9 mg\n*Sugar in the morning | 7 mg"},
  };
  for (const auto& [lines, table] : kCases) {
    PageContent page;
    for (double y = 700; const std::string& line : lines) page.Text(50, std::exchange(y, y - 12), line, "F3");
    const FloatRect selection = {40, 600, 400, 720};
    EXPECT_EQ(page.Tables(&selection), Tables{table});
  }
}

TEST(TableCells, DotsLeadToTheNextColumnOfAMenu) {
  PageContent page;
  const std::string dots(30, '.');  // 83.4 points
  page.Row(700, {{50, "Soup"}, {73.4, dots}, {156.8, "4,50"}});
  page.Row(680, {{50, "Fish"}, {68.4, dots + "."}, {154, "19,50"}});
  const FloatRect selection = {40, 600, 400, 720};
  EXPECT_EQ(page.Tables(&selection), Tables{"*Soup " + dots + " | 4,50\n*Fish " + dots + ". | 19,50"});
}

TEST(TableCells, WordsThatRunOverTheEdgeOfADrawnTableStayInTheirCell) {
  PageContent page;
  page.Row(700, {{50, "Flags"}, {120, "Default"}}, "F2").Row(680, {{50, "shape"}, {120, "square"}});
  page.Row(660, {{50, "field"}, {120, "required always"}, {190.6, "radio"}}).Row(640, {{50, "size"}, {120, "20"}});
  for (const double y : {712, 692, 672, 652, 632}) page.Line(46, y, 190, y);
  for (const double x : {46, 116, 190}) page.Line(x, 632, x, 712);
  EXPECT_EQ(page.Tables(), Tables{"*Flags | *Default\n*shape | square\n*field | required always radio\n*size | 20"});
}

TEST(TableCells, AColumnMayBeMostlyEmpty) {
  PageContent page;
  page.Row(700, {{50, "Date"}, {100, "Details"}, {200, "Money in"}, {260, "Balance"}}, "F2");
  std::string rows;
  for (int day = 1; day < 9; ++day) {
    const std::string date = std::to_string(day) + " May";
    page.Row(700 - 15 * day, {{50, date}, {100, "Bakery"}, {260, "20" + std::to_string(day) + ".50"}});
    if (day == 4) page.Text(200, 640, "90.00");
    rows += "\n*" + date + " | Bakery | " + (day == 4 ? "90.00" : "") + " | 20" + std::to_string(day) + ".50";
  }
  EXPECT_EQ(page.Tables(), Tables{"*Date | *Details | *Money in | *Balance" + rows});
}

TEST(TableCells, WhitePartsRowsOfSeveralLines) {
  // Cells stand in the middle of their rows, so that lines of one row lie between each other.
  PageContent page;
  page.Row(720, {{50, "Region"}, {150, "Remarks"}, {270, "Men"}}, "F2");
  page.Text(150, 702, "Counted in the spring").Row(696, {{50, "North"}, {270, "12"}}).Text(150, 690, "and once more");
  page.Row(672, {{50, "South"}, {150, "Estimated"}, {270, "14"}});
  page.Text(150, 654, "Taken from the survey")
      .Text(150, 642, "of all households that")
      .Row(642, {{50, "West"}, {270, "16"}});
  page.Text(150, 630, "answered");
  EXPECT_EQ(page.Tables(), Tables{"*Region | *Remarks | *Men\n*North | Counted in the spring and once more | 12\n"
                                  "*South | Estimated | 14\n"
                                  "*West | Taken from the survey of all households that answered | 16"});
}

TEST(TableCells, EntriesThatFillTheirColumnsAreRowsOfTheirOwn) {
  PageContent page;
  for (const double y : {712, 694, 650}) page.Line(45, y, 400, y);
  page.Row(698, {{50, "Network"}, {150, "For"}, {250, "Password"}, {350, "Speed"}}, "F2");
  page.Row(680, {{50, "Guests"}, {150, "visitors for a day"}, {250, "none"}, {350, "20 Mbit/s"}});
  page.Row(667, {{50, "Homes"}, {150, "residents"}, {250, "on your card"}, {350, "90 Mbit/s"}});
  page.Row(654, {{50, "Things"}, {150, "television, lamps"}, {250, "at the desk"}, {350, "50 Mbit/s"}});
  EXPECT_EQ(page.Tables(),
            Tables{"*Network | *For | *Password | *Speed\n*Guests | visitors for a day | none | 20 Mbit/s\n"
                   "*Homes | residents | on your card | 90 Mbit/s\n"
                   "*Things | television, lamps | at the desk | 50 Mbit/s"});

  PageContent withoutRemarks;
  withoutRemarks.Row(700, {{80, "Task"}, {183, "Who"}, {236, "Until"}, {340, "Remarks"}}, "F2");
  withoutRemarks.Row(686, {{50, "Order a new tap"}, {175, "C. Dunn"}, {228, "10 May"}});
  withoutRemarks.Row(672,
                     {{50, "Mow the common lawn"}, {175, "B. Crane"}, {228, "16 May"}, {274, "It is in the shed."}});
  withoutRemarks.Row(658, {{50, "Invite the school"}, {175, "A. Holt"}, {228, "1 June"}});
  withoutRemarks.Row(644, {{50, "Paint the gate"}, {175, "D. Eller"}, {228, "20 June"}, {274, "Green, as before"}});
  withoutRemarks.Text(48.5, 631.5, "Next meeting: Monday 6 July 2026.");
  EXPECT_EQ(withoutRemarks.Tables(), Tables{"*Task | *Who | *Until | *Remarks\n*Order a new tap | C. Dunn | 10 May | \n"
                                            "*Mow the common lawn | B. Crane | 16 May | It is in the shed.\n"
                                            "*Invite the school | A. Holt | 1 June | \n"
                                            "*Paint the gate | D. Eller | 20 June | Green, as before"});
}

TEST(TableCells, LinesWithAnEntryInEachColumnAreRows) {
  PageContent page;
  for (const double y : {712, 694, 640}) page.Line(45, y, 400, y);
  page.Row(698, {{50, "row 0"}, {150, "to 0"}, {250, "data 0"}});
  std::string rows;
  for (const std::string number : {"1", "2", "3", "4"}) {
    const double y = 680 - 12 * static_cast<double>(std::ranges::count(rows, '\n'));
    page.Row(y, {{50, "row " + number}, {150, "to " + number}, {250, "data " + number}});
    rows += "\n*row " + number + " | to " + number + " | data " + number;
  }
  EXPECT_EQ(page.Tables(), Tables{"*row 0 | *to 0 | *data 0" + rows});
}

TEST(TableCells, LinesWithAnEntryInEachColumnMayGoOn) {
  PageContent page;
  page.Row(700, {{50, "Receipts from the state"}, {300, "Annual changes range between 2 and 3 percent"}});
  page.Row(688, {{50, "in constant dollars"}, {300, "with a growth rate of 1 percent"}});
  page.Row(676, {{50, "Inflation rate"}, {300, "Ranges between 1 and 2 percent"}});
  const FloatRect all = {0, 0, 600, 800};
  EXPECT_EQ(page.Tables(&all),
            Tables{"*Receipts from the state in constant dollars | Annual changes range between 2 and 3 "
                   "percent with a growth rate of 1 percent\n"
                   "*Inflation rate | Ranges between 1 and 2 percent"});
}

TEST(TableCells, PicturesBesideTheRowsAreAColumn) {
  PageContent page;
  std::string rows;
  for (const std::string name : {"Apple", "Cherry", "Medlar"}) {
    const double y = 700 - 40 * static_cast<double>(std::ranges::count(rows, '\n'));
    page.Add("q 24 0 0 24 40 " + std::to_string(y - 8) + " cm BI /W 1 /H 1 /IM true /BPC 1 ID x EI Q");
    page.Row(y, {{90, name}, {250, "12.00"}});
    rows += "\n | *" + name + " | 12.00";
  }
  EXPECT_EQ(page.Tables(), Tables{rows.substr(4)}) << "What is empty at the beginning is not printed.";
}

TEST(TableCells, NamesMayStandHigherThanTheirRows) {
  PageContent page;
  page.Row(700, {{150, "Bronze"}, {250, "Silver"}}, "F2");
  const std::vector<std::string> names = {"Price", "Check-ups", "X-rays", "Crowns", "Children"};
  std::string rows;
  for (int i = 0; i < 5; ++i) {
    page.Text(50, 679.5 - 24 * i, names[i], "F2").Row(675 - 24 * i, {{150, "half price"}, {250, "included"}});
    rows += "\n*" + names[i] + " | half price | included";
  }
  EXPECT_EQ(page.Tables(), Tables{"* | *Bronze | *Silver" + rows});
}

TEST(TableCells, TheLastRowGoesOnAsOthersDo) {
  PageContent page;
  std::string rows;
  for (int hour = 7; hour < 10; ++hour) {
    const double y = 900 - 30 * hour;
    const std::string time = std::to_string(hour) + ":00";
    page.Text(50, y, time).Text(120, y, "Opening", "F2").Text(250, y, "Hall").Text(120, y - 12, "Three choirs");
    rows += (rows.empty() ? "*" : "\n*") + time + " | Opening Three choirs | Hall";
  }
  EXPECT_EQ(page.Text(50, 590, "How to find us", "F2").Tables(), Tables{rows});
}

TEST(TableCells, RulesMayPartOnlyGroupsOfColumns) {
  PageContent page;
  for (double y = 712; y > 600; y -= 20) page.Line(45, y, 400, y);
  for (const double x : {45, 230, 400}) page.Line(x, 612, x, 712);
  page.Row(697, {{50, "Piece"}, {120, "Harp"}, {180, "Drums"}, {250, "May"}, {310, "June"}}, "F2");
  std::string rows;
  for (const std::string piece : {"Three songs", "March", "Pavane", "Waltz"}) {
    const double y = 677 - 20 * static_cast<double>(std::ranges::count(rows, '\n'));
    page.Row(y, {{50, piece}, {120, "yes"}, {180, "no"}, {250, "7.15"}, {310, "8.30"}});
    rows += "\n*" + piece + " | yes | no | 7.15 | 8.30";
  }
  EXPECT_EQ(page.Tables(), Tables{"*Piece | *Harp | *Drums | *May | *June" + rows});
}

TEST(TableCells, SignsAreEntriesOfTheirOwn) {
  PageContent page;
  page.Row(700, {{150, "2 months"}, {220, "1 year"}, {290, "6 years"}});
  for (double y : {712, 694, 638}) page.Line(45, y, 340, y);
  const std::vector<std::string> names = {"tetanus", "polio", "measles", "rubella"};
  for (int i = 0; i < 4; ++i)
    page.Row(680 - 12 * i, {{50, names[i]}, {165, i % 2 ? "*" : "-"}, {235, "-"}, {305, i < 2 ? "*" : "-"}});
  EXPECT_EQ(page.Tables(), Tables{"* | *2 months | *1 year | *6 years\n*tetanus | - | - | *\n*polio | * | - | *\n"
                                  "*measles | - | - | -\n*rubella | * | - | -"});
}

TEST(TableCells, HebrewRowsBeginAtTheRight) {
  PageContent page;
  for (double y : {700, 680, 660, 640}) page.Line(50, y, 250, y);
  for (double x : {50, 150, 250}) page.Line(x, 640, x, 700);
  page.Row(685, {{60, "b"}, {160, "a"}}, "F4")
      .Row(665, {{60, "12"}, {160, "one"}})
      .Row(645, {{60, "15"}, {160, "two"}});
  EXPECT_EQ(page.Tables(), Tables{"*\u05D0 | *\u05D1\n*one | 12\n*two | 15"});
}

TEST(TableCells, DotsOfRulesPartNoColumns) {
  PageContent page;
  for (double y : {710, 690, 670, 650})
    for (double x = 50; x < 340; x += 2.25) page.Line(x, y, x + 0.7, y);
  page.Row(695, {{55, "Meter"}, {185, "Last"}, {265, "Now"}}, "F2");
  page.Row(675, {{55, "By day, at home"}, {185, "34,942"}, {265, "35,287"}});
  page.Row(655, {{55, "By night, at home"}, {185, "11,647"}, {265, "11,819"}});
  EXPECT_EQ(page.Tables(), Tables{"*Meter | *Last | *Now\n*By day, at home | 34,942 | 35,287\n"
                                  "*By night, at home | 11,647 | 11,819"});
}

TEST(TableCells, OneUprightRuleLeavesTheRestToTheText) {
  PageContent page;
  for (double y : {714, 696, 646, 628}) page.Line(50, y, 300, y);
  page.Line(120, 628, 120, 714).Row(701, {{55, "Region"}, {130, "Women"}, {210, "Men"}});
  page.Row(682, {{55, "North"}, {130, "1"}, {210, "2000"}}).Row(668, {{55, "South"}, {130, "300"}, {210, "4"}});
  page.Row(654, {{55, "West"}, {130, "50"}, {210, "600"}}).Row(633, {{55, "All"}, {130, "351"}, {210, "2604"}});
  EXPECT_EQ(
      page.Tables(),
      Tables{"*Region | *Women | *Men\n*North | 1 | 2000\n*South | 300 | 4\n*West | 50 | 600\n*All | 351 | 2604"});
}

TEST(TableCells, BlankLinesPartTheRowsOfAGroup) {
  PageContent page;
  for (double y : {720, 700, 685, 615}) page.Line(50, y, 300, y);
  for (double x : {50, 150, 300}) page.Line(x, 615, x, 720);
  page.Row(705, {{55, "Name"}, {155, "Use"}}).Row(672, {{55, "Oak"}, {155, "Floors and"}}).Text(155, 660, "barrels");
  page.Row(636, {{55, "Ash"}, {155, "Handles of"}}).Text(155, 624, "tools");
  EXPECT_EQ(page.Tables(), Tables{"*Name | *Use\n*Oak | Floors and barrels\n*Ash | Handles of tools"});
}

TEST(TableCells, SlantedLabelsMayOverlap) {
  host::ChunkLine labels;
  labels.SetPlace(700, 10);
  host::ChunkLine number = labels;
  number.chunks.emplace_back().box = {500, 698, 520, 708};
  for (const float left : {100.0F, 160.0F, 220.0F}) labels.chunks.emplace_back().box = {left, 698, left + 100, 708};
  std::vector<host::ChunkLine> lines(20, number);
  lines.push_back(labels);
  EXPECT_EQ(host::FindColumns(lines, {}).size(), 2);
}

TEST(TableCells, SumsStandBelowTheLastColumn) {
  for (const bool isRuled : {false, true}) {
    PageContent page;
    page.Row(700, {{50, "Tree"}, {150, "Price"}}, "F2").Row(685, {{50, "Oak"}, {150, "10"}});
    page.Row(670, {{50, "Beech"}, {150, "20"}}).Text(150, 650, "30").Text(50, 630, "Thank you.");
    if (isRuled)
      for (const double y : {712, 696, 681, 666}) page.Line(45, y, 180, y);
    if (isRuled)
      for (const double x : {45, 140, 180}) page.Line(x, 666, x, 712);
    EXPECT_EQ(page.Tables(), Tables{"*Tree | *Price\n*Oak | 10\n*Beech | 20\n | 30"}) << isRuled;
  }
}

TEST(TableCells, ANumberBehindWordsIsNoSum) {
  PageContent page;
  page.Row(700, {{50, "Number"}, {150, "K4711"}}).Row(686, {{50, "Date"}, {150, "28.10.2026"}});
  page.Row(672, {{50, "Customer"}, {150, "K92765"}}).Text(126, 652, "No 2026-328", "F2");
  EXPECT_EQ(page.Tables(), Tables{"*Number | K4711\n*Date | 28.10.2026\n*Customer | K92765"});
}

TEST(TableCells, AsManySumsAsRowsHideNoColumns) {
  PageContent page;
  page.Row(700, {{50, "No."}, {80, "Item"}, {190, "Pieces"}, {240, "Price"}, {290, "Amount"}}, "F2");
  page.Row(686, {{50, "1"}, {80, "Oak table, 180 x 90 cm"}, {190, "1 piece"}, {240, "249.00"}, {290, "249.00"}});
  page.Row(672, {{50, "2"}, {80, "Chair, oiled"}, {190, "6 pieces"}, {240, "18.90"}, {290, "113.40"}});
  page.Row(658, {{50, "Without tax"}, {290, "362.40"}}).Row(644, {{50, "Tax 19 %"}, {290, "68.86"}});
  page.Row(630, {{50, "Total"}, {290, "431.26"}}, "F2");
  EXPECT_EQ(
      page.Tables(),
      Tables{"*No. | *Item | *Pieces | *Price | *Amount\n*1 | Oak table, 180 x 90 cm | 1 piece | 249.00 | 249.00\n"
             "*2 | Chair, oiled | 6 pieces | 18.90 | 113.40\n*Without tax |  |  |  | 362.40\n"
             "*Tax 19 % |  |  |  | 68.86\n*Total |  |  |  | 431.26"});
}

TEST(TableCells, RulesThatEndAboveTheSumsPartTheColumns) {
  PageContent page;
  for (const double y : {712, 696}) page.Line(45, y, 230, y);
  for (const double x : {76, 136, 174}) page.Line(x, 652, x, 712);
  page.Row(700, {{52, "No"}, {82, "Price"}, {139, "Less"}, {179, "Amount"}}, "F2");
  for (const double y : {684, 670, 656}) page.Row(y, {{52, "1"}, {98, "1000.00"}, {139, "12 %"}, {184, "880.00"}});
  for (const double y : {642, 628, 614, 600}) page.Row(y, {{87, "Tax A"}, {123, "\\(10 %\\)"}, {184, "95.00"}});
  for (const double y : {400, 388, 376})
    page.Text(50, y, "This is a sentence that goes on over several lines of the page, as others do.");
  EXPECT_EQ(page.Tables(),
            Tables{"*No | *Price | *Less | *Amount\n1 | 1000.00 | 12 % | 880.00\n1 | 1000.00 | 12 % | 880.00\n"
                   "1 | 1000.00 | 12 % | 880.00\n | Tax A (10 %) |  | 95.00\n | Tax A (10 %) |  | 95.00\n"
                   " | Tax A (10 %) |  | 95.00\n | Tax A (10 %) |  | 95.00"});
}

TEST(TableCells, NumbersStandBesideTheMiddleOfTwoLines) {
  // Small letters that are few look like lowered signs.
  for (const std::string size : {"10", "8"}) {
    PageContent page;
    page.Row(700, {{50, "No."}, {80, "Item"}, {300, "Amount"}}, "F2");
    const std::vector<NamedRow> items = {{"12", "Garden chair", "of beech, oiled twice"},
                                         {"40", "Paper", "500 sheets"},
                                         {"31", "Delivery", "Van, to the door"},
                                         {"54", "Lamp", "with bulb"}};
    std::string rows = "*No. | *Item | *Amount";
    double y = 684;
    for (const auto& [number, name, more] : items) {
      page.Text(80, y, name).Row(y - 5, {{50, number}, {300, number + ".00"}});
      page.Add("BT /F1 " + size + " Tf 80 " + std::to_string(y - 10.5) + " Td (" + more + ") Tj ET");
      rows += "\n*" + number + " | " + name + " " + more + " | " + number + ".00";
      y -= 26;
    }
    EXPECT_EQ(page.Tables(), Tables{rows}) << size;
  }
}

TEST(TableCells, TheLastDayStandsBesideTheMiddleOfItsHoursAndANote) {
  PageContent page;
  page.Row(700, {{50, "Monday"}, {150, "9:00 to 17:00"}}).Row(680, {{50, "Tuesday"}, {150, "closed"}});
  page.Text(150, 660, "9:00 to 20:00").Text(50, 654, "Thursday").Text(150, 648, "late shift only by phone");
  EXPECT_EQ(page.Tables(), Tables{"*Monday | 9:00 to 17:00\n*Tuesday | closed\n"
                                  "*Thursday | 9:00 to 20:00 late shift only by phone"});
}

TEST(TableCells, HoursStandBesideTheMiddleOfLessonsInTwoLines) {
  PageContent page;
  page.Line(50, 712, 290, 712).Row(700, {{130, "Mon"}, {190, "Tue"}, {250, "Wed"}}, "F2").Line(50, 694, 290, 694);
  std::string rows = "* | *Mon | *Tue | *Wed";
  for (int hour = 1; hour < 7; ++hour) {
    const double y = 710 - 29.0 * hour;
    const std::string name = std::to_string(hour) + ". hour";
    page.Text(52, y - 7, name);
    for (const auto& [x, subject] : {std::pair(130, "Music"), {190, "Art"}, {250, "Sport"}})
      page.Text(x, y, subject).Text(x, y - 14, "B20" + std::to_string(hour));
    page.Line(50, y - 19, 290, y - 19);
    const std::string room = " B20" + std::to_string(hour);
    rows += "\n*" + name + " | Music" + room + " | Art" + room + " | Sport" + room;
  }
  EXPECT_EQ(page.Tables(), Tables{rows});
}

TEST(TableCells, RulesBetweenRowsAreNeitherAboveTheFirstNorBelowTheLast) {
  // Two programmes share lines by chance. Their rules are dots.
  PageContent page;
  for (const double x : {50, 250}) {
    const double top = x == 50 ? 700 : 690;
    for (double y : {top - 18, top - 48, top - 66})
      for (double dot = x - 5; dot < x + 120; dot += 1.5) page.Line(dot, y, dot + 0.75, y);
    page.Row(top, {{x, "6:30"}, {x + 25, "Songs of old"}}).Text(x + 25, top - 12, "sailors");
    page.Row(top - 30, {{x, "7:15"}, {x + 25, "The long table for"}}).Text(x + 25, top - 42, "Everybody");
    page.Row(top - 60, {{x, "8:00"}, {x + 25, "News"}}).Row(top - 78, {{x, "8:10"}, {x + 25, "Jazz"}});
  }
  EXPECT_EQ(
      page.Tables(),
      Tables(2, "*6:30 | Songs of old sailors\n*7:15 | The long table for Everybody\n*8:00 | News\n*8:10 | Jazz"));
}

TEST(TableCells, TextsOfTwoColumnsMayStandAsCloseAsWords) {
  PageContent page;
  page.Row(700, {{50, "Lot"}, {69, "Description"}, {250, "Price"}}, "F2").Line(50, 695, 280, 695);
  const std::vector<NamedRow> rows = {
      {"1", "Chest of drawers", "60"}, {"2", "Table", "150"}, {"313", "Pair of chairs", "200"}, {"4", "Mirror", "45"}};
  EXPECT_EQ(page.Tables(), Tables{"*Lot | *Description | *Price" + AddRows(&page, {50, 69, 250}, rows)});
}

TEST(TableCells, AValueMayStandRightBehindTheLongestName) {
  PageContent page;
  const std::pair<const char*, const char*> rows[] = {
      {"Invoice number", "2031"}, {"Date", "4 May 2026"}, {"Customer", "C-188"}, {"Due", "18 May 2026"}};
  for (double y = 700; const auto& [name, value] : rows) page.Text(50, y, name, "F2").Text(126, y, value), y -= 16;
  EXPECT_EQ(page.Tables(), Tables{"*Invoice number | 2031\n*Date | 4 May 2026\n*Customer | C-188\n*Due | 18 May 2026"});
}

TEST(TableCells, LinesWithWordsInManyColumnsAreRows) {
  // The words fill their columns, and none begins with a capital. The last two say something else.
  PageContent page;
  page.Row(700, {{50, "Tag"}, {84, "First"}, {118, "Second"}, {155, "Third"}, {189, "Fourth"}});
  std::string said = "*Tag | *First | *Second | *Third | *Fourth";
  for (int i = 1; i < 8; ++i) {
    const std::string number = std::to_string(i);
    const std::string end = i < 7 ? "door" + number : "0";
    page.Row(700 - 12 * i,
             {{50, "line" + number}, {84, "lamp" + number}, {118, "chair" + number}, {155, end}, {189, end}});
    said += "\n*line" + number + " | lamp" + number + " | chair" + number + " | " + end + " | " + end;
  }
  EXPECT_EQ(page.Tables(), Tables{said});
}

TEST(TableCells, RowsBeginWhereTheirNamesDo) {
  // No entry begins with a capital, most fill their columns, and justified words stand as far apart as columns.
  PageContent page;
  page.Row(700, {{50, "sign"}, {95, "purpose"}, {220, "source"}, {270, "print"}}).Line(50, 694, 310, 694);
  page.Row(682, {{50, "+mc"}, {95, "small letters for a name"}, {220, "+mc.acc"}, {270, "acc.pl"}});
  page.Row(670, {{50, "+ol"}, {95, "object"}, {134.5, "language"}, {188, "text"}, {220, "+ol.un"}, {270, "clerm"}});
  page.Text(95, 658, "that may stand in lines");
  page.Row(646, {{50, "+al"}, {95, "words that stand out of"}, {220, "+al.horse"}, {270, "horse"}});
  page.Text(95, 634, "others");
  page.Row(622, {{50, "+te"}, {95, "terms that are used here"}, {220, "+te.causa"}, {270, "causa"}});
  EXPECT_EQ(page.Tables(), Tables{"*sign | *purpose | *source | *print\n"
                                  "*+mc | small letters for a name | +mc.acc | acc.pl\n"
                                  "*+ol | object language text that may stand in lines | +ol.un | clerm\n"
                                  "*+al | words that stand out of others | +al.horse | horse\n"
                                  "*+te | terms that are used here | +te.causa | causa"});
}

TEST(TableCells, NumbersThatCountTellTheRows) {
  // The cells of a row stand at its top, and rows are as close as lines.
  PageContent page;
  page.Row(700, {{50, "Part"}, {120, "Lesson"}, {170, "What"}, {260, "Needs"}});
  for (const double y : {712, 694, 626}) page.Line(50, y, 330, y);
  page.Row(680, {{50, "Programs"}, {120, "1"}, {170, "Introducing the"}})
      .Row(668, {{50, "and data"}, {170, "Markdown"}});
  page.Row(656, {{120, "2"}, {170, "Vectors, data"}, {260, "tidy, car"}}).Row(644, {{170, "Frames"}, {260, "of 2017"}});
  page.Row(632, {{120, "3"}, {170, "Exploring"}, {260, "tidy"}});
  EXPECT_EQ(page.Tables(),
            Tables{"*Part | *Lesson | *What | *Needs\n*Programs and data [3x1] | 1 | Introducing the Markdown | "
                   "\n2 | Vectors, data Frames | tidy, car of 2017\n3 | Exploring | tidy"});

  PageContent bill;  // the sums are no part of the last row
  for (const double y : {712, 694, 606}) bill.Line(50, y, 330, y);
  bill.Row(700, {{50, "No."}, {80, "What"}, {EndingAt(260, "1"), "Price"}, {EndingAt(310, "1"), "Sum"}});
  std::string said = "*No. | *What | *Price | *Sum";
  for (int i = 1; i < 4; ++i) {
    const std::string number = std::to_string(i);
    bill.Row(696 - 15.5 * i, {{50, number}, {80, "Lamp " + number}, {240, "1" + number}, {300, "3" + number}});
    said += "\n" + number + " | *Lamp " + number + " | 1" + number + " | 3" + number;
  }
  bill.Row(634, {{240, "Total"}, {300, "96"}}).Row(618.5, {{240, "Tax"}, {300, "18"}});
  EXPECT_EQ(bill.Tables(), Tables{said + "\n |  | Total | 96\n |  | Tax | 18"});
}

TEST(TableCells, LinesBetweenTwoRulesAreRowsWhereTheyBeginAnew) {
  // The same again and again, or centred below something wider, goes on from nothing.
  PageContent page;
  for (const double y : {712, 694, 650, 620}) page.Line(50, y, 260, y);
  page.Row(700, {{50, "Ion"}, {100, "First"}, {180, "Unit"}});
  page.Row(682, {{50, "Kalium"}, {93, "(2e) + (2f)"}, {180, "TB"}})
      .Row(670, {{50, "Mangan"}, {110, "(2g)"}, {180, "TB"}});
  page.Row(658, {{50, "Chlor"}, {93, "(2a) + (2b)"}, {180, "TB"}});
  page.Row(638, {{50, "Helium"}, {110, "(8r)"}, {180, "GB"}}).Row(626, {{50, "Argentum"}, {110, "(4k)"}, {180, "GB"}});
  EXPECT_EQ(page.Tables(), Tables{"*Ion | *First | *Unit\n*Kalium | (2e) + (2f) | TB\n*Mangan | (2g) | TB\n"
                                  "*Chlor | (2a) + (2b) | TB\n*Helium | (8r) | GB\n*Argentum | (4k) | GB"});
}

TEST(TableCells, ALineGoesOnWithWhatHadNoRoomAboveIt) {
  // In several columns, with capitals, and up to the end of the table.
  PageContent page;
  for (const double y : {712, 694, 604}) page.Line(50, y, 310, y);
  page.Row(700, {{50, "First week"}, {140, "Second week"}, {230, "Third week"}});
  page.Row(682, {{50, "Model types"}, {140, "Deep learning"}, {230, "Bayes"}});
  page.Row(670, {{50, "Model fitting by"}, {140, "Linear systems"}, {230, "Optimal or other"}});
  page.Row(658, {{50, "Newton"}, {230, "Control"}})
      .Row(646, {{50, "Project day"}, {140, "Dynamic, neural"}, {230, "Hidden"}});
  page.Text(140, 634, "Networks").Row(622, {{50, "Dimensions and"}, {140, "Project day"}, {230, "Causality"}});
  page.Text(50, 610, "Reduction");
  EXPECT_EQ(page.Tables(), Tables{"*First week | *Second week | *Third week\n*Model types | Deep learning | Bayes\n"
                                  "*Model fitting by Newton | Linear systems | Optimal or other Control\n"
                                  "*Project day | Dynamic, neural Networks | Hidden\n"
                                  "*Dimensions and Reduction | Project day | Causality"});
}

TEST(TableCells, ANewRowBeginsWhereAllColumnsHaveAnEntryAgain) {
  PageContent page;
  for (const double y : {712, 694, 620}) page.Line(50, y, 350, y);
  page.Row(700, {{50, "Package"}, {145, "What for"}}).Row(682, {{50, "geometry"}, {145, "sets the size of the page"}});
  page.Row(670, {{50, "fonts, symbols"}, {145, "supplies fonts for mathematics"}}).Text(50, 658, "booktabs");
  page.Row(646, {{50, "graphicx"}, {145, "handles pictures"}}).Row(634, {{50, "comment"}, {145, "shows tips"}});
  EXPECT_EQ(page.Tables(),
            Tables{"*Package | *What for\n*geometry | sets the size of the page\n"
                   "*fonts, symbols booktabs | supplies fonts for mathematics\n*graphicx | handles pictures\n"
                   "*comment | shows tips"});
}

TEST(TableCells, EachLineWithAnEntryInManyColumnsIsARow) {
  // White parts pairs of them.
  PageContent page;
  page.Row(700, {{50, "Name"}, {100, "It replaces"}, {190, "What for"}, {290, "Comes from"}}).Line(50, 694, 345, 694);
  std::string said = "*Name | *It replaces | *What for | *Comes from";
  double y = 690;
  for (const std::string item : {"ex", "list", "item"}) {
    y -= 10;
    for (const std::string place : {"begin", "end"}) {
      page.Row(y, {{50, "+" + place.substr(0, 1) + item}, {100, place + "-" + item}});
      page.Row(y, {{190, place + " of the " + item}, {290, place + " " + item}});
      said += "\n*+" + place.substr(0, 1) + item + " | " + place + "-" + item + " | " + place + " of the " + item +
              " | " + place + " " + item;
      y -= 12;
    }
  }
  EXPECT_EQ(page.Tables(), Tables{said});
}

TEST(TableCells, ALinkThatFillsItsCellPartsNone) {
  // Its underline reaches from side to side.
  PageContent page;
  for (const double x : {50, 110, 174, 230}) page.Line(x, 660, x, 712);
  for (const double y : {712, 694, 660}) page.Line(50, y, 230, y);
  page.Row(699, {{55, "Before"}, {112, "Link"}, {178, "After"}})
      .Row(682, {{55, "One"}, {112, "every item of"}, {178, "Two"}});
  page.Text(112, 668, "all items").Line(112, 680.5, 172, 680.5).Line(112, 666.5, 150, 666.5);
  EXPECT_EQ(page.Tables(), Tables{"*Before | *Link | *After\nOne | every item of all items | Two"});
}

TEST(TableCells, WordsOnAPictureInARowAreOneCell) {
  PageContent page;
  std::string keys;
  for (const char letter : {'A', 'B', 'C', 'D', 'E'}) {
    const double y = 700 - 45 * (letter - 'A');
    const std::string name = "key" + std::string(1, letter);
    page.Text(50, y, name, "F3").Add(".2 g 150 " + std::to_string(y) + " 50 40 re f 1 g");
    page.Row(y + 28, {{155, "L"}, {185, std::string(1, letter)}}).Text(172, y + 10, "7");
    page.Add("0 g").Text(250, y, "extra" + name, "F3").Text(330, y, "Says " + std::string(letter - 'A' + 1, 'n'));
    keys += (keys.empty() ? "*" : "\n*") + name + " | L " + letter + " 7 | extra" + name + " | Says " +
            std::string(letter - 'A' + 1, 'n');
  }
  EXPECT_EQ(page.Tables(), Tables{keys});
}

TEST(TableCells, BordersRightBelowTheTextUnderlineNothing) {
  // Drawn cell by cell, without a margin around the widest text of each column.
  PageContent page;
  double y = 700;
  for (const auto& [name, town] : std::vector<std::pair<std::string, std::string>>{
           {"Name", "Town"}, {"Anna Berg", "Oslo"}, {"Tom", "Bremen"}, {"Eva", "Lyon"}}) {
    page.Row(y, {{50, name}, {99, town}});
    for (const double edge : {y - 2.5, y + 9.5}) page.Line(50, edge, 99, edge).Line(99, edge, 133, edge);
    for (const double x : {50, 99, 133}) page.Line(x, y - 2.5, x, y + 9.5);
    y -= 12;
  }
  EXPECT_EQ(page.Tables(), Tables{"*Name | *Town\n*Anna Berg | Oslo\n*Tom | Bremen\n*Eva | Lyon"});
}

TEST(TableCells, ACurveInACellIsNeitherAnArrowNorAChart) {
  for (const bool isWide : {false, true}) {
    PageContent page;
    double y = 700;
    for (const double x : {50, 110, 200, 260}) page.Line(x, 652, x, 712);
    for (int i = 0; i < 6; ++i) page.Line(50, 712 - 12 * i, 260, 712 - 12 * i);
    page.Row(y + 3, {{54, "Name"}, {114, "Year"}, {204, "Sum"}}, "F2");
    for (const std::string name : {"Ann", "Tom", "Eva", "Kim"}) {
      y -= 12;
      page.Row(y + 3, {{54, name}, {204, "The 12"}});
      const std::string end = std::to_string(isWide ? 190 : 140);
      page.Add("120 " + std::to_string(y + 2) + " m 125 " + std::to_string(y + 11.7) + " l 130 " +
               std::to_string(y + 4) + " l " + end + ' ' + std::to_string(y + 9) + " l S");
    }
    EXPECT_EQ(page.Tables(), Tables{"*Name | *Year | *Sum\n*Ann |  | The 12\n*Tom |  | The 12\n*Eva |  | The 12\n"
                                    "*Kim |  | The 12"})
        << isWide;
  }
}

TEST(TableCells, BelowWordsNumbersTellWhatCodeMeans) {
  PageContent page;
  page.Text(50, 760, "What each command of this package says today");
  std::string said;
  double y = 700;
  for (const auto& [code, date] : std::vector<std::pair<std::string, std::string>>{{"longday", "Friday the tenth"},
                                                                                   {"day", "Friday"},
                                                                                   {"usday", "10 May 2015"},
                                                                                   {"numbers", "10/05/2015"},
                                                                                   {"short", "10/5/15"}}) {
    page.Text(50, y, code, "F3").Text(130, y, date);
    said += (said.empty() ? "*" : "\n*") + code + " | " + date;
    y -= 12;
  }
  EXPECT_EQ(page.Tables(), Tables{said});
}

TEST(TableCells, CodeBetweenUprightRulesStandsInCells) {
  PageContent page;
  page.Text(50, 740, "The signs below are written with these commands, each on its key.");
  for (const double x : {50, 80, 120, 180}) page.Line(x, 600, x, 712);
  std::string said;
  double y = 700;
  for (const auto& [sign, code] : std::vector<std::pair<std::string, std::string>>{
           {"e", "exp"}, {"i", "img"}, {">", "gt"}, {"x", "mul"}, {"b", "bit"}, {"<", "lt"}, {"k", "key"}}) {
    page.Text(54, y, sign).Text(124, y, '{' + code + '}', "F3");
    said += (said.empty() ? "*" : "\n*") + sign + " | {" + code + '}';
    y -= 15;
  }
  EXPECT_EQ(page.Tables(), Tables{said});
}

TEST(TableCells, LettersOfANameMayStandHigherOrLower) {
  PageContent page;
  page.Add("BT /F1 10 Tf 50 700 Td (L) Tj /F1 7 Tf 2 2 Td (A) Tj /F1 10 Tf 3.2 -2 Td (T) Tj 4.4 -2.2 Td (E) Tj " +
           std::string("5.4 2.2 Td (X) Tj ET"));
  page.Text(75, 700, "name:").Text(150, 700, "OT1");
  page.Row(688, {{50, "Public name:"}, {150, "English text"}}).Row(676, {{50, "Author:"}, {150, "Ann Hill"}});
  page.Row(664, {{50, "Signs:"}, {150, "all"}});
  EXPECT_EQ(page.Tables(),
            Tables{"*L A T E X name: | OT1\n*Public name: | English text\n*Author: | Ann Hill\n*Signs: | all"});
}

TEST(TableCells, SignsOfATallStrokeAreNoLines) {
  PageContent page;
  page.Line(50, 715, 250, 715).Row(700, {{50, "Kind"}, {130, "Name"}, {220, "Years"}}).Line(50, 694, 250, 694);
  page.Row(680, {{50, "Birds"}, {130, "Heron"}, {220, "12"}}).Row(664, {{130, "Gull"}, {220, "19"}});
  page.Row(648, {{50, "Trees"}, {130, "Oak"}, {220, "700"}}).Row(632, {{130, "Elm"}, {220, "400"}});
  page.Line(50, 624, 250, 624);
  for (const double y : {686, 680, 674, 668, 654, 648, 642, 636}) page.Text(110, y, "|", "F4");
  EXPECT_EQ(page.Tables(), Tables{"*Kind | *Name | *Years\n*Birds [2x1] | *Heron ∣ | 12\n*Gull | 19\n"
                                  "*Trees [2x1] | *Oak ∣ | 700\n*Elm | 400"});
}

TEST(TableCells, UprightRulesMayBeDrawnRowByRow) {
  // A heading parts two tables.
  PageContent page;
  page.Text(50, 740, "The signs below are written with these commands, each on its key.");
  const std::vector<NamedRow> rows = {{"e", "", "exp"},  {"o", "", "degree"},    {"", "", "square"},
                                      {"", "", "alpha"}, {"x", "", "transpose"}, {"i", "I", "img"},
                                      {"k", "K", "key"}};
  const auto add = [&](double y, const std::string& sign) {
    std::string said;
    for (const auto& [name, key, code] : rows) {
      for (const double x : {50, 80, 120, 190}) page.Line(x, y - 5, x, y + 12);
      if (!name.empty()) page.Text(54, y, name);
      if (!key.empty()) page.Text(95, y, key);
      page.Text(124, y, sign + code, "F3");
      said +=
          (said.empty() ? "" : "\n") + std::string(name.empty() ? "" : "*") + name + " | " + key + " | " + sign + code;
      y -= 17;
    }
    page.Line(50, y + 12, 190, y + 12);
    return said;
  };
  const Tables tables = {add(568, "-"), add(700, "+")};
  page.Text(90, 585, "Others", "F2").Line(50, 580, 190, 580);
  EXPECT_EQ(page.Tables(), tables);
}

TEST(TableCells, TextBesideATableMovesNoneOfItsLines) {
  // The lines of the other column of the page stand a little higher or lower.
  PageContent page;
  for (int i = 0; i < 20; ++i) page.Text(50, 740 - 11.5 * i, "Authors who prepare their text for the journal");
  for (const double y : {712, 694, 574}) page.Line(320, y, 560, y);
  page.Row(699, {{320, "Journal"}, {500, "option"}});
  std::string said = "*Journal | *option";
  double y = 683;
  for (const std::string journal : {"Acoustics", "Microfluids", "Chaos", "Applied", "Chemistry", "Mathematics",
                                    "Energy", "Plasmas", "Instruments"}) {
    const std::string option(journal, 0, 3);
    page.Row(y, {{320, journal}, {500, option}});
    said += "\n*" + journal + " | " + option;
    y -= 12.8;
  }
  EXPECT_EQ(page.Tables(), Tables{said});
}

TEST(TableCells, RulesPartGroupsOfRowsOrColumns) {
  const auto frame = [](const std::vector<int>& x, const std::vector<int>& y) {
    PageContent page;
    for (const int at : x) page.Line(at, y.back(), at, y.front());
    for (const int at : y) page.Line(x.front(), at, x.back(), at);
    return page;
  };
  PageContent rows = frame({50, 160, 210, 260}, {712, 694, 654, 630});
  rows.Row(700, {{55, "Anomaly"}, {165, "Weak"}, {215, "Strong"}});
  rows.Row(683, {{55, "Dirty read"}, {165, "Yes"}, {215, "No"}})
      .Row(671, {{55, "Lost update"}, {165, "Yes"}, {215, "No"}});
  rows.Row(659, {{55, "Other read"}, {165, "Yes"}, {215, "No"}});
  rows.Row(643, {{55, "Short fork"}, {165, "Yes"}, {215, "Yes"}})
      .Row(633, {{55, "Long fork"}, {165, "Yes"}, {215, "No"}});
  EXPECT_EQ(rows.Tables(), Tables{"*Anomaly | *Weak | *Strong\n*Dirty read | Yes | No\n*Lost update | Yes | No\n"
                                  "*Other read | Yes | No\n*Short fork | Yes | Yes\n*Long fork | Yes | No"});

  std::vector<int> y = {712, 694};
  std::string said = "*Place | *Stops | *Lines";
  while (y.size() < 7) y.push_back(y.back() - 14);
  PageContent columns = frame({50, 110, 200}, y);
  columns.Row(700, {{55, "Place"}, {115, "Stops"}, {160, "Lines"}});
  for (size_t i = 1; i + 1 < y.size(); ++i) {
    const std::string number = std::to_string(i);
    columns.Row(y[i] - 10, {{55, "Town " + number}, {120, "10" + number}, {165, "30" + number}});
    said += "\n*Town " + number + " | 10" + number + " | 30" + number;
  }
  EXPECT_EQ(columns.Tables(), Tables{said});
}

TEST(TableCells, LongGroupsKeepTheirRowsBelowOneName) {
  PageContent page;
  page.Row(705, {{60, "Club"}, {160, "Player"}, {260, "Points"}}, "F2").Line(50, 718, 350, 718).Line(50, 700, 350, 700);
  std::string rows = "*Club | *Player | *Points";
  for (int i = 0; i < 12; ++i) {
    const int y = 685 - 18 * i;
    const std::string player = std::string("Player ") + static_cast<char>('A' + i), points = std::to_string(7 * i % 10);
    page.Row(y, {{160, player}, {260, points}}).Line(i % 6 == 5 ? 50 : 150, y - 3, 350, y - 3);
    // The names stand in the middle of their groups.
    if (i % 6 == 2) page.Text(60, y - 9, i < 6 ? "Knights" : "Rooks");
    rows += i == 0 ? "\n*Knights [6x1] | " : i == 6 ? "\n*Rooks [6x1] | " : "\n";
    rows += "*" + player + " | " + points;
  }
  for (const int x : {50, 150, 250, 350}) page.Line(x, 718, x, 484);
  EXPECT_EQ(page.Tables(), Tables{rows});
}

TEST(TableCells, EntriesGoOnWithSmallLettersWhateverNamesBeginWith) {
  // The lowered letter of a name is no line that others could be closer to.
  PageContent page;
  page.Row(700, {{50, "Option"}, {120, "Type"}, {180, "Explanation"}}).Line(50, 694, 330, 694);
  page.Row(680, {{50, "image"}, {120, "T"}}).Text(125.5, 677.8, "E");
  page.Row(680, {{131.5, "X"}, {180, "Puts a picture there."}});
  page.Row(668, {{50, "padding"}, {120, "number"}, {180, "Leaves so much white around the"}}).Text(180, 656, "sign.");
  page.Row(644, {{50, "angle"}, {120, "number"}, {180, "Turns it."}});
  EXPECT_EQ(page.Tables(), Tables{"*Option | *Type | *Explanation\n*image | T E X | Puts a picture there.\n"
                                  "*padding | number | Leaves so much white around the sign.\n"
                                  "*angle | number | Turns it."});
}

TEST(TableCells, CallsOfProgramsAreNoFormulas) {
  PageContent page;
  page.Row(700, {{50, "Return"}, {150, "Name"}}, "F2").Row(686, {{50, "void"}, {150, "fill( )"}});
  page.Row(672, {{50, "void"}, {150, "clip( )"}}).Row(658, {{50, "void"}, {150, "save( )"}});
  EXPECT_EQ(page.Tables(), Tables{"*Return | *Name\nvoid | fill( )\nvoid | clip( )\nvoid | save( )"});
}

TEST(TableCells, CellsOfSpreadsheetsStandAsCloseAsWords) {
  // Heads at the left of their columns, numbers at the right, and text right behind them. Small fonts leave room
  // between the rows.
  const std::vector<std::array<std::string, 5>> rows = {{"3139", "Puncture", "7", "15", "yes"},
                                                        {"6135", "Black and white page", "120", "8", "no"},
                                                        {"3749", "Blanket", "31", "", "no"},
                                                        {"8680", "Child seat", "5", "112", "yes"}};
  for (const double height : {13, 17}) {
    PageContent page;
    page.Row(700, {{50, "Code"}, {102, "Article"}, {212, "In stock"}, {272, "Sold"}, {332, "Seen"}});
    std::string said = "*Code | *Article | *In stock | *Sold | *Seen";
    double y = 700;
    for (const auto& [code, article, stock, sold, seen] : rows) {
      page.Row(y -= height, {{EndingAt(100, code), code}, {102, article}, {EndingAt(270, stock), stock}});
      page.Row(y, {{EndingAt(330, sold), sold}, {332, seen}});
      said += "\n*" + code + " | " + article + " | " + stock + " | " + sold + " | " + seen;
    }
    EXPECT_EQ(page.Tables(), Tables{said}) << height;
  }
}

TEST(TableCells, SpreadsheetsMayWriteSeveralCellsInOneGo) {
  PageContent page;
  page.Row(700, {{50, "Code"}, {102, "Article"}, {212, "In stock"}, {272, "Sold"}, {332, "Seen"}});
  std::string said = "*Code | *Article | *In stock | *Sold | *Seen";
  double y = 700;
  for (const auto& [code, stock, sold] : std::vector<std::array<std::string, 3>>{
           {"3139", "7", "15"}, {"6135", "120", "8"}, {"3749", "31", "64"}, {"8680", "5", "112"}}) {
    y -= 13;
    const auto moveTo = [](double x, double end) { return ") " + std::to_string(100 * (end - x)) + " ("; };
    page.Text(EndingAt(100, code), y, code)
        .Add("BT /F1 10 Tf 1 0 0 1 102 " + std::to_string(y) + " Tm [(Lamp " + code +
             moveTo(EndingAt(270, stock), 102 + 50.03) + stock + moveTo(EndingAt(330, sold), 270) + sold + ")] TJ ET")
        .Text(332, y, "yes");
    said += "\n*" + code + " | Lamp " + code + " | " + stock + " | " + sold + " | yes";
  }
  EXPECT_EQ(page.Tables(), Tables{said});
}

TEST(TableCells, SpreadsheetsFromRightToLeftArePaintedSo) {
  PageContent page;
  page.Text(250, 700, "abcd", "F4").Text(192, 700, "efg", "F4").Text(122, 700, "hij", "F4");
  double y = 700;
  for (const auto& [name, count, price] : std::vector<std::array<std::string, 3>>{
           {"kl", "12", "15.68"}, {"mnop", "7", "225.36"}, {"qr", "164", "8.10"}, {"st", "31", "57.69"}}) {
    y -= 13;
    page.Text(250, y, name, "F4").Text(EndingAt(248, count), y, count).Text(EndingAt(190, price), y, price);
  }
  const std::vector<std::string> tables = page.Tables();
  ASSERT_EQ(tables.size(), 1U);
  for (const std::string row : {" | 12 | 15.68", " | 7 | 225.36", " | 164 | 8.10", " | 31 | 57.69"})
    EXPECT_NE(tables.front().find(row), std::string::npos) << tables.front();
}

TEST(TableCells, PeopleEndTheLinesOfHeadsThemselves) {
  // Such cells are painted behind the others of their row, and their lines may stand further apart than rows.
  PageContent page;
  page.Text(50, 700, "Donor").Text(192, 700, "Amount").Text(252, 700, "Paid by");
  page.Text(122, 715, "Given").Text(122, 700, "on");
  std::string said = "*Donor | *Given on | *Amount | *Paid by";
  double y = 700;
  for (const auto& [donor, day, amount] : std::vector<std::array<std::string, 3>>{{"Ilse", "4 May", "1820"},
                                                                                  {"Hamish", "12 June", "77"},
                                                                                  {"Petra", "1 July", "205"},
                                                                                  {"Osman", "9 May", "61"}}) {
    page.Row(y -= 13, {{50, donor}, {122, day}, {EndingAt(250, amount), amount}, {252, "card"}});
    said += "\n*" + donor + " | " + day + " | " + amount + " | card";
  }
  EXPECT_EQ(page.Tables(), Tables{said});
}

TEST(TableCells, NumbersOfSpreadsheetsStandFarFromTheirHeads) {
  // The years stand in the middle above two columns each, and reach over the edge between these.
  PageContent page;
  page.Row(713, {{130, "2024"}, {230, "2025"}});
  page.Row(700, {{50, "Machine"}, {102, "Units"}, {152, "Faults"}, {202, "Units"}, {252, "Faults"}, {302, "Notes"}});
  std::string said = "*Machine [2x1] | *2024 [1x2] | *2025 [1x2] | *Notes [2x1]\n*Units | *Faults | *Units | *Faults";
  double y = 700;
  const std::vector<std::array<std::string, 5>> rows = {{"Saw 1", "7632", "2", "3032", "1"},
                                                        {"Drill 2", "5512", "28", "5929", "10"},
                                                        {"Drill 3", "2908", "8", "1927", "37"},
                                                        {"Saw 4", "3823", "21", "3395", "31"}};
  for (const auto& [machine, units, faults, later, more] : rows) {
    page.Row(y -= 13, {{50, machine}, {EndingAt(150, units), units}, {EndingAt(200, faults), faults}});
    page.Row(y, {{EndingAt(250, later), later}, {EndingAt(300, more), more}, {302, "noisy"}});
    said += "\n*" + machine + " | " + units + " | " + faults + " | " + later + " | " + more + " | noisy";
  }
  EXPECT_EQ(page.Tables(), Tables{said});
}

TEST(TableCells, NumbersOfSpreadsheetsKeepToTheColumnsOfTheirHeads) {
  // The table above has more columns, with text at the left where the one below has numbers at the right.
  PageContent page;
  std::string above;
  std::string below;
  double y = 700;
  for (const auto& [name, group, bus, food] : std::vector<std::array<std::string, 4>>{{"Name", "Class", "Bus", "Food"},
                                                                                      {"Anna", "5a", "14", "milk"},
                                                                                      {"Jonas", "2c", "2", "nuts"},
                                                                                      {"Farida", "9a", "14", "milk"},
                                                                                      {"Hamish", "4b", "1", "nuts"}}) {
    const bool isHead = above.empty();
    page.Row(y -= 13, {{50, name}, {122, group}, {210, bus}, {262, food}}, isHead ? "F2" : "F1");
    page.Text(isHead ? 332 : EndingAt(400, "2021"), y, isHead ? "Since" : "2021", isHead ? "F2" : "F1");
    const std::string mark = isHead ? " | *" : " | ";
    above +=
        (isHead ? "*" : "\n*") + name + mark + group + mark + bus + mark + food + mark + (isHead ? "Since" : "2021");
  }
  y -= 26;
  page.Row(y, {{50, "Ward"}, {122, "Start"}, {192, "End"}, {262, "Beds"}}, "F2");
  below = "*Ward | *Start | *End | *Beds";
  for (const auto& [ward, start, end, beds] :
       std::vector<std::array<std::string, 4>>{{"Surgery", "2350", "1458", "28"},
                                               {"Children", "0621", "0756", "9"},
                                               {"Day clinic", "1019", "1535", "14"}}) {
    page.Row(y -= 13,
             {{50, ward}, {EndingAt(190, start), start}, {EndingAt(260, end), end}, {EndingAt(330, beds), beds}});
    below += "\n*" + ward + " | " + start + " | " + end + " | " + beds;
  }
  EXPECT_EQ(page.Tables(), (Tables{above, below}));
}

TEST(TableCells, TimesBesideEachOtherAreColumns) {
  // A program that reads scans puts a blank behind each of them.
  PageContent page;
  std::string said;
  double y = 700;
  for (const auto& [stop, minute] : std::vector<std::pair<std::string, std::string>>{
           {"Hospital", "16"}, {"School Lane", "24"}, {"Market Square", "32"}, {"Fishers Green", "36"}}) {
    std::vector<std::pair<double, std::string>> row = {{50, stop}};
    said += (said.empty() ? "*" : "\n*") + stop;
    for (int hour = 5; hour < 10; ++hour) {
      const std::string time = "0" + std::to_string(hour) + ":" + minute;
      row.push_back({140 + 28 * (hour - 5), time + " "});
      said += " | " + time;
    }
    page.Row(y -= 20, row);
  }
  EXPECT_EQ(page.Tables(), Tables{said});
}

TEST(TableCells, EachLineOfMeasuresIsARow) {
  PageContent page;
  for (double y : {720, 700, 660, 640, 600}) page.Line(50, y, 300, y);
  for (double x : {50, 300}) page.Line(x, 600, x, 720);
  page.Line(150, 660, 150, 700).Line(150, 600, 150, 640);
  page.Text(55, 705, "Washing", "F2").Row(687, {{55, "Load"}, {155, "8 kg"}}).Row(667, {{55, "Time"}, {155, "3:28 h"}});
  page.Text(55, 645, "Spinning", "F2")
      .Row(627, {{55, "Speed"}, {155, "9 rpm"}})
      .Row(607, {{55, "Left"}, {155, "53 %"}});
  EXPECT_EQ(page.Tables(), Tables{"Washing [1x2]\n*Load | 8 kg\n*Time | 3:28 h\n"
                                  "Spinning [1x2]\n*Speed | 9 rpm\n*Left | 53 %"});
}

TEST(TableCells, RowsMayStandFarApartOrBeNumbered) {
  PageContent page;
  page.Row(700, {{50, "Age"}, {150, "Dose"}, {250, "A day"}}, "F2");
  page.Text(50, 665, "Syrup").Row(630, {{50, "Child"}, {150, "\\275"}, {250, "2"}});
  page.Row(595, {{50, "Adult"}, {150, "2"}, {250, "3"}});
  page.Row(500, {{50, "Line"}, {80, "Income"}, {250, "Sum"}}, "F2");
  page.Row(485, {{50, "1"}, {80, "From work"}, {250, "8,759"}})
      .Row(470, {{50, "2"}, {80, "From letting"}, {250, "1,107"}});
  page.Row(300, {{52, "Closes"}, {150, "Leaves"}, {250, "Arrives"}})
      .Row(285, {{57.5, "9:15"}, {156.4, "9:50"}, {253, "10:05"}});
  page.Row(200, {{50, "Monday"}, {150, "9:15"}}).Row(172, {{50, "Friday"}, {150, "8:30"}});
  page.Row(144, {{50, "Sunday"}, {150, "7:45"}});
  EXPECT_EQ(page.Tables(), (Tables{"*Age | *Dose | *A day\nSyrup |  | \n*Child | \u00BD | 2\n*Adult | 2 | 3",
                                   "*Line | *Income | *Sum\n1 | *From work | 8,759\n2 | *From letting | 1,107",
                                   "*Closes | *Leaves | *Arrives\n9:15 | 9:50 | 10:05",
                                   "*Monday | 9:15\n*Friday | 8:30\n*Sunday | 7:45"}));
}

TEST(TableCells, CellsMayStandInTheMiddleOfHighRows) {
  PageContent page;
  page.Row(676, {{40, "Room"}, {90, "What it offers"}, {183, "Booking"}}, "F2");
  page.Text(40, 635, "Hall").Text(90, 647, "A stage, a piano").Text(90, 635, "and two hundred").Text(90, 623, "chairs");
  page.Text(183, 641, "Office,").Text(183, 629, "weekdays");
  page.Row(595, {{40, "Kitchen"}, {90, "Two ovens"}, {183, "Caretaker"}});
  page.Text(40, 549, "Studio").Text(90, 561, "Mirrors, a sprung").Text(90, 549, "floor and light in");
  page.Text(90, 537, "the morning").Text(183, 555, "Anna, by mail").Text(183, 543, "or at the desk");
  EXPECT_EQ(page.Tables(), (Tables{"*Room | *What it offers | *Booking\n"
                                   "*Hall | A stage, a piano and two hundred chairs | Office, weekdays\n"
                                   "*Kitchen | Two ovens | Caretaker\n"
                                   "*Studio | Mirrors, a sprung floor and light in the morning | Anna, by mail or at "
                                   "the desk"}));
}

TEST(TableCells, ListsOfWordsMayLackACellOrWrapIt) {
  const std::array<const char*, 3> words[] = {
      {"to lend", "verleihen", "She lent me her bike."},  {"waste", "Abfall", ""},
      {"rubbish", "Abfall, Unrat", "Put it in the bin."}, {"meadow", "Wiese", "Cows stand there."},
      {"bridge", "Steg", "Meet me at the bridge."},       {"to borrow", "ausleihen", "Can I borrow your pen?"}};
  std::string said;
  for (const auto& [word, meaning, sentence] : words)
    said += (said.empty() ? "*" : "\n*") + std::string(word) + " | " + meaning + " | " + sentence;
  for (const bool isWrapped : {false, true}) {
    PageContent page;
    double y = 700;
    for (const auto& [word, meaning, sentence] : words) {
      const std::string text = sentence;
      const bool hasTwoLines = isWrapped && text.size() > 20;
      const size_t middle = hasTwoLines ? text.find(' ', text.size() / 2) : text.size();
      page.Row(y, {{50, word}, {150, meaning}}).Text(280, hasTwoLines ? y + 6 : y, text.substr(0, middle));
      if (hasTwoLines) page.Text(280, y - 6, text.substr(middle + 1));
      y -= isWrapped ? 28 : 16;
    }
    EXPECT_EQ(page.Tables(), Tables{said}) << isWrapped;
  }
}

TEST(TableCells, RowsArePaintedBehindEachOther) {
  // Rules only around the head, and beside the names of groups: a cell with several lines is painted in one go.
  const std::array<const char*, 2> entries[] = {{"BS", "move back a character."},
                                                {"DEL", "delete it."},
                                                {"TAB", "complete the name of a file."},
                                                {"F8", "show the last line."}};
  for (const bool isPaintedByRows : {true, false}) {
    PageContent page;
    for (const double x : {50, 100, 300}) page.Line(x, 622, x, 714);
    for (const double y : {714, 700, 622}) page.Line(50, y, 300, y);
    for (const double y : {687, 650, 637}) page.Line(100, y, 300, y);
    page.Row(703, {{55, "Key"}, {105, "Function"}}).Text(180, 690, "Editing");
    const auto paint = [&](int column, int line) {
      page.Text(column == 0 ? 55 : 105, 676 - 11 * line, entries[line][column]);
    };
    for (int i = 0; i < 6; ++i) isPaintedByRows ? paint(i % 2, i / 2) : paint(i / 3, i % 3);
    page.Text(180, 640, "History").Row(626, {{55, entries[3][0]}, {105, entries[3][1]}});
    EXPECT_EQ(page.Tables(),
              Tables{"*Key | *Function\n | Editing\n" +
                     std::string(isPaintedByRows ? "*BS | move back a character.\n*DEL | delete it.\n"
                                                   "*TAB | complete the name of a file."
                                                 : "*BS DEL TAB | move back a character. delete it. complete the name "
                                                   "of a file.") +
                     "\n | History\n*F8 | show the last line."});
  }
}

TEST(TableCells, AMergedCellIsNotPartedBetweenTheRowsBesideIt) {
  // Its lines stand at the top, or in the middle and so in both rows; each cell is painted in one go, or each line.
  for (const double sport : {689, 678})
    for (const bool isPaintedByLines : {false, true}) {
      PageContent page;
      for (const double x : {50, 100, 170, 240}) page.Line(x, 648, x, 714);
      for (const double y : {714, 700, 648}) page.Line(50, y, 240, y);
      page.Line(50, 674, 170, 674).Row(703, {{55, "Time"}, {105, "Monday"}, {175, "Tuesday"}}, "F2");
      struct Painted {
        double y;
        double x;
        std::string text;
      };
      std::vector<Painted> texts = {{689, 55, "9.00"},     {689, 105, "Maths"},         {678, 105, "Room 4"},
                                    {sport, 175, "Sport"}, {sport - 11, 175, "Hall 2"}, {663, 55, "10.00"},
                                    {663, 105, "French"},  {652, 105, "Room 1"}};
      if (isPaintedByLines) std::ranges::stable_sort(texts, std::greater(), &Painted::y);
      for (const auto& [y, x, text] : texts) page.Text(x, y, text);
      EXPECT_EQ(
          page.Tables(),
          Tables{"*Time | *Monday | *Tuesday\n*9.00 | Maths Room 4 | Sport Hall 2 [2x1]\n*10.00 | French Room 1"});
    }
}

TEST(TableCells, NoRowBeginsWithinANameOrASentence) {
  // Painted line by line, in drawn cells and between rules.
  for (const bool hasCells : {true, false}) {
    PageContent page;
    for (const double x : {50, 150, 350})
      if (hasCells) page.Line(x, 648, x, 714);
    for (const double y : {714, 700, 674, 648}) page.Line(50, y, 350, y);
    page.Row(703, {{55, "Item"}, {155, "Description"}}, "F2");
    page.Row(689, {{55, "Books and"}, {155, "Pens, pencils and all that is made of"}});
    page.Row(678, {{55, "school supplies"}, {155, "paper. Folders."}});
    page.Row(663, {{55, "Travel and"}, {155, "The way home."}}).Row(652, {{55, "other costs"}, {155, "Clothing."}});
    EXPECT_EQ(page.Tables(),
              Tables{"*Item | *Description\n*Books and school supplies | Pens, pencils and all that is made of paper. "
                     "Folders.\n*Travel and other costs | The way home. Clothing."});
  }
}

TEST(TableCells, ANameThatHadRoomAboveBeginsARowAlsoBelowAnOpenSentence) {
  PageContent page;
  for (const double y : {714, 692, 670, 632, 610}) page.Line(50, y, 322, y);
  for (const double y : {712, 690, 668, 652, 630}) page.Line(150, y - 18, 150, y);
  page.Row(698, {{55, "File"}, {155, "Description"}}).Row(676, {{55, "mill-and-pond.tex"}, {155, "Rules for all"}});
  page.Row(654, {{55, "mill.tex"}, {155, "Example in English by Ann Miller"}});
  page.Row(638, {{55, "quay.tex"}, {155, "henry-76 wrote it in German too"}})
      .Row(616, {{55, "README"}, {155, "Readme"}});
  EXPECT_EQ(
      page.Tables(),
      Tables{"*File | *Description\n*mill-and-pond.tex | Rules for all\n*mill.tex | Example in English by Ann Miller\n"
             "*quay.tex | henry-76 wrote it in German too\n*README | Readme"});
}

TEST(TableCells, NumbersAreRowsWhereSeveralArePaintedIntoOneCell) {
  PageContent page;
  for (const double x : {50, 200, 280, 360}) page.Line(x, 622, x, 714);
  for (const double y : {714, 700, 622}) page.Line(50, y, 360, y);
  page.Row(703, {{55, "Sample"}, {205, "Some"}, {285, "None"}});
  for (const double y : {689, 653}) {
    page.Text(55, y, y > 660 ? "Three years old" : "Four years old", "F2");
    page.Text(80, y - 12, "Head Start Group").Text(80, y - 24, "Control Group");
    page.Text(205, y - 12, "85.1%").Text(205, y - 24, "17.3%").Text(285, y - 12, "14.9%").Text(285, y - 24, "82.7%");
  }
  const std::string rows = "\nHead Start Group | 85.1% | 14.9%\nControl Group | 17.3% | 82.7%";
  EXPECT_EQ(page.Tables(),
            Tables{"*Sample | *Some | *None\nThree years old |  | " + rows + "\nFour years old |  | " + rows});
}

TEST(TableCells, NamesAreRowsWhereSeveralArePaintedIntoOneCell) {
  PageContent page;
  const std::vector<std::array<std::string, 2>> rows = {
      {"Theirs", "Ours"},           {"Variability Index", "Index"}, {"Relative Intensity", "Factor"},
      {"Score", "Training Stress"}, {"Power", "Threshold"},         {"Load", "Reserve"}};
  std::string said;
  for (size_t i = 0; i < rows.size(); ++i) {
    said += (i == 0 ? "*" : "\n*") + rows[i][0] + (i == 0 ? " | *" : " | ") + rows[i][1];
    if (i < 3) page.Row(700 - 13.0 * i, {{50, rows[i][0]}, {150, rows[i][1]}}, i == 0 ? "F2" : "F1");
  }
  for (const int column : {0, 1})
    for (const int i : {3, 4, 5}) page.Text(50 + 100 * column, 700 - 13 * i, rows[i][column]);
  EXPECT_EQ(page.Tables(), Tables{said});
}

TEST(TableCells, FilesBesideTheNameOfTheirGroupAreRows) {
  PageContent page;
  for (const double y : {712, 694, 650, 606}) page.Line(45, y, 300, y);
  page.Row(698, {{50, "Kind"}, {110, "File"}, {200, "What it is"}});
  page.Row(682, {{50, "Class"}, {110, "thesis.cls"}, {200, "The class of a thesis"}});
  page.Row(670, {{110, "thesis.bst"}, {200, "Sources"}}).Row(658, {{110, "fonts/"}, {200, "Letters"}});
  page.Row(638, {{50, "Example"}, {110, "main.tex"}, {200, "The text of a thesis"}});
  page.Row(626, {{110, "setup.tex"}, {200, "Settings"}}).Row(614, {{110, "chapters/*.tex"}, {200, "Chapters"}});
  EXPECT_EQ(page.Tables(),
            Tables{"*Kind | *File | *What it is\n*Class [3x1] | *thesis.cls | The class of a thesis\n"
                   "*thesis.bst | Sources\n*fonts/ | Letters\n*Example [3x1] | *main.tex | The text of a thesis\n"
                   "*setup.tex | Settings\n*chapters/*.tex | Chapters"});
}

TEST(TableCells, RowsMayBeginSmall) {
  // In few columns, whose widest entries leave no room; one that looks like a heading is none.
  PageContent page;
  std::string said;
  double y = 700;
  for (const NamedRow& row : std::vector<NamedRow>{{"beta", "beta", "supply voltage"},
                                                   {"non-central beta", "nbeta", "ground"},
                                                   {"Cauchy", "cauchy", "active low"},
                                                   {"reset", "input", "clock of the bus"},
                                                   {"clock", "input", "data to the master"},
                                                   {"gamma", "output", "data from the master"},
                                                   {"int", "output", "open drain"},
                                                   {"norm", "output", "mu"}}) {
    page.Row(y -= 12, {{50, row[0]}, {150, row[1]}, {200, row[2]}});
    said += "\n*" + row[0] + " | " + row[1] + " | " + row[2];
  }
  EXPECT_EQ(page.Tables(), Tables{said.substr(1)});
}

TEST(TableCells, NamesOfOneWordAreRowsAlsoWhereNothingStandsBesideThem) {
  for (const std::string font : {"F1", "F3"}) {
    PageContent page;
    page.Text(50, 740, "These are the options of the program, each with what it is without you.");
    page.Row(700, {{50, "Option"}, {120, "Value"}}).Line(48, 697, 160, 697).Line(48, 635, 160, 635);
    page.Text(50, 687, "height", font).Text(50, 675, "colour", font).Text(120, 675, "red");
    page.Text(50, 663, "name", font).Text(50, 651, "border", font).Text(120, 651, "none");
    page.Text(50, 639, "font", font).Text(120, 639, "small");
    EXPECT_EQ(page.Tables(),
              Tables{"*Option | *Value\nheight | \n*colour | red\nname | \n*border | none\n*font | small"})
        << font;
  }
}

TEST(TableCells, ACellMayBeginLikeACaption) {
  PageContent page;
  page.Row(700, {{50, "Guest"}, {150, "Seat"}, {270, "Meal"}}, "F2");
  page.Row(686, {{50, "Ben Moore"}, {150, "Table 7 \\(garden\\)"}, {270, "Fish"}});
  page.Row(672, {{50, "Anna Hill"}, {150, "Bar"}, {270, "Veal"}});
  page.Row(658, {{50, "Ida Nash"}, {150, "Box 3 Balcony"}, {270, "Fish"}});
  EXPECT_EQ(page.Tables(), Tables{"*Guest | *Seat | *Meal\n*Ben Moore | Table 7 (garden) | Fish\n"
                                  "*Anna Hill | Bar | Veal\n*Ida Nash | Box 3 Balcony | Fish"});
}

TEST(TableCells, TwoTimesMayShareACell) {
  PageContent page;
  page.Row(700, {{50, "Time"}, {110, "Monday"}, {190, "Tuesday"}}, "F2");
  std::string rows;
  for (const int hour : {8, 9, 10}) {
    const double y = 900 - 28 * hour;
    const std::string begin = std::to_string(hour) + ".00";
    const std::string end = std::to_string(hour) + ".45";
    // Each cell is painted in one go.
    page.Text(50, y, begin).Text(50, y - 12, end).Text(110, y, "Maths").Text(110, y - 12, "Mr Quill");
    page.Text(190, y, "English").Text(190, y - 12, "Ms Rowe");
    rows += "\n*" + begin + " " + end + " | Maths Mr Quill | English Ms Rowe";
  }
  EXPECT_EQ(page.Tables(), Tables{"*Time | *Monday | *Tuesday" + rows});
}

TEST(TableCells, NamesOfItemsGoOnBelowTheirPrices) {
  PageContent page;
  page.Row(700, {{50, "Item"}, {250, "Price"}}, "F2").Line(50, 695, 280, 695);
  page.Row(680, {{50, "Repair of the roof above the"}, {250, "34.90"}}).Text(50, 668, "kitchen and the hall");
  page.Row(648, {{50, "Chair"}, {250, "89.00"}}).Row(628, {{50, "Garden fence"}, {250, "12.00"}});
  page.Text(50, 616, "painted green");
  page.Row(596, {{160, "Subtotal"}, {250, "135.90"}}).Row(576, {{160, "Total"}, {250, "163.08"}});
  EXPECT_EQ(
      page.Tables(),
      Tables{"*Item | * | *Price\n*Repair of the roof above the kitchen and the hall |  | 34.90\n*Chair |  | 89.00\n"
             "*Garden fence painted green |  | 12.00\n | Subtotal | 135.90\n | Total | 163.08"});
}

TEST(TableCells, NarrowLettersAreNotCutOff) {
  // Each word is painted by itself, within the frame of the page.
  PageContent page;
  page.Add("0.9 0 0 0.9 0 0 cm 0 0 600 800 re W n").Row(700, {{50, "Plan"}, {150, "Price"}, {200, "Days"}}, "F2");
  std::string said = "*Plan | *Price | *Days";
  for (const std::string row : {"1", "2", "3", "4"}) {
    const double y = 700 - 14 * std::stoi(row);
    page.Row(y, {{50, "Plan " + row + " "}, {150, row + "0.50"}, {200, "1" + row}});
    page.Add("BT /F1 10 Tf 40 Tz 81.5 " + std::to_string(y) + " Td (l) Tj 100 Tz ET");
    said += "\n*Plan " + row + " l | " + row + "0.50 | 1" + row;
  }
  EXPECT_EQ(page.Tables(), Tables{said});
}

TEST(TableCells, AbbreviationsAreNoPoints) {
  PageContent page;
  page.Row(700, {{60, "Book"}, {140, "Old"}, {200, "New"}, {260, "Short"}}, "F2");
  page.Row(686, {{60, "First Samuel"}, {140, "1 S."}, {200, "1 Sam"}, {260, "1 Sm."}});
  page.Row(672, {{60, "Second Kings"}, {140, "2 K."}, {200, "2 Kings"}, {260, "2 Kg."}});
  page.Row(658, {{60, "Chronicles"}, {140, "Chr."}, {200, "Chron"}, {260, "Ch."}});
  EXPECT_EQ(page.Tables(), Tables{"*Book | *Old | *New | *Short\n*First Samuel | 1 S. | 1 Sam | 1 Sm.\n"
                                  "*Second Kings | 2 K. | 2 Kings | 2 Kg.\n*Chronicles | Chr. | Chron | Ch."});
}

}  // namespace
