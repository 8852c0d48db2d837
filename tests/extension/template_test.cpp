// A document is tagged as its template is. What was saved is read by other programs.
#include "platform/interface/pdf_object.h"
#include "tests/extension/extension_test.h"
#include "tests/random/random_tag_series.h"

namespace lumarch_extension {
namespace {

/// The lines of the template's page, by MCID. A link lies within its paragraph, and the label comes before its text.
const struct {
  const char* text;
  int x;
  int y;
} kLines[] = {{"Title", 10, 160}, {"See", 10, 140},    {"this", 32, 140}, {"page.", 54, 140}, {"1.", 10, 120},
              {"Item", 30, 120},  {"Caption", 10, 60}, {"Head", 10, 100}, {"Cell", 60, 80},   {"Chapter", 10, 188}};

// When marked, the entries get MCIDs in table order, so "Title" is 0 and "Chapter" is 9; otherwise
// each gets -1, and the rule at the foot is never marked. A new entry shifts or takes the numbers
// that kTemplate refers to.
std::string Lines(bool isMarked) {
  std::string content = "0 0 m 200 0 l S\n";
  for (int mcid = 0; const auto& [text, x, y] : kLines) content += Text(text, x, y, isMarked ? mcid++ : -1);
  return content;
}

// The numbers in the elements are the MCIDs from Lines(true), and 10 is the rectangle added here.
// The role map names /Body, which an element uses, and /Unused, which none does, so that a test
// can tell whether only the roles in use are carried over.
const Sample kTemplate = {
    {Lines(true) + "/Figure << /MCID 10 >> BDC 150 20 30 30 re f EMC"},
    "/RoleMap << /Body /P /Unused /P >> /K " +
        Element("Document", Element("RunningTitle", "9") + Element("H1", "0") +
                                Element("Body", "1 " + Element("Link", "2") + "3") +
                                Element("L", Element("LI", Element("Lbl", "4") + Element("LBody", Element("P", "5")))) +
                                Element("Table", Element("TR", Element("TH", "7", "/A << /O /Table /ColSpan 2 >>")) +
                                                     Element("TR", Element("TD", "8")) + Element("Caption", "6")) +
                                Element("Figure", "10"))};
/// The reader does not know running titles.
const std::string kTemplateOutline =
    R"(Document(H1("Title") P("See" Link("this") "page.") L(LI(Lbl("1.") LBody(P("Item")))) )"
    R"(Table(TR(TH("Head")) TR(TD("Cell")) Caption("Caption")) Figure("")))";
// What a target reads like once it has the tags of kTemplate. This differs from kTemplateOutline:
// the heading becomes a Div, label and text of the item share one LI, and the caption leaves the
// table to stand before it.
const std::string kOutline =
    R"(Document(Div("Title") P("See " Link("this ") "page.") Div(L(LI("1. " "Item"))) Div("Caption") )"
    R"(Table(TR(TH("Head")) TR(TD("Cell"))) Figure))";

class Template : public ExtensionTest {
 protected:
  // Opens the model afresh for each call and checks that the answer is true just when the status
  // is Ok, so that the tests need to look at the status alone.
  TemplateTagStatus Apply(const Sample& model, QN_Document* target, const TemplateTagOptions& options = {}) {
    const bool isDone = Call(kApplyTemplateTags, Open(model)->Pdf(), target->Pdf(), &options, &result_);
    EXPECT_EQ(isDone, result_.status == TemplateTagStatus::Ok);
    return result_.status;
  }

  // Apply passes this on to be filled, so the counts must be checked before the next call.
  TemplateTagResult result_;
};

// Each pair draws the lines through a matrix and gives the page a size and rotation that make up
// for it. In the second pair the point 10, 160 lands at 70, 490. In the box from 50, 10 to 450,
// 610 that is 20 of 400 across and 480 of 600 up, the same shares as 10 and 160 have of 200.
TEST_F(Template, TagsTwinsOfEverySizeAndRotation) {
  const std::pair<const char*, const char*> twins[] = {{"", ""},
                                                       {"2 0 0 3 50 10 cm", "/MediaBox [50 10 450 610]"},
                                                       {"0 2 -1.5 0 300 0 cm", "/MediaBox [0 0 300 400] /Rotate 90"},
                                                       {"-1 0 0 -1 200 200 cm", "/Rotate 180"},
                                                       {"0 -1 1 0 5 205 cm", "/MediaBox [5 5 205 205] /Rotate -90"}};
  for (const auto& [matrix, entries] : twins) {
    QN_Document* target = Open({{matrix + (" " + Lines(false))}, "", entries});
    EXPECT_TRUE(Call(kApplyTemplateTags, Open(kTemplate)->Pdf(), target->Pdf(), nullptr, nullptr)) << entries;
    EXPECT_EQ(Outline(target), kOutline) << entries;
    // "Chapter" is absent from kOutline, because the running title has to come back as a header
    // instead of an element.
    EXPECT_NE(Source(target).find("/Header"), std::string::npos) << entries;
  }
}

TEST_F(Template, ReplacesAllInOneStepThatCanBeUndone) {
  Sample tagged = kTemplate;
  tagged.pages[0] += " q 1 0 0 1 34 100 cm /Fm Do Q";
  tagged.form = Text("in form", 0, 0);
  QN_Document* target = Open(tagged);
  // The panel has to be open before the tags change; the checks for stale rows then show whether
  // it followed the tagging and the undo.
  editor_.ShowPanel("ShowHideTags");
  const std::string picture = Saved(target, "pdftoppm -r 30");
  ASSERT_EQ(Apply(kTemplate, target), TemplateTagStatus::Ok);
  // kOutline has 14 elements from Document to Figure, while the template has 17.
  EXPECT_EQ(result_.createdElements, 14);
  EXPECT_EQ(result_.boxCount, 9);
  EXPECT_EQ(result_.placedBoxes, 9);
  EXPECT_EQ(Outline(target), kOutline);
  EXPECT_EQ(test::FindStaleTagRows(*target), "");
  const std::string source = Source(target);
  for (const char* part : {"/ColSpan 2", "/Body /P", "/VELTO_TLogical_RealContent true", "/Marked true"})
    EXPECT_NE(source.find(part), std::string::npos) << part;
  // No element has the type /Unused, so its role must stay behind. The other parts belong to the
  // target's former content, which a successful run replaces.
  for (const char* part : {"/Unused", " re", "/Fm Do", "/Stm"}) EXPECT_EQ(source.find(part), std::string::npos) << part;

  target->Undo().Undo();
  EXPECT_EQ(Outline(target), kTemplateOutline);
  EXPECT_EQ(test::FindStaleTagRows(*target), "");
  EXPECT_EQ(Saved(target, "pdftoppm -r 30"), picture);
  target->Undo().Redo();
  EXPECT_EQ(Outline(target), kOutline);
}

// The second paragraph's pieces start at 50, 20 and 150, 180, so a box around both also covers
// part of the lines at heights 100 and 80. Those lines must still stay together in the first
// paragraph, and the four pieces must keep their order.
TEST_F(Template, KeepsTheOrderOfTextThatALargerBoxCoversInPart) {
  const auto page = [](int first, int second) {
    return Text("A wide line, and", 10, 100, first) + Text("the next one", 10, 80, first < 0 ? -1 : 2) +
           Text("From here", 50, 20, second) + Text("to there", 150, 180, second < 0 ? -1 : 3);
  };
  QN_Document* target = Open({{page(-1, -1)}});
  ASSERT_EQ(Apply({{page(0, 1)}, "/K " + Element("Sect", Element("P", "0 2") + Element("P", "1 3"))}, target),
            TemplateTagStatus::Ok);
  EXPECT_EQ(Outline(target), R"(Sect(Div("A wide line, and the next one") Div("From here to there")))");
}

TEST_F(Template, DoesNotLookForTextWhereABulletIsDrawn) {
  const Sample model = {{"/Lbl << /MCID 0 >> BDC 10 100 4 4 re f EMC " + Text("Item", 30, 100, 1)},
                        "/K " + Element("L", Element("LI", Element("Lbl", "0") + Element("LBody", "1")))};
  QN_Document* target = Open({{"10 100 4 4 re f " + Text("Item", 30, 100)}});
  ASSERT_EQ(Apply(model, target), TemplateTagStatus::Ok);
  EXPECT_EQ(Outline(target), R"(Div(L(LI("Item"))))");
}

TEST_F(Template, GivesOtherWordsAPlaceToo) {
  // MCID 0 occurs on both pages, so the second section has to name its page. It does so by object
  // number, and 12 is right only while the sample's objects are laid out as they are now.
  const Sample model = {{Text("A long first line", 10, 160, 0) + Text("A cell", 10, 60, 1), Text("More", 10, 160, 0)},
                        "/K " + Element("Document", Element("Sect", Element("P", "0") + Element("TD", "1")) +
                                                        "<< /S /Sect /K << /S /P /Pg 12 0 R /K 0 >> >>")};
  const std::string stamp = "BT /F 20 Tf 10 160 Td (DRAFT) Tj ET";
  // "right" is drawn after "Sum" but has to join the words on its own line. The stamp starts at
  // the very point where the first paragraph does, yet must become a paragraph of its own at the
  // end of the section.
  QN_Document* target =
      Open({{Text("above", 10, 180) + Text("Other words", 10, 160) + Text("to", 100, 160) + Text(" ", 110, 160) +
                 Text("the", 114, 160) + Text("Sum", 10, 60) + Text("-----", 10, 45) + Text("right", 140, 160) + stamp,
             Text("Less", 10, 160) + stamp}});
  ASSERT_EQ(Apply(model, target), TemplateTagStatus::Ok);
  EXPECT_EQ(Outline(target),
            R"(Document(Sect(Div("above " "Other words " "to the " "right") TD("Sum") Div(P("DRAFT"))) )"
            R"(Sect(Div("Less") Div(P("DRAFT")))))");
}

TEST_F(Template, MarksHeadersAndFootersAsTheyAreShown) {
  const auto artifact = [](const std::string& entries, const std::string& content) {
    return "/Artifact << /Type /Pagination " + entries + " >> BDC " + content + " EMC ";
  };
  // An artifact is remade when its entries do not fit the edge it is shown at: a footer at height
  // 190 turns into a header, and one at height 5 gains /Bottom. One that fits already, one at
  // height 60 and one without text inside it are left alone.
  const struct {
    std::string artifact;
    int remade;
    const char* subtype;
  } cases[] = {{artifact("/Subtype /Footer /Attached [/Bottom]", Text("a", 100, 190)), 1, "/Header"},
               {artifact("/Subtype /Footer", Text("a", 100, 5)), 1, "/Bottom"},
               {artifact("/Subtype /Header /Attached [/Top]", Text("a", 100, 190)), 0, "/Header"},
               {artifact("/Subtype /Header", Text("a", 100, 60)), 0, "/Header"},
               {artifact("/Subtype /Footer", "100 190 9 9 re f") + Text("a", 100, 190), 0, "/Marked"}};
  const Sample model = {{Text("Body", 10, 100, 0)}, "/K " + Element("P", "0")};
  for (const auto& [marked, remade, subtype] : cases) {
    // Matrix and rotation cancel out for the eye: 100, 190 lands at 10, 100 on the page but is
    // shown at the top. Judging by the page's own coordinates would give wrong answers here.
    QN_Document* target = Open({{"0 1 -1 0 200 0 cm " + marked + Text("Body", 10, 100)}, "", "/Rotate 90"});
    ASSERT_EQ(Apply(model, target), TemplateTagStatus::Ok);
    EXPECT_EQ(result_.remadeArtifacts, remade) << marked;
    EXPECT_NE(Source(target).find(subtype), std::string::npos) << marked;
  }
}

TEST_F(Template, FailsWhereTooLittleIsFound) {
  const Sample elsewhere = {{Text("Title", 10, 160) + Text("Elsewhere", 120, 100) + "0 0 9 9 re f"}};
  QN_Document* target = Open(elsewhere);
  EXPECT_EQ(Apply(kTemplate, target), TemplateTagStatus::PlacementFailed);
  EXPECT_EQ(result_.placedBoxes, 2);
  EXPECT_EQ(result_.failedBoxes, 7);
  EXPECT_NE(Source(target).find(" re"), std::string::npos);
  // With no share demanded, the run still ends at the first box that fails, hence a single failure
  // below instead of seven.
  EXPECT_EQ(Apply(kTemplate, Open(elsewhere), {.minPlacedRatio = 0, .continueOnFailure = 0}),
            TemplateTagStatus::PlacementFailed);
  EXPECT_EQ(result_.failedBoxes, 1);
  // Two of nine boxes are placed, exactly the share asked for, so the limit itself is enough.
  EXPECT_EQ(Apply(kTemplate, Open(elsewhere), {.minPlacedRatio = 2.F / 9}), TemplateTagStatus::Ok);
  const Sample damaged = {
      {Lines(false)}, "", "/Contents [11 0 R 6 0 R]", "", {test::Stream("none", "/Filter /FlateDecode")}};
  EXPECT_EQ(Apply(kTemplate, Open(damaged)), TemplateTagStatus::PlacementFailed) << "Its page cannot be written.";
  // An empty target fails even when no share is demanded, and its boxes count as dropped, not as
  // failed.
  EXPECT_EQ(Apply(kTemplate, Open({}), {.minPlacedRatio = 0}), TemplateTagStatus::PlacementFailed);
  EXPECT_EQ(result_.droppedBoxes, 9);
}

TEST_F(Template, LeavesTheOldStructureWhenNoNewOneCanBeBuilt) {
  // Each list takes two levels in the target, which is more than a structure can have.
  std::vector<std::string> objects = {"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 3 0 R >>",
                                      "<< /Type /Pages /Count 0 /Kids [] >>", "<< /Type /StructTreeRoot /K 4 0 R >>"};
  while (objects.size() < 300) objects.push_back("<< /S /L /K " + std::to_string(objects.size() + 2) + " 0 R >>");
  // Objects 4 to 300 are 297 lists, each the only kid of the one before. The last refers to object
  // 301, which the file does not have, so the chain ends there. At two levels each, the target
  // would need 594.
  QPD_Document* model = editor_.Open(folder_.Write("deep.pdf", test::Pdf(objects)))->Pdf();
  QN_Document* target = Open(kTemplate);
  EXPECT_FALSE(Call(kApplyTemplateTags, model, target->Pdf(), nullptr, &result_));
  EXPECT_EQ(result_.status, TemplateTagStatus::StructureFailed);
  EXPECT_EQ(Apply({{""}}, target), TemplateTagStatus::TemplateUntagged);
  EXPECT_FALSE(Call(kApplyTemplateTags, target->Pdf(), target->Pdf(), nullptr, nullptr));
  EXPECT_EQ(Outline(target), kTemplateOutline);
  // None of the three failed calls may leave a step to undo.
  EXPECT_FALSE(target->Undo().Undo());
}

TEST_F(Template, ReportsThatMemoryRanOut) {
  // Static, so that the lambda below can use it without a capture. It has to be fetched before the
  // failing manager takes its place, since every other call is passed on to it.
  static QN_HFTManager* const host = GetHostManager();
  QN_HFTManager failing = {.reserved = nullptr, .find = [](int category, int selector, void* id) {
                             if (category != PDFNumberNewInteger.category || selector != PDFNumberNewInteger.selector)
                               return host->find(category, selector, id);
                             return reinterpret_cast<void*>(+[](int) -> QPD_Object* { throw std::bad_alloc(); });
                           }};
  QN_Document* target = Open(kTemplate);
  editor_.ShowPanel("ShowHideTags");
  SetHostManager(&failing, nullptr);
  EXPECT_EQ(Apply(kTemplate, target), TemplateTagStatus::InternalError);
  // The failing manager is a local of this test, so the real one must be back before the test
  // ends. The check above is an EXPECT so that a wrong status still leads to this line.
  SetHostManager(host, nullptr);
  EXPECT_EQ(Outline(target), kTemplateOutline);
  EXPECT_EQ(test::FindStaleTagRows(*target), "");
}

}  // namespace
}  // namespace lumarch_extension
