#include "platform/interface/string_helpers.h"

#include <gtest/gtest.h>

#include "tests/support/editor.h"

namespace {

using namespace std::string_literals;

TEST(StringHelpers, ConvertThroughTheHost) {
  test::Editor host(nullptr);
  const std::pair<std::u16string, std::string> pairs[] = {
      {u"", ""}, {u"Größe", "Größe"}, {u"a\0b"s, "a\0b"s}, {u"\U0001F600", "\U0001F600"}};
  for (const auto& [wide, utf8] : pairs) {
    EXPECT_EQ(WideToUtf8(wide), utf8);
    EXPECT_EQ(Utf8ToWide(utf8), wide);
    const WideStringHolder handle(WideStringNewFromText(wide.data(), static_cast<int>(wide.size())));
    const ByteStringHolder bytes = MakeUtf8ByteString(handle);
    EXPECT_EQ(BytesOf(bytes), utf8);
    EXPECT_EQ(TextOf(MakeWideStringFromUtf8(bytes)), wide);
  }
  EXPECT_EQ(BytesOf(MakeUtf8ByteString(nullptr)), "");
}

TEST(StringHelpers, FormatToTheExactLength) {
  EXPECT_EQ(FormatString("%d-%d-%d-%d", 1, 2, 3, 4), "1-2-3-4");
  EXPECT_EQ(FormatString("%s", std::string(5000, 'x').c_str()).size(), 5000u);
  EXPECT_EQ(FormatWString(u"%ls (%d)", u"Größe", 12), u"Größe (12)");
  EXPECT_EQ(FormatWString(nullptr), u"");
}

TEST(StringHelpers, Replace) {
  EXPECT_EQ(WrapWithLtrMarks(u"1,5-9,12", u"-"), u"1,5\u200E-\u200E9,12");
  EXPECT_EQ(WrapWithLtrMarks(u"1,5", u"-"), u"1,5");
  EXPECT_EQ(ReplaceAll(u"10", u"1", u"10"), u"100");
  EXPECT_EQ(ReplaceAll(u"aaa", u"a", u""), u"");
  EXPECT_EQ(ReplaceAll(u"aaa", u"", u"b"), u"aaa");
}

TEST(StringHelpers, CompareWithoutCaseOfPlainLetters) {
  EXPECT_TRUE(EqualsNoCase(u"Figure", u"FIGURE"));
  EXPECT_FALSE(EqualsNoCase(u"É", u"é"));
  EXPECT_FALSE(EqualsNoCase(u"Figure", u"Figures"));
}

}  // namespace
