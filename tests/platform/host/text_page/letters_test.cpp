/*
 * Describe puts questions about one UTF-16 code unit to the letter functions and writes the
 * answers as words in a fixed order. The test compares that string for characters of many scripts,
 * so a function that wrongly says yes adds a word and fails the case just as a missing word does.
 */
#include "platform/host/text_page/letters.h"

#include <gtest/gtest.h>

#include <string>

namespace {

std::string Describe(char16_t unit) {
  using namespace host;
  std::string out;
  if (IsLetter(unit)) out += "letter ";
  if (IsCapital(unit)) out += "capital ";
  if (IsSmall(unit)) out += "small ";
  if (IsCaseless(unit)) out += "caseless ";
  if (IsMark(unit)) out += "mark ";
  if (IsDigit(unit)) out += std::to_string(DigitOf(unit)) + ' ';
  // A stop gives one of two words, never both: u'،' ends no sentence, so it adds "stop " and then
  // "open ", which leaves "stop open" once the last blank is cut.
  if (IsStop(unit)) out += EndsSentence(unit) ? "end " : "stop ";
  if (KeepsSentenceOpen(unit)) out += "open ";
  if (IsFromRight(unit)) out += "from the right ";
  if (!out.empty()) out.pop_back();
  return out;
}

}  // namespace

TEST(Letters, AreKnownInAllScripts) {
  const struct {
    char16_t unit;
    const char* expected;
  } cases[] = {
      {u'Z', "letter capital"},
      {u'?', "end"},
      {u'Ś', "letter capital"},
      {u'İ', "letter capital"},
      {u'ệ', "letter small"},
      {u'ж', "letter small"},
      {u'ª', ""},
      {u'ℓ', ""},  // of formulas
      {u'ˆ', ""},  // an accent alone
      {u'×', ""},
      {u'ა', "letter caseless"},  // its capitals begin no sentence
      {u'語', "letter caseless"},
      {u'？', "end"},
      {u'：', "stop"},
      {u'։', "end"},
      {u'-', "open"},
      {u'７', "7"},
      {u'\u093F', "letter caseless"},  // stands beside its consonant
      {u'\u0E49', "letter caseless mark"},
      {u'।', "end"},
      {u'९', "9"},
      {u'א', "letter caseless from the right"},
      {u'\u05B8', "letter caseless mark from the right"},
      {u'؟', "end from the right"},
      {u'،', "stop open"},
      {u'٣', "3"},
  };
  for (const auto& [unit, expected] : cases) EXPECT_EQ(Describe(unit), expected) << std::hex << int{unit};
}
