// Footnotes, boxes and pulled quotes, and the text that goes on around them.
#include <utility>

#include "tests/platform/host/recognition/layout_page.h"

namespace {

using test::Document, test::ExpectInOrder, test::Line, test::Recognition, test::Text;

// Small print below a line is not enough to make a footnote. These cases hold the same three lines
// of text and differ in what stands below them, so the outline has to turn on the marks, the sizes
// and the lines drawn above.
TEST(LayoutRecognition, TellsFootnotesFromOtherSmallText) {
  const std::string& text = test::kRunningText;
  // In the first row the numbers are set in 16 and their text in 8. Marks larger than their text
  // make a list, though a line is drawn above each item. In the second row two short lines, 78
  // wide, stand one above the other with small text below each, which gives two notes. In the last
  // row both lines are at height 694, side by side from 72 to 170 and from 200 to 400, and what
  // stands below them is an ordinary paragraph.
  const test::OutlineCase cases[] = {
      {"small items with large numbers, each below a line",
       Text(72, 740, 3) + "72 694 m 250 694 l 72 674 m 250 674 l S\n" + Line(72, 680, "1", 16) +
           Line(90, 680, "Storm closes all roads across the hills", 8) + Line(72, 660, "2", 16) +
           Line(90, 660, "The island that wants a new dentist", 8),
       "P(" + text + ' ' + text + ' ' + text +
           ") L(LI(Lbl(1) LBody(P(Storm closes all roads across the hills))) LI(Lbl(2) "
           "LBody(P(The island that wants a new dentist))))"},
      {"two series of footnotes, each below a line",
       Text(72, 740, 3) + "72 694 m 150 694 l 72 674 m 150 674 l S\n" +
           Line(72, 684, "4 oak ] elm in the oldest of the manuscripts", 8) +
           Line(72, 664, "The mill burned down twice before that year", 8),
       "P(" + text + ' ' + text + ' ' + text +
           ") Note(4 oak ] elm in the oldest of the manuscripts) Note(The mill burned down twice before that year)"},
      {"places to sign",
       Text(72, 740, 3) + "72 694 m 170 694 l 200 694 m 400 694 l S\n" + Line(72, 684, "Place and date", 8) +
           Line(200, 684, "Signature of the parent or legal guardian", 8),
       "P(" + text + ' ' + text + ' ' + text + ") P(Place and date Signature of the parent or legal guardian)"},
  };
  test::ExpectOutlines(cases);
}

// Each page puts something at the foot of a column or between texts. Two things are checked at
// once: whether it becomes a note, and whether the paragraph that it interrupts is still read in
// one go.
TEST(LayoutRecognition, ReadsOnAroundFootnotes) {
  // Draws the mark of a footnote in size 5 and 3 above the baseline of its note. The x is fixed at
  // 72, so the words of the note have to start a little further right, at 76 or 80.
  const auto raised = [](int y, const std::string& mark) {
    return "BT /F1 5 Tf 72 " + std::to_string(y + 3) + " Td (" + mark + ") Tj ET\n";
  };
  // The notes are painted between the two lines at x 72 and the line at the head of the next
  // column at x 340. The paragraph has to reach over them, so the text comes out three times
  // before the first note.
  const std::string text = "running text that fills the whole line of its column";
  const std::string columns = Text(72, 700, 2) + raised(60, "1") + Line(76, 60, "See below.", 7) + raised(50, "2") +
                              Line(76, 50, "See above.", 7) + Text(340, 700, 1);
  EXPECT_EQ(Recognition(Document({columns}).Page(0)).Outline(),
            "P(" + text + ' ' + text + ' ' + text + ") Note(1 See below.) Note(2 See above.)");

  // This note has the size of the running text, so smallness cannot give it away. What is left to
  // tell it by is the line drawn at 72 and the raised mark below it.
  const std::string rule = "72 72 m 172 72 l S\n";
  const std::string large = Text(72, 700, 2) + rule + raised(60, "1") + Line(76, 60, "See below.") + Text(340, 700, 1);
  EXPECT_EQ(Recognition(Document({large}).Page(0)).Outline(),
            "P(" + text + ' ' + text + ' ' + text + ") Note(1 See below.)");

  // Large figures with a word 40 below them also pair a number with smaller text. They have to
  // stay plain paragraphs, and each figure is read with its own word before the next figure.
  const std::string figures = Line(72, 700, "312", 24) + Line(72, 660, "members") + Line(250, 700, "41", 24) +
                              Line(250, 660, "boats") + Text(72, 500, 2);
  EXPECT_EQ(Recognition(Document({figures}).Page(0)).Outline(),
            "P(312) P(members) P(41) P(boats) P(" + text + ' ' + text + ")");

  // Small text at the foot without a mark or a line above it is no note. It must still not stop
  // the paragraph from going on in the next column.
  const std::string unmarked = Text(72, 700, 2) + Line(72, 60, "Write to Ann Hill.", 7) + Text(340, 700, 1);
  EXPECT_EQ(Recognition(Document({unmarked}).Page(0)).Outline(),
            "P(" + text + ' ' + text + ' ' + text + ") P(Write to Ann Hill.)");

  // The change of font within the line must not end the note, so the words in F3 have to come out
  // inside the same brackets.
  const std::string address =
      Text(72, 700, 2) + raised(60, "1") + Line(76, 60, "See", 7) + Line(91, 60, "www.mill.org", 7, "F3");
  EXPECT_EQ(Recognition(Document({address}).Page(0)).Outline(),
            "P(" + text + ' ' + text + ") Note(1 See www.mill.org)");

  // Here the raised sign, the small text and the line above are all present, yet a bullet cannot
  // tell one note from another, so the result is a list. The escape \267 is resolved by the C++
  // compiler to a single byte, which is painted as it is and expected again in the label.
  const std::string bullets = Text(72, 700, 2) + "72 72 m 172 72 l S\n" + raised(60, "\267") +
                              Line(80, 60, "A small bullet", 7) + raised(48, "\267") + Line(80, 48, "is no mark", 7);
  EXPECT_EQ(
      Recognition(Document({bullets}).Page(0)).Outline(),
      "P(" + text + ' ' + text + ") L(LI(Lbl(\267) LBody(P(A small bullet))) LI(Lbl(\267) LBody(P(is no mark))))");
}

TEST(LayoutRecognition, ReadsOnAroundBoxesAndPulledQuotes) {
  const std::string text = "running text that fills the whole line of its column";
  // Both baselines lie within the rectangle from 90 to 130 that the cases draw around them. The
  // first line is short, so the second one counts as a new paragraph.
  const std::string box = Line(78, 112, "We open at noon.") + Line(78, 100, "Bring a boat.");
  // With a first line that fills the box, the second one is taken as its continuation, and both
  // end up in one paragraph.
  const std::string wide =
      Line(78, 112, "We open at noon and close when the last boat is in again.") + Line(78, 100, "Bring a boat.");
  const std::string quote = Line(72, 650, "We never saw", 16) + Line(72, 630, "so many herons.", 16);
  // The three lines change size from 14 to 18 and back. They have to be held together as one quote
  // in spite of that.
  const std::string stressed =
      Line(72, 655, "We never saw", 14) + Line(72, 636, "MANY HERONS", 18) + Line(72, 620, "in this valley.", 14);
  // The member for the aside holds just the end of the outline. The begin is the same for all
  // rows, three lines of running text in one paragraph, and is checked in the loop.
  const struct {
    const char* what;
    std::string content;
    std::string aside;
  } cases[] = {
      {"a box at the foot of a column", Text(72, 700, 2) + "70 90 256 40 re S\n" + box + Text(340, 700, 1),
       "P(We open at noon.) P(Bring a boat.)"},
      {"a box with a line that runs over its edge", Text(72, 700, 2) + "70 90 256 40 re S\n" + wide + Text(340, 700, 1),
       "P(We open at noon and close when the last boat is in again. Bring a boat.)"},
      {"a box between two rules",
       Text(72, 700, 2) + "70 130 m 326 130 l S 70 90 m 326 90 l S\n" + box + Text(340, 700, 1),
       "P(We open at noon.) P(Bring a boat.)"},
      {"a quote within the column", Text(72, 700, 2) + quote + Text(72, 600, 1), "(We never saw so many herons.)"},
      {"a quote that stresses some words and is painted last", Text(72, 700, 2) + Text(72, 600, 1) + stressed,
       "P(We never saw MANY HERONS in this valley.)"},
      {"a picture with a caption as large as the text",
       Text(72, 700, 2) + "q 90 0 0 90 72 590 cm /I Do Q\n" + Line(72, 580, "A heron at noon.", 10, "F5") +
           Text(72, 560, 1),
       "Figure(Figure(picture)) P(A heron at noon.)"},
  };
  for (const auto& [what, content, aside] : cases) {
    Document document({content});
    const std::string outline = Recognition(document.Page(0)).Outline();
    // The closing bracket matters: it shows that the paragraph ends after its third line and has
    // not swallowed the box or the quote.
    EXPECT_TRUE(outline.starts_with("P(" + text + ' ' + text + ' ' + text + ")")) << what << ": " << outline;
    // Comparing the end alone lets a row leave the tag open. The plain quote is given without one
    // and passes under any tag, as long as its two lines are joined.
    EXPECT_TRUE(outline.ends_with(aside)) << what << ": " << outline;
  }

  // The lines of a box may stand at the height of those in the next column.
  Document document({Text(72, 136, 2) + "70 92 256 29 re S\n" + box + Text(340, 136, 4)});
  // The next column has lines at 136, 124, 112 and 100, and the last two share their baselines
  // with the lines in the box. Reading by height would mix them, whereas six lines of text in a
  // row are expected before the box.
  EXPECT_EQ(Recognition(document.Page(0)).Outline(), "P(" + text + ' ' + text + ' ' + text + ' ' + text + ' ' + text +
                                                         ' ' + text + ") P(We open at noon.) P(Bring a boat.)");

  // The full stop shows that the sentence ends here, while the two lines before it leave theirs
  // open. That is why the line at 560 belongs to them, across the picture between 590 and 680.
  const std::string end = "running text that fills the whole line of its place.";
  const std::string picture = "q 90 0 0 90 72 590 cm /I Do Q\n" + Line(72, 580, "A heron at noon.", 7);
  EXPECT_EQ(Recognition(Document({Text(72, 700, 2) + Line(72, 560, end) + picture}).Page(0)).Outline(),
            "P(" + text + ' ' + text + ' ' + end + ") Figure(Figure(picture)) P(A heron at noon.)");

  // A single line below a heading goes on, too, and the last word may stand below the box.
  const std::string above = Text(72, 760, 2) + Line(72, 736, "running text that fills the whole line of it.");
  const std::string heading = Line(72, 715, "Birds", 14, "F2");
  // The box is painted last but fills the gap from 650 to 690, between the single line at 700 and
  // its last words at 630.
  const std::string noon = "70 650 256 40 re S\n" + Line(78, 672, "We open at noon.") + Line(78, 660, "Bring a boat.");
  ExpectInOrder(Recognition(Document({above + heading + Text(72, 700, 1) +
                                      Line(72, 630, "and gulls, which are near the old hall.") + noon})
                                .Page(0))
                    .Outline(),
                {"Birds", "column and gulls", "noon"});
  // The paragraph changes its left edge twice: two lines start at 72, five at 172 beside the box,
  // and the last word is back at 72 below it. The box has to wait until that word has been read.
  const std::string beside =
      "70 676 90 60 re S\n" + Line(74, 716, "We open at noon.") + Line(74, 690, "Bring a boat.") + Text(172, 724, 5);
  ExpectInOrder(Recognition(Document({Text(72, 760, 2) + beside + Line(72, 664, "greenhouse.")}).Page(0)).Outline(),
                {"column greenhouse.", "noon"});

  // At 24 the quote is larger than the heading at 18. Size alone would make it the higher heading,
  // but it interrupts a paragraph and so stays a paragraph itself.
  const std::string larger = Line(72, 665, "We never saw so", 24) + Line(72, 635, "many herons.", 24);
  EXPECT_EQ(Recognition(Document({Line(72, 740, "Birds", 18) + Text(72, 710, 2) + Text(72, 600, 2) + larger}).Page(0))
                .Outline(),
            "H1(Birds) P(" + text + ' ' + text + ' ' + text + ' ' + text + ") P(We never saw so many herons.)");

  // Where paragraphs begin further in, one goes on also when a sentence ends before the quote.
  const std::string paragraph = Line(84, 712, text) + Line(72, 700, text) + Line(72, 688, end);
  // The bracket is left open on purpose, so that the two checks below can either go on with more
  // text or close the paragraph here.
  const std::string rest = "P(" + text + ' ' + text + ' ' + end;
  // The text below the quote begins flush at 72, like the later lines of the paragraph, and
  // therefore belongs to it.
  EXPECT_TRUE(Recognition(Document({paragraph + quote + Text(72, 600, 2)}).Page(0))
                  .Outline()
                  .starts_with(rest + ' ' + text + ' ' + text + ")"));
  // Now the first line below the quote stands in at 84, as the first line of the paragraph did.
  // This marks a new paragraph, so the old one has to be closed before the quote.
  EXPECT_TRUE(Recognition(Document({paragraph + quote + Line(84, 612, text) + Text(72, 600, 2)}).Page(0))
                  .Outline()
                  .starts_with(rest + ")"));
}

// The lower label begins with a small letter, which could pass for a sentence that goes on. The
// upper one is far too short to fill a line, though, so the two have to remain apart, each in its
// own brackets.
TEST(LayoutRecognition, JoinsNoLabelsAroundABox) {
  const std::string box = "70 650 256 40 re S\n" + Line(78, 672, "We open at noon.") + Line(78, 660, "Bring a boat.");
  const std::string outline =
      Recognition(
          Document({Line(72, 700, "this says") + box + Line(72, 620, "while that says") + Text(72, 590, 4)}).Page(0))
          .Outline();
  ExpectInOrder(outline, {"P(this says)", "noon", "P(while that says)"});
}

TEST(LayoutRecognition, GoesOnBelowWordsInABox) {
  std::string content;
  // The three entries start 30 apart. The second member of each pair is the x where the rules end,
  // and it carries its own blank because it is put straight into the drawing commands.
  for (const auto& [y, end] : {std::pair(700, "130 "), std::pair(670, "110 "), std::pair(640, "130 ")}) {
    // Two rules enclose the first words of the line, for the entry at 700 at heights 709 and 697.
    // They run from 70 to 130 at most, so the line of text leaves this frame on the right.
    for (const int rule : {y + 9, y - 3}) {
      const std::string height = std::to_string(rule);
      content += "70 " + height + " m " + end + height + " l S\n";
    }
    // The second line is 12 lower and starts 8 further right, outside the rules. It must be joined
    // to the first although that one begins within a frame.
    content += Line(72, y, "dark colours help people who read at night in bed or") + Line(80, y - 12, "in a tent.");
  }
  const std::string entry = "P(dark colours help people who read at night in bed or in a tent.)";
  EXPECT_EQ(Recognition(Document({content}).Page(0)).Outline(), entry + ' ' + entry + ' ' + entry);
}

// The box takes up x 72 to 212 and y 630 to 678. Lines beside it have to start at 230, which moves
// the left edge in the middle of a paragraph, once on the way in and once on the way out.
TEST(LayoutRecognition, KeepsAParagraphWholeThatStandsPartlyBesideABoxOnTheLeft) {
  const std::string box = "72 630 140 48 re S " + Line(78, 664, "Bus 12", 9) + Line(78, 640, "Old Mill", 9);
  const std::string before = Line(72, 700, "People who live by the river know when it will rise and carry all") +
                             Line(72, 688, "their chairs and their tables up to the attic, and then they bring") +
                             Line(230, 676, "the cat.") + Line(230, 656, "Others wait for the boat.");
  const std::string behind = Line(230, 662, "People who live by the river know") +
                             Line(230, 650, "when it will rise, and one of them") +
                             Line(230, 638, "who has a boat or a dry attic calls") + Line(72, 620, "the others.");
  // The bracket after the first piece shows that the paragraph takes in the short line beside the
  // box and stops there. The sentence at 656, which is 20 lower, is not part of it.
  ExpectInOrder(Recognition(Document({before + box}).Page(0)).Outline(), {"then they bring the cat.)", "Bus 12"});
  // The reverse case: three lines beside the box are followed by one at 72 below it, and the box
  // is painted first.
  ExpectInOrder(Recognition(Document({box + behind}).Page(0)).Outline(), {"or a dry attic calls the others.)"});
}

}  // namespace
