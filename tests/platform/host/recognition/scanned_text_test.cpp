// Text that a program has read off a scanned sheet.
#include <algorithm>
#include <cmath>
#include <sstream>

#include "tests/platform/host/recognition/layout_page.h"

namespace {

using test::Document, test::Line, test::Recognition, test::Text;

/// A word that a program has read off a sheet which lies aslant: it is as high as its row, and squeezed until it fits
/// its ink together with the blank behind it.
std::string ScannedWord(double x, double y, double height, const std::string& text, double slant, bool showsSlant) {
  // The width in points that each letter takes on the sheet, whatever the height of the font.
  constexpr double kLetter = 5;
  constexpr double kTypewriter = 0.6;
  const double letters = static_cast<double>(text.size());
  // In percent, as Tz wants it. For "9:05" at height 16 the four letters and the blank would take
  // 0.6 * 16 * 5 = 48 points; they should take 20, so the stretch is about 41.7.
  const double stretch = 100 * kLetter * letters / (kTypewriter * height * (letters + 1));
  const double across = std::cos(slant);
  const double up = std::sin(slant);
  std::ostringstream out;
  // The place is always rotated with the sheet, the letters only if showsSlant is set. Otherwise
  // upright words climb or fall along the line like steps.
  out << "BT 3 Tr /F3 " << height << " Tf " << stretch << " Tz " << (showsSlant ? across : 1) << ' '
      << (showsSlant ? up : 0) << ' ' << (showsSlant ? -up : 0) << ' ' << (showsSlant ? across : 1) << ' '
      << across * x - up * y << ' ' << up * x + across * y << " Tm (" << text << " ) Tj ET\n";
  return out.str();
}

// The outline of the level sheet is the measure: every slanted one must give exactly the same text
// and structure.
TEST(LayoutRecognition, ReadsScansAsTheSheetWasSet) {
  const auto scan = [](double slant, bool showsSlant) {
    std::string page;
    const auto add = [&](double x, double y, double height, const std::string& text) {
      page += ScannedWord(x, y, height, text, slant, showsSlant);
    };
    const char* const rows[][3] = {{"Bridge", "9:05", "17:40"},
                                   {"Church", "9:12", "17:47"},
                                   {"Harbour", "9:31", "18:06"},
                                   {"Mill", "9:44", "18:19"}};
    // The twelfth word starts 363 points after the first. At a slant of -0.02 it hangs about 7.3
    // points lower, more than half the 12 between lines.
    for (int line = 0; line < 3; ++line)
      for (int word = 0; word < 12; ++word) add(72 + 33 * word, 700 - 12 * line, 9, word < 11 ? "words" : "ends.");
    double y = 640;
    for (const auto& row : rows) {
      // The middle column is twice as high as its neighbours but lies on the same baselines, so
      // height alone must not split a row.
      for (int column = 0; column < 3; ++column) add(72 + 150 * column, y, column == 1 ? 16 : 8, row[column]);
      y -= 20;
    }
    return page + Line(72, 20, "Lent by the town library", 7);
  };
  Document level({scan(0, false)});
  const std::string outline = Recognition(level.Page(0)).Outline();
  // Checked before the comparison, since equal outlines would prove little if the level sheet had
  // no table either. The blanks come from the one behind each scanned word.
  EXPECT_NE(outline.find("Table(TR(TH(Bridge ) TD(9:05 ) TD(17:40 )) TR("), outline.npos) << outline;
  for (const double slant : {-0.02, 0.006, 0.015})
    for (const bool showsSlant : {false, true}) {
      Document aslant({scan(slant, showsSlant)});
      EXPECT_EQ(Recognition(aslant.Page(0)).Outline(), outline) << slant << ' ' << showsSlant;
    }
}

TEST(LayoutRecognition, ReadsTextsSideBySideOneAfterTheOtherThoughAScanHasThemLineByLine) {
  // The rendering mode is part of the text state and outlasts a text object, so it is set once in
  // front.
  std::string page = "3 Tr ";
  const auto add = [&page](int x, int y, const std::string& line) {
    std::istringstream words(line);
    // Each word is painted on its own, five points a letter and four for the gap: "If" at 72 puts
    // "it" at 86.
    for (std::string word; words >> word; x += 5 * static_cast<int>(word.size()) + 4) page += Line(x, y, word);
  };
  add(72, 700, "If it rains we all meet");
  add(260, 700, "Soup and bread will be");
  add(72, 688, "in the hall.");
  add(260, 688, "sold in the yard.");
  // Questions and answers are painted in two columns but belong together by row, so each "Yes" is
  // expected right after its question, unlike the columns of text above.
  for (const int y : {600, 570}) add(72, y, "Is it one?");
  for (const int y : {600, 570}) add(420, y, "Yes");
  Document document({page});
  const std::string outline = Recognition(document.Page(0)).Outline();
  std::string read;
  // Leaves out blanks, brackets and stops but keeps the P of each paragraph, so the test sees
  // order and paragraphs and not the spacing.
  for (const char letter : outline)
    if (std::isalpha(static_cast<unsigned char>(letter))) read += letter;
  EXPECT_EQ(read, "PIfitrainsweallmeetinthehallPSoupandbreadwillbesoldintheyardPIsitonePYesPIsitonePYes") << outline;
}

// The large line keeps the same distance of 12 points and has 43 characters instead of 52 to fit
// the column. Its size alone must not break the paragraph.
TEST(LayoutRecognition, ReadsALineThatAScanHasInLargerLettersWithThoseAroundIt) {
  const std::string text = "running text that fills the whole line of its column";
  const std::string wide = "text with large letters that fills the line";
  Document document({"3 Tr " + Line(72, 700, text) + Line(72, 688, text) + Line(72, 676, wide, 12) + Text(72, 664, 3)});
  EXPECT_EQ(Recognition(document.Page(0)).Outline(),
            "P(" + text + ' ' + text + ' ' + wide + ' ' + text + ' ' + text + ' ' + text + ")");
}

// What makes the letter a label is that it stands alone at the same place before every line, ten
// points ahead of the words.
TEST(LayoutRecognition, FindsTheBulletsThatAScanHasAsLetters) {
  std::string page = "3 Tr ";
  int y = 700;
  for (const char* const line : {"Wash", "Boil", "Close"}) {
    page += Line(72, y, "e") + Line(82, y, line);
    y -= 14;
  }
  Document document({page});
  EXPECT_EQ(Recognition(document.Page(0)).Outline(),
            "L(LI(Lbl(e) LBody(P(Wash))) LI(Lbl(e) LBody(P(Boil))) LI(Lbl(e) LBody(P(Close))))");
}

// Three of the bars stand right below each other at the start of lines, much as a rule would, and
// one ends a line. Only their number is checked, so the structure may change freely.
TEST(LayoutRecognition, KeepsAnIThatAScanHasAsABar) {
  const auto word = [](int x, int y, const std::string& text) { return "3 Tr " + Line(x, y, text); };
  Document document({word(72, 700, "Part") + word(93, 700, "|") + word(72, 660, "|") + word(78, 660, "went") +
                     word(104, 660, "home") + word(72, 648, "|") + word(78, 648, "slept") + word(72, 636, "|") +
                     word(78, 636, "woke")});
  const std::string outline = Recognition(document.Page(0)).Outline();
  EXPECT_EQ(std::ranges::count(outline, '|'), 4) << outline;
}

}  // namespace
