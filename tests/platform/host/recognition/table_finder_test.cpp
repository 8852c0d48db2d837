// Tables on small pages, written the way that real ones are.
#include "platform/host/recognition/tables/table_finder.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <sstream>

#include "platform/host/pdf/document.h"
#include "platform/text/text.h"
#include "tests/support/files.h"

namespace {

using test::Stream;

/// The content of a page: "F1" is Helvetica, "F2" its bold, "F3" Courier, "F4" has Hebrew letters for a to z; all 10
/// points.
class PageContent {
 public:
  // With `linesAreImages` set, `Line` paints small stretched images instead of strokes, so that a
  // test can show both ways of drawing a rule on an otherwise equal page. `Add` is not affected
  // and still strokes what it is told to.
  explicit PageContent(bool linesAreImages = false) : linesAreImages_(linesAreImages) {}

  // Every call makes a text object of its own with its baseline at `y`, and so nothing carries
  // over from the text before. PDF counts y from the bottom of the page, therefore lower lines
  // have smaller numbers. The string goes in unescaped, which lets a caller write octal escapes
  // such as \225 for a bullet.
  PageContent& Text(double x, double y, const std::string& text, const std::string& font = "F1") {
    content_ += "BT /" + font + " 10 Tf " + At(x, y) + " Td (" + text + ") Tj ET\n";
    return *this;
  }
  /// The texts on one line, each at its place.
  PageContent& Row(double y, const std::vector<std::pair<double, std::string>>& texts, const std::string& font = "F1") {
    // The texts are painted in the order of the list. That order matters, since some tests differ
    // in nothing but the order of painting.
    for (const auto& [x, text] : texts) Text(x, y, text, font);
    return *this;
  }
  // At 13 points in bold this is larger than all that `Text` writes, which makes it a heading by
  // its size and not by its place alone.
  PageContent& Heading(double x, double y, const std::string& text) {
    return Add("BT /F2 13 Tf " + At(x, y) + " Td (" + text + ") Tj ET");
  }
  PageContent& Line(double x1, double y1, double x2, double y2) {
    // The matrix stretches a picture of one pixel over the line and makes it half a point thick:
    // from (50, 700) to (350, 700) it is 300.5 wide, 0.5 high and begins at (50, 700). The picture
    // is a mask whose one byte is the letter x; its first bit is 0, which means that the pixel is
    // painted in the fill colour.
    if (linesAreImages_)
      return Add("q " + At(x2 - x1 + 0.5, 0) + " 0 " + At(y2 - y1 + 0.5, x1) + " " + std::to_string(y1) +
                 " cm BI /W 1 /H 1 /IM true /BPC 1 ID x EI Q");
    // A stroke takes the line width that was set last, so a caller can choose it with the operator
    // w before the call.
    content_ += At(x1, y1) + " m " + At(x2, y2) + " l S\n";
    return *this;
  }
  // Nothing here saves or restores the graphics state, so colours and line widths last beyond the
  // call. Text is painted in the fill colour, too. Callers that fill a ground with g therefore end
  // with "0 g", or else wrap the whole in q and Q.
  PageContent& Add(const std::string& operators) {
    content_ += operators + "\n";
    return *this;
  }

  /// Each table as lines of cells: "a | b [2x1]" is a cell with "a" beside one with "b" that is two rows high; "*"
  /// marks cells of the head. A selection is what somebody says is a table.
  std::vector<std::string> Tables(const FloatRect* selection = nullptr) const {
    // The references count the entries of this list from 1: the page is the third, its content the
    // fourth, the resources the fifth, the fonts F1 to F4 the sixth to ninth. An entry put in
    // between shifts all the numbers behind it. The tenth maps the codes 61 to 7A to the letters
    // from U+05D0 on, which makes "a" in F4 the letter alef.
    const std::string file = test::Pdf(
        {"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Kids [3 0 R] /Count 1 >>",
         "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 600 800] /Contents 4 0 R /Resources 5 0 R >>", Stream(content_),
         "<< /Font << /F1 6 0 R /F2 7 0 R /F3 8 0 R /F4 9 0 R >> >>",
         "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>",
         "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica-Bold /Encoding /WinAnsiEncoding >>",
         "<< /Type /Font /Subtype /Type1 /BaseFont /Courier /Encoding /WinAnsiEncoding >>",
         "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /ToUnicode 10 0 R >>",
         Stream("1 begincodespacerange <00> <FF> endcodespacerange 1 beginbfrange <61> <7A> <05D0> endbfrange")});
    // Locals are destroyed in reverse order: first the pieces of the page, then the document they
    // came from, then the folder that holds its file. Keep the three declarations in this order.
    const test::TemporaryFolder folder;
    const std::unique_ptr<QPD_Document> document = QPD_Document::Open(folder.Write("page.pdf", file), "");
    const host::PagePieces page(document.get(), document->Page(0), selection);
    std::vector<std::string> tables;
    for (const host::FoundTable& table : host::FindTables(page, host::FindContents(page, false)))
      tables.push_back(Write(page, table));
    return tables;
  }

 private:
  static std::string At(double x, double y) { return std::to_string(x) + " " + std::to_string(y); }

  // Puts the cells out in the order in which the table has them and begins a line when the row
  // number changes, so the cells of one row must follow each other. Places that a larger cell
  // covers have no cell of their own: below "*Country [2x1] | *Turnover [1x2]" the next line is
  // just "*1997 | *1998".
  static std::string Write(const host::PagePieces& page, const host::FoundTable& table) {
    std::string out;
    int row = 0;
    for (const host::FoundCell& cell : table.cells) {
      if (!out.empty()) out += cell.row == row ? " | " : "\n";
      row = cell.row;
      // The star comes before the text, so an empty cell of the head still shows as a lone "*". An
      // entry of the table that is itself a star looks the same and has to be told apart by its
      // place.
      if (cell.isHeader) out += "*";
      std::vector<int> texts = cell.texts;
      std::sort(texts.begin(), texts.end());  // as they were written
      // The pieces of a cell are joined by a blank, even those that touch on the page. Two halves
      // of a word in one cell thus come out as "In gresso".
      for (size_t i = 0; i < texts.size(); ++i) out += (i > 0 ? " " : "") + text::ToUtf8(page.texts[texts[i]].text);
      // Rows come first, then columns: [2x1] is two rows high and [1x2] two columns wide. A cell
      // of one row and one column gets no brackets.
      if (cell.rowSpan > 1 || cell.columnSpan > 1)
        out += " [" + std::to_string(cell.rowSpan) + "x" + std::to_string(cell.columnSpan) + "]";
    }
    return out;
  }

  // Being const, this makes a page impossible to assign. Pages can be copied or built in place, as
  // in a vector that is created with its final size.
  const bool linesAreImages_;
  // Grows with each call and is not cleared by `Tables`, so one page may be read several times,
  // for instance with and without a selection.
  std::string content_;
};

using Tables = std::vector<std::string>;

using NamedRow = std::array<std::string, 3>;
/// Below a head at 700, in columns that begin at `x`. Answers what the table says of them.
std::string AddRows(PageContent* page, const std::array<double, 3>& x, const std::vector<NamedRow>& rows) {
  std::string said;
  // The height is lowered before a row is painted: the first stands at 685, the next at 670, and
  // 700 itself stays free for the head.
  double y = 700;
  for (const auto& [name, first, second] : rows) {
    page->Row(y -= 15, {{x[0], name}, {x[1], first}, {x[2], second}});
    // Stars the name and nothing else, so this fits tables whose first column heads the rows. Each
    // row begins with a line break because the caller puts its head in front.
    said += "\n*" + name + " | " + first + " | " + second;
  }
  return said;
}

// The rule at 680 begins at x = 150 and the one at x = 250 ends at 680. Hence no rule crosses the
// space of "Country", which is two rows high, nor that of "Turnover", which is two columns wide.
// The row of Italy has no text between 150 and 250 and must still have a cell there. Both ways of
// drawing rules have to give the same table.
TEST(TableFinder, RulesEncloseCells) {
  for (const bool linesAreImages : {false, true}) {
    PageContent page(linesAreImages);
    for (double y : {700, 660, 640, 620}) page.Line(50, y, 350, y);
    page.Line(150, 680, 350, 680);
    for (double x : {50, 150, 350}) page.Line(x, 620, x, 700);
    page.Line(250, 620, 250, 680);
    page.Text(60, 685, "Country").Text(220, 685, "Turnover").Row(665, {{160, "1997"}, {260, "1998"}});
    page.Text(60, 645, "Spain", "F2").Row(645, {{160, "12"}, {260, "13"}});
    page.Text(60, 625, "Italy", "F2").Text(260, 625, "9");
    const Tables tables = {"*Country [2x1] | *Turnover [1x2]\n*1997 | *1998\n*Spain | 12 | 13\n*Italy |  | 9"};
    EXPECT_EQ(page.Tables(), tables);
    // Reaches from 58 to 290 and from 622 to 696, while the outer rules stand at 50, 350, 620 and
    // 700. The frame cuts through the last column as well, and still the whole table is expected.
    const FloatRect aroundTexts = {58, 622, 290, 696};
    EXPECT_EQ(page.Tables(&aroundTexts), tables) << "the outer rules are not in the frame";
  }
}

// Each expected table is also the source of its page: the loop takes the string apart and paints
// the cells. Without a selection these few loose lines must give no table, with one around them
// they must give exactly the string they were painted from.
TEST(TableFinder, ColumnsMakeATableOfWhatSomebodySaysIsOne) {
  const std::string tables[] = {
      "*Task | Who | Until\n*Write to the county | Mr Marsh | 21 May",
      "*Author | Jane Marsh\n*Published | In spring\n*Pages | A few",
      "*Introduction | 3\n*Methods | 12",
      "*alpha | tau\n*beta | phi\n*gamma | chi\n*delta | psi",
  };
  for (const std::string& table : tables) {
    PageContent page;
    double y = 700;
    std::istringstream rows(table);
    for (std::string row; std::getline(rows, row); y -= 14) {
      double x = 50;
      // The columns stand at 50, 160 and 440. `end` becomes npos at the last cell, which ends the
      // loop before the wrapped value of `from` is used. Adding 3 steps over the separator " | ".
      for (size_t from = 0, end = 0; end != std::string::npos; from = end + 3, x += x == 50 ? 110 : 280) {
        end = row.find(" | ", from);
        // Leaves out the star, which marks a head in the result and is not on the page. For "*Task
        // | Who" the first cell has `from` 0 and `end` 5, so four letters from index 1 are taken.
        // In the last cell the length is huge and `substr` cuts it at the end of the row.
        page.Text(x, y, row.substr(from + (row[from] == '*'), end - from - (row[from] == '*')));
      }
    }
    EXPECT_EQ(page.Tables(), Tables());
    // Four rows at most, from 700 down to 658, lie well inside this frame.
    const FloatRect selection = {40, 600, 600, 720};
    EXPECT_EQ(page.Tables(&selection), Tables{table});
  }
}

TEST(TableFinder, HeadsMayLackRulesBetweenThemAndCellsBelow) {
  // The outer upright rules reach 700; the two inner ones stop at `columnsBegin`. With 680 the top
  // row is one undivided box, with 700 the grid is complete. The two lowest rows are filled here
  // because the three pages share them.
  const auto makeGrid = [](PageContent* page, double columnsBegin) {
    for (double y : {700, 680, 660, 640, 620}) page->Line(50, y, 350, y);
    for (double x : {50, 150, 250, 350}) page->Line(x, 620, x, x > 50 && x < 350 ? columnsBegin : 700);
    page->Row(645, {{60, "Letter"}, {160, "1.10"}, {260, "2.85"}})
        .Row(625, {{60, "Parcel"}, {160, "4.20"}, {260, "7.10"}});
  };
  // Three bold texts stand in the undivided top row. Their places above the columns have to part
  // them, as no rule does.
  PageContent plain;
  makeGrid(&plain, 680);
  plain.Row(685, {{60, "Kind"}, {160, "Normal"}, {260, "Fast"}}, "F2")
      .Row(665, {{60, "Card"}, {160, "0.90"}, {260, "1.85"}});
  PageContent divided;
  makeGrid(&divided, 680);
  // Just one of the inner rules is carried up to 700. "Price" therefore has the space from 150 to
  // 350 to itself and spans two columns, and the row below it belongs to the head as well, with an
  // empty cell on the left.
  divided.Line(150, 680, 150, 700).Row(685, {{60, "Kind"}, {210, "Price"}}).Row(665, {{160, "Normal"}, {260, "Fast"}});
  PageContent outside;
  makeGrid(&outside, 700);
  // Here the heads stand at 710, above the topmost rule at 700, and the grid holds nothing but
  // data. They must still become the first row.
  outside.Row(710, {{60, "Kind"}, {160, "Normal"}, {260, "Fast"}}, "F2");
  outside.Row(685, {{60, "Map"}, {160, "0.70"}, {260, "1.45"}}).Row(665, {{60, "Card"}, {160, "0.90"}, {260, "1.85"}});
  const std::string rows = "\n*Letter | 1.10 | 2.85\n*Parcel | 4.20 | 7.10";
  EXPECT_EQ(outside.Tables(), Tables{"*Kind | *Normal | *Fast\n*Map | 0.70 | 1.45\n*Card | 0.90 | 1.85" + rows});
  EXPECT_EQ(plain.Tables(), Tables{"*Kind | *Normal | *Fast\n*Card | 0.90 | 1.85" + rows});
  EXPECT_EQ(divided.Tables(), Tables{"*Kind | *Price [1x2]\n* | *Normal | *Fast" + rows});
}

// The names are bold and stand in the first column of a full grid. The top row has a bold text
// too, but its neighbour is plain, so it is a row like the others and "Mill Bank" is no head.
TEST(TableFinder, BoldNamesInDrawnRowsHeadNoColumns) {
  PageContent page;
  for (double y : {700, 680, 660, 640}) page.Line(50, y, 250, y);
  for (double x : {50, 150, 250}) page.Line(x, 640, x, 700);
  page.Text(60, 685, "Place", "F2").Text(60, 665, "Time", "F2").Text(60, 645, "Car", "F2");
  page.Text(160, 685, "Mill Bank").Text(160, 665, "14:07, 14:31").Text(160, 645, "blue");
  EXPECT_EQ(page.Tables(), Tables{"*Place | Mill Bank\n*Time | 14:07, 14:31\n*Car | blue"});
}

TEST(TableFinder, WordsThatBeginBesideAPictureStayWhole) {
  PageContent page;
  page.Add("100 600 m 130 640 l 160 610 l 200 650 l S").Line(212, 655, 330, 655).Line(212, 602, 330, 602);
  // The second piece of each word begins where the first one ends: "In" is 8.34 points wide in
  // this font, and 205 + 8.34 is 213.34. The rules begin at 212, inside the word, and the picture
  // ends at 200 just before it. Neither may cut the word in two columns.
  page.Row(640, {{205, "In"}, {213.34, "gresso"}, {300, "12"}})
      .Row(626, {{205, "Po"}, {217.23, "sterno"}, {300, "19"}});
  page.Row(612, {{205, "Fi"}, {213.34, "lature"}, {300, "23"}});
  EXPECT_EQ(page.Tables(), Tables{"*In gresso | 12\n*Po sterno | 19\n*Fi lature | 23"});
}

TEST(TableFinder, BrokenRulesPartColumns) {
  // The lines of a justified cell have gaps as wide as those between columns.
  PageContent page;
  // Every rule is made of two strokes that meet at 150, and this joint is the sole drawn sign of
  // the columns. There is no upright rule.
  for (double y : {700, 680, 640, 612}) page.Line(50, y, 150, y).Line(150, y, 300, y);
  page.Row(686, {{55, "Question"}, {155, "Answer"}}, "F2");
  // "May" and "everybody" stand more than 20 points apart, yet both belong to the left cell, which
  // ends at 150.
  page.Row(668, {{55, "May"}, {95, "everybody"}, {155, "Yes, all of them may"}});
  page.Row(656, {{55, "read"}, {110, "this"}, {155, "read it"}}).Text(55, 644, "or only some?");
  // The single line on the left stands at 624, halfway between the two on the right at 630 and
  // 618. All three make one row, as no rule lies between them.
  page.Text(155, 630, "Only when the owner").Text(55, 624, "And write?").Text(155, 618, "says so");
  EXPECT_EQ(page.Tables(),
            Tables{"*Question | *Answer\n*May everybody read this or only some? | Yes, all of them may read it\n"
                   "*And write? | Only when the owner says so"});
}

// No upright rule is drawn. The short rule from 150 to 350 shows that "People" spans two columns,
// and "Age" then reaches over both lines of the head. The caption and the source lie outside the
// first and last rule and must stay out of the table.
TEST(TableFinder, TextAloneShowsColumns) {
  PageContent page;
  page.Text(50, 740, "Table 1. People by age and sex, in thousands");
  page.Line(50, 730, 350, 730).Text(230, 718, "People").Line(150, 714, 350, 714);
  page.Row(700, {{50, "Age"}, {160, "Women"}, {260, "Men"}}).Line(50, 694, 350, 694);
  // A line with a name and no numbers is a row of its own and heads nothing, so it gets no star.
  page.Text(50, 680, "Young");
  page.Row(668, {{60, "0 to 9"}, {160, "1,200"}, {260, "1,250"}})
      .Row(656, {{60, "10 to 19"}, {160, "1,100"}, {260, "1,150"}});
  // This name takes two lines, and the numbers stand beside the second. Unlike "Young", its first
  // line has to join the row below.
  page.Text(50, 644, "All others who").Row(632, {{50, "were asked"}, {160, "9,000"}, {260, "8,000"}});
  page.Line(50, 626, 350, 626).Text(50, 614, "Source: a survey of all people who live there");
  EXPECT_EQ(page.Tables(), Tables{"*Age [2x1] | *People [1x2]\n*Women | *Men\nYoung |  | \n*0 to 9 | 1,200 | 1,250\n"
                                  "*10 to 19 | 1,100 | 1,150\n*All others who were asked | 9,000 | 8,000"});
}

// The rows are 16 points high, so the grounds at 690, 658 and 626 leave unfilled rows of the same
// height between them. These have to be found from the grounds around them. The line at 720 is
// above the top ground, which ends at 706, and is not part of the table.
TEST(TableFinder, GroundsOfCellsShowRows) {
  // Every second row is filled, cell by cell. A heading of the page stands right above.
  PageContent page;
  page.Text(50, 720, "Words and where they are reserved");
  const std::vector<std::string> words = {"Word", "absent", "break", "case", "default"};
  for (int i = 0; i < 5; ++i) {
    const double y = 690 - 16 * i;
    // The colour goes back to black at the end, otherwise the texts of this row and the next would
    // be gray.
    if (i % 2 == 0)
      page.Add("0.8 g 50 " + std::to_string(y) + " 100 16 re f 150 " + std::to_string(y) + " 100 16 re f 0 g");
    page.Row(y + 4, {{55, words[i]}, {155, i == 0 ? "Where" : "everywhere"}});
  }
  EXPECT_EQ(page.Tables(), Tables{"*Word | *Where\n*absent | everywhere\n*break | everywhere\n*case | everywhere\n"
                                  "*default | everywhere"});
}

// The same gray means two things here. The second and third row share a ground and have both cells
// filled, so they are two rows. "Close the" and "books" share one as well, but "books" has nothing
// beside it and goes on with the row above. "Buy" on the same gray has a neighbour again and
// begins a new row.
TEST(TableFinder, TwoRowsOnOneGroundAreTwo) {
  // A cell of two lines is filled line by line, too.
  PageContent page;
  const std::vector<std::vector<std::string>> rows = {{"Task", "Who"},      {"Paint it", "Ann"}, {"Order lamps", "Ben"},
                                                      {"Close the", "Ann"}, {"books", ""},       {"Buy", "Eve"}};
  for (int i = 0; i < 6; ++i) {
    const std::string y = std::to_string(690 - 16 * i);
    // The parentheses around the second part make it a std::string first, which can then be joined
    // to the plain literal that the choice gives.
    page.Add((i == 0  ? "0.6 g"
              : i < 3 ? "0.8 g"
                      : "0.9 g") +
             (" 50 " + y) + " 70 16 re f 120 " + y + " 60 16 re f 0 g");
    for (int column = 0; column < 2; ++column) page.Text(55 + 70 * column, 694 - 16 * i, rows[i][column]);
  }
  EXPECT_EQ(page.Tables(),
            Tables{"*Task | *Who\n*Paint it | Ann\n*Order lamps | Ben\n*Close the books | Ann\n*Buy | Eve"});
}

// The white ground covers 30 to 370 and 610 to 720, thus all rows and a margin around them. A row
// has one ground of 300 points for both of its columns, so the columns can be seen from the texts
// alone.
TEST(TableFinder, GroundsOfRowsHideNoColumns) {
  // They stand on a white ground that is wider than they are.
  PageContent page;
  page.Add("1 g 30 610 340 110 re f");
  const std::vector<std::string> words = {"Word", "absent", "break", "case", "default"};
  for (int i = 0; i < 5; ++i) {
    page.Add((i % 2 ? "0.8 g 50 " : "0.9 g 50 ") + std::to_string(690 - 16 * i) + " 300 16 re f 0 g");
    page.Row(694 - 16 * i, {{65, words[i]}, {165, i == 0 ? "Where" : "everywhere"}}, i == 0 ? "F2" : "F1");
  }
  EXPECT_EQ(page.Tables(), Tables{"*Word | *Where\n*absent | everywhere\n*break | everywhere\n*case | everywhere\n"
                                  "*default | everywhere"});
}

// The head has one ground for each cell, the rows below have one for both cells. The columns found
// in the head must hold for the rows, too. The second column is in Courier, which must make no
// difference.
TEST(TableFinder, GroundsOfRowsFollowThoseOfTheHead) {
  PageContent page;
  // The whole page is filled, clipped to the cell.
  const auto fill = [&page](const std::string& color, double x, double y, double width) {
    // Clips to the cell, then fills 600 by 800 points. Someone who reads just the rectangle that
    // is filled would take each ground for the whole page. Q brings back both the clip and the
    // colour, so no "0 g" is needed.
    page.Add("q " + std::to_string(x) + " " + std::to_string(y) + " " + std::to_string(width) + " 16 re W n " + color +
             " g 0 0 600 800 re f Q");
  };
  for (double top : {700, 600}) {
    page.Text(50, top + 30, "Trees").Text(50, top + 20, "in the park");
    fill("0.6", 50, top, 100);
    fill("0.6", 150, top, 100);
    fill("0.8", 50, top - 16, 200);
    fill("0.9", 50, top - 32, 200);
    page.Row(top + 4, {{55, "Name"}, {155, "Code"}}, "F2");
    page.Text(55, top - 12, "Oak")
        .Text(155, top - 12, "qr", "F3")
        .Text(55, top - 28, "Elm")
        .Text(155, top - 28, "um", "F3");
  }
  // Two equal tables, one for each `top`. The parentheses choose the constructor that repeats a
  // value.
  EXPECT_EQ(page.Tables(), Tables(2, "*Name | *Code\n*Oak | qr\n*Elm | um"));
}

// The first row holds numbers like the others, so it is no head of the columns. A formula in the
// first column names its row just as a word does.
TEST(TableFinder, FormulasHeadTheirRows) {
  PageContent page;
  page.Row(700, {{50, "Prize"}, {130, "2"}, {170, "4"}, {210, "8"}});
  page.Row(685, {{50, "u(z) = 3z"}, {130, "6"}, {170, "12"}, {210, "24"}});
  page.Row(670, {{50, "Chance"}, {130, "0.5"}, {170, "0.3"}, {210, "0.2"}});
  EXPECT_EQ(page.Tables(), Tables{"*Prize | 2 | 4 | 8\n*u(z) = 3z | 6 | 12 | 24\n*Chance | 0.5 | 0.3 | 0.2"});
}

// All three rows are of one kind, a place and its times, so none heads the others. The dash is an
// entry and keeps its cell.
TEST(TableFinder, ARowOfDataHeadsNoColumns) {
  PageContent page;
  page.Row(700, {{50, "Church"}, {130, "9:05"}, {170, "10:05"}}).Row(685, {{50, "Harbour"}, {130, "9:12"}, {170, "-"}});
  page.Row(670, {{50, "Mill"}, {130, "9:20"}, {170, "10:20"}});
  EXPECT_EQ(page.Tables(), Tables{"*Church | 9:05 | 10:05\n*Harbour | 9:12 | -\n*Mill | 9:20 | 10:20"});
}

// One of eight rows has an entry under "Money in". The column must be kept for the sake of its
// head, and the other seven rows get an empty cell there.
TEST(TableFinder, AColumnMayBeMostlyEmpty) {
  PageContent page;
  page.Row(700, {{50, "Date"}, {100, "Details"}, {200, "Money in"}, {260, "Balance"}}, "F2");
  std::string rows;
  for (int day = 1; day < 9; ++day) {
    const std::string date = std::to_string(day) + " May";
    page.Row(700 - 15 * day, {{50, date}, {100, "Bakery"}, {260, "20" + std::to_string(day) + ".50"}});
    // The row of day 4 stands at 700 - 15 * 4 = 640, so this entry falls on its line.
    if (day == 4) page.Text(200, 640, "90.00");
    rows += "\n*" + date + " | Bakery | " + (day == 4 ? "90.00" : "") + " | 20" + std::to_string(day) + ".50";
  }
  EXPECT_EQ(page.Tables(), Tables{"*Date | *Details | *Money in | *Balance" + rows});
}

// "Plan" and "Actual" come twice. The years at 172 and 272 begin between the columns they span, at
// 150 and 200 and at 250 and 300, and no rule shows that. In the last row the second number is
// left out, and the ones behind it must not move up.
TEST(TableFinder, HeadingsThatComeAgainAreToldApartByThoseAbove) {
  PageContent page;
  page.Row(715, {{50, "Region"}, {172, "2021"}, {272, "2022"}}, "F2");
  page.Row(700, {{150, "Plan"}, {200, "Actual"}, {250, "Plan"}, {300, "Actual"}}, "F2");
  page.Row(685, {{50, "North"}, {150, "4"}, {200, "5"}, {250, "6"}, {300, "7"}});
  page.Row(670, {{50, "South"}, {150, "8"}, {250, "2"}, {300, "3"}});
  EXPECT_EQ(page.Tables(), Tables{"*Region [2x1] | *2021 [1x2] | *2022 [1x2]\n*Plan | *Actual | *Plan | *Actual\n"
                                  "*North | 4 | 5 | 6 | 7\n*South | 8 |  | 2 | 3"});
}

// Two columns of plain words without rules or grounds. The labels with their colons are expected
// as heads of the rows, and the first row is one of them.
TEST(TableFinder, LabelsHeadTheirRows) {
  PageContent page;
  page.Row(700, {{50, "Present:"}, {130, "Ann Hill, Ben Marsh"}}).Row(684, {{50, "Excused:"}, {130, "Eve Winter"}});
  page.Row(668, {{50, "Place:"}, {130, "Boat house"}});
  EXPECT_EQ(page.Tables(), Tables{"*Present: | Ann Hill, Ben Marsh\n*Excused: | Eve Winter\n*Place: | Boat house"});
}

// The top ground reaches from 684 to 700 and the lowest begins at 620. The heads at 704 and the
// last row at 608 lie outside and still belong to the table. The source at 580 stands 28 points
// below that row instead of 16 and does not.
TEST(TableFinder, RowsOutsideTheFirstAndLastGroundBelongToTheTable) {
  PageContent page;
  page.Row(704, {{55, "Region"}, {155, "Women"}, {255, "Men"}}, "F2");
  const auto fill = [&page](double x, double y, double width) {
    page.Add("0.8 g " + std::to_string(x) + " " + std::to_string(y) + " " + std::to_string(width) + " 16 re f 0 g");
  };
  for (double y : {684, 652})
    for (double x : {50, 150, 250}) fill(x, y, 100);
  // One ground for the whole width, in contrast to those of single cells above it. With a single
  // text on it, it becomes a cell of three columns.
  fill(50, 620, 300);
  page.Row(688, {{55, "North"}, {155, "12"}, {255, "13"}}).Row(672, {{55, "South"}, {155, "14"}, {255, "15"}});
  page.Row(656, {{55, "East"}, {155, "16"}, {255, "17"}}).Row(640, {{55, "West"}, {155, "18"}, {255, "19"}});
  page.Text(55, 624, "Islands").Row(608, {{55, "Green"}, {155, "1"}, {255, "2"}});
  page.Text(55, 580, "Source: a survey");
  EXPECT_EQ(page.Tables(), Tables{"*Region | *Women | *Men\n*North | 12 | 13\n*South | 14 | 15\n*East | 16 | 17\n"
                                  "*West | 18 | 19\nIslands [1x3]\n*Green | 1 | 2"});
}

TEST(TableFinder, HeadsStandAboveTheFirstRule) {
  // Each cell has a rule below it, and the heads stand in several lines.
  PageContent page;
  page.Text(50, 740, "Table 1. People by region");
  // The lines of the last head stand at 716 and 704, six points above and below the line of the
  // others at 710. Together they are one row, while the caption at 740 is none of it.
  page.Text(255, 716, "Men and").Row(710, {{55, "Region"}, {155, "Women"}}).Text(255, 704, "children");
  // Three strokes for each rule, one below each cell. None lies above the heads.
  for (double y : {700, 680, 660})
    for (double x : {50, 150, 250}) page.Line(x, y, x + 100, y);
  page.Row(686, {{55, "North"}, {155, "12"}, {255, "13"}}).Row(666, {{55, "South"}, {155, "14"}, {255, "15"}});
  EXPECT_EQ(page.Tables(), Tables{"*Region | *Women | *Men and children\n*North | 12 | 13\n*South | 14 | 15"});
}

// Distances decide here. From the last line of one row to the first of the next it is 18 points
// each time, from 690 to 672 and from 672 to 654. Inside a row the lines are 6 or 12 points apart,
// counted over all columns.
TEST(TableFinder, WhitePartsRowsOfSeveralLines) {
  // Cells stand in the middle of their rows, so that lines of one row lie between each other.
  PageContent page;
  page.Row(720, {{50, "Region"}, {150, "Remarks"}, {270, "Men"}}, "F2");
  page.Text(150, 702, "Counted in the spring").Row(696, {{50, "North"}, {270, "12"}}).Text(150, 690, "and once more");
  page.Row(672, {{50, "South"}, {150, "Estimated"}, {270, "14"}});
  page.Text(150, 654, "Taken from the survey")
      .Text(150, 642, "of all households that")
      .Row(642, {{50, "West"}, {270, "16"}});
  page.Text(150, 630, "answered");
  EXPECT_EQ(page.Tables(), Tables{"*Region | *Remarks | *Men\n*North | Counted in the spring and once more | 12\n"
                                  "*South | Estimated | 14\n"
                                  "*West | Taken from the survey of all households that answered | 16"});
}

// The rules enclose the head and then all three rows together. These stand 13 points apart, close
// enough for lines of one cell, but all of them have an entry in all four columns and so are rows
// of their own.
TEST(TableFinder, EntriesThatFillTheirColumnsAreRowsOfTheirOwn) {
  PageContent page;
  for (const double y : {712, 694, 650}) page.Line(45, y, 400, y);
  page.Row(698, {{50, "Network"}, {150, "For"}, {250, "Password"}, {350, "Speed"}}, "F2");
  page.Row(680, {{50, "Guests"}, {150, "visitors for a day"}, {250, "none"}, {350, "20 Mbit/s"}});
  page.Row(667, {{50, "Homes"}, {150, "residents"}, {250, "on your card"}, {350, "90 Mbit/s"}});
  page.Row(654, {{50, "Things"}, {150, "television, lamps"}, {250, "at the desk"}, {350, "50 Mbit/s"}});
  EXPECT_EQ(page.Tables(),
            Tables{"*Network | *For | *Password | *Speed\n*Guests | visitors for a day | none | 20 Mbit/s\n"
                   "*Homes | residents | on your card | 90 Mbit/s\n"
                   "*Things | television, lamps | at the desk | 50 Mbit/s"});
}

// Each name stands 4.5 points above the rest of its row, too little for a row of its own when the
// rows are 24 points apart. The corner above the names has no text and is an empty head.
TEST(TableFinder, NamesMayStandHigherThanTheirRows) {
  PageContent page;
  page.Row(700, {{150, "Bronze"}, {250, "Silver"}}, "F2");
  const std::vector<std::string> names = {"Price", "Check-ups", "X-rays", "Crowns", "Children"};
  std::string rows;
  for (int i = 0; i < 5; ++i) {
    page.Text(50, 679.5 - 24 * i, names[i], "F2").Row(675 - 24 * i, {{150, "half price"}, {250, "included"}});
    rows += "\n*" + names[i] + " | half price | included";
  }
  EXPECT_EQ(page.Tables(), Tables{"* | *Bronze | *Silver" + rows});
}

TEST(TableFinder, TheLastRowGoesOnAsOthersDo) {
  PageContent page;
  std::string rows;
  for (int hour = 7; hour < 10; ++hour) {
    const double y = 900 - 30 * hour;
    const std::string time = std::to_string(hour) + ":00";
    page.Text(50, y, time).Text(120, y, "Opening", "F2").Text(250, y, "Hall").Text(120, y - 12, "Three choirs");
    rows += (rows.empty() ? "*" : "\n*") + time + " | Opening Three choirs | Hall";
  }
  EXPECT_EQ(page.Text(50, 590, "How to find us", "F2").Tables(), Tables{rows});
}

// The lines are 18 points apart throughout, so distance does not show where a group begins; "Care"
// comes as a row with two empty cells. The column "You pay" has a head and no entry at all, and
// must be kept. The head is gray, with black put back behind it.
TEST(TableFinder, NamesOfGroupsPartNoTable) {
  PageContent page;
  page.Add(".5 g").Row(700, {{50, "What"}, {150, "You pay"}, {250, "We pay"}}).Add("0 g").Line(45, 694, 300, 694);
  std::string rows;
  for (const double y : {676, 618}) {
    page.Text(50, y, "Care");
    for (int i = 1; i < 3; ++i) page.Row(y - 18 * i, {{56, "Visit"}, {250, "14.00"}});
    rows += "\nCare |  | \nVisit |  | 14.00\nVisit |  | 14.00";
  }
  EXPECT_EQ(page.Tables(), Tables{"*What | *You pay | *We pay" + rows});
}

// Upright rules at 45, 230 and 400 draw two columns, and the texts show five. Both have to be
// used: the first drawn column holds three of them, the second two.
TEST(TableFinder, RulesMayPartOnlyGroupsOfColumns) {
  PageContent page;
  for (double y = 712; y > 600; y -= 20) page.Line(45, y, 400, y);
  for (const double x : {45, 230, 400}) page.Line(x, 612, x, 712);
  page.Row(697, {{50, "Piece"}, {120, "Harp"}, {180, "Drums"}, {250, "May"}, {310, "June"}}, "F2");
  std::string rows;
  for (const std::string piece : {"Three songs", "March", "Pavane", "Waltz"}) {
    // The number of line breaks in `rows` is the number of rows so far, because each one begins
    // with a break. The heights are thus 677, 657, 637 and 617.
    const double y = 677 - 20 * static_cast<double>(std::ranges::count(rows, '\n'));
    page.Row(y, {{50, piece}, {120, "yes"}, {180, "no"}, {250, "7.15"}, {310, "8.30"}});
    rows += "\n*" + piece + " | yes | no | 7.15 | 8.30";
  }
  EXPECT_EQ(page.Tables(), Tables{"*Piece | *Harp | *Drums | *May | *June" + rows});
}

// Numbers with commas between them look like the page numbers of an index. Two such columns, each
// with a head, are a table all the same; compare the index among the pages below that must give
// none.
TEST(TableFinder, SeveralListsOfNumbersAreNoneOfPages) {
  PageContent page;
  page.Row(700, {{120, "Lower field"}, {200, "Upper field"}}, "F2");
  page.Row(680, {{50, "Monday"}, {120, "1, 2, 3"}, {200, "22, 23"}})
      .Row(660, {{50, "Tuesday"}, {120, "4, 5"}, {200, "24"}});
  page.Row(640, {{50, "Friday"}, {120, "6, 7, 8"}, {200, "25, 26"}});
  EXPECT_EQ(page.Tables(), Tables{"* | *Lower field | *Upper field\n*Monday | 1, 2, 3 | 22, 23\n*Tuesday | 4, 5 | "
                                  "24\n*Friday | 6, 7, 8 | 25, 26"});
}

// "Number" begins at 200, and the digits below it at 232.5, near its right end. They end at
// 238.06, about where the word does. "Failed" reaches from 130 to about 159 around the digits at
// 150. Both lines of the head must be joined and stand over the right numbers.
TEST(TableFinder, AHeadingOfTwoLinesIsWiderThanTheNumbersBelowIt) {
  PageContent page;
  page.Row(700, {{50, "Time"}, {130, "Failed"}, {200, "Number"}}, "F2").Row(688, {{130, "later"}, {206, "Left"}}, "F2");
  std::string rows;
  for (int i = 0; i < 9; ++i) {
    const std::string time = std::to_string(29 + i) + ".5";
    page.Row(670 - 15 * i, {{50, time}, {150, std::to_string(i)}, {232.5, std::to_string(9 - i)}});
    rows += "\n*" + time + " | " + std::to_string(i) + " | " + std::to_string(9 - i);
  }
  EXPECT_EQ(page.Tables(), Tables{"*Time | *Failed later | *Number Left" + rows});
}

// Cells with just a dash or a star are entries. The stars behind a bar in the expected text come
// from the page, for these cells are no heads. The one at the start of a line is the mark of a
// head.
TEST(TableFinder, SignsAreEntriesOfTheirOwn) {
  PageContent page;
  page.Row(700, {{150, "2 months"}, {220, "1 year"}, {290, "6 years"}});
  for (double y : {712, 694, 638}) page.Line(45, y, 340, y);
  const std::vector<std::string> names = {"tetanus", "polio", "measles", "rubella"};
  for (int i = 0; i < 4; ++i)
    page.Row(680 - 12 * i, {{50, names[i]}, {165, i % 2 ? "*" : "-"}, {235, "-"}, {305, i < 2 ? "*" : "-"}});
  EXPECT_EQ(page.Tables(), Tables{"* | *2 months | *1 year | *6 years\n*tetanus | - | - | *\n*polio | * | - | *\n"
                                  "*measles | - | - | -\n*rubella | * | - | -"});
}

// The head is in Hebrew letters, so the column at 160 comes first and names the rows, and the one
// at 60 follows. In F4 "a" is U+05D0 and "b" is U+05D1. The words below are in Latin letters and
// do not turn the order round again.
TEST(TableFinder, HebrewRowsBeginAtTheRight) {
  PageContent page;
  for (double y : {700, 680, 660, 640}) page.Line(50, y, 250, y);
  for (double x : {50, 150, 250}) page.Line(x, 640, x, 700);
  page.Row(685, {{60, "b"}, {160, "a"}}, "F4")
      .Row(665, {{60, "12"}, {160, "one"}})
      .Row(645, {{60, "15"}, {160, "two"}});
  EXPECT_EQ(page.Tables(), Tables{"*\u05D0 | *\u05D1\n*one | 12\n*two | 15"});
}

// Lines along the edges and a box that touches one of them surround the page. They are drawn like
// the rules of the grid and must neither become a table nor stretch the one between 50 and 250.
TEST(TableFinder, LinesThatDecorateThePageHideNoTable) {
  PageContent page;
  page.Line(20, 20, 580, 20).Line(20, 780, 580, 780).Line(560, 20, 560, 780).Add("560 400 20 60 re S");
  for (double y : {700, 680, 660}) page.Line(50, y, 250, y);
  for (double x : {50, 150, 250}) page.Line(x, 660, x, 700);
  page.Row(685, {{60, "Region"}, {160, "Men"}}).Row(665, {{60, "North"}, {160, "12"}}).Text(50, 500, "Text");
  EXPECT_EQ(page.Tables(), Tables{"*Region | *Men\nNorth | 12"});
}

// Each rule consists of dots 0.7 points long that begin 2.25 points apart. They have to be read as
// one rule from 50 to 340, and the ends of the dots must not count as places where columns part,
// as the joint of broken rules does.
TEST(TableFinder, DotsOfRulesPartNoColumns) {
  PageContent page;
  for (double y : {710, 690, 670, 650})
    for (double x = 50; x < 340; x += 2.25) page.Line(x, y, x + 0.7, y);
  page.Row(695, {{55, "Meter"}, {185, "Last"}, {265, "Now"}}, "F2");
  page.Row(675, {{55, "By day, at home"}, {185, "34,942"}, {265, "35,287"}});
  page.Row(655, {{55, "By night, at home"}, {185, "11,647"}, {265, "11,819"}});
  EXPECT_EQ(page.Tables(), Tables{"*Meter | *Last | *Now\n*By day, at home | 34,942 | 35,287\n"
                                  "*By night, at home | 11,647 | 11,819"});
}

// The one upright rule at 120 parts the names from the numbers and says nothing of the two columns
// of numbers. Likewise, no rules lie between the three rows from 696 to 646. Both are left to the
// places of the texts.
TEST(TableFinder, OneUprightRuleLeavesTheRestToTheText) {
  PageContent page;
  for (double y : {714, 696, 646, 628}) page.Line(50, y, 300, y);
  page.Line(120, 628, 120, 714).Row(701, {{55, "Region"}, {130, "Women"}, {210, "Men"}});
  page.Row(682, {{55, "North"}, {130, "1"}, {210, "2000"}}).Row(668, {{55, "South"}, {130, "300"}, {210, "4"}});
  page.Row(654, {{55, "West"}, {130, "50"}, {210, "600"}}).Row(633, {{55, "All"}, {130, "351"}, {210, "2604"}});
  EXPECT_EQ(
      page.Tables(),
      Tables{"*Region | *Women | *Men\n*North | 1 | 2000\n*South | 300 | 4\n*West | 50 | 600\n*All | 351 | 2604"});
}

// Between the rules at 685 and 615 there are two rows: their lines are 12 points apart, and from
// 660 to 636 it is 24. The drawn row from 700 to 685 has no text at all and must not appear.
TEST(TableFinder, BlankLinesPartTheRowsOfAGroup) {
  PageContent page;
  for (double y : {720, 700, 685, 615}) page.Line(50, y, 300, y);
  for (double x : {50, 150, 300}) page.Line(x, 615, x, 720);
  page.Row(705, {{55, "Name"}, {155, "Use"}}).Row(672, {{55, "Oak"}, {155, "Floors and"}}).Text(155, 660, "barrels");
  page.Row(636, {{55, "Ash"}, {155, "Handles of"}}).Text(155, 624, "tools");
  EXPECT_EQ(page.Tables(), Tables{"*Name | *Use\n*Oak | Floors and barrels\n*Ash | Handles of tools"});
}

// The second piece of the line at 660 begins at 113, left of the column at 150, and runs on across
// it. It fits the columns no more, so the table ends above it, although the line is just 16 points
// below the last row.
TEST(TableFinder, JustifiedTextEndsATable) {
  PageContent page;
  page.Row(700, {{50, "Tree"}, {150, "Fruit"}}, "F2")
      .Row(688, {{50, "Oak"}, {150, "Acorn"}})
      .Row(676, {{50, "Beech"}, {150, "Nut"}});
  page.Row(660, {{50, "Both of them"}, {113, "are found in all woods of the country"}}).Text(50, 648, "today.");
  EXPECT_EQ(page.Tables(), Tables{"*Tree | *Fruit\n*Oak | Acorn\n*Beech | Nut"});
}

// The sum has no name, so its row begins with an empty cell that is no head. In the ruled version
// the grid ends at 666 and the sum stands below it at 650; it has to be added there, too. The
// closing words at 630 stay out.
TEST(TableFinder, SumsStandBelowTheLastColumn) {
  for (const bool isRuled : {false, true}) {
    PageContent page;
    page.Row(700, {{50, "Tree"}, {150, "Price"}}, "F2").Row(685, {{50, "Oak"}, {150, "10"}});
    page.Row(670, {{50, "Beech"}, {150, "20"}}).Text(150, 650, "30").Text(50, 630, "Thank you.");
    if (isRuled)
      for (const double y : {712, 696, 681, 666}) page.Line(45, y, 180, y);
    if (isRuled)
      for (const double x : {45, 140, 180}) page.Line(x, 666, x, 712);
    EXPECT_EQ(page.Tables(), Tables{"*Tree | *Price\n*Oak | 10\n*Beech | 20\n | 30"}) << isRuled;
  }
}

// The small picture from 179 to 192 leaves a gap in the line above, near the table's second column
// at 200. The lines below have texts at 10 and at 50, neither of them at a column of the table.
// None of these may add a row.
TEST(TableFinder, TextBesideATableStaysOutOfIt) {
  PageContent page;
  page.Row(712, {{50, "A picture may stand in a line"}, {196, "of text."}}).Add("179 711 m 185 719 l 192 711 l f");
  page.Row(690, {{150, "Name"}, {200, "Value"}})
      .Row(678, {{150, "This"}, {200, "11"}})
      .Row(666, {{150, "That"}, {200, "2"}});
  page.Row(646, {{10, "Notes"}, {50, "The text goes on below the table, and"}})
      .Row(634, {{10, "stand"}, {50, "ends here."}});
  EXPECT_EQ(page.Tables(), Tables{"*Name | *Value\n*This | 11\n*That | 2"});
}

// Three pages on which blocks stand side by side. The pieces of each block are painted one after
// another before the next block begins, and this order has to keep apart what the lines alone
// would join.
TEST(TableFinder, WhatWasPaintedApartIsNoTableTogether) {
  PageContent letter;
  letter.Text(350, 740, "Bostwick Joinery", "F2");
  letter.Text(50, 697, "Ada Miller").Text(50, 684, "1 Mill Road").Text(50, 671, "Porthaven");
  letter.Row(715.5, {{350, "Place:"}, {420, "Wick"}})
      .Row(700, {{350, "Number:"}, {420, "17"}})
      .Row(684.5, {{350, "Date:"}, {420, "2024"}});
  letter.Row(669, {{350, "Customer:"}, {420, "408"}});
  EXPECT_EQ(letter.Tables(), Tables{"*Place: | Wick\n*Number: | 17\n*Date: | 2024\n*Customer: | 408"});

  PageContent lists;
  for (const double x : {50, 250}) {
    lists.Text(x, 700, "Bring", "F2");
    // The code \225 is a bullet in this encoding. Two lists beside each other would make four neat
    // columns, but they are lists, not tables.
    for (const double y : {685, 670}) lists.Row(y, {{x, "\\225"}, {x + 12, "a thing of yours"}});
  }
  EXPECT_EQ(lists.Tables(), Tables());

  PageContent slip;
  for (const double x : {50, 300}) {
    // Both halves use the same baselines and the same distances between columns. They have to come
    // out as two tables of three columns, not as one of six.
    slip.Row(700, {{x, "Pay"}, {x + 80, "Hours"}, {x + 140, "Sum"}}, "F2");
    for (const double y : {685, 670}) slip.Row(y, {{x, "Night"}, {x + 80, "12"}, {x + 140, "240"}});
  }
  const std::string half = "*Pay | *Hours | *Sum\nNight | 12 | 240\nNight | 12 | 240";
  // The extra parentheses keep the macro from taking the comma between the braces for one between
  // its arguments.
  EXPECT_EQ(slip.Tables(), (Tables{half, half}));
}

TEST(TableFinder, RulesBetweenRowsAreNeitherAboveTheFirstNorBelowTheLast) {
  // Two programmes share lines by chance. Their rules are dots.
  PageContent page;
  for (const double x : {50, 250}) {
    const double top = x == 50 ? 700 : 690;
    // Rules lie between the rows and nowhere else: the first is 18 points below the top line, and
    // the last line stands 12 points below the last rule. So the first and last row are open to
    // one side and must be found nevertheless. The second programme is 10 points lower than the
    // first.
    for (double y : {top - 18, top - 48, top - 66})
      for (double dot = x - 5; dot < x + 120; dot += 1.5) page.Line(dot, y, dot + 0.75, y);
    page.Row(top, {{x, "6:30"}, {x + 25, "Songs of old"}}).Text(x + 25, top - 12, "sailors");
    page.Row(top - 30, {{x, "7:15"}, {x + 25, "The long table for"}}).Text(x + 25, top - 42, "Everybody");
    page.Row(top - 60, {{x, "8:00"}, {x + 25, "News"}}).Row(top - 78, {{x, "8:10"}, {x + 25, "Jazz"}});
  }
  EXPECT_EQ(
      page.Tables(),
      Tables(2, "*6:30 | Songs of old sailors\n*7:15 | The long table for Everybody\n*8:00 | News\n*8:10 | Jazz"));
}

// Both pages look the same, with nine words in three rows and columns, and no rules or bold heads.
// They differ in the order of painting alone: row by row it is a table, column by column it is
// not.
TEST(TableFinder, RowsOfWordsMakeATableWhenTheyArePaintedAsRows) {
  const std::vector<std::vector<std::string>> rows = {
      {"Time", "What", "Where"}, {"Noon", "Opening", "Garden"}, {"Night", "Concert", "Foyer"}};
  PageContent byRow;
  PageContent byColumn;
  for (int i = 0; i < 9; ++i) {
    const auto add = [&](PageContent* page, int row, int column) {
      page->Text(50 + 120 * column, 700 - 15 * row, rows[row][column]);
    };
    // `i / 3` grows slowly and `i % 3` quickly. Used as row and column they give whole rows one
    // after another; swapped, they give whole columns.
    add(&byRow, i / 3, i % 3);
    add(&byColumn, i % 3, i / 3);
  }
  EXPECT_EQ(byRow.Tables().size(), 1U);
  EXPECT_EQ(byColumn.Tables(), Tables());
}

// The same table comes twice with the same columns. The larger heading between the two has to end
// the first and must belong to neither, although it starts at the same x as the first column.
TEST(TableFinder, HeadingsPartTables) {
  PageContent page;
  for (const double y : {700, 600}) {
    page.Heading(50, y, "Summer").Row(y - 20, {{50, "Town"}, {150, "June"}, {250, "July"}}, "F2");
    for (const double row : {35, 50, 65}) page.Row(y - row, {{50, "North"}, {150, "12"}, {250, "9"}});
    for (const double rule : {8, 24, 70}) page.Line(45, y - rule, 300, y - rule);
  }
  const std::string table = "*Town | *June | *July\nNorth | 12 | 9\nNorth | 12 | 9\nNorth | 12 | 9";
  EXPECT_EQ(page.Tables(), (Tables{table, table}));
}

// Bold lines of the usual size mean different things. "Young" stands 15 points from the rows on
// both sides and is a row of the first table. "Money" and "Opening times" have 25 points around
// them, and other columns follow, so they part tables and appear in none.
TEST(TableFinder, HeadingsAsLargeAsTheRowsPartTablesToo) {
  PageContent page;
  page.Row(700, {{50, "Town"}, {150, "Men"}, {250, "Women"}}, "F2").Row(685, {{50, "North"}, {150, "12"}, {250, "9"}});
  page.Text(50, 670, "Young", "F2").Row(655, {{50, "North"}, {150, "3"}, {250, "4"}});
  page.Text(50, 630, "Money", "F2").Row(605, {{50, "Year"}, {200, "Sum"}}, "F2");
  page.Row(590, {{50, "First"}, {200, "300"}}).Row(575, {{50, "Second"}, {200, "150"}});
  page.Text(48, 550, "Opening times", "F2").Row(525, {{50, "Monday"}, {120, "9:00"}, {180, "17:00"}});
  page.Row(510, {{50, "Friday"}, {120, "9:30"}, {180, "16:00"}})
      .Row(495, {{50, "Sunday"}, {120, "11:00"}, {180, "12:30"}});
  EXPECT_EQ(page.Tables(), (Tables{"*Town | *Men | *Women\nNorth | 12 | 9\nYoung |  | \nNorth | 3 | 4",
                                   "*Year | *Sum\n*First | 300\n*Second | 150",
                                   "*Monday | 9:00 | 17:00\n*Friday | 9:30 | 16:00\n*Sunday | 11:00 | 12:30"}));
}

// The two grounds above end at 700, right on the top rule of the grid, and meet at 170, where the
// grid has an upright rule, too. Their texts have several lines and must not become rows above the
// head.
TEST(TableFinder, TextThatTouchesATableStaysOutOfIt) {
  PageContent page;
  page.Add(".9 g 50 700 120 60 re f 170 700 180 60 re f 0 g");
  for (double y : {740, 725, 710})
    page.Text(55, y, "a spoon of something").Text(175, y, "Stir it until it is done at last.");
  for (double x : {50, 110, 170, 260, 350}) page.Line(x, 660, x, 700);
  for (double y : {700, 680, 660}) page.Line(50, y, 350, y);
  page.Row(685, {{55, "For one"}, {115, "Energy"}, {175, "Fat"}, {265, "Protein"}}, "F2");
  page.Row(665, {{55, "Bread"}, {115, "382 kcal"}, {175, "11 g"}, {265, "10 g"}});
  EXPECT_EQ(page.Tables(), Tables{"*For one | *Energy | *Fat | *Protein\nBread | 382 kcal | 11 g | 10 g"});
}

// The two addresses begin at 50 and 300, the data above them at 50 and 150. A gap of 25 points
// lies between, against 15 among the rows. Neither may the addresses go on with the table, nor may
// they become one of their own.
TEST(TableFinder, AddressesBelowDataAreNoRowsOfThem) {
  PageContent page;
  page.Row(740, {{50, "Number"}, {150, "6518"}}).Row(725, {{50, "Date"}, {150, "25/9/2026"}});
  page.Row(710, {{50, "Customer"}, {150, "60147"}});
  page.Row(685, {{50, "Deliver to"}, {300, "Invoice to"}}).Row(672, {{50, "Ada Miller"}, {300, "Miller Joinery"}});
  page.Row(659, {{50, "1 Mill Road"}, {300, "Linden Lane 4"}});
  EXPECT_EQ(page.Tables(), Tables{"*Number | 6518\n*Date | 25/9/2026\n*Customer | 60147"});
}

// The second bold head uses the same columns as the first and has a rule below it, too. It must
// begin another table and not become a row in the middle of one. The distance of 25 points to the
// row above, instead of 15, agrees with that.
TEST(TableFinder, HeadsThatComeAgainBeginATable) {
  PageContent page;
  page.Row(700, {{50, "Payments"}, {200, "Amount"}}, "F2").Line(45, 694, 300, 694);
  page.Row(680, {{50, "Bonus"}, {200, "245.40"}}).Row(665, {{50, "Travel"}, {200, "46.10"}});
  page.Row(640, {{50, "Deductions"}, {200, "Amount"}}, "F2").Line(45, 634, 300, 634);
  page.Row(620, {{50, "Union"}, {200, "64.25"}}).Row(605, {{50, "Pension"}, {200, "33.25"}});
  EXPECT_EQ(page.Tables(), (Tables{"*Payments | *Amount\n*Bonus | 245.40\n*Travel | 46.10",
                                   "*Deductions | *Amount\n*Union | 64.25\n*Pension | 33.25"}));
}

// All lines are 26 points apart, from 740 down to 636, so distance shows nothing. "Cleaning" is a
// row with a single text. The first and third of the rows with data are filled, from 9 points
// below the baseline to 17 above it, which makes the grounds as high as the rows.
TEST(TableFinder, HeadsStandAsFarFromTheRowsAsTheseFromEachOther) {
  PageContent page;
  page.Row(740, {{55, "Article"}, {155, "Number"}, {255, "Price"}}, "F2").Text(55, 714, "Cleaning", "F2");
  const std::vector<std::string> names = {"Shirt", "Coat", "Blanket"};
  for (int i = 0; i < 3; ++i) {
    const double y = 688 - 26 * i;
    for (double x : {50, 150, 250})
      if (i != 1) page.Add("0.8 g " + std::to_string(x) + " " + std::to_string(y - 9) + " 100 26 re f 0 g");
    page.Row(y, {{55, names[i]}, {155, "884" + std::to_string(i)}, {255, "8.90"}});
  }
  EXPECT_EQ(page.Tables(), Tables{"*Article | *Number | *Price\nCleaning |  | \n*Shirt | 8840 | 8.90\n"
                                  "*Coat | 8841 | 8.90\n*Blanket | 8842 | 8.90"});
}

// Each page has a complete grid and one plain font, which leaves the words as the only sign of
// what is a head. In the first two cases the top row is of the same kind as the rest and heads
// nothing.
TEST(TableFinder, WhatRowsAndColumnsSayTellsWhichOfThemAreHeads) {
  struct Case {
    std::vector<std::vector<std::string>> rows;
    std::string table;
  };
  const Case cases[] = {
      {{{"Monday", "19:30", "Choir"}, {"Friday", "10:00", "Coffee"}, {"Sunday", "9:30", "Walk"}},
       "*Monday | 19:30 | Choir\n*Friday | 10:00 | Coffee\n*Sunday | 9:30 | Walk"},
      {{{"Size", "85 cm", "Depth"}, {"Water", "44 l", "Used"}, {"Use", "49 kWh", "A year"}},
       "*Size | 85 cm | Depth\n*Water | 44 l | Used\n*Use | 49 kWh | A year"},
      {{{"Pl.", "Team", "Won"}, {"1", "Rovers", "14"}, {"2", "Town", "12"}},
       "*Pl. | *Team | *Won\n1 | *Rovers | 14\n2 | *Town | 12"},
      {{{"Stop", "Time"},
        {"Fenby", "dep. 9:12"},
        {"Orrin", "arr. 9:40"},
        {"Orrin", "dep. 9:55"},
        {"Mill", "arr. 10:20"}},
       "*Stop | *Time\n*Fenby | dep. 9:12\n*Orrin | arr. 9:40\n*Orrin | dep. 9:55\n*Mill | arr. 10:20"},
      {{{"Year", "1", "2", "3", "4", "5"}, {"2025", "a", "b", "a", "c", "a"}, {"2026", "b", "b", "c", "c", "a"}},
       "*Year | *1 | *2 | *3 | *4 | *5\n*2025 | a | b | a | c | a\n*2026 | b | b | c | c | a"},
      {{{"Region", "Shop", "Sales"},
        {"North", "Aldby", "4"},
        {"", "Brack", "2"},
        {"South", "Orrin", "6"},
        {"", "Ely", "3"}},
       "*Region | *Shop | *Sales\n*North [2x1] | *Aldby | 4\n*Brack | 2\n*South [2x1] | *Orrin | 6\n*Ely | 3"},
      {{{"Hour", "Monday", "Friday"}, {"1", "Maths", "Art"}, {"2", "Art", "Music"}},
       "*Hour | *Monday | *Friday\n*1 | Maths | Art\n*2 | Art | Music"},
      {{{"Sample", "Mass", "Size"}, {"", "kg", "mm"}, {"First", "1.2", "310"}, {"Second", "0.9", "295"}},
       "*Sample | *Mass | *Size\n* | *kg | *mm\n*First | 1.2 | 310\n*Second | 0.9 | 295"}};
  for (const Case& one : cases) {
    PageContent page;
    // The grid fits the case: for three rows of three cells it ends at 290 on the right and at 640
    // below. All steps are whole numbers, so the loops hit their last value exactly and draw the
    // closing rules as well.
    const double right = 50 + 80.0 * one.rows.front().size();
    const double bottom = 700 - 20.0 * one.rows.size();
    for (double x = 50; x <= right; x += 80) page.Line(x, bottom, x, 700);
    for (double y = bottom; y <= 700; y += 20) page.Line(50, y, right, y);
    for (size_t row = 0; row < one.rows.size(); ++row)
      for (size_t column = 0; column < one.rows[row].size(); ++column)
        page.Text(55 + 80.0 * column, 685 - 20.0 * row, one.rows[row][column]);
    EXPECT_EQ(page.Tables(), Tables{one.table});
  }
}

// In the first table the heads are as evenly spaced as the numbers, 40 points apart, and in the
// same font. In the second they are sizes, numbers over numbers, and bold is what sets them apart.
TEST(TableFinder, HeadsMayHaveEvenGapsOrBeNumbers) {
  PageContent page;
  page.Row(700, {{50, "ABC"}, {90, "BCA"}, {130, "CAB"}, {170, "ACB"}});
  page.Row(688, {{50, "12"}, {90, "13"}, {130, "9"}, {170, "15"}})
      .Row(676, {{50, "7"}, {90, "8"}, {130, "6"}, {170, "5"}});
  page.Row(500, {{50, "Size"}, {120, "36"}, {170, "38"}}, "F2").Row(485, {{50, "Chest"}, {120, "84"}, {170, "88"}});
  page.Row(470, {{50, "Hips"}, {120, "92"}, {170, "96"}});
  EXPECT_EQ(page.Tables(), (Tables{"*ABC | *BCA | *CAB | *ACB\n*12 | 13 | 9 | 15\n*7 | 8 | 6 | 5",
                                   "*Size | *36 | *38\n*Chest | 84 | 88\n*Hips | 92 | 96"}));
}

// All entries are plain words in one font at even distances. The rule below the first row is 2
// points wide, the others 0.4, and this alone marks the head.
TEST(TableFinder, TheWidestRuleStandsBelowTheHead) {
  PageContent page;
  const std::vector<std::vector<std::string>> rows = {{"Task", "Who", "Until"},
                                                      {"Hall", "Anna", "Friday"},
                                                      {"Flyers", "Jonas", "Sunday"},
                                                      {"Drinks", "Maria", "Monday"}};
  for (int i = 0; i < 4; ++i) {
    const double y = 700 - 25 * i;
    page.Row(y, {{50, rows[i][0]}, {150, rows[i][1]}, {250, rows[i][2]}});
    // The width is set anew before every rule, since it would otherwise stay as it was for the
    // last one.
    page.Add(i == 0 ? "2 w" : ".4 w").Line(50, y - 10, 350, y - 10);
  }
  EXPECT_EQ(page.Tables(), Tables{"*Task | *Who | *Until\n*Hall | Anna | Friday\n*Flyers | Jonas | Sunday\n"
                                  "*Drinks | Maria | Monday"});
}

// Nothing is drawn, so the second line of heads has to show what the first spans: "Price" at 150
// stands above the columns at 150 and 210, "Post" at 300 above those at 300 and 390. "Goods" has
// nothing below it in the head and takes both lines.
TEST(TableFinder, HeadingsOverSeveralColumnsNeedNoRule) {
  PageContent page;
  page.Row(700, {{50, "Goods"}, {150, "Price"}, {300, "Post"}}, "F2");
  page.Row(680, {{150, "Here"}, {210, "Away"}, {300, "Days"}, {390, "Cost"}}, "F2");
  page.Row(660, {{50, "Lamp"}, {150, "19.00"}, {210, "24.00"}, {300, "2"}, {390, "4.00"}});
  page.Row(640, {{50, "Chair"}, {150, "49.00"}, {210, "55.00"}, {300, "5"}, {390, "9.00"}});
  EXPECT_EQ(page.Tables(), Tables{"*Goods [2x1] | *Price [1x2] | *Post [1x2]\n*Here | *Away | *Days | *Cost\n"
                                  "*Lamp | 19.00 | 24.00 | 2 | 4.00\n*Chair | 49.00 | 55.00 | 5 | 9.00"});
}

TEST(TableFinder, TextsOfTwoColumnsMayStandAsCloseAsWords) {
  PageContent page;
  // "Lot" ends near 65.6 and "Description" begins at 69, hardly more than the 2.78 points of a
  // blank. In the row numbered 313 the gap is even smaller, about 2.3 points. The other rows must
  // show that a column begins there.
  page.Row(700, {{50, "Lot"}, {69, "Description"}, {250, "Price"}}, "F2").Line(50, 695, 280, 695);
  const std::vector<NamedRow> rows = {
      {"1", "Chest of drawers", "60"}, {"2", "Table", "150"}, {"313", "Pair of chairs", "200"}, {"4", "Mirror", "45"}};
  EXPECT_EQ(page.Tables(), Tables{"*Lot | *Description | *Price" + AddRows(&page, {50, 69, 250}, rows)});
}

/// Where a number begins that ends at `right`, as spreadsheets set them.
double EndingAt(double right, const std::string& digits) { return right - 5.56 * digits.size(); }

TEST(TableFinder, CellsOfSpreadsheetsStandAsCloseAsWords) {
  // Heads at the left of their columns, numbers at the right, and text right behind them.
  PageContent page;
  page.Row(700, {{50, "Code"}, {102, "Article"}, {212, "In stock"}, {272, "Sold"}, {332, "Seen"}});
  std::string said = "*Code | *Article | *In stock | *Sold | *Seen";
  double y = 700;
  const std::vector<std::array<std::string, 5>> rows = {{"3139", "Puncture", "7", "15", "yes"},
                                                        {"6135", "Black and white page", "120", "8", "no"},
                                                        {"3749", "Blanket", "31", "", "no"},
                                                        {"8680", "Child seat", "5", "112", "yes"}};
  for (const auto& [code, article, stock, sold, seen] : rows) {
    // A digit is 5.56 points wide at this size, so "3139" begins at 77.76 and ends at 100, just 2
    // points before the article. That is less than a blank. An empty number is placed at the right
    // edge and paints nothing.
    page.Row(y -= 13, {{EndingAt(100, code), code}, {102, article}, {EndingAt(270, stock), stock}});
    // Uses the height that the call above has already lowered, so both halves stand on one line.
    page.Row(y, {{EndingAt(330, sold), sold}, {332, seen}});
    said += "\n*" + code + " | " + article + " | " + stock + " | " + sold + " | " + seen;
  }
  EXPECT_EQ(page.Tables(), Tables{said});
}

// The columns inside each table nearly touch, with numbers that end at 150 or 200 right beside the
// next ones. From 200 to 260 no row has any text, and this strip parts the tables. The points in
// the numbers are narrower than digits, so those numbers end slightly before the edge.
TEST(TableFinder, AnEmptyColumnPartsTwoTablesOfASpreadsheet) {
  // Numbers of different length leave no white strip in front of their head, and some cells are empty.
  PageContent page;
  const std::vector<std::array<std::string, 6>> rows = {{"Rent", "1820.50", "940.00", "2019", "31", "1204"},
                                                        {"Power", "", "77.10", "2020", "8", "998"},
                                                        {"Printing", "61.00", "", "2021", "112", "1350"},
                                                        {"Travel", "305.25", "12.40", "2022", "5", "77"}};
  page.Text(50, 726, "Our year");
  page.Row(700, {{50, "Item"}, {102, "Planned"}, {152, "Spent"}, {260, "Year"}, {287, "Guests"}, {332, "Nights"}});
  std::string left = "*Item | *Planned | *Spent";
  std::string right = "*Year | *Guests | *Nights";
  double y = 700;
  for (const auto& [item, planned, spent, year, guests, nights] : rows) {
    page.Row(y -= 13, {{50, item}, {EndingAt(150, planned), planned}, {EndingAt(200, spent), spent}});
    page.Row(y, {{EndingAt(285, year), year}, {EndingAt(330, guests), guests}, {EndingAt(375, nights), nights}});
    left += "\n*" + item + " | " + planned + " | " + spent;
    right += "\n*" + year + " | " + guests + " | " + nights;
  }
  EXPECT_EQ(page.Tables(), (Tables{left, right}));
}

// The grid goes on above the head: a row with just the title and an empty one are drawn like all
// the others. The table must begin at the third drawn row and leave the title out.
TEST(TableFinder, ATitleInThePrintedGridIsNoHead) {
  PageContent page;
  for (double y : {720, 700, 680, 660, 640, 620}) page.Line(50, y, 350, y);
  for (double x : {50, 150, 250, 350}) page.Line(x, 620, x, 720);
  page.Text(55, 705, "Hours").Row(665, {{55, "Day"}, {155, "From"}, {255, "Until"}});
  page.Row(645, {{55, "Monday"}, {155, "9:00"}, {255, "16:00"}})
      .Row(625, {{55, "Friday"}, {155, "8:30"}, {255, "12:15"}});
  EXPECT_EQ(page.Tables(), Tables{"*Day | *From | *Until\n*Monday | 9:00 | 16:00\n*Friday | 8:30 | 12:15"});
}

// Rows are 13 points apart, but from 661 to 635 it is 26, as if one line were blank. The line
// there has words where the rows above have numbers, so it heads a new table of three columns.
TEST(TableFinder, AnotherHeadBelowABlankLineBeginsATable) {
  PageContent page;
  page.Row(700, {{50, "Item"}, {150, "May"}, {270, "July"}, {330, "August"}});
  // One head has two lines, and the upper stands alone at 712. It must join "June" and not become
  // a row of its own.
  page.Text(210, 712, "Early").Text(210, 700, "June");
  page.Row(687, {{50, "Rent"}, {165, "120"}, {225, "131"}, {285, "142"}, {345, "153"}});
  page.Row(674, {{50, "Power"}, {165, "220"}, {225, "231"}, {285, "242"}, {345, "253"}});
  page.Row(661, {{50, "Water"}, {165, "320"}, {225, "331"}, {285, "342"}, {345, "353"}});
  page.Row(635, {{50, "Month"}, {150, "Planned"}, {210, "Spent"}});
  page.Row(622, {{50, "May"}, {165, "410"}, {225, "411"}});
  page.Row(609, {{50, "June"}, {165, "510"}, {225, "511"}});
  page.Row(596, {{50, "July"}, {165, "610"}, {225, "611"}});
  EXPECT_EQ(page.Tables(), (Tables{"*Item | *May | *Early June | *July | *August\n*Rent | 120 | 131 | 142 | 153\n"
                                   "*Power | 220 | 231 | 242 | 253\n*Water | 320 | 331 | 342 | 353",
                                   "*Month | *Planned | *Spent\n*May | 410 | 411\n*June | 510 | 511\n"
                                   "*July | 610 | 611"}));
}

// The heads come twice from left to right, which shows that a list was broken in two for want of
// height. No rule and no empty column says so; the gap between the halves is like the others.
TEST(TableFinder, ALongListInTwoPartsIsTwoTables) {
  PageContent page;
  const std::vector<double> x = {50, 140, 200, 290};
  page.Row(700, {{x[0], "Name"}, {x[1], "Room"}, {x[2], "Name"}, {x[3], "Room"}}, "F2");
  page.Row(680, {{x[0], "Amara"}, {x[1], "12"}, {x[2], "Nadia"}, {x[3], "7"}});
  page.Row(660, {{x[0], "Bela"}, {x[1], "31"}, {x[2], "Petra"}, {x[3], "15"}});
  page.Row(640, {{x[0], "Greta"}, {x[1], "4"}, {x[2], "Rosa"}, {x[3], "22"}});
  EXPECT_EQ(page.Tables(), (Tables{"*Name | *Room\n*Amara | 12\n*Bela | 31\n*Greta | 4",
                                   "*Name | *Room\n*Nadia | 7\n*Petra | 15\n*Rosa | 22"}));
}

// The times begin 28 points apart, and each is 25.02 points wide with 2.78 more for the blank
// behind it. Just 0.2 points are left between them, yet each has to be a cell. The blank is
// painted but must not appear in the result.
TEST(TableFinder, TimesBesideEachOtherAreColumns) {
  // A program that reads scans puts a blank behind each of them.
  PageContent page;
  std::string said;
  double y = 700;
  for (const auto& [stop, minute] : std::vector<std::pair<std::string, std::string>>{
           {"Hospital", "16"}, {"School Lane", "24"}, {"Market Square", "32"}, {"Fishers Green", "36"}}) {
    std::vector<std::pair<double, std::string>> row = {{50, stop}};
    said += (said.empty() ? "*" : "\n*") + stop;
    for (int hour = 5; hour < 10; ++hour) {
      const std::string time = "0" + std::to_string(hour) + ":" + minute;
      row.push_back({140 + 28 * (hour - 5), time + " "});
      said += " | " + time;
    }
    page.Row(y -= 20, row);
  }
  EXPECT_EQ(page.Tables(), Tables{said});
}

// Heads and marks are in the same font without rules. The same few letters come again and again
// below, while the words of the first line do not, so that line is the head.
TEST(TableFinder, HeadsStandAboveMarksThatComeAgain) {
  PageContent page;
  page.Row(700, {{50, "Name"}, {150, "English"}, {230, "History"}, {310, "Sport"}});
  page.Row(687, {{50, "Nadia"}, {150, "B"}, {230, "A"}, {310, "B"}});
  page.Row(674, {{50, "Hamish"}, {150, "B"}, {230, "C"}, {310, "D"}});
  page.Row(661, {{50, "Farida"}, {150, "D"}, {230, "A"}, {310, "B"}});
  page.Row(648, {{50, "Greta"}, {150, "D"}, {230, "C"}, {310, "D"}});
  EXPECT_EQ(page.Tables(), Tables{"*Name | *English | *History | *Sport\n*Nadia | B | A | B\n"
                                  "*Hamish | B | C | D\n*Farida | D | A | B\n*Greta | D | C | D"});
}

// The entries of the last column mix words with numbers, as "Who" has plain names below it.
// Nothing in the look of the first line sets it apart, so what the column holds must show that
// "Until" is a head.
TEST(TableFinder, AWordHeadsDatesThatAreWrittenOut) {
  PageContent page;
  page.Row(700, {{50, "Task"}, {190, "Who"}, {300, "Until"}});
  page.Row(680, {{50, "Call the roofer"}, {190, "Rosa"}, {300, "8 September 2026"}});
  page.Row(660, {{50, "Buy labels"}, {190, "Stefan"}, {300, "20 July 2026"}});
  page.Row(640, {{50, "Hire the tents"}, {190, "Greta"}, {300, "14 December 2026"}});
  EXPECT_EQ(page.Tables(), Tables{"*Task | *Who | *Until\n*Call the roofer | Rosa | 8 September 2026\n"
                                  "*Buy labels | Stefan | 20 July 2026\n*Hire the tents | Greta | 14 December 2026"});
}

// The second line has figures as the rows do, but no name at its left, and it stands 12 points
// below the head with 20 to the next row. It goes into the heads, which become "Valley 940 m" and
// "Summit 2110 m".
TEST(TableFinder, ALineWithoutANameBelongsToTheHeadAboveIt) {
  PageContent page;
  page.Row(700, {{130, "Valley"}, {210, "Summit"}}, "F2").Row(688, {{130, "940 m"}, {210, "2110 m"}});
  page.Row(668, {{50, "Snow"}, {130, "35 cm"}, {210, "180 cm"}}).Row(650, {{50, "New"}, {130, "4 cm"}, {210, "20 cm"}});
  page.Row(632, {{50, "Wind"}, {130, "12 km/h"}, {210, "50 km/h"}});
  EXPECT_EQ(page.Tables(), Tables{"* | *Valley 940 m | *Summit 2110 m\n*Snow | 35 cm | 180 cm\n*New | 4 cm | 20 "
                                  "cm\n*Wind | 12 km/h | 50 km/h"});
}

// Upright rules enclose the cells of the first row and end at 680. Below, there are just level
// rules, in pieces of 100 points. The whole has to be one table, not a small one with text beneath
// it.
TEST(TableFinder, OnlyTheHeadMayHaveUprightRules) {
  PageContent page;
  for (double y : {700, 680, 660, 640})
    for (double x : {50, 150, 250}) page.Line(x, y, x + 100, y);
  for (double x : {50, 150, 250, 350}) page.Line(x, 680, x, 700);
  page.Row(685, {{55, "Tree"}, {155, "Height"}, {255, "Age"}}).Row(665, {{55, "Oak"}, {155, "21 m"}, {255, "310"}});
  page.Row(645, {{55, "Beech"}, {155, "33 m"}, {255, "140"}});
  EXPECT_EQ(page.Tables(), Tables{"*Tree | *Height | *Age\n*Oak | 21 m | 310\n*Beech | 33 m | 140"});
}

// A box between two rules is 40 points high and holds two lines, each with a name and a measure.
// They are two rows, not one cell of two lines. The upright rule at 150 is left out beside
// "Washing" and "Spinning", which therefore span both columns.
TEST(TableFinder, EachLineOfMeasuresIsARow) {
  PageContent page;
  for (double y : {720, 700, 660, 640, 600}) page.Line(50, y, 300, y);
  for (double x : {50, 300}) page.Line(x, 600, x, 720);
  page.Line(150, 660, 150, 700).Line(150, 600, 150, 640);
  page.Text(55, 705, "Washing", "F2").Row(687, {{55, "Load"}, {155, "8 kg"}}).Row(667, {{55, "Time"}, {155, "3:28 h"}});
  page.Text(55, 645, "Spinning", "F2")
      .Row(627, {{55, "Speed"}, {155, "9 rpm"}})
      .Row(607, {{55, "Left"}, {155, "53 %"}});
  EXPECT_EQ(page.Tables(), Tables{"Washing [1x2]\n*Load | 8 kg\n*Time | 3:28 h\n"
                                  "Spinning [1x2]\n*Speed | 9 rpm\n*Left | 53 %"});
}

// Both tables share all baselines and have filled rows at the same heights, with a gap from 250 to
// 300. The left one is painted completely before the right one.
TEST(TableFinder, ATableEndsWhereAnotherOneStandsBesideIt) {
  // Sundays have few buses, so the last column seems to belong to the table beside it.
  PageContent page;
  std::string left = "*Hour | *Monday | *Sunday";
  std::string right = "*Min. | *Stop";
  page.Add(".8 g 50 695 200 15 re f 300 695 150 15 re f 0 g");
  page.Row(700, {{55, "Hour"}, {120, "Monday"}, {200, "Sunday"}}, "F2");
  for (int i = 0; i < 8; ++i) {
    const double y = 685 - 15 * i;
    const std::string hour = std::to_string(10 + i);
    if (i % 2 == 1) page.Add(".9 g 50 " + std::to_string(y - 5) + " 200 15 re f 0 g");
    page.Row(y, {{55, hour}, {120, "15 45"}});
    // Three of the eight rows have an entry here, the last ones. The upper part of the column is
    // empty, which makes it easy to count it to the wrong side.
    if (i > 4) page.Text(200, y, "30");
    left += "\n*" + hour + " | 15 45 | " + (i > 4 ? "30" : "");
  }
  page.Row(700, {{305, "Min."}, {350, "Stop"}}, "F2");
  for (int i = 0; i < 8; ++i) {
    const double y = 685 - 15 * i;
    if (i % 2 == 1) page.Add(".9 g 300 " + std::to_string(y - 5) + " 150 15 re f 0 g");
    page.Row(y, {{305, std::to_string(3 * i)}, {350, "Road " + std::string(1, static_cast<char>('A' + i))}});
    right += "\n*" + std::to_string(3 * i) + " | Road " + std::string(1, static_cast<char>('A' + i));
  }
  EXPECT_EQ(page.Tables(), (Tables{left, right}));
}

// Four tables on one page, each with something that could hide it: rows 35 points apart and one
// with a name alone; line numbers in front of the names; a single row below the head; and two
// columns without a head, 28 points apart.
TEST(TableFinder, RowsMayStandFarApartOrBeNumbered) {
  PageContent page;
  page.Row(700, {{50, "Age"}, {150, "Dose"}, {250, "A day"}}, "F2");
  // The code \275 is the sign for one half in this encoding, U+00BD in the expected text.
  page.Text(50, 665, "Syrup").Row(630, {{50, "Child"}, {150, "\\275"}, {250, "2"}});
  page.Row(595, {{50, "Adult"}, {150, "2"}, {250, "3"}});
  page.Row(500, {{50, "Line"}, {80, "Income"}, {250, "Sum"}}, "F2");
  page.Row(485, {{50, "1"}, {80, "From work"}, {250, "8,759"}})
      .Row(470, {{50, "2"}, {80, "From letting"}, {250, "1,107"}});
  page.Row(300, {{52, "Closes"}, {150, "Leaves"}, {250, "Arrives"}})
      .Row(285, {{57.5, "9:15"}, {156.4, "9:50"}, {253, "10:05"}});
  page.Row(200, {{50, "Monday"}, {150, "9:15"}}).Row(172, {{50, "Friday"}, {150, "8:30"}});
  page.Row(144, {{50, "Sunday"}, {150, "7:45"}});
  EXPECT_EQ(page.Tables(), (Tables{"*Age | *Dose | *A day\nSyrup |  | \n*Child | \u00BD | 2\n*Adult | 2 | 3",
                                   "*Line | *Income | *Sum\n1 | *From work | 8,759\n2 | *From letting | 1,107",
                                   "*Closes | *Leaves | *Arrives\n9:15 | 9:50 | 10:05",
                                   "*Monday | 9:15\n*Friday | 8:30\n*Sunday | 7:45"}));
}

// The rule lies at 683, below the first row of data at 687 and not right below the head at 700. It
// must not draw that row into the head, although its name is bold like the heads.
TEST(TableFinder, NumbersBelowTheHeadAreNoneOfIt) {
  PageContent page;
  page.Row(700, {{120, "Days"}, {170, "Late"}}, "F2").Text(50, 687, "Autumn", "F2").Row(687, {{120, "70"}, {170, "1"}});
  page.Line(45, 683, 220, 683).Text(50, 673, "Spring", "F2").Row(673, {{120, "65"}, {170, "2"}});
  EXPECT_EQ(page.Tables(), Tables{"* | *Days | *Late\n*Autumn | 70 | 1\n*Spring | 65 | 2"});
}

// The first two rows of data hold words like the head, and numbers begin in the third. The change
// from words to numbers thus does not show where the head ends; the bold font of the first line
// does.
TEST(TableFinder, RowsOfWordsAboveThoseOfNumbersAreNoHeads) {
  PageContent page;
  page.Row(700, {{50, "Glasses"}, {150, "Basic"}, {250, "Best"}}, "F2");
  const std::vector<NamedRow> rows = {{"Coating", "none", "Against light"},
                                      {"Warranty", "None", "Two years"},
                                      {"Lenses", "189", "298"},
                                      {"Frame", "79", "85"},
                                      {"Case", "5", "5"},
                                      {"Sum", "273", "388"}};
  EXPECT_EQ(page.Tables(), Tables{"*Glasses | *Basic | *Best" + AddRows(&page, {50, 150, 250}, rows)});
}

// In the upper half contents stand at the left, and text or numbered formulas at the right. The
// lower half is running text in both columns, 10 points apart, since 50 + 207 is 257 and the next
// column begins at 267. Some of this may be read as a table, but none may hold parts of both
// columns.
TEST(TableFinder, ColumnsOfThePageMakeNoTableTogether) {
  const std::string text = "running text that fills the whole line of its column";  // 207 points wide
  PageContent page;
  for (int i = 0; i < 10; ++i) {
    const double y = 700 - 12 * i;
    page.Row(y - 200, {{50, text}, {267, text}});
    // The number ends near 257, flush with the right edge of its column. The count of n's changes
    // from line to line, so the entries differ in width.
    page.Row(y, {{50, "Section " + std::string(1 + i % 4, 'n')}, {150, ". . . . . . . ."}, {251.5, std::to_string(i)}});
    if (i % 2 == 0) page.Text(267, y, text);
    if (i % 2 == 1) page.Row(y, {{330, "a = b + c"}, {462, "(" + std::to_string(i) + ")"}});
  }
  for (const std::string& table : page.Tables())
    EXPECT_TRUE(table.find("Section") == table.npos || table.find("a = b") == table.npos) << table;
}

// Pages whose texts line up and that must give no table at all. They are filled by index in no
// strict order, and the name of a case is printed when its result differs.
TEST(TableFinder, OtherColumnsAreNoTables) {
  struct Case {
    const char* name;
    PageContent page;
  };
  // All pages are made at once and then filled in place, which the const member in them allows.
  // The number has to exceed the highest index used, 18.
  std::vector<Case> cases(19);
  cases[0].name = "running text in two columns";
  cases[1].name = "a list with numbers";
  cases[2].name = "program text";
  cases[3].name = "a chart";
  cases[4].name = "a frame around text";
  cases[5].name = "a list between two rules";
  cases[6].name = "contents";
  cases[7].name = "narrow columns";
  cases[8].name = "rules between columns";
  cases[9].name = "the head and the foot of a slide";
  cases[11].name = "a note that covers a part of a heading's ground";
  cases[12].name = "an index";
  cases[13].name = "a title on the line of a frame";
  cases[14].name = "an index with a page for each entry";
  cases[15].name = "text in three languages";
  cases[16].name = "words on grounds of their own in two lines of text";
  cases[17].name = "paragraphs that are counted in the margin";
  cases[18].name = "columns of text on white grounds that nobody sees";
  cases[10].name = "formulas, their numbers and a matrix";
  const std::vector<std::string> prose = {"The people of the village had", "known for years that the bridge",
                                          "would not hold, and yet nobody", "thought of building another one",
                                          "before the river rose again."};
  const std::vector<std::string> narrow = {"the path below the", "mill stays closed to", "all who walk or ride",
                                           "until the new bridge"};
  // Lays 15 lines, 12 points apart from 700 to 532, on eight of the pages that need many lines.
  for (int i = 0; i < 15; ++i) {
    const double y = 700 - 12 * i;
    // Each column takes the same four lines, shifted by one, so neighbours on a line have nothing
    // to do with each other.
    cases[7].page.Row(y, {{50, narrow[i % 4]}, {160, narrow[(i + 1) % 4]}, {270, narrow[(i + 2) % 4]}});
    cases[8].page.Row(y, {{50, prose[i % 5]}, {220, prose[(i + 2) % 5]}});
    // The same two columns as on page 8, which gets rules later. The two differ in the rules
    // alone.
    cases[0].page.Row(y, {{50, prose[i % 5]}, {220, prose[(i + 2) % 5]}});
    cases[1].page.Row(y, {{50, std::to_string(i + 1) + "."}, {70, "Step " + std::string(1 + i % 4, 'n')}});
    cases[5].page.Row(y, {{50, "-"}, {70, "Item " + std::string(1 + i % 4, 'n')}});
    cases[6].page.Row(
        y,
        {{50, "Chapter " + std::string(1 + i % 4, 'n')}, {150, ". . . . . . . ."}, {300, std::to_string(3 * i + 1)}});
    const std::string pages = std::to_string(i + 1) + ", " + std::to_string(3 * i + 5);
    cases[12].page.Row(y,
                       {{50, "Entry"}, {90, ". . . . . ."}, {150, pages}, {210, "Word"}, {250, ". . ."}, {280, "7"}});
    // The page numbers jump: 10, 47, 84, then 38. Those of the contents on page 6 rise steadily,
    // so an index cannot be known by rising numbers.
    cases[14].page.Row(
        y,
        {{50, "entry" + std::string(1 + i % 4, 'n')}, {100, ". . . . . . ."}, {160, std::to_string(10 + 37 * i % 83)}});
    cases[2].page.Row(y, {{50, "int"}, {100, "value"}, {160, "= " + std::to_string(i)}}, "F3");
  }
  cases[2].page.Text(50, 720,
                     "The program prints what follows. It does so each time that somebody starts it, whoever it is.");
  std::string curve = "100 600 m";
  for (int i = 0; i < 6; ++i) {
    const double y = 600 + 20 * i;
    cases[3].page.Line(100, y, 300, y).Row(y - 3, {{80, std::to_string(20 * i)}, {305, std::to_string(3 * i)}});
    cases[3].page.Text(110 + 35 * i, 585, std::to_string(1997 + i));
    curve += " " + std::to_string(130 + 30 * i) + " " + std::to_string(610 + (i % 3) * 30) + " l";
  }
  cases[3].page.Add(curve + " S");
  cases[4].page.Add("50 600 300 60 re S").Text(60, 640, "Mind that this box is").Text(60, 625, "no table at all");
  // A white patch from 130 to 190 covers a part of the upper edge at 660, and the title stands in
  // it. The broken edge must not count as the start of a column.
  cases[13].page.Add("50 600 300 60 re S 1 g 130 650 60 20 re f 0 g").Text(140, 657, "Mind");
  cases[13]
      .page.Text(60, 635, "Nobody who reads what this frame says")
      .Text(60, 620, "would ever take it for a table.");
  cases[15].page.Row(712, {{50, "Warranty"}, {230, "Garantie"}, {410, "Garanzia"}}, "F2");
  for (int i = 0; i < 4; ++i)
    cases[15].page.Row(700 - 12 * i, {{50, prose[i]}, {230, prose[i + 1]}, {410, prose[(i + 2) % 5]}});
  // White grounds, 2 points apart, lie behind pieces of both columns and look like six cells. On a
  // white page they cannot be seen, so they may not count as such.
  cases[18].page.Add(
      "1 g 48 651 168 61 re f 218 651 168 61 re f 48 591 168 58 re f 218 591 168 58 re f 48 531 168 58 re f 218 531 "
      "168 58 re f 0 g");
  for (int i = 0; i < 15; ++i) cases[18].page.Row(700 - 12 * i, {{50, prose[i % 5]}, {220, prose[(i + 2) % 5]}});
  // Rules above, between and below two columns and one upright rule at 210 make a grid of four
  // boxes. What they hold is running text.
  for (const double y : {715, 605, 520}) cases[8].page.Line(50, y, 300, y);
  cases[8].page.Line(210, 520, 210, 715);
  for (const int y : {0, 760})
    cases[9].page.Add(".6 g 0 " + std::to_string(y) + " 300 40 re f .8 g 300 " + std::to_string(y) +
                      " 300 40 re f 0 g");
  cases[9].page.Row(775, {{50, "Chapter"}, {350, "Section"}}).Row(15, {{50, "Speaker"}, {350, "Place"}});
  cases[9].page.Row(600, {{50, "One"}, {350, "Two"}}).Row(500, {{50, "Three"}, {350, "Four"}});
  cases[5].page.Line(50, 715, 500, 715).Line(50, 520, 500, 520);
  cases[10].page.Row(700, {{50, "f(x) = 2x + 1"}, {150, "g(x) = x"}, {250, "(1)"}});
  cases[10].page.Row(680, {{50, "f(y) = 2y + 1"}, {150, "g(y) = y"}, {250, "(2)"}}).Text(50, 666, "Matrices.");
  cases[10].page.Row(650, {{70, "1"}, {90, "2"}, {130, "4"}}).Row(644, {{60, "("}, {100, ") ("}, {140, ")"}});
  cases[10].page.Row(638, {{70, "3"}, {90, "5"}, {130, "6"}});
  // The second ground covers the right part of the first, from 250 on, and reaches 60 points
  // further down. Neither makes a cell.
  cases[11].page.Add(".2 .3 .5 rg 50 700 400 30 re f .9 1 .9 rg 250 640 200 90 re f 0 g");
  cases[11].page.Row(712, {{60, "The heading"}, {260, "A note that tells more"}});
  cases[11].page.Row(685, {{50, "The text below the heading"}, {260, "of what the heading says"}});
  // The two small grounds on the upper line end at 697, exactly where the wide one on the lower
  // line begins. They mark words in a sentence and must not join into rows.
  cases[16].page.Add(".9 g 118 697 36 12 re f 172 697 36 12 re f 50 685 120 12 re f 0 g");
  cases[16].page.Row(700, {{50, "It does not read"}, {120, ".profile"}, {157, "or"}, {174, ".cshrc"}});
  cases[16].page.Row(688, {{52, ".MacOSX/environment"}, {173, "is read. See there."}});
  for (int i = 0; i < 5; ++i)
    cases[17].page.Row(700 - 18 * i, {{50, prose[i]}, {400, std::to_string(541 + i)}}).Text(220 + i, 700 - 18 * i, ".");
  for (const Case& other : cases) EXPECT_EQ(other.page.Tables(), Tables()) << other.name;
}

// Draws 40,000 strokes, half of them upright and half level, crossing nearly everywhere. Work that
// grows with the number of crossings or of pairs of lines would make this run very long.
TEST(TableFinder, DrawingsOfManyLinesTakeNoTime) {
  std::string lines;
  for (int i = 0; i < 20'000; ++i) {
    // The places repeat after 560 whole points with other decimals, so many lines lie less than a
    // point apart, and hardly any gap is wide enough for a cell with text.
    const std::string at = std::to_string(20 + i % 560) + "." + std::to_string(i % 97);
    lines += at + " 20 m " + at + " 780 l 20 " + at + " m 580 " + at + " l S\n";
  }
  PageContent page;
  page.Add(lines).Text(50, 500, "A map");
  EXPECT_EQ(page.Tables(), Tables());
}

}  // namespace
