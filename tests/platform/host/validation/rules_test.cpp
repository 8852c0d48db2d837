// What each accessibility rule finds, and what it lets pass.
#include <gtest/gtest.h>

#include "tests/platform/host/validation/sample.h"

namespace test {
namespace {

// One sample document and the findings expected in it, written as a single string. A finding
// starts with its number, perhaps with a question mark, and may go on with a page and a box or
// with the type of an element or annotation.
struct Case {
  const char* name;
  // Cases name only the fields they change, and the others keep the defaults of Sample. In a
  // structure, braces hold entries of an element and parentheses its children: a number is marked
  // content, as 60 is for /MCID 60, and @0 is the first annotation.
  Sample sample;
  // Compared as a whole, so the order of findings counts as well. The pointer is not copied; a
  // string built at run time must live until Check returns.
  const char* findings;
};

// Every case is written under the same name in one folder, so each is examined before the next
// takes its place. A case that fails is reported by its name and doesn't stop the others.
void Check(const std::vector<Case>& cases) {
  const TemporaryFolder folder;
  for (const auto& [name, sample, findings] : cases)
    EXPECT_EQ(FindingsIn(folder.Write("sample.pdf", sample.File())), findings) << name;
}

// The limits are tried from both sides: 20 pages pass, 21 give 263, and 21 with an outline pass
// again. Scripts are found behind other things too, in the /Next array of a harmless /Named action
// and in the action of a second bookmark, and each time the same three findings come together.
TEST(AccessibilityRules, LookAtTheDocument) {
  // Setting .catalog replaces the default entries, so a case that only wants to add something
  // starts from this copy. Otherwise it would lose the language and the other entries and bring
  // findings of its own.
  const std::string good = Sample().catalog;
  // Holds all that the catalog needs except /Lang, so that the two language cases differ from a
  // good document in nothing else. "en_US" is refused for its underscore, while "pt-BR" in a later
  // case brings no 261.
  const std::string shown = "/MarkInfo << /Marked true >> /ViewerPreferences << /DisplayDocTitle true >> ";
  Check({
      {"nothing wrong", {}, ""},
      {"no language", {.catalog = shown}, "261"},
      {"no such language", {.catalog = shown + "/Lang (en_US)"}, "261"},
      {"title not shown", {.catalog = "/Lang (pt-BR) /MarkInfo << /Marked true >>"}, "262"},
      {"no title", {.title = " "}, "262"},
      {"not marked", {.catalog = "/Lang (en) /ViewerPreferences << /DisplayDocTitle true >>"}, "259"},
      {"no structure", {.structure = ""}, "259"},
      {"twenty pages", {.pages = 20}, ""},
      {"many pages", {.pages = 21}, "263"},
      {"many pages with bookmarks", {.catalog = good + "/Outlines << /First << /Title (One) >> >>", .pages = 21}, ""},
      {"only an image", {.structure = "Figure{/Alt (Scan)}(60)", .content = "/P <</MCID 60>> BDC /Im Do EMC"}, "258"},
      {"a script",
       {.catalog = good + "/OpenAction << /S /Named /Next [<< /S /JavaScript /JS (1) >>] >>"},
       "270?, 271?, 272?"},
      {"a script in a bookmark",
       {.catalog = good + "/Outlines << /First << /Title (Open) /Next << /Title (Run) /A << /S /JavaScript /JS (1) >> "
                          ">> >> >>"},
       "270?, 271?, 272?"},
  });
}

// At 128 bits, forbidding extraction alone passes, because accessibility has a permission of its
// own there; 257 appears once that is denied too. Encryption with 40 bits has no such separate
// permission, so --extract=n is enough for 257, whereas --print=n has no bearing on it.
TEST(AccessibilityRules, RespectWhatEncryptionForbids) {
  const TemporaryFolder folder;
  const std::string plain = folder.Write("plain.pdf", Sample().File());
  const struct {
    // Passed through a shell as part of the command, which is why the passwords are quoted. They
    // are the user password, the owner password and then the length of the key.
    const char* options;
    const char* findings;
  } cases[] = {
      {"'' '' 128 --use-aes=n --extract=n --accessibility=n", "257"},
      {"'' owner 128 --use-aes=n --extract=n --accessibility=n", "257"},
      {"'' owner 128 --use-aes=n --extract=n", ""},
      {"'' owner 40 --extract=n", "257"},
      {"'' owner 40 --print=n", ""},
  };
  for (const auto& [options, findings] : cases) {
    const std::string path = folder.Path("encrypted.pdf");
    int status = 0;
    // Without --allow-weak-crypto qpdf refuses to write the old encryption that these cases need.
    const std::string output =
        Output("qpdf --allow-weak-crypto --encrypt " + std::string(options) + " -- " + plain + " " + path, &status);
    // Stops the test if qpdf failed, since the path might then still hold the file of the case
    // before, and its findings would be taken for those of this one.
    ASSERT_EQ(status, 0) << output;
    EXPECT_EQ(FindingsIn(path), findings) << options;
  }
}

// Boxes are given as left, bottom, right, top on the page. The rectangle 72 600 100 50 becomes 72
// 600 172 650. For a form the matrix is applied: scaled by 2 and moved to 50 60, its box is 50 60
// 68 78, so what it paints measures 9 by 9 in its own units.
TEST(AccessibilityRules, LookAtTheContentOfPages) {
  // Shown at 72 500 in size 10, this has the box 72 497 82 507. Whether it is reported depends on
  // what surrounds it: an ActualText in the content or on an element of the structure makes up for
  // the codes.
  const std::string mute = "BT /Mute 10 Tf 72 500 Td <0001> Tj ET ";
  Check({
      {"not tagged", {.content = "72 600 100 50 re f"}, "265 on 1: 72 600 172 650"},
      {"a number that no element has",
       {.content = "/P <</MCID 60>> BDC 72 600 100 50 re f EMC"},
       "265 on 1: 72 600 172 650"},
      {"artifact", {.content = "/Artifact BMC 72 600 100 50 re f EMC"}, ""},
      {"below no element", {.structure = "Sect(P)", .content = "72 600 100 50 re f"}, "265 on 1: 72 600 172 650, 259"},
      {"artifacts alone", {.structure = "Sect(P)", .content = "/Artifact BMC 72 600 100 50 re f EMC"}, ""},
      {"spaces", {.content = "BT /F1 12 Tf 72 600 Td (  ) Tj ET"}, ""},
      {"form", {.content = "q 2 0 0 2 50 60 cm /Fm Do Q"}, "265 on 1: 50 60 68 78"},
      {"tagged form", {.structure = "P(0 60)", .content = "/P <</MCID 60>> BDC /Fm Do EMC"}, ""},
      {"form with an element of its own",
       {.structure = "H1(0) Figure{/Alt (Square) /K << /Type /OBJR /Obj 12 0 R >>}", .content = "/Fm Do"},
       ""},
      {"forms in forms",
       {.structure = "H1(0) Figure{/Alt (Square) /K << /Type /MCR /Stm 15 0 R /MCID 5 >>}",
        .content = "q 2 0 0 2 100 100 cm /Outer Do Q"},
       "265 on 1: 200 200 218 218"},
      {"codes without text",
       {.structure = "P(0 60)", .content = "/P <</MCID 60>> BDC " + mute + "EMC"},
       "268 on 1: 72 497 82 507"},
      {"codes with a text in the content",
       {.structure = "P(0 60)", .content = "/P <</MCID 60>> BDC /Span <</ActualText (A)>> BDC " + mute + "EMC EMC"},
       ""},
      {"codes with a text in the structure",
       {.structure = "P(0 Span{/ActualText (A)}(60))", .content = "/P <</MCID 60>> BDC " + mute + "EMC"},
       ""},
  });
}

TEST(AccessibilityRules, LookAtAnnotations) {
  // Left open within the URI, so that each case chooses the target by its ending: "a) >>"
  // completes the address, the string and the action.
  const std::string link = "/Subtype /Link /A << /S /URI /URI (http://example.org/";
  // The rectangles of first and second lie on top of each other, meeting at 695, so each link has
  // a line to itself. Both read the same, and only the targets decide: a and b give 273?, a twice
  // gives nothing.
  const std::string first = " /Rect [72 695 172 715] " + link;
  const std::string second = " /Rect [72 675 172 695] " + link;
  // Names its target directly by /Dest, the next one through a /GoTo action. Targets are compared
  // by where they lead, so both at height 700 count as one place, while 700 and 300 on the same
  // page are two. The action needs " >>" behind the bracket, the direct form doesn't.
  const std::string inLink = "/Subtype /Link /Rect [72 695 172 715] /Dest [3 0 R /XYZ 0 ";
  const std::string inAction = "/Subtype /Link /Rect [72 675 172 695] /A << /S /GoTo /D [3 0 R /XYZ 0 ";
  Check({
      {"tagged", {.structure = "Link(0 @0)", .annotations = {link + "a) >>"}}, ""},
      {"not tagged", {.annotations = {link + "a) >>"}}, "266 Link"},
      {"hidden", {.annotations = {"/Subtype /Text /F 2"}, .page = ""}, ""},
      {"beside the page", {.annotations = {"/Subtype /Text /Rect [600 0 620 20]"}, .page = ""}, ""},
      {"pop-up", {.annotations = {"/Subtype /Popup"}, .page = ""}, ""},
      {"tab order",
       {.structure = "H1(0) Annot(@0)", .annotations = {"/Subtype /Text /Contents (Ask)"}, .page = "/Tabs /R"},
       "267 page 1"},
      {"film", {.annotations = {"/Subtype /Screen"}}, "269 Screen, 270?"},
      {"tagged film", {.structure = "H1(0) Annot{/Alt (Film)}(@0)", .annotations = {"/Subtype /Screen"}}, "270?"},
      {"same text, other place",
       {.structure = "Link(0 @0) Link(1 @1)", .annotations = {first + "a) >>", second + "b) >>"}},
       "273?"},
      {"same text, same place",
       {.structure = "Link(0 @0) Link(1 @1)", .annotations = {first + "a) >>", second + "a) >>"}},
       ""},
      {"same place, written in two ways",
       {.structure = "Link(0 @0) Link(1 @1)", .annotations = {inLink + "700 0]", inAction + "700 0] >>"}},
       ""},
      {"two places of a page, written in two ways",
       {.structure = "Link(0 @0) Link(1 @1)", .annotations = {inLink + "700 0]", inAction + "300 0] >>"}},
       "273?"},
      {"hidden by a text",
       {.structure = "Figure{/Alt (House)}(0 Link(@0))", .annotations = {link + "a) >>"}},
       "286 Figure"},
      {"beside a hidden note",
       {.structure = "Figure{/Alt (House)}(0 Annot(@0))", .annotations = {"/Subtype /Text /F 2"}, .page = ""},
       ""},
      {"described by a text", {.structure = "Link{/Alt (Home)}(0 @0)", .annotations = {link + "a) >>"}}, ""},
  });
}

TEST(AccessibilityRules, LookAtFormFields) {
  // Object 20 is the first annotation of the sample and 21 the second; the form refers to them by
  // these numbers.
  const std::string field = Sample().catalog + "/AcroForm << /Fields [20 0 R] >>";
  // Ends inside the dictionary of the field, so a case can still add /TU before it closes
  // everything with ">>] >>". The kids have no /T and so belong to this field: one /TU here serves
  // both widgets, and without it the two bring a single 275.
  const std::string buttons = Sample().catalog + "/AcroForm << /Fields [<< /FT /Btn /T (size) /Kids [20 0 R 21 0 R] ";
  // Field and widget in one dictionary. A description may come from /TU or from /Alt on the Form
  // element; the cases add one, the other or neither.
  const std::string widget = "/Subtype /Widget /FT /Tx /T (name) ";
  Check({
      {"nothing wrong", {.structure = "Form(0 @0)", .annotations = {widget + "/TU (Name)"}, .catalog = field}, ""},
      {"not tagged", {.annotations = {widget + "/TU (Name)"}, .catalog = field}, "274 Widget"},
      {"no description", {.structure = "Form(0 @0)", .annotations = {widget}, .catalog = field}, "275 Widget"},
      {"described in the structure",
       {.structure = "Form{/Alt (Name)}(0 @0)", .annotations = {widget}, .catalog = field},
       ""},
      {"a signature that nobody sees",
       {.annotations = {"/Subtype /Widget /FT /Sig /T (s) /Rect [0 0 0 0]"}, .catalog = field},
       ""},
      {"two widgets without description",
       {.structure = "Form(0 @0 @1)",
        .annotations = {"/Subtype /Widget", "/Subtype /Widget"},
        .catalog = buttons + ">>] >>"},
       "275 Widget"},
      {"two widgets with one description",
       {.structure = "Form(0 @0 @1)",
        .annotations = {"/Subtype /Widget", "/Subtype /Widget"},
        .catalog = buttons + "/TU (Size) >>] >>"},
       ""},
  });
}

/// Files that look right at first sight, or wrong.
TEST(AccessibilityRules, AreNotMisled) {
  // Left open before the array, unlike the catalog of the form test, because the cases here need
  // different fields. A /TU on each widget doesn't describe the field above them, and a /TU on a
  // parent doesn't reach down to a child with a /T of its own, which is a field in its own right.
  const std::string form = Sample().catalog + "/AcroForm << /Fields ";
  const std::string widget = "/Subtype /Widget /FT /Tx ";
  const auto odd = [](const std::string& codes, const char* font = "Odd") {
    // The font becomes a std::string first, as two plain character pointers can't be joined with
    // +.
    return "BT /" + std::string(font) + " 10 Tf 72 500 Td <" + codes + "> Tj ET ";
  };
  // The same box as for codes without text in the test of page contents, but with a question mark:
  // these codes do have some text, only none that can be relied on. It stays alive during Check,
  // which receives its c_str().
  const std::string doubtful = "268? on 1: 72 497 82 507";
  // Puts the codes into marked content 60, which the structure lists under P, so that the text
  // alone can be at fault and no finding for untagged content joins in.
  const auto tagged = [&](const char* codes, const char* font = "Odd") {
    return Sample{.structure = "P(0 60)", .content = "/P <</MCID 60>> BDC " + odd(codes, font) + "EMC"};
  };
  // A rectangle stroked from 60 690 to 260 720 around the described picture passes as its border.
  // A second one at height 600 lies apart from the picture, so the outer figure needs a text of
  // its own and 283 follows.
  Check({
      {"the sign for a lost character", tagged("0001"), doubtful.c_str()},
      {"no character", tagged("0002"), doubtful.c_str()},
      {"a control", tagged("0003"), doubtful.c_str()},
      {"a character for private use", tagged("0004"), doubtful.c_str()},
      {"a letter that only the name of a glyph hints at", tagged("01", "Plain"), "268? on 1: 72 497 77 507"},
      {"letters of a standard font that names no encoding", tagged("41", "Plain"), ""},
      {"a symbol without tag whose text is a control",
       {.content = odd("0003")},
       "268? on 1: 72 497 82 507, 265 on 1: 72 497 82 507"},
      {"a scan with blanks as text",
       {.structure = "Figure{/Alt (Scan)}(60)",
        .content = "/P <</MCID 60>> BDC /Im Do BT /F1 12 Tf 72 600 Td (  ) Tj ET EMC"},
       "258"},

      {"a blank between the pictures of a figure",
       {.structure = "Figure(Figure{/Alt (House)}(0) NonStruct(60) Figure{/Alt (Door)}(1))",
        .content = "/NonStruct <</MCID 60>> BDC BT /F1 12 Tf 72 600 Td ( ) Tj ET EMC"},
       ""},

      {"a border around the picture of a figure",
       {.structure = "Figure(60 Figure{/Alt (House)}(0))",
        .content = "/Figure <</MCID 60>> BDC 60 690 200 30 re S EMC"},
       ""},
      {"a drawing beside the picture of a figure",
       {.structure = "Figure(60 Figure{/Alt (House)}(0))",
        .content = "/Figure <</MCID 60>> BDC 60 690 200 30 re S 60 600 200 30 re S EMC"},
       "283 Figure"},

      {"an annotation without text", {.structure = "P(0) Annot(@0)", .annotations = {"/Subtype /Stamp"}}, "287 Annot"},
      {"an annotation beside the page",
       {.structure = "P(0) Annot(@0)", .annotations = {"/Subtype /Stamp /Rect [-90 0 -10 20]"}},
       ""},
      {"an annotation with text",
       {.structure = "P(0) Annot(@0)", .annotations = {"/Subtype /Stamp /Contents (Paid)"}},
       ""},
      {"a link on a picture", {.structure = "P(0) Link(@0)", .annotations = {"/Subtype /Link"}}, "287 Link"},
      {"a formula in a file", {.structure = "Formula{/AF [18 0 R]}(0)"}, ""},
      {"a figure that is an annotation",
       {.structure = "P(0) Figure{/Alt (Paid)}(Annot(@0))", .annotations = {"/Subtype /Stamp"}},
       ""},

      {"a widget with a text of its own",
       {.structure = "Form(0 @0 @1)",
        .annotations = {"/Subtype /Widget /TU (Small)", "/Subtype /Widget /TU (Large)"},
        .catalog = form + "[<< /FT /Btn /T (size) /Kids [20 0 R 21 0 R] >>] >>"},
       "275 Widget"},
      {"a group of fields with a text",
       {.structure = "Form(0 @0)",
        .annotations = {widget + "/T (street) /Parent << /T (address) /TU (Address) >>"},
        .catalog = form + "[20 0 R] >>"},
       "275 Widget"},
      {"header cells outside the rows",
       {.structure = "Table{/A << /O /Table /Summary (Prices) >>}(THead(TH(0)) TBody(TR(TD(1))))"},
       "277 TH"},
  });
}

TEST(AccessibilityRules, LookAtTheStructure) {
  // Row and Picture stand for TR and Figure, yet findings name the type as written, as in "276
  // Row". The classes give cells a span of 2 or a table its summary, so cases about rows and cells
  // use Told to keep 280 out.
  const std::string root =
      "/RoleMap << /Row /TR /Picture /Figure >> /ClassMap << /Wide << /O /Table /ColSpan 2 >> "
      "/Tall << /O /Table /RowSpan 2 >> /Told << /O /Table /Summary (Prices) >> >>";
  const struct {
    // Spans fill places in later rows. Below a Tall first cell one TD completes two columns, and a
    // second TD is one too many. In the row under a Tall middle cell, a Wide cell finds columns 1
    // and 3 free but not side by side, which gives 279. A Tall cell in THead doesn't reach into
    // TBody.
    const char* structure;
    // A heading may be at most one level deeper than the heading before it, across sections. In
    // "Sect(H2) Sect(H3 H1 H3)" H2 comes first and is reported, H3 may follow it, H1 is always
    // allowed, and the last H3 skips a level.
    const char* findings;
  } cases[] = {
      {"Table{/C /Told}(Caption THead(TR(TH TH)) TBody(TR(TD TD) Row(TD{/C /Wide})) TFoot(TR(TD TD)))", ""},
      {"Table{/C /Told}(NonStruct(TR(TH NonStruct(TD))))", ""},
      {"Table{/C /Told}(TR(TH) Div(TR(TD)))", "276 TR"},
      {"Row(TD)", "276 Row"},
      {"Table{/C /Told}(TR(TH) TBody(TD))", "277 TD"},
      {"Table{/C /Told}(TR(TD))", "278 Table"},
      {"Table{/C /Told}(TR(TH{/C /Tall} TH) TR(TD))", ""},
      {"Table{/C /Told}(TR(TH{/C /Tall} TH) TR(TD TD))", "279 Table"},
      {"Table{/C /Told}(TR(TH TH{/C /Tall} TH) TR(TD{/C /Wide}))", "279 Table"},
      {"Table{/C /Told}(THead(TR(TH{/C /Tall} TH)) TBody(TR(TD)))", "279 Table"},
      {"Table{/C /Told}(TR(TH TD(Table{/C /Told}(TR(TH)))))", ""},
      {"Table(TR(TH))", "280 Table"},

      {"L(Caption LI(Lbl LBody(L(LI))))", ""},
      {"L(P(LI))", "281 LI"},
      {"L(Lbl LI(P(LBody)))", "282 Lbl, 282 LBody"},
      {"TOC(TOCI(Reference(Link(Lbl)))) Note(Lbl) H1(Lbl)", ""},
      {"Note(L(Lbl))", "282 Lbl"},

      {"Figure{/Alt (House)}(0 Figure(1))", ""},
      {"Figure{/ActualText (A)}(0)", ""},
      {"Figure(0) Picture{/Alt ( )}(1)", "283 Figure, 283 Picture"},
      {"Figure(Figure{/Alt (House)}(0))", ""},
      {"Figure(Figure(0))", "283 Figure, 283 Figure"},
      {"Figure(Figure{/Alt (House)}(0) Figure(1))", "283 Figure"},
      {"Figure(0 Figure{/Alt (House)}(1))", "283 Figure"},
      {"P{/Alt (House)}(0 Figure{/Alt (Door)}(1))", "284 Figure"},
      {"Figure{/Alt (House)}(60) Figure{/Alt (Door)}", "285 Figure, 285 Figure"},
      {"Formula(0)", "287 Formula"},
      {"Formula(math{/NS 13 0 R}(0))", ""},
      {"Artifact{/NS 14 0 R}(Figure(0))", ""},

      {"H1 H2 H3 H1 H2", ""},
      {"Sect(H2) Sect(H3 H1 H3)", "288 H2, 288 H3"},
      {"H1(0 H2(1)) H2(2 H4(3)) H3", "288 H4"},
      // From top to bottom, whatever was wrong.
      {"Table(TR(TH Figure(0)) LI) Figure(1)", "280 Table, 283 Figure, 281 LI, 283 Figure"},
  };
  const TemporaryFolder folder;
  for (const auto& [structure, findings] : cases) {
    // All cases share the same root, and the structure itself serves as the name of a case that
    // fails, so this loop stands in for Check.
    const Sample sample{.structure = structure, .root = root};
    EXPECT_EQ(FindingsIn(folder.Write("sample.pdf", sample.File())), findings) << structure;
  }
}

}  // namespace
}  // namespace test
