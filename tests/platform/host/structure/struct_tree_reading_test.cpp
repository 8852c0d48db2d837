/*
 * Reads structure trees, sound and damaged, and compares them with a short outline in text. In it
 * a number is marked content, "@2" means the second page, "form:" content inside a form, and
 * parentheses hold the kids. The damaged files have rings, shared kids, missing pages or endless
 * depth, and reading has to give a proper tree for them. The last test looks nodes up by what they
 * refer to.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "tests/support/tagged_file.h"

namespace test {
namespace {

TEST(StructTreeReading, KnowsAllKindsOfKids) {
  const OpenFile file(TaggedFile(UsualStructure()));
  EXPECT_EQ(Outline(file), "Document(H1(0) P(1 form:0 Link) Sect(P(0@2) P(1@2)))");
  EXPECT_EQ(LostWaysBack(file), "");
}

// A file with a fault and what should be left of it. The strings become objects from number 10 on,
// so the root is 10 and the first element 11.
struct DamagedTree {
  const char* what;
  std::vector<std::string> structure;
  const char* outline;
};

TEST(StructTreeReading, LeavesOutWhatIsNoTree) {
  const std::string root = "<< /Type /StructTreeRoot /K 11 0 R >>";
  // In the first case B names its parent 11, the root 10 and itself. These are dropped and its
  // content 1 stays, which gives A(B(1) 0). In the second, A and B both name 13, and it stays with
  // A, the one nearer to the root. In the case of the shared list, B comes first and takes the
  // content, so C is left empty.
  const DamagedTree cases[] = {
      {"an ancestor as kid",
       {root, "<< /S /A /K [12 0 R 0] /Pg 3 0 R >>", "<< /S /B /K [11 0 R 10 0 R 12 0 R 1] >>"},
       "A(B(1) 0)"},
      {"one element twice", {root, "<< /S /A /K [12 0 R 13 0 R] >>", "<< /S /B /K 13 0 R >>", "<< /S /C >>"}, "A(B C)"},
      {"no kids at all",
       {root, "<< /S /A /K [null 99 0 R (text) /Name [12 0 R] << /Type /Other >> 12 0 R] >>", "<< /S /B >>"},
       "A(B)"},
      {"content at the top level", {"<< /K [3 << /Type /OBJR /Obj 8 0 R >> 11 0 R] >>", "<< /S /A >>"}, "A"},
      {"kids without type",
       {root, "<< /S /A /K [<< /MCID 1 /Pg 4 0 R >> << /Obj 8 0 R /Pg 3 0 R >>] >>"},
       "A(1@2 Link)"},
      {"one list for two elements",
       {root, "<< /S /A /K [12 0 R 13 0 R] /Pg 3 0 R >>", "<< /S /B /K 14 0 R >>", "<< /S /C /K 14 0 R >>", "[0 1]"},
       "A(B(0 1) C)"},
      {"content without a page", {root, "<< /S /A /K [0 << /Type /OBJR >>] >>"}, "A(0@0 nothing@0)"},
      {"no kids at the root", {"<< /Type /StructTreeRoot >>"}, ""},
  };
  for (const DamagedTree& damaged : cases)
    EXPECT_EQ(Outline(OpenFile(TaggedFile(damaged.structure))), damaged.outline) << damaged.what;
}

TEST(StructTreeReading, DropsTheTagsOfPagesThatAnotherProgramTookOut) {
  const std::string root = "<< /Type /StructTreeRoot /K 11 0 R /ParentTree 12 0 R >>";
  // The page given here passes down to kids without one. Element 14 would therefore claim the
  // contents 0 and 1 of the first page, which belong to 13.
  const std::string document = "<< /S /Document /Pg 3 0 R /K [13 0 R 14 0 R 15 0 R 16 0 R] >>";
  // The lists 5 and 6 are left from pages that are gone. Element 14 stands in list 5 alone, which
  // shows that its content is not on the first page.
  const std::string lists = "<< /Nums [0 [13 0 R 13 0 R] 1 [15 0 R] 5 [14 0 R 14 0 R 14 0 R] 6 [15 0 R]] >>";
  const DamagedTree cases[] = {
      {"text, a link and a picture that was an artifact",
       {root, document, lists, "<< /S /H1 /Pg 3 0 R /K [0 1] >>",
        "<< /S /P /K [0 1 2 << /Type /OBJR /Obj << /Subtype /Link >> >>] >>", "<< /S /Figure /Alt (Gone) >>",
        "<< /S /P /Pg 4 0 R /K 0 >>"},
       "Document(H1(0 1) P(0@2))"},
      {"a paragraph that begins on a page that is still there",
       {root, document, lists, "<< /S /H1 /Pg 3 0 R /K [0 1] >>", "<< /S /P /K [0 1 2] >>",
        "<< /S /P /Pg 4 0 R /K [0 << /Type /MCR /MCID 0 >>] >>", "<< /S /P /Pg 3 0 R >>"},
       "Document(H1(0 1) P(0@2) P)"},
  };
  for (const DamagedTree& damaged : cases) {
    OpenFile file(TaggedFile(damaged.structure));
    EXPECT_EQ(Outline(file), damaged.outline) << damaged.what;
    // Leaving out elements while reading must not count as a change of the file.
    EXPECT_FALSE(file->IsChanged());
  }
}

TEST(StructTreeReading, KeepsAnElementForEachPageThatPaintsATaggedForm) {
  // Names the form and its content but no page, so the page has to come from the element or from
  // the document above it.
  const std::string content = "/K << /Type /MCR /Stm 5 0 R /MCID 0 >> >>";
  const std::string first = "<< /S /H1 /Pg 3 0 R " + content, second = "<< /S /P /Pg 4 0 R " + content,
                    unnamed = "<< /S /Note " + content;
  // Both pages paint the form. An element with a /Pg has the first claim to that page, so in the
  // second row Note gets the other one, although it comes first and inherits page 3. In the third
  // row both pages are claimed, and Note is left out.
  const struct {
    std::vector<std::string> elements;
    const char* outline;
  } cases[] = {
      {{first, second}, "Document(H1(form:0) P(form:0@2))"},
      {{unnamed, first}, "Document(Note(form:0@2) H1(form:0))"},
      {{unnamed, first, second}, "Document(H1(form:0) P(form:0@2))"},
  };
  for (const auto& [elements, outline] : cases) {
    // Object numbers are places in this list plus one. The last, empty string keeps number 8 for
    // the document, whose kids are not known yet.
    std::vector<std::string> objects = {
        "<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 7 0 R /MarkInfo << /Marked true >> >>",
        "<< /Type /Pages /Kids [3 0 R 4 0 R] /Count 2 /MediaBox [0 0 200 200] /Resources << /XObject << /Fm 5 0 R >> "
        ">> >>",
        "<< /Type /Page /Parent 2 0 R /Contents 6 0 R >>",
        "<< /Type /Page /Parent 2 0 R /Contents 6 0 R >>",
        Stream("/P <</MCID 0>> BDC 9 9 9 9 re f EMC", "/Type /XObject /Subtype /Form /BBox [0 0 99 99]"),
        Stream("/Fm Do"),
        "<< /Type /StructTreeRoot /K 8 0 R >>",
        ""};
    std::string kids;
    for (const std::string& element : elements) {
      objects.push_back(element);
      // Read after the element was added, so the size is its object number: 9 for the first.
      kids += std::to_string(objects.size()) + " 0 R ";
    }
    objects[7] = "<< /S /Document /Pg 3 0 R /K [" + kids + "] >>";
    EXPECT_EQ(Outline(OpenFile(Pdf(objects))), outline);
  }
}

TEST(StructTreeReading, EndsWhereRecursionWouldNotComeBack) {
  std::vector<std::string> structure = {"<< /Type /StructTreeRoot /K 11 0 R >>"};
  // Links elements from 11 on into a chain of almost 20,000, each the kid of the one before. The
  // last names an object that does not exist.
  for (int i = 12; i < 20000; ++i) structure.push_back("<< /S /Div /K " + std::to_string(i) + " 0 R >>");
  const OpenFile file(TaggedFile(structure));
  const std::string outline = Outline(file);
  // With one kid per element, the opening parentheses count the levels. At least 100 must be kept,
  // and more than 1000 would risk the stack of whatever walks down the tree.
  const auto depth = std::count(outline.begin(), outline.end(), '(');
  EXPECT_GE(depth, 100);
  EXPECT_LE(depth, 1000);
}

TEST(StructTreeReading, FindsNodesByWhatTheyName) {
  const OpenFile file(TaggedFile(UsualStructure()));
  const QPD_StructTree& tree = file.Tree();
  QPD_Dictionary* form = file->Object(7)->Dictionary();
  QPD_Dictionary* link = file->Object(8)->Dictionary();

  EXPECT_EQ(tree.FindMarkedContent(file->Page(0), 1)->Parent(), file.Element(13));
  EXPECT_EQ(tree.FindMarkedContent(form, 0)->Parent(), file.Element(13));
  EXPECT_EQ(tree.FindObject(link)->Parent(), file.Element(13));
  EXPECT_EQ(tree.FindObject(link)->TargetKind(), kStructAnnotation);
  EXPECT_EQ(tree.FindMarkedContent(file->Page(0), 7), nullptr);
  // The form is not tagged as a whole. Its content is found by FindMarkedContent two blocks up,
  // with the form in the place of the page.
  EXPECT_EQ(tree.FindObject(form), nullptr);
  EXPECT_EQ(tree.FindElement(link), nullptr);

  // The document and the section count as well, since they have content of that page below them.
  // They come in the order of the tree, parents before kids.
  const std::vector<QPD_StructElement*> onSecondPage = {file.Element(11), file.Element(14), file.Element(15),
                                                        file.Element(16)};
  EXPECT_EQ(tree.ElementsOn(file->Page(1)), onSecondPage);
}

}  // namespace
}  // namespace test
