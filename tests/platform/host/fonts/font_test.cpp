/*
 * Checks what a font tells about its codes: text, widths, glyph boxes, boldness and writing
 * direction. The cases are font dictionaries written as text; FontFile wraps them into a whole
 * PDF, opens it and hands out the font made from object 3, so everything passes through the real
 * parser. Further tests feed font programs, intact, damaged or put together byte by byte, to the
 * font or directly to the checks of programs. Expected numbers are in thousandths of the font
 * size.
 */
#include "platform/host/fonts/font.h"

#include <gtest/gtest.h>

#include <functional>
#include <vector>

#include "platform/host/fonts/map_writer.h"
#include "platform/host/fonts/program_check.h"
#include "platform/host/pdf/document.h"
#include "tests/support/files.h"

namespace {

using test::Stream;

/// A document whose object 3 is the font; further objects follow.
class FontFile {
 public:
  // The first object given becomes number 3, the next 4 and so on, which is what references such
  // as 4 0 R in the cases count on.
  explicit FontFile(std::vector<std::string> objects) {
    // Has to come before the file is written: the catalog and an empty page tree take numbers 1
    // and 2.
    objects.insert(objects.begin(), {"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Kids [] /Count 0 >>"});
    document_ = QPD_Document::Open(folder_.Write("font.pdf", test::Pdf(objects)), "");
    font_ = QPD_Font::Of(document_.get(), document_->Object(3)->Dictionary());
  }

  // Hands out a font that can be changed even from a constant FontFile, which the test of a
  // changing Unicode map uses.
  QPD_Font* operator->() const { return font_; }

  /// Text of all codes in a string.
  std::u16string Text(std::string_view bytes) const {
    std::u16string text;
    // NextCode moves `at` past the code it read, by one byte or more, so the loop has no step of
    // its own. A code may add several characters, as a ligature does, or none.
    for (size_t at = 0; at < bytes.size();) text += font_->Unicode(font_->NextCode(bytes, &at));
    return text;
  }

 private:
  // Declared before the document and therefore destroyed after it, so the file's folder outlasts
  // the document.
  test::TemporaryFolder folder_;
  std::unique_ptr<QPD_Document> document_;
  // Not released here; used while `document_` is alive.
  QPD_Font* font_;
};

// Wraps mappings in the frame that a CMap program has around them, so that the tests write just
// the sections that matter.
std::string CMap(const std::string& sections) {
  return "/CIDInit /ProcSet findresource begin 12 dict begin begincmap /CMapName /Test def\n" + sections +
         "\nendcmap end end";
}

// Text comes from the encoding and from glyph names. A name in /Differences wins over the base
// encoding, so code 65 named /B reads as B; /f_f_i gives three letters, and /Aacute.sc loses its
// suffix. The bytes of that case are split into two literals because \x04 would otherwise take the
// hexadecimal digits ABC into its escape.
TEST(Font, TellsTextOfSimpleFonts) {
  const struct {
    const char* entries;
    const char* bytes;
    const char16_t* text;
  } cases[] = {
      {"/Subtype /Type1 /BaseFont /Helvetica", "A'`\xAE", u"A\u2019\u2018\uFB01"},
      {"/Subtype /TrueType /BaseFont /Arial /Encoding /WinAnsiEncoding", "\x80\x92\xE9", u"€’é"},
      {"/Subtype /Type1 /BaseFont /Times-Roman /Encoding /MacRomanEncoding", "\x8E\xDE", u"é\uFB01"},
      {"/Subtype /Type1 /BaseFont /Symbol", "a\xA3", u"α≤"},
      {"/Subtype /Type1 /BaseFont /ZapfDingbats", "4", u"✔"},
      {"/Subtype /Type1 /BaseFont /Helvetica /Encoding << /BaseEncoding /WinAnsiEncoding /Differences [1 /f_f_i "
       "/uni0416 /u1F600 /Aacute.sc 65 /B /g17 /a67] >>",
       "\x01\x02\x03\x04"
       "ABC\x80",
       u"ffi\u0416\U0001F600\u00C1BC€"},
      {"/Subtype /Type3 /Encoding << /Differences [49 /1 101 /a101 136 /a136 233 /a233] >>", "1e\x88\xE9", u"1e•é"},
      {"/Subtype /Type1 /BaseFont /CMEX10 /Encoding << /Differences [1 /summationdisplay /angbracketleftBigg /prime] "
       ">>",
       "\x01\x02\x03", u"∑⟨′"},
      {"/Subtype /Type1 /BaseFont /MathematicalPi-One /Encoding << /Differences [1 /H9251 /H11349 /H9275 /H20849] >>",
       "\x01\x02\x03\x04", u"α≤ω("},
  };
  for (const auto& font : cases)
    EXPECT_EQ(FontFile({std::string("<< /Type /Font ") + font.entries + " >>"}).Text(font.bytes), font.text)
        << font.entries;
}

// The map decides where it has an entry; code 4A has none, so J comes from the font's encoding.
TEST(Font, PrefersToUnicode) {
  // The last range starts at the pair D835 DFFF, whose low half cannot go higher. Its second code
  // must carry into the high half and give D836 DC00, which is U+1D800.
  const std::string map = CMap(
      "1 begincodespacerange <00> <FF> endcodespacerange\n"
      "2 beginbfchar <41> <00660069> <42> <D83DDE00> endbfchar % ligature and a pair\n"
      "3 beginbfrange <43> <45> <0061> <46> <47> [<0078> <0079>] <48> <49> <D835DFFF> endbfrange");
  const FontFile font({"<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /ToUnicode 4 0 R >>", Stream(map)});
  EXPECT_EQ(font.Text("ABCDEFGHIJ"), u"fi\U0001F600abcxy\U0001D7FF\U0001D800J");
}

// In this encoding codes have one or two bytes: 41 stands alone, while 82 A0 and 88 9F are pairs.
// The ending V makes the font vertical.
TEST(Font, ReadsCompositeFontsOfKnownCollections) {
  const FontFile font(
      {"<< /Type /Font /Subtype /Type0 /BaseFont /Ryumin-Light /Encoding /90ms-RKSJ-V /DescendantFonts [4 0 R] >>",
       "<< /Type /Font /Subtype /CIDFontType0 /BaseFont /Ryumin-Light /CIDSystemInfo << /Registry (Adobe) "
       "/Ordering (Japan1) /Supplement 2 >> /DW 900 /W [1 [250 300] 800 900 500] /W2 [843 [-700 400 800]] >>"});
  EXPECT_EQ(font.Text("A\x82\xA0\x88\x9F"), u"Aあ亜");
  EXPECT_TRUE(font->IsVertical());

  const uint32_t hiragana = 0x82A0;
  EXPECT_EQ(font->CodeLength(hiragana), 2);
  EXPECT_EQ(font->CodeLength('A'), 1);
  std::string bytes;
  // The way back from NextCode: the number 0x82A0 becomes the bytes 82 and A0 again.
  font->AppendCode(hiragana, &bytes);
  EXPECT_EQ(bytes, "\x82\xA0");
  EXPECT_EQ(font->Cid(hiragana), 843u);
  // CID 843 lies in the range 800 to 900, which /W gives the width 500. The other character is in
  // no entry and gets /DW, 900.
  EXPECT_EQ(font->Width(hiragana), 500);
  EXPECT_EQ(font->Width(0x889F), 900);
  // From /W2, where CID 843 has the advance -700 and the origin 400, 800.
  EXPECT_EQ(font->VerticalAdvance(hiragana), -700);
  EXPECT_EQ(font->VerticalOrigin(hiragana).y, 800);
  // Without an entry in /W2 the standard defaults hold: an advance of -1000 and an origin at half
  // the width, 900 / 2 = 450.
  EXPECT_EQ(font->VerticalAdvance(0x889F), -1000);
  EXPECT_EQ(font->VerticalOrigin(0x889F).x, 450);
}

// Maps 4 and 5 build on each other and map 6 on itself, so a reader that follows /UseCMap without
// keeping count would not return.
TEST(Font, BuildsEmbeddedMapsOnOthersAndSurvivesLoops) {
  const std::string encoding = CMap("1 begincidrange <0010> <001F> 100 endcidrange");
  const FontFile font({"<< /Type /Font /Subtype /Type0 /Encoding 4 0 R /ToUnicode 6 0 R /DescendantFonts [] >>",
                       Stream(encoding, "/Type /CMap /UseCMap 5 0 R"),
                       Stream(CMap("/Identity-H usecmap"), "/Type /CMap /UseCMap 4 0 R"),
                       Stream(CMap("1 beginbfchar <0012> <0041> endbfchar"), "/UseCMap 6 0 R")});
  // Code 12 is the third of the range from 10 on, so 100 + 2. Code 42 is outside it and falls
  // through to Identity-H, which map 5 brings in.
  EXPECT_EQ(font->Cid(0x12), 102u);
  EXPECT_EQ(font->Cid(0x42), 0x42u);
  // The length is given because the text starts with a zero byte, which would end a plain literal.
  EXPECT_EQ(font.Text(std::string_view("\0\x12", 2)), u"A");
}

// The codes themselves are read as UTF-16: 0041 is A and 0159 is ř. Code 0000 adds nothing to the
// text.
TEST(Font, TakesCodesForCharactersWhereTheMapIsOnlyNamed) {
  const FontFile font(
      {"<< /Type /Font /Subtype /Type0 /Encoding /Identity-H /ToUnicode /Identity-H /DescendantFonts [] >>"});
  EXPECT_TRUE(font->HasText());
  EXPECT_EQ(font.Text(std::string_view("\0A\1\x59\0\0", 6)), u"Ař");
}

// Widths in the file win over the built-in ones of the standard fonts: B is the second code from
// /FirstChar 65 and gets 20. Z lies beyond /Widths and gets /MissingWidth. Widths of Type 3 fonts
// go through the font matrix: 50 * 0.01 * 1000 = 500.
TEST(Font, KnowsWidths) {
  const struct {
    const char* entries;
    uint32_t code;
    float width;
  } cases[] = {
      {"/Subtype /Type1 /BaseFont /Helvetica", 'W', 944},
      {"/Subtype /Type1 /BaseFont /Times-BoldItalic", 'W', 889},
      {"/Subtype /Type1 /BaseFont /Courier-Oblique", 'i', 600},
      {"/Subtype /Type1 /BaseFont /Symbol", 'a', 631},
      {"/Subtype /Type1 /BaseFont /ZapfDingbats", '4', 846},
      {"/Subtype /TrueType /BaseFont /ABCDEF+Arial,Bold /Encoding /WinAnsiEncoding", 0xC4, 722},
      {"/Subtype /Type1 /BaseFont /Helvetica /FirstChar 65 /Widths [10 20]", 'B', 20},
      {"/Subtype /Type1 /BaseFont /X /FirstChar 65 /Widths [10] /FontDescriptor << /MissingWidth 333 >>", 'Z', 333},
      {"/Subtype /Type3 /FontMatrix [0.01 0 0 0.01 0 0] /FirstChar 65 /Widths [50]", 'A', 500},
  };
  for (const auto& font : cases)
    EXPECT_FLOAT_EQ(FontFile({std::string("<< /Type /Font ") + font.entries + " >>"})->Width(font.code), font.width)
        << font.entries;
}

// Text is asked for before the first change so that a map or its absence, once remembered, would
// show up as a wrong answer afterwards.
TEST(Font, FollowsAChangeOfItsUnicodeMap) {
  const FontFile font({"<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>"});
  EXPECT_EQ(font.Text("A"), u"A");
  font->Dict()->Set("ToUnicode", host::NewUnicodeMap({{'A', 1, u"Z"}}));
  EXPECT_EQ(font.Text("A"), u"Z");
  font->Dict()->Remove("ToUnicode");
  EXPECT_EQ(font.Text("A"), u"A");
}

// Signs of boldness are the name, a weight of 600 but not of 500, the flag 262144 (262176 is that
// plus 32), the embedded program and the descriptor of a descendant font. Parts of names must not
// mislead: Blackadder is not Black.
TEST(Font, KnowsBoldFonts) {
  // Left open on purpose: a case adds the descriptor and the closing brackets.
  const std::string descendant = " /Encoding /Identity-H /DescendantFonts [<< /Subtype /CIDFontType2 /FontDescriptor ";
  const struct {
    std::string entries;
    bool isBold;
  } cases[] = {
      {"/Subtype /Type1 /BaseFont /Helvetica", false},
      {"/Subtype /Type1 /BaseFont /ABCDEF+MyriadPro-Semibold", true},
      {"/Subtype /Type1 /BaseFont /ABCDEF+CMBX12", true},
      {"/Subtype /Type1 /BaseFont /ABCDEF+CMSSBX10", true},
      {"/Subtype /Type1 /BaseFont /NimbusRomNo9L-MediItal", true},
      {"/Subtype /Type1 /BaseFont /Roboto-Medium", false},
      {"/Subtype /TrueType /BaseFont /Arial-Black", true},
      {"/Subtype /TrueType /BaseFont /BlackadderITC-Regular", false},
      {"/Subtype /TrueType /BaseFont /F1 /FontDescriptor << /FontWeight 600 >>", true},
      {"/Subtype /TrueType /BaseFont /F1 /FontDescriptor << /FontWeight 500 /Flags 32 >>", false},
      {"/Subtype /TrueType /BaseFont /F1 /FontDescriptor << /Flags 262176 >>", true},
      {"/Subtype /TrueType /BaseFont /F1 /FontDescriptor << /FontFile2 4 0 R >>", true},
      {"/Subtype /Type0 /BaseFont /F1" + descendant + "<< /FontName /Arial#2CBold >> >>]", true},
      {"/Subtype /Type0 /BaseFont /F1" + descendant + "<< /FontName /F1 >> >>]", false},
      {"/Subtype /Type3 /FontMatrix [0.01 0 0 0.01 0 0]", false},
  };
  // Object 4 in each file, though a single case refers to it. There the name F1 tells nothing, so
  // the answer has to come from the program.
  const std::string program = Stream(test::Read("/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf"));
  for (const auto& font : cases)
    EXPECT_EQ(FontFile({"<< /Type /Font " + font.entries + " >>", program})->IsBold(), font.isBold) << font.entries;
}

// Glyph space times 0.01 times 1000 makes a factor of 10, so the box 5 -10 55 70 that glyph a
// states with d1 becomes 50, -100, 550, 700.
TEST(Font, MeasuresGlyphsOfType3Fonts) {
  const auto newFont = [](const std::string& box) {
    return FontFile(
        {"<< /Type /Font /Subtype /Type3 /FontMatrix [0.01 0 0 0.01 0 0] " + box +
             " /CharProcs << /a 4 0 R /b 5 0 R /c 6 0 R /d 7 0 R >> /Encoding << /Differences [97 /a] >> /FirstChar "
             "97 /Widths [60] >>",
         Stream("60 0 5 -10 55 70 d1 5 -10 50 80 re f"), Stream("60 0 0 0 50 90 d1 0 0 50 90 re f"),
         Stream("60 0 d0 0 0 50 95 re f"), Stream("60 0 999 999 0 0 d1")});
  };
  const FontFile font = newFont("/FontBBox [0 -20 90 80]");
  const FloatRect box = font->GlyphBox('a');
  EXPECT_FLOAT_EQ(box.left, 50);
  EXPECT_FLOAT_EQ(box.bottom, -100);
  EXPECT_FLOAT_EQ(box.right, 550);
  EXPECT_FLOAT_EQ(box.top, 700);
  EXPECT_FLOAT_EQ(font->Ascent(), 800);
  // With either of these boxes the glyphs decide: a reaches lowest with -10 and b highest with 90,
  // although no code leads to b. Glyph c states no box with d0, and that of d is upside down, so
  // neither counts.
  for (const char* stated : {"/FontBBox [0 0 0 0]", "/FontBBox [-100 -200 100 200]"}) {
    const FloatRect all = newFont(stated)->FontBox();
    EXPECT_FLOAT_EQ(all.bottom, -100);
    EXPECT_FLOAT_EQ(all.top, 900);
  }
}

constexpr char kFontPath[] = "/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf";

// Expects the font program as object 4. The one width, 318, is that of the space.
std::string DescribedFont() {
  return "<< /Type /Font /Subtype /TrueType /BaseFont /DejaVuSans /Encoding /WinAnsiEncoding /FirstChar 32 /Widths "
         "[318] /FontDescriptor << /Flags 32 /FontFile2 4 0 R /FontBBox [-1021 -463 1793 1232] /Ascent 928 /Descent "
         "-236 >> >>";
}

// The boxes lie well inside the stated /FontBBox, so they must come from the outlines. The
// tolerance is for rounding; a space has no outline and so no extent.
TEST(Font, MeasuresGlyphsOfEmbeddedPrograms) {
  const FontFile font({DescribedFont(), Stream(test::Read(kFontPath))});
  const FloatRect box = font->GlyphBox('H');
  EXPECT_NEAR(box.left, 98, 1);
  EXPECT_NEAR(box.bottom, 0, 1);
  EXPECT_NEAR(box.right, 654, 1);
  EXPECT_NEAR(box.top, 729, 1);
  EXPECT_EQ(font->GlyphBox(' ').right, 0);
}

TEST(Font, KnowsProgramsThatSomeReadersRefuse) {
  // Offsets in a CFF index count from 1, so the end of a dictionary of 4 bytes is written as 5.
  const auto cff = [](const std::string& dictionary) {
    return std::string("\1\0\4\1\0\1\1\1\2A\0\1\1\1", 14) + static_cast<char>(1 + dictionary.size()) + dictionary;
  };
  EXPECT_TRUE(host::OpensEverywhere(cff("\x1e\x0f\x0c\x08")));
  EXPECT_FALSE(host::OpensEverywhere(cff("\x1e\xff\x0c\x08")));  // a number without digits
  // Version 2 of this table has 32 bytes of fixed fields and then a count of glyphs in 2 bytes: a
  // length of 34 has room for the count, 32 has not.
  const auto trueType = [](char lengthOfNames) {
    return std::string("\0\1\0\0\0\1\0\0\0\0\0\0post\0\0\0\0\0\0\0\x1c\0\0\0", 27) + lengthOfNames +
           std::string("\0\2\0\0", 4);
  };
  EXPECT_TRUE(host::OpensEverywhere(trueType(34)));
  EXPECT_FALSE(host::OpensEverywhere(trueType(32)));
}

TEST(Font, HasNoGlyphsThatMultiplyWithoutEnd) {
  // Each glyph is put together from the one that `next` gives, twice.
  const auto program = [](const std::function<int(int)>& next) {
    constexpr int kGlyphs = 30;
    std::string places, glyphs;
    for (int glyph = 0; glyph < kGlyphs; ++glyph) {
      // Offsets are stored halved in two bytes. A glyph takes 22 bytes, an even number as halving
      // needs, so glyph 3 starts at 66 and is stored as 33.
      places += {static_cast<char>(glyphs.size() / 2 >> 8), static_cast<char>(glyphs.size() / 2)};
      const auto part = static_cast<char>(next(glyph));
      glyphs += std::string("\xff\xff\0\0\0\0\0\0\0\0\0\x20\0", 13) + part + std::string("\0\0\0\0\0", 5) + part;
      glyphs += std::string(2, '\0');
    }
    std::string start("\0\1\0\0\0\2\0\0\0\0\0\0", 12);
    const auto add = [&](const char* name, size_t offset, size_t length) {
      start += name + std::string(4, '\0');
      for (const size_t number : {offset, length})
        start += {0, 0, static_cast<char>(number >> 8), static_cast<char>(number)};
    };
    // The tables follow the header of 12 bytes and two directory entries of 16 bytes each, hence
    // 44.
    add("loca", 44, places.size());
    add("glyf", 44 + places.size(), glyphs.size());
    return start + places + glyphs;
  };
  // Every glyph draws the following one twice, so glyph 0 reaches glyph 29 in 2 to the power of 29
  // ways, over 500 million.
  EXPECT_TRUE(host::HasEndlessGlyphs(program([](int glyph) { return glyph + 1; })));
  EXPECT_FALSE(host::HasEndlessGlyphs(program([](int glyph) { return glyph; }))) << "nobody follows it into itself";
  EXPECT_FALSE(host::HasEndlessGlyphs(test::Read(kFontPath)));
}

// The damage follows from `step` alone, so a failure can be repeated. Lengths run from a fortieth
// of the program to the whole.
TEST(Font, SurvivesDamagedPrograms) {
  const std::string program = test::Read(kFontPath);
  for (size_t step = 0; step < 40; ++step) {
    std::string damaged = program.substr(0, program.size() * (step + 1) / 40);
    // The mask runs from 0x5A to 0x81 and is not zero, so each byte visited does change.
    for (size_t at = step; at < damaged.size(); at += 997 + step * 31) damaged[at] ^= static_cast<char>(0x5A + step);
    const FontFile font({DescribedFont(), Stream(damaged)});
    // The boxes may be anything; the calls just have to return.
    for (uint32_t code = 32; code < 256; ++code) font->GlyphBox(code);
    // Width and text come from the dictionary, so a broken program must leave them alone.
    EXPECT_EQ(font->Width(' '), 318);
    EXPECT_EQ(font.Text("A"), u"A");
  }
}

}  // namespace
