// The entries that tag regions, clean files and reach the plug-in's own services.
#include "extension/guarded_entry.h"
#include "platform/interface/accessibility_rules.h"
#include "platform/interface/arrays.h"
#include "platform/interface/document.h"
#include "platform/interface/page.h"
#include "platform/interface/pdf_annotation.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/struct_tree.h"
#include "platform/text/paths.h"
#include "platform/windows/desktop.h"
#include "platform/windows/file_dialog.h"
#include "tests/extension/extension_test.h"
#include "tests/random/random_tag_series.h"
#include "tests/support/outlined_pdf.h"
#include "tests/support/panel_user.h"

namespace lumarch_extension {
namespace {

class Services : public ExtensionTest {
 protected:
  static bool TagRegion(QN_Document* document, const TemplateTagRegion& region) {
    return Call(kTagPageRegion, document->Pdf(), &region);
  }
  std::u16string Path(const std::string& name) const { return text::WindowsPath(folder_.Path(name)); }
};

TEST_F(Services, TableHasEveryEntryButOne) {
  // A version above the table's own is not found. Entry 34 is the one that must be null: a null
  // elsewhere fails, and so does an entry at 34.
  EXPECT_FALSE(HFTManagerFindTable(kTableName, kTableVersion + 1));
  QN_HFT* table = HFTManagerFindTable(kTableName, kTableVersion);
  for (int i = 0; i < kEntryCount; ++i) EXPECT_EQ(HFTManagerGetEntry(table, i) == nullptr, i == 34) << i;
}

int32_t RunOutOfMemory(const char*) { throw std::bad_alloc(); }

TEST(GuardedEntry, AnswersWithItsFailureWhenSomethingIsThrown) {
  // The guard turns the exception into a return value, which is 0 unless the second template
  // argument names another, here -1.
  EXPECT_EQ(accessibility_plugin::GuardedEntry<RunOutOfMemory>::Call(""), 0);
  EXPECT_EQ((accessibility_plugin::GuardedEntry<RunOutOfMemory, -1>::Call("")), -1);
}

TEST_F(Services, RegionsOfAPageComeIntoOnePart) {
  // The strokes draw a grid of two rows, y 75 to 95 and 95 to 115, split at x 90. So a and b fall
  // into the upper row and become TH, while c and d in the lower one become TD.
  QN_Document* document = Open({{Text("First", 10, 180) + "10 140 50 20 re f\n" + Text("a", 10, 100) +
                                 Text("b", 100, 100) + "5 75 190 20 re 5 95 190 20 re 90 75 m 90 115 l S\n" +
                                 Text("c", 10, 80) + Text("d", 100, 80) + Text("Last", 10, 20)}});
  // A page index below 0 is refused and leaves the document unchanged.
  EXPECT_FALSE(TagRegion(document, {-1, kTextRegion, {0, 0, 200, 200}}));
  EXPECT_FALSE(document->IsChanged());
  EXPECT_TRUE(TagRegion(document, {0, kTextRegion, {0, 170, 200, 200}}));
  // The same area is tagged a second time, yet First stands just once in the outline: its content
  // is taken over, not doubled.
  EXPECT_TRUE(TagRegion(document, {0, 7, {0, 170, 200, 200}})) << "It takes all that the part held.";
  EXPECT_TRUE(TagRegion(document, {0, kFigureRegion, {0, 130, 200, 170}}));
  EXPECT_TRUE(TagRegion(document, {0, kTableRegion, {0, 70, 200, 120}}));
  // The blank page goes in front, so the tagged page has index 1 from here on, and page 0 has
  // nothing to tag.
  document->InsertBlankPages(0, 1);
  EXPECT_TRUE(TagRegion(document, {1, kTextRegion, {0, 0, 200, 40}}));
  EXPECT_FALSE(TagRegion(document, {0, kTextRegion, {0, 0, 200, 200}}));
  const std::string start = R"(Part(P("First") Figure("") Table(TR(TH("a") TH("b")) TR(TD("c") TD("d"))))";
  EXPECT_EQ(Outline(document), start + R"( P("Last")) Part)");
  EXPECT_NE(Source(document).find("/BBox"), std::string::npos);

  // Two undos take away both the childless second Part and the paragraph Last.
  document->Undo().Undo();
  document->Undo().Undo();
  EXPECT_EQ(Outline(document), start + ")");
}

TEST_F(Services, ARegionFillsNothingThatIsEmptyOutsideOfItsPart) {
  // The image in the drawing fills 60 20 to 80 40, exactly the /BBox of this figure, which has no
  // content. Even so the image goes into the Figure of the new Part, and the empty fourth table
  // cell does not receive the new text either.
  const std::string figure = "Figure{/Alt (said) /Pg 4 0 R /A << /O /Layout /BBox [60 20 80 40] >>}()";
  const std::string drawing = "q 20 0 0 20 60 20 cm BI /W 1 /H 1 /BPC 8 /CS /G ID A EI Q\n" + Text("new", 60, 165);
  QN_Document* document = editor_.Open(folder_.Write(
      "tagged.pdf", test::OutlinedPdf("Table(TR(TD(a) TD(b)) TR(TD(c) TD())) P(d " + figure + ")", "", drawing)));
  EXPECT_TRUE(TagRegion(document, {0, kFigureRegion, {55, 15, 85, 45}}));
  EXPECT_TRUE(TagRegion(document, {0, kTextRegion, {55, 160, 100, 175}}));
  EXPECT_EQ(Outline(document),
            R"(Document(Table(TR(TD("a") TD("b")) TR(TD("c") TD)) P("d")) Part(Figure("") P("new")))");
}

TEST_F(Services, ACaptionInARegionStandsBesideItsTable) {
  const std::string rows = "5 75 190 20 re 5 95 190 20 re 90 75 m 90 115 l S\n" + Text("a", 10, 100) +
                           Text("b", 100, 100) + Text("c", 10, 80) + Text("d", 100, 80);
  const std::string table = R"(Table(TR(TH("a") TH("b")) TR(TD("c") TD("d"))))",
                    caption = R"(Caption("Table 1: Animals of the isle"))";
  for (const bool isAbove : {true, false}) {
    QN_Document* document =
        Open({{Text("Table 1: Animals of the isle", 10, isAbove ? 122 : 62) + rows + Text("Last", 10, 20)}});
    // Last is tagged first and so comes first in the Part, although it stands below the table on
    // the page.
    EXPECT_TRUE(TagRegion(document, {0, kTextRegion, {0, 0, 200, 40}}));
    // From y 55 to 140 the region takes in the grid, 75 to 115, and the caption at either 122 or
    // 62. The caption becomes a sibling of the Table, before or after it as on the page.
    EXPECT_TRUE(TagRegion(document, {0, kTableRegion, {0, 55, 200, 140}}));
    EXPECT_EQ(Outline(document),
              R"(Part(P("Last") )" + (isAbove ? caption + " " + table : table + " " + caption) + ")");
  }
}

TEST_F(Services, RepeatedTextIsRemovedFromACopy) {
  const std::string footer = Text("Footer", 10, 5);
  const std::string inForm = footer + "q 1 0 0 1 50 100 cm /Fm Do Q";
  // What is left shows what counts as repeated. In the first case DRAFT goes from three pages
  // despite its other case, trailing space and shifted place. In the second it goes although it is
  // drawn through the form, while Footer at the bottom stays on all three pages. In the third,
  // Once stands on both of two pages and stays.
  const struct {
    std::vector<std::string> pages;
    const char* left;
  } cases[] = {
      {{footer + Text("DRAFT", 50, 100), footer + Text("draft ", 60, 90), Text("DRAFT", 50, 100) + Text("End", 9, 50)},
       "Footer Footer End "},
      {{inForm, inForm, inForm}, "Footer Footer Footer "},
      {{Text("Once", 50, 100) + footer, Text("Once", 50, 100) + footer}, "Once Footer Once Footer "},
      {{Text("One", 50, 100), Text("Two", 50, 100)}, "One Two "}};
  for (const auto& [pages, left] : cases) {
    const std::string source = Sample{.pages = pages, .form = Text("DRAFT", 0, 2)}.Pdf();
    folder_.Write("a.pdf", source);
    EXPECT_EQ(Call(kRemoveRepeatedTextToFile, Path("a.pdf").c_str(), Path("b.pdf").c_str(), u"unneeded"), 1);
    EXPECT_EQ(std::regex_replace(Read("pdftotext", folder_.Path("b.pdf"), "-"), std::regex("\\s+"), " "), left);
    // The source must keep its bytes, as the result goes to another path.
    EXPECT_EQ(test::Read(folder_.Path("a.pdf")), source);
  }
  // The same path for source and target is accepted, and the third text may be null; a source that
  // does not exist gives 0.
  EXPECT_EQ(Call(kRemoveRepeatedTextToFile, Path("a.pdf").c_str(), Path("a.pdf").c_str(), nullptr), 1);
  EXPECT_EQ(Call(kRemoveRepeatedTextToFile, Path("none.pdf").c_str(), Path("b.pdf").c_str(), nullptr), 0);
  // The files are worked on without being left open in the application.
  EXPECT_TRUE(editor_.Application().Documents().empty());
}

TEST_F(Services, LinkIsTaggedWithItsText) {
  QN_Document* document = Open({{Text("See this", 10, 100, 0) + Text("page now", 10, 88, 0)},
                                "/K " + Element("P", "0"),
                                "/Annots [6 0 R]",
                                "",
                                {"<< /Type /Annot /Subtype /Link /Rect [30 98 48 110] >>"}});
  const HostHolder<IntArrayDestroy> starts(IntArrayNew());
  const HostHolder<IntArrayDestroy> ends(IntArrayNew());
  // Starts and ends are parallel arrays, here with one range. It begins after the four characters
  // of "See " and runs over the line break into the second line. Both lines share MCID 0, so the
  // Link has to take a part of one marked content, beginning with "this".
  IntArrayAdd(starts, 4);
  IntArrayAdd(ends, 13);
  Call(kRetagSelectionWithLinks, document->View().PageView(0), DocumentGetTextPage(document, 0, 0), starts.Get(),
       ends.Get(), PDFAnnotListGetAt(PageGetAnnotList(document->Page(0)), 0));
  EXPECT_TRUE(std::regex_search(Outline(document), std::regex("Link.*\"this page.*now"))) << Outline(document);
}

TEST_F(Services, ReachThePlugIn) {
  QN_Document* document = Open({{Text("One", 10, 100)}});
  // With false, an untagged document gives no tree and none is made for it; the second entry, with
  // both flags true, then answers with one.
  EXPECT_FALSE(Call(kGetStructTreeHandle, document->Pdf(), false));
  EXPECT_TRUE(Call(kGetStructTreeHandleEx, document->Pdf(), true, true));
  EXPECT_TRUE(Call(kApplyFix, document->Pdf(), kTabOrderRule, nullptr));
  EXPECT_FALSE(Call(kApplyFix, document->Pdf(), kExtractionRule, nullptr));
  EXPECT_NE(Source(document).find("/Tabs /S"), std::string::npos);
  // The entry answers with the value it replaces: true at first, then the false just set. The
  // second call also puts the flag back for later tests.
  EXPECT_TRUE(Call(kSetAppFlag, false));
  EXPECT_FALSE(Call(kSetAppFlag, true));
}

TEST_F(Services, PanelsFollowWhatIsDoneBehindTheirBacks) {
  QN_Document* document = Open({{Text("One", 10, 100, 0)}, "/K " + Element("P", "0")});
  const test::PanelUser tags(editor_, "ShowHideTags");
  // The type is changed on the document's own structure element, past the tag tree, so the open
  // panel cannot know of it yet.
  StructElementSetType(StructTreeGetKid(Call(kGetStructTreeHandle, document->Pdf(), false), 0), "H1");
  // There is no panel 3, so the call gives 1 and the tags panel keeps its old rows. Panel 0 is the
  // tags panel: that call gives 0, and H1 appears.
  EXPECT_EQ(Call(kRefreshPanel, 3), 1);
  EXPECT_EQ(tags.Print().find("<H1>"), std::string::npos);
  EXPECT_EQ(Call(kRefreshPanel, 0), 0);
  EXPECT_NE(tags.Print().find("<H1>"), std::string::npos);
  // The tag tree goes while the panel is open, and none of the panel's rows may be left stale by
  // that.
  Call(kReleaseTagTree, document->Pdf());
  EXPECT_EQ(test::FindStaleTagRows(*document), "");
}

TEST_F(Services, StructureIsClearedThroughTheOrderPanel) {
  QN_Document* document = Open({{Text("One", 10, 100)}});
  const TemplateTagRegion page = {0, kTextRegion, {0, 0, 200, 200}};
  ASSERT_TRUE(TagRegion(document, page));
  // Without the order panel this does nothing. Once the panels have been shown, the same call
  // empties the structure, and the page can then be tagged anew.
  Call(kClearDocumentStructure, document->Pdf());
  EXPECT_EQ(Outline(document), R"(Part(P("One")))") << "The panel has no view of it.";
  for (const char* panel : {"ShowHideTags", "ShowHideAccContent", "ShowHideOrder"}) editor_.ShowPanel(panel);
  Call(kClearDocumentStructure, document->Pdf());
  EXPECT_EQ(Outline(document), "");
  for (const uint32_t panel : {0, 1, 2}) EXPECT_EQ(Call(kRefreshPanel, panel), 0) << panel;
  EXPECT_TRUE(TagRegion(document, page));
  EXPECT_EQ(Outline(document), R"(Part(P("One")))");
}

TEST_F(Services, ExportWhatMayBeExported) {
  QN_Document* document = Open({{Text("One", 10, 100, 0)}, "/K " + Element("P", "0")});
  for (const auto& [kind, name, start] : {std::tuple(1, "a.xml", "<?xml"), std::tuple(2, "a.txt", "\xEF\xBB\xBFOne")}) {
    // The export opens a file dialog and returns when that is done, so the step that chooses the
    // path must be queued beforehand.
    windows::QueueStep([path = Path(name)] { dynamic_cast<CFileDialog&>(*CWnd::FromHandle(GetFocus())).Choose(path); });
    EXPECT_TRUE(Call(kExportDocument, kind));
    EXPECT_TRUE(test::Read(folder_.Path(name)).starts_with(start));
  }
  windows::TakeShellCalls();
  // The document's own permission decides: the call now answers false and shows the message
  // announced here before it.
  document->exportAllowed = false;
  editor_.Expect(u"do not allow");
  EXPECT_FALSE(Call(kExportDocument, 0));
}

}  // namespace
}  // namespace lumarch_extension
