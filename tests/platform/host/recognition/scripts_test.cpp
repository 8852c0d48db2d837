// Text in scripts that have no small letters or run from the right.
#include "tests/platform/host/recognition/layout_page.h"

using test::Document;
using test::Line;
using test::Recognition;

namespace {

// 39 characters, which at five points each reach from 72 to 267.
const std::string kFull = "a line of text as wide as the column is";

std::string Georgian(int x, int y, const std::string& text) { return Line(x, y, text, 10, "F6"); }

/// Ends there.
std::string Hebrew(int right, int y, const std::string& text) {
  // Counts five points a character at size 10. The text is given as painted from left to right, so
  // the outline has its words in reverse: "bedog ahugeb" is read as "ahugeb bedog".
  return Line(right - 5 * static_cast<int>(text.size()), y, text, 10, "F7");
}

}  // namespace

TEST(Scripts, KeepParagraphsWholeWithoutSmallLetters) {
  std::string wide, columns;
  for (int i = 0; i < 4; ++i) wide += Georgian(72, 700 - 19 * i, kFull);
  // The short line follows at the usual 19 points and ends its paragraph; the next begins 29
  // points further down.
  wide += Georgian(72, 624, "its end.") + Georgian(72, 595, kFull) + Georgian(72, 576, "the end.");
  EXPECT_EQ(Recognition(Document({wide}).Page(0)).Outline(),
            "P(" + kFull + ' ' + kFull + ' ' + kFull + ' ' + kFull + " its end.) P(" + kFull + " the end.)");

  for (int i = 0; i < 4; ++i) columns += Georgian(72, 700 - 12 * i, kFull);
  // The left column ends with a full line, so the paragraph is expected to go on at the top of the
  // right one.
  for (int i = 0; i < 3; ++i) columns += Georgian(340, 700 - 12 * i, kFull);
  EXPECT_EQ(Recognition(Document({columns}).Page(0)).Outline(),
            "P(" + kFull + ' ' + kFull + ' ' + kFull + ' ' + kFull + ' ' + kFull + ' ' + kFull + ' ' + kFull + ")");
}

TEST(Scripts, KeepNamesApartWithoutSmallLetters) {
  // The number has another typeface, which may make a line of text higher.
  const std::string title = Georgian(72, 700, "school") + Georgian(72, 671, "name") + Line(95, 671, "12", 10, "F4");
  EXPECT_EQ(Recognition(Document({title}).Page(0)).Outline(), "P(school) P(name 12)");
}

TEST(Scripts, KeepTextFarApartWholeAboveItsNote) {
  std::string text;
  for (int i = 0; i < 4; ++i) text += Georgian(72, 700 - 28 * i, kFull);
  text += Georgian(72, 588, "its end.") + Line(112, 593, "1", 6);
  EXPECT_EQ(Recognition(Document({text}).Page(0)).Outline(),
            "P(" + kFull + ' ' + kFull + ' ' + kFull + ' ' + kFull + " its end. 1)");
}

TEST(Scripts, HaveStopsOfTheirOwn) {
  // Question and answers share one line. The question mark is set in the other script and still
  // has to end the question, so that the answers become a list.
  const std::string question =
      Line(72, 700, "1.") + Georgian(84, 700, "a town?") + Line(160, 700, "A Sydney") + Line(230, 700, "B Perth");
  EXPECT_EQ(Recognition(Document({question}).Page(0)).Outline(),
            "P(1. a town?) L(LI(Lbl(A ) LBody(P(Sydney))) LI(Lbl(B ) LBody(P(Perth))))");
  const std::string warning = Line(72, 700, "mind the wall!", 14, "F6") + test::Text(72, 670, 1);
  EXPECT_EQ(Recognition(Document({warning}).Page(0)).Outline(), "P(mind the wall!) P(" + test::kRunningText + ")");
}

TEST(Scripts, KeepLinesFromTheRightWholeAtNumbers) {
  // Office suites paint the words behind a number after it. Justified lines end at one place.
  const std::string line = "hugo dog bade hung upon one bed behond";
  // The first line has its words from 210 to 400, the number at 193 and the rest from 150 to 185.
  // The second has 50 characters and so starts at 150 as well.
  const std::string text = Hebrew(400, 700, line) + Line(193, 700, "12") + Hebrew(185, 700, "ode ode") +
                           Hebrew(400, 688, line + " a good page");
  EXPECT_EQ(Recognition(Document({text}).Page(0)).Outline(),
            "P( behond  bed  one  upon  hung  bade  dog hugo 12  ode ode  page  good  a  behond  bed  one  upon  hung  "
            "bade  dog hugo)");
}

TEST(Scripts, FindListsFromTheRightWhoseLabelsTouchTheirWords) {
  std::string bullets, numbers;
  for (int i = 0; i < 3; ++i) {
    const int y = 700 - 12 * i;
    // The words end at 400, just where the bullet begins, so no gap parts the label from its text.
    bullets += Line(400, y, "\267") + Hebrew(400, y, "bedog ahugeb");
    // The stop is painted apart from its number and lies to the left of it, between number and
    // words. The label is therefore expected as "1 .", with a blank.
    numbers += Line(403, y, std::to_string(i + 1)) + Line(400, y, ".") + Hebrew(400, y, "bedog ahugeb");
  }
  const auto item = [](const std::string& label) { return "LI(Lbl(" + label + ") LBody(P( ahugeb bedog)))"; };
  EXPECT_EQ(Recognition(Document({bullets}).Page(0)).Outline(),
            "L(" + item("\267") + ' ' + item("\267") + ' ' + item("\267") + ")");
  EXPECT_EQ(Recognition(Document({numbers}).Page(0)).Outline(),
            "L(" + item("1 .") + ' ' + item("2 .") + ' ' + item("3 .") + ")");
}

TEST(Scripts, FindNotesFromTheRightBelowARuleOnTheLeft) {
  const std::string line = "hugo dog bade hung upon one bed behond a good page hung ode";
  std::string page;
  for (int i = 0; i < 3; ++i) page += Hebrew(400, 700 - 12 * i, line);
  const std::string note = "BT /F1 5 Tf 397 63 Td (1) Tj ET\n" + Hebrew(396, 60, "bedog ahugeb");
  // The left edge of the text: 59 characters give 400 - 295 = 105. The rule runs from there to
  // 220, whereas the note lies between 336 and 400, so the two share no stretch of the width.
  const std::string left = std::to_string(400 - 5 * line.size());
  const std::string outline = Recognition(Document({page + left + " 72 m 220 72 l S\n" + note}).Page(0)).Outline();
  EXPECT_TRUE(outline.ends_with("Note(1  ahugeb bedog)")) << outline;
}
