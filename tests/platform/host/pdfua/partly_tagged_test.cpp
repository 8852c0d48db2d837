// Documents of which only a part has tags, say a heading that somebody has tagged by hand: that part keeps them, and
// the conversion gives the rest those of its layout.
#include <gtest/gtest.h>

#include <set>

#include "platform/host/pdf/document.h"
#include "platform/host/pdfua/elements.h"
#include "tests/platform/host/pdfua/conversion.h"
#include "tests/platform/host/validation/sample.h"
#include "tests/support/outlined_pdf.h"

namespace test {
namespace {

/// What the documents of single letters leave open.
const std::set<host::Condition> kLeft = {host::Condition::kFontNotEmbedded, host::Condition::kLanguageOfText,
                                         host::Condition::kLanguageOfMetadata};

// The text goes into a PDF string as it is, so a caller has to escape parentheses itself, as in
// "\\(new\\)". The space at the end keeps ET apart from the operator that follows when pieces are
// joined.
std::string Text(int x, int y, const std::string& text) {
  return "BT /F1 12 Tf " + std::to_string(x) + " " + std::to_string(y) + " Td (" + text + ") Tj ET ";
}

// The number ties the text to the structure string of the sample: Tagged(60, ...) is the content
// of H1(60) or P(60) there. The /P in the content is the same for all of them; the element comes
// from the structure tree.
std::string Tagged(int mcid, int x, int y, const std::string& text) {
  return "/P <</MCID " + std::to_string(mcid) + ">> BDC " + Text(x, y, text) + "EMC ";
}

/// Elements and their text, in one line.
std::string StructureOf(const std::string& path) {
  // Drops the kind of each element, the lines of attributes that start with a slash, the colon at
  // a line's end and whatever follows Object. Then tr turns line ends into spaces and squeezes
  // runs of them, which is why the expected strings end with a space. The indentation is lost with
  // that, so a comparison shows the order of elements but not their depth.
  return Output("pdfinfo -struct-text '" + path +
                "' | sed 's/ (block)//; s/ (inline)//; /^ *\\//d; s/:$//; s/Object .*/Object/' | tr -s ' \\n' ' '");
}

TEST(PartlyTagged, GivesTheRestTheTagsOfItsLayoutAtItsPlace) {
  // In each row, Tagged() paints what has tags already and Text() or a bare operator paints what
  // has none. The order of painting often differs from that of reading, so that only the position
  // can tell the place: in the first row "1." is painted after "Start", but at x 72 against 90 on
  // the same line, and is expected before it.
  const struct {
    const char* name;
    // Annotations are numbered from 20 in the order of their list, which is how /Fields refers to
    // them. Rows with a form of their own append it to the default catalog, so its entries stay.
    // In the row of the letter, the second Td counts from the first: 110 + 10 and 704 - 40 put
    // "250" at 120, 664, in the gap of the line at 660.
    Sample sample;
    // Each quoted string is one piece of content, so a line that was painted at once can come back
    // in parts. The sentence with two gaps is expected as three strings, with a Form after each
    // gap that a field covers.
    const char* structure;
  } cases[] = {
      {"words that a style sheet adds, painted behind all else",
       {.structure = "Document(H1(60) P(Link(61) 62))",
        .content = Tagged(60, 90, 700, "Start") + Tagged(61, 72, 660, "Guide") + Tagged(62, 150, 660, "first") +
                   Text(72, 700, "1.") + Text(108, 660, "\\(new\\)")},
       "Document H1 \"1. \" \"Start\" P Link \"Guide \" \"(new) \" \"first\" "},
      {"a sign in a grid that its author has not tagged as a table, and the icon of a button",
       {.structure = "Document(P(60) P(61) P(62) P(63))",
        .content = "66 640 m 366 640 l 66 615 m 366 615 l 66 590 m 366 590 l S 66 590 m 66 640 l 216 590 m 216 640 l "
                   "366 590 m 366 640 l S 400 700 m 410 720 420 720 430 700 c f " +
                   Tagged(60, 72, 623, "Note") + Tagged(61, 222, 623, "One") + Tagged(62, 72, 598, "Two") +
                   Tagged(63, 222, 598, "Three") + Text(98, 623, ":")},
       "Document P \"Note\" \":\" P \"One\" P \"Two\" P \"Three\" "},
      {"the second row of a table, whose first one is text now",
       {.structure = "Document(P(60) P(61))",
        .content = "66 640 m 366 640 l 66 615 m 366 615 l 66 590 m 366 590 l S 66 590 m 66 640 l 216 590 m 216 640 l "
                   "366 590 m 366 640 l S " +
                   Tagged(60, 72, 623, "Note") + Tagged(61, 222, 623, "One") + Text(72, 598, "Two") +
                   Text(222, 598, "Three")},
       "Document P \"Note\" P \"One\" Table TR TD \"Two\" TD \"Three\" "},
      {"the number of an item whose text is a paragraph now",
       {.structure = "P(60)",
        .content =
            Text(72, 660, "1. One") + Text(72, 646, "2.") + Tagged(60, 90, 646, "Two") + Text(72, 632, "3. Three")},
       "Document L LI Lbl \"1. \" LBody P \"One\" P \"2. \" \"Two\" L LI Lbl \"3. \" LBody P \"Three\" "},
      {"numbers that a style sheet puts above the steps of a list",
       {.structure = "Document(L(LI(60) LI(61) LI(62)))",
        .content = Text(72, 656, "1") + Tagged(60, 72, 640, "Find") + Text(222, 656, "2") +
                   Tagged(61, 222, 640, "Order") + Text(372, 656, "3") + Tagged(62, 372, 640, "Read")},
       "Document P \"1 \" L LI LBody \"Find\" P \"2 \" LI LBody \"Order\" P \"3 \" LI LBody \"Read\" "},
      {"a list between two paragraphs",
       {.structure = "Document(P(60) Sect(P(61)))",
        .content = Text(72, 660, "1. One") + Text(72, 646, "2. Two") + Tagged(60, 72, 700, "Before.") +
                   Tagged(61, 72, 600, "Behind.")},
       "Document P \"Before.\" L LI Lbl \"1. \" LBody P \"One\" LI Lbl \"2. \" LBody P \"Two\" Sect P \"Behind.\" "},
      {"the rest of a list whose first item is a heading now",
       {.structure = "H1(60)",
        .content = Tagged(60, 72, 660, "1. One") + Text(72, 646, "2. Two") + Text(72, 632, "3. Three")},
       "Document H1 \"1. One\" L LI Lbl \"2. \" LBody P \"Two\" LI Lbl \"3. \" LBody P \"Three\" "},
      {"a name and a sum that were printed into a letter, a little higher than its lines",
       {.structure = "Document(P(60) P(61) P(62))",
        .content = Tagged(60, 72, 700, "Dear") + Tagged(61, 72, 660, "Pay                   euros in May.") +
                   Tagged(62, 72, 620, "Kind regards") +
                   "BT /Plain 12 Tf 110 704 Td (Ola Berg) Tj 10 -40 Td (250) Tj ET"},
       "Document P \"Dear \" \"Ola Berg\" P \"Pay \" \"250 \" \"euros in May.\" P \"Kind regards\" "},
      {"a field and a comment beside what has tags",
       {.structure = "Document(P(60) P(61))",
        .content = Tagged(60, 72, 700, "Name:") + Tagged(61, 72, 600, "Thanks"),
        .annotations = {"/Rect [120 698 220 712] /Subtype /Widget /FT /Tx /T (name) /TU (Name)",
                        "/Rect [120 598 140 612] /Subtype /Text /Contents (Ask)"},
        .catalog = Sample().catalog + "/AcroForm << /Fields [20 0 R] >>"},
       "Document P \"Name:\" Form Object P \"Thanks\" Annot Object "},
      {"fields on the lines that a sentence leaves for them",
       {.structure = "Document(P(60))",
        .content = Tagged(60, 72, 660, "Pay ______ euros to ______ in May."),
        .annotations = {"/Rect [96 658 136 672] /Subtype /Widget /FT /Tx /T (sum)",
                        "/Rect [189 658 229 672] /Subtype /Widget /FT /Tx /T (name)"},
        .catalog = Sample().catalog + "/AcroForm << /Fields [20 0 R 21 0 R] >>"},
       "Document P \"Pay ______ \" Form Object \"euros to ______ \" Form Object \"in May.\" "},
      {"fields alone in the rows below the heads, whose cells are empty, and a button right below",
       {.structure = "Document(Table(TR(TH(60) TH(61)) TR(TD TD) TR(TD TD)))",
        .content = "66 640 m 366 640 l 66 615 m 366 615 l 66 590 m 366 590 l 66 565 m 366 565 l S 66 565 m 66 640 l "
                   "216 565 m 216 640 l 366 565 m 366 640 l S 0.8 g 66 540 60 25 re f 0 g " +
                   Tagged(60, 72, 623, "Nights") + Tagged(61, 222, 623, "Hotel") + Text(80, 548, "Send"),
        .annotations = {"/Rect [70 594 200 611] /Subtype /Widget /FT /Tx /T (a)",
                        "/Rect [220 594 350 611] /Subtype /Widget /FT /Tx /T (b)",
                        "/Rect [70 569 200 586] /Subtype /Widget /FT /Tx /T (c)",
                        "/Rect [220 569 350 586] /Subtype /Widget /FT /Tx /T (d)",
                        "/Rect [66 540 126 565] /Subtype /Widget /FT /Btn /Ff 65536 /T (e)"}},
       "Document Table TR TH \"Nights\" TH \"Hotel\" TR TD Form Object TD Form Object TR TD Form Object TD Form Object "
       "P \"Send\" Form Object "},
      {"fields of an office program, which tags their frames and the words beside a check box as forms",
       {.structure = "Document(Table(TR(TD(P(60)) TD(P)) TR(TD(P(61)) TD(P))) P(62) Form(63) Form(64))",
        .content = Tagged(60, 72, 700, "Name") + Tagged(61, 72, 680, "Town") + Tagged(62, 72, 600, "Thanks.") +
                   "/Form <</MCID 63>> BDC 200 698 100 14 re S EMC " + Tagged(64, 90, 560, "Letters"),
        .annotations = {"/Rect [200 698 300 712] /Subtype /Widget /FT /Tx /T (name)",
                        "/Rect [200 678 300 692] /Subtype /Widget /FT /Tx /T (town)",
                        "/Rect [74 558 86 570] /Subtype /Widget /FT /Btn /T (letters)"},
        .catalog = Sample().catalog + "/AcroForm << /Fields [20 0 R 21 0 R 22 0 R] >>"},
       "Document Table TR TD P \"Name\" TD P Form Object TR TD P \"Town\" TD P Form Object P \"Thanks.\" P Form Object "
       "\"Letters\" "},
  };
  const TemporaryFolder folder;
  for (const auto& [name, sample, structure] : cases) {
    const std::string path = folder.Write("sample.pdf", sample.File());
    // Ends the test at the first failure, as the tags of a file that was not converted would tell
    // nothing.
    ASSERT_TRUE(ConvertToPdfUa(path, {host::Condition::kFontNotEmbedded})) << name;
    EXPECT_EQ(StructureOf(path), structure) << name;
    // The second run gets the output of the first, in which the added text has tags of its own. It
    // must neither add elements again nor move them.
    ASSERT_TRUE(ConvertToPdfUa(path, {host::Condition::kFontNotEmbedded})) << name;
    EXPECT_EQ(StructureOf(path), structure) << name << ", converted again";
  }
}

// The heads stand at x 200 and 260 and the ticks at 210 and 270, so the position alone tells the
// column of a tick. "Maps" has a tick only at 270 and is expected to get an empty TD before the
// one with the Figure. The first row gets an empty TD, too, above the names of the rows at x 72.
TEST(PartlyTagged, AsksForTheTextsOfTicksWhoseCellsABrowserHasLeftOut) {
  // Strokes a line through three points, with no text and no tag: tick(210, 640) runs from 210,
  // 644 down to 214, 640 and up to 220, 649.
  const auto tick = [](int x, int y) {
    return std::to_string(x) + ' ' + std::to_string(y + 4) + " m " + std::to_string(x + 4) + ' ' + std::to_string(y) +
           " l " + std::to_string(x + 10) + ' ' + std::to_string(y + 9) + " l S ";
  };
  const TemporaryFolder folder;
  const std::string path = folder.Write(
      "sample.pdf",
      Sample{.structure = "Document(Table(TR(TH(60) TH(61)) TR(TH(62)) TR(TH(63)) TR(TH(64))))",
             .content = Tagged(60, 200, 660, "Home") + Tagged(61, 260, 660, "Club") + Tagged(62, 72, 640, "Mail") +
                        tick(210, 640) + tick(270, 640) + Tagged(63, 72, 620, "Maps") + tick(270, 620) +
                        Tagged(64, 72, 600, "Help") + tick(210, 600) + tick(270, 600)}
          .File());
  // The ticks become figures, and nothing in the sample says what they mean, so their missing
  // texts stay open beside the font.
  ASSERT_TRUE(ConvertToPdfUa(path, {host::Condition::kFontNotEmbedded, host::Condition::kFigureWithoutText}));
  EXPECT_EQ(StructureOf(path),
            "Document Table TR TD TH \"Home\" TH \"Club\" TR TH \"Mail\" TD Figure \"\" TD Figure \"\" "
            "TR TH \"Maps\" TD TD Figure \"\" TR TH \"Help\" TD Figure \"\" TD Figure \"\" ");
}

TEST(PartlyTagged, KeepsTheTextOfALabelThatSomebodyHasTaggedAsAForm) {
  const TemporaryFolder folder;
  const std::string path =
      folder.Write("sample.pdf", Sample{.structure = "Document(Form{/Alt (Your home)}(60))",
                                        .content = Tagged(60, 72, 700, "Town:"),
                                        .annotations = {"/Rect [120 698 220 712] /Subtype /Widget /FT /Tx /T (town)"},
                                        .catalog = Sample().catalog + "/AcroForm << /Fields [20 0 R] >>"}
                                     .File());
  ASSERT_TRUE(ConvertToPdfUa(path, {host::Condition::kFontNotEmbedded}));
  const std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "");
  std::u16string texts;
  // Joins the alternate texts of all elements, whichever of them carries one. The comparison thus
  // fails if the text is lost and also if it ends up on two elements, but it does not fix the
  // element that keeps it.
  host::ForAllElements(QPD_StructTree::Of(document.get())->Kids(),
                       [&](const QPD_StructElement* element) { texts += element->Text(kStructAlternateText); });
  EXPECT_EQ(texts, u"Your home");
}

// A bar in the outline starts a new page, so two in a row leave the second of three pages empty
// for the text put in below. In the third row, one letter of the paragraph stands before that page
// and two behind it, so the page is read first. In the list it is the other way round, and the
// page follows the whole list.
TEST(PartlyTagged, ReadsAPageThatWasPutInBehindThePageBeforeIt) {
  const std::pair<const char*, const char*> cases[] = {
      {"Sect(P(a) P(b)) | | Sect(P(c))", "Document Sect P \"a\" P \"b\" P \"It is new.\" Sect P \"c\" "},
      {"P(b) Sect(P(a) | | P(c)) P(d)", "Document P \"b\" Sect P \"a\" P \"It is new.\" P \"c\" P \"d\" "},
      // What runs over the page stays whole, and the page is heard where most of it is in its order.
      {"H1(a) P(b | | c d) P(e)", "Document H1 \"a\" P \"It is new.\" P \"b\" \"c \" \"d\" P \"e\" "},
      {"L(LI(LBody(a b)) | | LI(LBody(c))) P(d)",
       "Document L LI LBody \"a \" \"b\" LI LBody \"c\" P \"It is new.\" P \"d\" "},
      {"NonStruct(a P(b) | | P(c))", "Document NonStruct \"a\" P \"b\" P \"It is new.\" P \"c\" "},
  };
  const TemporaryFolder folder;
  for (const auto& [outline, structure] : cases) {
    const std::string path = folder.Write("sample.pdf", OutlinedPdf(outline));
    {
      // The braces around this end the document's life before the conversion opens the same path.
      const std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "");
      // Pages count from 0, so this is the empty one in the middle. Its new text has no marked
      // content and hence no tags.
      document->Page(1)->Set("Contents", host::NewStream("BT /F 12 Tf 20 150 Td (It is new.) Tj ET"));
      ASSERT_TRUE(document->Save(path));
    }
    ASSERT_TRUE(ConvertToPdfUa(path, kLeft)) << outline;
    EXPECT_EQ(StructureOf(path), structure) << outline;
  }
}

/// Puts a text onto each of the finished pages, in a font of its own.
void Print(const std::string& path, const std::vector<std::string>& texts) {
  const std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "");
  // The fonts hang on the root of the page tree, from which the pages inherit them, so one new
  // entry serves every page.
  QPD_Dictionary* fonts =
      document->Catalog()->GetDictionary("Pages")->GetDictionary("Resources")->GetDictionary("Font");
  fonts->Set("Own", fonts->GetDictionary("F")->Clone());
  for (int i = 0; i < std::ssize(texts); ++i) {
    // A page's contents may be an array of streams, which are read as one. The old stream comes
    // first and stays untouched, so its tags still fit, and the new text is painted after it
    // without any.
    QPD_Array* contents = host::NewArray();
    contents->Add(document->Page(i)->Get("Contents"));
    contents->Add(host::NewStream(" BT /Own 10 Tf " + texts[i] + " Tj ET"));
    document->Page(i)->Set("Contents", contents);
  }
  // A failure ends only this function, not the test that calls it.
  ASSERT_TRUE(document->Save(path));
}

// The same text at the same place of both pages is expected to vanish from the structure, and so
// is a count that goes from 9 to 10. The rows beside them set the limits: on a single page
// "Received" stays as a paragraph, sums of 20 and 35 differ by more than a count of pages, and
// "Ola" stays on both pages because it fills in the label "Name:".
TEST(PartlyTagged, TellsStampsFromWhatWasPrintedIntoTheText) {
  const struct {
    const char* outline;
    // One entry for each page, in order. It starts with the operands of Td because Print() puts it
    // between the font and Tj.
    std::vector<std::string> texts;
    const char* structure;
  } cases[] = {
      {"P(a b) | P(c d)", {"120 20 Td (Received)", "120 20 Td (Received)"}, "Document P \"a \" \"b\" P \"c \" \"d\" "},
      {"P(a b)", {"120 20 Td (Received)"}, "Document P \"a \" \"b\" P \"Received\" "},
      {"P(a b) | P(c d)", {"120 60 Td (X9 of 20)", "120 60 Td (X10 of 20)"}, "Document P \"a \" \"b\" P \"c \" \"d\" "},
      {"P(a b) | P(c d)",
       {"120 60 Td (Sum 20)", "120 60 Td (Sum 35)"},
       "Document P \"a \" \"b\" P \"Sum 20\" P \"c \" \"d\" P \"Sum 35\" "},
      {"P(Name:) P(b) | P(Name:) P(d)",
       {"60 180 Td (Ola)", "60 180 Td (Ola)"},
       "Document P \"Name: \" \"Ola\" P \"b\" P \"Name: \" \"Ola\" P \"d\" "},
  };
  const TemporaryFolder folder;
  for (const auto& [outline, texts, structure] : cases) {
    const std::string path = folder.Write("sample.pdf", OutlinedPdf(outline));
    Print(path, texts);
    // The last text serves as the message, since three of the rows share one outline. It needs at
    // least one text in each row.
    ASSERT_TRUE(ConvertToPdfUa(path, kLeft)) << texts.back();
    EXPECT_EQ(StructureOf(path), structure) << texts.back();
  }
}

}  // namespace
}  // namespace test
