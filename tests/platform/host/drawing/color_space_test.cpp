/*
 * Checks how colour spaces, functions and calculator programs turn numbers into colours or other
 * numbers, and that hostile sizes are turned down. Colour spaces and functions are read from small
 * documents written to a temporary folder, whereas calculator programs are parsed straight from
 * text. The colour space cases also run through functions of types 0, 2 and 4, so a mistake in
 * those can surface there first.
 */
#include "platform/host/drawing/color_space.h"

#include <gtest/gtest.h>

#include "platform/host/drawing/calculator.h"
#include "platform/host/drawing/function.h"
#include "platform/host/pdf/document.h"
#include "tests/support/files.h"

namespace {

TEST(ColorSpaces, GiveTheColoursOfTheScreen) {
  // Each space is an entry of the catalog.
  const std::string tint = "<< /FunctionType 2 /Domain [0 1] /C0 [0 0 0 0] /C1 [0 1 0 0] /N 1 >>";
  struct Case {
    std::string space;
    std::vector<double> components;
    uint32_t color;
  };
  // Values out of range are clamped: 7 counts as 1, and index 200 as the highest index, 1. The
  // DeviceN program copies its first input, so 0.2 and 1 become 0.2, 0.2, 1 = 0x3333FF. The
  // sampled function has three entries; 0.75 falls at position 1.5, halfway between 00FFFF and
  // 0000FF, hence 0x0080FF.
  const std::vector<Case> cases = {
      {"/DeviceGray", {0.2}, 0x333333},
      {"/DeviceRGB", {1, 0.2, 7}, 0xFF33FF},
      {"/DeviceCMYK", {1, 0, 0, 0}, 0x00FFFF},
      {"/DeviceCMYK", {0, 0, 0, 1}, 0x000000},
      {"[/ICCBased 3 0 R]", {1, 0, 0}, 0xFF0000},
      {"[/Lab << /WhitePoint [0.9642 1 0.8249] >>]", {100, 0, 0}, 0xFFFFFF},
      {"[/Lab << /WhitePoint [0.9642 1 0.8249] >>]", {53.6, 0, 0}, 0x808080},
      {"[/Indexed /DeviceRGB 1 <00000000FF00>]", {1}, 0x00FF00},
      {"[/Indexed /DeviceRGB 1 <00000000FF00>]", {200}, 0x00FF00},
      {"[/Separation /Spot /DeviceCMYK " + tint + "]", {1}, 0xFF00FF},
      {"[/DeviceN [/A /B] /DeviceRGB 4 0 R]", {0.2, 1}, 0x3333FF},
      {"[/Separation /Sampled /DeviceRGB 5 0 R]", {0.75}, 0x0080FF},
      {"/Named", {1, 0, 0}, 0xFF0000},
  };
  std::string entries;
  const auto key = [](size_t i) { return std::string("S").append(std::to_string(i)); };
  for (size_t i = 0; i < cases.size(); ++i) entries.append("/").append(key(i)).append(" ").append(cases[i].space);
  const test::TemporaryFolder folder;
  // Object 3 is an ICC stream without a profile, so its three components must be taken as RGB.
  // Objects 4 and 5 are the functions that the cases refer to by number.
  const auto document = QPD_Document::Open(
      folder.Write(
          "a.pdf",
          test::Pdf({"<< /Type /Catalog /Pages 2 0 R /ColorSpace << /Named /DeviceRGB >> " + entries + ">>",
                     "<< /Type /Pages /Kids [] /Count 0 >>", test::Stream("", "/N 3"),
                     test::Stream("{ 1 index 3 1 roll }", "/FunctionType 4 /Domain [0 1 0 1] /Range [0 1 0 1 0 1]"),
                     test::Stream("FFFFFF 00FFFF 0000FF>",
                                  "/FunctionType 0 /Domain [0 1] /Range [0 1 0 1 0 1] /Size [3] /BitsPerSample 8 "
                                  "/Filter /ASCIIHexDecode")})),
      "");
  QPD_Dictionary* catalog = document->Catalog();
  for (size_t i = 0; i < cases.size(); ++i) {
    // The catalog also stands in for the page resources: /Named is looked up in its ColorSpace
    // dictionary.
    const auto space = host::ColorSpace::Of(catalog->Value(key(i)), catalog);
    ASSERT_TRUE(space) << cases[i].space;
    // Color gets a bare pointer, so the number of components has to be right before it is called.
    ASSERT_EQ(space->Components(), static_cast<int>(cases[i].components.size()));
    const uint32_t color = space->Color(cases[i].components.data());
    for (const int shift : {0, 8, 16})
      EXPECT_NEAR(color >> shift & 0xFF, cases[i].color >> shift & 0xFF, 1) << cases[i].space;
  }
}

// Each level is a function of 50 parts that all refer to the level below. Expanded in full, seven
// levels would make 50^7, about 780 billion functions, so the top one must be refused while a
// single level works.
TEST(Functions, DoNotMultiplyWithoutEnd) {
  std::vector<std::string> objects = {"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Kids [] /Count 0 >>",
                                      "<< /FunctionType 2 /Domain [0 1] /N 1 >>"};
  constexpr int kLevels = 7;
  for (int level = 0; level < kLevels; ++level) {
    const std::string below = std::to_string(objects.size()) + " 0 R ";
    std::string parts, bounds, encode;
    for (int i = 0; i < 50; ++i) {
      parts += below;
      // Fifty parts have 49 bounds between them, so the first part adds none.
      if (i > 0) bounds += std::to_string(i / 50.0) + " ";
      encode += "0 1 ";
    }
    objects.push_back("<< /FunctionType 3 /Domain [0 1] /Functions [" + parts + "] /Bounds [" + bounds + "] /Encode [" +
                      encode + "] >>");
  }
  const test::TemporaryFolder folder;
  const auto document = QPD_Document::Open(folder.Write("a.pdf", test::Pdf(objects)), "");
  const auto stitched = host::Function::Of(document->Object(4));
  ASSERT_TRUE(stitched);
  // 0.75 lies in the part from 0.74 to 0.76, which is encoded to 0 to 1. That gives 0.5, and the
  // function below, with its default C0 and C1, returns its input.
  EXPECT_NEAR((*stitched)({0.75})[0], 0.5, 1e-6);
  // Objects 1 to 3 come before the levels, so the last level has number 3 + 7 = 10.
  EXPECT_FALSE(host::Function::Of(document->Object(3 + kLevels)));
}

TEST(Calculators, RunTheirPrograms) {
  struct Case {
    const char* program;
    std::vector<double> stack, result;
  };
  // The last number of a stack is its top. Truth values are the numbers 0 and 1, and dividing by
  // zero gives 0. For -1 the nested case takes the outer else branch, where 3 equals 3, so 3 is
  // dropped and 4 remains.
  for (const Case& run : {
           Case{"{ add 2 mul }", {1, 2}, {6}},
           Case{"{ dup 0.5 gt { pop 1 } if }", {0.7}, {1}},
           Case{"{ dup 0.5 gt { pop 1 } if }", {0.3}, {0.3}},
           Case{"{0 gt{1 2}{3 dup 3 eq{pop 4}{5}ifelse}ifelse}", {1}, {1, 2}},
           Case{"{0 gt{1 2}{3 dup 3 eq{pop 4}{5}ifelse}ifelse}", {-1}, {4}},
           Case{"{ 3 1 roll }", {1, 2, 3}, {3, 1, 2}},
           Case{"{ 3 -1 roll }", {1, 2, 3}, {2, 3, 1}},
           Case{"{ 2 copy exch sub }", {1, 5}, {1, 5, 4}},
           Case{"{ 1 index }", {7, 8}, {7, 8, 7}},
           Case{"{ 7 2 idiv exch cvi }", {2.9}, {3, 2}},
           Case{"{ 90 sin 0 div }", {}, {0}},
           Case{"{ true not 5 3 and }", {}, {0, 1}},
       }) {
    const auto program = host::Calculator::Parse(run.program);
    ASSERT_TRUE(program) << run.program;
    EXPECT_EQ(program->Run(run.stack), run.result) << run.program;
  }
  // Takes from an empty stack, then asks for counts far beyond what it holds. Run must come back
  // with a result of bounded size.
  const auto greedy = host::Calculator::Parse("{ pop add 1e9 copy 99999 index 1e9 1 roll }");
  EXPECT_LT(greedy->Run({}).size(), 10000u) << "the stack has an end, at both ends";
  for (const char* broken : {"", "1", "{ 1", "{ { 1 } }", "{ { 1 } ifelse }", "{ nothing }", "{ if }"})
    EXPECT_FALSE(host::Calculator::Parse(broken)) << broken;
  // The program is well formed and never holds more than one value, so its length of two million
  // words is the reason to refuse it.
  std::string endless = "{";
  for (int i = 0; i < 1000000; ++i) endless += " 1 pop";
  EXPECT_FALSE(host::Calculator::Parse(endless + " }"));
}

}  // namespace
