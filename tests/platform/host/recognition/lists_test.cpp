// Which lines are items of a list, and what belongs to each.
#include "tests/platform/host/recognition/layout_page.h"

namespace {

using test::Document, test::ExpectInOrder, test::Line, test::Recognition, test::Text;

TEST(LayoutRecognition, TellsItemsOfListsFromOtherLines) {
  const std::string& text = test::kRunningText;
  const test::OutlineCase cases[] = {
      {"an item whose number leaves no room for a blank",
       Line(72, 700, "9. Ask for names") + Line(72, 688, "10.Plan the day") + Line(72, 676, "11.Write it down"),
       "L(LI(Lbl(9. ) LBody(P(Ask for names))) LI(LBody(P(10.Plan the day))) LI(LBody(P(11.Write it down))))"},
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
      {"an answer of two lines in a box",
       Text(72, 760, 4) + "66 660 330 56 re S\n" + Line(80, 700, "1. Which town?") + Line(80, 680, "A Sydney") +
           Line(150, 680, "B Perth") + Line(220, 680, "C the town that was built for that") +
           Line(80, 668, "between the two largest ones"),
       "P(" + text + ' ' + text + ' ' + text + ' ' + text +
           ") P(1. Which town?) L(LI(Lbl(A ) LBody(P(Sydney))) LI(Lbl(B ) LBody(P(Perth))) "
           "LI(Lbl(C ) LBody(P(the town that was built for that between the two largest ones))))"},
      {"a list with numbers, and one inside it",
       Text(72, 724, 2) + Line(72, 700, "1. one") + Line(84, 688, "- inner") + Line(84, 676, "- more") +
           Line(72, 664, "2. two"),
       "P(" + text + ' ' + text +
           ") L(LI(Lbl(1. ) LBody(P(one) L(LI(Lbl(- ) LBody(P(inner))) LI(Lbl(- ) LBody(P(more)))))) "
           "LI(Lbl(2. ) LBody(P(two))))"},
      {"a list whose numbers end in one place",
       Line(72, 700, "9. nine") + Line(66, 688, "10. ten") + Line(66, 676, "11. eleven"),
       "L(LI(Lbl(9. ) LBody(P(nine))) LI(Lbl(10. ) LBody(P(ten))) LI(Lbl(11. ) LBody(P(eleven))))"},
      {"a list with the same sign on two levels",
       Line(72, 700, "\267 one") + Line(84, 688, "\267 inner") + Line(84, 676, "\267 more") + Line(72, 664, "\267 two"),
       "L(LI(Lbl(\267 ) LBody(P(one) L(LI(Lbl(\267 ) LBody(P(inner))) LI(Lbl(\267 ) LBody(P(more)))))) "
       "LI(Lbl(\267 ) LBody(P(two))))"},
      {"a sign inside others that only its font knows",
       Line(72, 700, "\267 one") + Line(84, 688, "#", 10, "F6") + Line(96, 688, "inner") + Line(72, 676, "\267 two"),
       "L(LI(Lbl(\267 ) LBody(P(one) L(LI(Lbl(#) LBody(P(inner)))))) LI(Lbl(\267 ) LBody(P(two))))"},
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
      {"boxes to tick, drawn with a line or filled between two",
       Text(72, 724, 2) + "72 698 9 9 re S 73 683 7 7 re 72 682 9 9 re f*\n" + Line(86, 699, "Take a coat") +
           Line(86, 683, "Pay the fee"),
       "P(" + text + ' ' + text + ") L(LI(LBody(P(Take a coat))) LI(LBody(P(Pay the fee))))"},
      {"boxes to tick beside the answers to a question, below each other or side by side",
       "72 698 9 9 re S 72 682 9 9 re S 72 598 9 9 re S 132 598 9 9 re S 72 582 9 9 re S 132 582 9 9 re S\n" +
           Line(72, 714, "Which colour?") + Line(86, 699, "red") + Line(86, 683, "blue") + Line(86, 599, "round") +
           Line(146, 599, "new") + Line(86, 583, "flat") + Line(146, 583, "old"),
       "P(Which colour?) P(red) P(blue) P(round new) P(flat old)"},
      {"items whose numbers stand below the headings in the margin",
       Line(100, 712, "Teaching", 10, "F2") + Line(100, 690, "Teaching", 10, "F2") + Line(133, 676, "[1]") +
           Line(133, 664, "[2]") + Line(160, 676, "Geometry") + Line(160, 664, "Algebra"),
       "H1(Teaching) H1(Teaching) L(LI(Lbl([1]) LBody(P(Geometry))) LI(Lbl([2]) LBody(P(Algebra))))"},
      {"years of references",
       Text(72, 712, 1) + Line(82, 700, "\\(2008a\\) The mill.") + Text(72, 688, 1) +
           Line(82, 676, "\\(2008b\\) The quay."),
       "P(" + text + " (2008a) The mill.) P(" + text + " (2008b) The quay.)"},
      {"numbered lines of a program with bold words",
       Text(72, 740, 2) + Line(72, 700, "1: y = 1") + Line(72, 688, "2: while true", 10, "F2") +
           Line(72, 676, "3: y = 2"),
       "P(" + text + ' ' + text +
           ") L(LI(Lbl(1: ) LBody(P(y = 1))) LI(Lbl(2: ) LBody(P(while true))) LI(Lbl(3: ) LBody(P(y = 2))))"},
      {"items that are equally long",
       Line(90, 712, "\267 Room 11") + Line(90, 700, "\267 Room 12") + Line(90, 688, "\267 Room 13") + Text(72, 676, 2),
       "L(LI(Lbl(\267 ) LBody(P(Room 11))) LI(Lbl(\267 ) LBody(P(Room 12))) LI(Lbl(\267 ) LBody(P(Room 13)))) "
       "P(" +
           text + ' ' + text + ')'},
      {"items that go on in the next column",
       Text(72, 740, 3) + Line(90, 700, "\267 one") + Line(90, 688, "\267 two") + Line(250, 700, "\267 three") +
           Line(250, 688, "\267 four"),
       "P(" + text + ' ' + text + ' ' + text +
           ") L(LI(Lbl(\267 ) LBody(P(one))) LI(Lbl(\267 ) LBody(P(two))) LI(Lbl(\267 ) LBody(P(three))) "
           "LI(Lbl(\267 ) LBody(P(four))))"},
      {"long items with numbers that go on in the next column",
       Text(72, 724, 2) + Line(72, 700, "1. " + text) + Line(72, 688, "2. " + text) + Line(340, 724, "3. " + text),
       "P(" + text + ' ' + text + ") L(LI(Lbl(1. ) LBody(P(" + text + "))) LI(Lbl(2. ) LBody(P(" + text +
           "))) LI(Lbl(3. ) LBody(P(" + text + "))))"},
      {"days that follow each other", Line(72, 712, "9. Juni Rudern") + Line(72, 690, "10. Juni Schwimmen"),
       "P(9. Juni Rudern) P(10. Juni Schwimmen)"},
      {"days beside what happens",
       Line(77, 712, "4", 16) + Line(71, 700, "June") + Line(110, 712, "Boat race", 10, "F2") +
           Line(110, 700, "At the weir."),
       "P(4 June) H1(Boat race) P(At the weir.)"},
      {"items that end far before a picture beside the last ones",
       "q 80 0 0 60 270 630 cm /I Do Q\n" + Text(72, 736, 2) + Line(72, 708, "- Herons") +
           Line(72, 692, "- The songs of gulls") + Line(72, 676, "- The songs of owls"),
       "P(" + text + ' ' + text +
           ") L(LI(Lbl(- ) LBody(P(Herons))) LI(Lbl(- ) LBody(P(The songs of gulls))) LI(Lbl(- ) "
           "LBody(P(The songs of owls)))) Figure(Figure(picture))"},
  };
  test::ExpectOutlines(cases);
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

}  // namespace
