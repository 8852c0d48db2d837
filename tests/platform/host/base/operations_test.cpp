// What callers get through the operations that need no document.
#include <gtest/gtest.h>
#include <sys/resource.h>

#include <climits>
#include <csignal>

#include "platform/host/base/pdf_text.h"
#include "platform/host/base/provide.h"
#include "platform/interface/arrays.h"
#include "platform/interface/color.h"
#include "platform/interface/date_time.h"
#include "platform/interface/digest.h"
#include "platform/interface/file.h"
#include "platform/interface/geometry.h"
#include "platform/interface/text.h"
#include "platform/interface/xml.h"
#include "platform/text/paths.h"
#include "tests/support/files.h"
#include "tests/support/host_operations.h"
#include "tests/support/host_strings.h"

namespace {

using namespace std::string_literals;
using test::Bytes;
using test::Wide;

// Initialised before the tests run, so that the operations are connected by then. The value itself
// is not read.
[[maybe_unused]] const bool kHost = test::ConnectHost({host::ProvideBase});

TEST(HostOperation, AnswersNothingForNull) {
  EXPECT_EQ(PtrArrayGetSize(nullptr), 0);
  // A count is 0 for null, but an index is -1, because 0 would name a first element.
  EXPECT_EQ(PtrArrayAdd(nullptr, nullptr), -1);
  EXPECT_EQ(TextRangeSetGetRange(nullptr, 0, 0), 0u);
  // The old text shows that the operation empties its output for a null handle instead of leaving
  // it as it was.
  Bytes tag("old");
  XMLElementGetTagName(nullptr, tag.Out());
  EXPECT_EQ(tag.Text(), "");
  Wide text(u"old");
  WideStringArrayGetAt(nullptr, 0, text.Out());
  EXPECT_EQ(text.Text(), u"");
  // Strings are no handles: a null one is an empty text.
  EXPECT_TRUE(WideStringIsEmpty(nullptr));
}

TEST(PdfText, GivesEveryTextBack) {
  // Text whose characters all exist in PDFDocEncoding takes one byte each, such as the euro sign
  // as A0. Other text becomes big-endian UTF-16 behind the mark FE FF, as the soft hyphen forces
  // for a whole word. Text that begins with the characters FE FF or EF BB BF must go that way too,
  // or its own first bytes would be read as a mark.
  const struct {
    std::u16string text;
    std::string bytes;
  } cases[] = {
      {u"", ""},
      {u"Plain", "Plain"},
      {u"caf\u00E9 \u20AC \u2022 \u0160 \uFB01", "caf\xE9 \xA0 \x80 \x97 \x93"},
      {u"a\0b"s, "a\0b"s},
      {u"\u02D8\u02DC", "\x18\x1F"},
      {u"\u65E5\U0001F600", "\xFE\xFF\x65\xE5\xD8\x3D\xDE\x00"s},
      {u"soft\u00ADhyphen", "\xFE\xFF\0s\0o\0f\0t\0\xAD\0h\0y\0p\0h\0e\0n"s},
      {u"\xD83D", "\xFE\xFF\xD8\x3D"},  // half a character
      {u"\u00FE\u00FF is no mark", "\xFE\xFF\0\xFE\0\xFF\0 \0i\0s\0 \0n\0o\0 \0m\0a\0r\0k"s},
      {u"\u00EF\u00BB\u00BF", "\xFE\xFF\0\xEF\0\xBB\0\xBF"s},
  };
  for (const auto& [text, bytes] : cases) {
    Bytes encoded;
    // The length is passed on its own because one case holds a null character, at which a
    // terminated string would end.
    HostUtilityEncodeTextN(text.data(), static_cast<int>(text.size()), 0, encoded.Out());
    EXPECT_EQ(encoded.Text(), bytes);
    Wide decoded;
    HostUtilityDecodeText(encoded, 0, decoded.Out());
    EXPECT_EQ(decoded.Text(), text);
  }
}

TEST(PdfText, ReadsWhatOthersWrite) {
  // Little-endian UTF-16 and UTF-8 are known by their marks, so AC 20 behind FF FE is U+20AC. A
  // single byte left at the end of UTF-16 is dropped. Bytes without a meaning in PDFDocEncoding,
  // 9F and AD, become the characters of the same number.
  const struct {
    std::string bytes;
    std::u16string text;
  } cases[] = {
      {"\xFF\xFE"
       "a\0\xAC\x20"s,
       u"a\u20AC"},
      {"\xEF\xBB\xBF"
       "caf\xC3\xA9",
       u"caf\u00E9"},
      {"\xFE\xFF\0a\0"s, u"a"},  // cut short
      {"\x9F\xAD", u"\u009F\u00AD"},
  };
  for (const auto& [bytes, text] : cases) {
    Wide decoded;
    HostUtilityDecodeTextBytes(reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size(), 0, decoded.Out());
    EXPECT_EQ(decoded.Text(), text);
  }
}

TEST(Strings, KeepEveryCharacter) {
  // Five UTF-16 units: a letter, a null, two halves of one character and an accented letter. The
  // null must not end the text, and the halves must become one sequence of four bytes in UTF-8.
  const std::u16string text = u"a\0\U0001F600\u00E9"s;
  const Wide string(text);
  Bytes utf8;
  WideStringToUTF8(string, utf8.Out());
  EXPECT_EQ(utf8.Text(), "a\0\xF0\x9F\x98\x80\xC3\xA9"s);
  Wide back;
  ByteStringDecodeUTF8(utf8, back.Out());
  EXPECT_EQ(back.Text(), text);
  Bytes file;
  // Encoding 1 writes the units in little-endian order without a mark, so five units give ten
  // bytes and D83D comes out as 3D D8. Encoding 7 is refused by the return value.
  EXPECT_TRUE(WideStringEncode(string, 1, file.Out()));
  EXPECT_EQ(file.Text(), "a\0\0\0\x3D\xD8\x00\xDE\xE9\0"s);
  EXPECT_FALSE(WideStringEncode(string, 7, file.Out()));
}

TEST(Strings, ChangeInPlace) {
  Wide string;
  WideStringSetText(string, u"  +1.50 pages \u00A0");
  // The right side loses the no-break space as well as the plain one. The number is then read up
  // to the first character that does not belong to it, and text without a number counts as 0.
  WideStringTrimLeft(string);
  WideStringTrimSpaceRight(string);
  EXPECT_EQ(string.Text(), u"+1.50 pages");
  EXPECT_EQ(WideStringToFloat(string), 1.5f);
  EXPECT_EQ(WideStringToFloat(Wide(u"none")), 0);
}

TEST(Strings, GuessTheEncodingOfForeignBytes) {
  // Bytes that are valid UTF-8 are read as such. A lone E9 at the end is not valid UTF-8, so it is
  // taken as one character, and a UTF-16 mark decides for itself.
  const std::pair<std::string, std::u16string> cases[] = {
      {"caf\xC3\xA9", u"caf\u00E9"}, {"caf\xE9", u"caf\u00E9"}, {"\xFE\xFF\x20\xAC", u"\u20AC"}};
  for (const auto& [bytes, text] : cases) EXPECT_EQ(host::DecodeForeignText(bytes), text);
}

TEST(Arrays, AnswerNeutrallyOutOfRange) {
  QS_IntArray* array = IntArrayNew();
  // Adding returns the index of the new element. An index out of range gives 0, which looks like a
  // stored zero, so a caller who has to tell them apart must ask for the size.
  EXPECT_EQ(IntArrayAdd(array, 5), 0);
  EXPECT_EQ(IntArrayGetAt(array, 0), 5);
  EXPECT_EQ(IntArrayGetAt(array, 1), 0);
  EXPECT_EQ(IntArrayGetAt(array, -1), 0);
  EXPECT_EQ(IntArrayGetSize(nullptr), 0);
  IntArrayDestroy(array);
}

bool operator==(const FloatRect& a, const FloatRect& b) { return FloatRectEquals(a, b); }

TEST(Geometry, PutsSidesInOrder) {
  // The second side is greater than the fourth, as on a device where y grows downwards. Both
  // operations sort the sides first, and a point on the edge, here x = 10, counts as inside.
  const FloatRect deviceBox{0, 10, 10, 0};
  EXPECT_TRUE(FloatRectContainsPoint(deviceBox, 10, 5));
  EXPECT_FALSE(FloatRectContainsPoint(deviceBox, 11, 5));
  FloatRect rect{8, 8, 20, 20};
  FloatRectIntersect(&rect, deviceBox);
  EXPECT_TRUE((rect == FloatRect{8, 8, 10, 10}));
  // Rectangles that do not meet leave the empty one. A union ignores an empty rectangle; otherwise
  // the result would stretch from the origin to 60.
  FloatRectIntersect(&rect, {50, 50, 60, 60});
  EXPECT_TRUE(rect == FloatRect());
  EXPECT_TRUE((FloatRectUnion(rect, {50, 50, 60, 60}) == FloatRect{50, 50, 60, 60}));
}

TEST(Geometry, AppliesTheFirstMatrixFirst) {
  const FloatMatrix doubled{2, 0, 0, 2, 0, 0};
  const FloatMatrix moved{1, 0, 0, 1, 5, 0};
  // Doubling takes (1, 1) to (2, 2) and moving then adds 5, which gives (7, 2). In the other order
  // x would be 12.
  const FloatPoint point = MatrixTransformPoint(MatrixConcat(doubled, moved), {1, 1});
  EXPECT_EQ(point.x, 7);
  EXPECT_EQ(point.y, 2);
  // This matrix turns (x, y) into (-y, x). The y range 2 to 5 becomes the x range -5 to -2, so the
  // sides have to be sorted again after the turn.
  const FloatMatrix turned{0, 1, -1, 0, 0, 0};
  EXPECT_TRUE((MatrixTransformRect(turned, {1, 2, 3, 5}) == FloatRect{-5, 1, -2, 3}));
}

TEST(Colors, PackBothOrders) {
  // The two forms keep red at opposite ends: above green in the first, in the lowest byte in the
  // second. Adding alpha to the second form therefore also swaps red and blue, from 0x030201 to
  // 0xFF010203.
  EXPECT_EQ(ColorUtilArgb(255, 1, 2, 3), 0xFF010203);
  EXPECT_EQ(ColorUtilRgb(1, 2, 3), 0x030201u);
  EXPECT_EQ(ColorUtilWithAlpha(255, ColorUtilRgb(1, 2, 3)), 0xFF010203);
}

TEST(Digests, AreTheSameInSteps) {
  const std::string expected = "\x90\x01\x50\x98\x3C\xD2\x4F\xB0\xD6\x96\x3F\x7D\x28\xE1\x7F\x72";
  uint8_t digest[16];
  MD5Compute("abc", 3, digest);
  EXPECT_EQ(std::string(digest, digest + 16), expected);
  // The caller provides the memory for the running state, aligned to 16 bytes. An update of no
  // bytes may come with a null pointer and must not change the result.
  alignas(16) char context[256] = {};
  DigestStart(context);
  DigestUpdate(context, "ab", 2);
  DigestUpdate(context, nullptr, 0);
  DigestUpdate(context, "c", 1);
  DigestFinish(context, digest);
  EXPECT_EQ(std::string(digest, digest + 16), expected);
}

TEST(Dates, ReadAndWritePdfDates) {
  // Offsets are written in one form however they were read, and Z becomes +00'00'. Missing parts
  // start at the first of January, midnight, and without an offset none is written. A day that the
  // month does not have, such as 29 February 2023, makes the whole text no date.
  const struct {
    const char* text;
    const char* written;  // null for what is no date
  } cases[] = {
      {"D:20240229123456+05'30'", "D:20240229123456+05'30'"},
      {"D:20240229123456-0330", "D:20240229123456-03'30'"},
      {"20240229123456Z", "D:20240229123456+00'00'"},
      {"D:2024", "D:20240101000000"},
      {"D:20230229", nullptr},
      {"D:20241301", nullptr},
      {"yesterday", nullptr},
      {"", nullptr},
  };
  for (const auto& [text, written] : cases) {
    QS_DateTime* date = DateTimeFromText(text, 1);
    // Stops the test on a mismatch, since `written` is compared below and must not be null there.
    ASSERT_EQ(date != nullptr, written != nullptr) << text;
    if (!date) continue;
    Bytes out;
    DateTimeToText(date, out.Out());
    EXPECT_EQ(out.Text(), written);
    DateTimeDestroy(date);
  }
  QS_DateTime* date = DateTimeFromText("D:20240229123456", 1);
  // The third field is the weekday, counted from Sunday as 0: 29 February 2024 was a Thursday,
  // hence 4.
  const std::vector<uint16_t> fields(DateTimeGetFields(date), DateTimeGetFields(date) + 8);
  EXPECT_EQ(fields, (std::vector<uint16_t>{2024, 2, 4, 29, 12, 34, 56, 0}));
  DateTimeDestroy(date);
}

TEST(Files, AppendBehindWhatWasWrittenInPlace) {
  const test::TemporaryFolder folder;
  const std::string path = folder.Path("r\xC3\xA9port.txt");
  const std::u16string windowsPath = text::WindowsPath(path);
  QS_FileAccess* file = FileAccessNewForPath(windowsPath.c_str());
  ASSERT_TRUE(file);
  QS_FileWriteStream* stream = FileAccessGetWriteStream(file);
  // Writing in place does not move the end of the file. The headline takes bytes 0 to 7, the first
  // appended block 8 to 12, and "!" lands at 13 although "H" was written to offset 0 just before.
  EXPECT_TRUE(FileWriteStreamWriteBlock(stream, "headline", 0, 8));
  EXPECT_TRUE(FileWriteStreamAppendBlock(stream, " body", 5));
  EXPECT_TRUE(FileWriteStreamWriteBlock(stream, "H", 0, 1));
  EXPECT_TRUE(FileWriteStreamAppendBlock(stream, "!", 1));
  EXPECT_TRUE(FileWriteStreamFlush(stream));
  // Closing ends the writing but does not yet show the result: the path still reads as empty until
  // FileAccessTakePlace() puts the new content there.
  EXPECT_TRUE(FileAccessClose(file));
  EXPECT_FALSE(FileAccessGetWriteStream(file));
  EXPECT_EQ(test::Read(path), "");
  EXPECT_TRUE(FileAccessTakePlace(file));
  FileAccessRelease(file);
  EXPECT_EQ(test::Read(path), "Headline body!");

  QS_FileStream* reader = FileStreamOpenRead(windowsPath.c_str());
  ASSERT_TRUE(reader);
  char buffer[5];
  // The file has 14 bytes, so five from offset 9 just fit. Five from offset 12 would pass the end,
  // and the read fails as a whole instead of giving two bytes.
  EXPECT_TRUE(FileStreamRead(reader, buffer, 9, 5));
  EXPECT_EQ(std::string(buffer, 5), "body!");
  EXPECT_FALSE(FileStreamRead(reader, buffer, 12, 5));
  FileStreamClose(reader);
  EXPECT_FALSE(FileStreamOpenRead(text::WindowsPath(folder.Path("")).c_str()));
  EXPECT_FALSE(FileStreamOpenRead(u"C:\\nowhere.txt"));
  EXPECT_FALSE(FileAccessNewForPath(text::WindowsPath(folder.Path("missing/a.txt")).c_str()));

  // A full disk.
  std::signal(SIGXFSZ, SIG_IGN);
  rlimit usual;
  getrlimit(RLIMIT_FSIZE, &usual);
  // A limit of 0 makes writes fail as on a full disk, provided that the signal is ignored, which
  // would otherwise end the process. The hard limit stays, or the usual one could not be set
  // again.
  const rlimit full{0, usual.rlim_max};
  setrlimit(RLIMIT_FSIZE, &full);
  file = FileAccessNewForPath(windowsPath.c_str());
  stream = FileAccessGetWriteStream(file);
  // The append, the flush and the replacement all report the failure, and the text written earlier
  // is still there at the end.
  EXPECT_FALSE(FileWriteStreamAppendBlock(stream, "x", 1));
  EXPECT_FALSE(FileWriteStreamFlush(stream));
  EXPECT_FALSE(FileAccessTakePlace(file));
  FileAccessRelease(file);
  // Later tests need to write files. The checks since the limit was set do not leave the test on
  // failure, so this line is reached.
  setrlimit(RLIMIT_FSIZE, &usual);
  EXPECT_EQ(test::Read(path), "Headline body!");
}

TEST(Xml, WritesWhatAnyReaderUnderstands) {
  QS_XMLElement* root = XMLElementNewTag("TaggedPDF-doc");
  QS_XMLElement* first = XMLElementNewTag("2 <columns>");
  QS_XMLElement* second = XMLElementNewTag("P");
  // The control character has no place in XML 1.0 and is left out of the output, while the markup
  // characters are escaped. Text and child elements come out in the order in which they were
  // added.
  XMLElementAddContent(root, Wide(u"a < b & \x1\U0001F600"), 0);
  XMLElementAddChild(root, first);
  XMLElementAddContent(root, Wide(u"!"), 0);
  XMLElementAddChild(root, second);
  XMLElementSetAttrValue(second, "xml:lang", Wide(u"\"de\""));
  XMLElementSetAttrInteger(second, "Rows", 3);
  Bytes text;
  XMLElementOutputStream(root, text.Out());
  // A name may not begin with a digit, so an underscore goes before it. The space and both angle
  // brackets become one underscore each, which turns "2 <columns>" into "_2__columns_".
  EXPECT_EQ(text.Text(),
            "<TaggedPDF-doc>a &lt; b &amp; \xF0\x9F\x98\x80<_2__columns_/>!"
            "<P xml:lang=\"&quot;de&quot;\" Rows=\"3\"/></TaggedPDF-doc>");
  // Pieces of text do not count as children, so index 1 is the second element although text stands
  // between the two.
  EXPECT_EQ(XMLElementCountChildren(root), 2);
  EXPECT_EQ(XMLElementGetChild(root, 1), second);
  // Releasing an element that has a parent does not take it out of the tree, as the search below
  // shows.
  XMLElementRelease(second);  // belongs to its parent
  EXPECT_EQ(XMLElementFindChild(root, "", "P"), second);
  XMLElementRelease(root);
}

TEST(Xml, ReadsDocuments) {
  // Holds what real files bring along: a declaration, a namespace prefix, a doubled space and a
  // null byte at the end. The tag name comes back without its prefix.
  const std::string document =
      "<?xml version=\"1.0\" encoding=\"UTF-8\" ?><a:Top  versions=\"12\"><b/></a:Top>"s + '\0';
  QS_XMLElement* root = XMLElementParse(document.data(), document.size(), 0, 0);
  ASSERT_TRUE(root);
  Bytes tag;
  XMLElementGetTagName(root, tag.Out());
  EXPECT_EQ(tag.Text(), "Top");
  int number = 7;
  // A missing attribute leaves the caller's number alone, so it can be set to a default
  // beforehand.
  EXPECT_FALSE(XMLElementGetAttrInteger(root, "missing", &number));
  EXPECT_EQ(number, 7);
  EXPECT_TRUE(XMLElementGetAttrInteger(root, "versions", &number));
  EXPECT_EQ(number, 12);
  XMLElementRelease(root);

  // This text is well-formed, so its depth alone is the reason to refuse it. Following 200000
  // levels by recursion could use up the stack.
  std::string nested;
  for (int i = 0; i < 200000; ++i) nested += "<a>";
  for (int i = 0; i < 200000; ++i) nested += "</a>";
  for (const std::string& refused : {"no markup"s, "<a><b></a>"s, ""s, nested})
    EXPECT_FALSE(XMLElementParse(refused.data(), refused.size(), 0, 0));
}

}  // namespace
