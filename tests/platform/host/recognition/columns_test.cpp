// Texts side by side.
#include <algorithm>
#include <utility>
#include <vector>

#include "tests/platform/host/recognition/layout_page.h"

namespace {

using test::Document, test::ExpectInOrder, test::Line, test::Recognition, test::Text;

// The same baselines can mean two things. The addresses share the heights 700, 688 and 676 and are
// read down, one after the other, while the programme is read across, row by row, because its
// entries belong together.
TEST(LayoutRecognition, TellsColumnsFromRows) {
  const std::string& text = test::kRunningText;
  // The last case and the one with "Running text" differ in where the second column begins. Text
  // at 340 goes on with the paragraph of the first column, so 3 and 2 lines give one P of five. A
  // first line at 352 above a second one at 340 stands in by 12 and begins a new P. In the
  // programme, the names at 470 stand beside two of five rows only, and each is a paragraph of its
  // own right after its row.
  const test::OutlineCase cases[] = {
      {"addresses side by side",
       Line(72, 700, "Adeline Coldwater") + Line(72, 688, "12 Old Mill Lane") + Line(72, 676, "Wexbourne AB1 2CD") +
           Line(300, 700, "Thomas Hartington") + Line(300, 688, "Old Weir Street 9") +
           Line(300, 676, "Harrowmere EF3 4GH"),
       "P(Adeline Coldwater 12 Old Mill Lane Wexbourne AB1 2CD) P(Thomas Hartington Old Weir Street 9 Harrowmere "
       "EF3 4GH)"},
      {"a line that runs over the edge of its column, below a short heading of the next one",
       Text(72, 740, 1) + Text(72, 700, 2) + Line(72, 676, text + " and far beyond the column") + Text(72, 664, 1) +
           Line(340, 740, "Gulls", 16) + Text(340, 710, 1) + Text(340, 640, 1),
       "P(" + text + ") P(" + text + ' ' + text + ' ' + text + " and far beyond the column " + text + ") H1(Gulls) P(" +
           text + ") P(" + text + ')'},
      {"a picture at the foot of the second column that is painted first",
       "q 100 0 0 100 340 500 cm /I Do Q\n" + Line(72, 700, "left") + Line(72, 650, "below") + Line(72, 600, "end", 8) +
           Line(340, 700, "right") + Line(340, 650, "more, much more"),
       "P(left) P(below) P(end) P(right) P(more, much more) Figure(Figure(picture))"},
      {"a paragraph that begins in the next column",
       Text(72, 736, 4) + Line(352, 736, "Running text that fills the whole line of its") + Text(340, 724, 1),
       "P(" + text + ' ' + text + ' ' + text + ' ' + text + ") P(Running text that fills the whole line of its " +
           text + ")"},
      {"a programme that names who sings some of its songs",
       Line(72, 700, "Entrance") + Line(170, 700, "Come, all ye herons") + Line(470, 700, "The choir") +
           Line(72, 688, "Greeting") + Line(170, 688, "Please stand") + Line(72, 676, "Reading") +
           Line(170, 676, "The Old Mill") + Line(72, 664, "Silence") + Line(72, 652, "Last song") +
           Line(170, 652, "Good night, ye gulls") + Line(470, 652, "All of us"),
       "P(Entrance Come, all ye herons) P(The choir) P(Greeting Please stand) P(Reading The Old Mill) "
       "P(Silence) P(Last song Good night, ye gulls) P(All of us)"},
      {"coloured boxes side by side, of a line each",
       "0.8 0.9 0.8 rg 66 690 110 20 re f 226 690 110 20 re f 0 g\n" + Line(72, 696, "Meet at the gate") +
           Line(232, 696, "Walk round the pond") + Text(72, 600, 2),
       "P(Meet at the gate) P(Walk round the pond) P(" + text + ' ' + text + ")"},
      {"a paragraph that goes on in the next column", Text(72, 700, 3) + Text(340, 700, 2),
       "P(" + text + ' ' + text + ' ' + text + ' ' + text + ' ' + text + ")"},
  };
  // Whole outlines are compared here, which also fixes where paragraphs end. The tests below that
  // list parts check mainly their order.
  test::ExpectOutlines(cases);
}

// What is joined first in a content string is painted first, so most cases put their pieces
// together in an order other than that of reading. The outline has to follow the places on the
// page instead.
TEST(LayoutRecognition, ReadsColumnsFromTheLeft) {
  // The word "left" is at 640, which is five steps of 12 below 700, so it stands as the sixth line
  // and marks the end of the column.
  const std::string left = Text(72, 700, 5) + Line(72, 640, "left");
  // The same heights as on the left, so that the two marking words share a baseline and only the
  // column can tell which comes first.
  const std::string right = Text(340, 700, 5) + Line(340, 640, "right");
  // These lines are at 676 and 664, level with the text that starts at 72 and not above or below
  // it.
  const std::string note = Line(20, 676, "a note") + Line(20, 664, "beside it");
  // The image is a unit square that cm scales to 80 by 50 with its lower left corner at x and y.
  // Without q and Q the scaling would stay in force for all that is painted afterwards.
  const auto picture = [](int x, int y) {
    return "q 80 0 0 50 " + std::to_string(x) + ' ' + std::to_string(y) + " cm /I Do Q\n";
  };
  // The text starts 20 below the name and at 170, which leaves room on its left for a picture.
  // With entry(700) the text starts at 680, and picture(72, 640) reaches from 640 to 690 and from
  // 72 to 152, below the name and beside the text.
  const auto entry = [](int y, const std::string& name) { return Line(72, y, name, 12, "F2") + Text(170, y - 20, 2); };
  // The heights are fixed, so cards at different x form one row of names at 565 and one of texts
  // at 549. The expected order still takes each card whole: "alpha", "one", then "beta", "two".
  const auto card = [](int x, const std::string& name, const std::string& text) {
    return Line(x, 565, name, 12, "F2") + Line(x, 549, text);
  };
  // Plain lines to set around the line that a case is about. column(72, 724, 2) fills 724 and 712,
  // and column(72, 688, 3) goes on at 688, which leaves 700 free for a line with a very wide blank
  // between the two.
  const auto column = [](int x, int y, int lines) {
    std::string out;
    for (int i = 0; i < lines; ++i) out += Line(x, y - 12 * i, "where words of a text go on");
    return out;
  };
  std::string menu;
  // Nine entries, from 760 down to 616. The first is above the title at 735 in the case that uses
  // them, so height alone would put the menu in front.
  for (int y = 760; y > 600; y -= 18) menu += Line(20, y, "\267 entry of the menu");
  std::string calls;
  // Starts one step too high because the loop lowers it before it paints: the first bird is at
  // 700, level with the text of the second column, and the eighth at 616.
  int y = 712;
  // The type is spelled out because auto would give const char*, and two of those cannot be joined
  // with +.
  for (const std::string bird : {"gull", "tern", "coot", "duck", "swan", "rook", "wren", "kite"}) {
    y -= 12;
    // Two pieces on one baseline, at 30 and 180. The order "a gull", "gull(", "a tern" asks for
    // the rows to be read across, though eight rows of two pieces could also pass for two columns.
    calls += Line(30, y, "the nest of a " + bird + " there") + Line(180, y, "nest = " + bird + "(x, y, z, n)");
  }
  // Takes up y and y - 12, so what follows wide(780) has to start below 768. The parameter hides
  // the y of the loop above, and nothing is captured.
  const auto wide = [](int y) {
    return Line(72, y, "a line above the boxes is as long as the page is wide, and so is the one between them, which") +
           Line(72, y - 12, "says so.");
  };
  // Many cases set a wide gap against a real border. For "alpha beta", Tw adds 130 to the blank,
  // and the next case gets the same width by two moves of -6500 thousandths at size 10, which is
  // 65 each. Tw outlives ET, so it is put back to 0 before the next lines. The options have texts
  // that begin at 240, 290, 260, 310 and 270: with no common left edge, each must still follow its
  // own option.
  const struct {
    const char* what;
    // A content stream for one page. The stamp is set by a matrix with 0.978 and 0.208, the cosine
    // and sine of about 12 degrees, and is expected as a paragraph of its own behind the text,
    // although it is painted before it.
    std::string content;
    // Parts of the outline in the order in which they must be found, with anything allowed between
    // them. They may hold marks of the outline too: "(alpha beta)" asks for one element with just
    // these two names, and "picture)) P(The mill)" for a caption directly behind its picture.
    std::vector<const char*> order;
  } cases[] = {
      {"painted from the right", right + left, {"left", "right"}},
      {"a line of two words from edge to edge",
       column(72, 724, 2) + "130 Tw " + Line(72, 700, "alpha beta") + "0 Tw " + column(72, 688, 3),
       {"alpha beta"}},
      {"the same with moves on both sides of the blank",
       column(72, 724, 2) + "BT /F1 10 Tf 72 700 Td [(alpha)-6500( )-6500(beta)] TJ ET\n" + column(72, 688, 3),
       {"alpha beta"}},
      {"an article, and then the end of the last one in front of it",
       Line(230, 724, "Title", 16) + column(230, 700, 9) + column(410, 700, 9) + column(50, 700, 8) +
           Line(50, 604, "to the end of the last one."),
       {"end", "Title"}},
      {"names beside what they are, in the first column of a page",
       calls + Text(340, 700, 4),
       {"a gull", "gull(", "a tern", "tern(", "a kite", "kite(", "running"}},
      {"painted line by line", Text(340, 700, 1) + Text(72, 700, 1) + right + left, {"left", "right"}},
      {"options with what they do far behind them, wherever they end",
       Line(72, 700, "--close-all-windows-on-one") + Line(240, 700, "and leave the door open") +
           Line(72, 682, "--close-all-windows-on-two") + Line(290, 682, "for a while or for the night") +
           Line(72, 664, "--close-all-windows-on-six") + Line(260, 664, "so that cats get in and out") +
           Line(72, 646, "--close-all-windows-on-ten") + Line(310, 646, "before the sun rises again") +
           Line(72, 628, "--close-all-windows-on-all") + Line(270, 628, "and lock the house"),
       {"one", "door", "two", "night", "six", "cats", "ten", "sun", "all"}},
      {"a title across both", right + left + Line(72, 740, std::string(60, 'n'), 16), {"nnn", "left", "right"}},
      {"a picture in the right one",
       "q 100 0 0 100 340 500 cm /I Do Q\n" + right + left + Line(72, 480, "end"),
       {"left", "end", "right", "picture"}},
      {"more text below a line across both",
       right + left + "72 600 m 560 600 l S\n" + Text(340, 580, 4) + Line(340, 532, "last") + Text(72, 580, 4) +
           Line(72, 532, "below"),
       {"left", "right", "below", "last"}},
      {"rows of blocks, each painted whole",
       Line(72, 700, "alpha") + Text(72, 688, 3) + Line(340, 700, "beta") + Text(340, 688, 2) +
           Line(72, 630, "Sport", 16) + Line(72, 605, "gamma") + Text(72, 593, 2) + Line(340, 605, "delta") +
           Text(340, 593, 3),
       {"alpha", "running", "beta", "running", "Sport", "gamma", "running", "delta", "running"}},
      {"a line between the last rows of two columns",
       "300 640 m 300 710 l S\n" + Line(72, 700, "alpha lends the piano that he owns to beta") +
           Line(310, 700, "gamma"),
       {"alpha", "gamma"}},
      {"words in a frame, painted from below, beside the program that makes it",
       "72 630 160 80 re S\n" + Line(90, 660, "beta") + Line(170, 660, "gamma") + Line(78, 700, "alpha and two more") +
           Line(242, 700, "make one", 8, "F3") + Line(242, 690, "make two", 8, "F3") +
           Line(242, 680, "make three", 8, "F3") + Line(242, 670, "join all", 8, "F3") + Line(242, 660, "end", 8, "F3"),
       {"alpha", "beta", "gamma", "one", "two", "three", "all"}},
      {"one font after the other",
       Line(340, 635, "It is running along its line.") + Line(340, 695, "It is running along its line.") +
           Line(72, 640, "It is running along its line.") + Line(72, 700, "It is running along its line.") +
           Line(340, 655, "four", 12, "F2") + Line(340, 715, "three", 12, "F2") + Line(72, 660, "two", 12, "F2") +
           Line(72, 720, "one", 12, "F2"),
       {"one", "running", "two", "running", "three", "running", "four", "running"}},
      {"painted upwards, with lines that stand in a little in the longer column",
       Text(340, 664, 3, -12) + Text(72, 604, 8, -12) + Line(74, 592, "last") + Line(74, 700, "first") +
           Line(340, 700, "right"),
       {"first", "running", "last", "right", "running"}},
      {"a panel as high as the page, painted first",
       Line(400, 740, "Front") + Text(340, 700, 5) + Line(340, 500, "foot") + Line(72, 780, "Inside", 16) +
           Text(72, 750, 20),
       {"Front", "running", "foot", "Inside", "running"}},
      {"the last column painted first, between two sentences",
       Line(410, 700, "Gamma has more of the words") + column(410, 688, 14) +
           Line(230, 700, "Beta has more of the words") + column(230, 688, 14) + Line(230, 520, "and the end.") +
           Line(50, 730, "Title", 16) + column(50, 700, 15) + Line(50, 520, "and the end."),
       {"Title", "Beta", "Gamma"}},
      {"a quote above the first column, painted behind it, beside two paragraphs",
       Line(72, 650, "Alpha has more of the words") + column(72, 638, 14) + Line(72, 470, "and the end.") +
           Line(72, 700, "We never saw", 16) + Line(72, 680, "so many herons.", 16) +
           Line(352, 700, "Beta has more of the words") + column(340, 688, 2) + Line(340, 664, "and the end.") +
           Line(352, 652, "Gamma has more of the words") + column(340, 640, 14) + Line(340, 472, "and the end."),
       {"herons", "Alpha", "Beta", "Gamma"}},
      {"the text goes on below a box at the head of the second column, which is painted first",
       "0.9 g 330 690 230 50 re f 0 g\n" + Line(340, 715, "Hours", 12, "F2") + Line(340, 701, "Ten to noon.") +
           column(340, 670, 14) + column(72, 730, 19),
       {"where", "Hours"}},
      {"the second column painted first, and its lower half before the upper one",
       Line(72, 750, "2 Harbour News", 8) + Line(340, 480, "Rivers are named here.", 14) + column(340, 450, 5) +
           Line(340, 390, "and end.") + column(340, 700, 14) + Line(340, 532, "and end.") + Line(72, 720, "Title", 16) +
           column(72, 700, 18) + Line(72, 484, "and end.") + Line(84, 472, "Alpha and more words that the") +
           Line(72, 430, "* A note.", 8),
       {"Title", "Alpha and more words that the where words", "Rivers"}},
      {"a title of two lines below a badge, beside a column of notes painted last",
       "q 60 0 0 60 10 735 cm /I Do Q\n" + Line(140, 700, "nnn nnn nnn nnn", 16) + Line(140, 680, "more", 16) +
           Text(140, 650, 5) + Line(10, 650, "notes in the margin here") + Line(10, 638, "that go on and on for") +
           Line(10, 626, "some more lines of the") + Line(10, 614, "narrow column to the end"),
       {"picture", "nnn nnn nnn nnn more", "running"}},
      {"a short heading in front of its text, beside a menu painted last that begins above the title",
       Line(300, 735, "Title", 16) + Text(230, 705, 2) + Line(212, 668, "Eggs", 12, "F2") + Text(230, 650, 4) + menu,
       {"Title", "running", "Eggs", "running", "entry"}},
      {"a note in the margin", Text(72, 700, 5) + note + Line(72, 640, "left"), {"note", "left"}},
      {"the years of jobs, painted before the text beside a side column",
       Line(20, 700, "Skills", 12, "F2") + Line(20, 680, "cooking") + Line(500, 700, "2014 on") +
           Line(500, 650, "2009 on") + Line(200, 700, "alpha cooks", 12, "F2") + Text(200, 680, 2) +
           Line(200, 650, "beta waits", 12, "F2") + Text(200, 630, 2),
       {"cooking", "alpha", "2014", "running", "beta", "2009", "running"}},
      {"entries with a picture and text below their names, all pictures painted first",
       picture(72, 640) + picture(72, 540) + picture(72, 440) + picture(72, 340) + entry(700, "one") +
           entry(600, "two") + entry(500, "three") + entry(400, "four"),
       {"one", "picture", "running", "two", "picture", "running", "three", "picture", "running", "four"}},
      {"small notes in the margin, painted behind all text, and a title in front of that",
       Line(20, 730, "Title", 16) + Text(150, 700, 3) + Text(150, 652, 3) + Text(150, 604, 3) +
           Line(20, 701, "the alpha note", 8) + Line(20, 605, "the beta note", 8) + Line(20, 595, "goes on", 8),
       {"Title", "alpha", "running", "running", "beta note goes on", "running"}},
      {"names of commands in the margin, painted within the paragraphs that explain them",
       Text(150, 700, 1) + Line(116, 700, "alpha", 8, "F3") + Line(121, 688, "beta", 8, "F3") + Text(150, 688, 4) +
           Text(150, 628, 2) + Line(116, 616, "gamma", 8, "F3") + Text(150, 604, 3),
       {"(alpha beta)", "running", "(gamma)", "running"}},
      {"a picture that text flows around, painted first with its caption, and a list on the left",
       Line(20, 720, "list") + "q 150 0 0 80 400 610 cm /I Do Q\n" + Line(410, 595, "caption", 8) +
           Line(150, 720, "Title", 16) + Text(150, 680, 2) + Line(150, 645, "alpha") + Text(150, 633, 4) +
           Line(150, 570, std::string(80, 'n')),
       {"list", "Title", "picture", "caption", "running", "alpha", "nnn"}},
      {"two blocks above a title, the right one painted first",
       Line(400, 760, "thirty years old") + Line(400, 748, "from Norwich") + Line(200, 700, "Teacher", 22) +
           Line(72, 760, "Ann Hill") + Line(72, 748, "3 Mill Lane") + Line(72, 736, "Telephone 17") + Text(72, 660, 3),
       {"Ann", "Telephone", "thirty", "Norwich", "Teacher", "running"}},
      {"two blocks above a line that is painted first, and two columns below it",
       Line(350, 700, "Teacher of music and of all the arts", 14) + Line(72, 760, "Ann Hill", 14) +
           Line(72, 748, "3 Mill Lane") + Line(440, 770, "thirty years and a day") + Line(440, 758, "from Norwich") +
           Line(72, 650, "School", 14) + Line(72, 630, "1990 to 1994") + Line(340, 655, "Work", 14) +
           Line(340, 635, "1999 to 2004"),
       {"Ann", "Lane", "thirty", "Norwich", "Teacher", "School", "1990", "Work"}},
      {"a heading in the second column, beside the white between two paragraphs of the first",
       column(72, 700, 3) + column(72, 640, 5) + Line(72, 580, "end") + Line(340, 712, "Right") + column(340, 700, 3) +
           Line(340, 655, "Title", 14) + column(340, 630, 5),
       {"end", "Right", "Title"}},
      {"a box beside the first of two sections, painted last",
       Line(72, 760, "Way", 14, "F2") + Text(72, 740, 4) + Line(72, 692, "and ends here.") +
           Line(72, 662, "Food", 14, "F2") +
           Line(72, 644,
                "below the box the text has all of the page again, and its lines are as long as that lets them") +
           Line(72, 632, "be.") + Line(330, 730, "Ask at the old harbour") + Line(330, 718, "before you go."),
       {"Way", "running", "Ask", "Food", "below"}},
      {"a box and a captioned picture painted last, the caption level with the next heading",
       wide(780) + Line(72, 740, "Way", 14, "F2") + Text(72, 722, 4) + Line(72, 674, "and ends here.") + wide(660) +
           Line(72, 620, "Food", 14, "F2") + Text(72, 602, 4) + Line(72, 554, "and ends here.") +
           Line(72, 526, "Sport", 14, "F2") + Text(72, 508, 4) + Line(330, 712, "Ask at the old harbour") +
           Line(330, 700, "before you go.") + "q 90 0 0 60 330 545 cm /I Do Q\n" + Line(330, 533, "The new pier"),
       {"Way", "Ask", "Food", "The new pier", "Sport"}},
      {"a list painted last, one of its lines nearly level with the next heading",
       wide(780) + Line(72, 740, "Way", 14, "F2") + Text(72, 722, 4) + Line(72, 660, "Food", 14, "F2") +
           Text(72, 642, 4) + Line(72, 594, "and ends here.") + Line(72, 564, "Sport", 14, "F2") + Text(72, 546, 4) +
           wide(500) + Line(330, 680, "Coming up soon in the hall") + Line(330, 664, "12 April: Work party") +
           Line(330, 648, "3 May: Plant sale") + Line(330, 632, "21 May: Annual meeting"),
       {"Way", "Food", "running", "Coming", "21 May", "Sport"}},
      {"a list painted last, above four cards",
       Line(34, 656, "Way", 16, "F2") + card(85, "alpha", "one") + card(221, "beta", "two") +
           card(357, "gamma", "three") + card(493, "delta", "four") +
           Line(51, 624, "\267 Look it up in the catalogue and write down the number of the shelf, please do so.") +
           Line(51, 608, "\267 Fill in the slip.") + Line(51, 592, "\267 Give it to the clerk."),
       {"Way", "clerk", "alpha", "one", "beta", "two", "gamma", "three", "delta", "four"}},
      {"a captioned picture painted last, a little higher than one in the text",
       wide(760) + Text(72, 730, 4) + "q 120 0 0 60 72 620 cm /I Do Q\n" + Line(72, 608, "The mill") + wide(584) +
           "q 120 0 0 70 340 650 cm /I Do Q\n" + Line(340, 638, "The weir in May"),
       {"picture)) P(The mill)", "picture)) P(The weir in May)", "says so."}},
      {"a stamp set aslant",
       Line(72, 700, "Deck", 14, "F2") + "q 0.978 0.208 -0.208 0.978 400 690 cm\n" + Line(0, 0, "CHECKED", 16, "F2") +
           "Q\n" + Text(72, 680, 4),
       {"Deck", "running", "P(CHECKED)"}},
      {"a box with a button that is painted last",
       "0.9 g 72 640 400 60 re f 0 g\n" + Line(80, 680, "alpha") + Line(80, 668, "beta") + Line(72, 610, "Next", 16) +
           Text(72, 590, 2) + Line(420, 645, "Copy", 10, "F2"),
       {"alpha", "beta", "Copy", "Next", "running"}},
      {"names in the margin that reach below the paragraphs that they belong to",
       Text(150, 700, 2) + Line(150, 668, "alpha says what a line of text says") + Line(40, 640, "one", 9, "F2") +
           Line(40, 622, "two", 9, "F2") + Line(150, 648, "beta says what a line of text says") +
           Line(40, 604, "three", 9, "F2") + Line(40, 586, "four", 9, "F2") +
           Line(150, 628, "gamma says what a line of text says") + Line(150, 608, "delta says what a line says"),
       {"alpha", "two", "beta", "four", "gamma"}},
      {"columns over a ground that ends beside them",
       "0.9 g 60 650 480 110 re f 0 g\n" + Line(72, 745, "Title", 16) + Line(340, 720, "Buy", 12, "F2") +
           Line(340, 702, "2 eggs") + Line(340, 684, "3 pears") + Line(340, 666, "4 figs") + Line(340, 648, "5 nuts") +
           Line(340, 630, "6 limes") + Line(72, 720, "Do", 12, "F2") + Text(72, 702, 10),
       {"Title", "Buy", "eggs", "pears", "figs", "nuts", "limes", "Do", "running"}},
      {"a box that text flows around, painted first",
       Line(420, 690, "Hours", 12, "F2") + Line(420, 676, "ten to noon") + Line(420, 664, "and on Monday") +
           Line(420, 652, "also from two") + Line(420, 640, "to eight") + Line(72, 730, "Title", 16) +
           Text(72, 690, 3) + Line(72, 645, "Alpha") + Text(72, 633, 2) + Line(72, 590, std::string(80, 'n')),
       {"Title", "running", "Hours", "eight", "Alpha", "nnn"}},
  };
  // A part that is not found does not end the loop, so one run reports on all cases. The name of
  // the case goes into the message because the line number is the same for each.
  for (const auto& [what, content, order] : cases) {
    Document document({content});
    const std::string outline = Recognition(document.Page(0)).Outline();
    // Carried from part to part, so that each search starts no earlier than the match before it.
    // That is what turns a list of finds into a check of the order.
    size_t last = 0;
    for (const char* part : order) {
      // The search starts at the first character of the part before, not behind it. "running"
      // occurs several times in many outlines, and the part between two of them, such as "beta",
      // is what moves the search on to the next one.
      const size_t place = outline.find(part, last);
      EXPECT_NE(place, std::string::npos) << what << ": " << part << " in " << outline;
      // A part that is missing gives npos, which is cut down to the end of the outline. The parts
      // after it are then reported as missing as well, so the first message of a case is the one
      // that tells where the order broke.
      last = std::min(place, outline.size());
    }
  }
}

// The address is at 380, above the right column only, and could be taken for its beginning. Then
// the left column, which starts far lower at 600, would be read before it.
TEST(LayoutRecognition, ReadsAnAddressAboveBothColumnsBeforeTheirText) {
  // The columns begin at different heights, 600 and 690, so there is no common upper edge to tell
  // what stands above both.
  const std::string columns =
      Text(72, 600, 11) + Text(340, 690, 3) + Line(340, 640, "Gulls", 12, "F2") + Text(340, 622, 5);
  // The title is painted last of all, after the columns and the address, and still has to come
  // first.
  Document document({columns + Line(380, 760, "Hill Road 9") + Line(380, 748, "Norrby") + Line(72, 760, "Herons", 20)});
  // "running" stands for the text of either column, so this fails if any of it comes before the
  // address. "Gulls" behind it shows that the heading on the right is still found after some of
  // the text.
  ExpectInOrder(Recognition(document.Page(0)).Outline(), {"Herons", "Hill Road", "running", "Gulls"});
}

// One line that is too long narrows the white between the columns at its height. The columns must
// not be cut into an upper and a lower half there.
TEST(LayoutRecognition, ReadsColumnsInOrderThoughALineRunsOverTheEdge) {
  // Eight lines from 700 and the last at 604, the same heights as the first column has, and
  // painted before it.
  const std::string second = Text(320, 700, 8) + Line(320, 604, "until the boats left.");
  // The long line is the fourth of nine: three lines take 700 to 676, this one is at 664, and four
  // more go from 652 to 616. There is text of both columns above and below it.
  const std::string first = Text(72, 700, 3) +
                            Line(72, 664, "running text that fills the whole line of its column and more") +
                            Text(72, 652, 4) + Line(72, 604, "until the boats came.");
  // Both parts are last lines at 604, so the whole first column has to be read before the second
  // one ends. The temporary Document lives until the end of the full expression, and so through
  // the call of Outline.
  ExpectInOrder(Recognition(Document({second + first}).Page(0)).Outline(), {"boats came.", "boats left."});
}

// "3 eggs." begins with a number and is level with "the old mill is gone." at 700. It could pass
// for a numbered entry or for a piece of the row on its left, but it ends the sentence above it.
TEST(LayoutRecognition, KeepsNumbersInTheLastLineOfTheirColumn) {
  // The left column takes 712 to 676 and the right one 736 to 700, so just two of their four lines
  // share a baseline.
  const std::string page = Line(72, 712, "Nobody knows why") + Line(72, 700, "the old mill is gone.") +
                           Line(72, 688, "Stones of it lay here") + Line(72, 676, "and there in the grass.") +
                           Line(210, 736, "Now the herons of the") + Line(210, 724, "river sing there. Each") +
                           Line(210, 712, "of them has had about") + Line(210, 700, "3 eggs.");
  Document document({page});
  // Compared as a whole, because the number must stay inside its paragraph and no third paragraph
  // may appear.
  EXPECT_EQ(Recognition(document.Page(0)).Outline(),
            "P(Nobody knows why the old mill is gone. Stones of it lay here and there in the grass.) "
            "P(Now the herons of the river sing there. Each of them has had about 3 eggs.)");
}

// The headings at 270 stand out by 30 to the left of their text at 300, towards the navigation,
// and might seem to cut it into sections. It has to be read in one piece all the same.
TEST(LayoutRecognition, KeepsANavigationWholeBesideHeadingsThatStandOut) {
  std::string article;
  // Three sections, each a heading and seven lines that start 20 below it. For the heading at 700
  // they run from 680 to 608, and the next heading is at 590.
  for (const int y : {700, 590, 480}) article += Line(270, y, "Module", 12, "F2") + Text(300, y - 20, 7);
  // The marks "first" at 690 and "last" at 410 enclose the navigation, which passes the headings
  // at 590 and 480 on its way down.
  std::string navigation = Line(40, 690, "first");
  // Nineteen entries from 676 to 424. Those at 578, 564, 550, 536 and 522 are longer, so the right
  // edge of the navigation bulges beside the second section and the white next to it is not
  // equally wide all the way.
  for (int y = 676; y > 420; y -= 14)
    navigation += Line(40, y, y < 580 && y > 515 ? "another of the entries" : "entry");
  Document document({article + navigation + Line(40, 410, "last")});
  const std::string outline = Recognition(document.Page(0)).Outline();
  const size_t first = outline.find("first");
  // Counted from "first", the next "Module" must come after "last". If the whole article was read
  // before the navigation, no "Module" follows and find gives npos, the largest value, which
  // passes too: either order will do as long as the navigation is not broken up. "first" has to be
  // in the outline, or substr throws.
  EXPECT_GT(outline.substr(first).find("Module"), outline.substr(first).find("last")) << outline;
}

// The large numbers at 730 start above the first column and are set in size 30, so they may reach
// over the gap to the next one. The three columns below share all their baselines and must still
// be read down.
TEST(LayoutRecognition, KeepsSentencesWholeBesideEachOtherBelowLargeNumbers) {
  // The first two lines are the same in each column, so a sentence put together from the wrong
  // columns shows only in its last line.
  const auto column = [](int x, const std::string& last) {
    return Line(x, 700, "the last of all the herons") + Line(x, 688, "was seen by our men in") + Line(x, 676, last);
  };
  Document document({column(60, "May and by no man since.") + Line(60, 730, "2.5 and also 17.5", 30) +
                     column(220, "June and by none since.") + column(420, "July and by none since.")});
  const std::string outline = Recognition(document.Page(0)).Outline();
  // The middle column is the one to check, as it has a neighbour on both sides. With "P(" and ")"
  // in the text, the sentence has to be a paragraph of its own, with nothing of the others before
  // or behind it.
  EXPECT_NE(outline.find("P(the last of all the herons was seen by our men in June and by none since.)"), outline.npos)
      << outline;
}

// Here a sentence that runs on from line to line or from column to column has to come out
// unbroken, joined by blanks, though its pieces are painted far apart.
TEST(LayoutRecognition, KeepsSentencesWholeWhateverWasPaintedFirst) {
  const auto column = [](int x, int y, const std::vector<const char*>& texts) {
    std::string lines;
    // std::exchange hands the old height to Line and leaves y one step of 12 lower, so the first
    // text is at the y that was passed in. The y is a copy of the argument, which lets the lambda
    // change it.
    for (const char* text : texts) lines += Line(x, std::exchange(y, y - 12), text);
    return lines;
  };
  // Twenty lines from 738 reach down to 510. The left column then ends at 498 with "flew", and the
  // right one begins at 750 with "down to the river", so the sentence looked for goes from the
  // foot of one column to the head of the next.
  const std::vector<const char*> sentences(20, "The herons stay until the end of the year.");
  // Meant for the middle of three columns and painted first, so neither the first place in the
  // content nor the leftmost place on the page is its own.
  const std::vector<const char*> cows = {"Cereal may be eaten by any", "cow that has lived on grass",
                                         "for the whole of the year,", "and much of it is food that",
                                         "people could have eaten as", "well, had it been sold."};
  const std::vector<const char*> bones = {"Public rooms often have no",   "money to keep such bones,",
                                          "or to show them to people",    "who would like to see what",
                                          "lived in the hills long ago,", "when the sea was still."};
  // The second and fourth lines are short and leave white inside the column. These gaps must not
  // disturb how the columns beside it are read.
  const std::vector<const char*> ministers = {"The first of the ministers had",    "a plan for",
                                              "all of them, and it was as good",   "as far as",
                                              "it went in the first of the years", "that came."};
  // In the last case Tw adds between 68.87 and 82.76 to each blank. The words of three lines then
  // stand far apart, almost like narrow columns, but the sentence goes across each line before it
  // goes down. In the case with the quote, two bold lines at 72 stand beside the text and are
  // painted last; they must not get between "nor of" and "the people".
  const struct {
    const char* what;
    std::string content;
    // One run of words that crosses the place in question. The rest of the outline is left open,
    // so a case does not depend on how the other columns are split.
    const char* sentence;
  } cases[] = {
      {"the right column first, as high as the page",
       Line(340, 750, "down to the river of the valley.") + column(340, 738, sentences) + Line(72, 770, "Birds", 16) +
           column(72, 738, sentences) + Line(72, 498, "In the morning the last of them flew"),
       "the last of them flew down to the river"},
      {"a quote beside the text last",
       Line(72, 700, "In the house") + Line(136, 700, "lived a lady who had never heard of the mill, nor of") +
           column(150, 688, {"the people who had worked there when", "she was a child, or of their children"}) +
           column(72, 664, {"who still lived in the village below.", "Nor did she ask."}) +
           Line(72, 688, "Nobody", 12, "F2") + Line(72, 674, "had heard", 12, "F2"),
       "In the house lived a lady who had never heard of the mill, nor of the people"},
      {"the second of three columns first",
       column(210, 700, cows) + column(72, 700, bones) + column(350, 700, ministers),
       "Cereal may be eaten by any cow that has lived on grass for the whole of the year, and"},
      {"words that are stretched over a narrow column",
       "BT /F1 10 Tf 72 700 Td 74.15 Tw (met on Tuesday) Tj ET BT /F1 10 Tf 72 688 Td 82.76 Tw (to talk about) Tj ET "
       "BT /F1 10 Tf 72 676 Td 68.87 Tw (the new footbridge) Tj ET",
       "met on Tuesday to talk about the new footbridge"},
  };
  for (const auto& [what, content, sentence] : cases) {
    Document document({content});
    const std::string outline = Recognition(document.Page(0)).Outline();
    // Any paragraph mark or foreign word within the sentence makes the search fail. The whole
    // outline is printed, as it shows what got in between.
    EXPECT_NE(outline.find(sentence), outline.npos) << what << ": " << outline;
  }
}

// The page has two pairs of columns, one above the other, with a line between them at the left.
// The upper pair must be finished on both sides before that line, and the lower one before the
// wide line at its foot.
TEST(LayoutRecognition, ReadsColumnsBeforeTheLineBelowThem) {
  // Five lines at steps of 12: from 730 the last is at 682, and from 630 it is at 582. That leaves
  // "All of them sing." at 650 between the pairs and the wide line at 550 below both.
  const auto column = [](int x, int y, const std::string& text) {
    std::string lines;
    for (int line = 0; line < 5; ++line) lines += Line(x, y - 12 * line, text);
    return lines;
  };
  // The box at the lower right is painted before everything else, even the title.
  Document document(
      {column(330, 630, "A box that was painted first") + Line(72, 760, "Birds", 20) +
       column(72, 730, "The herons of the valley and their nests") + column(330, 730, "The gulls of the coast, all") +
       Line(72, 650, "All of them sing.") + column(72, 630, "Nobody has counted them this year") +
       Line(72, 550,
            "Whoever wants to hear them should come to the river early in the morning, before the sun is up.")});
  // "gulls" before "All of them" is the point: the line at 650 stands in the left column, and
  // reading that column to its foot would put it before the right one. The box is not in the list,
  // so its own place is not checked.
  ExpectInOrder(Recognition(document.Page(0)).Outline(),
                {"Birds", "herons", "gulls", "All of them", "counted", "Whoever"});
}

// A heading in the left column parts the page here, although nothing runs across both columns. The
// upper text on the right has to come before "Index", and the lower one after it.
TEST(LayoutRecognition, ReadsColumnsBeforeTheIndexBelowThem) {
  const auto column = [](int x, int y, const std::string& text) {
    std::string lines;
    for (int line = 0; line < 5; ++line) lines += Line(x, y - 12 * line, text);
    return lines;
  };
  // The right column begins one line higher, at 712, with the end of a sentence, while the left
  // one begins at 700. The entry with dots and a number is at 500, one step below the 512 at which
  // the five lines from 560 end.
  Document document({column(72, 700, "The herons sing in the valley.") + Line(330, 712, "words of the manual.") +
                     column(330, 700, "The gulls sing at the coast.") + Line(72, 590, "Index", 16) +
                     column(72, 560, "Of the herons in the valley") + Line(72, 500, "Herons . . . . . . . . . . . 14") +
                     column(330, 560, "Of the rivers and the hills")});
  // "herons" before "manual" shows that the higher start on the right does not put that column
  // first: by height alone, 712 would come before 700.
  ExpectInOrder(Recognition(document.Page(0)).Outline(),
                {"herons", "manual", "gulls", "Index", "Of the herons", "rivers"});
}

// The headings are painted as a pair and their lists after them, so neighbours in the content are
// not neighbours on the page. Each heading has to be joined with the list below it by its place.
TEST(LayoutRecognition, PutsHeadingsThatArePaintedFirstOnTheirColumns) {
  const std::string until = Line(72, 700, "Until 2024", 16);
  const std::string since = Line(370, 700, "Since 2025", 16);
  std::string closed;
  std::string open;
  // Five entries for each list, at 670, 656, 642, 628 and 614, on the same baselines in both
  // columns.
  for (int y = 670; y > 600; y -= 14) {
    // The dash is painted as a piece of its own, 18 to the left of its text, so there is white
    // within each list as well as between the two.
    closed += Line(72, y, "-") + Line(90, y, "Closed on Mondays");
    open += Line(370, y, "-") + Line(388, y, "Open with a garden");
  }
  // Once the left column comes first within each pair and once the right one. Both contents
  // describe the same page, and so one expected order serves for both.
  for (const std::string& content : {until + since + closed + open, since + until + open + closed}) {
    Document document({Line(72, 750, "Then and now", 24) + content + Line(72, 580, "Source: annual report", 7)});
    // "Closed" has to come before "Since", which fails if the two headings are read as one row.
    // "Source" at 580 stands below the left list only and must wait until the right one is done.
    ExpectInOrder(Recognition(document.Page(0)).Outline(), {"Then", "Until", "Closed", "Since", "Open", "Source"});
  }
}

}  // namespace
