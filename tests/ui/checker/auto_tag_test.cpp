// Tagging from the ribbon and as a step of an action sequence.
#include <gtest/gtest.h>

#include <cstdlib>
#include <fstream>

#include "common/document_access.h"
#include "core/application.h"
#include "engine/content/content_mgr.h"
#include "engine/document/document_record.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "engine/tagtree/tag_tree_node.h"
#include "platform/host/text_page/text_page.h"
#include "platform/interface/application.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/string_helpers.h"
#include "platform/text/text.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"
#include "tests/support/other_plugin.h"
#include "tests/support/outlined_pdf.h"
#include "ui/checker/accessibility_check.h"
#include "ui/checker/report_panel.h"

namespace accessibility_plugin {
namespace {

/// Two pages: a heading, a paragraph, a picture; then a paragraph and a text field.
std::string Letter() {
  // The references count the objects of the list below from 1, in the order in which they stand: 7
  // is the font, 8 the picture, 9 the field. An object put in between would shift those behind it,
  // so a new one belongs at the end.
  const std::string fonts = "/Resources << /Font << /F 7 0 R >> /XObject << /I 8 0 R >> >>";
  return test::Pdf({
      "<< /Type /Catalog /Pages 2 0 R /AcroForm << /Fields [9 0 R] >> >>",
      "<< /Type /Pages /Kids [3 0 R 4 0 R] /Count 2 /MediaBox [0 0 400 400] >>",
      "<< /Type /Page /Parent 2 0 R /Contents 5 0 R " + fonts + " >>",
      "<< /Type /Page /Parent 2 0 R /Contents 6 0 R /Annots [9 0 R] " + fonts + " >>",
      test::Stream("BT /F 20 Tf 50 350 Td (Harbour library) Tj /F 10 Tf 0 -40 Td (The library is open on every day of "
                   "the week.) Tj 0 -12 Td (It is closed at night, when nobody reads.) Tj ET q 100 0 0 100 50 100 cm "
                   "/I Do Q"),
      test::Stream("BT /F 10 Tf 50 350 Td (Please write your name into the field below this line.) Tj ET"),
      "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>",
      test::Stream("\x80",
                   "/Type /XObject /Subtype /Image /Width 1 /Height 1 /ColorSpace /DeviceGray "
                   "/BitsPerComponent 8"),
      "<< /Type /Annot /Subtype /Widget /FT /Tx /T (name) /TU (Your name) /Rect [50 300 200 320] /P 4 0 R >>",
  });
}

/// A page with this text, in which "a" to "h" stand for Hebrew letters, "i" for a vowel sign, and "p" to "y" for Arabic
/// digits.
std::string HebrewPdf(const std::string& text, const std::string& widths = "") {
  // The ToUnicode map alone makes the text Hebrew; unless a caller passes widths, the glyphs keep
  // those of Helvetica. Codes 61 to 68 ("a" to "h") become U+05D0 to U+05D7, 69 ("i") becomes
  // U+05B8, and "q" (71) becomes U+0661. Codes 20 to 39, from the blank to "9", stand for
  // themselves, so plain digits and stops can be mixed in.
  return test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>",
                    "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 400 400] >>",
                    "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /Resources << /Font << /F 5 0 R >> >> >>",
                    test::Stream("BT /F 10 Tf 50 350 Td " + text + " ET"),
                    "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /ToUnicode 6 0 R " + widths + " >>",
                    test::Stream("1 begincodespacerange <00> <FF> endcodespacerange 4 beginbfrange <20> <39> <0020> "
                                 "<61> <68> <05D0> <69> <69> <05B8> <70> <79> <0660> endbfrange")});
}

/// With these contents, in which F is Helvetica.
std::string FourPages(const std::vector<std::string>& contents) {
  std::vector<std::string> objects = {
      "<< /Type /Catalog /Pages 2 0 R >>",
      "<< /Type /Pages /Kids [3 0 R 4 0 R 5 0 R 6 0 R] /Count 4 /MediaBox [0 0 400 400] >>"};
  // Objects 1 and 2 are the catalog and the page tree, 3 to 6 the pages, so the contents appended
  // below become 7 to 10. That holds for exactly four entries; a caller that needs fewer pages
  // passes empty streams for the rest.
  for (const char* content : {"7", "8", "9", "10"})
    objects.push_back("<< /Type /Page /Parent 2 0 R /Contents " + std::string(content) +
                      " 0 R /Resources << /Font << /F << /Type /Font /Subtype /Type1 /BaseFont /Helvetica >> >> >> >>");
  objects.insert(objects.end(), contents.begin(), contents.end());
  return test::Pdf(objects);
}

/// The same for two, of that width.
std::string TwoPages(int width, const std::string& content, const std::string& next) {
  // This also closes the dictionary of the page, so nothing can be added to a page behind it. The
  // two contents are objects 5 and 6 and have to be one object each, or the font would no longer
  // be number 7.
  const std::string resources = " 0 R /Resources << /Font << /F 7 0 R >> >> >>";
  return test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>",
                    "<< /Type /Pages /Kids [3 0 R 4 0 R] /Count 2 /MediaBox [0 0 " + std::to_string(width) + " 400] >>",
                    "<< /Type /Page /Parent 2 0 R /Contents 5" + resources,
                    "<< /Type /Page /Parent 2 0 R /Contents 6" + resources, content, next,
                    "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>"});
}

// Gives each test a folder of its own, an editor, and the letter opened in it. A test runs a
// command by its name, then looks at the saved file through Structure, at the tree in memory, or
// at the undo list. Commands get no document passed to them, so a test that needs another file
// opens it first and points document_ to it, as Structure and HasTags go by that member.
class AutoTag : public ::testing::Test {
 protected:
  // Saves first, because pdfinfo reads the file and not what is in memory. It prints the tags
  // indented by their depth, with the text of each piece in quotes, which is what the tests
  // search. The quotes around the path are needed, since some tests put blanks into the file name.
  std::string Structure() {
    document_->Save();
    return test::Output("pdfinfo -struct-text '" + document_->Path() + "'");
  }
  bool HasTags() { return lumarch::GetExistingTagTree(document_->Pdf()) != nullptr; }

  test::TemporaryFolder folder_;
  test::Editor editor_;
  // Has to stay the last member: its initializer uses the folder and the editor, and members are
  // initialized in the order of their declaration. The pointer does not own the document, so after
  // a Close it must be set anew before it is used.
  QN_Document* document_ = editor_.Open(folder_.Write("letter.pdf", Letter()));
};

TEST_F(AutoTag, TagsAndReports) {
  ASSERT_TRUE(editor_.Press("Accessibility_AutoTag_AutoDoc"));
  const std::string structure = Structure();
  for (const char* part : {"H1", "\"Harbour library\"", "\"The library is open", "Figure"})
    EXPECT_NE(structure.find(part), structure.npos) << structure;

  const auto view = theApp.GetTagReportPanel()->FindView(document_->Pdf());
  ASSERT_TRUE(view);
  // The page is held as bytes of UTF-16. The pointer below moves past the first unit, which is no
  // part of the text, and the length drops by one with it: of 10 bytes, or 5 units, 4 are read.
  const std::string bytes = editor_.Application().htmlViews.Find(view->GetWindow())->content;
  const std::string report = text::ToUtf8({reinterpret_cast<const char16_t*>(bytes.data()) + 1, bytes.size() / 2 - 1});
  // With PICTURES set to a folder, the report is also written there as it is, to be looked at in a
  // browser. The stream creates no folder, so it has to exist already.
  if (const char* pictures = std::getenv("PICTURES")) std::ofstream(pictures + std::string("/tags.html")) << bytes;
  // What is shown counts pages from 1, while links and places count from 0: "Page 2" leads to
  // "#Page 1", and the picture on page 1 has page=0. Its rectangle starts with 50.0, the left edge
  // that the cm operator in Letter gives it.
  for (const char* part : {"Tag Report: letter.pdf", "Page 2:<a href=\"#Page 1\">", "Figures without alternate text: 1",
                           "<VeltoHighLight>page=0rect=50.0", "Figure on page 1"})
    EXPECT_NE(report.find(part), report.npos) << part;
}

TEST_F(AutoTag, HasNothingToDoOnBlankPages) {
  // The page has no /Contents at all. Finding nothing to tag counts as done and not as failed, so
  // that a sequence of actions can go on with its next step.
  editor_.Open(folder_.Write("blank.pdf", test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>",
                                                     "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 9 9] >>",
                                                     "<< /Type /Page /Parent 2 0 R >>"})));
  EXPECT_EQ(editor_.Run("Accessibility_AutoTag_AutoDoc"), kActionDone);
}

TEST_F(AutoTag, NamesThePageThatCannotBeRead) {
  document_ = editor_.Open(folder_.Write(
      "damaged.pdf", test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>",
                                "<< /Type /Pages /Kids [3 0 R 4 0 R] /Count 2 /MediaBox [0 0 9 9] >>",
                                "<< /Type /Page /Parent 2 0 R >>", "<< /Type /Page /Parent 2 0 R /Contents 5 0 R >>",
                                test::Stream("nothing", "/Filter /Unknown")})));
  // The message has to be announced before the run that shows it. The first page merely lacks
  // content, which is no error; the second one has a filter that nobody knows, and the message
  // counts it from 1.
  editor_.Expect(u"the content of page 2 cannot be read");
  EXPECT_EQ(editor_.Run("Accessibility_AutoTag_AutoDoc"), kActionFailed);
  // Tagging is all or nothing: one page that cannot be read leaves the document without a tree,
  // even though the other page gave no trouble.
  EXPECT_FALSE(HasTags());
}

TEST_F(AutoTag, TellsThatHebrewIsPaintedFromTheLeft) {
  // The words are read from the right: "ab cde 12 fg".
  document_ = editor_.Open(folder_.Write("hebrew.pdf", HebrewPdf("(gf qr edc ba) Tj")));
  editor_.Run("Accessibility_AutoTag_AutoDoc");
  // The program that reads it takes the letters as they come.
  const std::string structure = Structure();
  size_t last = 0;
  // The pieces come in the order of reading, from the right end of the line to the left, but the
  // letters within a piece stay as painted. So "ab" is found as blank, U+05D1, U+05D0, while the
  // digits "qr" are painted as they are read and come out as U+0661, U+0662.
  for (const char* word : {"\" \u05D1\u05D0\"", "\" \u05D4\u05D3\u05D2\"", "\"\u0661\u0662\"", "\"\u05D6\u05D5 \""}) {
    const size_t place = structure.find(word);
    EXPECT_TRUE(place != structure.npos && place > last) << word << " in " << structure;
    last = place;
  }
  // With --qdf the content streams are written uncompressed, so that operators can be searched.
  // ReversedChars is the mark by which a PDF says that the characters within run against the order
  // of reading. The three Hebrew pieces need it; the number does not, and its text follows
  // directly on BDC.
  const std::string content = test::Output("qpdf --qdf '" + document_->Path() + "' -");
  for (const char* word : {"( ba)", "( edc)", "(gf )"})
    EXPECT_NE(content.find("ReversedChars BMC\n[" + std::string(word)), content.npos) << word;
  EXPECT_NE(content.find("BDC\n[(qr)"), content.npos);
}

TEST_F(AutoTag, ReadsTheBlanksOfHebrewThatIsPaintedLetterByLetter) {
  // Each Td counts from the start of the text before it, so in the first case b, a, the blank, d
  // and c stand at 50, 51, 52, 55 and 56, and are read backwards from 56. In the second case the
  // digits at 62 and 68 keep their order from left to right, though all around them is read from
  // the right.
  const struct {
    std::string letters;
    std::vector<const char*> read;
  } cases[] = {
      {"(b) Tj 1 0 Td (a) Tj 1 0 Td ( ) Tj 3 0 Td (d) Tj 1 0 Td (c) Tj",
       {"\"\u05D2\"", "\"\u05D3\"", "\" \"", "\"\u05D0\"", "\"\u05D1\""}},
      {"(a) Tj 6 0 Td ( ) Tj 3 0 Td (,) Tj 3 0 Td (1) Tj 6 0 Td (2) Tj 6 0 Td ( ) Tj 3 0 Td (b) Tj",
       {"\"\u05D1\"", "\" \"", "\"1", "2\"", "\",\"", "\" \"", "\"\u05D0\""}},
  };
  for (const auto& [letters, read] : cases) {
    document_ = editor_.Open(folder_.Write("letters.pdf", HebrewPdf(letters)));
    editor_.Run("Accessibility_AutoTag_AutoDoc");
    const std::string structure = Structure();
    size_t last = 0;
    for (const char* part : read) {
      // The search starts at the last hit, so the parts must come in this order. It starts at the
      // hit itself and not behind it: two equal parts in a row would both be met by one place, so
      // something else has to stand between them.
      last = structure.find(part, last);
      ASSERT_NE(last, structure.npos) << part << " in " << structure;
    }
  }
}

TEST_F(AutoTag, SaysALetterWhoseVowelSignIsPaintedByItself) {
  document_ = editor_.Open(folder_.Write(
      "signs.pdf", HebrewPdf("(b) Tj 6 0 Td /Span <</ActualText <FEFF05E905B8>>> BDC (a) Tj 1 0 Td (c) Tj EMC")));
  editor_.Run("Accessibility_AutoTag_AutoDoc");
  // A replacement text around sequences belongs to none of them.
  document_->Save();
  const std::string content = test::Output("qpdf --qdf '" + document_->Path() + "' -");
  // The replacement text covers two letters that are painted apart. If a sequence of its own began
  // for either of them, an /MCID would stand between /ActualText and "(c)". Where none follows at
  // all, find gives npos, which is greater than any place, and the check holds too.
  const size_t letter = content.find("/ActualText");
  ASSERT_NE(letter, std::string::npos);
  EXPECT_GT(content.find("/MCID", letter), content.find("(c)", letter)) << content.substr(letter, 200);
}

TEST_F(AutoTag, SaysAReplacementWhereItsLettersStandNotItsBlank) {
  // One replacement around two strings, of which the first is only a blank. It is used twice
  // below: alone on its line, and directly behind the words of a sentence.
  const std::string disc = "/Span <</ActualText (CD)>> BDC ( ) Tj (cd) Tj EMC";
  document_ = editor_.Open(folder_.Write(
      "disc.pdf", FourPages({test::Stream("BT /F 20 Tf 50 350 Td (Short forms) Tj /F 10 Tf 0 -40 Td " + disc +
                                          " 0 -40 Td (Nobody says any more than) Tj " + disc + " ET"),
                             test::Stream(""), test::Stream(""), test::Stream("")})));
  editor_.Run("Accessibility_AutoTag_AutoDoc");
  // The whole outline is compared, because the blank matters in both places. " cd" stays one
  // piece, so the replacement is not cut between its blank and its letters. The sentence in front
  // ends with a blank that its own string does not have.
  EXPECT_EQ(Structure(),
            "Document\n  H1 (block)\n    \"Short forms\"\n  P (block)\n    \" cd\"\n"
            "  P (block)\n    \"Nobody says any more than \"\n    \" cd\"\n");
}

TEST_F(AutoTag, EndsSentencesWithThePageInATypedLetterButNoProgram) {
  for (const bool isProgram : {false, true}) {
    // The end of the first page decides the case. "paid until then." closes a sentence, so the
    // next page starts another paragraph. "return meters;" makes the page look like program text,
    // in which the end of a line says nothing about sentences, and both pages become one
    // paragraph.
    const std::string end = isProgram ? "return meters;" : "paid until then.";
    std::string pdf = FourPages(
        {test::Stream("BT /F 10 Tf 50 62 Td (We send a new bill next week, and nothing) Tj 0 -12 Td (" + end +
                      ") Tj ET"),
         test::Stream("BT /F 10 Tf 50 350 Td (The meter is changed on Tuesday, early in) Tj 0 -12 Td (June.) Tj ET"),
         test::Stream(""), test::Stream("")});
    constexpr std::string_view kFont = "Helvetica";
    // The new name is padded with two blanks to the nine characters of the old one. The PDF is
    // already put together here, and its table of objects holds byte offsets, which a shorter name
    // would make wrong. The loop ends because the new name does not contain the old one.
    for (size_t at; (at = pdf.find(kFont)) != pdf.npos;) pdf.replace(at, kFont.size(), "Courier  ");
    document_ = editor_.Open(folder_.Write("typed.pdf", pdf));
    editor_.Run("Accessibility_AutoTag_AutoDoc");
    const std::string structure = Structure();
    // The first and the last paragraph found are the same one when the text was not parted.
    EXPECT_EQ(structure.find("P (block)") == structure.rfind("P (block)"), isProgram) << structure;
  }
}

TEST_F(AutoTag, PartsHebrewWordsAtNoVowelSign) {
  // Numbers in a TJ array are thousandths of the font size, and negative ones move to the right.
  // At size 10, -160 shifts the sign by 1.6 and 160 takes that back, so no gap is left. In the
  // second case -350 and 100 leave 2.5 between "d" and "c", which is a gap between words, while
  // -100 and 100 leave none within them.
  const struct {
    const char* text;
    const char* word;
  } cases[] = {
      {"[(gf) -160 (i) 160 (ba)] TJ", "\u05B8\""},
      // Each sign is painted before its letter.
      {"[-100 (i) 100 (f) -100 (i) 100 (e) -100 (i) 100 (d) -350 (i) 100 (c) -100 (i) 100 (b) -100 (i) 100 (a)] TJ",
       "\u05B8\u05D2\u05B8\u05D1\u05B8\u05D0\""},
  };
  for (const auto& [text, word] : cases) {
    // The widths run from code 97 ("a") to 105 ("i"). Letters are 500 wide and the sign 0, so the
    // sign takes up no room and the numbers in the arrays alone decide where a gap is.
    document_ = editor_.Open(folder_.Write(
        "signs.pdf", HebrewPdf(text, "/FirstChar 97 /LastChar 105 /Widths [500 500 500 500 500 500 500 500 0]")));
    editor_.Run("Accessibility_AutoTag_AutoDoc");
    const std::string structure = Structure();
    EXPECT_NE(structure.find(word), structure.npos) << structure;
  }
}

TEST_F(AutoTag, PartsHebrewWordsOnce) {
  // The letters go from right to left, to 50, 39 and 28, each about 5 wide, so that a gap as wide
  // as a letter is left between them. The spacing of 5 from Tc is added behind a letter when it is
  // painted, which must not hide these gaps.
  const std::string letters = "5 Tc (a) Tj -11 0 Td (b) Tj -11 0 Td (c) Tj";
  document_ = editor_.Open(folder_.Write("gap.pdf", HebrewPdf(letters)));
  editor_.Run("Accessibility_AutoTag_AutoDoc");
  const std::string structure = Structure();
  EXPECT_NE(structure.find("\u05D0 \u05D1 \u05D2"), structure.npos) << structure;
  // The first run has put blanks into the gaps. The second one must take them for what they are
  // and not add more. Run is used again because it goes through without the question that Press
  // asks when there are tags.
  editor_.Run("Accessibility_AutoTag_AutoDoc");
  EXPECT_EQ(Structure(), structure);
}

TEST_F(AutoTag, PartsWordsAndNoAddresses) {
  // Puts the address at the end of the first line and nextLine at the start of the second, neither
  // with a blank at the break. A blank found there afterwards was put in by the tagging.
  const auto story = [](const std::string& address, const std::string& nextLine) {
    const std::string blank = test::Stream("");
    return FourPages({test::Stream("BT /F 10 Tf 50 350 Td (Whoever wants to know more may look at " + address +
                                   ") Tj 0 -12 Td (" + nextLine + " for the whole story of the library.) Tj ET"),
                      blank, blank, blank});
  };
  const struct {
    std::string pdf;
    const char16_t* read;
  } cases[] = {
      {HebrewPdf("(ba) Tj -30 0 Td (dc) Tj"), u"\u05D0\u05D1 \u05D2\u05D3"},
      {story("https://doi.", "org/10.1000/182"), u"doi.\r\norg/"},
      {story("https://doi.org/", "and ask"), u"doi.org/ \r\nand"},
      {story("https://example.org/", "https://example.org/a"), u"org/ \r\nhttps"},
      {story("www.example.", "org, or ask"), u"example.\r\norg"},
      {story("www.example.org.", "Ask there"), u"example.org. \r\nAsk"},
  };
  for (const auto& [pdf, read] : cases) {
    document_ = editor_.Open(folder_.Write("lines.pdf", pdf));
    editor_.Run("Accessibility_AutoTag_AutoDoc");
    // Reads the text of the page and not the tags, since here the content itself must have
    // changed. It is a view, so it is copied into a string only for the message.
    const std::u16string_view page = document_->Page(0)->Text()->Text(0, -1);
    EXPECT_NE(page.find(read), page.npos) << text::ToUtf8(std::u16string(page));
  }
}

TEST_F(AutoTag, TearsNoWord) {
  // A Courier glyph is 600 wide, and 610 moves back by slightly more, so the accent stands right
  // over the "a" and the word goes on without a gap. In the second case the hyphen is no content
  // to be read. The two halves are then neighbours in one paragraph, with no blank added between
  // them.
  const struct {
    const char* what;
    const char* text;
    const char* word;
  } cases[] = {
      {"with an accent that is wider than its letter", "[(pr\xB4) 610 (aso)] TJ", "pr\u00B4aso"},
      {"with a hyphen that is an artifact", "(al) Tj /Artifact <</Type /Page>> BDC (-) Tj EMC 0 -12 Td (lows) Tj",
       "\"al\"\n    \"lows\""},
  };
  for (const auto& [what, text, word] : cases) {
    document_ = editor_.Open(folder_.Write(
        std::string(what) + ".pdf",
        test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>",
                   "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 400 400] >>",
                   "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /Resources << /Font << /F 5 0 R >> >> >>",
                   test::Stream("BT /F 10 Tf 50 350 Td " + std::string(text) + " ET"),
                   "<< /Type /Font /Subtype /Type1 /BaseFont /Courier /Encoding /WinAnsiEncoding >>"})));
    editor_.Run("Accessibility_AutoTag_AutoDoc");
    const std::string structure = Structure();
    EXPECT_NE(structure.find(word), structure.npos) << what << structure;
  }
}

TEST_F(AutoTag, FindsListsThatAreReadFromTheRight) {
  // The label stands at the right end of a line, where reading starts. In the second case the
  // number is painted by itself: "hgf edc ." is 38.36 wide in Helvetica at size 10, so a step of
  // 38.4 puts the number right behind the stop. In the third case both lines start at 50 but
  // differ in length, so the bullets do not stand below each other.
  const struct {
    const char* what;
    std::string text;
  } cases[] = {
      {"letters", "(hgf edc -a) Tj 0 -12 Td (hgf edc -b) Tj"},
      {"numbers", "(hgf edc .) Tj 38.4 0 Td (1) Tj -38.4 -12 Td (hgf edc .) Tj 38.4 0 Td (2) Tj"},
      {"bullets that end in one place", "(hgf edc \\267) Tj 0 -12 Td (hgf edc hgf edc \\267) Tj"},
  };
  for (const auto& [what, text] : cases) {
    document_ = editor_.Open(folder_.Write(std::string(what) + ".pdf", HebrewPdf(text)));
    editor_.Run("Accessibility_AutoTag_AutoDoc");
    const std::string structure = Structure();
    // There must be one list with at least two items. If there is no list at all, the first check
    // still holds, as npos + 1 wraps around to 0; it is the search for items that fails then.
    const size_t list = structure.find(" L ");
    EXPECT_EQ(structure.find(" L ", list + 1), structure.npos) << what << structure;
    const size_t item = structure.find(" LI ", list);
    EXPECT_NE(structure.find(" LI ", item + 1), structure.npos) << what << structure;
  }
}

TEST_F(AutoTag, KeepsAParagraphWholeThatGoesOnOnTheNextPage) {
  const struct {
    const char* what;
    std::string page;
    std::string next;
    // What has to be found, in the order of the tags, which is not that of painting. The sentence
    // is finished first, so "even when" from page two comes before the footnote of page one, and
    // also before "CHAPTER 1. HERONS", which is painted above it.
    std::vector<const char*> parts;
  } cases[] = {
      {"a sentence above a footnote",
       "/F 10 Tf 50 350 Td (The harbour library is open on every day of the week,) Tj 0 -12 Td (also when it rains and "
       "when nobody wants to read, and) Tj /F 5 Tf 0 -285 Td (1) Tj /F 7 Tf 4 -3 Td (Not at night.) Tj",
       "/F 10 Tf 50 350 Td (even when a ship comes in with people who have no books.) Tj",
       {"P (block)", "even when", "Note", "Not at night."}},
      {"a sentence above the title of its chapter",
       "/F 10 Tf 50 350 Td (The harbour library is open on every day of the week,) Tj 0 -12 Td (also when it rains and "
       "when nobody wants to read, and) Tj",
       "/F 10 Tf 50 370 Td (CHAPTER 1. HERONS) Tj 0 -20 Td (even when a ship comes in with people who have no books.) "
       "Tj",
       {"P (block)", "even when", "P (block)", "CHAPTER 1. HERONS"}},
      {"a sentence above a running title that no other page has",
       "/F 10 Tf 50 350 Td (The harbour library is open on every day of the week,) Tj 0 -12 Td (also when it rains and "
       "when nobody wants to read, and) Tj",
       "/F 7 Tf 50 385 Td (The Harbour Herald 5) Tj /F 10 Tf 0 -35 Td (even when a ship comes in with people who have "
       "no "
       "books.) Tj",
       {"P (block)", "even when", "P (block)", "The Harbour Herald"}},
      {"sentences in steps that stand side by side",
       "/F 10 Tf 50 362 Td (Step 1) Tj 0 -20 Td (The harbour library is open,) Tj 0 -12 Td (also when it rains, and) "
       "Tj 170 32 Td (Step 2) Tj 0 -20 Td (Whoever wants to read may) Tj 0 -12 Td (sit down, take a book and) Tj",
       "/F 10 Tf 50 350 Td (even when a ship comes in with) Tj 0 -12 Td (people.) Tj 170 12 Td (stay until somebody "
       "asks for) Tj 0 -12 Td (the book.) Tj",
       {"Step 1", "P (block)", "when it rains", "even when", "Step 2", "P (block)", "take a book", "stay until"}},
      {"program text above the title of another one",
       "/C 10 Tf 50 350 Td (open library) Tj 0 -12 Td (read book) Tj /F 10 Tf 0 -30 Td (Step 2: close it) Tj",
       "/C 10 Tf 50 350 Td (close library) Tj 0 -12 Td (lock door) Tj",
       {"P (block)", "read book", "P (block)", "Step 2", "P (block)", "close library"}},
      {"program text around a long title",
       "/C 10 Tf 50 350 Td (open library) Tj 0 -12 Td (read book) Tj",
       "/F 14 Tf 50 350 Td (How to close it when all have left for home) Tj /C 10 Tf 0 -30 Td (close library) Tj",
       {"P (block)", "read book", "P (block)", "How to close", "P (block)", "close library"}},
      {"a box that the edge of the page parts",
       "/F 10 Tf 50 350 Td (The harbour library is open on every day of the week.) Tj ET 46 80 320 48 re S BT /F 10 Tf "
       "50 110 Td (Whoever wants to read at night has to ask for a key. Those) Tj 0 -12 Td (who bring it back before "
       "the clock of the harbour) Tj",
       "ET 46 340 320 30 re S BT /F 10 Tf 50 356 Td (strikes nine pay nothing at all, and those who come later) Tj 0 "
       "-12 Td (pay for a book.) Tj",
       {"P (block)", "The harbour library", "P (block)", "Whoever wants", "strikes nine", "pay for a book"}},
      {"a paragraph further out than the last item of a list",
       "/F 10 Tf 50 370 Td (What to know:) Tj 20 -20 Td (1. Bring your card, and those of all your children, too.) Tj "
       "0 -12 Td (2. Bring back each "
       "book "
       "within three or four weeks.) Tj",
       "/F 10 Tf 50 350 Td (The library is closed in May.) Tj",
       {"What to know", "P (block)", "Bring your", "P (block)", "Bring back", "P (block)", "The library"}},
  };
  // F is the font for plain text and C, which is Courier, the one for program text. The string
  // closes the dictionary of the page as well.
  const std::string resources = " /Resources << /Font << /F 7 0 R /C 8 0 R >> >> >>";
  // Each text is put between BT and ET. The case with the box has an ET of its own, because a
  // rectangle may not be drawn inside a text object, and opens another one after it.
  for (const auto& [what, page, next, parts] : cases) {
    document_ = editor_.Open(folder_.Write(
        std::string(what) + ".pdf",
        test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>",
                   "<< /Type /Pages /Kids [3 0 R 4 0 R] /Count 2 /MediaBox [0 0 400 400] >>",
                   "<< /Type /Page /Parent 2 0 R /Contents 5 0 R" + resources,
                   "<< /Type /Page /Parent 2 0 R /Contents 6 0 R" + resources, test::Stream("BT " + page + " ET"),
                   test::Stream("BT " + next + " ET"), "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>",
                   "<< /Type /Font /Subtype /Type1 /BaseFont /Courier >>"})));
    editor_.Run("Accessibility_AutoTag_AutoDoc");
    const std::string structure = Structure();
    size_t last = 0;
    for (const char* part : parts) {
      last = structure.find(part, last);
      ASSERT_NE(last, structure.npos) << what << ": " << part << " in " << structure;
    }
    // No paragraph may start behind the last part. This catches a rest that was split off at the
    // end, which the search above would not notice.
    EXPECT_EQ(structure.find("P (block)", last), structure.npos) << what << structure;
  }
}

TEST_F(AutoTag, ReadsTheTextOfALinkOnEachPageThatHasIt) {
  const auto page = [](const std::string& text) {
    return test::Stream("BT /F 10 Tf 50 350 Td (" + text + ") Tj 0 -60 Td (Home) Tj ET");
  };
  // Both pages name the same annotation, object 7, which has no /P to say where it belongs. "Home"
  // starts at 50, 60 below the first line at 350, and is about 27 wide, so it lies within the
  // rectangle from 48 to 82 and 286 to 302.
  const std::string entries =
      " 0 R /Annots [7 0 R] /Resources << /Font << /F << /Type /Font /Subtype /Type1 /BaseFont /Helvetica >> >> >> >>";
  document_ = editor_.Open(folder_.Write(
      "shared.pdf",
      test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>",
                 "<< /Type /Pages /Kids [3 0 R 4 0 R] /Count 2 /MediaBox [0 0 400 400] >>",
                 "<< /Type /Page /Parent 2 0 R /Contents 5" + entries,
                 "<< /Type /Page /Parent 2 0 R /Contents 6" + entries, page("The first page is short."),
                 page("The second page is as short."), "<< /Type /Annot /Subtype /Link /Rect [48 286 82 302] >>"})));
  editor_.Run("Accessibility_AutoTag_AutoDoc");
  const std::string structure = Structure();
  // "second" occurs only on page two. The first "Home" must stand before it and the last one
  // behind it, so each page has read its own word, though the link is one object.
  EXPECT_LT(structure.find("Home"), structure.find("second")) << structure;
  EXPECT_GT(structure.rfind("Home"), structure.find("second")) << structure;
}

TEST_F(AutoTag, KeepsATableWholeThatGoesOnOnTheNextPages) {
  // As a spreadsheet is printed: only the first page has the heads, nobody is late on the second one, and the third one
  // has rules.
  const auto page = [](int number, const std::string& head, const std::string& late) {
    // The number of the page stands far below the rows. It is checked at the end that it got no
    // tag, as it would otherwise cut the table between two pages.
    std::string text = "/F 10 Tf 1 0 0 1 180 20 Tm (Page " + std::to_string(number) + ") Tj ";
    int y = 370;
    // Adds one row of four columns, 80 apart, and moves y down, which the loop over the guests
    // relies on to end. An empty cell paints nothing, so on page two the fourth column leaves no
    // trace in the content.
    const auto add = [&](const std::array<std::string, 4>& row) {
      y -= 13;
      for (int x = 50; const std::string& cell : row) {
        if (!cell.empty()) text += "1 0 0 1 " + std::to_string(x) + " " + std::to_string(y) + " Tm (" + cell + ") Tj ";
        x += 80;
      }
    };
    if (!head.empty()) add({head, "Room", "Nights", "Late"});
    // There is room for 24 rows, as 370 - 24 * 13 is 58, so the letter gets no further than "x".
    // Names such as "a1" and "c3" join the letter and the page, so that a row can be found in the
    // outline without doubt.
    for (char guest = 'a'; y > 70; ++guest)
      add({guest + std::to_string(number), std::string(1, guest), std::to_string(guest - 'a' + 3), late});
    std::string rules;
    // Lines between the rows and, below, between the columns, for page three only. The first one
    // at 367 is 10 above the baseline of the first row, and the last one 3 below that of the last
    // row.
    for (int ruleY = 367; number == 3 && ruleY >= y - 3; ruleY -= 13)
      rules += "48 " + std::to_string(ruleY) + " m 368 " + std::to_string(ruleY) + " l S ";
    for (int x = 48; number == 3 && x <= 368; x += 80)
      rules += std::to_string(x) + " 367 m " + std::to_string(x) + " " + std::to_string(y - 3) + " l S ";
    return test::Stream(rules + "BT " + text + "ET");
  };
  document_ = editor_.Open(folder_.Write(
      "long.pdf", FourPages({page(1, "Guest", "30"), page(2, "", ""), page(3, "", "45"), page(4, "Pupil", "60")})));
  editor_.Run("Accessibility_AutoTag_AutoDoc");
  const std::string structure = Structure();
  const size_t next = structure.find("\"Pupil\"");
  EXPECT_LT(structure.find("\"c3\""), next);
  // The second table found has to be the last one before "Pupil", hence the one that holds it. So
  // pages one to three gave a single table, and new heads on page four began another.
  EXPECT_EQ(structure.find("Table", structure.find("Table") + 1), structure.rfind("Table", next)) << structure;
  EXPECT_EQ(structure.find("Page"), structure.npos);
  // Counts the cells from this name to the end of its row by the letter T of their tags. That
  // works only because no cell in these rows has a capital T in its text. The row of page two must
  // have as many as that of page one, though one cell has nothing in it.
  const auto countCells = [&](const char* name) {
    const size_t row = structure.find(name);
    const std::string text = structure.substr(row, structure.find(" TR", row) - row);
    return std::ranges::count(text, 'T');
  };
  EXPECT_EQ(countCells("\"a2\""), countCells("\"a1\"")) << "one of them is empty";
}

TEST_F(AutoTag, KeepsTheRestOfATableWithItsHeadsHoweverShortItIs) {
  using Rows = std::vector<std::array<const char*, 3>>;
  // Rows are 20 high and columns 80 wide, with each baseline 14 below the top of its row. Three
  // rows from 110 reach down to 50, near the end of the page, and the rest starts at 370 on the
  // next one.
  const auto page = [](bool isDrawn, int top, const Rows& rows) {
    std::string rules, text = "BT /F 10 Tf ";
    const int bottom = top - 20 * static_cast<int>(rows.size());
    for (int y = top; y >= bottom; y -= 20)
      rules += "50 " + std::to_string(y) + " m 290 " + std::to_string(y) + " l S ";
    for (int x = 50; x <= 290; x += 80)
      rules += std::to_string(x) + " " + std::to_string(top) + " m " + std::to_string(x) + " " +
               std::to_string(bottom) + " l S ";
    for (int y = top - 14; const auto& row : rows) {
      for (int x = 55; const char* cell : row) {
        text += "1 0 0 1 " + std::to_string(x) + " " + std::to_string(y) + " Tm (" + cell + ") Tj ";
        x += 80;
      }
      y -= 20;
    }
    return test::Stream((isDrawn ? rules : "") + text + "ET");
  };
  const Rows names = {{"Month", "Mowing", "Water"}, {"April", "Castle", "Holt"},   {"May", "Brown", "Dune"},
                      {"July", "Abbott", "Green"},  {"August", "Castle", "Brown"}, {"September", "Dune", "Holt"}};
  const Rows hours = {{"Month", "Mowing", "Water"}, {"April", "12", "31"},  {"May", "14", "28"},
                      {"July", "16", "32"},         {"August", "11", "25"}, {"September", "15", "27"}};
  // The names have only words in their cells, so lines are drawn around them. The hours have
  // numbers in columns and go without lines. A rest of one row is the hardest, since by itself it
  // hardly looks like a table.
  for (const Rows& table : {names, hours})
    for (const int rest : {3, 1}) {
      // The comparison is one of pointers to literals, which copies of the rows share, so it tells
      // which table this is. Added to the rest, it gives four file names: 4 and 2 with lines, 3
      // and 1 without.
      const bool isDrawn = table == names;
      const auto next = table.begin() + 3;
      document_ = editor_.Open(folder_.Write(
          "duties" + std::to_string(rest + isDrawn) + ".pdf",
          TwoPages(400, page(isDrawn, 110, {table.begin(), next}), page(isDrawn, 370, {next, next + rest}))));
      editor_.Run("Accessibility_AutoTag_AutoDoc");
      const std::string structure = Structure();
      EXPECT_EQ(structure.find("Table"), structure.rfind("Table")) << structure;
      EXPECT_LT(structure.find("July"), structure.npos);
      // None of the rows may have ended up as a paragraph beside the table.
      EXPECT_EQ(structure.find("  P "), structure.npos) << structure;
    }
}

TEST_F(AutoTag, KeepsTablesWholeThatGoOnSideBySide) {
  const auto page = [](const std::array<const char*, 2>& heads, int first) {
    std::string text = "BT /F 10 Tf ";
    const auto add = [&text](double x, int y, const std::string& cell) {
      text += "1 0 0 1 " + std::to_string(x) + " " + std::to_string(y) + " Tm (" + cell + ") Tj ";
    };
    // The line of the heads uses up no number, so the first guest on page one is 10. On page two
    // heads[0] is null, isHead stays false, and 90 stands in the top line.
    for (int y = 370, row = first; y > 70; y -= 13) {
      const bool isHead = y == 370 && heads[0];
      for (const int left : {30, 320}) {
        const std::string name = isHead ? heads[left > 30] : (left > 30 ? "Ship " : "Guest ") + std::to_string(row);
        add(left, y, name);
        add(left + 60, y, isHead ? "Room" : "Nr. " + std::to_string(row + left));
        // Numbers end at the right of their column.
        const std::string nights = std::to_string(row * 7 % 120);
        // A digit of Helvetica is 5.56 wide at size 10. Row 10 has 70 nights, two digits, so the
        // number starts 11.12 before the right edge of its column. Heads start at the left
        // instead, so head and numbers overlap only in part.
        add(isHead ? left + 120 : left + 160 - 5.56 * nights.size(), y, isHead ? "Nights" : nights);
      }
      row += !isHead;
    }
    return test::Stream(text + "ET");
  };
  document_ = editor_.Open(
      folder_.Write("beside.pdf", TwoPages(600, page({"Name", "Vessel"}, 10), page({nullptr, nullptr}, 90))));
  editor_.Run("Accessibility_AutoTag_AutoDoc");
  const std::string structure = Structure();
  // There are exactly two tables if the one before the last is also the first. "Guest 90" must
  // stand before the second one although it is painted after all of page one: each table takes up
  // its own rows from page two before the other begins.
  const size_t second = structure.rfind("Table");
  EXPECT_EQ(structure.rfind("Table", second - 1), structure.find("Table")) << structure;
  EXPECT_LT(structure.find("Guest 90"), second) << structure;
  EXPECT_GT(structure.find("Ship 10"), second) << structure;
  EXPECT_GT(structure.find("Ship 90"), second) << structure;
}

TEST_F(AutoTag, KeepsASheetWholeThatIsWiderThanItsPages) {
  // The pages go down first and then to the right: rows 0 to 24 and 25 to 31 with the first four
  // columns, then the same rows with "Winter" alone. The last two pages have no names, so only the
  // position tells which row a number belongs to.
  const std::vector<std::vector<std::string>> columns = {{"Item", "Spring", "Summer", "Autumn"}, {"Winter"}};
  std::vector<std::string> pages;
  for (const std::vector<std::string>& heads : columns)
    for (const int first : {0, 25}) {
      std::string text = "BT /F 10 Tf ";
      const auto add = [&text](double x, int row, const std::string& cell) {
        text += "1 0 0 1 " + std::to_string(x) + " " + std::to_string(370 - 13 * row) + " Tm (" + cell + ") Tj ";
      };
      for (int row = first; row < (first ? 32 : 25); ++row)
        for (size_t column = 0; column < heads.size(); ++column) {
          const double x = 30 + 90 * column;
          // Made to differ from row to row, so that a wrong match shows. Row 1 is "ItemBa", and
          // its winter number is (37 + 0 + 5) % 190 = 42. Row 26 is "ItemAn" with (962 + 0 + 5) %
          // 190 = 17, and lies on pages two and four.
          const std::string number = std::to_string((row * 37 + 11 * column + 5 * heads.size()) % 190);
          if (row == 0)
            add(x, 0, heads[column]);
          else if (heads[column] == "Item")
            add(x, row - first, "Item" + std::string(1, 'A' + row % 26) + std::string(1, 'a' + row / 2));
          else
            add(x + 50 - 5.56 * number.size(), row - first, number);
        }
      pages.push_back(test::Stream(text + "ET"));
    }
  document_ = editor_.Open(folder_.Write("wide.pdf", FourPages(pages)));
  editor_.Run("Accessibility_AutoTag_AutoDoc");
  const std::string structure = Structure();
  EXPECT_EQ(structure.find("Table"), structure.rfind("Table")) << structure;
  // The number must come before the next row starts, so it stands in the same row as the name. The
  // three pairs are the heads, a row from the upper pages and one from the lower pages.
  for (const auto& [name, number] :
       {std::pair("\"Item\"", "\"Winter\""), {"\"ItemBa\"", "\"42\""}, {"\"ItemAn\"", "\"17\""}}) {
    const size_t row = structure.find(name);
    EXPECT_LT(structure.find(number, row), structure.find(" TR", row)) << name << structure;
  }
}

TEST_F(AutoTag, IsOneStepToUndo) {
  // The content is loaded before the tagging, and the same page item is asked after each step. So
  // the test sees whether an item that is already shown follows the run, the undo and the redo,
  // without being loaded again.
  const auto content = lumarch::GetContentMgr().GetDocContent(document_->Pdf(), true);
  const auto page = content->GetRootItem()->GetChild(0);
  content->LoadPageItems(page);
  const auto typeOfFirst = [&] { return page->GetChild(1)->GetTagType(); };
  EXPECT_EQ(typeOfFirst(), u"");
  editor_.Run("Accessibility_AutoTag_AutoDoc");
  EXPECT_TRUE(HasTags());
  EXPECT_EQ(typeOfFirst(), u"H1") << "what shows the content follows";
  // Tagging changes pages as well as the tree, but must appear as one step, or a single undo would
  // leave marked content without its tags.
  EXPECT_EQ(document_->Undo().CountUndo(), 1);
  document_->Undo().Undo();
  EXPECT_FALSE(HasTags());
  EXPECT_EQ(typeOfFirst(), u"");
  document_->Undo().Redo();
  EXPECT_TRUE(HasTags());
  EXPECT_EQ(typeOfFirst(), u"H1");
}

TEST_F(AutoTag, AsksBeforeTagsAreLost) {
  editor_.Run("Accessibility_AutoTag_AutoDoc");
  const int steps = document_->Undo().CountUndo();
  // The number is the answer to the question. With 7 the command stops, and no undo step is added;
  // with 6 it goes on.
  editor_.Expect(u"replaces all of them", 7);
  editor_.Press("Accessibility_AutoTag_AutoDoc");
  EXPECT_EQ(document_->Undo().CountUndo(), steps);
  // The last argument makes the answer hold for later runs. Hence the next Press has no question
  // announced, and both runs together add two steps.
  editor_.Expect(u"replaces all of them", 6, true);
  editor_.Press("Accessibility_AutoTag_AutoDoc");
  editor_.Press("Accessibility_AutoTag_AutoDoc");
  EXPECT_EQ(document_->Undo().CountUndo(), steps + 2) << "no question any more";
}

TEST_F(AutoTag, KeepsWhatIsSaidOfPictures) {
  ASSERT_TRUE(editor_.Press("Accessibility_AutoTag_AutoDoc"));
  // Looks the figure up in the tree each time, because the second run replaces the tags and a node
  // from before would not show the new ones. If there is no figure, the parent is returned, so
  // callers never get null from here.
  const auto findFigure = [this] {
    const auto all = lumarch::GetExistingTagTree(document_->Pdf())->GetRoot()->GetChild(0);
    for (int i = 0; const auto kid = all->GetChild(i); ++i)
      if (kid->GetType() == u"Figure") return kid;
    return all;
  };
  findFigure()->SetText(kStructAlternateText, u"The harbour");
  editor_.Expect(u"replaces all of them", 6);
  ASSERT_TRUE(editor_.Press("Accessibility_AutoTag_AutoDoc"));
  EXPECT_EQ(findFigure()->GetText(kStructAlternateText), u"The harbour");
}

TEST_F(AutoTag, KeepsTheLanguageOfAParagraph) {
  ASSERT_TRUE(editor_.Press("Accessibility_AutoTag_AutoDoc"));
  // Block 0 is the heading and block 1 the paragraph below it. The language has to come back at
  // the block with the same text and must not spread to its neighbour, so both are asked.
  const auto block = [this](int index) {
    return lumarch::GetExistingTagTree(document_->Pdf())->GetRoot()->GetChild(0)->GetChild(index);
  };
  block(1)->SetText(kStructLanguage, u"nl");
  editor_.Expect(u"replaces all of them", 6);
  ASSERT_TRUE(editor_.Press("Accessibility_AutoTag_AutoDoc"));
  EXPECT_EQ(block(0)->GetText(kStructLanguage), u"");
  EXPECT_EQ(block(1)->GetText(kStructLanguage), u"nl");
}

TEST_F(AutoTag, KeepsSmallPicturesInTheirLineAndThoseThatAreOnlyDescribed) {
  // Writes a figure tag in the notation of OutlinedPdf, with its alternate text and the box that
  // it covers. These boxes must fit the drawings below, since the tag has no other tie to them;
  // its own text is empty.
  const auto describe = [](const std::string& text, const std::string& box) {
    return " Figure{/Alt (" + text + ") /Pg 4 0 R /A << /O /Layout /BBox [" + box + "] >>}()";
  };
  // Begins with the cm operator, so the caller puts q and the six numbers in front. The picture is
  // two grey pixels, which are the bytes A and B.
  const std::string image = " cm BI /W 2 /H 1 /BPC 8 /CS /G ID AB EI Q\n";
  // The sun is 10 by 10 at 42, 178 and so fills the box 42 178 52 188. The harbour is 100 by 80 at
  // 10, 60. The bars are two filled rectangles, which together reach from 10, 20 to 24 + 8 = 32
  // and 20 + 22 = 42.
  document_ = editor_.Open(folder_.Write(
      "described.pdf",
      test::OutlinedPdf("P(Press" + describe("sun", "42 178 52 188") + ")" + describe("The harbour", "10 60 110 140") +
                            describe("Bars", "10 20 32 42"),
                        "",
                        "10 20 8 15 re f 24 20 8 22 re f q 10 0 0 10 42 178" + image + "q 100 0 0 80 10 60" + image)));
  editor_.Expect(u"replaces all of them", 6);
  ASSERT_TRUE(editor_.Press("Accessibility_AutoTag_AutoDoc"));
  const auto all = lumarch::GetExistingTagTree(document_->Pdf())->GetRoot()->GetChild(0);
  ASSERT_EQ(all->GetChildCount(), 3);
  // The small picture stands within the line of "Press", so it stays a child of that paragraph,
  // behind its text. The large one and the bars become blocks of their own.
  EXPECT_EQ(all->GetChild(0)->GetChild(1)->GetText(kStructAlternateText), u"sun");
  EXPECT_EQ(all->GetChild(1)->GetText(kStructAlternateText), u"The harbour");
  EXPECT_EQ(all->GetChild(2)->GetText(kStructAlternateText), u"Bars") << "It does not look like a picture.";
}

TEST_F(AutoTag, LeavesTheDocumentAsItWasWhenCancelledOrForbidden) {
  // Lets the run begin and cancels it at the first report of progress above 0. HasTags is called
  // for the asking alone: to look for the tree in the middle of a run must not make the document
  // keep it.
  editor_.onProgress = [this](QN_ProgressBar& bar) {
    HasTags();
    bar.cancelled = bar.position > 0;
  };
  EXPECT_EQ(editor_.Run("Accessibility_AutoTag_AutoDoc"), kActionFailed);
  EXPECT_FALSE(HasTags());
  // Without this, the next run would fail because it is cancelled and would tell nothing about the
  // lock.
  editor_.onProgress = {};
  document_->editLocked = true;
  EXPECT_EQ(editor_.Run("Accessibility_AutoTag_AutoDoc"), kActionFailed);
  EXPECT_FALSE(test::Call(lumarch_extension::kAutoTagDocument, document_->Pdf())) << "for another plug-in";
  EXPECT_FALSE(HasTags());
  EXPECT_FALSE(document_->IsChanged());
}

TEST_F(AutoTag, KeepsTagsAndReportWhenASecondRunIsCancelled) {
  editor_.Press("Accessibility_AutoTag_AutoDoc");
  const std::string structure = Structure();
  const auto view = theApp.GetTagReportPanel()->FindView(document_->Pdf());
  const auto report = [&] { return editor_.Application().htmlViews.Find(view->GetWindow())->content; };
  const std::string first = report();
  editor_.onProgress = [](QN_ProgressBar& bar) { bar.cancelled = bar.position > 0; };
  EXPECT_EQ(editor_.Run("Accessibility_AutoTag_AutoDoc"), kActionFailed);
  // Structure saves before it reads, so the document is marked as changed here, and the comparison
  // is about what the cancelled run left in memory.
  document_->SetChanged();
  EXPECT_EQ(Structure(), structure);
  // Going to the dark theme and back gives the panel a reason to write its page again. It must
  // then still show the first run, and not what the cancelled one had gathered.
  for (const auto theme : {QN_Theme::kDark, QN_Theme::kLight}) editor_.Application().SetTheme(theme);
  EXPECT_EQ(report(), first);
}

TEST_F(AutoTag, EndsWhenTheDocumentClosesAtAnyStep) {
  // The helper opens the file by itself, again and again, so the document of the fixture has to be
  // out of the way.
  document_->Close();
  const int steps = editor_.CloseAtEveryStep(folder_.Write("again.pdf", Letter()), [&] {
    // The pointer is taken before the command and may be stale after it, so it serves only as the
    // key of the lookup. A record must exist just as long as a document is open: one that is left
    // over is as wrong as one that is lost.
    QPD_Document* pdf = GetActivePdfDocument();
    editor_.Press("Accessibility_AutoTag_AutoDoc");
    EXPECT_EQ(lumarch::DocumentRecord::Find(pdf) != nullptr, AppGetActiveDocument() != nullptr);
  });
  // Makes sure that the closing really fell into the midst of the run. If the command gave up
  // early, there would be few steps and the loop would prove little.
  EXPECT_GT(steps, 3);
}

TEST_F(AutoTag, TagsFieldsThatHaveNoTag) {
  // The letter has a field but no tags, and this command only adds to an existing tree.
  EXPECT_FALSE(editor_.Press("Accessibility_AutoTag_AutoForm")) << "there is no structure yet";
  document_->Close();

  document_ = editor_.Open(folder_.Write(
      "form.pdf",
      test::Pdf({"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 4 0 R /AcroForm << /Fields [6 0 R] >> >>",
                 "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
                 "<< /Type /Page /Parent 2 0 R /Annots [7 0 R 8 0 R] >>", "<< /Type /StructTreeRoot /K 5 0 R >>",
                 "<< /S /Sect /P 4 0 R >>", "<< /FT /Btn /Ff 32768 /T (size) /Kids [7 0 R 8 0 R] >>",
                 "<< /Subtype /Widget /Parent 6 0 R /Rect [10 150 30 170] >>",
                 "<< /Subtype /Widget /Parent 6 0 R /Rect [10 50 30 70] >>"})));
  ASSERT_TRUE(editor_.Press("Accessibility_AutoTag_AutoForm"));
  const std::string structure = Structure();
  // The first "Form" must also be the last but one, so there are exactly two. The one field has
  // two widgets, and each gets a tag at its own place on the page.
  EXPECT_EQ(structure.find("Form"), structure.rfind("Form", structure.rfind("Form") - 1)) << structure;
  EXPECT_FALSE(editor_.Press("Accessibility_AutoTag_AutoForm"));
  document_->Undo().Undo();
  EXPECT_EQ(document_->Undo().CountUndo(), 0);
  EXPECT_TRUE(editor_.Press("Accessibility_AutoTag_AutoForm"));
}

/// The tags below the node: a field as its name, text as a dash.
std::string Outline(const std::shared_ptr<lumarch::ITagTreeNode>& node) {
  // Goes down the tree by calling itself, so a paragraph with text and then field "a" gives
  // "P(-a)". The loop ends at the null behind the last child. A Form tag must have the reference
  // to its widget as first child, and the widget must carry its own /T, because the name is read
  // from there.
  std::string text;
  for (int i = 0; const auto kid = node->GetChild(i); ++i) {
    if (kid->GetType() == u"Form") {
      text += HostBytes(PDFDictionaryGetString, PDFDictionaryGetDict(kid->GetChild(0)->GetNodeDict(), "Obj"), "T");
    } else {
      text += kid->GetType().empty() ? "-" : text::ToUtf8(kid->GetType()) + "(" + Outline(kid) + ")";
    }
  }
  return text;
}

TEST_F(AutoTag, PutsFieldsInTheirOrderWhereTheyAreHeard) {
  // Two fields stand before a word, and two behind it. The last one names its corners the other way round.
  const struct {
    // The entries of objects 6 and 7, which are parent and child, and the outline after the run.
    // Where a cell or paragraph holds the word, the fields go into it. A figure, or a tag with
    // /Alt, is heard as one thing, so its inside is no place for a field: "abP(Span(-))cd". With
    // an empty paragraph there is no text to go by, and the fields follow it.
    std::string outer, inner, expected;
  } cases[] = {
      {"/S /Sect", "/S /P /K 0", "Sect(P(ab-cd))"},
      {"/S /TR", "/S /TD /K 0", "TR(TD(ab-cd))"},
      {"/S /Sect", "/S /Figure /K [0 1]", "Sect(abFigure(--)cd)"},
      {"/S /P /Alt (Word)", "/S /Span /K 0", "abP(Span(-))cd"},
      {"/S /Document", "/S /P", "Document(P()abcd)"},
      {"/S /Part", "/S /Document /K 0", "Part(Document(ab-cd))"},
  };
  for (const auto& [outer, inner, expected] : cases) {
    document_->Close();
    document_ = editor_.Open(folder_.Write(
        "fields.pdf",
        test::Pdf({"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 5 0 R >>",
                   "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
                   "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /StructParents 0 /Annots [8 0 R 9 0 R 10 0 R 11 0 R] "
                   "/Resources << /Font << /F << /Subtype /Type1 /BaseFont /Helvetica >> >> >> >>",
                   test::Stream("/P << /MCID 0 >> BDC BT /F 10 Tf 80 100 Td (to) Tj ET EMC"),
                   "<< /Type /StructTreeRoot /K 6 0 R /ParentTree << /Nums [0 [7 0 R]] >> >>",
                   "<< " + outer + " /P 5 0 R /K 7 0 R >>", "<< " + inner + " /P 6 0 R /Pg 3 0 R >>",
                   "<< /Subtype /Widget /T (a) /Rect [10 98 30 110] >>",
                   "<< /Subtype /Widget /T (b) /Rect [40 98 60 110] >>",
                   "<< /Subtype /Widget /T (c) /Rect [110 98 130 110] >>",
                   "<< /Subtype /Widget /T (d) /Rect [160 115 140 98] >>"})));
    ASSERT_TRUE(editor_.Press("Accessibility_AutoTag_AutoForm"));
    EXPECT_EQ(Outline(lumarch::GetExistingTagTree(document_->Pdf())->GetRoot()), expected);
  }
}

TEST_F(AutoTag, PutsFieldsBesideTheirLabels) {
  // A check box at 16 to 26 stands left of its label at 30, so it comes first. In the second case
  // the fields lie below their labels and come behind them. There the comma is painted first, at
  // 46, where "Name" from 20 ends; going by what is painted first would place the line wrongly.
  const struct {
    const char* what;
    std::string first, second, firstBox, secondBox, expected;
  } cases[] = {
      {"check boxes", "30 120 Td (Letters) Tj", "30 100 Td (Calls) Tj", "16 118 26 128", "16 98 26 108", "P(a-)P(b-)"},
      {"signs and blanks that are painted in front of the words of their line",
       "46 150 Td (,) Tj -26 0 Td [(Name) -600 (first)] TJ", "50 100 Td ( ) Tj -30 0 Td (Town) Tj", "20 125 90 140",
       "20 75 90 90", "P(-a)P(-b)"},
  };
  for (const auto& [what, first, second, firstBox, secondBox, expected] : cases) {
    document_->Close();
    document_ = editor_.Open(folder_.Write(
        "labels.pdf",
        test::Pdf({"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 5 0 R >>",
                   "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
                   "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /StructParents 0 /Annots [8 0 R 9 0 R] "
                   "/Resources << /Font << /F << /Subtype /Type1 /BaseFont /Helvetica >> >> >> >>",
                   test::Stream("/P << /MCID 0 >> BDC BT /F 10 Tf " + first +
                                " ET EMC /P << /MCID 1 >> BDC BT /F 10 Tf " + second + " ET EMC"),
                   "<< /Type /StructTreeRoot /K [6 0 R 7 0 R] /ParentTree << /Nums [0 [6 0 R 7 0 R]] >> >>",
                   "<< /S /P /P 5 0 R /Pg 3 0 R /K 0 >>", "<< /S /P /P 5 0 R /Pg 3 0 R /K 1 >>",
                   "<< /Subtype /Widget /T (a) /Rect [" + firstBox + "] >>",
                   "<< /Subtype /Widget /T (b) /Rect [" + secondBox + "] >>"})));
    ASSERT_TRUE(editor_.Press("Accessibility_AutoTag_AutoForm"));
    EXPECT_EQ(Outline(lumarch::GetExistingTagTree(document_->Pdf())->GetRoot()), expected) << what;
  }
}

TEST_F(AutoTag, LeavesNoTagToWhatIsPrintedOfAFieldButItsWords) {
  const auto word = [](int x, int y, const std::string& text) {
    return "BT /F 10 Tf " + std::to_string(x) + " " + std::to_string(y) + " Td (" + text + ") Tj ET ";
  };
  // One tag behind all text is around both fields.
  const struct {
    // The width of the frame, which is also that of the field. With 10, the box ends at 70 and its
    // word starts beside it at 74, yet still belongs to the field. The words in "first" and
    // "second" are all within the one tag that surrounds both fields.
    int width;
    std::string first, second;
    std::string expected;
    // The type of the tags around "Name" and "Town". A paragraph takes the field in behind its
    // text; a Form tag does not, so there the new tags stand beside it.
    std::string label = "P";
  } cases[] = {
      {80, "", "", "P(Name Form(@)) P(Town Form(@)) P(End)"},
      {80, word(80, 100, "Send"), word(80, 80, "Stop"), "P(Name Form(@ Send)) P(Town Form(@ Stop)) P(End)"},
      {10, word(74, 100, "Yes"), word(74, 80, "No"), "P(Name Form(@ Yes)) P(Town Form(@ No)) P(End)"},
      {80, "", "", "Form(Name) Form(@) Form(Town) Form(@) P(End)", "Form"},
  };
  for (const auto& [width, first, second, expected, label] : cases) {
    const std::string frame = std::to_string(width) + " 10 re S ";
    const std::string end = std::to_string(60 + width);
    document_->Close();
    document_ = editor_.Open(folder_.Write(
        "printed.pdf",
        test::Pdf(
            {"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 5 0 R >>",
             "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
             "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /StructParents 0 /Annots [10 0 R 11 0 R] "
             "/Resources << /Font << /F << /Subtype /Type1 /BaseFont /Helvetica >> >> >> >>",
             test::Stream("/P << /MCID 0 >> BDC " + word(20, 100, "Name") + "EMC /P << /MCID 1 >> BDC " +
                          word(20, 80, "Town") + "EMC /P << /MCID 2 >> BDC " + word(20, 40, "End") +
                          "EMC /Form << /MCID 3 >> BDC 60 98 " + frame + first + "60 78 " + frame + second + "EMC"),
             "<< /Type /StructTreeRoot /K [6 0 R 7 0 R 8 0 R 9 0 R] "
             "/ParentTree << /Nums [0 [6 0 R 7 0 R 8 0 R 9 0 R]] >> >>",
             "<< /P 5 0 R /Pg 3 0 R /K 0 /S /" + label + " >>", "<< /P 5 0 R /Pg 3 0 R /K 1 /S /" + label + " >>",
             "<< /S /P /P 5 0 R /Pg 3 0 R /K 2 >>", "<< /S /Form /P 5 0 R /Pg 3 0 R /K 3 >>",
             "<< /Subtype /Widget /T (a) /Rect [60 98 " + end + " 108] >>",
             "<< /Subtype /Widget /T (b) /Rect [60 78 " + end + " 88] >>"})));
    ASSERT_TRUE(editor_.Press("Accessibility_AutoTag_AutoForm"));
    // The "@" stands for the widget. Words that were printed for a field move into its tag,
    // "Form(@ Send)". In the first case the old tag held nothing but frames, and no tag remains
    // for them.
    EXPECT_EQ(test::ToOutline(Structure()), expected);
  }
}

TEST_F(AutoTag, PutsFieldsBetweenTheWordsOfOneText) {
  // In Helvetica "Yes" reaches from 40 to 57, "No" from 97 to 110 and "Maybe" from 150 to 180, as
  // -4000 adds 40 each time. The check boxes end just before a word, and the lines start just
  // behind one. All three words are one marked sequence, which has to be cut in three for the
  // fields to go in between.
  const struct {
    const char* what;
    const char* boxes[3];
    const char* expected;
  } cases[] = {{"check boxes", {"26 98 36 108", "84 98 94 108", "137 98 147 108"}, "P(a-b-c-)"},
               {"lines to write on", {"60 98 95 110", "112 98 148 110", "184 98 250 110"}, "P(-a-b-c)"}};
  for (const auto& [what, boxes, expected] : cases) {
    document_->Close();
    const auto field = [&](const char* name, const char* box) {
      return "<< /Subtype /Widget /T (" + std::string(name) + ") /Rect [" + box + "] >>";
    };
    document_ = editor_.Open(folder_.Write(
        "line.pdf",
        test::Pdf(
            {"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 5 0 R >>",
             "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 300 200] >>",
             "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /StructParents 0 /Annots [7 0 R 8 0 R 9 0 R] "
             "/Resources << /Font << /F << /Subtype /Type1 /BaseFont /Helvetica >> >> >> >>",
             test::Stream("/P << /MCID 0 >> BDC BT /F 10 Tf 40 100 Td [(Yes) -4000 (No) -4000 (Maybe)] TJ ET EMC"),
             "<< /Type /StructTreeRoot /K 6 0 R /ParentTree << /Nums [0 [6 0 R]] >> >>",
             "<< /S /P /P 5 0 R /Pg 3 0 R /K 0 >>", field("a", boxes[0]), field("b", boxes[1]),
             field("c", boxes[2])})));
    ASSERT_TRUE(editor_.Press("Accessibility_AutoTag_AutoForm"));
    EXPECT_EQ(Outline(lumarch::GetExistingTagTree(document_->Pdf())->GetRoot()), expected) << what;
  }
}

TEST_F(AutoTag, PutsFieldsIntoTheCellsThatTheyStandIn) {
  // A row of three cells without any content. Nothing in the tags says where on the page it lies,
  // which leaves the lines drawn there and the order of the rows.
  const std::string freeRow = "<< /S /TR /P 6 0 R /K [<< /S /TD >> << /S /TD >> << /S /TD >>] >>";
  std::string fields;
  // The lines part the table at x 70 and 130 and at y 100, 120 and 140. So "a" is in the third
  // column of Friday's row, "b" and "c" in the first and third of the next, "d" in the middle of
  // the last. "e" at 50 lies below the table, which ends at 80.
  const struct {
    char name;
    int x, y;
  } places[] = {{'a', 140, 124}, {'b', 20, 104}, {'c', 140, 104}, {'d', 80, 84}, {'e', 20, 50}};
  for (const auto& [name, x, y] : places)
    fields += std::string("<< /Subtype /Widget /T (") + name + ") /Rect [" + std::to_string(x) + " " +
              std::to_string(y) + " " + std::to_string(x + 30) + " " + std::to_string(y + 12) + "] >> ";
  // Objects 14 and 8, what else stands below the root, and the outline behind the row of heads. In
  // the second case Friday is a paragraph after the table and its row has only empty cells. Field
  // "a" then follows the word that shares its line, rather than going into a cell that has lost
  // its text.
  const struct {
    std::string friday, rowOfFriday, behindTable, expected;
  } cases[] = {
      {"<< /S /TD /P 8 0 R /Pg 3 0 R /K 3 >>", "<< /S /TR /P 6 0 R /K [14 0 R << /S /TD >> << /S /TD >>] >>", "",
       "TR(TD(-)TD()TD(a))TR(TD(b)TD()TD(c))TR(TD()TD(d)TD()))e"},
      {"<< /S /P /P 5 0 R /Pg 3 0 R /K 3 >>", freeRow, " 14 0 R",
       "TR(TD()TD()TD())TR(TD(b)TD()TD(c))TR(TD()TD(d)TD()))P(-ae)"},
  };
  for (const auto& [friday, rowOfFriday, behindTable, expected] : cases) {
    document_->Close();
    document_ = editor_.Open(folder_.Write(
        "sheet.pdf",
        test::Pdf(
            {"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 5 0 R >>",
             "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
             "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /StructParents 0 /Annots [" + fields +
                 "] /Resources << /Font << /F << /Subtype /Type1 /BaseFont /Helvetica >> >> >> >>",
             test::Stream("10 80 180 80 re 10 100 m 190 100 l 10 120 m 190 120 l 10 140 m 190 140 l 70 80 m 70 160 l "
                          "130 80 m 130 160 l S BT /F 10 Tf /P << /MCID 0 >> BDC 15 146 Td (Day) Tj EMC /P << /MCID 1 "
                          ">> BDC 60 0 Td (Lunch) Tj EMC /P << /MCID 2 >> BDC 60 0 Td (Dinner) Tj EMC /P << /MCID 3 >> "
                          "BDC -120 -20 Td (Friday) Tj EMC ET"),
             "<< /Type /StructTreeRoot /K [6 0 R" + behindTable +
                 "] /ParentTree << /Nums [0 [11 0 R 12 0 R 13 0 R 14 0 R]] >> >>",
             "<< /S /Table /P 5 0 R /K [7 0 R 8 0 R 9 0 R 10 0 R] >>",
             "<< /S /TR /P 6 0 R /K [11 0 R 12 0 R 13 0 R] >>", rowOfFriday, freeRow, freeRow,
             "<< /S /TH /P 7 0 R /Pg 3 0 R /K 0 >>", "<< /S /TH /P 7 0 R /Pg 3 0 R /K 1 >>",
             "<< /S /TH /P 7 0 R /Pg 3 0 R /K 2 >>", friday})));
    ASSERT_TRUE(editor_.Press("Accessibility_AutoTag_AutoForm"));
    EXPECT_EQ(Outline(lumarch::GetExistingTagTree(document_->Pdf())->GetRoot()),
              "Table(TR(TH(-)TH(-)TH(-))" + expected);
  }
}

TEST_F(AutoTag, PutsFieldsIntoTheEmptyCellsBehindTheirLabel) {
  // No lines are drawn here, so the cells fill up by their order. Two empty cells take one field
  // each, a single one takes both, and without any the fields stay with "Monday". In the last case
  // "to" starts at 10 + 93 = 103, between the fields, so "a" stays in front of it in the cell of
  // the text and only "b" goes into the empty one.
  const struct {
    const char* cells;
    const char* expected;
    const char* secondLabel = "";
  } cases[] = {
      {"<< /S /TD /P 6 0 R >> << /S /TD /P 6 0 R >>", "TR(TD(-)TD(a)TD(b))"},
      {"<< /S /TD /P 6 0 R >>", "TR(TD(-)TD(ab))"},
      {"", "TR(TD(-ab))"},
      {"<< /S /TD /P 6 0 R >>", "TR(TD(-a-)TD(b))", "93 0 Td (to) Tj "},
  };
  for (const auto& [cells, expected, secondLabel] : cases) {
    document_->Close();
    document_ = editor_.Open(folder_.Write(
        "row.pdf",
        test::Pdf({"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 5 0 R >>",
                   "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
                   "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /StructParents 0 /Annots [8 0 R 9 0 R] "
                   "/Resources << /Font << /F << /Subtype /Type1 /BaseFont /Helvetica >> >> >> >>",
                   test::Stream("/P << /MCID 0 >> BDC BT /F 10 Tf 10 100 Td (Monday) Tj " + std::string(secondLabel) +
                                "ET EMC"),
                   "<< /Type /StructTreeRoot /K 6 0 R /ParentTree << /Nums [0 [7 0 R]] >> >>",
                   "<< /S /TR /P 5 0 R /K [7 0 R " + std::string(cells) + "] >>",
                   "<< /S /TD /P 6 0 R /Pg 3 0 R /K 0 >>", "<< /Subtype /Widget /T (a) /Rect [60 98 100 110] >>",
                   "<< /Subtype /Widget /T (b) /Rect [120 98 160 110] >>"})));
    ASSERT_TRUE(editor_.Press("Accessibility_AutoTag_AutoForm"));
    EXPECT_EQ(Outline(lumarch::GetExistingTagTree(document_->Pdf())->GetRoot()), expected);
  }
}

}  // namespace
}  // namespace accessibility_plugin
