// What the saved file says of its structure after edits, and after work on the whole document.
#include <gtest/gtest.h>

#include "engine/check/auto_tag.h"
#include "engine/content/object_container.h"
#include "engine/tagtree/page_object_location.h"
#include "engine/tagtree/tag_af_mgr.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "engine/tagtree/tag_tree_node.h"
#include "platform/interface/pdf_page.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"

namespace lumarch {
namespace {

using ::testing::IsSubstring;

// The tests edit in the editor but mostly judge the saved file, read by the command line tools
// qpdf, pdfinfo and pdffonts, which must be installed. That way an edit counts only if it reaches
// the file.
class LastingStructure : public ::testing::Test {
 protected:
  /// "loose", then two tagged lines. `entries` are those of the first element.
  void Open(const std::string& entries = "/S /P", int secondMCID = 1) {
    const std::string mcid = std::to_string(secondMCID);
    // Objects are numbered by their place in this list: the structure root is 5, its elements are
    // 6 and 7, and both point to the same file array, 8. A new object has to go at the end, or the
    // references in the strings no longer fit. The page's StructParents and the key in the parent
    // tree must both be 19.
    document_ = editor_.Open(folder_.Write(
        "page.pdf",
        test::Pdf(
            {"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 5 0 R /MarkInfo << /Marked true >> >>",
             "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
             "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /StructParents 19 /Resources << /Font << /F 9 0 R >> >> >>",
             test::Stream("BT /F 9 Tf 9 180 Td (loose) Tj /P <</MCID 0>> BDC 0 -50 Td (one) Tj EMC /P <</MCID " + mcid +
                          ">> BDC 0 -50 Td (two) Tj EMC ET"),
             "<< /Type /StructTreeRoot /K [6 0 R 7 0 R] /ParentTree << /Nums [19 [6 0 R 7 0 R]] >> >>",
             "<< /P 5 0 R /Pg 3 0 R /K 0 /AF 8 0 R " + entries + " >>",
             "<< /S /P /P 5 0 R /Pg 3 0 R /AF 8 0 R /K " + mcid + " >>",
             "[<< /Type /Filespec /UF <EFBBBF612E747874> >>]",
             "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>"})));
  }
  // Asks the document each time, because tagging and undo can put another tree in place of the one
  // a test got earlier.
  std::shared_ptr<ITagTree> Tree() { return GetExistingTagTree(document_->Pdf()); }
  ITagTree::Node Element(int index) { return Tree()->GetRoot()->GetChild(index); }
  void TagAutomatically() { EXPECT_TRUE(CreateAutoTag(document_->Pdf())->TagDocument(nullptr)); }
  void Convert() { editor_.Run("Accessibility_Check_MakePDFUA", false); }

  /// What the command prints for the saved file.
  std::string Saved(const std::string& command, const std::string& end = "") {
    // Each call writes over the same saved.pdf, which a test may open again afterwards. `end`
    // follows the file name, so it can hold an output argument such as "-" or a pipe.
    EXPECT_TRUE(document_->SaveAs(folder_.Path("saved.pdf")));
    return test::Output(command + " " + folder_.Path("saved.pdf") + " " + end);
  }
  std::string Source() { return Saved("qpdf --qdf --object-streams=disable", "-"); }
  /// Structure with its text, metadata, and the catalog's own entries.
  std::string Told() {
    // States are compared as strings, so object numbers that may differ between two saves are
    // taken out: the cut drops the end of the font lines, and sed turns "/Pages 2 0 R" into
    // "/Pages ".
    return Saved("pdfinfo -struct-text") + Saved("pdfinfo -meta") + Saved("pdffonts", "| cut -c1-80") +
           Saved("qpdf --show-object=1", "| sed 's/[0-9]* 0 R//g'");
  }

  test::TemporaryFolder folder_;
  test::Editor editor_;
  QN_Document* document_ = nullptr;
};

TEST_F(LastingStructure, ReleasedTreeEditsNothing) {
  Open();
  for (const bool isUndo : {false, true}) {
    const auto old = Tree();
    const ITagTree::Node root = old->GetRoot(), element = root->GetChild(0);
    // The first round replaces the tree by tagging, the second by undoing that tagging. In both,
    // `old` and its nodes come from before the change.
    isUndo ? void(document_->Undo().Undo()) : TagAutomatically();
    const std::string before = Told();
    const int steps = document_->Undo().CountUndo();
    EXPECT_FALSE(root->IsRoot());
    // The list also holds the current root, which must survive because the call goes through the
    // old tree. Further down the reverse is tried: the current tree with an old node as parent.
    EXPECT_FALSE(old->DeleteNodes({root, element, Tree()->GetRoot()}));
    EXPECT_FALSE(old->CreateNode({{root, nullptr, nullptr}, u"", u"P"}));
    EXPECT_FALSE(Tree()->CreateNode({{element, nullptr, nullptr}, u"", u"P"}));
    EXPECT_FALSE(element->SetType(u"H3"));
    EXPECT_EQ(document_->Undo().CountUndo(), steps);
    EXPECT_EQ(Told(), before);
  }
}

TEST_F(LastingStructure, ConversionToPdfUaIsOneStepAmongTheOthers) {
  const std::function<void()> earlierEdits[] = {
      [&] { Tree()->DeleteNodes({Element(1)}); },
      [&] { Tree()->RemoveContentMarks({Element(1)->GetChild(0)}, 0, 0); },
      [&] { Tree()->DeleteNodes({Tree()->GetRoot()}); },
      [&] { TagAutomatically(); },
  };
  for (const auto& edit : earlierEdits) {
    // The conversion takes the first element out of the structure.
    Open("/S /Artifact");
    std::vector<std::string> states = {Told()};
    edit();
    states.push_back(Told());
    Convert();
    states.push_back(Told());
    EXPECT_PRED_FORMAT2(IsSubstring, "loose", Saved("pdfinfo -struct-text"));
    EXPECT_NE(states[2], states[1]);
    // One step for the earlier edit and one for the whole conversion, however much it changes.
    ASSERT_EQ(document_->Undo().CountUndo(), 2);
    for (const int state : {1, 0, 1, 2}) {
      // The number of steps tells which state the document is in. From 2, the states 1 and 0 are
      // reached by undo, since 1 < 2 and 0 < 1; then 1 and 2 by redo, since 1 < 0 and 2 < 1 are
      // false.
      state < document_->Undo().CountUndo() ? document_->Undo().Undo() : document_->Undo().Redo();
      EXPECT_EQ(Told(), states[state]) << "edit " << &edit - earlierEdits << ", state " << state;
    }
    document_->Close();
  }
}

TEST_F(LastingStructure, NextKeyLiesAboveTheNumberThatAPageKept) {
  Open();
  TagAutomatically();
  // The page keeps its key 19, so the next free one is 20, although the tree has only one entry.
  EXPECT_PRED_FORMAT2(IsSubstring, "/ParentTreeNextKey 20", Source());
}

TEST_F(LastingStructure, NewTagOnADensePageHasItsWayBack) {
  Open("/S /P", 1500);
  Tree()->DeleteNodes({Element(1)});
  QPD_Page* page = document_->Page(0)->Content();
  QPD_PageObjectHolder* list = PDFPageGetObjectHolder(page);
  Tree()->TagPageContent({{page, list, ObjectContainerGetFirstPosition(list)}}, Element(0), nullptr);
  EXPECT_PRED_FORMAT2(IsSubstring, "/MCID 1501", Source());
  // Counts the empty places in the page's array, one per line in this output. The entries 0 and 1
  // come from the file and the new one is 1501, which leaves 2 to 1500, or 1499 places.
  EXPECT_EQ(Saved("qpdf --qdf", "- | grep -ac '^ *null$'"), "1499\n")
      << "between the file's two entries and that of 1501";
}

TEST_F(LastingStructure, UndoBringsBackTheBytesOfAType) {
  Open("/S /#DCberschrift#201");
  Element(0)->SetType(u"P");
  document_->Undo().Undo();
  // The same bytes as in the file, though the hex digits come out in lower case here. A type that
  // had gone through a text conversion on its way to undo could come back with other bytes.
  EXPECT_PRED_FORMAT2(IsSubstring, "/S /#dcberschrift#201", Source());
}

TEST_F(LastingStructure, SharedArrayOfFilesChangesForOneElement) {
  for (const bool adds : {true, false}) {
    Open();
    const auto files = Element(0)->CreateAFMgr();
    EXPECT_TRUE(adds ? files->Add(std::make_shared<TagAFObject>()) : files->RemoveAt(0));
    // Called only because it saves; the text it returns is not needed. The counts below are then
    // read from the reopened file, where the second element must still have its one entry.
    Source();
    document_->Close();
    document_ = editor_.Open(folder_.Path("saved.pdf"));
    EXPECT_EQ(Element(0)->CreateAFMgr()->GetCount(), adds ? 2 : 0);
    ASSERT_EQ(Element(1)->CreateAFMgr()->GetCount(), 1);
    EXPECT_EQ(Element(1)->CreateAFMgr()->GetAt(0)->unicodeFileName, u"a.txt");
    document_->Close();
  }
}

}  // namespace
}  // namespace lumarch
