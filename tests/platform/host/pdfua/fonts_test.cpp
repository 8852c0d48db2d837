// What is wrong with the fonts of a document, and what a conversion can do about it.
#include <gtest/gtest.h>

#include <regex>

#include "platform/host/pdf/document.h"
#include "platform/host/pdf/number_array.h"
#include "tests/platform/host/pdfua/conversion.h"
#include "tests/support/files.h"

namespace test {
namespace {

// Builds small tagged PDF files around one font at a time, lists the conditions they break,
// converts them in place and lists what remains. The helpers at the top make font programs, intact
// or damaged, as byte strings; Page stores them with descriptors, CID fonts and character maps as
// numbered objects, and a test supplies the font dictionary and text that refer to those numbers.
// The tests share no state beyond these builders. Within a case, conditions and text must be read
// before the conversion, which rewrites the same path. The font file named here must be installed,
// as its glyph numbers and widths are written into the cases.
constexpr char kFontFile[] = "/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf";

// Gives two lower-case digits for a byte, the high half first, so 0xE9 becomes e9 and the result
// is twice as long as the input.
std::string Digits(const std::string& bytes) {
  constexpr char kDigits[] = "0123456789abcdef";
  std::string digits;
  // The mask removes the copies of the sign bit that the shift brings in where char is signed:
  // 0xE9 is then -23, shifted it is -2, and -2 & 15 is 14, the index of e.
  for (const char byte : bytes) digits.append({kDigits[byte >> 4 & 15], kDigits[byte & 15]});
  return digits;
}

/// The encrypted part of a Type 1 program with one glyph and one subroutine, which is said to have a byte.
std::string EncryptedGlyphs(const std::string& subroutine, const std::string& name = "A") {
  // The 5 counts the bytes between the space after RD and the space before ND. It has to change
  // with them, because a reader takes that many bytes without looking at what they are.
  const std::string glyph = " 5 RD \x8B\xF8\xEC\r\x0E ND\n";  // an empty one, 600 wide
  // A reader of eexec data drops the first four bytes after decryption, so 0000 is mere padding. A
  // lenIV of -1 says that subroutines and glyphs have no encryption of their own, which lets them
  // stand here as they are. The length before the subroutine is fixed at 1: "x" agrees with it,
  // while a longer argument makes the program contradict itself.
  const std::string clear = "0000dup /Private 9 dict dup begin /lenIV -1 def /Subrs 1 array dup 0 1 RD " + subroutine +
                            " NP\nND 2 index /CharStrings 2 dict dup begin /.notdef" + glyph + "/" + name + glyph +
                            "end end readonly put noaccess put mark currentfile closefile\n";
  std::string encrypted;
  uint16_t key = 55665;
  for (const char byte : clear) {
    // The shift binds tighter than the xor, so the high byte of the key is applied. For the first
    // byte, 0x30 ^ 0xD9 gives 0xE9. That is no hexadecimal digit, which tells a reader that the
    // data is binary and not spelled in digits.
    encrypted += static_cast<char>(byte ^ key >> 8);
    // The next key depends on the encrypted byte, not on the clear one, so a reader can derive the
    // same keys from what it reads. The cast to uint8_t keeps bytes above 127 from counting as
    // negative.
    key = static_cast<uint16_t>((static_cast<uint8_t>(encrypted.back()) + key) * 52845 + 22719);
  }
  return encrypted;
}

// Puts the readable head in front of the encrypted part, which has to follow the line break after
// eexec directly. The argument may be raw bytes or their spelling by Digits; the head is the same
// for both.
std::string Type1(const std::string& encrypted) {
  return "%!PS-AdobeFont-1.0: Own\n9 dict begin /FontName /Own def /FontType 1 def /PaintType 0 def /Encoding "
         "StandardEncoding def /FontMatrix [.001 0 0 .001 0 0] def /FontBBox {0 0 0 0} def currentdict end currentfile "
         "eexec\n" +
         encrypted;
}

/// A CFF program with one sign: which one, and where its encoding stands, in the spelling of such programs.
std::string OneSign(char sign, char encoding) {
  // The length is passed because the program contains zero bytes: without it the string would end
  // before the second byte. It must be kept in step with the literal, and the offsets inside hold
  // only while no byte is added or removed.
  std::string program(
      "\1\0\4\1\0\1\1\1\2F\0\1\1\1\7\xA4\x0F\xA7\x10\xAA\x11\0\0\0\0"  // names, offsets of the rest
      "\0\0\xA6\0\1\0\0\2\1\1\2\4\x0E\xEF\x0E",                        // names of glyphs, codes, glyphs
      40);
  // The two bytes to replace are found by their value in the template, so each must first occur at
  // its own place. Passing A6 and A7 leaves the template as it is.
  program[program.find('\xA6')] = sign;
  program[program.find('\xA7')] = encoding;
  return program;
}

/// The program with character tables for short codes alone, in the format for long ones.
std::string WithLongCodes(std::string program) {
  // An entry of the character table list has two numbers of two bytes, for platform and encoding,
  // and then an offset of four bytes.
  constexpr size_t kEntry = 8;
  // Font files store the high byte first: 0x01 0x2C is read as 1 << 8 | 0x2C, which is 300. The
  // cast stops a byte above 127 from setting the higher bits of the number.
  const auto numberAt = [&](size_t at, int bytes) {
    size_t number = 0;
    for (int i = 0; i < bytes; ++i) number = number << 8 | static_cast<uint8_t>(program[at + i]);
    return number;
  };
  // The first "cmap" is taken as the entry in the directory at the head of the file. Its tag and
  // checksum fill eight bytes, and the offset of the table follows.
  const size_t tables = numberAt(program.find("cmap") + 8, 4);
  const size_t count = numberAt(tables + 2, 2);
  // Keeps the offset of the last entry, which skips the four bytes of platform and encoding. There
  // must be at least one entry, since count - 1 is unsigned.
  const std::string last = program.substr(tables + 4 + (count - 1) * kEntry + 4, 4);
  const std::string unicode("\0\3\0\1", 4);
  // Every entry now declares platform 3 and encoding 1 and leads to the same last table. An entry
  // is replaced by one of equal size, so nothing in the file moves and the other offsets stay
  // valid.
  for (size_t i = 0; i < count; ++i) program.replace(tables + 4 + i * kEntry, kEntry, unicode + last);
  return program;
}

/// A tagged page that shows "Ab" with the font, object 8. Object 9 is an ordinary descriptor, 10 one for symbols, 11
/// one without program; 12 is a CID font, 13 one that leads to its glyphs, 16 one that lists them in part, and 15 the
/// text of both glyphs; 7 and 18 are character maps, and 19 is another one for their text. Object 20 is a glyph,
/// and 21 a program whose only character is a minus sign with code 0. Object 27 is a program for a large "A", 28 a map
/// that says nothing of it. The others are programs that few readers open.
std::string Page(const std::string& font, const std::string& text) {
  // Left open on purpose: the users add flags and a program, then close the dictionary.
  const std::string descriptor = "<< /Type /FontDescriptor /FontName /DejaVuSans /FontBBox [-1021 -415 1681 1167] ";
  // The widths belong to glyphs 36 and 69, which are 0x24 and 0x45 in the text of the composite
  // fonts. They are the same 684 and 635 that the simple fonts give for A and b. The dictionary
  // ends with the key of the descriptor, so a reference or a whole dictionary has to follow.
  const std::string cidFont =
      "<< /Type /Font /Subtype /CIDFontType2 /BaseFont /DejaVuSans /CIDSystemInfo << /Registry (Adobe) /Ordering "
      "(Identity) /Supplement 0 >> /W [36 [684] 69 [635]] /FontDescriptor ";
  // The position in this list is the object number, counted from 1, and the references here and in
  // the tests rely on it: add new objects at the end. The list of glyphs in object 17 has 9 bytes,
  // thus 72 bits for glyphs 0 to 71; this covers 36 and 69 but not the rest of the font. The map
  // in object 18 names supplement 3 while the CID fonts have 0. In object 19 the second range runs
  // from 0045 to 0145, so its first byte changes on the way.
  return Pdf(
      {"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 5 0 R /Lang (en) /MarkInfo << /Marked true >> "
       "/ViewerPreferences << /DisplayDocTitle true >> >>",
       "<< /Type /Pages /Kids [3 0 R] /Count 1 >>",
       "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 99 99] /Contents 4 0 R /StructParents 0 "
       "/Resources << /Font << /F 8 0 R >> >> >>",
       Stream("/P <</MCID 0>> BDC BT /F 12 Tf 9 9 Td " + text + " Tj ET EMC"),
       "<< /Type /StructTreeRoot /K [6 0 R] /ParentTree << /Nums [0 [6 0 R]] >> >>",
       "<< /Type /StructElem /S /P /P 5 0 R /Pg 3 0 R /K [0] >>",
       Stream("1 begincodespacerange <0000> <FFFF> endcodespacerange 1 begincidrange <0000> <00FF> 0 endcidrange",
              "/UseCMap /Other"),
       font,
       descriptor + "/Flags 32 /FontFile2 14 0 R >>",
       descriptor + "/Flags 4 /FontFile2 14 0 R >>",
       descriptor + "/Flags 32 >>",
       cidFont + "9 0 R >>",
       cidFont + "9 0 R /CIDToGIDMap /Identity >>",
       Stream(Read(kFontFile)),
       Stream("1 begincodespacerange <0000> <FFFF> endcodespacerange 2 beginbfchar <0024> <0041> <0045> <0062> "
              "endbfchar"),
       cidFont + descriptor + "/Flags 32 /FontFile2 14 0 R /CIDSet 17 0 R >> /CIDToGIDMap /Identity >>",
       Stream(std::string(9, '\xFF')),
       Stream("1 begincodespacerange <0000> <FFFF> endcodespacerange 1 begincidrange <0000> <00FF> 0 endcidrange",
              "/CMapName /Own /CIDSystemInfo << /Registry (Adobe) /Ordering (Identity) /Supplement 3 >>"),
       Stream("1 begincodespacerange <0000> <FFFF> endcodespacerange 2 beginbfrange <0024> <0044> <0041> <0045> <0145> "
              "<0062> endbfrange"),
       Stream("600 0 d0"),
       Stream(OneSign('\xA6', '\xA7'), "/Subtype /Type1C"),
       Stream(OneSign('\x9E', '\x8C'), "/Subtype /Type1C"),
       Stream(Type1(Digits(EncryptedGlyphs("x")))),
       Stream(Type1(EncryptedGlyphs("\xC3\xA9\xC3\xA9"))),
       Stream(WithLongCodes(Read(kFontFile))),
       Stream("600 0 d0 BT /F 900 Tf (A) Tj ET"),
       Stream(Type1(EncryptedGlyphs("x", "Abigg"))),
       Stream("1 begincodespacerange <00> <FF> endcodespacerange 1 beginbfchar <41> <00> endbfchar")});
}

TEST(PdfUaFonts, AreRepairedWhereTheLookStays) {
  const std::string simple = "<< /Type /Font /Subtype /TrueType /BaseFont /DejaVuSans /FirstChar 65 /LastChar 98 ";
  // Fills the codes between the two letters with zeros, as the list needs an entry for each code
  // from FirstChar to LastChar: 684, 32 zeros for 66 to 97, and the last one make 34, which is 98
  // - 65 + 1.
  const auto widths = [](const char* last) {
    std::string text = "/Widths [684 ";
    for (int i = 66; i < 98; ++i) text += "0 ";
    return text + last + "] ";
  };
  // The beginnings of dictionaries from here on are unclosed as well; a case adds what it is about
  // and the closing brackets.
  const std::string right = simple + widths("635");
  const std::string drawn = "<< /Type /Font /Subtype /Type3 /FirstChar 65 /LastChar 98 " + widths("600");
  const std::string composite = "<< /Type /Font /Subtype /Type0 /BaseFont /DejaVuSans /Encoding /Identity-H ";
  // The width of 600 agrees with the glyphs of EncryptedGlyphs, so a case with this font does not
  // fail over widths by accident.
  const std::string ownA = "<< /Type /Font /Subtype /Type1 /BaseFont /Own /FirstChar 65 /Widths [600] ";
  // Codes 65 and 98, the two ends of the width list.
  const char* letters = "(Ab)";
  const char* glyphs = "<00240045>";
  const struct {
    const char* name;
    std::string font;
    // Goes into the page content right before Tj, so it can carry operators too: "3 Tr" in the
    // last case makes the text invisible. Octal escapes have a doubled backslash, since the PDF
    // reader has to resolve them: \351 is code 233.
    const char* text;
    // The exact list of broken conditions before the conversion, separated by spaces and empty if
    // there are none. An additional finding fails the case just as a lacking one does.
    const char* broken;
    // What the conversion cannot mend. It need not be a part of the earlier list: the name that
    // the program lacks starts with 8308 and 8325 and ends with 8309, once another problem has
    // been dealt with.
    const char* left;
  } cases[] = {
      {"nothing wrong", right + "/Encoding /WinAnsiEncoding /FontDescriptor 9 0 R >>", letters, "", ""},
      {"not embedded", right + "/Encoding /WinAnsiEncoding /FontDescriptor 11 0 R >>", letters, "8308", "8308"},
      {"other widths", simple + widths("500") + "/Encoding /WinAnsiEncoding /FontDescriptor 9 0 R >>", letters, "8314",
       ""},
      {"widths out of reach",
       "<< /Type /Font /Subtype /TrueType /BaseFont /DejaVuSans /FirstChar 65 /LastChar -2147483648 " + widths("635") +
           "/Encoding /WinAnsiEncoding /FontDescriptor 9 0 R >>",
       letters, "8314", ""},
      {"a standard font", "<< /Type /Font /Subtype /Type1 /BaseFont /Times-Bold >>", letters, "8308 8325", ""},
      {"standard signs", "<< /Type /Font /Subtype /Type1 /BaseFont /ZapfDingbats >>", letters, "8308 8325", ""},
      {"a standard font by another name",
       "<< /Type /Font /Subtype /TrueType /BaseFont /ArialMT /Encoding /WinAnsiEncoding >>", "(\\304b)", "8308", ""},
      {"a narrow relative", "<< /Type /Font /Subtype /TrueType /BaseFont /ArialNarrow /FirstChar 65 /Widths [547] >>",
       "(A)", "8308 8325", "8308"},
      {"a program that is none", right + "/Encoding /WinAnsiEncoding /FontDescriptor << /FontFile2 15 0 R >> >>",
       letters, "8308", "8308"},
      {"no font at all", "null", letters, "8308", "8308"},
      {"glyphs that are only numbered",
       "<< /Type /Font /Subtype /Type3 /FirstChar 233 /LastChar 233 /Widths [600] /Encoding << /Differences [233 "
       "/a233] "
       ">> /CharProcs << /a233 20 0 R >> >>",
       "(\\351)", "8227 8325", "8227 8325"},
      {"symbols without text", right + "/FontDescriptor 10 0 R >>", letters, "8324 8325", "8324"},
      {"symbols whose names tell the text",
       right + "/Encoding << /Differences [65 /five 98 /one] >> /FontDescriptor 10 0 R >>", letters, "8322 8324",
       "8324"},
      {"a map that builds on an unknown one",
       "<< /Type /Font /Subtype /Type0 /BaseFont /DejaVuSans /Encoding 7 0 R /DescendantFonts [13 0 R] /ToUnicode 15 0 "
       "R >>",
       glyphs, "8307", ""},
      {"a standard map that is named by its direction alone",
       "<< /Type /Font /Subtype /Type0 /BaseFont /DejaVuSans /Encoding /H /DescendantFonts [13 0 R] /ToUnicode 15 0 R "
       ">>",
       "<30213022>", "8227 8314 8325", ""},
      {"no encoding", right + "/FontDescriptor 9 0 R >>", letters, "8317 8325", ""},
      {"no base encoding", right + "/Encoding << >> /FontDescriptor 9 0 R >>", letters, "8318 8325", ""},
      {"symbols with an encoding", right + "/Encoding /WinAnsiEncoding /FontDescriptor 10 0 R >>", letters, "8322 8324",
       "8324"},
      {"glyphs by number", composite + "/DescendantFonts [13 0 R] /ToUnicode 15 0 R >>", glyphs, "", ""},
      {"no list around the font of the glyphs", composite + "/DescendantFonts 13 0 R /ToUnicode 15 0 R >>", glyphs, "",
       ""},
      {"no way to the glyphs", composite + "/DescendantFonts [12 0 R] /ToUnicode 15 0 R >>", glyphs, "8304", ""},
      {"no text", composite + "/DescendantFonts [13 0 R] >>", glyphs, "8227 8325", ""},
      {"a list of some glyphs", composite + "/DescendantFonts [16 0 R] /ToUnicode 15 0 R >>", glyphs, "8312", ""},
      {"a map for an older collection",
       "<< /Type /Font /Subtype /Type0 /BaseFont /DejaVuSans /Encoding 18 0 R /DescendantFonts [13 0 R] /ToUnicode 15 "
       "0 R >>",
       glyphs, "8302", ""},
      {"codes that are characters", composite + "/DescendantFonts [13 0 R] /ToUnicode /Identity-H >>", glyphs, "8325",
       ""},
      {"glyph names that few readers know",
       drawn + "/Encoding << /Differences [65 /uni0041 98 /b] >> /CharProcs << /uni0041 20 0 R "
               "/b 20 0 R >> >>",
       letters, "8325", ""},
      {"widths of drawn glyphs out of reach",
       "<< /Type /Font /Subtype /Type3 /FirstChar 65 /LastChar 64 /Widths [600] /Encoding << /Differences [65 /A] >> "
       "/CharProcs << /A 20 0 R >> >>",
       "(A)", "8314", "8314"},
      {"codes that the encoding does not know",
       "<< /Type /Font /Subtype /TrueType /BaseFont /DejaVuSans /FirstChar 13 /LastChar 13 /Widths [333] /Encoding "
       "/WinAnsiEncoding /FontDescriptor 9 0 R >>",
       "(\\015)", "8227 8316 8325", "8227 8316 8325"},
      {"a ligature beside such a name",
       drawn + "/Encoding << /Differences [65 /uni0041 98 /fi] >> /CharProcs << /uni0041 20 0 R "
               "/fi 20 0 R >> >>",
       letters, "8325", ""},
      {"a sign that only the program names, with code 0",
       "<< /Type /Font /Subtype /Type1 /BaseFont /Own /FirstChar 0 /Widths [100] /FontDescriptor << /Flags 4 "
       "/FontFile3 21 0 R >> >>",
       "<00>", "8325", ""},
      {"a sign of the encoding for experts",
       "<< /Type /Font /Subtype /Type1 /BaseFont /Own /FirstChar 188 /LastChar 188 /Widths [100] /FontDescriptor << "
       "/Flags 4 "
       "/FontFile3 22 0 R >> >>",
       "<BC>", "", ""},
      {"a program that spells its glyphs in digits", ownA + "/FontDescriptor << /Flags 32 /FontFile 23 0 R >> >>",
       "(A)", "8308", ""},
      {"a program whose subroutine is too long", ownA + "/FontDescriptor << /Flags 32 /FontFile 24 0 R >> >>", "(A)",
       "8308", "8308"},
      {"a name that the program lacks",
       ownA + "/Encoding << /Differences [65 /uni0041] >> /FontDescriptor << /Flags 32 /FontFile 23 0 R >> >>", "(A)",
       "8308 8325", "8309"},
      {"a map to nothing for a glyph that has a name",
       ownA + "/Encoding << /Differences [65 /Abigg] >> /FontDescriptor << /Flags 4 /FontFile 27 0 R >> "
              "/ToUnicode 28 0 R >>",
       "(A)", "8314 8326", ""},
      {"character tables that few readers know",
       right + "/Encoding /WinAnsiEncoding /FontDescriptor << /Flags 32 /FontFile2 25 0 R >> >>", letters, "8315",
       "8315"},
      {"a map with a range over several rows", composite + "/DescendantFonts [13 0 R] /ToUnicode 19 0 R >>", glyphs,
       "8325", ""},
      {"a program in the entry of another form",
       right + "/Encoding /WinAnsiEncoding /FontDescriptor << /Flags 32 /FontFile3 14 0 R >> >>", letters, "8308", ""},
      {"a program that fonts of its kind cannot have",
       "<< /Type /Font /Subtype /Type1 /BaseFont /Own /FontDescriptor 9 0 R >>", letters, "8308 8325", "8308"},
      {"a glyph without content", drawn + "/Encoding << /Differences [65 /A 98 /b] >> >>", letters, "8309", "8309"},
      {"glyphs of an encoding that is only named",
       drawn + "/Encoding /WinAnsiEncoding /CharProcs << /A 20 0 R /b 20 0 R >> >>", letters, "", ""},
      {"glyphs that show text in another font",
       drawn + "/Encoding << /Differences [65 /A 98 /b] >> /CharProcs << /A 26 0 R /b 26 0 R >> "
               "/Resources << /Font << /F << /Type /Font /Subtype /Type1 /BaseFont /Times-Roman >> >> >> >>",
       letters, "8308 8325", ""},
      {"a missing glyph", composite + "/DescendantFonts [13 0 R] /ToUnicode 15 0 R >>", "<00240000>", "8227 8325 8328",
       "8227 8325 8328"},
      {"hidden text without glyphs", composite + "/DescendantFonts [13 0 R] /ToUnicode /Identity-H >>",
       "3 Tr <4E004E01>", "8325 8328", ""},
  };
  const TemporaryFolder folder;
  // The cases write to the same file name one after the other, so the name in the messages is what
  // tells them apart.
  for (const auto& [name, font, text, broken, left] : cases) {
    const std::string path = folder.Write("font.pdf", Page(font, text));
    EXPECT_EQ(BrokenConditions(path), broken) << name;
    // Has to be taken now, because the conversion replaces the file under this path.
    const std::string before = Output("pdftotext -q " + path + " -");
    // Success is expected exactly where nothing is left. A conversion that reports failure can
    // still have improved the file, as with the symbols without text, which lose 8325 and keep
    // 8324.
    EXPECT_EQ(ConvertToPdfUa(path), *left == '\0') << name;
    // Where 8227 or 8326 is broken, the extracted text may change with the repair, so it is not
    // compared. In the other cases it must stay the same to the byte, even if the conversion
    // fails.
    const bool gainsText = std::regex_search(broken, std::regex("8227|8326"));
    if (!gainsText) {
      EXPECT_EQ(Output("pdftotext -q " + path + " -"), before) << name;
    }
    EXPECT_EQ(BrokenConditions(path), left) << name;
  }
}

// A list of glyphs that is incomplete could also be mended by removing it. This test demands that
// the key is still in the file after the conversion while the condition is met, so the list must
// have been corrected. The first font lists 72 glyphs, the second has an empty list.
TEST(PdfUaFonts, ListAllGlyphsForArchives) {
  const struct {
    std::string font;
    const char* text;
    const char* broken;
    const char* list;
  } cases[] = {
      {"<< /Type /Font /Subtype /Type0 /BaseFont /DejaVuSans /Encoding /Identity-H /DescendantFonts [16 0 R] "
       "/ToUnicode "
       "15 0 R >>",
       "<00240045>", "8312", "/CIDSet"},
      {"<< /Type /Font /Subtype /Type1 /BaseFont /Own /FirstChar 188 /LastChar 188 /Widths [100] /FontDescriptor << "
       "/Flags 4 /CharSet () /FontFile3 22 0 R >> >>",
       "<BC>", "8310", "/CharSet"},
  };
  const TemporaryFolder folder;
  for (const auto& [font, text, broken, list] : cases) {
    const std::string path = folder.Write("font.pdf", Page(font, text));
    EXPECT_EQ(BrokenConditions(path), broken);
    EXPECT_TRUE(ConvertToPdfUa(path));
    EXPECT_EQ(BrokenConditions(path), "");
    // Searches the raw bytes of the file, which works as long as the dictionary with the key is
    // not stored compressed.
    EXPECT_NE(Read(path).find(list), std::string::npos);
  }
}

// A string without characters shows no glyph, yet its font still has to be embedded. 8325, which
// the standard fonts above also break when they show letters, does not appear here.
TEST(PdfUaFonts, OfEmptyTextsCountToo) {
  const TemporaryFolder folder;
  const char* standard = "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>";
  const std::string path = folder.Write("font.pdf", Page(standard, "()"));
  EXPECT_EQ(BrokenConditions(path), "8308");
  {
    // The block limits the life of the document, which is gone before the file is examined again.
    const std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "");
    QPD_Dictionary* page = document->Page(0);
    QPD_Stream* form = host::NewStream("0 0 9 9 re f BT /F 9 Tf () Tj ET");
    form->Dict()->Set("Subtype", host::NewName("Form"));
    form->Dict()->Set("BBox", host::NewBox({0, 0, 9, 9}));
    // The copy must be made before the page gets its new resources below. Those contain no fonts,
    // so the font can then be reached through the form alone, and the same result shows that forms
    // are searched too.
    form->Dict()->Set("Resources", document->PageEntry(page, "Resources")->Clone());
    QPD_Dictionary* forms = host::NewDictionary();
    forms->Set("Fm", form);
    QPD_Dictionary* resources = host::NewDictionary();
    resources->Set("XObject", forms);
    page->Set("Resources", resources);
    page->Set("Contents", host::NewStream("/Artifact BMC /Fm Do EMC"));
    // Stops the test if saving fails. The file from before would break 8308 as well, and the next
    // check would pass without having seen the form.
    ASSERT_TRUE(document->Save(path));
  }
  EXPECT_EQ(BrokenConditions(path), "8308");
  EXPECT_TRUE(ConvertToPdfUa(path));
}

// The text of an annotation's appearance counts like that of the page. The page itself shows an
// empty string in these cases, so 8325 in the first one can only come from the appearance. The
// embedded font leaves just 8286, which all three share and which therefore does not depend on the
// font.
TEST(PdfUaFonts, OfAppearancesCountToo) {
  const TemporaryFolder folder;
  const char* standard = "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>";
  const char* embedded =
      "<< /Type /Font /Subtype /TrueType /BaseFont /DejaVuSans /Encoding /WinAnsiEncoding /FontDescriptor 9 0 R >>";
  const struct {
    const char* font;
    const char* text;
    const char* broken;
  } cases[] = {{standard, "(Ask)", "8286 8308 8325"}, {standard, "()", "8286 8308"}, {embedded, "()", "8286"}};
  for (const auto& [font, text, broken] : cases) {
    const std::string path = folder.Write("font.pdf", Page(font, "()"));
    {
      const std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "");
      QPD_Stream* appearance = host::NewStream("BT /F 9 Tf " + std::string(text) + " Tj ET");
      // The appearance gets its own copy of the page's resources, so /F means the same font in
      // both.
      appearance->Dict()->Set("Resources", document->Page(0)->Get("Resources")->Clone());
      QPD_Dictionary* annotation = host::NewDictionary();
      annotation->Set("Rect", host::NewBox({}));
      annotation->Set("AP", host::NewDictionary());
      annotation->GetDictionary("AP")->Set("N", appearance);
      document->Page(0)->Set("Annots", host::NewArray());
      document->Page(0)->GetArray("Annots")->Add(annotation);
      ASSERT_TRUE(document->Save(path));
    }
    EXPECT_EQ(BrokenConditions(path), broken) << text;
    // Checks just that the conversion reports success; the conditions are not listed again
    // afterwards.
    EXPECT_TRUE(ConvertToPdfUa(path)) << text;
  }
}

}  // namespace
}  // namespace test
