// What returns on each page or belongs to the sheet is no text of the document.
#include <algorithm>

#include "tests/platform/host/recognition/layout_page.h"

namespace {

using test::Document, test::Line, test::Recognition, test::Text;

// The blocks below share one vector and must keep their order: it holds three pages until it is
// resized to six, and that size stays to the end. A block assigns its pages anew before it adds to
// the first one, so no text is carried over from the block before.
TEST(LayoutRecognition, LeavesOutWhatReturnsOnEachPage) {
  std::vector<std::string> pages;
  // The number also picks a letter: '1' minus '0' is 1, which makes "Chapter B", and the next
  // pages get C and D. The left part of the head thus stays the same while the right part and the
  // foot change from page to page.
  for (const char* number : {"1", "2", "3"})
    pages.push_back(Line(72, 760, "Annual report") +
                    Line(300, 760, "Chapter " + std::string(1, 'A' + number[0] - '0')) + Text(72, 600, 1) +
                    Line(300, 30, number));
  Document document(pages);
  // Pages count from zero, so this is the middle one, with a neighbour on both sides to compare
  // with.
  EXPECT_EQ(Recognition(document.Page(1)).Outline(), "P(running text that fills the whole line of its column)");

  // The head has size 9 and the text 7. A head that is larger than the text it stands above must
  // go too, so size alone cannot make it a heading.
  for (std::string& page : pages)
    page = Line(72, 760, "Annual report", 9) + Line(72, 600, "much of this document is in small print", 7);
  Document smallPrint(pages);
  EXPECT_EQ(Recognition(smallPrint.Page(1)).Outline(), "P(much of this document is in small print)");

  for (std::string& page : pages) page = Line(72, 760, "RESEARCH", 14, "F2") + Text(72, 600, 1);
  // One line of size 20 on the first page keeps the repeated head, at size 14, from being the
  // largest text of the document.
  pages[0] += Line(72, 700, "Herons", 20);
  EXPECT_EQ(Recognition(Document(pages).Page(1)).Outline(), "P(running text that fills the whole line of its column)");

  pages.resize(6);
  // Even indexes give "1 Ann Hill" and odd ones "Herons 2", so a head shares its words with the
  // pages two away and not with its direct neighbours. The number changes sides as well.
  for (size_t i = 0; i < pages.size(); ++i)
    pages[i] = Line(72, 760, i % 2 ? "Herons " + std::to_string(i + 1) : std::to_string(i + 1) + " Ann Hill", 14) +
               Text(72, 600, 1);
  pages[0] += Line(72, 700, "Herons", 20);
  EXPECT_EQ(Recognition(Document(pages).Page(1)).Outline(), "P(running text that fills the whole line of its column)");

  // Three things return here: a title at 640, the number at 76, one step below the text lines at
  // 100 and 88, and a foot at 40 that carries a second count. On Page(1) these counts are 8 and 2,
  // so both must be followed separately. The doubled backslash hands an octal escape on to the PDF
  // string.
  for (size_t i = 0; i < pages.size(); ++i)
    pages[i] = Line(72, 640, "Herons") + Text(72, 600, 1) + Text(72, 100, 2) + Line(200, 76, std::to_string(i + 7)) +
               Line(72, 40, "\\251 Birds Today, page " + std::to_string(i + 1), 12, "F4");
  pages[0] += Line(72, 700, "Herons", 20);
  EXPECT_EQ(Recognition(Document(pages).Page(1)).Outline(),
            "P(running text that fills the whole line of its column) P(running text that fills the whole line of "
            "its column running text that fills the whole line of its column)");

  // Facing pages of a journal turn the name of its section round, however large it is.
  for (size_t i = 0; i < pages.size(); ++i)
    pages[i] = Line(72, 760, i % 2 ? "COMMENT BOOKS" : "BOOKS COMMENT", 18, "F2") + Text(72, 600, 1);
  // No larger title is added to the first page this time, so 18 is the largest size given. The
  // words must be compared without regard to their order.
  EXPECT_EQ(Recognition(Document(pages).Page(1)).Outline(), "P(running text that fills the whole line of its column)");

  // So they do with its date.
  Document article({Text(72, 600, 1) + Line(72, 40, "21 JULY 2016 | VOL 535 | HERONS | 349"),
                    Text(72, 600, 1) + Line(72, 40, "350 | HERONS | VOL 535 | 21 JULY 2016")});
  // With two pages there is one partner to compare with. The parts between the bars match once
  // their order is reversed, while the number moves from the last place to the first and grows by
  // one.
  EXPECT_EQ(Recognition(article.Page(1)).Outline(), "P(running text that fills the whole line of its column)");

  // Those of a book name the section, and the number of the page stands on the outer side.
  const std::string sections[] = {"1.1 NESTS 11", "12 HERONS", "1.2 EGGS 13", "14 HERONS", "1.3 FISH 15", "16 BOATS"};
  for (size_t i = 0; i < pages.size(); ++i) pages[i] = Line(72, 760, sections[i]) + Text(72, 600, 1);
  // "EGGS" and "BOATS" stand on one page each, so the words give nothing to match. What goes on is
  // the number, which is the index plus 11: at the end for index 2, in front for index 5.
  for (const int page : {2, 5})
    EXPECT_EQ(Recognition(Document(pages).Page(page)).Outline(),
              "P(running text that fills the whole line of its column)");

  // Others name the section in letters of their own, and each stands on one page only.
  Document manual({Line(72, 700, "2 Herons", 16, "F2") + Text(72, 600, 1) + Line(72, 500, "2.1 Nests", 12, "F2"),
                   Line(72, 760, "2.1. Nests 2 HERONS") + Text(72, 600, 1),
                   Line(72, 760, "2 HERONS 7") + Text(72, 600, 1)});
  // Page 1 joins both headings of page 0 with another case and an added dot, and page 2 has the
  // chapter's heading followed by a number. A comparison letter by letter would miss them.
  for (const int page : {1, 2})
    EXPECT_EQ(Recognition(manual.Page(page)).Outline(), "P(running text that fills the whole line of its column)");

  const std::string owner = Line(72, 20, "\\251 2026 Town of Valmont and its partners. All rights reserved.", 7, "F4");
  // The first page has one more line above the shared one, so the two feet differ in height and in
  // their number of lines. The check looks for the shared line alone.
  Document leaflet({Text(72, 600, 1) + Line(72, 30, "Leaflet, May 2026", 7) + owner, Text(72, 600, 1) + owner});
  EXPECT_EQ(Recognition(leaflet.Page(0)).Outline().find("rights"), std::string::npos);
}

TEST(LayoutRecognition, HearsTheFootOfAFirmOnTheFirstPageOnly) {
  // Read across, a row mixes three subjects; read down, a column is one. The last cell is empty,
  // so the third column is a line shorter than the others.
  const std::string rows[][3] = {{"Hill Ltd", "Union Bank", "VAT no. 123"},
                                 {"9 Mill Road", "IBAN XX12 3456", "Court of Port"},
                                 {"Valmont", "BIC XXHB12", "HRB 456"},
                                 {"Ireland", "SEPA 789", ""}};
  // The lowest row lies at 39 for any count, and further rows are stacked above it: a count of 4
  // gives 66, 57, 48 and 39. The count must not exceed the four rows there are. As row stays below
  // count, the unsigned difference is at least 1. Columns start at 72, 232 and 392.
  const auto foot = [&](size_t count, int page) {
    std::string lines = Line(280, 20, "- " + std::to_string(page) + " -", 8);
    for (size_t row = 0; row < count; ++row)
      for (int column = 0; column < 3; ++column)
        lines += Line(72 + 160 * column, static_cast<int>(30 + 9 * (count - row)), rows[row][column], 7);
    return lines;
  };
  const std::string text =
      "P(running text that fills the whole line of its column running text that fills the whole "
      "line of its column)";
  Document letter({Text(72, 600, 2) + foot(4, 1), Text(72, 700, 2) + foot(4, 2)});
  // The address, the bank and the register come out as three paragraphs, column by column. The
  // page number "- 1 -" is missing even here, where the rest of the foot is kept.
  EXPECT_EQ(Recognition(letter.Page(0)).Outline(),
            text +
                " P(Hill Ltd 9 Mill Road Valmont Ireland) P(Union Bank IBAN XX12 3456 BIC XXHB12 SEPA 789) "
                "P(VAT no. 123 Court of Port HRB 456)");
  // The same four rows vanish from the second page, although the text above them stands 100 units
  // higher than on the first.
  EXPECT_EQ(Recognition(letter.Page(1)).Outline(), text);

  // What returns by chance is as large as the text above it.
  const auto answers = [](const std::string& question) {
    // The question and its answers are given no size of their own, as the text above them is not,
    // whereas the firm's foot is set at 7. Two of the three lines are alike on both pages and
    // stand at the same height.
    return Text(72, 600, 2) + Line(72, 72, question) + Line(72, 60, "a. Herons and their nests") +
           Line(72, 48, "b. Boats on the lake");
  };
  Document exam({answers("What do you see?"), answers("What do you hear?")});
  // The second page is asked, since that is where a foot already heard on the first would be
  // dropped.
  EXPECT_NE(Recognition(exam.Page(1)).Outline().find("Boats"), std::string::npos);
}

TEST(LayoutRecognition, HearsTheLastLineOfEachProgramAboveTheFoot) {
  std::vector<std::string> pages;
  // At 82 the same line closes the program on all three pages, in size 8 like the real foot at 40.
  // It belongs to the "call" line at 92, in the same font, with a larger label at 88 between them.
  // Repetition at one height is therefore not enough to make it a foot.
  for (const std::string name : {"first", "second", "third"})
    pages.push_back(Line(72, 700, "The " + name + " picture shows what a beam is") +
                    Line(72, 688, "and how the " + name + " one carries it.") + Line(72, 92, "call " + name, 8, "F3") +
                    Line(300, 88, name, 11) + Line(72, 82, "end of the picture", 8, "F3") +
                    Line(72, 40, "The library of structures", 8));
  EXPECT_NE(Recognition(Document(pages).Page(2)).Outline().find("end of the picture"), std::string::npos);
}

TEST(LayoutRecognition, LeavesOutWhatStandsAboveTheSecondPageOfALetter) {
  // A head goes if it names the page, as "Page 2" or "2/2", or is made up of what the first page
  // shows in large type. The last two rows come close: one has a 2 inside a sentence, the other
  // begins with the subject but goes on.
  const struct {
    const char* head;
    bool isLeftOut;
  } cases[] = {{"Hill Ltd, Page 2", true}, {"Mr Holm, 3 May, 2/2", true}, {"Hill Ltd | Your garden", true},
               {"Hill Ltd", true},         {"Mr Holm has room 2", false}, {"Your garden and the lake", false}};
  const std::string first = Line(72, 740, "Hill Ltd", 16, "F2") + Line(72, 660, "Your garden", 12, "F2");
  for (const auto& [head, isLeftOut] : cases) {
    // The first page is full, with twenty lines from 600 down to 372, and the second starts with
    // the small head 40 units above its text.
    Document letter({first + Text(72, 600, 20), Line(72, 760, head, 9) + Text(72, 720, 2)});
    EXPECT_EQ(Recognition(letter.Page(1)).Outline().find(head) == std::string::npos, isLeftOut) << head;
  }
}

TEST(LayoutRecognition, KeepsALineOfAProgramWhoseNameHeadsAnEarlierPage) {
  const auto section = [](const char* name) { return Line(72, 740, name, 12, "F2") + Text(72, 700, 20); };
  // Two things set this apart from the book below: the name is in font F3, and another section,
  // "saveAll", begins between its heading and this page.
  Document manual({Text(72, 700, 20), section("restoreAll"), section("saveAll"),
                   Line(120, 760, "restoreAll", 9, "F3") + Text(72, 720, 2)});
  EXPECT_NE(Recognition(manual.Page(3)).Outline().find("restoreAll"), std::string::npos);
  // Here the heading is on the page just before, and the small line gives no font, so it counts as
  // a running title and must go.
  Document book({Text(72, 700, 20), section("Boats"), Line(120, 760, "Boats", 9) + Text(72, 720, 2)});
  EXPECT_EQ(Recognition(book.Page(2)).Outline().find("Boats"), std::string::npos);
}

TEST(LayoutRecognition, LeavesOutWhatStandsAboveATable) {
  const auto head = [](const char* number) {
    return Line(72, 750, "CHAPTER 2.") + Line(145, 750, "KEYS AND COMMANDS") + Line(480, 750, number);
  };
  std::string table;
  // The rules at 738 and 726 enclose the row of column names at 728, and the one at 690 closes the
  // table. The page's head at 750 is just 12 above the top rule, as near as a further row would
  // be.
  for (const int y : {738, 726, 690}) table += "72 " + std::to_string(y) + " m 500 " + std::to_string(y) + " l S\n";
  table += Line(76, 728, "Key", 10, "F2") + Line(300, 728, "Description", 10, "F2") + Line(76, 714, "C-c") +
           Line(300, 714, "Copy a region") + Line(76, 702, "C-v") + Line(300, 702, "Paste a region");
  Document document(
      {head("24") + Text(72, 600, 3), head("25") + table + Text(72, 600, 3), head("26") + Text(72, 600, 3)});
  const std::string outline = Recognition(document.Page(1)).Outline();
  EXPECT_EQ(outline.find("CHAPTER"), std::string::npos) << outline;
  // The row of column names must survive; taking the table's top away together with the head would
  // satisfy the check before this one.
  EXPECT_NE(outline.find("Description"), std::string::npos) << outline;
}

TEST(LayoutRecognition, LeavesOutFeetThatColumnsDivideOnSomePages) {
  const std::string foot = "A draft of the book of birds, printed on 9 May 2026";
  std::vector<std::string> pages;
  // Twelve lines reach from 190 down to 58, just 18 above the foot, so the columns seem to run on
  // into it. Four lines end at 154 and leave the foot far below. It is printed twice side by side,
  // once under each column.
  for (const int lines : {12, 4, 4, 12})
    pages.push_back(Text(72, 190, lines) + Text(310, 190, lines) + Line(72, 40, foot) + Line(310, 40, foot));
  Document document(pages);
  // Pages 0 and 3 are the full ones, page 1 a short one, so the foot has to be recognised across
  // both kinds.
  for (const int page : {0, 1, 3})
    EXPECT_EQ(Recognition(document.Page(page)).Outline().find("draft"), std::string::npos) << page;
}

TEST(LayoutRecognition, LeavesOutStampedNumbersBesideTheText) {
  std::vector<std::string> pages;
  // The text's last baseline is at 40 and the number's at 36, so it looks like part of that line.
  // The digits count up by one from page to page behind letters that stay.
  for (const char* number : {"ABC000012", "ABC000013", "ABC000014"})
    pages.push_back(Text(72, 112, 7) + Line(500, 36, number));
  Document document(pages);
  EXPECT_EQ(Recognition(document.Page(1)).Outline().find("ABC"), std::string::npos);
}

TEST(LayoutRecognition, LeavesOutFeetThatAPageWithoutOneStandsBetween) {
  const auto foot = [](const char* number) { return Line(72, 30, "Annual meeting") + Line(500, 30, number); };
  // The number goes from 7 to 8 over a distance of two pages, so it cannot be checked against the
  // page's index, and the page between gives nothing to compare with.
  Document document({Text(72, 600, 1) + foot("7"), Text(72, 600, 1), Text(72, 600, 1) + foot("8")});
  for (const int page : {0, 2})
    EXPECT_EQ(Recognition(document.Page(page)).Outline(), "P(running text that fills the whole line of its column)");
}

TEST(LayoutRecognition, LeavesOutTheNumberOfAnOnlyPage) {
  // With one page nothing can return, so the wording has to prove itself: the number must be 1,
  // and a total, if given, must be 1 as well. That keeps "2" and "Page 1 of 2", as well as "1.1"
  // and "Room 1", which are no plain count.
  const struct {
    const char* foot;
    bool isLeftOut;
  } cases[] = {{"1", true},    {"Page 1 of 1", true},  {"1/1", true}, {"Seite 1", true}, {"Room 1", false},
               {"1.1", false}, {"Page 1 of 2", false}, {"2", false},  {"#", false}};
  const std::string form = Line(72, 30, "Form 12/25", 8);
  // Each foot is tried alone and beside a small form mark. Where the number goes, the mark has to
  // go with it, as the outline must end with the text. In the kept rows, anything read after the
  // text is enough.
  for (const auto& [foot, isLeftOut] : cases)
    for (const std::string& beside : {std::string(), form}) {
      Document document({Text(72, 600, 3) + beside + Line(500, 30, foot)});
      EXPECT_EQ(Recognition(document.Page(0)).Outline().ends_with("column)"), isLeftOut) << foot << beside;
    }
  // A small line lies below the number, at 8 against 30, so the number is not the lowest thing on
  // the sheet and both must go.
  Document copy({Text(72, 600, 3) + Line(500, 30, "Page 1 of 1") +
                 Line(150, 8, "Downloaded from archive.example on 7 March 2024. For private use only.", 7)});
  EXPECT_TRUE(Recognition(copy.Page(0)).Outline().ends_with("column)"));
  const auto time = [](int size) {
    return Line(20, 780, "12/29/26, 1:35 PM", size) + Line(250, 780, "Opening hours", size);
  };
  // A browser's print has its time and title on top and its address and count below. The four
  // pieces must go together at size 8 as well as at 10.
  for (const int size : {8, 10}) {
    const std::string foot = Line(20, 15, "https://library.example/", size) + Line(560, 15, "1/1", size);
    Document printed({time(size) + Text(72, 600, 3) + foot});
    const std::string outline = Recognition(printed.Page(0)).Outline();
    EXPECT_TRUE(outline.starts_with("P(running text") && outline.ends_with("column)")) << outline;
  }
  // The same top line without that foot is kept, since a time may be what a receipt is about.
  Document receipt({time(8) + Text(72, 600, 3)});
  EXPECT_NE(Recognition(receipt.Page(0)).Outline().find("1:35"), std::string::npos);
  // "Children" takes the place of the form mark but is given no small size, so the number beside
  // it does not draw it out of the text.
  Document answers({Text(72, 600, 3) + Line(72, 30, "Children") + Line(500, 30, "1")});
  EXPECT_NE(Recognition(answers.Page(0)).Outline().find("Children"), std::string::npos);
}

TEST(LayoutRecognition, LeavesOutWhatBelongsToTheSheet) {
  // These two pieces are put in front of the content of all pages, a small label at the left edge
  // and a picture of 30 by 30 at the right.
  const std::string sheet = Line(10, 400, "Speaker", 6) + "q 30 0 0 30 550 600 cm /I Do Q\n";
  const std::string topic = Line(72, 600, "Topic #", 16) + Line(72, 560, "# is what there is to say about it");
  const struct {
    const char* what;
    std::string own;  // "#" stands for another letter on each page
    bool hasSpeaker;
    bool hasPicture;
  } cases[] = {{"slides", topic, false, false},
               {"slides with a photo each", topic + "q 90 0 0 90 300 300 cm BI /W 1 /H 1 /CS /G /BPC 8 ID # EI Q\n",
                false, true},
               {"copies of one page", Text(72, 600, 2), true, true},
               {"certificates", Text(72, 600, 3) + Line(72, 500, "Mr. #"), true, true}};
  for (const auto& [what, own, hasSpeaker, hasPicture] : cases) {
    std::vector<std::string> pages;
    for (char letter = 'A'; letter < 'G'; ++letter) {
      pages.push_back(sheet + own);
      // The letters A to F make six pages. In the photo's row the "#" is the single byte of a
      // one-pixel grey image, so the replacement gives each page another picture. A row without
      // "#" yields six equal pages, where nothing tells the sheet from the content and everything
      // is kept.
      std::ranges::replace(pages.back(), '#', letter);
    }
    Document document(pages, "/Annots [<< /Subtype /Link /Rect [10 780 30 790] >>]");
    const std::string outline = Recognition(document.Page(1)).Outline();
    // The link at the page's left edge shares the label's fate: both are read or both are left
    // out. As "picture" matches any image, the photo's row shows that its own photo is kept.
    EXPECT_EQ(outline.starts_with("Link(annotation)"), hasSpeaker) << what;
    EXPECT_EQ(outline.find("Speaker") != outline.npos, hasSpeaker) << what;
    EXPECT_EQ(outline.find("picture") != outline.npos, hasPicture) << what;
  }
}

TEST(LayoutRecognition, LeavesOutAWatermark) {
  // The matrix turns the word by 45 degrees and leaves its size almost unchanged, so it runs
  // upwards across the lines of the text.
  const std::string draft = "BT /F2 90 Tf 0.7 0.7 -0.7 0.7 150 300 Tm (DRAFT) Tj ET\n";
  const std::string last = "P(running text that fills the whole line of its column)";
  Document document({Text(72, 600, 30) + draft, Text(72, 700, 1) + draft});
  EXPECT_EQ(Recognition(document.Page(0)).Outline().find("DRAFT"), std::string::npos);
  EXPECT_EQ(Recognition(document.Page(1)).Outline(), last);
  // One page is enough here, with ten lines of text to set the words against. The step of 190
  // follows the turned line, which puts the second word about 133 further right and 133 higher,
  // near 153 and 473.
  Document copy({Text(72, 600, 10) + "BT /F2 60 Tf 0.7 0.7 -0.7 0.7 20 340 Tm (FALSE) Tj 190 0 Td (COPY) Tj ET\n"});
  EXPECT_TRUE(Recognition(copy.Page(0)).Outline().ends_with("column)"));
  // A box that was painted over it stays between the paragraphs.
  Document box({draft + Text(72, 540, 4) + "0.9 g 60 380 300 100 re f 0 g\n" + Line(72, 430, "Mind the gap") +
                Text(72, 350, 3)});
  // The search includes the brackets on both sides, so the box's line must be a paragraph of its
  // own with text before and after it, not the first or last thing read.
  EXPECT_NE(Recognition(box.Page(0)).Outline().find(") P(Mind the gap) P("), std::string::npos);
  // The third page lacks the word, so it need not be on all pages to be left out.
  Document slides({Text(72, 700, 1) + draft, Text(72, 720, 1) + draft, Text(72, 90, 1)});
  EXPECT_EQ(Recognition(slides.Page(1)).Outline(), last);
  // A single page with a single line of text gives no ground to call the large word a watermark,
  // so it is read.
  Document flyer({Text(72, 700, 1) + draft});
  EXPECT_NE(Recognition(flyer.Page(0)).Outline().find("DRAFT"), std::string::npos);
}

TEST(LayoutRecognition, KeepsTextThatOnlyLooksLikeARunningTitle) {
  // The field lies from 26 to 42 in height, right of "Signature" at 30. That line is a label for
  // something to fill in, although it returns on both pages.
  const std::string field = "/Annots [<< /Subtype /Widget /FT /Tx /T (a) /Rect [200 26 300 42] >>]";
  const struct {
    const char* kept;
    std::vector<std::string> edges;
    std::string entries = {};
  } cases[] = {
      {"Results 1", {Line(72, 750, "Results 1", 28), Line(72, 750, "Results 2", 28), Line(72, 750, "Results 3", 28)}},
      {"120.50",
       {Line(72, 30, "Due: 120.50") + Line(500, 30, "Page 1"), Line(72, 30, "Due: 87.00") + Line(500, 30, "Page 2")}},
      {"Total", {Line(72, 30, "Total") + Line(400, 30, "120.50"), Line(72, 30, "Total") + Line(400, 30, "87.00")}},
      {"Smith", {Line(72, 30, "Name:") + Line(400, 30, "Smith"), Line(72, 30, "Name:") + Line(400, 30, "Jones")}},
      {"Signature", {Line(72, 30, "Signature"), Line(72, 30, "Signature")}, field},
      {"Warning", std::vector(2, Line(72, 30, "Warning: false statements are punished by law"))},
      {"Inside", {Line(72, 780, "One") + Line(72, 750, "Inside"), Line(72, 780, "Two") + Line(72, 750, "Inside")}},
      {"Part (1/3)",
       {Line(72, 780, "Talk", 6) + Line(72, 760, "Part (1/3)"), Line(72, 780, "Talk", 6) + Line(72, 760, "Part (2/3)"),
        Line(72, 780, "Talk", 6) + Line(72, 760, "Part (3/3)")}},
      {"Close", {Line(72, 750, "Close") + Line(72, 738, "one"), Line(72, 750, "Close") + Line(72, 738, "two")}},
  };
  // The row is copied, not referenced, because the loop adds the same three lines of text to its
  // pages, and the table itself is const.
  for (auto [kept, pages, entries] : cases) {
    for (std::string& page : pages) page += Text(72, 600, 3);
    Document document(pages, entries);
    EXPECT_NE(Recognition(document.Page(0)).Outline().find(kept), std::string::npos) << kept;
  }
  // Nothing else is left to read.
  for (const int height : {750, 640}) {
    // Leaving out the counted line would leave the page empty, so it stays, both near the top edge
    // and further down.
    Document labels({Line(72, height, "Sheet 7"), Line(72, height, "Sheet 8"), Line(72, height, "Sheet 9")});
    EXPECT_EQ(Recognition(labels.Page(0)).Outline(), "P(Sheet 7)");
  }
}

TEST(LayoutRecognition, KeepsTheLineThatABrowserPrintsALinkOver) {
  std::vector<std::string> pages;
  // The link returns at 750 on all pages, 5 units below a line that differs each time. The two
  // overlap, and the changing line must not be dropped along with the repeated one.
  for (const char* line : {"Rain falls on all.", "Wind blows at sea.", "Snow lies there."})
    pages.push_back(Text(72, 700, 5) + Line(90, 755, line, 11) + Line(72, 750, "Skip to text"));
  Document web(pages);
  EXPECT_NE(Recognition(web.Page(1)).Outline().find("Wind blows"), std::string::npos);
}

TEST(LayoutRecognition, KeepsHeadingsThatComeBackWithTheirPages) {
  // The first two questions are exchanged between pages 0 and 2, at 580 and 560, and the other
  // three are alike. These are variants of one page, so the heading returns because its page does,
  // not because it runs through the document.
  const auto questions = [](const std::string& first, const std::string& second) {
    std::string page = Line(72, 760, "Part 1: Herons", 12, "F2");
    int y = 600;
    for (const std::string& question : {first, second, std::string("Who counts them?"),
                                        std::string("What do they eat?"), std::string("Where do they sleep?")})
      page += Line(72, y -= 20, question);
    return page;
  };
  const std::string answers = Line(72, 700, "Answers", 20) + Text(72, 600, 3);
  Document exam({questions("When do they leave?", "How old are they?"), answers,
                 questions("How old are they?", "When do they leave?"), answers});
  for (const int page : {0, 2})
    EXPECT_NE(Recognition(exam.Page(page)).Outline().find("Part 1"), std::string::npos) << page;

  // In another font raised signs are read at another place.
  const auto formulas = [](const std::string& sign) {
    std::string page = Line(72, 30, "Last: K");
    for (int line = 0; line < 5; ++line)
      page += Line(72, 600 - 20 * line, std::string(4, static_cast<char>('a' + line)) + sign);
    return page;
  };
  // The formulas use the same signs with the blank or the zero at another place, such as "K0 L"
  // and "K L 0". Pages 0, 2 and 4 must count as the same page in spite of that, or "Last: K" would
  // pass for a foot.
  Document fonts({formulas(" = K0 L"), answers, formulas(" = K L 0"), answers, formulas(" = KL 0"), answers});
  for (const int page : {0, 2, 4})
    EXPECT_NE(Recognition(fonts.Page(page)).Outline().find("Last"), std::string::npos) << page;
}

TEST(LayoutRecognition, KeepsTheTitleOfASlideThatIsShownStepByStep) {
  const std::string title = Line(72, 750, "Herons", 14, "F2");
  const std::string steps[] = {Line(72, 500, "They fish."), Line(72, 480, "They nest."), Line(72, 460, "They leave.")};
  const auto slide = [](const std::string& words, int number) {
    return words + Line(500, 30, std::to_string(number)) + Line(72, 30, "Birds of the lake", 8);
  };
  // Three slides share the number 2, each with one more line than the one before. The title thus
  // returns on neighbouring pages as a running head does, and the unchanged number shows that it
  // is one slide.
  Document talk({slide(Line(72, 500, "Birds", 20), 1), slide(title + steps[0], 2),
                 slide(title + steps[0] + steps[1], 2), slide(title + steps[0] + steps[1] + steps[2], 2),
                 slide(Line(72, 500, "Thank you.", 16), 3)});
  EXPECT_EQ(Recognition(talk.Page(2)).Outline(), "H2(Herons) P(They fish.) P(They nest.)");
}

TEST(LayoutRecognition, KeepsTitlesThatSeveralSlidesShare) {
  const auto slide = [](const std::string& title, const std::string& text) {
    return title + Line(72, 600, text) + Line(72, 360, "Birds of the lake", 8);
  };
  for (const std::string& results : {Line(72, 770, "Results", 14), Line(72, 770, "Results", 10, "F2")}) {
    // The size is read back from the finished content, which works as long as no coordinate or
    // word in it contains "14". The closing slide then gets a title in the same style.
    const bool isLarge = results.find("14") != results.npos;
    const std::string thanks = Line(72, 770, "Thank you", isLarge ? 14 : 10, isLarge ? "F1" : "F2");
    // The crop box shows heights from 350 to 800, so the small line at 360 is a foot though it
    // lies mid-sheet, and the title at 770 is near the top edge. Four slides share one title, and
    // the fifth breaks the row with its own.
    Document talk({slide(results, "Forty nests stand in the north."), slide(results, "Thirty stand in the south."),
                   slide(results, "Nobody nests between the two."), slide(results, "One stands on the island."),
                   slide(thanks, "Write to us.") + Line(72, 500, "Questions?", 30)},
                  "/CropBox [0 350 600 800]");
    for (const int page : {0, 1, 3}) {
      const std::string outline = Recognition(talk.Page(page)).Outline();
      EXPECT_NE(outline.find("Results"), outline.npos) << outline;
      EXPECT_EQ(outline.find("Birds"), outline.npos) << outline;
    }
  }
}

}  // namespace
