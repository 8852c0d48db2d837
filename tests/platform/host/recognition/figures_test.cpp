// What is drawn never swallows what is written, and a drawing keeps its labels.
#include <gtest/gtest.h>

#include <array>

#include "tests/platform/host/recognition/layout_page.h"

namespace test {

namespace {

/// Filled, from its lower left corner.
std::string Circle(int x, int y, int size) {
  // A point is given as a share of the box around the circle, from 0 to 1 across and up, and comes
  // back as two PDF operands with a blank behind them. That blank lets points and operators be
  // strung together with no separator. Circle(92, 662, 4) begins at point(0, .5), which is 92 + 0
  // across and 662 + 2 up.
  const auto point = [&](double across, double up) {
    // The shares are doubles, so std::to_string writes six decimals, as in 664.000000. It never
    // writes an exponent, which a PDF number may not have.
    return std::to_string(x + across * size) + ' ' + std::to_string(y + up * size) + ' ';
  };
  // Four Bezier curves run clockwise from the left edge over the top, the right and the bottom
  // back to the start. Their control points lie .28 of the size from the ends, .56 of the radius,
  // close to the .5523 that is commonly used for a quarter circle. The whole is one path with one
  // fill. Black is set again at the end, or the words written after it would be grey.
  return "0.8 g " + point(0, .5) + "m " + point(0, .78) + point(.22, 1) + point(.5, 1) + "c " + point(.78, 1) +
         point(1, .78) + point(1, .5) + "c " + point(1, .22) + point(.78, 0) + point(.5, 0) + "c " + point(.22, 0) +
         point(0, .22) + point(0, .5) + "c f 0 g\n";
}

/// Black and white, in rows.
std::string Squares(int x, int y, int rows) {
  // All squares are gathered in one path and filled once, so that the whole code counts as one
  // painted thing: the outlines expect a single "picture" for it, not one for each square.
  std::string path;
  // Cells are numbered from the lower left, row by row upwards. The squares of 0 to 6 leave 0, 1,
  // 4, 2, 2, 4 and 1 when divided by 7, so the cells whose number leaves 2 or 5 stay white. With
  // 15 rows, the number grows by 15 from one row to the next, one more than twice 7, so the gaps
  // shift by one cell per row. The pattern looks mixed, yet is the same in every run.
  for (int i = 0; i < rows * rows; ++i)
    if (i * i % 7 < 3)
      path += std::to_string(x + 4 * (i % rows)) + ' ' + std::to_string(y + 4 * (i / rows)) + " 4 4 re ";
  // No colour is set here: the squares take whatever fill colour the content before them has left.
  return path + "f\n";
}

/// Each from its lower left corner, across and up.
std::string Boxes(const std::vector<std::array<int, 4>>& boxes) {
  // The colour is set once and all boxes share one path and one fill. That matters for the
  // expected outlines: three bars from one call are one "picture", while the case with bars in two
  // colours paints four times and expects four.
  std::string path = "0.3 0.5 0.8 rg ";
  for (const auto& box : boxes) {
    // The four numbers go out in the order that the operator "re" takes them: x, y, width, height.
    // {100, 500, 30, 60} becomes "100 500 30 60 re", a bar from 100 to 130 whose top is at 560.
    for (const int measure : box) path += std::to_string(measure) + ' ';
    path += "re ";
  }
  // Black is set again for the text that callers append.
  return path + "f 0 g\n";
}

/// Level lines from 100 to 300, the lowest one at `y`.
std::string Lines(int y, int count, int apart) {
  std::string path;
  // Each line is stroked by itself, unlike the boxes above, so each counts by itself. The two
  // staves of five lines and the upright line that joins them give eleven times "picture" in their
  // outline. Lines(500, 6, 20) draws at 500, 520 and so on up to 600.
  for (int i = 0; i < count; ++i)
    path += "100 " + std::to_string(y + apart * i) + " m 300 " + std::to_string(y + apart * i) + " l S\n";
  return path;
}

}  // namespace

// The pieces that several cases share, or that need a loop, are built first; the table of cases
// then puts them together with the outline they should give. A change to a shared piece touches
// all cases that use it, so look those up before moving anything.
TEST(Figures, LeaveTheTextBesideAndOnThem) {
  // A frame from 72 to 372 across and from 500 to 600 up. Around list items it must leave no trace
  // in the outline, and around the face only one picture may remain for both.
  const std::string card = "72 500 300 100 re S\n";
  // A small filled triangle, left of the words at 120 or above the name at 540, depending on the
  // case.
  const std::string face = "80 560 m 95 590 l 110 560 l 80 560 l f\n";
  // Marks and numbers for the axes that cross at 175 500, in the case "axes that cross between
  // their numbers". Zero is left out, since the upright axis runs through its place.
  std::string ticks;
  for (const int value : {-2, -1, 1, 2}) {
    // One unit is 30 wide, so -2 stands at 115 and 2 at 235. The mark reaches from 498 to 502,
    // across the level axis at 500.
    const std::string place = std::to_string(175 + 30 * value);
    // The number is moved left to stand about centred under its mark: by 6 if it has a minus sign,
    // by 3 if it is one digit. So -2 begins at 109 and 2 at 232.
    ticks += place + " 498 m " + place + " 502 l S\n" +
             Line(175 + 30 * value - (value < 0 ? 6 : 3), 485, std::to_string(value));
  }
  // Marks and small numbers below the plot with the large label. They are kept apart from its
  // curve and its other labels because the case writes them in between, so that the order of
  // painting is not the order of reading.
  std::string plot;
  for (int i = 0; i < 4; ++i) {
    const std::string place = std::to_string(110 + 30 * i);
    // The marks stand on the axis at 110, 140, 170 and 200 and end at 503, above it. The numbers
    // are smaller than other text and begin one unit left of their mark.
    plot += place + " 500 m " + place + " 503 l S\n" + Line(109 + 30 * i, 494, std::to_string(i), 5);
  }
  // Rows of a name, a line and a value, as in a price list. Two cases use it with different words:
  // values that rise in equal steps, and the row numbers of a form. Both look a little like the
  // scale of a chart but must come out as tables.
  const auto leaders = [](const std::vector<std::pair<std::string, std::string>>& rows) {
    std::string content;
    for (int i = 0; i < std::ssize(rows); ++i) {
      // The first row stands at 560 and the others 15 lower each, so three rows stand at 560, 545
      // and 530.
      const int y = 560 - 15 * i;
      const std::string height = std::to_string(y + 2);
      // The line begins behind the name, at 76 plus 5 for each letter, which stands in for the
      // width of the text. "1 hour" has 6 letters, so its line starts at 106; "A whole day" has 11
      // and starts at 131. The line runs 2 above the baseline and stops at 296, 4 before the
      // value, so that it touches neither.
      content += Line(72, y, rows[i].first) + std::to_string(76 + 5 * rows[i].first.size()) + " " + height + " m 296 " +
                 height + " l S\n" + Line(300, y, rows[i].second);
    }
    return content;
  };
  // Each bar is as high as the number above it, and the number stands 5 above the top: 60 high
  // from 500 ends at 560, with "60" at 565. The names below are left to the cases, as some put a
  // list or a sentence there instead.
  const std::string bars = Boxes({{100, 500, 30, 60}, {150, 500, 30, 75}, {200, 500, 30, 40}}) + Line(110, 565, "60") +
                           Line(160, 580, "75") + Line(210, 545, "40");
  // The grey ground comes first, since what is painted later covers it. It reaches from 80 to 335
  // and so lies under the numbers on the left and the words on the right as well. Lines(500, 4,
  // 20) draws at 500, 520, 540 and 560; ground, four lines and the bars make the six pictures that
  // are expected.
  std::string scale = "0.9 g 80 488 255 86 re f 0 g\n" + Lines(500, 4, 20);
  // Labels sit 3 below the height of their line, so that the line meets the middle of the letters.
  // "0" begins at 92 and the numbers of two digits at 86, which makes all of them end at about the
  // same place.
  for (int i = 0; i < 4; ++i)
    scale += Line(i == 0 ? 92 : 86, 497 + 20 * i, std::to_string(10 * i)) +
             Line(304, 497 + 20 * i, std::array{"none", "some", "most", "all"}[i]);
  std::string grid;
  for (int i = 0; i < 4; ++i) {
    const std::string across = std::to_string(100 + 30 * i);
    const std::string up = std::to_string(500 + 30 * i);
    // Each round draws one upright and one level line, in two strokes: four rounds give eight
    // pictures, and the line that the case adds makes nine. The lines are 30 apart, from 100 to
    // 190 across and from 500 to 590 up.
    grid += across + " 500 m " + across + " 590 l S 100 " + up + " m 190 " + up + " l S\n" +
            Line(92 + 30 * i, 490, std::to_string(i));
    // For i = 0 the label on the left would fall on 92 490, where the one below has just been
    // written. It is skipped, so the corner holds one zero and the outline reads 0 1 1 2 2 3 3.
    if (i > 0) grid += Line(92, 490 + 30 * i, std::to_string(i));
  }
  // The outline that a block from Text is expected to give when its lines are read as one
  // paragraph. The argument must be the same count of lines that was given to Text: the case with
  // Text(72, 600, 5) expects paragraph(5).
  const auto paragraph = [](int lines) {
    std::string text = "running text that fills the whole line of its column";
    // The first line is there already, so the loop starts at 1. The blank in front of each further
    // line stands for the line break.
    for (int i = 1; i < lines; ++i) text += " running text that fills the whole line of its column";
    return "P(" + text + ')';
  };
  // For the text that a picture interrupts: three lines above it and the end of the sentence below
  // it must become one paragraph, with the picture after it.
  std::string sentence = paragraph(3);
  // The last character is the closing bracket, so inserting before it keeps the new words inside
  // the P. Plain appending would put them behind it.
  sentence.insert(sentence.size() - 1, " and ends here.");
  // The two steps without their numbers or bullets, which each case adds at about 90. The photo
  // reaches from 72 to 232 across and from 540 to 640 up, so its top is 8 below the baseline of
  // the last step. It begins further left than the steps and yet must not be taken into their
  // list.
  const std::string kitchen = Line(108, 660, "Choose a course.") + Line(108, 648, "Fill in the card.") +
                              "q 160 0 0 100 72 540 cm /I Do Q\n" + Line(72, 526, "Figure 1: The kitchen") +
                              Text(72, 480, 2);
  // What kitchen gives after the steps themselves. The outline of the steps differs from case to
  // case and so is written there.
  const std::string captioned = "Figure(Figure(picture)) Caption(Figure 1: The kitchen) " + paragraph(2);
  // The middle of a path only: callers put "88 400 m" before it and then either close the shape
  // and fill it as a big letter, or stroke it as a curve. Without a starting point in front, these
  // lines would be no valid path.
  std::string zigzag;
  // Odd steps go up to 500 and even ones down to 400, each 14 to the right: 102 500, 116 400 and
  // so on to 284 400. The last is even, so the path ends at the height where it began.
  for (int i = 1; i <= 14; ++i) zigzag += std::to_string(88 + 14 * i) + (i % 2 == 0 ? " 400 l " : " 500 l ");
  // A ruled table on its own, over which the case lays large grey letters. They must not appear in
  // the outline nor upset the rows.
  std::string stock;
  // Cells are numbered through all rows, 4 * row + column, so that one in a wrong place can be
  // told from the outline: row 1, column 2 is "cell 6". The first row stands at 580 and says
  // "Head", the others at 550 and 520.
  for (int row = 0; row < 3; ++row)
    for (int column = 0; column < 4; ++column)
      stock +=
          Line(72 + 80 * column, 580 - 30 * row, (row == 0 ? "Head " : "cell ") + std::to_string(4 * row + column));
  // Four lines enclose three rows. They lie at 510, 540, 570 and 600, so the baseline of each row
  // is 10 above the line below it. They begin 4 before the first column.
  for (int i = 0; i < 4; ++i) {
    const std::string y = std::to_string(510 + 30 * i);
    stock += "68 " + y + " m 388 " + y + " l S\n";
  }
  // The matrix halves all sizes and moves the origin to 296 496. As Circle takes whole numbers
  // only, this is how the circles shrink by one unit at a time on the page.
  std::string corner = "q 0.5 0 0 0.5 296 496 cm\n";
  // Each circle starts one further in and is two smaller, so that all have their centre at 8 8. On
  // the page that is 300 500, the lower right corner of the box, and the widths go from 8 down to
  // 1.
  for (int i = 0; i < 8; ++i) corner += Circle(i, i, 16 - 2 * i);
  // Restores the matrix, without which the line and the words that follow would be halved and
  // moved as well.
  corner += "Q\n";
  // The rows fill the members by position, and the loop below unpacks them by position too, so the
  // order of the three must stay the same in all places.
  const struct {
    // Shown when the case fails, to tell which one it was.
    const char* what;
    // PDF operators for the page, put below a paragraph that the loop writes first. Later parts
    // are painted over earlier ones.
    std::string content;
    // Leaves out that first paragraph. Where a drawing is kept, "picture" often stands for one
    // painting operation, and the words that belong to it follow within the same Figure; words
    // that do not belong stand in a P, a list or a table of their own.
    std::string outline;
  } cases[] = {
      {"items of a list right above a picture that is wider and has a caption",
       Text(72, 700, 2) + Line(90, 660, "1.") + Line(90, 648, "2.") + kitchen,
       paragraph(2) + " L(LI(Lbl(1.) LBody(P(Choose a course.))) LI(Lbl(2.) LBody(P(Fill in the card.)))) " +
           captioned},
      {"the same with bullets that are drawn", Text(72, 700, 2) + Circle(92, 662, 4) + Circle(92, 650, 4) + kitchen,
       paragraph(2) + " L(LI(LBody(P(Choose a course.))) LI(LBody(P(Fill in the card.)))) " + captioned},
      {"a step right above the photo that shows it",
       Text(72, 700, 2) + Line(90, 644, "Choose a course.") + "q 160 0 0 100 72 540 cm /I Do Q\n" +
           Line(72, 526, "Figure 1: The kitchen") + Text(72, 480, 2),
       paragraph(2) + " P(Choose a course.) " + captioned},
      {"short lines between two photos, the lower one beside the text and with a caption",
       "q 160 0 0 60 90 640 cm /I Do Q\n" + Line(90, 620, "Jan Moor built it.") + Line(90, 598, "He lives next door.") +
           Line(90, 576, "Ask him for the key.") + Line(90, 554, "Mind the dog.") +
           "q 160 0 0 70 300 530 cm /I Do Q\n" + Line(300, 514, "Figure 1: The wheel"),
       "Figure(Figure(picture)) P(Jan Moor built it.) P(He lives next door.) P(Ask him for the key.) "
       "P(Mind the dog.) Figure(Figure(picture)) Caption(Figure 1: The wheel)"},
      {"items with a photo each, the last one with words beside and below that",
       Line(72, 690, "1.") + Line(90, 690, "Fill the pot.") + "q 90 0 0 60 90 620 cm /I Do Q\n" + Line(72, 600, "2.") +
           Line(90, 600, "Close the lid.") + "q 90 0 0 60 90 530 cm /I Do Q\n" + Line(200, 580, "Mind the steam.") +
           Line(120, 516, "The lid"),
       "L(LI(Lbl(1.) LBody(P(Fill the pot.) Figure(Figure(picture)))) LI(Lbl(2.) LBody(P(Close the lid.)))) "
       "Figure(Figure(picture)) P(Mind the steam.) P(The lid)"},
      {"a photo beside the items",
       Line(72, 690, "1.") + Line(90, 690, "Fill the pot.") + Line(72, 660, "2.") + Line(90, 660, "Close the lid.") +
           Line(72, 630, "3.") + Line(90, 630, "Wait.") + "q 90 0 0 60 300 640 cm /I Do Q\n",
       "L(LI(Lbl(1.) LBody(P(Fill the pot.))) LI(Lbl(2.) LBody(P(Close the lid.))) LI(Lbl(3.) LBody(P(Wait.)))) "
       "Figure(Figure(picture))"},
      {"a table that touches the photo below it",
       "72 640 160 40 re 72 660 m 232 660 l 152 640 m 152 680 l S\n" + Line(80, 666, "Name") + Line(160, 666, "Town") +
           Line(80, 646, "Ann") + Line(160, 646, "Kent") + "q 160 0 0 100 72 541 cm /I Do Q\n" +
           Line(72, 526, "Figure 1: The kitchen") + Text(72, 480, 2),
       "Table(TR(TH(Name) TH(Town)) TR(TD(Ann) TD(Kent))) Figure(Figure(picture picture)) Caption(Figure 1: The "
       "kitchen) " +
           paragraph(2)},
      {"nothing but bars",
       Text(72, 700, 2) + Boxes({{80, 560, 20, 60}, {110, 560, 20, 80}, {140, 560, 20, 40}}) +
           Line(72, 540, "Figure 1: How many came") + Text(72, 500, 2),
       paragraph(2) + " Figure(Figure(picture)) Caption(Figure 1: How many came) " + paragraph(2)},
      {"a face and what it says in one frame",
       card + face + Line(120, 580, "Ann wrote in May:") + Line(120, 560, "Oil the chain."),
       "Figure(Figure(picture)) P(Ann wrote in May:) P(Oil the chain.)"},
      {"a name below a face on one ground",
       "0.9 g 72 530 80 70 re f 0 g\n" + face + Line(80, 540, "Ann Hill") + Line(180, 580, "Oil the chain."),
       "Figure(Figure(picture)) P(Ann Hill) P(Oil the chain.)"},
      {"two pictures side by side, each above its name",
       "q 120 0 0 80 72 510 cm /I Do Q q 120 0 0 80 212 510 cm /I Do Q\n" + Line(72, 495, "The pot with a new lid") +
           Line(212, 495, "The pot without one"),
       "Figure(Figure(picture)) P(The pot with a new lid) Figure(Figure(picture)) P(The pot without one)"},
      {"a picture on the right, its name level with a line of the text",
       Text(72, 600, 5) + "q 90 0 0 40 330 570 cm /I Do Q\n" + Line(330, 552, "The new pot"),
       paragraph(5) + " Figure(Figure(picture)) P(The new pot)"},
      {"the same on the left and above the picture",
       Line(72, 588, "The new pot") + "q 90 0 0 40 72 540 cm /I Do Q\n" + Text(190, 588, 5),
       "P(The new pot) Figure(Figure(picture)) " + paragraph(5)},
      {"the same on the left",
       Text(190, 600, 4) + "q 90 0 0 40 72 570 cm /I Do Q\n" + Line(72, 552, "The new pot") +
           Line(190, 552, "It has a lid."),
       paragraph(4) + " Figure(Figure(picture)) P(The new pot) P(It has a lid.)"},
      {"a picture within a sentence, with a name in the same letters",
       Text(72, 700, 3) + "q 230 0 0 60 72 600 cm /I Do Q\n" + Line(150, 588, "The new pot") +
           Line(72, 564, "and ends here."),
       sentence + " Figure(Figure(picture)) P(The new pot)"},
      {"items with round dots in a frame",
       card + Circle(82, 572, 4) + Line(92, 570, "Month: 38") + Circle(82, 542, 4) + Line(92, 540, "Year: 400"),
       "L(LI(LBody(P(Month: 38))) LI(LBody(P(Year: 400))))"},
      {"badges in a row",
       Circle(72, 500, 80) + Line(85, 540, "Only 9 euros") + Circle(152, 500, 80) + Line(172, 540, "Until May"),
       "P(Only 9 euros Until May)"},
      {"a line around a word",
       "72 510 m 72 516 78 520 84 520 c 140 520 l 146 520 152 516 152 510 c 152 504 146 500 140 500 c 84 500 l 78 500 "
       "72 "
       "504 72 510 c S\n" +
           Line(90, 507, "Tickets"),
       "P(Tickets)"},
      {"a large letter on the lines that cross in a picture",
       "72 450 m 272 600 l 72 600 m 272 450 l S\n" + Line(140, 490, "A", 100), "Figure(Figure(picture A))"},
      {"a drawing whose parts a line joins",
       Circle(72, 500, 60) + Line(85, 527, "client") + Circle(232, 500, 60) + Line(245, 527, "server") +
           "132 530 m 232 530 l S\n",
       "Figure(Figure(picture client)) Figure(Figure(picture server))"},
      {"a wide ring around a sentence in two lines",
       "72 550 m 172 600 l 372 600 l 472 550 l 372 500 l 172 500 l 72 550 l S\n" +
           Line(180, 555, "Bring your bottles, boxes") + Line(180, 540, "and all your neighbours."),
       "P(Bring your bottles, boxes and all your neighbours.)"},
      {"boxes that an arrow joins",
       "72 500 80 40 re S 232 500 80 40 re S 152 520 m 226 520 l S 224 516 m 232 520 l 224 524 l f\n" +
           Line(80, 517, "Order") + Line(240, 517, "Pay"),
       "Figure(Figure(picture picture picture picture Order Pay))"},
      {"such boxes in a frame with their title, beside the program that draws them",
       "72 490 250 100 re S 82 500 80 40 re S 232 500 80 40 re S 162 520 m 226 520 l S 224 516 m 232 520 l 224 524 l "
       "f\n" +
           Line(90, 517, "Order") + Line(240, 517, "Pay") + Line(78, 578, "At the counter") +
           Line(335, 578, "draw order", 10, "F3") + Line(335, 566, "draw pay", 10, "F3"),
       "Figure(Figure(picture picture picture picture picture Order Pay At the counter)) P(draw order draw pay)"},
      {"what people say to each other, as an arrow from line to line",
       "72 490 270 100 re S 72 565 m 342 565 l S 162 490 m 162 590 l S 252 490 m 252 590 l S "
       "162 550 m 248 512 l S 252 510 m 245 517 l 248 512 l 243 509 l f\n" +
           Line(100, 572, "Ann") + Line(190, 572, "Tom") + Line(280, 572, "Eva") + Line(80, 540, "asks") +
           Line(210, 540, "Help!") + Line(270, 500, "comes"),
       "Figure(Figure(picture picture picture picture picture picture Ann Tom Eva asks Help! comes))"},
      {"such boxes above a table that reaches in between them",
       "72 600 80 40 re S 232 600 80 40 re S 152 620 m 226 620 l S 224 616 m 232 620 l 224 624 l f\n"
       "232 490 80 40 re S 272 600 m 272 536 l S 268 538 m 272 530 l 276 538 l f\n"
       "30 490 180 20 re S 30 510 180 20 re S 120 490 m 120 530 l S\n" +
           Line(80, 617, "Order") + Line(240, 617, "Pay") + Line(240, 507, "Send") + Line(36, 516, "Red") +
           Line(126, 516, "by hand") + Line(36, 496, "Blue") + Line(126, 496, "by machine"),
       "Figure(Figure(picture picture picture picture picture picture picture picture picture picture Order Pay Send)) "
       "Table(TR(TH(Red) TD(by hand)) TR(TH(Blue) TD(by machine)))"},
      {"a table with a blank column and blank rows",
       Lines(500, 6, 20) + "100 500 m 100 600 l 200 500 m 200 600 l 220 500 m 220 600 l 300 500 m 300 600 l S\n" +
           Line(104, 586, "Tea") + Line(224, 586, "2.10") + Line(104, 546, "Juice") + Line(224, 546, "3.00") +
           Line(104, 506, "Cake") + Line(224, 506, "3.80"),
       "Table(TR(TH(Tea) TD() TD(2.10)) TR(TH(Juice) TD() TD(3.00)) TR(TH(Cake) TD() TD(3.80)))"},
      {"a tree, whose lines lead from word to word",
       Line(140, 580, "Animals") + "155 576 m 100 540 l S 165 576 m 220 540 l S\n" + Line(90, 530, "Cats") +
           Line(210, 530, "Dogs"),
       "Figure(Figure(picture picture Animals Cats Dogs))"},
      {"a line from a drawing to a sentence in short lines",
       "100 540 m 150 580 l 200 540 l 100 540 l S 180 535 m 210 510 l S\n" + Line(172, 537, "A") +
           Line(212, 500, "Eight of them eat") + Line(212, 488, "neither beans nor") + Line(212, 476, "any nuts."),
       "Figure(Figure(picture picture A Eight of them eat neither beans nor any nuts.))"},
      {"a tree whose root has no name",
       "155 576 m 100 540 l S 155 577 m 220 540 l S\n" + Line(90, 530, "Cats") + Line(210, 530, "Dogs"),
       "Figure(Figure(picture picture Cats Dogs))"},
      {"a small tree with short, dashed, level and upright lines, in a line of text",
       Line(72, 560, "You get") + Line(140, 580, "Noun") + "149 576 m 139 562 l S 153 576 m 155 574 l S " +
           "157 572 m 159 570 l S 161 568 m 163 566 l S 139 549 m 139 535 l S 178 557 m 190 557 l S\n" +
           Line(130, 552, "Cat") + Line(160, 554, "Dog") + Line(128, 525, "Tom") + Line(129, 514, "cats") +
           Line(194, 554, "Rex") + Line(220, 560, "and this."),
       "P(You get and this.) Figure(Figure(picture picture picture picture picture picture Noun Cat Dog Tom cats "
       "Rex))"},
      {"a triangle with the names of its corners and the length of a side",
       "100 500 m 200 500 l 200 570 l 100 500 l S\n" + Line(86, 494, "A") + Line(204, 494, "B") + Line(204, 570, "C") +
           Line(135, 488, "4 cm"),
       "Figure(Figure(picture A B C 4 cm))"},
      {"a watermark across a photograph and the text beside it",
       "q 200 0 0 120 72 500 cm /I Do Q\n" + Line(72, 485, "Figure 1: A car in the park") + Text(300, 610, 9) +
           Line(300, 480, "And its end.") + "0.8 g BT /F2 90 Tf 0.7 0.7 -0.7 0.7 200 440 Tm (DRAFT) Tj ET 0 g\n",
       "Figure(Figure(picture)) Caption(Figure 1: A car in the park) " + paragraph(9) + " P(And its end.)"},
      {"a program below a drawing that reaches over its first line",
       "100 560 m 200 600 l 300 510 l S 100 560 m 140 520 l 300 510 l S\n" + Line(200, 520, "for all i:", 10, "F3") +
           Line(200, 508, "print i", 10, "F3") + Line(200, 496, "end", 10, "F3"),
       "Figure(Figure(picture picture)) P(for all i: print i end)"},
      {"a plot with a large label beside it, painted between those in it",
       "100 500 m 220 500 l S 100 500 m 130 580 170 420 220 560 c S\n" + plot + Line(110, 510, "(0,0)") +
           Line(222, 490, "(100,0)") + Line(180, 530, "(60,4)") + Line(236, 540, "Rates"),
       "Figure(Figure(picture picture picture picture picture picture 0 1 2 3 (0,0) (100,0) (60,4) Rates))"},
      {"a letter that was drawn across the text, as watermarks are",
       Text(72, 700, 4) +
           "0.8 g 140 650 m 150 720 l 160 650 l 170 720 l 180 650 l 190 720 l 200 650 l 210 720 l f 0 g\n",
       paragraph(4)},
      {"an emblem across the text, with the white of the paper in it",
       "0.8 g 140 640 m 150 720 l 160 650 l 170 720 l 180 650 l 190 720 l 200 640 l f\n"
       "1 g 150 645 m 170 655 l 190 645 l f 0.8 g 150 590 m 170 630 l 190 590 l f 0 g\n" +
           Text(72, 700, 4) + Line(160, 600, "Ann Hill"),
       paragraph(4) + " P(Ann Hill)"},
      {"scroll bars beside and below text with little signs",
       "0.9 g 60 500 11 200 re 60 488 400 12 re f 0.5 g 62 690 m 65.5 694 l 69 690 l f 0 g\n" + Text(90, 690, 8) +
           "q 10 0 0 10 76 690 cm /I Do Q\n",
       paragraph(8)},
      {"rays across the corner of the page, with a name and an address on them",
       "0 60 m 250 150 l S 0 100 m 250 0 l S 0 140 m 200 0 l S\n" + Line(60, 80, "Ann Hill") +
           Line(60, 68, "3 Mill Lane"),
       "Figure(Figure(picture picture picture)) P(Ann Hill) P(3 Mill Lane)"},
      {"such letters across a table, one of them with straight sides alone",
       stock +
           "0.8 g 80 440 m 95 610 l 110 440 l f 150 440 m 150 610 l 165 610 l 165 455 l 220 455 l 220 440 l f 0 g\n",
       "Table(TR(TH(Head 0) TH(Head 1) TH(Head 2) TH(Head 3)) TR(TH(cell 4) TD(cell 5) TD(cell 6) TD(cell 7)) "
       "TR(TH(cell 8) TD(cell 9) TD(cell 10) TD(cell 11)))"},
      {"a letter beside a narrow paragraph, some lines of which begin with a word as long as the way to it",
       Line(72, 600, "Tomorrow all of us go home,") + Line(72, 588, "as the rain goes on.") + "0.8 g 88 400 m " +
           zigzag + "340 620 l 350 400 l f 0 g\n",
       "P(Tomorrow all of us go home,) P(as the rain goes on.) Figure(Figure(picture))"},
      {"a box whose shadow is drawn as lines and, at its corner, as smaller and smaller circles",
       "0.8 g 72 530 228 20 re f 0.9 g 72 500 228 26 re f 0 g\n" + corner + "300 500 m 300 540 l S\n" +
           Line(80, 535, "Theorem") + Line(80, 510, "This is true."),
       "P(Theorem) P(This is true.)"},
      {"a curve with a long title and its source, on the white ground that stands on the caption",
       "1 g 72 360 300 240 re f 0 g 88 400 m " + zigzag + "S\n" + Line(80, 366, "Source: Ann Hill") +
           Line(80, 580, "How many herons were seen beside the lake in each year") +
           Line(80, 345, "Figure 1 (until 2 July)"),
       "Figure(Figure(picture picture How many herons were seen beside the lake in each year Source: Ann Hill)) "
       "Caption(Figure 1 (until 2 July))"},
      {"a sign with two counts below it",
       "100 500 m 140 500 l 120 540 l 100 500 l S\n" + Line(100, 488, "12") + Line(126, 488, "7"),
       "Figure(Figure(picture)) P(12 7)"},
      {"an arch with the names of its top and of a foot",
       "100 500 m 100 540 200 540 200 500 c S\n" + Line(147, 534, "T") + Line(90, 498, "A"),
       "Figure(Figure(picture T A))"},
      {"a pie with the names of its parts and their shares around it, each pair in a frame of its own",
       "0.5 g 200 500 m 200 560 l 235 560 260 535 260 500 c f 0 g 200 500 m 260 500 l 260 460 235 440 200 440 c 165 "
       "440 "
       "140 465 140 500 c 140 535 165 560 200 560 c f q 255 535 80 26 re W n " +
           Line(262, 550, "Coaches") + Line(272, 538, "25%") + "Q q 120 412 160 26 re W n " +
           Line(150, 428, "Riders on their own") + Line(190, 416, "75%") + "Q\n",
       "Figure(Figure(picture picture Coaches 25% Riders on their own 75%))"},
      {"axes with names alone",
       "100 520 m 220 520 l S 218 517 m 224 520 l 218 523 l f 120 500 m 120 580 l S 117 578 m 120 584 l 123 578 l f\n" +
           Line(228, 517, "x") + Line(118, 588, "y"),
       "Figure(Figure(picture picture picture picture x y))"},
      {"axes that cross between their numbers",
       "100 500 m 250 500 l S 175 440 m 175 560 l S 130 480 m 150 550 l 220 550 l S\n" + ticks,
       "Figure(Figure(picture picture picture picture picture picture picture -2 -1 1 2))"},
      {"lines that lead from names to prices in equal steps",
       leaders({{"1 hour", "5.00"}, {"2 hours", "7.50"}, {"A whole day", "10.00"}}),
       "Table(TR(TH(1 hour) TD(5.00)) TR(TH(2 hours) TD(7.50)) TR(TH(A whole day) TD(10.00)))"},
      {"lines that lead from names to the numbers of the rows in a form",
       leaders({{"Wages", "1"}, {"Interest", "2"}, {"Dividends", "3"}}),
       "Table(TR(TH(Wages) TD(1)) TR(TH(Interest) TD(2)) TR(TH(Dividends) TD(3)))"},
      {"lines with numbers at one end and words at the other, and bars on them",
       scale + Boxes({{120, 500, 30, 40}, {180, 500, 30, 55}, {240, 500, 30, 20}}),
       "Figure(Figure(picture picture picture picture picture picture 0 none 10 some 20 most 30 all))"},
      {"a grid with numbers in its corners, and a line with words in it", grid + "110 510 m 150 540 l 150 510 l S\n",
       "Figure(Figure(picture picture picture picture picture picture picture picture picture 0 1 1 2 2 3 3))"},
      {"bars with their numbers and names, in place of an axis",
       bars + Line(105, 488, "June") + Line(157, 488, "July") + Line(202, 488, "August"),
       "Figure(Figure(picture 60 75 40 June July August))"},
      {"bars that touch, each as high as the next",
       Boxes({{100, 500, 30, 60}, {130, 500, 30, 60}, {160, 500, 30, 40}, {190, 500, 30, 40}}) + Line(110, 565, "6") +
           Line(140, 565, "6") + Line(170, 545, "4") + Line(200, 545, "4"),
       "Figure(Figure(picture 6 6 4 4))"},
      {"bars in two colours, whose names stand far below them, one in two lines",
       Boxes({{100, 500, 30, 60}, {150, 500, 30, 75}}) + "0.9 0.5 0.2 rg 200 500 30 40 re f 0 g\n" +
           Line(110, 565, "60") + Line(160, 580, "75") + Line(210, 545, "40") + Boxes({{110, 450, 6, 6}}) +
           "0.9 0.5 0.2 rg 180 450 6 6 re f 0 g\n" + Line(120, 450, "Counted") + Line(190, 450, "Thought to") +
           Line(190, 438, "be likely"),
       "Figure(Figure(picture picture picture picture 60 75 40 Counted Thought to be likely))"},
      {"bars above a list with bullets of their colour",
       bars + Boxes({{100, 450, 5, 5}}) + Line(112, 450, "Bring a chair") + Boxes({{100, 435, 5, 5}}) +
           Line(112, 435, "Come early"),
       "Figure(Figure(picture 60 75 40)) L(LI(LBody(P(Bring a chair))) LI(LBody(P(Come early))))"},
      {"bars above a sentence behind a sign in their colour",
       bars + Boxes({{100, 450, 5, 5}}) + Line(112, 450, "In July most of us were away, and yet") +
           Line(112, 438, "more was sold than before."),
       "Figure(Figure(picture 60 75 40)) L(LI(LBody(P(In July most of us were away, and yet more was sold than "
       "before.))))"},
      {"such bars on both sides of zero",
       Boxes({{100, 540, 30, 40}, {150, 510, 30, 30}, {200, 540, 30, 20}}) + Line(110, 585, "40") +
           Line(158, 498, "-30") + Line(210, 565, "20"),
       "Figure(Figure(picture 40 -30 20))"},
      {"bars with their names only, on a line",
       Boxes({{100, 500, 30, 60}, {150, 500, 30, 75}, {200, 500, 30, 40}}) + "90 500 m 240 500 l S\n" +
           Line(105, 488, "June") + Line(157, 488, "July") + Line(202, 488, "August"),
       "Figure(Figure(picture June July August))"},
      {"lying ones with their names in front and their numbers behind them, which say all",
       Boxes({{150, 560, 60, 15}, {150, 535, 90, 15}, {150, 510, 30, 15}}) + Line(72, 564, "On foot") +
           Line(215, 564, "12 %") + Line(72, 539, "By bus") + Line(245, 539, "18 %") + Line(72, 514, "By train") +
           Line(185, 514, "6 %"),
       "P(On foot 12 %) P(By bus) P(18 %) P(By train 6 %)"},
      {"coloured boxes with words",
       Boxes({{72, 500, 80, 40}, {162, 500, 80, 70}, {252, 500, 80, 55}}) + Line(76, 525, "Give books") +
           Line(166, 525, "Read aloud") + Line(256, 525, "Mend chairs"),
       "P(Give books Read aloud Mend chairs)"},
      {"bars between the lines of a text that they belong to",
       Line(72, 590, "The roof is nearly done, and we wait for the last beams.") + Boxes({{72, 575, 180, 8}}) +
           Line(72, 560, "The windows are in place, all but those of the first floor.") + Boxes({{72, 545, 90, 8}}) +
           Line(72, 530, "The garden has not been begun: we look for some help.") + Boxes({{72, 515, 20, 8}}),
       "P(The roof is nearly done, and we wait for the last beams.) P(The windows are in place, all but those of "
       "the first floor.) P(The garden has not been begun: we look for some help.)"},
      {"cells that show their numbers by bars, too",
       Boxes({{150, 560, 120, 15}, {150, 545, 40, 15}, {150, 530, 80, 15}, {150, 515, 60, 15}}) +
           Line(72, 563, "Barley") + Line(255, 563, "60") + Line(275, 563, "Barn") + Line(72, 548, "Beans") +
           Line(255, 548, "20") + Line(275, 548, "Cellar") + Line(72, 533, "Oats") + Line(255, 533, "40") +
           Line(275, 533, "Barn") + Line(72, 518, "Rye") + Line(255, 518, "30") + Line(275, 518, "Attic"),
       "Table(TR(TH(Barley) TD(60) TD(Barn)) TR(TH(Beans) TD(20) TD(Cellar)) TR(TH(Oats) TD(40) TD(Barn)) "
       "TR(TH(Rye) TD(30) TD(Attic)))"},
      {"grounds of every other row, one of them in one piece",
       "0.8 g\n" +
           Boxes({{72, 560, 130, 15},
                  {202, 560, 100, 15},
                  {302, 560, 90, 15},
                  {72, 530, 130, 15},
                  {202, 530, 100, 15},
                  {302, 530, 90, 15},
                  {72, 500, 320, 15},
                  {72, 470, 130, 15},
                  {202, 470, 100, 15},
                  {302, 470, 90, 15}}) +
           "0 g\n" + Line(76, 563, "Chair") + Line(289, 563, "12") + Line(350, 563, "21.50") + Line(76, 548, "Lamp") +
           Line(289, 548, "31") + Line(76, 533, "Table") + Line(289, 533, "17") + Line(76, 518, "Shelf") +
           Line(350, 518, "41.50") + Line(76, 503, "Office") + Line(76, 488, "Desk") + Line(289, 488, "22") +
           Line(76, 473, "Mat") + Line(289, 473, "25"),
       "Table(TR(TH(Chair) TD(12) TD(21.50)) TR(TH(Lamp) TD(31) TD()) TR(TH(Table) TD(17) TD()) "
       "TR(TH(Shelf) TD() TD(41.50)) TR(TD(Office)) TR(TH(Desk) TD(22) TD()) TR(TH(Mat) TD(25) TD()))"},
      {"heads of tables with an empty corner, on grounds of their own",
       "0.8 g\n" +
           Boxes({{72, 560, 90, 15}, {162, 560, 60, 15}, {72, 510, 50, 15}, {122, 510, 60, 15}, {72, 460, 70, 15}}) +
           Boxes({{142, 460, 60, 15}}) + "0 g\n" + Line(165, 563, "2024") + Line(76, 546, "Gas") +
           Line(165, 546, "512") + Line(76, 533, "Power") + Line(165, 533, "77") + Line(125, 513, "2025") +
           Line(76, 496, "Gas") + Line(125, 496, "498") + Line(76, 483, "Power") + Line(125, 483, "81") +
           Line(145, 463, "2026") + Line(76, 446, "Gas") + Line(145, 446, "503"),
       "P(2024) P(Gas 512) P(Power 77) P(2025) P(Gas 498) P(Power 81) P(2026) P(Gas 503)"},
      {"a code made of little squares", Squares(72, 500, 15) + Line(72, 480, "Show it at the door."),
       "Figure(Figure(picture)) P(Show it at the door.)"},
      {"such a code beside the rows of a table",
       "72 580 330 1 re 72 558 330 1 re 72 536 330 1 re 72 514 330 1 re f\n" + Line(72, 565, "Name") +
           Line(180, 565, "Ann Hill") + Line(72, 543, "Seat") + Line(180, 543, "Window") + Line(72, 521, "Train") +
           Line(180, 521, "Early") + Squares(335, 516, 15),
       "Table(TR(TH(Name) TD(Ann Hill)) TR(TH(Seat) TD(Window)) TR(TH(Train) TD(Early))) Figure(Figure(picture))"},
      {"circles that say what is in which plan, some beside each other, one beside a word",
       Line(200, 565, "Home", 10, "F2") + Line(260, 565, "Club", 10, "F2") + Line(72, 545, "Mail") +
           Circle(210, 545, 8) + Circle(268, 545, 8) + Line(72, 525, "Maps") + Circle(262, 525, 8) +
           Circle(274, 525, 8) + Line(72, 505, "Help") + Circle(200, 505, 8) + Line(211, 505, "some") +
           Circle(268, 505, 8),
       "Table(TR(TH() TH(Home) TH(Club)) TR(TH(Mail) TD(Figure(Figure(picture))) TD(Figure(Figure(picture)))) "
       "TR(TH(Maps) TD() TD(Figure(Figure(picture picture)))) TR(TH(Help) TD(some) TD(Figure(Figure(picture)))))"},
      {"boxes to tick at the ends of the lines",
       Line(72, 565, "Wages") + Line(72, 545, "Pensions") + Line(72, 525, "Gifts") +
           "200 565 9 9 re 201 566 7 7 re f* 200 545 9 9 re 201 546 7 7 re f* 200 525 9 9 re 201 526 7 7 re f*\n",
       "P(Wages) P(Pensions) P(Gifts)"},
      {"the ends of proofs",
       Line(72, 565, "Trivial.") + "290 565 6 6 re f\n" + Line(72, 545, "Roses are red") +
           Line(72, 525, "Violets are blue.") + "290 525 6 6 re f\n",
       "P(Trivial.) P(Roses are red) P(Violets are blue.)"},
      {"an answer in a bubble, with its tail and the signs of who answers",
       "0.9 g 72 500 40 40 re f 112 508 m 120 514 l 112 520 l f 0 g\n" + Circle(121, 510, 9) + Circle(132, 510, 9) +
           Line(80, 517, "Yes"),
       "P(Yes)"},
      {"two staves with a song between them, painted in any order",
       Lines(540, 5, 4) + Lines(490, 5, 4) + "300 490 m 300 556 l S\n" + Line(200, 525, "is") +
           Line(102, 540, "G", 16, "F4") + Line(250, 513, "deep") + Line(140, 560, "n", 16, "F4") +
           Line(250, 525, "up,") + Line(150, 525, "sun") + Line(102, 490, "F", 16, "F4") + Line(150, 513, "sea") +
           Line(110, 525, "The") + Line(200, 513, "is") + Line(250, 498, "n", 16, "F4") + Line(110, 513, "the"),
       "Figure(Figure(picture picture picture picture picture picture picture picture picture picture picture G n F "
       "n)) "
       "P(The sun is up, the sea is deep)"},
      {"a table as low as a staff",
       Lines(500, 5, 8) + Line(102, 502, "Nuts", 6) + Line(200, 502, "12", 6) + Line(102, 510, "Figs", 6) +
           Line(200, 510, "7", 6) + Line(102, 518, "Plums", 6) + Line(200, 518, "9", 6) + Line(102, 526, "Fruit", 6) +
           Line(200, 526, "Boxes", 6),
       "Table(TR(TH(Fruit) TH(Boxes)) TR(TH(Plums) TD(9)) TR(TH(Figs) TD(7)) TR(TH(Nuts) TD(12)))"},
  };
  for (const auto& [what, content, outline] : cases) {
    // Three lines of plain text open every page, so a drawing is judged beside ordinary text even
    // if the case itself has few words. They start at 740, and the content of a case has to stay
    // clear of them.
    Document document({Text(72, 740, 3) + content});
    const std::string found = Recognition(document.Page(0)).Outline();
    // Cuts off the opening paragraph: the running text has no bracket, so the first ") " is where
    // it ends. If it has swallowed everything after it, nothing is found and npos + 2 wraps round
    // to 1. What is left then begins with a bracket, which no expected outline does, and the case
    // fails.
    EXPECT_EQ(found.substr(found.find(") ") + 2), outline) << what;
  }
}

// Here the cases bring their own texts above and below, and their outlines are complete from the
// first element on. So a drawing that draws in a line of the neighbouring paragraphs is seen as
// well as one that loses a label.
TEST(Figures, StandBetweenTextsWithTheirLabels) {
  // The same line that Text writes, used to spell out the expected paragraphs: two lines of it
  // joined by a blank are one paragraph.
  const std::string& text = test::kRunningText;
  // Three lines at 600, 625 and 650, with their numbers 4 lower and set to end at about the same
  // place. With bars on it, this is a chart and each line counts as a picture; with a sentence
  // beside each number, the same lines and numbers must come out as a table of three rows.
  const std::string scale = Line(82, 596, "0") + Line(77, 621, "20") + Line(77, 646, "40") +
                            "92 600 m 320 600 l S 92 625 m 320 625 l S 92 650 m 320 650 l S\n";
  // A drawing that holds far more words than lines: five slanting strokes and sixty names, which
  // still have to stay labels and not turn into text or a table.
  std::string crowded;
  // Collects the names in the order they are written, for the expected outline.
  std::string names;
  // Each stroke starts 44 right of the one before and leans 14 to the right on its way from 620 up
  // to 700. Stroked one by one, they give five pictures.
  for (int i = 0; i < 5; ++i)
    crowded += std::to_string(76 + 44 * i) + " 620 m " + std::to_string(90 + 44 * i) + " 700 l S\n";
  for (int i = 0; i < 60; ++i) {
    // Counting from 100 keeps all names at the same length, windmills100 to windmills159, so that
    // the columns are even.
    const std::string name = "windmills" + std::to_string(100 + i);
    // Five names to a row and twelve rows, 6 apart, from 694 down to 628. Name 7 is in column 2 of
    // row 1, at 168 688. As they are written from left to right and from the top down, the order
    // of writing is also the order of reading.
    crowded += Line(80 + 44 * (i % 5), 694 - 6 * (i / 5), name, 5);
    // The blank goes in front, since the names follow the last "picture" in the outline.
    names += ' ' + name;
  }
  // A square of eight by eight dots, 22 wide and 30 apart, so that 8 are free between neighbours.
  // Nothing but nearness and the line across them holds them together, and all must end up in one
  // figure.
  std::string dots;
  // Begins with one entry for the line that the case draws over the dots; the loop adds one for
  // each dot, 65 in all. Another count of dots needs no change here.
  std::string parts = "picture";
  for (int i = 0; i < 64; ++i) {
    // The last dot begins at 290 660 and ends at 312 682, which is where the line across all of
    // them stops. Another grid or size would call for another end of that line.
    dots += Circle(80 + 30 * (i % 8), 450 + 30 * (i / 8), 22);
    parts += " picture";
  }
  const test::OutlineCase cases[] = {
      {"a plot of many dots, and a line across all of them", dots + "80 450 m 312 682 l S\n",
       "Figure(Figure(" + parts + "))"},
      {"pictures on a page with a wide border",
       "0.9 g 20 20 30 760 re 20 750 560 30 re 550 20 30 760 re f q 40 0 0 40 72 700 cm /I Do Q\n" + Text(72, 680, 1) +
           "q 40 0 0 40 72 600 cm /I Do Q\n" + Text(72, 580, 1),
       "Figure(Figure(picture)) P(" + text + ") Figure(Figure(picture)) P(" + text + ")"},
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
      {"a page that is cut to the frame around a drawing",
       "0 0 600 800 re S 72 500 80 40 re S 232 500 80 40 re S 152 520 m 226 520 l S 224 516 m 232 520 l 224 524 l f\n" +
           Line(80, 517, "Order") + Line(240, 517, "Pay") + Line(80, 700, "Monday") + Line(240, 700, "Tuesday"),
       "Figure(Figure(picture picture picture picture picture Order Pay Monday Tuesday))"},
      {"sentences beside a scale", scale + Text(100, 646, 3, 25),
       "Table(TR(TH(40) TD(" + text + ")) TR(TH(20) TD(" + text + ")) TR(TH(0) TD(" + text + ")))"},
      {"a drawing with a word in it",
       Text(72, 700, 2) + "72 560 m 150 640 l 180 560 l 72 560 l S\n" + Line(110, 580, "hill") + Text(72, 540, 1),
       "P(" + text + ' ' + text + ") Figure(Figure(picture hill)) P(" + text + ")"},
      {"two pictures that almost touch",
       Text(72, 700, 2) + "q 100 0 0 100 72 560 cm /I Do Q q 100 0 0 100 174 560 cm /I Do Q\n",
       "P(" + text + ' ' + text + ") Figure(Figure(picture)) Figure(Figure(picture))"},
      {"a line that begins in a drawing", "72 560 m 100 600 l 130 560 l 72 560 l S\n" + Text(90, 570, 1),
       "Figure(Figure(picture)) P(" + text + ")"},
  };
  test::ExpectOutlines(cases);
}

// A picture as large as the page may be what the page is about or just what lies under its words.
// The cases differ in how much text there is, whether it is visible and what the image is made of.
TEST(Figures, AreToldFromTheGroundOfTheirWords) {
  // The image named I, stretched over the whole page of 600 by 800.
  const std::string plain = "q 600 0 0 800 0 0 cm /I Do Q\n";
  // As large, but with its data in the content itself. Two by two pixels of 8 bits in one grey
  // channel need exactly four bytes between ID and EI, so a change to the width, the height or the
  // depth has to change the data, too. Its pixels are not all alike.
  const std::string photo = "q 600 0 0 800 0 0 cm BI /W 2 /H 2 /CS /G /BPC 8 ID 0~~0 EI Q\n";
  // Text in rendering mode 3 is neither filled nor stroked: it is there to be found but not seen,
  // as the words laid over a scanned page usually are. Mode 0 makes text visible again, as the
  // mode would otherwise last.
  const auto recognized = [](int lines) { return "3 Tr " + Text(72, 700, lines) + "0 Tr\n"; };
  const struct {
    const char* what;
    std::string content;
    // Whether the outline should mention the image at all. Seven visible lines leave the photo a
    // picture and a hundred, in two columns, make it a ground; for unseen text, three lines on the
    // plain image make it a scan and one line on the photo does not.
    bool isPicture;
  } cases[] = {{"a photo with a long caption on it", photo + Text(72, 100, 7), true},
               {"a photo behind a whole page of text", photo + Text(72, 700, 50) + Text(330, 700, 50), false},
               {"the scan of a letter, with its text", plain + recognized(3), false},
               {"the scan of a photo, with the text below it", photo + recognized(1), true}};
  for (const auto& [what, content, isPicture] : cases) {
    Document document({content});
    const std::string outline = Recognition(document.Page(0)).Outline();
    // Searching for the bare word is enough, as the running text does not contain it. Where the
    // picture stands in the outline is left open.
    EXPECT_EQ(outline.find("picture") != outline.npos, isPicture) << what;
    // The words must be there in all four cases: neither taking the image for a picture nor
    // dropping it may cost the text, even if it is invisible.
    EXPECT_NE(outline.find("running text"), outline.npos) << what;
  }
}

// A form often draws the box of a field on the page and has the field lie over it. Such boxes are
// no part of a picture further down, which should be found alone and with its caption.
TEST(Figures, HoldNoBordersOfTheFieldsAboveThem) {
  // The two are built in the same loop because they have to agree: one is what the page paints,
  // the other the list of fields that lie on it.
  std::string form, fields;
  // Fifteen rows, 18 apart, from 720 down to 468; 450 itself is no longer taken. The lowest box
  // ends at 464, 44 above the top of the photo at 420.
  for (int y = 720; y > 450; y -= 18) {
    // A box starts 4 below the baseline of its line and is 14 high, so for y = 720 it reaches from
    // 716 to 730.
    const std::string box = "240 " + std::to_string(y - 4) + " 100 14 re ";
    // Filled in white and then outlined in black. Painting uses up the path, so the box has to be
    // given twice.
    form += Line(72, y, "Name of one who comes along") + "1 g " + box + "f 0 g " + box + "S\n";
    // The same rectangle again, but a Rect holds two corners where "re" takes a width and a
    // height: 240 + 100 gives 340, and y - 4 + 14 gives y + 10. If one of them is moved, the other
    // must follow, or the field no longer covers its box.
    fields += "<< /Subtype /Widget /Rect [240 " + std::to_string(y - 4) + " 340 " + std::to_string(y + 10) + "] >>";
  }
  // The photo reaches from 150 to 310 and so lies partly under the boxes, which run from 240 to
  // 340. Their borders are thus near enough in both directions to be tempting parts of it.
  form += "q 160 0 0 80 150 340 cm /I Do Q\n" + Line(150, 326, "Figure 1: The kitchen");
  // The document is a temporary that lives to the end of this statement. That is long enough,
  // since the outline is kept as a string of its own.
  const std::string outline = Recognition(Document({form}, "/Annots [" + fields + "]").Page(0)).Outline();
  // Only the end is compared, so how the rows of the form are read is left open here. One
  // "picture" alone in the figure means that no border was added to it; the whole outline is
  // printed if that fails.
  EXPECT_TRUE(outline.ends_with("Figure(Figure(picture)) Caption(Figure 1: The kitchen)")) << outline;
}

}  // namespace test
