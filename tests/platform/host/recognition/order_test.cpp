// In which order texts are heard that a layout program painted whenever they were made.
#include "tests/platform/host/recognition/layout_page.h"

namespace test {

namespace {

// Builds the dictionary of a form field. The rectangle is given by two opposite corners, so the
// width of 200 and the height are added to x and y: Field(60, 678) reaches to 260 and 696.
std::string Field(int x, int y, int height = 18) {
  return "<< /Subtype /Widget /Rect [" + std::to_string(x) + ' ' + std::to_string(y) + ' ' + std::to_string(x + 200) +
         ' ' + std::to_string(y + height) + "] >>";
}

// The labels come in three rows of two, each 4 above the top of its field. One label after the
// other is held back and painted last, and the outline has to be the same each time.
TEST(Order, ReadsFormsRowByRowWhicheverLabelWasPaintedLast) {
  const std::vector<std::string> labels = {Line(60, 700, "First name"), Line(320, 700, "Surname"),
                                           Line(60, 660, "Street"),     Line(320, 660, "Postcode"),
                                           Line(60, 620, "Telephone"),  Line(320, 620, "Occupation")};
  // The order of the fields stays fixed, so the painting order of the labels is the one thing that
  // changes between the passes.
  const std::string fields = "/Annots [" + Field(60, 678) + Field(320, 678) + Field(60, 638) + Field(320, 638) +
                             Field(60, 598) + Field(320, 598) + "]";
  for (size_t late = 0; late < labels.size(); ++late) {
    std::string content;
    for (size_t i = 0; i < labels.size(); ++i)
      if (i != late) content += labels[i];
    // The label that was left out in the loop is added here. In the last pass this gives the plain
    // order, which serves as the case without any disorder.
    Document document({content + labels[late]}, fields);
    ExpectInOrder(Recognition(document.Page(0)).Outline(),
                  {"First name", "Surname", "Street", "Postcode", "Telephone", "Occupation"});
  }
}

// The headings start at x 200, above the right part of fields that reach from 60 to 260, and a
// mere 12 above the next label. The upper heading is painted behind everything else, yet it has to
// come before the label at 688.
TEST(Order, ReadsAHeadingWhereItTouchesTheLabelsOfItsFieldsThoughItWasPaintedLast) {
  Document document(
      {Line(60, 688, "Name") + Line(60, 664, "Address") + Line(200, 640, "The household", 10, "F2") +
       Line(60, 628, "Employer") + Line(60, 604, "Telephone") + Line(200, 700, "The person", 10, "F2")},
      "/Annots [" + Field(60, 674, 10) + Field(60, 650, 10) + Field(60, 614, 10) + Field(60, 590, 10) + "]");
  ExpectInOrder(Recognition(document.Page(0)).Outline(),
                {"The person", "Name", "Address", "The household", "Employer", "Telephone"});
}

TEST(Order, ReadsATableRightBehindItsNameThoughAPictureBesideBothWasPaintedBetween) {
  std::string table;
  // Each row consists of two cells of 140 by 20, with the text 6 above their lower edge. The four
  // rows fill the heights from 620 down to 540, right below the name of the table at 630.
  for (int row = 0; row < 4; ++row) {
    const std::string y = std::to_string(600 - 20 * row);
    table += "60 " + y + " 140 20 re S 200 " + y + " 140 20 re S\n" + Line(64, 606 - 20 * row, "Day") +
             Line(204, 606 - 20 * row, "Ann");
  }
  // The picture covers the heights from 570 to 650 and so stands beside both the name and the
  // upper rows. It is painted between them but must not part them, and its own caption has to
  // follow it.
  Document document({Text(60, 700, 3) + Line(60, 630, "Table 1: Who writes when") +
                     "q 100 0 0 80 400 570 cm /I Do Q\n" + Line(400, 556, "Figure 3: The bridge") + table +
                     Text(60, 500, 2)});
  ExpectInOrder(Recognition(document.Page(0)).Outline(), {"Table 1", "Ann", "picture", "Figure 3"});
}

TEST(Order, ReadsStoriesWithTheirHeadingsWhicheverWasPaintedFirst) {
  // A story reaches from its heading at y down to y - 56. With starts at 700 and 600 there is a
  // gap of 44 between two stories of a column, much wider than the steps within one.
  const auto story = [](int x, int y, const std::string& name) {
    return Line(x, y, name, 16, "F2") + Line(x, y - 20, "The " + name + " of the valley came back late in") +
           Line(x, y - 32, "the year, when nobody expected them, and") +
           Line(x, y - 44, "stayed until the river was frozen, which") +
           Line(x, y - 56, "is why they were counted only once.");
  };
  const std::string title = Line(60, 760, "The birds of this year", 24, "F2");
  const std::string herons = story(60, 700, "Herons");
  const std::string gulls = story(60, 600, "Gulls");
  const std::string terns = story(330, 700, "Terns");
  const std::string rooks = story(330, 600, "Rooks");
  // Three painting orders lead to one reading order: the title, then the left column from top to
  // bottom, then the right one. The first order even starts with the story that is to be read
  // last.
  for (const std::string& content : {rooks + title + gulls + herons + terns, terns + rooks + herons + gulls + title,
                                     title + gulls + rooks + terns + herons}) {
    Document document({content});
    ExpectInOrder(Recognition(document.Page(0)).Outline(), {"The birds", "Herons", "Gulls", "Terns", "Rooks"});
  }
}

TEST(Order, ReadsTheTitleFirstThatWasPaintedBehindAStoryInAFrame) {
  // The frame begins 8 left of the text and is 166 wide, so for x 50 it covers 42 to 208. The next
  // one starts at 222, which leaves 14 between them.
  const auto story = [](int x, const std::string& name) {
    std::string content = std::to_string(x - 8) + " 380 166 340 re S " + Line(x, 700, name, 14, "F2");
    // The loop runs for 680, 632, 584 and 536, four lines each time, and the text ends at 500. The
    // frame goes on down to 380.
    for (int y = 680; y > 500; y -= 48)
      content += Line(x, y, "The " + name + " came back late in") + Line(x, y - 12, "the year, when nobody") +
                 Line(x, y - 24, "expected them, and stayed") + Line(x, y - 36, "until the river was frozen.");
    return content;
  };
  const std::string title = Line(191, 760, "The birds of this year", 24, "F2");
  // The line at the foot is painted first and the title between two stories. Both have to be
  // moved, one to the end and the other to the front, while the stories keep their order.
  Document document(
      {Line(264, 43, "Boat Club 1") + story(50, "Herons") + title + story(230, "Gulls") + story(410, "Terns")});
  ExpectInOrder(Recognition(document.Page(0)).Outline(), {"The birds", "Herons", "Gulls", "Terns", "Boat Club"});
}

TEST(Order, ReadsABoxBesideTheOnlyColumnWhereItStandsThoughItWasPaintedFirst) {
  // The box spans 640 to 700, the same heights as the first story. Its place is therefore behind
  // that story and before the next heading at 600, not at the front where it was painted.
  std::string content = "386 640 170 60 re S " + Line(396, 680, "Plant sale", 12, "F2") +
                        Line(396, 660, "Bring a bag.") + Line(60, 760, "The birds of this year", 24, "F2");
  int y = 700;
  for (const std::string name : {"Herons", "Gulls", "Terns"}) {
    content += Line(60, y, name, 14, "F2") + Line(60, y - 20, "The " + name + " of the valley came back late in") +
               Line(60, y - 32, "the year, when nobody expected them, and") +
               Line(60, y - 44, "stayed until the river was frozen, which") +
               Line(60, y - 56, "is why they were counted only once.");
    // Each story takes 100, so the headings stand at 700, 600 and 500, and the box is level with
    // the first one alone.
    y -= 100;
  }
  Document document({content});
  ExpectInOrder(Recognition(document.Page(0)).Outline(), {"The birds", "Herons", "Plant sale", "Gulls", "Terns"});
}

TEST(Order, ReadsABoxThatWasPaintedLastBeforeTheFootOfThePage) {
  const auto column = [](int x, const std::string& name) {
    std::string content = Line(x, 700, name, 14, "F2");
    // Six rounds from 680 to 440 give 24 lines, the last of them at 404. That is just above the
    // box, whose top edge is at 380.
    for (int y = 680; y > 400; y -= 48)
      content += Line(x, y, "The " + name + " came back late in") + Line(x, y - 12, "the year, when nobody") +
                 Line(x, y - 24, "expected them, and stayed") + Line(x, y - 36, "until the river was frozen.");
    return content;
  };
  // The box is 320 wide and lies below the first two columns, across the gap between them. It
  // belongs to neither, so it has to wait until all three columns have been read.
  const std::string box = "46 330 320 50 re S " + Line(56, 360, "Plant sale", 12, "F2") + Line(56, 342, "Bring a bag.");
  // These lines belong to the first column but stand below the box, which keeps the box from
  // simply being the lowest thing above the foot.
  const std::string below = Line(50, 310, "Some of them stay for") + Line(50, 298, "the whole of the winter.");
  // The foot at 43 is painted before the box. Going by the painting alone would put the box at the
  // very end.
  Document document({Line(191, 760, "The birds of this year", 24, "F2") + column(50, "Herons") + below +
                     column(230, "Gulls") + column(410, "Terns") + Line(264, 43, "Boat Club 1") + box});
  ExpectInOrder(Recognition(document.Page(0)).Outline(), {"Herons", "Gulls", "Terns", "Plant sale", "Boat Club"});
}

// Labels in a drawing form no lines or columns. Sorted from the top they would begin with the one
// at 621, and from the left with the one at 129. Neither makes sense of them, so the painting
// order has to be kept.
TEST(Order, ReadsTheLabelsOfADrawingAsTheyWerePainted) {
  Document document({Line(188, 595, "plus") + Line(220, 554, "silver nitrate") + Line(220, 539, "in water") +
                     Line(129, 555, "salt") + Line(346, 597, "gives") + Line(374, 621, "silver chloride") +
                     Line(374, 606, "as a powder")});
  ExpectInOrder(Recognition(document.Page(0)).Outline(), {"plus", "silver nitrate", "salt", "gives", "chloride"});
}

TEST(Order, ReadsNamesInTheMarginBeforeTheTextThatWasPaintedFirst) {
  std::string content;
  int y = 700;
  for (const std::string name : {"herons", "gulls", "terns"}) {
    // The name has the same baseline as the first line of its text, but it is painted after all
    // three lines. It has to be moved ahead of them, and not merely ahead of the lines below the
    // first.
    content += Line(170, y, "The " + name + " of the valley came back late in the year, when") +
               Line(170, y - 12, "nobody expected them, and stayed until the river was") +
               Line(170, y - 24, "frozen, which is why they were counted only once.") + Line(60, y, "find_" + name);
    y -= 60;
  }
  Document document({content});
  ExpectInOrder(Recognition(document.Page(0)).Outline(),
                {"find_herons", "The herons", "find_gulls", "The gulls", "find_terns", "The terns"});
}

// The four lines are painted at heights 560, 620, 500 and 740. They are too scattered to form
// columns, and the expected order simply follows the heights downwards.
TEST(Order, ReadsALetterheadFromTheTopWhateverWasPaintedFirst) {
  Document document({Line(450, 560, "12 May 2026") + Line(60, 620, "Ann Hill") + Line(60, 500, "Your order") +
                     Line(250, 740, "Mill and Son")});
  ExpectInOrder(Recognition(document.Page(0)).Outline(), {"Mill and Son", "Ann Hill", "12 May", "Your order"});
}

TEST(Order, ReadsWhatWasPaintedTooEarlyOrTooLateWhereItStands) {
  const std::string& text = test::kRunningText;
  // The rows mix up the painting in different ways, and the place on the page has to settle the
  // order. A box beside a paragraph waits for the end of it: in the second row the box at 686
  // comes after the line at 664. Terms and values painted column by column are read in pairs. In
  // the last row the answers stand 3 lower than their questions, at 727 and 707 against 730 and
  // 710, and still count as being in the same row.
  const test::OutlineCase cases[] = {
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
  };
  test::ExpectOutlines(cases);
}

TEST(Order, ReadsWhatALayerHidesWhereItStandsUnlessItLiesOnOtherText) {
  // The words between BDC and EMC belong to a layer. They have the height of the first line and
  // are painted between the two lines of the paragraph, so x alone decides whether they lie on its
  // words or beside them.
  const auto read = [](int x, const std::string& hidden) {
    Document document({Line(72, 700, "The birds sing") + "/OC /L BDC " + Line(x, 700, hidden) + "EMC " +
                       Line(72, 688, "all day long.")});
    return Recognition(document.Page(0)).Outline();
  };
  // At 72 the hidden words start exactly where the visible line does. Reading them in between
  // would garble the sentence, so they follow as a paragraph of their own.
  EXPECT_EQ(read(72, "Les oiseaux chantent"), "P(The birds sing all day long.) P(Les oiseaux chantent)");
  // At 140 they stand to the right of the visible words and fit into the line, so the sentence is
  // read with them in it.
  EXPECT_EQ(read(140, "and fly"), "P(The birds sing and fly all day long.)");
}

TEST(Order, ReadsCardsWhereTheyStandThoughBrowsersPaintThemLast) {
  const auto card = [](int x, int y, const std::string& name) {
    return Line(x, y, name, 12, "F2") + Line(x, y - 14, "has a garden full of flowers.");
  };
  // The line at 500 is painted before the cards but stands below them, so it has to come last. The
  // small word at 672 is painted behind everything and belongs right above the first card. The
  // cards themselves are read row by row, first the two at 660 and then the two at 600.
  Document document({Line(72, 700, "Three of them are open.") + Line(72, 500, "Take the bus to the river.") +
                     card(72, 660, "Rome") + card(300, 660, "Oslo") + card(72, 600, "Bern") + card(300, 600, "Kiev") +
                     Line(110, 672, "New", 8)});
  ExpectInOrder(Recognition(document.Page(0)).Outline(), {"open", "New", "Rome", "Oslo", "Bern", "Kiev", "river"});
}

TEST(Order, ReadsTicketsWholeThatArePaintedFromTheRightWithTheirPicturesFirst) {
  std::string content;
  // The tickets are painted from right to left and counted in that order, so the one at x 450 is
  // the first. The expected outline keeps this order and does not sort the tickets by x.
  for (const int x : {450, 250, 50}) {
    const std::string name = x == 450 ? "one" : x == 250 ? "two" : "three";
    // Each ticket starts with its picture at the bottom, from 500 to 540, and its number stands 40
    // further right than the rest. Neither may tear it apart, although the lines of all three
    // tickets share their heights.
    content += "q 60 0 0 40 " + std::to_string(x) + " 500 cm /I Do Q\n" + Line(x + 40, 700, "No. " + name, 14) +
               Line(x, 670, "Seat " + name, 12) + Line(x, 650, "Row " + name);
  }
  Document document({content});
  ExpectInOrder(Recognition(document.Page(0)).Outline(),
                {"No. one", "Seat one", "Row one", "No. two", "Seat two", "Row two", "No. three", "Seat three"});
}

TEST(Order, ReadsTheAddressesOfALetterBeforeItsSubject) {
  // The baselines of this block, 736 to 700, fall between those of the block on the left, 745 to
  // 709. Reading by height would change sides with every line.
  const std::string addressee =
      Line(330, 736, "Ms Helen Gardner-Whitfield") + Line(330, 724, "Harwick Allotment Society") +
      Line(330, 712, "14 Lime Street, back entrance") + Line(330, 700, "Harwick upon Marsh HK2 7QT");
  // The addressee is painted first, but the block on the left begins higher and is read first as a
  // whole. The date at 664 follows on the right before the subject at 650.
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

TEST(Order, ReadsATitleAndItsColumnsBeforeABoxThatWasPaintedFirst) {
  const auto box = [](int y) { return Line(320, y, "Dates", 13, "F2") + Line(320, y - 13, "Sat 14 March: walk"); };
  const std::string title = Line(50, 700, "The Rambler", 35, "F2") + Line(50, 655, "Lost and found", 18, "F2");
  const std::string columns = Text(50, 640, 30) + Line(320, 600, "A word of thanks", 14, "F2") + Text(320, 585, 25);
  // Both pages paint the box before the title. On the first page it stands at 650, above the
  // heading at 600 in the right column. On the second it stands at 235, below the heading at 590.
  Document document({box(650) + title + Line(450, 700, "No. 14, spring 2026") + columns,
                     box(235) + title + Line(50, 170, "The last line") +
                         Line(320, 665, "The herons stay until autumn.") +
                         Line(320, 590, "A word of thanks", 13, "F2")});
  ExpectInOrder(Recognition(document.Page(0)).Outline(), {"Rambler", "Lost", "Dates", "walk", "thanks"});
  // The line at 170 is the lowest of the page but is in the left column, so it comes before
  // anything on the right. The box then closes the right column.
  ExpectInOrder(Recognition(document.Page(1)).Outline(), {"Rambler", "Lost", "last line", "herons", "thanks", "Dates"});
}

TEST(Order, ReadsTheLineAboveATitleBehindTheLetterheadBesideIt) {
  // The line above the title shares the height of 680 with the last line of the letterhead. It
  // must not be drawn into it, as it leads up to the title at 650.
  Document document({Line(400, 740, "Department of Birds", 10, "F2") + Line(400, 710, "Ann Hill", 8) +
                     Line(400, 680, "ann@example.org", 8) + Line(72, 680, "Course of the summer") +
                     Line(72, 650, "Herons and gulls", 18) + Text(72, 620, 3)});
  ExpectInOrder(Recognition(document.Page(0)).Outline(), {"Department", "Ann Hill", "Course", "Herons", "running"});
}

TEST(Order, ReadsABannerBehindTheTextThatItHides) {
  // The filled bar covers the heights from 684 to 696 and with them the middle line at 688. A
  // smaller area and a white word are painted on top of it, and the link has the outline of the
  // whole bar.
  Document document({Line(72, 700, "The birds sing") + Line(72, 688, "all day long,") + Line(72, 676, "and at night.") +
                     "0.5 g 60 684 400 12 re f 0.6 g 95 685 40 10 re f 1 g " + Line(100, 688, "Sing")},
                    "/Annots [<< /Type /Annot /Subtype /Link /Rect [60 684 460 696] >>]");
  // The hidden line still counts as text, or the sentence would lack its middle. The word on the
  // bar shares its baseline but has to stay out of the sentence and go into the link.
  EXPECT_EQ(Recognition(document.Page(0)).Outline(),
            "P(The birds sing all day long, and at night.) P(Link(annotation Sing))");
}

TEST(Order, ReadsAHeaderWithTheTitleBeforeTheLinkThatItHides) {
  // The white area from 750 to 794 hides the link text at 782, and the title is painted on it in
  // black. All of it comes behind the running text, which stands lower on the page.
  Document document({Line(72, 782, "Skip to content") + Text(72, 700, 3) + "1 g 60 750 400 44 re f 0 g " +
                     Line(72, 756, "Birds of the lake", 20)},
                    "/Annots [<< /Type /Annot /Subtype /Link /Rect [70 780 145 792] >>]");
  const std::string outline = Recognition(document.Page(0)).Outline();
  // The title is expected right before the text, with nothing in between, although the hidden link
  // is both higher up and painted first. The second check finds that link at the very end.
  EXPECT_TRUE(outline.starts_with("H1(Birds of the lake) P(running")) << outline;
  EXPECT_TRUE(outline.ends_with("P(Link(annotation Skip to content))")) << outline;
}

TEST(Order, ReadsNarrowRowsOnGroundsOfTheirOwnInOrder) {
  std::string rows;
  std::string hours;
  // Each ground is 5 high and the rows are 5 apart, so the grounds touch without a gap. The text
  // of a row has its baseline just 1 above the next ground, which is painted after it. It must not
  // be taken for hidden by that ground.
  for (int i = 0; i < 9; ++i) {
    const int y = 700 - 5 * i;
    const std::string hour = "1" + std::to_string(i) + ":00";
    rows += "0.9 g 60 " + std::to_string(y) + " 300 5 re f 0 g " + Line(72, y + 1, hour, 5);
    // The blank goes in front of all but the first entry, which gives the nine times from 10:00 to
    // 18:00 as one joined paragraph.
    hours += (i > 0 ? " " : "") + hour;
  }
  EXPECT_EQ(Recognition(Document({rows}).Page(0)).Outline(), "P(" + hours + ")");
}

TEST(Order, ReadsAnAddressInOneGoThoughWhatStandsBesideItWasPaintedByTurns) {
  // The address stands at 700, 688 and 676, and the lines on the right at 684 and 672. They are
  // painted by turns from the second line on, so the painting has to be overruled to keep the
  // address whole.
  Document document({Line(60, 700, "Alan Whitlock") + Line(60, 688, "Chapel Street 31") +
                     Line(350, 684, "Customer number: 770") + Line(60, 676, "Tanfield TF1 9RT") +
                     Line(350, 672, "Bill of 2 April") + Text(60, 600, 4)});
  ExpectInOrder(Recognition(document.Page(0)).Outline(), {"Whitlock", "Chapel", "Tanfield", "770", "April"});
}

TEST(Order, ReadsAnAddressInAListOfFactsBehindItsName) {
  // The name stands at 694, halfway between the two lines of its value at 700 and 688. The value
  // thus begins higher than its name, and the name must be read first all the same. The other two
  // facts share one baseline with their names.
  Document document({Line(60, 694, "Address") + Line(160, 700, "Chapel Street 31") +
                     Line(160, 688, "Tanfield TF1 9RT") + Line(60, 668, "Telephone") + Line(160, 668, "01539 555 019") +
                     Line(60, 648, "Open") + Line(160, 648, "Monday to Friday") + Text(60, 600, 4)});
  ExpectInOrder(Recognition(document.Page(0)).Outline(),
                {"Address", "Chapel", "Tanfield", "Telephone", "01539", "Open", "Monday"});
}

}  // namespace

}  // namespace test
