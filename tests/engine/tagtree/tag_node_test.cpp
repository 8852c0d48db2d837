// What nodes of the structure tree say: their texts, their content, the files that belong to them.
#include <gtest/gtest.h>

#include "engine/tagtree/tag_af_mgr.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/geometry.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/pdf_stream.h"
#include "tests/support/editor.h"
#include "tests/support/tagged_file.h"

namespace lumarch {
namespace {

using Node = ITagTree::Node;

class TagNode : public ::testing::Test {
 protected:
  void Open(const std::string& pdf) { document_ = editor_.Open(folder_.Write("tagged.pdf", pdf)); }
  CTagTree& Tree() { return *FindTagTree(document_->Pdf()); }
  /// By the indexes that lead there.
  Node At(const std::vector<int>& path) {
    Node node = Tree().GetRoot();
    for (const int index : path) node = node->GetChild(index);
    return node;
  }

  test::TemporaryFolder folder_;
  test::Editor editor_;
  QN_Document* document_ = nullptr;
};

TEST_F(TagNode, ShowsInALineWhatItStandsFor) {
  const std::string words =
      "BT /F1 9 Tf 9 9 Td (Seventeen letters) Tj T* (and a few more of) Tj T* (them, to be cut off) Tj ";
  const std::string content =
      "/Figure << /MCID 0 >> BDC q 100 0 0 50 0 0 cm /Im Do Q EMC /P << /MCID 1 >> BDC 0 0 9 9 re f EMC "
      "/P << /MCID 2 >> BDC " +
      words + "(unseen) Tj ET EMC";
  Open(test::Pdf(
      {"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 7 0 R >>", "<< /Type /Pages /Kids [3 0 R] /Count 1 >>",
       "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 200 200] /Contents 4 0 R /StructParents 0 /Annots [10 0 R 11 0 R "
       "13 0 "
       "R] /Resources << /Font << /F1 6 0 R >> /XObject << /Im 5 0 R >> >> >>",
       test::Stream(content),
       test::Stream("0",
                    "/Type /XObject /Subtype /Image /Width 1 /Height 1 /BitsPerComponent 8 /ColorSpace /DeviceGray"),
       "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>",
       "<< /Type /StructTreeRoot /K [8 0 R 9 0 R] /RoleMap << /Bild /Figure >> >>",
       "<< /S /Bild /P 7 0 R /T (Logo) /Pg 3 0 R /K [0 1 2 << /Obj 5 0 R >> << /Obj 6 0 R >> << /Obj 2 0 R >>] >>",
       "<< /S /P /P 7 0 R /Pg 3 0 R /K [<< /Type /OBJR /Obj 10 0 R >> << /Type /OBJR /Obj 11 0 R >> << /Type /OBJR "
       "/Obj "
       "13 0 R >>] >>",
       "<< /Type /Annot /Subtype /Link /Rect [0 0 9 9] >>",
       "<< /Type /Annot /Subtype /Widget /Rect [9 9 20 20] /T (name) /Parent 12 0 R >>",
       "<< /T (address\\000) /Kids [11 0 R] >>", "<< /Type /Annot /Rect [0 0 1 1] >>"}));
  const struct {
    std::vector<int> path;
    std::u16string text;
  } cases[] = {{{}, u""},
               {{0}, u"<Bild> Logo"},
               {{0, 0}, u"Image (5): w:1 h:1 "},
               {{0, 1}, u"Path"},
               {{0, 2}, u"Seventeen lettersand a few more ofthem, to be cut off..."},
               {{0, 3}, u"Image (0): w:1 h:1"},
               {{0, 4}, u"Type1 - OBJR"},
               {{0, 5}, u"Invalid - OBJR"},
               {{1}, u"<P> "},
               {{1, 0}, u"Link - OBJR"},
               {{1, 1}, u"addressname - OBJR"},
               {{1, 2}, u"Invalid Annot - OBJR"}};
  for (const auto& [path, text] : cases) EXPECT_EQ(At(path)->GetDisplayText(), text);
  EXPECT_EQ(At({0})->GetDisplayTextRoleMapped(), u"<Figure> Logo");
}

TEST_F(TagNode, KnowsWhereItsContentIsAndWhatItSays) {
  Open(test::TaggedFile(test::UsualStructure()));
  const Node paragraph = At({0, 1});
  EXPECT_EQ(At({0})->GetPageIndex(), -1) << "it spans two pages";
  EXPECT_EQ(At({0, 2})->GetPageIndex(), 1);
  EXPECT_EQ(At({0, 2})->GetEffectivePageIndex(), 0) << "of the link before it";
  EXPECT_EQ(paragraph->GetEffectivePageIndex(), 0);

  const auto rects = At({0})->GetPageIndexes();
  ASSERT_EQ(rects.size(), 2u);
  EXPECT_EQ(rects.at(0).size(), 4u);
  EXPECT_EQ(rects.at(1).size(), 2u);

  const Node text = paragraph->GetChild(1);
  EXPECT_EQ(text->GetContentText(0, -1), u"Inside");
  EXPECT_EQ(text->GetContentText(2, 3), u"sid");
  EXPECT_EQ(text->GetContentTextFromTextPage(2, -1), u"side");
  EXPECT_FALSE(text->GetContentTextFromTextPage(6, -1));
  EXPECT_FALSE(paragraph->GetContentText(0, -1));
  const FloatRect all = *text->GetContentBBox(0, 100);
  const FloatRect first = *text->GetContentBBox(0, 1);
  EXPECT_EQ(all.left, first.left);
  EXPECT_GT(all.right, first.right);
  EXPECT_TRUE(FloatRectContains(rects.at(0)[2], all));
  EXPECT_TRUE(FloatRectIsEmpty(*text->GetContentBBox(6, 1)));
}

TEST_F(TagNode, FindsTheFilesThatBelongToIt) {
  Open(test::TaggedFile(test::UsualStructure()));
  const Node paragraph = At({0, 1});
  EXPECT_TRUE(paragraph->GetAssociatedFiles().empty());
  const std::shared_ptr<ITagAFMgr> files = paragraph->CreateAFMgr();
  const auto add = [&](const std::u16string& name, const std::u16string& relationship) {
    const auto file = std::make_shared<TagAFObject>();
    file->fileName = file->unicodeFileName = name;
    file->relationship = relationship;
    file->mediaType = u"application/mathml+xml";
    file->description = u"About " + name;
    EXPECT_TRUE(files->Add(file));
    EXPECT_FALSE(files->Add(file)) << "it has its file specification";
    return file;
  };
  add(u"source.txt", u"Source");
  EXPECT_EQ(paragraph->GetAssociatedFiles(), (std::vector<std::u16string>{u"", u""}));
  const auto formula = add(u"Фо́рмула.xml", u"Supplement");
  EXPECT_TRUE(files->EmbedFile(formula, PDFStreamNew("<math/>", 7, [] {
                                 QPD_Dictionary* dictionary = PDFDictionaryNew();
                                 PDFDictionarySetName(dictionary, "Subtype", "application/mathml+xml");
                                 return dictionary;
                               }())));
  EXPECT_EQ(paragraph->GetAssociatedFiles(), (std::vector<std::u16string>{u"About Фо́рмула.xml", u"<math/>"}));

  formula->description.clear();
  EXPECT_TRUE(files->UpdateAt(1));
  files->Reload();
  ASSERT_EQ(files->GetCount(), 2);
  EXPECT_EQ(files->GetAt(1)->unicodeFileName, u"Фо́рмула.xml");
  EXPECT_EQ(files->GetAt(1)->description, u"");

  // Another element has the same file; it keeps it.
  PDFDictionarySetAt(At({0, 0})->GetNodeDict(), "AF", AsObject(files->GetAt(1)->fileSpec), document_->Pdf());
  EXPECT_TRUE(files->RemoveAt(0));
  EXPECT_TRUE(files->RemoveAt(0));
  EXPECT_FALSE(files->RemoveAt(0));
  EXPECT_FALSE(PDFDictionaryKeyExist(paragraph->GetNodeDict(), "AF"));
  EXPECT_EQ(At({0, 0})->GetAssociatedFiles().at(1), u"<math/>");

  const std::shared_ptr<ITagAFMgr> others = At({0, 0})->CreateAFMgr();
  EXPECT_TRUE(others->RemoveEmbeddedFile(others->GetAt(0)));
  EXPECT_FALSE(others->GetEmbeddedFile(others->GetAt(0)));
}

TEST_F(TagNode, FormulaInMathMLElementsNeedsNoFile) {
  std::vector<std::string> structure = test::UsualStructure();
  structure[2] = "<< /S /Formula /AF << /AFRelationship /Supplement /Desc (Sum) >> /K << /S /math /NS 18 0 R >> >>";
  structure.push_back("<< /NS (http://www.w3.org/1998/Math/MathML) >>");
  Open(test::TaggedFile(structure));
  EXPECT_TRUE(At({0, 0})->GetAssociatedFiles().empty());
  Tree().DeleteNodes({At({0, 0, 0})});
  EXPECT_EQ(At({0, 0})->GetAssociatedFiles().at(0), u"Sum");
}

TEST_F(TagNode, WithoutContentTakesThePageOfAnObjectNearBy) {
  std::vector<std::string> structure = test::UsualStructure();
  structure[1] =
      "<< /S /Document /K [<< /S /P >> << /S /P >> << /S /Link /Pg 4 0 R /K << /Obj 8 0 R >> >> 12 0 R "
      "<< /S /P >>] >>";
  Open(test::TaggedFile(structure));
  // The first has nothing before it and looks no further; the last follows marked content.
  int index = 0;
  for (const int page : {-1, 1, 1, 1, -2}) EXPECT_EQ(At({0, index++})->GetEffectivePageIndex(), page) << index;
}

TEST_F(TagNode, IsFoundForContentInAnAppearance) {
  std::vector<std::string> structure = test::UsualStructure();
  structure.push_back("<< /Subtype /Widget /AP << /N << /On 7 0 R >> >> >>");
  Open(test::TaggedFile(structure));
  QPD_Page* page = document_->Page(0)->Content();
  const auto find = [&](int mcid) {
    QPD_Dictionary* widget = document_->Pdf()->Object(18)->Dictionary();
    return Tree().FindStreamMarkedContentRaw(PDFPageGetDict(page), PDFPageGetObjectHolder(page), widget, mcid);
  };
  EXPECT_EQ(find(0), At({0, 1, 1}));
  EXPECT_FALSE(find(1)) << "that is the page's";
}

TEST_F(TagNode, ListsItsFilesHoweverTheyAreNested) {
  const struct {
    std::string entry;
    std::u16string names;
  } cases[] = {{"<< /F (a) >>", u"a"}, {"[[<< /F (a) >> 7] << /F (b) >>]", u"ab"}, {"(a)", u""}, {"18 0 R", u"c"}};
  for (const auto& [entry, names] : cases) {
    std::vector<std::string> structure = test::UsualStructure();
    structure[1].insert(2, "/AF " + entry);
    structure.push_back("[18 0 R 18 0 R << /F (c) >> 18 0 R]");
    Open(test::TaggedFile(structure));
    EXPECT_TRUE(
        At({0})->CreateAFMgr()->Add(std::make_shared<TagAFObject>(TagAFObject{u"", u"", u"z", u"", u"", u"", u""})));
    const std::shared_ptr<ITagAFMgr> files = At({0})->CreateAFMgr();
    std::u16string listed;
    for (int i = 0; i < files->GetCount(); ++i) listed += files->GetAt(i)->fileName;
    EXPECT_EQ(listed, names + u"z") << entry;
    document_->Close();
  }
}

TEST_F(TagNode, NewStructureFollowsTheContentOfThePage) {
  Open(test::TaggedFile(test::UsualStructure()));
  QPD_Page* page = document_->Page(1)->Content();  // "Three" at 72, 700 and "Four" at 72, 650
  const struct {
    FloatRect rect;
    std::vector<int> parent;
    int index;
  } cases[] = {{{10, 700, 20, 710}, {0, 2}, -1},   // in front of "Three"
               {{200, 700, 210, 710}, {0, 2}, 0},  // behind it, on its line
               {{72, 600, 82, 610}, {0, 2}, 1}};   // below all
  for (const auto& [rect, parent, index] : cases) {
    const TagNodeInsertPos place = Tree().FindInsertPosNearRect(page, rect);
    EXPECT_EQ(place.parent, At(parent));
    EXPECT_EQ(place.anchor ? place.anchor->GetIndex() : -1, index);
  }
  const TagNodeInsertPos before = Tree().FindInsertPosBeforeObject(page, nullptr, PDFPageGetLastObjectPosition(page));
  EXPECT_EQ(before.anchor, At({0, 2, 0}));
  const TagNodeInsertPos first = Tree().FindInsertPosBeforeObject(page, nullptr, PDFPageGetFirstObjectPosition(page));
  EXPECT_EQ(first.parent, Tree().GetRoot());
  EXPECT_EQ(first.anchor, At({0}));
}

TEST_F(TagNode, AnnotationGetsAnElementOfItsOwn) {
  Open(test::TaggedFile(test::UsualStructure()));
  QPD_Page* page = document_->Page(0)->Content();
  QPD_Dictionary* link = document_->Pdf()->Object(8)->Dictionary();
  EXPECT_TRUE(Tree().SetAnnotationTagType(page, link, u"Link"));
  EXPECT_EQ(test::Outline(document_->Pdf()), "Document(H1(0) P(1 form:0) Link(Link) Sect(P(0@2) P(1@2)))");
  EXPECT_TRUE(Tree().SetAnnotationTagType(page, link, u"Annot"));
  EXPECT_EQ(test::Outline(document_->Pdf()), "Document(H1(0) P(1 form:0) Annot(Link) Sect(P(0@2) P(1@2)))");

  Tree().DeleteNodes({At({0, 2})});
  EXPECT_TRUE(Tree().SetAnnotationTagType(page, link, u"Link"));
  EXPECT_EQ(test::Outline(document_->Pdf()), "Document(H1(0) P(1 Link(Link) form:0) Sect(P(0@2) P(1@2)))")
      << "beside the text that it lies on";
  document_->Undo().Undo();
  EXPECT_TRUE(Tree().SetAnnotationTagType(page, link, u"H2"));
  EXPECT_EQ(test::Outline(document_->Pdf()), "Document(H1(0) P(1 form:0) H2(Link) Sect(P(0@2) P(1@2)))")
      << "in no other block";
  while (document_->Undo().Undo()) {
  }
  EXPECT_EQ(test::Outline(document_->Pdf()), "Document(H1(0) P(1 form:0 Link) Sect(P(0@2) P(1@2)))");
}

}  // namespace
}  // namespace lumarch
