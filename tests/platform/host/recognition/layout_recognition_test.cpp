// What callers read of a page's layout, through the operations.
#include <algorithm>
#include <utility>
#include <vector>

#include "tests/platform/host/recognition/layout_page.h"

namespace {

using test::Document, test::ExpectInOrder, test::Line, test::Recognition, test::Text;

TEST(LayoutRecognition, TellsBlocksApart) {
  const std::string text = "running text that fills the whole line of its column";
  const std::string scale = Line(82, 596, "0") + Line(77, 621, "20") + Line(77, 646, "40") +
                            "92 600 m 320 600 l S 92 625 m 320 625 l S 92 650 m 320 650 l S\n";
  std::string named;
  std::string codes;
  for (int x = 72; x < 286; x += 6) {
    named += "/Span <</ActualText (n)>> BDC\n" + Line(x, 688, "\201") + "EMC\n";
    codes += "\201 ";
  }
  std::string crowded;
  std::string names;
  for (int i = 0; i < 5; ++i)
    crowded += std::to_string(76 + 44 * i) + " 620 m " + std::to_string(90 + 44 * i) + " 700 l S\n";
  for (int i = 0; i < 60; ++i) {
    const std::string name = "windmills" + std::to_string(100 + i);
    crowded += Line(80 + 44 * (i % 5), 694 - 6 * (i / 5), name, 5);
    names += ' ' + name;
  }
  const struct {
    const char* what;
    std::string content;
    std::string outline;
  } cases[] = {
      {"a line whose letters only their sequences name", Text(72, 700, 1) + named + Text(72, 676, 1),
       "P(" + text + ' ' + codes + text + ")"},
      {"a heading over a paragraph", Line(72, 700, "Title", 16) + Text(72, 670, 2),
       "H1(Title) P(" + text + ' ' + text + ")"},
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
      {"an item whose number leaves no room for a blank",
       Line(72, 700, "9. Ask for names") + Line(72, 688, "10.Plan the day") + Line(72, 676, "11.Write it down"),
       "L(LI(Lbl(9. ) LBody(P(Ask for names))) LI(LBody(P(10.Plan the day))) LI(LBody(P(11.Write it down))))"},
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
      {"an initial that is painted last, with a blank",
       Line(72, 760, "Birds", 20) + Line(97, 700, "E count the herons of the valley and all nests,") +
           Line(97, 688, "all of them from the path, where they hide now") + Text(72, 676, 1) + Line(72, 688, "W ", 26),
       "H1(Birds) P(W E count the herons of the valley and all nests, all of them from the path, where they hide "
       "now " +
           text + ")"},
      {"wide lines above narrow ones", Text(72, 740, 3, 20) + Text(72, 674, 2, 20) + Text(72, 600, 4),
       "P(" + text + ' ' + text + ' ' + text + ") P(" + text + ' ' + text + ") P(" + text + ' ' + text + ' ' + text +
           ' ' + text + ")"},
      {"few wide lines above narrow ones", Text(72, 740, 3, 20) + Text(72, 640, 4),
       "P(" + text + ' ' + text + ' ' + text + ") P(" + text + ' ' + text + ' ' + text + ' ' + text + ")"},
      {"prices that dots lead to",
       Line(72, 700, "mint tea . . . . . . 5.80") + Line(72, 688, "tea mint . . . . . . 5.80"),
       "P(mint tea . . . . . . 5.80) P(tea mint . . . . . . 5.80)"},
      {"dots that lead to two lines of pages", Line(72, 700, "tea . . . . 12, 34, 56,") + Line(72, 688, "78, 90"),
       "P(tea . . . . 12, 34, 56, 78, 90)"},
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
      {"addresses side by side",
       Line(72, 700, "Adeline Coldwater") + Line(72, 688, "12 Old Mill Lane") + Line(72, 676, "Wexbourne AB1 2CD") +
           Line(300, 700, "Thomas Hartington") + Line(300, 688, "Old Weir Street 9") +
           Line(300, 676, "Harrowmere EF3 4GH"),
       "P(Adeline Coldwater 12 Old Mill Lane Wexbourne AB1 2CD) P(Thomas Hartington Old Weir Street 9 Harrowmere "
       "EF3 4GH)"},
      {"headings over tables side by side",
       Line(72, 685, "6:30") + Line(102, 685, "News") + Line(72, 670, "7:00") + Line(102, 670, "Songs") +
           Line(72, 655, "8:00") + Line(102, 655, "News") + Line(172, 685, "6:30") + Line(202, 685, "News") +
           Line(172, 670, "7:00") + Line(202, 670, "Songs") + Line(172, 655, "8:00") + Line(202, 655, "News") +
           Line(72, 700, "Valley") + Line(172, 700, "Harbour"),
       "P(Valley) Table(TR(TH(6:30) TD(News)) TR(TH(7:00) TD(Songs)) TR(TH(8:00) TD(News))) "
       "P(Harbour) Table(TR(TH(6:30) TD(News)) TR(TH(7:00) TD(Songs)) TR(TH(8:00) TD(News)))"},
      {"letters raised in nearly the size of the text",
       Line(72, 700, "le 1") + Line(88, 705, "er", 9) + Line(99, 700, "mai"), "P(le 1 er mai)"},
      {"a large first letter", Line(72, 688, "T", 28) + Text(90, 700, 2) + Text(72, 676, 1),
       "P(T " + text + ' ' + text + ' ' + text + ")"},
      {"a brace beside lines", Line(72, 690, "{", 36) + Text(90, 712, 3),
       "P({) P(" + text + ' ' + text + ' ' + text + ")"},
      {"answers to choose from",
       Text(72, 760, 3) + Line(72, 700, "1. How many?") + Line(90, 680, "one") + Line(250, 680, "two") +
           Line(72, 654, "2. How large?") + Line(90, 634, "red") + Line(250, 634, "new"),
       "P(" + text + ' ' + text + ' ' + text +
           ") L(LI(Lbl(1. ) LBody(P(How many?) P(one) P(two))) "
           "LI(Lbl(2. ) LBody(P(How large?) P(red) P(new))))"},
      {"answers side by side, and letters in a sentence",
       Text(72, 760, 3) + Line(72, 700, "1. Which town?") + Line(90, 680, "A Sydney") + Line(160, 680, "B Perth") +
           Line(90, 668, "C Bath") + Line(160, 668, "D Rome") + Line(72, 648, "2. Who says a\\) yes or b\\) no?"),
       "P(" + text + ' ' + text + ' ' + text +
           ") L(LI(Lbl(1. ) LBody(P(Which town?) L(LI(Lbl(A ) LBody(P(Sydney))) LI(Lbl(B ) LBody(P(Perth))) "
           "LI(Lbl(C ) LBody(P(Bath))) LI(Lbl(D ) LBody(P(Rome)))))) "
           "LI(Lbl(2. ) LBody(P(Who says a) yes or b) no?))))"},
      {"a list with numbers, and one inside it",
       Text(72, 724, 2) + Line(72, 700, "1. one") + Line(84, 688, "- inner") + Line(84, 676, "- more") +
           Line(72, 664, "2. two"),
       "P(" + text + ' ' + text +
           ") L(LI(Lbl(1. ) LBody(P(one) L(LI(Lbl(- ) LBody(P(inner))) LI(Lbl(- ) LBody(P(more)))))) "
           "LI(Lbl(2. ) LBody(P(two))))"},
      {"a list whose numbers end in one place",
       Line(72, 700, "9. nine") + Line(66, 688, "10. ten") + Line(66, 676, "11. eleven"),
       "L(LI(Lbl(9. ) LBody(P(nine))) LI(Lbl(10. ) LBody(P(ten))) LI(Lbl(11. ) LBody(P(eleven))))"},
      {"pictures on a page with a wide border",
       "0.9 g 20 20 30 760 re 20 750 560 30 re 550 20 30 760 re f q 40 0 0 40 72 700 cm /I Do Q\n" + Text(72, 680, 1) +
           "q 40 0 0 40 72 600 cm /I Do Q\n" + Text(72, 580, 1),
       "Figure(Figure(picture)) P(" + text + ") Figure(Figure(picture)) P(" + text + ")"},
      {"a list with the same sign on two levels",
       Line(72, 700, "\267 one") + Line(84, 688, "\267 inner") + Line(84, 676, "\267 more") + Line(72, 664, "\267 two"),
       "L(LI(Lbl(\267 ) LBody(P(one) L(LI(Lbl(\267 ) LBody(P(inner))) LI(Lbl(\267 ) LBody(P(more)))))) "
       "LI(Lbl(\267 ) LBody(P(two))))"},
      {"bold words under numbered headings",
       Line(72, 700, "1 Herons", 14, "F2") + Text(72, 680, 2) + Line(72, 656, "Bold words", 10, "F2") +
           Text(72, 644, 1) + Line(72, 610, "2 Gulls", 14, "F2") + Text(72, 590, 2),
       "H1(1 Herons) P(" + text + ' ' + text + ") P(Bold words) P(" + text + ") H1(2 Gulls) P(" + text + ' ' + text +
           ")"},
      {"headings in capitals, and bold words that are none",
       Line(220, 740, "I. HERONS") + Text(72, 720, 2) + Line(72, 696, "else", 10, "F2") + Text(72, 684, 1) +
           Line(200, 650, "II. COUNTING HERONS") + Line(220, 638, "BY THE LAKE") + Text(72, 618, 2) +
           Line(200, 590, "(a)", 10, "F2") + Text(72, 570, 1) + Line(72, 546, "12 end if", 10, "F2") + Text(72, 534, 1),
       "H1(I. HERONS) P(" + text + ' ' + text + ") P(else) P(" + text + ") H1(II. COUNTING HERONS BY THE LAKE) P(" +
           text + ' ' + text + ") P((a)) P(" + text + ") P(12 end if) P(" + text + ")"},
      {"headings with a larger code at the right edge",
       Line(72, 740, "Weight", 11, "F2") + Line(400, 740, "WT", 14, "F2") + Line(72, 720, text + ' ' + text) +
           Line(72, 708, text + ' ' + text) + Line(72, 680, "Length", 11, "F2") + Line(400, 680, "LG", 14, "F2") +
           Line(72, 660, text + ' ' + text) + Line(72, 648, text + ' ' + text),
       "H2(Weight) H1(WT) P(" + text + ' ' + text + ' ' + text + ' ' + text + ") H2(Length) H1(LG) P(" + text + ' ' +
           text + ' ' + text + ' ' + text + ")"},
      {"contents of a chapter with numbered headings",
       Line(72, 730, "1.1 Herons") + Line(72, 718, "1.2 Gulls") + Line(72, 680, "1.1 Herons", 14, "F2") +
           Text(72, 660, 2) + Line(72, 620, "1.2 Gulls", 14, "F2") + Text(72, 600, 2),
       "P(1.1 Herons) P(1.2 Gulls) H1(1.1 Herons) P(" + text + ' ' + text + ") H1(1.2 Gulls) P(" + text + ' ' + text +
           ")"},
      {"a title and a name over a text with headings",
       Line(72, 740, "Herons", 20) + Line(72, 720, "Ann Hill", 12) + Text(72, 700, 2) +
           Line(72, 650, "Places", 14, "F2") + Text(72, 630, 1),
       "H1(Herons) P(Ann Hill) P(" + text + ' ' + text + ") H2(Places) P(" + text + ")"},
      {"a title that begins small over a text with headings",
       Line(72, 740, "herons and gulls", 20) + Text(72, 700, 2) + Line(72, 650, "Places", 14, "F2") + Text(72, 630, 1),
       "H1(herons and gulls) P(" + text + ' ' + text + ") H2(Places) P(" + text + ")"},
      {"numbers that stand before their text",
       Text(72, 724, 2) + Line(72, 700, "1") + Line(90, 700, "Pour") + Line(72, 688, "2") + Line(90, 688, "Stir") +
           Line(72, 676, "The end"),
       "P(" + text + ' ' + text + ") L(LI(Lbl(1) LBody(P(Pour))) LI(Lbl(2) LBody(P(Stir)))) P(The end)"},
      {"small numbers on balls",
       "66 696 12 12 re 66 676 12 12 re f\n" + Line(70, 699, "1", 7) + Line(84, 698, "Pour") + Line(70, 679, "2", 7) +
           Line(84, 678, "Stir"),
       "L(LI(Lbl(1) LBody(P(Pour))) LI(Lbl(2) LBody(P(Stir))))"},
      {"a letter of another font as a sign",
       Text(72, 724, 2) + Line(72, 700, "o", 10, "F3") + Line(90, 700, text) + Line(90, 688, text) +
           Line(72, 676, "o", 10, "F3") + Line(90, 676, text) + Text(72, 664, 2),
       "P(" + text + ' ' + text + ") L(LI(Lbl(o) LBody(P(" + text + ' ' + text + "))) LI(Lbl(o) LBody(P(" + text +
           ")))) P(" + text + ' ' + text + ")"},
      {"formulas that begin with a letter of another font",
       Text(72, 724, 2) + Line(72, 700, "E", 10, "F3") + Line(90, 700, "= mc") + Line(72, 688, "E", 10, "F3") +
           Line(90, 688, "= 2mc"),
       "P(" + text + ' ' + text + " E = mc) P(E = 2mc)"},
      {"bullets before program text",
       Text(72, 724, 2) + Line(72, 700, "\\267") + Line(90, 700, "run", 10, "F3") + Line(72, 688, "\\267") +
           Line(90, 688, "stop", 10, "F3"),
       "P(" + text + ' ' + text + ") L(LI(Lbl(\xB7) LBody(P(run))) LI(Lbl(\xB7) LBody(P(stop))))"},
      {"steps that name commands, or are one",
       Line(72, 700, "1. Call") + Line(108, 700, "make install", 10, "F3") + Line(72, 688, "2. Call") +
           Line(108, 688, "make clean", 10, "F3") + Line(72, 676, "3.") + Line(84, 676, "rm build", 10, "F3"),
       "L(LI(Lbl(1. ) LBody(P(Call make install))) LI(Lbl(2. ) LBody(P(Call make clean))) "
       "LI(Lbl(3.) LBody(P(rm build))))"},
      {"a sentence that ends in a number at the begin of a line",
       Text(72, 700, 1) + Line(72, 688, "2. The title of the next part begins with a number") +
           Line(72, 660, "3. Birds"),
       "P(" + text + " 2. The title of the next part begins with a number) P(3. Birds)"},
      {"marks that are painted last",
       Text(72, 724, 1) + Line(90, 712, text) + Line(90, 700, text) + Line(90, 688, text) + Line(90, 676, text) +
           Line(90, 664, text) + Line(80, 712, "-") + Line(80, 688, "-"),
       "P(" + text + ") L(LI(Lbl(-) LBody(P(" + text + ' ' + text + "))) LI(Lbl(-) LBody(P(" + text + ' ' + text + ' ' +
           text + "))))"},
      {"a bullet that is drawn",
       Text(72, 724, 2) +
           "75 702 m 77 702 78 703 78 705 c 78 706 76 708 75 708 c 73 708 72 706 72 705 c 72 703 73 702 "
           "75 702 c f\n" +
           Line(84, 702, "item"),
       "P(" + text + ' ' + text + ") L(LI(LBody(P(item))))"},
      {"a drawing with a dot before a title",
       "60 700 m 64 704 l 64 696 l f\n50 702 m 54 706 l 54 698 l f\n" + Line(72, 700, "Title", 16) + Text(72, 670, 2),
       "H1(Title) P(" + text + ' ' + text + ")"},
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
      {"an index in two columns",
       Line(72, 700, "Herons . . . 12, 14") + Line(72, 688, "Kites . . . . . . . 3") +
           Line(300, 700, "Larks . . . . . . . 5") + Line(300, 688, "Owls . . . 22, 40"),
       "P(Herons . . . 12, 14) P(Kites . . . . . . . 3) P(Larks . . . . . . . 5) P(Owls . . . 22, 40)"},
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
      {"text without height or width beside numbers",
       Text(72, 700, 1) + Line(72, 600, "12") + Line(72, 500, "34") +
           "BT /F1 1 Tf 12 0 0 0 72 550 Tm (flat) Tj 0 0 0 12 72 550 Tm (thin) Tj /F1 0 Tf 12 0 0 12 72 550 Tm (small) "
           "Tj ET\n",
       "P(" + text + ") P(12) P(34)"},
      {"invisible text whose spacing takes it back behind its start",
       Text(72, 700, 1) + "BT 3 Tr /F1 10 Tf -40 Tc 300 600 Td (back) Tj ET\n", "P(" + text + ") P(k c a b)"},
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
      {"items whose numbers stand below the headings in the margin",
       Line(100, 712, "Teaching", 10, "F2") + Line(100, 690, "Teaching", 10, "F2") + Line(133, 676, "[1]") +
           Line(133, 664, "[2]") + Line(160, 676, "Geometry") + Line(160, 664, "Algebra"),
       "H1(Teaching) H1(Teaching) L(LI(Lbl([1]) LBody(P(Geometry))) LI(Lbl([2]) LBody(P(Algebra))))"},
      {"years of references",
       Text(72, 712, 1) + Line(82, 700, "\\(2008a\\) The mill.") + Text(72, 688, 1) +
           Line(82, 676, "\\(2008b\\) The quay."),
       "P(" + text + " (2008a) The mill.) P(" + text + " (2008b) The quay.)"},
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
      {"a ground in the margin that would cover the page if nothing cut it off",
       Text(72, 700, 3) + "q 1 0 0 1 500 300 cm /G Do Q\n" + Line(72, 664, "to the end."),
       "P(" + text + ' ' + text + ' ' + text + " to the end.)"},
      {"numbers with a word behind sentences that go on",
       Line(72, 700, "nnnnnnnnnn.") + Line(138, 700, "2nd ed.") + Line(179, 700, "London, 1988.") +
           Line(72, 688, "nnnnnnnnnn.") + Line(138, 688, "3rd ed.") + Line(179, 688, "Boston, 1997."),
       "P(nnnnnnnnnn. 2nd ed. London, 1988. nnnnnnnnnn. 3rd ed. Boston, 1997.)"},
      {"contents whose pages stand in front of the next column",
       Line(72, 700, "Harbour") + Line(250, 700, "1") + Line(72, 688, "Valley") + Line(180, 688, "......") +
           Line(250, 688, "1") + Line(72, 676, "River") + Line(180, 676, "......") + Line(250, 676, "1") +
           Line(72, 652, "Mountain") + Line(250, 652, "2") + Line(72, 640, "Lake") + Line(180, 640, "......") +
           Line(250, 640, "2") + Line(72, 616, "Island") + Line(250, 616, "3") + Text(268, 700, 3),
       "TOC(TOCI(P(Harbour 1)) TOCI(P(Valley 1)) TOCI(P(River 1)) TOCI(P(Mountain 2)) TOCI(P(Lake 2)) "
       "TOCI(P(Island 3))) P(" +
           text + ' ' + text + ' ' + text + ")"},
      {"a word that is divided where the lines stand in",
       Text(72, 700, 3) + Line(72, 664, "They were di-") + Line(90, 652, "vided here.") + Text(72, 628, 2),
       "P(" + text + ' ' + text + ' ' + text + " They were di- vided here.) P(" + text + ' ' + text + ")"},
      {"a heading of three lines and a divided date, both set against the text on their right",
       Line(84, 700, "Looking after", 12, "F2") + Line(94, 686, "Herons and", 12, "F2") +
           Line(130, 672, "Gulls", 12, "F2") + Text(180, 700, 4) + Line(141, 640, "v0.1") + Line(120, 628, "2016-05-") +
           Line(149, 616, "22"),
       "H1(Looking after Herons and Gulls) P(" + text + ' ' + text + ' ' + text + ' ' + text + ") P(v0.1 2016-05- 22)"},
      {"a picture between paragraphs", Text(72, 700, 2) + "q 100 0 0 100 72 560 cm /I Do Q\n" + Text(72, 540, 1),
       "P(" + text + ' ' + text + ") Figure(Figure(picture)) P(" + text + ")"},
      {"a chart with its scale, the names of its bars and of the axis",
       Text(72, 740, 2) + scale + "100 600 30 25 re 150 600 30 48 re f\n" + Line(100, 588, "left") +
           Line(155, 588, "right") + Line(72, 560, "Figure 1. Hands") + Text(72, 530, 1),
       "P(" + text + ' ' + text +
           ") Figure(Figure(picture picture picture picture 0 20 40 left right)) Caption(Figure 1. Hands) P(" + text +
           ")"},
      {"numbers right above a chart with a frame of its own",
       Line(100, 664, "7") + Line(150, 664, "12") + "q 60 560 200 100 re W n\n" + scale +
           "100 600 30 25 re 150 600 30 48 re f Q\n" + Text(72, 530, 1),
       "P(7 12) Figure(Figure(picture picture picture picture 0 20 40)) P(" + text + ")"},
      {"boxes and an arrow with words beside them, below a short line of text",
       Text(72, 740, 2) + Line(72, 716, "to the end.") +
           "100 630 40 25 re S 240 630 40 25 re S 140 635 m 240 650 l S\n" + Line(105, 660, "client") +
           Line(245, 660, "server") + Line(180, 632, "asks") + Line(72, 600, "Figure 1. Parts") + Text(72, 570, 1),
       "P(" + text + ' ' + text +
           " to the end.) Figure(Figure(picture picture picture client server asks)) "
           "Caption(Figure 1. Parts) P(" +
           text + ")"},
      {"a drawing with a long label",
       Text(72, 740, 2) + "72 620 230 80 re S 72 620 m 302 700 l S\n" + Line(80, 690, "from") + Line(270, 625, "to") +
           Line(90, 655, "all that is known of the way from the lake to the sea", 6) +
           Line(72, 600, "Figure 1. A way") + Text(72, 560, 1),
       "P(" + text + ' ' + text +
           ") Figure(Figure(picture picture from to all that is known of the way from the lake to the sea)) "
           "Caption(Figure 1. A way) P(" +
           text + ")"},
      {"a drawing with many labels", Text(72, 740, 2) + crowded + Line(72, 600, "Figure 1. A town") + Text(72, 560, 1),
       "P(" + text + ' ' + text + ") Figure(Figure(picture picture picture picture picture" + names +
           ")) Caption(Figure 1. A town) P(" + text + ")"},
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
      {"a caption in the frame of its drawing",
       Text(72, 740, 2) + "72 590 200 110 re S 140 640 m 240 680 l S\n" + Line(150, 680, "slope") +
           Line(82, 600, "Figure 1. A hill") + Text(72, 560, 1),
       "P(" + text + ' ' + text + ") Figure(Figure(picture picture slope)) Caption(Figure 1. A hill) P(" + text + ")"},
      {"a page that is cut to the frame around a drawing",
       "0 0 600 800 re S 72 500 80 40 re S 232 500 80 40 re S 152 520 m 226 520 l S 224 516 m 232 520 l 224 524 l f\n" +
           Line(80, 517, "Order") + Line(240, 517, "Pay") + Line(80, 700, "Monday") + Line(240, 700, "Tuesday"),
       "Figure(Figure(picture picture picture picture picture Order Pay Monday Tuesday))"},
      {"sentences beside a scale", scale + Text(100, 646, 3, 25),
       "Table(TR(TH(40) TD(" + text + ")) TR(TH(20) TD(" + text + ")) TR(TH(0) TD(" + text + ")))"},
      {"a picture with its caption, and text that begins like one",
       "q 100 0 0 100 72 560 cm /I Do Q\n" + Line(72, 540, "Figure 1. A hill") + Text(72, 510, 1) +
           Line(72, 480, "Figure 1. says it"),
       "Figure(Figure(picture)) Caption(Figure 1. A hill) P(" + text + ") P(Figure 1. says it)"},
      {"a bold caption",
       Text(72, 730, 2) + "q 100 0 0 100 72 560 cm /I Do Q\n" + Line(72, 540, "Figure 1", 10, "F2") + Text(72, 510, 1),
       "P(" + text + ' ' + text + ") Figure(Figure(picture)) Caption(Figure 1) P(" + text + ")"},
      {"captions that look like headings, with and without their table",
       Line(72, 760, "Results", 10, "F2") + Text(72, 748, 2) + Line(72, 700, "Table A-2. Lakes", 10, "F2") +
           Line(72, 684, "Lake") + Line(172, 684, "Depth") + Line(72, 672, "Elm") + Line(172, 672, "12") +
           Line(72, 660, "Oak") + Line(172, 660, "31") + Line(72, 648, "Ash") + Line(172, 648, "8") + Text(72, 620, 2) +
           Line(72, 580, "Fig 3 | Hills", 10, "F2"),
       "H1(Results) P(" + text + ' ' + text +
           ") Caption(Table A-2. Lakes) Table(TR(TH(Lake) TH(Depth)) TR(TH(Elm) TD(12)) TR(TH(Oak) TD(31)) "
           "TR(TH(Ash) TD(8))) P(" +
           text + ' ' + text + ") P(Fig 3 | Hills)"},
      {"pictures in their column of a table, higher than its texts",
       Line(72, 760, "Photo", 10, "F2") + Line(172, 760, "Name", 10, "F2") + Line(272, 760, "Age", 10, "F2") +
           Line(172, 740, "Rex") + Line(272, 740, "3") + "q 60 0 0 40 72 710 cm /I Do Q\n" + Line(172, 690, "Ada") +
           Line(272, 690, "5") + "q 60 0 0 40 72 660 cm /I Do Q\n",
       "Table(TR(TH(Photo) TH(Name) TH(Age)) TR(TD(Figure(Figure(picture))) TD(Rex) TD(3)) "
       "TR(TD(Figure(Figure(picture))) TD(Ada) TD(5)))"},
      {"a caption whose lines end early and hang, and names in bold at the start of a text",
       Text(72, 760, 3) + "q 100 0 0 100 72 620 cm /I Do Q\n" + Line(72, 600, "Figure 1. The lake with all") +
           Line(90, 588, "its birds") + Line(72, 540, "Ann Hill of the college on the other side of the", 10, "F2") +
           Line(72, 528, "lake wrote the text.") + Text(72, 500, 2),
       "P(" + text + ' ' + text + ' ' + text +
           ") Figure(Figure(picture)) Caption(Figure 1. The lake with all its birds) P(Ann Hill of the college on the "
           "other "
           "side of the lake wrote the text.) P(" +
           text + ' ' + text + ")"},
      {"headings that begin like captions, one of them below a picture",
       Line(72, 760, "Day 1: Elm", 10, "F2") + Text(72, 748, 2) + "q 100 0 0 100 72 620 cm /I Do Q\n" +
           Line(72, 600, "Day 2: Oak", 10, "F2") + Text(72, 588, 2),
       "H1(Day 1: Elm) P(" + text + ' ' + text + ") Figure(Figure(picture)) H1(Day 2: Oak) P(" + text + ' ' + text +
           ")"},
      {"a section right above its first part",
       Line(72, 740, "4. Lakes", 12, "F2") + Line(72, 725, "4.1 Depths", 12, "F2") + Text(72, 710, 3),
       "H1(4. Lakes) H2(4.1 Depths) P(" + text + ' ' + text + ' ' + text + ")"},
      {"the letters of a formula from a font that measures otherwise, and words in small capitals",
       Text(72, 740, 2) + Line(72, 700, "Here the depth") + Line(145, 700, "d", 14, "F4") +
           Line(155, 700, "is the least") + Line(72, 660, "L", 12) + Line(79, 660, "AKES", 9) + Text(72, 640, 2),
       "P(" + text + ' ' + text + ") P(Here the depth d is the least) H1(L AKES) P(" + text + ' ' + text + ")"},
      {"a number that looks like that of a section",
       Line(72, 740, "1. Lakes", 12, "F2") + Text(72, 725, 2) + Line(72, 680, "C.2 [Waters] Lakes and ponds") +
           Text(72, 660, 2) + Line(72, 620, "2. Ponds", 12, "F2") + Text(72, 605, 2),
       "H1(1. Lakes) P(" + text + ' ' + text + ") P(C.2 [Waters] Lakes and ponds) P(" + text + ' ' + text +
           ") H1(2. Ponds) P(" + text + ' ' + text + ")"},
      {"authors with marks",
       Line(72, 740, "Herons", 20) + Line(72, 710, "Ann Hill", 12, "F2") + Line(124, 715, "1", 7, "F2") +
           Line(132, 710, "Tom Mill", 12, "F2") + Line(182, 715, "2", 7, "F2") + Text(72, 680, 3),
       "H1(Herons) P(Ann Hill 1 Tom Mill 2) P(" + text + ' ' + text + ' ' + text + ")"},
      {"a title that is a sentence", Line(72, 740, "Herons come back.", 20) + Text(72, 700, 3),
       "H1(Herons come back.) P(" + text + ' ' + text + ' ' + text + ")"},
      {"a title with marks of its own",
       Line(72, 740, "Herons", 20) + Line(138, 749, "1", 9) + Line(148, 740, "and boats", 20) + Line(236, 749, "2", 9) +
           Text(72, 680, 3),
       "H1(Herons 1 and boats 2) P(" + text + ' ' + text + ' ' + text + ")"},
      {"a footnote mark that pushes its line down",
       Text(72, 700, 3) + Line(72, 661, text) + Line(330, 665, "1", 8) + Text(72, 649, 2),
       "P(" + text + ' ' + text + ' ' + text + ' ' + text + " 1 " + text + ' ' + text + ")"},
      {"a title with names and a date",
       Line(72, 740, "Herons", 20) + Line(72, 720, "Ann Hill", 14) + Line(72, 700, "May 2024", 12) +
           Line(72, 680, "Summary", 10, "F2") + Text(72, 668, 2) + Line(72, 632, "Places", 10, "F2") + Text(72, 620, 1),
       "H1(Herons) P(Ann Hill) P(May 2024) H2(Summary) P(" + text + ' ' + text + ") H2(Places) P(" + text + ")"},
      {"an author in the look of the headings",
       Line(72, 760, "Herons", 20) + Line(72, 736, "Ann Hill", 12, "F2") + Line(72, 722, "Hill College") +
           Line(72, 700, "Summary", 10, "F2") + Text(72, 688, 2) + Line(72, 640, "Places", 12, "F2") + Text(72, 624, 2),
       "H1(Herons) P(Ann Hill) P(Hill College) H3(Summary) P(" + text + ' ' + text + ") H2(Places) P(" + text + ' ' +
           text + ")"},
      {"authors over their addresses",
       Line(72, 770, "Herons", 20) + Line(72, 740, "Ann Hill", 12, "F2") +
           Line(72, 728, "Hill College, 12 Long Road, Valmont, hill@valmont.example, 555-0100") +
           Line(72, 704, "Tom Mill", 12, "F2") + Line(72, 692, "Lake House") + Line(72, 660, "Abstract", 11, "F2") +
           Text(72, 648, 3),
       "H1(Herons) P(Ann Hill) P(Hill College, 12 Long Road, Valmont, hill@valmont.example, 555-0100) "
       "P(Tom Mill) P(Lake House) H2(Abstract) P(" +
           text + ' ' + text + ' ' + text + ")"},
      {"authors joined with their college, above an abstract that begins a paragraph",
       Line(72, 770, "Herons", 20) + Line(72, 740, "A. Mary Hill and Tom Mill Lake College", 12) +
           Line(72, 700, "Abstract. Herons are counted in this text by all") + Text(72, 688, 2) +
           Line(72, 640, "Places", 14) + Text(72, 628, 2),
       "H1(Herons) P(A. Mary Hill and Tom Mill Lake College) P(Abstract. Herons are counted in this text by "
       "all " +
           text + ' ' + text + ") H2(Places) P(" + text + ' ' + text + ")"},
      {"the name of a journal above the title",
       Line(72, 770, "Birds Today", 24) + Line(72, 750, "May 2024, Volume 3") +
           Line(72, 700, "Counting herons", 16, "F2") + Line(72, 670, "Ann Hill", 12, "F2") +
           Line(72, 640, "Abstract", 11, "F2") + Text(72, 628, 3),
       "P(Birds Today) P(May 2024, Volume 3) H1(Counting herons) P(Ann Hill) H2(Abstract) P(" + text + ' ' + text +
           ' ' + text + ")"},
      {"a term that stands in below a heading",
       Text(72, 700, 2) + Line(72, 672, "Options for repair and recovery", 10, "F2") +
           Line(90, 660, "force", 10, "F2") + Line(110, 648, "Repair without a question"),
       "P(" + text + ' ' + text + ") H1(Options for repair and recovery) P(force) P(Repair without a question)"},
      {"the name of a conference above the number of the paper",
       Line(300, 770, "Meeting on birds", 11, "F2") + Line(300, 740, "MOB2024-0012", 14, "F2") +
           Line(72, 700, "Herons: a count", 11, "F2") + Line(72, 670, "Ann Hill", 10, "F2") +
           Line(72, 640, "Abstract", 10, "F2") + Text(72, 628, 3),
       "P(Meeting on birds) P(MOB2024-0012) H1(Herons: a count) P(Ann Hill) H2(Abstract) P(" + text + ' ' + text + ' ' +
           text + ")"},
      {"a title of two lines, one below the middle of the other",
       Line(120, 760, "Herons:", 20) + Line(72, 736, "a year in the reeds", 20) + Text(72, 700, 2),
       "H1(Herons: a year in the reeds) P(" + text + ' ' + text + ")"},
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
      {"numbered lines of a program with bold words",
       Text(72, 740, 2) + Line(72, 700, "1: y = 1") + Line(72, 688, "2: while true", 10, "F2") +
           Line(72, 676, "3: y = 2"),
       "P(" + text + ' ' + text +
           ") L(LI(Lbl(1: ) LBody(P(y = 1))) LI(Lbl(2: ) LBody(P(while true))) LI(Lbl(3: ) LBody(P(y = 2))))"},
      {"an artifact in large print",
       "/Artifact << /Type /Pagination >> BDC " + Line(72, 760, "Journal", 24) + "EMC " + Line(72, 700, "Herons", 16) +
           Text(72, 670, 2),
       "H1(Herons) P(" + text + ' ' + text + ")"},
      {"titles in another typeface",
       Text(72, 730, 2) + Line(72, 694, "Herons", 10, "F4") + Text(72, 680, 2) + Line(72, 644, "Gulls", 10, "F4") +
           Text(72, 630, 1),
       "P(" + text + ' ' + text + ") H1(Herons) P(" + text + ' ' + text + ") H1(Gulls) P(" + text + ")"},
      {"titles over lists side by side",
       Text(72, 760, 3) + Text(340, 760, 3) + Line(72, 700, "Take", 10, "F2") + Line(72, 686, "\267 one") +
           Line(72, 674, "\267 two") + Line(340, 700, "Leave", 10, "F2") + Line(340, 686, "\267 three") +
           Line(340, 674, "\267 four"),
       "P(" + text + ' ' + text + ' ' + text + ' ' + text + ' ' + text + ' ' + text +
           ") H1(Take) L(LI(Lbl(\xB7 ) LBody(P(one))) LI(Lbl(\xB7 ) LBody(P(two)))) H1(Leave) "
           "L(LI(Lbl(\xB7 ) LBody(P(three))) LI(Lbl(\xB7 ) LBody(P(four))))"},
      {"bold words at the end of a short text",
       Line(72, 740, "Options", 10, "F2") + Text(72, 728, 2) + Line(72, 690, "Undo ") +
           Line(100, 690, "the last session", 10, "F2") + Text(72, 670, 2),
       "H1(Options) P(" + text + ' ' + text + ") P(Undo  the last session) P(" + text + ' ' + text + ")"},
      {"a drawing with a word in it",
       Text(72, 700, 2) + "72 560 m 150 640 l 180 560 l 72 560 l S\n" + Line(110, 580, "hill") + Text(72, 540, 1),
       "P(" + text + ' ' + text + ") Figure(Figure(picture hill)) P(" + text + ")"},
      {"a title on a ground that a drawing touches",
       ".5 g 0 740 600 60 re f 0 g 500 750 m 580 790 l 590 750 l 500 750 l f\n" + Line(72, 760, "Title", 16) +
           Text(72, 700, 2),
       "Figure(Figure(picture)) H1(Title) P(" + text + ' ' + text + ")"},
      {"two pictures that almost touch",
       Text(72, 700, 2) + "q 100 0 0 100 72 560 cm /I Do Q q 100 0 0 100 174 560 cm /I Do Q\n",
       "P(" + text + ' ' + text + ") Figure(Figure(picture)) Figure(Figure(picture))"},
      {"text on its side", "BT /F1 10 Tf 0 1 -1 0 50 400 Tm (aside) Tj ET\n" + Text(72, 700, 1),
       "P(" + text + ") P(aside)"},
      {"a title in letters of one width",
       Line(72, 700, "Title", 16, "F3") + Text(72, 670, 2) + Line(72, 630, "code", 10, "F3"),
       "H1(Title) P(" + text + ' ' + text + ") P(code)"},
      {"a title that is painted last", Text(72, 670, 1) + Line(340, 670, "right") + Line(72, 700, "Title", 16),
       "H1(Title) P(" + text + " right)"},
      {"a box beside the text that is painted first",
       Line(400, 650, "How to pay") + Line(400, 638, "On the phone") + Line(72, 740, "Herons", 16) +
           Line(400, 740, "May 2024") + Line(72, 700, "Ann Hill") + Line(72, 620, "Gulls") + Line(72, 570, "Terns"),
       "H1(Herons) P(May 2024) P(Ann Hill) P(How to pay On the phone) P(Gulls) P(Terns)"},
      {"a box that is painted first beside a paragraph",
       Line(400, 686, "How to pay") + Line(400, 674, "On the phone") + Line(72, 740, "Herons", 16) +
           Line(72, 700, text + " and that goes on to the other edge") + Text(72, 688, 3) + Line(72, 630, "Gulls"),
       "H1(Herons) P(" + text + " and that goes on to the other edge " + text + ' ' + text + ' ' + text +
           ") P(How to pay On the phone) P(Gulls)"},
      {"a box with pictures that is painted first, and headings that begin beside its narrow gaps",
       Line(400, 686, "Elm") + "q 100 0 0 60 400 620 cm /I Do Q q 100 0 0 60 400 556 cm /I Do Q\n" +
           Line(400, 544, "On a hill") + Line(72, 740, "Herons", 16) + Text(72, 700, 1) + Line(72, 670, "Nests", 16) +
           Text(72, 640, 1) + Line(72, 606, "Eggs", 16) + Text(72, 580, 1),
       "H1(Herons) P(" + text + ") H1(Nests) P(" + text + ") H1(Eggs) P(" + text +
           ") P(Elm) Figure(Figure(picture)) Figure(Figure(picture)) P(On a hill)"},
      {"a line that runs over the edge of its column, below a short heading of the next one",
       Text(72, 740, 1) + Text(72, 700, 2) + Line(72, 676, text + " and far beyond the column") + Text(72, 664, 1) +
           Line(340, 740, "Gulls", 16) + Text(340, 710, 1) + Text(340, 640, 1),
       "P(" + text + ") P(" + text + ' ' + text + ' ' + text + " and far beyond the column " + text + ") H1(Gulls) P(" +
           text + ") P(" + text + ')'},
      {"terms that are painted before their text",
       Line(72, 688, "air") + Line(72, 673, "ash") + Line(72, 658, "axe") + Line(72, 740, "Words", 16) +
           Line(130, 688, "What we breathe.") + Line(130, 673, "What a fire leaves.") +
           Line(130, 658, "What cuts wood.") + Text(72, 620, 2),
       "H1(Words) P(air) P(What we breathe.) P(ash) P(What a fire leaves.) P(axe) "
       "P(What cuts wood.) P(" +
           text + ' ' + text + ')'},
      {"terms in a narrow column, where the text of one fills its line",
       Line(72, 688, "Air") + Line(72, 673, "Ash") + Line(72, 658, "Axe") + Line(72, 740, "Words", 16) +
           Line(130, 688, "We breathe it") + Line(130, 673, "A fire leaves it everywhere") +
           Line(130, 658, "It cuts wood"),
       "H1(Words) P(Air) P(We breathe it) P(Ash) P(A fire leaves it everywhere) P(Axe) P(It cuts wood)"},
      {"steps that are painted behind the next heading",
       Line(72, 740, "What it needs", 16) + Text(72, 718, 2) + Line(340, 740, "How to", 16) +
           Line(72, 660, "Notes", 16) + Line(340, 718, "Wash the beans.") + Line(340, 700, "Cook them for an hour.") +
           Line(72, 640, "It keeps."),
       "H1(What it needs) P(" + text + ' ' + text +
           ") H1(How to) P(Wash the beans.) P(Cook them for an hour.) H1(Notes) P(It keeps.)"},
      {"names and values, each column painted in one go",
       Text(72, 740, 2) + "0.4 g " + Line(72, 700, "Owner") + Line(72, 686, "Account") + "0 g " +
           Line(160, 700, "Ann Hill") + Line(160, 686, "2100 0418 4502") + Text(72, 650, 2),
       "P(" + text + ' ' + text + ") P(Owner) P(Ann Hill) P(Account) P(2100 0418 4502) P(" + text + ' ' + text + ')'},
      {"answers that are painted last, and a picture that is painted first",
       "q 100 0 0 100 340 560 cm /I Do Q\n" + Text(72, 760, 2) + Line(72, 730, "Do you smoke?") +
           Line(72, 710, "Do you swim?") + Line(72, 680, "Mill", 16) + Text(72, 540, 2) + Line(200, 727, "Yes, often") +
           Line(200, 707, "No, never"),
       "P(" + text + ' ' + text +
           ") P(Do you smoke?) P(Yes, often) P(Do you swim?) P(No, never) H1(Mill) "
           "Figure(Figure(picture)) P(" +
           text + ' ' + text + ')'},
      {"a picture at the foot of the second column that is painted first",
       "q 100 0 0 100 340 500 cm /I Do Q\n" + Line(72, 700, "left") + Line(72, 650, "below") + Line(72, 600, "end", 8) +
           Line(340, 700, "right") + Line(340, 650, "more, much more"),
       "P(left) P(below) P(end) P(right) P(more, much more) Figure(Figure(picture))"},
      {"a line that begins in a drawing", "72 560 m 100 600 l 130 560 l 72 560 l S\n" + Text(90, 570, 1),
       "Figure(Figure(picture)) P(" + text + ")"},
      {"a blank drawn by itself", "BT /F1 10 Tf 72 700 Td (one) Tj ( ) Tj (two) Tj ET", "P(one   two)"},
      {"a paragraph that begins in the next column",
       Text(72, 736, 4) + Line(352, 736, "Running text that fills the whole line of its") + Text(340, 724, 1),
       "P(" + text + ' ' + text + ' ' + text + ' ' + text + ") P(Running text that fills the whole line of its " +
           text + ")"},
      {"items that are equally long",
       Line(90, 712, "\267 Room 11") + Line(90, 700, "\267 Room 12") + Line(90, 688, "\267 Room 13") + Text(72, 676, 2),
       "L(LI(Lbl(\267 ) LBody(P(Room 11))) LI(Lbl(\267 ) LBody(P(Room 12))) LI(Lbl(\267 ) LBody(P(Room 13)))) "
       "P(" +
           text + ' ' + text + ')'},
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
      {"items that go on in the next column",
       Text(72, 740, 3) + Line(90, 700, "\267 one") + Line(90, 688, "\267 two") + Line(250, 700, "\267 three") +
           Line(250, 688, "\267 four"),
       "P(" + text + ' ' + text + ' ' + text +
           ") L(LI(Lbl(\267 ) LBody(P(one))) LI(Lbl(\267 ) LBody(P(two))) LI(Lbl(\267 ) LBody(P(three))) "
           "LI(Lbl(\267 ) LBody(P(four))))"},
      {"days that follow each other", Line(72, 712, "9. Juni Rudern") + Line(72, 690, "10. Juni Schwimmen"),
       "P(9. Juni Rudern) P(10. Juni Schwimmen)"},
      {"days beside what happens",
       Line(77, 712, "4", 16) + Line(71, 700, "June") + Line(110, 712, "Boat race", 10, "F2") +
           Line(110, 700, "At the weir."),
       "P(4 June) H1(Boat race) P(At the weir.)"},
      {"numbers in the margin that are painted first",
       Line(50, 712, "7") + Line(50, 688, "8") + Line(50, 652, "9") + Text(80, 712, 2) + Text(80, 688, 3) +
           Line(80, 652, "That is all."),
       "P(7 " + text + ' ' + text + ") P(8 " + text + ' ' + text + ' ' + text + ") P(9 That is all.)"},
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
      {"the author of a post beside it",
       Line(72, 700, "beginner") + Line(72, 688, "posts: 13") + Line(200, 700, "monday at noon") + Text(200, 680, 2),
       "P(beginner posts: 13) P(monday at noon) P(" + text + ' ' + text + ")"},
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
      {"a programme that names who sings some of its songs",
       Line(72, 700, "Entrance") + Line(170, 700, "Come, all ye herons") + Line(470, 700, "The choir") +
           Line(72, 688, "Greeting") + Line(170, 688, "Please stand") + Line(72, 676, "Reading") +
           Line(170, 676, "The Old Mill") + Line(72, 664, "Silence") + Line(72, 652, "Last song") +
           Line(170, 652, "Good night, ye gulls") + Line(470, 652, "All of us"),
       "P(Entrance Come, all ye herons) P(The choir) P(Greeting Please stand) P(Reading The Old Mill) "
       "P(Silence) P(Last song Good night, ye gulls) P(All of us)"},
      {"a coloured box whose first line stands beside the text that was painted before it",
       Line(72, 700, "Broken? Bring it along!") + "0.9 0.8 0.2 rg 250 640 120 75 re f 0 g\n" +
           Line(260, 698, "On the last Saturday") + Line(260, 686, "of the month.") + Text(72, 600, 2),
       "P(Broken? Bring it along!) P(On the last Saturday of the month.) P(" + text + ' ' + text + ")"},
      {"coloured boxes side by side, of a line each",
       "0.8 0.9 0.8 rg 66 690 110 20 re f 226 690 110 20 re f 0 g\n" + Line(72, 696, "Meet at the gate") +
           Line(232, 696, "Walk round the pond") + Text(72, 600, 2),
       "P(Meet at the gate) P(Walk round the pond) P(" + text + ' ' + text + ")"},
      {"a compound parted at its hyphen, whose end stands in the middle below it",
       Line(72, 700, "Give all names of the houses") + Line(72, 688, "for letters, parcels and Web-") +
           Line(112, 676, "Addresses."),
       "P(Give all names of the houses for letters, parcels and Web- Addresses.)"},
      {"items that end far before a picture beside the last ones",
       "q 80 0 0 60 270 630 cm /I Do Q\n" + Text(72, 736, 2) + Line(72, 708, "- Herons") +
           Line(72, 692, "- The songs of gulls") + Line(72, 676, "- The songs of owls"),
       "P(" + text + ' ' + text +
           ") L(LI(Lbl(- ) LBody(P(Herons))) LI(Lbl(- ) LBody(P(The songs of gulls))) LI(Lbl(- ) "
           "LBody(P(The songs of owls)))) Figure(Figure(picture))"},
      {"a sentence in a quote that stands in on both sides",
       Line(72, 700, text + " and page") + Line(72, 688, text + " and page") +
           Line(100, 664, "Nobody knows how long the mill has") + Line(100, 652, "stood there."),
       "P(" + text + " and page " + text + " and page) P(Nobody knows how long the mill has stood there.)"},
      {"a sentence in centred lines, with a blank at the end of all but the last",
       Line(72, 700, "Convert all the films of your camera for ") +
           Line(79, 688, "the screens of all your phones, with ") + Line(119, 676, "sounds and titles."),
       "P(Convert all the films of your camera for  the screens of all your phones, with  sounds and titles.)"},
      {"a paragraph that goes on in the next column", Text(72, 700, 3) + Text(340, 700, 2),
       "P(" + text + ' ' + text + ' ' + text + ' ' + text + ' ' + text + ")"},
  };
  for (const auto& [what, content, outline] : cases) {
    Document document({content});
    EXPECT_EQ(Recognition(document.Page(0)).Outline(), outline) << what;
  }
}

TEST(LayoutRecognition, FindsTheTitleOnAPageOfItsOwn) {
  const std::string title = Line(72, 700, "Hill College", 14) + Line(72, 600, "Herons", 22, "F2") +
                            Line(72, 500, "Ann Hill", 14) + Line(72, 450, "May 2024", 14);
  const std::string names = Line(72, 700, "Tom Mill", 22, "F2") + Line(72, 600, "Eve Lake", 22, "F2");
  Document document({title, names, Line(72, 700, "Places", 16) + Text(72, 670, 4)});
  EXPECT_EQ(Recognition(document.Page(0)).Outline(), "P(Hill College) H1(Herons) P(Ann Hill) P(May 2024)");
}

TEST(LayoutRecognition, FindsTheTitlesOfSlides) {
  std::vector<std::string> slides;
  for (const char* title : {"One.", "Two.", "Three."})
    slides.push_back("1 0 0 rg " + Line(72, 660, title) + "0 g " + Line(72, 620, "what there is to say about it."));
  EXPECT_EQ(Recognition(Document(slides, "/CropBox [0 300 600 700]").Page(1)).Outline(),
            "H1(Two.) P(what there is to say about it.)");
  EXPECT_EQ(Recognition(Document(slides).Page(1)).Outline(), "P(Two.) P(what there is to say about it.)");

  // Their letters are large, also those of the page number.
  slides.clear();
  for (const std::string title : {"One", "Two", "Six"})
    slides.push_back(Line(200, 700, title + " long name for it", 30, "F2") + Line(236, 666, "Which goes on", 30, "F2") +
                     Line(72, 500, "what there is to say about it,", 24) +
                     Line(72, 470, "and a little more of it.", 24) +
                     Line(550, 30, std::to_string(slides.size() + 1), 18));
  EXPECT_EQ(Recognition(Document(slides).Page(1)).Outline(),
            "H1(Two long name for it Which goes on) P(what there is to say about it, and a little more of it.)");
}

TEST(LayoutRecognition, SeesTheSizeAndWeightOfLettersMadeOfPictures) {
  const auto write = [](const char* font, int y, int letters) {
    return "BT /" + std::string(font) + " 0.25 Tf 72 " + std::to_string(y) + " Td (H" + std::string(letters - 1, 'I') +
           ") Tj ET\n";
  };
  const std::string text = write("P", 650, 60) + write("P", 638, 60) + write("P", 626, 60);
  const std::string line = 'H' + std::string(59, 'I');
  const std::string read = line + ' ' + line + ' ' + line;
  Document wide({write("W", 670, 4) + text});
  EXPECT_EQ(Recognition(wide.Page(0)).Outline(), "P(HIII) P(" + read + ")");
  Document bold({write("B", 670, 4) + text});
  EXPECT_EQ(Recognition(bold.Page(0)).Outline(), "H1(HIII) P(" + read + ")");
}

TEST(LayoutRecognition, FindsContents) {
  const std::string dots = ". . . . . . ";
  const auto entry = [&](int x, int y, const std::string& title, const std::string& page) {
    return Line(x, y, title) + Line(200, y, dots) + Line(300, y, page);
  };
  const auto links = [](const char* target) {
    std::string entries = "/Annots [";
    for (const char* box : {"70 698 130 710", "70 686 130 698", "70 674 130 686"})
      entries += std::string("<< /Subtype /Link /Rect [") + box + "] " + target + " >>";
    return entries + "]";
  };
  const std::string plain = Line(72, 700, "One") + Line(72, 688, "Two") + Line(72, 676, "Three") + Line(300, 700, "3") +
                            Line(300, 688, "4") + Line(300, 676, "9");
  const struct {
    const char* what;
    std::string content;
    std::string outline;
    std::string entries = {};
  } cases[] = {
      {"titles with dots",
       Line(72, 720, "Contents") + entry(72, 700, "Foreword", "iv") +
           Line(72, 688, "1 A title that is so long that it") + entry(80, 676, "needs two lines", "3") +
           entry(72, 664, "2 End", "17"),
       "P(Contents) TOC(TOCI(P(Foreword iv)) TOCI(Lbl(1 ) P(A title that is so long that it needs two lines 3)) "
       "TOCI(Lbl(2 ) P(End 17)))"},
      {"titles with links", plain,
       "TOC(TOCI(P(Link(annotation One) 3)) TOCI(P(Link(annotation Two) 4)) TOCI(P(Link(annotation Three) 9)))",
       links("/Dest [3 0 R /Fit]")},
      {"the title and the number of the page above titles with links",
       Line(72, 730, "Birds") + Line(300, 730, "ii") + plain,
       "P(Birds) P(ii) TOC(TOCI(P(Link(annotation One) 3)) TOCI(P(Link(annotation Two) 4)) "
       "TOCI(P(Link(annotation Three) 9)))",
       links("/Dest [3 0 R /Fit]")},
      {"pages right behind titles with links",
       Line(72, 700, "A long title 3") + Line(72, 688, "1.1 2003 4") + Line(72, 676, "Three 9"),
       "TOC(TOCI(P(Link(annotation A long title 3))) TOCI(Lbl(Link(annotation 1.1 )) P(Link(2003 4))) "
       "TOCI(P(Link(annotation Three 9))))",
       links("/Dest [3 0 R /Fit]")},
      {"chapters on pages of their own number",
       Line(72, 700, "1 One") + Line(72, 688, "2 Two") + Line(72, 676, "3 End") + Line(300, 700, "1") +
           Line(300, 688, "2") + Line(300, 676, "3"),
       "TOC(TOCI(Lbl(Link(annotation 1 )) P(Link(One) 1)) TOCI(Lbl(Link(annotation 2 )) P(Link(Two) 2)) "
       "TOCI(Lbl(Link(annotation 3 )) P(Link(End) 3)))",
       links("/Dest [3 0 R /Fit]")},
      {"two columns, the second one too narrow for dots",
       entry(72, 700, "Herons", "1") + entry(72, 688, "Gulls", "2") + entry(72, 676, "Terns", "4") +
           Line(400, 700, "Coots") + Line(400, 688, "Ducks") + Line(400, 676, "Geese") + Line(450, 700, "5") +
           Line(450, 688, "7") + Line(450, 676, "9"),
       "TOC(TOCI(P(Herons 1)) TOCI(P(Gulls 2)) TOCI(P(Terns 4)) TOCI(P(Coots 5)) TOCI(P(Ducks 7)) "
       "TOCI(P(Geese 9)))"},
      {"a column of a ruled table, with links to the parts of the work",
       Line(72, 700, "Part 1") + Line(72, 688, "Part 2") + Line(72, 676, "Part 3") + Line(150, 700, "Who leads") +
           Line(150, 688, "What is known") + Line(150, 676, "All else") +
           "70 672 m 70 710 l 140 672 m 140 710 l 240 672 m 240 710 l 70 710 m 240 710 l 70 697.5 m 240 697.5 l "
           "70 685.5 m 240 685.5 l 70 672 m 240 672 l S\n",
       "none", links("/Dest [3 0 R /Fit]")},
      {"the last column of a table, with links to chapters",
       Line(20, 700, "Who leads") + Line(80, 700, "Part 1") + Line(20, 688, "Who lends") + Line(80, 688, "Part 2") +
           Line(20, 676, "Who reads") + Line(80, 676, "Part 3"),
       "none", links("/Dest [3 0 R /Fit]")},
      {"boxes of a form",
       entry(72, 700, "7 Wages", "7") + entry(72, 688, "8 Rents", "8") + entry(72, 676, "9 Total", "9"), "none"},
      {"an index", entry(72, 700, "oak", "7") + entry(72, 688, "elm", "2") + entry(72, 676, "ash", "5"), "none"},
  };
  for (const auto& [what, content, outline, entries] : cases) {
    Document document({content}, entries);
    const std::string found = Recognition(document.Page(0)).Outline();
    if (outline == "none")
      EXPECT_EQ(found.find("TOCI("), found.npos) << what;
    else
      EXPECT_EQ(found, outline) << what;
  }
}

TEST(LayoutRecognition, ReadsColumnsFromTheLeft) {
  const std::string left = Text(72, 700, 5) + Line(72, 640, "left");
  const std::string right = Text(340, 700, 5) + Line(340, 640, "right");
  const std::string note = Line(20, 676, "a note") + Line(20, 664, "beside it");
  const auto picture = [](int x, int y) {
    return "q 80 0 0 50 " + std::to_string(x) + ' ' + std::to_string(y) + " cm /I Do Q\n";
  };
  const auto entry = [](int y, const std::string& name) { return Line(72, y, name, 12, "F2") + Text(170, y - 20, 2); };
  const auto column = [](int x, int y, int lines) {
    std::string out;
    for (int i = 0; i < lines; ++i) out += Line(x, y - 12 * i, "where words of a text go on");
    return out;
  };
  std::string menu;
  for (int y = 760; y > 600; y -= 18) menu += Line(20, y, "\267 entry of the menu");
  std::string calls;
  int y = 712;
  for (const std::string bird : {"gull", "tern", "coot", "duck", "swan", "rook", "wren", "kite"}) {
    y -= 12;
    calls += Line(30, y, "the nest of a " + bird + " there") + Line(180, y, "nest = " + bird + "(x, y, z, n)");
  }
  const auto wide = [](int y) {
    return Line(72, y, "a line above the boxes is as long as the page is wide, and so is the one between them, which") +
           Line(72, y - 12, "says so.");
  };
  const struct {
    const char* what;
    std::string content;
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
  for (const auto& [what, content, order] : cases) {
    Document document({content});
    const std::string outline = Recognition(document.Page(0)).Outline();
    size_t last = 0;
    for (const char* part : order) {
      const size_t place = outline.find(part, last);
      EXPECT_NE(place, std::string::npos) << what << ": " << part << " in " << outline;
      last = std::min(place, outline.size());
    }
  }
}

TEST(LayoutRecognition, TellsAPictureFromTheGroundOfItsWords) {
  const std::string plain = "q 600 0 0 800 0 0 cm /I Do Q\n";
  const std::string photo = "q 600 0 0 800 0 0 cm BI /W 2 /H 2 /CS /G /BPC 8 ID 0~~0 EI Q\n";
  const auto recognized = [](int lines) { return "3 Tr " + Text(72, 700, lines) + "0 Tr\n"; };
  const struct {
    const char* what;
    std::string content;
    bool isPicture;
  } cases[] = {{"a photo with a long caption on it", photo + Text(72, 100, 7), true},
               {"a photo behind a whole page of text", photo + Text(72, 700, 50) + Text(330, 700, 50), false},
               {"the scan of a letter, with its text", plain + recognized(3), false},
               {"the scan of a photo, with the text below it", photo + recognized(1), true}};
  for (const auto& [what, content, isPicture] : cases) {
    Document document({content});
    const std::string outline = Recognition(document.Page(0)).Outline();
    EXPECT_EQ(outline.find("picture") != outline.npos, isPicture) << what;
    EXPECT_NE(outline.find("running text"), outline.npos) << what;
  }
}

TEST(LayoutRecognition, ReadsRightAlignedEnglishFromTheLeft) {
  std::string page;
  for (int i = 0; i < 12; ++i) {
    const std::string word(1 + i, 'n');  // each 5.56 points wide
    page += "BT /F1 10 Tf " + std::to_string(400 - 5.56 * i) + " " + std::to_string(700 - 12 * i) + " Td ('" + word +
            " said) Tj ET\n";
  }
  Document document({page});
  EXPECT_NE(Recognition(document.Page(0)).Outline().find("'nnn said"), std::string::npos);
}

TEST(LayoutRecognition, PutsAnnotationsWhereTheyAreRead) {
  const auto annotations = [](const char* subtype, const std::vector<std::string>& boxes) {
    std::string entry = "/Annots [";
    for (const std::string& box : boxes) entry += std::string("<< /Subtype /") + subtype + " /Rect [" + box + "] >>";
    return entry + "]";
  };
  const struct {
    const char* what;
    std::string content;
    std::string entries;
    std::string outline;
  } cases[] = {
      {"fields behind their labels", Line(72, 600, "Name") + Line(72, 588, "Town"),
       annotations("Widget", {"150 586 300 596", "150 598 300 608"}), "P(Name Form(annotation) Town Form(annotation))"},
      {"a field on the last letter of its label", "BT /F1 10 Tf 72 600 Td (N) Tj (a) Tj (m) Tj (e) Tj ET",
       annotations("Widget", {"92 598 300 608"}), "P(N a m e Form(annotation))"},
      {"a field beside a label of two lines",
       Line(72, 600, "Number of days on which you will come") + Line(72, 588, "to work in the garden"),
       annotations("Widget", {"300 586 400 608"}),
       "P(Number of days on which you will come to work in the garden Form(annotation))"},
      {"fields below their labels", Line(72, 600, "First name") + Line(200, 600, "Last name"),
       annotations("Widget", {"200 580 300 596", "72 580 180 596"}),
       "P(First name Form(annotation) Last name Form(annotation))"},
      {"fields below their labels, and check boxes below the last one",
       Line(72, 600, "Name") + Line(72, 568, "Town") + Line(90, 536, "I agree.") + Line(72, 520, "Thank you."),
       annotations("Widget", {"72 582 180 596", "72 550 180 564", "76 534 86 544"}),
       "P(Name Form(annotation)) P(Town Form(annotation)) P(Form(annotation) I agree.) P(Thank you.)"},
      {"fields below their labels, and others behind theirs",
       Line(72, 606, "Name") + Line(72, 584, "Reason for it") + Line(72, 552, "Remarks") + Line(72, 520, "Thank you."),
       annotations("Widget", {"110 602 300 616", "72 566 300 580", "72 534 300 548"}),
       "P(Name Form(annotation)) P(Reason for it Form(annotation)) P(Remarks Form(annotation)) P(Thank you.)"},
      {"fields below their labels, one of which has check boxes beside it",
       Line(72, 600, "Name") + Line(120, 600, "Mr") + Line(160, 600, "Mrs") + Line(72, 568, "Town") +
           Line(72, 536, "Thank you."),
       annotations("Widget", {"106 598 116 608", "146 598 156 608", "72 582 300 596", "72 550 300 564"}),
       "P(Name Form(annotation) Mr Form(annotation) Mrs Form(annotation)) P(Town Form(annotation)) "
       "P(Thank you.)"},
      {"fields above their labels, between check boxes",
       Line(90, 600, "I agree.") + Line(72, 568, "Name") + Line(72, 536, "Town") + Line(90, 524, "I come."),
       annotations("Widget", {"76 598 86 608", "72 578 180 592", "72 546 180 560", "76 522 86 532"}),
       "P(Form(annotation) I agree.) P(Name Form(annotation)) P(Town Form(annotation)) "
       "P(Form(annotation) I come.)"},
      {"a field that had no room behind the last check box",
       Line(72, 600, "Boat:") + Line(114, 600, "canoe") + Line(160, 600, "other, namely") + Line(72, 566, "Length"),
       annotations("Widget", {"100 598 110 608", "146 598 156 608", "72 584 142 596", "110 564 226 576"}),
       "P(Boat: Form(annotation) canoe Form(annotation) other, namely Form(annotation)) P(Length "
       "Form(annotation))"},
      {"a field below a heading", Line(72, 600, "Comments", 16) + Line(72, 500, "Thank you for them all."),
       annotations("Widget", {"72 550 300 590"}), "H1(Comments) Form(annotation) P(Thank you for them all.)"},
      {"check boxes", Line(90, 600, "Yes") + Line(160, 600, "No"),
       annotations("Widget", {"76 598 86 608", "146 598 156 608"}), "P(Form(annotation) Yes Form(annotation) No)"},
      {"check boxes closer to the word before", Line(72, 600, "Smoker?") + Line(142, 600, "Yes") + Line(174, 600, "No"),
       annotations("Widget", {"124 598 134 608", "160 598 170 608"}),
       "P(Smoker? Form(annotation) Yes Form(annotation) No)"},
      {"check boxes behind their labels", Line(72, 600, "Yes") + Line(112, 600, "No"),
       annotations("Widget", {"94 598 104 608", "130 598 140 608"}), "P(Yes Form(annotation) No Form(annotation))"},
      {"check boxes of sentences", Line(90, 600, "I agree.") + Line(90, 588, "I want letters.") + Line(72, 576, "Date"),
       annotations("Widget", {"76 598 86 608", "76 586 86 596"}),
       "P(Form(annotation) I agree.) P(Form(annotation) I want letters.) P(Date)"},
      {"check boxes between lines",
       "72 620 m 300 620 l 72 590 m 300 590 l 72 560 m 300 560 l S\n" + Line(72, 608, "Town") + Line(90, 596, "A") +
           Line(140, 596, "B") + Line(72, 578, "Wish") + Line(90, 566, "yes") + Line(140, 566, "no"),
       annotations("Widget", {"76 594 86 604", "126 594 136 604", "76 564 86 574", "126 564 136 574"}),
       "P(Town) P(Form(annotation) A Form(annotation) B) P(Wish) P(Form(annotation) yes Form(annotation) no)"},
      {"framed fields in the cells of a table, one with its unit a little lower behind it",
       "70 620 300 -60 re 190 620 m 190 560 l 70 590 m 370 590 l S 192 594 90 20 re 192 564 170 20 re S\n" +
           Line(72, 608, "Born") + Line(72, 578, "Height") + Line(284, 563, "cm"),
       annotations("Widget", {"194 596 280 612", "194 566 280 582"}),
       "Table(TR(TH(Born) TD(Form(annotation))) TR(TH(Height) TD(Form(annotation) cm)))"},
      {"a framed field right below a table",
       "72 580 m 272 580 l S 72 600 m 272 600 l S 72 620 m 272 620 l S 72 580 m 72 620 l S 172 580 m 172 620 l S 272 "
       "580 m "
       "272 620 l S 132 564 100 16 re S " +
           Line(80, 606, "Boat") + Line(180, 606, "Seats") + Line(80, 586, "Heron") + Line(180, 586, "4") +
           Line(76, 568, "My name"),
       annotations("Widget", {"133 565 231 579"}),
       "Table(TR(TH(Boat) TH(Seats)) TR(TD(Heron) TD(4))) P(My name Form(annotation))"},
      {"framed fields below their names in the cells of a table",
       "70 620 300 -60 re 220 620 m 220 560 l 70 590 m 370 590 l S 73 593 144 14 re 223 593 144 14 re "
       "73 563 144 14 re 223 563 144 14 re S\n" +
           Line(72, 610, "Surname", 7) + Line(222, 610, "First name", 7) + Line(72, 580, "Street", 7) +
           Line(222, 580, "Town", 7),
       annotations("Widget", {"73 593 217 607", "223 593 367 607", "73 563 217 577", "223 563 367 577"}),
       "Table(TR(TD(Surname Form(annotation)) TD(First name Form(annotation))) "
       "TR(TD(Street Form(annotation)) TD(Town Form(annotation))))"},
      {"a drawn table that holds nothing but fields below its head",
       "70 620 300 -90 re 190 620 m 190 530 l 70 590 m 370 590 l 70 560 m 370 560 l S\n" + Line(72, 600, "Article") +
           Line(192, 600, "Size"),
       annotations("Widget", {"74 564 180 584", "194 564 280 584", "74 534 180 554", "194 534 280 554"}),
       "Table(TR(TH(Article) TH(Size)) TR(TD(Form(annotation)) TD(Form(annotation))) "
       "TR(TD(Form(annotation)) TD(Form(annotation))))"},
      {"rows of fields below heads of two lines, and the heading of the next section",
       Line(72, 650, "Members", 18) + Line(72, 612, "Date") + Line(192, 612, "Family") + Line(72, 600, "of birth") +
           Line(192, 600, "name") + Line(72, 520, "Payment", 18),
       annotations("Widget", {"74 574 180 594", "194 574 280 594", "74 544 180 564", "194 544 280 564"}),
       "H1(Members) Table(TR(TH(Date of birth) TH(Family name)) TR(TD(Form(annotation)) TD(Form(annotation))) "
       "TR(TD(Form(annotation)) TD(Form(annotation)))) H1(Payment)"},
      {"a field in an empty cell of a table without lines",
       Line(72, 620, "Income") + Line(200, 620, "2023") + Line(330, 620, "2024") + Line(72, 605, "Wages") +
           Line(200, 605, "4500") + Line(330, 605, "4700") + Line(72, 590, "Rents") + Line(330, 590, "1200") +
           Line(72, 575, "Gifts") + Line(200, 575, "300") + Line(330, 575, "250"),
       annotations("Widget", {"196 588 320 598"}),
       "Table(TR(TH(Income) TH(2023) TH(2024)) TR(TH(Wages) TD(4500) TD(4700)) "
       "TR(TH(Rents) TD(Form(annotation)) TD(1200)) TR(TH(Gifts) TD(300) TD(250)))"},
      {"fields of rows where no line parts an empty cell from the one below it",
       "70 620 300 -90 re 150 620 m 150 530 l 190 620 m 190 530 l 280 620 m 280 530 l 70 590 m 280 590 l "
       "70 560 m 370 560 l S\n" +
           Line(72, 600, "Wages") + Line(160, 600, "7") + Line(72, 570, "Rents") + Line(160, 570, "8") +
           Line(72, 540, "Total") + Line(160, 540, "9"),
       annotations("Widget", {"190 590 280 620", "190 560 280 590", "280 560 370 590", "280 530 370 560"}),
       "Table(TR(TH(Wages) TD(7) TD(Form(annotation)) TD()) "
       "TR(TH(Rents) TD(8) TD(Form(annotation)) TD(Form(annotation))) "
       "TR(TH(Total) TD(9) TD() TD(Form(annotation))))"},
      {"lines of a form beside a note in the margin",
       "30 620 m 400 620 l 30 540 m 400 540 l 300 620 m 300 540 l 320 620 m 320 540 l 400 620 m 400 540 l "
       "300 600 m 400 600 l 300 580 m 400 580 l 300 560 m 400 560 l S\n" +
           Line(140, 605, "6 Wages") + Line(306, 605, "6") + Line(140, 585, "7 Rents") + Line(306, 585, "7") +
           Line(140, 565, "8 Farms") + Line(306, 565, "8") + Line(140, 545, "9 Total") + Line(306, 545, "9") +
           Line(32, 608, "Attach all the", 8) + Line(32, 588, "papers of your", 8) + Line(32, 568, "bank to them.", 8),
       annotations("Widget", {"320 600 400 620", "320 580 400 600", "320 560 400 580", "320 540 400 560"}),
       "P(6 Wages) P(6 Form(annotation)) P(7 Rents) P(7 Form(annotation)) P(8 Farms) "
       "P(8 Form(annotation)) P(9 Total) P(9 Form(annotation)) P(Attach all the papers of your bank to them.)"},
      {"the two fields of an amount, below dots that lead to another one",
       Line(72, 600, "Wages . . . . . . . . . . . . . . . . 7") + Line(72, 584, "Rents") + Line(150, 584, "8"),
       annotations("Widget", {"220 598 300 610", "160 582 180 594", "180 582 190 594"}),
       "P(Wages . . . . . . . . . . . . . . . . 7 Form(annotation)) P(Rents 8 Form(annotation) Form(annotation))"},
      {"a link between the items of a list", Line(72, 600, "- one") + Line(72, 570, "- two"),
       annotations("Link", {"80 590 90 594"}),
       "L(LI(Lbl(- ) LBody(P(one) Link(annotation))) LI(Lbl(- ) LBody(P(two))))"},
      {"buttons in a row", Line(72, 600, "text"), annotations("Link", {"300 20 310 30", "320 20 330 30"}),
       "P(text) P(Link(annotation) Link(annotation))"},
      {"a link on a running title", Line(72, 760, "Home") + Line(72, 600, "text"),
       annotations("Link", {"70 755 110 770"}), "P(text) P(Link(annotation Home))"},
      {"a link on the number of pages", Line(72, 600, "text") + Line(72, 30, "Birds 1 of") + Line(130, 30, "2"),
       annotations("Link", {"128 25 140 40"}), "P(text) P(Birds 1 of Link(annotation 2))"},
  };
  for (const auto& [what, content, entries, outline] : cases) {
    Document document({content, content}, entries);
    EXPECT_EQ(Recognition(document.Page(0)).Outline(), outline) << what;
  }
}

TEST(LayoutRecognition, TakesNoBordersOfFieldsForPartsOfThePhotoBelow) {
  std::string form, fields;
  for (int y = 720; y > 450; y -= 18) {
    const std::string box = "240 " + std::to_string(y - 4) + " 100 14 re ";
    form += Line(72, y, "Name of one who comes along") + "1 g " + box + "f 0 g " + box + "S\n";
    fields += "<< /Subtype /Widget /Rect [240 " + std::to_string(y - 4) + " 340 " + std::to_string(y + 10) + "] >>";
  }
  form += "q 160 0 0 80 150 340 cm /I Do Q\n" + Line(150, 326, "Figure 1: The kitchen");
  const std::string outline = Recognition(Document({form}, "/Annots [" + fields + "]").Page(0)).Outline();
  EXPECT_TRUE(outline.ends_with("Figure(Figure(picture)) Caption(Figure 1: The kitchen)")) << outline;
}

TEST(LayoutRecognition, ReadsOnAroundFootnotes) {
  const auto raised = [](int y, const std::string& mark) {
    return "BT /F1 5 Tf 72 " + std::to_string(y + 3) + " Td (" + mark + ") Tj ET\n";
  };
  const std::string text = "running text that fills the whole line of its column";
  const std::string columns = Text(72, 700, 2) + raised(60, "1") + Line(76, 60, "See below.", 7) + raised(50, "2") +
                              Line(76, 50, "See above.", 7) + Text(340, 700, 1);
  EXPECT_EQ(Recognition(Document({columns}).Page(0)).Outline(),
            "P(" + text + ' ' + text + ' ' + text + ") Note(1 See below.) Note(2 See above.)");

  const std::string rule = "72 72 m 172 72 l S\n";
  const std::string large = Text(72, 700, 2) + rule + raised(60, "1") + Line(76, 60, "See below.") + Text(340, 700, 1);
  EXPECT_EQ(Recognition(Document({large}).Page(0)).Outline(),
            "P(" + text + ' ' + text + ' ' + text + ") Note(1 See below.)");

  const std::string figures = Line(72, 700, "312", 24) + Line(72, 660, "members") + Line(250, 700, "41", 24) +
                              Line(250, 660, "boats") + Text(72, 500, 2);
  EXPECT_EQ(Recognition(Document({figures}).Page(0)).Outline(),
            "P(312) P(members) P(41) P(boats) P(" + text + ' ' + text + ")");

  const std::string unmarked = Text(72, 700, 2) + Line(72, 60, "Write to Ann Hill.", 7) + Text(340, 700, 1);
  EXPECT_EQ(Recognition(Document({unmarked}).Page(0)).Outline(),
            "P(" + text + ' ' + text + ' ' + text + ") P(Write to Ann Hill.)");

  const std::string address =
      Text(72, 700, 2) + raised(60, "1") + Line(76, 60, "See", 7) + Line(91, 60, "www.mill.org", 7, "F3");
  EXPECT_EQ(Recognition(Document({address}).Page(0)).Outline(),
            "P(" + text + ' ' + text + ") Note(1 See www.mill.org)");

  const std::string bullets = Text(72, 700, 2) + "72 72 m 172 72 l S\n" + raised(60, "\267") +
                              Line(80, 60, "A small bullet", 7) + raised(48, "\267") + Line(80, 48, "is no mark", 7);
  EXPECT_EQ(
      Recognition(Document({bullets}).Page(0)).Outline(),
      "P(" + text + ' ' + text + ") L(LI(Lbl(\267) LBody(P(A small bullet))) LI(Lbl(\267) LBody(P(is no mark))))");
}

TEST(LayoutRecognition, ReadsOnAroundBoxesAndPulledQuotes) {
  const std::string text = "running text that fills the whole line of its column";
  const std::string box = Line(78, 112, "We open at noon.") + Line(78, 100, "Bring a boat.");
  const std::string wide =
      Line(78, 112, "We open at noon and close when the last boat is in again.") + Line(78, 100, "Bring a boat.");
  const std::string quote = Line(72, 650, "We never saw", 16) + Line(72, 630, "so many herons.", 16);
  const std::string stressed =
      Line(72, 655, "We never saw", 14) + Line(72, 636, "MANY HERONS", 18) + Line(72, 620, "in this valley.", 14);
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
    EXPECT_TRUE(outline.starts_with("P(" + text + ' ' + text + ' ' + text + ")")) << what << ": " << outline;
    EXPECT_TRUE(outline.ends_with(aside)) << what << ": " << outline;
  }

  // The lines of a box may stand at the height of those in the next column.
  Document document({Text(72, 136, 2) + "70 92 256 29 re S\n" + box + Text(340, 136, 4)});
  EXPECT_EQ(Recognition(document.Page(0)).Outline(), "P(" + text + ' ' + text + ' ' + text + ' ' + text + ' ' + text +
                                                         ' ' + text + ") P(We open at noon.) P(Bring a boat.)");

  const std::string end = "running text that fills the whole line of its place.";
  const std::string picture = "q 90 0 0 90 72 590 cm /I Do Q\n" + Line(72, 580, "A heron at noon.", 7);
  EXPECT_EQ(Recognition(Document({Text(72, 700, 2) + Line(72, 560, end) + picture}).Page(0)).Outline(),
            "P(" + text + ' ' + text + ' ' + end + ") Figure(Figure(picture)) P(A heron at noon.)");

  // A single line below a heading goes on, too, and the last word may stand below the box.
  const std::string above = Text(72, 760, 2) + Line(72, 736, "running text that fills the whole line of it.");
  const std::string heading = Line(72, 715, "Birds", 14, "F2");
  const std::string noon = "70 650 256 40 re S\n" + Line(78, 672, "We open at noon.") + Line(78, 660, "Bring a boat.");
  ExpectInOrder(Recognition(Document({above + heading + Text(72, 700, 1) +
                                      Line(72, 630, "and gulls, which are near the old hall.") + noon})
                                .Page(0))
                    .Outline(),
                {"Birds", "column and gulls", "noon"});
  const std::string beside =
      "70 676 90 60 re S\n" + Line(74, 716, "We open at noon.") + Line(74, 690, "Bring a boat.") + Text(172, 724, 5);
  ExpectInOrder(Recognition(Document({Text(72, 760, 2) + beside + Line(72, 664, "greenhouse.")}).Page(0)).Outline(),
                {"column greenhouse.", "noon"});

  const std::string larger = Line(72, 665, "We never saw so", 24) + Line(72, 635, "many herons.", 24);
  EXPECT_EQ(Recognition(Document({Line(72, 740, "Birds", 18) + Text(72, 710, 2) + Text(72, 600, 2) + larger}).Page(0))
                .Outline(),
            "H1(Birds) P(" + text + ' ' + text + ' ' + text + ' ' + text + ") P(We never saw so many herons.)");

  // Where paragraphs begin further in, one goes on also when a sentence ends before the quote.
  const std::string paragraph = Line(84, 712, text) + Line(72, 700, text) + Line(72, 688, end);
  const std::string rest = "P(" + text + ' ' + text + ' ' + end;
  EXPECT_TRUE(Recognition(Document({paragraph + quote + Text(72, 600, 2)}).Page(0))
                  .Outline()
                  .starts_with(rest + ' ' + text + ' ' + text + ")"));
  EXPECT_TRUE(Recognition(Document({paragraph + quote + Line(84, 612, text) + Text(72, 600, 2)}).Page(0))
                  .Outline()
                  .starts_with(rest + ")"));
}

TEST(LayoutRecognition, GoesOnBesideNamesInTheMargin) {
  const std::string names = Line(72, 620, "myfirstname", 10, "F3") + Line(72, 608, "mysurname", 10, "F3");
  const std::string rest = Line(172, 664, "and herons. They nest in the valley and on the") + Text(172, 652, 1);
  Document document({Text(172, 700, 3) + names + rest + Line(72, 590, "town", 10, "F3") + Text(172, 640, 6)});
  ExpectInOrder(Recognition(document.Page(0)).Outline(), {"column and herons", "myfirstname", "town"});
}

TEST(LayoutRecognition, ReadsAnAddressAboveBothColumnsBeforeTheirText) {
  const std::string columns =
      Text(72, 600, 11) + Text(340, 690, 3) + Line(340, 640, "Gulls", 12, "F2") + Text(340, 622, 5);
  Document document({columns + Line(380, 760, "Hill Road 9") + Line(380, 748, "Norrby") + Line(72, 760, "Herons", 20)});
  ExpectInOrder(Recognition(document.Page(0)).Outline(), {"Herons", "Hill Road", "running", "Gulls"});
}

TEST(LayoutRecognition, JoinsNoLabelsAroundABox) {
  const std::string box = "70 650 256 40 re S\n" + Line(78, 672, "We open at noon.") + Line(78, 660, "Bring a boat.");
  const std::string outline =
      Recognition(
          Document({Line(72, 700, "this says") + box + Line(72, 620, "while that says") + Text(72, 590, 4)}).Page(0))
          .Outline();
  ExpectInOrder(outline, {"P(this says)", "noon", "P(while that says)"});
}

TEST(LayoutRecognition, KeepsFractionsBelowEachOtherWhole) {
  std::string fractions;
  for (const int y : {680, 656})
    fractions += Line(100, y, "cos y") + Line(126, y + 7, "dy") + Line(126, y - 7, "dx") + Line(142, y, "= 1") +
                 "126 " + std::to_string(y + 3) + " m 137 " + std::to_string(y + 3) + " l S\n";
  const std::string outline =
      Recognition(Document({Text(72, 720, 2) + fractions + Text(72, 620, 4)}).Page(0)).Outline();
  EXPECT_EQ(outline.find("(dx)"), outline.npos) << outline;
}

TEST(LayoutRecognition, ReadsColumnsInOrderThoughALineRunsOverTheEdge) {
  const std::string second = Text(320, 700, 8) + Line(320, 604, "until the boats left.");
  const std::string first = Text(72, 700, 3) +
                            Line(72, 664, "running text that fills the whole line of its column and more") +
                            Text(72, 652, 4) + Line(72, 604, "until the boats came.");
  ExpectInOrder(Recognition(Document({second + first}).Page(0)).Outline(), {"boats came.", "boats left."});
}

TEST(LayoutRecognition, GoesOnBelowWordsInABox) {
  std::string content;
  for (const auto& [y, end] : {std::pair(700, "130 "), std::pair(670, "110 "), std::pair(640, "130 ")}) {
    for (const int rule : {y + 9, y - 3}) {
      const std::string height = std::to_string(rule);
      content += "70 " + height + " m " + end + height + " l S\n";
    }
    content += Line(72, y, "dark colours help people who read at night in bed or") + Line(80, y - 12, "in a tent.");
  }
  const std::string entry = "P(dark colours help people who read at night in bed or in a tent.)";
  EXPECT_EQ(Recognition(Document({content}).Page(0)).Outline(), entry + ' ' + entry + ' ' + entry);
}

TEST(LayoutRecognition, KeepsAParagraphWholeThatStandsPartlyBesideABoxOnTheLeft) {
  const std::string box = "72 630 140 48 re S " + Line(78, 664, "Bus 12", 9) + Line(78, 640, "Old Mill", 9);
  const std::string before = Line(72, 700, "People who live by the river know when it will rise and carry all") +
                             Line(72, 688, "their chairs and their tables up to the attic, and then they bring") +
                             Line(230, 676, "the cat.") + Line(230, 656, "Others wait for the boat.");
  const std::string behind = Line(230, 662, "People who live by the river know") +
                             Line(230, 650, "when it will rise, and one of them") +
                             Line(230, 638, "who has a boat or a dry attic calls") + Line(72, 620, "the others.");
  ExpectInOrder(Recognition(Document({before + box}).Page(0)).Outline(), {"then they bring the cat.)", "Bus 12"});
  ExpectInOrder(Recognition(Document({box + behind}).Page(0)).Outline(), {"or a dry attic calls the others.)"});
}

TEST(LayoutRecognition, KeepsStepsApartThatStandSideBySide) {
  const std::string text = "running text that fills the whole line of its column";
  const std::string steps =
      Line(72, 700, "Step 3", 10, "F2") + Text(72, 680, 2) + Line(340, 700, "Step 4", 10, "F2") + Text(340, 680, 2);
  ExpectInOrder(Recognition(Document({steps}).Page(0)).Outline(),
                {"(Step 3)", ("(" + text + ' ' + text + ")").c_str(), "(Step 4)"});
}

TEST(LayoutRecognition, BeginsAListOnTheNextPage) {
  Document document({Text(72, 100, 3), Line(72, 700, "1. one") + Line(72, 688, "2. two") + Text(72, 660, 2)});
  EXPECT_TRUE(Recognition(document.Page(1)).Outline().starts_with("L(LI(Lbl(1. ) LBody(P(one))) LI("));
}

TEST(LayoutRecognition, KeepsAPictureInItsStepThatHadNoRoomOnThePageBefore) {
  Document document({Line(72, 700, "1. Open it.") + Line(72, 688, "2. Press the button."),
                     "q 200 0 0 100 90 600 cm /I Do Q\n" + Line(72, 580, "3. Plug it in.")});
  EXPECT_EQ(Recognition(document.Page(1)).Outline(),
            "L(LI(LBody(Figure(Figure(picture)))) LI(Lbl(3. ) LBody(P(Plug it in.))))");
}

TEST(LayoutRecognition, KeepsSingleLinesApartInALetterThatHasNoOthers) {
  Document letter({Line(72, 700, "Date: 4 March") + Line(72, 680, "We thank you for your order."),
                   Line(72, 750, "Please pay within 14 days.") + Line(72, 730, "Yours, Jan")});
  EXPECT_EQ(Recognition(letter.Page(0)).Outline(), "P(Date: 4 March) P(We thank you for your order.)");
  EXPECT_EQ(Recognition(letter.Page(1)).Outline(), "P(Please pay within 14 days.) P(Yours, Jan)");
}

TEST(LayoutRecognition, GoesOnBesideAMenuOnTheNextPage) {
  std::string menu;
  for (int y = 700; y > 600; y -= 18) menu += Line(20, y, "\267 entry");
  Document document({Text(230, 700, 9) + menu, Line(260, 700, "State = string()") + Text(230, 680, 3)});
  EXPECT_TRUE(Recognition(document.Page(1)).Outline().starts_with("P("));
}

TEST(LayoutRecognition, KeepsTheClausesOfALawApart) {
  const auto clause = [](int x, int y, const std::string& label, const std::string& text) {
    return Line(x, y, label) + Line(x + 20, y, text);
  };
  Document law({clause(72, 700, "\\(1\\)", "Fees are paid by owners of") + clause(92, 688, "a\\)", "firms that") +
                clause(112, 676, "aa\\)", "have ten workers or") + clause(112, 664, "bb\\)", "make waste, and") +
                clause(92, 652, "b\\)", "boats.") + clause(72, 640, "\\(1a\\)", "Boats are cheaper.") +
                clause(72, 628, "\\(2\\)", "Fees are paid in May.")});
  EXPECT_EQ(Recognition(law.Page(0)).Outline(),
            "L(LI(Lbl((1)) LBody(P(Fees are paid by owners of) L("
            "LI(Lbl(a)) LBody(P(firms that) L("
            "LI(Lbl(aa)) LBody(P(have ten workers or))) LI(Lbl(bb)) LBody(P(make waste, and)))))) "
            "LI(Lbl(b)) LBody(P(boats.)))))) "
            "LI(Lbl((1a)) LBody(P(Boats are cheaper.))) LI(Lbl((2)) LBody(P(Fees are paid in May.))))");
}

TEST(LayoutRecognition, ReadsWhatAQuestionIsWorthBehindIt) {
  std::string page =
      Line(500, 700, "[4]") + Line(500, 640, "[2]") + Line(72, 700, "1. How much rain fell on the hills");
  page += Line(72, 688, "before the river rose?") + Line(72, 670, "2. Name two springs.") + Line(500, 670, "[6]");
  page += Line(72, 640, "3. Draw a map.") + Line(72, 610, "Sizes", 10, "F2") + Line(200, 610, "Width", 10, "F2");
  page += Line(72, 598, "Pond") + Line(200, 598, "4 m") + Line(72, 586, "Lake") + Line(200, 586, "90 m");
  Document document({page});
  EXPECT_EQ(Recognition(document.Page(0)).Outline(),
            "L(LI(Lbl(1. ) LBody(P(How much rain fell on the hills before the river rose? [4]))) "
            "LI(Lbl(2. ) LBody(P(Name two springs. [6]))) LI(Lbl(3. ) LBody(P(Draw a map. [2])))) "
            "Table(TR(TH(Sizes) TH(Width)) TR(TH(Pond) TD(4 m)) TR(TH(Lake) TD(90 m)))");
}

TEST(LayoutRecognition, KeepsNumbersInTheLastLineOfTheirColumn) {
  const std::string page = Line(72, 712, "Nobody knows why") + Line(72, 700, "the old mill is gone.") +
                           Line(72, 688, "Stones of it lay here") + Line(72, 676, "and there in the grass.") +
                           Line(210, 736, "Now the herons of the") + Line(210, 724, "river sing there. Each") +
                           Line(210, 712, "of them has had about") + Line(210, 700, "3 eggs.");
  Document document({page});
  EXPECT_EQ(Recognition(document.Page(0)).Outline(),
            "P(Nobody knows why the old mill is gone. Stones of it lay here and there in the grass.) "
            "P(Now the herons of the river sing there. Each of them has had about 3 eggs.)");
}

TEST(LayoutRecognition, ReadsTheLinesForAnAnswerBehindTheirQuestion) {
  const std::string dots(60, '.');
  const std::string page = Line(72, 700, "1. Name two springs.") + Line(500, 700, "[2]") + Line(84, 688, dots) +
                           Line(72, 660, "2. Draw a map.") + Line(500, 660, "[6]") + Line(84, 648, dots);
  Document document({page});
  EXPECT_EQ(Recognition(document.Page(0)).Outline(), "L(LI(Lbl(1. ) LBody(P(Name two springs. [2]) P(" + dots +
                                                         "))) LI(Lbl(2. ) LBody(P(Draw a map. [6]) P(" + dots + "))))");
}

TEST(LayoutRecognition, KeepsAnItemWholeThatWasDividedEarly) {
  Document soup({Line(72, 700, "\267 one pumpkin of two pounds") + Line(72, 688, "\267 stock of") +
                 Line(72, 676, "vegetables") + Line(72, 664, "\267 salt")});
  EXPECT_NE(Recognition(soup.Page(0)).Outline().find("stock of vegetables"), std::string::npos);
}

TEST(LayoutRecognition, KeepsListsApartThatHaveNamesOfTheirOwn) {
  const auto items = [](int x, const std::string& first, const std::string& second) {
    return Line(x, 670, "\267 " + first) + Line(x, 656, "\267 " + second);
  };
  Document sites({Line(72, 700, "Old station") + Line(330, 700, "Market square") +
                  items(72, "Large halls", "New roof") + items(330, "In the centre", "Ready soon") +
                  Line(72, 600, "We suggest the old station, as it is large.")});
  const auto list = [](const std::string& first, const std::string& second) {
    return "L(LI(Lbl(\xB7 ) LBody(P(" + first + "))) LI(Lbl(\xB7 ) LBody(P(" + second + ")))) ";
  };
  EXPECT_EQ(Recognition(sites.Page(0)).Outline(), "P(Old station) " + list("Large halls", "New roof") +
                                                      "P(Market square) " + list("In the centre", "Ready soon") +
                                                      "P(We suggest the old station, as it is large.)");
}

TEST(LayoutRecognition, EndsAListBeforeLargeText) {
  Document document(
      {Text(72, 700, 10) + Line(72, 500, "1. one") + Line(72, 488, "2. two"), Line(200, 400, "Questions", 15)});
  EXPECT_EQ(Recognition(document.Page(1)).Outline(), "P(Questions)");
}

TEST(LayoutRecognition, FindsTheWordsOfSpacedOutTitles) {
  const std::string title =
      "BT /F1 10 Tf 72 700 Td [(S)-160(o)-142(m)-160(e)-550(b)-160(i)-160(r)-160(d)-160(s)] TJ ET";
  Document document({title}, "/Annots [<< /Subtype /Link /Rect [108 690 200 712] >>]");
  EXPECT_EQ(Recognition(document.Page(0)).Outline(), "P(Some Link(annotation birds))");

  // The letters of a formula may be painted before the signs that stand between them.
  Document formula({"BT /F5 10 Tf 72 700 Td [(c)-500(d)-500(t)-500(y)] TJ ET\n" + Line(77, 700, "\\(") +
                    Line(88, 700, ";") + Line(96, 700, ",") + Line(106, 700, "\\)")});
  EXPECT_EQ(Recognition(formula.Page(0)).Outline(), "P(c ( d ; t , y ))");

  // Dots that lead to a page stand apart, not letters.
  Document entry({"BT /F1 10 Tf 72 700 Td [(The)-200(birds)-200(.)-160(.)-160(.)-160(.)-160(.)-160(.)-160(.)-160(.)"
                  "-160(.)-160(.)-160(.)] TJ ET"},
                 "/Annots [<< /Type /Annot /Subtype /Link /Rect [70 690 90 712] >>]");
  EXPECT_EQ(Recognition(entry.Page(0)).Outline(), "P(Link(annotation The) birds...........)");
}

TEST(LayoutRecognition, PutsWordsThatArePaintedLateIntoTheirLine) {
  // The late word begins where Helvetica has a blank behind "The birds".
  Document document({Line(72, 700, "The birds") + Line(138, 700, "sing all day long, here and") + Text(72, 688, 1) +
                     Line(115, 700, "often")});
  EXPECT_TRUE(Recognition(document.Page(0)).Outline().starts_with("P(The birds often sing all day long"));
}

TEST(LayoutRecognition, KeepsWordsWholeThatStandAboveSmallerText) {
  // Browsers paint many words letter by letter.
  const auto letters = [](int x, int y, const std::string& text, int size) {
    std::string out = "BT /F1 " + std::to_string(size) + " Tf " + std::to_string(x) + " " + std::to_string(y) + " Td";
    for (const char letter : text) out += std::string(" (") + letter + ") Tj";
    return out + " ET\n";
  };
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
    EXPECT_TRUE(Recognition(document.Page(0)).Outline().starts_with(outline))
        << what << ": " << Recognition(document.Page(0)).Outline();
  }
}

TEST(LayoutRecognition, PutsSignsThatArePaintedLateIntoTheirCell) {
  const auto row = [](int y, const std::string& name) {
    return Line(72, y, name) + Line(200, y, "yes", 10, "F1") + Line(230, y, "no", 10, "F1") + Line(190, y, "o") +
           Line(220, y, "x");
  };
  std::string page = "72 690 m 300 690 l 72 712 m 300 712 l 72 668 m 300 668 l S\n";
  for (const int x : {72, 180, 300}) page += std::to_string(x) + " 668 m " + std::to_string(x) + " 712 l S\n";
  Document document({page + row(697, "Dry") + row(675, "Warm")});
  EXPECT_EQ(Recognition(document.Page(0)).Outline(), "Table(TR(TH(Dry) TD(o yes x no)) TR(TH(Warm) TD(o yes x no)))");
}

TEST(LayoutRecognition, ReadsWhatALayerHidesWhereItStandsUnlessItLiesOnOtherText) {
  const auto read = [](int x, const std::string& hidden) {
    Document document({Line(72, 700, "The birds sing") + "/OC /L BDC " + Line(x, 700, hidden) + "EMC " +
                       Line(72, 688, "all day long.")});
    return Recognition(document.Page(0)).Outline();
  };
  EXPECT_EQ(read(72, "Les oiseaux chantent"), "P(The birds sing all day long.) P(Les oiseaux chantent)");
  EXPECT_EQ(read(140, "and fly"), "P(The birds sing and fly all day long.)");
}

TEST(LayoutRecognition, ReadsCardsWhereTheyStandThoughBrowsersPaintThemLast) {
  const auto card = [](int x, int y, const std::string& name) {
    return Line(x, y, name, 12, "F2") + Line(x, y - 14, "has a garden full of flowers.");
  };
  Document document({Line(72, 700, "Three of them are open.") + Line(72, 500, "Take the bus to the river.") +
                     card(72, 660, "Rome") + card(300, 660, "Oslo") + card(72, 600, "Bern") + card(300, 600, "Kiev") +
                     Line(110, 672, "New", 8)});
  ExpectInOrder(Recognition(document.Page(0)).Outline(), {"open", "New", "Rome", "Oslo", "Bern", "Kiev", "river"});
}

TEST(LayoutRecognition, ReadsTicketsWholeThatArePaintedFromTheRightWithTheirPicturesFirst) {
  std::string content;
  for (const int x : {450, 250, 50}) {
    const std::string name = x == 450 ? "one" : x == 250 ? "two" : "three";
    content += "q 60 0 0 40 " + std::to_string(x) + " 500 cm /I Do Q\n" + Line(x + 40, 700, "No. " + name, 14) +
               Line(x, 670, "Seat " + name, 12) + Line(x, 650, "Row " + name);
  }
  Document document({content});
  ExpectInOrder(Recognition(document.Page(0)).Outline(),
                {"No. one", "Seat one", "Row one", "No. two", "Seat two", "Row two", "No. three", "Seat three"});
}

TEST(LayoutRecognition, ReadsTheAddressesOfALetterBeforeItsSubject) {
  const std::string addressee =
      Line(330, 736, "Ms Helen Gardner-Whitfield") + Line(330, 724, "Harwick Allotment Society") +
      Line(330, 712, "14 Lime Street, back entrance") + Line(330, 700, "Harwick upon Marsh HK2 7QT");
  Document document(
      {addressee + Line(72, 745, "Planning Office, first floor") + Line(72, 733, "Your contact: Mr Anthony Rowe") +
       Line(72, 721, "Our reference: PL/2026/311") + Line(72, 709, "Your letter of 2 February 2026") +
       Line(400, 664, "Harwick, 19 February 2026") + Line(72, 650, "Permit for a garden shed in Lime Street") +
       Line(72, 632, "Dear Ms Gardner-Whitfield,") +
       Line(72, 612, "You asked us whether the shed at the end of your garden needs a permit, and it does not.") +
       Line(72, 600, "It may be built as soon as the neighbours have seen the plan of it and say that they agree.")});
  ExpectInOrder(Recognition(document.Page(0)).Outline(),
                {"Planning", "Helen", "19 February", "Permit", "Dear", "You asked"});
}

TEST(LayoutRecognition, KeepsANavigationWholeBesideHeadingsThatStandOut) {
  std::string article;
  for (const int y : {700, 590, 480}) article += Line(270, y, "Module", 12, "F2") + Text(300, y - 20, 7);
  std::string navigation = Line(40, 690, "first");
  for (int y = 676; y > 420; y -= 14)
    navigation += Line(40, y, y < 580 && y > 515 ? "another of the entries" : "entry");
  Document document({article + navigation + Line(40, 410, "last")});
  const std::string outline = Recognition(document.Page(0)).Outline();
  const size_t first = outline.find("first");
  EXPECT_GT(outline.substr(first).find("Module"), outline.substr(first).find("last")) << outline;
}

TEST(LayoutRecognition, KeepsSentencesWholeBesideEachOtherBelowLargeNumbers) {
  const auto column = [](int x, const std::string& last) {
    return Line(x, 700, "the last of all the herons") + Line(x, 688, "was seen by our men in") + Line(x, 676, last);
  };
  Document document({column(60, "May and by no man since.") + Line(60, 730, "2.5 and also 17.5", 30) +
                     column(220, "June and by none since.") + column(420, "July and by none since.")});
  const std::string outline = Recognition(document.Page(0)).Outline();
  EXPECT_NE(outline.find("P(the last of all the herons was seen by our men in June and by none since.)"), outline.npos)
      << outline;
}

TEST(LayoutRecognition, KeepsSentencesWholeWhateverWasPaintedFirst) {
  const auto column = [](int x, int y, const std::vector<const char*>& texts) {
    std::string lines;
    for (const char* text : texts) lines += Line(x, std::exchange(y, y - 12), text);
    return lines;
  };
  const std::vector<const char*> sentences(20, "The herons stay until the end of the year.");
  const std::vector<const char*> cows = {"Cereal may be eaten by any", "cow that has lived on grass",
                                         "for the whole of the year,", "and much of it is food that",
                                         "people could have eaten as", "well, had it been sold."};
  const std::vector<const char*> bones = {"Public rooms often have no",   "money to keep such bones,",
                                          "or to show them to people",    "who would like to see what",
                                          "lived in the hills long ago,", "when the sea was still."};
  const std::vector<const char*> ministers = {"The first of the ministers had",    "a plan for",
                                              "all of them, and it was as good",   "as far as",
                                              "it went in the first of the years", "that came."};
  const struct {
    const char* what;
    std::string content;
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
    EXPECT_NE(outline.find(sentence), outline.npos) << what << ": " << outline;
  }
}

TEST(LayoutRecognition, ReadsColumnsBeforeTheLineBelowThem) {
  const auto column = [](int x, int y, const std::string& text) {
    std::string lines;
    for (int line = 0; line < 5; ++line) lines += Line(x, y - 12 * line, text);
    return lines;
  };
  Document document(
      {column(330, 630, "A box that was painted first") + Line(72, 760, "Birds", 20) +
       column(72, 730, "The herons of the valley and their nests") + column(330, 730, "The gulls of the coast, all") +
       Line(72, 650, "All of them sing.") + column(72, 630, "Nobody has counted them this year") +
       Line(72, 550,
            "Whoever wants to hear them should come to the river early in the morning, before the sun is up.")});
  ExpectInOrder(Recognition(document.Page(0)).Outline(),
                {"Birds", "herons", "gulls", "All of them", "counted", "Whoever"});
}

TEST(LayoutRecognition, ReadsATitleAndItsColumnsBeforeABoxThatWasPaintedFirst) {
  const auto box = [](int y) { return Line(320, y, "Dates", 13, "F2") + Line(320, y - 13, "Sat 14 March: walk"); };
  const std::string title = Line(50, 700, "The Rambler", 35, "F2") + Line(50, 655, "Lost and found", 18, "F2");
  const std::string columns = Text(50, 640, 30) + Line(320, 600, "A word of thanks", 14, "F2") + Text(320, 585, 25);
  Document document({box(650) + title + Line(450, 700, "No. 14, spring 2026") + columns,
                     box(235) + title + Line(50, 170, "The last line") +
                         Line(320, 665, "The herons stay until autumn.") +
                         Line(320, 590, "A word of thanks", 13, "F2")});
  ExpectInOrder(Recognition(document.Page(0)).Outline(), {"Rambler", "Lost", "Dates", "walk", "thanks"});
  ExpectInOrder(Recognition(document.Page(1)).Outline(), {"Rambler", "Lost", "last line", "herons", "thanks", "Dates"});
}

TEST(LayoutRecognition, ReadsColumnsBeforeTheIndexBelowThem) {
  const auto column = [](int x, int y, const std::string& text) {
    std::string lines;
    for (int line = 0; line < 5; ++line) lines += Line(x, y - 12 * line, text);
    return lines;
  };
  Document document({column(72, 700, "The herons sing in the valley.") + Line(330, 712, "words of the manual.") +
                     column(330, 700, "The gulls sing at the coast.") + Line(72, 590, "Index", 16) +
                     column(72, 560, "Of the herons in the valley") + Line(72, 500, "Herons . . . . . . . . . . . 14") +
                     column(330, 560, "Of the rivers and the hills")});
  ExpectInOrder(Recognition(document.Page(0)).Outline(),
                {"herons", "manual", "gulls", "Index", "Of the herons", "rivers"});
}

TEST(LayoutRecognition, ReadsTheLineAboveATitleBehindTheLetterheadBesideIt) {
  Document document({Line(400, 740, "Department of Birds", 10, "F2") + Line(400, 710, "Ann Hill", 8) +
                     Line(400, 680, "ann@example.org", 8) + Line(72, 680, "Course of the summer") +
                     Line(72, 650, "Herons and gulls", 18) + Text(72, 620, 3)});
  ExpectInOrder(Recognition(document.Page(0)).Outline(), {"Department", "Ann Hill", "Course", "Herons", "running"});
}

TEST(LayoutRecognition, FindsTheTablesOfAPayslipThoughTheirColumnsBeginWhereAllLinesDo) {
  std::string content = "45 510 505 264 re S " + Line(50, 762, "Employee") + Line(512, 762, "A. Flint") +
                        Line(50, 745, "Number") + Line(512, 745, "20114") + Line(50, 729, "Month") +
                        Line(512, 729, "April");
  int y = 710;
  for (const std::string name : {"Pay", "Deductions", "This year"}) {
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
  for (size_t i = outline.find("Table("); i != outline.npos; i = outline.find("Table(", i + 1)) ++tables;
  EXPECT_EQ(tables, 3) << outline;
}

TEST(LayoutRecognition, ReadsTablesOfSignsSideBySideBeforeTheFooterThatWasPaintedFirst) {
  std::string tables;
  for (int i = 0; i < 15; ++i) {
    const std::string sign(1, "#$%&*+"[i % 6]);
    const std::string code = "a" + std::to_string(i + 100) + " [x27" + std::to_string(i + 10) + "]";
    tables += Line(72 + 170 * (i / 5), 700 - 12 * (i % 5), sign) + Line(92 + 170 * (i / 5), 700 - 12 * (i % 5), code);
  }
  Document document(
      {Line(60, 20, "Printed in Oslo") + Line(72, 740, "Signs", 16) + tables + Line(72, 40, "To be continued")});
  ExpectInOrder(Recognition(document.Page(0)).Outline(), {"TR(TH(#) TD(a100", "a105", "a110", "continued", "Oslo"});
}

TEST(LayoutRecognition, PutsHeadingsThatArePaintedFirstOnTheirColumns) {
  const std::string until = Line(72, 700, "Until 2024", 16);
  const std::string since = Line(370, 700, "Since 2025", 16);
  std::string closed;
  std::string open;
  for (int y = 670; y > 600; y -= 14) {
    closed += Line(72, y, "-") + Line(90, y, "Closed on Mondays");
    open += Line(370, y, "-") + Line(388, y, "Open with a garden");
  }
  for (const std::string& content : {until + since + closed + open, since + until + open + closed}) {
    Document document({Line(72, 750, "Then and now", 24) + content + Line(72, 580, "Source: annual report", 7)});
    ExpectInOrder(Recognition(document.Page(0)).Outline(), {"Then", "Until", "Closed", "Since", "Open", "Source"});
  }
}

TEST(LayoutRecognition, ReadsABannerBehindTheTextThatItHides) {
  Document document({Line(72, 700, "The birds sing") + Line(72, 688, "all day long,") + Line(72, 676, "and at night.") +
                     "0.5 g 60 684 400 12 re f 0.6 g 95 685 40 10 re f 1 g " + Line(100, 688, "Sing")},
                    "/Annots [<< /Type /Annot /Subtype /Link /Rect [60 684 460 696] >>]");
  EXPECT_EQ(Recognition(document.Page(0)).Outline(),
            "P(The birds sing all day long, and at night.) P(Link(annotation Sing))");
}

TEST(LayoutRecognition, ReadsAHeaderWithTheTitleBeforeTheLinkThatItHides) {
  Document document({Line(72, 782, "Skip to content") + Text(72, 700, 3) + "1 g 60 750 400 44 re f 0 g " +
                     Line(72, 756, "Birds of the lake", 20)},
                    "/Annots [<< /Type /Annot /Subtype /Link /Rect [70 780 145 792] >>]");
  const std::string outline = Recognition(document.Page(0)).Outline();
  EXPECT_TRUE(outline.starts_with("H1(Birds of the lake) P(running")) << outline;
  EXPECT_TRUE(outline.ends_with("P(Link(annotation Skip to content))")) << outline;
}

TEST(LayoutRecognition, ReadsNarrowRowsOnGroundsOfTheirOwnInOrder) {
  std::string rows;
  std::string hours;
  for (int i = 0; i < 9; ++i) {
    const int y = 700 - 5 * i;
    const std::string hour = "1" + std::to_string(i) + ":00";
    rows += "0.9 g 60 " + std::to_string(y) + " 300 5 re f 0 g " + Line(72, y + 1, hour, 5);
    hours += (i > 0 ? " " : "") + hour;
  }
  EXPECT_EQ(Recognition(Document({rows}).Page(0)).Outline(), "P(" + hours + ")");
}

TEST(LayoutRecognition, GivesLinksWithTheirText) {
  Document document({Line(72, 700, "see there now")},
                    "/Annots [<< /Type /Annot /Subtype /Link /Rect [91 695 116 712] >> "
                    "<< /Type /Annot /Subtype /Widget /FT /Tx /T (a) /Rect [200 695 300 712] >>]");
  EXPECT_EQ(Recognition(document.Page(0)).Outline(), "P(see  Link(annotation there ) now Form(annotation))");
  Document pages({Line(72, 700, "see [33-55]")},
                 "/Annots [<< /Subtype /Link /Rect [94 695 105 712] >> << /Subtype /Link /Rect [109 695 119 712] >>]");
  EXPECT_EQ(Recognition(pages.Page(0)).Outline(), "P(see [ Link(annotation 33) - Link(annotation 55) ])");
  Document pictures({"q 50 0 0 50 72 690 cm /I Do Q q 8 0 0 8 72 650 cm /I Do Q\n" + Line(72, 600, "there")},
                    "/Annots [<< /Subtype /Link /Rect [72 690 122 740] >> << /Subtype /Link /Rect [71 649 81 659] >> "
                    "<< /Subtype /Link /Dest /A /Rect [72 598 98 611] >> "
                    "<< /Subtype /Link /Dest /A /Rect [60 590 110 620] >>]");
  EXPECT_EQ(Recognition(pictures.Page(0)).Outline(),
            "Link(annotation Figure(Figure(picture))) Link(annotation picture) "
            "P(Link(annotation there annotation))");
  Document lines(
      {Line(72, 700, "see there") + Line(72, 688, "and") + Line(72, 676, "here")},
      "/Annots [<< /Subtype /Link /Dest /A /Rect [91 695 116 712] >> "
      "<< /Subtype /Link /Dest /A /Rect [72 685 90 696] >> << /Subtype /Link /Dest /B /Rect [72 673 90 684] >>]");
  EXPECT_EQ(Recognition(lines.Page(0)).Outline(),
            "P(see  Link(annotation there annotation and) Link(annotation here))");
}

TEST(LayoutRecognition, TurnsBoxesAsThePageIsShown) {
  const struct {
    const char* turn;
    FloatPoint corner;  // of what stands at (100, 700) in page space
  } cases[] = {{"0", {100, 700}}, {"90", {700, 500}}, {"180", {500, 100}}, {"270", {100, 100}}, {"-90", {100, 700}}};
  for (const auto& [turn, corner] : cases) {
    Document document({Line(100, 700, "word")}, std::string("/Rotate ") + turn);
    const FloatRect box = Recognition(document.Page(0)).Boxes().at(0);
    EXPECT_TRUE(box.left <= corner.x + 3 && box.right >= corner.x - 3 && box.bottom <= corner.y + 3 &&
                box.top >= corner.y - 3)
        << turn;
    const auto inPageSpace = [](LROptions* options) { LROptionsSetBool(options, "UsePageMatrix", 0); };
    EXPECT_NEAR(Recognition(document.Page(0), inPageSpace).Boxes().at(0).left, 100, 1) << turn;
  }
}

TEST(LayoutRecognition, ReadsOnlyTheSelection) {
  Document document({Line(72, 700, "above") + Line(72, 600, "inside") + Line(72, 500, "below")});
  const auto select = [](LROptions* options) { LROptionsSetRect(options, "Selection", {50, 590, 300, 620}); };
  EXPECT_EQ(Recognition(document.Page(0), select).Outline(), "P(inside)");

  // No whole line looks like this part of one.
  Document mixed({Text(72, 700, 3) + Line(268, 600, "inside", 10, "F2") + Line(301, 600, "a line of other text")});
  EXPECT_EQ(Recognition(mixed.Page(0), select).Outline(), "P(inside)");
}

}  // namespace
