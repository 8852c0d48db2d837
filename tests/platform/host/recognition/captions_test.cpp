// What a picture or a table is called, in languages with and without blanks or capital letters.
#include "platform/host/recognition/lines/captions.h"

#include "tests/platform/host/recognition/layout_page.h"

namespace {

using test::Line, test::Text;

// These rows ask about bare text, with no page around it, so the words alone must decide. What
// follows the number matters: "Figure 3 (until 2 July)" is a caption, while "Figure 3 (left) shows
// (right)" goes on as a sentence and is not. Dates and initials have a word, a number or a full
// stop in similar places and must be refused.
TEST(Captions, AreToldFromSentencesThatNameAPicture) {
  const struct {
    const char* what;
    std::u16string_view text;
    bool isCaption;
    // Set only in rows that are captions as well, but checked for each row, so a refused sentence
    // must not pass for the name of a table either.
    bool isOfTable;
  } cases[] = {
      {"with words in brackets", u"Figure 3 (until 2 July)", true, false},
      {"with brackets in a sentence", u"Figure 3 (left) shows (right)", false, false},
      {"with another name", u"Step 2: Paint the fence", true, false},
      {"Swedish", u"Bild 3. Huset vid sjön", true, false},
      {"with a date", u"Bis 31. Mai bitten wir um Zahlung", false, false},
      {"a month", u"April 2026", false, false},
      {"with an initial", u"Helen M. Brown joined us", false, false},
      {"Russian", u"Рис. 1. Роль DNS", true, false},
      {"Russian, of a table", u"Таблица 2 Примеры", true, true},
      {"Russian, in a sentence", u"Рис. 1 показывает", false, false},
      {"Polish", u"Rys. 3. Plan domu", true, false},
      {"Czech, of a table", u"Tabulka 3: Ceny", true, true},
      {"of a table and without a blank", u"Table4-1 Prices of trees", true, true},
      {"with a full stop and without a blank", u"Fig.2 Plan of the house", true, false},
      {"Chinese", u"图 2.1 示例图片", true, false},
      {"Chinese, of a table and without blanks", u"表2-1", true, true},
      {"Japanese", u"図3 ルビの組み方", true, false},
      {"Japanese, in a sentence", u"図 1.2 は，入力ファイル", false, false},
  };
  // The names are bound by position, so they have to follow the order of the members above.
  for (const auto& [what, text, isCaption, isOfTable] : cases) {
    EXPECT_EQ(host::IsCaption(text), isCaption) << what;
    EXPECT_EQ(host::NamesTable(text), isOfTable) << what;
  }
  // A reference in running text: the word after 2.10 follows without a blank, so a blank cannot be
  // what tells the number from the sentence.
  EXPECT_FALSE(host::NamesObject(u"表 2.10参照")) << "a part of a sentence";
}

TEST(Captions, StandByTheirPictureOrTable) {
  // The expected outlines repeat this text once for each line that Text paints, joined by a blank,
  // so they keep in step with the helper if its words change.
  const std::string& text = test::kRunningText;
  // Looking like a caption is not enough here. "Figure 1. says it" stays a paragraph although a
  // real caption stands above it, and the bold "Fig 3 | Hills" without a picture becomes neither a
  // caption nor a heading. The other way round, "Day 2: Oak" stays a heading right below a
  // picture. The caption of the table comes before its rows in the outline, as 700 is above 684 on
  // the page.
  const test::OutlineCase cases[] = {
      {"a caption in the frame of its drawing",
       Text(72, 740, 2) + "72 590 200 110 re S 140 640 m 240 680 l S\n" + Line(150, 680, "slope") +
           Line(82, 600, "Figure 1. A hill") + Text(72, 560, 1),
       "P(" + text + ' ' + text + ") Figure(Figure(picture picture slope)) Caption(Figure 1. A hill) P(" + text + ")"},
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
  };
  // The outlines are given in full, so a change in how paragraphs, headings or cells are told
  // apart shows up here too, not just one in captions.
  test::ExpectOutlines(cases);
}

}  // namespace
