// Describing figures one by one.
#include "engine/check/alternate_text.h"

#include <gtest/gtest.h>

#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "engine/tagtree/tag_tree_node.h"
#include "platform/text/text.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"

namespace lumarch {
namespace {

/// A figure with two others in it, one of them with a text; it begins on the second page. The last has a text, no
/// content and a box.
const std::string kFigures = test::Pdf({
    "<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 5 0 R /MarkInfo << /Marked true >> >>",
    "<< /Type /Pages /Kids [3 0 R 10 0 R] /Count 2 /MediaBox [0 0 200 300] >>",
    "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /StructParents 0 >>",
    test::Stream("/Figure << /MCID 0 >> BDC 10 200 50 20 re f EMC /Figure << /MCID 1 >> BDC 10 100 50 20 re f EMC"),
    "<< /Type /StructTreeRoot /K [6 0 R 8 0 R] /ParentTree << /Nums [0 [6 0 R 7 0 R] 1 [6 0 R]] >> >>",
    "<< /S /Figure /P 5 0 R /Pg 3 0 R /K [<< /Type /MCR /Pg 10 0 R /MCID 0 >> 0 7 0 R 9 0 R] >>",
    "<< /S /Figure /P 6 0 R /Pg 3 0 R /Alt (Part) /K 1 >>",
    "<< /S /Figure /P 5 0 R /Pg 3 0 R /Alt (Map) /A << /O /Layout /BBox [60 70 10 50] >> >>",
    "<< /S /Figure /P 6 0 R /Pg 3 0 R >>",
    "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /StructParents 1 >>",
});

// Builds the text from the types of the node's children; the node's own type is left out, so a
// root adds nothing. Siblings are joined without a separator and children go in parentheses: a
// Figure holding a Figure and a Caption gives "Figure(FigureCaption)", while the two side by side
// give "FigureCaption". The loop ends at the first null child.
std::string Outline(const std::shared_ptr<ITagTreeNode>& node) {
  std::string types;
  for (int i = 0; const auto kid = node->GetChild(i); ++i) {
    const std::string below = Outline(kid);
    types += text::ToUtf8(kid->GetType()) + (below.empty() ? "" : "(" + below + ")");
  }
  return types;
}

class AlternateText : public ::testing::Test {
 protected:
  // Saves to the document's own path first, because qpdf reads the file and not the open document.
  std::string Structure() {
    document_->Save();
    return test::Output("qpdf --json " + document_->Path());
  }

  test::TemporaryFolder folder_;
  test::Editor editor_;
  // Members are initialised in the order of their declaration: the folder and the editor must
  // exist before the document is opened, and texts_ needs the open document.
  QN_Document* document_ = editor_.Open(folder_.Write("figures.pdf", kFigures));
  CAlternateText texts_{document_->Pdf()};
};

// Three of the four figures count. The one left out has neither text nor content nor a box. The
// walk goes from the outer figure to the one in it and then to the one with the box.
TEST_F(AlternateText, GoesThroughTheFiguresAndWritesWhatWasChosen) {
  ASSERT_TRUE(texts_.Load(false));
  EXPECT_EQ(texts_.GetCount(), 3);
  // Nothing is current before the first Next, so there is nothing to go back to.
  EXPECT_FALSE(texts_.Previous());
  const FigureRecord* first = texts_.Next();
  // The first child of this figure lies on the second page, yet the place is on the page of its
  // /Pg entry, where its other marks are.
  EXPECT_EQ(first->place.pageIndex, 0);
  // The rectangle joins both marks of that page: the figure's own from 200 to 220 and the nested
  // one's from 100 to 120, which gives 100 to 220.
  EXPECT_EQ(first->place.rect.bottom, 100) << "with the figure in it";
  EXPECT_EQ(first->place.rect.top, 220);
  // Moving through the figures is no change, so there is nothing to write yet.
  EXPECT_FALSE(texts_.CommitChanges());

  texts_.SetAltText(false, u"Chart");
  texts_.Next();
  texts_.SetAltText(true, u"");
  const FigureRecord* last = texts_.Next();
  EXPECT_EQ(last->currentText, u"Map");
  // The corners in /BBox stand in reverse order, 60 70 and then 10 50; the top is still the larger
  // y.
  EXPECT_EQ(last->place.rect.top, 70);
  // Going past the end gives null and leaves the last figure current, so the index stays 2.
  EXPECT_FALSE(texts_.Next());
  EXPECT_EQ(texts_.GetCurrentIndex(), 2);
  EXPECT_TRUE(texts_.CommitChanges());
  const std::string structure = Structure();
  for (const char* part : {"\"u:Chart\"", "\"u:Map\""}) EXPECT_NE(structure.find(part), structure.npos) << part;
  // One undo takes back all that the commit wrote, and no other step is left after it.
  document_->Undo().Undo();
  EXPECT_EQ(Structure().find("Chart"), std::string::npos);
  EXPECT_EQ(document_->Undo().CountUndo(), 0);
}

TEST_F(AlternateText, FillsTheGapsWithOneText) {
  // With true, figures that already have a text are passed over, which leaves the outer one.
  ASSERT_TRUE(texts_.Load(true));
  EXPECT_EQ(texts_.GetCount(), 1);
  EXPECT_TRUE(texts_.ApplyAltTexts(u"Picture"));
  // A second object reads the document anew, so the result does not depend on what texts_
  // remembers. With no gap left, both calls return false.
  CAlternateText now(document_->Pdf());
  EXPECT_FALSE(now.Load(true));
  EXPECT_FALSE(now.ApplyAltTexts(u"Picture"));
}

TEST_F(AlternateText, LeavesTheCaptionsOfPicturesToBeRead) {
  const struct {
    const char* what;
    /// The figure: a picture and a caption, or a frame around them.
    const char* outer;
    // Goes to SetAltText together with the text "Sea", which is passed for decorations too.
    bool isDecorative;
    // What Outline must give after the commit. A decoration loses its figures and the caption
    // moves up to the root; a picture with its own mark gets the caption as its sibling.
    const char* heard;
  } cases[] = {{"a frame around a decoration", "/K [7 0 R 8 0 R]", true, "Caption"},
               {"a frame around a picture", "/K [7 0 R 8 0 R]", false, "Figure(FigureCaption)"},
               {"a decoration", "/Pg 3 0 R /K [0 8 0 R]", true, "Caption"},
               {"a picture", "/Pg 3 0 R /K [0 8 0 R]", false, "FigureCaption"}};
  for (const auto& [what, outer, isDecorative, heard] : cases) {
    document_->Close();
    document_ = editor_.Open(folder_.Write(
        "frame.pdf",
        test::Pdf({"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 5 0 R /MarkInfo << /Marked true >> >>",
                   "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 300] >>",
                   "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /StructParents 0 >>",
                   test::Stream("/Figure << /MCID 0 >> BDC 10 200 50 20 re f EMC "
                                "/Caption << /MCID 1 >> BDC 10 100 50 20 re f EMC"),
                   "<< /Type /StructTreeRoot /K 6 0 R >>", "<< /S /Figure /P 5 0 R " + std::string(outer) + " >>",
                   "<< /S /Figure /P 6 0 R /Pg 3 0 R /K 0 >>", "<< /S /Caption /P 6 0 R /Pg 3 0 R /K 1 >>"})));
    // The fixture's texts_ was made for the first document, so each case needs an object of its
    // own.
    CAlternateText texts(document_->Pdf());
    ASSERT_TRUE(texts.Load(true)) << what;
    // A frame and the picture in it count as one figure.
    EXPECT_EQ(texts.GetCount(), 1) << what;
    texts.Next();
    texts.SetAltText(isDecorative, u"Sea");
    EXPECT_TRUE(texts.CommitChanges());
    EXPECT_EQ(Outline(GetExistingTagTree(document_->Pdf())->GetRoot()), heard) << what;
  }
}

}  // namespace
}  // namespace lumarch
