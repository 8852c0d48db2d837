// Formulas stay whole, with their numbers.
#include "tests/platform/host/recognition/layout_page.h"

namespace {

using test::Document, test::Line, test::Recognition, test::Text;

// Page content is written in the syntax of PDF: `m`, `l` and `S` draw the fraction bar, in the
// first case at height 662, between a numerator at 667 and a denominator at 653. Brackets inside
// strings carry a backslash, since an unpaired one would otherwise upset the string.
TEST(LayoutRecognition, KeepsFormulasWhole) {
  const std::string& text = test::kRunningText;
  // Each formula is expected as one paragraph, with its number, if it has one, at the end. The
  // matrix reads row by row, 1 3 and then 2 4. In the last case the lower bar shares the baseline
  // 716 with `a = 1`, but both bars belong to `b`, at 702.
  const test::OutlineCase cases[] = {
      {"a formula with a fraction and a number",
       Text(72, 700, 2) + Line(100, 660, "f =") + Line(118, 667, "a + b") + Line(126, 653, "c") +
           "117 662 m 145 662 l S\n" + Line(300, 660, "\\(1\\)") + Text(72, 620, 1),
       "P(" + text + ' ' + text + ") P(f = a + b c (1)) P(" + text + ")"},
      {"a formula whose sign has a meaning in its font only",
       Text(72, 700, 2) + Line(100, 660, "f") + "BT /P 0.25 Tf 108 660 Td (J) Tj ET\n" + Line(118, 667, "a + b") +
           Line(126, 653, "c") + "117 662 m 145 662 l S\n" + Text(72, 620, 1),
       "P(" + text + ' ' + text + ") P(f J a + b c) P(" + text + ")"},
      {"the number of a formula right before the next column",
       Text(72, 700, 2) + Line(90, 670, "d = e + f") + Line(266, 670, "\\(2a\\)") + Text(72, 650, 2) +
           Text(300, 694, 5),
       "P(" + text + ' ' + text + ") P(d = e + f (2a)) P(" + text + ' ' + text + ' ' + text + ' ' + text + ' ' + text +
           ' ' + text + ' ' + text + ")"},
      {"a formula with a matrix, whose brackets hang from the top",
       Line(90, 650, "x =") + Line(112, 661, "\\(") + Line(122, 656, "1") + Line(140, 656, "3") + Line(122, 643, "2") +
           Line(140, 643, "4") + Line(148, 661, "\\)") + Text(72, 600, 2),
       "P(x = ( 1 3 2 4 )) P(" + text + ' ' + text + ")"},
      {"a formula whose parts stand far apart, with words among them and its number behind them",
       Text(72, 760, 2) + Line(90, 700, "x =") + Line(112, 707, "0 if the sum of all is even") +
           Line(112, 693, "1 otherwise") + Line(300, 700, "y = 2") + Line(500, 700, "\\(3\\)") + Text(72, 640, 1),
       "P(" + text + ' ' + text + ") P(x = 0 if the sum of all is even 1 otherwise y = 2 (3)) P(" + text + ")"},
      {"a bracket of two signs beside the second of three formulas",
       Text(72, 760, 2) + Line(110, 716, "a = 1") + Line(110, 702, "b = 2 + 3 + 4") + Line(110, 688, "c = 3") +
           Line(176, 724, "|") + Line(176, 716, "|") + Text(72, 640, 1),
       "P(" + text + ' ' + text + ") P(a = 1) P(b = 2 + 3 + 4 | |) P(c = 3) P(" + text + ")"},
  };
  test::ExpectOutlines(cases);
}

TEST(LayoutRecognition, KeepsFractionsBelowEachOtherWhole) {
  std::string fractions;
  // With baselines at 680 and 656, the upper `dx` lies at 673 and the lower `dy` at 663. These are
  // only 10 apart, while the two parts of one fraction are 14 apart.
  for (const int y : {680, 656})
    fractions += Line(100, y, "cos y") + Line(126, y + 7, "dy") + Line(126, y - 7, "dx") + Line(142, y, "= 1") +
                 "126 " + std::to_string(y + 3) + " m 137 " + std::to_string(y + 3) + " l S\n";
  const std::string outline =
      Recognition(Document({Text(72, 720, 2) + fractions + Text(72, 620, 4)}).Page(0)).Outline();
  // A denominator cut off from its formula would appear as a block with nothing but `dx` in it.
  // How the rest is divided is left open.
  EXPECT_EQ(outline.find("(dx)"), outline.npos) << outline;
}

}  // namespace
