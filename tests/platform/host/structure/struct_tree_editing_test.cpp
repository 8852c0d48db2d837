/*
 * Changes a structure tree by inserting, removing, renaming and tagging, and checks that the file
 * still holds one consistent tree. Most tests run the same course: build a file, edit it through
 * Tree, compare the outline, then reopen it and compare again, since some entries may be put right
 * only on saving. LostWaysBack gives an empty string if the way from content to its element is
 * intact. Element numbers follow the objects: 11 is the document, 12 the heading, 13 the paragraph
 * with the link, 14 the section, and 15 and 16 its paragraphs.
 */
#include <gtest/gtest.h>

#include "tests/support/tagged_file.h"

namespace test {
namespace {

TEST(StructTreeEditing, MovesBranchesWithEverythingInThem) {
  OpenFile file(TaggedFile(UsualStructure()));
  QPD_StructTree& tree = file.Tree();
  QPD_StructElement* document = file.Element(11);
  QPD_StructElement* paragraph = file.Element(13);
  QPD_StructElement* section = file.Element(14);

  // Inserting a node that already has a parent moves it. The paragraph lands between the two of
  // the section, and then the section goes in front of the heading with all three.
  EXPECT_TRUE(tree.Insert(paragraph, section, 1));
  EXPECT_TRUE(tree.Insert(section, document, 0));
  EXPECT_EQ(LostWaysBack(file), "");
  file.Reopen();
  EXPECT_EQ(Outline(file), "Document(Sect(P(0@2) P(1 form:0 Link) P(1@2)) H1(0))");
  EXPECT_EQ(LostWaysBack(file), "");
  const std::string seen = file.SeenFromOutside();
  // The texts appear in the order of the tree and not of the pages: "Three" of the second page
  // comes before "Two" of the first.
  EXPECT_LT(seen.find("\"Three\""), seen.find("\"Two\"")) << seen;
  EXPECT_LT(seen.find("\"Two\""), seen.find("\"Four\"")) << seen;
  EXPECT_LT(seen.find("\"Four\""), seen.find("\"One\"")) << seen;
}

TEST(StructTreeEditing, TakesBranchesOutAndLinksThemAgain) {
  OpenFile file(TaggedFile(UsualStructure()));
  QPD_StructTree& tree = file.Tree();
  QPD_StructElement* paragraph = file.Element(13);
  QPD_Dictionary* link = file->Object(8)->Dictionary();
  // Made once, before the changes. The lookups after the removal must find the current state of
  // the parent tree.
  const host::NumberTree parents(tree.Root(), "ParentTree");
  const std::string before = Outline(file);

  tree.Remove(paragraph);
  EXPECT_FALSE(tree.Contains(paragraph));
  // Kids stay with their removed parent, yet they no longer count as part of the tree either.
  EXPECT_FALSE(tree.Contains(paragraph->Kids()[0]));
  EXPECT_EQ(paragraph->Parent(), nullptr);
  EXPECT_EQ(Outline(file), "Document(H1(0) Sect(P(0@2) P(1@2)))");
  EXPECT_EQ(tree.FindMarkedContent(file->Page(0), 1), nullptr);
  EXPECT_EQ(tree.FindObject(link), nullptr);
  // Key 0 holds the list of the first page, where only place 1 is cleared, because place 0 still
  // belongs to the heading. Key 3 belonged to the link alone, so it goes altogether, together with
  // the number in the link.
  EXPECT_EQ(parents.Find(0)->Array()->Value(1), nullptr);
  EXPECT_EQ(parents.Find(3), nullptr);
  EXPECT_FALSE(link->Has("StructParent"));

  EXPECT_TRUE(tree.Insert(paragraph, file.Element(11), 1));
  EXPECT_EQ(Outline(file), before);
  EXPECT_EQ(LostWaysBack(file), "");
  file.Reopen();
  EXPECT_EQ(Outline(file), before);
  EXPECT_EQ(LostWaysBack(file), "");
}

TEST(StructTreeEditing, RefusesWhatWouldBeNoTree) {
  OpenFile file(TaggedFile(UsualStructure()));
  QPD_StructTree& tree = file.Tree();
  const std::string before = Outline(file);
  // Element 16 lies inside 14, so this would close a ring. The next line tries the same with the
  // element itself.
  EXPECT_FALSE(tree.Insert(file.Element(14), file.Element(16), 0));
  EXPECT_FALSE(tree.Insert(file.Element(14), file.Element(14), 0));
  // A null parent stands for the root, which takes elements but no marked content.
  EXPECT_FALSE(tree.Insert(file.Element(12)->Kids()[0], nullptr, 0));

  QPD_StructElement* parent = file.Element(12);
  int depth = 0;
  // Nests one Div in the other until the tree refuses. The bound of 2000 ends the loop if it never
  // does, and the check below then fails.
  for (; depth < 2000; ++depth) {
    QPD_StructElement* below = tree.NewElement("Div");
    if (!tree.Insert(below, parent, 0)) break;
    parent = below;
  }
  EXPECT_LT(depth, 1000);
  // The first Div went in at place 0, so taking it out removes the whole chain and must restore
  // the outline.
  tree.Remove(file.Element(12)->Kids()[0]);
  EXPECT_EQ(Outline(file), before);
}

TEST(StructTreeEditing, TagsContentOfPagesFormsAndAnnotations) {
  // Nothing but the root stands: no numbers, no parent tree.
  OpenFile file(TaggedFile({"<< /Type /StructTreeRoot >>"}));
  // Objects 3 and 4 are the pages, 7 is the form and 8 the link. Without their numbers the tree
  // has to give out new ones.
  for (const int number : {3, 4, 7}) file->Object(number)->Dictionary()->Remove("StructParents");
  file->Object(8)->Dictionary()->Remove("StructParent");
  QPD_StructTree& tree = file.Tree();
  QPD_Dictionary* first = file->Page(0);
  QPD_Dictionary* second = file->Page(1);
  QPD_Dictionary* form = file->Object(7)->Dictionary();

  QPD_StructElement* document = tree.NewElement("Document");
  QPD_StructElement* heading = tree.NewElement("H1", first);
  QPD_StructElement* paragraph = tree.NewElement("P");
  EXPECT_TRUE(tree.Insert(document, nullptr, 0));
  EXPECT_TRUE(tree.Insert(heading, document, 0));
  // Place 9 is past the end, so the paragraph is put last.
  EXPECT_TRUE(tree.Insert(paragraph, document, 9));
  EXPECT_TRUE(tree.Insert(tree.NewMarkedContent(first, first, 0), heading, 0));
  EXPECT_TRUE(tree.Insert(tree.NewMarkedContent(second, second, 1), paragraph, 0));
  // Goes in at place 0, before the content of the second page, and the link then goes between
  // them. That makes the order form, link, second page. The page tells where the form is painted,
  // the form tells whose number 0 is meant.
  EXPECT_TRUE(tree.Insert(tree.NewMarkedContent(first, form, 0), paragraph, 0));
  EXPECT_TRUE(tree.Insert(tree.NewObjectReference(first, file->Object(8)->Dictionary()), paragraph, 1));
  EXPECT_EQ(tree.FindObject(file->Object(8)->Dictionary())->Parent(), paragraph);
  EXPECT_EQ(LostWaysBack(file), "");

  file.Reopen();
  EXPECT_EQ(Outline(file), "Document(H1(0) P(form:0 Link 1@2))");
  EXPECT_EQ(LostWaysBack(file), "");
  // Two pages, the form and the link need four different keys. Even if these are 0 to 3, the next
  // free one is at least 4.
  EXPECT_GE(file.Tree().Root()->GetInteger("ParentTreeNextKey"), 4);
  const std::string seen = file.SeenFromOutside();
  for (const char* text : {"\"One\"", "\"Four\""}) EXPECT_NE(seen.find(text), std::string::npos) << seen;
}

TEST(StructTreeEditing, FindsTheWayBackFromContentTaggedInAnyOrder) {
  constexpr int kMany = 3000;
  OpenFile file(TaggedFile(UsualStructure()));
  QPD_StructTree& tree = file.Tree();
  QPD_Dictionary* page = file->Page(0);
  // Goes down from 3000 to 2, as 0 and 1 are taken. The highest number comes first, so the list of
  // the page has to have room for places that are filled later.
  for (int mcid = kMany; mcid > 1; --mcid)
    EXPECT_TRUE(tree.Insert(tree.NewMarkedContent(page, page, mcid), file.Element(13), kMany));
  EXPECT_EQ(LostWaysBack(file), "");
  file.Reopen();
  EXPECT_EQ(LostWaysBack(file), "");
}

TEST(StructTreeEditing, KeepsThePageOfReferencesThatInheritIt) {
  OpenFile file(TaggedFile(UsualStructure()));
  QPD_StructTree& tree = file.Tree();
  // Without a page of its own, the paragraph has the one of the section.
  EXPECT_TRUE(tree.Insert(file.Element(15), file.Element(12), 0));
  // Changes the page of the element, not where its content lies: the 1 below it has to stay on the
  // second page.
  tree.SetPage(file.Element(16), file->Page(0));
  EXPECT_EQ(Outline(file), "Document(H1(P(0@2) 0) P(1 form:0 Link) Sect(P(1@2)))");
  file.Reopen();
  EXPECT_EQ(Outline(file), "Document(H1(P(0@2) 0) P(1 form:0 Link) Sect(P(1@2)))");
  EXPECT_EQ(LostWaysBack(file), "");
}

TEST(StructTreeEditing, GivesEachContentItsOwnNumber) {
  // Pages that were copied bring the number of the page that they came from.
  std::vector<std::string> structure = UsualStructure();
  // Object 17 is the parent tree. It has no list for the second page, only key 0 for the first
  // page, 2 for the form and 3 for the link.
  structure[7] = "<< /Nums [0 [12 0 R 13 0 R] 2 [13 0 R] 3 13 0 R] >>";
  OpenFile file(TaggedFile(structure));
  // Now both pages claim list 0.
  file->Page(1)->Set("StructParents", host::NewInteger(0));
  QPD_StructTree& tree = file.Tree();
  // Content 1 of the second page goes. If place 1 in the shared list were cleared for it, content
  // 1 of the first page would lose its way back to element 13.
  tree.Remove(file.Element(16)->Kids()[0]);
  file.Reopen();
  EXPECT_EQ(Outline(file), "Document(H1(0) P(1 form:0 Link) Sect(P(0@2) P))");
  EXPECT_EQ(LostWaysBack(file), "");
}

TEST(StructTreeEditing, PartsElementsThatShareTheirKids) {
  OpenFile file(TaggedFile({"<< /Type /StructTreeRoot /K 11 0 R >>", "<< /S /A /K [12 0 R 13 0 R] /Pg 3 0 R >>",
                            "<< /S /B /K 14 0 R >>", "<< /S /C /K 14 0 R >>", "[0 1]"}));
  QPD_StructTree& tree = file.Tree();
  // B and C name the same array in object 14, and B has the content. Writing D into that array
  // would give B a new kid as well, so C needs a list of its own.
  EXPECT_TRUE(tree.Insert(tree.NewElement("D"), file.Element(13), 0));
  file.Reopen();
  EXPECT_EQ(Outline(file), "A(B(0 1) C(D))");
}

TEST(StructTreeEditing, MendsNumbersThatCallersTookAway) {
  OpenFile file(TaggedFile(UsualStructure()));
  QPD_StructTree& tree = file.Tree();
  QPD_Dictionary* link = file->Object(8)->Dictionary();
  const host::NumberTree parents(tree.Root(), "ParentTree");
  QPD_StructNode* reference = tree.FindObject(link);

  // With the number gone, the link no longer tells which key is its own. The removal must clear
  // key 3 all the same.
  link->Remove("StructParent");
  tree.Remove(reference);
  EXPECT_EQ(parents.Find(3), nullptr);
  // The second page loses its number while its content stays tagged. After saving, both paragraphs
  // of the section must have their way back again.
  file->Page(1)->Remove("StructParents");
  EXPECT_TRUE(tree.Insert(reference, file.Element(12), 1));
  file.Reopen();
  EXPECT_EQ(Outline(file), "Document(H1(0 Link) P(1 form:0) Sect(P(0@2) P(1@2)))");
  EXPECT_EQ(LostWaysBack(file), "");
}

TEST(StructTreeEditing, KeepsIdsInStep) {
  std::vector<std::string> structure = UsualStructure();
  structure[2] = "<< /S /H1 /P 11 0 R /Pg 3 0 R /K 0 /ID (old) >>";
  // The ID stands in a leaf below the root of the name tree, so changing it means going down
  // through /Kids.
  structure[0] =
      "<< /K 11 0 R /ParentTree 17 0 R /IDTree << /Kids [<< /Limits [(old) (old)] /Names [(old) 12 0 R] >>] >> >>";
  OpenFile file(TaggedFile(structure));
  QPD_StructTree& tree = file.Tree();
  const host::NameTree ids(tree.Root(), "IDTree");
  EXPECT_EQ(tree.FindId("old"), file.Element(12));

  file.Element(12)->SetId("new");
  file.Element(13)->SetId("another");
  EXPECT_EQ(ids.Find("old"), nullptr);
  EXPECT_EQ(ids.Find("new"), file.Element(12)->Dict());
  EXPECT_EQ(tree.FindId("new"), file.Element(12));

  tree.Remove(file.Element(12));
  // A removed element gives up its entry in the tree but keeps its ID, which comes back with the
  // insertion below.
  EXPECT_EQ(ids.Find("new"), nullptr);
  EXPECT_EQ(tree.FindId("new"), nullptr);
  EXPECT_TRUE(tree.Insert(file.Element(12), file.Element(14), 0));

  // As undo does it: behind the tree.
  file.Element(13)->Dict()->Set("ID", host::NewString("written"));
  // The lookup must see the ID that was written straight into the dictionary, although the name
  // tree still has "another" for this element.
  EXPECT_EQ(tree.FindId("written"), file.Element(13));
  file.Reopen();
  const host::NameTree saved(file.Tree().Root(), "IDTree");
  // Saving leaves "new" and "written". The outdated "another" must not remain as a third entry.
  EXPECT_EQ(saved.Entries().size(), 2u);
  EXPECT_EQ(saved.Find("new"), file.Tree().FindId("new")->Dict());
  EXPECT_EQ(saved.Find("written"), file.Tree().FindId("written")->Dict());
}

}  // namespace
}  // namespace test
