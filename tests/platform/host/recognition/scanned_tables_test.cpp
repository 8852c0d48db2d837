// Tables on pages whose text was read off a scan: nothing tells how it looks, its boxes are those of the ink, and some
// of it was never text.
#include <gtest/gtest.h>

#include "tests/platform/host/recognition/table_page.h"

namespace {

using test::PageContent;
using test::Tables;

/// Some programs place a word where its ink begins and ends.
struct ScannedPage : PageContent {
  /// How far the sheet lay aslant.
  double slant = 0;

  // Turns the point by the slant the short way, x - slant * y and y + slant * x, which is close
  // enough to a rotation at such small angles; the letters themselves stay upright. The text goes
  // into the content stream as it is, so it must not be empty or hold brackets or backslashes.
  void Word(double x, double y, const std::string& text) {
    constexpr double kDepth = 2.1;
    // The box of a word with a descender begins lower, so words of one row differ in height: at
    // 676 "Opening" is placed at 673.9 but "12.50" at 676.
    const bool isDeep = text.find_first_of("gpy|") != text.npos;
    // Left edges within a column differ too: in the column at 145 "Workshop for" starts at 145 and
    // "Opening" at 145.7.
    const double bearing = text.front() == 'W' ? 0 : 0.7;
    // Rendering mode 3 neither fills nor strokes, so the text can be read but leaves no ink.
    Add("BT 3 Tr /F1 10 Tf 1 0 0 1 " + std::to_string(x + bearing - slant * y) + " " +
        std::to_string(y + slant * x - (isDeep ? kDepth : 0)) + " Tm (" + text + ") Tj ET");
  }
};

/// Such a page on its picture, with a pixel for each point.
struct RuledScan : ScannedPage {
  // The slant has to be set before the first word or ink, because both work it into their
  // coordinates as they are called.
  explicit RuledScan(double newSlant) { slant = newSlant; }

  /// Everything between two corners is black.
  void Ink(double left, double bottom, double right, double top) {
    // Half a pixel a step leaves no holes when the coordinates are cut to whole pixels. Both ends
    // count, so a rule whose bottom equals its top still gets one row of pixels.
    constexpr double kStep = 0.5;
    for (double y = bottom; y <= top; y += kStep)
      for (double x = left; x <= right; x += kStep) {
        // The same shift as for words keeps rules and text together. Nothing is clipped here: the
        // shifted corners must lie on the sheet, or the index leaves the picture.
        const auto column = static_cast<size_t>(x - slant * y);
        // Pixel rows count from the top. Without slant y 670 is row 130; with 0.015 the rule
        // starts at row 129 for x 60 and climbs about five rows by x 400.
        const auto row = static_cast<size_t>(kHeight - y - slant * x);
        // The leftmost pixel is the highest bit: column 60 is byte 7, bit 0x08. Or-ing lets rules
        // cross without wiping each other out.
        pixels_[row * kRowBytes + column / 8] |= 0x80 >> column % 8;
      }
  }
  // Hides the method of the base to put the picture on the page first. Call it once, after all
  // ink, since each call adds another picture.
  std::vector<std::string> Tables() {
    std::string hex;
    // As a signed char, a byte from 0x80 up would give a negative index into the digits.
    for (const unsigned char byte : pixels_)
      for (const int digit : {byte >> 4, byte & 15}) hex += "0123456789ABCDEF"[digit];
    // The matrix stretches the unit square of the image to 600 by 800 points. The decode array [1
    // 0] turns set bits black, and hexadecimal data ends at its own ">".
    Add("q 600 0 0 800 0 0 cm BI /W 600 /H 800 /CS /G /BPC 1 /D [1 0] /F /AHx ID " + hex + "> EI Q");
    return PageContent::Tables();
  }

 private:
  // 600 pixels of one bit each fill 75 bytes exactly, so rows need no padding.
  static constexpr size_t kRowBytes = 75;
  static constexpr double kHeight = 800;
  std::string pixels_ = std::string(kRowBytes * 800, '\0');
};

// The rules decide the cells here: two lines between the same rules become one cell, and a cell
// without words stays in its row as an empty one.
TEST(ScannedTables, AreRuledWhereTheirPictureIs) {
  for (const double slant : {0.0, 0.015}) {
    RuledScan page(slant);
    // Nobody read the white letters on the ground of the first head.
    page.Ink(60, 690, 400, 710);
    // The lower edge of the black ground, 690, serves as the topmost rule, so the rows are 690 to
    // 670, 670 to 638, 638 to 606 and 606 to 586.
    for (const double y : {670, 638, 606, 586}) page.Ink(60, y, 400, y);
    for (const double x : {60, 140, 300, 400}) page.Ink(x, 586, x, 690);
    page.Word(145, 696, "What");
    page.Word(305, 696, "Paid");
    page.Word(65, 676, "Monday");
    page.Word(145, 676, "Opening");
    page.Word(305, 676, "12.50");
    // Both lines lie between the rules at 670 and 638, so they join into a row whose first and
    // last cells are empty.
    page.Word(145, 658, "Workshop for");
    page.Word(145, 644, "beginners");
    page.Word(65, 626, "Tuesday");
    page.Word(145, 626, "Choir and");
    page.Word(145, 612, "orchestra");
    page.Word(305, 626, "8.00");
    page.Word(65, 592, "Friday");
    page.Word(305, 592, "9.75");
    EXPECT_EQ(page.Tables(), (Tables{"* | *What | *Paid\n*Monday | Opening | 12.50\n | Workshop for beginners | \n"
                                     "*Tuesday | Choir and orchestra | 8.00\n*Friday |  | 9.75"}))
        << slant;
  }
}

// The frame is a ruled box with a single cell of running text. It must neither count as a table
// nor keep the unruled one below from being found.
TEST(ScannedTables, AreFoundBelowAFrameAroundText) {
  RuledScan page(0);
  for (const double y : {424, 444}) page.Ink(49, y, 551, y);
  for (const double x : {49, 551}) page.Ink(x, 424, x, 444);
  page.Word(49, 450, "The shed is full of bicycles that nobody uses.");
  page.Word(56, 430, "Decision: Owners have until the end of the month to put a label on theirs.");
  page.Word(49, 402, "Tasks");
  const char* const rows[][3] = {{"Task", "Who", "Until"},
                                 {"Call the roofer", "Lena Jarnevik", "24 August 2024"},
                                 {"Ask the town about the permit", "Farida Drummel", "18 February 2025"},
                                 {"Buy labels for the bicycles", "Jorun Quillan", "17 August 2026"}};
  // The first column starts at 56 like the framed text, while the text around starts at 49.
  const double columns[] = {56, 262, 408};
  for (int row = 0; row < 4; ++row)
    for (int column = 0; column < 3; ++column) page.Word(columns[column], 381 - 21 * row, rows[row][column]);
  // The last row lies at 318, so this line follows 27 points below it, not much more than the 21
  // between rows, and has to stay out.
  page.Word(49, 291, "The next meeting is on 4 February 2023.");
  EXPECT_EQ(page.Tables(), Tables{"*Task | *Who | *Until\n*Call the roofer | Lena Jarnevik | 24 August 2024\n"
                                  "*Ask the town about the permit | Farida Drummel | 18 February 2025\n"
                                  "*Buy labels for the bicycles | Jorun Quillan | 17 August 2026"});
}

// The second heading lies at 590, 25 points below the last row of the first table at 615, where
// rows are 20 apart. Neither heading may become a row.
TEST(ScannedTables, EndAboveAHeadingWithARule) {
  RuledScan page(0);
  const char* const rows[][3] = {{"Article", "Number", "Price"},
                                 {"Tent", "6574", "19.00"},
                                 {"Trailer", "4825", "8.00"},
                                 {"Bicycle", "4562", "68.50"}};
  for (const double top : {700, 590}) {
    page.Word(60, top, top > 600 ? "Hire" : "Repairs");
    page.Ink(60, top - 5, 500, top - 5);
    for (int row = 0; row < 4; ++row)
      for (int column = 0; column < 3; ++column) page.Word(66 + 120 * column, top - 25 - 20 * row, rows[row][column]);
  }
  const std::string table =
      "*Article | *Number | *Price\n*Tent | 6574 | 19.00\n*Trailer | 4825 | 8.00\n"
      "*Bicycle | 4562 | 68.50";
  EXPECT_EQ(page.Tables(), (Tables{table, table}));
}

// The words are painted column by column, the last column first, so the rows can be found only by
// position.
TEST(ScannedTables, AreFoundByTheirRowsWhateverWasReadFirst) {
  const char* const rows[][3] = {{"Time", "What", "Where"},     {"10:00", "Opening", "Garden"},
                                 {"10:45", "Weaving", "Foyer"}, {"11:15", "Coffee", "Kitchen"},
                                 {"12:00", "Singing", "Foyer"}, {"12:30", "Lunch", "Garden"}};
  std::string table;
  // The string is still empty while the first row is put together, so that row gets a star before
  // every cell and later ones only before their first.
  for (const auto& row : rows)
    table += (table.empty() ? "*" : "\n*") + std::string(row[0]) + (table.empty() ? " | *" : " | ") + row[1] +
             (table.empty() ? " | *" : " | ") + row[2];
  // At 0.02 the third column, 260 points to the right of the first, lies 5.2 points higher in the
  // same row; rows are 20 apart.
  for (const double slant : {0.0, -0.012, 0.02}) {
    ScannedPage page;
    page.slant = slant;
    for (const int column : {2, 0, 1})
      for (int row = 0; row < 6; ++row) page.Word(60 + 130 * column, 700 - 20 * row, rows[row][column]);
    EXPECT_EQ(page.Tables(), Tables{table}) << slant;
  }
}

// The last column is painted after two lines that lie far below the table, so the order of
// painting leaves the table and returns to it.
TEST(ScannedTables, KeepThePricesThatWereReadBehindAllItems) {
  ScannedPage page;
  const char* const rows[][4] = {{"Item", "Count", "Price", "Amount"},
                                 {"Journey", "11", "71.50", "786.50"},
                                 {"Cutting", "1", "136.50", "136.50"},
                                 {"Shelf", "2", "133.00", "266.00"},
                                 {"Paper", "12", "175.90", "2110.80"}};
  const double columns[] = {140, 300, 380, 480};
  // Paints the given columns row by row, so that (1, 2) alternates between count and price.
  const auto read = [&](int first, int last) {
    for (int row = 0; row < 5; ++row)
      for (int column = first; column <= last; ++column) page.Word(columns[column], 700 - 20 * row, rows[row][column]);
  };
  read(0, 0);
  read(1, 2);
  page.Word(400, 500, "0404 555 9836");
  page.Word(400, 488, "office@post.example");
  read(3, 3);
  EXPECT_EQ(page.Tables(), Tables{"*Item | *Count | *Price | *Amount\n*Journey | 11 | 71.50 | 786.50\n"
                                  "*Cutting | 1 | 136.50 | 136.50\n*Shelf | 2 | 133.00 | 266.00\n"
                                  "*Paper | 12 | 175.90 | 2110.80"});
}

// The bars stand between columns but not in every row: the first is absent from the third row, the
// second stands in the last two only. They must show up neither as cells nor within them.
TEST(ScannedTables, HaveNoBarsInTheirCells) {
  ScannedPage page;
  const char* const rows[][3] = {{"Name", "Extension", "Room"},
                                 {"Miller", "204", "7"},
                                 {"Cook", "318", "12"},
                                 {"Baker", "411", "9"},
                                 {"Smith", "520", "3"}};
  for (int row = 0; row < 5; ++row) {
    const double y = 700 - 18 * row;
    page.Word(60, y, rows[row][0]);
    if (row != 2) page.Word(108, y, "|");
    page.Word(118, y, rows[row][1]);
    if (row > 2) page.Word(182, y, "|");
    page.Word(190, y, rows[row][2]);
  }
  EXPECT_EQ(page.Tables(), (Tables{"*Name | *Extension | *Room\n*Miller | 204 | 7\n*Cook | 318 | 12\n"
                                   "*Baker | 411 | 9\n*Smith | 520 | 3"}));
}

TEST(ScannedTables, HaveNoBarWhereItFillsTheGapOfARow) {
  ScannedPage page;
  const char* const rows[][2] = {{"Day", "Open"}, {"Monday", "8:20"}, {"Wednesday", "9:30"}, {"Friday", "8:15"}};
  for (int row = 0; row < 4; ++row) {
    page.Word(60, 700 - 20 * row, rows[row][0]);
    page.Word(122, 700 - 20 * row, rows[row][1]);
  }
  // Lies in the row of the longest day, between that word and the column at 122, so the gap that
  // parts the columns is narrowest just there.
  page.Word(115, 660, "|");
  EXPECT_EQ(page.Tables(), Tables{"*Day | *Open\n*Monday | 8:20\n*Wednesday | 9:30\n*Friday | 8:15"});
}

// The left table has no head above its names. The test asks only for two tables and for the head
// of the right one, and leaves the first open.
TEST(ScannedTables, StandSideBySideAlsoWithoutTheFirstHead) {
  ScannedPage page;
  const char* const rows[][4] = {{"Miller", "204", "Nolan", "618"},
                                 {"Cook", "318", "Peters", "320"},
                                 {"Baker", "411", "Quinn", "715"},
                                 {"Smith", "520", "Reed", "244"},
                                 {"Jones", "733", "Stone", "902"}};
  const std::pair<double, const char*> heads[] = {
      {140, "Extension"}, {210, "Room"}, {320, "Name"}, {400, "Extension"}, {470, "Room"}};
  for (const auto& [x, head] : heads) page.Word(x, 720, head);
  for (int row = 0; row < 5; ++row)
    for (int side = 0; side < 2; ++side) {
      // The right table repeats the columns of the left one 260 points further on: 60, 140 and 210
      // become 320, 400 and 470.
      const double y = 700 - 20 * row;
      page.Word(60 + 260 * side, y, rows[row][2 * side]);
      page.Word(140 + 260 * side, y, rows[row][2 * side + 1]);
      page.Word(210 + 260 * side, y, "12");
    }
  const std::vector<std::string> tables = page.Tables();
  // Has to stop the test on failure, as the next line reads the second table.
  ASSERT_EQ(tables.size(), 2u);
  EXPECT_TRUE(tables[1].starts_with("*Name | *Extension | *Room\n")) << tables[1];
}

TEST(ScannedTables, AreFoundWhereShortWordsWerePlacedOnTheRuleBelowThem) {
  ScannedPage page;
  const char* const rows[][2] = {
      {"Basic pay", "2,174.40"}, {"Bonus", "310.00"}, {"Overtime", "95.20"}, {"Union", "12.50"}, {"Total", "2,567.10"}};
  for (int row = 0; row < 5; ++row) {
    const double y = 700 - 19 * row;
    // Every other label sits 3.6 points below its amount, which is 440 points away. It is still
    // far nearer to its own row than to the next, 19 points down.
    page.Word(60, row % 2 == 0 ? y : y - 3.6, rows[row][0]);
    page.Word(500, y, rows[row][1]);
  }
  EXPECT_EQ(page.Tables(), Tables{"*Basic pay | 2,174.40\n*Bonus | 310.00\n*Overtime | 95.20\n*Union | 12.50\n"
                                  "*Total | 2,567.10"});
}

}  // namespace
