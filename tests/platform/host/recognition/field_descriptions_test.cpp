// What forms say about their fields, on pages written the way that real ones are.
#include "platform/host/recognition/forms/field_descriptions.h"

#include <gtest/gtest.h>

#include <sstream>

#include "platform/host/pdf/document.h"
#include "platform/text/text.h"
#include "tests/support/files.h"

namespace {

// Builds the operators that show one piece of text with its baseline starting at x and y. The text
// goes into a PDF string as it is, so the caller writes the escapes: a lone bracket needs a
// backslash, as in "\\(under 12\\)", and "\\267" is a character given by its octal code. Brackets
// in pairs, as in "(leave blank)", are also valid without one.
std::string Text(int x, int y, const std::string& text, int size = 10) {
  // BT resets the text position, so Td counts from the origin of the page and the pieces can be
  // joined in whatever order a case needs. The font name /F must stay the one that Described puts
  // into the page's resources. Text(72, 700, "Town") gives "BT /F 10 Tf 72 700 Td (Town) Tj ET".
  // The line break at the end keeps ET apart from the operator that follows.
  return "BT /F " + std::to_string(size) + " Tf " + std::to_string(x) + " " + std::to_string(y) + " Td (" + text +
         ") Tj ET\n";
}

// Draws a level rule from x to end, for forms whose fields are written on a printed line. The
// third number is the right end and not a length: Line(72, 620, 272) is 200 units long.
std::string Line(int x, int y, int end) {
  const std::string height = std::to_string(y);
  // The path is stroked at once by S, so it can't run into the path of the next piece. Cases that
  // need whole tables write their paths by hand instead, with re for frames and one S behind all
  // the lines.
  return std::to_string(x) + " " + height + " m " + std::to_string(end) + " " + height + " l S\n";
}

/// The field with this box: written in when the box is wide, or "/Tx" stands behind it, and a check box otherwise.
std::string Field(const std::string& box) {
  // A box counts as written in only when its width is more than this many times its height. A box
  // of 10 by 10 stays a check box, since 10 is not more than 15. The box "103 698 126 709" is 23
  // wide and 11 high, and 23 is more than 16.5, so it becomes a text field.
  constexpr double kSquare = 1.5;
  // The zeros stand for numbers that the box doesn't give. A text with fewer than four numbers
  // therefore still has a defined outcome, instead of a comparison of values that were never set.
  double left = 0;
  double bottom = 0;
  double right = 0;
  double top = 0;
  // The numbers stand in the order of a PDF rectangle: left, bottom, right, top. Reading stops
  // after the fourth, so a "/Tx" behind them is not touched here and has to be looked for
  // separately.
  std::istringstream(box) >> left >> bottom >> right >> top;
  // The slash serves twice: its presence decides the type, and its position tells where the
  // numbers end. No slash gives npos, which substr below takes as the whole text, so both forms of
  // a box go through the same code.
  const size_t type = box.find('/');
  // The suffix is for short text fields that the proportions would get wrong. "140 697 160 711
  // /Tx" is 20 wide and 14 high, and 20 is not more than 21, so without the suffix it would be a
  // check box. The suffix can only turn a box into a text field; nothing forces a wide box to be a
  // check box. A box without extent, "184 630 184 630", compares 0 with 0 and is a check box too.
  const bool isWritten = type != box.npos || right - left > kSquare * (top - bottom);
  // The dictionary has no name, no value and no tooltip, so a description can come only from what
  // is printed on the page around the rectangle. The space at the end parts it from the next
  // dictionary when they are joined.
  return "<< /Subtype /Widget /FT " + std::string(isWritten ? "/Tx" : "/Btn") + " /Rect [" + box.substr(0, type) +
         "] >> ";
}

/// The descriptions of the fields with these boxes, in their order; a dash for none.
std::string Described(const std::string& content, const std::vector<std::string>& boxes) {
  // The fields are written straight into the page's /Annots array rather than as objects of their
  // own, so adding a field doesn't shift the numbers of the objects below.
  std::string fields;
  // The order of the boxes is kept in the array, and with it the order of the expected
  // descriptions. It need not follow the page: a case may list its fields row by row or column by
  // column.
  for (const std::string& box : boxes) fields += Field(box);
  // Declared before the document, and therefore destroyed after it. The page further down is
  // destroyed first of the three. Keep this order, since the document is opened from a file in
  // this folder and the page is built on the document.
  const test::TemporaryFolder folder;
  // The objects refer to each other by their place in this list: the catalog is 1, the tree of
  // pages 2, the page 3 and its content 4. An object put in between would break "2 0 R", "3 0 R"
  // and "4 0 R". The page takes its size of 600 by 800 from its parent, and the coordinates of the
  // cases are meant for that size. The font is Helvetica, named but not embedded, so the cases
  // count on its widths where a field stands close behind a word.
  const std::unique_ptr<QPD_Document> document = QPD_Document::Open(
      folder.Write("form.pdf",
                   test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>",
                              "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 600 800] >>",
                              "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /Annots [" + fields +
                                  "] /Resources << /Font << /F << /Type /Font /Subtype /Type1 /BaseFont /Helvetica "
                                  ">> >> >> >>",
                              test::Stream(content)})),
      "");
  // The page gets a plain pointer, while the document stays owned by the variable above. Both have
  // to live until the loop below is done, because the dictionaries that serve as keys there are
  // reached through this page.
  const host::PageText page(document.get(), document->Page(0), nullptr);
  // The second argument answers with an empty rectangle whatever dictionary it is asked about, so
  // no case gets an extra rectangle from it. What the cases differ in is only their content and
  // their boxes. The result maps the dictionary of a field to its description, and a field that
  // gets none may be missing from it.
  const auto described = host::DescribeFields(page, [](const QPD_Dictionary&) { return FloatRect(); });
  // All descriptions go into one string, so a single comparison checks the words, their order and
  // the number of fields, and a failure shows the whole form at once.
  std::string all;
  // The walk goes over the page's annotations and not over the map, whose order says nothing about
  // the form and which has no entry for a field without a description. A field that the page
  // didn't take up at all would give no part here, and the comparison would fail by the missing
  // bar.
  for (const host::AnnotationPiece& field : page.pieces.annotations) {
    // The lookup is by the dictionary itself, not by its rectangle or a name, which the fields
    // here don't have. It works because the same page gave its fields to DescribeFields and to
    // this loop.
    const auto found = described.find(field.dictionary);
    // The bar also stands behind the last field. That keeps a missing description, "-|", apart
    // from an empty one, which would be just "|". With a check box that has its label and a text
    // field that has none, the result is "Yes|-|". The words are turned into UTF-8 so that they
    // can be compared with the plain strings of the cases.
    all += (found == described.end() ? "-" : text::ToUtf8(found->second)) + "|";
  }
  return all;
}

// The name of the test and the name of a case read as one sentence: the descriptions are the words
// of their labels, "above, in two columns". A label may stand on any side of its field, so many
// cases set two candidates against each other, and the expected text says which one wins. Others
// expect a dash, where a wrong label would be worse than none: with "Street" 4 units above a field
// and "Town" below it in the same size, neither is taken.
TEST(FieldDescriptions, AreTheWordsOfTheirLabels) {
  // Two heads at 640 and two rows at 620 and 596, for a grid in which a field needs both words.
  // The field "150 616 220 632" lies in the height of Monday and under Train, which gives "Monday,
  // Train". The boxes of the second row reach up to 617 and so overlap the first row by one unit,
  // and one of them starts at 247, a little left of Hotel at 250. Rows and columns must be found
  // despite that.
  const std::string days =
      Text(150, 640, "Train") + Text(250, 640, "Hotel") + Text(72, 620, "Monday") + Text(72, 596, "Tuesday");
  // Sets a small label and, 23 units below its baseline, the rule that is written on. The fields
  // of the case stand on that rule and are 20 high, so a label's baseline is 3 units above the top
  // of its field. For asked(60, 695, 535, "Employer") the label is at 718 and the field reaches
  // from 695 to 715.
  const auto asked = [](int x, int y, int end, const std::string& name) {
    // The label has size 9 while the headings between the groups have 12. "Work" at 612 is a
    // heading, with the label "Name" at 594 below it, and must not become part of a description.
    // The end of the rule is the right edge of the field, so the same numbers appear again in the
    // boxes of the case.
    return Text(x, y + 23, name, 9) + Line(x, y, end);
  };
  // Each description belongs to the box at the same place in the list and ends in a bar. Where a
  // row and a column both name a field, the row comes first, then a comma and the head. Lines of
  // one label are joined with a space. A colon or full stop at the end is dropped, as is a comma
  // in front: "Your name:" gives "Your name" and ", born on" gives "born on". A question mark
  // stays, and so do the brackets of "(name)". Leading dots are dropped too: "Wages . . . ."
  // behind a 7 gives "7 Wages".
  const struct {
    const char* what;
    std::string content;
    std::vector<std::string> boxes;
    std::string described;
  } cases[] = {
      {"in front", Text(72, 700, "Your name:"), {"130 696 300 712"}, "Your name|"},
      {"in front of a short field in a sentence",
       Text(72, 700, "Payable on the") + Text(165, 700, "of each month"),
       {"140 697 160 711 /Tx"},
       "Payable on the|"},
      {"in front, at the end of the line before",
       Text(72, 700, "First name:") + Text(260, 700, "Surname:") +
           Text(72, 640, "Thank you for your help and your time."),
       {"130 698 250 712", "72 678 192 692"},
       "First name|Surname|"},
      {"in the cell in front, below a sentence whose middle is over the field",
       "56 710 474 -24 re 56 686 474 -24 re 150 710 m 150 662 l 360 710 m 360 662 l 450 710 m 450 662 l S\n" +
           Text(57, 719, "All data stay with the club and are used for the membership only.") +
           Text(60, 694, "Length") + Text(364, 694, "Nation") + Text(60, 670, "Number") + Text(364, 670, "Work"),
       {"163 688 243 704", "453 688 525 704", "163 664 283 680", "453 664 525 680"},
       "Length|Nation|Number|Work|"},
      {"far in front, over two lines, each field with its own",
       Text(72, 706, "Mobile") + Text(300, 706, "Town") + Text(72, 682, "Number of") + Text(72, 670, "Persons") +
           Text(300, 676, "Country") + Text(72, 646, "Sport"),
       {"130 698 220 720", "400 698 480 720", "130 668 220 690", "400 668 480 690", "130 638 220 660"},
       "Mobile|Town|Number of Persons|Country|Sport|"},
      {"in front of two fields, one for each part of it",
       Text(72, 700, "Postcode, town") + Text(72, 676, "Country"),
       {"200 696 240 712", "241 696 340 712", "200 672 340 688"},
       "Postcode, town|Postcode, town|Country|"},
      {"above, behind the unit of the field before",
       Text(72, 718, "Height", 8) + Text(200, 718, "Weight", 8) + Text(144, 700, "cm", 8) + Text(272, 700, "kg", 8),
       {"72 698 142 714", "200 698 270 714"},
       "Height|Weight|"},
      {"above, behind the number of the line",
       Text(90, 718, "Surname", 8) + Text(250, 718, "Born", 8) + Text(72, 701, "1", 8) + Text(90, 688, "Town", 8) +
           Text(72, 671, "2", 8),
       {"90 698 240 714", "250 698 350 714", "90 668 350 684"},
       "Surname|Born|Town|"},
      {"in front, with remarks below the fields",
       Text(72, 700, "Children") + Text(200, 688, "\\(under 12\\)", 7) + Text(72, 674, "Room"),
       {"200 695 280 711", "200 669 280 685"},
       "Children|Room|"},
      {"of a statement and an answer, in high rows",
       Text(200, 720, "often") + Text(280, 720, "never") + Text(72, 690, "I learned a lot of things that I") +
           Text(72, 678, "can use at work.") + Text(72, 630, "The room was quiet."),
       {"206 682 214 690", "286 682 294 690", "206 629 214 637", "286 629 294 637"},
       "I learned a lot of things that I can use at work, often|I learned a lot of things that I can use at work, "
       "never|The room was quiet, often|The room was quiet, never|"},
      {"in the cells beside, below a shorter table without fields",
       "72 620 400 80 re S 72 640 m 472 640 l 72 660 m 472 660 l 72 680 m 472 680 l 272 620 m 272 700 l 172 620 m 172 "
       "660 "
       "l 372 620 m 372 660 l S\n" +
           Text(76, 686, "Item") + Text(276, 686, "Price") + Text(76, 666, "Course") + Text(276, 666, "12.50") +
           Text(76, 646, "Doctor") + Text(276, 646, "Town") + Text(76, 626, "Class") + Text(276, 626, "Street"),
       {"176 642 268 658", "376 642 468 658", "176 622 268 638", "376 622 468 638"},
       "Doctor|Town|Class|Street|"},
      {"in letters that the document spells, for its font doesn't",
       "/Span <</ActualText (Wh)>> BDC\n" + Text(72, 700, "x") + Text(77, 700, "y") + "EMC\n" + Text(82, 700, "o:"),
       {"130 696 300 712"},
       "Who|"},
      {"above, in two columns",
       Text(72, 700, "First name") + Text(132, 700, "Last name"),
       {"72 680 128 696", "132 680 300 696"},
       "First name|Last name|"},
      {"behind check boxes, over two lines",
       Text(90, 700, "I agree that the club may keep all of my data") + Text(90, 688, "as long as needed.") +
           Text(90, 676, "Letters"),
       {"74 698 84 708", "74 674 84 684"},
       "I agree that the club may keep all of my data as long as needed|Letters|"},
      {"further behind check boxes, under their question",
       Text(72, 720, "How did you hear about it?") + Text(72, 700, "From:") + Text(140, 700, "a friend") +
           Text(240, 700, "the radio") + Text(100, 680, "By letter"),
       {"110 698 120 708", "210 698 220 708", "72 678 82 688"},
       "a friend|the radio|By letter|"},
      {"far in front of check boxes, in two columns",
       Text(72, 700, "Monday") + Text(72, 686, "Tuesday") + Text(250, 700, "Friday") + Text(250, 686, "Sunday"),
       {"180 698 190 708", "380 698 390 708", "180 684 190 694", "380 684 390 694"},
       "Monday|Friday|Tuesday|Sunday|"},
      {"in front, without the raised mark of a note",
       Text(72, 700, "Gross wages") + Text(200, 704, "2\\)", 5),
       {"220 696 320 712"},
       "Gross wages|"},
      {"above check boxes whose columns are narrow, in the middle and at their end",
       Text(100, 700, "very good") + Text(150, 700, "fair") + Text(170, 700, "rather bad") + Text(50, 680, "Food") +
           Text(50, 660, "Room"),
       {"118 679 126 687", "153 679 161 687", "205 679 213 687", "118 659 126 667", "153 659 161 667",
        "205 659 213 667"},
       "Food, very good|Food, fair|Food, rather bad|Room, very good|Room, fair|Room, rather bad|"},
      {"on boxes and lines that are printed for a pen",
       Text(72, 700, "Pets?") + Text(200, 700, "\\267") + Text(214, 700, "Yes") + Text(260, 700, "\\267") +
           Text(274, 700, "No") + Text(72, 660, "____________") + Text(250, 660, "____________") +
           Text(72, 648, "Tenant", 8) + Text(250, 648, "Date", 8),
       {"198 698 208 708", "258 698 268 708", "72 657 139 671", "250 657 317 671"},
       "Yes|No|Tenant|Date|"},
      {"in front of a short field with its unit behind it",
       Text(72, 700, "Width:") + Text(130, 700, "metres"),
       {"103 698 126 709"},
       "Width|"},
      {"behind letters that are typed for boxes",
       Text(72, 700, "o") + Text(82, 700, "Train") + Text(116, 700, "o") + Text(126, 700, "Car"),
       {"73 698 80 708", "117 698 124 708"},
       "Train|Car|"},
      {"of a row and a column",
       days,
       {"150 616 220 632", "250 616 320 632", "150 592 220 617", "247 592 320 617"},
       "Monday, Train|Monday, Hotel|Tuesday, Train|Tuesday, Hotel|"},
      {"in the cell beside",
       "72 620 300 60 re S 180 620 m 180 680 l 72 640 m 372 640 l 72 660 m 372 660 l S\n" + Text(76, 666, "Name") +
           Text(76, 646, "Town") + Text(76, 626, "Street"),
       {"184 662 360 678", "184 642 360 658", "184 622 360 638"},
       "Name|Town|Street|"},
      {"of codes, in front or in the cells beside",
       Text(72, 700, "A1") + Text(152, 700, "A2") + Text(232, 700, "3b") +
           "72 620 400 40 re S 172 620 m 172 660 l 272 620 m 272 660 l 372 620 m 372 660 l 72 640 m 472 640 l S\n" +
           Text(76, 646, "Q1") + Text(276, 646, "Q2") + Text(76, 626, "2025") + Text(276, 626, "2026"),
       {"88 696 148 712", "168 696 228 712", "248 696 308 712", "176 642 268 658", "376 642 468 658", "176 622 268 638",
        "376 622 468 638"},
       "A1|A2|3b|Q1|Q2|2025|2026|"},
      {"behind the number of their line",
       "72 620 400 60 re S 102 620 m 102 680 l 322 620 m 322 680 l 72 640 m 472 640 l 72 660 m 472 660 l S\n" +
           Text(76, 666, "Line") + Text(106, 666, "What you earned") + Text(326, 666, "Amount") + Text(76, 646, "4a") +
           Text(106, 646, "Wages") + Text(76, 626, "5") + Text(106, 626, "Interest"),
       {"326 642 460 658", "326 622 460 638"},
       "Wages|Interest|"},
      {"and heads, with a unit behind each field",
       "72 620 400 60 re S 192 620 m 192 680 l 332 620 m 332 680 l 72 640 m 472 640 l 72 660 m 472 660 l S\n" +
           Text(76, 666, "What you earned") + Text(196, 666, "Last year") + Text(336, 666, "This year") +
           Text(76, 646, "Wages") + Text(292, 646, "EUR") + Text(432, 646, "EUR") + Text(76, 626, "Interest") +
           Text(292, 626, "EUR") + Text(432, 626, "EUR"),
       {"196 642 290 658", "336 642 430 658", "196 622 290 638", "336 622 430 638"},
       "Wages, Last year|Wages, This year|Interest, Last year|Interest, This year|"},
      {"in two columns of cells, below a title",
       "72 620 400 60 re S 142 620 m 142 660 l 272 620 m 272 660 l 342 620 m 342 660 l 72 640 m 472 640 l 72 660 m "
       "472 660 l S\n" +
           Text(76, 666, "Tenant") + Text(76, 646, "Name") + Text(276, 646, "First name") + Text(76, 626, "Deposit") +
           Text(252, 626, "EUR") + Text(276, 626, "Paid on"),
       {"146 642 268 658", "346 642 468 658", "146 622 250 638", "346 622 468 638"},
       "Name, Tenant|First name, Tenant|Deposit, Tenant|Paid on, Tenant|"},
      {"that may belong to another field", Text(72, 700, "Street") + Text(72, 668, "Town"), {"72 680 300 696"}, "-|"},
      {"above, with a remark below",
       Text(72, 700, "Number") + Text(72, 668, "(leave blank)"),
       {"72 680 300 696"},
       "Number|"},
      {"above, with smaller remarks below",
       Text(72, 700, "Surname") + Text(72, 672, "as in your passport", 7) + Text(72, 650, "Phone") +
           Text(72, 622, "with the area code", 7),
       {"72 681 300 696", "72 631 300 646"},
       "Surname|Phone|"},
      {"in the cells beside, of which a row has more",
       "72 620 480 60 re S 72 640 m 552 640 l 72 660 m 552 660 l 152 620 m 152 680 l 312 620 m 312 680 l 392 620 m "
       "392 680 l 232 620 m 232 640 l 472 620 m 472 640 l S\n" +
           Text(76, 666, "Surname") + Text(316, 666, "First name") + Text(76, 646, "Street") +
           Text(316, 646, "Postcode") + Text(76, 626, "Town") + Text(236, 626, "Born on") + Text(396, 626, "Nation"),
       {"154 662 310 678", "394 662 550 678", "154 642 310 658", "394 642 550 658", "154 622 230 638",
        "314 622 390 638", "474 622 550 638"},
       "Surname|First name|Street|Postcode|Town|Born on|Nation|"},
      {"under the lines for signatures, below running text in smaller letters",
       Text(72, 712, "Both of them have read the rules of the house and will", 9) + Text(72, 700, "keep to them.", 9) +
           Text(72, 672, "Tenant") + Text(72, 632, "Landlord"),
       {"72 682 250 696", "72 642 250 656"},
       "Tenant|Landlord|"},
      {"under each field, below a title",
       Text(72, 722, "Address", 12) + Text(72, 681, "Surname", 8) + Text(300, 681, "First name", 8) +
           Text(72, 653, "Street", 8) + Text(300, 653, "Town", 8),
       {"72 690 250 706", "300 690 450 706", "72 662 250 678", "300 662 360 678"},
       "Surname|First name|Street|Town|"},
      {"under each field, below a heading that stands as near",
       Text(72, 697, "Address", 13) + Text(72, 668, "Surname", 8) + Text(300, 668, "First name", 8) +
           Text(72, 637, "Street", 8) + Text(300, 637, "Town", 8),
       {"72 677 250 689", "300 677 450 689", "72 645 250 658", "300 645 450 658"},
       "Surname|First name|Street|Town|"},
      {"under each field of a row, which has one label more in front",
       Text(72, 700, "Departure") + Text(160, 686, "Day", 7) + Text(220, 686, "Month", 7) + Text(280, 686, "Year", 7) +
           Text(72, 666, "Return") + Text(160, 652, "Day", 7) + Text(220, 652, "Month", 7) + Text(280, 652, "Year", 7) +
           Text(72, 632, "Purpose of journey"),
       {"160 696 190 712", "220 696 250 712", "280 696 310 712", "160 662 190 678", "220 662 250 678",
        "280 662 310 678", "160 628 400 644"},
       "Departure|Month|Year|Return, Day|Month|Year|Purpose of journey|"},
      {"above each field and the line that is written on, below headings",
       asked(60, 695, 535, "Employer") + asked(60, 648, 171, "Since") + asked(181, 648, 535, "Position") +
           Text(60, 612, "Work", 12) + asked(60, 571, 292, "Name") + asked(302, 571, 535, "Town") +
           Text(60, 535, "Family", 12) + asked(60, 494, 292, "Mother") + asked(302, 494, 535, "Father") +
           asked(60, 447, 414, "Street") + asked(424, 447, 535, "Postcode") + asked(60, 400, 535, "Country"),
       {"60 695 535 715", "60 648 171 668", "181 648 535 668", "60 571 292 591", "302 571 535 591", "60 494 292 514",
        "302 494 535 514", "60 447 414 467", "424 447 535 467", "60 400 535 420"},
       "Employer|Since|Position|Name|Town|Mother|Father|Street|Postcode|Country|"},
      {"in the corners of boxes",
       Line(72, 720, 472) + Line(72, 690, 472) + Line(72, 660, 472) + Text(74, 711, "Name", 8) +
           Text(274, 711, "Phone", 8) + Text(74, 681, "Town", 8) + Text(10, 694, "Print", 12),
       {"72 690 272 706", "272 690 472 706", "72 660 472 676"},
       "Name|Phone|Town|"},
      {"far in front, with the number of the line repeated and a remark in the margin",
       Text(10, 700, "Attach") + Text(10, 680, "copies") + Text(72, 700, "7") + Text(90, 700, "Wages . . . . . . . .") +
           Text(300, 700, "7") + Text(72, 680, "8") + Text(90, 680, "Interest . . . . . . .") + Text(300, 680, "8"),
       {"320 696 380 710", "380 696 400 710", "320 676 380 690", "380 676 400 690"},
       "7 Wages|7 Wages|8 Interest|8 Interest|"},
      {"in front, over two lines, and of a column, over two lines",
       Text(72, 700, "Town where your") + Text(72, 688, "father was born") + Text(72, 640, "Child") +
           Text(150, 652, "Date of") + Text(150, 640, "birth") + Text(250, 640, "Name") + Text(72, 620, "first") +
           Text(72, 590, "second"),
       {"170 688 300 704", "150 616 220 632", "250 616 320 632", "150 586 220 602", "250 586 320 602"},
       "Town where your father was born|first, Date of birth|first, Name|second, Date of birth|second, Name|"},
      {"in the last line of a paragraph, and a remark in front",
       Text(72, 700, "If the child is not your dependent, please enter the") + Text(72, 684, "full name here:") +
           Text(72, 650, "Children in other homes") + Text(72, 638, "(see page 5)"),
       {"150 682 300 696", "200 634 300 648"},
       "If the child is not your dependent, please enter the full name here|Children in other homes (see page 5)|"},
      {"of a column, over two lines, under a title",
       Text(72, 668, "What would you like to have?", 20) + Text(80, 652, "Name of the") + Text(80, 640, "article") +
           Text(250, 640, "Size"),
       {"72 620 200 636", "250 620 320 636", "72 600 200 616", "250 600 320 616"},
       "Name of the article|Size|Name of the article|Size|"},
      {"behind check boxes, and of the field behind these",
       Text(72, 700, "Do you smoke?") + Text(165, 700, "Yes") + Text(215, 700, "No") +
           Text(250, 700, "If yes, how many a day?"),
       {"150 698 161 709", "200 698 211 709", "365 696 465 712"},
       "Yes|No|If yes, how many a day?|"},
      {"at the ends and begins of lines in a sentence",
       Text(72, 700, "The rent of ______ euros and the deposit are due to the account") +
           Text(72, 687, "______________ at the ____________ bank, not later than on the") +
           Text(72, 674, "______ of each month. Keys are handed over to __________________") +
           Text(72, 661, "when all is paid.") + Text(72, 640, "________________, the ____________"),
       {"123 698 156 709", "72 685 150 696", "180 685 247 696", "72 672 105 683", "289 672 389 683", "72 638 161 649",
        "183 638 250 649"},
       "The rent of|euros and the deposit are due to the account|at the|bank, not later than on the|of each month. "
       "Keys are handed over to|-|the|"},
      {"in front of check boxes, where a field with its own label follows",
       Text(72, 700, "Allergies? Yes") + Text(156, 700, "No") + Text(186, 700, "Which?"),
       {"142 698 152 708", "172 698 182 708", "222 698 320 710"},
       "Allergies? Yes|No|Which?|"},
      {"in small letters below lines of signs, further away than their size",
       Text(72, 722, "The class goes to Bremen in June") + Text(72, 700, "______________________________") +
           Text(72, 683, "Name of the child", 7) + Text(72, 662, "______________________________") +
           Text(72, 645, "Address", 7),
       {"72 700 239 711", "72 662 239 673"},
       "Name of the child|Address|"},
      {"in the middle of a sentence that goes on below",
       Text(72, 700, "I have received the sum of") + Text(272, 700, "euros for my work and have no") +
           Text(72, 688, "further claims."),
       {"202 698 270 710"},
       "I have received the sum of|"},
      {"in the corners of the fields, which fill their boxes",
       "72 660 400 60 re 72 690 m 472 690 l 172 690 m 172 720 l 372 690 m 372 720 l S\n" + Text(75, 711, "Code", 7) +
           Text(175, 711, "Town", 7) + Text(375, 711, "Phone", 7) + Text(75, 681, "E-mail", 7) +
           Text(72, 646, "The flat is"),
       {"72 690 172 720", "172 690 372 720", "372 690 472 720", "72 660 472 690"},
       "Code|Town|Phone|E-mail|"},
      {"below the line of signs that is written on",
       Text(72, 700, "______________") + Text(72, 689, "Date", 8),
       {"72 699 150 715"},
       "Date|"},
      {"of the field before, which had too little room",
       Text(72, 700, "Number:") + Text(72, 680, "Address:") + Text(72, 620, "Made in") + Text(250, 620, ", on"),
       {"130 696 300 710", "304 696 330 710", "130 676 300 690", "72 660 300 674", "120 616 248 630",
        "274 616 350 630"},
       "Number|Number|Address|Address|Made in|on|"},
      {"in front of check boxes, where a question of several words follows",
       Text(72, 700, "Is it your only pet? Yes") + Text(190, 700, "No") + Text(220, 700, "If no, which others?"),
       {"176 698 186 708", "206 698 216 708", "310 698 420 710"},
       "Is it your only pet? Yes|No|If no, which others?|"},
      {"between check boxes, with the heads over these",
       Text(75, 720, "A") + Text(100, 720, "Vehicle") + Text(175, 720, "B") + Text(100, 700, "was parked") +
           Text(100, 680, "turned left"),
       {"73 698 83 708", "173 698 183 708", "73 678 83 688", "173 678 183 688"},
       "was parked, A|was parked, B|turned left, A|turned left, B|"},
      {"behind two check boxes under heads",
       Text(70, 720, "Yes") + Text(97, 720, "No") + Text(124, 700, "Do you smoke?") + Text(124, 680, "Do you drive?"),
       {"73 698 83 708", "99 698 109 708", "73 678 83 688", "99 678 109 688"},
       "Do you smoke?, Yes|Do you smoke?, No|Do you drive?, Yes|Do you drive?, No|"},
      {"of several fields for one number",
       Text(72, 700, "Sort code") + Text(144, 700, "-") + Text(174, 700, "-") + Text(214, 700, "Account"),
       {"120 698 142 710", "149 698 171 710", "179 698 201 710", "256 698 350 710"},
       "Sort code|Sort code|Sort code|Account|"},
      {"far in front of a check box and the sum that it costs",
       Text(72, 700, "Travel insurance") + Text(300, 700, "35 EUR"),
       {"340 698 350 708"},
       "Travel insurance|"},
      {"above a row of boxes that have one rule above them all",
       "72 660 300 20 re 172 660 m 172 680 l 272 660 m 272 680 l S\n" + Text(72, 685, "Born on", 8) +
           Text(172, 685, "Nation", 8) + Text(272, 685, "Town", 8) + Text(72, 645, "Street", 8) +
           "72 620 300 20 re S\n",
       {"74 662 170 678", "174 662 270 678", "274 662 370 678", "74 622 370 638"},
       "Born on|Nation|Town|Street|"},
      {"at the end of the line before, behind a check box",
       Text(72, 700, "Do you take medicine?") + Text(198, 700, "no") + Text(234, 700, "yes, namely") +
           Text(72, 660, "Thank you for your answers."),
       {"184 698 194 708", "220 698 230 708", "72 685 200 697"},
       "no|yes, namely|yes, namely|"},
      {"on the page before, above a heading",
       Text(72, 660, "Consent", 14) + Text(72, 640, "I have read the rules of the club."),
       {"72 680 400 740"},
       "-|"},
      {"above, where it asks and another text stands as close below",
       Text(72, 700, "Which medicines do you take?") + Text(72, 668, "I have told the truth."),
       {"72 680 300 696"},
       "Which medicines do you take?|"},
      {"close behind a unit",
       Text(72, 700, "Height:") + Text(140, 700, "cm") + Text(162, 700, "Weight:"),
       {"110 696 138 712", "204 696 232 712"},
       "Height|Weight|"},
      {"behind a unit of two words",
       Text(72, 700, "Rent:") + Text(142, 700, "per year") + Text(190, 700, "Since:"),
       {"100 696 140 712", "220 696 260 712"},
       "Rent|Since|"},
      {"at the end of the line before, which is far above",
       Text(51, 756, "I, the tenant") + Text(330, 756, ", born on") + Text(452, 756, "in") +
           Text(150, 736, ", living at"),
       {"116 750 329 763", "375 748 449 767", "49 728 148 743", "201 732 512 742"},
       "I, the tenant|born on|in|living at|"},
      {"behind check boxes that answer one question",
       Text(90, 700, "the child goes home alone") + Text(90, 687, "the child is met at"),
       {"74 698 84 708", "74 685 84 695", "174 685 260 697"},
       "the child goes home alone|the child is met at|the child is met at|"},
      {"behind the first field of a line, where nothing else names it, but not that of the next field",
       Text(104, 700, "weeks at 310 dollars =") + Text(144, 640, "Approved by:"),
       {"72 696 100 712", "212 696 260 712", "72 636 140 652", "206 636 300 652"},
       "weeks at 310 dollars =|weeks at 310 dollars =|-|Approved by|"},
      {"in brackets below each field, in close rows",
       Text(72, 693, "\\(name\\)", 7) + Text(72, 667, "\\(address\\)", 7) + Text(72, 641, "\\(phone\\)", 7),
       {"72 701 260 714", "72 675 260 691", "72 649 260 665"},
       "(name)|(address)|(phone)|"},
      {"a little higher or lower than the field",
       Text(72, 717, "Initials and") + Text(72, 701, "surname") + Text(72, 676, "E-mail"),
       {"150 706 300 719", "150 680 300 693"},
       "Initials and surname|E-mail|"},
      {"behind each field of a row, and in front of each field",
       Text(72, 700, "Size") + Text(192, 700, "m in length") + Text(322, 700, "m in width") +
           Text(452, 700, "m in height") + Text(72, 670, "Son") + Text(192, 670, "Daughter") +
           Text(322, 670, "Others") + Text(104, 650, "nights") + Text(224, 650, "children"),
       {"150 696 190 712", "280 696 320 712", "410 696 450 712", "110 666 190 682", "250 666 320 682",
        "370 666 450 682", "72 646 100 660", "190 646 220 660"},
       "m in length|m in width|m in height|Son|Daughter|Others|nights|children|"},
      {"in columns, close behind the field before, with a remark behind the last one",
       Text(72, 700, "Name") + Text(204, 700, "Phone") + Text(332, 700, "\\(daytime only\\)"),
       {"112 696 200 712", "248 696 328 712"},
       "Name|Phone|"},
      {"behind numbers that begin a row, and in front of the blanks of a sentence, which begin a little further away",
       Text(104, 700, "Adults") + Text(204, 700, "Children") + Text(72, 670, "born on") + Text(195, 670, "in") +
           Text(291, 670, "and living there"),
       {"72 696 100 712", "172 696 200 712", "112 666 194 682", "210 666 290 682"},
       "Adults|Children|born on|in|"},
      {"above, with long units behind the fields",
       Text(72, 708, "Size") + Text(192, 708, "Weight") + Text(126, 690, "centimetres") + Text(246, 690, "kilograms"),
       {"72 686 122 702", "192 686 242 702"},
       "Size|Weight|"},
      {"above over two lines, with a remark below, and in front over two lines, with a unit behind",
       Text(72, 712, "Name and address of") + Text(72, 700, "your family doctor") +
           Text(72, 670, "\\(in capital letters\\)", 8) + Text(72, 640, "Income of the last") +
           Text(72, 628, "year or two") + Text(304, 640, "EUR"),
       {"72 680 300 696", "170 636 300 652"},
       "Name and address of your family doctor|Income of the last year or two|"},
      {"in the cells above, where the table has only two columns and one row for fields",
       "72 640 400 40 re 272 640 m 272 680 l 72 660 m 472 660 l S\n" + Text(76, 666, "Model") +
           Text(276, 666, "Bought on"),
       {"74 642 270 658", "274 642 470 658"},
       "Model|Bought on|"},
      {"that is only a fraction", Text(72, 700, "1/2"), {"100 696 200 712"}, "1/2|"},
      {"of a check box above", Text(90, 700, "Yes"), {"74 698 84 708", "74 660 300 694"}, "Yes|-|"},
      {"above, though the foot of the page is closer",
       Text(72, 700, "Your name") + "/Artifact << /Type /Pagination >> BDC\n" + Text(72, 666, "Page 1 of 1") + "EMC\n",
       {"72 676 272 694"},
       "Your name|"},
      {"in the cell beside, and none for a field without extent in an empty row",
       "72 620 300 60 re S 180 620 m 180 680 l 72 640 m 372 640 l 72 660 m 372 660 l S\n" + Text(76, 666, "Name") +
           Text(76, 646, "Town"),
       {"184 642 360 658", "184 630 184 630"},
       "Town|-|"},
      {"in the corner of fields that fill their cells, beside the answers of the cell in front",
       "72 640 400 60 re 272 640 m 272 700 l 72 670 m 472 670 l S\n" + Text(76, 690, "Are you insured?", 7) +
           Text(90, 676, "Yes", 8) + Text(276, 690, "Company", 7) + Text(76, 660, "Town", 7) +
           Text(276, 660, "Country", 7),
       {"76 674 84 682", "273 671 471 699", "73 641 271 669", "273 641 471 669"},
       "Yes|Company|Town|Country|"},
      {"above, in cells that they fill, with a column for the office on the right",
       "72 640 400 60 re 252 700 m 252 670 l 332 640 m 332 700 l 72 670 m 332 670 l S\n" +
           Text(76, 690, "Name and first name of the child", 8) + Text(256, 690, "Date of birth", 8) +
           Text(76, 660, "Address", 8) + Text(336, 656, "Received on:", 8),
       {"76 674 250 686", "256 674 330 686", "76 644 330 656"},
       "Name and first name of the child|Date of birth|Address|"},
      {"above, in cells beside one with check boxes on both sides of their answers",
       "72 640 400 60 re 272 640 m 272 700 l 272 670 m 472 670 l S\n" + Text(92, 676, "Parked") +
           Text(92, 646, "Turned") + Text(276, 690, "Name", 7) + Text(276, 660, "Town", 7),
       {"76 674 86 684", "254 674 264 684", "76 644 86 654", "254 644 264 654", "276 672 468 686", "276 642 468 656"},
       "Parked|Parked|Turned|Turned|Name|Town|"},
      {"above, in a cell beside one with two lines of text",
       "72 670 400 30 re 272 670 m 272 700 l S\n" + Text(224, 690, "Leave it if", 7) +
           Text(224, 676, "self-employed", 7) + Text(276, 690, "Tax number", 7),
       {"276 672 468 686"},
       "Tax number|"},
      {"over two lines in a table, beside a field that is smaller than its printed frame",
       "57 709 320 -74 re 137 709 m 137 635 l 217 709 m 217 635 l 297 709 m 297 635 l 57 687 m 377 687 l 57 658 m "
       "377 658 l 140 690 57 16 re 300 690 57 16 re 140 668 57 16 re 300 668 57 16 re 140 639 57 16 re "
       "300 639 57 16 re S\n" +
           Text(60, 697, "Street") + Text(220, 697, "Town") + Text(60, 675, "Date of birth") +
           Text(60, 663, "and place") + Text(220, 675, "Size") + Text(60, 646, "Phone") + Text(220, 646, "E-mail"),
       {"141 694 194 706", "301 694 354 706", "141 672 194 684", "301 672 354 684", "141 643 194 655",
        "301 643 354 655"},
       "Street|Town|Date of birth and place|Size|Phone|E-mail|"},
      {"below the line that is signed, though the other texts are smaller",
       Text(72, 690, "Wages and salaries", 7) + Text(72, 670, "Please sign only when all is filled in.", 7) +
           Line(72, 620, 272) + Text(72, 609, "Signature"),
       {"256 686 330 700", "72 621 272 636"},
       "Wages and salaries|Signature|"},
      {"behind numbers, with the heads of the columns",
       Text(250, 712, "Base", 7) + Text(350, 712, "Tax", 7) + Text(72, 690, "Wages", 7) + Text(236, 690, "01", 7) +
           Text(336, 690, "02", 7) + Text(72, 670, "Rents", 7) + Text(236, 670, "03", 7) + Text(336, 670, "04", 7),
       {"250 686 330 700", "350 686 430 700", "250 666 330 680", "350 666 430 680"},
       "Wages|02, Tax|Rents|04, Tax|"},
  };
  // Each case builds its own document, so no field or text carries over from one to the next and
  // cases can be added or moved freely. A failure doesn't end the loop. That matters when a rule
  // for labels is changed, since one that helps a form can spoil another, and the names printed
  // here show all the forms affected. Cases that look alike often differ in a few units of
  // distance or in the size of the letters, so check the numbers before taking one for a
  // duplicate.
  for (const auto& [what, content, boxes, described] : cases) EXPECT_EQ(Described(content, boxes), described) << what;
}

}  // namespace
