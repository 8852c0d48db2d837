// The structure tree as the engine sees it: one node object for each host node, loaded as it is reached.
#include <gtest/gtest.h>

#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/document.h"
#include "platform/interface/struct_node.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"

namespace lumarch {
namespace {

constexpr int kLongList = 100000;

/// Objects 1 to 4, then the elements: a document whose only element "Sect" holds the given kids.
std::string TaggedPdf(const std::string& kids, const std::vector<std::string>& elements = {}) {
  std::vector<std::string> objects{
      "<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 4 0 R /MarkInfo << /Marked true >> >>",
      "<< /Type /Pages /Kids [3 0 R] /Count 1 >>",
      "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 200 200] >>",
      "<< /Type /StructTreeRoot /K [5 0 R 6 0 R] >>",
      "<< /S /Sect /P 4 0 R /Pg 3 0 R /K [" + kids + "] >>",
      "<< /S /P /P 4 0 R /Pg 3 0 R /K 0 >>"};
  objects.insert(objects.end(), elements.begin(), elements.end());
  return test::Pdf(objects);
}

class TagTree : public ::testing::Test {
 protected:
  QPD_Document* Open(const std::string& pdf) { return editor_.Open(folder_.Write("tagged.pdf", pdf))->Pdf(); }

  std::shared_ptr<CTagTree> Tree(QPD_Document* document) { return FindTagTree(document); }

  test::TemporaryFolder folder_;
  test::Editor editor_;
};

std::shared_ptr<ITagTreeNode> AsTagNode(const std::shared_ptr<IPDFTreeNode>& node) {
  return std::static_pointer_cast<ITagTreeNode>(node);
}

TEST_F(TagTree, WalksEveryKindOfNodeOnce) {
  QPD_Document* document = Open(TaggedPdf("7 0 R 3 << /Type /OBJR /Obj 8 0 R >>",
                                          {"<< /S /H1 /P 5 0 R >>", "<< /Type /Annot /Subtype /Link >>"}));
  const auto tree = Tree(document);
  const auto root = tree->GetRoot();
  EXPECT_TRUE(root->IsRoot());
  EXPECT_EQ(root->GetKind(), -1);
  EXPECT_EQ(root->GetChildCount(), 2u);
  EXPECT_FALSE(root->GetParent() || root->GetNextSibling() || root->GetPrevSibling() || root->GetHostNode());

  const auto section = AsTagNode(root->GetFirstChild());
  EXPECT_EQ(section, root->GetFirstChild());
  const auto heading = AsTagNode(section->GetFirstChild());
  const auto text = AsTagNode(heading->GetNextSibling());
  const auto link = section->GetLastChild();
  EXPECT_EQ(heading->GetKind(), kStructElement);
  EXPECT_EQ(text->GetKind(), kStructMarkedContent);
  EXPECT_EQ(link->GetKind(), kStructObjectReference);
  EXPECT_EQ(text->GetChildCount(), 0u);
  EXPECT_FALSE(text->GetFirstChild() || link->GetNextSibling() || heading->GetPrevSibling());
  EXPECT_EQ(link->GetPrevSibling(), text);
  EXPECT_EQ(link->GetParent(), section);
  EXPECT_EQ(link->GetIndex(), 2);
  EXPECT_EQ(section->GetChild(2), link);
  EXPECT_FALSE(section->GetChild(3) || section->GetChild(-1));

  EXPECT_EQ(tree->GetNodeByHandle(link->GetHostNode()), link);
  EXPECT_EQ(tree->FindNodeInSubtree(text->GetHostNode(), section), text);
  EXPECT_FALSE(tree->FindNodeInSubtree(text->GetHostNode(), heading));
}

TEST_F(TagTree, LivesUntilItIsReleased) {
  QPD_Document* document = Open(TaggedPdf("0 1"));
  ITagTreeManager& manager = GetTagTreeManager();
  const auto tree = manager.GetTagTree(document, false, true);
  EXPECT_EQ(tree, manager.GetTagTree(document, false, true));
  const auto root = tree->GetRoot();

  DocumentFromPDFDocument(document)->restrictionState = 1;
  EXPECT_FALSE(manager.GetTagTree(document, false, true));
  DocumentFromPDFDocument(document)->restrictionState = 0;

  manager.ReleaseTagTree(document);
  EXPECT_FALSE(root->IsRoot()) << "although somebody still holds the tree";
  EXPECT_NE(tree, manager.GetTagTree(document, false, true));
}

TEST_F(TagTree, LeftBehindRootIsNoRoot) {
  QPD_Document* document = Open(TaggedPdf("0 1"));
  const auto root = Tree(document)->GetRoot();
  const auto element = AsTagNode(root->GetFirstChild());
  GetTagTreeManager().ReleaseTagTree(document);
  EXPECT_FALSE(root->IsRoot());
  EXPECT_FALSE(element->IsRoot());
  EXPECT_EQ(root->GetChildCount(), 0u);
  // Its elements are in the document still.
  EXPECT_EQ(element->GetChildCount(), 2u);
}

TEST_F(TagTree, IsMadeOnlyOnRequest) {
  QPD_Document* document =
      Open(test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Kids [] /Count 0 >>"}));
  EXPECT_FALSE(GetExistingTagTree(document));
  const auto tree = GetOrCreateTagTree(document);
  ASSERT_TRUE(tree);
  EXPECT_FALSE(tree->GetRoot()->GetFirstChild());
}

TEST_F(TagTree, NeighboursAreFoundInTheSameTimeHoweverManyThereAre) {
  std::string kids;
  for (int mcid = 1; mcid <= kLongList; ++mcid) kids += std::to_string(mcid) + " ";
  const auto tree = Tree(Open(TaggedPdf(kids)));
  QPD_StructElement* section = StructTreeGetKid(tree->GetStructTreeHandle(), 0);
  // In an order in which no search for the place of one node helps to find the next.
  int i = 0;
  for (int count = 0; count < kLongList; ++count) {
    i = (i + 61803) % kLongList;
    const auto node = tree->GetNodeByHandle(StructElementGetKid(section, i));
    ASSERT_EQ(node->GetIndex(), i);
    ASSERT_EQ(node->GetPrevSibling() != nullptr, i > 0);
  }
}

TEST_F(TagTree, WalksAndReleasesLongLists) {
  std::string kids;
  for (int mcid = 1; mcid <= kLongList; ++mcid) kids += std::to_string(mcid) + " ";
  QPD_Document* document = Open(TaggedPdf(kids));
  int count = 0;
  for (auto node = Tree(document)->GetRoot()->GetFirstChild()->GetFirstChild(); node; node = node->GetNextSibling())
    ++count;
  EXPECT_EQ(count, kLongList);
  GetTagTreeManager().ReleaseTagTree(document);
}

}  // namespace
}  // namespace lumarch
