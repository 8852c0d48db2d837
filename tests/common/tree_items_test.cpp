// Places in the structure tree and in the tree view that shows it.
#include "common/panels/tree_items.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "common/panels/tree_item_path.h"
#include "common/tag_node_path.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "engine/tagtree/tag_tree_node.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"

namespace {

using namespace accessibility_plugin;
using Kivra::TreeItem;
using Node = std::shared_ptr<lumarch::ITagTreeNode>;

/// A list of 12 items, each with a piece of content.
std::string TaggedFile() {
  std::string items, parents;
  std::vector<std::string> elements;
  for (int i = 0; i < 12; ++i) {
    // Object numbers follow the order of the list given to test::Pdf. Six objects come first, so
    // the items are 7 to 18.
    const std::string number = std::to_string(7 + i) + " 0 R ";
    // The same references serve as the children of the list and as the parent tree's entry for the
    // page, where place i must name the element that holds content i.
    items += number;
    elements.push_back("<< /S /LI /P 6 0 R /Pg 3 0 R /K " + std::to_string(i) + " >>");
  }
  std::vector<std::string> objects = {
      "<< /Type /Catalog /Pages 2 0 R /MarkInfo << /Marked true >> /StructTreeRoot 5 0 R >>",
      "<< /Type /Pages /Kids [3 0 R] /Count 1 >>",
      "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 100 100] /Contents 4 0 R /StructParents 0 >>",
      test::Stream(""),
      "<< /Type /StructTreeRoot /K 6 0 R /ParentTree << /Nums [0 [" + items + "]] >> >>",
      "<< /S /L /P 5 0 R /K [" + items + "] >>"};
  objects.insert(objects.end(), elements.begin(), elements.end());
  return test::Pdf(objects);
}

// Gives null for null and for a node of another kind, which ends the loop in Show.
Node AsTagNode(const std::shared_ptr<lumarch::IPDFTreeNode>& node) {
  return std::dynamic_pointer_cast<lumarch::ITagTreeNode>(node);
}

// Inserts a node before its children and each child last, so the view has the order of the tag
// tree. The node itself becomes the item's data, from which the test below reads it back.
void Show(Kivra::TreeView& view, const Node& node, TreeItem parent) {
  const TreeItem item = view.InsertItem(u"", parent, Kivra::kLastChild, node);
  for (Node kid = AsTagNode(node->GetFirstChild()); kid; kid = AsTagNode(kid->GetNextSibling())) Show(view, kid, item);
}

TEST(TreePlaces, AreFoundInBothTrees) {
  test::TemporaryFolder folder;
  test::Editor editor;
  QPD_Document* document = editor.Open(folder.Write("list.pdf", TaggedFile()))->Pdf();
  auto tree = lumarch::GetExistingTagTree(document);
  ASSERT_TRUE(tree);
  Kivra::TreeView view(nullptr);
  Show(view, tree->GetRoot(), nullptr);

  std::vector<std::string> keys;
  CGeneralUtils::VisitTreeItems(view, view.GetRootItem(), [&](TreeItem item) {
    const auto node = Kivra::any_cast<Node>(view.GetItemData(item));
    const std::string key = GetTreeItemPath(node);
    keys.push_back(key);
    EXPECT_EQ(GetViewItemPath(view, item), key);
    EXPECT_EQ(FindTagNodeByPath(*tree, TreeItemPathFromString(key)), node);
    // The root has an empty key and is not found in the view by its node.
    EXPECT_EQ(FindViewItemOfNode(view, node), key.empty() ? nullptr : item);
  });
  // The root, the list, 12 items and their 12 pieces of content.
  ASSERT_EQ(keys.size(), 26u);
  EXPECT_EQ(keys.front(), "");
  // Each index is written with its number of digits in front: 0 is "10" and 11 is "211", so the
  // path 0, 11, 0 becomes "10", "211", "10".
  EXPECT_EQ(keys.back(), "1021110") << "the content of the last item";
  // The digit count makes the order of the strings that of the numbers: 9 is "19" and 10 is "210",
  // which sorts after it. Without the count, "10" would come before "9".
  EXPECT_TRUE(std::ranges::is_sorted(keys));

  // The elements of a tree that was read anew are other objects in the same places.
  lumarch::GetTagTreeManager().ReleaseTagTree(document);
  tree = lumarch::GetExistingTagTree(document);
  const Node item = FindTagNodeByPath(*tree, {0, 11});
  // The view still holds the nodes of the released tree, so the item must be found by its place
  // and not by comparing pointers.
  EXPECT_EQ(FindViewItemOfNode(view, item), ResolveTreeItemPath(view, "10211"));
  EXPECT_FALSE(FindTagNodeByPath(*tree, {0, 12}));
  // This path goes on below a piece of content, which has no children.
  EXPECT_FALSE(FindTagNodeByPath(*tree, {0, 0, 0, 0}));
  EXPECT_FALSE(ResolveTreeItemPath(view, "10212"));
}

TEST(TreePlaces, SurviveBrokenKeys) {
  // Reading stops at the first part that makes no sense and keeps what came before. In "1031"
  // three digits are announced and one is left, which gives 1; in "2-5" the negative number
  // becomes 0. "3123456789" gives 123 and 5678, then the 9 announces digits that are not there.
  const struct {
    const char* key;
    std::vector<int> path;
  } cases[] = {{"", {}},  {"1021213", {0, 12, 3}},    {"10x1", {0}}, {"1031", {0, 1}}, {"2-5", {0}}, {"9", {}},
               {"0", {}}, {"3123456789", {123, 5678}}};
  for (const auto& [key, path] : cases) EXPECT_EQ(TreeItemPathFromString(key), path) << key;
}

TEST(VisitTreeItems, EndsWhenAnItemIsDeleted) {
  Kivra::TreeView view(nullptr);
  const TreeItem root = view.InsertItem(u"root");
  view.InsertItem(u"", root);
  // The visitor deletes the item it has just been given, so the walk has nothing left to go on
  // from.
  CGeneralUtils::VisitTreeItems(view, root, [&](TreeItem item) {
    if (item != root) view.DeleteItem(item);
  });
  EXPECT_EQ(view.GetCount(), 1);
}

TEST(NextItemAfterDeletion, IsTheNearestThatStays) {
  Kivra::TreeView view(nullptr);
  const TreeItem root = view.InsertItem(u"root");
  std::vector<TreeItem> items;
  for (int i = 0; i < 4; ++i) items.push_back(view.InsertItem(u"", root));
  // Takes all items about to be deleted and the one to start from. The search looks at later
  // siblings, then at earlier ones, then at the parent, passing over what is to be deleted.
  const auto next = [&](std::vector<TreeItem> deleted, TreeItem item) {
    return CGeneralUtils::GetNextItemAfterDel(view, deleted, item);
  };
  EXPECT_EQ(next({items[1]}, items[1]), items[2]);
  EXPECT_EQ(next({items[1], items[2]}, items[1]), items[3]);
  // Nothing follows the last item and its neighbour goes too, so the answer is two places back.
  EXPECT_EQ(next({items[2], items[3]}, items[3]), items[1]);
  // The second child stays out of the list of deleted items, yet must not be chosen, since its
  // parent is in that list.
  const TreeItem inner = view.InsertItem(u"", items[2]);
  view.InsertItem(u"", items[2]);
  EXPECT_EQ(next({inner, items[2]}, inner), items[3]) << "the siblings go with their parent";
  EXPECT_EQ(next(items, items[1]), root);
  EXPECT_EQ(next({root}, root), nullptr);
  EXPECT_EQ(next({}, items[1]), nullptr);
}

}  // namespace
