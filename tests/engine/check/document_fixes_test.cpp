// What a fix writes, read with another program.
#include "engine/check/document_fixes.h"

#include <gtest/gtest.h>

#include <vector>

#include "platform/interface/accessibility_rules.h"
#include "platform/interface/arrays.h"
#include "platform/interface/string_helpers.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"

namespace lumarch {
namespace {

/// Headings: "Intro here" (three pieces, two lines), "Scope" with a title, one that a deleted page has left behind, and
/// "Index" in a link, which goes on at the top of the next column.
const std::string kBook = test::Pdf({
    "<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 6 0 R /ViewerPreferences 12 0 R >>",
    "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 300] >>",
    "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /StructParents 0 /Tabs /R /Resources << /Font << /F 5 0 R >> >> >>",
    test::Stream("/H1 << /MCID 0 >> BDC BT /F 10 Tf 20 250 Td (Int) Tj ET EMC /H1 << /MCID 1 >> BDC BT /F 10 Tf 31 250 "
                 "Td (ro) Tj ET EMC /H2 << /MCID 2 >> BDC BT /F 10 Tf 20 150 Td (Scope) Tj ET EMC "
                 "/H1 << /MCID 3 >> BDC BT /F 10 Tf 20 238 Td (here) Tj ET EMC "
                 "/Span << /MCID 4 >> BDC BT /F 10 Tf 20 20 Td (Index) Tj ET EMC "
                 "/Span << /MCID 5 >> BDC BT /F 10 Tf 120 280 Td (A) Tj ET EMC"),
    "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>",
    "<< /Type /StructTreeRoot /K 7 0 R /ParentTree << /Nums [0 [8 0 R 8 0 R 9 0 R 8 0 R 15 0 R 15 0 R]] >> >>",
    "<< /S /Sect /P 6 0 R /K [8 0 R 10 0 R 13 0 R] >>",
    "<< /S /H1 /P 7 0 R /Pg 3 0 R /K [0 1 3 9 0 R] >>",
    "<< /S /H2 /P 8 0 R /Pg 3 0 R /K 2 /T (About) >>",
    "<< /S /H1 /P 7 0 R /Pg 11 0 R /K 0 >>",
    "<< /Type /Page >>",
    "<< /HideMenubar true >>",
    "<< /S /H1 /P 7 0 R /K 14 0 R >>",
    "<< /S /Link /P 13 0 R /Pg 3 0 R /K [<< /Type /OBJR /Obj 16 0 R >> 15 0 R] >>",
    "<< /S /Span /P 14 0 R /Pg 3 0 R /K [4 5] >>",
    "<< /Subtype /Link /Rect [0 0 9 9] >>",
});

class DocumentFixes : public ::testing::Test {
 protected:
  // The type behind the pointer depends on the rule: a u16string for the language, an array of
  // string handles for the title, a BookmarkFixRequest for the bookmarks. The compiler cannot
  // check it, so a wrong pair compiles.
  bool Fix(int rule, void* argument = nullptr) { return ApplyFix(document_->Pdf(), rule, argument); }
  // Writes to the document's own path before the command runs, so the output shows the state at
  // the time of the call, including one after an undo.
  std::string Saved(const std::string& command) {
    document_->SetChanged();
    document_->Save();
    return test::Output(command + " " + document_->Path());
  }

  test::TemporaryFolder folder_;
  test::Editor editor_;
  QN_Document* document_ = editor_.Open(folder_.Write("book.pdf", kBook));
};

TEST_F(DocumentFixes, WriteWhatTheRulesWant) {
  std::u16string language = u"en-GB";
  EXPECT_TRUE(Fix(kLanguageRule, &language));
  EXPECT_TRUE(Fix(kTabOrderRule));
  const WideStringHolder title(WideStringNewFromText(u"Harbour", -1)), author(WideStringNewFromText(u"Ann", -1)),
      empty(WideStringNew());
  // The title comes first and the author second, as the entries checked below show; the other two
  // places hold empty strings.
  QS_WideString* properties[] = {title, author, empty, empty};
  EXPECT_TRUE(Fix(kTitleRule, properties));

  const std::string json = Saved("qpdf --json");
  // HideMenubar was there before. Finding it next to DisplayDocTitle shows that the viewer
  // preferences were extended and not replaced.
  for (const char* part : {"\"/Lang\": \"u:en-GB\"", "\"/Tabs\": \"/S\"", "\"/DisplayDocTitle\": true",
                           "\"/HideMenubar\": true", "\"/Title\": \"u:Harbour\"", "\"/Author\": \"u:Ann\""})
    EXPECT_NE(json.find(part), json.npos) << part;

  // The title was set last and the tab order before it, so two steps back bring the old /R again.
  document_->Undo().Undo();
  EXPECT_NE(Saved("qpdf --json").find("\"/Tabs\": \"/R\""), std::string::npos);

  EXPECT_TRUE(Fix(kTaggedRule)) << "nobody has to watch the progress";
  // These two rules need an argument and return false on null, unlike the tab order and the
  // tagging above.
  EXPECT_FALSE(Fix(kLanguageRule));
  EXPECT_FALSE(Fix(kTitleRule));
  // For these numbers ApplyFix returns false even though an argument is given.
  for (const int rule : {256, 257, 260, 268, 274}) EXPECT_FALSE(Fix(rule, &language)) << rule;
}

TEST_F(DocumentFixes, MakeBookmarksOfHeadings) {
  // The request refers to this array and does not copy it: the types added later reach the second
  // run through the same request.
  const HostHolder<WideStringArrayDestroy> types(WideStringArrayNew());
  const WideStringHolder title(WideStringNewFromText(u"Contents", -1));
  std::vector<std::pair<int, int>> progress;
  BookmarkFixRequest request{nullptr, types, title,
                             [&](int percent, int page) { progress.emplace_back(percent, page); }};
  // An empty choice counts as success, but writes no outline.
  EXPECT_TRUE(Fix(kBookmarksRule, &request));
  EXPECT_EQ(Saved("qpdf --json").find("/Outlines"), std::string::npos) << "nothing was chosen";

  for (const char16_t* type : {u"H1", u"H2"}) WideStringArrayAdd(types, type);
  EXPECT_TRUE(Fix(kBookmarksRule, &request));
  // The list gathers the calls of both runs, and together they hold one: 100 percent at page 0,
  // the only page.
  EXPECT_EQ(progress, (std::vector<std::pair<int, int>>{{100, 0}}));
  // An item is written behind the items in it, with its place first.
  const std::string outline = Saved("qpdf --json --json-key=outlines");
  // Each search starts where the last one matched, so the order is tested too; after a miss the
  // later ones fail as well. The places lie 7.18 above the baselines at 250, 150 and 20. "About"
  // is the element's title and wins over the painted "Scope". "Int" and "ro" touch and make one
  // word, while "here" on the next line gets a space. "Index A" takes the place of its first
  // piece, although "A" stands higher on the page. The blank before 27.18 keeps it from matching
  // the end of a longer number.
  size_t place = 0;
  for (const char* part : {"257.18", "157.18", "\"About\"", "\"Intro here\"", " 27.18", "\"Index A\"", "\"Contents\""})
    EXPECT_NE(place = outline.find(part, place), outline.npos) << part << outline;
  EXPECT_NE(Saved("qpdf --json").find("\"/Prev\""), std::string::npos) << "The chain leads back, too.";
  // qpdf checks the file as a whole, so a broken link between the outline items would show up
  // here.
  EXPECT_EQ(Saved("qpdf --check").find("WARNING"), std::string::npos);

  // The callback closes the document while the bookmarks are being made. The run has to notice
  // this and return false.
  request.progress = [this](int, int) { document_->Close(); };
  EXPECT_FALSE(Fix(kBookmarksRule, &request));
}

}  // namespace
}  // namespace lumarch
