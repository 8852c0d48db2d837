// What the list of a page holds, for sound and for damaged content.
#include <gtest/gtest.h>

#include "platform/host/content/form_object.h"
#include "platform/host/content/image_object.h"
#include "platform/host/content/page_geometry.h"
#include "platform/host/content/text_object.h"
#include "platform/host/pdf/number_array.h"
#include "tests/platform/host/content/page_file.h"

namespace test {
namespace {

struct Case {
  const char* name;
  std::string content;
  std::string outline;
};

// PrintToStringParamName builds the test names from this output, so each name must be unique and
// made of letters and digits. Google Test finds the function because it shares the namespace of
// Case.
void PrintTo(const Case& example, std::ostream* out) { *out << example.name; }

class Reading : public testing::TestWithParam<Case> {};

TEST_P(Reading, FindsObjectsAndMarks) { EXPECT_EQ(PageFile(GetParam().content).Outline(), GetParam().outline); }

// Strings without characters, "() Tj" and "[-200] TJ", leave no object, and neither does a path
// that ends in n. An empty marked sequence does leave one, "Artifact[empty]", so that its mark is
// not lost. "/MC0" takes its MCID, 40, from the property list in the resources.
INSTANTIATE_TEST_SUITE_P(
    Sound, Reading,
    testing::Values(
        Case{"Text", "BT /F1 9 Tf (a) Tj [(b) 20 (c)] TJ (d) ' 1 2 (e) \" <6667> Tj () Tj [-200] TJ ET",
             "text(a) text(bc) text(d) text(e) text(fg)"},
        Case{"Kinds", "0 0 9 9 re f /Im Do /Fm Do /Sh sh BI /W 1 /H 1 /BPC 8 /CS /G ID x EI 0 0 m n 0 0 9 9 re W n",
             "path image form shading inline"},
        Case{"Marks",
             "/P <</MCID 1>> BDC /Span BMC 0 0 9 9 re f EMC 0 0 9 9 re f EMC /Artifact BMC EMC /P /MC0 BDC /Sh sh EMC",
             "P:1[Span[path] path] Artifact[empty] P:40[shading]"},
        Case{"Points", "9 9 m S 1 J 9 9 m h S 9 9 m s", "path path path"},
        Case{"EqualNeighbours", "/P BMC /Sh sh EMC /P BMC /Sh sh /Sh sh EMC", "P[shading] P[shading shading]"}),
    testing::PrintToStringParamName());

// A stray EMC is ignored and marks still open at the end are closed there. "9 9 re" lacks two
// operands and adds no path. An unclosed string swallows the Tj behind it, so nothing is shown.
// Image data may hold "EI" between white space without ending there, and an image cut off before
// its ID still counts as an object.
INSTANTIATE_TEST_SUITE_P(
    Damaged, Reading,
    testing::Values(
        Case{"MarksWithoutPartner", "EMC /A BMC /Sh sh EMC EMC /B BMC /Sh sh /C BMC", "A[shading] B[shading C[empty]]"},
        Case{"GluedTokens", "0 0 9 9 re .5g f BT/F1 9 Tf(a)Tj ET", "path text(a)"},
        Case{"OddNumbers", "BT /F1 --9 Tf 1-0 +.5. Td 1e5 (a) Tj ET 9 9 re f 0 0 9 9 re f", "text(a) path"},
        Case{"OpenEnds", "BT /F1 9 Tf (a(b) Tj", ""},
        Case{"MissingResources", "/No Do /No sh /No gs BT (a) Tj /No 9 Tf (b) Tj ET /P /No BDC /Sh sh EMC",
             "text() P[shading]"},
        Case{"ImageDataThatLooksLikeItsEnd",
             "BI /W 5 /H 1 /BPC 8 /CS /G ID \nEI \x01\x02 EI\nQ /Sh sh BI /F [/A85 /Fl] ID ~> EI /Sh sh BI /W 1",
             "inline shading inline shading inline"}),
    testing::PrintToStringParamName());

TEST(ReadingPages, JoinsStreamsInTheMiddleOfAnOperator) {
  // A stream may end between operands and their operator, but not inside a token: "0 0 50" and "50
  // re" must read as 0 0 50 50, not as 5050.
  EXPECT_EQ(PageFile({"/P <</MCID 3>> BDC 0 0 50", "50 re", "f EMC BT /F1 9 Tf (a)", "Tj ET"}).Outline(),
            "P:3[path] text(a)");
  EXPECT_EQ(PageFile(std::vector<std::string>()).Outline(), "");
}

void ExpectBox(const FloatRect& box, const FloatRect& expected) {
  constexpr float kClose = 0.01f;
  EXPECT_NEAR(box.left, expected.left, kClose);
  EXPECT_NEAR(box.bottom, expected.bottom, kClose);
  EXPECT_NEAR(box.right, expected.right, kClose);
  EXPECT_NEAR(box.top, expected.top, kClose);
}

TEST(ReadingPages, MeasuresObjectsInTheSpaceOfTheirList) {
  const PageFile file(
      "q 2 0 0 2 10 10 cm 4 w 10 10 m 10 40 l S 5 5 20 10 re f 20 0 0 30 1 2 cm /Im Do Q "
      "1 0 0 1 100 0 cm /Fm Do /Outer Do /Sh sh 5 5 9 9 re W n /Sh sh BT /F1 10 Tf ( ) Tj ET");
  // The line at x = 10 is 4 wide, so its box is 8 to 12 by 8 to 42; doubled and moved by 10 this
  // gives 26 to 34 by 26 to 94.
  ExpectBox(file.At(0)->Box(), {26, 26, 34, 94});
  ExpectBox(file.At(1)->Box(), {20, 20, 60, 40});
  ExpectBox(file.At(2)->Box(), {12, 14, 52, 74});
  ExpectBox(file.At(3)->Box(), {100, 0, 160, 60});
  // Outer's own /Matrix adds 3 to the 100 of the page.
  ExpectBox(file.At(4)->Box(), {103, 0, 163, 60});
  ExpectBox(file.At(5)->Box(), {100, 0, 200, 50});
  // The clip 5 5 9 9 cuts the shading's box down, and both are moved by 100.
  ExpectBox(file.At(6)->Box(), {105, 5, 114, 14});
  // A space paints nothing, so its box is empty.
  ExpectBox(file.At(7)->Box(), {});

  QPD_Form* outer = static_cast<host::FormObject*>(file.At(4))->Form();
  const auto* inner = static_cast<host::FormObject*>(outer->At(0));
  // The matrix leads into the space of Outer's list; neither Outer's /Matrix nor the page's shift
  // is in it.
  EXPECT_EQ(inner->Matrix().a, .5f);
  EXPECT_EQ(inner->Matrix().e, 10);
  // Both paint the stream of Fm, yet each painting has a form of its own.
  EXPECT_NE(inner->Form(), static_cast<host::FormObject*>(file.At(3))->Form());
  ExpectBox(inner->Form()->At(1)->Box(), {5, 5, 25, 25});
}

TEST(ReadingPages, ShowsWhereWritersBeginOnAPageWithoutEnd) {
  const PageFile file("");
  QPD_Dictionary* page = file.Document()->Page(0);
  page->Set("MediaBox", host::NewNumbers({-1e20, 0, 300, 1e20}));
  // The sides at 0 and 300 hold, and the far ones are placed at the longest side from them.
  ExpectBox(host::VisibleBox(*file.Document(), page), {300 - host::kLongestSide, 0, 300, host::kLongestSide});
}

// Helvetica: "a" is 556 wide, "b" too, the space 278.
TEST(ReadingPages, PlacesCharacters) {
  const PageFile file(
      "BT /F1 10 Tf 20 TL 100 50 Td [-1000 (a) 500 (b a)] TJ (a) Tj 50 Tz 3 Ts 1 Tc 2 Tw (b a) ' 0 -9 TD T* (a) Tj ET");
  const auto& first = *static_cast<host::TextObject*>(file.At(0));
  // The leading -1000 at size 10 moves the text 10 to the right, from 100 to 110, and makes no
  // entry. The five entries are "a", the kerning, "b", the space and "a".
  EXPECT_EQ(first.Matrix().e, 110);
  ASSERT_EQ(first.Entries().size(), 5u);
  EXPECT_TRUE(first.Entries()[1].IsKerning());
  EXPECT_EQ(first.Entries()[1].position, 500);
  // Positions count from the text's origin: 5.56 for "a" less 5 for the kerning of 500.
  EXPECT_NEAR(first.Entries()[2].position, .56, 1e-4);
  EXPECT_NEAR(first.Origin(1).x, 5.56, 1e-4);
  EXPECT_NEAR(first.Width(), 5.56 - 5 + 5.56 + 2.78 + 5.56, 1e-4);

  EXPECT_NEAR(static_cast<host::TextObject*>(file.At(1))->Matrix().e, 110 + first.Width(), 1e-3);
  const auto& last = *static_cast<host::TextObject*>(file.At(2));
  EXPECT_EQ(last.Matrix().a, .5f);
  // The ' operator goes down by the leading of 20 and the rise adds 3: 50 - 20 + 3 = 33.
  EXPECT_EQ(last.Matrix().f, 33);
  // Spacing counts before the scaling by Tz, which sits in the matrix: "b" and its Tc, then the
  // space with its Tc and Tw, make 12.34.
  EXPECT_NEAR(last.Entries()[2].position, 5.56 + 1 + 2.78 + 1 + 2, 1e-4);
  // TD moves down by 9 and also sets the leading to 9, so T* moves by 9 again.
  EXPECT_EQ(static_cast<host::TextObject*>(file.At(3))->Matrix().f, 33 - 2 * 9);
}

TEST(ReadingPages, EndsFormsThatContainThemselves) {
  const PageFile file("/Loop Do");
  const auto* loop = static_cast<host::FormObject*>(file.At(0));
  ASSERT_TRUE(loop->Form());
  EXPECT_EQ(PageFile::Outline(*loop->Form()), "path form");
  // The inner painting stays in the list as an object but opens no form, which ends the recursion.
  EXPECT_EQ(static_cast<host::FormObject*>(loop->Form()->At(1))->Form(), nullptr);
}

// Counts a form's objects anew for each painting of it, so the result grows as the nesting
// multiplies. A form object without a form counts as one.
int64_t CountAll(const QPD_PageObjectHolder& list) {
  int64_t count = 0;
  for (const QPD_PageObject* object : list.Objects()) {
    const auto* form = dynamic_cast<const host::FormObject*>(object);
    count += 1 + (form && form->Form() ? CountAll(*form->Form()) : 0);
  }
  return count;
}

// Each of 60 forms paints the next one ten times.
TEST(ReadingPages, EndsNestingThatMultiplies) {
  // Fully opened, this would be about 10 to the power of 60 objects. The bounds ask that nesting
  // is followed for some levels and then stops.
  constexpr int kForms = 60;
  std::vector<std::string> objects = {
      "<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Kids [3 0 R] /Count 1 >>",
      "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /Resources << /XObject << /X 5 0 R >> >> >>", Stream("/X Do")};
  for (int i = 0; i < kForms; ++i) {
    // The first form is object 5, so form i has number 5 + i and paints 6 + i.
    const std::string next = std::to_string(6 + i);
    objects.push_back(Stream("/X Do /X Do /X Do /X Do /X Do /X Do /X Do /X Do /X Do /X Do",
                             "/Subtype /Form /BBox [0 0 9 9] /Resources << /XObject << /X " + next + " 0 R >> >>"));
  }
  const TemporaryFolder folder;
  const std::unique_ptr<QPD_Document> document = QPD_Document::Open(folder.Write("forms.pdf", Pdf(objects)), "");
  const int64_t count = CountAll(*host::PageContent(document.get(), document->Page(0)));
  EXPECT_GT(count, 1000);
  EXPECT_LT(count, 10'000'000);
}

TEST(ReadingPages, WritesOutInlineImages) {
  const PageFile file("BI /W 2 /H 1 /BPC 8 /CS /Spot /F [/AHx] /D [1 0] ID 41FF> EI");
  QPD_Image* image = static_cast<host::ImageObject*>(file.At(0))->Image();
  EXPECT_EQ(image->Width(), 2);
  // The short keys and names are spelled out, and "Spot" is replaced by the array that it names in
  // the page's resources. The data stays encoded, with its end mark.
  EXPECT_TRUE(image->Dict()->GetArray("ColorSpace"));
  EXPECT_TRUE(image->Dict()->GetArray("Filter")->Value(0)->IsName("ASCIIHexDecode"));
  EXPECT_EQ(image->InlineData(), "41FF>");
}

}  // namespace
}  // namespace test
