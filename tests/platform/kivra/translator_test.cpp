/*
 * Checks how translation files are read, what the translator does when a text is absent, and
 * whether the English texts fit the program that uses them. The later tests look up keys through
 * English() and compare placeholders, separators and the keys found in the sources. They count on
 * English being the current language, which is shared by the whole program, so a test that changes
 * it has to set it back.
 */
#include "platform/kivra/translator.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "platform/kivra/resources.h"
#include "platform/kivra/script.h"
#include "platform/kivra/translation_file.h"
#include "platform/kivra/values/tr_string.h"
#include "platform/text/text.h"
#include "tests/support/files.h"

namespace Kivra {
namespace {

// A key without text comes back as "(missing)", which then fails the comparison of the caller.
std::string English(const std::string& key) {
  const std::u16string text = TrString(u"Lumarch", text::FromUtf8(key), u"(missing)");
  return text::ToUtf8(text);
}

TEST(TranslationFile, KeepsEveryCharacter) {
  const test::TemporaryFolder folder;
  // Covers a remark, an empty line, both kinds of line end, and an equals sign with and without
  // spaces around it.
  const auto messages = ReadTranslationFile(folder.Write("unit.txt",
                                                         "# remark\n"
                                                         "\n"
                                                         "WIDE = \"\U0001F642 \u0645\u0631\"\r\n"
                                                         "ESCAPES=\" a \\\"b\\\" \\\\n \\n\\0c \"\n"));
  ASSERT_EQ(messages.size(), 2u);
  EXPECT_EQ(messages.at(MessageId(u"WIDE")).text, u"\U0001F642 \u0645\u0631");
  // The length is given because the text contains a null character after 11 units; without it, the
  // expected text would end there. A doubled backslash before n stays a backslash and an n, a
  // single one becomes a line break.
  EXPECT_EQ(messages.at(MessageId(u"ESCAPES")).text, std::u16string(u" a \"b\" \\n \n\0c ", 14));
}

TEST(TranslationFile, ReportsLinesThatItCannotRead) {
  std::vector<std::string> problems;
  Script::Instance().OnProblem([&](const std::u16string& problem) { problems.push_back(text::ToUtf8(problem)); });
  const test::TemporaryFolder folder;
  const auto messages = ReadTranslationFile(folder.Write("unit.txt", "A = \"1\"\nA = \"2\"\nB = \"open\nC\n"));
  EXPECT_EQ(messages.size(), 1u);
  ASSERT_EQ(problems.size(), 3u);
  EXPECT_NE(problems[1].find("unit.txt:3:"), std::string::npos) << problems[1];
  // The handler refers to the local list, so it must not outlive this test.
  Script::Instance().Reset();
}

TEST(Translator, FallsBackWhereThereIsNoText) {
  // A language without texts of its own, so the lookup has to go on to English and from there to
  // the given default.
  SetCurrentLanguage(u"tlh-Latn", true);
  EXPECT_EQ(std::u16string(TrString(u"Lumarch", u"IDS_STR_CANCEL", u"none")), u"Cancel") << "in English";
  EXPECT_EQ(std::u16string(TrString(u"Lumarch", u"IDS_STR_NOWHERE", u"none")), u"none");
  EXPECT_EQ(std::u16string(TrString(u"Nowhere", u"IDS_STR_CANCEL", u"none")), u"none");
  EXPECT_FALSE(Translator::Instance().LoadStrings(u"Nowhere"));
  // The tests below read English texts.
  SetCurrentLanguage(u"en", true);
}

TEST(EnglishTexts, TakeWhatTheProgramPutsIn) {
  // The conversions that the program's arguments require, in order, with the keys of the texts
  // that receive them. A translation that drops or swaps one would no longer fit the arguments.
  struct {
    const char* arguments;
    std::vector<const char*> keys;
  } const shapes[] = {
      {"dd", {"IDS_ATEXT_IMAGE_RANGE", "IDS_STR_CHECKOPT_COUNT", "IDS_EXPORT_PROCESSING"}},
      {"d",
       {"IDS_STR_PAGE", "IDS_STR_ELEMENT", "IDS_STR_FIELD", "IDS_STR_FIGURE", "IDS_STR_WORD", "IDS_STR_LBlLBODY",
        "IDS_STR_AUTAG_PROGRESS_TEXT", "IDS_STR_SUM_REDUCE_CONFIDENCE", "IDS_STR_SUM_AILTEXT_FIGURE",
        "IDS_STR_MISSFIGURE", "IDS_FORMART_IMGTOOBIG", "IDS_STR_FORM", "IDS_STR_IMG", "IDS_STR_IMG_W",
        "IDS_STR_IMG_H"}},
      {"s",
       {"IDS_STR_CONTAINER", "IDS_STR_CHECK_CATEGORY", "IDS_STR_FIX_CATEGORY", "IDS_STR_TAGREPORT_FIELNAME",
        "IDS_STR_GENERATE_REPORT_FAILED", "IDS_STR_ATEXT_NO_TAGGEDPDF", "IDS_STR_ATEXT_DETECT_FIGURES",
        "IDS_STR_ATTEXT_NO_FIGURE", "IDS_STR_FIND_COMPLETED", "IDS_STR_ROLE_NAME_EMPTY_TIP",
        "IDS_STR_ROLE_MAPPING_EMPTY_TIP", "IDS_STR_NO_SAVE"}},
  };
  for (const auto& [arguments, keys] : shapes) {
    for (const char* key : keys) {
      const std::string english = English(key);
      std::string taken;
      // Takes the letter after each percent sign and passes over the length mark l, so "%d of %ld"
      // gives "dd".
      for (size_t at = english.find('%'); at != std::string::npos; at = english.find('%', at + 1))
        taken += english[english.find_first_not_of('l', at + 1)];
      EXPECT_EQ(taken, arguments) << key << ": " << english;
    }
  }
}

TEST(EnglishTexts, HaveAsManyPiecesAsTheProgramCuts) {
  const auto pieces = [](const char* key, const std::string& separator) {
    const std::string english = English(key);
    // One more than the separators: "a|b|c" has three pieces. The program addresses pieces by
    // position, so an added or lost one shifts the rest.
    size_t count = 1;
    for (size_t at = english.find(separator); at != std::string::npos; at = english.find(separator, at + 1)) ++count;
    return count;
  };
  EXPECT_EQ(pieces("IDS_STR_TAG_TYPE", "|"), 37u);
  EXPECT_EQ(pieces("IDS_STR_TAG_LANG", "|"), 16u);
  EXPECT_EQ(pieces("IDS_CONTENT_TYPE", "/"), 11u);
  EXPECT_EQ(pieces("IDS_STR_CHECKER_ISSUE", "/"), 2u);
  // The separator here is a backslash followed by an n, two characters, not a line break.
  EXPECT_EQ(pieces("IDS_STR_CATEGORY", "\\n"), 4u);
  EXPECT_EQ(pieces("IDS_STR_TABLE_SCOPE", "\\n"), 4u);
  for (const char* state : {"PASSED", "FAILED", "MANCHECK", "SKIPPED", "MANPASSED", "MANFAILED"})
    EXPECT_EQ(English(std::string("IDS_STR_CHECKER_") + state).substr(0, 3), " - ") << state;
}

/// The translation keys that stand as texts in a source file.
std::vector<std::string> KeysIn(const std::string& source) {
  std::vector<std::string> keys;
  // The search includes the opening quote, and the key runs from behind it to the next quote. A
  // key that is put together at run time is therefore not seen whole.
  for (const std::string start : {"\"IDS_", "\"ID_STR_"})
    for (size_t at = source.find(start); at != std::string::npos; at = source.find(start, at + 1))
      keys.push_back(source.substr(at + 1, source.find('"', at + 1) - at - 1));
  return keys;
}

/// A key without text is an empty button or message, which nobody notices before a user does.
TEST(EnglishTexts, ExistForEveryKeyOfTheProgram) {
  // Links are resolved first, so the parent is that of the real resource folder, beside which the
  // sources stand.
  const std::filesystem::path root = std::filesystem::canonical(ResourceFolder()).parent_path();
  for (const char* folder : {"core", "ui", "extension", "resources/ui"}) {
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root / folder)) {
      if (!entry.is_regular_file()) continue;
      for (const std::string& key : KeysIn(test::Read(entry.path()))) {
        // The source does not tell which unit a key is looked up in, so a text in one of the four
        // is enough.
        bool isThere = false;
        for (const char16_t* unit : {u"Lumarch", u"QXExport", u"Brevant", u"Tambrel"})
          isThere |= std::u16string(TrString(unit, text::FromUtf8(key), u"(missing)")) != u"(missing)";
        EXPECT_TRUE(isThere) << key << " in " << entry.path();
      }
    }
  }
}

}  // namespace
}  // namespace Kivra
