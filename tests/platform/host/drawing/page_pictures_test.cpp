/*
 * Draws PDF pages made up in memory and checks the pixels. One test writes a single file with a
 * page for each case, lets pdftoppm turn it into pixmaps and holds the host's own drawing of the
 * same pages against them. The other tests build small documents whose colours follow from their
 * content, or whose drawing must merely come to an end. Each test connects the host's operations
 * before it does anything else, then writes a file into a temporary folder, opens it and draws it
 * through test::DrawPage.
 */
#include <gtest/gtest.h>

#include "platform/host/pdf/document.h"
#include "tests/platform/host/drawing/operations.h"
#include "tests/platform/host/drawing/pictures.h"
#include "tests/support/files.h"

namespace {

// Side of a page in points and of its bitmap in pixels, which agree at 72 dots per inch. A
// multiple of 10 lets test::LargestDifference cover the whole page, since it leaves out rows at
// the bottom that do not fill a square.
constexpr int kSize = 60;

// `content` may use the resource names of the first object in kShared. `entries` goes into the
// page dictionary as it stands, like /Rotate 90.
struct Case {
  const char* name;
  std::string content;
  /// Of the page.
  std::string entries = "";
};

/// Objects that the cases share, from number 3 on; the pages follow.
const std::vector<std::string> kShared = {
    // 3: resources
    "<< /Font << /F 4 0 R /T 5 0 R >> /Shading << /A 6 0 R /R 7 0 R >> /Pattern << /S 8 0 R /C 9 0 R /U 10 0 R >>"
    " /ColorSpace << /UC [/Pattern /DeviceRGB] /I [/Separation /Ink /DeviceRGB << /FunctionType 2 /Domain [0 1] /C0 [1 "
    "1 1]"
    " /C1 [0 0.5 0] /N 1 >>] >> /XObject << /Picture 11 0 R /Stencil 12 0 R /Group 13 0 R >>"
    " /ExtGState << /Half << /ca 0.5 /CA 0.5 >> /Multiply << /BM /Multiply >> /Masked << /SMask << /S /Luminosity /G "
    "14 0 R >> >>"
    " /Bare << /SMask /None >> >> /Properties << /Hidden 21 0 R /Shown 22 0 R >> >>",
    // Embedded, since each program puts another font in the place of a missing one.
    "<< /Type /Font /Subtype /TrueType /BaseFont /DejaVuSans /Encoding /WinAnsiEncoding /FirstChar 69 /LastChar 69"
    " /Widths [632] /FontDescriptor << /Type /FontDescriptor /FontName /DejaVuSans /Flags 32 /MissingWidth 752"
    " /FontBBox [-1021 -463 1793 1232] /ItalicAngle 0 /Ascent 928 /Descent -236 /CapHeight 729 /StemV 80"
    " /FontFile2 20 0 R >> >>",
    "<< /Type /Font /Subtype /Type3 /FontBBox [0 0 10 10] /FontMatrix [0.1 0 0 0.1 0 0] /FirstChar 97 /LastChar 97"
    " /Widths [10] /Encoding << /Differences [97 /box] >> /CharProcs << /box 15 0 R >> /Resources << >> >>",
    "<< /ShadingType 2 /ColorSpace /DeviceRGB /Coords [10 0 50 0] /Extend [true false] /Function << /FunctionType 2 "
    "/Domain"
    " [0 1] /C0 [1 0 0] /C1 [0 0 1] /N 1 >> >>",
    "<< /ShadingType 3 /ColorSpace /DeviceGray /Coords [30 30 0 30 30 25] /Function << /FunctionType 3 /Domain [0 1] "
    "/Bounds"
    " [0.5] /Encode [0 1 1 0] /Functions [16 0 R 16 0 R] >> >>",
    "<< /PatternType 2 /Shading 6 0 R /Matrix [0 1 -1 0 60 0] >>",
    test::Stream("1 0 0 rg 0 0 5 5 re f 0 0 1 rg 5 5 5 5 re f",
                 "/PatternType 1 /PaintType 1 /TilingType 1 /BBox [0 0 10 10] /XStep 10 /YStep 10 /Resources << >>"),
    test::Stream("0 0 5 10 re f",
                 "/PatternType 1 /PaintType 2 /TilingType 1 /BBox [0 0 10 10] /XStep 10 /YStep 10 /Resources << >>"
                 " /Matrix [1 1 -1 1 0 0]"),
    test::Stream("\x10\x80\xF0\x40",
                 "/Subtype /Image /Width 2 /Height 2 /ColorSpace /DeviceGray /BitsPerComponent 8"
                 " /SMask 17 0 R"),
    test::Stream("\xA0\x50", "/Subtype /Image /ImageMask true /Width 4 /Height 2"),
    test::Stream("1 0 0 rg 10 10 30 30 re f 0 1 0 rg 20 20 30 30 re f",
                 "/Subtype /Form /BBox [0 0 45 45] /Resources << >> /Group << /S /Transparency >>"),
    test::Stream("1 g 10 10 40 20 re f 0.5 g 10 30 40 20 re f",
                 "/Subtype /Form /BBox [0 0 60 60] /Resources << >> /Group << /S /Transparency /CS /DeviceGray >>"),
    test::Stream("10 0 0 0 8 8 d1 0 0 8 8 re f"),
    "<< /FunctionType 2 /Domain [0 1] /C0 [0] /C1 [1] /N 1 >>",
    test::Stream("\xFF\x80", "/Subtype /Image /Width 1 /Height 2 /ColorSpace /DeviceGray /BitsPerComponent 8"),
    // 18, 19: an annotation
    "<< /Type /Annot /Subtype /Square /Rect [10 10 50 40] /AP << /N << /On 19 0 R >> >> /AS /On >>",
    test::Stream("0 0 1 rg 0 0 10 10 re f", "/Subtype /Form /BBox [0 0 10 20] /Matrix [0 1 -1 0 0 0] /Resources << >>"),
};
// Becomes object 20, the program that font /F embeds, so the font has to be installed where the
// test runs.
constexpr char kFontFile[] = "/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf";
// Objects 1 and 2 are the catalog and the page tree, the 17 of kShared take 3 to 19, and the font
// program and two layer objects take 20 to 22. An object added before the pages moves this number.
constexpr int kFirstPage = 23;

// The position in this list is the page index. The pixmaps of pdftoppm are numbered from 1 with as
// many digits as the page count has, so the two-digit names that the test reads hold for 10 to 99
// cases.
const std::vector<Case> kCases = {
    {"fill and stroke", "0.5 g 1 0 0 RG 4 w 10 10 40 40 re B"},
    {"even-odd", "10 10 40 40 re 20 20 20 20 re f*"},
    {"curves and caps", "6 w 1 J 10 10 m 10 50 50 50 50 10 c S"},
    {"dashes", "4 w [8 4] 2 d 0 30 m 60 30 l S"},
    {"clips", "q 10 10 20 40 re W n 0 0 1 rg 0 20 60 20 re f Q 1 0 0 rg 40 0 10 60 re f"},
    {"inks", "/I cs 0.5 scn 0 0 60 60 re f"},
    {"text", "BT /F 40 Tf 10 15 Td (Hm) Tj ET"},
    {"text that clips", "BT /F 60 Tf 7 Tr 5 10 Td (E) Tj ET 1 0 0 rg 0 0 60 60 re f"},
    {"glyphs as content", "0 0.5 0 rg BT /T 20 Tf 10 20 Td (aa) Tj ET"},
    {"colours along a line", "q 5 5 50 50 re W n /A sh Q"},
    {"colours between circles", "q 5 5 50 50 re W n /R sh Q"},
    {"shading as a pattern", "/Pattern cs /S scn 5 5 50 50 re f"},
    {"coloured tiles", "/Pattern cs /C scn 5 5 50 50 re f"},
    {"plain tiles, turned", "/UC cs 0 0.6 0 /U scn 5 5 50 50 re f"},
    {"picture with a soft mask", "0 1 0 rg 0 0 60 60 re f q 30 30 -30 30 30 0 cm /Picture Do Q"},
    {"stencil", "1 0 0 rg q 40 0 0 40 10 10 cm /Stencil Do Q"},
    {"group seen through", "/Half gs /Group Do"},
    {"blending", "1 1 0 rg 0 0 60 30 re f /Multiply gs 0 1 1 rg 20 0 20 60 re f"},
    {"soft mask", "/Masked gs 1 0 0 rg 0 0 60 60 re f /Bare gs 0 0 5 5 re f"},
    {"layers", "/OC /Hidden BDC 1 0 0 rg 0 0 60 60 re f EMC /OC /Shown BDC 0 0 1 rg 10 10 20 20 re f EMC"},
    {"annotation", "", "/Annots [18 0 R]"},
    {"turned page", "1 0 0 rg 0 0 20 60 re f", "/Rotate 90"},
};

// Puts the objects together strictly in the order of their numbers, because the strings refer to
// each other by fixed numbers.
std::string File() {
  std::string kids;
  std::vector<std::string> pages;
  for (const Case& page : kCases) {
    // `pages` holds two objects for each case done so far, so page i gets number 23 + 2 * i and
    // its content the number after it: the third page is 27 and its content 28.
    const int number = kFirstPage + static_cast<int>(pages.size());
    kids += std::to_string(number) + " 0 R ";
    pages.push_back("<< /Type /Page /Parent 2 0 R /Contents " + std::to_string(number + 1) + " 0 R " + page.entries +
                    " >>");
    pages.push_back(test::Stream(page.content));
  }
  const std::string size = std::to_string(kSize);
  // Resources and MediaBox stand in the page tree node, from which the pages inherit them.
  std::vector<std::string> objects = {
      "<< /Type /Catalog /Pages 2 0 R /OCProperties << /OCGs [21 0 R] /D << /OFF [21 0 R] >> >> >>",
      "<< /Type /Pages /Count " + std::to_string(kCases.size()) + " /Kids [" + kids +
          "] /Resources 3 0 R /MediaBox [0 0 " + size + " " + size + "] >>"};
  objects.insert(objects.end(), kShared.begin(), kShared.end());
  objects.push_back(test::Stream(test::Read(kFontFile)));
  objects.push_back("<< /Type /OCG /Name (Hidden) >>");
  // Visible when its groups are off. The catalog turns group 21 off, so content marked /Shown is
  // drawn while content marked /Hidden is left out.
  objects.push_back("<< /Type /OCMD /OCGs [21 0 R] /P /AllOff >>");
  objects.insert(objects.end(), pages.begin(), pages.end());
  return test::Pdf(objects);
}

TEST(PagePictures, LookAsAnotherProgramShowsThem) {
  test::ProvideOperations();
  const test::TemporaryFolder folder;
  const std::string path = folder.Write("pages.pdf", File());
  // At 72 dots per inch 60 points give 60 pixels, the size drawn below. If the program is missing
  // or fails, ReadPixmap returns an empty bitmap and the difference is infinite, so the cases fail
  // instead of passing unseen.
  test::Output("pdftoppm -r 72 " + path + " " + folder.Path("page"));
  const auto document = QPD_Document::Open(path, "");
  ASSERT_TRUE(document);
  for (size_t i = 0; i < kCases.size(); ++i) {
    // Gives two digits counted from 1: for i = 0 the text 101 loses its first digit and leaves 01,
    // for i = 21 the text 122 leaves 22.
    const std::string number = std::to_string(101 + i).substr(1);
    const QS_Bitmap expected = test::ReadPixmap(folder.Path(std::string("page-").append(number).append(".ppm")));
    const QS_Bitmap drawn = test::DrawPage(document.get(), static_cast<int>(i), kSize, kSize);
    // Lets one wholly wrong row of a square pass, since 10 of 100 pixels off by 255 make 25.5, but
    // not two, which make 51.
    EXPECT_LT(test::LargestDifference(drawn, expected), 30) << kCases[i].name;
  }
}

// Pixels kept from an earlier drawing must not outlive a change of the image's stream in the open
// document.
TEST(PagePictures, ShowAnImageAsItIsNow) {
  test::ProvideOperations();
  const test::TemporaryFolder folder;
  const auto document = QPD_Document::Open(
      folder.Write("image.pdf",
                   test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Count 1 /Kids [3 0 R] >>",
                              "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 20 10] /Contents 4 0 R"
                              " /Resources << /XObject << /I 5 0 R >> >> >>",
                              test::Stream("q 10 0 0 10 0 0 cm /I Do Q q 10 0 0 10 10 0 cm /I Do Q"),
                              test::Stream("\x40",
                                           "/Subtype /Image /Width 1 /Height 1 /ColorSpace /DeviceGray"
                                           " /BitsPerComponent 8")})),
      "");
  ASSERT_TRUE(document);
  // The first round sets the byte that the file already holds and has the image drawn; the second
  // changes it afterwards, which a stale copy would not show.
  for (const std::string data : {"\x40", "\x80"}) {
    document->Page(0)->GetDictionary("Resources")->GetDictionary("XObject")->GetStream("I")->SetData(data);
    const QS_Bitmap drawn = test::DrawPage(document.get(), 0, 20, 10);
    // Columns 5 and 15 lie in the middle of the two places where the image is painted. The pixel
    // is grey, so its first byte stands for all three channels.
    for (const int x : {5, 15}) EXPECT_EQ(drawn.Row(5)[3 * x], static_cast<uint8_t>(data[0]));
  }
}

// The picture is black and its mask is no JBIG2 data. The picture is then left out, and what was
// painted before it stays.
TEST(PagePictures, ShowThePageWhereTheMaskOfAPictureCannotBeRead) {
  test::ProvideOperations();
  const std::string picture = "/Subtype /Image /Width 1 /Height 1 /ColorSpace /DeviceGray /BitsPerComponent ";
  const test::TemporaryFolder folder;
  const auto document = QPD_Document::Open(
      folder.Write("masked.pdf",
                   test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Count 1 /Kids [3 0 R] >>",
                              "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 10 10] /Contents 4 0 R"
                              " /Resources << /XObject << /I 5 0 R >> >> >>",
                              test::Stream("0.5 g 0 0 10 10 re f 10 0 0 10 0 0 cm /I Do"),
                              test::Stream(std::string(1, '\0'), picture + "8 /SMask 6 0 R"),
                              test::Stream("damaged", picture + "1 /Filter /JBIG2Decode")})),
      "");
  ASSERT_TRUE(document);
  // Byte 15 belongs to the pixel in column 5. Grey of 0.5 is 127.5 of 255, hence the tolerance of
  // 1; a picture painted without its mask would give 0.
  EXPECT_NEAR(test::DrawPage(document.get(), 0, 10, 10).Row(5)[15], 128, 1);
}

// Reading the function anew for each of the 5000 paintings would mean going through 500 million
// operators, so the test would run very long.
TEST(PagePictures, ReadAGradientOnceThatIsPaintedTimeAndAgain) {
  test::ProvideOperations();
  std::string shadings;
  for (int i = 0; i < 5000; ++i) shadings += "/S sh ";
  std::string steps;
  // Each pair squares the value and leaves one number on the stack, so the stack does not grow.
  // Any start below 1 ends at 0.
  for (int i = 0; i < 50'000; ++i) steps += "dup mul ";
  const test::TemporaryFolder folder;
  const auto document = QPD_Document::Open(
      folder.Write("shadings.pdf",
                   test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Count 1 /Kids [3 0 R] >>",
                              "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 10 10] /Contents 4 0 R"
                              " /Resources << /Shading << /S << /ShadingType 2 /ColorSpace /DeviceGray"
                              " /Coords [0 0 10 0] /Function 5 0 R >> >> >> >>",
                              test::Stream(shadings),
                              test::Stream("{ " + steps + "}", "/FunctionType 4 /Domain [0 1] /Range [0 1]")})),
      "");
  ASSERT_TRUE(document);
  // The leftmost pixel starts near 0.05 and ends at 0, which is black. A gradient that was not
  // painted would leave the white of the bitmap.
  EXPECT_LT(test::DrawPage(document.get(), 0, 10, 10).Row(5)[0], 10);
}

// The page and six of the patterns each fill 60 times with the next pattern. Followed to the
// bottom, that is 60 to the power of 7, about 2.8 million million paintings.
TEST(PagePictures, ComeToAnEndWhenPatternsPaintWithPatterns) {
  test::ProvideOperations();
  std::string fills = "/Pattern cs /P scn ";
  for (int i = 0; i < 60; ++i) fills += "0 0 10 10 re f ";
  std::vector<std::string> objects = {"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Count 1 /Kids [3 0 R] >>",
                                      "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 10 10] /Contents 4 0 R"
                                      " /Resources << /Pattern << /P 5 0 R >> >> >>",
                                      test::Stream(fills)};
  // Objects 5 to 10: each names the object after it as /P, so that 10 leads to the plain pattern
  // 11 added below.
  for (int below = 6; below < 12; ++below)
    objects.push_back(test::Stream(fills,
                                   "/PatternType 1 /PaintType 1 /TilingType 1 /BBox [0 0 10 10] /XStep 10 /YStep 10"
                                   " /Resources << /Pattern << /P " +
                                       std::to_string(below) + " 0 R >> >>"));
  objects.push_back(test::Stream("1 0 0 rg 0 0 10 10 re f",
                                 "/PatternType 1 /PaintType 1 /TilingType 1 /BBox [0 0 10 10] /XStep 10 /YStep 10"
                                 " /Resources << >>"));
  const test::TemporaryFolder folder;
  const auto document = QPD_Document::Open(folder.Write("patterns.pdf", test::Pdf(objects)), "");
  ASSERT_TRUE(document);
  // Getting here at all is the result. The width merely shows that a bitmap came back; the colours
  // are left open.
  EXPECT_EQ(test::DrawPage(document.get(), 0, 10, 10).width, 10);
}

}  // namespace
