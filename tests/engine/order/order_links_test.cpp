// Links that are tagged with their words.
#include "platform/interface/arrays.h"
#include "platform/interface/pdf_annotation.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/text_page.h"
#include "tests/engine/order/order_edits.h"

namespace lumarch {
namespace {

// Tags page content that belongs to links and checks where the link's structure element, its
// annotation and its words end up. Each test opens a small document, written out object by object
// or in outline notation, changes it by frame, item index or text range, and compares the
// resulting structure or extracted text. In outlines, @ stands for the annotation inside its Link.
TEST_F(OrderEdits, LinkTakesItsWords) {
  // Objects are numbered by their place in the list, from 1, so moving an entry breaks the
  // references. In the ParentTree, key 0 serves the page's marks and key 1 the annotation,
  // matching their StructParents and StructParent values.
  Open(test::Pdf({"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 5 0 R /MarkInfo << /Marked true >> >>",
                  "<< /Type /Pages /Count 1 /Kids [7 0 R] /MediaBox [0 0 200 200] /Resources << /Font << /F 3 0 R >> "
                  "/XObject << /Fm 4 0 R >> >> >>",
                  "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>",
                  test::Stream(Text("Logo", 180), "/Type /XObject /Subtype /Form /BBox [0 0 200 200]"),
                  "<< /Type /StructTreeRoot /K 6 0 R /ParentTree << /Nums [0 [6 0 R] 1 10 0 R] >> >>",
                  "<< /S /P /P 5 0 R /Pg 7 0 R /K [0 10 0 R] >>",
                  "<< /Type /Page /Parent 2 0 R /Contents 8 0 R /StructParents 0 /Annots [9 0 R] >>",
                  test::Stream("/Fm Do\n" + Marked("P", 0, Text("Click on this text now", 100))),
                  "<< /Type /Annot /Subtype /Link /Rect [50 95 120 115] /Border [0 0 0] /StructParent 1 >>",
                  "<< /S /Link /P 6 0 R /K << /Type /OBJR /Pg 7 0 R /Obj 9 0 R >> >>"}));
  QPD_Page* page = document_->Page(0)->Content();
  const HostHolder<PDFTextPageRelease> text(PDFTextPageNew(page, 0));
  PDFTextPageParse(text);
  // Searched for rather than counted, as the page also draws the form's "Logo" before this text.
  const auto first = static_cast<int>(HostText(PDFTextPageGetText, text.Get(), 0, -1).find(u"this"));
  const HostHolder<IntArrayDestroy> starts(IntArrayNew()), ends(IntArrayNew());
  IntArrayAdd(starts, first);
  // The end is inclusive: "this text" has nine characters, so its last one is at first + 8.
  IntArrayAdd(ends, first + 8);
  const HostHolder<PDFAnnotListRelease> annotations(PDFAnnotListNew(page));
  Order().RetagSelectionWithLinks(0, text, starts, ends, PDFAnnotListGetAt(annotations, 0));
  // The Link that stood after the paragraph's text now splits it in three, keeping its object
  // reference ahead of the words it took.
  EXPECT_EQ(StructText(),
            "P (block)\n  \"Click on \"\n  Link (inline)\n    Object 9 0\n    \"this text\"\n  \" now\"\n");
}

TEST_F(OrderEdits, LinkKeepsItsPlaceAmongTheWordsOnThePage) {
  Open(test::OutlinedPdf("P(a Link(@Link b) c)"));
  ASSERT_TRUE(Tag(kTagAsHeading1, kPage));
  // With -raw, pdftotext follows the content stream, so this shows that b was not moved behind c
  // there.
  EXPECT_EQ(Saved("pdftotext -raw", "-"), "a\nb\nc\n\f");
}

TEST_F(OrderEdits, LinkGoesWithItsWordsThoughItsIconStays) {
  // A one-pixel image scaled to 8 by 8, covering x 10 to 18, while the words start at x 30.
  const std::string icon = "q 8 0 0 8 10 100 cm BI /W 1 /H 1 /CS /G /BPC 8 ID 0 EI Q\n";
  const std::string words = "BT /F 12 Tf 30 100 Td (next) Tj ET\n";
  Open(test::Pdf({"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 4 0 R /MarkInfo << /Marked true >> >>",
                  "<< /Type /Pages /Count 1 /Kids [7 0 R] /MediaBox [0 0 200 200] >>",
                  "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>",
                  "<< /Type /StructTreeRoot /K 5 0 R /ParentTree << /Nums [0 [6 0 R 6 0 R] 1 6 0 R] >> >>",
                  "<< /S /P /P 4 0 R /K 6 0 R >>",
                  "<< /S /Link /P 5 0 R /Pg 7 0 R /K [0 1 << /Type /OBJR /Obj 9 0 R >>] >>",
                  "<< /Type /Page /Parent 2 0 R /Contents 8 0 R /StructParents 0 /Annots [9 0 R] "
                  "/Resources << /Font << /F 3 0 R >> >> >>",
                  test::Stream(Marked("Link", 0, icon) + Marked("Link", 1, words)),
                  "<< /Type /Annot /Subtype /Link /Rect [10 95 60 115] /Border [0 0 0] /StructParent 1 >>"}));
  // The frame begins at x 25, between icon and words. The annotation starts at 10 and so is only
  // partly inside, yet it must follow the words.
  ASSERT_TRUE(Tag(kTagAsHeading1, {25, 90, 100, 120}));
  EXPECT_EQ(Outline(), "H1(Link(next @))");
}

TEST_F(OrderEdits, LinkLeavesWithItsWordsAndComesBackWithThem) {
  Open(test::OutlinedPdf("P(a) P(Link(@Link go))"));
  // Pieces count from 0, so 1 is "go".
  const auto [x, y] = test::GetOutlinePoint(1);
  // The link reaches out of the frame.
  const FloatRect words = {x - 5, y - 5, x + 15, y + 9};
  ASSERT_TRUE(Tag(kTagAsArtifact, words));
  EXPECT_EQ(Outline(), "P(a)");
  ASSERT_TRUE(Tag(kTagAsHeading1, words));
  // The annotation returns behind the words, though it stood before them at first.
  EXPECT_EQ(Outline(), "P(a) H1(Link(go @))");
}

TEST_F(OrderEdits, LinkOverTwoLinesComesBackAsOne) {
  // Both annotations start in one Link. Once they have been artifacts, equal destinations bring
  // them back into one Link, and different ones give a Link each.
  for (const auto& [other, after] : {std::pair("x", "P(a) P(Link(b c @ @))"), {"y", "P(a) P(Link(b  @) Link(c @))"}}) {
    Open(test::OutlinedPdf("P(a) P(Link(@Link b @Link c))"));
    const HostHolder<PDFAnnotListRelease> links(PDFAnnotListNew(document_->Page(0)->Content()));
    PDFDictionarySetName(PDFAnnotGetDict(PDFAnnotListGetAt(links, 0)), "Dest", "x");
    PDFDictionarySetName(PDFAnnotGetDict(PDFAnnotListGetAt(links, 1)), "Dest", other);
    // Making the lines artifacts first takes the Link out of the structure, so the second tagging
    // has to build it anew.
    for (const uint32_t type : {kTagAsArtifact, kTagAsParagraph}) ASSERT_TRUE(Tag(type, test::GetOutlineLines(1, 2)));
    EXPECT_EQ(Outline(), after);
    // Closes this round's document before the next Open. The framework calls TearDown again after
    // the test, so it has to bear a repeated call.
    TearDown();
  }
}

TEST_F(OrderEdits, LinkWithoutTextFollowsTheTextThatItLiesOn) {
  for (const auto& [type, after] :
       {std::pair(kTagAsHeading2, "H2(Link(@ a))"), std::pair(kTagAsTable, "Table(TR(TD(Link(@ a))))")}) {
    // The Link holds just its annotation here, and "a" is its neighbour in the cell. Retagging
    // must put the text into the Link, even when the new type is again a table.
    Open(test::OutlinedPdf("Table(TR(TD(Link(@Link) a)))"));
    ASSERT_TRUE(Order().TagPageItemsAs(0, type, {0}));
    EXPECT_EQ(Outline(), after);
    TearDown();
  }
}

}  // namespace
}  // namespace lumarch
