/*
 * Checks the conversion between UTF-8 and UTF-16 and a formatter in the style of printf. Broken
 * input must give replacement characters instead of being dropped.
 */
#include "platform/text/text.h"

#include <gtest/gtest.h>

#include <cfloat>
#include <climits>
#include <clocale>

namespace {

using namespace std::string_literals;

TEST(Text, ConvertsBothWays) {
  // The s suffix keeps the null character; a plain literal would end there.
  const std::string utf8 = "a\0b \xC3\xA9 \xE2\x82\xAC \xF0\x9F\x98\x80 \xF4\x8F\xBF\xBF"s;
  const std::u16string text = u"a\0b \u00E9 \u20AC \U0001F600 \U0010FFFF"s;
  EXPECT_EQ(text::FromUtf8(utf8), text);
  EXPECT_EQ(text::ToUtf8(text), utf8);
  EXPECT_TRUE(text::IsUtf8(utf8));
}

TEST(Text, ReplacesBrokenSequences) {
  const struct {
    std::string bytes;
    std::u16string text;
  } cases[] = {
      {"caf\xE9!", u"caf\uFFFD!"},                       // Latin-1
      {"\xE2\x82", u"\uFFFD"},                           // cut at the end
      {"\xE2\x82(", u"\uFFFD("},                         // what follows survives
      {"\xC0\xAF", u"\uFFFD\uFFFD"},                     // a slash spelled too long
      {"\xED\xA0\xBD", u"\uFFFD\uFFFD\uFFFD"},           // a surrogate
      {"\xF4\x90\x80\x80", u"\uFFFD\uFFFD\uFFFD\uFFFD"}  // beyond Unicode
  };
  for (const auto& [bytes, text] : cases) {
    EXPECT_EQ(text::FromUtf8(bytes), text);
    EXPECT_FALSE(text::IsUtf8(bytes));
  }
  EXPECT_EQ(text::ToUtf8(u"a\xD83D"), "a\xEF\xBF\xBD");
  // The two halves stand in the wrong order, so they form no pair and each is replaced by itself.
  EXPECT_EQ(text::ToUtf8(u"\xDE00\xD83Dz"), "\xEF\xBF\xBD\xEF\xBF\xBDz");
}

TEST(Text, FormatsLikePrintf) {
  std::setlocale(LC_ALL, "de_DE.UTF-8");  // numbers keep their dot where this is installed
  EXPECT_EQ(text::Format(u"%d %5d|%-5d|%05d %+d %i", -7, 42, 42, -42, 3, INT_MIN),
            u"-7    42|42   |-0042 +3 -2147483648");
  EXPECT_EQ(text::Format(u"%u %x %X %#x %08X %.3d", UINT_MAX, 255, 255, 255, 0xBEEF, 7),
            u"4294967295 ff FF 0xff 0000BEEF 007");
  // The expected value of %lu holds where unsigned long has 64 bits.
  EXPECT_EQ(text::Format(u"%lu %lld %I64d %zu", ULONG_MAX, LLONG_MIN, 5LL, size_t{6}),
            u"18446744073709551615 -9223372036854775808 5 6");
  EXPECT_EQ(text::Format(u"%f %.2f %8.1f|%-8.0f|%08.2f %g %g", 1.5, 2.345, -3.14, 2.0, -1.5, 0.0001, 1e20),
            u"1.500000 2.35     -3.1|2       |-0001.50 0.0001 1e+20");
  // 309 digits, the dot and six decimals make 316 characters.
  EXPECT_EQ(text::Format(u"%f", DBL_MAX).size(), 316u);
  // %s and %ls take UTF-16 and %hs takes UTF-8. The star reads its width, 3, from the arguments
  // before the text.
  EXPECT_EQ(
      text::Format(u"%s-%ls-%hs-%c-%.2s-%4s-%-*s|", u"\U0001F600", u"b", "\xC3\xA9", u'\u20AC', u"long", u"r", 3, u"l"),
      u"\U0001F600-b-\u00E9-\u20AC-lo-   r-l  |");
  // An unknown conversion and a lone percent sign at the end are copied as they stand.
  EXPECT_EQ(text::Format(u"100%% %s %y %", static_cast<const char16_t*>(nullptr)), u"100% (null) %y %");
  const std::u16string longText(100000, u'x');
  EXPECT_EQ(text::Format(u"<%s>", longText.c_str()), u"<" + longText + u">");
}

}  // namespace
