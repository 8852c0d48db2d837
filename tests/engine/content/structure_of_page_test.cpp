// From a page to the structure that owns it: where its annotations are read, and where its figures lie.
#include "engine/content/provider_proxy.h"
#include "engine/order/order.h"
#include "engine/tagtree/tag_tree_node.h"
#include "platform/interface/string_helpers.h"
#include "tests/engine/content/content_test.h"

namespace lumarch {
namespace {

/// Two pages, 3 and 4. The first paints the form 5, which paints the form 6 elsewhere, and has the annotations 7 to 10.
std::string MakePdf(const std::string& content, const std::string& inner, const std::string& kids) {
  // Field and annotation are one dictionary. The fields share one rectangle, so their places on
  // the page cannot explain the order in which they are read.
  const auto field = [](const std::string& name, const std::string& more) {
    return "<< /Subtype /Widget /FT /Tx /T (" + name + ") /Rect [150 150 170 160] " + more + " >>";
  };
  // The form 5 halves its content and shifts the inner form by (100, 40) before that, so a point
  // (x, y) of form 6 lies at ((x + 100) / 2, (y + 40) / 2) on the page. "Lost" has a StructParent,
  // but there is no ParentTree to look it up in. Only the Document names a page, so bare numbers
  // in the kids belong to page 3.
  return test::Pdf(
      {"<< /Type /Catalog /Pages 2 0 R /AcroForm << /Fields [7 0 R 8 0 R 9 0 R] >> /StructTreeRoot 13 0 R >>",
       "<< /Type /Pages /Kids [3 0 R 4 0 R] /Count 2 /MediaBox [0 0 200 200] /Resources << /XObject << /Fm 5 0 R /In 6 "
       "0 R >> /Font << /F << /Subtype /Type1 /BaseFont /Helvetica >> >> >> >>",
       "<< /Type /Page /Parent 2 0 R /Contents 11 0 R /Annots [7 0 R 8 0 R 9 0 R 10 0 R] >>",
       "<< /Type /Page /Parent 2 0 R /Contents 12 0 R >>",
       test::Stream("1 0 0 1 100 40 cm /In Do", "/Subtype /Form /BBox [0 0 400 400] /Matrix [0.5 0 0 0.5 0 0]"),
       test::Stream(inner, "/Subtype /Form /BBox [0 0 200 200]"), field("Link", ""), field("Name", ""),
       field("Lost", "/StructParent 9"), "<< /Subtype /Link /Rect [0 0 9 9] >>", test::Stream(content),
       test::Stream(Marked("P", 0, "0 0 190 190 re f\n")),
       "<< /Type /StructTreeRoot /RoleMap << /Chart /Figure >> /K << /S /Document /Pg 3 0 R /K [" + kids + "] >> >>"});
}

std::string Element(const std::string& type, const std::string& kids) {
  return "<< /S /" + type + " /K [" + kids + "] >> ";
}
std::string Annotation(int number) { return "<< /Type /OBJR /Obj " + std::to_string(number) + " 0 R >> "; }
const std::string kInForm = "<< /Type /MCR /MCID 0 /Stm 6 0 R >> ";
const std::string kOnSecondPage = "<< /Type /MCR /MCID 0 /Pg 4 0 R >> ";

using StructureOfPage = ContentTest;

// An annotation is read beside the content that its element puts it next to, or after all content
// if it has no such neighbour. "Lost", which no element names, comes last.
TEST_F(StructureOfPage, AnnotationsAreReadNextToTheirContent) {
  // Object 7 is a form field that is merely called "Link". The real link annotation is object 10,
  // which never shows up in the expected orders.
  const std::string link = Annotation(7), name = Annotation(8);
  // With the kids of the second page, 8, 1 and 0, the text on the other page is no neighbour. The
  // next one on this page is 1, so the result is "One Name Two", although the structure lists 0
  // last. Grouping joins "One" and "Two" only when no annotation is read between them.
  const struct {
    std::string kids, order;
    bool groupsLikeItems = false;
  } cases[] = {
      {Element("P", "0 " + name + Annotation(10)) + Element("P", "1"), "One Name Two Inside Lost"},
      {Element("P", name + "0 1"), "Name One Two Inside Lost"},
      {Element("Sect", Element("P", "0 1")) + Element("Form", name), "One Two Name Inside Lost"},
      {Element("P", "0 " + name + link + "1"), "One Name Link Two Inside Lost"},
      {Element("P", "0 1") + Element("P", kInForm + name), "One Two Inside Name Lost"},
      {Element("P", kOnSecondPage + name + "1 0"), "One Name Two Inside Lost"},
      {Element("Form", name), "One Two Inside Name Lost"},
      {Element("P", "0 1") + Element("H1", kInForm), "OneTwo Inside Lost", true},
      {Element("P", "0 " + name + "1") + Element("H1", kInForm), "One Name Two Inside Lost", true},
  };
  for (const auto& [kids, order, groupsLikeItems] : cases) {
    Open(MakePdf(Marked("P", 0, Text("One", 180)) + Marked("P", 1, Text("Two", 166)) + "/Fm Do",
                 Marked("H1", 0, Text("Inside", 20)), kids));
    content_->GetOrder()->SetDisplayOptions({.groupLikeItems = groupsLikeItems});
    std::string texts;
    const auto items = content_->GetOrder()->GetPageIterator(0);
    // Each item text starts with a prefix of four characters. Cutting only three after the first
    // item keeps a blank, which separates the texts.
    for (int i = 0; i < items->GetCount(); ++i) texts += WideToUtf8(items->GetItemText(i)).substr(i ? 3 : 4);
    EXPECT_EQ(texts, order) << kids;
    document_->Close();
  }
}

// "One" is put behind "Lost", which has no element to be placed after. The H1 must then follow the
// P of "Two", the last content that the structure knows.
TEST_F(StructureOfPage, ContentPutBehindALostAnnotationIsReadLast) {
  Open(MakePdf(Marked("P", 0, Text("One", 180)) + Marked("P", 1, Text("Two", 100)), "",
               Element("H1", "0") + Element("P", "1")));
  EXPECT_NE(content_->GetOrder()->MoveItems(0, {0}, 2), kOrderUnchanged);
  EXPECT_EQ(content_->FindTagNodeOfItem(Find("Text One"))->GetParentNode()->GetPrevSibling()->GetType(), u"P");
}

/// Writes down the boxes of figures.
struct FigureBoxes : IPDF_Provider {
  void DrawLabeledRects(QPD_Document*, int, int overlayKind, const std::list<OverlayLabel>& labels) override {
    // Other kinds of overlay are replaced by an empty list, so the loop records figures only.
    for (const OverlayLabel& label : overlayKind == kOverlayFigureLabels ? labels : std::list<OverlayLabel>())
      drawn.push_back({label.rect.left, label.rect.bottom, label.rect.right, label.rect.top});
  }
  std::vector<std::vector<float>> drawn;
};

// Chart counts as a Figure through the role map. Its rectangle runs from 100 to 400 and is cut at
// the page's edge, 200. An inner Figure gets no box but widens the outer one: 10 to 30 joined with
// the field at 150 to 170 gives 10 to 170. The rectangle in the form, 20 by 40, lands at 50 to 60
// and 20 to 40. Content on the second page adds nothing.
TEST_F(StructureOfPage, OutermostFiguresLieWhereTheirContentOfThePageDoes) {
  const struct {
    std::string kids;
    std::vector<std::vector<float>> boxes;
  } cases[] = {
      {Element("Figure", "0") + Element("Chart", "1"), {{10, 10, 30, 30}, {100, 100, 200, 120}}},
      {Element("Figure", "0 " + Element("Figure", Annotation(8))), {{10, 10, 170, 160}}},
      {Element("Figure", Element("P", kInForm)), {{50, 20, 60, 40}}},
      {Element("Figure", "0 " + kOnSecondPage), {{10, 10, 30, 30}}},
      {Element("P", "0") + Element("Figure", kOnSecondPage), {}},
  };
  for (const auto& [kids, boxes] : cases) {
    Open(MakePdf(Marked("P", 0, "10 10 20 20 re f\n") + Marked("P", 1, "100 100 300 20 re f\n") + "/Fm Do",
                 Marked("P", 0, "0 0 20 40 re f\n"), kids));
    const auto figures = std::make_shared<FigureBoxes>();
    // The recorder has to be in place before the page is prepared, as that is when the boxes are
    // drawn.
    SetProvider(figures);
    content_->GetOrder()->PreparePage(0);
    EXPECT_EQ(figures->drawn, boxes) << kids;
    document_->Close();
  }
  // The provider is reset so that tests which follow do not go on drawing into the last recorder.
  SetProvider(nullptr);
}

}  // namespace
}  // namespace lumarch
