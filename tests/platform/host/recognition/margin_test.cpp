// Notes, names and numbers in the margin, beside the text that they belong to.
#include "tests/platform/host/recognition/layout_page.h"

namespace {

using test::Document, test::ExpectInOrder, test::Line, test::Recognition, test::Text;

// A piece of text in the margin is treated by what it is. A note becomes a paragraph of its own
// ahead of the text beside it, and it must not cut that text in two even when it was painted
// between two of its lines. Numbers that count line by line vanish from the outline, as does the
// lone sign painted at x 20. Numbers that stand beside some lines and not others, such as 7, 8 and
// 9 at 712, 688 and 652, stay and each open a paragraph.
TEST(LayoutRecognition, TellsTheMarginFromTheText) {
  // The expected outlines are built from the same string that Text paints, once for each line
  // asked for, so they follow along if its wording changes.
  const std::string& text = test::kRunningText;
  // Each row holds a description, the page content and the expected outline. The pieces of the
  // content are painted in the order in which they are added up, so swapping two of them makes a
  // different case. Heights grow upwards, as usual in PDF, and 688 is the line below 700. In the
  // first row the text stands at 700, 688 and 676, and the note at 700 and 688 is painted after
  // the first of these. The note still comes out first, and the three lines of text stay one
  // paragraph.
  const test::OutlineCase cases[] = {
      {"a note in the margin that is painted within a paragraph",
       Line(72, 700, "The first line of a paragraph with a note beside it") + Line(10, 700, "A long note") +
           Line(10, 688, "aside") + Text(72, 688, 1) + Line(72, 676, "to the end."),
       "P(A long note aside) P(The first line of a paragraph with a note beside it " + text + " to the end.)"},
      {"a note that the one above it has pushed down",
       Line(72, 724, "The first line of a paragraph with a note beside it") + Line(10, 724, "A long") +
           Line(10, 712, "aside of") + Line(10, 700, "three lines") + Line(72, 712, "goes on below it.") +
           Line(72, 694, "The next one has a note that stands lower, and it") + Line(10, 688, "aside") +
           Line(72, 682, "goes on as well."),
       "P(A long aside of three lines) P(The first line of a paragraph with a note beside it goes on below it.) "
       "P(aside) P(The next one has a note that stands lower, and it goes on as well.)"},
      {"a sign without a meaning in the margin, painted within a paragraph",
       Text(72, 700, 1) + Line(20, 694, "\\001", 20) + Text(72, 688, 1), "P(" + text + ' ' + text + ")"},
      {"a note beside the second of two paragraphs that stand in",
       Line(84, 712, "A short one.") + Line(84, 700, "The first line of a paragraph with a note beside it") +
           Line(10, 700, "aside") + Text(72, 688, 1),
       "P(A short one.) P(aside) P(The first line of a paragraph with a note beside it " + text + ")"},
      {"a note that was painted behind the first word of the line beside it",
       Line(72, 700, "The") + Line(10, 700, "New in", 8) + Line(10, 690, "version 2", 8) +
           Line(92, 700, "first line of a paragraph with a note beside it") + Text(72, 688, 1),
       "P(New in version 2) P(The first line of a paragraph with a note beside it " + text + ")"},
      {"a note beside the second of two paragraphs that begin flush",
       Text(72, 724, 1) + Line(72, 712, "ends.") +
           Line(72, 700, "The first line of a paragraph with a note beside it") + Line(10, 700, "aside") +
           Text(72, 688, 1),
       "P(" + text + " ends.) P(aside) P(The first line of a paragraph with a note beside it " + text + ")"},
      {"rows of names and of what they mean, in small letters",
       Line(10, 700, "one") + Line(170, 700, "marks the begin of the first part of them all") + Line(10, 688, "two") +
           Line(170, 688, "marks the end of the first part of them all") + Line(10, 676, "three") +
           Line(170, 676, "marks the begin of the next part of them all"),
       "P(one) P(marks the begin of the first part of them all) P(two) P(marks the end of the first part of "
       "them all) P(three) P(marks the begin of the next part of them all)"},
      {"entries without white between them, each with its name in the margin",
       Line(72, 700, "have wings, and all of them lay eggs in the spring") + Line(10, 700, "birds") +
           Line(72, 688, "and summer.") + Line(72, 676, "have wings as well, and they live together in hives") +
           Line(10, 676, "bees") + Line(72, 664, "or alone."),
       "P(birds) P(have wings, and all of them lay eggs in the spring and summer.) P(bees) P(have wings as "
       "well, and they live together in hives or alone.)"},
      {"a command in the margin below program text",
       Line(72, 724, "run", 10, "F3") + Line(72, 700, "The first line of a paragraph with a note beside it") +
           Line(10, 700, "stop", 10, "F3") + Text(72, 688, 1),
       "P(run) P(stop) P(The first line of a paragraph with a note beside it " + text + ")"},
      {"lines that are counted",
       Text(72, 700, 4) + Line(50, 700, "6") + Line(50, 688, "7") + Line(50, 676, "8") + Line(50, 664, "9"),
       "P(" + text + ' ' + text + ' ' + text + ' ' + text + ")"},
      {"lines that are counted on the right, one with a sign of no meaning in front",
       Line(64, 700, "\\001") + Text(72, 700, 4) + Line(400, 700, "6") + Line(400, 688, "7") + Line(400, 676, "8") +
           Line(400, 664, "9"),
       "P(\x01 " + text + ' ' + text + ' ' + text + ' ' + text + ")"},
      {"two texts side by side, the lines of the second one counted with a letter",
       Text(72, 700, 2) + Line(72, 676, "to the end.") +
           Line(310, 700, "The words of the other text go on below them") +
           Line(310, 688, "and so they do in all of the lines that follow") + Line(310, 676, "down to the last one.") +
           Line(50, 700, "6") + Line(50, 688, "7") + Line(50, 676, "8") + Line(540, 700, "6R") + Line(540, 688, "7R") +
           Line(540, 676, "8R"),
       "P(" + text + ' ' + text +
           " to the end.) P(The words of the other text go on below them and so they do in all of the lines that "
           "follow down to the last one.)"},
      {"numbers in the margin that are painted first",
       Line(50, 712, "7") + Line(50, 688, "8") + Line(50, 652, "9") + Text(80, 712, 2) + Text(80, 688, 3) +
           Line(80, 652, "That is all."),
       "P(7 " + text + ' ' + text + ") P(8 " + text + ' ' + text + ' ' + text + ") P(9 That is all.)"},
      {"the foot of a web page, whose columns are in small letters",
       Text(72, 700, 2) + Text(72, 664, 2) + Line(72, 600, "About us", 8) + Line(72, 580, "Our team", 8) +
           Line(350, 600, "Legal", 8) + Line(350, 580, "Imprint", 8),
       "P(" + text + ' ' + text + ") P(" + text + ' ' + text + ") P(About us) P(Our team) P(Legal) P(Imprint)"},
      {"notes of which one stands beside small print",
       Text(72, 700, 1) + Line(400, 700, "aside", 8) + Text(72, 688, 2) +
           Line(72, 660, "small print that fills the whole line of its column, from one edge to the other", 7) +
           Line(400, 660, "another", 8) + Line(72, 651, "and goes on below.", 7) + Text(72, 630, 2),
       "P(aside) P(" + text + ' ' + text + ' ' + text +
           ") P(another) P(small print that fills the whole line of its column, from one edge to the other and goes on "
           "below.) P(" +
           text + ' ' + text + ")"},
      {"the author of a post beside it",
       Line(72, 700, "beginner") + Line(72, 688, "posts: 13") + Line(200, 700, "monday at noon") + Text(200, 680, 2),
       "P(beginner posts: 13) P(monday at noon) P(" + text + ' ' + text + ")"},
  };
  // The array is passed as a whole, so a new row is all that a further case needs.
  test::ExpectOutlines(cases);
}

// A paragraph has to survive names that are painted in the middle of it but stand beside lines
// further down. Splitting at every jump in the painting order would break it after its third line.
TEST(LayoutRecognition, GoesOnBesideNamesInTheMargin) {
  // The names stand at 620 and 608, between the heights of the lines beside them, which are at
  // 628, 616 and 604. No name shares a baseline with the text, so a row cannot be found by equal
  // heights.
  const std::string names = Line(72, 620, "myfirstname", 10, "F3") + Line(72, 608, "mysurname", 10, "F3");
  // After the names at 608 the painting jumps back up to 664, which is the line right below the
  // third one at 676.
  const std::string rest = Line(172, 664, "and herons. They nest in the valley and on the") + Text(172, 652, 1);
  // The order of painting is three lines, two names, two lines, the last name and six lines. The
  // text therefore goes on twice after something from the margin, and the last name at 590 again
  // falls between two baselines, 592 and 580.
  Document document({Text(172, 700, 3) + names + rest + Line(72, 590, "town", 10, "F3") + Text(172, 640, 6)});
  // The first piece spans the end of the third line and the begin of the fourth. It can be found
  // only if both are in one paragraph, as a break would put brackets between the two words.
  ExpectInOrder(Recognition(document.Page(0)).Outline(), {"column and herons", "myfirstname", "town"});
}

}  // namespace
