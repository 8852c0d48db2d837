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

  void Word(double x, double y, const std::string& text) {
    constexpr double kDepth = 2.1;
    const bool isDeep = text.find_first_of("gpy|") != text.npos;
    const double bearing = text.front() == 'W' ? 0 : 0.7;
    Add("BT 3 Tr /F1 10 Tf 1 0 0 1 " + std::to_string(x + bearing - slant * y) + " " +
        std::to_string(y + slant * x - (isDeep ? kDepth : 0)) + " Tm (" + text + ") Tj ET");
  }
};

TEST(ScannedTables, AreFoundByTheirRowsWhateverWasReadFirst) {
  const char* const rows[][3] = {{"Time", "What", "Where"},     {"10:00", "Opening", "Garden"},
                                 {"10:45", "Weaving", "Foyer"}, {"11:15", "Coffee", "Kitchen"},
                                 {"12:00", "Singing", "Foyer"}, {"12:30", "Lunch", "Garden"}};
  std::string table;
  for (const auto& row : rows)
    table += (table.empty() ? "*" : "\n*") + std::string(row[0]) + (table.empty() ? " | *" : " | ") + row[1] +
             (table.empty() ? " | *" : " | ") + row[2];
  for (const double slant : {0.0, -0.012, 0.02}) {
    ScannedPage page;
    page.slant = slant;
    for (const int column : {2, 0, 1})
      for (int row = 0; row < 6; ++row) page.Word(60 + 130 * column, 700 - 20 * row, rows[row][column]);
    EXPECT_EQ(page.Tables(), Tables{table}) << slant;
  }
}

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
  page.Word(115, 660, "|");
  EXPECT_EQ(page.Tables(), Tables{"*Day | *Open\n*Monday | 8:20\n*Wednesday | 9:30\n*Friday | 8:15"});
}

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
      const double y = 700 - 20 * row;
      page.Word(60 + 260 * side, y, rows[row][2 * side]);
      page.Word(140 + 260 * side, y, rows[row][2 * side + 1]);
      page.Word(210 + 260 * side, y, "12");
    }
  const std::vector<std::string> tables = page.Tables();
  ASSERT_EQ(tables.size(), 2u);
  EXPECT_TRUE(tables[1].starts_with("*Name | *Extension | *Room\n")) << tables[1];
}

TEST(ScannedTables, AreFoundWhereShortWordsWerePlacedOnTheRuleBelowThem) {
  ScannedPage page;
  const char* const rows[][2] = {
      {"Basic pay", "2,174.40"}, {"Bonus", "310.00"}, {"Overtime", "95.20"}, {"Union", "12.50"}, {"Total", "2,567.10"}};
  for (int row = 0; row < 5; ++row) {
    const double y = 700 - 19 * row;
    page.Word(60, row % 2 == 0 ? y : y - 3.6, rows[row][0]);
    page.Word(500, y, rows[row][1]);
  }
  EXPECT_EQ(page.Tables(), Tables{"*Basic pay | 2,174.40\n*Bonus | 310.00\n*Overtime | 95.20\n*Union | 12.50\n"
                                  "*Total | 2,567.10"});
}

}  // namespace
