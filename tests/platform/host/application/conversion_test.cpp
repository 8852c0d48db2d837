// Tagging a document by its layout, through the operations that plug-ins call.
#include <gtest/gtest.h>

#include <algorithm>

#include "platform/host/pdf/document.h"
#include "platform/host/structure/struct_tree.h"
#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/progress_records.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/struct_tree.h"
#include "platform/interface/tagged_conversion.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"

namespace {

// The doubled backslashes leave an octal escape for the PDF reader; in WinAnsiEncoding 225 is a
// bullet, which is why a list with /Disc is expected. The larger first line is the heading, and
// the rest of the text comes from the form.
const std::string kText =
    "BT /F1 18 Tf 40 250 Td (Rivers) Tj ET "
    "BT /F1 10 Tf 40 220 Td (The water rises in spring.) Tj 0 -12 Td (All farms are warned.) Tj ET "
    "BT /F1 10 Tf 50 190 Td (\\225 sheep) Tj 0 -12 Td (\\225 goats) Tj ET "
    "q 50 0 0 50 40 100 cm /Im Do Q 0 0 300 1 re f /Fm Do";

/// Two pages with the same content, the end of which stands in a form, and a link on the first.
const std::string kTwoPages = test::Pdf({
    "<< /Type /Catalog /Pages 2 0 R /MarkInfo << /Marked false /Suspects true >> >>",
    "<< /Type /Pages /Kids [3 0 R 4 0 R] /Count 2 /MediaBox [0 0 300 300] /Resources << /Font << /F1 5 0 R >> "
    "/XObject << /Im 6 0 R /Fm 10 0 R >> >> >>",
    "<< /Type /Page /Parent 2 0 R /Contents 7 0 R /Annots [9 0 R] >>",
    "<< /Type /Page /Parent 2 0 R /Contents 8 0 R >>",
    "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>",
    test::Stream("\xC0\x40\x80\x20",
                 "/Type /XObject /Subtype /Image /Width 2 /Height 2 /BitsPerComponent 8 /ColorSpace /DeviceGray"),
    test::Stream(kText),
    test::Stream(kText),
    "<< /Type /Annot /Subtype /Link /Rect [40 205 120 216] /A << /S /URI /URI (https://example.com) >> >>",
    test::Stream("BT /F1 14 Tf 40 60 Td (Harvest) Tj ET BT /F1 10 Tf 40 40 Td (The fields lie dry.) Tj ET",
                 "/Type /XObject /Subtype /Form /BBox [0 0 300 300] /Resources << /Font << /F1 5 0 R >> >>"),
});

/// A page with that content. "F1" is Helvetica; "F2" has Chinese characters for a to z; "F3" is Courier. The pattern
/// "P" goes from black to white.
std::string OnePage(const std::string& content, const std::string& entries = "") {
  // The content is object 4, and the entries go into its stream's dictionary, where a test can
  // name a filter. In "F2" the code 61 stands for U+4E00 and 62 for U+4E01, so (ab) is heard as
  // 一丁; only these two letters have widths.
  return test::Pdf(
      {"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Kids [3 0 R] /Count 1 >>",
       "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 300 300] /Contents 4 0 R /Resources << /Font << /F1 5 0 R /F2 6 0 "
       "R /F3 << /Subtype /Type1 /BaseFont /Courier >> >> /Pattern << /P << /PatternType 2 /Shading << "
       "/ShadingType 2 /ColorSpace /DeviceGray /Coords [0 0 300 0] /Function << /FunctionType 2 /Domain [0 1] /N 1 >> "
       ">> "
       ">> >> >> >>",
       test::Stream(content, entries),
       "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>",
       "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /FirstChar 97 /Widths [1000 1000] /ToUnicode 7 0 R >>",
       test::Stream("1 begincodespacerange <00> <FF> endcodespacerange 1 beginbfrange <61> <7A> <4E00> endbfrange")});
}

// Runs a conversion from start to end as a plug-in would and keeps what the callbacks reported. A
// test may open another document in place of the one the constructor opens.
class Conversion : public testing::Test {
 protected:
  Conversion() { document_ = editor_.Open(folder_.Write("a.pdf", kTwoPages)); }

  /// Answers how it ended.
  int Convert(int pages = 100) {
    // "left" is the number of times that the converter is told to go on. With 1, the first
    // question finds 1 and is answered no, the second finds 0 and cancels. The default of 100 is
    // far more than these short documents use up.
    struct Watch {
      Conversion* test;
      int left;
    } watch{this, pages};
    // Kept as "page:category", with pages counted from 0. These callbacks get the fixture as their
    // data, while those for the progress get the watch.
    ConverterReportCallbacks reports{
        .clientData = this, .report = [](void* data, int category, uint32_t, uint32_t page, const FloatRect*) {
          static_cast<Conversion*>(data)->reports_.push_back(std::to_string(page) + ":" + std::to_string(category));
        }};
    _qpd_converter_callbacks_ progress{
        .clientData = &watch,
        .isCancelled = [](void* data) { return static_cast<Watch*>(data)->left-- == 0; },
        .canContinue = [](void*) { return true; },
        .setPosition = [](void* data, int page) { static_cast<Watch*>(data)->test->position_ = page; }};
    // The handler and the bar are given pointers to locals of this function, so both are released
    // before it returns.
    QPD_ConverterCallbacksHandler* handler = ConverterCallbacksHandlerCreate(&reports);
    QPD_TaggedPDFConverter* converter = TaggedPDFConverterCreate(ConverterCallbacksGetSource(handler));
    QPD_ConvertProgress* bar = ConvertProgressCreate(&progress);
    QPD_ConvertOptions* options = ConvertOptionsCreate();
    ConvertOptionsSetInt(options, 20601);
    EXPECT_TRUE(TaggedPDFConverterStart(converter, document_->Pdf(), options));
    int answer = kTaggingGoesOn;
    while (answer == kTaggingGoesOn) answer = TaggedPDFConverterContinue(converter, bar);
    // Has to be asked before the converter is released.
    failedPage_ = TaggedPDFConverterGetFailedPage(converter);
    ConvertOptionsRelease(options);
    ConvertProgressRelease(bar);
    TaggedPDFConverterRelease(converter);
    ConverterCallbacksHandlerRelease(handler);
    return answer;
  }

  /// All objects of the saved file, with the data of streams.
  std::string Saved() {
    // Writes "saved.pdf", which Structure and Picture read, so this must be called after each
    // change and before either of them. As streams are part of the text, two equal answers mean
    // equal objects and equal content, apart from the ID.
    std::string message;
    EXPECT_TRUE(document_->Pdf()->SaveCopy(folder_.Path("saved.pdf"), &message)) << message;
    int status = 0;
    EXPECT_EQ(test::Output("qpdf --check " + folder_.Path("saved.pdf"), &status).find("WARNING"), std::string::npos);
    EXPECT_EQ(status, 0);
    // The file's "ID" is made from the time.
    return test::Output("qpdf --json --json-stream-data=inline --json-key=qpdf " + folder_.Path("saved.pdf") +
                        R"( | sed '/"\/ID": \[/,/\]/d')");
  }
  std::string Structure() { return test::Output("pdfinfo -struct-text " + folder_.Path("saved.pdf") + " 2>&1"); }
  // The sum changes with any pixel, and with any message of the renderer as well.
  std::string Picture() {
    return test::Output("pdftoppm -r 97.3 -gray " + folder_.Path("saved.pdf") + " 2>&1 | md5sum");
  }

  test::TemporaryFolder folder_;
  test::Editor editor_{nullptr};
  QN_Document* document_ = nullptr;
  // Convert adds to this and never empties it, so a second run in one test leaves the reports of
  // both.
  std::vector<std::string> reports_;
  int position_ = 0;
  // Starts at -1, because 0 is the first page.
  int failedPage_ = -1;
};

TEST_F(Conversion, TagsWhatItRecognises) {
  EXPECT_EQ(Convert(), kTaggingDone);
  EXPECT_NE(Saved().find("\"/ListNumbering\": \"/Disc\""), std::string::npos);
  const std::string structure = Structure();
  // The link's rectangle runs from height 205 to 216 and so covers the second line, which stands
  // at 208. On the first page the paragraph is therefore split, and on the second, which has no
  // link, it stays whole.
  const std::string linked =
      "  H1 (block)\n    \"Rivers\"\n  P (block)\n    \"The water rises in spring. \"\n    Link (inline)\n";
  const std::string plain =
      "  H1 (block)\n    \"Rivers\"\n  P (block)\n    \"The water rises in spring. All farms are warned.\"\n";
  EXPECT_NE(structure.find(linked), std::string::npos) << structure;
  EXPECT_NE(structure.find(plain), std::string::npos) << structure;
  EXPECT_TRUE(document_->Pdf()->Catalog()->GetDictionary("MarkInfo")->GetBoolean("Marked"));
  EXPECT_EQ(position_, 2);
  EXPECT_NE(std::ranges::find(reports_, "1:4"), reports_.end());
}

TEST_F(Conversion, ReportsATableOfContents) {
  document_ = editor_.Open(folder_.Write(
      "contents.pdf", OnePage("BT /F1 10 Tf 40 250 Td (Rivers . . . . . . . . 3) Tj 0 -12 Td (Farms . . . . . . . . 5) "
                              "Tj 0 -12 Td (Harvest . . . . . . . 9) Tj ET")));
  EXPECT_EQ(Convert(), kTaggingDone);
  EXPECT_NE(std::ranges::find(reports_, "0:8"), reports_.end());
}

TEST_F(Conversion, PutsBlanksBetweenWordsAndMovesNothing) {
  // Numbers within TJ are thousandths of the font size and move backwards, so -280 at size 10
  // opens a gap of 2.8. No fixed width tells a blank from spacing: gaps of 1.2 part the words of
  // "We all read tight lines", while gaps of 1.8 within "PLATES" are mere spacing. The rows are
  // pairs of that sort, so a change that helps one may break another.
  const struct {
    const char* content;
    const char* heard;
  } cases[] = {
      {"[(one)-280(t)30(wo)]TJ 0 -12 Td (three)Tj", "one two three"},
      {"[(We)-120(all)-120(read)-120(tight)-120(lines)]TJ", "We all read tight lines"},
      {"[(at)-400(the-)-100(sea-)-100(side-)-100(view)]TJ", "at the-sea-side-view"},
      {"[(at)-400(www)-170(.)-170(sea)-170(.)-170(org)-170(/)-170(one)]TJ", "at www.sea.org/one"},
      {"[(Sea)-228(Street)-228(-)-228(Old)-228(Port)-228(-)-228(Rye)-228(-)-228(Wales)]TJ",
       "Sea Street - Old Port - Rye - Wales"},
      {"1 Tw 0.2 Tc [(one two)-280(three)]TJ (!)Tj", "one two three!"},
      {"(on)Tj 3 Tc (et)Tj 0 Tc 22.5 0 Td (wo)Tj", "one two"},
      {"[(go)-400(`)444(a)-280(pied)]TJ", "go `a pied"},
      {"[(very)-280(bold)]TJ 0.3 0 Td [(very)-280(bold)]TJ", "very bold"},
      {"2 Tc (spaced)Tj", "spaced"},
      {"(tak)Tj 2.5 Tc (eah)Tj 0 Tc 35.02 0 Td (andle)Tj", "take a handle"},
      {"(T)Tj 8.1 0 Td (I)Tj 4.8 0 Td (T)Tj 8.1 0 Td (L)Tj 7.6 0 Td (E)Tj", "TITLE"},
      {"(h)Tj 5.56 0 Td (i)Tj 2.22 0 Td (l)Tj 2.22 0 Td (l)Tj", "hill"},
      {"(O L D   B I R D S)Tj", "OLD   BIRDS"},
      {"(O )Tj 10.6 0 Td (L )Tj 8.3 0 Td (D)Tj 7.2 0 Td ( )Tj 2.8 0 Td (E)Tj 9.4 0 Td (R)Tj", "OLDER"},
      {"[(P)-180(L)-180(A)-100(T)-180(E)-180(S)]TJ", "PLATES"},
      {"[(0)-120(1)-120(.)-120(0)-120(8)-120(.)-120(2)-120(0)-600(&)-600(2)-120(.)-120(7)]TJ", "01.08.20 & 2.7"},
      {"(<)Tj 7.5 0 Td [(b)-90(e)-90(g)-90(i)-90(n)-170(>)]TJ", "<begin>"},
      {"[(+49)-200(2)-200(51)-200(7)-200(65)-200(43)-200(21)]TJ", "+49 2 51 7 65 43 21"},
      {"1 0 0.4 1 40 200 Tm [(drawn)-280(aslant)]TJ", "drawn aslant"},
      {"(J\xA8)Tj 4.9 0 Td (urgen)Tj", "J¨urgen"},
      {"(C )Tj 0 -12 Td (U )Tj 0 -12 Td (R )Tj 0 -12 Td (D)Tj", "CURD"},
      {"(A B C D E F)Tj", "A B C D E F"},
      {"(A E H I O U Y)Tj", "A E H I O U Y"},
      {"(i)Tj (l y a p)Tj (eu)Tj", "il y a peu"},
      {"/Pattern cs /P scn [(one)-280(two)]TJ", "one two"},
      {"(a long divi-)Tj 0 -12 Td (ded word -)Tj 0 -12 Td (and more)Tj", "a long divi-ded word - and more"},
      {"(lim)Tj /F1 7 Tf -2 -6 Td (n = 0)Tj /F1 10 Tf 17 6 Td (f)Tj", "lim n = 0 f"},
      {"(=)Tj 5.84 0 Td (>)Tj /F1 7 Tf -2.4 -6 Td (i)Tj", "=> i"},
      {"(F)Tj 4 -2 Td (i)Tj 3 2 Td (NK)Tj", "FiNK"},
      {"/F2 10 Tf (ab)Tj 0 -12 Td (ab)Tj", "一丁一丁"},
  };
  for (int number = 0; const auto& [content, heard] : cases) {
    document_ = editor_.Open(folder_.Write(std::to_string(++number) + ".pdf",
                                           OnePage(std::string("BT /F1 10 Tf 40 200 Td ") + content + " ET")));
    // Taken before any tagging. Saved must come first, since Picture reads the file that it
    // writes.
    const std::string before = Saved();
    const std::string picture = Picture();
    // The second run meets a document that is tagged and has its blanks already. It must neither
    // add more of them nor move anything.
    for (int run = 0; run < 2; ++run) {
      ASSERT_EQ(Convert(), kTaggingDone);
      Saved();
      std::string structure = Structure();
      // Nothing is heard between two pieces of content.
      constexpr std::string_view kNextPiece = "\"\n    \"";
      // Joins the quoted pieces of the structure text, so that the result does not depend on how
      // the content was cut up.
      for (size_t at; (at = structure.find(kNextPiece)) != structure.npos;) structure.erase(at, kNextPiece.size());
      EXPECT_EQ(structure, std::string("Document\n  P (block)\n    \"") + heard + "\"\n");
      EXPECT_EQ(Picture(), picture) << heard;
    }
    while (document_->Undo().Undo()) continue;
    // Once no step is left to undo, the blanks must be gone as well as the tags.
    EXPECT_EQ(Saved(), before) << heard;
  }
}

TEST_F(Conversion, EndsThoughATextReachesFurtherThanAnyPage) {
  // The matrix makes the text about 1e20 wide, beyond what a signed 64-bit integer holds (about
  // 9.2e18), and the 500 moves it back by half of that. Steps or cells counted over such a width
  // would never come to an end or would overflow.
  constexpr char kEndless[] = " /F2 1 Tf 99999999999999999999.5 0 0 12 40 150 Tm [500 (a)]TJ ET";
  document_ = editor_.Open(folder_.Write("b.pdf", OnePage(std::string("BT /F1 10 Tf 40 200 Td (one)Tj") + kEndless)));
  EXPECT_EQ(Convert(), kTaggingDone);
  Saved();
  EXPECT_NE(Structure().find("P (block)\n    \"one\"\n"), std::string::npos) << Structure();
}

TEST_F(Conversion, SkipsNoLevelOfHeadings) {
  // "Preface" at size 14 is smaller than "Rivers" at 24 but comes first, and a document may not
  // open with an H2. Both are thus H1, and "Spring" at 12 follows as H2.
  document_ = editor_.Open(folder_.Write(
      "b.pdf",
      OnePage("BT /F1 14 Tf 40 250 Td (Preface) Tj /F1 10 Tf 0 -20 Td (Read this first.) Tj /F1 24 Tf 0 -50 Td "
              "(Rivers) Tj /F1 12 Tf 0 -40 Td (Spring) Tj /F1 10 Tf 0 -30 Td "
              "(The water rises, and all farms are warned.) Tj ET")));
  ASSERT_EQ(Convert(), kTaggingDone);
  Saved();
  EXPECT_TRUE(
      Structure().starts_with("Document\n  H1 (block)\n    \"Preface\"\n  P (block)\n    \"Read this first.\"\n  H1 "
                              "(block)\n    \"Rivers\"\n  H2"))
      << Structure();
}

TEST_F(Conversion, JoinsOnlyWhatGoesOnOverAPage) {
  const struct {
    const char* first;
    const char* second;
    // Counted over both pages, so 1 means that the text was joined. The first two rows differ in
    // how the first page ends: "are" leaves the sentence open, "falls." closes it.
    int paragraphs;
  } cases[] = {
      {"(The water rises in spring, and) Tj (all farms on the low banks are)'", "(warned in time.) Tj", 1},
      {"(The water rises in spring, and) Tj (falls.)'", "(All farms are warned.) Tj", 2},
      {"(The water rises in spring, and) Tj", "(all farms are warned.) Tj", 1},
      {"(Rivers in spring) Tj", "(Questions) Tj", 2},
      // A picture with small words below it heads the second page.
      {"(The water rises in spring, and) Tj (all farms on the low banks are)'",
       "ET q 90 0 0 90 40 170 cm BI /W 1 /H 1 /BPC 8 /CS /G ID x EI Q BT /F1 7 Tf 40 160 Td (A farm in May, seen from) "
       "Tj 0 -8 Td (the river) Tj /F1 10 Tf 0 -22 Td (warned in time.) Tj",
       2},
      // A title stands above a box.
      {"(A course on the fish of all our lakes) Tj 0 -18 Td (at the school of the town of Norrby) Tj ET 30 60 200 40 "
       "re "
       "S BT /F1 10 Tf 40 85 Td (For all who fish, and) Tj 0 -12 Td (for their friends.) Tj",
       "(Rivers are warm in May, and all the fish) Tj (are hungry.)'", 4},
  };
  const auto content = [](const char* lines) {
    // The rows use the ' operator, which goes down one line by the leading set here before it
    // shows its text.
    return test::Stream(std::string("BT /F1 10 Tf 12 TL 40 150 Td ") + lines + " ET");
  };
  for (int number = 0; const auto& [first, second, paragraphs] : cases) {
    document_ = editor_.Open(folder_.Write(
        std::to_string(++number) + ".pdf",
        test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>",
                   "<< /Type /Pages /Kids [3 0 R 4 0 R] /Count 2 /MediaBox [0 0 300 300] /Resources << /Font << /F1 "
                   "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >> >> >> >>",
                   "<< /Type /Page /Parent 2 0 R /Contents 5 0 R >>", "<< /Type /Page /Parent 2 0 R /Contents 6 0 R >>",
                   content(first), content(second)})));
    ASSERT_EQ(Convert(), kTaggingDone);
    Saved();
    const std::string structure = Structure();
    int count = 0;
    // Starts one character after the last match, so that each paragraph is counted once.
    for (size_t at = structure.find("P (block)"); at != structure.npos; at = structure.find("P (block)", at + 1))
      ++count;
    EXPECT_EQ(count, paragraphs) << structure;
  }
}

TEST_F(Conversion, HearsThePictureOfAStepInItWhereThePageEnds) {
  const auto page = [](const std::string& content) {
    // The picture spans 130 to 190 in height and so lies below both steps, at 250 and 230. It is
    // the last thing on its page, with the next step only on the following one.
    return test::Stream("BT /F1 10 Tf 40 250 Td " + content +
                        " q 90 0 0 60 55 130 cm BI /W 1 /H 1 /BPC 8 /CS /G ID x EI Q");
  };
  document_ = editor_.Open(folder_.Write(
      "steps.pdf",
      test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>",
                 "<< /Type /Pages /Kids [3 0 R 4 0 R] /Count 2 /MediaBox [0 0 300 300] /Resources << /Font << /F1 "
                 "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >> >> >> >>",
                 "<< /Type /Page /Parent 2 0 R /Contents 5 0 R >>", "<< /Type /Page /Parent 2 0 R /Contents 6 0 R >>",
                 page("(1. Open the lid.) Tj 0 -20 Td (2. Take the lamp out.) Tj ET"),
                 page("(3. Clean the glass.) Tj 0 -20 Td (4. Close the lid.) Tj ET")})));
  ASSERT_EQ(Convert(), kTaggingDone);
  Saved();
  const std::string structure = Structure();
  const size_t picture = structure.find("Figure");
  EXPECT_LT(structure.find("Take the lamp"), picture) << structure;
  // Without any figure the position would be npos, the greatest value there is, and this check
  // would fail.
  EXPECT_LT(picture, structure.find("Clean the glass")) << structure;
}

TEST_F(Conversion, KeepsAListingWithFullWidthCommentsTogether) {
  // The comment in the middle line is set in "F2", amid lines in Courier. The change of font and
  // the wider characters must not split the listing, which has to come out as one last piece of
  // text.
  document_ = editor_.Open(folder_.Write(
      "b.pdf", OnePage("BT /F1 10 Tf 12 TL 40 250 Td (The program counts the farms that were warned in spring.) Tj "
                       "/F3 10 Tf 0 -30 Td (int n;) Tj (n++; //)' /F2 10 Tf (abababab) Tj /F3 10 Tf (return n;)' ET")));
  ASSERT_EQ(Convert(), kTaggingDone);
  Saved();
  EXPECT_TRUE(Structure().ends_with("\"int n; n++; //一丁一丁一丁一丁 return n;\"\n")) << Structure();
}

TEST_F(Conversion, LeadsBookmarksAndLinksToTheNewElements) {
  // The old structure has three elements: object 6 holds the heading, 7 the paragraph and 8
  // nothing. The first bookmark leads to 6, the link to 7, and the second bookmark and the named
  // destination to 8. The first two have new elements to lead to, as the same content is tagged
  // again; the last two have not.
  document_ = editor_.Open(folder_.Write(
      "b.pdf",
      test::Pdf(
          {"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 5 0 R /Outlines << /First 9 0 R >> /Names << /Dests << "
           "/Names [(a) 11 0 R] >> >> >>",
           "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 300 300] >>",
           "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /Annots [10 0 R] /Resources << /Font << /F1 << /Type /Font "
           "/Subtype /Type1 /BaseFont /Helvetica >> >> >> >>",
           test::Stream("/P <</MCID 0>> BDC BT /F1 20 Tf 40 250 Td (Rivers) Tj ET EMC /P <</MCID 1>> BDC BT /F1 10 "
                        "Tf 40 200 Td [(The) -280 (water rises in spring, and all farms are warned.)] TJ ET EMC"),
           "<< /Type /StructTreeRoot /K [6 0 R 7 0 R 8 0 R] >>", "<< /S /Sect /P 5 0 R /Pg 3 0 R /K [0] >>",
           "<< /S /Note /P 5 0 R /Pg 3 0 R /K 1 >>", "<< /S /Div /P 5 0 R >>",
           "<< /Title (Rivers) /SE 6 0 R /Next << /Title (None) /SE 8 0 R /Dest [3 0 R /Fit] >> >>",
           "<< /Subtype /Link /Rect [40 100 90 110] /A << /S /GoTo /D [3 0 R /Fit] /SD 12 0 R >> >>",
           "<< /D [3 0 R /Fit] /SD [8 0 R /Fit] >>", "[7 0 R /XYZ 40 210 null]"})));
  const std::string before = Saved();
  ASSERT_EQ(Convert(), kTaggingDone);
  const std::string after = Saved();
  // One forgotten reference from a bookmark, link or name would be enough to carry an old element
  // into the saved file.
  for (const char* old : {"/Sect", "/Note", "/Div"}) EXPECT_EQ(after.find(old), std::string::npos) << "kept alive";

  // Opens what the last call of Saved wrote, so these checks have to stand before the next call
  // writes over it.
  const auto saved = QPD_Document::Open(folder_.Path("saved.pdf"), "");
  const QPD_Dictionary* bookmark = saved->Catalog()->GetDictionary("Outlines")->GetDictionary("First");
  EXPECT_TRUE(bookmark->GetDictionary("SE")->IsName("S", "H1"));
  // Nothing takes the place of the empty Div, so the entry is dropped and the bookmark is left
  // with its /Dest.
  EXPECT_FALSE(bookmark->GetDictionary("Next")->Has("SE"));
  const QPD_Dictionary* link = saved->Page(0)->GetArray("Annots")->Value(0)->Dictionary()->GetDictionary("A");
  EXPECT_TRUE(link->GetArray("SD")->Value(0)->Dictionary()->IsName("S", "P"));
  // Only the element in the array is exchanged; the position after it stays.
  EXPECT_EQ(link->GetArray("SD")->Value(2)->Integer(), 40);

  document_->Undo().Undo();
  EXPECT_EQ(Saved(), before);
  document_->Undo().Redo();
  // Undo and redo have to cover the references in bookmarks and links too, not just the structure
  // tree.
  EXPECT_EQ(Saved(), after);
}

TEST_F(Conversion, FailsForAPageThatCannotBeRead) {
  // A filter that nobody knows makes the content unreadable, and the document has just this one
  // page.
  document_ = editor_.Open(folder_.Write("b.pdf", OnePage("nothing", "/Filter /Unknown")));
  EXPECT_EQ(Convert(), kTaggingFailed);
  EXPECT_EQ(failedPage_, 0);
  // A failed run must not leave a half-made tree behind.
  EXPECT_FALSE(document_->Pdf()->Catalog()->Has("StructTreeRoot"));
}

TEST_F(Conversion, LeavesTheDocumentAsItWasWhenItIsTakenBack) {
  const std::string before = Saved();
  // Cancels at the second question, after one page is done, when there is already something to
  // take back.
  EXPECT_EQ(Convert(1), kTaggingCancelled);
  EXPECT_EQ(position_, 1);
  EXPECT_EQ(Saved(), before);
  // A cancelled run leaves no step, or the user could undo something that never happened.
  EXPECT_EQ(document_->Undo().CountUndo(), 0);

  EXPECT_EQ(Convert(), kTaggingDone);
  const std::string tagged = Saved();
  EXPECT_TRUE(document_->Undo().Undo());
  EXPECT_EQ(Saved(), before);
  EXPECT_TRUE(document_->Undo().Redo());
  EXPECT_EQ(Saved(), tagged);
}

// Nobody can make the undone structure again once something else was done.
TEST_F(Conversion, DropsAnUndoneStructureButNoHandleOfIt) {
  ASSERT_EQ(Convert(), kTaggingDone);
  Saved();
  const std::string structure = Structure();
  QPD_StructTree* tree = StructTreeOpen(document_->Pdf(), 0, 1);
  QPD_StructElement* top = StructTreeGetKid(tree, 0);
  // From here to the array of kids, handles are taken through the interface and held by the test,
  // as a plug-in might hold them over an undo.
  QPD_Object* heading = StructNodeGetDict(StructElementGetKid(top, 0));
  QPD_Object* type = PDFDictionaryGetElement(PDFObjectGetDict(heading), "S");
  QPD_Array* kids = PDFDictionaryGetArray(PDFObjectGetDict(StructNodeGetDict(StructNodeFromElement(top))), "K");
  // Only the number of the second element's dictionary is kept, since asking the interface for it
  // would make a handle and keep the object in place.
  const uint32_t unknown = tree->Kids()[0]->Element()->Kids()[1]->Dict()->number;

  document_->Undo().Undo();
  // The undone structure has to stay, because a redo could still ask for it. The next conversion
  // rules that out, and then the object nobody holds is gone.
  EXPECT_NE(document_->Pdf()->Object(unknown), nullptr);
  ASSERT_EQ(Convert(), kTaggingDone);
  EXPECT_EQ(document_->Pdf()->Object(unknown), nullptr);

  // The old element still answers with its type but has lost its kids.
  EXPECT_EQ(StructElementCountKids(top), 0);
  EXPECT_EQ(top->Type(), "Document");
  EXPECT_TRUE(type->IsName("H1"));
  // The heading is still in the array because a handle to it exists, whereas its neighbour, which
  // had none, now reads as null.
  EXPECT_EQ(PDFArrayGetElementValue(kids, 0), heading);
  EXPECT_EQ(PDFArrayGetElementValue(kids, 1), nullptr);
  // The tree behind this handle is no longer the document's, so it takes no new elements.
  EXPECT_FALSE(StructTreeInsertTopElement(tree, StructTreeCreateElement(tree, "P", nullptr), 0));
  Saved();
  // The second conversion has to give the same structure as the first, unaffected by the handles
  // still held.
  EXPECT_EQ(Structure(), structure);
}

}  // namespace
