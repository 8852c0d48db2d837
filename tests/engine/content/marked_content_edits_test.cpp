// What a change of the structure asks of the page content.
#include "engine/content/marked_content_edits.h"

#include "engine/content/marked_objects.h"
#include "engine/content/object_container.h"
#include "engine/content/provider_proxy.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "engine/tagtree/tag_tree_node.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/struct_node.h"
#include "tests/engine/content/content_test.h"

namespace lumarch {
namespace {

class MarkedContentEdits : public ContentTest {
 protected:
  QPD_Page* HostPage() { return GetProvider().GetPage(document_->Pdf(), 0); }
  // Sequences are numbered separately for each stream, so a form's dictionary is what tells its
  // MCID 0 from that of the page.
  QPD_Dictionary* FormDict() { return ObjectContainerGetDictionary(GetFormObjects(Find("Form")->GetPageObject())); }
};

// The element owns sequences 0 and 2 of the page and 0 of the form. Sequence 1 is not listed and
// stays a P, and the Span inside sequence 0 has no MCID and keeps its tag.
TEST_F(MarkedContentEdits, RenamingReachesEverySequenceOfAnElement) {
  Open(TaggedPdf({{Marked("P", 0, "/Span BMC " + Text("One", 180) + "EMC " + Text("Two", 160)) +
                       Marked("P", 1, Text("Three", 140)) + Marked("P", 2, Text("Four", 120)) + "/Fm Do\n",
                   {"P", "P", "P"}}},
                 Marked("P", 0, Text("Inside", 100))));
  const std::string before = Tree();
  {
    // The edit lives in a block of its own so that it has ended before the tree is read and before
    // the step is undone.
    PageContentEdit edit(document_->Pdf());
    RenameMarkedContentTags(edit, HostPage(), {{PDFPageGetDict(HostPage()), {0, 2}}, {FormDict(), {0}}}, "H2");
  }
  EXPECT_EQ(Tree(), R"(Page
  Group
  Container H2 0
    Container Span
      TextGroup
        Text One
    TextGroup
      Text Two
  Container P 1
    TextGroup
      Text Three
  Container H2 2
    TextGroup
      Text Four
  Form
    Container H2 0
      TextGroup
        Text Inside
)");
  // The page and the form were changed in one edit, so one step takes back both.
  document_->Undo().Undo();
  EXPECT_EQ(Tree(), before);
}

// The reference names the outer sequence only. That one becomes the artifact, while the Span in it
// stays as it is, with the language that the check below reads.
TEST_F(MarkedContentEdits, ContentOfAReferenceBecomesAnArtifact) {
  Open(TaggedPdf({{Marked("P", 0, "/Span <</Lang (de)>> BDC " + Text("One", 180) + "EMC " + Text("Two", 160)) +
                       Marked("P", 1, Text("Three", 140)),
                   {"P", "P"}}}));
  const std::string before = Tree();
  GetTagTreeManager()
      .GetTagTree(document_->Pdf(), false, true)
      ->RemoveContentMarks({content_->FindTagNodeOfItem(Find("Text One"))}, kLayoutArtifact, 0);
  EXPECT_EQ(Tree(), R"(Page
  Group
  Container Artifact
    Container Span
      TextGroup
        Text One
    TextGroup
      Text Two
  Container P 1
    TextGroup
      Text Three
)");
  EXPECT_EQ(Find("Container Span")->GetProperty(kContentLanguage), u"de");
  document_->Undo().Undo();
  EXPECT_EQ(Tree(), before);
}

TEST_F(MarkedContentEdits, OtherLooksCanBeTakenBack) {
  Open(TaggedPdf({{Marked("P", 0, Text("One", 180)), {"P"}}}));
  // The same item is held through the change, the undo and the redo, and has to show the new place
  // each time without being fetched again.
  const Item text = Find("Text One");
  const float left = text->GetBBox().left;
  {
    PageContentEdit edit(document_->Pdf());
    // The object is named by its page, its list and its position in the list. The function then
    // gets the object itself and shifts it to the right by 50.
    edit.ChangeLook({HostPage(), PDFPageGetObjectHolder(HostPage()), text->GetObjectPosition()},
                    [](QPD_PageObject* object) {
                      PageObjectTransform(object, {1, 0, 0, 1, 50, 0});
                    });
  }
  EXPECT_FLOAT_EQ(text->GetBBox().left, left + 50);
  document_->Undo().Undo();
  EXPECT_FLOAT_EQ(text->GetBBox().left, left);
  document_->Undo().Redo();
  EXPECT_FLOAT_EQ(text->GetBBox().left, left + 50);
  // A change of the look must leave the text in its sequence, so the tag is still found after the
  // redo.
  EXPECT_EQ(text->GetTagType(), u"P");
}

// The page and the form both have a sequence 0, so the number alone does not say which is meant.
// The reference to the inner one also names its stream.
TEST_F(MarkedContentEdits, FindsContentByItsStream) {
  Open(TaggedPdf({{Marked("P", 0, Text("One", 180) + "BT /F 12 Tf 100 180 Td (Two) Tj ET\n") + "/Fm Do\n", {"P"}}},
                 Marked("P", 0, Text("Inside", 100))));
  const ITagTree::Node outside = content_->FindTagNodeOfItem(Find("Text One"));
  // The sample gets this second reference only here, made for MCID 0 in the object list of the
  // form and placed next to the first one.
  const ITagTree::Node inside = GetInnerTagTree(document_->Pdf())
                                    ->CreateMarkedContentNode({outside->GetParentNode(), outside, nullptr},
                                                              GetFormObjects(Find("Form")->GetPageObject()), 0);
  const MarkedObjects objects(HostPage());
  const auto getReference = [](const ITagTree::Node& node) { return StructNodeGetMCR(node->GetHostNode()); };
  const std::vector<PlacedObject> onPage = objects.FindListed(getReference(outside));
  // Only the two words of the page are found. If the stream were ignored, "Inside" would be among
  // them.
  EXPECT_EQ(ExtractObjectsText(document_->Pdf(), PDFPageGetDict(HostPage()), onPage), u"One Two");
  const std::vector<PlacedObject> inForm = objects.FindListed(getReference(inside));
  ASSERT_EQ(inForm.size(), 1u);
  EXPECT_EQ(GetTextObjectText(inForm.front().object), u"Inside");
  // Both words stand at the height 180, but "Two" begins at 100, far behind "One". One rectangle
  // around both would cover the empty space between them.
  EXPECT_EQ(objects.FindRects(getReference(outside)).size(), 2u) << "There is a wide gap.";
  const std::vector<FloatRect> rects = objects.FindRects(getReference(inside));
  ASSERT_EQ(rects.size(), 1u);
  EXPECT_NEAR(rects.front().left, 5, 1) << "The form is painted at half its size.";
}

// The text shown is the single code 201 in octal, which is 129. The letter n comes from the
// ActualText of the sequence around it.
TEST_F(MarkedContentEdits, ALetterMayBeNamedByItsSequenceAlone) {
  Open(
      TaggedPdf({{Marked("P", 0, "/Span <</ActualText (n)>> BDC BT /F 12 Tf 100 180 Td (\\201) Tj ET EMC\n"), {"P"}}}));
  EXPECT_EQ(GetTextObjectText(ListObjects(PDFPageGetObjectHolder(HostPage())).front().object), u"n");
}

}  // namespace
}  // namespace lumarch
