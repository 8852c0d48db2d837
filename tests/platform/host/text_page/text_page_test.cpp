// Text of pages as callers read it: through the operations.
#include "platform/interface/text_page.h"

#include <gtest/gtest.h>

#include "platform/host/base/arrays.h"
#include "platform/host/base/provide.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/pdf/document.h"
#include "platform/host/text_page/provide.h"
#include "platform/interface/arrays.h"
#include "platform/interface/geometry.h"
#include "platform/interface/records.h"
#include "tests/support/files.h"
#include "tests/support/host_operations.h"
#include "tests/support/host_strings.h"

namespace {

using test::Stream;

// Initialising this variable is what makes the call: it happens during static initialisation,
// ahead of the tests, which read pages through the operations it connects. Nothing uses the value,
// hence maybe_unused.
[[maybe_unused]] const bool kHost = test::ConnectHost({host::ProvideBase, host::ProvideTextPages});

/// A page with that content. "F1" is Helvetica; "F2" has Hebrew letters for a, b and c, each as wide as one there; "F3"
/// writes Japanese downwards; "F4" has a blank without a name and two Hebrew vowel signs, the second of which paints on
/// the right of its place; the form "X" holds a word and can be painted.
class TextOf {
 public:
  // In F4, code 1 advances by 300 thousandths, 3 units at size 10, and paints nothing; codes 2 and
  // 3 don't advance. The glyph of code 3 paints from 600 to 900. In the case that shows it at 104,
  // over the letter b, its ink lies from 110 to 113, mostly over the letter a (106 to 112), and
  // the sign has to follow a in the text.
  explicit TextOf(const std::string& content) {
    // The range sends 61 to 05D0, 62 to 05D1 and 63 to 05D2, so "cba" is painted from left to
    // right as 05D2, 05D1, 05D0 and read from the right as 05D0, 05D1, 05D2. Digits, blanks and
    // capitals lie outside the range, and the cases expect them as themselves.
    const std::string hebrew =
        "1 begincodespacerange <00> <FF> endcodespacerange 1 beginbfrange <61> <63> <05D0> endbfrange";
    // References count by place in this list, with the Catalog as 1: the content is 4, the
    // resources 5, the form 11 and the glyph programs 13 and 14. An entry inserted in the middle
    // shifts the numbers behind it and breaks the references to them, so new objects belong at the
    // end.
    const std::string file = test::Pdf(
        {"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Kids [3 0 R] /Count 1 >>",
         "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 600 800] /Contents 4 0 R /Resources 5 0 R >>", Stream(content),
         "<< /Font << /F1 6 0 R /F2 7 0 R /F3 8 0 R /F4 12 0 R >> /XObject << /X 11 0 R >> >>",
         "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>",
         "<< /Type /Font /Subtype /Type1 /BaseFont /Courier /ToUnicode 9 0 R >>",
         "<< /Type /Font /Subtype /Type0 /BaseFont /Mincho /Encoding /90ms-RKSJ-V /DescendantFonts [10 0 R] >>",
         Stream(hebrew),
         "<< /Type /Font /Subtype /CIDFontType0 /CIDSystemInfo << /Registry (Adobe) /Ordering (Japan1) >> >>",
         Stream("BT /F1 10 Tf 0 5 Td (inside) Tj ET",
                "/Type /XObject /Subtype /Form /BBox [0 0 100 100] /Resources 5 0 R"),
         "<< /Type /Font /Subtype /Type3 /FontMatrix [0.001 0 0 0.001 0 0] /FontBBox [0 0 0 0] /FirstChar 1 /LastChar 3"
         " /Widths [300 0 0] /Encoding << /Differences [1 /g1 /uni05B8 /uni05B7] >>"
         " /CharProcs << /g1 13 0 R /uni05B7 14 0 R >> >>",
         Stream("300 0 d0"), Stream("0 0 600 0 900 100 d1 600 0 300 100 re f")});
    // A text page starts unparsed, which the expectation below checks before PDFTextPageParse
    // runs. Since the constructor takes both steps, a TextOf can be read as soon as it exists.
    document_ = QPD_Document::Open(folder_.Write("page.pdf", file), "");
    host::PageContent(document_.get(), document_->Page(0));
    textPage_ = PDFTextPageNew(host::PageOf(document_.get(), document_->Page(0)), 0);
    EXPECT_FALSE(PDFTextPageIsParsed(textPage_));
    EXPECT_TRUE(PDFTextPageParse(textPage_));
  }
  ~TextOf() { PDFTextPageRelease(textPage_); }

  // Lets a test hand the object straight to the operations. The pointer is only lent: the
  // destructor releases it, so it must not outlive the TextOf.
  operator QPD_TextPage*() const { return textPage_; }

  // With the default arguments this gives the whole text of the page; the tests use that as well
  // as ranges of a first character and a count.
  std::u16string Text(int first = 0, int count = -1) const {
    test::Wide text;
    PDFTextPageGetText(textPage_, first, count, text.Out());
    return text.Text();
  }
  // Counts the objects of the page content from 0 in the order they are painted. It asks for the
  // content of the same page again at each call, and the tests rely on getting the very objects
  // that the text page points to, as they compare addresses.
  QPD_PageObject* Object(int index) const { return host::PageContent(document_.get(), document_->Page(0))->At(index); }

 private:
  // Members are destroyed in reverse order, so the document goes before the folder that its file
  // was written to. The text page is released earlier still, in the body of the destructor. Keep
  // this order when adding members.
  test::TemporaryFolder folder_;
  std::unique_ptr<QPD_Document> document_;
  QPD_TextPage* textPage_;
};

// Text comes in the order of its places, not of its painting. In "one font after the other" each
// Td starts from the one before: "All" stands at 100, "text" at 145.57, "next" below that at
// height 688, and "bold" at 115.57, back at height 700. "bold" is painted last and yet read
// second.
TEST(TextPage, ReadsAsPeopleDo) {
  // A number in a TJ array moves by thousandths of the font size, against its sign, so -120 at
  // size 10 is a gap of 1.2. That gap parts the words of "In 1250 all was well" but not the digits
  // of "1250400100", so width alone doesn't decide. Likewise 6 units behind every letter leave
  // "SPACE" one word.
  const struct {
    const char* what;
    // Stands inside a text object, as the loop puts BT before it and ET behind it. A case that
    // paints a form therefore begins or goes on with ET and opens BT again at its end or before
    // further text, which keeps the operators paired.
    const char* content;
    // Lines are parted by "\r\n", and Hebrew is expected in the order it is read: "cb a 12",
    // painted from left to right, becomes 12, then 05D0, then 05D1 and 05D2, while the digits of
    // 12 keep their own order.
    const char16_t* text;
  } cases[] = {
      {"lines", "/F1 12 Tf 72 700 Td (One) Tj 0 -14 Td (Two) Tj", u"One\r\nTwo"},
      {"gaps between words, kerning within", "/F1 12 Tf 72 700 Td [(Wa) 70 (ter) -280 (falls)] TJ", u"Water falls"},
      {"words of a line that is set tightly, a number among them",
       "/F1 10 Tf 100 700 Td [(In) -120 (1) -60 (250) -120 (all) -120 (was) -120 (well)] TJ", u"In 1250 all was well"},
      {"thin gaps within numbers", "/F1 10 Tf 100 700 Td [(all 1) -120 (250) -120 (400) -120 (100)] TJ",
       u"all 1250400100"},
      {"thin gaps before units",
       "/F1 10 Tf 100 700 Td [(5) -167 (V)] TJ 50 0 Td [(6) -167 (V)] TJ 50 0 Td [(7) -167 (V)] TJ 50 0 Td [(8) -167 "
       "(V)] TJ",
       u"5 V 6 V 7 V 8 V"},
      {"gaps around something without a meaning", "/F1 10 Tf 100 700 Td [(of) -200 (\x01) -20 (5) -20 (\x01) (m)] TJ",
       u"of 5m"},
      {"a blank that its font does not name", "/F1 10 Tf 100 700 Td (one) Tj /F4 10 Tf <01> Tj /F1 10 Tf (two) Tj",
       u"one two"},
      {"dots that nobody shall hear",
       "/F1 10 Tf 100 700 Td (One) Tj /Span <</ActualText ()>> BDC ( ... ) Tj EMC (12) Tj", u"One 12"},
      {"the narrowest gap between words", "/F1 10 Tf 100 700 Td [(of) -150 (all)] TJ", u"of all"},
      {"letters that one font lacks, painted last",
       "/F2 10 Tf 72 700 Td [(h) -600 (r) -600 ( fli) -600 (s)] TJ /F1 10 Tf 6 0 Td [(e) -644 (e) -2444 (e)] TJ",
       u"here flies"},
      {"letters spaced out", "/F1 12 Tf 6 Tc 72 700 Td (SPACE) Tj", u"SPACE"},
      {"short words spaced out letter by letter",
       "/F1 10 Tf 100 700 Td (N) Tj 9.22 0 Td (o) Tj 7.56 0 Td ( ) Tj 4.78 0 Td (1) Tj 7.56 0 Td (2) Tj", u"No 12"},
      {"words spaced out further than a blank is wide",
       "/F1 10 Tf 100 700 Td [(a) -300 (t) -300 ( ) -300 (2) -300 (0) -300 (2) -300 (6)] TJ", u"at 2026"},
      {"short words parted by character spacing, which kerning takes back within them",
       "/F1 10 Tf 100 700 Td (vie) Tj 2.5 Tc [(wo) 250 (ft)] TJ 0 Tc 36.12 0 Td (he) Tj", u"view of the"},
      {"numbers behind dots, parted so",
       "/F1 10 Tf 3.3 Tc 100 700 Td [(...) -200 (9) 330 (3) 330 (,4) 330 (5) 330 (,)] TJ 0 Tc 54.6 0 Td (678) Tj",
       u"... 93, 45, 678"},
      {"letters with blanks between them", "/F1 10 Tf 100 700 Td (O L D   B I R D S) Tj", u"OLD   BIRDS"},
      {"letters and their small forms", "/F1 10 Tf 100 700 Td (A a  B b  C c) Tj", u"A a  B b  C c"},
      {"one font after the other",
       "/F1 10 Tf 100 700 Td (All) Tj 45.57 0 Td (text) Tj 0 -12 Td (next) Tj -30 12 Td (bold) Tj",
       u"All bold text\r\nnext"},
      {"raised text", "/F1 10 Tf 100 700 Td (E = mc) Tj 4 Ts (2) Tj", u"E = mc2"},
      {"a raised sign that goes on",
       "/F1 10 Tf 100 700 Td (a) Tj 5.6 4.6 Td /F1 6 Tf (n) Tj 3.4 -4.6 Td /F1 8 Tf (is) Tj", u"anis"},
      {"raised text behind a small bullet", "/F1 6 Tf 100 700 Td (- ) Tj /F1 12 Tf (The 1) Tj /F1 8 Tf 5 Ts (st) Tj",
       u"- The 1st"},
      {"a paragraph that begins with an initial",
       "/F1 30 Tf 100 679 Td (T) Tj /F1 10 Tf 20 12 Td (he water) Tj 0 -12 Td (rises) Tj -20 -12 Td (in spring.) Tj",
       u"The water\r\nrises\r\nin spring."},
      {"lines beside a tall sign",
       "/F1 40 Tf 88 684 Td (!) Tj /F1 10 Tf 12 16 Td (One line) Tj 0 -12 Td (and the next) Tj",
       u"!One line and the next"},
      {"lines beside the number of an item, word by word",
       "/F1 17 Tf 100 700 Td (1.) Tj /F1 10 Tf 20 6 Td (Take) Tj 25 0 Td (water) Tj -25 -12 Td (and) Tj 20 0 Td (salt) "
       "Tj",
       u"1. Take water\r\nand salt"},
      {"lines below a large number",
       "/F1 40 Tf 100 700 Td (1st) Tj /F1 12 Tf 20 -18 Td (woman) Tj -40 -14 Td (on the board) Tj",
       u"1st\r\nwoman\r\non the board"},
      {"a small line below a title that is painted letter by letter",
       "/F1 40 Tf 100 700 Td (n) Tj 22.24 0 Td (o) Tj 22.24 0 Td (w) Tj /F1 12 Tf -15 -18 Td (2) Tj 6.67 0 Td (0) Tj",
       u"now\r\n20"},
      {"drawn twice to look bold", "/F1 10 Tf 100 700 Td (Bold) Tj 0.3 0 Td (Bold) Tj", u"Bold"},
      {"drawn twice letter by letter",
       "/F1 10 Tf 100 700 Td (p) Tj 5.56 0 Td (o) Tj 5.56 0 Td (p) Tj -10.82 0 Td (p) Tj 5.56 0 Td (o) Tj 5.56 0 Td "
       "(p) Tj",
       u"pop"},
      {"narrow letters drawn one by one", "/F1 10 Tf 60 Tz 100 700 Td (i) Tj (l) Tj (l) Tj", u"ill"},
      {"an accent printed over its letter", "/F1 10 Tf 100 700 Td [(Br) -110 (\xA8) 430 (oker)] TJ", u"Br\u00F6ker"},
      {"an accent wider than its letter", "/F1 10 Tf 100 700 Td [(Aqu) 110 (\xB4) 223 (i)] TJ", u"Aqu\u00ED"},
      {"an accent painted by itself that begins behind its letter",
       "/F1 10 Tf 100 700 Td (Gr) Tj 12.11 0.2 Td (\xA8) Tj -1 -0.2 Td (un) Tj", u"Gr\u00FCn"},
      {"a table row, last cell first", "/F1 10 Tf 300 700 Td (7) Tj -200 0 Td (Sum) Tj", u"Sum 7"},
      {"divided by a soft hyphen", "/F1 10 Tf 100 700 Td (exam\xAD) Tj 0 -12 Td (ple) Tj", u"example"},
      {"divided by a soft hyphen with an unknown character behind it",
       "/F1 10 Tf 100 700 Td (exam\xAD\x01) Tj 0 -12 Td (ple) Tj", u"example"},
      {"a soft hyphen that divides no word", "/F1 10 Tf 100 700 Td (end.\xAD) Tj 0 -12 Td (Next) Tj", u"end.\r\nNext"},
      {"turned upwards", "/F1 10 Tf 0 1 -1 0 100 100 Tm (up) Tj 0 1 -1 0 100 115 Tm (wards) Tj 12 TL T* (next) Tj",
       u"up wards\r\nnext"},
      {"right to left, drawn as it looks", "/F2 10 Tf 100 700 Td (cb a 12) Tj", u"12 \u05D0 \u05D1\u05D2"},
      {"numbers in right-to-left text", "/F2 10 Tf 100 700 Td (12-5 20% 432 555 ba) Tj",
       u"\u05D0\u05D1 555 432 20% 12-5"},
      {"columns of a right-to-left page", "/F2 10 Tf 100 700 Td (5) Tj 40 0 Td (F) Tj 40 0 Td (cba) Tj",
       u"\u05D0\u05D1\u05D2 F 5"},
      {"right to left, with the blank at the end painted below the last letter",
       "/F2 10 Tf 100 700 Td [( ) 800 (cba)] TJ", u"\u05D0\u05D1\u05D2 "},
      {"right to left, with a vowel sign", "/F2 10 Tf 100 700 Td (ba) Tj /F4 10 Tf 9 0 Td <02> Tj",
       u"\u05D0\u05B8\u05D1"},
      {"right to left, with a vowel sign that has its place on the next letter",
       "/F2 10 Tf 100 700 Td (ba) Tj /F4 10 Tf 4 0 Td <03> Tj", u"\u05D0\u05B7\u05D1"},
      {"right to left, drawn word by word", "/F2 10 Tf 200 700 Td (ba) Tj -12 0 Td (c) Tj", u"\u05D0\u05D1 \u05D2"},
      {"right to left, drawn as it is read", "/F2 10 Tf 200 700 Td [(a) 1200 (b) 1200 (c)] TJ", u"\u05D0\u05D1\u05D2"},
      {"lines of a right-to-left page that say by their stop which way they run",
       "/F2 10 Tf 100 700 Td (cba cba) Tj 0 -14 Td (.so on \\(X\\)) Tj 0 -14 Td (F a.) Tj",
       u"\u05D0\u05D1\u05D2 \u05D0\u05D1\u05D2\r\nso on (X).\r\nF \u05D0."},
      {"a numbered heading in two scripts", "/F2 10 Tf 100 700 Td (cba NET .2.1) Tj", u"2.1. NET \u05D0\u05D1\u05D2"},
      {"Hebrew within English", "/F1 10 Tf 100 700 Td (the word ) Tj /F2 10 Tf (cba) Tj /F1 10 Tf ( is one) Tj",
       u"the word \u05D0\u05D1\u05D2 is one"},
      {"downwards", "/F3 10 Tf 300 700 Td (\x82\xA0\x82\xA2) Tj -15 0 Td (\x82\xA4) Tj", u"あい\r\nう"},
      {"side by side in a font for writing downwards",
       "/F3 10 Tf 300 700 Td (\x82\xA0) Tj 10 0 Td (\x82\xA2) Tj 10 0 Td (\x82\xA4) Tj", u"あいう"},
      {"side by side in a line that is stretched, and two words",
       "/F3 10 Tf 300 700 Td (\x82\xA0) Tj 13 0 Td (\x82\xA2) Tj 20 0 Td (\x82\xA4) Tj", u"あい う"},
      {"in a form",
       "/F1 10 Tf 100 700 Td (before) Tj ET q 1 0 0 1 135 695 cm /X Do Q BT /F1 10 Tf 100 600 Td (after) Tj",
       u"before inside\r\nafter"},
      {"replaced, and said once for all of the sequence",
       "/F1 10 Tf 100 700 Td (a ) Tj /Span <</ActualText (whole)>> BDC (w) Tj [(h) -900 (o)] TJ 0 -12 Td (le) Tj EMC "
       "( word) Tj",
       u"a whole\r\n word"},
      {"forms replaced as a whole, and each time by a text of their own",
       "ET /Span <</ActualText (one)>> BDC /X Do EMC /Span <</ActualText (two)>> BDC q 1 0 0 1 0 -50 cm /X Do Q EMC BT",
       u"one\r\ntwo"},
  };
  // Line ends depend on more than height. A soft hyphen behind "exam" vanishes together with the
  // line end, giving "example", while behind "end." only the hyphen goes. In F3, which writes
  // downwards, a column 15 to the left is the next line, yet letters set side by side 10 apart
  // make a single line.
  for (const auto& page : cases) {
    const TextOf text("BT " + std::string(page.content) + " ET");
    EXPECT_EQ(text.Text(), page.text) << page.what;
    // Reading one character at a time must give the same text as reading it at once. This ties the
    // count to the text: blanks and line ends that no operator painted have to be counted and
    // found at their index too.
    std::u16string joined;
    for (int i = 0; i < PDFTextPageCountChars(text); ++i) joined += text.Text(i, 1);
    EXPECT_EQ(joined, page.text) << page.what;
  }
}

// The object and the index lead back to what was painted. Characters that were added between words
// and lines have no object and index -1. The letter c has index 3 in its object, not 2, because
// the adjustment -500 between b and c takes up an index as well; d starts again at 0 in the next
// object.
TEST(TextPage, LeadsCharactersBackToTheirObjects) {
  const TextOf page("BT /F1 10 Tf 100 700 Td [(ab) -500 (c)] TJ 0 -12 Td (d) Tj ET");
  ASSERT_EQ(page.Text(), u"ab c\r\nd");
  // The loop below runs to a fixed 7 and reads expected at each step, so the test stops here if
  // the count differs: four letters, one added blank and the two characters of the line end.
  ASSERT_EQ(PDFTextPageCountChars(page), 7);
  const struct {
    int object;
    int index;
    char16_t code;
  } expected[] = {{0, 0, 'a'}, {0, 1, 'b'}, {-1, -1, ' '}, {0, 3, 'c'}, {-1, -1, '\r'}, {-1, -1, '\n'}, {1, 0, 'd'}};
  for (int i = 0; i < 7; ++i) {
    TextPageCharInfo record;
    // The codes come back in an array that the test makes for each character and destroys at the
    // end of the round.
    record.codes = DWordArrayNew();
    PDFTextPageGetCharInfo(page, i, &record);
    EXPECT_EQ(record.object, expected[i].object < 0 ? nullptr : page.Object(expected[i].object)) << i;
    EXPECT_EQ(record.index, expected[i].index) << i;
    ASSERT_EQ(DWordArrayGetSize(record.codes), 1) << i;
    EXPECT_EQ(DWordArrayGetAt(record.codes, 0), expected[i].code) << i;
    DWordArrayDestroy(record.codes);
  }
}

// The second copy lies only 0.3 to the right and above, so the word is read once. Which copy stays
// matters to callers that go from a character to its object: the one with an MCID is kept,
// although it is painted later.
TEST(TextPage, KeepsTheTaggedOneOfTwoCopies) {
  const TextOf page("BT /F1 10 Tf 100 700 Td (shade) Tj /P <</MCID 0>> BDC 0.3 0.3 Td (shade) Tj EMC ET");
  ASSERT_EQ(page.Text(), u"shade");
  TextPageCharInfo record;
  PDFTextPageGetCharInfo(page, 0, &record);
  EXPECT_EQ(record.object, page.Object(1));
}

TEST(TextPage, FindsTextInRectanglesAndRectanglesOfText) {
  const TextOf page("BT /F1 10 Tf 100 700 Td (one ) Tj (two) Tj 0 -12 Td (three four) Tj ET");
  const std::u16string text = page.Text();
  ASSERT_EQ(text, u"one two\r\nthree four");

  // The box of an object holds exactly its text, the blank at its end included.
  const FloatRect box = page.Object(0)->Box();
  // The ranges are counted first and then fetched by index. PDFTextPageGetRectRange takes no
  // rectangle, so it answers for the one counted last; a new count must come before ranges of
  // another rectangle are read.
  ASSERT_EQ(PDFTextPageCountRectRanges(page, box.left, box.top, box.right, box.bottom), 1);
  int first = -1, count = 0;
  PDFTextPageGetRectRange(page, 0, &first, &count);
  EXPECT_EQ(page.Text(first, count), u"one ");

  // A column through both lines gives a range in each.
  ASSERT_EQ(PDFTextPageCountRectRanges(page, 99, 710, 117, 680), 2);
  // A letter that is partly inside counts. At size 10 "thre" runs from 100 to 117.23, so the
  // rectangle, which ends at 117, cuts the first e and still includes it, while the second e
  // begins behind its edge.
  PDFTextPageGetRectRange(page, 1, &first, &count);
  EXPECT_EQ(page.Text(first, count), u"thre");

  QS_RectRegion* region = RectRegionNew();
  // Ten characters from index 4 are "two", the two of the line end and "three". The line end adds
  // no rectangle of its own, so two remain, one for each line.
  PDFTextPageGetRangeRects(page, 4, 10, region, 1);
  ASSERT_EQ(RectRegionGetRectCount(region), 2);
  EXPECT_NEAR(region->rects[0].left, page.Object(1)->Box().left, 0.01);
  EXPECT_NEAR(region->rects[1].left, page.Object(2)->Box().left, 0.01);
  // The second rectangle has to stop behind "three" and not cover the whole object: " four" is
  // about 20 wide at size 10, so a margin of 10 tells the two apart.
  EXPECT_LT(region->rects[1].right, page.Object(2)->Box().right - 10);
  RectRegionDestroy(region);
}

}  // namespace
