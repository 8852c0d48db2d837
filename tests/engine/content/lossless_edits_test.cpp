// No edit loses content or tags, or says that it did what it did not: damaged pages, forms, inline images, layers.
#include <functional>
#include <regex>

#include "engine/check/color_space.h"
#include "engine/content/object_container.h"
#include "engine/order/order.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "engine/tagtree/tag_tree_node.h"
#include "platform/interface/pdf_page.h"
#include "platform/text/paths.h"
#include "tests/engine/content/content_test.h"
#include "tests/support/census.h"

namespace lumarch {
namespace {

// The image is a single pixel, FF0000 in RGB and so red, scaled to 40 by 40 points with its corner
// at (100, 100). The q and Q keep its cm away from whatever is painted next.
constexpr char kImage[] = "q 40 0 0 40 100 100 cm BI /W 1 /H 1 /BPC 8 /CS /RGB /F /AHx ID FF0000> EI Q\n";
// No colour is set here, so the square is filled with what the operators before it, or the painter
// of its form, have left. It covers 20 to 70 both ways, which the clips and boxes below are
// measured against.
constexpr char kSquare[] = "20 20 50 50 re f\n";

// A test names only the parts that it needs. Replacing formEntries also drops the /Resources of
// the form unless they are named again, which leaves the form to the resources of the page that
// paints it.
struct Sample {
  std::string first = {};
  std::string second = {};
  std::string form = {};
  std::string formEntries = "/BBox [0 0 200 200] /Resources 6 0 R";
  /// What the one element holds; the pages are 3 and 4, the form is 5.
  std::string kids = {};
  std::string firstContents = "7 0 R";
};

/// Two pages with the font F, the form Fm, the hidden layer Off, the states Faint, Full, Masked and Mixing, the pattern
/// Dots and the shading Sh.
std::string MakePdf(const Sample& sample) {
  // The place of a string in this list is the object number that the references use, so a new
  // object belongs at the end. The structure root has no ParentTree: only the kids of element 10
  // say which content is tagged. The resources of page 4 hold just the font and the form, unlike
  // object 6. Object 13 claims a FlateDecode filter over plain text, so it cannot be decoded.
  return test::Pdf(
      {"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 9 0 R /MarkInfo << /Marked true >> "
       "/OCProperties << /OCGs [11 0 R] /D << /OFF [11 0 R] >> >> >>",
       "<< /Type /Pages /Kids [3 0 R 4 0 R] /Count 2 /MediaBox [0 0 200 200] >>",
       "<< /Type /Page /Parent 2 0 R /Resources 6 0 R /Contents " + sample.firstContents + " >>",
       "<< /Type /Page /Parent 2 0 R /Contents 8 0 R "
       "/Resources << /Font << /F 12 0 R >> /XObject << /Fm 5 0 R >> >> >>",
       test::Stream(sample.form, "/Subtype /Form " + sample.formEntries),
       "<< /Font << /F 12 0 R >> /XObject << /Fm 5 0 R >> /Properties << /Off 11 0 R >> /Pattern << /Dots 14 0 R >> "
       "/ExtGState << /Faint << /ca 0.2 >> /Full << /ca 1 >> /Mixing << /BM /Difference >> "
       "/Masked << /SMask << /S /Alpha /G 15 0 R >> >> >> "
       "/Shading << /Sh << /ShadingType 2 /ColorSpace /DeviceGray /Coords [0 0 200 0] "
       "/Function << /FunctionType 2 /Domain [0 1] /N 1 >> >> >> >>",
       test::Stream(sample.first), test::Stream(sample.second), "<< /Type /StructTreeRoot /K 10 0 R >>",
       "<< /S /H1 /P 9 0 R /Pg 3 0 R /K [" + sample.kids + "] >>", "<< /Type /OCG /Name (Off) >>",
       "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>", test::Stream("no data", "/Filter /FlateDecode"),
       test::Stream("0 0 5 5 re f",
                    "/PatternType 1 /PaintType 1 /TilingType 1 /BBox [0 0 9 9] /XStep 9 /YStep 9 /Resources << >>"),
       test::Stream("0 0 40 40 re f", "/Subtype /Form /BBox [0 0 200 200] /Group << /S /Transparency >>")});
}

class LosslessEdits : public ContentTest {
 protected:
  void Open(const Sample& sample) {
    // Tests open one sample after another in a loop, so the document of the previous round is
    // closed first.
    if (document_) document_->Close();
    ContentTest::Open(MakePdf(sample));
  }
  std::shared_ptr<ITagTree> Tags() { return GetExistingTagTree(document_->Pdf()); }
  ITagTree::Node Element() { return Tags()->GetRoot()->GetChild(0); }
  // The new P stands under the root next to the H1 of the sample, so content can be given to an
  // element that does not own it yet.
  ITagTree::Node NewElement() { return Tags()->CreateNode({{Tags()->GetRoot(), Element(), nullptr}, u"", u"P"}); }
  // The indexes count the objects directly on the first page. A form is one object there, so index
  // 0 of a page that holds just "/Fm Do" tags the form as a whole and not the text inside it.
  ITagTree::Node Tag(const std::vector<int>& indexes, const ITagTree::Node& element) {
    QPD_Page* page = document_->Page(0)->Content();
    QPD_PageObjectHolder* list = PDFPageGetObjectHolder(page);
    std::vector<PageObjectLocation> objects;
    for (const int index : indexes) objects.push_back({page, list, ListObjects(list).at(index).position});
    return Tags()->TagPageContent(objects, element, nullptr);
  }

  // What other programs find in the saved file.
  std::string Picture() { return Draw(SavedPath()); }
  // Two equal results mean the same pixels at 36 dpi. The option -l 1 ends at the first page, so a
  // change on the second page does not show here.
  std::string Draw(const std::string& path) {
    return test::Output("pdftoppm -r 36 -l 1 " + path + " 2>/dev/null | md5sum");
  }
  // Each call saves the document again under the same name. What is read from the path is
  // therefore the present state, and a test that needs an earlier state has to keep its hash or
  // text, not the path.
  std::string SavedPath() {
    EXPECT_TRUE(document_->SaveAs(folder_.Path("saved.pdf")));
    return folder_.Path("saved.pdf");
  }
  /// "/P 0 ( text image ) ( text )": the sequences with an MCID, all others, and what they hold.
  std::string Sequences() {
    // The QDF form of qpdf writes streams uncompressed and puts a comment line in front of the
    // contents of a page, which is where the search below starts. The NUL bytes are removed so
    // that text in two-byte codes reads as plain letters.
    const std::string source = test::Output("qpdf --qdf " + SavedPath() + " - | tr -d '\\0'");
    const size_t begin = source.find("%% Contents for page 1");
    const std::string content = source.substr(begin, source.find("endstream", begin) - begin);
    // The groups are the number of an MCID, a BDC or BMC, an EMC, a shown word and an inline
    // image. The MCID stands in front of its BDC, so "/H1 <</MCID 0>> BDC (One) Tj EMC" becomes
    // "0(One)". A string counts as shown only if a Tj or TJ follows on the same line, which leaves
    // out a language such as (de) with the operator on a later line. "(Whole word)" never matches
    // because of its blank.
    const std::regex part(R"(/MCID (\d+)|(B[DM]C)|(EMC)|\((\w+)\)[^\n]*?T[jJ]|\b(BI)\b)");
    std::string text;
    for (auto found = std::sregex_iterator(content.begin(), content.end(), part); found != std::sregex_iterator();
         ++found)
      text += (*found)[2].matched ? "(" : (*found)[3].matched ? ")" : (*found)[5].matched ? "#" : found->format("$1$4");
    return text;
  }
};

// The contents of the first page are an array of its stream and object 13, which cannot be
// decoded. Writing the page anew would lose that part, so the edits that touch it are refused,
// whether they come through the content, the properties, the colours, the tags or the order.
TEST_F(LosslessEdits, PageThatCannotBeWrittenTakesNoEdit) {
  Open({.first = Marked("H1", 0, Text("One", 180)) + "/Artifact BMC " + Text("Two", 160) + "EMC",
        .second = Text("Sound", 100),
        .kids = "0",
        .firstContents = "[7 0 R 13 0 R]"});
  const Item one = Find("Text One");
  CColorSpace colors(document_->Pdf());
  colors.Collect({one});
  EXPECT_FALSE(content_->DeleteItems({one}));
  // The damaged page is the target here and the source in the next call. A move writes both pages,
  // so one that cannot be written is enough to refuse it.
  EXPECT_FALSE(content_->MoveItems({Find("Text Sound", 1)}, one, false));
  EXPECT_FALSE(content_->MoveItems({one}, Find("Text Sound", 1), false));
  // One of the two items lies on the sound page. The call is still refused as a whole instead of
  // being done by halves.
  EXPECT_FALSE(content_->MarkItemsAsArtifact({Find("Text Sound", 1), one}, kPageArtifact, 0, ""));
  EXPECT_FALSE(content_->UnwrapItems({Find("Text Two")}));
  EXPECT_FALSE(content_->InsertContainer(GetPage(), "Span"));
  EXPECT_FALSE(one->SetProperty(kContentLanguage, u"de"));
  EXPECT_FALSE(colors.ConvertColors({.target = 2}, u""));
  EXPECT_FALSE(Tag({1}, Element()));
  // This call answers with the new references and not with a bool, so an empty result is its
  // refusal.
  EXPECT_TRUE(Tags()->TagContentItems({Find("Text Two")}, Element(), nullptr).empty());
  EXPECT_FALSE(Tags()->RemoveContentMarks({Element()->GetChild(0)}, kPageArtifact, 0));
  EXPECT_FALSE(content_->GetOrder()->ClearStructure(0));
  // A refused edit leaves no step to undo and does not make the document count as changed.
  EXPECT_EQ(document_->Undo().CountUndo(), 0);
  EXPECT_FALSE(document_->IsChanged());
  // The refusal belongs to the page and not to the document: the second page can still be edited.
  EXPECT_TRUE(content_->DeleteItems({Find("Text Sound", 1)}));
}

// Each case is tried in both directions, first from the form out to the page and then from the
// page into the form. The picture has to be the same afterwards, whether the move was made or
// refused.
TEST_F(LosslessEdits, ContentCrossesTheEdgeOfAFormOnlyWhereItLooksTheSame) {
  const std::string whole = Sample().formEntries;
  // "before" is the state in which the page paints the form, "entries" the dictionary of the form,
  // and "square" what the path sets for itself. With "1 0 0 rg" before it, a path without a colour
  // of its own is red only inside the form and may not cross; one that sets "0 0 1 rg" is blue on
  // both sides and may. The clip from 10 to 110 holds the whole square, but a box that ends at 40
  // cuts it, and so does the triangle, since its corner at (70, 70) lies beyond the line x + y =
  // 100.
  const struct {
    std::string before, entries, square;
    bool moves;
  } cases[] = {
      {"", whole, "", true},
      {"0 g /Faint gs /Full gs 10 10 100 100 re W n 9 w", whole, "", true},
      {"1 0 0 rg", whole, "0 0 1 rg ", true},
      {"1 0 0 rg", whole, "", false},
      {"", "/BBox [0 0 40 40]", "", false},
      {"0 0 40 40 re W n", whole, "", false},
      {"0 0 m 100 0 l 0 100 l W n", whole, "", false},
      {"/Faint gs", whole, "", false},
      {"/Masked gs", whole, "", false},
      {"/Mixing gs", whole, "", false},
      {"", whole, "/Mixing gs ", true},
      {"", whole + " /Group << /S /Transparency /I true >>", "/Mixing gs ", false},
      {"", whole + " /OC 11 0 R", "", false},
      {"1 0 0 1 4 4 cm", whole, "/Pattern cs /Dots scn ", false},
  };
  for (const auto& [before, entries, square, moves] : cases) {
    SCOPED_TRACE(before + entries + square);
    // The q and Q keep the state of the case from reaching the text "Out", which gives the page a
    // place outside the form to move to.
    const std::string paint = "q " + before + " /Fm Do Q\n";
    Open({.first = paint + Text("Out", 180), .form = square + kSquare, .formEntries = entries});
    std::string picture = Picture();
    EXPECT_EQ(content_->MoveItems({Find("Path")}, Find("TextGroup"), false), moves);
    EXPECT_EQ(Picture(), picture);
    // Now the path starts on the page, after the Q and thus without the state in "before", and the
    // form is empty. Moving it in would put it under that state and the box of the form.
    Open({.first = paint + square + kSquare, .formEntries = entries});
    picture = Picture();
    EXPECT_EQ(content_->MoveItems({Find("Path")}, Find("Form"), true), moves);
    EXPECT_EQ(Picture(), picture);
  }
  // These entries name no /Resources, so /Sh is looked up in those of the page. Page 4 has no
  // shading of that name, and the form would paint nothing there.
  Open({.first = "/Fm Do", .second = Text("Other", 180), .form = "/Sh sh", .formEntries = "/BBox [0 0 9 9]"});
  EXPECT_FALSE(content_->MoveItems({Find("Form")}, Find("TextGroup", 1), false)) << "it lives on its page's resources";
}

// Both paintings share one stream, and the element refers to MCID 0 of that stream. An edit of one
// painting must therefore spare the mark or be refused.
TEST_F(LosslessEdits, OnePaintingOfAFormLeavesTheTagsOfTheOther) {
  // The first three edits are expected to succeed and the last three to be refused. Either way the
  // element has to reach "Head" afterwards through the painting that was not edited.
  const std::function<void(int)> edits[] = {
      [&](int page) { EXPECT_TRUE(content_->DeleteItems({Find("Form", page)})); },
      [&](int page) { EXPECT_TRUE(content_->MarkItemsAsArtifact({Find("Form", page)}, kPageArtifact, 0, "")); },
      [&](int page) { EXPECT_TRUE(content_->MarkItemsAsArtifact({Find("Text Head", page)}, kPageArtifact, 0, "")); },
      [&](int page) { EXPECT_FALSE(Find("Text Head", page)->SetProperty(kContentLanguage, u"de")); },
      [&](int page) { EXPECT_FALSE(content_->MoveItems({Find("Text Loose", page)}, Find("Form", page), true)); },
      [&](int page) { EXPECT_FALSE(content_->MoveItems({Find("Text Head", page)}, Find("Text Loose", page), false)); },
  };
  const std::string content = "/Fm Do " + Text("Loose", 20);
  for (const auto& edit : edits) {
    // The other painting is on another page, then on the same one.
    for (const int page : {1, 0}) {
      // For page 1 each page paints the form once. For page 0 the first page paints it twice and
      // the second page is empty.
      Open({.first = page ? content : content + "/Fm Do",
            .second = page ? content : "",
            .form = Marked("H1", 0, Text("Head", 180)),
            .kids = "<< /Type /MCR /MCID 0 /Stm 5 0 R >>"});
      edit(page);
      // The saved bytes are opened as a new document, so the check reads what the file says and
      // not what the edited tree still remembers. The copy has its own name because saved.pdf is
      // written again by each save.
      document_ = editor_.Open(folder_.Write("again.pdf", test::Read(SavedPath())));
      // This stops the test if the element is gone, since the next line would go through a null
      // node.
      ASSERT_TRUE(Element()) << &edit - edits << " on " << page;
      EXPECT_TRUE(Element()->GetChild(0)->GetDisplayText().starts_with(u"Head")) << &edit - edits << " on " << page;
    }
  }
}

// Here each page paints the form once and the edit touches only a part of it. A change of the
// shared stream would show on the other page as well, so it is refused; only the last case leaves
// the sequences as they are.
TEST_F(LosslessEdits, PartOfATaggedFormStaysAsTheOtherPageHasIt) {
  // The frame selects as a user would on the page. With exactText a frame may catch a part of a
  // word instead of the whole text object.
  const auto frame = [&](uint32_t type, const FloatRect& rect) {
    IPDF_Order& order = *content_->GetOrder();
    return order.TagSelectionAs(type, order.GetPageIterator(0)->GetItemsInRect(rect, false, /*exactText=*/true));
  };
  const struct {
    std::function<bool()> edit;
    // Refusal is the rule in this table, so only the case that is accepted has to say so.
    bool isRefused = true;
  } cases[] = {
      {[&] { return content_->DeleteItems({Find("Text Line")}); }},
      {[&] { return content_->MarkItemsAsArtifact({Find("Text Line")}, kPageArtifact, 0, ""); }},
      {[&] { return Tags()->RemoveContentMarks({Element()->GetChild(1)}, kPageArtifact, 0); }},
      {[&] {
        CColorSpace colors(document_->Pdf());
        colors.Collect({Find("Text Line")});
        return colors.ConvertColors({.target = 2}, u"");
      }},
      {[&] {
        // The frame is 25 points wide and catches just the beginning of "Head". Tagging it would
        // mean cutting the text in the stream that the other page paints too.
        return frame(kTagAsHeading2, {0, 170, 25, 200});
      }},
      {[&] {
        // The whole word is framed, but an artifact must lose its MCID, and the other page still
        // needs it.
        return frame(kTagAsArtifact, {0, 170, 200, 200});
      }},
      {[&] {
         // The same frame with a heading is accepted: the sequence stays in one piece and its
         // content goes on being tagged on both pages.
         return frame(kTagAsHeading2, {0, 170, 200, 200});
       },
       false},
  };
  for (const auto& [edit, isRefused] : cases) {
    SCOPED_TRACE(&edit - &cases[0].edit);
    Open({.first = "/Fm Do",
          .second = "/Fm Do",
          .form = Marked("H1", 0, Text("Head", 180)) + Marked("H1", 1, Text("Line", 160)),
          .kids = "<< /Type /MCR /MCID 0 /Stm 5 0 R >> << /Type /MCR /MCID 1 /Stm 5 0 R >>"});
    EXPECT_EQ(edit(), !isRefused);
    // The document counts as changed exactly when the edit was accepted, so a refusal that had
    // already altered something would be noticed.
    EXPECT_EQ(document_->IsChanged(), !isRefused);
    for (const char* text : {"Text Head", "Text Line"})
      for (const int page : {0, 1}) EXPECT_TRUE(content_->FindTagNodeOfItem(Find(text, page))) << text << page;
  }
}

// These edits take the whole form on the first page out of its element or give it to another one.
// The second page still paints the form and must go on reading "Head" as an H2.
TEST_F(LosslessEdits, TheOtherPageKeepsTheTagsOfAFormThatOneLoses) {
  const std::function<void()> edits[] = {
      [&] { content_->DeleteItems({Find("Form")}); },
      [&] { content_->MarkItemsAsArtifact({Find("Form")}, kPageArtifact, 0, ""); },
      [&] { Tag({0}, NewElement()); },
      [&] { content_->GetOrder()->ClearStructure(0); },
  };
  for (const auto& edit : edits) {
    SCOPED_TRACE(&edit - edits);
    Open({.first = "/Fm Do",
          .second = "/Fm Do",
          .form = Marked("H2", 0, Text("Head", 180)),
          .kids = "<< /S /H2 /P 10 0 R /K << /Type /MCR /MCID 0 /Stm 5 0 R >> >>"});
    const std::string before = Tree();
    edit();
    // The saved file has to show "Head" below an H2 that is itself nested in the H1, which is why
    // the lines are indented.
    EXPECT_NE(StructText().find("H2 (block)\n    \"Head\"\n"), std::string::npos) << StructText();
    EXPECT_EQ(Find("Text Head", 1)->GetTagType(), u"H2");
    // A single step takes back the change of the page together with that of the structure.
    document_->Undo().Undo();
    EXPECT_EQ(Tree(), before);
    EXPECT_EQ(Find("Text Head")->GetTagType(), u"H2");
  }
}

TEST_F(LosslessEdits, TheOtherPageKeepsTheTagsOfAFormWhenOneIsDeleted) {
  for (const bool replaces : {false, true}) {
    Open({.first = "/Fm Do",
          .second = "/Fm Do",
          .form = Marked("H2", 0, Text("Head", 180)),
          .kids = "<< /S /H2 /P 10 0 R /K << /Type /MCR /MCID 0 /Stm 5 0 R >> >>"});
    if (replaces) {
      document_->ReplacePages({0});
    } else {
      document_->DeletePages({0});
    }
    // Deleting the first page moves the second one down to index 0, while replacing leaves it at
    // index 1.
    EXPECT_EQ(Find("Text Head", replaces ? 1 : 0)->GetTagType(), u"H2");
  }
}

// Only the first page is collected, but the form belongs to both. Its colour is left alone so that
// the second page does not change, and the rest of the first page is converted all the same.
TEST_F(LosslessEdits, ColoursOfTheRestAreConverted) {
  Open({.first = "1 0 0 rg " + Text("Own", 20) + "/Fm Do",
        .second = "/Fm Do",
        .form = "0 0 1 rg " + Marked("H1", 0, Text("Head", 180)),
        .kids = "<< /Type /MCR /MCID 0 /Stm 5 0 R >>"});
  CColorSpace colors(document_->Pdf());
  colors.Collect({GetPage()});
  EXPECT_TRUE(colors.ConvertColors({.target = 1}, u""));
  // The conversion returns true because the page's own text was converted. That something on page
  // 0 was left out is told only by this set.
  EXPECT_EQ(colors.GetRefusedPages(), std::set<int>{0});
  for (const auto& [text, name] : {std::pair("Text Own", u"DeviceGray"), {"Text Head", u"DeviceRGB"}}) {
    // The colours are collected anew for each text, so that the name describes that text alone:
    // gray for the one on the page, still RGB for the one in the form.
    colors.Collect({Find(text)});
    EXPECT_EQ(colors.GetColorSpaceName(u""), name);
  }
}

// The layer is switched off. A text moved out of its sequence would appear, and one moved in would
// vanish, so both are refused. Moves that stay on one side of the border are allowed.
TEST_F(LosslessEdits, HiddenContentStaysHiddenWhenItMoves) {
  Open({.first = "/OC /Off BDC " + Text("Hidden", 180) + Text("Secret", 160) + "EMC " + Text("Seen", 140) +
                 Text("Last", 120)});
  const std::string picture = Picture();
  EXPECT_FALSE(content_->MoveItems({Find("Text Hidden")}, Find("Text Seen"), false));
  EXPECT_FALSE(content_->MoveItems({Find("Text Last")}, Find("Text Hidden"), false));
  EXPECT_TRUE(content_->MoveItems({Find("Text Hidden")}, Find("Text Secret"), false));
  EXPECT_TRUE(content_->MoveItems({Find("Text Seen")}, Find("Text Last"), false));
  EXPECT_EQ(Picture(), picture);
}

// The kid is the bare number 0, which means a sequence of the page's own stream. The page has
// none, so the reference is taken to mean the one in the form that it paints.
TEST_F(LosslessEdits, ReferenceMayLeaveOutItsForm) {
  Open({.first = "/Fm Do", .form = Marked("P", 0, Text("Inside", 180)), .kids = "0"});
  const ITagTree::Node reference = Element()->GetChild(0);
  EXPECT_EQ(reference->GetDisplayText(), u"Inside");
  EXPECT_EQ(reference->GetPageIndexes().size(), 1u);
  EXPECT_EQ(reference->GetContentItems().size(), 1u);
  EXPECT_EQ(content_->FindTagNodeOfItem(Find("Text Inside")), reference);
  EXPECT_TRUE(Element()->SetType(u"H2"));
  // The type is also written into the sequence inside the form, which began as a P.
  EXPECT_EQ(Find("Text Inside")->GetProperty(kContentTag), u"H2");

  // Content that another reference names is not meant.
  Open({.first = "/Fm Do",
        .form = Marked("P", 0, Text("Inside", 180)),
        .kids = "0 << /Type /MCR /MCID 0 /Stm 5 0 R >>"});
  EXPECT_EQ(Element()->GetChild(0)->GetDisplayText(), u"");
  EXPECT_EQ(Element()->GetChild(1)->GetDisplayText(), u"Inside");
}

// Text inside the form would have two owners if the form were marked as a whole and the P in it
// kept its MCID. The inner mark gives way, and one step of undo brings it back with its element.
TEST_F(LosslessEdits, FormThatIsMarkedAsAWholeLosesItsInnerTags) {
  const struct {
    std::function<void()> edit;
    std::string inside, structure;
  } cases[] = {
      {[&] { content_->MarkItemsAsArtifact({Find("Form")}, kPageArtifact, 0, ""); }, "Container Artifact", ""},
      {[&] { Tag({0}, Element()); }, "TextGroup", "H1 (block)\n  \"Head\"\n"},
  };
  for (const auto& [edit, inside, structure] : cases) {
    // The Span carries only a language and no MCID, so it has to survive. The check below looks at
    // what its first child has become.
    Open({.first = "/Fm Do",
          .form = "/Span <</Lang (de)>> BDC " + Marked("P", 7, Text("Head", 180)) + "EMC",
          .kids = "<< /S /P /P 10 0 R /K << /Type /MCR /MCID 7 /Stm 5 0 R >> >>"});
    const std::string before = Tree();
    edit();
    EXPECT_TRUE(test::Describe(*Find("Container Span")->GetChild(0)).starts_with(inside + "\n")) << Tree();
    EXPECT_EQ(StructText(), structure);
    document_->Undo().Undo();
    EXPECT_EQ(Tree(), before);
    EXPECT_EQ(Find("Text Head")->GetTagType(), u"P");
  }
}

// An inline image is written inside the content stream and is no object of its own, so it must be
// written out again at its place among the texts whenever the sequence around it is moved or
// changed.
TEST_F(LosslessEdits, InlineImagesGoWithTheirContainer) {
  const struct {
    std::function<bool(const Item&)> edit;
    std::string sequences;
  } cases[] = {
      {[&](const Item& figure) { return content_->DeleteItems({figure}); }, "Two"},
      {[&](const Item& figure) { return content_->MarkItemsAsArtifact({figure}, kPageArtifact, 0, ""); }, "(#One#)Two"},
      {[&](const Item& figure) { return content_->MoveItems({figure}, GetPage()->GetChild(2), false); }, "Two0(#One#)"},
      {[&](const Item& figure) { return content_->MoveItems({GetPage()->GetChild(2)}, figure, true); }, "0(Two#One#)"},
  };
  for (const auto& [edit, sequences] : cases) {
    // The Figure has an image on each side of its text, so an image that is lost or changes sides
    // shows in the result. Child 2 of the page is the text group of "Two": child 0 is the Group
    // and child 1 the Figure.
    Open({.first = Marked("Figure", 0, kImage + Text("One", 180) + kImage) + Text("Two", 160), .kids = "0"});
    // The sample is read once before the edit, so a failure here points at reading or saving and
    // not at the edit.
    EXPECT_EQ(Sequences(), "0(#One#)Two");
    EXPECT_TRUE(edit(Find("Container Figure 0")));
    EXPECT_EQ(Sequences(), sequences);
  }
}

// The samples are an inline image, a hidden layer beside a visible square, and a form that takes
// its shading from the resources of the page. Each needs something besides the plain objects to
// look the same in a new file.
TEST_F(LosslessEdits, SavedSelectionLooksAsOnItsPage) {
  const Sample pages[] = {
      {.first = kImage},
      {.first = "/OC /Off BDC " + Text("Hidden", 180) + "EMC " + kSquare},
      {.first = "/Fm Do", .form = "/Sh sh", .formEntries = "/BBox [0 0 90 90]"},
  };
  const std::string path = folder_.Path("selection.pdf");
  for (const Sample& sample : pages) {
    Open(sample);
    // Nobody has read the page's items.
    GetContentMgr().RemoveDocContent(document_->Pdf());
    // The content held so far was dropped from the manager, so it is fetched again. Saving then
    // has to read the page by itself.
    content_ = GetContentMgr().GetDocContent(document_->Pdf(), true);
    ASSERT_TRUE(content_->SaveItemsAsDocument({GetPage()}, text::WindowsPath(path)));
    EXPECT_EQ(Draw(path), Picture()) << sample.first;
  }
  // Only the path inside the form is selected, yet it is the form that belongs to the hidden
  // layer. The path must not become visible in the new file.
  Open({.first = "/Fm Do", .form = kSquare, .formEntries = "/BBox [0 0 90 90] /OC 11 0 R"});
  ASSERT_TRUE(content_->SaveItemsAsDocument({Find("Path")}, text::WindowsPath(path)));
  EXPECT_EQ(Draw(path), Picture());
}

// The square in the form sets no colour and takes the red that the page sets before painting it.
// Collecting the path must report that red as RGB, and the conversion must not turn it into the
// default black.
TEST_F(LosslessEdits, ColoursAreThoseThatThePageShows) {
  Open({.first = Marked("Figure", 0, kImage) + "1 0 0 rg /Fm Do", .form = kSquare, .kids = "0"});
  const std::string picture = Picture();
  CColorSpace colors(document_->Pdf());
  // The root leads to the image through the tags, and the path leads into the form, which is not
  // tagged at all.
  for (const auto& node : std::vector<std::shared_ptr<IPDFTreeNode>>{Tags()->GetRoot(), Find("Path")}) {
    EXPECT_TRUE(colors.Collect({node}));
    EXPECT_EQ(colors.GetColorSpaceName(u""), u"DeviceRGB");
    EXPECT_TRUE(colors.ConvertColors({.target = 2}, u""));
    EXPECT_EQ(Picture(), picture);
  }
}

TEST_F(LosslessEdits, SequencesStayWholeOrAreCutCleanly) {
  const std::string one = Text("One", 180), two = Text("Two", 160), three = Text("Three", 140), four = Text("Four", 20);
  // The replacement text stands for all three words together. Cutting the sequence would repeat or
  // lose it, so an edit of "Two" alone is refused or, when it becomes an artifact, widened to the
  // whole sequence.
  const std::string replaced = "/Span <</MCID 0 /ActualText (Whole word)>> BDC " + one + two + three + "EMC";
  const std::string nested = Marked("H1", 0, one + Marked("Span", 1, two) + three);
  const std::string layer = "/OC /Off BDC " + one + two + "EMC";
  // Hiding the inner Span gives "0(One)(Two)2(Three)": the outer sequence is cut so that the
  // artifact does not lie in tagged content, and the rest gets the number 2, as 1 is already used.
  // Hiding the outer one leaves "Two" with its number 1.
  const auto hide = [&](int kid) { Tags()->RemoveContentMarks({Element()->GetChild(kid)}, kPageArtifact, 0); };
  const struct {
    std::string content, kids;
    std::function<void()> edit;
    std::string sequences;
  } cases[] = {
      {replaced, "0", [&] { Tag({1}, NewElement()); }, "0(OneTwoThree)"},
      {replaced, "0", [&] { Tags()->TagContentItems({Find("Text Two")}, NewElement(), nullptr); }, "0(OneTwoThree)"},
      {replaced, "0", [&] { content_->MarkItemsAsArtifact({Find("Text Two")}, 0, 0, ""); }, "((OneTwoThree))"},
      {replaced, "0", [&] { Element()->SetType(u"H2"); }, "0(OneTwoThree)"},
      {replaced + " " + four, "0", [&] { content_->MoveItems({Find("Text Two")}, Find("Text Four"), false); },
       "0(OneTwoThree)Four"},
      {replaced + " " + four, "0",
       [&] { EXPECT_TRUE(content_->MoveItems({Find("Text Two")}, Find("Text One"), false)); }, "0(OneTwoThree)Four"},
      {replaced + " " + four, "0",
       [&] { content_->MoveItems({Find("Container Span 0")}, GetPage()->GetChild(2), false); }, "Four0(OneTwoThree)"},
      {Marked("H1", 0, four) + "/Span <</ActualText (Whole word)>> BDC " + kSquare + one + kImage + two + "EMC", "0",
       [&] {
         Tag({0}, NewElement());
         // The untagged Span is taken into sequence 1 as a whole, with its replacement text and
         // with the image between the two words.
         editor_.Run("Accessibility_Check_MakePDFUA", false);
       },
       "0(Four)1((One#Two))"},
      {nested, "0 1", [&] { hide(1); }, "0(One)(Two)2(Three)"},
      {nested, "0 1", [&] { hide(0); }, "(One)(1(Two))(Three)"},
      {layer, "", [&] { Find("Text One")->SetProperty(kContentLanguage, u"de"); }, "((One)Two)"},
      {layer, "",
       [&] {
         // The sequence of the layer must keep its tag OC, or the content would leave the layer.
         // Tag and language go to one more sequence that both properties share.
         Find("Container OC")->SetProperty(kContentTag, u"Quote");
         Find("Container OC")->SetProperty(kContentLanguage, u"de");
       },
       "((OneTwo))"},
      {one + Marked("Link", 0, "") + two, "0",
       [&] {
         // The empty Link sequence disappears and the two texts share one new sequence. It gets
         // the number 1 and not the old 0.
         Tag({0, 1, 2}, NewElement());
       },
       "1(OneTwo)"},
      {one + "/Sh sh " + two, "",
       [&] {
         // The shading between the two texts is not selected, so one sequence cannot span them and
         // two are made.
         Tag({0, 2}, Element());
       },
       "0(One)1(Two)"},
  };
  for (const auto& [content, kids, edit, sequences] : cases) {
    SCOPED_TRACE(content);
    Open({.first = content, .kids = kids});
    const std::string picture = Picture(), text = Saved("pdftotext", "-");
    edit();
    EXPECT_EQ(Sequences(), sequences);
    // No kid in the structure may point at a sequence that is gone, even where a sequence was cut,
    // merged or dropped.
    EXPECT_EQ(test::CountReferencesWithoutContent(document_->Pdf()), 0);
    EXPECT_EQ(Picture(), picture);
    EXPECT_EQ(Saved("pdftotext", "-"), text);
  }
}

// Number 0 is in use before the conversion, so the new sequences have to go on with 1 and 2. The
// empty Span lies between "Two" and "Three" and keeps them from sharing one.
TEST_F(LosslessEdits, ConversionGivesNoMCIDTwice) {
  Open({.first = Marked("H1", 0, Text("One", 180)) + Text("Two", 160) + "/Span BMC EMC " + Text("Three", 140),
        .kids = "0"});
  // With a way back from the page the structure is kept.
  Tag({0}, NewElement());
  editor_.Run("Accessibility_Check_MakePDFUA", false);
  EXPECT_EQ(Sequences(), "0(One)1(Two)()2(Three)");
}

// An item may be held longer than its content exists. After the deletions it answers with null, -1
// or false, and moves that name it as the item or as the target are refused.
TEST_F(LosslessEdits, RemovedItemsAnswerNeutrally) {
  Open({.first = Marked("H1", 0, Text("One", 180)), .second = Text("Two", 180) + Text("Three", 160), .kids = "0"});
  // The items are fetched before anything is deleted, since they could not be found afterwards.
  const Item container = Find("Container H1 0"), text = Find("Text One"), page = GetPage(), stays = Find("Text Two", 1);
  content_->DeleteItems({container});
  document_->DeletePages({0});
  for (const Item& item : {container, text, page}) {
    EXPECT_FALSE(item->GetParent());
    EXPECT_EQ(item->GetPageIndex(), -1);
    EXPECT_EQ(item->GetMCID(nullptr), -1);
    EXPECT_FALSE(item->GetPageObject());
    EXPECT_FALSE(item->SetProperty(kContentLanguage, u"de"));
    EXPECT_FALSE(content_->MoveItems({item}, stays, false));
    EXPECT_FALSE(content_->MoveItems({stays}, item, true));
  }
  // The second page has become the first, and an item that was held all along knows its new index.
  EXPECT_EQ(stays->GetPageIndex(), 0);
}

}  // namespace
}  // namespace lumarch
