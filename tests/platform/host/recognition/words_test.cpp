// Which letters are one word, and which words one line.
#include "tests/platform/host/recognition/layout_page.h"

namespace {

using test::Document, test::Line, test::Recognition, test::Text;

// Sizes, heights and the order of painting are at odds with the lines that a reader sees; the
// outline shows which pieces were joined and in what order.
TEST(LayoutRecognition, PutsWordsOfAllSizesIntoTheirLines) {
  const std::string& text = test::kRunningText;
  std::string named;
  std::string codes;
  // Makes 36 letters, from 72 to 282, each in a sequence of its own that names it "n". The outline
  // is expected to have the painted codes with blanks between them. The last code has its blank
  // too, so the running text follows without another.
  for (int x = 72; x < 286; x += 6) {
    named += "/Span <</ActualText (n)>> BDC\n" + Line(x, 688, "\201") + "EMC\n";
    codes += "\201 ";
  }
  const test::OutlineCase cases[] = {
      {"a line whose letters only their sequences name", Text(72, 700, 1) + named + Text(72, 676, 1),
       "P(" + text + ' ' + codes + text + ")"},
      {"an initial that is painted last, with a blank",
       Line(72, 760, "Birds", 20) + Line(97, 700, "E count the herons of the valley and all nests,") +
           Line(97, 688, "all of them from the path, where they hide now") + Text(72, 676, 1) + Line(72, 688, "W ", 26),
       "H1(Birds) P(W E count the herons of the valley and all nests, all of them from the path, where they hide "
       "now " +
           text + ")"},
      {"letters raised in nearly the size of the text",
       Line(72, 700, "le 1") + Line(88, 705, "er", 9) + Line(99, 700, "mai"), "P(le 1 er mai)"},
      {"a large first letter", Line(72, 688, "T", 28) + Text(90, 700, 2) + Text(72, 676, 1),
       "P(T " + text + ' ' + text + ' ' + text + ")"},
      {"a brace beside lines", Line(72, 690, "{", 36) + Text(90, 712, 3),
       "P({) P(" + text + ' ' + text + ' ' + text + ")"},
      {"text without height or width beside numbers",
       Text(72, 700, 1) + Line(72, 600, "12") + Line(72, 500, "34") +
           "BT /F1 1 Tf 12 0 0 0 72 550 Tm (flat) Tj 0 0 0 12 72 550 Tm (thin) Tj /F1 0 Tf 12 0 0 12 72 550 Tm (small) "
           "Tj ET\n",
       "P(" + text + ") P(12) P(34)"},
      {"invisible text whose spacing takes it back behind its start",
       Text(72, 700, 1) + "BT 3 Tr /F1 10 Tf -40 Tc 300 600 Td (back) Tj ET\n", "P(" + text + ") P(k c a b)"},
      {"a footnote mark that pushes its line down",
       Text(72, 700, 3) + Line(72, 661, text) + Line(330, 665, "1", 8) + Text(72, 649, 2),
       "P(" + text + ' ' + text + ' ' + text + ' ' + text + " 1 " + text + ' ' + text + ")"},
      {"text on its side", "BT /F1 10 Tf 0 1 -1 0 50 400 Tm (aside) Tj ET\n" + Text(72, 700, 1),
       "P(" + text + ") P(aside)"},
      {"a blank drawn by itself", "BT /F1 10 Tf 72 700 Td (one) Tj ( ) Tj (two) Tj ET", "P(one   two)"},
  };
  test::ExpectOutlines(cases);
}

TEST(LayoutRecognition, SeesTheSizeAndWeightOfLettersMadeOfPictures) {
  const auto write = [](const char* font, int y, int letters) {
    return "BT /" + std::string(font) + " 0.25 Tf 72 " + std::to_string(y) + " Td (H" + std::string(letters - 1, 'I') +
           ") Tj ET\n";
  };
  // Three lines of 60 letters are the text that the short line at 670 is measured against.
  const std::string text = write("P", 650, 60) + write("P", 638, 60) + write("P", 626, 60);
  const std::string line = 'H' + std::string(59, 'I');
  const std::string read = line + ' ' + line + ' ' + line;
  // The size in the operators is 0.25 for all the fonts, so what sets the short line apart has to
  // come from the letters themselves. In W it stays a paragraph.
  Document wide({write("W", 670, 4) + text});
  EXPECT_EQ(Recognition(wide.Page(0)).Outline(), "P(HIII) P(" + read + ")");
  // With either of these fonts the same line at the same place becomes a heading.
  for (const char* font : {"B", "U"}) {
    Document bold({write(font, 670, 4) + text});
    EXPECT_EQ(Recognition(bold.Page(0)).Outline(), "H1(HIII) P(" + read + ")") << font;
  }
}

// Lines that end together on the right but begin at different places look like text that runs from
// right to left.
TEST(LayoutRecognition, ReadsRightAlignedEnglishFromTheLeft) {
  std::string page;
  for (int i = 0; i < 12; ++i) {
    // One more letter for each line, which begins 5.56 further left, keeps the right edges
    // together: the third begins at 388.88 with three letters.
    const std::string word(1 + i, 'n');  // each 5.56 points wide
    page += "BT /F1 10 Tf " + std::to_string(400 - 5.56 * i) + " " + std::to_string(700 - 12 * i) + " Td ('" + word +
            " said) Tj ET\n";
  }
  Document document({page});
  // The quote mark in front makes this match the third line alone, and it has to stay at the left
  // of its word.
  EXPECT_NE(Recognition(document.Page(0)).Outline().find("'nnn said"), std::string::npos);
}

TEST(LayoutRecognition, FindsTheWordsOfSpacedOutTitles) {
  // The numbers are thousandths of the size: -160 moves 1.6 points between letters, -550 moves 5.5
  // between the words. That puts "birds" at about 108.2, just inside the link that begins at 108.
  const std::string title =
      "BT /F1 10 Tf 72 700 Td [(S)-160(o)-142(m)-160(e)-550(b)-160(i)-160(r)-160(d)-160(s)] TJ ET";
  Document document({title}, "/Annots [<< /Subtype /Link /Rect [108 690 200 712] >>]");
  EXPECT_EQ(Recognition(document.Page(0)).Outline(), "P(Some Link(annotation birds))");

  // The letters of a formula may be painted before the signs that stand between them.
  Document formula({"BT /F5 10 Tf 72 700 Td [(c)-500(d)-500(t)-500(y)] TJ ET\n" + Line(77, 700, "\\(") +
                    Line(88, 700, ";") + Line(96, 700, ",") + Line(106, 700, "\\)")});
  // The gaps of 5 points are where the signs go: c ends at 77, where the bracket stands, and d at
  // about 87.6, just before the semicolon at 88.
  EXPECT_EQ(Recognition(formula.Page(0)).Outline(), "P(c ( d ; t , y ))");

  // Dots that lead to a page stand apart, not letters.
  Document entry({"BT /F1 10 Tf 72 700 Td [(The)-200(birds)-200(.)-160(.)-160(.)-160(.)-160(.)-160(.)-160(.)-160(.)"
                  "-160(.)-160(.)-160(.)] TJ ET"},
                 "/Annots [<< /Type /Annot /Subtype /Link /Rect [70 690 90 712] >>]");
  // The dots have the same 1.6 points between them as the letters of the title above, but must not
  // make "birds" fall apart. The link ends at 90, between "The" and "birds", so it takes the first
  // word alone.
  EXPECT_EQ(Recognition(entry.Page(0)).Outline(), "P(Link(annotation The) birds...........)");
}

TEST(LayoutRecognition, PutsWordsThatArePaintedLateIntoTheirLine) {
  // The late word begins where Helvetica has a blank behind "The birds".
  Document document({Line(72, 700, "The birds") + Line(138, 700, "sing all day long, here and") + Text(72, 688, 1) +
                     Line(115, 700, "often")});
  // "The birds" ends near 113.7 and "often" near 137.2, so less than 1.5 points are left on either
  // side of the late word, and blanks are still expected there.
  EXPECT_TRUE(Recognition(document.Page(0)).Outline().starts_with("P(The birds often sing all day long"));
}

TEST(LayoutRecognition, KeepsWordsWholeThatStandAboveSmallerText) {
  // Browsers paint many words letter by letter.
  const auto letters = [](int x, int y, const std::string& text, int size) {
    std::string out = "BT /F1 " + std::to_string(size) + " Tf " + std::to_string(x) + " " + std::to_string(y) + " Td";
    // Each letter is shown by its own operator within one text object, so the pen moves on and the
    // letters stand where a single string would put them.
    for (const char letter : text) out += std::string(" (") + letter + ") Tj";
    return out + " ET\n";
  };
  // Letters painted one by one come back with blanks between them, so the cases check that they
  // stay in one block and in order. In "62 %" the blank is painted too, which gives three blanks
  // before the sign. The fraction is read from its upper number at 704 to the lower at 696. Signs
  // above or below the line follow the letter they stand at, whether painted before it or after.
  const struct {
    const char* what;
    std::string content;
    const char* outline;
  } cases[] = {
      {"a title", letters(72, 700, "Porthaven", 40) + Line(72, 673, "Summer fair", 24) + Text(72, 640, 3),
       "H1(P o r t h a v e n) H2(Summer fair) P("},
      {"a number", letters(72, 700, "62 %", 30) + Line(72, 685, "Quays") + Text(72, 640, 3), "P(6 2   %) P(Quays) P("},
      {"a day beside what happens",
       letters(72, 700, "13", 29) + Line(72, 685, "nov", 12) + Line(170, 717, "Night walk", 13, "F2") +
           Line(170, 700, "18:30, Porthaven", 9) + Text(72, 640, 3),
       "P(1 3 nov) H1(Night walk) P(18:30, Porthaven) P("},
      {"a day with month and year beside it",
       letters(72, 700, "13", 29) + letters(110, 710, "May", 9) + letters(110, 700, "2026", 9) + Text(72, 640, 3),
       "H1(1 3 M a y 2 0 2 6) P("},
      {"a fraction in a sentence",
       Line(72, 700, "It is") + letters(98, 704, "5", 7) + letters(96, 696, "13", 7) + Line(108, 700, "of a mile."),
       "P(It is 5 1 3 of a mile.)"},
      {"signs with their numbers below",
       Line(100, 700, "#", 24) + Line(126, 700, "%", 24) + Line(158, 700, "#", 24) + Line(103, 688, "5a") +
           Line(132, 688, "5b") + Line(161, 688, "5c"),
       "P(# 5a % 5b # 5c)"},
      {"lowered signs that are painted before their letters, and raised ones behind all",
       Line(105, 697, "0", 7) + Line(121, 697, "0", 7) + Line(100, 700, "y") + Line(110, 700, "=") +
           Line(118, 700, "t") + Line(106, 704, "I", 7) + Line(122, 704, "I", 7),
       "P(y 0 I = t 0 I)"},
  };
  for (const auto& [what, content, outline] : cases) {
    Document document({content});
    // Compares the beginning, so most cases can stop where the running text starts; those that end
    // with a bracket cover their whole block.
    EXPECT_TRUE(Recognition(document.Page(0)).Outline().starts_with(outline))
        << what << ": " << Recognition(document.Page(0)).Outline();
  }
}

}  // namespace
