// Tagging page content: marks on the page and references in the structure belong together, also after undo.
#include <gtest/gtest.h>

#include <functional>

#include "engine/content/content_marks.h"
#include "engine/content/content_mgr.h"
#include "engine/content/marked_content.h"
#include "engine/content/object_container.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_page.h"
#include "tests/support/editor.h"
#include "tests/support/tagged_file.h"

namespace lumarch {
namespace {

using Node = ITagTree::Node;

class Tagging : public ::testing::Test {
 protected:
  void Open(const std::string& pdf) { document_ = editor_.Open(folder_.Write("page.pdf", pdf)); }
  /// A page with this content and no structure. /F1 is a font.
  void OpenPage(const std::string& content) {
    Open(test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Kids [3 0 R] /Count 1 >>",
                    "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 300 300] /Contents 4 0 R /Resources << /Font << /F1 5 "
                    "0 R >> /Properties << /Layer 6 0 R >> >> >>",
                    test::Stream(content), "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>",
                    "<< /Type /OCG /Name (Layer) >>"}));
  }
  /// A line of text with the blank that parts it from the next one; `y` from 0 to 9.
  static std::string Text(const std::string& text, int y) {
    return "BT /F1 12 Tf 20 " + std::to_string(280 - 30 * y) + " Td (" + text + " ) Tj ET\n";
  }

  CTagTree& Tree() { return *FindOrCreateTagTree(document_->Pdf()); }
  Node NewElement(const std::u16string& type) {
    return Tree().CreateNode({{Tree().GetRoot(), Tree().GetRoot()->GetLastChild(), nullptr}, u"", type});
  }
  QPD_Page* Page(int index = 0) { return document_->Page(index)->Content(); }
  PageObjectLocation Object(int index, int page = 0) {
    QPD_PageObjectHolder* list = PDFPageGetObjectHolder(Page(page));
    return {Page(page), list, ListObjects(list).at(index).position};
  }
  Node Tag(const std::vector<int>& objects, const Node& element) {
    std::vector<PageObjectLocation> locations;
    for (const int index : objects) locations.push_back(Object(index));
    return Tree().TagPageContent(locations, element, element->GetLastChild());
  }

  /// "P0(One Two) path": what the page paints, and the sequences around it. Blanks are left out.
  std::string Marks(int page = 0) { return Marks(PDFPageGetObjectHolder(Page(page))); }
  static std::string Marks(QPD_PageObjectHolder* list) {
    std::string marks;
    MarkItems open;
    for (const ListedObject& listed : ListObjects(list)) {
      const std::u16string text = GetTextObjectText(listed.object);
      if (PageObjectGetType(listed.object) == kPageObjectText && text.empty()) continue;
      const MarkItems items = GetMarkItems(listed.object);
      size_t same = 0;
      while (same < open.size() && same < items.size() && open[same] == items[same]) ++same;
      marks.append(open.size() - same, ')');
      if (!marks.empty()) marks += ' ';
      for (size_t i = same; i < items.size(); ++i)
        marks += items[i].GetTag() + (items[i].GetMCID() < 0 ? "" : std::to_string(items[i].GetMCID())) + '(';
      QPD_PageObjectHolder* inside = GetFormObjects(listed.object);
      marks += inside ? "form[" + Marks(inside) + "]" : text.empty() ? "path" : std::string(text.begin(), text.end());
      open = items;
    }
    return marks + std::string(open.size(), ')');
  }
  std::string Outline() { return test::Outline(document_->Pdf()) + test::LostWaysBack(document_->Pdf()); }

  test::TemporaryFolder folder_;
  test::Editor editor_;
  QN_Document* document_ = nullptr;
};

TEST_F(Tagging, MakesAnUntaggedFileReadable) {
  OpenPage(Text("One", 0) + Text("Two", 1));
  const Node paragraph = NewElement(u"P");
  EXPECT_TRUE(Tag({0}, paragraph));
  EXPECT_EQ(Marks(), "P0(One) Two");
  EXPECT_EQ(Outline(), "P(0)");
  EXPECT_FALSE(Tag({0}, paragraph)) << "it is tagged so already";

  const std::string saved = folder_.Path("saved.pdf");
  ASSERT_TRUE(document_->SaveAs(saved));
  int status = 0;
  EXPECT_NE(test::Output("pdfinfo -struct-text " + saved).find("\"One \""), std::string::npos);
  EXPECT_EQ(test::Output("qpdf --check " + saved, &status), test::Output("qpdf --check " + saved));
  EXPECT_EQ(status, 0);

  document_->Undo().Undo();
  EXPECT_EQ(Marks(), "One Two");
  EXPECT_EQ(Outline(), "P");
  document_->Undo().Undo();
  EXPECT_EQ(Outline(), "");
}

TEST_F(Tagging, MakesNeighboursOnePiece) {
  OpenPage(Text("One", 0) + Text("Two", 1) + Text("Three", 2) + Text("Four", 3));
  const Node cell = NewElement(u"TD");
  const Node section = NewElement(u"Sect");
  for (int i = 0; i < 3; ++i) Tag({i}, Tree().CreateNode({{section, section->GetLastChild(), nullptr}, u"", u"Span"}));
  const std::string before = Outline();
  EXPECT_EQ(before, "TD Sect(Span(0) Span(1) Span(2))");
  EXPECT_EQ(Marks(), "Span0(One) Span1(Two) Span2(Three) Four");

  Tag({0, 1, 2}, NewElement(u"P"));
  EXPECT_EQ(Marks(), "Span0(One Two Three) Four") << "the first one's sequence serves on";
  EXPECT_EQ(Outline(), "TD P(0)") << "what was empty before is not this edit's business";
  document_->Undo().Undo();
  EXPECT_EQ(Marks(), "Span0(One) Span1(Two) Span2(Three) Four");
  EXPECT_EQ(Outline(), before + " P");
  document_->Undo().Redo();
  EXPECT_EQ(Marks(), "Span0(One Two Three) Four");
  EXPECT_EQ(Outline(), "TD P(0)");
}

TEST_F(Tagging, MovesTogetherWhatDoesNotLookDifferentThen) {
  const std::string box = "1 0 0 rg 10 200 100 40 re f\n";  // over the third line
  const struct {
    std::string between;
    std::vector<int> read;
    std::string marks;
  } cases[] = {{"", {0, 2}, "P0(One) P1(Three) Two"},
               {"", {2, 0}, "P0(Three) P1(One) Two"},
               {box, {0, 3}, "P0(One) Two path P1(Three)"},
               {box, {3, 0}, "P1(One) Two path P0(Three)"}};
  for (const auto& [between, read, marks] : cases) {
    OpenPage(Text("One", 0) + Text("Two", 1) + between + Text("Three", 2));
    const Node paragraph = NewElement(u"P");
    Tag(read, paragraph);
    EXPECT_EQ(Marks(), marks);
    EXPECT_EQ(Outline(), "P(0 1)");
    document_->Undo().Undo();
    EXPECT_EQ(Marks(), between.empty() ? "One Two Three" : "One Two path Three");
    document_->Close();
  }
}

TEST_F(Tagging, CutsSequencesCleanly) {
  OpenPage(Text("One", 0) + Text("Two", 1) + Text("Three", 2) + Text("Four", 3));
  Tag({0, 1, 2, 3}, NewElement(u"P"));
  Tag({1}, NewElement(u"H1"));
  EXPECT_EQ(Marks(), "P0(One) H11(Two) P2(Three Four)");
  EXPECT_EQ(Outline(), "P(0 2) H1(1)");
  document_->Undo().Undo();
  EXPECT_EQ(Marks(), "P0(One Two Three Four)");
  EXPECT_EQ(Outline(), "P(0) H1");
}

TEST_F(Tagging, KeepsWhatElseIsSaidOfTheContent) {
  OpenPage("/OC /Layer BDC\n" + Text("One", 0) + "EMC\n/Span << /Lang (de) /MCID 7 >> BDC\n" + Text("Two", 1) +
           "EMC\n/Artifact << /Type /Layout >> BDC\n" + Text("Three", 2) + "EMC\n");
  Tag({0, 1, 2}, NewElement(u"P"));
  EXPECT_EQ(Marks(), "OC(P8(One)) P9(Span(Two) Three)") << "a layer is a piece of its own";
  EXPECT_EQ(GetMarkItems(GetObjectAtLocation(Object(1))).back().GetMCID(), -1);
}

TEST_F(Tagging, PartsNoSequenceAtWhatIsAroundIt) {
  OpenPage("/Span BMC /P << /MCID 4 >> BDC\n" + Text("One", 0) + "EMC EMC\n" + Text("Two", 1));
  const Node paragraph = NewElement(u"P");
  Tree().CreateMarkedContentNode({paragraph, nullptr, PDFPageGetDict(Page())}, PDFPageGetObjectHolder(Page()), 4);
  Tag({0, 1}, NewElement(u"H1"));
  EXPECT_EQ(Marks(), "H15(One Two)");
  EXPECT_EQ(Outline(), "H1(5)");
  document_->Undo().Undo();
  EXPECT_EQ(Marks(), "Span(P4(One)) Two");
  EXPECT_EQ(Outline(), "P(4) H1");
}

TEST_F(Tagging, ReachesIntoFormsAndTakesThemAsAWhole) {
  Open(test::TaggedFile(test::UsualStructure()));
  const Node heading = Tree().GetRoot()->GetChild(0)->GetChild(0);
  QPD_PageObjectHolder* inside = GetFormObjects(GetObjectAtLocation(Object(2)));
  Tree().TagPageContent({{Page(), inside, ListObjects(inside)[0].position}}, heading, nullptr);
  EXPECT_EQ(Outline(), "Document(H1(form:0 0) P(1 Link) Sect(P(0@2) P(1@2)))") << "the reference moves";

  Tag({2}, heading);
  EXPECT_EQ(Outline(), "Document(H1(0 2) P(1 Link) Sect(P(0@2) P(1@2)))");
  EXPECT_EQ(Marks(), "P0(One) P1(Two) H12(form[Inside])");
  document_->Undo().Undo();
  document_->Undo().Undo();
  EXPECT_EQ(Outline(), "Document(H1(0) P(1 form:0 Link) Sect(P(0@2) P(1@2)))");
  EXPECT_EQ(Marks(), "P0(One) P1(Two) form[P0(Inside)]");
}

TEST_F(Tagging, TypeChangeReachesThePages) {
  Open(test::TaggedFile(test::UsualStructure()));
  const Node document = Tree().GetRoot()->GetChild(0);
  const Node paragraph = document->GetChild(1);
  Tree().MergeNodesInto(document->GetChild(2), paragraph, nullptr);
  EXPECT_TRUE(paragraph->SetType(u"H2"));
  EXPECT_FALSE(paragraph->SetType(u"H2"));
  EXPECT_EQ(Marks(), "P0(One) H21(Two) form[H20(Inside)]");
  EXPECT_EQ(Marks(1), "H20(Three) H21(Four)");
  document_->Undo().Undo();
  EXPECT_EQ(paragraph->GetType(), u"P");
  EXPECT_EQ(Marks(), "P0(One) P1(Two) form[P0(Inside)]");
  EXPECT_EQ(Marks(1), "P0(Three) P1(Four)");
}

TEST_F(Tagging, BringsContentItemsInTheirOrder) {
  Open(test::TaggedFile(test::UsualStructure()));
  const Node document = Tree().GetRoot()->GetChild(0);
  std::vector<std::shared_ptr<IPDFTreeNode>> items;
  // The section, then what the first page shows.
  items.push_back(document->GetChild(2));
  const std::function<void(const std::shared_ptr<IPDF_ContentItem>&)> collect = [&](const auto& item) {
    if (item->GetPageObject() || item->GetAnnotDict())
      items.insert(items.begin() + 1, item);  // they come the last one first
    for (int i = 0; !item->GetPageObject() && item->GetChild(i); ++i) collect(item->GetChild(i));
  };
  for (const auto& item : document->GetChild(1)->GetContentItems()) collect(item);
  const ITagTree::Nodes found = Tree().GetNodesOfContentItems(items);
  EXPECT_EQ(found.size(), 5u);

  const ITagTree::Nodes tagged =
      Tree().TagContentItems(items, document->GetChild(0), document->GetChild(0)->GetChild(0));
  EXPECT_EQ(tagged, found);
  EXPECT_EQ(Outline(), "Document(H1(0 0@2 1@2 1 form:0 Link) P)");
  document_->Undo().Undo();
  EXPECT_EQ(Outline(), "Document(H1(0) P(1 form:0 Link) Sect(P(0@2) P(1@2)))");
}

TEST_F(Tagging, PassesOverTheItemOfAnEmptySequence) {
  OpenPage("/Link << /MCID 0 >> BDC EMC\n" + Text("One", 0));
  const Node link = NewElement(u"Link");
  const Node reference =
      Tree().CreateMarkedContentNode({link, nullptr, PDFPageGetDict(Page())}, PDFPageGetObjectHolder(Page()), 0);
  auto item = reference->GetContentItems().at(0);
  while (item->GetChild(0)) item = item->GetChild(0);
  ASSERT_EQ(item->GetType(), kContentMarkedObject);
  EXPECT_TRUE(Tree().TagContentItems({item}, NewElement(u"P"), nullptr).empty());
  EXPECT_EQ(Outline(), "Link(0) P");
}

TEST_F(Tagging, ArtifactsLeaveTheStructure) {
  Open(test::TaggedFile(test::UsualStructure()));
  const Node paragraph = Tree().GetRoot()->GetChild(0)->GetChild(1);
  Tree().RemoveContentMarks({paragraph->GetChild(0), paragraph->GetChild(2)}, kLayoutArtifact, 0);
  EXPECT_EQ(Marks(), "P0(One) Artifact(Two) form[P0(Inside)]");
  EXPECT_EQ(Outline(), "Document(H1(0) P(form:0) Sect(P(0@2) P(1@2)))");
  document_->Undo().Undo();
  EXPECT_EQ(Marks(), "P0(One) P1(Two) form[P0(Inside)]");
  EXPECT_EQ(Outline(), "Document(H1(0) P(1 form:0 Link) Sect(P(0@2) P(1@2)))");
  const Node figure = Tree().GetRoot()->GetChild(0)->GetChild(0);
  figure->SetType(u"Figure");
  Tree().RemoveContentMarks({figure->GetChild(0)}, kLayoutArtifact, 0);
  EXPECT_EQ(Outline(), "Document(P(1 form:0 Link) Sect(P(0@2) P(1@2)))") << "An empty figure would still be read.";
}

}  // namespace
}  // namespace lumarch
