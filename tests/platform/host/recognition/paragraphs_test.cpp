// Which lines are one paragraph.
#include "tests/platform/host/recognition/layout_page.h"

namespace {

using test::Document, test::Line, test::Recognition, test::Text;

// Positions decide nearly everything here, so read a page as numbers first: a call such as
// Text(72, 700, 2) stands for lines at 700 and 688, twelve units apart, and a fourth argument
// widens that step, as in Text(72, 740, 3, 20) at 740, 720 and 700. The P(...) groups of an
// expected outline are the paragraphs in the order they are read, with their lines joined by one
// space. A line's own trailing blank stays, which is why the centred case expects two spaces after
// "for", and a hyphen at a line's end stays as well: "di- vided".
TEST(LayoutRecognition, TellsParagraphsApart) {
  // Expected outlines are put together from the same words that Text paints, so the count of lines
  // and the count of repeats must agree: Text(72, 724, 5) needs the name five times in its
  // paragraph. The reference saves a copy and keeps the rows short. Whoever changes the words
  // behind it changes the width of these lines too, and with it the cases where a neighbouring
  // line is meant to be just as long, shorter or longer.
  const std::string& text = test::kRunningText;
  // A row holds a name, the page's content and the outline, filled by position. Several rows pull
  // against each other. With an indent, the line at 84 below lines at 72 starts a paragraph, and
  // so does the next one at 84. Where lines hang, the line at 90 carries on the one at 72, and the
  // return to 72 starts the next entry. Distance is no fixed number either: a step of 20 stays
  // within a paragraph of wide lines while 26, from 700 to 674, ends it, yet the lowered sign has
  // 17 inside one paragraph and the command's parameters are parted by 15.
  const test::OutlineCase cases[] = {
      {"paragraphs with an indent", Text(72, 700, 2) + Line(84, 676, "a new one") + Line(84, 664, "and another"),
       "P(" + text + ' ' + text + ") P(a new one) P(and another)"},
      {"an indent that centres the first line by chance",
       Text(72, 736, 2) + Line(72, 712, "running text that fills a whole line of its page.") +
           Line(84, 700, "Herons nest in this valley, and so do all") + Text(72, 688, 1),
       "P(" + text + ' ' + text +
           " running text that fills a whole line of its page.) P(Herons nest in this valley, and so do all " + text +
           ")"},
      {"a ground that begins within a paragraph",
       "0.9 0.9 1 rg 40 600 540 62 re f 0 g\n" + Text(72, 724, 5) +
           Line(84, 664, "Herons fill the whole line of their own column with") + Text(72, 652, 3),
       "P(" + text + ' ' + text + ' ' + text + ' ' + text + ' ' + text +
           ") P(Herons fill the whole line of their own column with " + text + ' ' + text + ' ' + text + ")"},
      {"a paragraph of one line before another one",
       Text(72, 724, 2) + Line(84, 700, "running text that fills the whole line of its") + Line(84, 688, text) +
           Text(72, 676, 2),
       "P(" + text + ' ' + text + ") P(running text that fills the whole line of its) P(" + text + ' ' + text + ' ' +
           text + ")"},
      {"lines that hang",
       Text(72, 700, 1) + Line(90, 688, "and its rest") + Text(72, 676, 1) + Line(90, 664, "and more"),
       "P(" + text + " and its rest) P(" + text + " and more)"},
      {"a list of books, one of them in one line",
       Text(72, 700, 1) + Line(90, 688, "and its rest.") +
           Line(72, 676, "Mill, Ann: Herons of the valley. Hill Press.") + Text(72, 664, 1) +
           Line(90, 652, "and more.") + Text(72, 640, 1) + Line(90, 628, "and the last."),
       "P(" + text + " and its rest.) P(Mill, Ann: Herons of the valley. Hill Press.) P(" + text + " and more.) P(" +
           text + " and the last.)"},
      {"a list of books, some of which end in a year that had no room",
       Line(72, 700, "Mill, Ann: Herons of the valley and their nests. Hill Press") + Line(90, 688, "1996.") +
           Line(72, 676, "Weir, Tom: Herons. Hill Press 2004.") +
           Line(72, 664, "Hill, Eve: Boats of the valley and their owners. Hill Press") + Line(90, 652, "2014.") +
           Line(72, 640, "Ford, Jon: Locks of the valley and their keepers. Hill Press") + Line(90, 628, "2011."),
       "P(Mill, Ann: Herons of the valley and their nests. Hill Press 1996.) P(Weir, Tom: Herons. Hill Press "
       "2004.) "
       "P(Hill, Eve: Boats of the valley and their owners. Hill Press 2014.) "
       "P(Ford, Jon: Locks of the valley and their keepers. Hill Press 2011.)"},
      {"a list of books, all but one of them in one line",
       Line(72, 700, text + ".") + Line(72, 688, text + ".") + Line(72, 676, text) + Line(90, 664, "and more.") +
           Line(72, 652, text + ".") + Line(72, 640, text + ".") + Line(72, 628, text + ".") +
           Line(72, 616, text + ".") + Line(72, 604, text + "."),
       "P(" + text + ".) P(" + text + ".) P(" + text + " and more.) P(" + text + ".) P(" + text + ".) P(" + text +
           ".) P(" + text + ".) P(" + text + ".)"},
      {"wide lines above narrow ones", Text(72, 740, 3, 20) + Text(72, 674, 2, 20) + Text(72, 600, 4),
       "P(" + text + ' ' + text + ' ' + text + ") P(" + text + ' ' + text + ") P(" + text + ' ' + text + ' ' + text +
           ' ' + text + ")"},
      {"few wide lines above narrow ones", Text(72, 740, 3, 20) + Text(72, 640, 4),
       "P(" + text + ' ' + text + ' ' + text + ") P(" + text + ' ' + text + ' ' + text + ' ' + text + ")"},
      {"a line that reaches over the edge of its column",
       Text(72, 700, 3) + Line(72, 664, "https://example.com/an-address-that-nobody-can-divide-anywhere") +
           Text(72, 652, 1),
       "P(" + text + ' ' + text + ' ' + text + " https://example.com/an-address-that-nobody-can-divide-anywhere " +
           text + ")"},
      {"a wide blank of justified text beside another column",
       Text(72, 700, 2) + Line(72, 676, "a line with a wide") + Line(200, 676, "blank") +
           Line(72, 664, "a short line below") + Line(72, 652, "and another below it") +
           Line(72, 640, "and yet another one") + Text(72, 628, 1) + Text(340, 700, 7),
       "P(" + text + ' ' + text +
           " a line with a wide blank a short line below and another below it and yet another one " + text + ' ' +
           text + ' ' + text + ' ' + text + ' ' + text + ' ' + text + ' ' + text + ' ' + text + ")"},
      {"numbers with a word behind sentences that go on",
       Line(72, 700, "nnnnnnnnnn.") + Line(138, 700, "2nd ed.") + Line(179, 700, "London, 1988.") +
           Line(72, 688, "nnnnnnnnnn.") + Line(138, 688, "3rd ed.") + Line(179, 688, "Boston, 1997."),
       "P(nnnnnnnnnn. 2nd ed. London, 1988. nnnnnnnnnn. 3rd ed. Boston, 1997.)"},
      {"a word that is divided where the lines stand in",
       Text(72, 700, 3) + Line(72, 664, "They were di-") + Line(90, 652, "vided here.") + Text(72, 628, 2),
       "P(" + text + ' ' + text + ' ' + text + " They were di- vided here.) P(" + text + ' ' + text + ")"},
      {"a paragraph beside a box, above a line that ends just in front of the box",
       Line(365, 700, "Open on all days") + Line(365, 688, "of the week.") + Text(72, 700, 2) +
           Line(72, 676, "running text that fills the whole line of its") + Line(72, 664, "columns and ends.") +
           Line(72, 640, "Now " + text + " and goes on, as nothing stands there,") +
           Line(72, 628, "to " + text + " end."),
       "P(Open on all days of the week.) P(" + text + ' ' + text +
           " running text that fills the whole line of its columns and ends.) P(Now " + text +
           " and goes on, as nothing stands there, to " + text + " end.)"},
      {"a paragraph that becomes narrow beside a picture",
       Text(72, 720, 3) + Line(127, 684, "that fills the whole line of its column") + Line(72, 648, "The next one.") +
           "q 40 0 0 20 76 680 cm /I Do Q\n",
       "P(" + text + ' ' + text + ' ' + text +
           " that fills the whole line of its column) Figure(Figure(picture)) P(The next one.)"},
      {"a paragraph that a picture makes narrow, above wider lines",
       "q 200 0 0 60 330 670 cm /I Do Q\n" + Line(72, 700, "The harbour of the old town on the wide river is") +
           Line(72, 688, "Kept by its Boatmen, who sail to the Islands on") + Line(72, 676, "Sundays.") +
           Line(72, 640, text + " and goes on to the edge of the page") + Line(72, 628, text),
       "Figure(Figure(picture)) P(The harbour of the old town on the wide river is Kept by its Boatmen, who sail to "
       "the "
       "Islands on Sundays.) P(" +
           text + " and goes on to the edge of the page " + text + ")"},
      {"a paragraph that begins beside a picture on the left",
       "q 200 0 0 60 72 670 cm /I Do Q\n" + Text(290, 700, 2) +
           Line(290, 676, "running text that fills the whole line and goes on") +
           Line(72, 664, "below the picture, where it has the whole width of the page") + Text(72, 630, 2),
       "Figure(Figure(picture)) P(" + text + ' ' + text +
           " running text that fills the whole line and goes on below the picture, where it has the whole width of the "
           "page) P(" +
           text + ' ' + text + ")"},
      {"what is to be filled in below a text",
       Text(72, 740, 3) + Line(72, 690, "I keep to the rules of the library. What I lose, I pay for.") +
           Line(72, 678, "Date ___________") + Line(175, 678, "Place ___________") +
           Line(285, 678, "Name _______________"),
       "P(" + text + ' ' + text + ' ' + text +
           ") P(I keep to the rules of the library. What I lose, I pay for.) P(Date ___________ Place ___________ "
           "Name _______________)"},
      {"a sentence below an address that runs far beyond the lines",
       Line(72, 688, "See http://example.org/" + std::string(60, 'n')) +
           Line(72, 664, "The herons of the valley sing in the") +
           Line(72, 652, "morning, and all that hear them know") + Line(72, 640, "that it is time to get up."),
       "P(See http://example.org/" + std::string(60, 'n') +
           ") P(The herons of the valley sing in the morning, and all that hear them know that it is time to get "
           "up.)"},
      {"a sentence whose second line stands lower for a sign of another typeface",
       Text(72, 700, 2) + Text(72, 671, 1) + Line(287, 671, "S", 10, "F4") + Line(72, 659, "and ends."),
       "P(" + text + ' ' + text + ' ' + text + " S and ends.)"},
      {"what the parameters of a command mean",
       Text(72, 700, 2) + Line(72, 664, "str", 10, "F4") + Line(100, 664, "string that classifies the error") +
           Line(72, 649, "expr", 10, "F4") + Line(100, 649, "error object"),
       "P(" + text + ' ' + text + ") P(str string that classifies the error) P(expr error object)"},
      {"a coloured box whose first line stands beside the text that was painted before it",
       Line(72, 700, "Broken? Bring it along!") + "0.9 0.8 0.2 rg 250 640 120 75 re f 0 g\n" +
           Line(260, 698, "On the last Saturday") + Line(260, 686, "of the month.") + Text(72, 600, 2),
       "P(Broken? Bring it along!) P(On the last Saturday of the month.) P(" + text + ' ' + text + ")"},
      {"a frame beside the text that lies on the ground of a line there",
       "0.9 g 72 655 430 20 re f 0 g 300 625 202 85 re S\n" + Line(306, 698, "Bring a map and some water.") +
           Line(306, 686, "The shop is closed, and buses") + Line(306, 674, "leave every hour from the") +
           Line(306, 662, "station. Ask there for the keys") + Line(306, 650, "of the tower.") +
           Line(72, 700, "The lake is five miles long, and") + Line(72, 688, "a path leads all around it.") +
           Line(80, 661, "Mind the geese in spring.") + Line(72, 640, "The mill is open in summer, and") +
           Line(72, 628, "on Sundays there is fresh bread."),
       "P(The lake is five miles long, and a path leads all around it.) P(Mind the geese in spring.) P(The mill is "
       "open in summer, and on Sundays there is fresh bread.) P(Bring a map and some water. The shop is closed, and "
       "buses leave every hour from the station. Ask there for the keys of the tower.)"},
      {"a compound parted at its hyphen, whose end stands in the middle below it",
       Line(72, 700, "Give all names of the houses") + Line(72, 688, "for letters, parcels and Web-") +
           Line(112, 676, "Addresses."),
       "P(Give all names of the houses for letters, parcels and Web- Addresses.)"},
      {"posts with their years in a curriculum vitae",
       Line(72, 700, "2019 - 2024") + Line(160, 700, "Head of sales at Harbour Books") + Line(72, 688, "2014 - 2019") +
           Line(160, 688, "Buyer at the library"),
       "P(2019 - 2024 Head of sales at Harbour Books) P(2014 - 2019 Buyer at the library)"},
      {"a sentence in a quote that stands in on both sides",
       Line(72, 700, text + " and page") + Line(72, 688, text + " and page") +
           Line(100, 664, "Nobody knows how long the mill has") + Line(100, 652, "stood there."),
       "P(" + text + " and page " + text + " and page) P(Nobody knows how long the mill has stood there.)"},
      {"a sentence in centred lines, with a blank at the end of all but the last",
       Line(72, 700, "Convert all the films of your camera for ") +
           Line(79, 688, "the screens of all your phones, with ") + Line(119, 676, "sounds and titles."),
       "P(Convert all the films of your camera for  the screens of all your phones, with  sounds and titles.)"},
      {"a ground in the margin that would cover the page if nothing cut it off",
       Text(72, 700, 3) + "q 1 0 0 1 500 300 cm /G Do Q\n" + Line(72, 664, "to the end."),
       "P(" + text + ' ' + text + ' ' + text + " to the end.)"},
  };
  // A change to one rule should be tried against the whole table, as most rows differ from a
  // neighbour in a single trait. Two of them also fix the reading order apart from the painting
  // order: the text in the box at 365 is painted first and read first, while the text in the frame
  // at 306 is painted first and read last, after the column at 72. In the row with justified text,
  // the left column ends without a full stop and its paragraph runs on through the seven lines at
  // 340, so a column's end does not end a paragraph by itself.
  test::ExpectOutlines(cases);
}

// Without a pair of lines that belong together, a page offers no ordinary line distance to measure
// a gap against. Both pages here hold two lines with the same left edge and the same gap, so
// neither an indent nor a wider step can part them. The outlines below still want two paragraphs
// on each, which guards against taking the one gap there is for the normal step of running text.
TEST(LayoutRecognition, KeepsSingleLinesApartInALetterThatHasNoOthers) {
  // The list has one string for each page, so the first is Page(0) and the second Page(1). The
  // baselines lie 20 apart on both, 700 to 680 and 750 to 730. That is the same step which holds a
  // paragraph together in the table's rows with wide lines, where it comes back between several
  // long lines. Here the lines are short and the step occurs once on a page, so the number 20
  // alone must not decide.
  Document letter({Line(72, 700, "Date: 4 March") + Line(72, 680, "We thank you for your order."),
                   Line(72, 750, "Please pay within 14 days.") + Line(72, 730, "Yours, Jan")});
  // The first line ends without a full stop and the second begins with a capital. A rule that
  // waits for the end of a sentence before it starts a paragraph would join the date to the thanks
  // and fail here.
  EXPECT_EQ(Recognition(letter.Page(0)).Outline(), "P(Date: 4 March) P(We thank you for your order.)");
  // Now the upper line is a finished sentence and the lower one a closing without a full stop, the
  // reverse of the first page. Together the two checks keep the result from resting on the mark at
  // the end of the upper line.
  EXPECT_EQ(Recognition(letter.Page(1)).Outline(), "P(Please pay within 14 days.) P(Yours, Jan)");
}

}  // namespace
