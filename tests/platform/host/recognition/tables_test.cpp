// Tables among the other things of a page.
#include "tests/platform/host/recognition/layout_page.h"

namespace {

using test::Document, test::ExpectInOrder, test::Line, test::Recognition, test::Text;

// A case is a name, the operators of a page and the outline expected from it. Here the order of
// painting differs from the order of reading, or things stand so close that they could be taken
// for one.
TEST(LayoutRecognition, FindsTablesAmongOtherThings) {
  const std::string& text = test::kRunningText;
  // The headings at 700 are painted behind both tables, yet each is expected before its own; the
  // rows of the two tables share their heights, so they could pass for one table of four columns.
  // The rules of the second case end at 666 and the drawing begins at 660, which leaves 6 points
  // between them. In the third, a picture reaches from 710 to 750 while the texts of its row stand
  // at 740, and it still has to land in that row.
  const test::OutlineCase cases[] = {
      {"headings over tables side by side",
       Line(72, 685, "6:30") + Line(102, 685, "News") + Line(72, 670, "7:00") + Line(102, 670, "Songs") +
           Line(72, 655, "8:00") + Line(102, 655, "News") + Line(172, 685, "6:30") + Line(202, 685, "News") +
           Line(172, 670, "7:00") + Line(202, 670, "Songs") + Line(172, 655, "8:00") + Line(202, 655, "News") +
           Line(72, 700, "Valley") + Line(172, 700, "Harbour"),
       "P(Valley) Table(TR(TH(6:30) TD(News)) TR(TH(7:00) TD(Songs)) TR(TH(8:00) TD(News))) "
       "P(Harbour) Table(TR(TH(6:30) TD(News)) TR(TH(7:00) TD(Songs)) TR(TH(8:00) TD(News)))"},
      {"a table right above a drawing",
       Text(72, 740, 2) + Line(82, 700, "one") + Line(182, 700, "two") + Line(82, 685, "three") +
           Line(182, 685, "four") + Line(82, 670, "five") + Line(182, 670, "six") +
           "72 710 200 0 re 72 696 200 0 re 72 681 200 0 re 72 666 200 0 re S 72 666 m 72 710 l 172 666 m 172 710 l "
           "272 666 m 272 710 l S 72 620 50 40 re S 90 625 m 240 655 l S\n" +
           Line(130, 630, "slope") + Line(72, 600, "Figure 1. A hill") + Text(72, 560, 1),
       "P(" + text + ' ' + text +
           ") Table(TR(TH(one) TH(two)) TR(TH(three) TD(four)) TR(TH(five) TD(six))) "
           "Figure(Figure(picture picture slope)) Caption(Figure 1. A hill) P(" +
           text + ")"},
      {"pictures in their column of a table, higher than its texts",
       Line(72, 760, "Photo", 10, "F2") + Line(172, 760, "Name", 10, "F2") + Line(272, 760, "Age", 10, "F2") +
           Line(172, 740, "Rex") + Line(272, 740, "3") + "q 60 0 0 40 72 710 cm /I Do Q\n" + Line(172, 690, "Ada") +
           Line(272, 690, "5") + "q 60 0 0 40 72 660 cm /I Do Q\n",
       "Table(TR(TH(Photo) TH(Name) TH(Age)) TR(TD(Figure(Figure(picture))) TD(Rex) TD(3)) "
       "TR(TD(Figure(Figure(picture))) TD(Ada) TD(5)))"},
  };
  test::ExpectOutlines(cases);
}

// The block about the employee has labels at 50 and values at 512, just as the rows of pay below,
// so the places of the columns can't tell where a table begins.
TEST(LayoutRecognition, FindsTheTablesOfAPayslipThoughTheirColumnsBeginWhereAllLinesDo) {
  std::string content = "45 510 505 264 re S " + Line(50, 762, "Employee") + Line(512, 762, "A. Flint") +
                        Line(50, 745, "Number") + Line(512, 745, "20114") + Line(50, 729, "Month") +
                        Line(512, 729, "April");
  // Headings come at 710, 640 and 570: three rows of 17 and a step of 19 make 70. The last row is
  // at 519, still inside the frame, which ends at 510.
  int y = 710;
  for (const std::string name : {"Pay", "Deductions", "This year"}) {
    // The grey bar reaches from 7 below the line to 11 above it, with a rule along its top. It is
    // painted before the texts, and the colour goes back to black, or they would be hidden or
    // grey.
    content += "0.9 g 45 " + std::to_string(y - 7) + " 505 18 re f 0 g 45 " + std::to_string(y + 11) + " m 550 " +
               std::to_string(y + 11) + " l S " + Line(50, y, name, 10, "F2") + Line(508, y, "Amount", 10, "F2");
    for (const std::string what : {"Basic", "Travel", "Pension"}) {
      y -= 17;
      content += Line(50, y, what) + Line(512, y, "311.20");
    }
    y -= 19;
  }
  Document document({Line(45, 780, "Payslip", 20, "F2") + content});
  const std::string outline = Recognition(document.Page(0)).Outline();
  size_t tables = 0;
  // Searching on from i + 1 finds the next table instead of the same one again.
  for (size_t i = outline.find("Table("); i != outline.npos; i = outline.find("Table(", i + 1)) ++tables;
  EXPECT_EQ(tables, 3) << outline;
}

// The signs at 190 and 220 are painted behind "yes" and "no", but stand to the left of them, so
// the place has to decide the order within a cell.
TEST(LayoutRecognition, PutsSignsThatArePaintedLateIntoTheirCell) {
  const auto row = [](int y, const std::string& name) {
    return Line(72, y, name) + Line(200, y, "yes", 10, "F1") + Line(230, y, "no", 10, "F1") + Line(190, y, "o") +
           Line(220, y, "x");
  };
  // Rules at 712, 690 and 668 with uprights at 72, 180 and 300 make two rows of two cells; the
  // texts at 697 and 675 fall into one row each.
  std::string page = "72 690 m 300 690 l 72 712 m 300 712 l 72 668 m 300 668 l S\n";
  for (const int x : {72, 180, 300}) page += std::to_string(x) + " 668 m " + std::to_string(x) + " 712 l S\n";
  Document document({page + row(697, "Dry") + row(675, "Warm")});
  EXPECT_EQ(Recognition(document.Page(0)).Outline(), "Table(TR(TH(Dry) TD(o yes x no)) TR(TH(Warm) TD(o yes x no)))");
}

TEST(LayoutRecognition, ReadsTablesOfSignsSideBySideBeforeTheFooterThatWasPaintedFirst) {
  std::string tables;
  // Fills three columns of five rows, top to bottom: number 5 begins the second column, at 242 and
  // 700, with its code at 262.
  for (int i = 0; i < 15; ++i) {
    const std::string sign(1, "#$%&*+"[i % 6]);
    const std::string code = "a" + std::to_string(i + 100) + " [x27" + std::to_string(i + 10) + "]";
    tables += Line(72 + 170 * (i / 5), 700 - 12 * (i % 5), sign) + Line(92 + 170 * (i / 5), 700 - 12 * (i % 5), code);
  }
  Document document(
      {Line(60, 20, "Printed in Oslo") + Line(72, 740, "Signs", 16) + tables + Line(72, 40, "To be continued")});
  // These are the codes at the top of the three columns. The footer at 20 has to come last though
  // it is painted first.
  ExpectInOrder(Recognition(document.Page(0)).Outline(), {"TR(TH(#) TD(a100", "a105", "a110", "continued", "Oslo"});
}

}  // namespace
