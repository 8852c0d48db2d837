// Edits of content items. After each one page, structure and tree must agree.
#include "engine/content/provider_proxy.h"
#include "platform/host/application/page.h"
#include "platform/text/paths.h"
#include "tests/engine/content/content_test.h"
#include "tests/platform/host/drawing/pictures.h"
#include "tests/random/random_content_edits.h"
#include "tests/support/mixed_pdf.h"
#include "tests/support/outlined_pdf.h"

namespace lumarch {
namespace {

class ContentEdits : public ContentTest {
 protected:
  // Draws the first page again at 400 by 400; the earlier picture must have been drawn at the same
  // size.
  double DifferenceTo(const QS_Bitmap& before) {
    return test::LargestDifference(before, test::DrawPage(document_->Pdf(), 0, 400, 400));
  }
};

// Texts that follow each other share a TextGroup, and a path between them ends it: "One" and "Two"
// stand together, "Three" begins a new group. A form's content hangs below the form.
TEST_F(ContentEdits, TreeShowsWhatThePagePaints) {
  Open(TaggedPdf({{Marked("P", 0, Text("One", 180) + Text("Two", 160) + "10 150 m 50 150 l S\n" + Text("Three", 140)) +
                       Marked("Figure", 1, "/Fm Do\n") + Text("Loose", 20),
                   {"P", "Figure"}}},
                 "/Span BMC " + Text("Inside", 100) + "EMC"));
  EXPECT_EQ(Tree(), R"(Page
  Group
  Container P 0
    TextGroup
      Text One
      Text Two
    Path
    TextGroup
      Text Three
  Container Figure 1
    Form
      Container Span
        TextGroup
          Text Inside
  TextGroup
    Text Loose
)");
  EXPECT_EQ(Find("Text Two")->GetTagType(), u"P");
  EXPECT_EQ(Find("Text Loose")->GetTagType(), u"");
  EXPECT_EQ(Find("Text Inside")->GetMCID(nullptr), -1) << "A form's content does not know what is around the form.";
  // Reading the items and asking for their tags must not mark the document as changed.
  EXPECT_FALSE(document_->IsChanged());
}

TEST_F(ContentEdits, PropertyBelongsToTheInnermostSequence) {
  Open(TaggedPdf({{Marked("Figure", 0, "/Fm Do\n"), {"Figure"}}}, "/Span BMC " + Text("Inside", 100) + "EMC"));
  // There is no language yet, so setting an empty one changes nothing and returns false.
  EXPECT_FALSE(Find("Text Inside")->SetProperty(kContentLanguage, u""));
  EXPECT_TRUE(Find("Text Inside")->SetProperty(kContentLanguage, u"de"));
  // The value goes to the nearest sequence around the text, the Span in the form, and not to the
  // Figure around the form.
  EXPECT_EQ(Find("Container Span")->GetProperty(kContentLanguage), u"de");
  EXPECT_EQ(Find("Container Figure 0")->GetProperty(kContentLanguage), u"");
  // The hexadecimal string <6465> spells "de": 64 is d and 65 is e.
  EXPECT_NE(Source().find("/Span<</Lang<6465>>>BDC"), std::string::npos) << Source();
  document_->Undo().Undo();
  EXPECT_EQ(Source().find("/Lang"), std::string::npos);
}

TEST_F(ContentEdits, PartOfAParagraphBecomesAnArtifact) {
  Open(TaggedPdf({{Marked("P", 0, Text("before", 180) + Text("number", 160) + Text("behind", 140)), {"P"}}}));
  const std::string before = Tree();
  // The chosen text lies in the middle, so its paragraph is split in three: the first part keeps
  // MCID 0, the artifact's part has none, and the rest gets the new MCID 1.
  ASSERT_TRUE(content_->MarkItemsAsArtifact({Find("Text number")}, kPaginationArtifact, kTopEdge, ""));
  const std::string after = Tree();
  EXPECT_EQ(after, R"(Page
  Group
  Container P 0
    TextGroup
      Text before
      Text 
  Container P
    Container Artifact
      TextGroup
        Text number
  Container P 1
    TextGroup
      Text behind
)");
  // Both numbered parts belong to the same P, and "number" is gone from the structure. The Text
  // item without words in the tree is the space that now follows "before", which keeps the two
  // words apart for a reader.
  EXPECT_EQ(StructText(), "Document\n  P (block)\n    \"before \"\n    \"behind\"\n");
  // The edge and the kind of artifact passed above end up as /Attached and /Type.
  EXPECT_NE(Source().find("/Artifact<</Attached[/Top]/Type/Pagination>>BDC"), std::string::npos) << Source();
  document_->Undo().Undo();
  EXPECT_EQ(Tree(), before);
  EXPECT_EQ(StructText(), "Document\n  P (block)\n    \"beforenumberbehind\"\n");
  // Redo has to give the same tree as the edit itself, down to the new MCID.
  document_->Undo().Redo();
  EXPECT_EQ(Tree(), after);
  ASSERT_TRUE(content_->UnwrapItems({Find("Text number")}));
  EXPECT_EQ(Tree().find("Artifact"), std::string::npos);
}

TEST_F(ContentEdits, EveryChosenArtifactIsRemoved) {
  Open(TaggedPdf({{"/Artifact BMC " + Text("Outer", 180) + "/Artifact BMC " + Text("Inner", 160) + "EMC EMC", {}}}));
  // "Inner" lies in two artifacts, one inside the other, and both go in one call. Without them the
  // two texts follow each other and share a group.
  ASSERT_TRUE(content_->UnwrapItems({Find("Text Outer"), Find("Text Inner")}));
  EXPECT_EQ(Tree(), "Page\n  Group\n  TextGroup\n    Text Outer\n    Text Inner\n");
}

TEST_F(ContentEdits, ArtifactIsRemovedAtOnce) {
  Open(TaggedPdf({{Marked("H1", 0, Text("Title", 180)), {"H1"}}}));
  ASSERT_TRUE(content_->MarkItemsAsArtifact({Find("Container H1 0")}, kPageArtifact, 0, ""));
  // When a whole container is chosen it is replaced: the artifact stands directly on the page,
  // with no H1 around it.
  EXPECT_TRUE(Tree().starts_with("Page\n  Group\n  Container Artifact\n")) << Tree();
  ASSERT_TRUE(content_->UnwrapItems({Find("Text Title")}));
  // Taking the artifact away does not bring the H1 back; the text is left without a container.
  EXPECT_EQ(Tree().find("Container"), std::string::npos) << Tree();
}

TEST_F(ContentEdits, LinesOfSeveralPagesBecomeArtifactsInOneStep) {
  const TaggedPage page = {Marked("P", 0, Text("text", 180) + Text("page", 20)), {"P"}};
  Open(TaggedPdf({page, page}));
  ASSERT_TRUE(content_->MarkItemsAsArtifact({Find("Text page", 0), Find("Text page", 1)}, kPageArtifact, 0, ""));
  EXPECT_EQ(StructText(), "Document\n  P (block)\n    \"text\"\n  P (block)\n    \"text\"\n");
  // A page that the user inserts in front leaves no undo step.
  document_->InsertBlankPages(0, 1);
  // The pages now stand one place further back. The undo must still find them, and not the pages
  // that have their old indices.
  document_->Undo().Undo();
  // Both pages began with the same content, so they must be alike again.
  EXPECT_EQ(Tree(1), Tree(2));
  EXPECT_EQ(Tree(2).find("Artifact"), std::string::npos);
  EXPECT_EQ(document_->Undo().CountUndo(), 0);
}

TEST_F(ContentEdits, DeletingLeavesNoEmptyStructure) {
  Open(TaggedPdf({{Marked("H1", 0, Text("Title", 180)) + Marked("P", 1, Text("words", 160) + "10 150 m 50 150 l S\n"),
                   {"H1", "P"}}}));
  const std::string before = Tree();
  // An item and what lies below it are the same content.
  content_->DeleteItems({Find("Text Title"), Find("Container H1 0")});
  // The H1 element goes with its last content.
  EXPECT_EQ(StructText(), "Document\n  P (block)\n    \"words\"\n");
  // The underline still belongs to the paragraph.
  content_->DeleteItems({Find("Text words")});
  EXPECT_EQ(Find("Path")->GetTagType(), u"P");
  content_->DeleteItems({Find("Path")});
  // The emptied sequence stays on the page without an MCID, since its element has been deleted.
  EXPECT_EQ(Tree(), "Page\n  Group\n  Container P\n    EmptyMark\n");
  EXPECT_EQ(StructText(), "Document\n");
  // Each of the three deletions is a step of its own.
  for (int i = 0; i < 3; ++i) document_->Undo().Undo();
  EXPECT_EQ(Tree(), before);
  EXPECT_EQ(StructText(), "Document\n  H1 (block)\n    \"Title\"\n  P (block)\n    \"words\"\n");
}

TEST_F(ContentEdits, MovedContentBelongsToItsNewPlace) {
  // MCID 7 has no structure element: the parent tree ends with the two types listed here.
  Open(TaggedPdf({{Marked("P", 0, Text("One", 180) + Text("Two", 160)) + Marked("H1", 1, Text("Three", 140)) +
                       Marked("Span", 7, "") + "10 10 m 50 10 l S\n",
                   {"P", "H1"}}}));
  // Kept to show below that the move leaves the object itself in place and makes no new one.
  const Item one = Find("Text One");
  EXPECT_FALSE(content_->CanMoveItems({Find("Path")}, one, true)) << "Only texts go among texts.";
  EXPECT_FALSE(content_->CanMoveItems({Find("Container P 0")}, Find("Container H1 1"), false));
  EXPECT_FALSE(content_->CanMoveItems({Find("Container P 0")}, one, true)) << "Nothing goes into itself.";
  // Two items go behind the target in the order given. The spaces added between them make pdfinfo
  // read "Three One Two" instead of one word.
  ASSERT_TRUE(content_->MoveItems({one, Find("Text Two")}, Find("Text Three"), false));
  EXPECT_EQ(Tree(), R"(Page
  Group
  Container P 0
    EmptyMark
  Container H1 1
    TextGroup
      Text Three
      Text 
      Text One
      Text 
      Text Two
  Container Span 7
    EmptyMark
  Path
)");
  EXPECT_EQ(one, Find("Text One")) << "An item that moves stays the same.";
  // The emptied P keeps its MCID through the empty mark, so its element stays and has an empty
  // text.
  EXPECT_EQ(StructText(), "Document\n  P (block)\n    \"\"\n  H1 (block)\n    \"Three One Two\"\n");
  ASSERT_TRUE(content_->MoveItems({Find("Path")}, Find("Container P 0"), true));
  // The path had no tag before; it takes that of the sequence it now lies in.
  EXPECT_EQ(Find("Path")->GetTagType(), u"P");
  ASSERT_TRUE(content_->MoveItems({Find("Path")}, Find("Container Span 7"), true));
  EXPECT_NE(Tree().find("Container Span\n    Path"), std::string::npos) << "Nobody reads that sequence.\n" << Tree();
}

TEST_F(ContentEdits, ContentTakesItsElementToAnotherPage) {
  Open(TaggedPdf({{Marked("P", 0, Text("Paragraph", 180)), {"P"}}, {Marked("H1", 0, Text("Title", 140)), {"H1"}}}));
  // MCID 0 is taken on the second page, so the paragraph arrives there as 1.
  ASSERT_TRUE(content_->MoveItems({Find("Container P 0", 0)}, Find("Container H1 0", 1), false));
  EXPECT_EQ(Tree(0), "Page\n  Group\n");
  EXPECT_EQ(Tree(1), R"(Page
  Group
  Container H1 0
    TextGroup
      Text Title
  Container P 1
    TextGroup
      Text Paragraph
)");
  // The order of the structure does not follow the page: P still comes before H1, although its
  // text now stands behind the title.
  EXPECT_EQ(StructText(), "Document\n  P (block)\n    \"Paragraph\"\n  H1 (block)\n    \"Title\"\n");
  document_->Undo().Undo();
  // The undo brings back the content together with its link to the P element.
  EXPECT_EQ(Find("Text Paragraph", 0)->GetTagType(), u"P");
  EXPECT_EQ(Tree(1).find("Paragraph"), std::string::npos);
}

// The form is painted at half its size. A text that moves in or out must have its matrix adapted,
// or it would shrink or grow.
TEST_F(ContentEdits, ContentLooksTheSameInsideAndOutsideOfAForm) {
  Open(TaggedPdf({{Text("Wanderer", 120) + "/Fm Do\n", {}}}, Text("Inside", 100)));
  const QS_Bitmap before = test::DrawPage(document_->Pdf(), 0, 400, 400);
  // With true the text goes into the form, ahead of what is there; with false, below, it goes
  // behind the form.
  ASSERT_TRUE(content_->MoveItems({Find("Text Wanderer")}, Find("Form"), true));
  EXPECT_EQ(Tree(), "Page\n  Group\n  Form\n    TextGroup\n      Text Wanderer\n      Text Inside\n");
  EXPECT_LT(DifferenceTo(before), 2);
  ASSERT_TRUE(content_->MoveItems({Find("Text Wanderer")}, Find("Form"), false));
  EXPECT_EQ(Tree(), "Page\n  Group\n  Form\n    TextGroup\n      Text Inside\n  TextGroup\n    Text Wanderer\n");
  EXPECT_LT(DifferenceTo(before), 2);
  for (int i = 0; i < 2; ++i) document_->Undo().Undo();
  // Read by another program, the text is back in front of the form, in the order of the content.
  EXPECT_EQ(Saved("pdftotext -raw", "-"), "Wanderer\nInside\n\f");
}

TEST_F(ContentEdits, FormChangesOnlyWhereItWasEdited) {
  const TaggedPage page = {Text("Page", 180) + "/Fm Do\n", {}};
  Open(TaggedPdf({page, page}, Text("Inside", 100)));
  // Both pages paint the same form object, so putting one into the other would make it contain
  // itself.
  EXPECT_FALSE(content_->CanMoveItems({Find("Form", 1)}, Find("Form", 0), false)) << "It would paint itself.";
  // The first page needs its own copy of the form. If the shared one were changed, the second page
  // would show "Page" twice.
  ASSERT_TRUE(content_->MoveItems({Find("Text Page")}, Find("Form"), true));
  EXPECT_EQ(Tree(0), "Page\n  Group\n  Form\n    TextGroup\n      Text Page\n      Text Inside\n");
  EXPECT_EQ(Saved("pdftotext -raw", "-"), "Page\nInside\n\fPage\nInside\n\f");
}

TEST_F(ContentEdits, PageIsReadWhenItsItemsAreWanted) {
  // Opened by hand, because the fixture's Open loads the items of all pages at once.
  document_ = editor_.Open(folder_.Write("pages.pdf", TaggedPdf({{Text("1", 100), {}}, {Text("2", 100), {}}})));
  content_ = GetContentMgr().GetDocContent(document_->Pdf(), true);
  content_->LoadPageItems(GetPage(1));
  EXPECT_FALSE(document_->Page(0)->IsParsed());
  // Described directly and not through Tree, which compares with a fresh reading and so expects a
  // page that has been loaded.
  EXPECT_EQ(test::Describe(*GetPage(0)), "Page\n  Group\n");
  EXPECT_EQ(Tree(1), "Page\n  Group\n  TextGroup\n    Text 2\n");
}

TEST_F(ContentEdits, PagesMoveInTheirOrder) {
  std::vector<TaggedPage> pages;
  for (int i = 0; i < 6; ++i) pages.push_back({Text(std::to_string(i), 100), {}});
  Open(TaggedPdf(pages));
  // The description reads "TextGroup", a line break, two blanks and "Text ": 10 + 2 + 5 = 17
  // characters, and then comes the digit.
  const auto order = [&] {
    std::string numbers;
    for (int i = 0; i < 6; ++i) numbers += test::Describe(*Find("TextGroup", i)).substr(17, 1);
    return numbers;
  };
  // Pages 1 and 2 leave 0, 3, 4, 5 and go behind page 4 in their order, which gives 034125.
  ASSERT_TRUE(content_->MoveItems({GetPage(1), GetPage(2)}, GetPage(4), false));
  EXPECT_EQ(order(), "034125");
  EXPECT_EQ(Tree(3), "Page\n  Group\n  TextGroup\n    Text 1\n");
  document_->Undo().Undo();
  EXPECT_EQ(order(), "012345");
  document_->Undo().Redo();
  EXPECT_EQ(order(), "034125");
}

TEST_F(ContentEdits, AnnotationThatTheProviderMovesIsTaggedOnItsNewPage) {
  Open(test::OutlinedPdf("P(One Form(@Widget) Two) | P(Three)"));
  const Item widget = Find("Annotation"), target = Find("Group", 1);
  EXPECT_FALSE(content_->CanMoveItems({widget}, target, false));
  EXPECT_FALSE(content_->MoveItems({widget}, target, true)) << "The plug-in's own provider moves none.";
  // A move that was refused must leave no undo step.
  EXPECT_EQ(document_->Undo().CountUndo(), 0);

  // Moves the annotation in the host and returns true; the element on the new page is then the
  // content tree's part of the work.
  struct Mover : IPDF_Provider {
    bool NotifyObjectsMoved(QPD_Document*, int pageIndex, QPD_Dictionary* annotation, int) override {
      document->MoveAnnotation(*document->Page(0)->Annotation(annotation), *document->Page(pageIndex));
      return true;
    }
    QN_Document* document = nullptr;
  };
  const auto mover = std::make_shared<Mover>();
  mover->document = document_;
  SetProvider(mover);
  EXPECT_TRUE(content_->MoveItems({widget}, target, true));
  EXPECT_FALSE(Find("Annotation", 0));
  EXPECT_EQ(Find("Annotation", 1)->GetTagType(), u"Form");
  // The old Form element stays behind empty, and the annotation gets a new one in the paragraph of
  // the second page.
  EXPECT_EQ(test::ToOutline(StructText()), "P(One Form() Two) P(Three Form(@))");
  // The provider outlives this test's document, which it points to, so it has to be taken out
  // again. The checks since it was set are not fatal and cannot skip this line.
  SetProvider(nullptr);
}

TEST_F(ContentEdits, NewContainerIsTheLastChild) {
  Open(TaggedPdf({{Marked("P", 0, Text("One", 180)) + Text("Two", 160), {"P"}}}));
  // The new container goes behind the existing children, is filled with an empty mark and has no
  // MCID.
  ASSERT_TRUE(content_->InsertContainer(Find("Container P 0"), "Span"));
  ASSERT_TRUE(content_->InsertContainer(GetPage(), "Sect"));
  // A text cannot hold a container.
  EXPECT_FALSE(content_->InsertContainer(Find("Text Two"), "Span"));
  EXPECT_EQ(Tree(), R"(Page
  Group
  Container P 0
    TextGroup
      Text One
    Container Span
      EmptyMark
  TextGroup
    Text Two
  Container Sect
    EmptyMark
)");
}

TEST_F(ContentEdits, SelectionBecomesADocument) {
  Open(TaggedPdf({{Text("First", 180), {}}, {"/Fm Do\n", {}}}, Text("Inside", 100)));
  const Item inside = Find("Text Inside", 1);
  // Taken while the source is still open, to be compared with the new file.
  const FloatRect box = inside->GetBBox();
  const std::string path = folder_.Path("selection.pdf");
  ASSERT_TRUE(content_->SaveItemsAsDocument({Find("Text First"), inside}, text::WindowsPath(path)));
  // Saving a selection leaves the source document unchanged.
  EXPECT_FALSE(document_->IsChanged());
  document_ = editor_.Open(path);
  content_ = GetContentMgr().GetDocContent(document_->Pdf(), true);
  content_->LoadPageItems(GetPage());
  // Items of two pages come together on one page, and the form around "Inside" is gone.
  EXPECT_EQ(Tree(), "Page\n  Group\n  TextGroup\n    Text First\n    Text Inside\n");
  // The text was painted at half size by the form, so its scale must have moved into the text
  // itself for the box to stay the same.
  EXPECT_NEAR(Find("Text Inside")->GetBBox().right, box.right, 0.01);
}

TEST_F(ContentEdits, AnyEditsCanBeTakenBack) {
  const std::string usual =
      TaggedPdf({{Marked("H1", 0, Text("Title", 180)) + Marked("P", 1, Text("One", 160) + Text("Two", 140)) +
                      "/Fm Do\n" + Marked("P", 2, Text("Three", 120) + "10 110 m 50 110 l S\n" + Text("Four", 90)),
                  {"H1", "P", "P"}},
                 {Marked("P", 0, Text("Five", 180)) + "/Artifact BMC " + Text("2", 20) + "EMC\n", {"P"}}},
                "/Span BMC " + Text("Inside", 100) + "EMC " + Text("Form", 50));
  // Odd seeds use the document above, even ones the mixed one. The seed stands in each message, so
  // a failing run can be repeated alone.
  for (unsigned seed = 1; seed <= 10; ++seed) {
    Open(seed % 2 ? usual : test::MixedPdf());
    test::RandomContentEdits edits(*document_, seed, false, 8);
    for (const std::string& problem : edits.Run(40)) ADD_FAILURE() << "seed " << seed << ": " << problem;
    document_->Close();
  }
}

}  // namespace
}  // namespace lumarch
