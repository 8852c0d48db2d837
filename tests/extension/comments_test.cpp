// Where the comments of a page stand in the document's text.
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "engine/tagtree/tag_tree_node.h"
#include "platform/interface/arrays.h"
#include "platform/interface/page.h"
#include "tests/extension/extension_test.h"

namespace lumarch_extension {
namespace {

// The dictionary comes as plain text, so it can stand directly inside /Annots or be an object of
// its own, as objects 6 and 7 are.
std::string Annotation(const std::string& subtype, const std::string& rect, const std::string& entries = "") {
  return "<< /Type /Annot /Subtype /" + subtype + " /Rect [" + rect + "] " + entries + " >> ";
}

/// All characters are digits, which advance by 5.56 points. The MCIDs of the row run against its order.
const Sample kCommented = {
    .pages = {Text("0000", 10, 180, 0) + Text("1111", 10, 160, 1) + Text("01) 10 (2) -10 (3456789", 10, 140, 2) +
              Text("12", 10, 120, 4) + "q 1 0 0 1 100 120 cm /Fm Do Q"},
    .structure =
        "/K " + Element("Document",
                        Element("H1", "0") + Element("P", "1") + Element("P", "2") +
                            Element("TR", Element("TD", "4") + Element("TD", "<< /Type /MCR /MCID 3 /Stm 4 0 R >>"))),
    .pageEntries = "/Annots [6 0 R 7 0 R " +
                   Annotation("Highlight", "0 0 1 1", "/QuadPoints [32 150 60 150 32 138 60 138]") +
                   Annotation("StrikeOut", "15.4 138 32.4 150", "/Contents (never)") +
                   Annotation("Caret", "106 118 109 124", "/Contents (new)") +
                   Annotation("StrikeOut", "9 118 16 130", "/IRT 7 0 R /RT /Group") +
                   Annotation("Text", "0 0 0 0", "/IRT 6 0 R /T (Bob) /Contents (Yes)") +
                   Annotation("Text", "0 0 9 9", "/IRT 6 0 R /StateModel (Marked) /State (Marked)") +
                   Annotation("Link", "10 180 50 190") + Annotation("Popup", "10 180 50 190") + "]",
    .form = Text("345", 0, 0, 3),
    .others = {Annotation("Text", "36 158 50 168", "/T (Ann) /Subj (Note) /Contents (Why?)"),
               Annotation("Caret", "190 10 195 15", "/IT /Replace")}};

class Comments : public ExtensionTest {
 protected:
  /// Kind, block and offset, then subject, author, covered text and contents, where there are any.
  std::vector<std::string> Get(QN_Document* document, CommentsMode mode) {
    QS_PtrArray* array = array_;
    QN_Page* page = document->Page(0);
    EXPECT_TRUE(Call(kGetCommentsInfo, document->Pdf(), PageGetPDFPage(page), PageGetAnnotList(page), mode, &array));
    std::vector<std::string> lines;
    for (int i = 0; i < PtrArrayGetSize(array); ++i) {
      const auto& record = *static_cast<const CommentRecord*>(PtrArrayGetAt(array, i));
      lines.push_back(FormatString("%d %d %d", record.kind, record.blockOrdinal, record.characterOffset));
      // A missing string prints as - and an empty one as '', so the expected lines tell the two
      // apart.
      for (QS_WideString* text : {record.subject, record.author, record.coveredText, record.contents})
        lines.back() += text ? " '" + WideToUtf8(TextOf(text)) + "'" : " -";
    }
    return lines;
  }

  HostHolder<PtrArrayDestroy> array_{PtrArrayNew()};
};

TEST_F(Comments, HaveTheirBlockAndOffset) {
  using Lines = std::vector<std::string>;
  const std::string note = "3 2 0 'Note' 'Ann' '' 'Why?'";
  const std::string reply = "4 2 0 - 'Bob' '' 'Yes'";
  // The caret itself lies at 190 10, far from the text. The position and the covered 1 fit the
  // strikeout grouped with it, whose rectangle from x 9 to 16 spans the first digit, 10 to 15.56.
  const std::string replacement = "2 4 0 - '' '1' ''";
  // The numbers in the text array shift the digits by a tenth of a point, so 1, 2 and 3 start at
  // 15.56, 21.02 and 26.68 and end at 32.24. The rectangle from 15.4 to 32.4 holds just these,
  // from offset 1.
  const std::string strikeOut = "0 3 1 - '' '123' -";
  // The offset counts through the whole row, not the cell: the form's cell 345 has just three
  // characters.
  const std::string insertion = "1 4 4 - '' '' 'new'";
  QN_Document* document = Open(kCommented);
  // The reply follows the note it answers, though it stands later in /Annots. The Marked state,
  // the link and the popup give no record, and the highlight comes with kAllComments but with
  // neither of the other modes.
  EXPECT_EQ(Get(document, kAllComments), (Lines{note, reply, replacement, "5 3 4 - '' '' -", strikeOut, insertion}));
  const auto* kept = static_cast<const CommentRecord*>(PtrArrayGetAt(array_, 0));
  EXPECT_EQ(Get(document, kMarkedComments), (Lines{note, reply}));
  EXPECT_EQ(Get(document, kTextEdits), (Lines{replacement, strikeOut, insertion}));
  // This record comes from the first call and is read after two more calls have refilled the
  // array, so it must outlive the array's contents. The check has to stay before
  // kReleaseCommentsInfo.
  EXPECT_EQ(TextOf(kept->author), u"Ann");
  const auto tree = lumarch::GetExistingTagTree(document->Pdf());
  tree->DeleteNodes({tree->GetRoot()->GetChild(0)->GetChild(0)});
  // Blocks are numbered in structure order, so without the heading the third block becomes the
  // second.
  EXPECT_TRUE(Get(document, kTextEdits)[1].starts_with("0 2 1")) << "The heading is gone.";
  Call(kReleaseCommentsInfo);

  Sample untagged = kCommented;
  untagged.structure = "";
  // Without a structure the block is 0, while the offset and the covered text stay the same.
  EXPECT_EQ(Get(Open(untagged), kTextEdits)[1], "0 0 1 - '' '123' -");
}

}  // namespace
}  // namespace lumarch_extension
