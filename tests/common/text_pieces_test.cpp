/*
 * Checks small text helpers, the readable names of the standard tag types, and the title shown for
 * a document.
 */
#include "common/text_pieces.h"

#include <gtest/gtest.h>

#include "common/standard_tag_types.h"
#include "common/titles.h"
#include "common/translation.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"

namespace {

using namespace accessibility_plugin::CGeneralUtils;
using Pieces = std::vector<std::u16string>;

TEST(TextPieces, AreCutAtSeparators) {
  EXPECT_EQ(SplitText(u"|one||two|", u'|'), (Pieces{u"one", u"two"}));
  EXPECT_EQ(SplitText(u"", u'|'), Pieces());
  // The separator is a backslash and an n, two characters. Unlike SplitText, this keeps the empty
  // piece in front of a leading separator, but adds none after the last.
  EXPECT_EQ(SplitAtEach(u"\\none\\ntwo\\n", u"\\n"), (Pieces{u"", u"one", u"two"}));
  EXPECT_EQ(SplitAtEach(u"one", u"/"), Pieces{u"one"});

  EXPECT_EQ(TrimTrailingBrackets(TrimLeadingBrackets("[[12]")), "12");
  EXPECT_EQ(TrimLeadingBrackets("[["), "");
  EXPECT_EQ(TrimTrailingBrackets("]]"), "");
  EXPECT_TRUE(EqualsNoCaseA("MediaBox", "mediabox"));
  EXPECT_FALSE(EqualsNoCaseA("MediaBox", "mediabox2"));
  // In ASCII these two differ only in the bit that tells small letters from capitals, so ignoring
  // that bit for every character would make them equal.
  EXPECT_FALSE(EqualsNoCaseA("[", "{"));
}

TEST(StandardTagTypes, HaveNamesForPeople) {
  test::Editor editor;
  const Pieces names = SplitText(accessibility_plugin::Translate(u"IDS_STR_TAG_TYPE"), u'|');
  ASSERT_EQ(GetStandardTagTypes().size(), names.size());
  // Types and names are paired by position alone, so both lists must keep the same order and
  // length. A type that is not in the list would index past the end.
  const auto nameOf = [&](const char16_t* type) {
    return names[std::ranges::find(GetStandardTagTypes(), type) - GetStandardTagTypes().begin()];
  };
  EXPECT_EQ(nameOf(u"Art"), u"Article");
  EXPECT_EQ(nameOf(u"L"), u"List");
  EXPECT_EQ(nameOf(u"TR"), u"Table Row");
}

TEST(Titles, FallBackToUntitled) {
  test::TemporaryFolder folder;
  test::Editor editor;
  EXPECT_EQ(GetDocumentTitle(nullptr), u"Untitled");
  const std::string file = test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Kids [] /Count 0 >>"});
  EXPECT_EQ(GetDocumentTitle(editor.Open(folder.Write("plan.pdf", file))), u"plan.pdf");
}

}  // namespace
