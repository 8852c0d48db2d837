/*
 * Drives the structure tree through the C functions of the platform interface, with the host
 * library behind them. The fixture opens a usual tagged file and its tree for each test, and the
 * tests then mix calls on the tree with direct writes to the dictionaries below it. What they
 * check is that both views agree: the tree has to notice keys that were removed or put back
 * without it. Nodes and elements are plain pointers, and several tests compare them to see that
 * the same object comes back.
 */
#include <gtest/gtest.h>

#include "platform/host/base/provide.h"
#include "platform/host/content/form_object.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/pdf/provide.h"
#include "platform/host/structure/provide.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/struct_tree.h"
#include "tests/support/host_operations.h"
#include "tests/support/host_strings.h"
#include "tests/support/tagged_file.h"

namespace test {
namespace {

// Nothing reads the variable. Its initializer connects the providers before the tests run, as the
// interface functions need them.
[[maybe_unused]] const bool kHost = ConnectHost({host::ProvideBase, host::ProvidePdf, host::ProvideStructure});

class StructOperations : public testing::Test {
 protected:
  // Has to stand before tree_, whose initializer asks it for the document.
  OpenFile file_{TaggedFile(UsualStructure())};
  // The first number says whether a missing tree is made: with 0 the call gives null for a
  // document without a root, with 1 it gives an empty tree.
  QPD_StructTree* tree_ = StructTreeOpen(file_.Document(), 0, 1);
};

TEST_F(StructOperations, FollowUndoThatWritesElementsDirectly) {
  QPD_StructElement* section = file_.Element(14);
  QPD_StructElement* paragraph = file_.Element(15);
  // The dictionary in the document itself, not a copy, so removing keys from it changes the
  // element behind the back of the tree.
  QPD_Dictionary* live = PDFObjectGetDict(StructNodeGetDict(StructNodeFromElement(section)));
  StructElementSetText(section, kStructTitle, Wide(u"New"));
  StructElementSetId(section, Bytes("new"));
  StructTreeRemoveNode(tree_, StructNodeFromElement(paragraph));

  // Takes back the title and the ID without telling the tree. The reads below fail if it answers
  // from values that it remembered.
  for (const char* key : {"T", "ID"}) PDFDictionaryRemoveKey(live, key);

  Wide title;
  StructElementGetText(section, kStructTitle, title.Out());
  EXPECT_EQ(title.Text(), u"");
  EXPECT_EQ(StructTreeFindElementById(tree_, "new", 3), nullptr);
  EXPECT_EQ(StructElementCountKids(section), 1);
  // The removed paragraph is still a usable node and can go back to its old place. The outline
  // after reopening is that of the untouched file.
  EXPECT_TRUE(StructTreeInsertKid(tree_, StructNodeFromElement(paragraph), section, 0));
  file_.Reopen();
  EXPECT_EQ(Outline(file_), "Document(H1(0) P(1 form:0 Link) Sect(P(0@2) P(1@2)))");
  EXPECT_EQ(LostWaysBack(file_), "");
}

TEST_F(StructOperations, GiveTheSameTreeAgainWhenADeletedRootComesBack) {
  QPD_Dictionary* catalog = PDFDocumentGetRoot(file_.Document());
  // Both pointers are kept while the root is out of the catalog, to link the same dictionary again
  // and to recognise the old node.
  QPD_Dictionary* root = StructTreeGetRootDict(tree_);
  QPD_StructNode* heading = StructElementGetKid(StructTreeGetKid(tree_, 0), 0);

  PDFDictionaryRemoveKey(catalog, "StructTreeRoot");
  StructTreeRelease(tree_);
  EXPECT_EQ(StructTreeOpen(file_.Document(), 0, 1), nullptr);
  QPD_StructTree* other = StructTreeOpen(file_.Document(), 1, 1);
  EXPECT_NE(other, tree_);
  EXPECT_EQ(StructTreeCountKids(other), 0);
  EXPECT_FALSE(StructTreeContainsNode(other, heading));

  PDFDictionarySetReferenceTo(catalog, "StructTreeRoot", file_.Document(), AsObject(root));
  // The dictionary decides which tree is given: the old root brings back the old tree with its old
  // nodes, although another tree was made in between.
  EXPECT_EQ(StructTreeOpen(file_.Document(), 0, 1), tree_);
  EXPECT_EQ(StructElementGetKid(StructTreeGetKid(tree_, 0), 0), heading);
  EXPECT_TRUE(StructTreeContainsNode(tree_, heading));
}

TEST_F(StructOperations, MakeReferencesThatChangeNothingBeforeTheyAreLinked) {
  QPD_Dictionary* page = file_->Page(0);
  QPD_Dictionary* link = file_->Object(8)->Dictionary();
  // The link has a reference already, so asking for one with 1 at the end finds it instead of
  // making a second.
  QPD_StructNode* linked = StructNodeFromObjectRef(StructTreeGetAnnotRef(tree_, page, link, 1));
  EXPECT_EQ(StructNodeGetParent(linked), file_.Element(13));

  EXPECT_EQ(StructTreeGetMCR(tree_, page, nullptr, 5, 0), nullptr);
  QPD_MarkedContentRef* made = StructTreeGetMCR(tree_, page, nullptr, 5, 1);
  EXPECT_EQ(MarkedContentRefGetMCID(made), 5);
  EXPECT_EQ(MarkedContentRefGetStream(made), page);
  // The new reference is not found as long as it has no parent, and making it leaves the file
  // unchanged. Only the insertion below makes it part of the tree.
  EXPECT_EQ(StructTreeGetMCR(tree_, page, nullptr, 5, 0), nullptr);
  EXPECT_FALSE(file_->IsChanged());

  EXPECT_TRUE(StructTreeInsertKid(tree_, StructNodeFromMCR(made), file_.Element(12), 0));
  EXPECT_EQ(StructTreeGetMCR(tree_, page, nullptr, 5, 1), made);
}

TEST_F(StructOperations, FindTheReferenceOfAPageObject) {
  QPD_Dictionary* page = file_->Page(0);
  QPD_PageObjectHolder* content = host::PageContent(file_.Document(), page);
  // Stops the test here if the count differs, since the lines below take the objects 0 to 2 by
  // index.
  ASSERT_EQ(content->Count(), 3);
  const auto parentOf = [&](QPD_PageObjectHolder* holder, QPD_PageObject* object, int create) {
    // The page stays the same for content inside the form. The holder tells whose marked content
    // is meant, so number 0 of the page leads to element 12 and number 0 of the form to element
    // 13.
    QPD_MarkedContentRef* reference = StructTreeGetMCRForObject(tree_, page, holder, object, create);
    return reference ? StructNodeGetParent(StructNodeFromMCR(reference)) : nullptr;
  };
  EXPECT_EQ(parentOf(content, content->At(0), 0), file_.Element(12));
  EXPECT_EQ(parentOf(content, content->At(1), 1), file_.Element(13));
  // The form itself is not marked, what it paints is.
  EXPECT_EQ(StructTreeGetMCRForObject(tree_, page, content, content->At(2), 1), nullptr);
  QPD_Form* form = static_cast<host::FormObject*>(content->At(2))->Form();
  EXPECT_EQ(parentOf(form, form->At(0), 0), file_.Element(13));
}

TEST_F(StructOperations, DoNotTakeReferencesForElements) {
  // The first kid of element 13 is the bare number 1 in /K, not a dictionary of type /MCR.
  QPD_StructNode* bare = StructElementGetKid(file_.Element(13), 0);
  EXPECT_EQ(StructNodeGetKind(bare), kStructMarkedContent);
  EXPECT_EQ(StructNodeGetElement(bare), nullptr);
  // A plain MCID has an object too, though no dictionary.
  EXPECT_EQ(PDFObjectGetInteger(StructNodeGetDict(bare)), 1);
  EXPECT_EQ(PDFObjectGetDict(StructNodeGetDict(bare)), nullptr);
}

TEST_F(StructOperations, MarkTheDocumentAsTagged) {
  QPD_MarkInfo* info = MarkInfoCreate(file_.Document());
  EXPECT_TRUE(MarkInfoIsTagged(info));
  PDFDictionaryRemoveKey(PDFDocumentGetRoot(file_.Document()), "MarkInfo");
  // The same info object must see that the entry is gone from the catalog, so it cannot answer
  // from what it read when it was created.
  EXPECT_FALSE(MarkInfoIsTagged(info));
  MarkInfoSetTagged(info, 1);
  EXPECT_TRUE(MarkInfoIsTagged(info));
  MarkInfoRelease(info);
}

}  // namespace
}  // namespace test
