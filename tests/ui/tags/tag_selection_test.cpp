// What selected tags show on the pages, and how tags are found.
#include "platform/interface/pdf_page.h"
#include "platform/kivra/text_field.h"
#include "tests/support/outlined_pdf.h"
#include "tests/ui/tags/tags_test.h"

namespace test {
namespace {

using namespace accessibility_plugin;
using TagSelection = TagsTest;

// The counts follow the usual structure, one box per piece of content: one for the heading and
// three for the paragraph on page 1, and two for the section on page 2. Later steps build on the
// selection left by earlier ones.
TEST_F(TagSelection, IsHighlightedAndBroughtIntoView) {
  Open();
  tags_->Click(Row({u"<Sect>", u"<P>", u"Three"}));
  EXPECT_EQ(Highlights(), "2:1 ");
  EXPECT_FALSE(document_->View().PageView(1)->IsVisible()) << "a reference does not scroll";
  // The control click adds the section to the text already selected inside it. "Three" then lies
  // under both selected rows but gets one box, so page 2 shows two and not three.
  tags_->Click(Row({u"<Sect>"}), Kivra::kModifierControl);
  EXPECT_EQ(Highlights(), "2:2 ");
  EXPECT_TRUE(document_->View().PageView(1)->IsVisible());
  tags_->Click(Row());
  EXPECT_EQ(Highlights(), "1:4 2:2 ");
  EXPECT_TRUE(document_->View().PageView(0)->IsVisible());
  tags_->Click(Root());
  EXPECT_EQ(Highlights(), "");

  tags_->Click(Row({u"<H1>"}));
  // The deletion goes through the tree and not through the panel, so the panel has to drop the
  // highlight of a node it did not remove itself.
  View().GetTagTree()->DeleteNodes({View().GetItemNode(Row({u"<H1>"}))});
  EXPECT_EQ(Highlights(), "") << "the selected tag has gone";

  // The command is a switch: here it turns highlighting off for later clicks on other rows too,
  // and the second call turns it on again.
  tags_->Choose(Row({u"<Sect>"}), u"Highlight Content");
  tags_->Click(Row({u"<P>"}));
  EXPECT_EQ(Highlights(), "");
  tags_->Choose(Row({u"<P>"}), u"Highlight Content");
  EXPECT_EQ(Highlights(), "1:3 ");
}

TEST_F(TagSelection, IsFoundFromTextObjectsAndTags) {
  constexpr char16_t kFind[] = u"Find Tag from Selection";
  Open();
  // Pages count from zero here, so 1 is the page that Highlights() prints as 2.
  document_->TextSelection().wholePages = {1};
  tags_->Choose(Root(), kFind);
  EXPECT_EQ(tags_->Selection(), "Three|Four|");
  EXPECT_NE(tags_->Print().find("        Four"), std::string::npos);
  EXPECT_EQ(Highlights(), "2:2 ");
  EXPECT_TRUE(document_->View().PageView(1)->IsVisible());
  EXPECT_TRUE(document_->TextSelection().IsEmpty());
  // Collapsing the first paragraph of the section hides the row "Three", which leaves the
  // selection and loses its box.
  tags_->Tree().ExpandItem(Row({u"<Sect>", u"<P>"}), false);
  EXPECT_EQ(tags_->Selection(), "Four|");
  EXPECT_EQ(Highlights(), "2:1 ");
  tags_->Click(Row({u"<H1>"}), Kivra::kModifierControl);
  EXPECT_EQ(tags_->Selection(), "<H1> |") << "the next click replaces what was found";
  EXPECT_EQ(Highlights(), "1:1 ");

  // Nothing is selected on the pages now, so the search starts from the clicked tag and selects
  // the content below it.
  tags_->Choose(Row({u"<P>"}), kFind);
  EXPECT_EQ(tags_->Selection(), "Two|Inside|Link - OBJR|");

  QPD_Page* page = document_->Page(0)->Content();
  const auto selectFirstObject = [&] {
    document_->ObjectSelection() = {document_->View().PageView(0),
                                    {PDFPageGetObjectAtPosition(page, PDFPageGetFirstObjectPosition(page))}};
  };
  selectFirstObject();
  tags_->Choose(Root(), kFind);
  EXPECT_EQ(tags_->Selection(), "One|");
  tags_->Press(Kivra::kKeyDelete);
  selectFirstObject();
  editor_.Expect(u"no tag for the selected content");
  tags_->Choose(Root(), kFind);
}

// The letters sit in a form XObject, while the marked content with MCID 0 surrounds the call that
// draws it in the page's own stream. The search has to climb from the letters to the drawing to
// reach the figure tag.
TEST_F(TagSelection, IsFoundForTheLettersOfADrawingThatIsTaggedAsAWhole) {
  const std::string resources = "/Resources << /Font << /F << /Subtype /Type1 /BaseFont /Helvetica >> >> ";
  Open(Pdf({"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 5 0 R >>",
            "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
            "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /StructParents 0 " + resources +
                "/XObject << /Chart 7 0 R >> >> >>",
            Stream("/Figure << /MCID 0 >> BDC /Chart Do EMC"), "<< /Type /StructTreeRoot /K 6 0 R >>",
            "<< /S /Document /P 5 0 R /K << /S /Figure /P 6 0 R /Pg 3 0 R /K 0 >> >>",
            Stream("BT /F 10 Tf 20 100 Td (North) Tj ET", "/Subtype /Form /BBox [0 0 200 200] " + resources + ">>")}));
  document_->TextSelection().wholePages = {0};
  tags_->Choose(Root(), u"Find Tag from Selection");
  EXPECT_NE(tags_->Selection(), "");
  EXPECT_EQ(Highlights(), "1:1 ");
}

TEST_F(TagSelection, IsShownForOtherPanels) {
  Open();
  const TagNode sect = View().GetTagTree()->GetRoot()->GetChild(0)->GetChild(2);
  document_->Panels().Hide("ShowHideTags");
  EXPECT_TRUE(View().ShowInTagsPanel(sect->GetChild(1)));
  EXPECT_TRUE(editor_.IsShown(u"ShowHideTags"));
  EXPECT_EQ(View().GetSelectedTagNodes(), TagNodes{sect->GetChild(1)});
  EXPECT_EQ(Highlights(), "2:1 ");
  EXPECT_EQ(GetFocus(), tags_->Tree().GetPlatformHandle());

  // The handle outlives its tag here, so the request has to be refused with a message.
  View().GetTagTree()->DeleteNodes({sect});
  editor_.Expect(u"has no tag for this element");
  EXPECT_FALSE(View().ShowInTagsPanel(sect));
}

TEST_F(TagSelection, IsCopiedAsText) {
  Open();
  const std::u16string& clipboard = Kivra::TextField::Clipboard();
  tags_->Choose(Row({u"<H1>"}), u"Copy Contents to Clipboard");
  EXPECT_EQ(clipboard, u"One");
  tags_->Choose(Root(), u"Highlight Content");
  tags_->Choose(Row({u"<Sect>"}), u"Copy Contents to Clipboard");
  EXPECT_TRUE(clipboard.starts_with(u"Three") && clipboard.ends_with(u"Four"));
  EXPECT_EQ(Highlights(), "");
}

TEST_F(TagSelection, IsCopiedAsItIsRead) {
  Open(OutlinedPdf("P(upper Link(@Link middle) lower)"));
  const TagNode paragraph = View().GetTagTree()->GetRoot()->GetChild(0)->GetChild(0);
  // Puts "upper" behind "lower" in the tag tree. The expected text then shows that copying follows
  // the order of the tags.
  View().GetTagTree()->MoveNodes({paragraph->GetChild(0)}, paragraph, paragraph->GetChild(2));
  tags_->Choose(Row({u"<P>"}), u"Copy Contents to Clipboard");
  EXPECT_EQ(Kivra::TextField::Clipboard(), u"middle\r\nlower\r\nupper");
}

}  // namespace
}  // namespace test
